namespace Drovan.Rendering;

/// <summary>Names a stored decal. Versions start at 1, so the default names none.</summary>
public readonly record struct DecalEntity(int index, int version);

/// <summary>Where a decal is stored.</summary>
internal readonly record struct DecalEntityItem(int chunkIndex, int arrayIndex, int version);

/// <summary>Keeps handles valid while their decals move within a chunk, and the chunks among one another.</summary>
internal sealed class DecalEntityIndexer
{
    private readonly List<DecalEntityItem> m_Entities = [];
    private readonly Queue<int> m_FreeIndices = [];

    internal bool IsValid(DecalEntity entity) =>
        (uint)entity.index < (uint)m_Entities.Count && m_Entities[entity.index].version == entity.version;

    internal DecalEntity CreateDecalEntity(int arrayIndex, int chunkIndex)
    {
        if (!m_FreeIndices.TryDequeue(out int index))
        {
            index = m_Entities.Count;
            m_Entities.Add(default);
        }
        int version = m_Entities[index].version + 1;
        m_Entities[index] = new DecalEntityItem(chunkIndex, arrayIndex, version);
        return new DecalEntity(index, version);
    }

    internal void DestroyDecalEntity(DecalEntity entity)
    {
        m_FreeIndices.Enqueue(entity.index);
        DecalEntityItem item = GetItem(entity);
        m_Entities[entity.index] = item with { version = item.version + 1 };
    }

    internal DecalEntityItem GetItem(DecalEntity entity) => m_Entities[entity.index];

    internal void UpdateIndex(DecalEntity entity, int newArrayIndex) =>
        m_Entities[entity.index] = new DecalEntityItem(GetItem(entity).chunkIndex, newArrayIndex, entity.version);

    /// <param name="remap">The new index of each chunk, by its old one.</param>
    internal void RemapChunkIndices(List<int> remap)
    {
        for (int i = 0; i < m_Entities.Count; i++)
            m_Entities[i] = m_Entities[i] with { chunkIndex = remap[m_Entities[i].chunkIndex] };
    }

    internal void Clear()
    {
        m_Entities.Clear();
        m_FreeIndices.Clear();
    }
}
