using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

public sealed class BoxCollider : Collider
{
    [Serialized] private Vector3 _center;
    [Serialized] private Vector3 _size = Vector3.One;

    public Vector3 Center
    {
        get => _center;
        set
        {
            _center = value;
            OnShapeChanged();
        }
    }

    public Vector3 Size
    {
        get => _size;
        set
        {
            _size = value;
            OnShapeChanged();
        }
    }

    private protected override bool TryMakeShape(Vector3 scale, out Shape shape)
    {
        shape = Shape.Box(_center * scale, Vector3.Abs(_size * scale) * 0.5f, Matrix3.Identity);
        return true;
    }
}
