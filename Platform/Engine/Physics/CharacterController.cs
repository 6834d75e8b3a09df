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
    [field: Serialized]
    public Vector3 Center { get; set => ChangeShape(ref field, value); }

    [field: Serialized]
    public float Radius { get; set => ChangeShape(ref field, value); } = 0.5f;

    /// <summary>With both round ends.</summary>
    [field: Serialized]
    public float Height { get; set => ChangeShape(ref field, value); } = 2;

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
        shape = CapsuleCollider.Make(Center, Radius, Height, direction: 1, scale);
        return true;
    }
}
