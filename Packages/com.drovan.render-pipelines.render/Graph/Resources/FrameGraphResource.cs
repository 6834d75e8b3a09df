using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>How many frames a released texture or buffer stays with its pool.</summary>
public enum LifeTime
{
    OneFrame = 1,
    TwoFrame = 2,
}

public enum ResourceType
{
    None = 0,

    /// <summary>An outside texture or buffer: never taken from a pool, never returned.</summary>
    Imported = 1,

    /// <summary>Stays without memory when no pass reads it.</summary>
    Optimized = 2,
}

/// <summary>
/// Names a texture or buffer of the frame graph. The record is valid in the frame that made it and in the next one;
/// what stands behind it is taken when its creating pass starts and returned after its last reader.
/// </summary>
public abstract class FrameGraphResource : IPooledRecord
{
    /// <summary>The passes that write it, in order, culled ones included.</summary>
    public readonly List<FrameGraphPass> producers = [];

    /// <summary>The live passes that read it, in order.</summary>
    public readonly List<FrameGraphPass> consumers = [];

    /// <summary>The shader property under which it is known while it has no object of its own.</summary>
    public PropertyID id;

    public string name = "";

    /// <summary>Set when it was backed in this frame; stays set after its return.</summary>
    public bool created;

    public LifeTime lifeTime = LifeTime.TwoFrame;
    public ResourceType resourceType;

    bool IPooledRecord.IsPooled { get; set; }

    public FrameGraphPass? lastProducer => producers.Count > 0 ? producers[^1] : null;

    public FrameGraphPass? lastConsumer => consumers.Count > 0 ? consumers[^1] : null;

    public LifeTime LifeTime
    {
        set => lifeTime = value;
    }

    public int sharedPropertyID => GetSharedPropertyID(name);

    public bool IsImporter() => resourceType == ResourceType.Imported;

    public bool IsOptimized() => resourceType == ResourceType.Optimized;

    public void MarkResourceImport() => resourceType = ResourceType.Imported;

    public void MarkResourceOptimized() => resourceType = ResourceType.Optimized;

    public PropertyID ToID() => id;

    public int GetSharedPropertyID(string str) => IsImporter() ? 0 : PropertyID.PropertyToID("_RG_Shared_" + str);

    void IPooledRecord.ResetForPool() => Release();

    /// <summary>Resets the record for its pool.</summary>
    public virtual void Release()
    {
        id = default;
        resourceType = ResourceType.None;
        created = false;
        name = "";
        producers.Clear();
        consumers.Clear();
    }

    /// <summary>Backs the resource for the pass that creates it, unless nothing needs the memory.</summary>
    public abstract void GetResourceFromPool(FrameGraphPass pass, RenderPipelineContext context, StoreAction storeAction);

    public abstract void ReleaseResourceToPool();

    /// <summary>Backs the resource ahead of its creating pass, at the start of a merged native render pass.</summary>
    public abstract void GetResourceFromPoolMoveUp(FrameGraphPass pass, RenderPipelineContext context, StoreAction storeAction);

    /// <summary>A texture or buffer of a pool is in the record's hands.</summary>
    internal virtual bool HoldsMemory => false;

    /// <summary>Gives back what a frame that broke, or a creator that was culled, left in the record's hands.</summary>
    internal void ReturnLeftovers()
    {
        if (HoldsMemory)
            ReleaseResourceToPool();
    }

    public override string ToString() => name;
}
