using System.Numerics;
using Engine;
using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>Which decals of a material lie in the view of the camera that is being prepared.</summary>
internal sealed class DecalCulledChunk : DecalChunk
{
    internal Vector3 cameraPosition;
    internal int cullingMask;

    /// <summary>Only stored, as the decals' own masks are.</summary>
    internal ulong sceneCullingMask;

    /// <summary>A decal's own index, or -1 when it is culled.</summary>
    internal NativeArray<int> visibleDecalIndices;

    /// <summary>0: the camera is bound to no scene. Only an editor's cameras would be.</summary>
    internal static ulong GetSceneCullingMaskFromCamera(Camera camera) => 0;

    internal void Begin(Camera camera)
    {
        currentJobHandle.Complete();
        cameraPosition = camera.Transform.Position;
        cullingMask = camera.CullingMask;
        sceneCullingMask = GetSceneCullingMaskFromCamera(camera);
    }

    protected override void ChangeArrays(in ArrayChange change) => change.Apply(ref visibleDecalIndices);
}
