using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

/// <summary>A cylinder with round ends. The height contains both; a height below the diameter gives a sphere.</summary>
public sealed class CapsuleCollider : Collider
{
    [field: Serialized]
    public Vector3 Center { get; set => ChangeShape(ref field, value); }

    [field: Serialized]
    public float Radius { get; set => ChangeShape(ref field, value); } = 0.5f;

    [field: Serialized]
    public float Height { get; set => ChangeShape(ref field, value); } = 2;

    /// <summary>The axis along which the capsule lies: 0 x, 1 y, 2 z.</summary>
    [field: Serialized]
    public int Direction { get; set => ChangeShape(ref field, Math.Clamp(value, 0, 2)); } = 1;

    private protected override bool TryMakeShape(Vector3 scale, out Shape shape)
    {
        shape = Make(Center, Radius, Height, Direction, scale);
        return true;
    }

    /// <summary>On a stretched object the length follows its own axis, the radius the larger of the other two.</summary>
    internal static Shape Make(Vector3 center, float radius, float height, int direction, Vector3 scale)
    {
        Vector3 size = Vector3.Abs(scale);
        float scaledRadius = MathF.Abs(radius) * MathF.Max(size[(direction + 1) % 3], size[(direction + 2) % 3]);
        Vector3 end = default;
        end[direction] = MathF.Max(MathF.Abs(height) * size[direction] * 0.5f - scaledRadius, 0);
        return Shape.Capsule(center * scale - end, center * scale + end, scaledRadius);
    }
}
