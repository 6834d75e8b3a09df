using System.Numerics;

namespace Engine.Navigation;

public sealed partial class NavMeshAgent
{
    /// <summary>In metres. Who aims at the very corner of a wall gets caught on it.</summary>
    internal const float Margin = 0.05f;

    /// <summary>In metres: an object that somebody moves by less keeps its path.</summary>
    private const float Nudge = 1;

    /// <summary>Seconds between two looks for a short cut.</summary>
    private const float LookAgain = 0.3f;

    /// <summary>In metres a second: slower than this it stands, and does not turn.</summary>
    private const float Creeping = 0.1f;

    /// <summary>Seconds over which its drift is averaged.</summary>
    private const float DriftTime = 0.3f;

    /// <summary>Seconds in which the others notice that it goes at full speed, or no longer does.</summary>
    private const float Reaction = 0.05f;

    private static readonly List<Polygon> Passed = [];

    private readonly Detour _detour = new();
    private Spot _spot;

    /// <summary>The far end of the link that it is on.</summary>
    private Spot? _landing;

    /// <summary>Where its object was left: one that stands elsewhere was moved by somebody.</summary>
    private Vector3 _objectPlace;
    private Vector3 _velocity;
    private Vector2 _steered;
    private Vector2 _desired;

    /// <summary>
    /// How the others see it move. Two who both turned aside at once, for what the other did in the last step, would go to and
    /// fro for ever.
    /// </summary>
    private Vector2 _noticed;

    /// <summary>What it has steered of late, on average.</summary>
    private Vector2 _drift;
    private float _untilLook;

    /// <summary>The metres by which somebody has moved it since the last step.</summary>
    private float _led;

    /// <summary>Its place in the crowd's list.</summary>
    internal int Index { get; set; }

    /// <summary>The first half of a step: where it would go if it were alone.</summary>
    internal Walker Plan(float seconds)
    {
        var walker = new Walker
        {
            Radius = Radius,
            Top = _spot.Position.Y + Height,
            Bottom = _spot.Position.Y,
            Priority = AvoidancePriority,
            Velocity = _noticed,
            Led = _led,
            Place = Flat.Of(_spot.Position),
            End = _corridor.IsEmpty || IsStopped ? _spot.Position : _corridor.End,
            Speed = Speed,
            StoppingDistance = StoppingDistance,
            LooksAt = HasGround && !IsOnOffMeshLink ? 2 * Math.Clamp((int)ObstacleAvoidanceType, 0, 4) : 0,
        };
        _led = 0;
        if (HasPath && !IsStopped && !IsOnOffMeshLink)
            walker.Desired = Steer(seconds, out walker.Corner, out walker.Ahead);
        walker.Rests = !HasPath || IsStopped;
        walker.Pace = PaceOf(walker);
        if (walker.Desired == default)
            _detour.Drop();
        return walker;
    }

    /// <summary>The velocity that it desires, turned towards the way round those who stand in its path; false without such a way.</summary>
    internal bool TryGoRound(in Bystanders bystanders, float seconds, ref Vector2 desired)
    {
        if (!_detour.TrySteer(bystanders, _corridor, _spot, Filter, seconds, out Vector2 aim))
            return false;
        desired = Vector2.Normalize(aim - Flat.Of(_spot.Position)) * desired.Length();
        return true;
    }

    /// <summary>The second half, once the crowd has had its say.</summary>
    internal void Walk(in Walker walker, float seconds)
    {
        if (!HasGround)
            return;
        Vector3 before = _spot.Position;
        if (_landing is { } landing)
        {
            Cross(landing, seconds);
        }
        else
        {
            _desired = walker.Desired;
            _steered += Flat.Limit(_desired - _steered, Acceleration * seconds);
            Vector2 way = _steered * seconds + walker.Push;
            if (way != default)
                Slide(way);
            if (!_corridor.IsEmpty && !IsStopped)
                WatchEnd(walker, seconds);
        }
        float speed = MathF.Max(Speed, _noticed.Length()); // one whose speed is set to nothing must not seem to walk on
        Vector2 news = _steered - _noticed, taken = HasPath && !IsOnOffMeshLink ? Flat.Limit(news, speed * seconds / Reaction) : news;
        _noticed = taken == news ? _steered : _noticed + taken;
        _drift = Vector2.Lerp(_drift, _steered, MathF.Min(seconds / DriftTime, 1));
        _velocity = (_spot.Position - before) / seconds;
        if (UpdatePosition && _spot.Position + Vector3.UnitY * BaseOffset != _objectPlace)
            PutObject();
        if (UpdateRotation && _steered.LengthSquared() > Creeping * Creeping)
            TurnObject(seconds);
    }

