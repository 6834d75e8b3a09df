using Engine;
using Engine.UI;
using static Tulk.Impl.ComponentCalls<Engine.UI.Text>;

namespace Tulk.Impl;

/// <summary>Texts on canvases.</summary>
public static partial class TextImpl
{
    public static partial void Bind();

    /// handle text -> twin, or 0
    private static void Text_GetFont(MemoryStore store) => Get(store, static text => text.Font.ToNativePointer());

    /// handle text -> twin, or 0
    private static void Text_GetCachedTextGenerator(MemoryStore store) => Get(store, static text => GeneratorPointer(text));

    // The generator that draws, not the one that measures: scripts read the visible letters through both calls.
    /// handle text -> twin, or 0
    private static void Text_GetCachedTextGeneratorForLayout(MemoryStore store) => Text_GetCachedTextGenerator(store);

    /// handle text -> twin, or 0
    private static void Text_GetMainTexture(MemoryStore store) => Get(store, static text => text.MainTexture.ToNativePointer());

    /// handle text -> text
    private static void Text_GetText(MemoryStore store) => UICalls.GetText(store, static (Text text) => text.Content);

    /// handle text -> bool
    private static void Text_GetSupportRichText(MemoryStore store) => Get(store, static text => text.SupportsRichText);

    /// handle text -> bool
    private static void Text_GetResizeTextForBestFit(MemoryStore store) => Get(store, static text => text.BestFit);

    /// handle text -> int
    private static void Text_GetResizeTextMinSize(MemoryStore store) => Get(store, static text => text.BestFitMinSize);

    /// handle text -> int
    private static void Text_GetResizeTextMaxSize(MemoryStore store) => Get(store, static text => text.BestFitMaxSize);

    /// handle text -> int `TextAnchor`
    private static void Text_GetAlignment(MemoryStore store) => Get(store, static text => text.Alignment);

    /// handle text -> bool
    private static void Text_GetAlignByGeometry(MemoryStore store) => Get(store, static text => text.AlignByGeometry);

    /// handle text -> int
    private static void Text_GetFontSize(MemoryStore store) => Get(store, static text => text.FontSize);

    /// handle text -> int `HorizontalWrapMode`
    private static void Text_GetHorizontalOverflow(MemoryStore store) => Get(store, static text => text.HorizontalOverflow);

    /// handle text -> int `VerticalWrapMode`
    private static void Text_GetVerticalOverflow(MemoryStore store) => Get(store, static text => text.VerticalOverflow);

    /// handle text -> float
    private static void Text_GetLineSpacing(MemoryStore store) => Get(store, static text => text.LineSpacing);

    /// handle text -> int `FontStyle`
    private static void Text_GetFontStyle(MemoryStore store) => Get(store, static text => text.FontStyle);

    /// handle text -> float
    private static void Text_GetPixelsPerUnit(MemoryStore store) => Get(store, static text => text.PixelsPerUnit);

    /// handle text -> float
    private static void Text_GetPreferredWidth(MemoryStore store) => Get(store, static text => text.PreferredWidth);

    /// handle text -> float
    private static void Text_GetPreferredHeight(MemoryStore store) => Get(store, static text => text.PreferredHeight);

    // A handle that names no font changes nothing.
    /// handle text, handle font or 0
    private static void Text_SetFont(MemoryStore store)
    {
        var text = store.ReadUnityObject<Text>();
        int handle = store.Read<int>();
        var font = BindingObjectManager.Find<FontWrapper>(handle);
        if (text != null && (handle == 0 || font != null))
            text.Font = font != null ? font.font : null;
    }

    /// handle text, inline text
    private static void Text_SetText(MemoryStore store) => UICalls.SetText(store, static (Text text, string content) => text.Content = content);

    /// handle text, pooled text
    private static void Text_SetText_StringPool(MemoryStore store) => UICalls.SetPooledText(store, static (Text text, string content) => text.Content = content);

    /// handle text, bool
    private static void Text_SetSupportRichText(MemoryStore store) => Set<bool>(store, static (text, value) => text.SupportsRichText = value);

    /// handle text, bool
    private static void Text_SetResizeTextForBestFit(MemoryStore store) => Set<bool>(store, static (text, value) => text.BestFit = value);

    /// handle text, int
    private static void Text_SetResizeTextMinSize(MemoryStore store) => Set<int>(store, static (text, value) => text.BestFitMinSize = value);

    /// handle text, int
    private static void Text_SetResizeTextMaxSize(MemoryStore store) => Set<int>(store, static (text, value) => text.BestFitMaxSize = value);

    /// handle text, int `TextAnchor`
    private static void Text_SetAlignment(MemoryStore store) => Set<TextAnchor>(store, static (text, value) => text.Alignment = value);

    /// handle text, bool
    private static void Text_SetAlignByGeometry(MemoryStore store) => Set<bool>(store, static (text, value) => text.AlignByGeometry = value);

    /// handle text, int
    private static void Text_SetFontSize(MemoryStore store) => Set<int>(store, static (text, value) => text.FontSize = value);

    /// handle text, int `HorizontalWrapMode`
    private static void Text_SetHorizontalOverflow(MemoryStore store) => Set<HorizontalWrapMode>(store, static (text, value) => text.HorizontalOverflow = value);

    /// handle text, int `VerticalWrapMode`
    private static void Text_SetVerticalOverflow(MemoryStore store) => Set<VerticalWrapMode>(store, static (text, value) => text.VerticalOverflow = value);

    /// handle text, float
    private static void Text_SetLineSpacing(MemoryStore store) => Set<float>(store, static (text, value) => text.LineSpacing = value);

    /// handle text, int `FontStyle`
    private static void Text_SetFontStyle(MemoryStore store) => Set<FontStyle>(store, static (text, value) => text.FontStyle = value);

    /// handle text
    private static void Text_FontTextureChanged(MemoryStore store) => Act(store, static text => text.OnFontTextureChanged());

    // Accepted without an answer: there is no agreed form in which the settings would reach the script.
    /// anything
    private static void Text_GetGenerationSettings(MemoryStore store)
    {
    }

    /// handle text, int token that is called each time the text has built its mesh, which may be changed during the call
    private static void MixGraphicAndText_RegisterClickCallBack(MemoryStore store)
    {
        var text = store.ReadUnityObject<EngineText>();
        var token = new ScriptCallback(store.Read<int>());
        if (text != null)
            text.OnPouplateMeshAction += mesh => token.Invoke(mesh, VertexHelperImpl.PointerOf);
    }

    private static LongPtr GeneratorPointer(Text text)
    {
        var wrapper = BindingObjectManager.FindWrapper<TextGeneratorWrapper>(text.Generator);
        if (wrapper == null)
            wrapper = new TextGeneratorWrapper(text.Generator);
        return wrapper.native_token;
    }
}
