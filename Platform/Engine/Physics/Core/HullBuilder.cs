using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>
/// Builds the convex hull of some points: a tetrahedron grows by one point after the other, and triangles in one plane
/// then become one face.
/// </summary>
internal static class HullBuilder
{
    private const int MaximumPoints = 128;

    /// <summary>Thinner solids are thickened to this, in metres.</summary>
    private const float MinimumThickness = 0.002f;

    private readonly record struct Triangle(int A, int B, int C, Vector3 Normal, float Distance);

    public static ConvexHull Build(ReadOnlySpan<Vector3> points)
    {
        Bounds bounds = Bounds.Of(points);
        Vector3[] vertices = PickCorners(points, bounds.Center);
        float size = MathF.Max(bounds.Extents.Length(), MinimumThickness);
        List<Triangle> triangles = BuildTriangles(ref vertices, size);
        return Assemble(bounds, vertices, triangles, size * 1e-4f);
    }

    /// <summary>The points, relative to the centre; of very many only those that lie farthest in some direction.</summary>
    private static Vector3[] PickCorners(ReadOnlySpan<Vector3> points, Vector3 center)
    {
        var distinct = new HashSet<Vector3>();
        foreach (Vector3 point in points)
            distinct.Add(point - center);
        if (distinct.Count == 0)
            distinct.Add(Vector3.Zero);
        Vector3[] all = [.. distinct];
        if (all.Length <= MaximumPoints)
            return all;

        var kept = new SortedSet<int>();
        for (int i = 0; i < MaximumPoints; i++)
        {
            // Evenly spread over the sphere: each step turns by the golden angle.
            float height = 1 - (2 * i + 1f) / MaximumPoints;
            float ring = MathF.Sqrt(1 - height * height);
            var (sin, cos) = MathF.SinCos(i * 2.3999632f);
            var direction = new Vector3(ring * cos, height, ring * sin);
            int best = 0;
            for (int k = 1; k < all.Length; k++)
            {
                if (Vector3.Dot(all[k], direction) > Vector3.Dot(all[best], direction))
                    best = k;
            }
            kept.Add(best);
        }
        return [.. kept.Select(i => all[i])];
    }

    private static List<Triangle> BuildTriangles(ref Vector3[] vertices, float size)
    {
        float tolerance = size * 1e-5f;
        if (!FindTetrahedron(vertices, MathF.Max(tolerance * 10, MinimumThickness * 0.25f), out int a, out int b, out int c, out int d))
        {
            vertices = Thicken(vertices, MathF.Max(MinimumThickness, tolerance)); // less would be lost in rounding
            if (!FindTetrahedron(vertices, 0, out a, out b, out c, out d))
                throw new InvalidOperationException("A thickened hull still has no volume.");
        }

        Vector3 inside = (vertices[a] + vertices[b] + vertices[c] + vertices[d]) / 4;
        var triangles = new List<Triangle>();
        Add(triangles, vertices, inside, a, b, c);
        Add(triangles, vertices, inside, a, b, d);
        Add(triangles, vertices, inside, a, c, d);
        Add(triangles, vertices, inside, b, c, d);

        var rim = new HashSet<(int From, int To)>();
        for (int i = 0; i < vertices.Length; i++)
        {
            // What the point sees is taken away; the rim of the hole is joined to the point.
            rim.Clear();
            for (int t = triangles.Count - 1; t >= 0; t--)
            {
                Triangle triangle = triangles[t];
                if (Vector3.Dot(triangle.Normal, vertices[i]) - triangle.Distance <= tolerance)
                    continue;
                triangles.RemoveAt(t);
                Toggle(rim, triangle.A, triangle.B);
                Toggle(rim, triangle.B, triangle.C);
                Toggle(rim, triangle.C, triangle.A);
            }
            foreach ((int from, int to) in rim)
                Add(triangles, vertices, inside, from, to, i);
        }
        return triangles;
    }

    private static void Toggle(HashSet<(int From, int To)> rim, int from, int to)
    {
        if (!rim.Remove((to, from)))
            rim.Add((from, to));
    }