    /// <summary>One who is held up counts with his full speed, one who only steps to and fro after an end that trembles with next to none.</summary>
    private float PaceOf(in Walker walker)
    {
        if (walker.Desired == default && _steered.LengthSquared() < Creeping * Creeping)
            return 0;
        bool isAtEnd = !walker.Rests && Vector3.Distance(_spot.Position, _corridor.End) < StoppingDistance + PushedAway;
        return isAtEnd ? _drift.Length() : Speed;
    }

    private Vector2 Steer(float seconds, out PathCorner corner, out float ahead)
    {
        corner = _corridor.After(Here, Margin);
        if ((_untilLook -= seconds) <= 0 && !_corridor.IsEnd(corner) && !_corridor.IsLink(corner))
        {
            _untilLook = LookAgain;
            LookForShortCut(Beyond(corner));
            corner = _corridor.After(Here, Margin);
        }
        Vector2 way = Flat.Of(corner.Position - _spot.Position);
        ahead = way.Length();
        if (_corridor.IsLink(corner) && ahead <= MathF.Max(Radius, Speed * seconds))
        {
            PathCorner landing = _corridor.After(corner);
            _landing = new Spot(_corridor.Polygons[landing.Index], landing.Position);
            _corridor.Polygons.RemoveRange(0, landing.Index);
            return default;
        }

        // The way beyond the corner counts only when the end can be near enough to matter.
        float speed = Speed, left = float.MaxValue;
        if (!(Vector3.Distance(_spot.Position, _corridor.End) > StoppingDistance + MathF.Max(BrakingWay, speed * seconds) + Arrived))
            left = ahead + _corridor.LengthFrom(corner) - StoppingDistance;
        if (left <= MathF.Max(Arrived, AutoBraking ? 0 : speed * seconds))
        {
            TryArrive(Arrival.AtEnd);
            if (AutoBraking)
                _steered = Flat.Limit(_steered, 0.1f * speed);
            return default;
        }
        if (AutoBraking && left < float.MaxValue)
            speed = MathF.Min(speed, MathF.Sqrt(MathF.Pow(Acceleration * seconds / 2, 2) + 2 * Acceleration * left) - Acceleration * seconds / 2);
        return ahead > 0 ? way * (MathF.Min(speed, left / seconds) / ahead) : default;
    }

    /// <summary>With the margin a path turns several times round one point: the first corner that is another.</summary>
    private PathCorner Beyond(PathCorner corner)
    {
        PathCorner next = _corridor.After(corner, Margin);
        while (!_corridor.IsEnd(next) && !_corridor.IsLink(next) && Vector3.Distance(next.Position, corner.Position) < 3 * Margin)
            next = _corridor.After(next, Margin);
        return next;
    }

    /// <summary>Others push it out of its corridor, which then bends around nothing. A short cut keeps to the cheapest of the corridor's areas.</summary>
    private void LookForShortCut(PathCorner behind)
    {
        int areas = 0;
        float cheapest = float.MaxValue;
        for (int i = 0; i < behind.Index; i++)
        {
            int area = _corridor.Polygons[i].Area;
            if (NavMesh.AreaCosts[area] < cheapest)
                (cheapest, areas) = (NavMesh.AreaCosts[area], 0);
            if (NavMesh.AreaCosts[area] == cheapest)
                areas |= 1 << area;
        }
        Spot probe = _spot;
        Passed.Clear();
        Passed.Add(probe.Polygon!);
        if (SurfaceWalk.Go(ref probe, Flat.Of(behind.Position), new NavMeshQueryFilter(areas & AreaMask), Passed) is null)
            _corridor.TakeShortCut(Passed);
    }

