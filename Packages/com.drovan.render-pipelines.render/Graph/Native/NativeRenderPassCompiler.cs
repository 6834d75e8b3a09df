using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// Grows the targets of neighbouring passes into shared arrays of attachments, and makes one native render pass of each
/// run that shares an array.
/// </summary>
public sealed class NativeRenderPassCompiler
{
    /// <summary>One entry for each live pass; none for a pass without targets.</summary>
    private readonly List<TargetInfo?> compileTargetInfo = new(64);

    private readonly List<CompileRenderPassSet> compileRenderPasses = new(8);

    public void AddCompileTargetInfo(TargetInfo? targetInfo)
    {
        compileTargetInfo.Add(targetInfo is { resourceCount: > 0 } ? targetInfo : null);
        for (int i = 0; i < targetInfo?.resourceCount; i++)
        {
            TextureResource attachment = targetInfo.resources[i]!;
            targetInfo.loadActions.TryAdd(attachment, LoadAction.DontCare);
            targetInfo.storeActions.TryAdd(attachment, StoreAction.DontCare);
            targetInfo.remappingIndexMap.Add(i);
        }
    }

    public void Compile()
    {
        ScanFrontToBack();
        ScanBackToFront();
        CountNativeRenderPass();
    }

    public void Clear()
    {
        compileTargetInfo.Clear();
        foreach (CompileRenderPassSet set in compileRenderPasses)
            CompileRenderPassSetPool.Release(set);
        compileRenderPasses.Clear();
    }

    /// <summary>
    /// Whether the large target has every attachment of the small one. Then the small one's indices are made to name them
    /// in the large one's array; otherwise they stay as they are.
    /// </summary>
    public static bool IsResourcesContains(TargetInfo large, TargetInfo small)
    {
        if (ReferenceEquals(large.resources, small.resources))
            return true;
        for (int i = 0; i < small.resourceCount; i++)
        {
            if (IndexIn(large, small.resources[i]) < 0)
                return false;
        }

        // Through the map as it is: the small target may stand on a neighbour's array already.
        List<int> map = small.remappingIndexMap;
        for (int own = 0; own < map.Count; own++)
            map[own] = IndexIn(large, small.resources[map[own]]);
        small.needRemappingIndex = true;
        return true;
    }

    private void ScanFrontToBack()
    {
        for (int i = 0; i + 1 < compileTargetInfo.Count; i++)
        {
            if (compileTargetInfo[i] is not { } large || compileTargetInfo[i + 1] is not { } small || !TryMerge(large, small))
                continue;
            small.markMergeState |= MergeState.FrontToBack;
            for (int attachment = 0; attachment < large.resourceCount; attachment++)
                KeepUntil(small.pass!, large.resources[attachment]!);
        }
    }

    private void ScanBackToFront()
    {
        for (int i = compileTargetInfo.Count - 1; i > 0; i--)
        {
            if (compileTargetInfo[i] is { } large && compileTargetInfo[i - 1] is { } small && TryMerge(large, small))
                small.markMergeState |= MergeState.BackToFront;
        }
    }

    private void CountNativeRenderPass()
    {
        CompileRenderPassSet? run = null;
        foreach (TargetInfo? target in compileTargetInfo)
        {
            if (target is null)
            {
                run = null;
                continue;
            }
            if (run is null || !ReferenceEquals(run.First.resources, target.resources))
                compileRenderPasses.Add(run = CompileRenderPassSetPool.Get());
            run.AddTargetInfo(target);
            run.UpdateLoadStore(target);
        }
        foreach (CompileRenderPassSet set in compileRenderPasses)
            set.ReapplyLoadStore();
    }

    /// <summary>Lets the small target take over the attachments of the large one, where they fit.</summary>
    private static bool TryMerge(TargetInfo large, TargetInfo small)
    {
        if (large.resourceCount < small.resourceCount
            || !large.renderPassDescriptor.Equal(small.renderPassDescriptor)
            || !IsResourcesContains(large, small))
        {
            return false;
        }
        small.resources = large.resources;
        small.resourceCount = large.resourceCount;
        small.depthIndex = large.depthIndex;
        for (int i = 0; i < large.resourceCount; i++)
        {
            TextureResource attachment = large.resources[i]!;
            small.loadActions.TryAdd(attachment, large.loadActions[attachment]);
            small.storeActions.TryAdd(attachment, large.storeActions[attachment]);
        }
        return true;
    }

    /// <summary>Makes a pass a reader, at its place among the others: the attachment is not given back before it has run.</summary>
    private static void KeepUntil(FrameGraphPass pass, TextureResource attachment)
    {
        List<FrameGraphPass> readers = attachment.consumers;
        if (!readers.Contains(pass))
        {
            int place = readers.Count;
            while (place > 0 && readers[place - 1].idx > pass.idx)
                place--;
            readers.Insert(place, pass);
        }
        if (!pass.consumeResources.Contains(attachment))
            pass.consumeResources.Add(attachment);
    }

    private static int IndexIn(TargetInfo target, TextureResource? attachment) =>
        Array.IndexOf(target.resources, attachment, 0, target.resourceCount);
}
