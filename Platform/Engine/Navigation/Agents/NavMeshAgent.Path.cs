using System.Numerics;

namespace Engine.Navigation;

public sealed partial class NavMeshAgent
{
    /// <summary>A destination beside the ground means the nearest point of it within this box.</summary>
    private static readonly Vector3 DestinationReach = new(32);

    private readonly Corridor _corridor = new();
    private Vector3 _destination;
    private NavMeshPathStatus _status;

    /// <summary>The version of the world in which the path was found, and the last one that the agent has looked at.</summary>
    private int _pathVersion;
    private int _seenVersion;

    /// <summary>Its path is partial for want of nodes; and how far from the destination it last searched on for that reason.</summary>
    private bool _ranOutOfNodes;
    private float _searchedOnAt = float.MaxValue;

    /// <summary>On the ground; without a path the agent's own place.</summary>
    public Vector3 Destination
    {
        get => PathPending || !_corridor.IsEmpty ? _destination : NextPosition;
        set => SetDestination(value);
    }

    /// <summary>From a new destination until its path is there, in a later frame. An earlier path is followed meanwhile.</summary>
    public bool PathPending { get; private set; }

    public bool HasPath => !_corridor.IsEmpty && !HasArrived;

    /// <summary>The ground or the areas that it may use have changed since its path was found.</summary>
    public bool IsPathStale => HasPath && _pathVersion != NavWorld.Version;

    public NavMeshPathStatus PathStatus => IsOnNavMesh ? _status : NavMeshPathStatus.Invalid;

    public Vector3 PathEndPosition => _corridor.IsEmpty ? NextPosition : _corridor.End;

    /// <summary>The next corner of its path.</summary>
    public Vector3 SteeringTarget => _landing?.Position ?? (HasPath ? _corridor.After(Here).Position : NextPosition);

    /// <summary>Along the path; endless while it has none and one is pending.</summary>
    public float RemainingDistance => PathPending && !HasPath ? float.PositiveInfinity
        : _corridor.IsEmpty ? 0
        : Vector3.Distance(_spot.Position, Here.Position) + _corridor.LengthFrom(Here);

    /// <summary>A copy of what is left of its path.</summary>
    public NavMeshPath Path
    {
        get
        {
            var path = new NavMeshPath();
            if (HasPath)
                path.Set(Here.Position, _corridor.Polygons, _corridor.End, _status);
            return path;
        }
        set => SetPath(value);
    }

    /// <summary>Where the corridor begins: on a link, at its far end.</summary>
    private PathCorner Here => new((_landing ?? _spot).Position, 0);

    /// <summary>False, with nothing changed, when the agent or the target is too far from any ground.</summary>
    public bool SetDestination(Vector3 target)
    {
        if (!IsOnNavMesh || NavWorld.Map(target, DestinationReach, Filter) is not { Polygon: not null } goal)
            return false;
        if (HasArrived && Vector3.Distance(goal.Position, _destination) > SameEnd)
            ResetPath();
        if (Vector3.Distance(goal.Position, _destination) > PushedAway)
            _searchedOnAt = float.MaxValue;
        _destination = goal.Position;
        AskForPath();
        return true;
    }

    /// <summary>False, and without a path from then on, when the path is none or does not come by where the agent is.</summary>
    public bool SetPath(NavMeshPath path)
    {
        CatchUp();
        ResetPath();
        List<Polygon> polygons = path.Corridor.Polygons;
        if (!HasGround || polygons.Count == 0 || polygons[0].IsGone)
            return false;

        Spot here = _landing ?? _spot, start = new(polygons[0], path.Corners[0]);
        Passed.Clear();
        Passed.Add(polygons.Contains(here.Polygon!) ? here.Polygon! : polygons[0]);
        if (Passed[0] != here.Polygon)
            SurfaceWalk.Go(ref start, Flat.Of(here.Position), Filter, Passed);
        if (Passed[^1] != here.Polygon)
            return false;
        _corridor.Set(polygons, _destination = path.Corridor.End);
        _corridor.MoveStart(Passed);
        (_status, _pathVersion) = (_corridor.CutAtBreak(Filter) ? NavMeshPathStatus.Partial : path.Status, NavWorld.Version);
        SetOff();
        return true;
    }

    public void ResetPath()
    {
        _corridor.Polygons.Clear();
        _detour.Drop();
        (_ranOutOfNodes, _searchedOnAt) = (false, float.MaxValue);
        (PathPending, _arrival, _status) = (false, Arrival.UnderWay, NavMeshPathStatus.Complete);
    }

    /// <summary>Answers how many polygons the search has visited.</summary>
    internal int FindPath()
    {
        PathPending = false;
        Spot start = _landing ?? _spot, goal = NavWorld.Map(_destination, DestinationReach, Filter);
        if (start.Polygon is not { IsGone: false } || goal.Polygon is null)
        {
            ResetPath();
            _status = NavMeshPathStatus.Invalid;
            return 0;
        }
        PathSearch search = PathSearch.Borrow();
        (_status, _pathVersion) = (NavMesh.Search(search, start, goal, Filter, out int iterations), NavWorld.Version);
        _ranOutOfNodes = (search.Status & PathQueryStatus.OutOfNodes) != 0;
        Vector3? formerEnd = _corridor.IsEmpty ? null : _corridor.End;
        _corridor.Set(search.Path, goal.Position);
        search.GiveBack();
        if (formerEnd is { } former)
            CarryOn(former);
        else
            SetOff();
        return iterations;
    }

    private void AskForPath()
    {
        if (!PathPending)
            Crowd.QueueSearch(this);
        PathPending = true;
    }

    /// <summary>From the end of a path that the search could not finish, as long as each such end is nearer to the destination.</summary>
    private void SearchOnward()
    {
        float left = Vector3.Distance(_spot.Position, _destination);
        if (!AutoRepath || !_ranOutOfNodes || left > _searchedOnAt - Arrived)
            return;
        _searchedOnAt = left;
        AskForPath();
    }

    /// <summary>The ground under it or on its way may be another now.</summary>
    private void FollowWorld()
    {
        if (_seenVersion == NavWorld.Version)
            return;
        _seenVersion = NavWorld.Version;
        if (!HasGround || _landing?.Polygon is { IsGone: true })
        {
            Settle(_spot.Position + Vector3.UnitY * BaseOffset);
            return;
        }
        if (_corridor.CutAtBreak(Filter))
            _status = NavMeshPathStatus.Partial;
        if (AutoRepath && !_corridor.IsEmpty && (!HasArrived || _status == NavMeshPathStatus.Partial))
            AskForPath();
    }
}
