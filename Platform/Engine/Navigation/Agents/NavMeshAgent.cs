using System.Numerics;

namespace Engine.Navigation;

/// <summary>Walks its object over the ground to a destination, around walls and other agents.</summary>
[SingleComponent]
public sealed partial class NavMeshAgent : SceneComponent
{
    /// <summary>Metres a second.</summary>
    [field: Serialized]
    public float Speed { get; set => field = NavMesh.CheckMeasure(value); } = 3.5f;

    [field: Serialized]
    public float Acceleration { get; set => field = NavMesh.CheckMeasure(value); } = 8;

    /// <summary>Degrees a second at which the object turns to where it walks.</summary>
    [field: Serialized]
    public float AngularSpeed { get; set => field = NavMesh.CheckMeasure(value); } = 120;

    [field: Serialized]
    public float StoppingDistance { get; set => field = NavMesh.CheckMeasure(value); }

    /// <summary>It slows down before the end of its path; otherwise it comes at full speed and runs out beyond it.</summary>
    [field: Serialized]
    public bool AutoBraking { get; set; } = true;

    /// <summary>It looks for a new path when the ground, its links or their costs have changed, and where a search ran out of nodes.</summary>
    [field: Serialized]
    public bool AutoRepath { get; set; } = true;

    /// <summary>Otherwise it waits at the start of a link until this is set or it is warped.</summary>
    [field: Serialized]
    public bool AutoTraverseOffMeshLink { get; set; } = true;

    /// <summary>How far the object stands above the ground.</summary>
    [field: Serialized]
    public float BaseOffset { get; set => field = MathF.CopySign(NavMesh.CheckMeasure(MathF.Abs(value)), value); }

    /// <summary>Counts between agents, not at walls.</summary>
    [field: Serialized]
    public float Radius { get; set => field = NavMesh.CheckMeasure(value); } = 0.5f;

    /// <summary>Agents that are further apart in height do not meet.</summary>
    [field: Serialized]
    public float Height { get; set => field = NavMesh.CheckMeasure(value); } = 2;

    [field: Serialized]
    public ObstacleAvoidanceType ObstacleAvoidanceType { get; set; } = ObstacleAvoidanceType.High;

    /// <summary>0 to 99. Of two agents the one with the higher number gives way.</summary>
    [field: Serialized]
    public int AvoidancePriority { get; set => field = Math.Clamp(value, 0, 99); } = 50;

    [field: Serialized]
    public int AreaMask
    {
        get;
        set
        {
            if (field != value)
                _seenVersion = _pathVersion = -1;
            field = value;
        }
    } = NavMesh.AllAreas;

    [field: Serialized]
    public int AgentTypeId
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (HasEnabled)
                Settle(NextPosition);
        }
    }

    /// <summary>Otherwise only <see cref="NextPosition"/> moves, and the object is left to others.</summary>
    [field: Serialized]
    public bool UpdatePosition
    {
        get;
        set
        {
            field = value;
            if (HasEnabled)
                _objectPlace = Transform.Position; // where others have put it meanwhile is no order to go there
        }
    } = true;

    [field: Serialized]
    public bool UpdateRotation { get; set; } = true;

    /// <summary>Turning also sets the object upright; otherwise it keeps its tilt.</summary>
    [field: Serialized]
    public bool UpdateUpAxis { get; set; } = true;

    /// <summary>It comes to a halt and keeps its path.</summary>
    public bool IsStopped { get; set; }

    public bool IsOnNavMesh
    {
        get
        {
            CatchUp();
            return HasGround;
        }
    }

    public bool IsOnOffMeshLink => _landing is not null;

    /// <summary>As it really moved in the last frame. What is set counts from the next one on, until steering has used it up.</summary>
    public Vector3 Velocity
    {
        get => _velocity;
        set => _noticed = _steered = Flat.Of(_velocity = CheckPlace(value));
    }

    /// <summary>What it wants, with the others avoided, before its acceleration has a say.</summary>
    public Vector3 DesiredVelocity => Flat.Lift(_desired);

    /// <summary>Where it is by its own account. A place that is set is reached over the ground, as far as walls allow.</summary>
    public Vector3 NextPosition
    {
        get
        {
            CatchUp();
            return HasEnabled ? _spot.Position + Vector3.UnitY * BaseOffset : Transform.Position;
        }
        set => Move(value - NextPosition);
    }

    private bool HasGround => _spot.Polygon is { IsGone: false };

    private NavMeshQueryFilter Filter => new(AreaMask, AgentTypeId);

    /// <summary>Puts it on the ground near a place for its object or its feet, without a path. False, with nothing changed, when there is none.</summary>
    public bool Warp(Vector3 position)
    {
        Spot spot = FindGround(position);
        if (!HasEnabled || spot.Polygon is null)
            return false;
        NoteLed(Vector3.Distance(spot.Position, _spot.Position));
        (_spot, _landing, Velocity) = (spot, null, default);
        ResetPath();
        PutObject();
        return true;
    }

    /// <summary>Moves it over the ground at once, as far as walls allow. It keeps its path.</summary>
    public void Move(Vector3 offset)
    {
        CheckPlace(offset);
        if (!IsOnNavMesh || IsOnOffMeshLink)
            return;
        if (HasArrived)
            ResetPath(); // or it would walk back
        _led += offset.Length();
        Slide(Flat.Of(offset));
        if (UpdatePosition)
            PutObject();
    }

    /// <summary>Takes in what has happened to its object and to the ground. Before each frame's searches, and when it is asked.</summary>
    internal void CatchUp()
    {
        if (!HasEnabled)
            return;
        FollowObject();
        FollowWorld();
    }

    protected override void OnEnable()
    {
        Crowd.Add(this);
        _spot = new Spot(null, (_objectPlace = Transform.Position) - Vector3.UnitY * BaseOffset);
        Settle(_objectPlace);
    }

    protected override void OnDisable()
    {
        Crowd.Remove(this);
        (_spot, _landing, Velocity) = (default, null, default);
        ResetPath();
    }

    private static Vector3 CheckPlace(Vector3 value) =>
        Flat.IsInReach(value) ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "An agent cannot go that far.");
}
