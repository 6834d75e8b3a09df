using Engine;

namespace Tulk.Impl;

/// <summary>Texts that stand in the scene.</summary>
public static class TextMeshImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetText, TextMesh_GetText);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetFont, TextMesh_GetFont);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetFontSize, TextMesh_GetFontSize);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetFontStyle, TextMesh_GetFontStyle);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetOffsetZ, TextMesh_GetOffsetZ);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetAlignment, TextMesh_GetAlignment);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetAnchor, TextMesh_GetAnchor);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetCharacterSize, TextMesh_GetCharacterSize);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetLineSpacing, TextMesh_GetLineSpacing);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetTabSize, TextMesh_GetTabSize);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetRichText, TextMesh_GetRichText);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_GetColor, TextMesh_GetColor);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetText, TextMesh_SetText);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetText2, TextMesh_SetText2);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetFont, TextMesh_SetFont);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetFontSize, TextMesh_SetFontSize);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetFontStyle, TextMesh_SetFontStyle);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetOffsetZ, TextMesh_SetOffsetZ);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetAlignment, TextMesh_SetAlignment);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetAnchor, TextMesh_SetAnchor);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetCharacterSize, TextMesh_SetCharacterSize);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetLineSpacing, TextMesh_SetLineSpacing);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetTabSize, TextMesh_SetTabSize);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetRichText, TextMesh_SetRichText);
        ManagedInvokeBridge.Bind(MethodSigCS.TextMesh_SetColor, TextMesh_SetColor);
    }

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
            text.Font = font?.font;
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
