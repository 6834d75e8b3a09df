/*
 * Adds, updates and removes decals, keeping the chunks of a group, the indexer and the projectors'
 * handles in step. CreateDecalEntity finds or makes the material's group, grows it if it is full,
 * pushes one entry onto its four chunks and copies the projector's values in. DestroyDecalEntity
 * fills the gap with the last decal and redirects that decal's handle. Whatever holds a handle
 * reaches its data through the indexer, because both the group and the place within it can change.
 * A handle should be checked with IsValid or Holds before it is used.
 */
using System.Diagnostics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Stores the decals of all enabled projectors: for each material a group of four chunks, at one index of the four lists.
/// Main thread; jobs have the chunks only while a camera is prepared.
/// </summary>
internal sealed partial class DecalEntityManager : IDisposable
{
    private const int FirstCapacity = 8;

    internal readonly List<DecalEntityChunk> entityChunks = [];
    internal readonly List<DecalCachedChunk> cachedChunks = [];
    internal readonly List<DecalCulledChunk> culledChunks = [];
    internal readonly List<DecalDrawCallChunk> drawCallChunks = [];

    private readonly DecalEntityIndexer m_DecalEntityIndexer = new();
    private readonly Dictionary<Material, int> m_MaterialToChunkIndex = [];
    private Material? m_ErrorMaterial;
    private Mesh? m_DecalProjectorMesh;

    internal int chunkCount => entityChunks.Count;

    /// <summary>
    /// Made on first use, and again if the cached one is no longer alive.
    /// </summary>
    internal Material errorMaterial =>
        m_ErrorMaterial = m_ErrorMaterial.Alive()
            ?? RendererResource.CreateEngineMaterial(Shader.Find(RenderingUtils.ErrorShaderName))
            ?? throw new InvalidOperationException($"Decals without a material need the shader '{RenderingUtils.ErrorShaderName}'.");

    /// <summary>The engine's cube of edge 1, which is not ours to destroy.</summary>
    internal Mesh decalProjectorMesh => m_DecalProjectorMesh = m_DecalProjectorMesh.Alive() ?? PrimitiveMeshes.Get(PrimitiveKind.Cube);

    internal bool IsValid(DecalEntity entity) => m_DecalEntityIndexer.IsValid(entity);

    /// <summary>The projector's handle names a decal, and that decal is its own.</summary>
    internal bool Holds(DecalProjector projector)
    {
        if (!IsValid(projector.decalEntity))
            return false;
        // A matching version is not proof enough: each new indexer gives out index 0, version 1
        // first, so a handle from another storage, or one copied to a second projector, can look
        // valid here. The bounds are tested before the reference, as the stored place is used to
        // index the lists.
        DecalEntityItem item = m_DecalEntityIndexer.GetItem(projector.decalEntity);
        return item.chunkIndex < chunkCount && item.arrayIndex < entityChunks[item.chunkIndex].count
            && ReferenceEquals(entityChunks[item.chunkIndex].decalProjectors[item.arrayIndex], projector);
    }

    internal DecalEntity CreateDecalEntity(DecalProjector projector)
    {
        using Activity? sample = DecalSamples.Begin("DecalEntityManager.CreateDecalEntity");
        int chunkIndex = CreateChunkIndex(projector.material.Alive() ?? errorMaterial);
        DecalEntityChunk entityChunk = entityChunks[chunkIndex];
        // Taken before Push, so it is the index of the new entry.
        int arrayIndex = entityChunk.count;
        DecalEntity entity = m_DecalEntityIndexer.CreateDecalEntity(arrayIndex, chunkIndex);

        CombinedChunks group = GroupAt(chunkIndex);
        if (arrayIndex == entityChunk.capacity)
        {
            using Activity? resizing = DecalSamples.Begin("DecalEntityManager.ResizeChunks");
            // Capacity goes from 0 to 8, then 16, then 32. The four chunks grow together, before
            // Push, so that one index has room in each of their arrays.
            group.ForEach(Math.Max(FirstCapacity, entityChunk.capacity * 2), static (chunk, capacity) => chunk.SetCapacity(capacity));
        }
        group.ForEach(static chunk => chunk.Push());
        entityChunk.decalProjectors[arrayIndex] = projector;
        entityChunk.decalEntities[arrayIndex] = entity;
        // Add appends, so the transform lands at arrayIndex only while this list is as long as the
        // chunk's count.
        entityChunk.transformAccessArray.Add(projector.Transform);
        // Takes the new handle as an argument because the projector does not have it yet: the
        // caller stores the returned value. This also marks the entry dirty, as its matrices and
        // sphere are not computed here.
        UpdateDecalEntityData(entity, projector);
        return entity;
    }

