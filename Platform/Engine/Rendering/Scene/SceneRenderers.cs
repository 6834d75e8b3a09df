/*
 * Keeps two parallel arrays, a full record and a small culling record for each enabled renderer,
 * both indexed by the place held in the renderer's SceneIndex. Add, Remove and the Mark methods
 * mostly take places or raise flags; Refresh then does the copying. It walks the places and either
 * rebuilds a record with its batches or, for mere movement, renews only matrix and bounds. Batches
 * are shared through keys and counted by use, so each record must release those it took. Code that
 * reads the records sees most changes only after the next Refresh.
 */
using Engine.Rendering;

namespace Engine;

/// <summary>
/// All enabled renderers of the scenes, in places that stay the same within a frame. What drawing needs of them is copied
/// here when they change. Main thread.
/// </summary>
internal static partial class SceneRenderers
{
    private static readonly List<int> FreePlaces = [];

    /// <summary>Places whose renderers have gone in this frame: culling results may still name them.</summary>
    private static readonly List<int> LeavingPlaces = [];
    /// <summary>
    /// Both arrays are indexed by the same place and must grow together.
    /// </summary>
    private static SceneRecord[] _records = new SceneRecord[64];
    private static CullingRecord[] _culling = new CullingRecord[64];
    /// <summary>
    /// Places handed out so far, gaps included: removing a renderer leaves a hole for reuse instead
    /// of lowering this.
    /// </summary>
    private static int _count;
    private static uint _layerChanges;
    private static bool _allChanged;
    private static bool _levelsStale;
    private static int _leavingFrame;

    /// <summary>Shows what has lost its material. Null where the content lacks the shader.</summary>
    private static Material? ErrorMaterial
    {
        get
        {
            // As long as the shader is missing, each read looks for it again, so one that is
            // loaded later is still found.
            if (field == null && Shader.Find("Hidden/Error") is { } shader)
                field = new Material(shader);
            return field;
        }
    }

    /// <summary>
    /// Holds emptied places too, whose Renderer is null. Take the span anew after an Add, which may
    /// have replaced the array.
    /// </summary>
    internal static Span<SceneRecord> Records => _records.AsSpan(0, _count);

    internal static ReadOnlySpan<CullingRecord> Culling => _culling.AsSpan(0, _count);

    internal static void Add(Renderer renderer)
    {
        int place = TakePlace();
        renderer.SceneIndex = place;
        // The culling record is still blank, with a LayerBit of 0; IsChanged makes the next
        // Refresh fill it and choose the batches.
        _records[place] = new SceneRecord { Renderer = renderer, Transform = renderer.Transform, IsChanged = true };
        _levelsStale = true;
    }

    private static int TakePlace()
    {
        int place;
        FreeLeavingPlaces();
        if (FreePlaces.Count > 0)
        {
            place = FreePlaces[^1];
            FreePlaces.RemoveAt(FreePlaces.Count - 1);
        }
        else
        {
            place = _count++;
            // Place 64 in arrays of 64, for example, makes both 128 long before it is used.
            if (place == _records.Length)
            {
                Array.Resize(ref _records, place * 2);
                Array.Resize(ref _culling, place * 2);
            }
        }
        _culling[place] = default;
        return place;
    }

    internal static void Remove(Renderer renderer)
    {
        int place = renderer.SceneIndex;
        if (place < 0)
            return;
        // -1 means "not in the scene": a second Remove, or a later mark, then does nothing.
        renderer.SceneIndex = -1;
        Leave(place);
    }

    private static void Leave(int place)
    {
        // Must come before the place is added below, or a place left in this frame could be freed
        // at once and given to another renderer while culling results still name it.
        FreeLeavingPlaces();
        // Before the record is blanked, since it holds the only references through which these
        // batches are released here.
        ReleaseBatches(ref _records[place]);
        _records[place] = default;
        _culling[place] = default;
        LeavingPlaces.Add(place);
    }

    /// <summary>
    /// Only raises a flag, so many changes between two calls of Refresh cost one rebuild.
    /// </summary>
    internal static void MarkChanged(Renderer renderer)
    {
        if (renderer.SceneIndex >= 0)
            _records[renderer.SceneIndex].IsChanged = true;
    }

