using System.Numerics;
using Engine;
using Engine.Jobs;
using Engine.Rendering;

namespace Drovan.Rendering;

internal readonly record struct DecalSphere(Vector3 Center, float Radius);

/// <summary>What follows from the projectors of a material and their transforms, for all cameras alike.</summary>
internal sealed class DecalCachedChunk : DecalChunk
{
    /// <summary>Filled anew for each draw.</summary>
    internal readonly MaterialPropertyBlock propertyBlock = new();

    // -1 where the material lacks the pass.
    internal int passIndexDBuffer;
    internal int passIndexScreenSpace;

    internal int drawOrder;

    /// <summary>The passes have been looked up.</summary>
    internal bool isCreated;

    /// <summary>From the cube of edge 1 around the origin.</summary>
    internal NativeArray<Matrix4x4> decalToWorlds;

    /// <summary>The axes of a normal map: right, up, and back to the projector.</summary>
    internal NativeArray<Matrix4x4> normalToWorlds;

    internal NativeArray<Matrix4x4> sizeOffsets;

    /// <summary>The distance, and the share of it at which fading begins.</summary>
    internal NativeArray<Vector2> drawDistances;

    internal NativeArray<Vector2> angleFades;
    internal NativeArray<Vector4> uvScaleBias;

    /// <summary>The numbers of the objects' layers.</summary>
    internal NativeArray<int> layerMasks;

    /// <summary>The culling masks of the objects' scenes. Only stored: every camera of a game shows all scenes.</summary>
    internal NativeArray<ulong> sceneLayerMasks;
    internal NativeArray<float> fadeFactors;
    internal NativeArray<DecalSphere> boundingSpheres;
    internal NativeArray<DecalScaleMode> scaleModes;
    internal NativeArray<uint> renderingLayerMasks;

    // As the transforms were last seen.
    internal NativeArray<Vector3> positions;
    internal NativeArray<Quaternion> rotation;
    internal NativeArray<Vector3> scales;

    /// <summary>Matrices and sphere are out of date, whether the transform has moved or not.</summary>
    internal NativeArray<bool> dirty;

    internal void ReadMaterial(Material material)
    {
        if (material.HasProperty(DecalShaderPropertyId._DrawOrder))
            drawOrder = material.GetInteger(DecalShaderPropertyId._DrawOrder);
        if (isCreated)
            return;
        passIndexDBuffer = material.FindPass(DecalShaderPassNames.DBufferProjector);
        passIndexScreenSpace = material.FindPass(DecalShaderPassNames.DecalScreenSpaceProjector);
        isCreated = true;
    }

    internal void ReadProjector(int index, DecalProjector projector)
    {
        sizeOffsets[index] = Matrix4x4.CreateScale(projector.decalSize) with { Translation = projector.decalOffset };
        drawDistances[index] = new Vector2(projector.drawDistance, projector.fadeScale);
        angleFades[index] = PackAngleFade(projector.startAngleFade, projector.endAngleFade);
        uvScaleBias[index] = projector.uvScaleBias;
        layerMasks[index] = projector.GameObject.Layer;
        sceneLayerMasks[index] = projector.GameObject.SceneCullingMask;
        fadeFactors[index] = projector.fadeFactor;
        scaleModes[index] = projector.scaleMode;
        renderingLayerMasks[index] = projector.renderingLayerMask;
        positions[index] = projector.Transform.Position;
        rotation[index] = projector.Transform.Rotation;
        scales[index] = projector.Transform.LossyScale;
        dirty[index] = true;
    }

    protected override void ChangeArrays(in ArrayChange change)
    {
        change.Apply(ref decalToWorlds);
        change.Apply(ref normalToWorlds);
        change.Apply(ref sizeOffsets);
        change.Apply(ref drawDistances);
        change.Apply(ref angleFades);
        change.Apply(ref uvScaleBias);
        change.Apply(ref layerMasks);
        change.Apply(ref sceneLayerMasks);
        change.Apply(ref fadeFactors);
        change.Apply(ref boundingSpheres);
        change.Apply(ref scaleModes);
        change.Apply(ref renderingLayerMasks);
        change.Apply(ref positions);
        change.Apply(ref rotation);
        change.Apply(ref scales);
        change.Apply(ref dirty);
    }

    /// <summary>With an angle as a share of 180 degrees, x + y * (4 * angle - 1) falls from 1 to 0. Both 0: no fading.</summary>
    private static Vector2 PackAngleFade(float startDegrees, float endDegrees)
    {
        if (startDegrees == DecalProjector.WidestAngle)
            return Vector2.Zero;
        float start = startDegrees / DecalProjector.WidestAngle;
        float range = MathF.Max(endDegrees / DecalProjector.WidestAngle - start, 0.0001f);
        return new Vector2(1 - (0.25f - start) / range, -0.25f / range);
    }
}
