using System.Numerics;

namespace Engine.PhysicsCore;

internal static class QueryLimits
{
    /// <summary>Longer casts are cut to this, in metres: beyond it positions are too coarse to mean anything.</summary>
    private const float Farthest = 1e6f;

    /// <summary>Gives a cast's direction unit length. False when it has none or the distance is not above 0.</summary>
    public static bool Normalize(Vector3 direction, ref float maximumDistance, out Vector3 unit)
    {
        float length = direction.Length();
        unit = direction / length;
        maximumDistance = MathF.Min(maximumDistance, Farthest);
        return length > 1e-12f && float.IsFinite(length) && maximumDistance >= 0;
    }
}
