using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>
/// Box against box, the most frequent pair. Of the 15 directions that can separate two boxes the one with the largest gap
/// gives the normal: a face of one box, or the cross product of two edges.
/// </summary>
internal static class BoxContacts
{
    /// <summary>
    /// A face keeps being the reference until another direction is better by this, in metres: contacts do not flip back
    /// and forth between steps.
    /// </summary>
    private const float Preference = 0.0005f;

    /// <summary>An edge lies along a face up to this angle, as a cosine, while the boxes only rest on each other, in metres.</summary>
    private const float Along = 0.98f;
    private const float Resting = 0.005f;

    private const int MaximumCorners = 8;

    public static bool Between(in Shape a, in Shape b, out Manifold manifold)
    {
        manifold = default;
        Vector3 apart = b.Center - a.Center;
        Vector3 inA = a.Axes.TransposedTimes(apart);

        // Rows: the axes of A, seen from B.
        Vector3 rowX = b.Axes.TransposedTimes(a.Axes.X);
        Vector3 rowY = b.Axes.TransposedTimes(a.Axes.Y);
        Vector3 rowZ = b.Axes.TransposedTimes(a.Axes.Z);
        Vector3 absX = Vector3.Abs(rowX), absY = Vector3.Abs(rowY), absZ = Vector3.Abs(rowZ);

        var reachOfB = new Vector3(Vector3.Dot(absX, b.Half), Vector3.Dot(absY, b.Half), Vector3.Dot(absZ, b.Half));
        Vector3 gapsA = Vector3.Abs(inA) - a.Half - reachOfB;
        float faceA = Largest(gapsA, out int axisA);
        if (faceA > Contacts.Margin)
            return false;

        Vector3 inB = rowX * inA.X + rowY * inA.Y + rowZ * inA.Z;
        Vector3 gapsB = Vector3.Abs(inB) - b.Half - (absX * a.Half.X + absY * a.Half.Y + absZ * a.Half.Z);
        float faceB = Largest(gapsB, out int axisB);
        if (faceB > Contacts.Margin)
            return false;

        // Edges: each axis of A with all three of B at once.
        float edge = float.MinValue;
        int edgeOfA = 0, edgeOfB = 0;
        Consider(Edges(rowX, absX, rowY * inA.Z - rowZ * inA.Y, absZ * a.Half.Y + absY * a.Half.Z, b.Half), 0);
        Consider(Edges(rowY, absY, rowZ * inA.X - rowX * inA.Z, absX * a.Half.Z + absZ * a.Half.X, b.Half), 1);
        Consider(Edges(rowZ, absZ, rowX * inA.Y - rowY * inA.X, absY * a.Half.X + absX * a.Half.Y, b.Half), 2);
        if (edge > Contacts.Margin)
            return false;

        float face = MathF.Max(faceA, faceB);
        if (edge > face + Preference + 0.05f * MathF.Abs(face))
            return CrossEdges(a, b, apart, edgeOfA, edgeOfB, edge, ref manifold);

        return faceA + Preference >= faceB
            ? CutFaces(a, b, axisA, inA[axisA], outwardIsNormal: true, ref manifold)
            : CutFaces(b, a, axisB, -inB[axisB], outwardIsNormal: false, ref manifold);

        void Consider(Vector3 gaps, int axis)
        {
            float largest = Largest(gaps, out int other);
            if (largest <= edge)
                return;
            edge = largest;
            edgeOfA = axis;
            edgeOfB = other;
        }
    }

    /// <summary>The gaps along the cross products of one axis of A with those of B; nothing for parallel ones.</summary>
    private static Vector3 Edges(Vector3 row, Vector3 abs, Vector3 distance, Vector3 reachOfA, Vector3 halfB)
    {
        var reachOfB = new Vector3(
            halfB.Y * abs.Z + halfB.Z * abs.Y,
            halfB.Z * abs.X + halfB.X * abs.Z,
            halfB.X * abs.Y + halfB.Y * abs.X);
        Vector3 length = Vector3.One - row * row; // squared
        Vector3 gaps = (Vector3.Abs(distance) - reachOfA - reachOfB) / Vector3.SquareRoot(Vector3.Max(length, new Vector3(1e-3f)));
        return Vector3.ConditionalSelect(Vector3.GreaterThan(length, new Vector3(1e-3f)), gaps, new Vector3(float.MinValue));
    }

    private static float Largest(Vector3 values, out int index)
    {
        float largest = values.X;
        index = 0;
        if (values.Y > largest)
        {
            largest = values.Y;
            index = 1;
        }
        if (values.Z > largest)
        {
            largest = values.Z;
            index = 2;
        }
        return largest;
    }

    private static bool CrossEdges(in Shape a, in Shape b, Vector3 apart, int edgeOfA, int edgeOfB, float separation, ref Manifold manifold)
    {
        Vector3 alongA = Axis(a, edgeOfA);
        Vector3 alongB = Axis(b, edgeOfB);
        Vector3 normal = Vector3.Normalize(Vector3.Cross(alongA, alongB));
        if (Vector3.Dot(normal, apart) < 0)
            normal = -normal;
        manifold.Normal = normal;

        if (TryRest(a, b, normal, separation, ref manifold))
            return true;
        manifold.Normal = normal;

        // The corners that lie farthest towards the other box are ends of the two edges: their lines come closest.
        Vector3 onA = a.Support(normal);
        Vector3 onB = b.Support(-normal);
        Vector3 between = onB - onA;
        float cosine = Vector3.Dot(alongA, alongB);
        float scale = 1 / (1 - cosine * cosine);
        float reachA = Vector3.Dot(alongA, between), reachB = Vector3.Dot(alongB, between);
        onA += alongA * ((reachA - cosine * reachB) * scale);
        onB += alongB * ((cosine * reachA - reachB) * scale);
        manifold.Add((onA + onB) * 0.5f, separation);
        return true;
    }

