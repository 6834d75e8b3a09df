using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>Finds where two shapes touch or are about to.</summary>
internal static class Contacts
{
    /// <summary>Gaps up to this are contacts already, so that the solver can stop things before they overlap.</summary>
    public const float Margin = 0.02f;

    private const int MaximumCorners = 2 * ConvexHull.MaximumFaceCorners;

    /// <summary>The contact of two convex shapes. False when they are farther apart than the margin.</summary>
    public static bool Between(in Shape a, in Shape b, out Manifold manifold)
    {
        if (a.Kind == ShapeKind.Box && b.Kind == ShapeKind.Box)
            return BoxContacts.Between(a, b, out manifold);

        manifold = default;
        Gap gap = Gap.Between(a, b, Margin);
        if (gap.Distance > Margin)
            return false;
        manifold.Normal = gap.Normal;
        AddSpots(a, b, gap, ref manifold);
        return true;
    }

    /// <summary>Fills in the spots for a known normal: the touching faces of both shapes, cut to what they share.</summary>
    public static void AddSpots(in Shape a, in Shape b, in Gap gap, ref Manifold manifold)
    {
        Span<Vector3> faceA = stackalloc Vector3[ConvexHull.MaximumFaceCorners];
        Span<Vector3> faceB = stackalloc Vector3[ConvexHull.MaximumFaceCorners];
        int cornersA = a.Face(gap.Normal, faceA);
        int cornersB = b.Face(-gap.Normal, faceB);
        if (TryCut(faceA, cornersA, faceB, cornersB, gap.Normal, ref manifold))
            return;
        if (cornersA == 2)
            cornersB = KeepEdge(faceB[..cornersB], -gap.Normal, faceA);
        else if (cornersB == 2)
            cornersA = KeepEdge(faceA[..cornersA], gap.Normal, faceB);
        if (cornersA != 2 || cornersB != 2 || !TryCut(faceA, cornersA, faceB, cornersB, gap.Normal, ref manifold))
            manifold.Add((gap.OnA + gap.OnB) * 0.5f, gap.Distance);
    }

    /// <summary>False when neither face lies flat against the normal, or one lies beside the other.</summary>
    private static bool TryCut(Span<Vector3> faceA, int cornersA, Span<Vector3> faceB, int cornersB, Vector3 normal, ref Manifold manifold)
    {
        if (cornersA == 2 && cornersB == 2 && AreParallel(faceA, faceB))
            cornersA = Widen(faceA, normal);

        // The face that lies flatter against the normal cuts the other. When none does, two edges cross in one point.
        float flatnessA = cornersA >= 3 && cornersB > 1 ? Flatness(faceA, normal) : 0;
        float flatnessB = cornersB >= 3 && cornersA > 1 ? Flatness(faceB, normal) : 0;
        if (MathF.Max(flatnessA, flatnessB) < 0.95f)
            return false;
        bool cutByA = flatnessA >= flatnessB;
        ReadOnlySpan<Vector3> cutter = cutByA ? faceA[..cornersA] : faceB[..cornersB];
        ReadOnlySpan<Vector3> cut = cutByA ? faceB[..cornersB] : faceA[..cornersA];
        Vector3 outward = cutByA ? normal : -normal;
        Span<Vector3> points = stackalloc Vector3[MaximumCorners];
        Span<Vector3> spare = stackalloc Vector3[MaximumCorners];
        Span<float> separations = stackalloc float[MaximumCorners];
        int count = Cut(cutter, cut, outward, points, spare, separations);
        if (count == 0)
            return false;
        manifold.AddBest(points[..count], separations[..count], isUneven: false);
        return true;
    }

    /// <summary>
    /// Leaves of a face that is only touched at its rim the edge along which something round lies. Gives the number of corners.
    /// </summary>
    private static int KeepEdge(Span<Vector3> face, Vector3 outward, ReadOnlySpan<Vector3> segment)
    {
        const float level = 1e-3f; // metres
        float top = float.MinValue;
        foreach (Vector3 corner in face)
            top = MathF.Max(top, Vector3.Dot(corner, outward));
        for (int i = 0; i < face.Length && face.Length > 2; i++)
        {
            Vector3 from = face[i], to = face[(i + 1) % face.Length];
            if (MathF.Min(Vector3.Dot(from, outward), Vector3.Dot(to, outward)) < top - level || !AreParallel([from, to], segment))
                continue;
            face[0] = from;
            face[1] = to;
            return 2;
        }
        return face.Length;
    }

