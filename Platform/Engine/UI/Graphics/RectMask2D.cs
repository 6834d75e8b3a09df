/*
 * Limits the graphics registered with it to a rectangle in the space of the root canvas.
 * PerformClipping intersects its own padded rectangle with those of the active masks above, hands
 * the result to the targets and then refreshes their softness. Targets come and go through Add and
 * Remove; enabling or disabling the mask has the graphics below it recalculate their clipping. The
 * setters of Padding and Softness only store, so a change reaches the targets with the next
 * clipping.
 */
using System.Numerics;

namespace Engine.UI;

/// <summary>Clips what is below it to its rectangle, with edges that can fade.</summary>
[SingleComponent]
[RequireComponent(typeof(RectTransform))]
public class RectMask2D : UIComponent, ICanvasRaycastFilter
{
    private readonly List<MaskableGraphic> _targets = [];
    [Serialized] private Vector4 _padding;
    [Serialized] private Vector2Int _softness;
    private Rect _clip;

    /// <summary>Moves the edges inwards: left, bottom, right, top.</summary>
    public Vector4 Padding
    {
        get => _padding;
        set => _padding = value;
    }

    /// <summary>The width of the fade at the edges, in units of the canvas. Below 0 there is none, as with 0.</summary>
    public Vector2Int Softness
    {
        get => _softness;
        set => _softness = value;
    }

    /// <summary>The rectangle in the space of the root canvas.</summary>
    public Rect CanvasRect => Canvas.Above(Transform) is { } canvas ? OnCanvas(RectTransform!, PaddedRect, canvas.RootCanvas) : default;

    private Rect PaddedRect
    {
        get
        {
            Rect rect = RectTransform!.Rect;
            // Left 10 and right 20 turn a width of 100 into 70 and move X by 10.
            return new Rect(rect.X + _padding.X, rect.Y + _padding.Y, rect.Width - _padding.X - _padding.Z, rect.Height - _padding.Y - _padding.W);
        }
    }

    public virtual bool IsRaycastLocationValid(Vector2 screenPoint, Camera? eventCamera) =>
        !IsActiveAndEnabled || RectTools.Contains(RectTransform!, screenPoint, eventCamera, _padding);

    /// <summary>Clips all graphics of this mask to its own rectangle and those of the masks above.</summary>
    public virtual void PerformClipping()
    {
        Rect clip = CanvasRect;
        bool isValid = clip is { Width: > 0, Height: > 0 };
        // Stops once the overlap is empty, as further masks can't enlarge it. A span of 0 to 100
        // under one of 60 to 200 leaves 60 to 100.
        for (RectMask2D? outer = Above(this); outer != null && isValid; outer = Above(outer))
        {
            Rect other = outer.CanvasRect;
            Vector2 min = Vector2.Max(clip.Min, other.Min), max = Vector2.Min(clip.Max, other.Max);
            clip = Rect.FromCorners(min, max);
            isValid = clip is { Width: > 0, Height: > 0 };
        }
        // Keeps the previous rectangle while both corners are within the tolerance of it.
        // Comparing with the kept one, not the last computed, lets a slow drift add up until it
        // counts.
        if (Canvas.Above(Transform) is not { } canvas || !IsNear(clip, _clip, canvas.RootCanvas.Painter.Tolerance))
            _clip = clip;
        clip = _clip;
        // The snapshot keeps the loop intact should a call change the list; a target destroyed
        // meanwhile is skipped.
        using var targets = Snapshot<MaskableGraphic>.Of(_targets);
        foreach (MaskableGraphic target in targets.Items)
        {
            if (target == null)
                continue;
            target.SetClipRect(clip, isValid);
            target.Cull(clip, isValid);
        }
        UpdateClipSoftness();
    }

    public virtual void UpdateClipSoftness()
    {
        var softness = new Vector2(Math.Max(0, _softness.X), Math.Max(0, _softness.Y));
        foreach (MaskableGraphic target in _targets)
            target.SetClipSoftness(softness);
    }

    internal void Add(MaskableGraphic target) => _targets.Add(target);

    internal void Remove(MaskableGraphic target)
    {
        _targets.Remove(target);
        // A destroyed target only leaves the list; a living one must also lose its clip and
        // culling, or it could stay hidden.
        if (target.IsDestroyed)
            return;
        target.SetClipRect(default, isValid: false);
        target.SetCulled(false);
    }

    /// <summary>The nearest active mask above a component, up to the canvas that sorts it.</summary>
    internal static RectMask2D? Above(UIComponent element)
    {
        for (Transform? level = Canvas.ParentInLayer(element.Transform); level != null; level = Canvas.ParentInLayer(level))
        {
            if (level.GameObject.GetComponent<RectMask2D>() is { IsActiveAndEnabled: true } mask)
                return mask;
        }
        return null;
    }

    internal static Rect OnCanvas(RectTransform rect, Rect area, Canvas root)
    {
        // Row vectors apply the left matrix first: local to world, then world to root.
        Matrix4x4 pose = rect.LocalToWorld * root.Transform.WorldToLocal;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        for (int corner = 0; corner < 4; corner++)
        {
            // Bit 0 of the corner picks X and bit 1 picks Y. Taking the bounds of all four keeps a
            // turned rectangle covered: a square of 100 at 45 degrees gives about 141.
            Vector3 point = Vector3.Transform(new Vector3((corner & 1) == 0 ? area.X : area.XMax, (corner & 2) == 0 ? area.Y : area.YMax, 0), pose);
            min = Vector2.Min(min, new Vector2(point.X, point.Y));
            max = Vector2.Max(max, new Vector2(point.X, point.Y));
        }
        return Rect.FromCorners(min, max);
    }

    private static bool IsNear(Rect a, Rect b, float tolerance) =>
        Vector2.DistanceSquared(a.Min, b.Min) <= tolerance * tolerance && Vector2.DistanceSquared(a.Max, b.Max) <= tolerance * tolerance;

    protected override void OnEnable()
    {
        CanvasUpdates.Add(this);
        TellTargets();
    }

    protected override void OnDisable()
    {
        CanvasUpdates.Remove(this);
        TellTargets();
    }

    private void TellTargets()
    {
        var graphics = new List<MaskableGraphic>();
        GameObject.GetComponentsInChildren(graphics, includeInactive: true);
        foreach (MaskableGraphic graphic in graphics)
            graphic.RecalculateClipping();
    }
}
