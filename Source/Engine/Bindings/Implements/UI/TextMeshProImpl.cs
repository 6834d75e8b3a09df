using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.DistanceFieldSceneText>;

namespace Tulk.Impl;

/// <summary>Distance-field texts in the scene.</summary>
public static partial class TextMeshProImpl
{
    public static partial void Bind();

    /// handle text -> twin, or 0
    private static void TextMeshPro_GetFont(MemoryStore store) => Get(store, static text => text.Font.ToNativePointer());

    /// handle text -> float
    private static void TextMeshPro_GetFontSize(MemoryStore store) => Get(store, static text => text.FontSize);

    /// handle text -> twin, or 0
    private static void TextMeshPro_GetMesh(MemoryStore store) => Get(store, static text => text.Mesh.ToNativePointer());

    /// handle text, inline text, bool that changes nothing
    private static void TextMeshPro_SetText(MemoryStore store) => UICalls.SetText(store, static (DistanceFieldSceneText text, string content) => text.Content = content);

    /// handle text, pooled text, bool that changes nothing
    private static void TextMeshPro_SetText2(MemoryStore store) => UICalls.SetPooledText(store, static (DistanceFieldSceneText text, string content) => text.Content = content);

    /// handle text -> twin, or 0
    private static void TextMeshPro_GetFontMaterial(MemoryStore store) => Get(store, static text => text.FontMaterial.ToNativePointer());

    /// handle text, handle font
    private static void TextMeshPro_SetFont(MemoryStore store) => UICalls.SetFound(store, static (DistanceFieldSceneText text, DistanceFieldFont font) => text.Font = font);

    /// handle text, float
    private static void TextMeshPro_SetFontSize(MemoryStore store) => Set<float>(store, static (text, value) => text.FontSize = value);

    /// handle text, handle material
    private static void TextMeshPro_SetFontMaterial(MemoryStore store) => UICalls.SetFontMaterial<DistanceFieldSceneText>(store);

    // A missing text has no answer here, unlike everywhere else.
    /// handle text -> colour
    private static void TextMeshPro_GetColor(MemoryStore store)
    {
        var text = store.ReadUnityObject<DistanceFieldSceneText>();
        if (text != null)
            SharedInvokeStack.Return(text.Color);
    }

    /// handle text, colour
    private static void TextMeshPro_SetColor(MemoryStore store) => Set<Color>(store, static (text, value) => text.Color = value);

    /// handle text
    private static void TextMeshPro_ForceMeshUpdate(MemoryStore store) => Act(store, static text => text.ForceMeshUpdate());

    /// handle text -> text
    private static void TextMeshPro_GetText(MemoryStore store) => UICalls.GetText(store, static (DistanceFieldSceneText text) => text.Content);
}