    private static bool AreParallel(ReadOnlySpan<Vector3> a, ReadOnlySpan<Vector3> b)
    {
        Vector3 alongA = a[1] - a[0];
        Vector3 alongB = b[1] - b[0];
        return Vector3.Cross(alongA, alongB).LengthSquared() < 0.001f * alongA.LengthSquared() * alongB.LengthSquared();
    }

    /// <summary>Makes a segment a narrow strip that can cut another one.</summary>
    private static int Widen(Span<Vector3> segment, Vector3 normal)
    {
        Vector3 from = segment[0], to = segment[1];
        Vector3 side = Directions.NormalizeOr(Vector3.Cross(normal, to - from), Vector3.UnitX) * 0.1f;
        segment[0] = from - side;
        segment[1] = to - side;
        segment[2] = to + side;
        segment[3] = from + side;
        return 4;
    }

    private static float Flatness(ReadOnlySpan<Vector3> face, Vector3 normal)
    {
        Vector3 cross = Vector3.Cross(face[1] - face[0], face[2] - face[0]);
        return MathF.Abs(Vector3.Dot(cross, normal)) / MathF.Max(cross.Length(), 1e-12f);
    }

    private static int Cut(ReadOnlySpan<Vector3> cutter, ReadOnlySpan<Vector3> cut, Vector3 outward,
        Span<Vector3> points, Span<Vector3> spare, Span<float> separations)
    {
        Span<Vector3> from = spare;
        Span<Vector3> to = points;
        cut.CopyTo(from);
        int count = cut.Length;
        Vector3 plane = Vector3.Cross(cutter[1] - cutter[0], cutter[2] - cutter[0]);
        if (Vector3.Dot(plane, outward) < 0)
            plane = -plane;
        Vector3 middle = default;
        foreach (Vector3 corner in cutter)
            middle += corner;
        middle /= cutter.Length;

        for (int i = 0; i < cutter.Length && count > 0; i++)
        {
            Vector3 start = cutter[i];
            Vector3 side = Vector3.Cross(cutter[(i + 1) % cutter.Length] - start, plane);
            if (Vector3.Dot(side, middle - start) > 0)
                side = -side;
            count = CutBy(side, Vector3.Dot(side, start), from[..count], to);
            Span<Vector3> result = to;
            to = from;
            from = result;
        }

        // Heights are measured along the normal, down to the cutter's plane, which may lean a little.
        int kept = 0;
        float lean = Vector3.Dot(plane, outward);
        for (int i = 0; i < count; i++)
        {
            Vector3 point = from[i];
            float separation = Vector3.Dot(point - cutter[0], plane) / lean;
            if (separation > Margin)
                continue;
            points[kept] = point - outward * (separation * 0.5f);
            separations[kept++] = separation;
        }
        return kept;
    }

    /// <summary>Keeps the part of a polygon or segment that lies below a plane.</summary>
    private static int CutBy(Vector3 normal, float distance, ReadOnlySpan<Vector3> corners, Span<Vector3> result)
    {
        int count = 0;
        Vector3 last = corners[^1];
        float lastHeight = Vector3.Dot(normal, last) - distance;
        for (int i = 0; i < corners.Length; i++)
        {
            Vector3 corner = corners[i];
            float height = Vector3.Dot(normal, corner) - distance;
            bool crosses = height > 0 != lastHeight > 0 && !(corners.Length == 2 && i == 0);
            if (crosses && count < result.Length)
                result[count++] = last + (corner - last) * (lastHeight / (lastHeight - height));
            if (height <= 0 && count < result.Length)
                result[count++] = corner;
            last = corner;
            lastHeight = height;
        }
        return count;
    }
}
