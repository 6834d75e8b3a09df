namespace Engine.PhysicsCore;

/// <summary>Tells whether two colliders may meet, by their layers, masks and what the script has ruled out.</summary>
internal static class CollisionFilter
{
    private static readonly int[] IgnoredLayers = new int[32];

    public static bool IsIgnored(int layerA, int layerB) => (IgnoredLayers[layerA] & 1 << layerB) != 0;

    public static void Ignore(int layerA, int layerB, bool ignore)
    {
        Set(ref IgnoredLayers[layerA], layerB, ignore);
        Set(ref IgnoredLayers[layerB], layerA, ignore);
    }

    public static bool Allows(Collider a, Collider b)
    {
        if (!a.DetectsCollisions || !b.DetectsCollisions || a.Ignores(b))
            return false;
        int layerA = a.Layer, layerB = b.Layer;
        int opinionA = Opinion(a, layerB), opinionB = Opinion(b, layerA);
        if (opinionA == 0 && opinionB == 0)
            return !IsIgnored(layerA, layerB);
        if (opinionA == 0 || opinionB == 0 || opinionA == opinionB)
            return opinionA + opinionB > 0;
        if (a.LayerOverridePriority != b.LayerOverridePriority)
            return (a.LayerOverridePriority > b.LayerOverridePriority ? opinionA : opinionB) > 0;
        return false; // of equal rank, one that excludes wins
    }

    /// <summary>Whether a collider on its way would meet another one. What its object carries along is never in its way.</summary>
    public static bool IsObstacle(Collider mover, Collider other, bool orTrigger = false) =>
        (orTrigger || !other.IsTrigger) && !ReferenceEquals(mover, other) && (mover.Body is null || !ReferenceEquals(mover.Body, other.Body))
        && Allows(mover, other) && !other.Transform.IsChildOf(mover.Transform);

    /// <summary>What a collider's own masks say about a layer: 1 to meet it, -1 not to, 0 nothing.</summary>
    private static int Opinion(Collider collider, int layer)
    {
        int exclude = collider.ExcludeLayers, include = collider.IncludeLayers;
        if (collider.Body is { } body)
        {
            exclude |= body.ExcludeLayers;
            include |= body.IncludeLayers;
        }
        if ((exclude >> layer & 1) != 0)
            return -1;
        return include >> layer & 1;
    }

    private static void Set(ref int mask, int layer, bool value) => mask = value ? mask | 1 << layer : mask & ~(1 << layer);
}