    /// <summary>A stale handle does nothing. A group that is left empty goes with the next sorting.</summary>
    internal void DestroyDecalEntity(DecalEntity entity)
    {
        if (!IsValid(entity))
            return;
        (int chunkIndex, int arrayIndex, _) = m_DecalEntityIndexer.GetItem(entity);
        m_DecalEntityIndexer.DestroyDecalEntity(entity);
        DecalEntityChunk entityChunk = entityChunks[chunkIndex];
        entityChunk.decalProjectors[arrayIndex].decalEntity = default;
        int last = entityChunk.count - 1;
        // With five decals and index 1 removed, the handle of decal 4 is pointed at 1 before the
        // chunks copy entry 4 over entry 1. If the removed decal is itself the last, this must be
        // skipped: UpdateIndex writes the handle's own version back and would make the destroyed
        // handle valid again.
        if (arrayIndex != last)
            m_DecalEntityIndexer.UpdateIndex(entityChunk.decalEntities[last], arrayIndex);
        GroupAt(chunkIndex).ForEach(arrayIndex, static (chunk, index) => chunk.RemoveAtSwapBack(index));
    }

    /// <summary>The handle must be valid.</summary>
    internal void UpdateDecalEntityData(DecalEntity entity, DecalProjector projector)
    {
        DecalEntityItem item = m_DecalEntityIndexer.GetItem(entity);
        cachedChunks[item.chunkIndex].ReadProjector(item.arrayIndex, projector);
    }

    internal void UpdateAllDecalEntitiesData()
    {
        foreach (DecalEntityChunk chunk in entityChunks)
        {
            for (int i = 0; i < chunk.count; i++)
            {
                if (chunk.decalProjectors[i] != null && IsValid(chunk.decalEntities[i]))
                    UpdateDecalEntityData(chunk.decalEntities[i], chunk.decalProjectors[i]);
            }
        }
    }

    /// <summary>The group of a material; an empty one is made if there is none.</summary>
    internal int CreateChunkIndex(Material material)
    {
        if (m_MaterialToChunkIndex.TryGetValue(material, out int index))
            return index;
        var cachedChunk = new DecalCachedChunk();
        cachedChunk.ReadMaterial(material); // the first sorting comes before the first update
        // The arguments are evaluated before Append adds anything, so chunkCount is the index that
        // the new group will get.
        Append(new CombinedChunks(new DecalEntityChunk(material), cachedChunk, new DecalCulledChunk(), new DecalDrawCallChunk(), chunkCount));
        // Keeps at least one slot for each group, as TakeSortedGroups writes to the list by
        // previous index. The 0 is only a filler until then.
        if (m_CombinedChunkRemmap.Count < chunkCount)
            m_CombinedChunkRemmap.Add(0);
        return chunkCount - 1;
    }

    public void Dispose()
    {
        EngineObject.Destroy(m_ErrorMaterial);
        m_ErrorMaterial = null;
        for (int i = 0; i < chunkCount; i++)
            GroupAt(i).Dispose();
        // Comes after the loop, since clearing the lists makes chunkCount 0.
        ForgetGroups();
        m_CombinedChunks.Clear();
        m_DecalEntityIndexer.Clear();
    }
}
