using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Engine;

/// <summary>The light at some places of a scene. Nothing here bakes it: it comes with the content.</summary>
public sealed class LightProbes : SettingsAsset
{
    public Vector3[] Positions = [];

    /// <summary>27 numbers for each place: the nine of red, of green and of blue. Places without them do not count.</summary>
    public float[] Coefficients = [];

    public Span<SphericalHarmonicsL2> BakedProbes => MemoryMarshal.Cast<float, SphericalHarmonicsL2>(Coefficients.AsSpan());

    /// <summary>
    /// The light at any place: the mean of the scene's probes, in which each counts by one over its squared distance. Without
    /// probes, and for a renderer that uses none, it is the ambient light.
    /// </summary>
    public static SphericalHarmonicsL2 GetInterpolatedProbe(Vector3 position, Renderer? renderer = null)
    {
        LightProbes? probes = IndirectLighting.Probes;
        bool usesProbes = renderer == null || renderer.LightProbeUsage != LightProbeUsage.Off;
        return probes != null && usesProbes && probes.TryInterpolate(position, out SphericalHarmonicsL2 light) ? light : SceneLighting.AmbientProbe;
    }

    private bool TryInterpolate(Vector3 position, out SphericalHarmonicsL2 light)
    {
        const float nearest = 1e-12f;
        light = default;
        Span<float> mean = light;
        float weights = 0;
        for (int i = 0; i < Math.Min(Positions.Length, BakedProbes.Length); i++)
        {
            float weight = 1 / MathF.Max(Vector3.DistanceSquared(position, Positions[i]), nearest);
            if (!(weight > 0))
                continue;
            weights += weight;
            ReadOnlySpan<float> probe = BakedProbes[i];
            for (int k = 0; k < mean.Length; k++)
                mean[k] = float.Lerp(mean[k], probe[k], weight / weights);
        }
        return weights > 0;
    }
}
