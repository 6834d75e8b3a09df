using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Particles;

namespace Engine;

/// <summary>
/// Draws a strip along the way that its object has come. Positions are in the world, the oldest first; the strip starts at
/// the object. Switched off, it forgets its way.
/// </summary>
[SingleComponent]
public sealed class TrailRenderer : StripRenderer, IEffect
{
    private readonly List<Point> _points = [];

    /// <summary>
    /// The last point that has aged out, or the place from which the object set off: the tail is on its way from there to the
    /// oldest point, or to the object when that is too slow to have one.
    /// </summary>
    private Point? _tailStart;

    /// <summary>Where the object was when it laid its last point, or was first seen.</summary>
    private Vector3? _anchor;
    private double _lastDrawnAt;
    private bool _wasEmitting;

    /// <summary>Where the object was last seen, and when it came there.</summary>
    private Vector3 _place;
    private double _movedAt = double.NegativeInfinity;

    /// <param name="IsVisible">It was laid while the trail was emitting.</param>
    private record struct Point(Vector3 Position, double LaidAt, bool IsVisible);

    /// <summary>The seconds that a point lasts.</summary>
    [field: Serialized]
    public float Time { get; set; } = 5;

    /// <summary>How far the object moves before it lays the next point.</summary>
    [field: Serialized]
    public float MinVertexDistance { get; set; } = 0.1f;

    /// <summary>Without it the way is still followed, but leaves a gap in the strip.</summary>
    [field: Serialized]
    public bool Emitting { get; set; } = true;

    /// <summary>The object is destroyed when nothing visible has been added to the trail for its time.</summary>
    [field: Serialized]
    public bool AutoDestruct { get; set; }

    public int PositionCount => _points.Count;

    int IEffect.Slot { get; set; } = -1;

    private double Oldest => Engine.Time.Now - float.MaxNumber(Time, 0);

    public Vector3 GetPosition(int index) => RangeChecks.Item(_points, index, "positions").Position;

    public void SetPosition(int index, Vector3 position) =>
        _points[index] = RangeChecks.Item(_points, index, "positions") with { Position = position };

    /// <summary>Writes as many as there is room for. Gives their number.</summary>
    public int GetPositions(Span<Vector3> room, bool onlyVisible = false)
    {
        int count = 0;
        foreach (Point point in _points)
        {
            if (count < room.Length && (point.IsVisible || !onlyVisible))
                room[count++] = point.Position;
        }
        return count;
    }

    public void AddPosition(Vector3 position)
    {
        if (_points.Count == 0)
            _tailStart = null; // the object's own way does not lead there
        Lay(new Point(position, Engine.Time.Now, IsVisible: true));
    }

    public void AddPositions(ReadOnlySpan<Vector3> positions)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(positions.Length, MostPositions);
        foreach (Vector3 position in positions)
            AddPosition(position);
    }

    /// <summary>The trail has these points and no others, all laid now.</summary>
    public void SetPositions(ReadOnlySpan<Vector3> positions)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(positions.Length, MostPositions);
        Clear();
        AddPositions(positions);
    }

    /// <summary>The trail begins anew where the object is at the end of the frame.</summary>
    public void Clear()
    {
        _points.Clear();
        (_tailStart, _anchor, _movedAt) = (null, null, double.NegativeInfinity);
    }

    void IEffect.Advance()
    {
        FollowObject();
        int expired = 0;
        while (expired < _points.Count && _points[expired].LaidAt < Oldest)
            _tailStart = _points[expired++];
        _points.RemoveRange(0, expired);
        if (_points.Count == 0 && _movedAt < Oldest)
            _tailStart = null;
        if (AutoDestruct && _lastDrawnAt < Oldest)
            Destroy(GameObject);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _lastDrawnAt = Engine.Time.Now;
        Effects.Add(this);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Effects.Remove(this);
        Clear();
    }

    private protected override void Trace(StripBuilder strip)
    {
        if (_points.Count == 0 && _tailStart is null)
            return;
        bool isLastVisible = Emitting;
        if (Emitting)
            strip.Add(Transform.Position);
        ReadOnlySpan<Point> points = CollectionsMarshal.AsSpan(_points);
        for (int i = points.Length - 1; i >= 0; i--)
        {
            if (points[i].IsVisible)
                strip.Add(points[i].Position, isReached: isLastVisible);
            isLastVisible = points[i].IsVisible;
        }
        if (isLastVisible && _tailStart is { IsVisible: true } start)
        {
            Point next = points.IsEmpty ? new Point(_place, _movedAt, Emitting) : points[0];
            float share = Numbers.Within((float)((Oldest - start.LaidAt) / (next.LaidAt - start.LaidAt)), 0, 1);
            strip.Add(Vector3.Lerp(start.Position, next.Position, share));
        }
    }

    private void FollowObject()
    {
        Vector3 position = Transform.Position;
        if (!Numbers.IsFinite(position))
            return;
        if (_anchor is null)
            (_anchor, _place, _wasEmitting) = (position, position, Emitting);
        if (Emitting != _wasEmitting)
        {
            if (_place != _anchor)
                LayAt(new Point(_place, _movedAt, _wasEmitting)); // or the way since the last point would change at once, too
            LayAt(new Point(position, Engine.Time.Now, Emitting)); // the new piece, or the gap, begins here
        }
        _wasEmitting = Emitting;
        if (position == _place)
            return;
        var before = new Point(_place, Engine.Time.Now - Engine.Time.DeltaTime, Emitting);
        if (_points.Count == 0)
            _tailStart ??= before;
        (_place, _movedAt) = (position, Engine.Time.Now);
        if (Emitting)
            _lastDrawnAt = _movedAt;

        float distance = Vector3.Distance(_anchor.Value, position);
        if (distance == 0 || distance < MinVertexDistance)
            return;
        if (_points.Count == 0 && _tailStart?.LaidAt < Oldest && Vector3.Distance(before.Position, position) >= MinVertexDistance)
            Lay(before); // or the tail would take the leap for a part of the slow way, and be past most of it at once
        LayAt(new Point(position, Engine.Time.Now, Emitting));
    }

    /// <summary>Lays a point of the object's own way.</summary>
    private void LayAt(Point point)
    {
        if (_points.Count == 0 && _tailStart is { } start && start.LaidAt >= Oldest)
        {
            Lay(start);
            _tailStart = null;
        }
        Lay(point);
        _anchor = point.Position;
    }

    private void Lay(Point point)
    {
        if (_points.Count == MostPositions)
        {
            _points.RemoveRange(0, MostPositions / 16); // many at once, since all others move up
            _tailStart = null;
        }
        _points.Add(point);
        if (point.IsVisible)
            _lastDrawnAt = Engine.Time.Now;
    }
}
