using System.Diagnostics;
using System.Numerics;
using Engine.Jobs;

namespace Drovan.Rendering;

/// <summary>Brings the matrices and spheres of decals that have moved up to date, on the workers.</summary>
internal sealed class DecalUpdateCachedSystem(DecalEntityManager entityManager)
{
    internal void Execute()
    {
        using Activity? sample = DecalSamples.Begin("DecalUpdateCachedSystem.Execute");
        for (int i = 0; i < entityManager.chunkCount; i++)
            Execute(entityManager.entityChunks[i], entityManager.cachedChunks[i]);
    }

    private static void Execute(DecalEntityChunk entityChunk, DecalCachedChunk cachedChunk)
    {
        if (entityChunk.count == 0)
            return;
        cachedChunk.currentJobHandle.Complete();
        cachedChunk.ReadMaterial(entityChunk.material);
        using Activity? sample = DecalSamples.Begin("DecalUpdateCachedSystem.ExecuteJob");
        cachedChunk.currentJobHandle = new UpdateTransformsJob(cachedChunk).Schedule(entityChunk.transformAccessArray);
    }

    private readonly struct UpdateTransformsJob(DecalCachedChunk chunk) : ITransformJob
    {
        /// <summary>Any change counts.</summary>
        private const float minDistance = float.Epsilon;

        /// <summary>A decal is thrown along its own -y, a projector looks along z.</summary>
        private static readonly Quaternion k_MinusYtoZRotation = new(-0.7071068f, 0, 0, 0.7071068f);

        public void Execute(int index, in TransformAccess transform)
        {
            // Asked this way round, a pose that was not a number counts as another.
            bool isAtRest = Vector3.DistanceSquared(chunk.positions[index], transform.Position) <= minDistance
                && (chunk.rotation[index] - transform.Rotation).LengthSquared() <= minDistance
                && Vector3.DistanceSquared(chunk.scales[index], transform.LocalScale) <= minDistance;
            if (isAtRest && !chunk.dirty[index])
                return;
            chunk.positions[index] = transform.Position;
            chunk.rotation[index] = transform.Rotation;
            chunk.scales[index] = transform.LocalScale;
            chunk.dirty[index] = false;

            Matrix4x4 frame = chunk.scaleModes[index] == DecalScaleMode.InheritFromHierarchy
                ? Matrix4x4.CreateFromQuaternion(k_MinusYtoZRotation) * transform.LocalToWorld
                : Matrix4x4.CreateFromQuaternion(transform.Rotation * k_MinusYtoZRotation) with { Translation = transform.Position };
            chunk.normalToWorlds[index] = Matrix4x4.Create(frame.X, frame.Z, frame.Y, frame.W);
            Matrix4x4 box = chunk.decalToWorlds[index] = chunk.sizeOffsets[index] * frame;

            // Around one diagonal: the other corners of a sheared box may stick out.
            chunk.boundingSpheres[index] = new DecalSphere(box.Translation, (box.X + box.Y + box.Z).Length() / 2);
        }
    }
}
