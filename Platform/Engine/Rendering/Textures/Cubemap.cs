using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>Six square pictures that look outwards from the middle of a cube.</summary>
public sealed class Cubemap : PixelTexture
{
    /// <param name="mipCount">Below 1 for all levels down to a single pixel.</param>
    public Cubemap(int width, TextureFormat format, int mipCount = -1, bool linear = false, TextureCreationFlags flags = TextureCreationFlags.None)
        : base(new PixelMemory(format, width, width, 1, 6, mipCount), !linear && GraphicsSettings.ColorSpace == ColorSpace.Linear, flags)
    {
    }

    public Cubemap(int width, GraphicsFormat format, int mipCount, TextureCreationFlags flags = TextureCreationFlags.None)
        : base(new PixelMemory(PixelFormats.Of(format), width, width, 1, 6, mipCount), format.IsSrgb(), flags)
    {
    }

    internal Cubemap(PixelMemory pixels, bool srgb)
        : base(pixels, srgb, TextureCreationFlags.None)
    {
    }

    public override TextureDimension Dimension
    {
        get => TextureDimension.Cube;
        set => throw new NotSupportedException("The dimension of this texture is fixed.");
    }

    /// <summary>All levels are always in memory.</summary>
    public bool IsRequestedMipmapLevelLoaded => true;

    /// <summary>The level that was asked for. Only stored.</summary>
    public int RequestedMipmapLevel { get; set; }

    public void ClearRequestedMipmapLevel() => RequestedMipmapLevel = 0;

    public Color GetPixel(CubemapFace face, int x, int y, int mipLevel = 0) => Pixels.Get(x, y, 0, mipLevel, (int)face);

    public Color[] GetPixels(CubemapFace face, int mipLevel = 0) => Pixels.GetAll(mipLevel, (int)face);

    public void SetPixel(CubemapFace face, int x, int y, Color color, int mipLevel = 0) => Pixels.Set(x, y, 0, mipLevel, (int)face, color);

    public void SetPixels(ReadOnlySpan<Color> colors, CubemapFace face, int mipLevel = 0) => Pixels.SetAll(mipLevel, (int)face, colors);

    /// <summary>
    /// Blends the pixels near the edges with those of the neighbouring faces, so that no seam shows in small levels.
    /// </summary>
    /// <param name="smoothRegionWidth">How far the blend reaches into a face, in pixels of the largest level; 32 at most.</param>
    public void SmoothEdges(int smoothRegionWidth = 1)
    {
        const int widestBlend = 32;
        PixelMemory pixels = Pixels;
        int reach = Math.Clamp(smoothRegionWidth, 0, Math.Min(Width / 2, widestBlend));
        var blended = new List<(int Face, int X, int Y, Color Color)>();
        for (int line = 0; reach > 0 && line < 6 * Width; line++)
        {
            (int face, int y) = Math.DivRem(line, Width);
            for (int x = 0; x < Width; x++)
            {
                int distance = Math.Min(Math.Min(x, Width - 1 - x), Math.Min(y, Width - 1 - y));
                if (distance < reach)
                    blended.Add((face, x, y, Color.Lerp(pixels.Get(x, y, 0, 0, face), AcrossEdge(face, x, y, distance), 0.5f * (reach - distance) / reach)));
                else
                    x = Width - 1 - reach; // over the middle of the face
            }
        }
        foreach ((int face, int x, int y, Color color) in blended)
            pixels.Set(x, y, 0, 0, face, color);
    }

    /// <summary>The pixel that lies as far behind the nearest edge as this one lies before it.</summary>
    private Color AcrossEdge(int face, int x, int y, int distance)
    {
        float u = (2 * x + 1f) / Width - 1, v = (2 * y + 1f) / Width - 1;
        float beyond = 1 + (2 * distance + 1f) / Width;
        if (Math.Abs(u) >= Math.Abs(v))
            u = MathF.CopySign(beyond, u);
        else
            v = MathF.CopySign(beyond, v);
        (int other, float ou, float ov) = ToFace(ToDirection(face, u, v));
        int ox = Math.Clamp((int)((ou + 1) / 2 * Width), 0, Width - 1);
        int oy = Math.Clamp((int)((ov + 1) / 2 * Width), 0, Width - 1);
        return Pixels.Get(ox, oy, 0, 0, other);
    }

    private static Vector3 ToDirection(int face, float u, float v) => (CubemapFace)face switch
    {
        CubemapFace.PositiveX => new Vector3(1, -v, -u),
        CubemapFace.NegativeX => new Vector3(-1, -v, u),
        CubemapFace.PositiveY => new Vector3(u, 1, v),
        CubemapFace.NegativeY => new Vector3(u, -1, -v),
        CubemapFace.PositiveZ => new Vector3(u, -v, 1),
        _ => new Vector3(-u, -v, -1),
    };

    private static (int Face, float U, float V) ToFace(Vector3 d)
    {
        Vector3 size = Vector3.Abs(d);
        if (size.X >= size.Y && size.X >= size.Z)
            return d.X > 0 ? (0, -d.Z / size.X, -d.Y / size.X) : (1, d.Z / size.X, -d.Y / size.X);
        if (size.Y >= size.Z)
            return d.Y > 0 ? (2, d.X / size.Y, d.Z / size.Y) : (3, d.X / size.Y, -d.Z / size.Y);
        return d.Z > 0 ? (4, d.X / size.Z, -d.Y / size.Z) : (5, -d.X / size.Z, -d.Y / size.Z);
    }
}
