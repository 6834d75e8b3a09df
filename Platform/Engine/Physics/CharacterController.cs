using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

/// <summary>
/// A capsule that always stands upright and moves only when asked: it slides along walls, climbs steps and stops at
/// steep slopes.
/// </summary>
[SingleComponent]
public sealed partial class CharacterController : Collider
{
    [Serialized] private Vector3 _center;
    [Serialized] private float _radius = 0.5f;
    [Serialized] private float _height = 2;

    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            OnShapeChanged();
        }
    }

    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            OnShapeChanged();
        }
    }

    public float Height
    {
        get => _height;
        set
        {
            _height = value;
            OnShapeChanged();
        }
    }

    /// <summary>The steepest slope that the character climbs, in degrees.</summary>
    [field: Serialized]
    public float SlopeLimit { get; set; } = 45;

    /// <summary>The highest step that it climbs, in metres.</summary>
    [field: Serialized]
    public float StepOffset { get; set; } = 0.3f;

    /// <summary>The gap that it keeps from everything, in metres.</summary>
    [field: Serialized]
    public float SkinWidth { get; set; } = 0.08f;

    /// <summary>Shorter moves are not made, in metres.</summary>
    [field: Serialized]
    public float MinMoveDistance { get; set; } = 0.001f;

    /// <summary>Whether other bodies collide with the controller.</summary>
    [field: Serialized]
    public bool DetectCollisions { get; set; } = true;

    /// <summary>Whether a move begins by leaving what the capsule overlaps.</summary>
    [field: Serialized]
    public bool EnableOverlapRecover { get; set; } = true;

    internal override bool IsMobile => true;

    internal override bool DetectsCollisions => DetectCollisions;

    private protected override bool FollowsRotation => false;

    private protected override bool JoinsBodies => false;

    private protected override bool TryMakeShape(Vector3 scale, out Shape shape)
    {
        Vector3 size = Vector3.Abs(scale);
        float radius = MathF.Abs(_radius) * MathF.Max(size.X, size.Z);
        var end = new Vector3(0, MathF.Max(MathF.Abs(_height) * size.Y * 0.5f - radius, 0), 0);
        shape = Shape.Capsule(_center * scale - end, _center * scale + end, radius);
        return true;
    }
}
