using Engine;

namespace Tulk.Impl;

/// <summary>Fonts: their measures, their letters one by one, and those that are installed.</summary>
public static partial class FontImpl
{
    public static partial void Bind();

    /// handle font -> twin, or 0
    private static void Asset_Font_getMaterial(MemoryStore store) => SharedInvokeStack.Return(Read(store).Material.ToNativePointer());

    /// handle font -> bool
    private static void Asset_Font_getIsDynamic(MemoryStore store) => SharedInvokeStack.Return(Read(store).IsDynamic);

    /// handle font -> int
    private static void Asset_Font_getIsAscent(MemoryStore store) => SharedInvokeStack.Return(Read(store).Ascent);

    /// handle font -> int
    private static void Asset_Font_getFontSize(MemoryStore store) => SharedInvokeStack.Return(Read(store).FontSize);

    /// handle font -> int
    private static void Asset_Font_getLineHeight(MemoryStore store) => SharedInvokeStack.Return(Read(store).LineHeight);

    /// handle font -> array of text
    private static void Asset_Font_getFontNames(MemoryStore store) => SharedInvokeStack.Return(Read(store).FontNames);

    /// handle font -> array of `Glyph`
    private static void Asset_Font_getCharacterInfo(MemoryStore store)
    {
        Glyph[] glyphs = Read(store).Characters;
        SharedInvokeStack.BeforePush().WriteExt(glyphs);
        SharedInvokeStack.Push();
    }

    /// handle font, handle material
    private static void Asset_Font_setMaterial(MemoryStore store) => Read(store).Material = store.ReadUnityObject<Material>();

    /// handle font, array of `Glyph`
    private static void Asset_Font_setCharacterInfo(MemoryStore store)
    {
        Font font = Read(store);
        Glyph[]? glyphs = null;
        store.ReadExt(ref glyphs);
        font.Characters = glyphs ?? [];
    }

    /// handle font, int character -> bool
    private static void Asset_Font_HasCharacter(MemoryStore store) => SharedInvokeStack.Return(Read(store).HasCharacter((char)store.Read<int>()));

    /// handle font, int character, int size, int `FontStyle` -> bool whether it was requested before, and then its `Glyph`
    private static void Asset_Font_GetCharacterInfo(MemoryStore store)
    {
        Font font = Read(store);
        var character = (char)store.Read<int>();
        int size = store.Read<int>();
        bool found = font.TryGetCharacter(character, out Glyph glyph, size, store.Read<FontStyle>());

        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(found);
        if (found)
            answer.WriteExt(glyph);
        SharedInvokeStack.Push();
    }

    /// handle font, text, int size, int `FontStyle`
    private static void Asset_Font_RequestCharactersInTexture(MemoryStore store) =>
        Read(store).RequestCharacters(store.ReadStringByPointer(), store.Read<int>(), store.Read<FontStyle>());

    /// nothing -> array of text
    private static void Asset_Font_GetOSInstalledFontNames(MemoryStore store) => SharedInvokeStack.Return(Font.InstalledNames);

    /// nothing -> array of text
    private static void Asset_Font_GetPathsToOSFonts(MemoryStore store) => SharedInvokeStack.Return(Font.PathsToInstalledFonts);

    /// array of text names, int size -> twin, or 0
    private static void Asset_Font_CreateDynamicFontFromOSFont_1(MemoryStore store)
    {
        string?[]? names = null;
        store.Read(ref names);
        SharedInvokeStack.Return(Font.CreateDynamic([.. (names ?? []).OfType<string>()], store.Read<int>()).ToNativePointer());
    }

    /// inline text, int size -> twin, or 0
    private static void Asset_Font_CreateDynamicFontFromOSFont_2(MemoryStore store)
    {
        string name = ReadText(store);
        SharedInvokeStack.Return(Font.CreateDynamic([name], store.Read<int>()).ToNativePointer());
    }

    /// inline text -> int
    private static void Asset_Font_GetMaxVertsForString(MemoryStore store) => SharedInvokeStack.Return(Font.MaxVerticesFor(ReadText(store)));

    /// <summary>The font of a live wrapper. A missing one fails the call at its first use.</summary>
    private static Font Read(MemoryStore store) => store.ReadUnityObject<Font>()!;

    private static string ReadText(MemoryStore store)
    {
        string? text = null;
        store.Read(ref text);
        return text ?? "";
    }
}
