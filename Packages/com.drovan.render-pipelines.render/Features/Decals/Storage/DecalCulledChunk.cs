using System.Numerics;
using Engine;
using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>Which decals of a material lie in the view of the camera that is being prepared.</summary>
internal sealed class DecalCulledChunk : DecalChunk
{
    internal Vector3 cameraPosition;
    internal int cullingMask;

    /// <summary>A decal's own index, or -1 when it is culled.</summary>
    internal NativeArray<int> visibleDecalIndices;

    internal void Begin(Camera camera)
    {
        currentJobHandle.Complete();
        cameraPosition = camera.Transform.Position;
        cullingMask = camera.CullingMask;
    }

    protected override void ChangeArrays(in ArrayChange change) => change.Apply(ref visibleDecalIndices);
}
