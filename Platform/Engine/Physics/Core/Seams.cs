using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>
/// What moves over a ground of several pieces comes upon sides and edges that the next piece hides. They carry it, but they
/// do not stop it.
/// </summary>
internal static class Seams
{
    /// <summary>What stands out of the ground by no more, in metres, stops nothing.</summary>
    private const float Level = 0.002f;

    /// <summary>
    /// The cosine of the angle between two normals that are as good as the same. One spot is the place where something
    /// rolls: there the slightest slant is felt.
    /// </summary>
    private const float SameNormal = 0.9999f;
    private const float SameNormalOfOneSpot = 0.999999f;

    /// <summary>The cosine of the angle up to which a contact carries what the other piece also carries.</summary>
    private const float Carrying = 0.7f;

    /// <summary>An edge or a face is touched as far as it does not lean away from the contact by more, as a sine.</summary>
    private const float Lean = 0.01f;

    /// <summary>Mends the contacts of one pair that the ground of the other hides.</summary>
    public static void Mend(Collider mover, ContactPair pair, ContactPair other)
    {
        int kept = 0;
        for (int i = 0; i < pair.ManifoldCount; i++)
        {
            bool isKept = true;
            for (int k = 0; k < other.ManifoldCount && isKept; k++)
            {
                Vector3 up = NormalTo(mover, other, other[k]);
                if (IsHidden(mover, pair, pair[i], other[k], up) && !IsHidden(mover, other, other[k], pair[i], NormalTo(mover, pair, pair[i])))
                    isKept = TryCarry(mover, ref pair[i], ReferenceEquals(pair.A, mover) ? -up : up);
            }
            if (isKept)
                pair[kept++] = pair[i];
        }
        pair.ManifoldCount = kept;
    }

    public static Vector3 NormalTo(Collider mover, ContactPair pair, in Manifold contact) =>
        ReferenceEquals(pair.A, mover) ? -contact.Normal : contact.Normal;

    /// <summary>Whether all of the edge or face that is touched lies no higher than the ground on which the mover is.</summary>
    private static bool IsHidden(Collider mover, ContactPair pair, in Manifold contact, in Manifold ground, Vector3 up)
    {
        Vector3 normal = NormalTo(mover, pair, contact);
        float cosine = Vector3.Dot(normal, up);
        if (cosine > (contact.Count == 1 ? SameNormalOfOneSpot : SameNormal) || cosine < -Carrying)
            return false;
        float top = HighestSpot(ground, up, up) + Level;
        if (HighestSpot(contact, normal, up) > top)
            return false;

        Shape touched = pair.GroundOf(mover);
        if (touched.Kind == ShapeKind.Mesh)
            touched = MeshContacts.FaceOf(touched, contact.Triangle);
        Vector3 outward = Vector3.Normalize(normal + Lean * up);
        return Vector3.Dot(touched.Support(outward) + outward * touched.Radius, up) <= top;
    }

    /// <summary>The height of the highest spot, on the surface of the ground.</summary>
    private static float HighestSpot(in Manifold contact, Vector3 normal, Vector3 up)
    {
        float highest = float.MinValue;
        for (int i = 0; i < contact.Count; i++)
        {
            ref readonly Spot spot = ref contact.Spots[i];
            highest = MathF.Max(highest, Vector3.Dot(spot.Point - normal * (spot.Separation * 0.5f), up));
        }
        return highest;
    }

    /// <summary>Lets a contact push as the other ground does. What is round rolls over it, and is not carried beside its middle.</summary>
    private static bool TryCarry(Collider mover, ref Manifold contact, Vector3 normal)
    {
        float cosine = Vector3.Dot(contact.Normal, normal);
        if (cosine < Carrying || mover.Shape.Radius > 0)
            return false;
        contact.Normal = normal;
        for (int i = 0; i < contact.Count; i++)
            contact.Spots[i].Separation *= cosine;
        return true;
    }
}
