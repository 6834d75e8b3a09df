using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

/// <summary>A sphere. It stays one on a stretched object: the largest of the three scales counts.</summary>
public sealed class SphereCollider : Collider
{
    [field: Serialized]
    public Vector3 Center { get; set => ChangeShape(ref field, value); }

    [field: Serialized]
    public float Radius { get; set => ChangeShape(ref field, value); } = 0.5f;

    private protected override bool TryMakeShape(Vector3 scale, out Shape shape)
    {
        Vector3 size = Vector3.Abs(scale);
        shape = Shape.Sphere(Center * scale, MathF.Abs(Radius) * MathF.Max(MathF.Max(size.X, size.Y), size.Z));
        return true;
    }
}
