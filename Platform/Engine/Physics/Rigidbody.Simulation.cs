using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

public sealed partial class Rigidbody
{
    /// <summary>
    /// The share of the sleep threshold below which a body hardly moves. On a slope of a fifth of a degree it would have more
    /// after half a second.
    /// </summary>
    private const float CalmShare = 0.0025f;

    /// <summary>How strongly a body is braked that swings to and fro, for each second.</summary>
    private const float Braking = 10;

    /// <summary>So many seconds after a push nothing is braked: at low frame rates a script does not push in each step.</summary>
    private const float Pushed = 0.15f;

    /// <summary>
    /// A body that has been slow for so many seconds goes nowhere, though it may roll along. So does one that trembles: that
    /// began anew to gain speed in steps of so many seconds altogether.
    /// </summary>
    private const float LongSlow = 12;
    private const float Trembling = 0.3f;

    /// <summary>By rounding alone, the energy of what rolls along grows by less than this factor in a step.</summary>
    private const float LeastGain = 1.01f;

    private readonly List<Collider> _parts = [];
    private PhysicsWorld? _world;
    private bool _toldOfNoNumber;

    // The pose that the simulation knows, and what the transform read when it was last the same.
    private Vector3 _position;
    private Quaternion _rotation = Quaternion.Identity;
    private Matrix3 _axes = Matrix3.Identity;
    private Vector3 _transformPosition;
    private Quaternion _transformRotation;

    private bool _massStale = true;
    private bool _isAsleep;

    /// <summary>
    /// For how many seconds the body has been slow enough to sleep, and for how many it has hardly moved. The first is less
    /// than 0 from when something wakes or pushes the body until a step has moved it.
    /// </summary>
    private float _restingTime;
    private float _calmTime;

    /// <summary>For each kilogram, after the last step.</summary>
    private float _energy;
    private bool _gainsEnergy;

    /// <summary>The length of all steps in which the body, slow all the time, began to gain energy after it had lost some.</summary>
    private float _swingingTime;

    /// <summary>Its place in the world's list.</summary>
    internal int Index { get; set; }

    /// <summary>Its number in the contact solver during a step; 0 when it does not move.</summary>
    internal int SolverIndex { get; private set; }

    /// <summary>How many bodies stand above this one's object: their moves carry it along.</summary>
    internal int Depth { get; private set; }

    /// <summary>Before the running step solved contacts.</summary>
    internal Vector3 VelocityBefore { get; private set; }

    internal Vector3 AccelerationBefore { get; private set; }

    internal List<Collider> Parts => _parts;

    internal Vector3 SimulatedPosition => _position;

    internal ref readonly Matrix3 SimulatedAxes => ref _axes;

    /// <summary>The centre of mass; of a kinematic body the place about which it turns.</summary>
    internal Vector3 SimulatedCenter
    {
        get
        {
            if (_isKinematic)
                return _position;
            RefreshMass();
            return _position + _axes.Times(_centerOfMass);
        }
    }

    internal bool IsDynamic => !_isKinematic;

    /// <summary>Whether the simulation moves it in this step.</summary>
    internal bool IsActive => _isKinematic ? _velocity != default || _angularVelocity != default : !_isAsleep;

    /// <summary>For how many seconds the body has been at rest, as far as it alone can tell; less than 0 when it has been pushed.</summary>
    internal float RestingTime =>
        _restingTime * GravityShare > LongSlow || _swingingTime > Trembling ? _restingTime : MathF.Min(_restingTime, _calmTime);

    /// <summary>Where gravity is low, all that falls or rolls sets out more slowly.</summary>
    private static float GravityShare => MathF.Max(Physics.Gravity.Length() / 9.81f, 0.1f);

    /// <summary>Whether something that is moved by hand meets the body within the running step, or drives it ahead.</summary>
    internal bool IsStruck { get; private set; }

