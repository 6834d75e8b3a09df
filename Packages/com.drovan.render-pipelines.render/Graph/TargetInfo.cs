using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>How a target was merged with its neighbours into one set of attachments.</summary>
[Flags]
public enum MergeState
{
    None = 0,
    FrontToBack = 1,
    BackToFront = 2,
}

/// <summary>What two targets must have in common to share a native render pass.</summary>
public struct RenderPassDescriptor(int width, int height, int sampleCount, TextureResource? depth)
{
    public int width = width;
    public int height = height;
    public int samples = sampleCount;
    public TextureResource? depthID = depth;

    public readonly bool Equal(in RenderPassDescriptor other) =>
        width == other.width && height == other.height && samples == other.samples && ReferenceEquals(depthID, other.depthID);
}

/// <summary>The attachments that a pass draws into.</summary>
public sealed class TargetInfo : IPooledRecord
{
    public readonly Dictionary<TextureResource, LoadAction> loadActions = [];
    public readonly Dictionary<TextureResource, StoreAction> storeActions = [];

    /// <summary>For each own attachment index the index in an array taken over from a neighbour.</summary>
    public readonly List<int> remappingIndexMap = [];

    public MergeState markMergeState;
    public FrameGraphPass? pass;
    public RenderPassDescriptor renderPassDescriptor;

    /// <summary>Belongs to the pass object, or after a merge to another target.</summary>
    public TextureResource?[] resources = [];

    public int resourceCount;

    /// <summary>-1 for none.</summary>
    public int depthIndex = -1;

    public ClearFlags clearFlag;
    public IndexArray<int>? inputIndices;
    public IndexArray<int>? colorIndices;
    public bool needRemappingIndex;

    bool IPooledRecord.IsPooled { get; set; }

    /// <summary>What the first colour attachment is cleared to.</summary>
    internal Color ClearColor => colorIndices is { Length: > 0 } ? ColorAttachment(0).clearColor : new Color(0, 0, 0, 1);

    internal TextureResource? DepthAttachment => depthIndex >= 0 ? resources[depthIndex] : null;

    /// <summary>The colour attachment of an output, through the remapping when there is one.</summary>
    internal TextureResource ColorAttachment(int output) => resources[Remapped(colorIndices![output])]!;

    /// <summary>Where an attachment that the pass has declared stands in <see cref="resources"/> now.</summary>
    internal int Remapped(int ownIndex) => needRemappingIndex ? remappingIndexMap[ownIndex] : ownIndex;

    void IPooledRecord.ResetForPool() => Clear();

    public void Clear()
    {
        markMergeState = MergeState.None;
        pass = null;
        renderPassDescriptor = default;
        resources = [];
        resourceCount = 0;
        depthIndex = -1;
        inputIndices = null;
        colorIndices = null;
        remappingIndexMap.Clear();
        needRemappingIndex = false;
        loadActions.Clear();
        storeActions.Clear();
        clearFlag = ClearFlags.None;
    }
}

internal static class TargetInfoPool
{
    private static readonly RecordPool<TargetInfo> Pool = new();

    internal static TargetInfo Get() => Pool.Get();

    internal static void Release(TargetInfo target) => Pool.Release(target);
}
