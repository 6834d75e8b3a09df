/*
 * Checks path queries, rays, edges and sampling on small meshes whose answers can be worked out by
 * hand or by a simple look at the cells. Many tests go through Call, which sends arguments in
 * order and has the results read back in order; others use the engine's own classes. The helper
 * Query runs one query into the result object that the constructor allocates, then turns status
 * and corners into a text. Tests that need more corners than the text holds look the same object
 * up by its id. Floods and AssertOnMesh are the independent judges on random cells.
 */
using System.Numerics;
using Engine;
using Engine.Navigation;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Paths;

/// <summary>The system's own query and the questions to the whole mesh, as the script asks them.</summary>
public sealed unsafe class PathQueryTests : ScriptTest
{
    /// <summary>
    /// A corridor along x, a square at the bend, an arm along z, and an island behind a gap of 4.
    /// The inner corner of the bend is at 8 2.
    /// </summary>
    private static readonly (Rect, int)[] Bend = [(new(0, 0, 8, 2), 0), (new(8, 0, 2, 2), 0), (new(8, 2, 2, 8), 0), (new(14, 8, 4, 2), 0)];

    /// <summary>
    /// Each call of Query overwrites what this object holds. xUnit makes a new instance of the
    /// class for a test case, so nothing is carried over from one to the next.
    /// </summary>
    private readonly int _result;

    public PathQueryTests() => _result = Call.To(MethodSigCS.NavMeshPathQueryResult_Alloc).With(NewTwin()).Send().Read<int>();

    /// <summary>
    /// The way crosses two edges, x 8 and z 2, that meet at 8 2. A weight of 0.25 puts a corner a
    /// quarter along each, at 8 1.5 and 8.5 2, while 7 gives the same as 0. A clearance of 0.70711
    /// moves the corner by 0.5 in both x and z, as the root of 0.5² + 0.5² is 0.70711. A room of 3
    /// holds all three corners and still counts as partial. For the island the path ends at 10 9,
    /// the nearest point of the arm.
    /// </summary>
    [Theory]
    [InlineData(9, 9, 0, 0, 16, "Complete: 1 1 Source, 8 2, 9 9 Target")]
    [InlineData(9, 9, 0.5f, 0, 16, "Complete: 1 1 Source, 8 1, 9 2, 9 9 Target")]
    [InlineData(9, 9, 0.25f, 0, 16, "Complete: 1 1 Source, 8 1.5, 8.5 2, 9 9 Target")]
    [InlineData(9, 9, 7, 0, 16, "Complete: 1 1 Source, 8 2, 9 9 Target")]
    [InlineData(9, 9, 0, 0.70711f, 16, "Complete: 1 1 Source, 8.5 1.5, 9 9 Target")]
    [InlineData(9, 9, 0, 0, 3, "Partial: 1 1 Source, 8 2, 9 9")]
    [InlineData(9, 9, 0, 0, 2, "Partial: 1 1 Source, 8 2")]
    [InlineData(9, 9, 0, 0, int.MaxValue, "Complete: 1 1 Source, 8 2, 9 9 Target")]
    [InlineData(9, 1, 0, 0, 16, "Complete: 1 1 Source, 9 1 Target")]
    [InlineData(1, 1, 0, 0, 16, "Complete: 1 1 Target")]
    [InlineData(16, 9, 0, 0, 16, "Partial: 1 1 Source, 8 2, 10 9 Target")]
    public void Corners_follow_the_bend_as_weight_and_clearance_say(float x, float z, float weight, float clearance, int room, string expected)
    {
        using var ground = new Ground(Bend);
        Assert.Equal(expected, Query(new Vector3(1, 0, 1), new Vector3(x, 0, z), weight, clearance, room));
    }

    /// <summary>
    /// The old corners stay in the result, so it is the status Invalid that tells a caller not to
    /// use them. Hence the first query must succeed, to leave something there.
    /// </summary>
    [Theory]
    [InlineData(30, 16, "positon invalid")]
    [InlineData(float.NaN, 16, "positon invalid")]
    [InlineData(9, 1, "`max_corner_size` invalid")]
    [InlineData(9, -5, "`max_corner_size` invalid")]
    public void A_refused_query_does_not_pass_the_old_path_off_as_its_answer(float x, int room, string error)
    {
        using var ground = new Ground(Bend);
        Query(new Vector3(1, 0, 1), new Vector3(9, 0, 1));
        Assert.Equal("Invalid: 1 1 Source, 9 1 Target", Query(new Vector3(1, 0, 1), new Vector3(x, 0, 9), room: room));
        Assert.Contains(error, Assert.Single(TakeErrors()));
    }

