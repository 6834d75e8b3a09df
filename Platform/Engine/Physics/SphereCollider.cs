using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

/// <summary>A sphere. It stays one on a stretched object: the largest of the three scales counts.</summary>
public sealed class SphereCollider : Collider
{
    [Serialized] private Vector3 _center;
    [Serialized] private float _radius = 0.5f;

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

    private protected override bool TryMakeShape(Vector3 scale, out Shape shape)
    {
        Vector3 size = Vector3.Abs(scale);
        shape = Shape.Sphere(_center * scale, MathF.Abs(_radius) * MathF.Max(MathF.Max(size.X, size.Y), size.Z));
        return true;
    }
}
