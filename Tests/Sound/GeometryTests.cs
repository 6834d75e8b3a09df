/*
 * Checks nearest-point search and the parts of mesh simplification: edge costs, the graph of
 * vertices and faces, and the heap that orders them. Random inputs are held against a slow, plain
 * search, and small meshes against values worked out by hand. Point supplies the random places,
 * Fan a small mesh with known borders, and Costs runs the cost computation over that mesh.
 */
using System.Numerics;
using Tulk.Audio;
using Tulk.Audio.Simplification;
using Xunit;

namespace Tests.Sound;

public sealed class GeometryTests
{
    /// <summary>
    /// The seed is fixed and xUnit makes a new instance for each test, so a failure comes back with
    /// the same numbers whichever tests run beside it.
    /// </summary>
    private readonly Random _random = new(11);

    [Fact]
    public void The_tree_finds_a_point_as_near_as_a_plain_search_does()
    {
        for (int round = 0; round < 100; round++)
        {
            // Every second cloud lies on a coarse grid, where many points and distances are equal.
            Vector3[] points = [.. Enumerable.Range(0, _random.Next(1, 200)).Select(_ => round % 2 == 0 ? Point() : Vector3.Round(Point() / 4))];
            KDTree tree = KDTree.MakeFromPoints(points);
            for (int query = 0; query < 30; query++)
            {
                Vector3 from = query % 2 == 0 ? Point() : Vector3.Round(Point()) / 2;
                // Compares distances and not indices, since on the grid several points can be
                // equally near and any of them is right.
                Assert.Equal(points.Min(point => Vector3.DistanceSquared(point, from)),
                    Vector3.DistanceSquared(points[tree.FindNearest(from)], from));
            }
            // Beyond some distance the search finds nothing and says so with -1, which callers
            // must not use as an index.
            Assert.Equal(-1, tree.FindNearest(new Vector3(40000, 0, 0)));
        }
        // The root is index 2, the middle point at x = 2. Below it, one space deeper, come index 1
        // at x = 1 and index 0 at x = 3.
        Assert.Equal("2\n 1\n 0\n", KDTree.MakeFromPoints(new(3, 0, 0), new(1, 0, 0), new(2, 0, 0)).Dump(0));
    }

    [Fact]
    public void No_point_of_a_triangle_is_nearer_than_its_nearest()
    {
        for (int round = 0; round < 300; round++)
        {
            // In every tenth round two corners coincide, so the triangle has no area and a
            // division by it would fail.
            Vector3 a = Point(), b = round % 10 == 0 ? a : Point(), c = Point(), from = Point();
            float sampled = float.MaxValue;
            for (int u = 0; u <= 40; u++)
            {
                for (int v = 0; u + v <= 40; v++)
                    sampled = MathF.Min(sampled, Vector3.Distance(a + (b - a) * u / 40 + (c - a) * v / 40, from));
            }
            // The samples can miss the nearest point by one grid cell. A side is at most 16 *
            // sqrt(3) / 40, about 0.69, and no point of a cell is farther than 0.69 / sqrt(3) =
            // 0.4 from a corner. Above the sampled distance only rounding is allowed.
            Assert.InRange(Vector3.Distance(WwiseAmbient.NearestPointOnTriangle(from, a, b, c), from), sampled - 0.4f, sampled + 1e-4f);
        }
    }

    [Theory]
    [InlineData(0, 0.001f * 0.5f / 10, 1)] // flat: the shortest edge
    [InlineData(1, 1.4142136f / 3 / 10, 2)] // a peak: along a longer edge no face turns by more than the arc cosine of 1/3
    public void The_cost_of_a_vertex_is_that_of_its_cheapest_edge(float height, float cost, int target)
    {
        (float[] costs, int[] targets) = Costs(new Vector3(0, height, 0));
        Assert.Equal(cost, costs[0], 1e-6f);
        // On the peak the edge to 1 is still the shortest, about 1.118 against 1.414, yet 2 is
        // chosen: the turn of the faces counts as well as the length.
        Assert.Equal(target, targets[0]);
        // A border vertex pays twice the edge length, divided by the 10 that Costs passes. When
        // flat that is 2 * 0.5 / 10 = 0.1, against 0.00005 for the middle.
        Assert.Equal(2 * MathF.Sqrt(0.25f + height * height) / 10, costs[1], 1e-6f); // on the border
        // Vertex 5 has no neighbour to collapse into, so its target is -1 and its cost lies below
        // that of all the others.
        Assert.Equal((-0.01f, -1), (costs[5], targets[5]));
    }

