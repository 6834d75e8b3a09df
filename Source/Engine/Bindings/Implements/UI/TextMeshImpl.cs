using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Texts that stand in the scene.</summary>
public static partial class TextMeshImpl
{
    public static partial void Bind();

    private static void TextMesh_GetText(MemoryStore store) => UICalls.GetText(store, static (TextMesh text) => text.Text);
    private static void TextMesh_GetFont(MemoryStore store) => Get(store, static text => text.Font.ToNativePointer());
    private static void TextMesh_GetFontSize(MemoryStore store) => Get(store, static text => text.FontSize);
    private static void TextMesh_GetFontStyle(MemoryStore store) => Get(store, static text => text.FontStyle);
    private static void TextMesh_GetOffsetZ(MemoryStore store) => Get(store, static text => text.OffsetZ);
    private static void TextMesh_GetAlignment(MemoryStore store) => Get(store, static text => text.Alignment);
    private static void TextMesh_GetAnchor(MemoryStore store) => Get(store, static text => text.Anchor);
    private static void TextMesh_GetCharacterSize(MemoryStore store) => Get(store, static text => text.CharacterSize);
    private static void TextMesh_GetLineSpacing(MemoryStore store) => Get(store, static text => text.LineSpacing);
    private static void TextMesh_GetTabSize(MemoryStore store) => Get(store, static text => text.TabSize);
    private static void TextMesh_GetRichText(MemoryStore store) => Get(store, static text => text.RichText);
    private static void TextMesh_GetColor(MemoryStore store) => Get(store, static text => text.Color, Color.White);
    private static void TextMesh_SetText(MemoryStore store) => UICalls.SetText(store, static (TextMesh text, string content) => text.Text = content);
    private static void TextMesh_SetText2(MemoryStore store) => UICalls.SetPooledText(store, static (TextMesh text, string content) => text.Text = content);

    // Text, font or 0 for none; a handle that names no font changes nothing and is logged.
    private static void TextMesh_SetFont(MemoryStore store)
    {
        var text = store.ReadUnityObject<TextMesh>();
        int handle = store.Read<int>();
        if (text == null)
            return;
        var font = BindingObjectManager.Find<FontWrapper>(handle);
        if (handle == 0 || font != null)
            text.Font = font != null ? font.font : null;
        else
            Log.Error("TextMesh_SetFont Get Font Token But No Wrapper ! ");
    }

    private static void TextMesh_SetFontSize(MemoryStore store) => Set<int>(store, static (text, value) => text.FontSize = value);
    private static void TextMesh_SetFontStyle(MemoryStore store) => Set<FontStyle>(store, static (text, value) => text.FontStyle = value);
    private static void TextMesh_SetOffsetZ(MemoryStore store) => Set<float>(store, static (text, value) => text.OffsetZ = value);
    private static void TextMesh_SetAlignment(MemoryStore store) => Set<TextAlignment>(store, static (text, value) => text.Alignment = value);
    private static void TextMesh_SetAnchor(MemoryStore store) => Set<TextAnchor>(store, static (text, value) => text.Anchor = value);
    private static void TextMesh_SetCharacterSize(MemoryStore store) => Set<float>(store, static (text, value) => text.CharacterSize = value);
    private static void TextMesh_SetLineSpacing(MemoryStore store) => Set<float>(store, static (text, value) => text.LineSpacing = value);
    private static void TextMesh_SetTabSize(MemoryStore store) => Set<float>(store, static (text, value) => text.TabSize = value);
    private static void TextMesh_SetRichText(MemoryStore store) => Set<bool>(store, static (text, value) => text.RichText = value);
    private static void TextMesh_SetColor(MemoryStore store) => Set<Color>(store, static (text, value) => text.Color = value);

    private static void Get<T>(MemoryStore store, Func<TextMesh, T> get, T missing = default) where T : unmanaged => ComponentCalls.Get(store, get, missing);

    private static void Set<T>(MemoryStore store, Action<TextMesh, T> set) where T : unmanaged => ComponentCalls.Set(store, set);
}
