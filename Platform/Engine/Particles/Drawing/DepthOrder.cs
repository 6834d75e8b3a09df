using System.Numerics;

namespace Engine.Particles;

/// <summary>
/// Orders particles for blending. The depths of a system are cut into 65,536 steps, which two counting passes sort; within
/// a step the older particle comes first. Main thread.
/// </summary>
internal static class DepthOrder
{
    private static ushort[] s_steps = [];
    private static int[] s_byLowByte = [];
    private static int[] s_order = [];

    /// <param name="axis">Depth grows along it.</param>
    /// <returns>Indices, valid until the next call.</returns>
    internal static ReadOnlySpan<int> FurthestFirst(ReadOnlySpan<Particle> particles, Vector3 axis, Bounds bounds)
    {
        int count = particles.Length;
        if (count > s_order.Length)
            (s_steps, s_byLowByte, s_order) = (new ushort[count * 2], new int[count * 2], new int[count * 2]);
        Span<ushort> steps = s_steps.AsSpan(0, count);
        Span<int> byLowByte = s_byLowByte.AsSpan(0, count), order = s_order.AsSpan(0, count);
        Span<int> low = stackalloc int[256], high = stackalloc int[256];

        float halfDepth = Vector3.Dot(Vector3.Abs(axis), bounds.Extents), furthest = Vector3.Dot(axis, bounds.Center) + halfDepth;
        float stepsPerUnit = halfDepth > 0 ? ushort.MaxValue / (2 * halfDepth) : 0;
        for (int i = 0; i < count; i++)
        {
            float step = (furthest - Vector3.Dot(axis, particles[i].Position)) * stepsPerUnit;
            steps[i] = (ushort)Math.Clamp(float.ConvertToIntegerNative<int>(step), 0, ushort.MaxValue);
            low[steps[i] & 0xFF]++;
            high[steps[i] >> 8]++;
        }

        CountsToStarts(low);
        CountsToStarts(high);
        for (int i = 0; i < count; i++)
            byLowByte[low[steps[i] & 0xFF]++] = i;
        foreach (int i in byLowByte)
            order[high[steps[i] >> 8]++] = i;
        return order;
    }

    private static void CountsToStarts(Span<int> counts)
    {
        int start = 0;
        foreach (ref int count in counts)
            (count, start) = (start, start + count);
    }
}
