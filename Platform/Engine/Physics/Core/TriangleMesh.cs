/*
 * Answers box overlap, ray and closest point queries against a triangle mesh through a tree of
 * bounding boxes. The constructor scales and centres the vertices, drops triangles of almost no
 * area and lets BuildNode sort the rest in place while it lays out the nodes. A triangle's number
 * is therefore its place after sorting, and SourceOf leads back to the mesh. Queries walk the
 * nodes with a small stack, from the root or, for Overlap, from a node that NodeAround gave, and
 * test triangles only in leaves. Points, boxes and rays passed in are relative to Center.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.PhysicsCore;

/// <summary>
/// A surface of triangles around its centre, sorted into a tree of boxes. Triangles are solid from the front only: from
/// there their corners run clockwise. It never changes once it is built.
/// </summary>
internal sealed class TriangleMesh
{
    private const int TrianglesPerLeaf = 4;

    /// <summary>The tree halves its triangles at each level, so no path is longer than this.</summary>
    private const int MaximumDepth = 40;

    private readonly Vector3[] _vertices;
    /// <summary>
    /// Sorted in place by BuildNode, so that each leaf owns one unbroken run of it. The numbers
    /// that queries give are indices into this array.
    /// </summary>
    private readonly Triangle[] _triangles;
    private readonly List<Node> _nodes = [];

    /// <summary>Corners, the number of the triangle in the source, and its direction.</summary>
    private struct Triangle
    {
        public int A, B, C;
        public int Source;
        public Vector3 Normal;
    }

    /// <summary>A box with two children, the first right behind it, or with a few triangles.</summary>
    private struct Node
    {
        public Vector3 Min;
        /// <summary>
        /// An index into _nodes for an inner node, into _triangles for a leaf; TriangleCount
        /// decides which.
        /// </summary>
        public int SecondChildOrFirstTriangle;
        public Vector3 Max;
        /// <summary>
        /// 0 marks an inner node. A leaf has at least one, since an empty mesh gets no nodes and
        /// only runs of more than TrianglesPerLeaf are split.
        /// </summary>
        public int TriangleCount;
    }

    /// <param name="indices">Three for each triangle.</param>
    public TriangleMesh(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> indices, Vector3 scale)
    {
        _vertices = new Vector3[vertices.Length];
        for (int i = 0; i < vertices.Length; i++)
            _vertices[i] = vertices[i] * scale;
        // Covers all vertices, even those that no triangle uses, so it can be larger than the root
        // node's box.
        Bounds bounds = Bounds.Of(_vertices);
        Center = bounds.Center;
        Half = bounds.Extents;
        for (int i = 0; i < _vertices.Length; i++)
            _vertices[i] -= Center;

        // An odd number of negative factors turns the triangles inside out, which swapping two
        // corners undoes: (-1, 1, 1) gives -1 and swaps, (-1, -1, 1) gives 1 and does not.
        bool mirrored = scale.X * scale.Y * scale.Z < 0;
        var triangles = new List<Triangle>(indices.Length / 3);
        // One or two indices left over at the end are ignored.
        for (int i = 0; i + 2 < indices.Length; i += 3)
        {
            int b = indices[i + 1], c = indices[i + 2];
            var triangle = new Triangle { A = indices[i], B = mirrored ? c : b, C = mirrored ? b : c, Source = i / 3 };
            Vector3 cross = Cross(triangle);
            triangle.Normal = Vector3.Normalize(cross);
            // The cross product is twice the area long. Without one there is no direction, and the
            // normal just computed would be useless. Source still counts the dropped triangles.
            if (cross.LengthSquared() > 1e-14f)
                triangles.Add(triangle);
        }
        _triangles = [.. triangles];
        if (_triangles.Length > 0)
            BuildNode(0, _triangles.Length);
    }

    /// <summary>The middle of the box around the scaled mesh, in its object's space.</summary>
    public Vector3 Center { get; }

    public Vector3 Half { get; }

    /// <summary>The deepest node of the tree with all that a box meets: searches within the box can begin there.</summary>
    public int NodeAround(in Bounds bounds)
    {
        int index = 0;
        while (index < _nodes.Count && _nodes[index].TriangleCount == 0)
        {
            int second = _nodes[index].SecondChildOrFirstTriangle;
            bool meetsFirst = Meets(_nodes[index + 1].Min, _nodes[index + 1].Max, bounds.Min, bounds.Max);
            // Goes down only while exactly one child meets the box. With both, a deeper start
            // would lose triangles; with neither, there is nothing to follow. An empty tree gives
            // 0, which Overlap accepts.
            if (meetsFirst == Meets(_nodes[second].Min, _nodes[second].Max, bounds.Min, bounds.Max))
                break;
            index = meetsFirst ? index + 1 : second;
        }
        return index;
    }

    /// <summary>Finds the triangles whose boxes a box meets, in the tree below a node. The order is always the same.</summary>
    public void Overlap(in Bounds bounds, List<int> found, int node = 0)
    {
        if (_nodes.Count == 0)
            return;
        Vector3 min = bounds.Min;
        Vector3 max = bounds.Max;
        // Each inner node takes one entry off and puts two on, so the stack holds at most one
        // entry more than the levels passed.
        Span<int> stack = stackalloc int[MaximumDepth];
        int depth = 0;
        stack[depth++] = node;
        ReadOnlySpan<Node> nodes = CollectionsMarshal.AsSpan(_nodes);
        while (depth > 0)
        {
            int index = stack[--depth];
            ref readonly Node met = ref nodes[index];
            if (!Meets(met.Min, met.Max, min, max))
                continue;
            if (met.TriangleCount == 0)
            {
                // The second child goes on first, so the first is visited first and triangles are
                // added in rising order of their numbers.
                stack[depth++] = met.SecondChildOrFirstTriangle;
                stack[depth++] = index + 1;
                continue;
            }
            for (int i = 0; i < met.TriangleCount; i++)
            {
                int triangle = met.SecondChildOrFirstTriangle + i;
                Corners(triangle, out Vector3 a, out Vector3 b, out Vector3 c);
                // Compares boxes only: the triangle itself may still miss the box.
                if (Meets(Vector3.Min(Vector3.Min(a, b), c), Vector3.Max(Vector3.Max(a, b), c), min, max))
                    found.Add(triangle);
            }
        }
    }

    public void Corners(int triangle, out Vector3 a, out Vector3 b, out Vector3 c)
    {
        ref readonly Triangle t = ref _triangles[triangle];
        a = _vertices[t.A];
        b = _vertices[t.B];
        c = _vertices[t.C];
    }

    /// <summary>Of unit length, towards the front.</summary>
    public Vector3 NormalOf(int triangle) => _triangles[triangle].Normal;

    public int SourceOf(int triangle) => _triangles[triangle].Source;

    /// <summary>The nearest triangle that a ray of unit direction meets, from the front or, when asked, from behind.</summary>
    /// <remarks>The margin tells by how many metres it may miss an edge.</remarks>
    public bool Raycast(
        Vector3 origin, Vector3 direction, float maximum, float margin, bool backFaces, out float distance, out int triangle, out Vector2 surface)
    {
        // Doubles as the search limit: each hit shortens it, so farther boxes and triangles drop
        // out. Without a hit it stays at the maximum.
        distance = maximum;
        triangle = -1;
        surface = default;
        if (_nodes.Count == 0)
            return false;
        var ray = new BoxRay(origin, direction, new Vector3(margin));
        Span<int> stack = stackalloc int[MaximumDepth];
        int depth = 0;
        stack[depth++] = 0;
        ReadOnlySpan<Node> nodes = CollectionsMarshal.AsSpan(_nodes);
        while (depth > 0)
        {
            int index = stack[--depth];
            ref readonly Node node = ref nodes[index];
            // Tested again when taken off the stack, because a hit found since it was put there
            // may be nearer than this box.
            if (float.IsInfinity(ray.Enter(node.Min, node.Max, distance)))
                continue;
            if (node.TriangleCount == 0)
            {
                float first = ray.Enter(nodes[index + 1].Min, nodes[index + 1].Max, distance);
                int second = node.SecondChildOrFirstTriangle;
                bool secondIsNearer = ray.Enter(nodes[second].Min, nodes[second].Max, distance) < first;
                // The nearer child goes on last and is visited first, so that an early hit can
                // rule out the other.
                stack[depth++] = secondIsNearer ? index + 1 : second;
                stack[depth++] = secondIsNearer ? second : index + 1;
                continue;
            }
            for (int i = 0; i < node.TriangleCount; i++)
            {
                int candidate = node.SecondChildOrFirstTriangle + i;
                if (RaycastTriangle(candidate, origin, direction, margin, backFaces, ref distance, ref surface))
                    triangle = candidate;
            }
        }
        return triangle >= 0;
    }

    /// <summary>The point of the surface that is closest to another one.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        Vector3 best = default;
        float nearest = float.MaxValue;
        if (_nodes.Count == 0)
            return best;
        Span<int> stack = stackalloc int[MaximumDepth];
        int depth = 0;
        stack[depth++] = 0;
        ReadOnlySpan<Node> nodes = CollectionsMarshal.AsSpan(_nodes);
        while (depth > 0)
        {
            int index = stack[--depth];
            ref readonly Node node = ref nodes[index];
            // The point clamped to the box is at least as near as anything inside it, so a box no
            // nearer than the best point so far cannot improve it.
            if (Vector3.DistanceSquared(Vector3.Clamp(point, node.Min, node.Max), point) >= nearest)
                continue;
            if (node.TriangleCount == 0)
            {
                stack[depth++] = node.SecondChildOrFirstTriangle;
                stack[depth++] = index + 1;
                continue;
            }
            for (int i = 0; i < node.TriangleCount; i++)
            {
                Corners(node.SecondChildOrFirstTriangle + i, out Vector3 a, out Vector3 b, out Vector3 c);
                Vector3 candidate = Simplex.ClosestOnTriangle(point, a, b, c);
                float distance = Vector3.DistanceSquared(candidate, point);
                if (distance >= nearest)
                    continue;
                nearest = distance;
                best = candidate;
            }
        }
        return best;
    }

    /// <summary>
    /// Solves for the ray's distance t and the weights u of corner b and v of corner c; distance
    /// and surface change only on a hit.
    /// </summary>
    private bool RaycastTriangle(int triangle, Vector3 origin, Vector3 direction, float margin, bool backFaces, ref float distance, ref Vector2 surface)
    {
        const float farthestOutside = 0.02f; // in parts of the triangle: a grazing ray stays within the margin for a long way
        Corners(triangle, out Vector3 a, out Vector3 b, out Vector3 c);
        Vector3 ab = b - a;
        Vector3 ac = c - a;
        Vector3 p = Vector3.Cross(direction, ac);
        float determinant = Vector3.Dot(ab, p); // positive when the ray meets the front
        // Close to 0 the ray runs along the plane, and the division below would blow up.
        if (determinant <= 0 && !backFaces || MathF.Abs(determinant) < 1e-12f)
            return false;
        float inverse = 1 / determinant;
        Vector3 toOrigin = origin - a;
        float u = Vector3.Dot(toOrigin, p) * inverse;
        if (u is < -farthestOutside or > 1 + farthestOutside)
            return false;
        Vector3 q = Vector3.Cross(toOrigin, ab);
        float v = Vector3.Dot(direction, q) * inverse;
        // How far the hit lies beyond the worst of the three edges, as a weight; 0 or less is
        // inside. With u = -0.01 and v = 0.5 it is 0.01.
        float outside = MathF.Max(MathF.Max(-u, -v), u + v - 1);
        // Turns the margin from metres into weights. For legs of 2 m at a right angle, hit
        // head-on, the determinant is 4, so a margin of 0.01 allows 0.01 * 4 / 4 = 0.01.
        if (outside > farthestOutside || outside > 0 && outside > margin * (ab.Length() + ac.Length()) * MathF.Abs(inverse))
            return false;
        float t = Vector3.Dot(ac, q) * inverse;
        if (t < 0 || t > distance)
            return false;
        distance = t;
        // A hit within the margin can have a weight slightly below 0 or above 1.
        surface = Vector2.Clamp(new Vector2(u, v), Vector2.Zero, Vector2.One);
        return true;
    }

    /// <summary>
    /// Boxes that only touch meet as well.
    /// </summary>
    private static bool Meets(Vector3 minA, Vector3 maxA, Vector3 minB, Vector3 maxB) =>
        Vector3.LessThanOrEqualAll(minA, maxB) && Vector3.LessThanOrEqualAll(minB, maxA);

    private Vector3 Cross(in Triangle t) => Vector3.Cross(_vertices[t.B] - _vertices[t.A], _vertices[t.C] - _vertices[t.A]);

    private int BuildNode(int first, int count)
    {
        // The node takes its place before its children do, which puts the first child at index +
        // 1, as the queries expect.
        int index = _nodes.Count;
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        Vector3 middleMin = min, middleMax = max;
        for (int i = first; i < first + count; i++)
        {
            Corners(i, out Vector3 a, out Vector3 b, out Vector3 c);
            min = Vector3.Min(min, Vector3.Min(Vector3.Min(a, b), c));
            max = Vector3.Max(max, Vector3.Max(Vector3.Max(a, b), c));
            Vector3 middle = a + b + c;
            middleMin = Vector3.Min(middleMin, middle);
            middleMax = Vector3.Max(middleMax, middle);
        }
        _nodes.Add(new Node { Min = min, Max = max, SecondChildOrFirstTriangle = first, TriangleCount = count });
        if (count <= TrianglesPerLeaf)
            return index;

        // Splits along the axis on which the triangles' middles, not their boxes, are spread
        // widest.
        Vector3 spread = middleMax - middleMin;
        int axis = spread.X >= spread.Y && spread.X >= spread.Z ? 0 : spread.Y >= spread.Z ? 1 : 2;
        Array.Sort(_triangles, first, count, Comparer<Triangle>.Create((s, t) =>
        {
            int order = Middle(s).CompareTo(Middle(t));
            // Array.Sort does not keep the order of equals; the source number makes the tree the
            // same each time.
            return order != 0 ? order : s.Source.CompareTo(t.Source);
        }));
        // Splits by count, not by position, which keeps the depth bounded even if all middles
        // coincide: 9 triangles become 4 and 5, then the 5 become 2 and 3.
        int half = count / 2;
        BuildNode(first, half);
        int second = BuildNode(first + half, count - half);
        // Replaces the leaf entered above; TriangleCount is left at 0, which makes it an inner
        // node.
        _nodes[index] = new Node { Min = min, Max = max, SecondChildOrFirstTriangle = second };
        return index;

        // Three times the middle, which sorts the same as the middle itself.
        float Middle(in Triangle t) => _vertices[t.A][axis] + _vertices[t.B][axis] + _vertices[t.C][axis];
    }
}
