/*
 * Tests the bounding spheres of decals against the six planes of a camera's frustum and writes,
 * for each decal, its own index or -1. Execute computes the planes once, then schedules a parallel
 * job for each instanced group, which runs after the job that last used the cached chunk. The new
 * handle goes into both the cached and the culled chunk, so that the job that builds the draws can
 * wait for it.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Engine.Jobs;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Leaves out the decals of instanced materials that lie outside a camera's view, on the workers.</summary>
internal sealed class DecalCullingJobSystem(DecalEntityManager entityManager) : IDisposable
{
    /// <summary>Their normals point into the view.</summary>
    private readonly NativeArray<Plane> cullingPlanesNativeArray = new(6, Allocator.Persistent);

    internal void Execute(Camera camera)
    {
        using Activity? sample = DecalSamples.Begin("DecalCullingJobSystem.Execute");
        // The jobs share this one array and it is overwritten here, so those of the previous
        // camera must be done by now.
        Projections.FrustumPlanes(camera.WorldToCamera * camera.Projection, cullingPlanesNativeArray.AsSpan());
        for (int i = 0; i < entityManager.chunkCount; i++)
        {
            if (DecalDrawSystem.IsInstanced(entityManager.entityChunks[i].material))
                Execute(camera, entityManager.cachedChunks[i], entityManager.culledChunks[i]);
        }
    }

    public void Dispose() => cullingPlanesNativeArray.Dispose();

    private void Execute(Camera camera, DecalCachedChunk cachedChunk, DecalCulledChunk culledChunk)
    {
        // Completes the chunk's previous culling job before the camera's values and the indices
        // are written anew.
        culledChunk.Begin(camera);
        // No more slices than decals, so none is empty. An empty group gets 0 items, and the
        // division by jobCount is not reached.
        int jobCount = Math.Min(JobScheduler.WorkerCount, culledChunk.count);
        var job = new FrustumCullingJob(
            cachedChunk.boundingSpheres, cullingPlanesNativeArray, jobCount, culledChunk.count, culledChunk.visibleDecalIndices);
        cachedChunk.currentJobHandle = culledChunk.currentJobHandle = job.Schedule(jobCount, 1, cachedChunk.currentJobHandle);
    }

    /// <summary>Each item is a slice of the decals; the last one takes what is left over.</summary>
    private readonly struct FrustumCullingJob(
        NativeArray<DecalSphere> boundingSpheres, NativeArray<Plane> cullingPlanes, int jobCount, int count, NativeArray<int> visibleDecalIndices)
        : IParallelJob
    {
        public void Execute(int index)
        {
            // Ten decals in four jobs give a slice of 2: the ranges are 0 to 1, 2 to 3, 4 to 5,
            // and 6 to 9 for the last. They do not overlap, so the workers write to separate
            // entries.
            int slice = count / jobCount;
            int end = index == jobCount - 1 ? count : slice * (index + 1);
            for (int i = slice * index; i < end; i++)
                visibleDecalIndices[i] = IsOutside(boundingSpheres[i]) ? -1 : i;
        }

        private bool IsOutside(in DecalSphere sphere)
        {
            foreach (Plane plane in cullingPlanes.AsSpan())
            {
                // With unit normals this is the signed distance to the plane. At radius 2, a
                // centre at -3 is wholly outside, while one at -1.5 still reaches in. A sphere
                // near a corner can pass all planes without touching the view, which costs a
                // needless instance but loses no visible decal.
                if (Plane.DotCoordinate(plane, sphere.Center) < -sphere.Radius)
                    return true;
            }
            return false;
        }
    }
}
