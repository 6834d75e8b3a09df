using System.Numerics;
using Engine.Jobs;

namespace Game;

/// <summary>Weights of points in a plane by gradient bands: each point's weight falls off towards every other point.</summary>
public static class BlendWeightUtility
{
    /// <summary>A sum of weights up to this counts as none.</summary>
    internal const float Tiny = 1e-5f;

    public struct VoronoiWeightJob : IJob
    {
        public Vector2 sample;
        public NativeArray<Vector2> points;
        public NativeArray<float> weights;

        public readonly void Execute() => SampleWeightsCartesian(sample, points.AsSpan(), weights.AsSpan());
    }

    public static void SampleWeightsCartesian(Vector2 sample, ReadOnlySpan<Vector2> points, Span<float> weights)
    {
        float total = 0;
        for (int i = 0; i < points.Length; i++)
        {
            float weight = 1;
            for (int j = 0; j < points.Length; j++)
            {
                Vector2 band = points[j] - points[i];
                if (j != i)
                    weight = Math.Min(weight, Math.Clamp(1 - Vector2.Dot(sample - points[i], band) / (band.LengthSquared() + Tiny), 0, 1));
            }
            weights[i] = weight;
            total += weight;
        }
        for (int i = 0; total > Tiny && i < points.Length; i++)
            weights[i] /= total;
    }
}
