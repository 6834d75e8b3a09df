using Engine;
using Engine.UI;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Distance-field texts in the scene.</summary>
public static partial class TextMeshProImpl
{
    public static partial void Bind();

    private static void TextMeshPro_GetFont(MemoryStore store) => Get(store, static text => text.Font.ToNativePointer());
    private static void TextMeshPro_GetFontSize(MemoryStore store) => Get(store, static text => text.FontSize);
    private static void TextMeshPro_GetMesh(MemoryStore store) => Get(store, static text => text.Mesh.ToNativePointer());
    private static void TextMeshPro_SetText(MemoryStore store) => UICalls.SetText(store, static (DistanceFieldSceneText text, string content) => text.Content = content);
    private static void TextMeshPro_SetText2(MemoryStore store) => UICalls.SetPooledText(store, static (DistanceFieldSceneText text, string content) => text.Content = content);
    private static void TextMeshPro_GetFontMaterial(MemoryStore store) => Get(store, static text => text.FontMaterial.ToNativePointer());
    private static void TextMeshPro_SetFont(MemoryStore store) => UICalls.SetFound(store, static (DistanceFieldSceneText text, DistanceFieldFont font) => text.Font = font);
    private static void TextMeshPro_SetFontSize(MemoryStore store) => Set<float>(store, static (text, value) => text.FontSize = value);
    private static void TextMeshPro_SetFontMaterial(MemoryStore store) => UICalls.SetFontMaterial<DistanceFieldSceneText>(store);

    // A missing text has no answer here, unlike everywhere else.
    private static void TextMeshPro_GetColor(MemoryStore store)
    {
        var text = store.ReadUnityObject<DistanceFieldSceneText>();
        if (text != null)
            SharedInvokeStack.Return(text.Color);
    }

    private static void TextMeshPro_SetColor(MemoryStore store) => Set<Color>(store, static (text, value) => text.Color = value);
    private static void TextMeshPro_ForceMeshUpdate(MemoryStore store) => ComponentCalls.Act<DistanceFieldSceneText>(store, static text => text.ForceMeshUpdate());
    private static void TextMeshPro_GetText(MemoryStore store) => UICalls.GetText(store, static (DistanceFieldSceneText text) => text.Content);

    private static void Get<T>(MemoryStore store, Func<DistanceFieldSceneText, T> get, T missing = default) where T : unmanaged => ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<DistanceFieldSceneText, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
