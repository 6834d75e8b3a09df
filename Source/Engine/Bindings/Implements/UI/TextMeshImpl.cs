using Engine;
using static Tulk.Impl.ComponentCalls<Engine.TextMesh>;

namespace Tulk.Impl;

/// <summary>Texts that stand in the scene.</summary>
public static partial class TextMeshImpl
{
    public static partial void Bind();

    /// handle text mesh -> text
    private static void TextMesh_GetText(MemoryStore store) => UICalls.GetText(store, static (TextMesh text) => text.Text);

    /// handle text mesh -> twin, or 0
    private static void TextMesh_GetFont(MemoryStore store) => Get(store, static text => text.Font.ToNativePointer());

    /// handle text mesh -> int
    private static void TextMesh_GetFontSize(MemoryStore store) => Get(store, static text => text.FontSize);

    /// handle text mesh -> int `FontStyle`
    private static void TextMesh_GetFontStyle(MemoryStore store) => Get(store, static text => text.FontStyle);

    /// handle text mesh -> float
    private static void TextMesh_GetOffsetZ(MemoryStore store) => Get(store, static text => text.OffsetZ);

    /// handle text mesh -> int `TextAlignment`
    private static void TextMesh_GetAlignment(MemoryStore store) => Get(store, static text => text.Alignment);

    /// handle text mesh -> int `TextAnchor`
    private static void TextMesh_GetAnchor(MemoryStore store) => Get(store, static text => text.Anchor);

    /// handle text mesh -> float
    private static void TextMesh_GetCharacterSize(MemoryStore store) => Get(store, static text => text.CharacterSize);

    /// handle text mesh -> float
    private static void TextMesh_GetLineSpacing(MemoryStore store) => Get(store, static text => text.LineSpacing);

    /// handle text mesh -> float
    private static void TextMesh_GetTabSize(MemoryStore store) => Get(store, static text => text.TabSize);

    /// handle text mesh -> bool
    private static void TextMesh_GetRichText(MemoryStore store) => Get(store, static text => text.RichText);

    /// handle text mesh -> colour
    private static void TextMesh_GetColor(MemoryStore store) => Get(store, static text => text.Color, Color.White);

    /// handle text mesh, inline text
    private static void TextMesh_SetText(MemoryStore store) => UICalls.SetText(store, static (TextMesh text, string content) => text.Text = content);

    /// handle text mesh, pooled text
    private static void TextMesh_SetText2(MemoryStore store) => UICalls.SetPooledText(store, static (TextMesh text, string content) => text.Text = content);

    // A handle that names no font changes nothing and is logged.
    /// handle text mesh, handle font or 0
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

    /// handle text mesh, int
    private static void TextMesh_SetFontSize(MemoryStore store) => Set<int>(store, static (text, value) => text.FontSize = value);

    /// handle text mesh, int `FontStyle`
    private static void TextMesh_SetFontStyle(MemoryStore store) => Set<FontStyle>(store, static (text, value) => text.FontStyle = value);

    /// handle text mesh, float
    private static void TextMesh_SetOffsetZ(MemoryStore store) => Set<float>(store, static (text, value) => text.OffsetZ = value);

    /// handle text mesh, int `TextAlignment`
    private static void TextMesh_SetAlignment(MemoryStore store) => Set<TextAlignment>(store, static (text, value) => text.Alignment = value);

    /// handle text mesh, int `TextAnchor`
    private static void TextMesh_SetAnchor(MemoryStore store) => Set<TextAnchor>(store, static (text, value) => text.Anchor = value);

    /// handle text mesh, float
    private static void TextMesh_SetCharacterSize(MemoryStore store) => Set<float>(store, static (text, value) => text.CharacterSize = value);

    /// handle text mesh, float
    private static void TextMesh_SetLineSpacing(MemoryStore store) => Set<float>(store, static (text, value) => text.LineSpacing = value);

    /// handle text mesh, float
    private static void TextMesh_SetTabSize(MemoryStore store) => Set<float>(store, static (text, value) => text.TabSize = value);

    /// handle text mesh, bool
    private static void TextMesh_SetRichText(MemoryStore store) => Set<bool>(store, static (text, value) => text.RichText = value);

    /// handle text mesh, colour
    private static void TextMesh_SetColor(MemoryStore store) => Set<Color>(store, static (text, value) => text.Color = value);
}