    /// <summary>Whether the body touches triangles that are moved by hand, and so may run into another side of them within the step.</summary>
    internal bool TouchesMovedMesh { get; set; }

    protected override void OnEnable()
    {
        Transform.Watchers++;
        _world = PhysicsWorld.Default;
        _world.Add(this);
        ReadPose();
        Depth = CountAbove(Transform);
        var colliders = new List<Collider>();
        GameObject.GetComponentsInChildren(colliders, includeInactive: true);
        foreach (Collider collider in colliders)
            Rejoin(collider);
        WakeUp();
    }

    protected override void OnDisable()
    {
        GameObjectOrNull!.Transform.Watchers--;
        _world!.Remove(this);
        _world = null;
        ForgetMoves(position: true, rotation: true);
        if (_isKinematic)
            (_velocity, _angularVelocity) = (default, default); // they were those of its last move
        using var parts = Snapshot<Collider>.Of(_parts);
        foreach (Collider part in parts.Items)
            Rejoin(part);
    }

    protected override void OnTransformParentChanged() => Depth = CountAbove(Transform);

    /// <summary>How many bodies carry a transform along when they move.</summary>
    internal static int CountAbove(Transform transform)
    {
        int count = 0;
        for (Transform? level = transform.Parent; level != null; level = level.Parent)
        {
            if (level.GameObject.GetComponent<Rigidbody>() != null)
                count++;
        }
        return count;
    }

    private static void Rejoin(Collider collider)
    {
        if (!collider.HasEnabled)
            return;
        collider.FindBody();
        collider.Place();
    }

    internal void WakeUpIfAsleep()
    {
        if (_isAsleep)
            WakeUp();
    }

    /// <summary>What the body lay on may have gone. It has to rest a while longer, or it would fall asleep in the air.</summary>
    internal void DoubtRest()
    {
        if (_isAsleep)
            WakeUp();
        else
            _restingTime = MathF.Min(_restingTime, PhysicsWorld.TimeToSleep * 0.8f);
    }

    /// <summary>
    /// Something that the body touches, directly or through others, was pushed and may take it along, however slowly. Whether
    /// it swings is not forgotten, or what is pushed now and then would swing for ever.
    /// </summary>
    internal void GoAlong()
    {
        _restingTime = MathF.Min(_restingTime, float.Epsilon);
        _swingingTime = MathF.Min(_swingingTime, float.Epsilon);
    }

    internal void TakeStrike()
    {
        IsStruck = true;
        WakeUp();
    }

    internal void AddPart(Collider collider)
    {
        _parts.Add(collider);
        OnPartChanged();
        _world?.NotePartsChanged(this);
    }

    internal void RemovePart(Collider collider)
    {
        _parts.Remove(collider);
        OnPartChanged();
    }

    internal void OnPartChanged()
    {
        _massStale = true;
        WakeUp();
    }

    /// <summary>The transform was changed. Only a change that did not come from the simulation moves the body.</summary>
    internal void OnTransformMoved()
    {
        Transform transform = Transform;
        if (transform.Position == _transformPosition && transform.Rotation == _transformRotation)
            return;
        ReadPose();
        if (!_isKinematic)
            WakeUp();
        foreach (Collider part in _parts)
            part.Place();
    }

    /// <summary>Starts a step: bodies that were told to go somewhere set out or are put there.</summary>
    internal void Prepare(float step, int stepsLeft)
    {
        SolverIndex = 0;
        Pace = 1;
        Jumps = false;
        IsStruck = false;
        TouchesMovedMesh = false;
        Ride = default;
        if (HasTarget)
            ForgetOverruledMoves();
        if (_isKinematic)
        {
            SetOut(step, stepsLeft);
        }
        else if (HasTarget)
        {
            TakeTarget();
            MoveParts();
        }
        VelocityBefore = _velocity;
        AccelerationBefore = default;
    }