    [Fact]
    public void A_link_leads_to_an_island_while_its_area_is_allowed()
    {
        using var ground = new Ground(Bend);
        OffMeshLink link = ground.AddLink(new Vector3(9.5f, 0, 9), new Vector3(14.5f, 0, 9));
        (Vector3 from, Vector3 to) = (new(9, 0, 3), new(17, 0, 8.5f));
        // The mask has a bit for each area: 0b101 allows 0 and 2. The link is let through as it
        // comes, and is shut out below once its area is 3, whose bit is 8.
        Assert.Equal("Complete: 9 3 Source, 10 9, 14.5 9, 17 8.5 Target", Query(from, to, mask: 0b101)); // the link's corner ends where the ground does
        link.Area = 3;
        Assert.StartsWith("Partial", Query(from, to, mask: 0b101));
        // The default mask of -1 lets area 3 pass, so what fails from here on is the direction
        // alone.
        link.Bidirectional = false;
        Assert.StartsWith("Complete", Query(from, to));
        Assert.StartsWith("Partial", Query(to, from));
    }

    [Fact]
    public void Costs_choose_the_way_and_each_query_has_its_own_rule_for_those_not_given()
    {
        // A ring: the short way below is area 1, the long way round area 0.
        using var ground = new Ground((new(0, 0, 1, 1), 0), (new(1, 0, 4, 1), 1), (new(5, 0, 1, 1), 0), (new(0, 1, 1, 4), 0), (new(5, 1, 1, 4), 0),
            (new(0, 5, 1, 1), 0), (new(1, 5, 4, 1), 0), (new(5, 5, 1, 1), 0));
        (Vector3 from, Vector3 to) = (new(0.5f, 0, 0.5f), new(5.5f, 0, 0.5f));
        // Below, 4 of the 5 units are area 1 and cost 40 at a price of 10, against about 13 for
        // the way round. With area 0 free the way round costs nothing, against 4.
        Assert.Contains("1 5, 5 5", Query(from, to, costs: [1, 10]));
        Assert.Contains("1 5, 5 5", Query(from, to, costs: [0, 1]));
        // The price of area 1 is not given here, and this query still takes the short way.
        Assert.DoesNotContain("1 5", Query(from, to, costs: [100]));

        int path = Call.To(MethodSigCS.NavMeshPath_Alloc).With(NewTwin()).Send().Read<int>();
        // Four corners mean the way round, two the straight one. This call goes round when the
        // price of area 1 is missing, unlike the query above, and with agent type -1 the price of
        // 10 does not turn it away.
        Assert.Equal([4, 4, 2, 2], new[] { Corners(0, 1, 10), Corners(0, 1), Corners(-1, 1, 10), Corners(0, 1, 1) });

        // All calls share one path object, so the count has to be read before the next
        // calculation.
        int Corners(int agentType, params float[] costs)
        {
            Vector3* room = stackalloc Vector3[8];
            fixed (float* table = costs)
                Assert.True(Call.To(MethodSigCS.NavMesh_CalculatePath).With(from).With(to).With(-1).With(agentType).With(costs.Length).With((long)table).With(path).Send().Read<bool>());
            return Call.To(MethodSigCS.NavMeshPath_GetCornersNonAlloc).With(path).With((long)room).With(8).Send().Read<int>();
        }
    }

    [Fact]
    public void A_path_is_complete_exactly_where_a_flood_gets_and_stays_on_the_mesh()
    {
        var random = new Random(3);
        var path = new Engine.Navigation.NavMeshPath();
        for (int map = 0; map < 20; map++)
        {
            bool[,] open = Ground.RandomCells(random, 20, holes: 0.35);
            using Ground ground = Ground.OfCells(open);
            for (int run = 0; run < 50; run++)
            {
                Vector3 from = Ground.RandomPoint(random, open), to = Ground.RandomPoint(random, open);
                NavMeshPathStatus expected = Floods(open, from, to) ? NavMeshPathStatus.Complete : NavMeshPathStatus.Partial;
                // In every other run area 0 is free, so all ways cost the same, and the path must
                // still arrive and stay on the mesh. The text is ignored, since it ends after 16
                // corners.
                Query(from, to, room: 500, costs: run % 2 == 0 ? [] : [0]);
                NavMesh.CalculatePath(from, to, new NavMeshQueryFilter(-1), path);
                var result = BindingObjectManager.Find<NavMeshPathQueryResult>(_result)!;
                Assert.Equal((expected, expected), (result.status, path.Status));
                AssertOnMesh(open, path.Corners.ToArray());
                // For a partial result only the engine's path is checked against the cells.
                if (expected == NavMeshPathStatus.Complete)
                    AssertOnMesh(open, [.. result.corners.Select(corner => corner.position)]);
            }
        }
    }

