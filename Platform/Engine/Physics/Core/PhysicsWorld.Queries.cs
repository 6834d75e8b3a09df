using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.PhysicsCore;

internal sealed partial class PhysicsWorld
{
    private readonly List<Collider> _candidates = [];
    private readonly List<Collider> _found = [];
    private readonly List<RaycastHit> _hits = [];

    public bool Raycast(Vector3 origin, Vector3 direction, float maximum, in QueryFilter filter, out RaycastHit hit)
    {
        hit = default;
        if (!QueryLimits.Normalize(direction, ref maximum, out direction))
            return false;
        Prepare();
        var search = new Nearest<RayCast>(RayOf(origin, direction, filter));
        _tree.Cast(new BoxRay(origin, direction), maximum, ref search);
        if (search.Collider is null)
            return false;
        hit = search.Hit.For(search.Collider);
        return true;
    }

    /// <summary>One hit for each collider on the way, in no particular order. They stand there until the next query.</summary>
    public ReadOnlySpan<RaycastHit> RaycastAll(Vector3 origin, Vector3 direction, float maximum, scoped in QueryFilter filter)
    {
        _hits.Clear();
        if (!QueryLimits.Normalize(direction, ref maximum, out direction))
            return default;
        Prepare();
        var search = new All<RayCast>(RayOf(origin, direction, filter), _hits);
        _tree.Cast(new BoxRay(origin, direction), maximum, ref search);
        return CollectionsMarshal.AsSpan(_hits);
    }

    public bool Cast(in Shape shape, Vector3 direction, float maximum, in QueryFilter filter, out RaycastHit hit)
    {
        hit = default;
        if (!QueryLimits.Normalize(direction, ref maximum, out direction))
            return false;
        Prepare();
        var search = new Nearest<ShapeCast>(new ShapeCast { Shape = shape, Direction = direction, Filter = filter });
        Sweep(shape, direction, maximum, ref search);
        if (search.Collider is null)
            return false;
        hit = search.Hit.For(search.Collider);
        return true;
    }

    public ReadOnlySpan<RaycastHit> CastAll(scoped in Shape shape, Vector3 direction, float maximum, scoped in QueryFilter filter)
    {
        _hits.Clear();
        if (!QueryLimits.Normalize(direction, ref maximum, out direction))
            return default;
        Prepare();
        var search = new All<ShapeCast>(new ShapeCast { Shape = shape, Direction = direction, Filter = filter }, _hits);
        Sweep(shape, direction, maximum, ref search);
        return CollectionsMarshal.AsSpan(_hits);
    }

    /// <summary>The colliders that a shape touches. They stand there until the next query.</summary>
    public ReadOnlySpan<Collider> Overlap(scoped in Shape shape, scoped in QueryFilter filter)
    {
        Prepare();
        _found.Clear();
        _candidates.Clear();
        _tree.Overlap(shape.Bounds, _candidates);
        foreach (Collider candidate in _candidates)
        {
            if (filter.Allows(candidate) && Overlaps.Between(shape, candidate.Shape))
                _found.Add(candidate);
        }
        return CollectionsMarshal.AsSpan(_found);
    }

    /// <summary>The first collider that would stop another one on its way; null when the way is free.</summary>
    public Collider? SweepFirst(in ColliderSweep sweep, float maximum, out CastHit hit)
    {
        var search = new Nearest<ColliderSweep>(sweep);
        Sweep(sweep.Shape, sweep.Direction, maximum, ref search);
        hit = search.Hit;
        return search.Collider;
    }

    /// <summary>Appends all that a collider would meet on its way, once for each.</summary>
    public void SweepAll(in ColliderSweep sweep, float maximum, List<RaycastHit> hits)
    {
        var search = new All<ColliderSweep>(sweep, hits);
        Sweep(sweep.Shape, sweep.Direction, maximum, ref search);
    }

    /// <summary>Lists what would stop a collider and overlaps it, were it a shape.</summary>
    public void FindOverlaps(Collider mover, in Shape shape, List<Overlap> overlaps)
    {
        overlaps.Clear();
        _candidates.Clear();
        _tree.Overlap(shape.Bounds, _candidates);
        foreach (Collider candidate in _candidates)
        {
            if (CollisionFilter.IsObstacle(mover, candidate) && Overlaps.TryDeepest(shape, candidate.Shape, 0, out Gap gap)
                && gap.Distance < -1e-4f)
                overlaps.Add(new Overlap(candidate, gap));
        }
    }

    /// <summary>The first surface that a ray of unit direction meets among what would stop a collider.</summary>
    public bool TryFindSurface(Collider mover, Vector3 origin, Vector3 direction, float maximum, out CastHit hit)
    {
        var search = new Nearest<SurfaceProbe>(new SurfaceProbe { Mover = mover, Origin = origin, Direction = direction });
        _tree.Cast(new BoxRay(origin, direction), maximum, ref search);
        hit = search.Hit;
        return search.Collider is not null;
    }

    private static RayCast RayOf(Vector3 origin, Vector3 direction, in QueryFilter filter) =>
        new() { Origin = origin, Direction = direction, Filter = filter, BackFaces = Physics.QueriesHitBackfaces };

    /// <summary>Visits what a shape may meet on its way, near things first.</summary>
    private void Sweep<T>(in Shape shape, Vector3 direction, float maximum, ref T visitor) where T : struct, BoundsTree.ICastVisitor
    {
        Bounds bounds = shape.Bounds;
        _tree.Cast(new BoxRay(bounds.Center, direction, bounds.Extents), maximum, ref visitor);
    }

    private void Prepare()
    {
        if (Physics.AutoSyncTransforms)
            Synchronize();
    }
}
