using System.Numerics;
using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>The depths along the view between which a light shines; never below 0.</summary>
public record struct LightMinMaxZ(float minZ, float maxZ);

/// <summary>Finds the depths of each light.</summary>
public struct MinMaxZJob : IParallelJob
{
    public Matrix4x4 worldToViewMatrix;
    public NativeArray<LightBuffer> lights;
    public NativeArray<LightMinMaxZ> minMaxZs;
    public NativeArray<float> meanZs;

    public readonly void Execute(int index)
    {
        ref readonly LightBuffer light = ref lights[index];
        float depth = -Vector3.Transform(light.lightPos, worldToViewMatrix).Z;
        float minZ = depth - light.range;
        float maxZ = depth + light.range;
        if (light.IsCone)
        {
            // Unless the cone holds the very direction, it gets no further that way than its tip or the rim of its base.
            (float sine, float cosine) = MathF.SinCos(float.DegreesToRadians(light.spotAngle / 2));
            float away = -Vector3.TransformNormal(light.lightDir, worldToViewMatrix).Z;
            float baseDepth = depth + away * cosine * light.range;
            float rim = MathF.Sqrt(MathF.Max(1 - away * away, 0)) * sine * light.range;
            if (-away < cosine)
                minZ = float.MinNumber(depth, baseDepth - rim);
            if (away < cosine)
                maxZ = float.MaxNumber(depth, baseDepth + rim);
        }
        minZ = float.MaxNumber(minZ, 0);
        maxZ = float.MaxNumber(maxZ, 0);
        minMaxZs[index] = new LightMinMaxZ(minZ, maxZ);
        meanZs[index] = (minZ + maxZ) / 2;
    }
}

/// <summary>
/// Sorts keys byte by byte; equal ones keep their order. Both arrays are twice as long as the list: it goes back and forth
/// between their halves, and ends in the first.
/// </summary>
public struct RadixSortJob : IJob
{
    public NativeArray<uint> keys;
    public NativeArray<int> indices;

    public readonly void Execute()
    {
        int count = indices.Length / 2;
        for (int i = 0; i < count; i++)
            indices[i] = i;

        Span<int> ends = stackalloc int[256];
        for (int pass = 0; pass < sizeof(uint); pass++)
        {
            (int from, int to) = pass % 2 == 0 ? (0, count) : (count, 0);
            ends.Clear();
            for (int i = from; i < from + count; i++)
                ends[(byte)(keys[i] >> 8 * pass)]++;
            for (int digit = 1; digit < ends.Length; digit++)
                ends[digit] += ends[digit - 1];
            for (int i = from + count - 1; i >= from; i--)
            {
                int place = to + --ends[(byte)(keys[i] >> 8 * pass)];
                keys[place] = keys[i];
                indices[place] = indices[i];
            }
        }
    }
}

/// <summary>Writes into each depth bin the first sorted light that reaches it, and above it the last one.</summary>
public struct ZBinningJob : IParallelJob
{
    /// <summary>Bins for each item.</summary>
    public const int batchCount = 64;

    public const uint NoLights = uint.MaxValue;

    public NativeArray<uint> bins;
    public NativeArray<LightMinMaxZ> minMaxZs;
    public int binOffset;
    public float zFactor;

    public readonly void Execute(int index)
    {
        int start = index * batchCount;
        Span<uint> own = bins.AsSpan()[start..Math.Min(start + batchCount, bins.Length)];
        own.Fill(NoLights);
        ReadOnlySpan<LightMinMaxZ> lights = minMaxZs.AsSpan();
        for (int light = 0; light < lights.Length; light++)
        {
            int first = Math.Max(BinOf(lights[light].minZ) - start, 0);
            int last = Math.Min(BinOf(lights[light].maxZ) - start, own.Length - 1);
            for (int bin = first; bin <= last; bin++)
                own[bin] = Math.Min(own[bin] & 0xFFFF, (uint)light) | (uint)light << 16;
        }
    }

    private readonly int BinOf(float depth) => (int)(MathF.Sqrt(depth) * zFactor) - binOffset;
}
