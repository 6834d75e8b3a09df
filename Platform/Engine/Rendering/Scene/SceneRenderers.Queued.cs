using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>All about a queued mesh but its places.</summary>
/// <param name="Values">Still the caller's: whoever keeps them makes a copy.</param>
internal readonly record struct QueuedMesh(
    Mesh Mesh, int SubMesh, Material Material, int Layer, Camera? Camera, PropertySheet? Values, ShadowCastingMode Shadows);

/// <summary>Meshes that are drawn in one frame, without an object of their own.</summary>
internal static partial class SceneRenderers
{
    private static readonly List<int> QueuedPlaces = [];
    private static int _queuedFrame;

    internal static void Queue(in QueuedMesh queued, ReadOnlySpan<Matrix4x4> worlds)
    {
        BeginQueue();
        if (worlds.Length > 1 && queued.Material.EnableInstancing && (NeedsInstanceNumbers(queued) || !MirrorsSome(worlds)))
        {
            QueueDraw(queued, worlds);
            return;
        }
        for (int i = 0; i < worlds.Length; i++)
            QueueDraw(queued, worlds.Slice(i, 1));
    }

    /// <summary>Drops what is left of a frame that was never drawn, and gives the number of draws that wait for this one.</summary>
    internal static int BeginQueue()
    {
        if (_queuedFrame != Time.FrameCount)
        {
            DropQueued();
            _queuedFrame = Time.FrameCount;
        }
        return QueuedPlaces.Count;
    }

    /// <param name="kept">So many of the first draws go on waiting.</param>
    internal static void DropQueued(int kept = 0)
    {
        for (int i = kept; i < QueuedPlaces.Count; i++)
            Leave(QueuedPlaces[i]);
        QueuedPlaces.RemoveRange(kept, QueuedPlaces.Count - kept);
    }

    /// <summary>It has values that only a draw of its own can carry, such as arrays.</summary>
    private static bool NeedsInstanceNumbers(in QueuedMesh queued)
    {
        SceneRecord trial = default;
        return !CanInstance(ref trial, queued.Values, queued.Material, 1);
    }

    /// <summary>Some are mirrored and some are not: one draw culls the same side of all.</summary>
    private static bool MirrorsSome(ReadOnlySpan<Matrix4x4> worlds)
    {
        int mirrored = 0;
        foreach (ref readonly Matrix4x4 world in worlds)
            mirrored += world.GetDeterminant() < 0 ? 1 : 0;
        return mirrored > 0 && mirrored < worlds.Length;
    }

    /// <summary>One record stands for all places.</summary>
    private static void QueueDraw(in QueuedMesh queued, ReadOnlySpan<Matrix4x4> worlds)
    {
        int place = TakePlace();
        QueuedPlaces.Add(place);
        ref SceneRecord record = ref _records[place];
        record = new SceneRecord { Mesh = queued.Mesh, OnlyCamera = queued.Camera, ShadowCasting = queued.Shadows };
        record.Instance.SetWorld(worlds[0]);
        record.Instance.RenderingLayers = GraphicsSettings.DefaultRenderingLayerMask;
        Bounds bounds = BoundsAround(queued.Mesh.GetSubMesh(queued.SubMesh).Bounds, worlds);
        _culling[place] = new CullingRecord
        {
            Center = bounds.Center,
            Extents = bounds.Extents,
            LayerBit = 1 << queued.Layer,
            RenderingLayers = GraphicsSettings.DefaultRenderingLayerMask,
        };

        // Owners below 0 are no objects: they count the draws of the frame.
        bool alone = worlds.Length > 1 || !queued.Material.EnableInstancing || !CanInstance(ref record, queued.Values, queued.Material, 1);
        var key = new DrawBatchKey(
            queued.Mesh.InstanceId, queued.SubMesh, queued.Material.InstanceId, 0, 0, 0, alone ? -QueuedPlaces.Count : 0,
            queued.Shadows == ShadowCastingMode.TwoSided, record.Instance.IsMirrored);
        record.FirstBatch = DrawBatch.Use(key, queued.Mesh, queued.Material, null);
        if (alone)
            record.FirstBatch.KeepQueued(queued.Values, worlds.Length > 1 ? worlds : []);
    }

    /// <summary>A place that is not a number does not hide the others.</summary>
    private static Bounds BoundsAround(in Bounds local, ReadOnlySpan<Matrix4x4> worlds)
    {
        Vector3 min = new(float.NaN), max = min;
        foreach (ref readonly Matrix4x4 world in worlds)
        {
            Bounds placed = local.Transform(world);
            min = Vector3.MinNumber(min, placed.Min);
            max = Vector3.MaxNumber(max, placed.Max);
        }
        return new Bounds((min + max) / 2, max - min);
    }
}
