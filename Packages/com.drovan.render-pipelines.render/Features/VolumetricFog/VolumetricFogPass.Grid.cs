using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The grid's shape, and where in its cells each frame looks.</summary>
public sealed partial class VolumetricFogPass
{
    private const double NearMargin = 0.0095;
    private const int NoiseSize = 128;
    private const int NoiseFrames = 64;

    private static readonly Vector4[] frameJitterOffsets = [.. Enumerable.Range(0, 16).Select(static i => new Vector4(TemporalRandom(i), 0))];
    private static readonly Vector4 blueNoiseParameters = new(NoiseSize, NoiseSize, NoiseFrames, 0);

    private Texture2D? _generatedNoise;

    /// <summary>A depth z lies in the slice log2(z * X + Y) * Z: the near end in the first one, the far plane in the last.</summary>
    public static Vector3 GetVolumetricFogGridZParams(float volumetricFogStartDistance, float nearPlane, float farPlane, int gridSizeZ, float distribution)
    {
        double near = NearEnd(volumetricFogStartDistance, nearPlane);
        double offset = (farPlane - near * Math.Pow(2, (gridSizeZ - 1) / (double)distribution)) / (farPlane - near);
        return new Vector3((float)((1 - offset) / near), (float)offset, distribution);
    }

    public static (int X, int Y, int Z) CalculateDispatchGroupCount(Vector3 targetSize, Vector3 groupSize)
    {
        Vector3 groups = targetSize / groupSize;
        return ((int)MathF.Ceiling(groups.X), (int)MathF.Ceiling(groups.Y), (int)MathF.Ceiling(groups.Z));
    }

    public static Vector3 TemporalRandom(int index) => new(Jitter.Halton(index, 2), Jitter.Halton(index, 3), Jitter.Halton(index, 5));

    private static double NearEnd(float startDistance, float nearPlane) => Math.Max(nearPlane, startDistance) + NearMargin;

    private TextureDesc DescribeGrid()
    {
        int pixels = Math.Max(1, (int)m_VolumetricFog.gridPixelSize.Value);
        (int width, int height, _) = CalculateDispatchGroupCount(new Vector3(ColorTarget.Size, 1), new Vector3(pixels));
        if (pixels > (int)GridPixelSize.Medium)
        {
            // The groups run whole anyway, so a grid this coarse may as well fill them.
            (int x, int y) = ((int)InitializeMaterialKernelThreadGroupSizes.X, (int)InitializeMaterialKernelThreadGroupSizes.Y);
            width += x - width % x;
            height += y - height % y;
        }
        TextureDesc grid = Describe(new Vector2(width, height), GraphicsFormat.Rgba16Float, randomWrite: true);
        grid.descriptor.Dimension = TextureDimension.Texture3D;
        grid.descriptor.VolumeDepth = (int)m_VolumetricFog.gridSizeZ.Value;
        return grid;
    }

    /// <summary>The content's texture, or else one in which neighbours always lie far apart, and any few of them evenly.</summary>
    private Texture GetNoise()
    {
        if (featureResourceAsset != null && featureResourceAsset.textures is [var listed, ..] && listed != null)
            return listed;
        if (_generatedNoise != null)
            return _generatedNoise;
        _generatedNoise = new Texture2D(NoiseSize, NoiseSize, TextureFormat.R8, mipCount: 1, linear: true)
        {
            Name = "Fog noise",
            HideFlags = HideFlags.HideAndDontSave,
        };
        _generatedNoise.SetPixels(
            [.. Enumerable.Range(0, NoiseSize * NoiseSize).Select(static i => new Color((i % NoiseSize * 0.7548777f + i / NoiseSize * 0.5698403f) % 1, 0, 0))]);
        _generatedNoise.Apply(updateMipmaps: false);
        return _generatedNoise;
    }
}
