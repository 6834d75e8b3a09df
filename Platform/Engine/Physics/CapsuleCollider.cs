using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

/// <summary>A cylinder with round ends. The height contains both; a height below the diameter gives a sphere.</summary>
public sealed class CapsuleCollider : Collider
{
    [Serialized] private Vector3 _center;
    [Serialized] private float _radius = 0.5f;
    [Serialized] private float _height = 2;
    [Serialized] private int _direction = 1;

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

    /// <summary>The axis along which the capsule lies: 0 x, 1 y, 2 z.</summary>
    public int Direction
    {
        get => _direction;
        set
        {
            _direction = Math.Clamp(value, 0, 2);
            OnShapeChanged();
        }
    }

    private protected override bool TryMakeShape(Vector3 scale, out Shape shape)
    {
        Vector3 size = Vector3.Abs(scale);
        (Vector3 axis, float along, float across) = _direction switch
        {
            0 => (Vector3.UnitX, size.X, MathF.Max(size.Y, size.Z)),
            1 => (Vector3.UnitY, size.Y, MathF.Max(size.X, size.Z)),
            _ => (Vector3.UnitZ, size.Z, MathF.Max(size.X, size.Y)),
        };
        float radius = MathF.Abs(_radius) * across;
        Vector3 end = axis * MathF.Max(MathF.Abs(_height) * along * 0.5f - radius, 0);
        shape = Shape.Capsule(_center * scale - end, _center * scale + end, radius);
        return true;
    }
}
