/*
 * Turns a screen point into raycast results for the graphics of one canvas. Raycast first gathers
 * into a reused list the graphics that the point hits, then sorts them by depth and adds those
 * that face the ray and lie nearer than any blocking collider. EventCamera decides how this is
 * measured: with a camera, distances run along its ray through the point; without one, each
 * distance is 0 and colliders play no part. Results are appended to the caller's list, which is
 * neither cleared nor sorted here.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>Finds the graphics of its canvas under a pointer.</summary>
[RequireComponent(typeof(Canvas))]
public class GraphicRaycaster : BaseRaycaster
{
    /// <summary>
    /// Holds the candidates of one cast and is emptied only when a later cast gets that far, so its
    /// content means nothing between calls.
    /// </summary>
    private readonly List<Graphic> _found = [];

    public bool IgnoreReversedGraphics = true;

    /// <summary>Colliders of the scene hide what is behind them from the pointer, unless the canvas lies on the screen itself.</summary>
    public BlockingObjects BlockingObjects;

    /// <summary>The layers whose colliders count.</summary>
    public int BlockingMask = Physics.AllLayers;

    public override Camera? EventCamera
    {
        get
        {
            if (Canvas is not { } canvas)
                return null;
            Canvas root = canvas.RootCanvas;
            return root.IsOverlay ? null : root.WorldCamera != null ? root.WorldCamera : Camera.Main;
        }
    }

    public override int SortOrderPriority => Canvas is { } canvas && canvas.RootCanvas.IsOverlay ? canvas.SortingCanvas.SortingOrder : base.SortOrderPriority;

    public override int RenderOrderPriority => Canvas is { } canvas && canvas.RootCanvas.IsOverlay ? canvas.RenderOrder : base.RenderOrderPriority;

    /// <summary>
    /// Raycasters whose canvases share a root give the same object here; one without a canvas
    /// stands for itself.
    /// </summary>
    internal override object Surface => Canvas is { } canvas ? canvas.RootCanvas : this;

    private Canvas? Canvas => GameObject.GetComponent<Canvas>();

    public override void Raycast(PointerEventData data, List<RaycastResult> results)
    {
        if (Canvas is not { IsActiveAndEnabled: true } canvas)
            return;
        Camera? camera = EventCamera;
        Vector2 point = data.Position;
        if (!canvas.RootCanvas.PixelRect.Contains(point) && canvas.RenderMode != CanvasRenderMode.WorldSpace)
            return;

        _found.Clear();
        foreach (Graphic graphic in GraphicRegistry.All)
        {
            // The canvas must be the very same one: a graphic that reports a nested canvas is not
            // found from the outer one.
            if (graphic.RaycastTarget && graphic.Depth >= 0 && !graphic.CanvasRenderer.Cull && ReferenceEquals(graphic.Canvas, canvas)
                && RectTools.Contains(graphic.RectTransform!, point, camera, graphic.RaycastPadding) && graphic.Raycast(point, camera))
                _found.Add(graphic);
        }
        if (_found.Count == 0)
            return;
        // Highest depth first: depths 2, 7, 4 become 7, 4, 2, and Index below follows that order.
        _found.Sort(static (a, b) => b.Depth.CompareTo(a.Depth));

        Ray ray = camera == null ? new Ray(new Vector3(point, 0), Vector3.UnitZ) : camera!.ScreenPointToRay(point);
        float reach = camera == null ? float.PositiveInfinity : ReachOf(ray);
        Canvas sorting = canvas.SortingCanvas;
        foreach (Graphic graphic in _found)
        {
            Vector3 forward = graphic.Transform.Forward;
            // Positive when the graphic's forward axis points along the ray, zero when the ray
            // runs parallel to its plane.
            float slope = Vector3.Dot(forward, ray.Direction);
            if (IgnoreReversedGraphics && slope <= 0)
                continue;
            // Where the ray meets the graphic's plane: from z = 0 along +Z, a graphic at z = 5
            // with forward +Z gives 5 / 1 = 5. A collider also at 5 hides it, since the test below
            // drops equal distances.
            float distance = camera == null ? 0 : Vector3.Dot(forward, graphic.Transform.Position - ray.Origin) / slope;
            if (distance < 0 || distance >= reach)
                continue;
            results.Add(new RaycastResult
            {
                GameObject = graphic.GameObject,
                Raycaster = this,
                Distance = distance,
                Index = results.Count,
                Depth = graphic.Depth,
                SortingLayer = sorting.CachedSortingLayerValue,
                SortingOrder = sorting.SortingOrder,
                ScreenPosition = point,
                WorldPosition = ray.Origin + ray.Direction * distance,
                WorldNormal = -forward,
            });
        }
    }

    /// <summary>How far the pointer sees before a collider stops it. There are no flat colliders.</summary>
    private float ReachOf(Ray ray) =>
        (BlockingObjects & BlockingObjects.ThreeD) != 0 && Physics.DefaultScene.Raycast(ray.Origin, ray.Direction, out RaycastHit hit, layerMask: BlockingMask)
            ? hit.Distance
            : float.PositiveInfinity;
}