    [Fact]
    public void Rays_and_closest_edges_agree_with_a_plain_look_at_the_cells()
    {
        var random = new Random(4);
        bool[,] open = Ground.RandomCells(random, 16, holes: 0.15);
        using Ground ground = Ground.OfCells(open);
        for (int run = 0; run < 500; run++)
        {
            Vector3 from = Ground.RandomPoint(random, open), to = Ground.RandomPoint(random, open);
            var ray = Call.To(MethodSigCS.NavMesh_Raycast).With(from).With(to).With(-1).With(-1).With(0).With(0L).Send();
            (NavMeshHit hit, bool blocked) = (ray.Read<NavMeshHit>(), ray.Read<bool>());
            AssertOnMesh(open, [from, hit.Position]);
            // A ray counts as blocked exactly if it ends more than a thousandth short of its
            // target.
            Assert.Equal(blocked, Vector3.Distance(hit.Position, to) > 1e-3f);
            // Just behind the wall there must be no cell that can be reached from the start. An
            // open cell that the flood does not get to is allowed there.
            if (blocked)
                Assert.False(IsOpen(open, hit.Position - hit.Normal * 1e-3f) && Floods(open, hit.Position - hit.Normal * 1e-3f, from));

            NavMeshHit edge = Call.To(MethodSigCS.NavMesh_FindClosestEdge).With(from).With(-1).With(0).With(0).With(0L).Send().Read<NavMeshHit>();
            // The 18 by 18 cells run from -1 to 16, a closed ring around the map of 16, so that
            // its outer rim counts as a wall too. Clamping the point into a closed cell gives the
            // cell's nearest point: from x 0.3 the cell at -1 in the same row is 0.3 away.
            float nearest = Enumerable.Range(0, 18 * 18).Select(i => new Vector3(i % 18 - 1, 0, i / 18 - 1)).Where(cell => !IsOpen(open, cell))
                .Min(cell => Vector3.Distance(Vector3.Clamp(from, cell, cell + Vector3.One), from));
            Assert.Equal(nearest, edge.Distance, 1e-3f);
        }
    }

    [Fact]
    public void Points_snap_onto_the_mesh_slide_along_its_walls_and_lose_their_polygon_with_it()
    {
        using var ground = new Ground(Bend);
        var sample = Call.To(MethodSigCS.NavMeshQuerySingleton_Sample).With(new Vector3(4, 0.5f, 2.5f)).With(Vector3.One).With(0).With(-1).Send();
        Assert.Equal((new Vector3(4, 0, 2), true), (sample.Read<Vector3>(), sample.Read<bool>()));
        // With 7 in place of 0 the point comes back as it was given, along with false.
        var other = Call.To(MethodSigCS.NavMeshQuerySingleton_Sample).With(new Vector3(4, 0, 1)).With(Vector3.One).With(7).With(-1).Send();
        Assert.Equal((new Vector3(4, 0, 1), false), (other.Read<Vector3>(), other.Read<bool>()));
        // The wall at z 2 stops the move in z, while x still gets to 5.
        var move = Call.To(MethodSigCS.NavMeshQuerySingleton_MoveLocation).With(new Vector3(1, 0, 1)).With(Vector3.One).With(new Vector3(5, 0, 5)).With(0).With(-1).Send();
        Assert.Equal((new Vector3(5, 0, 2), true), (move.Read<Vector3>(), move.Read<bool>()));

        Query(new Vector3(1, 0.5f, 1), new Vector3(9, 0, 1));
        var source = Call.To(MethodSigCS.NavMeshPathQueryResult_GetSource).With(_result).Send();
        // The results must be read in the order in which they come: polygon, place, number.
        var polygon = source.Read<PolygonId>();
        Assert.Equal((new Vector3(1, 0, 1), 0), (source.Read<Vector3>(), source.Read<int>()));
        Assert.True(new NavMeshQuery(0).IsValid(polygon));
        // The ground is the same after switching off and on, yet polygons from before are no
        // longer valid.
        ground.Surface.Enabled = false;
        ground.Surface.Enabled = true;
        Assert.False(new NavMeshQuery(0).IsValid(polygon));
    }

