/*
 * Finds the control that a direction key or tab leads to. OnMove asks FindNeighbour, which returns
 * the neighbour set by hand in explicit mode and otherwise lets FindSelectable score the enabled
 * controls; PassSelection then hands the result to the event system. The search runs in world
 * space, from the edge point of this control to the centres of the others. FindInTabOrder only
 * returns a control and moves nothing itself.
 */
using System.Numerics;

namespace Engine.UI;

public partial class Selectable
{
    public virtual void OnMove(AxisEventData data)
    {
        Selectable? next = data.MoveDirection switch
        {
            MoveDirection.Left => FindNeighbour(-Vector3.UnitX, NavigationMode.Horizontal, _navigation.Left),
            MoveDirection.Right => FindNeighbour(Vector3.UnitX, NavigationMode.Horizontal, _navigation.Right),
            MoveDirection.Up => FindNeighbour(Vector3.UnitY, NavigationMode.Vertical, _navigation.Up),
            MoveDirection.Down => FindNeighbour(-Vector3.UnitY, NavigationMode.Vertical, _navigation.Down),
            _ => null,
        };
        PassSelection(next, data);
    }

    /// <summary>
    /// The control that lies nearest in a direction of the world; one that is straight ahead may be farther away. With
    /// wrap-around the farthest one behind when there is none.
    /// </summary>
    public Selectable? FindSelectable(Vector3 direction)
    {
        direction = Vector3.Normalize(direction);
        Vector3 edge = EdgePoint(direction);
        // Wrapping needs a mode of exactly one axis; in any other mode nothing ahead means no
        // result.
        bool wraps = _navigation.WrapAround && _navigation.Mode is NavigationMode.Horizontal or NavigationMode.Vertical;
        Selectable? best = null, farthest = null;
        float bestScore = 0, farthestScore = 0;
        foreach (Selectable other in EnabledOnes)
        {
            if (ReferenceEquals(other, this) || !other.IsNavigable)
                continue;
            Vector3 way = other.Center - edge;
            float ahead = Vector3.Dot(direction, way), distance = way.LengthSquared();
            // The score is the cosine of the angle divided by the distance: 10 straight ahead
            // gives 10 / 100 = 0.1, and 5 ahead with 5 aside gives 5 / 50 = 0.1 as well. On a tie
            // the one enabled first stays.
            if (ahead > 0 && ahead / distance > bestScore)
                (best, bestScore) = (other, ahead / distance);
            else if (wraps && ahead < 0 && -ahead * distance > farthestScore)
                (farthest, farthestScore) = (other, -ahead * distance);
        }
        return best.Alive() ?? farthest;
    }

    /// <summary>Whether keys can bring the selection here.</summary>
    internal bool IsNavigable => TakesInput && _navigation.Mode != NavigationMode.None;

    private protected static void PassSelection(Selectable? next, BaseEventData data)
    {
        if (next != null && next.IsActiveAndEnabled && data.EventSystem is { } system)
            system.Select(next.GameObject, data);
    }

    private protected Selectable? FindInTabOrder(bool backwards) => _navigation.Mode switch
    {
        NavigationMode.None => null,
        NavigationMode.Explicit => backwards ? _navigation.Up.Alive() ?? _navigation.Left : _navigation.Down.Alive() ?? _navigation.Right,
        _ => TabOrder.Next(this, backwards ? -1 : 1, _navigation.WrapAround),
    };

    private Vector3 Center => RectTransform is { } rect ? rect.TransformPoint(new Vector3(rect.Rect.Center, 0)) : Transform.Position;

    private Selectable? FindNeighbour(Vector3 localDirection, NavigationMode axis, Selectable? chosen)
    {
        // A neighbour set by hand counts even when it is null: nothing is searched then, and the
        // selection stays.
        if (_navigation.Mode == NavigationMode.Explicit)
            return chosen;
        return (_navigation.Mode & axis) != 0 ? FindSelectable(Vector3.Transform(localDirection, Transform.Rotation)) : null;
    }

    /// <summary>Where a ray from the middle leaves the rectangle, in the world.</summary>
    private Vector3 EdgePoint(Vector3 direction)
    {
        if (RectTransform is not { } rect)
            return Transform.Position;
        Vector3 local = Vector3.Transform(direction, Quaternion.Inverse(rect.Rotation));
        float longest = Math.Max(MathF.Abs(local.X), MathF.Abs(local.Y));
        // The larger component becomes 1 or -1, which lands on an edge: (0.6, 0.8) gives (0.75,
        // 1), so at a size of 200 by 100 the point is 75 right of the middle and 50 above. A
        // direction straight out of the plane gives the middle.
        Vector2 step = longest > 0 ? new Vector2(local.X, local.Y) / longest : Vector2.Zero;
        return rect.TransformPoint(new Vector3(rect.Rect.Center + rect.Rect.Size / 2 * step, 0));
    }
}
