/*
 * Sorts the material groups for drawing and rebuilds the four parallel lists when their order has
 * changed. SortChunks takes a snapshot of the groups with their present indices, sorts it by Rank,
 * and calls TakeSortedGroups only if a group has moved or is empty. That refills the lists,
 * disposes of the empty groups and then has the indexer rewrite the chunk indices in its entries,
 * so that the handles held by projectors stay valid.
 */
using System.Diagnostics;

namespace Drovan.Rendering;

/// <summary>The order of the groups, which is that of drawing.</summary>
internal sealed partial class DecalEntityManager
{
    private readonly List<CombinedChunks> m_CombinedChunks = [];

    /// <summary>Never shrinks: free handles still name the groups that they were in.</summary>
    private readonly List<int> m_CombinedChunkRemmap = [];

    /// <summary>Puts the groups in their draw order and drops the empty ones. One whose material is gone shows the error shader.</summary>
    internal void SortChunks()
    {
        using Activity? sample = DecalSamples.Begin("DecalEntityManager.SortChunks");
        m_CombinedChunks.Clear();
        for (int i = 0; i < chunkCount; i++)
        {
            if (entityChunks[i].material == null)
            {
                m_MaterialToChunkIndex.Remove(entityChunks[i].material);
                entityChunks[i].material = errorMaterial;
                // ReadMaterial looks the passes up once per chunk; clearing the flag makes its
                // next call look them up in the error material.
                cachedChunks[i].isCreated = false;
            }
            m_CombinedChunks.Add(GroupAt(i));
        }
        m_CombinedChunks.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
        // Groups with draw orders 0, 5 and 2 sort to the previous indices 0, 2, 1. At i = 1 the
        // previous index is 2, so the lists are rebuilt and the remap becomes 0 to 0, 2 to 1 and 1
        // to 2.
        for (int i = 0; i < chunkCount; i++)
        {
            if (m_CombinedChunks[i].previousChunkIndex == i && m_CombinedChunks[i].valid)
                continue;
            TakeSortedGroups();
            return;
        }
    }

    private void TakeSortedGroups()
    {
        ForgetGroups();
        foreach (CombinedChunks group in m_CombinedChunks)
        {
            if (group.valid)
            {
                // chunkCount is the index that Append is about to fill, so it has to be read
                // first.
                m_CombinedChunkRemmap[group.previousChunkIndex] = chunkCount;
                Append(group);
            }
            else
            {
                group.Dispose();
            }
        }
        m_DecalEntityIndexer.RemapChunkIndices(m_CombinedChunkRemmap);
    }

    private CombinedChunks GroupAt(int index) => new(entityChunks[index], cachedChunks[index], culledChunks[index], drawCallChunks[index], index);

    /// <summary>Several groups can hold the error material: new decals join the first.</summary>
    private void Append(in CombinedChunks group)
    {
        m_MaterialToChunkIndex.TryAdd(group.entityChunk.material, chunkCount);
        entityChunks.Add(group.entityChunk);
        cachedChunks.Add(group.cachedChunk);
        culledChunks.Add(group.culledChunk);
        drawCallChunks.Add(group.drawCallChunk);
    }

    private void ForgetGroups()
    {
        m_MaterialToChunkIndex.Clear();
        entityChunks.Clear();
        cachedChunks.Clear();
        culledChunks.Clear();
        drawCallChunks.Clear();
    }

    private readonly record struct CombinedChunks(
        DecalEntityChunk entityChunk, DecalCachedChunk cachedChunk, DecalCulledChunk culledChunk, DecalDrawCallChunk drawCallChunk,
        int previousChunkIndex)
    {
        /// <summary>
        /// The entity chunk speaks for all four, as decals are pushed and removed in them together.
        /// </summary>
        internal bool valid => entityChunk.count != 0;

        /// <summary>
        /// False sorts before true, which puts empty groups last. The previous index settles ties:
        /// List.Sort is not stable, and equal groups could otherwise swap places and force a
        /// rebuild.
        /// </summary>
        internal (bool IsEmpty, int DrawOrder, int Material, int Index) Rank =>
            (!valid, cachedChunk.drawOrder, entityChunk.material.GetHashCode(), previousChunkIndex);

        internal void ForEach<T>(T argument, Action<DecalChunk, T> action)
        {
            action(entityChunk, argument);
            action(cachedChunk, argument);
            action(culledChunk, argument);
            action(drawCallChunk, argument);
        }

        internal void ForEach(Action<DecalChunk> action) => ForEach(action, static (chunk, act) => act(chunk));

        internal void Dispose()
        {
            ForEach(static chunk => chunk.currentJobHandle.Complete()); // a job reads several of them
            ForEach(static chunk => chunk.Dispose());
        }
    }
}
