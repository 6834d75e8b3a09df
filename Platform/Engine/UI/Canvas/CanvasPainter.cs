/*
 * Keeps the layers of one root canvas up to date with as little work as the change allows. Marks
 * gather between updates; Update then either walks the tree again and bakes all layers, or looks
 * for moved elements and patches the marked ones in place, baking all layers when one of them
 * doesn't fit its old place. Layers are sorted while they are collected, and elements are numbered
 * only after that. The list of changed elements and their IsMarked flags belong together and are
 * reset together.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>
/// Turns the elements below a root canvas into draws, and only what changed into new ones. While the canvas itself moves,
/// as one before a camera does, its elements stay in their places.
/// </summary>
internal sealed class CanvasPainter(Canvas root)
{
    /// <summary>Less than a tenth of a pixel: places computed through the world differ by more each time the canvas moves.</summary>
    private const float ToleratedPart = 5e-5f;

    private readonly List<CanvasLayer> _layers = [];
    /// <summary>
    /// Filled only during Collect: the layers of the last walk that no canvas has claimed again
    /// yet.
    /// </summary>
    private readonly List<CanvasLayer> _unused = [];
    private readonly List<CanvasRenderer> _changed = [];
    private bool _structureChanged = true;
    private bool _hasPixelPerfect;
    private uint _rootPose;
    private Matrix4x4 _worldToCanvas;

    /// <summary>In drawing order; whoever draws sorts them among those of other canvases.</summary>
    internal List<CanvasLayer> Layers => _layers;

    /// <summary>How far, in units of the canvas, an element moves before it is drawn anew.</summary>
    internal float Tolerance => Math.Max(root.RectTransform.Rect.Width, root.RectTransform.Rect.Height) * ToleratedPart;

    /// <summary>
    /// Costs nothing until the next Update, however often it is called before.
    /// </summary>
    internal void MarkStructureChanged() => _structureChanged = true;

    internal void MarkContentChanged(CanvasRenderer element)
    {
        // The flag keeps an element from entering the list twice; ForgetChanged clears it again.
        if (element.IsMarked)
            return;
        element.IsMarked = true;
        _changed.Add(element);
    }

    /// <summary>What stands on whole pixels is built for its place: after a move it is built anew.</summary>
    internal void MarkUnsnapped()
    {
        if (!_hasPixelPerfect)
            return;
        // Taken fresh, because _worldToCanvas is as old as the last update of the draws.
        Matrix4x4 worldToCanvas = root.Transform.WorldToLocal;
        foreach (CanvasLayer layer in _layers)
            layer.MarkUnsnapped(worldToCanvas, Tolerance);
    }

    internal void Update()
    {
        UpdateDraws();
        // Comes after the draws are updated, because a layer without draws is not shown.
        foreach (CanvasLayer layer in _layers)
            layer.ShowInScene(!root.IsOverlay);
    }

    private void UpdateDraws()
    {
        bool canvasMoved = _rootPose != root.Transform.PoseVersion;
        if (canvasMoved || _structureChanged)
        {
            _worldToCanvas = root.Transform.WorldToLocal;
            _rootPose = root.Transform.PoseVersion;
        }
        if (_structureChanged)
        {
            Collect();
            BakeAll();
            return;
        }

        // Runs even when the canvas stood still, since elements can move on their own. It adds
        // those that moved further than the tolerance to _changed, so the count is tested only
        // afterwards. On a canvas 1920 units wide and 1080 high the tolerance is 1920 * 0.00005 =
        // 0.096 units.
        foreach (CanvasLayer layer in _layers)
            layer.MarkMoved(this, _worldToCanvas);
        if (_changed.Count == 0)
            return;
        if (PatchChanged())
            ForgetChanged();
        else
            BakeAll();
    }

    internal void Release()
    {
        foreach (CanvasLayer layer in _layers)
        {
            layer.Clear(this);
            layer.Release();
        }
        _layers.Clear();
        ForgetChanged();
        // The layers are gone, so the next Update has to collect them anew before it can bake or
        // patch.
        _structureChanged = true;
    }

    private bool PatchChanged()
    {
        foreach (CanvasRenderer element in _changed)
        {
            if (element.IsDestroyed)
                return false;
            CanvasLayer? layer = element.Baked.Layer;
            // An element has no baked layer if it was invisible at the last bake or didn't have
            // exactly one material. Still invisible, it needs nothing; visible, it has no place to
            // patch and forces a full bake. Patches already written for earlier elements do no
            // harm then, as the bake rewrites every layer.
            if (layer is null ? element.IsVisible : !layer.Patch(element, _worldToCanvas))
                return false;
        }
        // Uploading waits until all elements are patched, so a layer with many changes is sent
        // once.
        foreach (CanvasLayer layer in _layers)
            layer.UploadPatches();
        return true;
    }

    private void BakeAll()
    {
        foreach (CanvasLayer layer in _layers)
            layer.Bake(_worldToCanvas);
        ForgetChanged();
    }

    private void ForgetChanged()
    {
        foreach (CanvasRenderer element in _changed)
            element.IsMarked = false;
        _changed.Clear();
    }

    private void Collect()
    {
        _structureChanged = false;
        _hasPixelPerfect = root.PixelPerfect;
        foreach (CanvasLayer layer in _layers)
            layer.Clear(this);
        // The old layers are set aside rather than released, so that a canvas found again keeps
        // its mesh.
        _unused.AddRange(_layers);
        _layers.Clear();
        int relativeDepth = 0, depth = 0;
        CollectTree(root.Transform, TakeLayer(root), alpha: 1, ref relativeDepth);
        // Numbering waits for the whole walk, because a canvas met late may sort before layers
        // taken earlier. The depth runs on from one layer to the next.
        foreach (CanvasLayer layer in _layers)
            layer.NumberElements(ref depth);
        foreach (CanvasLayer layer in _unused)
            layer.Release();
        _unused.Clear();
    }

    private CanvasLayer TakeLayer(Canvas canvas)
    {
        CanvasLayer layer = FindUnused(canvas) ?? new CanvasLayer(canvas, root);
        _unused.Remove(layer);
        int place = _layers.Count;
        // Stops at the first layer that doesn't sort above the new one, so equals stay in the
        // order of the walk. With A equal to C and B above it, adding C to A, B gives A, C, B.
        while (place > 0 && Canvas.CompareSorting(_layers[place - 1].Canvas, canvas) > 0)
            place--;
        _layers.Insert(place, layer);
        return layer;
    }

    private CanvasLayer? FindUnused(Canvas canvas)
    {
        foreach (CanvasLayer layer in _unused)
        {
            if (ReferenceEquals(layer.Canvas, canvas))
                return layer;
        }
        return null;
    }

    private void CollectTree(Transform level, CanvasLayer layer, float alpha, ref int relativeDepth)
    {
        GameObject element = level.GameObject;
        if (!element.ActiveInHierarchy)
            return;
        CanvasRenderer? renderer = null;
        // All components are seen before the renderer gets its alpha, so a group counts for its
        // own element wherever it stands in the list.
        foreach (Component component in element.ComponentList)
        {
            switch (component)
            {
                case CanvasGroup { Enabled: true } group:
                    // The parameter is a copy, so the change reaches the children but not the
                    // siblings. A group of 0.5 below one of 0.5 gives 0.25, or 0.5 if it ignores
                    // its parents.
                    alpha = group.IgnoreParentGroups ? group.Alpha : alpha * group.Alpha;
                    break;
                case CanvasRenderer found:
                    renderer = found;
                    break;
            }
        }

        if (renderer != null)
        {
            renderer.Painter = this;
            renderer.GroupAlpha = alpha;
            renderer.RelativeDepth = relativeDepth++;
            layer.Add(renderer, isPop: false);
        }
        foreach (Transform child in level)
        {
            // A child with a disabled canvas is left out together with all that is below it.
            if (child.GameObject.GetComponent<Canvas>() is not { } inner)
            {
                CollectTree(child, layer, alpha, ref relativeDepth);
            }
            else if (inner.IsActiveAndEnabled)
            {
                // Relative depths start at 0 within each inner canvas, even if it shares the layer
                // of the outer one.
                int innerDepth = 0;
                _hasPixelPerfect |= inner.PixelPerfect;
                CollectTree(child, inner.OverrideSorting ? TakeLayer(inner) : layer, alpha, ref innerDepth);
            }
        }
        // Added after the children, so that within this layer it is drawn over them.
        if (renderer is { HasPopInstruction: true })
            layer.Add(renderer, isPop: true);
    }
}
