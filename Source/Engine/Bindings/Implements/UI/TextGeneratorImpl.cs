using System.Runtime.InteropServices;
using Engine;
using Engine.UI;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Text layouts that the script drives itself. A missing generator fails the call, which then has no answer.</summary>
public static partial class TextGeneratorImpl
{
    public static partial void Bind();

    // Twin -> the new generator's handle.
    private static void TextGenerator_Alloc(MemoryStore store) =>
        SharedInvokeStack.Return(new TextGeneratorWrapper(new TextGenerator(), store.Read<LongPtr>()).managed_token);

    private static void TextGenerator_GetCharacterCountVisible(MemoryStore store) => SharedInvokeStack.Return(Read(store).VisibleCharacterCount);
    private static void TextGenerator_GetRectExtents(MemoryStore store) => SharedInvokeStack.Return(Read(store).Bounds);
    private static void TextGenerator_GetVertexCount(MemoryStore store) => SharedInvokeStack.Return(Read(store).Vertices.Length);
    private static void TextGenerator_GetCharacterCount(MemoryStore store) => SharedInvokeStack.Return(Read(store).Characters.Length);
    private static void TextGenerator_GetLineCount(MemoryStore store) => SharedInvokeStack.Return(Read(store).Lines.Length);
    private static void TextGenerator_GetFontSizeUsedForBestFit(MemoryStore store) => SharedInvokeStack.Return(Read(store).BestFitSize);
    private static void TextGenerator_Invalidate(MemoryStore store) => Read(store).Invalidate();
    private static void TextGenerator_GetCharacters(MemoryStore store) => Copy(Read(store).Characters, store);
    private static void TextGenerator_GetLines(MemoryStore store) => Copy(Read(store).Lines, store);
    private static void TextGenerator_GetVertices(MemoryStore store) => Copy(Read(store).Vertices, store);

    // Generator, object that warnings name, text, settings.
    private static void TextGenerator_PopulateWithErrors(MemoryStore store)
    {
        TextGenerator generator = Read(store);
        var context = store.ReadManagedObject<GameObjectWrapper>();
        string text = store.ReadStringByPointer();
        TextGenerationSettingsData settings = default;
        store.Read(ref settings, empty_marker: false);
        generator.PopulateWithErrors(text, settings, context!.gameObject!);
    }

    // Generator, text, settings.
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
