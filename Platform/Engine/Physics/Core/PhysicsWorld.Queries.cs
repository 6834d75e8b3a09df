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
        var search = new NearestRayHit { Origin = origin, Direction = direction, Filter = filter, BackFaces = Physics.QueriesHitBackfaces };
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
        var search = new AllRayHits { Origin = origin, Direction = direction, Filter = filter, BackFaces = Physics.QueriesHitBackfaces, Hits = _hits };
        _tree.Cast(new BoxRay(origin, direction), maximum, ref search);
        return CollectionsMarshal.AsSpan(_hits);
    }

    public bool Cast(in Shape shape, Vector3 direction, float maximum, in QueryFilter filter, out RaycastHit hit)
    {
        hit = default;
        if (!QueryLimits.Normalize(direction, ref maximum, out direction))
            return false;
        Prepare();
        var search = new NearestShapeHit { Shape = shape, Direction = direction, Filter = filter };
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
        var search = new AllShapeHits { Shape = shape, Direction = direction, Filter = filter, Hits = _hits };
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
    public Collider? SweepFirst(Collider mover, in Shape shape, Vector3 direction, float maximum, out CastHit hit, bool meetsBodies = true)
    {
        var search = new NearestObstacle { Mover = mover, Shape = shape, Direction = direction, MeetsBodies = meetsBodies };
        Sweep(shape, direction, maximum, ref search);
        hit = search.Hit;
        return search.Collider;
    }

    /// <summary>The deepest overlap of a collider, were it a shape, with what would stop it.</summary>
    public bool TryFindDeepest(Collider mover, in Shape shape, out Gap deepest)
    {
        deepest = default;
        _candidates.Clear();
        _tree.Overlap(shape.Bounds, _candidates);
        foreach (Collider candidate in _candidates)
        {
            if (IsObstacle(mover, candidate) && Overlaps.TryDeepest(shape, candidate.Shape, 0, out Gap gap) && gap.Distance < deepest.Distance)
                deepest = gap;
        }
        return deepest.Distance < -1e-4f;
    }

    /// <summary>The normal of the first surface that a ray of unit direction meets among what would stop a collider.</summary>
    public bool TryFindSurface(Collider mover, Vector3 origin, Vector3 direction, float maximum, out Vector3 normal)
    {
        var search = new NearestSurface { Mover = mover, Origin = origin, Direction = direction };
        _tree.Cast(new BoxRay(origin, direction), maximum, ref search);
        normal = search.Normal;
        return search.IsFound;
    }

    /// <summary>Everything that a collider would meet on its way, once for each.</summary>
    public void SweepAll(Collider mover, in Shape shape, Vector3 direction, float maximum, bool hitsTriggers, List<RaycastHit> hits)
    {
        var search = new AllObstacles { Mover = mover, Shape = shape, Direction = direction, HitsTriggers = hitsTriggers, Hits = hits };
        Sweep(shape, direction, maximum, ref search);
    }

    private static bool IsObstacle(Collider mover, Collider other, bool orTrigger = false) =>
        (orTrigger || !other.IsTrigger) && !ReferenceEquals(mover, other) && (mover.Body is null || !ReferenceEquals(mover.Body, other.Body))
        && CollisionFilter.Allows(mover, other) && !other.Transform.IsChildOf(mover.Transform);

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

    private struct NearestRayHit : BoundsTree.ICastVisitor
    {
        public Vector3 Origin, Direction;
        public QueryFilter Filter;
        public bool BackFaces;
        public Collider? Collider;
        public CastHit Hit;

        public float Visit(Collider collider, float maximum)
        {
            if (!Filter.Allows(collider) || !RayCasts.Cast(collider.Shape, Origin, Direction, maximum, BackFaces, out CastHit hit))
                return maximum;
            Collider = collider;
            Hit = hit;
            return hit.Distance;
        }
    }

    private struct AllRayHits : BoundsTree.ICastVisitor
    {
        public Vector3 Origin, Direction;
        public QueryFilter Filter;
        public bool BackFaces;
        public List<RaycastHit> Hits;

        public readonly float Visit(Collider collider, float maximum)
        {
            if (Filter.Allows(collider) && RayCasts.Cast(collider.Shape, Origin, Direction, maximum, BackFaces, out CastHit hit))
                Hits.Add(hit.For(collider));
            return maximum;
        }
    }

    private struct NearestShapeHit : BoundsTree.ICastVisitor
    {
        public Shape Shape;
        public Vector3 Direction;
        public QueryFilter Filter;
        public Collider? Collider;
        public CastHit Hit;

        public float Visit(Collider collider, float maximum)
        {
            if (!Filter.Allows(collider) || !ShapeCasts.Cast(Shape, collider.Shape, Direction, maximum, out CastHit hit))
                return maximum;
            Collider = collider;
            Hit = hit;
            return hit.Distance;
        }
    }

    private struct AllShapeHits : BoundsTree.ICastVisitor
    {
        public Shape Shape;
        public Vector3 Direction;
        public QueryFilter Filter;
        public List<RaycastHit> Hits;

        public readonly float Visit(Collider collider, float maximum)
        {
            if (Filter.Allows(collider) && ShapeCasts.Cast(Shape, collider.Shape, Direction, maximum, out CastHit hit))
                Hits.Add(hit.For(collider));
            return maximum;
        }
    }

    private struct NearestObstacle : BoundsTree.ICastVisitor
    {
        public Collider Mover;
        public Shape Shape;
        public Vector3 Direction;
        public bool MeetsBodies;
        public Collider? Collider;
        public CastHit Hit;

        public float Visit(Collider collider, float maximum)
        {
            if (!MeetsBodies && IsDynamic(collider) || !IsObstacle(Mover, collider)
                || !ShapeCasts.Cast(Shape, collider.Shape, Direction, maximum, out CastHit hit))
                return maximum;
            Collider = collider;
            Hit = hit;
            return hit.Distance;
        }
    }

    private struct AllObstacles : BoundsTree.ICastVisitor
    {
        public Collider Mover;
        public Shape Shape;
        public Vector3 Direction;
        public bool HitsTriggers;
        public List<RaycastHit> Hits;

        public readonly float Visit(Collider collider, float maximum)
        {
            if (IsObstacle(Mover, collider, HitsTriggers) && ShapeCasts.Cast(Shape, collider.Shape, Direction, maximum, out CastHit hit))
                Hits.Add(hit.For(collider));
            return maximum;
        }
    }

    private struct NearestSurface : BoundsTree.ICastVisitor
    {
        public Collider Mover;
        public Vector3 Origin, Direction;
        public bool IsFound;
        public Vector3 Normal;

        public float Visit(Collider collider, float maximum)
        {
            if (!IsObstacle(Mover, collider) || !RayCasts.Cast(collider.Shape, Origin, Direction, maximum, false, out CastHit hit))
                return maximum;
            IsFound = true;
            Normal = hit.Normal;
            return hit.Distance;
        }
    }
}
