using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>Tells the contacts with a ground of several pieces from those with what their neighbours hide.</summary>
internal static class Seams
{
    /// <summary>What stands out of the ground by no more, in metres, stops nothing.</summary>
    private const float Level = 0.002f;

    /// <summary>How far a contact's normal can lean before it matters which one of two is right: as a cosine.</summary>
    private const float SameNormal = 0.999999f;
    private const float SameNormalOfFace = 0.9999f;

    /// <summary>What belongs to a touched edge or face may lean away from the normal by this, as a sine.</summary>
    private const float Lean = 0.01f;

    /// <summary>Takes from a pair the contacts that lie no higher than the ground of the other pair.</summary>
    public static void Drop(Collider mover, ContactPair pair, ContactPair next)
    {
        int kept = 0;
        for (int i = 0; i < pair.ManifoldCount; i++)
        {
            bool isHidden = false;
            for (int k = 0; k < next.ManifoldCount && !isHidden; k++)
                isHidden = IsHidden(mover, pair, pair[i], next, next[k]) && !IsHidden(mover, next, next[k], pair, pair[i]);
            if (!isHidden)
                pair[kept++] = pair[i];
        }
        pair.ManifoldCount = kept;
    }

    /// <summary>Whether all of the edge or face that is touched lies below the plane in which the mover touches another ground.</summary>
    private static bool IsHidden(Collider mover, ContactPair pair, in Manifold contact, ContactPair next, in Manifold ground)
    {
        bool isA = ReferenceEquals(pair.A, mover);
        Vector3 normal = isA ? -contact.Normal : contact.Normal;
        Vector3 up = ReferenceEquals(next.A, mover) ? -ground.Normal : ground.Normal;
        if (Vector3.Dot(normal, up) > (contact.Count == 1 ? SameNormal : SameNormalOfFace))
            return false;

        float top = float.MinValue;
        for (int i = 0; i < ground.Count; i++)
            top = MathF.Max(top, Vector3.Dot(ground.Spots[i].Point, up) - ground.Spots[i].Separation * 0.5f);
        top += Level;
        for (int i = 0; i < contact.Count; i++)
        {
            ref readonly Spot spot = ref contact.Spots[i];
            if (Vector3.Dot(spot.Point - normal * (spot.Separation * 0.5f), up) > top)
                return false;
        }

        Shape shape = (isA ? pair.B : pair.A).Shape;
        if (shape.Kind == ShapeKind.Mesh)
            shape = MeshContacts.FaceOf(shape, contact.Triangle);
        Vector3 outward = Vector3.Normalize(normal + Lean * up);
        return Vector3.Dot(shape.Support(outward) + outward * shape.Radius, up) <= top;
    }
}
