using System.Numerics;
using Engine;

namespace Tulk;

/// <summary>
/// A shape that dynamic bones keep out of, or inside. It asks for the script's part when it starts and sends its values,
/// once; bones name it by its object.
/// </summary>
public abstract class DynamicBoneColliderBase : SceneComponent
{
    public Direction direction = Direction.Y;

    /// <summary>In the object's own space.</summary>
    public Vector3 center;
    public Bound bound;

    public enum Direction
    {
        X = 0,
        Y = 1,
        Z = 2,
    }

    public enum Bound
    {
        Outside = 0,
        Inside = 1,
    }

    /// <summary>In the object's own space.</summary>
    private protected Vector3 Axis => direction switch
    {
        Direction.X => Vector3.UnitX,
        Direction.Y => Vector3.UnitY,
        _ => Vector3.UnitZ,
    };

    private protected Color GizmoColor => bound == Bound.Outside ? new Color(1, 0.92156863f, 0.015686275f) : new Color(1, 0, 1);

    protected override void Start() => OnCreateInternalComponent();

    protected virtual void OnCreateInternalComponent()
    {
    }

    private protected void WritePlace(MemoryStore store)
    {
        store.Write(direction);
        store.Write(center);
        store.Write(bound);
    }
}
