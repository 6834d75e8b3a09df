/*
 * Builds a navigable surface out of rectangles, cells or triangles and puts agents and links on
 * it. The surface sits on a root object that everything added later becomes a child of, so
 * destroying the root clears the scene for the next test. Meshes are not children and are
 * destroyed on their own.
 */
using System.Numerics;
using Engine;
using Engine.Navigation;

namespace Tests.Paths;

/// <summary>Walkable ground of flat rectangles, and what stands on it, until it is disposed.</summary>
internal sealed class Ground : IDisposable
{
    private readonly GameObject _root = new("ground");

    /// <param name="pieces">Each rectangle's y is the world's z.</param>
    internal Ground(params IEnumerable<(Rect Place, int Area)> pieces)
    {
        // The root stays inactive until the list of grounds is complete, so the surface comes up
        // with all of them.
        _root.SetActive(false);
        Surface = _root.AddComponent<NavMeshSurface>()!;
        // A NavMeshGround has one area, so rectangles of the same area go into one mesh.
        foreach (var area in pieces.GroupBy(piece => piece.Area, piece => piece.Place))
        {
            var mesh = new Mesh();
            mesh.SetVertices([.. area.SelectMany(r => new Vector3[] { new(r.X, 0, r.Y), new(r.X, 0, r.YMax), new(r.XMax, 0, r.YMax), new(r.XMax, 0, r.Y) })]);
            // Every rectangle has four vertices of its own: the second one's triangles are 4 5 6
            // and 4 6 7.
            mesh.SetIndices([.. Enumerable.Range(0, area.Count()).SelectMany(i => new[] { 0, 1, 2, 0, 2, 3 }.Select(corner => 4 * i + corner))]);
            Surface.Grounds.Add(new NavMeshGround { Mesh = mesh, Area = area.Key });
        }
        _root.SetActive(true);
    }

    internal NavMeshSurface Surface { get; }

    /// <summary>A square for each cell that is open.</summary>
    internal static Ground OfCells(bool[,] open, float size = 1) => new(
        from x in Enumerable.Range(0, open.GetLength(0))
        from z in Enumerable.Range(0, open.GetLength(1))
        where open[x, z]
        select (new Rect(x * size, z * size, size, size), 0));

    /// <param name="corners">Three for each triangle.</param>
    internal static Ground OfTriangles(params Vector3[] corners)
    {
        var mesh = new Mesh();
        mesh.SetVertices(corners);
        mesh.SetIndices([.. Enumerable.Range(0, corners.Length)]);
        var ground = new Ground();
        // The empty ground is active by now, so the surface is switched off and on around the
        // change to take up the new mesh.
        ground.Surface.Enabled = false;
        ground.Surface.Grounds.Add(new NavMeshGround { Mesh = mesh });
        ground.Surface.Enabled = true;
        return ground;
    }

    /// <summary>The two triangles of a rectangle that rises along x.</summary>
    internal static Vector3[] Slab(Rect place, float height, float rise = 0)
    {
        // The height follows x alone: a place from x 4 to 8 with a rise of 3 is at height at x 4
        // and 3 above it at x 8.
        Vector3 near = new(place.X, height, place.Y), far = new(place.XMax, height + rise, place.YMax);
        return [near, near with { Z = far.Z }, far, near, far, far with { Z = near.Z }];
    }

    /// <summary>
    /// The share of closed cells, from 0 for none to 1 for all.
    /// </summary>
    internal static bool[,] RandomCells(Random random, int side, double holes)
    {
        var open = new bool[side, side];
        for (int i = 0; i < side * side; i++)
            open[i % side, i / side] = random.NextDouble() >= holes;
        return open;
    }

    /// <summary>
    /// Draws until a point falls into an open cell of size 1, so at least one cell must be open, or
    /// it does not return.
    /// </summary>
    internal static Vector3 RandomPoint(Random random, bool[,] open)
    {
        while (true)
        {
            var point = new Vector3(random.NextSingle() * open.GetLength(0), 0, random.NextSingle() * open.GetLength(1));
            if (open[(int)point.X, (int)point.Z])
                return point;
        }
    }

    /// <summary>
    /// The object is at its place before the component is added, so the agent starts out there.
    /// </summary>
    internal NavMeshAgent AddAgent(Vector3 place) => Add(place).AddComponent<NavMeshAgent>()!;

    internal OffMeshLink AddLink(Vector3 start, Vector3 end)
    {
        var link = Add(start).AddComponent<OffMeshLink>()!;
        link.EndTransform = Add(end).Transform;
        return link;
    }

    /// <summary>
    /// The meshes go first, while the surface that lists them still exists.
    /// </summary>
    public void Dispose()
    {
        Surface.Grounds.ForEach(ground => EngineObject.DestroyImmediate(ground.Mesh));
        EngineObject.DestroyImmediate(_root);
    }

    private GameObject Add(Vector3 place)
    {
        var added = new GameObject("on the ground");
        added.Transform.SetParent(_root.Transform);
        added.Transform.Position = place;
        return added;
    }
}
