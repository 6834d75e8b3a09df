using System.Numerics;
using Engine.PhysicsCore;

namespace Engine;

public sealed partial class Rigidbody
{
    /// <summary>The first thing that the body's colliders would meet if it moved along a direction.</summary>
    public bool SweepTest(Vector3 direction, out RaycastHit hit, float maximumDistance = float.PositiveInfinity,
        TriggerMode triggers = TriggerMode.Global)
    {
        hit = default;
        foreach (RaycastHit candidate in SweepTestAll(direction, maximumDistance, triggers))
        {
            if (hit.ColliderId == 0 || candidate.Distance < hit.Distance)
                hit = candidate;
        }
        return hit.ColliderId != 0;
    }

    /// <summary>All that it would meet, in no particular order: the nearest hit for each collider.</summary>
    public RaycastHit[] SweepTestAll(Vector3 direction, float maximumDistance = float.PositiveInfinity,
        TriggerMode triggers = TriggerMode.Global)
    {
        RefreshPose();
        if (_world is null || !QueryLimits.Normalize(direction, ref maximumDistance, out direction))
            return [];
        var hits = new List<RaycastHit>();
        foreach (Collider part in _parts)
        {
            var sweep = new ColliderSweep
            {
                Mover = part,
                Shape = part.Shape,
                Direction = direction,
                HitsTriggers = QueryFilter.HitsTriggers(triggers),
            };
            if (part.Leaf != 0 && !part.IsTrigger)
                _world.SweepAll(sweep, maximumDistance, hits);
        }
        return [.. hits.GroupBy(h => h.ColliderId).Select(g => g.MinBy(h => h.Distance))];
    }
}
