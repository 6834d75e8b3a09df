using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.DistanceFieldUIText>;

namespace Tulk.Impl;

/// <summary>Distance-field texts on canvases.</summary>
public static partial class TextMeshProUGUIImpl
{
    public static partial void Bind();

    /// handle text -> twin, or 0
    private static void TextMeshProUGUI_GetFont(MemoryStore store) => Get(store, static text => text.Font.ToNativePointer());

    /// handle text -> float
    private static void TextMeshProUGUI_GetFontSize(MemoryStore store) => Get(store, static text => text.FontSize);

    /// handle text, handle font
    private static void TextMeshProUGUI_SetFont(MemoryStore store) => UICalls.SetFound(store, static (DistanceFieldUIText text, DistanceFieldFont font) => text.Font = font);

    /// handle text, float
    private static void TextMeshProUGUI_SetFontSize(MemoryStore store) => Set<float>(store, static (text, value) => text.FontSize = value);

    /// handle text -> twin, or 0
    private static void TextMeshProUGUI_GetMesh(MemoryStore store) => Get(store, static text => text.Mesh.ToNativePointer());

    /// handle text, inline text, bool that changes nothing
    private static void TextMeshProUGUI_SetText(MemoryStore store) => UICalls.SetText(store, static (DistanceFieldUIText text, string content) => text.Content = content);

    /// handle text, pooled text, bool that changes nothing
    private static void TextMeshProUGUI_SetText2(MemoryStore store) => UICalls.SetPooledText(store, static (DistanceFieldUIText text, string content) => text.Content = content);

    /// handle text -> twin, or 0
    private static void TextMeshProUGUI_GetFontMaterial(MemoryStore store) => Get(store, static text => text.FontMaterial.ToNativePointer());

    /// handle text -> float
    private static void TextMeshProUGUI_GetPreferredWidth(MemoryStore store) => Get(store, static text => text.PreferredWidth);

    /// handle text -> float
    private static void TextMeshProUGUI_GetPreferredHeight(MemoryStore store) => Get(store, static text => text.PreferredHeight);

    /// handle text -> colour
    private static void TextMeshProUGUI_GetColor(MemoryStore store) => Get(store, static text => text.Color, Color.White);

    /// handle text, colour
    private static void TextMeshProUGUI_SetColor(MemoryStore store) => Set<Color>(store, static (text, value) => text.Color = value);

    /// handle text, handle material
    private static void TextMeshProUGUI_SetFontMaterial(MemoryStore store) => UICalls.SetFontMaterial<DistanceFieldUIText>(store);

    /// handle text
    private static void TextMeshProUGUI_ForceMeshUpdate(MemoryStore store) => Act(store, static text => text.ForceMeshUpdate());
}
