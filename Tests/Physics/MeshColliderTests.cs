/*
 * Tests triangle meshes as colliders: what casts and queries report on them, and how bodies and a
 * character rest, roll and slide over their edges. A test builds its ground through AddGround or
 * AddSquares, which fill the shared _mesh and hand it to a new MeshCollider, or it fills a mesh
 * itself. Cut turns a mesh into loose, uneven triangles of the same shape, so that the same
 * outcome can be asked of both. Step advances the bodies, and the assertions then compare them
 * with worked values or with a solid twin. Random input has fixed seeds, so that a failure
 * repeats.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Physics;

public sealed class MeshColliderTests : PhysicsTest
{
    /// <summary>
    /// Both ground builders overwrite this one mesh, so a test that needs two different surfaces at
    /// once has to make another Mesh. xUnit creates a new instance of the class for each test case,
    /// so nothing carries over between them.
    /// </summary>
    private readonly Mesh _mesh = new();

    /// <summary>A square of 10 x 10 metres, looking up, of 2 x 10 x 10 triangles; higher by a ramp from x = 3 on.</summary>
    private MeshCollider AddGround(float ramp = 0)
    {
        var vertices = new List<Vector3>();
        var coordinates = new List<Vector2>();
        var indices = new List<int>();
        // Ten squares need eleven corners each way. They are stored row by row, so the corner at
        // column x and row z has the index z * 11 + x.
        for (int z = 0; z <= 10; z++)
        {
            for (int x = 0; x <= 10; x++)
            {
                // Column x lies at x - 5, so the ramp begins at column 8. With a ramp of 0.5,
                // columns 9 and 10 are 0.5 and 1 high.
                vertices.Add(new Vector3(x - 5, MathF.Max(x - 8, 0) * ramp, z - 5));
                coordinates.Add(new Vector2(x, z) / 10);
                // The last column and the last row begin no square; their corners serve the
                // squares before them.
                if (x == 10 || z == 10)
                    continue;
                int first = z * 11 + x;
                // The corner at first + 11 is one row on. In this order both triangles face up; in
                // the reverse order a ray from above would meet their backs and pass.
                indices.AddRange([first, first + 11, first + 1, first + 1, first + 11, first + 12]);
            }
        }
        _mesh.SetVertices([.. vertices]);
        _mesh.SetTexCoords(0, [.. coordinates]);
        _mesh.SetIndices([.. indices]);
        var ground = Add("ground", Vector3.Zero).AddComponent<MeshCollider>()!;
        ground.SharedMesh = _mesh;
        return ground;
    }

    /// <summary>A surface of so many squares each way. Each corner is given by its column and its row, and it looks up.</summary>
    private MeshCollider AddSquares(int squares, Func<int, int, Vector3> cornerAt)
    {
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        for (int row = 0; row <= squares; row++)
        {
            for (int column = 0; column <= squares; column++)
            {
                // The count is read before the corner is added, so it is the index of this corner,
                // and next is the one in the following row.
                int first = vertices.Count, next = first + squares + 1;
                // The callback runs once for each corner, row by row, so one that draws random
                // numbers gives the same surface for the same seed.
                vertices.Add(cornerAt(column, row));
                if (column < squares && row < squares)
                    indices.AddRange([first, next, first + 1, first + 1, next, next + 1]);
            }
        }
        _mesh.SetVertices([.. vertices]);
        _mesh.SetIndices([.. indices]);
        var ground = Add("ground", Vector3.Zero).AddComponent<MeshCollider>()!;
        ground.SharedMesh = _mesh;
        return ground;
    }

    [Fact]
    public void A_hit_tells_where_on_the_mesh_it_is()
    {
        MeshCollider ground = AddGround();
        // At twice the size, the ray at (3, -4.5) meets the mesh at its own (1.5, -2.25). That is
        // column 6.5 and row 2.75, hence the texture coordinates 0.65 and 0.275.
        ground.Transform.LocalScale = new Vector3(2);
        Assert.True(Scene.Raycast(new Vector3(3, 5, -4.5f), -Vector3.UnitY, out RaycastHit hit));
        AssertNear(5, hit.Distance);
        AssertNear(Vector3.UnitY, hit.Normal);
        AssertNear(0.65f, hit.TextureCoordinate.X);
        AssertNear(0.275f, hit.TextureCoordinate.Y);
        // Column 6 of row 2, with ten squares in a row and two triangles in a square, has the
        // faces 52 and 53. Clearing the lowest bit accepts either.
        Assert.Equal(2u * (2 * 10 + 6), hit.FaceIndex & ~1u);
        // The renderer is added after the cast, so the hit has to look it up when the coordinate
        // is read.
        ground.GameObject.AddComponent<MeshRenderer>()!.LightmapScaleOffset = new Vector4(0.5f, 1, 0.25f, 0);
        AssertNear(0.65f * 0.5f + 0.25f, hit.LightmapCoordinate.X);

        Assert.False(Scene.Raycast(new Vector3(3, -5, -4.5f), Vector3.UnitY, out _)); // from behind
        // The sphere comes down on the middle corner, where several triangles meet, and still has
        // to report the plain upward normal.
        Assert.True(Scene.SphereCast(new Vector3(0, 5, 0), 1, -Vector3.UnitY, out RaycastHit swept));
        AssertNear(4, swept.Distance);
        AssertNear(Vector3.UnitY, swept.Normal);
        AssertNear(new Vector3(0, 0, 0), ground.ClosestPoint(new Vector3(0, 3, 0)));
        // Several triangles are touched, but the collider may be listed once only.
        Assert.Single(Scene.OverlapSphere(new Vector3(0, 0.5f, 0), 1));

        ground.SharedMesh = null;
        Assert.False(Scene.Raycast(new Vector3(3, 5, -4.5f), -Vector3.UnitY, out _));
    }

    /// <summary>
    /// The same surface of other triangles: edges end in the middle of others, and corners that belong together are not quite
    /// in one place.
    /// </summary>
    private static Mesh Cut(Mesh mesh)
    {
        var random = new Random(3);
        var corners = new List<Vector3>();
        ReadOnlySpan<int> indices = mesh.GetIndices(0);
        // Each triangle is cut in two four times over, which makes 16 of it.
        for (int i = 0; i < indices.Length; i += 3)
            Add(mesh.Vertices[indices[i]], mesh.Vertices[indices[i + 1]], mesh.Vertices[indices[i + 2]], 4);
        var cut = new Mesh();
        cut.SetVertices([.. corners]);
        cut.SetIndices([.. Enumerable.Range(0, corners.Count)]);
        return cut;

        void Add(Vector3 a, Vector3 b, Vector3 c, int cuts)
        {
            if (cuts == 0)
            {
                // Each copy of a corner is moved on its own, by up to 0.00001 along each axis, so
                // neighbours no longer share exact positions.
                foreach (Vector3 corner in (ReadOnlySpan<Vector3>)[a, b, c])
                    corners.Add(corner + (new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) - new Vector3(0.5f)) * 2e-5f);
                return;
            }
            // The cut falls between 30 and 70 percent of the edge from a to b. The two triangles
            // at a shared edge draw different numbers, so their new corners do not meet.
            Vector3 between = Vector3.Lerp(a, b, 0.3f + 0.4f * random.NextSingle());
            // Both parts keep the winding of the whole, and each puts an uncut side first, so that
            // the next round cuts that one.
            Add(b, c, between, cuts - 1);
            Add(c, a, between, cuts - 1);
        }
    }

    /// <summary>Most of the casts meet an edge or a corner, where several triangles end.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(1, true)]
    [InlineData(0.2f, false)] // as sharp as a knife
    [InlineData(0.2f, true)]
    public void A_sphere_cast_meets_a_mesh_in_the_direction_in_which_it_meets_the_same_solid(float width, bool isCut)
    {
        var random = new Random(5);
        // A prism along z: a flat back at x = 0, one metre high, and a ridge at x = width. With a
        // width of 0.2 the two edges of the back have an angle of about 22 degrees.
        _mesh.SetVertices([new(0, -0.5f, -0.5f), new(0, -0.5f, 0.5f), new(width, 0, -0.5f), new(width, 0, 0.5f), new(0, 0.5f, -0.5f), new(0, 0.5f, 0.5f)]);
        _mesh.SetIndices([0, 2, 3, 0, 3, 1, 2, 4, 5, 2, 5, 3, 4, 0, 1, 4, 1, 5, 0, 4, 2, 1, 3, 5]);
        var solid = Add("solid", Vector3.Zero).AddComponent<MeshCollider>()!;
        solid.Convex = true;
        solid.SharedMesh = _mesh;
        // The shapes are 50 metres apart and the casts 10 long, so a cast cannot reach the wrong
        // one.
        var surface = Add("surface", new Vector3(50, 0, 0)).AddComponent<MeshCollider>()!;
        surface.SharedMesh = isCut ? Cut(_mesh) : _mesh;
        for (int i = 0; i < 1000; i++)
        {
            Vector3 direction = Vector3.Normalize(Any()), from = Any() * 0.6f - direction * 3;
            // The fixed w of 0.5 keeps the length above zero, so the quaternion can be normalized.
            solid.Transform.Rotation = surface.Transform.Rotation = Quaternion.Normalize(new Quaternion(Any(), 0.5f));
            // The convex solid supplies the expected normal. Glancing hits are left out, because
            // there a tiny difference in shape decides between a hit and a miss.
            if (Scene.SphereCast(from, 0.2f, direction, out RaycastHit expected, 10) && Vector3.Dot(expected.Normal, direction) < -0.2f)
            {
                Assert.True(Scene.SphereCast(from + surface.Transform.Position, 0.2f, direction, out RaycastHit hit, 10));
                AssertNear(expected.Normal, hit.Normal, 0.02f);
            }
        }

        Vector3 Any() => new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 2 - Vector3.One;
    }

    /// <summary>As where a road was cut along two lines that lie side by side.</summary>
    [Fact]
    public void A_fast_ball_rolls_level_over_strips_that_are_hardly_wider_than_a_millimetre()
    {
        const float radius = 0.435f, strip = 0.0015f;
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        for (int i = 0; i < 60; i++)
        {
            // The lines come in pairs, at 0 and 0.0015, 0.37 and 0.3715 and so on up to about
            // 10.73. The ball is followed to x = 10, so it does not run off the end.
            float x = i / 2 * 0.37f + i % 2 * strip;
            vertices.AddRange([new(x, 0, -1), new(x, 0, 0), new(x, 0, 1)]);
            int at = 3 * i;
            if (i < 59)
                indices.AddRange([at, at + 1, at + 4, at, at + 4, at + 3, at + 1, at + 2, at + 5, at + 1, at + 5, at + 4]);
        }
        _mesh.SetVertices([.. vertices]);
        _mesh.SetIndices([.. indices]);
        Add("road", Vector3.Zero).AddComponent<MeshCollider>()!.SharedMesh = _mesh;
        // The starts span 0.38 metres, a little more than the 0.37 from one strip to the next, so
        // the steps fall differently on the strips.
        for (int start = 0; start < 20; start++)
        {
            var ball = AddSphere(new Vector3(0.5f + start * 0.02f, radius, 0.1f), radius).GameObject.AddComponent<Rigidbody>()!;
            // Rolling without slip at 12 takes a spin of 12 / 0.435, about 27.6, which has to lie
            // below this limit.
            ball.MaxAngularVelocity = 100;
            ball.Velocity = new Vector3(12, 0, 0);
            ball.AngularVelocity = new Vector3(0, 0, -12 / radius);
            while (ball.Position.X < 10)
            {
                Step(1);
                // The height is checked after each step, since a short hop at one strip would be
                // over by the end.
                AssertNear(radius, ball.Position.Y, 0.003f);
            }
            EngineObject.DestroyImmediate(ball.GameObject);
        }
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Things_slide_over_the_edges_between_triangles(bool isBox, bool isCut)
    {
        MeshCollider ground = AddGround();
        if (isCut)
            ground.SharedMesh = Cut(_mesh);
        Collider slider = isBox ? AddBox(new Vector3(-4, 0.5f, 0.2f), Vector3.One) : AddSphere(new Vector3(-4, 0.5f, 0.2f), 0.5f);
        var body = slider.GameObject.AddComponent<Rigidbody>()!;
        body.Velocity = new Vector3(6, 0, 0);
        float highest = 0;
        for (int i = 0; i < 60; i++)
        {
            Step(1);
            highest = MathF.Max(highest, body.Position.Y);
            Assert.True(body.Position.Y > 0.48f);
        }
        // The highest point shows a bump against an inner edge, the sideways position a push off
        // the line, and the distance a body that got caught.
        AssertNear(0.5f, highest, 0.01f);
        AssertNear(0.2f, body.Position.Z, 0.05f);
        Assert.True(body.Position.X > -1.5f);
    }

    /// <summary>It comes down on an edge or a corner, and each triangle below it knows of a part of its face only.</summary>
    [Fact]
    public void A_box_that_falls_on_a_flat_mesh_tumbles_as_on_a_solid_floor()
    {
        AddFloor();
        MeshCollider ground = AddGround();
        ground.SharedMesh = Cut(_mesh);
        // The mesh moves far away from the solid floor, so that each box meets its own ground.
        ground.Transform.Position = new Vector3(200, 0, 0);
        var random = new Random(1);
        for (int i = 0; i < 20; i++)
        {
            var rotation = Quaternion.Normalize(new Quaternion(random.NextSingle(), random.NextSingle(), random.NextSingle(), random.NextSingle()));
            var velocity = new Vector3(4 * random.NextSingle() - 2, -2, 4 * random.NextSingle() - 2);
            // The default vector is the origin, where the solid floor is. Drop captures one
            // rotation and one velocity for both boxes, so they differ in their ground alone.
            Rigidbody[] bodies = [.. new[] { default, ground.Transform.Position }.Select(place => Drop(place + new Vector3(0, 0.8f, 0)))];
            Step(30);
            AssertNear(bodies[0].Position, bodies[1].Position - ground.Transform.Position, 0.05f);
            foreach (Rigidbody body in bodies)
                EngineObject.DestroyImmediate(body.GameObject);

            Rigidbody Drop(Vector3 place)
            {
                BoxCollider box = AddBox(place, new Vector3(0.5f));
                box.Transform.Rotation = rotation;
                var body = box.GameObject.AddComponent<Rigidbody>()!;
                body.Velocity = velocity;
                return body;
            }
        }
    }

    [Fact]
    public void A_convex_mesh_falls_and_rests_like_a_solid()
    {
        AddGround();
        var mesh = new Mesh();
        mesh.SetVertices([new(-1, 0, -1), new(1, 0, -1), new(1, 0, 1), new(-1, 0, 1), new(0, 1, 0)]);
        mesh.SetIndices([0, 4, 1, 1, 4, 2, 2, 4, 3, 3, 4, 0, 0, 1, 2, 0, 2, 3]);
        var pyramid = Add("pyramid", new Vector3(0.3f, 1, 0.3f)).AddComponent<MeshCollider>()!;
        pyramid.Convex = true;
        pyramid.SharedMesh = mesh;
        var body = pyramid.GameObject.AddComponent<Rigidbody>()!;
        // The centre of a solid pyramid lies at a quarter of its height. The mean of the five
        // corners would give 0.2 instead.
        AssertNear(new Vector3(0, 0.25f, 0), body.CenterOfMass);
        Step(120);
        Assert.True(body.IsSleeping);
        AssertNear(0, body.Position.Y, 0.01f);
        AssertNear(Vector3.UnitY, body.Transform.Up, 0.01f);
    }

    /// <summary>Two surfaces pass through each other, also when one of them has just been a solid that met the other.</summary>
    [Fact]
    public void A_solid_that_becomes_a_surface_lets_go_of_the_ground()
    {
        AddGround();
        for (int i = 0; i < 8; i++)
        {
            var cube = Add("cube", new Vector3(0.3f, 1, 0.3f)).AddComponent<MeshCollider>()!;
            cube.Convex = true;
            cube.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
            var body = cube.GameObject.AddComponent<Rigidbody>()!;
            body.Velocity = new Vector3(0, -10, 0);
            // The switch comes after 0 to 7 steps, so at different moments of the fall. A contact
            // left over from the time as a solid would hold the cube up.
            Step(i);
            cube.Convex = false;
            Step(60);
            Assert.True(body.Position.Y < -3, $"{i}: {body.Position}");
            EngineObject.DestroyImmediate(cube.GameObject);
        }
    }

    [Fact]
    public void A_character_walks_over_a_mesh()
    {
        AddGround(ramp: 0.5f);
        var character = Add("character", new Vector3(0.1f, 1.08f, 0.1f)).AddComponent<CharacterController>()!;
        // The 90 moves lead from x = 0.1 to 4.6, where the ramp has risen by (4.6 - 3) * 0.5 =
        // 0.8. The small downward part keeps the character on the ground.
        for (int i = 0; i < 90; i++)
            character.Move(new Vector3(0.05f, -0.03f, 0));
        Assert.True(character.IsGrounded);
        AssertNear(4.6f, character.Transform.Position.X, 0.02f);
        AssertNear(1.08f + 0.8f, character.Transform.Position.Y, 0.1f);
    }

    /// <summary>Each lies on a few bumps among many that it nearly touches.</summary>
    [Fact]
    public void Crates_come_to_rest_on_bumpy_hills()
    {
        var random = new Random(2);
        AddSquares(50, (x, z) => new Vector3(x, MathF.Sin(x * 0.5f) * MathF.Cos(z * 0.5f) + 0.05f * random.NextSingle(), z) * 0.6f);
        var crates = new List<Rigidbody>();
        for (int i = 0; i < 64; i++)
        {
            // The crates stand 3 metres apart and measure about 2.2 across the diagonal, so they
            // do not overlap however they are turned about y.
            BoxCollider crate = AddBox(new Vector3(4 + i % 8 * 3, 1.5f, 4 + i / 8 * 3), new Vector3(1.8f, 0.6f, 1.2f), "crate" + i);
            crate.Transform.EulerAngles = new Vector3(0, i * 40, 0);
            crates.Add(crate.GameObject.AddComponent<Rigidbody>()!);
        }

        Step(500);
        Assert.All(crates, c => Assert.True(c.IsSleeping, $"{c.Name} moves at {c.Velocity.Length()}"));
    }

    /// <summary>It touches thousands of triangles of both. To compare each with each takes half a second in every step.</summary>
    [Fact]
    public void A_crate_between_a_floor_and_a_wall_of_fine_squares_costs_little()
    {
        // Columns up to 50 form a floor from x = -2.5 to 0; the later ones stay at x = 0 and climb
        // to 2.5 as the wall.
        AddSquares(100, (x, z) => new Vector3(Math.Min(x - 50, 0), Math.Max(x - 50, 0), z) * 0.05f);
        // The crate starts half a millimetre inside the wall. It covers 40 x 40 squares of each
        // surface, which is 3200 triangles.
        var crate = AddBox(new Vector3(-0.9995f, 1, 1.25f), new Vector3(2)).GameObject.AddComponent<Rigidbody>()!;
        // A crate that fell asleep would cost next to nothing, and the time would prove nothing.
        crate.SleepThreshold = 0;
        long start = Stopwatch.GetTimestamp();
        Step(20);
        // At half a second a step, the 20 steps would take 10 seconds, well over this limit.
        Assert.InRange(Stopwatch.GetElapsedTime(start).TotalSeconds, 0, 4);
        AssertNear(new Vector3(-1, 1, 1.25f), crate.Position, 0.01f);
    }

    /// <summary>Each triangle that it touches there is behind another one.</summary>
    [Fact]
    public void What_is_deep_among_spikes_comes_out()
    {
        var random = new Random(1);
        for (int i = 0; i < 10; i++)
        {
            AddSquares(30, (x, z) => new Vector3(x * 0.03f, 0.15f * random.NextSingle(), z * 0.03f));
            // The underside starts at y = 0, below the tips of the spikes, which reach up to 0.15.
            var crate = AddBox(new Vector3(0.45f, 0.25f, 0.45f), new Vector3(0.5f)).GameObject.AddComponent<Rigidbody>()!;
            Step(50);
            // The crate has to end on the highest tips, near 0.15, with its centre 0.25 above
            // them.
            AssertNear(0.4f, crate.Position.Y, 0.03f);
            Clear();
        }
    }

    /// <summary>Contacts that come and go would keep the pile awake.</summary>
    [Fact]
    public void A_pile_of_all_kinds_comes_to_rest_in_a_valley()
    {
        MeshCollider ground = AddSquares(20, (x, z) =>
        {
            float across = x - 10, along = z - 10;
            // The ground is a bowl that rises with the square of the distance, to about 3 metres
            // at the middle of each side, so that what rolls gathers at the bottom.
            return new Vector3(across * 0.6f, (across * across + along * along) * 0.03f + 0.1f * MathF.Sin(x * 2) * MathF.Cos(z * 2), along * 0.6f);
        });
        var wedge = new Mesh();
        wedge.SetVertices([new(-0.5f, 0, -0.4f), new(0.5f, 0, -0.4f), new(0.4f, 0, 0.5f), new(-0.5f, 0, 0.4f), new(0.1f, 0.7f, 0)]);
        wedge.SetIndices([0, 1, 2]);

        var pile = new List<Rigidbody>();
        for (int i = 0; i < 32; i++)
        {
            // There are two layers of 4 x 4 things. The kind follows from i % 4, as the column
            // does.
            GameObject thing = Add("thing" + i, new Vector3(i % 4 * 1.3f - 2, 2.5f + i / 16 * 1.5f, i / 4 % 4 * 1.3f - 2));
            thing.Transform.EulerAngles = new Vector3(i * 40, i * 70, i * 100);
            switch (i % 4)
            {
                case 0:
                    thing.AddComponent<BoxCollider>()!.Size = new Vector3(1, 0.6f, 0.8f);
                    break;
                case 1:
                    thing.AddComponent<SphereCollider>()!.Radius = 0.4f;
                    break;
                case 2:
                    thing.AddComponent<CapsuleCollider>()!.Radius = 0.3f;
                    break;
                default:
                    var hull = thing.AddComponent<MeshCollider>()!;
                    hull.Convex = true;
                    hull.SharedMesh = wedge;
                    break;
            }
            pile.Add(thing.AddComponent<Rigidbody>()!);
        }

        Step(700);
        Assert.All(pile, b =>
        {
            Assert.True(b.IsSleeping, $"{b.Name} moves at {b.Velocity.Length()}");
            // The ray down from a thing that sank through would start below the ground and could
            // not hit it.
            Assert.True(Scene.Raycast(b.WorldCenterOfMass, -Vector3.UnitY, new RaycastHit[50]) > 0, b.Name + " sank through the ground");
        });
    }
}
