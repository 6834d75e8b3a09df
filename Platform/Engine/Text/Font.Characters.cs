namespace Engine;

/// <summary>Letters asked for one by one, without shaping.</summary>
public sealed partial class Font
{
    private const int VerticesPerCharacter = 4;

    private readonly Dictionary<(char Character, int Size, FontStyle Style), Glyph> _characters = [];

    /// <summary>All letters that were requested. Setting it replaces them.</summary>
    public Glyph[] Characters
    {
        get
        {
            ThrowIfDestroyed();
            return [.. _characters.Values];
        }
        set
        {
            ThrowIfDestroyed();
            _characters.Clear();
            foreach (Glyph glyph in value)
                _characters[((char)glyph.Index, SizeOrOwn(glyph.Size), glyph.Style)] = glyph;
        }
    }

    /// <summary>The most vertices that a text can need.</summary>
    public static int MaxVerticesFor(string text) => text.Length * VerticesPerCharacter;

    public bool HasCharacter(char character)
    {
        ThrowIfDestroyed();
        return _faces.Exists(f => f.FindGlyph(character) != 0) || _characters.Keys.Any(k => k.Character == character);
    }

    /// <summary>Makes sure that the letters of a text are in the texture.</summary>
    /// <param name="size">0 for the font's own.</param>
    public void RequestCharacters(ReadOnlySpan<char> text, int size = 0, FontStyle style = FontStyle.Normal)
    {
        ThrowIfDestroyed();
        size = SizeOrOwn(size);
        AddCharacters(text, size, style);
        AddCharacters(text, size, style); // the texture may have been emptied on the way
    }

    /// <summary>Finds a letter that was requested before.</summary>
    public bool TryGetCharacter(char character, out Glyph glyph, int size = 0, FontStyle style = FontStyle.Normal)
    {
        ThrowIfDestroyed();
        return _characters.TryGetValue((character, SizeOrOwn(size), style), out glyph);
    }

    private void AddCharacters(ReadOnlySpan<char> text, int size, FontStyle style)
    {
        foreach (char character in text)
        {
            int face = _faces.FindIndex(f => f.FindGlyph(character) != 0);
            if (face < 0 || _characters.ContainsKey((character, size, style)))
                continue;
            Glyph glyph = GetGlyph(face, _faces[face].FindGlyph(character), size, style);
            _characters.Add((character, size, style), glyph with { Index = character });
        }
    }

    private int SizeOrOwn(int size) => size > 0 ? size : FontSize;
}