    private static void Add(List<Triangle> triangles, Vector3[] vertices, Vector3 inside, int a, int b, int c)
    {
        Vector3 cross = Vector3.Cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);
        Vector3 normal = Directions.NormalizeOr(cross, Vector3.UnitY);
        float distance = Vector3.Dot(normal, vertices[a]);
        triangles.Add(Vector3.Dot(normal, inside) <= distance
            ? new Triangle(a, b, c, normal, distance)
            : new Triangle(a, c, b, -normal, -distance));
    }

    private static bool FindTetrahedron(Vector3[] points, float thickness, out int a, out int b, out int c, out int d)
    {
        a = Farthest(points, p => -p.X);
        Vector3 first = points[a];
        b = Farthest(points, p => Vector3.DistanceSquared(p, first));
        Vector3 along = Directions.NormalizeOr(points[b] - first, Vector3.UnitX);
        c = Farthest(points, p => Vector3.Cross(p - first, along).LengthSquared());
        Vector3 across = Vector3.Cross(points[c] - first, along);
        across -= along * Vector3.Dot(across, along); // of points near one line, rounding leaves a normal that leans along it
        Vector3 normal = across.Length() > thickness ? Directions.NormalizeOr(across, Vector3.Zero) : Vector3.Zero;
        d = Farthest(points, p => MathF.Abs(Vector3.Dot(p - first, normal)));
        return MathF.Abs(Vector3.Dot(points[d] - first, normal)) > thickness;
    }

    private static int Farthest(Vector3[] points, Func<Vector3, float> measure)
    {
        int best = 0;
        for (int i = 1; i < points.Length; i++)
        {
            if (measure(points[i]) > measure(points[best]))
                best = i;
        }
        return best;
    }

    /// <summary>Each point becomes a tiny box: a flat, straight or single-point set gets a volume.</summary>
    private static Vector3[] Thicken(Vector3[] points, float thickness)
    {
        float r = thickness / 2;
        var thick = new List<Vector3>();
        foreach (Vector3 point in points)
        {
            for (int corner = 0; corner < 8; corner++)
                thick.Add(point + new Vector3((corner & 1) == 0 ? -r : r, (corner & 2) == 0 ? -r : r, (corner & 4) == 0 ? -r : r));
        }
        return [.. thick];
    }

    /// <summary>Gives each distinct plane one face, and keeps the vertices that are corners of one.</summary>
    private static ConvexHull Assemble(Bounds bounds, Vector3[] vertices, List<Triangle> triangles, float flatness)
    {
        var faces = new List<ConvexHull.FacePlane>();
        var corners = new List<int>();
        foreach (Triangle triangle in triangles.OrderByDescending(t => Area(t, vertices)))
        {
            if (faces.Any(f => Vector3.Dot(f.Normal, triangle.Normal) > 0.9999f && MathF.Abs(f.Distance - triangle.Distance) <= flatness))
                continue;
            List<int> around = CornersInPlane(vertices, triangle, flatness);
            if (around.Count < 3)
                continue; // a sliver: the faces beside it cover its place
            faces.Add(new ConvexHull.FacePlane(triangle.Normal, triangle.Distance, corners.Count, around.Count));
            corners.AddRange(around);
        }
        int[] used = [.. corners.Distinct().Order()];
        return new ConvexHull(
            bounds.Center, bounds.Extents, [.. used.Select(i => vertices[i])], [.. faces], [.. corners.Select(i => Array.BinarySearch(used, i))]);
    }

    private static float Area(Triangle t, Vector3[] vertices) =>
        Vector3.Cross(vertices[t.B] - vertices[t.A], vertices[t.C] - vertices[t.A]).LengthSquared();

    /// <summary>The corners of the flat polygon around all vertices in a plane, in order.</summary>
    private static List<int> CornersInPlane(Vector3[] vertices, Triangle plane, float flatness)
    {
        Vector3 u = Directions.Perpendicular(plane.Normal);
        Vector3 v = Vector3.Cross(plane.Normal, u);
        var flat = new List<(float U, float V, int Vertex)>();
        for (int i = 0; i < vertices.Length; i++)
        {
            if (MathF.Abs(Vector3.Dot(plane.Normal, vertices[i]) - plane.Distance) <= flatness)
                flat.Add((Vector3.Dot(vertices[i], u), Vector3.Dot(vertices[i], v), i));
        }

        // Once from left to right along the lower side, once back along the upper one.
        flat.Sort();
        var around = new List<(float U, float V, int Vertex)>();
        for (int side = 0; side < 2; side++)
        {
            int first = around.Count;
            foreach ((float U, float V, int Vertex) point in flat)
            {
                while (around.Count >= first + 2 && Turn(around[^2], around[^1], point) <= flatness * flatness)
                    around.RemoveAt(around.Count - 1);
                around.Add(point);
            }
            around.RemoveAt(around.Count - 1); // begins the other side
            flat.Reverse();
        }
        int count = around.Count;
        return count <= ConvexHull.MaximumFaceCorners
            ? [.. around.Select(p => p.Vertex)]
            : [.. Enumerable.Range(0, ConvexHull.MaximumFaceCorners).Select(i => around[i * count / ConvexHull.MaximumFaceCorners].Vertex)];

        static float Turn((float U, float V, int) a, (float U, float V, int) b, (float U, float V, int) c) =>
            (b.U - a.U) * (c.V - a.V) - (b.V - a.V) * (c.U - a.U);
    }
}
