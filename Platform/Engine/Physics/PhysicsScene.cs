using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

/// <summary>
/// Names a world of colliders and bodies, and asks it. There is one such world; any other handle is no scene, in which
/// nothing is ever found.
/// </summary>
/// <remarks>
/// Directions need not be of unit length, distances are in metres. Something that a cast starts inside is not hit, except
/// by a shape that only just touches it and moves further in.
/// </remarks>
public readonly record struct PhysicsScene(int Handle)
{
    private const int DefaultHandle = 1;

    internal static PhysicsScene Default => new(DefaultHandle);

    public bool IsValid => Handle == DefaultHandle;

    public bool IsEmpty => World is not { IsEmpty: false };

    private PhysicsWorld? World => IsValid ? PhysicsWorld.Default : null;

    /// <summary>Runs one step of some seconds, contact callbacks included.</summary>
    public void Simulate(float step) => World?.Step(step);

    /// <summary>Nothing to do: bodies are drawn where the last step left them, whatever their interpolation says.</summary>
    public void InterpolateBodies()
    {
    }

    public void ResetInterpolationPoses()
    {
    }

    public bool Raycast(Vector3 origin, Vector3 direction, out RaycastHit hit, float maximumDistance = float.PositiveInfinity,
        int layerMask = Physics.DefaultRaycastLayers, TriggerMode triggers = TriggerMode.Global)
    {
        hit = default;
        return World is { } world && world.Raycast(origin, direction, maximumDistance, new QueryFilter(layerMask, triggers), out hit);
    }

    /// <summary>Writes one hit for each collider on the way, unsorted, as far as there is room. Gives their number.</summary>
    public int Raycast(Vector3 origin, Vector3 direction, Span<RaycastHit> hits, float maximumDistance = float.PositiveInfinity,
        int layerMask = Physics.DefaultRaycastLayers, TriggerMode triggers = TriggerMode.Global) =>
        World is { } world ? Copy(world.RaycastAll(origin, direction, maximumDistance, new QueryFilter(layerMask, triggers)), hits) : 0;

    public bool SphereCast(Vector3 origin, float radius, Vector3 direction, out RaycastHit hit, float maximumDistance = float.PositiveInfinity,
        int layerMask = Physics.DefaultRaycastLayers, TriggerMode triggers = TriggerMode.Global) =>
        Cast(Shape.Sphere(origin, radius), direction, out hit, maximumDistance, layerMask, triggers);

    public int SphereCast(Vector3 origin, float radius, Vector3 direction, Span<RaycastHit> hits, float maximumDistance = float.PositiveInfinity,
        int layerMask = Physics.DefaultRaycastLayers, TriggerMode triggers = TriggerMode.Global) =>
        CastAll(Shape.Sphere(origin, radius), direction, hits, maximumDistance, layerMask, triggers);

    /// <summary>The points are the centres of the capsule's two ends.</summary>
    public bool CapsuleCast(Vector3 point1, Vector3 point2, float radius, Vector3 direction, out RaycastHit hit,
        float maximumDistance = float.PositiveInfinity, int layerMask = Physics.DefaultRaycastLayers, TriggerMode triggers = TriggerMode.Global) =>
        Cast(Shape.Capsule(point1, point2, radius), direction, out hit, maximumDistance, layerMask, triggers);

    public int CapsuleCast(Vector3 point1, Vector3 point2, float radius, Vector3 direction, Span<RaycastHit> hits,
        float maximumDistance = float.PositiveInfinity, int layerMask = Physics.DefaultRaycastLayers, TriggerMode triggers = TriggerMode.Global) =>
        CastAll(Shape.Capsule(point1, point2, radius), direction, hits, maximumDistance, layerMask, triggers);

    public bool BoxCast(Vector3 center, Vector3 halfExtents, Vector3 direction, out RaycastHit hit, Quaternion orientation,
        float maximumDistance = float.PositiveInfinity, int layerMask = Physics.DefaultRaycastLayers, TriggerMode triggers = TriggerMode.Global) =>
        Cast(Box(center, halfExtents, orientation), direction, out hit, maximumDistance, layerMask, triggers);

    public int BoxCast(Vector3 center, Vector3 halfExtents, Vector3 direction, Span<RaycastHit> hits, Quaternion orientation,
        float maximumDistance = float.PositiveInfinity, int layerMask = Physics.DefaultRaycastLayers, TriggerMode triggers = TriggerMode.Global) =>
        CastAll(Box(center, halfExtents, orientation), direction, hits, maximumDistance, layerMask, triggers);

    /// <summary>The colliders that the sphere touches.</summary>
    public Collider[] OverlapSphere(Vector3 center, float radius,
        int layerMask = Physics.AllLayers, TriggerMode triggers = TriggerMode.Global) =>
        Overlap(Shape.Sphere(center, radius), layerMask, triggers).ToArray();

    /// <summary>Writes as many of them as there is room for. Gives their number.</summary>
    public int OverlapSphere(Vector3 center, float radius, Span<Collider> found,
        int layerMask = Physics.AllLayers, TriggerMode triggers = TriggerMode.Global) =>
        Copy(Overlap(Shape.Sphere(center, radius), layerMask, triggers), found);

    public Collider[] OverlapCapsule(Vector3 point1, Vector3 point2, float radius,
        int layerMask = Physics.AllLayers, TriggerMode triggers = TriggerMode.Global) =>
        Overlap(Shape.Capsule(point1, point2, radius), layerMask, triggers).ToArray();

    public int OverlapCapsule(Vector3 point1, Vector3 point2, float radius, Span<Collider> found,
        int layerMask = Physics.AllLayers, TriggerMode triggers = TriggerMode.Global) =>
        Copy(Overlap(Shape.Capsule(point1, point2, radius), layerMask, triggers), found);

    public Collider[] OverlapBox(Vector3 center, Vector3 halfExtents, Quaternion orientation,
        int layerMask = Physics.AllLayers, TriggerMode triggers = TriggerMode.Global) =>
        Overlap(Box(center, halfExtents, orientation), layerMask, triggers).ToArray();

    public int OverlapBox(Vector3 center, Vector3 halfExtents, Quaternion orientation, Span<Collider> found,
        int layerMask = Physics.AllLayers, TriggerMode triggers = TriggerMode.Global) =>
        Copy(Overlap(Box(center, halfExtents, orientation), layerMask, triggers), found);

    private static Shape Box(Vector3 center, Vector3 halfExtents, Quaternion orientation) =>
        Shape.Box(center, Vector3.Abs(halfExtents), Matrix3.FromRotation(Rotation.Normalize(orientation)));

    private static int Copy<T>(ReadOnlySpan<T> found, Span<T> room)
    {
        int count = Math.Min(found.Length, room.Length);
        found[..count].CopyTo(room);
        return count;
    }

    private bool Cast(in Shape shape, Vector3 direction, out RaycastHit hit, float maximumDistance, int layerMask, TriggerMode triggers)
    {
        hit = default;
        return World is { } world && world.Cast(shape, direction, maximumDistance, new QueryFilter(layerMask, triggers), out hit);
    }

    private int CastAll(in Shape shape, Vector3 direction, Span<RaycastHit> hits, float maximumDistance, int layerMask, TriggerMode triggers) =>
        World is { } world ? Copy(world.CastAll(shape, direction, maximumDistance, new QueryFilter(layerMask, triggers)), hits) : 0;

    private ReadOnlySpan<Collider> Overlap(scoped in Shape shape, int layerMask, TriggerMode triggers) =>
        World is { } world ? world.Overlap(shape, new QueryFilter(layerMask, triggers)) : default;
}