    /// <summary>At once: passes move objects between the layers after the culling.</summary>
    internal static void TakeRenderingLayers(Renderer renderer)
    {
        if (renderer.SceneIndex >= 0)
            _culling[renderer.SceneIndex].RenderingLayers = _records[renderer.SceneIndex].Instance.RenderingLayers = renderer.RenderingLayerMask;
    }

    /// <summary>Something that any renderer may depend on is different, such as a material's shader.</summary>
    internal static void MarkAllChanged() => _allChanged = true;

    /// <summary>Some group has other levels of detail than before.</summary>
    internal static void MarkLevelsChanged() => _levelsStale = true;

    /// <summary>Takes over what has changed since the last call.</summary>
    internal static void Refresh()
    {
        // Layers are followed by one global counter, not by a mark on each renderer, so any
        // difference renews the bits of all visible records.
        bool layersChanged = _layerChanges != GameObject.LayerChanges;
        _layerChanges = GameObject.LayerChanges;
        for (int i = 0; i < _count; i++)
        {
            ref SceneRecord record = ref _records[i];
            if (ReferenceEquals(record.Renderer, null))
                continue;
            try
            {
                // Before the test below, so that a mark set by this call is dealt with in the same
                // pass.
                if (record.MovesVertices)
                    record.Renderer.FollowSharedMesh();
                if (record.IsChanged || _allChanged || record.Mesh is { } mesh && mesh.LayoutVersion != record.MeshVersion)
                    RefreshContent(ref record, ref _culling[i]);
                else if (record.Transform.PoseVersion != record.PoseVersion || record.MovesVertices)
                    RefreshMoved(ref record, ref _culling[i]);
            }
            catch (Exception error)
            {
                // It is not seen until something about it changes.
                (record.IsChanged, record.MovesVertices, record.Mesh, record.PoseVersion) = (false, false, null, record.Transform.PoseVersion);
                _culling[i].LayerBit = 0;
                Log.Exception(error, record.Renderer);
            }
            // A bit of 0 means hidden, without a mesh or failed, and must stay 0 whatever the
            // layer.
            if (layersChanged && _culling[i].LayerBit != 0)
                _culling[i].LayerBit = 1 << record.Renderer!.GameObject.Layer;
        }
        _allChanged = false;
        if (_levelsStale)
            RefreshLevels();
    }

    /// <summary>What left in an earlier frame stands in no culling result any more.</summary>
    private static void FreeLeavingPlaces()
    {
        // A place left in frame 10 stays blocked for the rest of it; the first Add or Remove in a
        // later frame frees it.
        if (_leavingFrame == Time.FrameCount)
            return;
        _leavingFrame = Time.FrameCount;
        FreePlaces.AddRange(LeavingPlaces);
        LeavingPlaces.Clear();
    }

    private static void RefreshLevels()
    {
        _levelsStale = false;
        foreach (ref SceneRecord record in Records)
        {
            record.LevelGroup = null;
            record.LevelMask = 0;
        }
        foreach (LODGroup group in LODGroup.All)
        {
            for (int level = 0; level < group.LevelCount; level++)
            {
                foreach (Renderer? renderer in group.Levels[level].Renderers)
                {
                    if (renderer == null || renderer.SceneIndex < 0)
                        continue;
                    ref SceneRecord record = ref _records[renderer.SceneIndex];
                    record.LevelGroup = group;
                    // A renderer listed in levels 0 and 2 gets the mask 101 in binary, so it
                    // belongs to both.
                    record.LevelMask |= 1u << level;
                }
            }
        }
    }

    private static void RefreshMoved(ref SceneRecord record, ref CullingRecord culling)
    {
        RefreshPose(ref record, ref culling);
        // IsMirrored is the state with which the batches were chosen and is part of their key.
        if (record.Instance.IsMirrored != record.IsMirrored)
            RefreshContent(ref record, ref culling); // it is drawn with others now
    }

    private static void RefreshPose(ref SceneRecord record, ref CullingRecord culling)
    {
        if (record.Transform.IsDestroyed)
            record.Transform = record.Renderer!.Transform; // another kind of transform has taken its place
        record.PoseVersion = record.Transform.PoseVersion;
        ref readonly System.Numerics.Matrix4x4 world = ref record.Transform.LocalToWorld;
        // Vertices already in world space would otherwise be transformed twice.
        record.Instance.SetWorld(record.MovesVertices && record.Renderer!.HasWorldVertices ? System.Numerics.Matrix4x4.Identity : world);
        Bounds bounds = record.HasOwnBounds || record.MovesVertices ? record.Renderer!.Bounds : record.LocalBounds.Transform(world);
        culling.Center = bounds.Center;
        culling.Extents = bounds.Extents;
    }

