using System.Numerics;

namespace Engine.UI;

/// <summary>Finds the graphics of its canvas under a pointer.</summary>
[RequireComponent(typeof(Canvas))]
public class GraphicRaycaster : BaseRaycaster
{
    private readonly List<Graphic> _found = [];

    public bool IgnoreReversedGraphics = true;

    /// <summary>Only stored, as is the mask: colliders do not stop rays yet.</summary>
    public BlockingObjects BlockingObjects;
    public int BlockingMask = -1;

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

    public override int SortOrderPriority => Canvas is { } canvas && canvas.RootCanvas.IsOverlay ? canvas.SortingOrder : base.SortOrderPriority;

    public override int RenderOrderPriority => Canvas is { } canvas && canvas.RootCanvas.IsOverlay ? canvas.RenderOrder : base.RenderOrderPriority;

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
            if (graphic.RaycastTarget && graphic.Depth >= 0 && !graphic.CanvasRenderer.Cull && ReferenceEquals(graphic.Canvas, canvas)
                && RectTools.Contains(graphic.RectTransform!, point, camera, graphic.RaycastPadding) && graphic.Raycast(point, camera))
                _found.Add(graphic);
        }
        _found.Sort(static (a, b) => b.Depth.CompareTo(a.Depth));

        foreach (Graphic graphic in _found)
        {
            Vector3 forward = graphic.Transform.Forward;
            Vector3 view = camera == null ? Vector3.UnitZ : camera!.Transform.Forward;
            if (IgnoreReversedGraphics && Vector3.Dot(view, forward) <= 0)
                continue;
            float distance = 0;
            Vector3 position = new(point, 0);
            if (camera != null)
            {
                Ray ray = camera!.ScreenPointToRay(point);
                distance = Vector3.Dot(forward, graphic.Transform.Position - ray.Origin) / Vector3.Dot(forward, ray.Direction);
                position = ray.Origin + ray.Direction * distance;
                if (distance < 0)
                    continue;
            }
            results.Add(new RaycastResult
            {
                GameObject = graphic.GameObject,
                Raycaster = this,
                Distance = distance,
                Index = results.Count,
                Depth = graphic.Depth,
                SortingLayer = canvas.CachedSortingLayerValue,
                SortingOrder = canvas.SortingOrder,
                ScreenPosition = point,
                WorldPosition = position,
                WorldNormal = -forward,
            });
        }
    }
}
