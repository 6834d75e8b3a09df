/*
 * Turns a culled list of visible objects into device draw calls, for cameras and shadow maps
 * alike. Draw runs its stages in a fixed order: Collect filters the objects and stores one item
 * per object and batch, one of two sorts fills _sorted from _items, the lights are prepared, and
 * DrawRange submits each run of neighbouring items that share a batch. Batches carry scratch
 * values of the running draw, such as Stamp, Count, NextPlace and Passes, which Prepare resets
 * when a draw first meets them. The arrays and the batch list are reused, so an instance handles
 * one draw at a time.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>
/// Draws the visible objects of a camera. Objects that share mesh and material become one draw with a list of instances.
/// Nothing is allocated once the arrays have grown.
/// </summary>
internal sealed class ObjectDrawing(GraphicsDevice device)
{
    private static int _lastStamp;
    private readonly List<DrawBatch> _batches = [];
    private readonly ObjectLights _lights = new();
    /// <summary>
    /// _items, _sorted and _keys must keep equal lengths: Add checks only _items before it writes,
    /// and SortBySteps swaps _items with _sorted.
    /// </summary>
    private Item[] _items = new Item[256];
    private Item[] _sorted = new Item[256];
    /// <summary>
    /// Holds the float bits of each distance until SortBackToFront replaces them with full sort
    /// keys. SortBySteps reorders _items without them, so afterwards the two no longer correspond.
    /// </summary>
    private ulong[] _keys = new ulong[256];
    private int _count;
    private bool _drawsMotion;

    /// <summary>The number of this draw among those of all instances, since they share the batches.</summary>
    private int _stamp;

    private struct Item
    {
        /// <summary>
        /// One index for SceneRenderers.Records, SceneRenderers.Culling and the poses of
        /// ObjectMotion.
        /// </summary>
        internal int Place;
        internal DrawBatch Batch;

        /// <summary>Distance along the view in steps that grow with it.</summary>
        internal uint Step;
    }

    internal void Draw(CullingResults results, RendererDraw settings, in FilteringSettings filtering, in RenderStateBlock states, DrawState state)
    {
        Collect(results, settings, filtering);
        // Without items there are no listed batches either, because a batch is listed only when it
        // has passes, and then Add stores an item for it.
        if (_count == 0)
            return;
        // Back to front wins over every other criterion that is set along with it.
        if ((settings.Drawing.Sorting.Criteria & SortingCriteria.BackToFront) != 0)
            SortBackToFront(settings.Drawing.Sorting);
        else
            SortByBatch(settings.Drawing.Sorting.Criteria);
        _lights.Begin(results, settings.Drawing);

        for (int first = 0; first < _count;)
        {
            // After SortByBatch a batch forms a single run. After SortBackToFront it can come up
            // in several, since batches of equal rank are interleaved by distance.
            DrawBatch batch = _sorted[first].Batch;
            int end = first + 1;
            while (end < _count && ReferenceEquals(_sorted[end].Batch, batch))
                end++;
            // With instancing a run of 5 items is one draw of 5 instances; without it, 5 draws of
            // one.
            int step = settings.Drawing.EnableInstancing ? end - first : 1;
            for (int i = first; i < end; i += step)
                DrawRange(batch, _sorted.AsSpan(i, step), settings, states, state);
            first = end;
        }
        // Items refer to batches, so stale ones would keep those alive. Both arrays need it, as
        // both were filled up to _count.
        Array.Clear(_items, 0, _count);
        Array.Clear(_sorted, 0, _count);
        _batches.Clear();
    }

    private void Collect(CullingResults results, RendererDraw settings, in FilteringSettings filtering)
    {
        // A new number makes what earlier draws left in the batches stale at once, without
        // visiting them.
        _stamp = ++_lastStamp;
        _count = 0;
        _batches.Clear(); // a draw that failed has left its own
        Camera camera = settings.Drawing.Sorting.Camera;
        Matrix4x4 view = camera != null ? camera.WorldToCamera : Matrix4x4.Identity;
        // Negated third column of the view matrix: the camera looks along negative Z, so this
        // vector and M43 give a depth that grows away from it.
        var forward = new Vector3(-view.M13, -view.M23, -view.M33);
        ReadOnlySpan<CullingRecord> culling = SceneRenderers.Culling;
        Span<SceneRecord> records = SceneRenderers.Records;
        _drawsMotion = (settings.Drawing.PerObjectData & PerObjectData.MotionVectors) != 0;
        // Has to come before the loop, because DiffersFromCamera reads the poses that this call
        // takes and makes room for.
        if (_drawsMotion)
            ObjectMotion.Track();
        foreach (int place in results.VisibleObjects)
        {
            ref readonly CullingRecord bounds = ref culling[place];
            if ((bounds.LayerBit & filtering.LayerMask) == 0 || (bounds.RenderingLayers & filtering.RenderingLayerMask) == 0)
                continue;
            ref SceneRecord record = ref records[place];
            // An object without a first batch has nothing to draw; one that only casts shadows
            // takes part in shadow draws alone.
            if (record.FirstBatch is not { } batch || record.ShadowCasting == ShadowCastingMode.ShadowsOnly && !settings.DrawsShadows)
                continue;
            if (_drawsMotion && !ObjectMotion.DiffersFromCamera(place, record.Renderer))
                continue;
            // The lower bound keeps objects at or behind the camera positive. Only for positive
            // floats do the raw bits, read as an unsigned integer, sort like the values
            // themselves.
            float distance = MathF.Max(Vector3.Dot(bounds.Center, forward) - view.M43, 0.001f);
            Add(place, batch, distance, settings, filtering);
            if (record.MoreBatches is null)
                continue;
            // Further parts get the very same distance, so that SortBackToFront can order them by
            // submesh.
            foreach (DrawBatch more in record.MoreBatches)
                Add(place, more, distance, settings, filtering);
        }
    }

    private void Add(int place, DrawBatch batch, float distance, RendererDraw settings, in FilteringSettings filtering)
    {
        // The first item of a batch in this draw triggers the decision; later ones reuse the
        // passes it found.
        if (batch.Stamp != _stamp)
            Prepare(batch, settings, filtering);
        if (batch.Passes.Count == 0)
            return;
        if (_count == _items.Length)
        {
            Array.Resize(ref _items, _count * 2);
            Array.Resize(ref _sorted, _count * 2);
            Array.Resize(ref _keys, _count * 2);
        }

        // The exponent and the first three bits of the fraction: eight steps each time the distance doubles.
        uint step = BitConverter.SingleToUInt32Bits(distance) >> 20;
        // Must match the number of items stored for the batch, because SortByBatch reserves its
        // range in _sorted from this count.
        batch.Count++;
        batch.NearestStep = Math.Min(batch.NearestStep, step);
        _items[_count] = new Item { Place = place, Batch = batch, Step = step };
        _keys[_count++] = BitConverter.SingleToUInt32Bits(distance);
    }

    /// <summary>Decides for this draw whether, and with which passes, a batch takes part.</summary>
    private void Prepare(DrawBatch batch, RendererDraw settings, in FilteringSettings filtering)
    {
        // Set before any early return, so that a rejected batch is not examined again for its next
        // object. Its empty pass list then turns all its items away.
        batch.Stamp = _stamp;
        batch.Count = 0;
        batch.NearestStep = uint.MaxValue;
        batch.Passes.Clear();
        if (batch.Material == null || batch.Mesh == null)
            return;
        batch.Queue = batch.Material.RenderQueue;
        if (!filtering.Queues.Contains(batch.Queue))
            return;
        ChoosePasses(batch, ref settings.Drawing);
        if (batch.Passes.Count > 0)
            _batches.Add(batch);
    }

    /// <summary>
    /// Collects passes by the order of the requested names first and by the shader's order second.
    /// An override applies only if the material's own shader has an enabled pass with a requested
    /// name, and then it is the batch's single pass. An override material goes before an override
    /// shader.
    /// </summary>
    private static void ChoosePasses(DrawBatch batch, ref DrawingSettings drawing)
    {
        Material material = batch.Material;
        for (int i = 0; i < drawing.PassNameCount; i++)
        {
            ShaderTagId tag = drawing.GetShaderPassName(i);
            foreach (ShaderPass pass in material.Shader.Passes)
            {
                if (pass.Definition.Tag != tag || !material.IsShaderPassEnabled(tag))
                    continue;
                if (drawing.OverrideMaterial != null)
                {
                    AddPass(batch, drawing.OverrideMaterial, drawing.OverrideMaterial.Shader, drawing.OverrideMaterialPass);
                    return;
                }
                if (drawing.OverrideShader != null)
                {
                    AddPass(batch, material, drawing.OverrideShader, drawing.OverrideShaderPass);
                    return;
                }
                batch.Passes.Add(material.GetPass(pass));
            }
        }
    }

    private static void AddPass(DrawBatch batch, Material material, Shader shader, int pass)
    {
        // The unsigned comparison rejects negative numbers as well: -1 becomes 4294967295. The
        // batch then has no pass and is left out.
        if ((uint)pass < (uint)shader.PassCount)
            batch.Passes.Add(material.GetPass(shader.Passes[pass]));
    }

    /// <summary>
    /// Batches one after the other, the one with the nearest object first; in a batch the near objects come first, so that
    /// they hide the others.
    /// </summary>
    private void SortByBatch(SortingCriteria criteria)
    {
        bool byDistance = (criteria & SortingCriteria.QuantizedFrontToBack) != 0;
        // Equal steps take distance out of Compare, which then falls through to material and mesh.
        if (!byDistance)
        {
            foreach (DrawBatch batch in _batches)
                batch.NearestStep = 0;
        }
        // With no criteria at all, the turn in which batches were queued decides before anything
        // else.
        if (criteria == SortingCriteria.None)
            _batches.Sort(static (a, b) => a.QueuedTurn != b.QueuedTurn ? a.QueuedTurn.CompareTo(b.QueuedTurn) : Compare(a, b));
        else
            _batches.Sort(static (a, b) => Compare(a, b));
        int next = 0;
        foreach (DrawBatch batch in _batches)
        {
            // The start of the batch's range in _sorted: batches with 3 and 2 items start at 0 and
            // 3.
            batch.NextPlace = next;
            next += batch.Count;
        }

        // Must precede the distribution below, which keeps the order of _items within each batch
        // and so carries the distance order over.
        if (byDistance)
            SortBySteps();
        for (int i = 0; i < _count; i++)
        {
            ref Item item = ref _items[i];
            // NextPlace moves on with each item and ends at the start of the next batch's range.
            _sorted[item.Batch.NextPlace++] = item;
        }
    }

    /// <summary>A counting sort: the steps of all distances that matter fit into a small table.</summary>
    private void SortBySteps()
    {
        const int tableSize = 256;
        // This is 1016, the step of distance 1. Distance 2 has step 1024 and so row 8; distance 10
        // has step 1042 and row 26.
        const uint lowest = 0x3F800000 >> 20; // everything nearer than 1 is one step
        Span<int> places = stackalloc int[tableSize + 1];
        places.Clear();
        // Each row is counted one entry further on, so that the running sum leaves in places[row]
        // the number of items in nearer rows. Two items in row 0 and one in row 8 give starts 0
        // and 2. The extra entry takes the count of row 255.
        for (int i = 0; i < _count; i++)
            places[Row(_items[i].Step) + 1]++;
        for (int i = 0; i < tableSize; i++)
            places[i + 1] += places[i];
        // Going through the items in order keeps those of one row in their former order. The swap
        // then makes the result the input of the distribution by batch.
        for (int i = 0; i < _count; i++)
            _sorted[places[Row(_items[i].Step)]++] = _items[i];
        (_items, _sorted) = (_sorted, _items);

        // Without the first test, the unsigned subtraction would wrap for steps below the lowest
        // and put the nearest objects into the last row.
        static int Row(uint step) => step <= lowest ? 0 : (int)Math.Min(step - lowest, tableSize - 1);
    }

    private void SortBackToFront(in SortingSettings sorting)
    {
        // Batches need sorting first, since ranks are given by comparing each one with its
        // neighbour.
        _batches.Sort(static (a, b) => CompareLayers(a, b));
        uint rank = 0;
        for (int i = 0; i < _batches.Count; i++)
        {
            // Batches that only differ in what they draw share a rank: distance decides between them.
            if (i > 0 && CompareLayers(_batches[i - 1], _batches[i]) != 0)
                rank++;
            // NextPlace serves as the rank here, not as a position. It fills the upper 16 bits of
            // the key, above 32 bits of inverted distance and 16 bits of submesh. Inverting puts
            // far objects first: distance 2 becomes 0xBFFFFFFF, which is below 0xC07FFFFF for
            // distance 1.
            _batches[i].NextPlace = (int)rank;
        }

        // The parts of an object, all equally far away, keep their order.
        for (int i = 0; i < _count; i++)
            _keys[i] = (ulong)_items[i].Batch.NextPlace << 48 | (ulong)~(uint)_keys[i] << 16 | (ushort)_items[i].Batch.Key.SubMesh;
        _keys.AsSpan(0, _count).Sort(_items.AsSpan(0, _count));
        _items.AsSpan(0, _count).CopyTo(_sorted);
    }

    /// <summary>
    /// The order that holds in both sorts, whatever the distance: sorting layer, order in it,
    /// render queue, then priority, lower values first.
    /// </summary>
    private static int CompareLayers(DrawBatch a, DrawBatch b)
    {
        if (a.Key.SortingLayer != b.Key.SortingLayer)
            return a.Key.SortingLayer.CompareTo(b.Key.SortingLayer);
        if (a.Key.SortingOrder != b.Key.SortingOrder)
            return a.Key.SortingOrder.CompareTo(b.Key.SortingOrder);
        if (a.Queue != b.Queue)
            return a.Queue.CompareTo(b.Queue);
        return a.Key.Priority.CompareTo(b.Key.Priority);
    }

    /// <summary>
    /// Material comes before mesh so that batches with the same material end up side by side when
    /// layers and distance are equal.
    /// </summary>
    private static int Compare(DrawBatch a, DrawBatch b)
    {
        int order = CompareLayers(a, b);
        if (order != 0)
            return order;
        if (a.NearestStep != b.NearestStep)
            return a.NearestStep.CompareTo(b.NearestStep);
        return a.Key.Material != b.Key.Material ? a.Key.Material.CompareTo(b.Key.Material) : a.Key.Mesh.CompareTo(b.Key.Mesh);
    }

    /// <summary>
    /// Draws the given items, all of one batch, once for each of its passes.
    /// </summary>
    private void DrawRange(DrawBatch batch, ReadOnlySpan<Item> items, RendererDraw settings, in RenderStateBlock states, DrawState state)
    {
        ref SceneRecord first = ref SceneRenderers.Records[items[0].Place];
        if (first.MovesVertices && settings.Drawing.Sorting.Camera != null)
            first.Renderer!.FaceCamera(settings.Drawing.Sorting.Camera);
        SubMeshDescriptor part = batch.Mesh.GetSubMesh(batch.Key.SubMesh);
        if (part.IndexCount == 0)
            return;
        var call = new DrawCall
        {
            Values = batch.Values,
            Mesh = batch.Mesh,
            Topology = part.Topology,
            First = part.IndexStart,
            Count = part.IndexCount,
            BaseVertex = part.BaseVertex,
            InstanceCount = Math.Max(items.Length, batch.QueuedWorlds.Length),
        };
        // A mirrored object flips the winding of its triangles. Exclusive or lets two flips
        // cancel, when the state already inverts culling.
        state.InvertCulling ^= batch.Key.IsMirrored;
        if (_drawsMotion)
            WriteMotions(items, ref call);
        Shader? written = null;
        foreach (MaterialPass pass in batch.Passes)
        {
            call.Material = pass.Material; // which may stand in for the batch's
            // The layout of the instances follows the shader's instanced properties, so
            // consecutive passes of one shader share what was written. The material has to be in
            // the call by now, because WriteInstances reads its values.
            if (!ReferenceEquals(written, pass.Pass.Shader))
            {
                written = pass.Pass.Shader;
                WriteInstances(written.InstancedProperties, batch, items, ref call);
            }
            // The order decides who wins: the pass, then the states for the whole draw, then those
            // chosen by tag, and last the culling for two-sided shadows.
            pass.WriteStates(ref state);
            Override(ref state, states);
            OverrideByTag(ref state, pass, settings);
            if (settings.DrawsShadows && batch.Key.HasTwoSidedShadows)
                state.Blocks.Raster = state.Blocks.Raster with { Cull = CullMode.Off };
            call.Variant = pass.GetVariant(batch.Values);
            device.Draw(call, state);
        }
    }

    /// <summary>
    /// Writes one record per instance: the InstanceData, followed by one value for each instanced
    /// property of the shader being drawn.
    /// </summary>
    private void WriteInstances(ShaderProperty[] properties, DrawBatch batch, ReadOnlySpan<Item> items, ref DrawCall call)
    {
        call.InstanceStride = InstanceData.ByteSize + properties.Length * InstanceData.PropertyByteSize;
        Span<byte> memory = device.ReserveInstances(call.InstanceCount, call.InstanceStride, out call.InstanceOffset);
        ref byte target = ref MemoryMarshal.GetReference(memory);

        Span<Vector4> shared = stackalloc Vector4[InstanceData.MaximumProperties];
        InstancedValues.Write(properties, batch.Values, call.Material.Values, shared);

        // Objects keep their own values in the order of their own shader, for which another may stand in.
        Span<int> ownPlaces = stackalloc int[properties.Length];
        // A negative place means that the batch's own shader does not have this property, so the
        // shared value is used.
        for (int i = 0; i < properties.Length; i++)
            ownPlaces[i] = batch.Material.Shader.InstancedPlaceOf(properties[i].Id);
        Span<SceneRecord> records = SceneRenderers.Records;
        ReadOnlySpan<Matrix4x4> queued = batch.QueuedWorlds;
        for (int instance = 0; instance < call.InstanceCount; instance++)
        {
            // Queued matrices all belong to the batch's one object, so each instance reads the
            // record of the first item. Otherwise instance and item numbers agree.
            int place = items[queued.IsEmpty ? instance : 0].Place;
            ref SceneRecord record = ref records[place];
            if (!queued.IsEmpty)
                record.Instance.SetWorld(queued[instance]);
            if (_lights.AreWanted)
                _lights.Find(queued.IsEmpty ? SceneRenderers.Culling[place] : BoxOf(batch, queued[instance]), ref record.Instance);
            Unsafe.WriteUnaligned(ref target, record.Instance);
            ref byte values = ref Unsafe.Add(ref target, InstanceData.ByteSize);
            for (int i = 0; i < properties.Length; i++)
            {
                // A set bit in the mask marks a value the object has itself: with place 2 and mask
                // 0b101, OwnValues[2] replaces the shared value.
                bool own = ownPlaces[i] >= 0 && (record.OwnValueMask >> ownPlaces[i] & 1) != 0;
                Unsafe.WriteUnaligned(ref Unsafe.Add(ref values, i * InstanceData.PropertyByteSize), own ? record.OwnValues[ownPlaces[i]] : shared[i]);
            }
            // These references are not bounds-checked, so the reserved memory must hold
            // InstanceCount times InstanceStride bytes.
            target = ref Unsafe.Add(ref target, call.InstanceStride);
        }
    }

    /// <summary>
    /// The culling record has a single box for the object, so lights for a queued instance need the
    /// submesh's box moved by that instance's matrix.
    /// </summary>
    private static CullingRecord BoxOf(DrawBatch batch, in Matrix4x4 world)
    {
        Bounds bounds = batch.Mesh.GetSubMesh(batch.Key.SubMesh).Bounds.Transform(world);
        return new CullingRecord { Center = bounds.Center, Extents = bounds.Extents };
    }

    /// <summary>
    /// Entry i belongs to items[i], the order in which WriteInstances lays out the instances.
    /// </summary>
    private void WriteMotions(ReadOnlySpan<Item> items, ref DrawCall call)
    {
        call.HasMotions = true;
        Span<InstanceMotion> motions = device.ReserveMotions(items.Length);
        for (int i = 0; i < items.Length; i++)
            motions[i] = ObjectMotion.Of(items[i].Place, SceneRenderers.Records[items[i].Place]);
    }

    private static void OverrideByTag(ref DrawState state, MaterialPass pass, RendererDraw settings)
    {
        if (settings.States.IsEmpty)
            return;
        ShaderTagId value = pass.FindTag(settings.TagName);
        // Runs from the end so that the last match wins: for tags A, B, A a pass with A gets
        // States[2]. Both lists share the index.
        for (int i = settings.TagValues.Length - 1; i >= 0; i--)
        {
            if (settings.TagValues[i] != value)
                continue;
            Override(ref state, settings.States[i]);
            return;
        }
    }

    /// <summary>
    /// Copies only the groups named in the mask; a block with an empty mask changes nothing.
    /// </summary>
    private static void Override(ref DrawState state, in RenderStateBlock other)
    {
        ref RenderStateBlock states = ref state.Blocks;
        if ((other.Mask & RenderStateMask.Blend) != 0)
        {
            states.Blend = other.Blend;
            // Blends set per target would otherwise remain beside the overriding one.
            state.TargetBlends = null;
        }
        if ((other.Mask & RenderStateMask.Raster) != 0)
            states.Raster = other.Raster;
        if ((other.Mask & RenderStateMask.Depth) != 0)
            states.Depth = other.Depth;
        if ((other.Mask & RenderStateMask.Stencil) == 0)
            return;
        states.Stencil = other.Stencil;
        states.StencilReference = other.StencilReference;
    }
}
