using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The targets of one native render pass, and what becomes of each of their attachments before and after it.</summary>
public sealed class CompileRenderPassSet : IPooledRecord
{
    // By attachment index.
    private readonly List<LoadAction> maxLoads = new(8);
    private readonly List<StoreAction> maxStores = new(8);

    private readonly List<TargetInfo> targetInfos = new(32);

    /// <summary>It opens the native render pass.</summary>
    internal TargetInfo First => targetInfos[0];

    bool IPooledRecord.IsPooled { get; set; }

    public static LoadAction MaxLoad(LoadAction a, LoadAction b)
    {
        if (a == LoadAction.Clear || b == LoadAction.Clear)
            return LoadAction.Clear;
        return a == LoadAction.DontCare ? b : a;
    }

    public static StoreAction MaxStore(StoreAction a, StoreAction b) =>
        a == StoreAction.Store || b == StoreAction.Store ? StoreAction.Store : StoreAction.DontCare;

    /// <summary>The first target brings the actions to begin with.</summary>
    public void AddTargetInfo(TargetInfo info)
    {
        targetInfos.Add(info);
        for (int i = maxLoads.Count; i < info.resourceCount; i++)
        {
            maxLoads.Add(info.loadActions[info.resources[i]!]);
            maxStores.Add(info.storeActions[info.resources[i]!]);
        }
    }

    public void UpdateLoadStore(TargetInfo info)
    {
        for (int i = 0; i < info.resourceCount; i++)
        {
            maxLoads[i] = MaxLoad(maxLoads[i], info.loadActions[info.resources[i]!]);
            maxStores[i] = MaxStore(maxStores[i], info.storeActions[info.resources[i]!]);
        }
    }

    /// <summary>Stores what is read outside, loads what is written outside, and hands the outcome to all targets.</summary>
    public void ReapplyLoadStore()
    {
        if (targetInfos.Count == 0)
            return;
        for (int i = 0; i < First.resourceCount; i++)
        {
            TextureResource attachment = First.resources[i]!;
            if (AnyIsOutside(attachment.consumers))
                maxStores[i] = StoreAction.Store;
            if (AnyIsOutside(attachment.producers))
                maxLoads[i] = MaxLoad(maxLoads[i], LoadAction.Load);
        }
        foreach (TargetInfo target in targetInfos)
        {
            for (int i = 0; i < target.resourceCount; i++)
            {
                target.loadActions[target.resources[i]!] = Clears(target, i) ? LoadAction.Clear : maxLoads[i];
                target.storeActions[target.resources[i]!] = maxStores[i];
            }
        }
    }

    public void Clear()
    {
        maxLoads.Clear();
        maxStores.Clear();
        targetInfos.Clear();
    }

    void IPooledRecord.ResetForPool() => Clear();

    private bool Clears(TargetInfo target, int index)
    {
        ClearFlags kind = index == target.depthIndex ? ClearFlags.Depth : ClearFlags.Color;
        bool isTransient = maxLoads[index] == LoadAction.DontCare && maxStores[index] == StoreAction.DontCare;

        // An overlay camera's prepass would wipe the picture below, which it has only taken over from the G-buffer pass.
        bool isAnothersPicture = maxLoads[index] == LoadAction.Load && !target.remappingIndexMap.Contains(index);
        return (target.clearFlag & kind) != 0 && !isTransient && !isAnothersPicture;
    }

    private bool AnyIsOutside(List<FrameGraphPass> passes)
    {
        foreach (FrameGraphPass pass in passes)
        {
            if (pass.targetInfo is null || !targetInfos.Contains(pass.targetInfo))
                return true;
        }
        return false;
    }
}

internal static class CompileRenderPassSetPool
{
    private static readonly RecordPool<CompileRenderPassSet> Pool = new();

    internal static CompileRenderPassSet Get() => Pool.Get();

    internal static void Release(CompileRenderPassSet set) => Pool.Release(set);
}
