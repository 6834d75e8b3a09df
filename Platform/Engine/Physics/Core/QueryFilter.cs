/*
 * Tests a collider's layer bit and trigger flag for a query; modes other than Hit and Ignore
 * follow the global setting as it was at construction.
 */
namespace Engine.PhysicsCore;

/// <summary>Which colliders a query finds.</summary>
internal readonly struct QueryFilter(int layerMask, TriggerMode triggers)
{
    private readonly bool _hitsTriggers = HitsTriggers(triggers);

    public bool Allows(Collider collider) =>
        (layerMask >> collider.Layer & 1) != 0 && (_hitsTriggers || !collider.IsTrigger);

    public static bool HitsTriggers(TriggerMode triggers) =>
        triggers == TriggerMode.Hit || triggers != TriggerMode.Ignore && Physics.QueriesHitTriggers;
}