    /// <summary>
    /// An edge on which a face rests touches it in two spots, not one. That face was not taken for the direction because the
    /// edge is longer than it, and cuts through its plane farther on.
    /// </summary>
    private static bool TryRest(in Shape a, in Shape b, Vector3 normal, float separation, ref Manifold manifold)
    {
        Vector3 inA = a.Axes.TransposedTimes(normal), inB = b.Axes.TransposedTimes(normal);
        float alongA = Largest(Vector3.Abs(inA), out int axisA), alongB = Largest(Vector3.Abs(inB), out int axisB);
        if (MathF.Max(alongA, alongB) < Along || separation < -Resting)
            return false;
        bool isCut = alongA >= alongB
            ? CutFaces(a, b, axisA, inA[axisA], outwardIsNormal: true, ref manifold)
            : CutFaces(b, a, axisB, -inB[axisB], outwardIsNormal: false, ref manifold);
        float deepest = float.MaxValue;
        foreach (ref readonly Spot spot in manifold.Spots[..manifold.Count])
            deepest = MathF.Min(deepest, spot.Separation);
        if (isCut && deepest >= separation - Preference)
            return true;
        manifold = default;
        return false;
    }

    /// <summary>Cuts the face of the other box that looks at the reference face down to the latter's rectangle.</summary>
    private static bool CutFaces(in Shape reference, in Shape other, int axis, float side, bool outwardIsNormal, ref Manifold manifold)
    {
        Vector3 outward = side >= 0 ? Axis(reference, axis) : -Axis(reference, axis);
        Vector3 u = Axis(reference, (axis + 1) % 3), v = Axis(reference, (axis + 2) % 3);
        float halfU = reference.Half[(axis + 1) % 3], halfV = reference.Half[(axis + 2) % 3];
        Vector3 origin = reference.Center + outward * reference.Half[axis];
        manifold.Normal = outwardIsNormal ? outward : -outward;

        Vector3 facing = other.Axes.TransposedTimes(outward);
        Largest(Vector3.Abs(facing), out int face);
        Vector3 middle = other.Center - Axis(other, face) * MathF.CopySign(other.Half[face], facing[face]) - origin;
        Vector3 edge1 = Axis(other, (face + 1) % 3) * other.Half[(face + 1) % 3];
        Vector3 edge2 = Axis(other, (face + 2) % 3) * other.Half[(face + 2) % 3];

        // In the rectangle's own coordinates: x and y within it, z above it.
        var m = new Vector3(Vector3.Dot(middle, u), Vector3.Dot(middle, v), Vector3.Dot(middle, outward));
        var e1 = new Vector3(Vector3.Dot(edge1, u), Vector3.Dot(edge1, v), Vector3.Dot(edge1, outward));
        var e2 = new Vector3(Vector3.Dot(edge2, u), Vector3.Dot(edge2, v), Vector3.Dot(edge2, outward));
        Span<Vector3> corners = stackalloc Vector3[MaximumCorners];
        corners[0] = m - e1 - e2;
        corners[1] = m + e1 - e2;
        corners[2] = m + e1 + e2;
        corners[3] = m - e1 + e2;
        int count = 4;
        Vector3 reach = Vector3.Abs(e1) + Vector3.Abs(e2) + Vector3.Abs(m);
        if (reach.X > halfU || reach.Y > halfV)
        {
            Span<Vector3> spare = stackalloc Vector3[MaximumCorners];
            count = CutSides(corners, spare, count, 0, halfU);
            count = CutSides(corners, spare, count, 1, halfV);
        }

        Span<Vector3> points = stackalloc Vector3[MaximumCorners];
        Span<float> separations = stackalloc float[MaximumCorners];
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            Vector3 corner = corners[i];
            if (corner.Z > Contacts.Margin)
                continue;
            points[kept] = origin + u * corner.X + v * corner.Y + outward * (corner.Z * 0.5f);
            separations[kept++] = corner.Z;
        }
        manifold.AddBest(points[..kept], separations[..kept], isUneven: false);
        return kept > 0;
    }

    /// <summary>Cuts a polygon to the strip between two parallel lines.</summary>
    private static int CutSides(Span<Vector3> corners, Span<Vector3> spare, int count, int axis, float half)
    {
        count = CutSide(corners[..count], spare, axis, half, 1);
        return CutSide(spare[..count], corners, axis, half, -1);
    }

    private static int CutSide(ReadOnlySpan<Vector3> corners, Span<Vector3> result, int axis, float half, float sign)
    {
        int count = 0;
        if (corners.IsEmpty)
            return 0;
        Vector3 last = corners[^1];
        float lastOut = last[axis] * sign - half;
        foreach (Vector3 corner in corners)
        {
            float isOut = corner[axis] * sign - half;
            if (isOut > 0 != lastOut > 0 && count < MaximumCorners)
                result[count++] = last + (corner - last) * (lastOut / (lastOut - isOut));
            if (isOut <= 0 && count < MaximumCorners)
                result[count++] = corner;
            last = corner;
            lastOut = isOut;
        }
        return count;
    }

    private static Vector3 Axis(in Shape box, int axis) => axis == 0 ? box.Axes.X : axis == 1 ? box.Axes.Y : box.Axes.Z;
}
