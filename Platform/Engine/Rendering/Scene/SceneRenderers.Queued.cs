using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>Meshes that are drawn in one frame, without an object of their own.</summary>
internal static partial class SceneRenderers
{
    private static readonly List<int> QueuedPlaces = [];
    private static int _queuedFrame;

    /// <summary>Numbers below those of objects, for meshes that cannot be drawn together with others.</summary>
    private static int _lastQueuedOwner;

    internal static void Queue(
        Mesh mesh, int subMesh, Material material, in Matrix4x4 world, int layer, Camera? camera, PropertySheet? values, ShadowCastingMode shadows)
    {
        if (_queuedFrame != Time.FrameCount)
        {
            DropQueued(); // of a frame that was never drawn
            _queuedFrame = Time.FrameCount;
        }

        int place = TakePlace();
        QueuedPlaces.Add(place);
        ref SceneRecord record = ref _records[place];
        record = new SceneRecord { Mesh = mesh, OnlyCamera = camera, ShadowCasting = shadows };
        record.Instance.SetWorld(world);
        record.Instance.RenderingLayers = GraphicsSettings.DefaultRenderingLayerMask;
        Bounds bounds = mesh.GetSubMesh(subMesh).Bounds.Transform(world);
        _culling[place] = new CullingRecord
        {
            Center = bounds.Center,
            Extents = bounds.Extents,
            LayerBit = 1 << layer,
            RenderingLayers = GraphicsSettings.DefaultRenderingLayerMask,
        };

        bool alone = !material.EnableInstancing || !CanInstance(ref record, values, material, 1);
        var key = new DrawBatchKey(
            mesh.InstanceId, subMesh, material.InstanceId, 0, 0, 0, alone ? --_lastQueuedOwner : 0, shadows == ShadowCastingMode.TwoSided,
            record.Instance.IsMirrored);
        record.FirstBatch = DrawBatch.Use(key, mesh, material, alone ? values : null);
    }

    internal static void DropQueued()
    {
        foreach (int place in QueuedPlaces)
            Leave(place);
        QueuedPlaces.Clear();
    }
}
