namespace Engine;

/// <summary>
/// The texture that holds the drawn glyphs of a font, packed in rows. It grows while it can; when it is full it starts
/// anew, once in a frame, and everything that is still needed is drawn again.
/// </summary>
internal sealed class GlyphAtlas(string name, int startSize, int maximumSize)
{
    /// <summary>Keeps neighbours out of a glyph's filtered edge.</summary>
    private const int Gap = 1;

    private Texture2D? _texture;
    private int _rowX = Gap;
    private int _rowY = Gap;
    private int _rowHeight;
    private int _emptiedInFrame = -1;
    private bool _hasWarned;

    /// <summary>The texture has another size or was emptied: places that were given out before are wrong.</summary>
    internal event Action<AtlasChange>? Changed;

    internal Texture2D Texture => _texture != null ? _texture : _texture = MakeTexture(startSize);

    /// <summary>
    /// Copies a picture of coverage, rows from the top down, and gives its place in the texture, 0 to 1. Null when a
    /// single frame needs more letters than there is room for.
    /// </summary>
    internal Rect? Add(ReadOnlySpan<byte> pixels, int width, int height)
    {
        if (width + 2 * Gap > maximumSize || height + 2 * Gap > maximumSize)
            throw new ArgumentException($"A glyph of {width} x {height} pixels is too large for a font's texture.");
        // The script can reach the texture, and may have taken its pixels away or given it another form.
        if (Texture is not { IsReadable: true, Format: TextureFormat.Alpha8 } || Texture.Width != Texture.Height)
        {
            Destroy();
            BeginAnew();
        }
        while (!FindPlace(width, height))
        {
            if (!TryMakeRoom())
                return null;
        }

        Span<byte> target = Texture.Pixels.Bytes;
        int size = Texture.Width;
        for (int row = 0; row < height; row++)
            pixels.Slice((height - 1 - row) * width, width).CopyTo(target[((_rowY + row) * size + _rowX)..]);
        var place = new Rect((float)_rowX / size, (float)_rowY / size, (float)width / size, (float)height / size);
        _rowX += width + Gap;
        _rowHeight = Math.Max(_rowHeight, height);
        Texture.Apply(updateMipmaps: false);
        return place;
    }

    /// <summary>Brings places in line with a texture that has doubled.</summary>
    internal static void HalvePlaces<T>(Dictionary<T, Glyph> glyphs) where T : notnull
    {
        foreach (T key in glyphs.Keys.ToArray())
        {
            Glyph glyph = glyphs[key];
            Rect uv = glyph.Uv;
            glyphs[key] = glyph with { Uv = new Rect(uv.X / 2, uv.Y / 2, uv.Width / 2, uv.Height / 2) };
        }
    }

    internal void Destroy() => EngineObject.DestroyImmediate(_texture);

    private bool FindPlace(int width, int height)
    {
        int size = Texture.Width;
        if (_rowX + width + Gap > size)
        {
            _rowX = Gap;
            _rowY += _rowHeight + Gap;
            _rowHeight = 0;
        }
        return _rowX + width + Gap <= size && _rowY + height + Gap <= size;
    }

    private bool TryMakeRoom()
    {
        int size = Texture.Width;
        if (size >= maximumSize)
        {
            if (_emptiedInFrame == Time.FrameCount)
            {
                if (!_hasWarned)
                    Log.Warning($"{name}: there are more letters at once than fit into {size} x {size} pixels. Some are missing.");
                _hasWarned = true;
                return false;
            }
            _emptiedInFrame = Time.FrameCount;
            Texture.Pixels.Bytes.Clear();
            BeginAnew();
            return true;
        }

        byte[] old = Texture.Pixels.Bytes.ToArray();
        Texture.Reinitialize(size * 2, size * 2);
        Span<byte> target = Texture.Pixels.Bytes;
        for (int row = 0; row < size; row++)
            old.AsSpan(row * size, size).CopyTo(target[(row * size * 2)..]);
        Changed?.Invoke(AtlasChange.Doubled);
        return true;
    }

    private void BeginAnew()
    {
        (_rowX, _rowY, _rowHeight) = (Gap, Gap, 0);
        Changed?.Invoke(AtlasChange.Emptied);
    }

    private Texture2D MakeTexture(int size) => new(size, size, TextureFormat.Alpha8, mipCount: 1, linear: true)
    {
        Name = name,
        WrapMode = TextureWrapMode.Clamp,
    };
}

internal enum AtlasChange
{
    /// <summary>Both sides are twice as long: all places have half their coordinates.</summary>
    Doubled,

    /// <summary>Nothing is in it any more.</summary>
    Emptied,
}
