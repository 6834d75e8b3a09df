namespace Engine.PhysicsCore;

/// <summary>A collider that a shape overlaps. The gap leads from the shape to the collider.</summary>
internal readonly record struct Overlap(Collider Collider, Gap Gap);

internal static class Overlaps
{
    public static bool Between(in Shape a, in Shape b)
    {
        if (!a.Bounds.Intersects(b.Bounds))
            return false;
        if (a.Kind == ShapeKind.Mesh)
            return b.Kind != ShapeKind.Mesh && MeshContacts.Overlaps(a, b);
        return b.Kind == ShapeKind.Mesh ? MeshContacts.Overlaps(b, a) : Gap.Overlaps(a, b);
    }

    /// <summary>The deepest overlap of two shapes, or their gap up to a maximum. Two meshes never overlap.</summary>
    public static bool TryDeepest(in Shape a, in Shape b, float maximum, out Gap gap)
    {
        gap = default;
        if (a.Kind == ShapeKind.Mesh)
            return b.Kind != ShapeKind.Mesh && MeshContacts.TryDeepest(a, b, maximum, out gap);
        if (b.Kind != ShapeKind.Mesh)
        {
            gap = Gap.Between(a, b, maximum);
            return gap.Distance <= maximum;
        }
        if (!MeshContacts.TryDeepest(b, a, maximum, out gap))
            return false;
        (gap.OnA, gap.OnB) = (gap.OnB, gap.OnA);
        gap.Normal = -gap.Normal;
        return true;
    }
}