    private static void RefreshContent(ref SceneRecord record, ref CullingRecord culling)
    {
        Renderer renderer = record.Renderer!;
        record.IsChanged = false;
        SceneRecord old = record;
        record.FirstBatch = null;
        record.MoreBatches = null;
        record.Mesh = renderer.DrawnMesh;
        record.MeshVersion = record.Mesh.Alive()?.LayoutVersion ?? 0;
        record.LocalBounds = renderer.LocalBounds;
        record.ShadowCasting = renderer.ShadowCastingMode;
        record.Instance.RenderingLayers = renderer.RenderingLayerMask;
        culling.RenderingLayers = renderer.RenderingLayerMask;
        culling.LayerBit = renderer.ForceRenderingOff || record.Mesh == null ? 0 : 1 << renderer.GameObject.Layer;
        record.HasOwnBounds = renderer.HasOwnBounds;
        record.MovesVertices = renderer.MovesVertices;
        // Needs the mesh, bounds and flags set above, and yields the mirroring that the batch keys
        // below need.
        RefreshPose(ref record, ref culling);
        record.IsMirrored = record.Instance.IsMirrored;
        if (record.Mesh is { } mesh)
            ChooseBatches(ref record, renderer, mesh);
        ReleaseBatches(ref old); // now, so that a batch that stays is not made anew
    }

    /// <summary>A part for each material; materials beyond the parts draw the last part again.</summary>
    private static void ChooseBatches(ref SceneRecord record, Renderer renderer, Mesh mesh)
    {
        Material?[] materials = renderer.MaterialArray;
        // CanInstance only adds bits, so those of earlier materials or values must go first.
        record.OwnValueMask = 0;
        if (mesh.SubMeshCount == 0)
            return;
        for (int i = 0; i < materials.Length; i++)
        {
            Material? material = materials[i];
            if (material is { IsDestroyed: true })
                material = ErrorMaterial;
            else if (material == null)
                material = renderer.FallbackMaterial;
            if (material == null)
                continue;
            PropertySheet? own = renderer.PropertiesOf(i);
            bool alone = !material.EnableInstancing || !CanInstance(ref record, own, material, materials.Length);
            // With three materials on a mesh of two parts, the slots draw parts 0, 1 and 1. A
            // renderer drawn alone puts its id and slot into the key, so its own values reach no
            // other draw.
            var key = new DrawBatchKey(
                mesh.InstanceId, Math.Min(i, mesh.SubMeshCount - 1), material.InstanceId,
                renderer.SortingLayerId, renderer.SortingOrder, renderer.RendererPriority, alone ? renderer.InstanceId : 0,
                renderer.ShadowCastingMode == ShadowCastingMode.TwoSided, record.IsMirrored) { Slot = alone ? i : 0 };
            DrawBatch batch = DrawBatch.Use(key, mesh, material, alone ? own : null);
            if (record.FirstBatch is null)
                record.FirstBatch = batch;
            else
                record.MoreBatches = [.. record.MoreBatches ?? [], batch];
        }
    }

    /// <summary>Takes the object's own values over if they can all differ within a draw. Several materials may disagree on that.</summary>
    private static bool CanInstance(ref SceneRecord record, PropertySheet? own, Material material, int materialCount)
    {
        if (own is null)
            return true;
        // The record has room for one set of values, but each material's shader may list other
        // properties at the same positions.
        if (materialCount > 1)
            return false;
        ShaderProperty[] instanced = material.Shader.InstancedProperties;
        int found = 0;
        for (int i = 0; i < instanced.Length; i++)
        {
            PropertyValue value = own[instanced[i].Id];
            if (!value.IsSet)
                continue;
            found++;
            record.OwnValueMask |= (byte)(1 << i);
            record.OwnValues[i] = InstancedValues.Convert(value);
        }
        // With three values set and only two of them instanced, found is 2: the third could not
        // differ within a shared draw, so the renderer is drawn alone.
        return found == own.Count;
    }

    private static void ReleaseBatches(ref SceneRecord record)
    {
        record.FirstBatch?.Release();
        foreach (DrawBatch batch in record.MoreBatches ?? [])
            batch.Release();
        record.FirstBatch = null;
        record.MoreBatches = null;
    }
}
