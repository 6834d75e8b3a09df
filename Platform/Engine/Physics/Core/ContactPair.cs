using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>Two colliders that are close to each other, and what the last step knew about them.</summary>
internal sealed class ContactPair
{
    public Collider A = null!;
    public Collider B = null!;

    /// <summary>The bodies that they belonged to in the last step.</summary>
    public Rigidbody? BodyA;
    public Rigidbody? BodyB;

    /// <summary>The orders of both colliders, the earlier one first: also the order in which pairs are worked on.</summary>
    public ulong Key;

    /// <summary>Whether the begin of a contact was reported and its end not yet.</summary>
    public bool IsTouching;

    /// <summary>Whether that was the contact of a trigger.</summary>
    public bool IsTrigger;

    /// <summary>Whether layers, masks and the script let the two meet.</summary>
    public bool IsAllowed;

    /// <summary>Whether the surfaces met when the step began; null when the step has not looked.</summary>
    public bool? Meets;

    /// <summary>The step in which the two came together by themselves; 0 when one was put into the other.</summary>
    public int Since;

    /// <summary>That of two that do not touch.</summary>
    public const int Apart = -1;

    /// <summary>
    /// How many seconds into the step a moved body begins to push the other; null for a contact that only has to hold. If set,
    /// the spots are seen from where the centres of mass are then, and their separation is that at the end of the step, if the
    /// other body stood still.
    /// </summary>
    public float? MeetsAfter;

    /// <summary>The next pair in which each of the two touches ground.</summary>
    public ContactPair? NextOfA;
    public ContactPair? NextOfB;

    /// <summary>The island of those that can be pushed, in this step.</summary>
    public int Island;

    /// <summary>Whether one of the two is the ground of the other in this step.</summary>
    public bool IsGround;

    /// <summary>The number of its first contact in the solver.</summary>
    public int FirstContact;

    public int ManifoldCount;
    public Manifold First;

    /// <summary>Room for the other directions in which a mesh is touched; kept when the pair is used again.</summary>
    public Manifold[]? Others;

    public static ulong KeyOf(Collider a, Collider b) =>
        a.Order < b.Order ? (ulong)a.Order << 32 | b.Order : (ulong)b.Order << 32 | a.Order;

    public ref Manifold this[int index]
    {
        get
        {
            if (index == 0)
                return ref First;
            return ref (Others ??= new Manifold[MeshContacts.MaximumManifolds - 1])[index - 1];
        }
    }

    public void Reuse(Collider a, Collider b)
    {
        A = a.Order < b.Order ? a : b;
        B = a.Order < b.Order ? b : a;
        BodyA = A.Body;
        BodyB = B.Body;
        Key = KeyOf(a, b);
        IsTouching = false;
        IsTrigger = false;
        IsAllowed = false;
        Meets = null;
        Since = Apart;
        ManifoldCount = 0;
    }

    /// <summary>Finds the contacts where the shapes are now; impulses of contacts that last are kept.</summary>
    public void Refresh(Vector3 centerA, Vector3 centerB)
    {
        ref readonly Shape a = ref A.Shape;
        ref readonly Shape b = ref B.Shape;
        if (a.Kind != ShapeKind.Mesh && b.Kind != ShapeKind.Mesh)
        {
            if (!Contacts.Between(a, b, out Manifold found))
            {
                ManifoldCount = 0;
                return;
            }
            Anchor(ref found, centerA, centerB);
            if (ManifoldCount > 0)
                found.Continue(First);
            First = found;
            ManifoldCount = 1;
            return;
        }
        RefreshMesh(a, b, centerA, centerB);
    }

    /// <summary>Replaces the contact of two convex shapes by one that pushes one of them out of the other along a given way.</summary>
    public void PushOut(Collider mover, Vector3 way, Vector3 centerA, Vector3 centerB)
    {
        float depth = GroundOf(mover).Reach(way) + mover.Shape.Reach(-way);
        Vector3 middle = mover.Shape.Support(-way) + way * (depth / 2 - mover.Shape.Radius);
        var gap = new Gap { Distance = -depth, Normal = ReferenceEquals(A, mover) ? -way : way, OnA = middle, OnB = middle };
        First = new Manifold { Normal = gap.Normal };
        Contacts.AddSpots(A.Shape, B.Shape, gap, ref First);
        Anchor(ref First, centerA, centerB);
    }

    /// <summary>The shape that the mover touches.</summary>
    public ref readonly Shape GroundOf(Collider mover) => ref (ReferenceEquals(A, mover) ? B : A).Shape;

    /// <summary>The smallest separation of all spots.</summary>
    public float Separation()
    {
        float separation = float.MaxValue;
        for (int i = 0; i < ManifoldCount; i++)
            separation = MathF.Min(separation, this[i].Separation());
        return separation;
    }

    /// <summary>Whether the last step had to keep the two apart, which it also does across a small gap.</summary>
    public bool HasPushed()
    {
        for (int i = 0; i < ManifoldCount; i++)
        {
            ref Manifold manifold = ref this[i];
            for (int k = 0; k < manifold.Count; k++)
            {
                if (manifold.Spots[k].StepImpulse > 0)
                    return true;
            }
        }
        return false;
    }

    private void RefreshMesh(in Shape a, in Shape b, Vector3 centerA, Vector3 centerB)
    {
        if (a.Kind == ShapeKind.Mesh && b.Kind == ShapeKind.Mesh)
        {
            ManifoldCount = 0; // two surfaces have no inside to push out of, though one may have been solid before
            return;
        }

        Span<Manifold> found = stackalloc Manifold[MeshContacts.MaximumManifolds];
        int count = a.Kind == ShapeKind.Mesh ? MeshContacts.Between(a, b, found) : MeshContacts.Between(b, a, found);
        for (int i = 0; i < count; i++)
        {
            if (a.Kind != ShapeKind.Mesh)
                found[i].Normal = -found[i].Normal;
            Anchor(ref found[i], centerA, centerB);
            for (int k = 0; k < ManifoldCount; k++)
                found[i].Continue(this[k]);
        }
        ManifoldCount = count;
        for (int i = 0; i < count; i++)
            this[i] = found[i];
    }

    private static void Anchor(ref Manifold manifold, Vector3 centerA, Vector3 centerB)
    {
        for (int i = 0; i < manifold.Count; i++)
        {
            ref Spot spot = ref manifold.Spots[i];
            spot.FromA = spot.Point - centerA;
            spot.FromB = spot.Point - centerB;
        }
    }
}
