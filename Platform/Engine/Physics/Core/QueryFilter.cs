namespace Engine.PhysicsCore;

/// <summary>Which colliders a query finds.</summary>
internal readonly struct QueryFilter(int layerMask, TriggerMode triggers)
{
    private readonly bool _hitsTriggers = triggers == TriggerMode.Hit || triggers != TriggerMode.Ignore && Physics.QueriesHitTriggers;

    public bool Allows(Collider collider) =>
        (layerMask >> collider.Layer & 1) != 0 && (_hitsTriggers || !collider.IsTrigger);
}
