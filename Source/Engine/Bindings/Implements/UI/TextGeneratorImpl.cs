using System.Runtime.InteropServices;
using Engine;
using Engine.UI;

namespace Tulk.Impl;

/// <summary>Text layouts that the script drives itself. A missing generator fails the call, which then has no answer.</summary>
public static partial class TextGeneratorImpl
{
    public static partial void Bind();

    /// twin -> handle
    private static void TextGenerator_Alloc(MemoryStore store) =>
        SharedInvokeStack.Return(new TextGeneratorWrapper(new TextGenerator(), store.Read<LongPtr>()).managed_token);

    /// <summary>The same with room for a number of characters, which follows the twin. No call id names it.</summary>
    internal static void TextGenerator_Alloc_Capacity(MemoryStore store)
    {
        var twin = store.Read<LongPtr>();
        SharedInvokeStack.Return(new TextGeneratorWrapper(new TextGenerator(store.Read<int>()), twin).managed_token);
    }

    /// handle text generator -> int
    private static void TextGenerator_GetCharacterCountVisible(MemoryStore store) => SharedInvokeStack.Return(Read(store).VisibleCharacterCount);

    /// handle text generator -> rectangle
    private static void TextGenerator_GetRectExtents(MemoryStore store) => SharedInvokeStack.Return(Read(store).Bounds);

    /// handle text generator -> int
    private static void TextGenerator_GetVertexCount(MemoryStore store) => SharedInvokeStack.Return(Read(store).Vertices.Length);

    /// handle text generator -> int
    private static void TextGenerator_GetCharacterCount(MemoryStore store) => SharedInvokeStack.Return(Read(store).Characters.Length);

    /// handle text generator -> int
    private static void TextGenerator_GetLineCount(MemoryStore store) => SharedInvokeStack.Return(Read(store).Lines.Length);

    /// handle text generator -> int
    private static void TextGenerator_GetFontSizeUsedForBestFit(MemoryStore store) => SharedInvokeStack.Return(Read(store).BestFitSize);

    /// handle text generator
    private static void TextGenerator_Invalidate(MemoryStore store) => Read(store).Invalidate();

    /// handle text generator, address for `TextCharacter` records, int bytes
    private static void TextGenerator_GetCharacters(MemoryStore store) => Copy(Read(store).Characters, store);

    /// handle text generator, address for `TextLine` records, int bytes
    private static void TextGenerator_GetLines(MemoryStore store) => Copy(Read(store).Lines, store);

    /// handle text generator, address for `UIVertex` records, int bytes
    private static void TextGenerator_GetVertices(MemoryStore store) => Copy(Read(store).Vertices, store);

    /// handle text generator, handle object that warnings name, text, `TextGenerationSettings`
    private static void TextGenerator_PopulateWithErrors(MemoryStore store)
    {
        TextGenerator generator = Read(store);
        var context = store.ReadManagedObject<GameObjectWrapper>();
        string text = store.ReadStringByPointer();
        TextGenerationSettingsData settings = default;
        store.Read(ref settings, empty_marker: false);
        generator.PopulateWithErrors(text, settings, context!.gameObject!);
    }

    /// handle text generator, text, `TextGenerationSettings`
    private static void TextGenerator_Populate(MemoryStore store)
    {
        TextGenerator generator = Read(store);
        string text = store.ReadStringByPointer();
        TextGenerationSettingsData settings = default;
        store.Read(ref settings, empty_marker: false);
        generator.Populate(text, settings);
    }

    private static TextGenerator Read(MemoryStore store) => store.ReadManagedObject<TextGeneratorWrapper>()!.generator;

    /// <summary>Copies records to the address and for the number of bytes that follow in the call, but never more than there are.</summary>
    private static void Copy<T>(ReadOnlySpan<T> records, MemoryStore store) where T : unmanaged
    {
        Span<byte> target = ScriptMemory.View<byte>(store.Read<LongPtr>(), store.Read<int>());
        ReadOnlySpan<byte> source = MemoryMarshal.AsBytes(records);
        source[..Math.Min(source.Length, target.Length)].CopyTo(target);
    }
}