    /// <summary>Gives the solver what pushes the body and how hard it is to move.</summary>
    internal void Join(ContactSolver solver, Vector3 gravity, float step)
    {
        var drive = new BodyDrive
        {
            CenterOfMass = _position,
            MaximumSpeed = float.MaxValue,
            MaximumAngularSpeed = float.MaxValue,
            MaximumPush = float.MaxValue,
            Turn = _isKinematic ? _angularVelocity * step : default,
            Acceleration = _isKinematic ? _acceleration : default,
        };
        if (!_isKinematic)
        {
            RefreshMass();
            Vector3 free = FreeAxes(BodyConstraints.FreezePositionX);
            drive.CenterOfMass = _position + _axes.Times(_centerOfMass);
            drive.Mass = _mass;
            drive.InverseMass = free / _mass;
            drive.InverseInertia = InverseInertia();
            drive.Acceleration = ((_useGravity ? gravity : default) + _force / _mass) * free;
            drive.AngularAcceleration = drive.InverseInertia.Times(_torque);
            drive.Drag = MathF.Max(Drag, 0);
            drive.AngularDrag = MathF.Max(AngularDrag, 0);
            drive.MaximumSpeed = MaxLinearVelocity;
            drive.MaximumAngularSpeed = MaxAngularVelocity;
            drive.MaximumPush = MaxDepenetrationVelocity;
            _velocity = (_velocity + _impulse / _mass) * free;
            _angularVelocity = (_angularVelocity + drive.InverseInertia.Times(_angularImpulse)) * FreeAxes(BodyConstraints.FreezeRotationX);
            if (!IsFinite(_velocity + drive.Acceleration) || !IsFinite(_angularVelocity + drive.AngularAcceleration))
            {
                if (!_toldOfNoNumber) // what pushes it may do so in every step
                    Log.Error($"The body {Name} was pushed by a force or speed that is no number. It stops.", this);
                _toldOfNoNumber = true;
                _velocity = _angularVelocity = drive.Acceleration = drive.AngularAcceleration = default;
            }
            VelocityBefore = _velocity;
            AccelerationBefore = drive.Acceleration;
            ForgetForces();
        }
        Vector3 velocity = _isKinematic ? _velocityBefore - _acceleration * (step * ContactSolver.Lead) : _velocity;
        SolverIndex = solver.AddBody(new BodyState { Velocity = velocity, AngularVelocity = _angularVelocity }, drive);
    }

    /// <summary>Takes over what the step has made of the body.</summary>
    internal void End(in BodyState state, float step)
    {
        if (_isKinematic)
        {
            ApproachTarget();
            return;
        }
        _velocity = state.Velocity;
        _angularVelocity = state.AngularVelocity;
        (Vector3 moved, Vector3 turned) = (state.Moved, state.Turned);
        if (Ride.ExtraSeconds != 0)
        {
            _velocity = Ride.CatchUp(_velocity, (_velocity - VelocityBefore) / step);
            // No contact has seen this part of the way. At the body's own speed it could lead through a wall.
            Vector3 turning = Ride.AngularVelocities.ClosestPoint(_angularVelocity);
            Vector3 change = (Vector3.Cross(turning, Ride.TurningVelocity) + Ride.Acceleration) * Ride.ExtraSeconds;
            moved += (Ride.Velocities.ClosestPoint(_velocity) + change / 2) * Ride.ExtraSeconds;
            turned += turning * Ride.ExtraSeconds;
            _velocity += change;
        }
        Vector3 center = _position + _axes.Times(_centerOfMass) + moved;
        _rotation = Engine.Rotation.Normalize(FromRotationVector(turned) * _rotation);
        _axes = Matrix3.FromRotation(_rotation);
        _position = center - _axes.Times(_centerOfMass);

        ComeToRest(step);
    }

