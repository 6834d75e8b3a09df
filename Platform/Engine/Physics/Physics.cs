using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

/// <summary>The physics of the whole program: settings, and questions about given colliders.</summary>
public static class Physics
{
    public const int AllLayers = -1;

    /// <summary>All layers but the one that rays ignore.</summary>
    public const int DefaultRaycastLayers = ~(1 << Layers.IgnoreRaycast);

    public static PhysicsScene DefaultScene => PhysicsScene.Default;

    /// <summary>In metres per second squared.</summary>
    public static Vector3 Gravity { get; set => field = SettingChecks.Amount(value); } = new(0, -9.81f, 0);

    /// <summary>What new bodies start with; so are the next four.</summary>
    public static float SleepThreshold { get; set; } = 0.005f;

    public static float DefaultMaxDepenetrationVelocity { get; set => field = SettingChecks.Limit(value); } = 10;

    public static float DefaultMaxAngularSpeed { get; set => field = SettingChecks.Limit(value); } = 7;

    public static int DefaultSolverIterations { get; set; } = 6;

    public static int DefaultSolverVelocityIterations { get; set; } = 1;

    /// <summary>What new colliders start with.</summary>
    public static float DefaultContactOffset { get; set; } = 0.01f;

    /// <summary>What <see cref="TriggerMode.Global"/> means.</summary>
    public static bool QueriesHitTriggers { get; set; } = true;

    /// <summary>Whether rays hit the triangles of meshes from behind.</summary>
    public static bool QueriesHitBackfaces { get; set; }

    /// <summary>Whether queries see transforms that were changed since the last step.</summary>
    public static bool AutoSyncTransforms { get; set; } = true;

    /// <summary>Whether bodies that collide tell their objects; triggers always do.</summary>
    public static bool InvokeCollisionCallbacks { get; set; } = true;

    public static SimulationMode SimulationMode { get; set; }

    /// <summary>Lets queries see all changed transforms from now on; steps do so by themselves.</summary>
    public static void SyncTransforms() => PhysicsWorld.Default.Synchronize();

    /// <summary>Rules out, or allows again, that two colliders meet.</summary>
    public static void IgnoreCollision(Collider a, Collider b, bool ignore = true)
    {
        a.Ignore(b, ignore);
        b.Ignore(a, ignore);
    }

    public static bool GetIgnoreCollision(Collider a, Collider b) => a.Ignores(b);

    public static void IgnoreLayerCollision(int layerA, int layerB, bool ignore = true) =>
        CollisionFilter.Ignore(Layer(layerA), Layer(layerB), ignore);

    public static bool GetIgnoreLayerCollision(int layerA, int layerB) => CollisionFilter.IsIgnored(Layer(layerA), Layer(layerB));

    /// <summary>
    /// Whether two colliders would overlap at some poses, and the shortest way on which the first would have to leave.
    /// </summary>
    public static bool ComputePenetration(Collider a, Vector3 positionA, Quaternion rotationA,
        Collider b, Vector3 positionB, Quaternion rotationB, out Vector3 direction, out float distance)
    {
        direction = default;
        distance = 0;
        if (!a.TryPlaceAt(positionA, rotationA, out Shape shapeA) || !b.TryPlaceAt(positionB, rotationB, out Shape shapeB)
            || !Overlaps.TryDeepest(shapeA, shapeB, 0, out Gap gap))
            return false;
        direction = -gap.Normal;
        distance = -gap.Distance;
        return true;
    }

    /// <summary>The point of a collider, were it at a pose, that is closest to another point; that itself when it lies inside.</summary>
    public static Vector3 ClosestPoint(Vector3 point, Collider collider, Vector3 position, Quaternion rotation) =>
        collider.TryPlaceAt(position, rotation, out Shape shape) ? ClosestPoints.On(shape, point) : point;

    /// <summary>Prepares a mesh for colliders of scale 1, so that the first of them need not.</summary>
    public static void BakeMesh(Mesh mesh, bool convex)
    {
        if (convex)
            CollisionMeshes.HullOf(mesh, Vector3.One);
        else
            CollisionMeshes.SurfaceOf(mesh, Vector3.One);
    }

    /// <summary>The live collider of an instance id; other objects do not count.</summary>
    public static Collider? FindCollider(int instanceId) => EngineObject.FindByInstanceId<Collider>(instanceId);

    public static Rigidbody? FindBody(int instanceId) => EngineObject.FindByInstanceId<Rigidbody>(instanceId);

    private static int Layer(int layer) => RangeChecks.Index(layer, 32, "layers");
}
