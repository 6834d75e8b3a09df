using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

/// <summary>
/// Makes its object, with the colliders on it and below it, move as one solid body. Velocities are in metres and radians
/// a second.
/// </summary>
[SingleComponent]
public sealed partial class Rigidbody : Component
{
    [Serialized] private Vector3 _velocity;
    [Serialized] private Vector3 _angularVelocity;
    [Serialized] private float _mass = 1;
    [Serialized] private bool _isKinematic;
    [Serialized] private bool _useGravity = true;
    [Serialized] private BodyConstraints _constraints;
    [Serialized] private bool _automaticCenterOfMass = true;
    [Serialized] private bool _automaticInertiaTensor = true;
    [Serialized] private Vector3 _centerOfMass;
    [Serialized] private Vector3 _inertiaTensor = Vector3.One;
    [Serialized] private Quaternion _inertiaTensorRotation = Quaternion.Identity;

    /// <summary>Of the centre of mass. A kinematic body keeps none: it moves when it is moved.</summary>
    public Vector3 Velocity
    {
        get => _velocity;
        set
        {
            if (_isKinematic)
                return;
            _velocity = value;
            WakeUp();
        }
    }

    public Vector3 AngularVelocity
    {
        get => _angularVelocity;
        set
        {
            if (_isKinematic)
                return;
            _angularVelocity = value;
            WakeUp();
        }
    }

    /// <summary>The part of its velocity that the body loses in a second, for small values.</summary>
    [field: Serialized]
    public float Drag { get; set => field = SettingChecks.Amount(value); }

    [field: Serialized]
    public float AngularDrag { get; set => field = SettingChecks.Amount(value); } = 0.05f;

    /// <summary>In kilograms; never 0.</summary>
    public float Mass
    {
        get => _mass;
        set
        {
            _mass = MathF.Max(SettingChecks.Amount(value), 1e-6f);
            _massStale = true;
        }
    }

    public bool UseGravity
    {
        get => _useGravity;
        set
        {
            _useGravity = value;
            WakeUp();
        }
    }

    /// <summary>The fastest that the body is pushed out of what it overlaps.</summary>
    [field: Serialized]
    public float MaxDepenetrationVelocity { get; set => field = SettingChecks.Limit(value); } = Physics.DefaultMaxDepenetrationVelocity;

    /// <summary>A kinematic body pushes others and is pushed by nothing.</summary>
    public bool IsKinematic
    {
        get => _isKinematic;
        set
        {
            if (_isKinematic == value)
                return;
            _isKinematic = value;
            _velocity = default;
            _angularVelocity = default;
            ForgetForces();
            WakeUp();
            _world?.NotePartsChanged(this);
        }
    }

    public bool FreezeRotation
    {
        get => (_constraints & BodyConstraints.FreezeRotation) == BodyConstraints.FreezeRotation;
        set => Constraints = value ? _constraints | BodyConstraints.FreezeRotation : _constraints & ~BodyConstraints.FreezeRotation;
    }

    public BodyConstraints Constraints
    {
        get => _constraints;
        set
        {
            _constraints = value;
            WakeUp();
        }
    }

    [field: Serialized]
    public CollisionDetectionMode CollisionDetectionMode { get; set; }

    /// <summary>Only stored.</summary>
    [field: Serialized]
    public BodyInterpolation Interpolation { get; set; }

    /// <summary>Only stored: all bodies are solved together, with the same number of passes.</summary>
    [field: Serialized]
    public int SolverIterations { get; set; } = Physics.DefaultSolverIterations;

    /// <summary>Only stored.</summary>
    [field: Serialized]
    public int SolverVelocityIterations { get; set; } = Physics.DefaultSolverVelocityIterations;

    /// <summary>The kinetic energy for each kilogram below which the body may fall asleep.</summary>
    [field: Serialized]
    public float SleepThreshold { get; set; } = Physics.SleepThreshold;

    [field: Serialized]
    public float MaxAngularVelocity { get; set => field = SettingChecks.Limit(value); } = Physics.DefaultMaxAngularSpeed;