    [Fact]
    public void A_full_node_pool_gives_the_best_part_of_the_way()
    {
        using Ground ground = Ground.OfCells(Ground.RandomCells(new Random(1), 30, holes: 0));
        // The goal is 28 cells away in both x and z, too far for 20 nodes.
        using var query = new NavMeshQuery(20);
        query.BeginFindPath(query.MapLocation(Vector3.One, Vector3.One, 0), query.MapLocation(new Vector3(29, 0, 29), Vector3.One, 0), -1);
        // Two steps leave the search unfinished; the next call lets it go on until the nodes run
        // out. The partial path can then have no more polygons than there are nodes.
        Assert.Equal(PathQueryStatus.InProgress, query.UpdateFindPath(2, out _));
        Assert.Equal(PathQueryStatus.Success | PathQueryStatus.PartialResult | PathQueryStatus.OutOfNodes, query.UpdateFindPath(100, out _));
        query.EndFindPath(out int polygons);
        Assert.InRange(polygons, 4, 20);
    }

    /// <summary>Corners that are no whole numbers show what rounding does to the system's own funnel; the engine's is another one.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void On_irregular_hills_both_funnels_find_the_same_corners(float weight)
    {
        const int side = 12;
        var path = new Engine.Navigation.NavMeshPath();
        var result = BindingObjectManager.Find<NavMeshPathQueryResult>(_result)!;
        for (int seed = 0; seed < 10; seed++)
        {
            var random = new Random(seed);
            // Points are 2 apart and shift by less than 0.9, so no triangle turns over in plan:
            // twice its area stays above 1.1 * 1.1 - 0.9 * 0.9 = 0.4.
            Vector3[] points = [.. Enumerable.Range(0, side * side).Select(i =>
                new Vector3(i % side * 2 - 9 + random.NextSingle() * 0.9f, random.NextSingle() * 1.5f, i / side * 2 - 9 + random.NextSingle() * 0.9f))];
            // The last row and column start no square. About a sixth of the triangles is dropped,
            // which makes the holes that paths have to bend around.
            Vector3[][] triangles = [.. Enumerable.Range(0, side * side - side).Where(i => i % side < side - 1)
                .SelectMany(i => new Vector3[][] { [points[i], points[i + 1], points[i + side]], [points[i + 1], points[i + side + 1], points[i + side]] })
                .Where(_ => random.NextDouble() > 0.17)];
            using Ground ground = Ground.OfTriangles([.. triangles.SelectMany(corners => corners)]);
            // The shares add up to 1 and none is 0, so the point is inside a triangle that was
            // kept, away from its edges.
            Vector3 Place() => triangles[random.Next(triangles.Length)] is var t ? t[0] * 0.5f + t[1] * 0.3f + t[2] * 0.2f : default;
            for (int run = 0; run < 100; run++)
            {
                Vector3 from = Place(), to = Place();
                NavMesh.CalculatePath(from, to, new NavMeshQueryFilter(-1), path);
                Query(from, to, weight, room: 100);
                Assert.Equal(path.Status, result.status);
                // Where the goal is out of reach only the status has to agree, not the corners.
                if (path.Status == NavMeshPathStatus.Complete)
                    Assert.Equal(path.Corners.ToArray(), result.corners.Select(corner => corner.position), (a, b) => Vector3.Distance(a, b) < 1e-3f);
            }
        }
    }

    [Fact]
    public void The_rim_of_the_storey_above_is_not_the_closest_edge()
    {
        // A spiral of one turn and a quarter around the origin: it ends above the z axis.
        static Vector3 Rim(int step) => Vector3.Transform(new Vector3(20, 3 * step, 0), Rotation.FromEuler(new Vector3(0, -90 * step, 0)));
        using Ground ground = Ground.OfTriangles([.. Enumerable.Range(0, 5).SelectMany(step => new[] { Vector3.Zero, Rim(step), Rim(step + 1) })]);
        // The point is on the second triangle, at 4 * 0.15 + 0.5 * 0.3 = 0.75. The last edge of
        // the spiral passes 0.5 beside it in plan and 2.25 higher, about 1.9 away in space, so it
        // is nearer than the origin at 4.1, but belongs to the storey above.
        Assert.True(NavMesh.FindClosestEdge(new Vector3(-0.5f, 0.75f, 4), out NavMeshHit edge, new NavMeshQueryFilter(-1)));
        Assert.Equal(0, edge.Position.Length(), 1e-3f);
    }

