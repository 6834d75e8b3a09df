/*
 * Finds the texture for a film grain setting. Get tries the content's list first and falls back to
 * noise that is generated once per type and then kept. Textures from the content or the setting
 * are only passed through; Dispose destroys just the generated ones.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>The textures of film grain: those that the content lists, or else generated ones, which it owns.</summary>
internal sealed class GrainTextures : IDisposable
{
    private const int Size = 128;
    private const float Deviation = 0.12f;

    /// <summary>
    /// One slot for each type below Custom, empty until that type is first asked for.
    /// </summary>
    private readonly Texture2D?[] _generated = new Texture2D?[(int)FilmGrainLookup.Custom];

    internal Texture? Get(FilmGrain grain, FrameGraphRenderFeatureResource? resources)
    {
        int type = (int)grain.type.Value;
        // The unsigned cast turns a negative type into a huge number, so one test sends both
        // negative types and those from Custom upwards to the setting's own texture.
        if ((uint)type >= _generated.Length)
            return grain.texture.Value;
        if (resources != null && type < resources.textures.Count && resources.textures[type] != null)
            return resources.textures[type];
        if (_generated[type] == null)
            _generated[type] = Generate(type);
        return _generated[type];
    }

    public void Dispose()
    {
        foreach (Texture2D? texture in _generated)
            EngineObject.Destroy(texture);
    }

    /// <summary>Noise around 0.5 that repeats without a seam; the later the type, the larger its grains.</summary>
    private static Texture2D Generate(int type)
    {
        // Seeding with the type gives each type its own noise.
        var random = new System.Random(type);
        float[] noise = [.. Enumerable.Range(0, Size * Size).Select(_ => random.NextSingle() - 0.5f)];
        for (int i = 0; i < type; i++)
            noise = Soften(noise);
        // Each softening narrows the spread, so the noise is scaled back to one deviation: a
        // measured 0.24 gives a factor of 0.5.
        float scale = Deviation / MathF.Sqrt(noise.Average(static n => n * n));

        var texture = new Texture2D(Size, Size, TextureFormat.Alpha8, mipCount: 1, linear: true)
        {
            Name = "Film grain " + (FilmGrainLookup)type,
            HideFlags = HideFlags.HideAndDontSave,
            FilterMode = FilterMode.Point,
            WrapMode = TextureWrapMode.Repeat,
        };
        texture.SetPixels([.. noise.Select(n => new Color(1, 1, 1, 0.5f + n * scale))]);
        texture.Apply(updateMipmaps: false);
        return texture;
    }

    private static float[] Soften(float[] noise)
    {
        // Size is added first because the remainder of a negative number is negative in C#: x = -1
        // becomes 127, the far edge.
        float At(int x, int y) => noise[(y + Size) % Size * Size + (x + Size) % Size];

        var softer = new float[noise.Length];
        for (int i = 0; i < noise.Length; i++)
        {
            (int y, int x) = Math.DivRem(i, Size);
            // The weights add up to 1 (0.76 + 4 * 0.06), so softening keeps the mean.
            softer[i] = 0.76f * noise[i] + 0.06f * (At(x - 1, y) + At(x + 1, y) + At(x, y - 1) + At(x, y + 1));
        }
        return softer;
    }
}