    /// <summary>
    /// Only what would stay where it is may fall asleep. Being slow is not enough: so is a ball that turns round on its way
    /// uphill, and a domino that leans just beyond its balance. But from then on these only gain speed, until they are fast.
    /// What gains some and loses it again, slow all the time, swings about the place where it belongs: it is braked, and
    /// comes to rest there. So a body rests once it has hardly moved for a while.
    /// </summary>
    private void ComeToRest(float step)
    {
        Vector3 turning = _axes.TransposedTimes(_angularVelocity);
        if (!_inertiaTensorRotation.IsIdentity)
            turning = Vector3.Transform(turning, Quaternion.Conjugate(_inertiaTensorRotation));
        float energy = 0.5f * (_velocity.LengthSquared() + Vector3.Dot(turning * turning, _inertiaTensor) / _mass);
        if (_restingTime <= 0)
            (_swingingTime, _gainsEnergy) = (0, true); // it was fast or has been pushed
        _restingTime = energy < SleepThreshold ? MathF.Max(_restingTime, 0) + step : 0;
        _calmTime = energy < SleepThreshold * CalmShare * GravityShare * GravityShare ? _calmTime + step : 0;
        if (energy > _energy * LeastGain)
        {
            _swingingTime += _gainsEnergy ? 0 : step;
            _gainsEnergy = true;
        }
        else if (energy < _energy)
        {
            _gainsEnergy = false;
            if (_restingTime > Pushed && _swingingTime > 0)
            {
                float kept = 1 / (1 + Braking * step);
                _velocity *= kept;
                _angularVelocity *= kept;
                energy *= kept * kept;
            }
        }
        _energy = energy;
    }

    /// <summary>Stops the body on its way through this step.</summary>
    internal void HoldBack(Vector3 position) => _position = position;

    /// <summary>Lets the shapes of the colliders follow the body.</summary>
    internal void MoveParts()
    {
        foreach (Collider part in _parts)
            part.FollowBody(_position, _axes);
    }

    internal void WritePose()
    {
        Transform transform = Transform;
        transform.SetPose(_position, _rotation);
        NoteTimesSet(transform);
        _transformPosition = transform.Position;
        _transformRotation = transform.Rotation;
        foreach (Collider part in _parts)
            _ = part.Transform.LocalToWorld; // once read, it tells of its next move
    }

    /// <summary>The box around all its colliders; a point when it has none.</summary>
    internal Bounds PartsBounds()
    {
        RefreshPose();
        var bounds = new Bounds(_position, default);
        for (int i = 0; i < _parts.Count; i++)
        {
            Bounds part = _parts[i].Shape.Bounds;
            if (i == 0)
                bounds = part;
            else
                bounds.Encapsulate(part);
        }
        return bounds;
    }

    private Vector3 ClosestPointOnParts(Vector3 position)
    {
        RefreshPose();
        Vector3 closest = WorldCenterOfMass;
        float nearest = float.MaxValue;
        foreach (Collider part in _parts)
        {
            Vector3 candidate = ClosestPoints.On(part.Shape, position);
            float distance = Vector3.DistanceSquared(candidate, position);
            if (distance >= nearest)
                continue;
            nearest = distance;
            closest = candidate;
        }
        return closest;
    }

    private void ReadPose()
    {
        Transform transform = Transform;
        _position = _transformPosition = transform.Position;
        _rotation = _transformRotation = transform.Rotation;
        _axes = Matrix3.FromRotation(_rotation);
    }

    private void RefreshPose()
    {
        if (_world is not null)
            _world.Synchronize();
        else
            ReadPose();
    }

    /// <summary>Also follows the colliders that were moved since the last step.</summary>
    private void ReadMass()
    {
        RefreshPose();
        RefreshMass();
    }

    private void RefreshMass()
    {
        if (!_massStale)
            return;
        _massStale = false;
        if (!_automaticCenterOfMass && !_automaticInertiaTensor)
            return;
        MassProperties solid = MeasureParts();
        if (_automaticCenterOfMass)
            _centerOfMass = solid.Center;
        if (!_automaticInertiaTensor)
            return;
        _inertiaTensorRotation = Quaternion.Identity;
        _inertiaTensor = solid.Volume > 0
            ? MassProperties.Diagonalize(solid.Inertia, out _inertiaTensorRotation) * (_mass / solid.Volume)
            : new Vector3(0.4f * _mass);
    }

