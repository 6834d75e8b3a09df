using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>Where a ray or a moving shape met another shape.</summary>
internal struct CastHit
{
    public float Distance;
    public Vector3 Point;
    public Vector3 Normal;

    /// <summary>For meshes: the triangle's number in the source mesh and the weights of its second and third corner.</summary>
    public int Face;
    public Vector2 Surface;

    public readonly RaycastHit For(Collider collider) => new()
    {
        Point = Point,
        Normal = Normal,
        FaceIndex = (uint)Face,
        Distance = Distance,
        SurfaceCoordinate = Surface,
        ColliderId = collider.InstanceId,
    };
}