    private void Cross(Spot landing, float seconds)
    {
        _steered = _desired = default;
        if (!AutoTraverseOffMeshLink || IsStopped)
            return;
        Vector3 way = landing.Position - _spot.Position;
        float length = way.Length();
        if (length <= Speed * seconds)
            (_spot, _landing) = (landing, null);
        else
            _spot = _spot with { Position = _spot.Position + way * (Speed * seconds / length) };
        _steered = _desired = length > 0 ? Flat.Of(way) * (Speed / length) : default;
    }

    private void Slide(Vector2 way)
    {
        Passed.Clear();
        Passed.Add(_spot.Polygon!);
        SurfaceWalk.Slide(ref _spot, Flat.Of(_spot.Position) + way, Filter, Passed);
        if (Passed.Count > 1 && !_corridor.IsEmpty)
            _corridor.MoveStart(Passed);
    }

    private Spot MapFeet(Vector3 place) => NavWorld.Map(place, new Vector3(2 * Radius + 1, Height + 1, 2 * Radius + 1), Filter);

    /// <summary>A place is meant for its object, unless it plainly fits its feet better.</summary>
    private Spot FindGround(Vector3 place)
    {
        const float plainly = 0.1f;
        Vector3 feet = place - Vector3.UnitY * BaseOffset;
        Spot below = MapFeet(feet), there = BaseOffset == 0 ? default : MapFeet(place);
        bool fitsFeet = there.Polygon is not null
            && (below.Polygon is null || Vector3.Distance(there.Position, place) + plainly < Vector3.Distance(below.Position, feet));
        return fitsFeet ? there : below;
    }

    /// <summary>Finds the ground anew, and from there the way to where it was going.</summary>
    private void Settle(Vector3 objectPlace)
    {
        bool wasGoing = HasPath || PathPending;
        Spot spot = FindGround(objectPlace);
        (_spot, _landing) = (spot.Polygon is null ? new Spot(null, objectPlace - Vector3.UnitY * BaseOffset) : spot, null);
        ResetPath();
        if (spot.Polygon is null)
            Velocity = default;
        else if (wasGoing)
            AskForPath();
    }

    private void FollowObject()
    {
        if (!UpdatePosition || Transform.Position is var place && place.Equals(_objectPlace))
            return;
        bool isNudge = NoteLed(Vector3.Distance(place, _objectPlace));
        _objectPlace = place;
        if (!isNudge || !TryKeepPath(place))
            Settle(place);
    }

    /// <summary>False for a way so long that it was put there, and did not go.</summary>
    private bool NoteLed(float distance)
    {
        bool isNudge = distance < Nudge;
        _led += isNudge ? distance : 0;
        return isNudge;
    }

    /// <summary>Who is moved a little in every frame, by a script or with a parent, would else wait for searches for ever.</summary>
    private bool TryKeepPath(Vector3 objectPlace)
    {
        if (!HasPath || !HasGround)
            return false;
        if (IsOnOffMeshLink)
        {
            _spot = _spot with { Position = objectPlace - Vector3.UnitY * BaseOffset };
            return true;
        }
        if (MapFeet(objectPlace - Vector3.UnitY * BaseOffset) is not { Polygon: not null } ground)
            return false;
        Slide(Flat.Of(ground.Position - _spot.Position));
        return Vector3.Distance(_spot.Position, ground.Position) < Arrived;
    }

    private void PutObject()
    {
        Transform.Position = _spot.Position + Vector3.UnitY * BaseOffset;
        _objectPlace = Transform.Position;
    }

    private void TurnObject(float seconds)
    {
        Quaternion rotation = Transform.Rotation;
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, rotation);
        float facing = MathF.Atan2(forward.X, forward.Z), most = float.DegreesToRadians(AngularSpeed) * seconds;
        float turn = Math.Clamp(MathF.IEEERemainder(MathF.Atan2(_steered.X, _steered.Y) - facing, MathF.Tau), -most, most);
        if (MathF.Abs(turn) > 1e-4f)
            Transform.Rotation = UpdateUpAxis ? Quaternion.CreateFromAxisAngle(Vector3.UnitY, facing + turn) : Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn) * rotation;
    }
}
