using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>Tells whether a cast meets a collider whose box it has met.</summary>
internal interface ICast
{
    bool Meets(Collider collider, float maximum, out CastHit hit);
}

internal struct RayCast : ICast
{
    public Vector3 Origin, Direction;
    public QueryFilter Filter;
    public bool BackFaces;

    public readonly bool Meets(Collider collider, float maximum, out CastHit hit)
    {
        hit = default;
        return Filter.Allows(collider) && RayCasts.Cast(collider.Shape, Origin, Direction, maximum, BackFaces, out hit);
    }
}

internal struct ShapeCast : ICast
{
    public Shape Shape;
    public Vector3 Direction;
    public QueryFilter Filter;

    public readonly bool Meets(Collider collider, float maximum, out CastHit hit)
    {
        hit = default;
        return Filter.Allows(collider) && ShapeCasts.Cast(Shape, collider.Shape, Direction, maximum, out hit);
    }
}

/// <summary>A collider on its way, among what would stop it.</summary>
internal struct ColliderSweep : ICast
{
    public Collider Mover;
    public Shape Shape;
    public Vector3 Direction;
    public bool IgnoresBodies;

    /// <summary>Whether it passes what is moved by hand: such a body has struck it, or would have, when the step was solved.</summary>
    public bool IgnoresMovers;

    /// <summary>The same for surfaces of triangles. Whoever only touches one may still run into another side of it.</summary>
    public bool IgnoresMovingMeshes;
    public bool HitsTriggers;

    public readonly bool Meets(Collider collider, float maximum, out CastHit hit)
    {
        hit = default;
        bool isIgnored = collider.Body switch
        {
            null => false,
            { IsDynamic: true } => IgnoresBodies,
            var body => body.IsActive && (collider.Shape.Kind == ShapeKind.Mesh ? IgnoresMovingMeshes : IgnoresMovers),
        };
        return !isIgnored && CollisionFilter.IsObstacle(Mover, collider, HitsTriggers)
            && ShapeCasts.Cast(Shape, collider.Shape, Direction, maximum, out hit);
    }
}

/// <summary>A ray among what would stop a collider.</summary>
internal struct SurfaceProbe : ICast
{
    public Collider Mover;
    public Vector3 Origin, Direction;

    public readonly bool Meets(Collider collider, float maximum, out CastHit hit)
    {
        hit = default;
        return CollisionFilter.IsObstacle(Mover, collider) && RayCasts.Cast(collider.Shape, Origin, Direction, maximum, false, out hit);
    }
}

/// <summary>Keeps the nearest hit.</summary>
internal struct Nearest<T>(T cast) : BoundsTree.ICastVisitor where T : struct, ICast
{
    private readonly T _cast = cast;

    public Collider? Collider;
    public CastHit Hit;

    public float Visit(Collider collider, float maximum)
    {
        if (!_cast.Meets(collider, maximum, out CastHit hit))
            return maximum;
        Collider = collider;
        Hit = hit;
        return hit.Distance;
    }
}

/// <summary>Collects one hit for each collider.</summary>
internal readonly struct All<T>(T cast, List<RaycastHit> hits) : BoundsTree.ICastVisitor where T : struct, ICast
{
    public float Visit(Collider collider, float maximum)
    {
        if (cast.Meets(collider, maximum, out CastHit hit))
            hits.Add(hit.For(collider));
        return maximum;
    }
}
