/*
 * Fills a chunk's visible indices with 0 to count - 1, so that its decals are all kept without a
 * test. While instanced culling is enabled, chunks with an instanced material are left alone;
 * otherwise each chunk that is not empty gets the full list.
 */
using System.Diagnostics;
using Engine;

namespace Drovan.Rendering;

/// <summary>Passes on all decals of the materials that <see cref="DecalCullingJobSystem"/> does not look at.</summary>
internal sealed class DecalSkipCulledSystem(DecalEntityManager entityManager, bool enableInstancedCulling)
{
    private readonly bool m_EnableInstancedCulling = enableInstancedCulling;

    internal void Execute(Camera camera)
    {
        using Activity? sample = DecalSamples.Begin("DecalSkipCulledSystem.Execute");
        for (int i = 0; i < entityManager.chunkCount; i++)
        {
            if (!m_EnableInstancedCulling || !DecalDrawSystem.IsInstanced(entityManager.entityChunks[i].material))
                Execute(camera, entityManager.culledChunks[i]);
        }
    }

    private static void Execute(Camera camera, DecalCulledChunk culledChunk)
    {
        if (culledChunk.count == 0)
            return;
        culledChunk.Begin(camera);
        // A count of 3 gives the indices 0, 1, 2.
        for (int i = 0; i < culledChunk.count; i++)
            culledChunk.visibleDecalIndices[i] = i;
    }
}