    private MassProperties MeasureParts()
    {
        var solid = default(MassProperties);
        foreach (Collider part in _parts)
        {
            if (!part.IsTrigger && part.Leaf != 0)
                solid.Add(MassProperties.Of(part.PartShape));
        }
        return solid;
    }

    /// <summary>
    /// The moments of inertia as they are simulated. One that vanishes beside the others, and beside what the body's mass
    /// and size give, is raised: contacts would run wild. One that is 0 stays so, and the body does not turn that way.
    /// </summary>
    private Vector3 SimulatedMoments()
    {
        const float leastShare = 1e-4f;
        Vector3 moments = _inertiaTensor;
        float largest = MathF.Max(MathF.Max(moments.X, moments.Y), moments.Z);
        if (Vector3.GreaterThanOrEqualAll(moments, new Vector3(leastShare * largest)))
            return moments;
        float reach = 0;
        foreach (Collider part in _parts)
        {
            Bounds bounds = part.PartShape.Bounds;
            reach = MathF.Max(reach, Vector3.Distance(bounds.Center, _centerOfMass) + bounds.Extents.Length());
        }
        float least = leastShare * float.MinNumber(largest, _mass * reach * reach);
        return new Vector3(Raised(moments.X), Raised(moments.Y), Raised(moments.Z));

        float Raised(float moment) => moment > 0 ? MathF.Max(moment, least) : 0;
    }

    private Matrix3 InverseInertia()
    {
        Vector3 moments = SimulatedMoments();
        Vector3 inverse = new(Inverse(moments.X), Inverse(moments.Y), Inverse(moments.Z));
        Matrix3 tensor = Matrix3.FromPrincipal(_axes.Times(Matrix3.FromRotation(_inertiaTensorRotation)), inverse);
        if (!IsFinite(tensor.X + tensor.Y + tensor.Z))
            return default; // what has no usable inertia is not turned
        Vector3 free = FreeAxes(BodyConstraints.FreezeRotationX);
        return new Matrix3(tensor.X * free * free.X, tensor.Y * free * free.Y, tensor.Z * free * free.Z);

        static float Inverse(float value) => value > 0 ? 1 / value : 0;
    }

    private Vector3 WorldInertiaTimes(Vector3 vector)
    {
        ReadMass();
        return Matrix3.FromPrincipal(_axes.Times(Matrix3.FromRotation(_inertiaTensorRotation)), SimulatedMoments()).Times(vector);
    }

    private static bool IsFinite(Vector3 vector) => float.IsFinite(vector.X + vector.Y + vector.Z);

    /// <summary>1 for each axis that is not frozen; the flag of the x axis tells which kind.</summary>
    private Vector3 FreeAxes(BodyConstraints x)
    {
        int frozen = (int)_constraints / (int)x;
        return new Vector3((frozen & 1) == 0 ? 1 : 0, (frozen & 2) == 0 ? 1 : 0, (frozen & 4) == 0 ? 1 : 0);
    }

    /// <summary>The axis of a turn, as long as its angle, the short way round.</summary>
    private static Vector3 RotationVector(Quaternion turn)
    {
        if (turn.W < 0)
            turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        float sine = axis.Length();
        return sine < 1e-7f ? axis * 2 : axis * (2 * MathF.Atan2(sine, turn.W) / sine);
    }

    internal static Quaternion FromRotationVector(Vector3 turn)
    {
        float angle = turn.Length();
        return angle < 1e-7f
            ? new Quaternion(turn * 0.5f, 1)
            : Quaternion.CreateFromAxisAngle(turn / angle, angle);
    }
}
