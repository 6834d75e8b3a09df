using Engine;
using Engine.UI;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Distance-field texts on canvases.</summary>
public static partial class TextMeshProUGUIImpl
{
    public static partial void Bind();

    private static void TextMeshProUGUI_GetFont(MemoryStore store) => Get(store, static text => text.Font.ToNativePointer());
    private static void TextMeshProUGUI_GetFontSize(MemoryStore store) => Get(store, static text => text.FontSize);
    private static void TextMeshProUGUI_SetFont(MemoryStore store) => UICalls.SetFound(store, static (DistanceFieldUIText text, DistanceFieldFont font) => text.Font = font);
    private static void TextMeshProUGUI_SetFontSize(MemoryStore store) => Set<float>(store, static (text, value) => text.FontSize = value);
    private static void TextMeshProUGUI_GetMesh(MemoryStore store) => Get(store, static text => text.Mesh.ToNativePointer());
    private static void TextMeshProUGUI_SetText(MemoryStore store) => UICalls.SetText(store, static (DistanceFieldUIText text, string content) => text.Content = content);
    private static void TextMeshProUGUI_SetText2(MemoryStore store) => UICalls.SetPooledText(store, static (DistanceFieldUIText text, string content) => text.Content = content);
    private static void TextMeshProUGUI_GetFontMaterial(MemoryStore store) => Get(store, static text => text.FontMaterial.ToNativePointer());
    private static void TextMeshProUGUI_GetPreferredWidth(MemoryStore store) => Get(store, static text => text.PreferredWidth);
    private static void TextMeshProUGUI_GetPreferredHeight(MemoryStore store) => Get(store, static text => text.PreferredHeight);
    private static void TextMeshProUGUI_GetColor(MemoryStore store) => Get(store, static text => text.Color, Color.White);
    private static void TextMeshProUGUI_SetColor(MemoryStore store) => Set<Color>(store, static (text, value) => text.Color = value);
    private static void TextMeshProUGUI_SetFontMaterial(MemoryStore store) => UICalls.SetFontMaterial<DistanceFieldUIText>(store);
    private static void TextMeshProUGUI_ForceMeshUpdate(MemoryStore store) => ComponentCalls.Act<DistanceFieldUIText>(store, static text => text.ForceMeshUpdate());

    private static void Get<T>(MemoryStore store, Func<DistanceFieldUIText, T> get, T missing = default) where T : unmanaged => ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<DistanceFieldUIText, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
