using System.Diagnostics;
using System.Numerics;
using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>Packs the decals that are in a camera's layers and near enough into draws, with one job for each material.</summary>
internal sealed class DecalCreateDrawCallSystem(DecalEntityManager entityManager, float maxDrawDistance)
{
    /// <summary>Not a number: no limit.</summary>
    internal float maxDrawDistance { get; set; } = maxDrawDistance;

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
        var job = new DrawCallJob(cachedChunk, culledChunk, drawCallChunk, float.IsNaN(maxDrawDistance) ? float.PositiveInfinity : maxDrawDistance);
        cachedChunk.currentJobHandle = drawCallChunk.currentJobHandle = job.Schedule(cachedChunk.currentJobHandle);
    }

    private readonly struct DrawCallJob(DecalCachedChunk cached, DecalCulledChunk culled, DecalDrawCallChunk draws, float maxDrawDistance) : IJob
    {
        public void Execute()
        {
            int instances = 0;
            foreach (int decal in culled.visibleDecalIndices.AsSpan()[..cached.count])
            {
                if (decal < 0 || (culled.cullingMask >> cached.layerMasks[decal] & 1) == 0 || !IsNearEnough(decal, out float fade))
                    continue;
                draws.decalToWorlds[instances] = cached.decalToWorlds[decal];
                draws.normalToDecals[instances] = Pack(decal, fade * cached.fadeFactors[decal]);
                draws.renderingLayerMasks[instances++] = cached.renderingLayerMasks[decal]; // rounded to 24 bits
            }

            int calls = 0;
            for (int start = 0; start < instances; start += DecalDrawSystem.MaxBatchSize)
                draws.subCalls[calls++] = new DecalSubDrawCall(start, Math.Min(start + DecalDrawSystem.MaxBatchSize, instances));
            draws.subCallCount = calls;
        }

        /// <summary>False also for a decal whose place or size is not a number.</summary>
        private bool IsNearEnough(int decal, out float fade)
        {
            DecalSphere sphere = cached.boundingSpheres[decal];
            Vector2 limits = cached.drawDistances[decal];
            float distance = Vector3.Distance(culled.cameraPosition, sphere.Center);
            float end = sphere.Radius + MathF.Min(limits.X, maxDrawDistance);
            float share = (end - distance) / ((1 - limits.Y) * end);
            fade = share < 1 ? MathF.Max(share, 0) : 1;
            return distance <= end;
        }

        private Matrix4x4 Pack(int decal, float fade)
        {
            ref readonly Matrix4x4 axes = ref cached.normalToWorlds[decal];
            Vector4 uv = cached.uvScaleBias[decal];
            Vector2 angleFade = cached.angleFades[decal];
            return Matrix4x4.Create(
                axes.X with { W = uv.X }, axes.Y with { W = uv.Y }, axes.Z with { W = uv.Z }, new Vector4(fade, angleFade.X, angleFade.Y, uv.W));
        }
    }
}
