using System.Numerics;
using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>The instances of one draw; the end is not among them.</summary>
internal readonly record struct DecalSubDrawCall(int start, int end)
{
    internal int count => end - start;
}

/// <summary>The decals of a material that the camera draws, without gaps. The next camera overwrites them.</summary>
internal sealed class DecalDrawCallChunk : DecalChunk
{
    internal NativeArray<Matrix4x4> decalToWorlds;

    /// <summary>The axes for normals, with fades and texture coordinates packed around them: see Decals/projector.glsl.</summary>
    internal NativeArray<Matrix4x4> normalToDecals;

    internal NativeArray<float> renderingLayerMasks;
    internal NativeArray<DecalSubDrawCall> subCalls;

    /// <summary>One number, in an array so that a job can write it.</summary>
    internal NativeArray<int> subCallCounts = new(1, Allocator.Persistent);

    internal int subCallCount => subCallCounts[0];

    public override void Dispose()
    {
        base.Dispose();
        subCallCounts.Dispose();
        subCallCounts = default;
    }

    protected override void ChangeArrays(in ArrayChange change)
    {
        change.Apply(ref decalToWorlds);
        change.Apply(ref normalToDecals);
        change.Apply(ref renderingLayerMasks);
        change.Apply(ref subCalls);
    }
}
