using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

public abstract partial class Collider
{
    /// <summary>In metres, for sizes and places. Beyond it the numbers of a contact mean nothing, and soon overflow.</summary>
    private const float Largest = 1e7f;

    // In the space of the object, scaled; then in the space of the body that it is a part of; then in the world.
    private Shape _ownShape;
    private Shape _partShape;
    private Shape _shape;
    private Vector3 _scale;
    private bool _isShapeStale = true;
    private bool _hasShape;
    private Rigidbody? _body;

    /// <summary>Its number in the tree of the physics world; 0 while it takes no part.</summary>
    internal int Leaf { get; set; }

    /// <summary>Its place in the order in which colliders joined the world, new each time; 0 while it takes no part.</summary>
    internal uint Order { get; set; }

    /// <summary>The last physics step before which it was moved by something else than the simulation.</summary>
    internal int MovedBefore { get; set; }

    /// <summary>The step before which it joined the world.</summary>
    internal int JoinedAt { get; set; }

    /// <summary>The step before which it was last moved in play; 0 when it stands where it was put.</summary>
    internal int LastMove => MovedBefore == JoinedAt ? 0 : MovedBefore;

    /// <summary>The last of the pairs in which it touches ground, and the round in which that was noted.</summary>
    internal ContactPair? Ground { get; set; }
    internal int GroundRound { get; set; }

    internal ref readonly Shape Shape => ref _shape;

    /// <summary>The shape in the space of the body.</summary>
    internal ref readonly Shape PartShape => ref _partShape;

    internal Rigidbody? Body => _body;

    /// <summary>Not without a shape, nor beyond reach: at a place that is no number it would make all others impossible to find.</summary>
    internal bool CanTakePart => _hasShape && _shape.Bounds is var bounds && IsInReach(bounds.Center) && IsInReach(bounds.Extents);

    /// <summary>Whether it can begin to touch others by itself.</summary>
    internal virtual bool IsMobile => _body is not null;

    /// <summary>Whether other things collide with it, apart from all masks.</summary>
    internal virtual bool DetectsCollisions => _body is null || _body.DetectCollisions;

    internal int Layer => GameObjectOrNull!.Layer;

    /// <summary>The shape in the space of its object, scaled. False when there is none, as for a mesh collider without a mesh.</summary>
    private protected abstract bool TryMakeShape(Vector3 scale, out Shape shape);

    /// <summary>Some shapes keep upright however their object is turned.</summary>
    private protected virtual bool FollowsRotation => true;

    /// <summary>Some colliders stand by themselves also below a body.</summary>
    private protected virtual bool JoinsBodies => true;

    protected override void OnEnable()
    {
        Transform.Watchers++;
        FindBody();
        Place();
    }

    protected override void OnDisable()
    {
        GameObjectOrNull!.Transform.Watchers--;
        _body?.RemovePart(this);
        _body = null;
        PhysicsWorld.Default.Remove(this);
    }

    protected override void OnTransformParentChanged()
    {
        if (!HasEnabled)
            return;
        FindBody();
        Place();
    }

    /// <summary>Sets something from which the shape is built. An asset is taken anew even if it is the same.</summary>
    private protected void ChangeShape<T>(ref T setting, T value)
    {
        if (typeof(T).IsValueType && EqualityComparer<T>.Default.Equals(setting, value))
            return;
        if (value is Vector3 vector && !IsInReach(vector) || value is float number && !IsInReach(new Vector3(number)))
            throw new ArgumentOutOfRangeException(nameof(value), value, $"The measures of a collider are numbers up to {Largest} metres.");
        setting = value;
        _isShapeStale = true;
        if (!HasEnabled)
            return;
        Place();
        _body?.OnPartChanged();
    }

    /// <summary>Joins the nearest enabled body on its object or above it, and leaves the one before.</summary>
    internal void FindBody()
    {
        Rigidbody? body = null;
        for (Transform? level = JoinsBodies ? Transform : null; level is not null && body is null; level = level.Parent)
        {
            body = level.GameObject.GetComponent<Rigidbody>();
            if (body is { HasEnabled: false })
                body = null;
        }
        if (ReferenceEquals(body, _body))
            return;
        _body?.RemovePart(this);
        _body = body;
        body?.AddPart(this);
    }

    /// <summary>Brings the shape in line with the transform, and the world with the shape.</summary>
    internal void Place()
    {
        Shape before = _shape;
        ComputeShape();
        if (!CanTakePart)
        {
            PhysicsWorld.Default.Remove(this);
            return;
        }
        if (Leaf == 0)
            PhysicsWorld.Default.Add(this);
        else if (!before.Equals(_shape, rounding: 0))
            PhysicsWorld.Default.NoteMoved(this);
    }

    /// <summary>The simulation has moved the body.</summary>
    internal void FollowBody(Vector3 position, in Matrix3 rotation) => _shape = _partShape.At(position, rotation);

    /// <summary>Puts the shape somewhere else for a moment.</summary>
    internal void Put(in Shape shape) => _shape = shape;

    /// <summary>The shape that the collider would have somewhere else.</summary>
    internal bool TryPlaceAt(Vector3 position, Quaternion rotation, out Shape shape)
    {
        RefreshPlace();
        shape = PlaceOwn(position, rotation);
        return _hasShape;
    }

    /// <summary>Makes sure that the shape stands where the transform is now.</summary>
    private void RefreshPlace()
    {
        if (HasEnabled)
            PhysicsWorld.Default.Synchronize();
        else
            ComputeShape();
    }

    private void ComputeShape()
    {
        Transform transform = Transform;
        Vector3 scale = transform.LossyScale;
        // The scale of a turned object is never exact: rounding must not count as a change.
        if (_isShapeStale || Vector3.Distance(scale, _scale) > 1e-4f * _scale.Length())
        {
            _isShapeStale = false;
            _scale = scale;
            _hasShape = IsInReach(scale) && TryMakeShape(scale, out _ownShape);
            if (!_hasShape)
                _ownShape = default;
        }
        if (_body is null)
        {
            _shape = PlaceOwn(transform.Position, transform.Rotation);
            return;
        }

        // From one transform to the next up to the body's: exact wherever the body is.
        Vector3 position = default;
        Quaternion rotation = Quaternion.Identity;
        Transform bodyTransform = _body.Transform;
        for (Transform level = transform; !ReferenceEquals(level, bodyTransform); level = level.Parent!)
        {
            position = level.LocalPosition + Vector3.Transform(position * level.LocalScale, level.LocalRotation);
            rotation = level.LocalRotation * rotation;
        }
        Shape part = _ownShape.At(position * bodyTransform.LossyScale, Matrix3.FromRotation(rotation));
        if (!part.Equals(_partShape, rounding: 1e-5f))
        {
            _partShape = part;
            _body.OnPartChanged();
        }
        FollowBody(_body.SimulatedPosition, _body.SimulatedAxes);
    }

    internal static bool IsInReach(Vector3 measure) => Vector3.LessThanOrEqualAll(Vector3.Abs(measure), new Vector3(Largest));

    private Shape PlaceOwn(Vector3 position, Quaternion rotation)
    {
        Matrix3 axes = Matrix3.FromRotation(rotation);
        Shape placed = _ownShape.At(position, axes);
        if (!FollowsRotation)
            placed.Axes = _ownShape.Axes;
        return placed;
    }
}