    [Fact]
    public void An_edge_without_length_costs_two()
    {
        // All three corners lie on one spot. Elsewhere the cost grows with the length, which would
        // give 0 here, so an edge without length is a case of its own.
        Vertex[] corners = [.. Enumerable.Range(0, 3).Select(static id => new Vertex(Vector3.One, id, default))];
        var faces = new TriangleList { m_listTriangles = { new Triangle(0, 0, corners[0], corners[1], corners[2], false, 0, 1, 2, compute: true) } };
        var costs = new float[3];
        CostComputation.Compute([.. corners], [faces], 10, costs, new int[3]);
        Assert.Equal([2, 2, 2], costs);
    }

    [Fact]
    public void The_graph_stays_whole_when_an_edge_collapses()
    {
        (List<Vertex> vertices, TriangleList faces) = Fan(Vector3.Zero);
        (Vertex going, Vertex staying) = (vertices[0], vertices[1]);
        Assert.Equal((false, true), (going.IsBorder(), staying.IsBorder()));
        // The two faces that hold both ends of the edge would shrink to a line, so they go before
        // the others are moved to the staying vertex.
        foreach (Triangle face in faces.m_listTriangles.Where(face => face.HasVertex(staying)))
            face.Destructor();
        // Walks a copy, since a face that changes its vertex may leave the list being walked.
        foreach (Triangle face in going.m_listFaces.ToArray())
            face.ReplaceVertex(going, staying);
        going.Destructor();

        // Two faces remain, 1 2 3 and 1 3 4. Vertices 2 and 4 touch only through 1 and 3, and
        // nobody names vertex 0 any more.
        Assert.Equal(["2 3 4", "1 3", "1 2 4", "1 3"],
            vertices[1..5].Select(static v => string.Join(' ', v.m_listNeighbors.Select(static n => n.m_id).Order())));
        foreach (Vertex vertex in vertices[1..])
            Assert.Equal(Enumerable.Range(0, vertex.m_listFaces.Count), vertex.m_listFaces.Select(face => face.m_faceIndex[face.IndexOf(vertex)]));
    }

    [Fact]
    public void The_heap_gives_its_least_whatever_is_changed_and_each_element_knows_its_slot()
    {
        Vertex Make() => new(default, 0, default) { m_objDist = _random.Next(50) };
        List<Vertex> slots = [.. Enumerable.Range(0, 20).Select(_ => Make())];
        // The heap works in the given list itself, so the test can look into slots after each
        // step.
        var heap = Heap<Vertex>.CreateMinHeap(slots);
        for (int step = 0; heap.Size() > 0; step++)
        {
            Assert.Equal(Enumerable.Range(0, slots.Count), slots.Select(static vertex => vertex.HeapIndex));
            // For 500 steps one element comes and one goes, so the size stays at 20. After that
            // the heap runs empty and the loop ends.
            if (step < 500)
                heap.Insert(Make());
            heap.ModifyValue(_random.Next(heap.Size()), Make());
            // The least is read from the list before ExtractTop changes it, as arguments are
            // evaluated from left to right. Equal values are common, so values are compared and
            // not elements.
            Assert.Equal(slots.Min(static vertex => vertex.m_objDist), heap.ExtractTop().m_objDist);
        }
        Assert.Equal("Heap underflow", Assert.Throws<InvalidOperationException>(heap.ExtractTop).Message);
    }

    private static (float[], int[]) Costs(Vector3 middle)
    {
        (List<Vertex> vertices, TriangleList faces) = Fan(middle);
        (float[] costs, int[] targets) = (new float[vertices.Count], new int[vertices.Count]);
        CostComputation.Compute(vertices, [faces], 10, costs, targets);
        return (costs, targets);
    }

    /// <summary>Four triangles around vertex 0, whose nearest neighbour is 1; vertex 5 belongs to none.</summary>
    private static (List<Vertex>, TriangleList) Fan(Vector3 middle)
    {
        Vector3[] places = [middle, new(0.5f, 0, 0), new(0, 0, 1), new(-1, 0, 0), new(0, 0, -1), new(9, 9, 9)];
        List<Vertex> vertices = [.. places.Select(static (place, id) => new Vertex(place, id, Vector3.UnitY))];
        var faces = new TriangleList();
        for (int face = 0; face < 4; face++)
        {
            (int b, int c) = (1 + face, 1 + (face + 1) % 4);
            faces.m_listTriangles.Add(new Triangle(0, face, vertices[0], vertices[b], vertices[c], false, 0, b, c, compute: true));
        }
        return (vertices, faces);
    }

    private Vector3 Point() => new Vector3(_random.NextSingle(), _random.NextSingle(), _random.NextSingle()) * 16 - new Vector3(8);
}