    [Fact]
    public void A_floor_below_the_foot_of_a_ramp_is_warned_of_and_a_triangle_with_two_sides_is_not()
    {
        using var log = new LogCapture();
        Vector3[] floor = [.. Ground.Slab(new(0, 0, 4, 4), 0), .. Ground.Slab(new(4, 0, 4, 4), 0)];
        // Reversing the list gives the same triangles with the opposite winding. The doubles must
        // not be warned of.
        Ground.OfTriangles([.. floor, .. Enumerable.Reverse(floor)]).Dispose();
        Assert.Empty(log.Lines);
        // At x 4 three triangles meet in one edge: one of each floor square and one of the ramp.
        // An edge joins two, so one is left out. The log was empty until here, so its single line
        // comes from this ground.
        Ground.OfTriangles([.. floor, .. Ground.Slab(new(4, 0, 4, 4), 0, rise: 3)]).Dispose();
        Assert.Contains("1 triangles are left out", Assert.Single(log.Lines).Message);
    }

    /// <summary>
    /// The bounds come first, so a point off the map is closed and does not reach the array. A
    /// point on the border of two cells belongs to the one with the higher index.
    /// </summary>
    private static bool IsOpen(bool[,] open, Vector3 point) =>
        point.X >= 0 && point.Z >= 0 && point.X < open.GetLength(0) && point.Z < open.GetLength(1) && open[(int)point.X, (int)point.Z];

    private static void AssertOnMesh(bool[,] open, Vector3[] corners)
    {
        // Paths run along walls and bend at cell corners, where IsOpen may pick the closed
        // neighbour. A sample is fine if one of the four points a thousandth off diagonally is
        // open.
        Vector3[] rounding = [new(1, 0, 1), new(-1, 0, 1), new(1, 0, -1), new(-1, 0, -1)];
        // With fewer than two corners there is no pair, and nothing is checked.
        foreach ((Vector3 a, Vector3 b) in corners.Zip(corners.Skip(1)))
        {
            for (float share = 0; share <= 1; share += 0.01f)
            {
                if (!rounding.Any(off => IsOpen(open, Vector3.Lerp(a, b, share) + off * 1e-3f)))
                    Assert.Fail($"{string.Join(' ', corners)} leaves the mesh");
            }
        }
    }

    /// <summary>
    /// The target must be open to begin with, as a closed one would look as if the flood had
    /// reached it. The copy leaves the caller's map as it was.
    /// </summary>
    private static bool Floods(bool[,] open, Vector3 from, Vector3 to)
    {
        var dry = (bool[,])open.Clone();
        Flood(from);
        return !IsOpen(dry, to);

        void Flood(Vector3 point)
        {
            if (!IsOpen(dry, point))
                return;
            // A cell is closed before its neighbours are visited, otherwise two neighbours would
            // call each other without end.
            dry[(int)point.X, (int)point.Z] = false;
            // Cells that touch just at a corner are not joined. Stepping from the middle of a cell
            // lands in the middle of the next, clear of rounding.
            foreach (Vector3 step in (Vector3[])[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
                Flood(new Vector3((int)point.X + 0.5f, 0, (int)point.Z + 0.5f) + step);
        }
    }

    private string Query(Vector3 from, Vector3 to, float weight = 0, float clearance = 0, int room = 16, int mask = -1, float[]? costs = null)
    {
        const int iterations = 0; // counts as 1
        // A table that is null or empty gives a null address, which goes with the length 0.
        fixed (float* table = costs)
        {
            Call.To(MethodSigCS.NavMeshQuerySingleton_DoQuery).With(from).With(to).With(Vector3.One).With(0).With(mask).With(iterations).With(room)
                .With(weight).With(clearance).With(costs?.Length ?? 0).With((long)table).With(_result).Send();
        }
        // The text has space for 16 corners, whatever room the query itself was given.
        var corners = new WireCorner[16];
        int count;
        fixed (WireCorner* address = corners)
            count = Call.To(MethodSigCS.NavMeshPathQueryResult_GetCornersNonAlloc).With(_result).With((long)address).With(corners.Length).Send().Read<int>();
        var status = (NavMeshPathStatus)Call.To(MethodSigCS.NavMeshPathQueryResult_GetStatus).With(_result).Send().Read<byte>();
        // Two decimals at most, so 8.5 stays and 8.001 reads as 8; a corner without a mark has its
        // None removed.
        return $"{status}: " + string.Join(", ", corners[..count].Select(c => $"{c.Position.X:0.##} {c.Position.Z:0.##} {(NavMeshPathQueryResult.CornerMask)c.Mask}".Replace(" None", "")));
    }

    /// <summary>
    /// The call writes straight into an array of these, so the order and size of the fields are
    /// part of the contract.
    /// </summary>
    private readonly record struct WireCorner(Vector3 Position, int Mask);
}
