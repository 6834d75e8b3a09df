using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

/// <summary>
/// A shape that takes part in physics. It follows its object's pose and scale, and belongs to the nearest
/// <see cref="Rigidbody"/> on its object or above it.
/// </summary>
public abstract partial class Collider : Component, IRegion
{
    /// <summary>Instance ids: they are never used again, so those of destroyed colliders do no harm.</summary>
    private HashSet<int>? _ignored;

    public bool Enabled
    {
        get => EnabledFlag;
        set => EnabledFlag = value;
    }

    /// <summary>A trigger reports what enters it and stops nothing.</summary>
    [field: Serialized]
    public bool IsTrigger { get; set => ChangeShape(ref field, value); }

    /// <summary>Only stored: the solver has its own margin.</summary>
    [field: Serialized]
    public float ContactOffset { get; set; } = Physics.DefaultContactOffset;

    /// <summary>Only stored: nothing modifies contacts.</summary>
    [field: Serialized]
    public bool HasModifiableContacts { get; set; }

    /// <summary>Only stored: contacts are reported wherever a callback asks for them.</summary>
    [field: Serialized]
    public bool ProvidesContacts { get; set; }

    /// <summary>Of two colliders the one with the higher priority decides through its layer masks whether they collide.</summary>
    [field: Serialized]
    public int LayerOverridePriority { get; set; }

    /// <summary>Layers with which the collider never collides, whatever the table of layers says.</summary>
    [field: Serialized]
    public int ExcludeLayers { get; set; }

    /// <summary>Layers with which it collides although the table of layers says no.</summary>
    [field: Serialized]
    public int IncludeLayers { get; set; }

    /// <summary>The body that the collider is a part of; null when it stands by itself.</summary>
    public Rigidbody? AttachedRigidbody => _body != null ? _body : null;

    /// <summary>The box around the collider in the world.</summary>
    public Bounds Bounds
    {
        get
        {
            RefreshPlace();
            return _shape.Bounds;
        }
    }

    /// <summary>The point of the collider that is closest to another; that point itself when it lies inside.</summary>
    public Vector3 ClosestPoint(Vector3 position)
    {
        RefreshPlace();
        return ClosestPoints.On(_shape, position);
    }

    float IRegion.SquaredDistanceTo(Vector3 place) =>
        !IsDestroyed && Enabled ? Vector3.DistanceSquared(ClosestPoint(place), place) : float.PositiveInfinity;

    public Vector3 ClosestPointOnBounds(Vector3 position) => Bounds.ClosestPoint(position);

    /// <summary>Tests a ray against this collider alone. The direction need not be of unit length.</summary>
    public bool Raycast(Ray ray, out RaycastHit hit, float maximumDistance)
    {
        hit = default;
        RefreshPlace();
        if (!_hasShape || !QueryLimits.Normalize(ray.Direction, ref maximumDistance, out Vector3 direction)
            || !RayCasts.Cast(_shape, ray.Origin, direction, maximumDistance, Physics.QueriesHitBackfaces, out CastHit cast))
            return false;
        hit = cast.For(this);
        return true;
    }

    /// <summary>Whether the script has ruled out that the two collide.</summary>
    internal bool Ignores(Collider other) => _ignored is not null && _ignored.Contains(other.InstanceId);

    internal void Ignore(Collider other, bool ignore)
    {
        if (ignore)
            (_ignored ??= []).Add(other.InstanceId);
        else
            _ignored?.Remove(other.InstanceId);
    }
}
