/*
 * Turns the result of culling into tightly packed instance arrays, split into draws of limited
 * size. Execute schedules a job for each group that has decals, behind the job that last used the
 * cached chunk, so culling has to be scheduled first for the same camera. The job walks the
 * visible indices, drops decals by layer and distance, and copies the rest to the front of the
 * draw call chunk's arrays. Both chunks then carry the new handle, which must be completed before
 * the results are read.
 */
using System.Diagnostics;
using System.Numerics;
using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>Packs the decals that are in a camera's layers and near enough into draws, with one job for each material.</summary>
internal sealed class DecalCreateDrawCallSystem(DecalEntityManager entityManager, float maxDrawDistance)
{
    private float m_MaxDrawDistance = maxDrawDistance;

    /// <summary>Not a number: no limit.</summary>
    internal float maxDrawDistance
    {
        get => m_MaxDrawDistance;
        set => m_MaxDrawDistance = value;
    }

    internal void Execute()
    {
        using Activity? sample = DecalSamples.Begin("DecalCreateDrawCallSystem.Execute");
        for (int i = 0; i < entityManager.chunkCount; i++)
            Execute(entityManager.cachedChunks[i], entityManager.culledChunks[i], entityManager.drawCallChunks[i]);
    }

    private void Execute(DecalCachedChunk cachedChunk, DecalCulledChunk culledChunk, DecalDrawCallChunk drawCallChunk)
    {
        if (cachedChunk.count == 0)
            return;
        // MathF.Min passes NaN on, and a comparison with NaN is false, so an unconverted NaN would
        // drop each decal instead of lifting the limit. With infinity, the projector's own
        // distance decides.
        var job = new DrawCallJob(cachedChunk, culledChunk, drawCallChunk, float.IsNaN(m_MaxDrawDistance) ? float.PositiveInfinity : m_MaxDrawDistance);
        cachedChunk.currentJobHandle = drawCallChunk.currentJobHandle = job.Schedule(cachedChunk.currentJobHandle);
    }

    /// <summary>
    /// Copies the array handles, the count and the camera's values when it is created, so later
    /// changes to those fields do not reach it. Resizing a chunk disposes of its arrays and must
    /// therefore wait until the job is done.
    /// </summary>
    private readonly struct DrawCallJob(DecalCachedChunk cached, DecalCulledChunk culled, DecalDrawCallChunk draws, float maxDrawDistance) : IJob
    {
        private readonly NativeArray<Matrix4x4> decalToWorlds = cached.decalToWorlds;
        private readonly NativeArray<Matrix4x4> normalToWorlds = cached.normalToWorlds;
        private readonly NativeArray<Vector2> drawDistances = cached.drawDistances;
        private readonly NativeArray<Vector2> angleFades = cached.angleFades;
        private readonly NativeArray<Vector4> uvScaleBiases = cached.uvScaleBias;
        private readonly NativeArray<int> layerMasks = cached.layerMasks;
        private readonly NativeArray<float> fadeFactors = cached.fadeFactors;
        private readonly NativeArray<DecalSphere> boundingSpheres = cached.boundingSpheres;
        private readonly NativeArray<uint> renderingLayerMasks = cached.renderingLayerMasks;
        private readonly int count = cached.count;

        private readonly Vector3 cameraPosition = culled.cameraPosition;
        private readonly int cullingMask = culled.cullingMask;
        private readonly NativeArray<int> visibleDecalIndices = culled.visibleDecalIndices;

        // What the job writes.
        private readonly NativeArray<Matrix4x4> decalToWorldsDraw = draws.decalToWorlds;
        private readonly NativeArray<Matrix4x4> normalToDecalsDraw = draws.normalToDecals;
        private readonly NativeArray<float> renderingLayerMasksDraw = draws.renderingLayerMasks;
        private readonly NativeArray<DecalSubDrawCall> subCalls = draws.subCalls;
        private readonly NativeArray<int> subCallCount = draws.subCallCounts;

        public void Execute()
        {
            int instances = 0;
            // The array is as long as the chunk's capacity; entries from count on belong to no
            // decal.
            foreach (int decal in visibleDecalIndices.AsSpan()[..count])
            {
                // The test for -1 comes first because the later ones use the number as an index.
                // For the layer, a mask of 5 (binary 101) shifted by layer 2 leaves 1, and the
                // decal stays; shifted by layer 1 it leaves 2, whose lowest bit is 0, and the
                // decal is skipped.
                if (decal < 0 || (cullingMask >> layerMasks[decal] & 1) == 0 || !IsNearEnough(decal, out float fade))
                    continue;
                decalToWorldsDraw[instances] = decalToWorlds[decal];
                normalToDecalsDraw[instances] = Pack(decal, fade * fadeFactors[decal]);
                renderingLayerMasksDraw[instances++] = renderingLayerMasks[decal]; // rounded to 24 bits
            }

            int calls = 0;
            // If the batch size were 250, 600 instances would give the ranges 0 to 250, 250 to 500
            // and 500 to 600. There are no more draws than instances, so subCalls has room enough.
            for (int start = 0; start < instances; start += DecalDrawSystem.MaxBatchSize)
                subCalls[calls++] = new DecalSubDrawCall(start, Math.Min(start + DecalDrawSystem.MaxBatchSize, instances));
            // Written even when it is 0, or the draws of the previous camera would remain.
            subCallCount[0] = calls;
        }

        /// <summary>False also for a decal whose place or size is not a number.</summary>
        private bool IsNearEnough(int decal, out float fade)
        {
            DecalSphere sphere = boundingSpheres[decal];
            Vector2 limits = drawDistances[decal];
            float distance = Vector3.Distance(cameraPosition, sphere.Center);
            float end = sphere.Radius + MathF.Min(limits.X, maxDrawDistance);
            // Falls from 1 at the share limits.Y of the end distance to 0 at the end itself. With
            // radius 1, draw distance 9 and a fade start of 0.8, end is 10; at distance 8 the
            // share is about 1, at 9 about 0.5 and at 10 it is 0.
            float share = (end - distance) / ((1 - limits.Y) * end);
            // Asking for share < 1 sends infinity and NaN to 1. They arise when fading starts at
            // 1, which makes the divisor 0, or when the end is infinite; such decals show in full
            // up to their limit.
            fade = share < 1 ? MathF.Max(share, 0) : 1;
            return distance <= end;
        }

        private Matrix4x4 Pack(int decal, float fade)
        {
            ref readonly Matrix4x4 axes = ref normalToWorlds[decal];
            Vector4 uv = uvScaleBiases[decal];
            Vector2 angleFade = angleFades[decal];
            // Normals need only three components of three axes, which leaves the W of those rows
            // and the whole fourth row free. The shader unpacks this same layout, so the two must
            // change together.
            return Matrix4x4.Create(
                axes.X with { W = uv.X }, axes.Y with { W = uv.Y }, axes.Z with { W = uv.Z }, new Vector4(fade, angleFade.X, angleFade.Y, uv.W));
        }
    }
}