    [field: Serialized]
    public float MaxLinearVelocity { get; set => field = SettingChecks.Limit(value); } = 1e16f;

    /// <summary>Whether others collide with the body's colliders.</summary>
    [field: Serialized]
    public bool DetectCollisions { get; set; } = true;

    /// <summary>Count for all its colliders, beside their own.</summary>
    [field: Serialized]
    public int ExcludeLayers { get; set; }

    [field: Serialized]
    public int IncludeLayers { get; set; }

    /// <summary>Whether the centre of mass follows from the colliders.</summary>
    public bool AutomaticCenterOfMass
    {
        get => _automaticCenterOfMass;
        set
        {
            _automaticCenterOfMass = value;
            _massStale = true;
        }
    }

    /// <summary>In the body's space, in metres. Setting it ends the automatic one.</summary>
    public Vector3 CenterOfMass
    {
        get
        {
            ReadMass();
            return _centerOfMass;
        }
        set
        {
            _centerOfMass = SettingChecks.Amount(value);
            AutomaticCenterOfMass = false;
        }
    }

    public Vector3 WorldCenterOfMass => Position + Vector3.Transform(CenterOfMass, Rotation);

    /// <summary>Whether the moments of inertia follow from the colliders and the mass.</summary>
    public bool AutomaticInertiaTensor
    {
        get => _automaticInertiaTensor;
        set
        {
            _automaticInertiaTensor = value;
            _massStale = true;
        }
    }

    /// <summary>
    /// The moments of inertia about the centre of mass, along the axes of <see cref="InertiaTensorRotation"/>. An axis of
    /// 0 cannot be turned about. Setting it ends the automatic one.
    /// </summary>
    public Vector3 InertiaTensor
    {
        get
        {
            ReadMass();
            return _inertiaTensor;
        }
        set
        {
            ReadMass();
            _inertiaTensor = SettingChecks.Amount(value);
            AutomaticInertiaTensor = false;
        }
    }

    public Quaternion InertiaTensorRotation
    {
        get
        {
            ReadMass();
            return _inertiaTensorRotation;
        }
        set
        {
            ReadMass();
            _inertiaTensorRotation = Engine.Rotation.Normalize(value);
            AutomaticInertiaTensor = false;
        }
    }

    /// <summary>Where the body's object is. Setting it puts the body there at once.</summary>
    public Vector3 Position
    {
        get
        {
            RefreshPose();
            return _position;
        }
        set => Transform.Position = value;
    }

    public Quaternion Rotation
    {
        get
        {
            RefreshPose();
            return _rotation;
        }
        set => Transform.Rotation = value;
    }

    public bool IsSleeping => _isAsleep;

    public void ResetCenterOfMass() => AutomaticCenterOfMass = true;

    public void ResetInertiaTensor() => AutomaticInertiaTensor = true;

    /// <summary>Gives the body the mass that its colliders have at a density, in kilograms per cubic metre.</summary>
    public void SetDensity(float density)
    {
        RefreshPose();
        float volume = MeasureParts().Volume;
        if (volume > 0)
            Mass = volume * density;
    }

    /// <summary>Puts the body to rest until something touches or pushes it.</summary>
    public void Sleep()
    {
        _isAsleep = true;
        _velocity = default;
        _angularVelocity = default;
        ForgetForces();
    }

    public void WakeUp()
    {
        _isAsleep = false;
        _restingTime = -1;
    }

    public Vector3 GetPointVelocity(Vector3 worldPoint) =>
        _velocity + Vector3.Cross(_angularVelocity, worldPoint - WorldCenterOfMass);

    /// <summary>The point is given in the space of the body's object.</summary>
    public Vector3 GetRelativePointVelocity(Vector3 localPoint) => GetPointVelocity(Transform.TransformPoint(localPoint));

    /// <summary>The box around all the body's colliders gives the point.</summary>
    public Vector3 ClosestPointOnBounds(Vector3 position) => PartsBounds().ClosestPoint(position);
}
