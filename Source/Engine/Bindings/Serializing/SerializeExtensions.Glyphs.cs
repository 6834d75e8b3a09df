/*
 * Moves glyphs between C# and a MemoryStore field by field. Both directions must keep the same
 * field order, and GlyphBytes must follow when a field changes.
 */
using Engine;

namespace Tulk;

/// <summary>The letters of fonts.</summary>
public static partial class SerializeExtensions
{
    /// <summary>
    /// Index 4, two rects of 16, advance 4, size 4, style 4 and the flag 1 make 49.
    /// </summary>
    private const int GlyphBytes = 49;

    public static void ReadExt(this MemoryStore store, ref Glyph value) => value = new Glyph(
        store.Read<int>(), store.Read<Rect>(), store.Read<Rect>(), store.Read<float>(), store.Read<int>(), store.Read<FontStyle>(), store.Read<bool>());

    public static void ReadExt(this MemoryStore store, ref Glyph[]? value)
    {
        // A negative count means a null array, and the loop below then does not run.
        int count = store.ReadCount(GlyphBytes);
        value = count < 0 ? null : new Glyph[count];
        for (int i = 0; i < count; i++)
            store.ReadExt(ref value![i]);
    }

    public static void WriteExt(this MemoryStore store, in Glyph value)
    {
        store.Write(value.Index);
        store.Write(value.Uv);
        store.Write(value.Vertices);
        store.Write(value.Advance);
        store.Write(value.Size);
        store.Write(value.Style);
        store.Write(value.Flipped);
    }

    public static void WriteExt(this MemoryStore store, Glyph[]? value)
    {
        store.Write(value?.Length ?? -1, dyanmic_size: true);
        foreach (Glyph glyph in value ?? [])
            store.WriteExt(glyph);
    }
}
