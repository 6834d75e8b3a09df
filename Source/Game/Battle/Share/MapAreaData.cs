using System.Numerics;

namespace Game;

/// <summary>Equality has a tolerance and the hash has none: keep areas in lists, not in sets or as keys.</summary>
[Serializable]
public sealed class MapAreaData : IEquatable<MapAreaData>
{
    private const float SquaredTolerance = 9.9999994e-11f;

    /// <summary>The corners on the ground: x and z of the world.</summary>
    public Vector2[]? bounds;

    public bool Equals(MapAreaData? other)
    {
        if (other is null)
            return false;
        if (bounds is null || other.bounds is null)
            return bounds == other.bounds;
        return bounds.Length == other.bounds.Length
            && bounds.Zip(other.bounds, Vector2.DistanceSquared).All(static squared => squared < SquaredTolerance);
    }

    public override bool Equals(object? other) => Equals(other as MapAreaData);

    public override int GetHashCode() =>
        bounds?.Aggregate(17, static (hash, corner) => unchecked(hash * 31 + (corner.X.GetHashCode() ^ corner.Y.GetHashCode() << 2))) ?? 0;
}
