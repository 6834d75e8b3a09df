using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>
/// Finds the shortest way out for shapes whose cores touch or overlap: a polytope inside the difference of the shapes
/// grows at its face closest to the origin until that face lies on the surface.
/// </summary>
/// <remarks>
/// The difference is rounded by a small radius that is taken off again at the end. This gives flat cores a volume and
/// puts the origin well inside when the cores only just touch.
/// </remarks>
internal static class Penetration
{
    private const float Rounding = 0.01f;
    private const float Accuracy = 1e-4f;
    private const int MaximumCorners = 64;
    private const int MaximumFaces = 2 * MaximumCorners;

    private struct Face
    {
        public int A, B, C;
        public Vector3 Normal;
        public float Distance;
    }

    internal static Gap Between(in Shape a, in Shape b)
    {
        Span<SimplexCorner> corners = stackalloc SimplexCorner[MaximumCorners];
        Span<Face> faces = stackalloc Face[MaximumFaces];
        Span<(int From, int To)> rim = stackalloc (int, int)[3 * MaximumFaces]; // rounding can tear the hole into many
        FindTetrahedron(a, b, corners);
        int cornerCount = 4;
        int faceCount = 0;
        Vector3 inside = (corners[0].Difference + corners[1].Difference + corners[2].Difference + corners[3].Difference) / 4;
        AddFace(0, 1, 2, corners, faces, ref faceCount, inside);
        AddFace(0, 1, 3, corners, faces, ref faceCount, inside);
        AddFace(0, 2, 3, corners, faces, ref faceCount, inside);
        AddFace(1, 2, 3, corners, faces, ref faceCount, inside);

        Face closest = faces[0];
        while (true)
        {
            closest = faces[0];
            for (int i = 1; i < faceCount; i++)
            {
                if (faces[i].Distance < closest.Distance)
                    closest = faces[i];
            }
            if (cornerCount == MaximumCorners)
                break;
            SimplexCorner corner = Gap.Corner(a, b, closest.Normal, Rounding);
            if (Vector3.Dot(corner.Difference, closest.Normal) - closest.Distance <= Accuracy)
                break;

            int rimCount = 0;
            for (int i = faceCount - 1; i >= 0; i--)
            {
                Face face = faces[i];
                if (Vector3.Dot(face.Normal, corner.Difference) <= face.Distance)
                    continue;
                faces[i] = faces[--faceCount];
                Toggle(rim, ref rimCount, face.A, face.B);
                Toggle(rim, ref rimCount, face.B, face.C);
                Toggle(rim, ref rimCount, face.C, face.A);
            }
            if (faceCount + rimCount > MaximumFaces)
                break;
            corners[cornerCount] = corner;
            for (int i = 0; i < rimCount; i++)
                AddFace(rim[i].From, rim[i].To, cornerCount, corners, faces, ref faceCount, inside);
            cornerCount++;
        }

        // Flat sides are of several faces, all as close. The place lies in one of them.
        Vector3 onFace = closest.Normal * closest.Distance;
        float nearest = float.MaxValue;
        Face inFace = closest;
        for (int i = 0; i < faceCount; i++)
        {
            Face face = faces[i];
            if (face.Distance > closest.Distance + Accuracy)
                continue;
            float beside = Vector3.DistanceSquared(onFace, Simplex.ClosestOnTriangle(onFace,
                corners[face.A].Difference, corners[face.B].Difference, corners[face.C].Difference));
            if (beside < nearest)
                (nearest, inFace) = (beside, face);
        }
        var simplex = new Simplex { Count = 3 };
        SimplexCorner first = corners[inFace.A], second = corners[inFace.B], third = corners[inFace.C];
        first.Difference -= onFace;
        second.Difference -= onFace;
        third.Difference -= onFace;
        simplex.Corners[0] = first;
        simplex.Corners[1] = second;
        simplex.Corners[2] = third;
        simplex.Reduce();
        simplex.Witnesses(out Vector3 onA, out Vector3 onB);
        // What the corners spread over, rounding spreads too: on a large floor by metres. So the smaller part tells the place.
        Vector3 overlap = closest.Normal * (closest.Distance - Rounding);
        if (Spread(first.OnA, second.OnA, third.OnA) > Spread(first.OnB, second.OnB, third.OnB))
            onA = onB + overlap;
        else
            onB = onA - overlap;
        float distance = Rounding - closest.Distance - a.Radius - b.Radius;
        Vector3 middle = (onA + onB + closest.Normal * (a.Radius - b.Radius)) * 0.5f;
        return new Gap
        {
            Distance = distance,
            Normal = closest.Normal,
            OnA = middle - closest.Normal * (distance * 0.5f),
            OnB = middle + closest.Normal * (distance * 0.5f),
        };
    }

    private static float Spread(Vector3 a, Vector3 b, Vector3 c) => Vector3.DistanceSquared(a, b) + Vector3.DistanceSquared(a, c);

    /// <summary>Four corners of the rounded difference with the origin inside or on a side.</summary>
    private static void FindTetrahedron(in Shape a, in Shape b, Span<SimplexCorner> corners)
    {
        var simplex = default(Simplex);
        Gap.Approach(a, b, Rounding, float.MaxValue, ref simplex);
        if (simplex.Count == 1)
            simplex.Corners[simplex.Count++] = Gap.Corner(a, b, -simplex.Corners[0].Difference, Rounding);
        if (simplex.Count == 2)
        {
            Vector3 along = Directions.NormalizeOr(simplex.Corners[1].Difference - simplex.Corners[0].Difference, Vector3.UnitX);
            simplex.Corners[simplex.Count++] = Gap.Corner(a, b, Directions.Perpendicular(along), Rounding);
        }
        if (simplex.Count == 3)
        {
            Vector3 first = simplex.Corners[0].Difference;
            Vector3 normal = Directions.NormalizeOr(
                Vector3.Cross(simplex.Corners[1].Difference - first, simplex.Corners[2].Difference - first), Vector3.UnitY);
            SimplexCorner above = Gap.Corner(a, b, normal, Rounding);
            SimplexCorner below = Gap.Corner(a, b, -normal, Rounding);
            bool aboveIsFarther = Vector3.Dot(above.Difference - first, normal) >= Vector3.Dot(first - below.Difference, normal);
            simplex.Corners[simplex.Count++] = aboveIsFarther ? above : below;
        }
        for (int i = 0; i < 4; i++)
            corners[i] = simplex.Corners[i];
    }

    private static void AddFace(int a, int b, int c, ReadOnlySpan<SimplexCorner> corners, Span<Face> faces, ref int count, Vector3 inside)
    {
        Vector3 first = corners[a].Difference;
        Vector3 normal = Vector3.Cross(corners[b].Difference - first, corners[c].Difference - first);
        float length = normal.Length();
        if (length < 1e-12f)
        {
            // A sliver closes the surface but is never the closest face.
            faces[count++] = new Face { A = a, B = b, C = c, Distance = float.MaxValue };
            return;
        }
        normal /= length;
        float distance = Vector3.Dot(normal, first);
        faces[count++] = Vector3.Dot(normal, inside) <= distance
            ? new Face { A = a, B = b, C = c, Normal = normal, Distance = distance }
            : new Face { A = a, B = c, C = b, Normal = -normal, Distance = -distance };
    }

    private static void Toggle(Span<(int From, int To)> rim, ref int count, int from, int to)
    {
        for (int i = 0; i < count; i++)
        {
            if (rim[i].From != to || rim[i].To != from)
                continue;
            rim[i] = rim[--count];
            return;
        }
        rim[count++] = (from, to);
    }
}
