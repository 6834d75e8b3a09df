/*
 * Checks that a floor made of touching pieces acts as one surface: rays must not pass its joints,
 * and bodies must slide, roll, fall or be squeezed on it without being lifted, caught or pushed
 * through. The ray test builds its floor and queries the scene without a step. The others add
 * rigid bodies to static colliders, advance time with Step or Scene.Simulate, and compare
 * positions or speeds with values worked out from the geometry. AddTile and AddBlocks supply the
 * pieces. Where one scene serves several runs, the body is destroyed after each, so that the next
 * meets nothing left over.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Physics;

/// <summary>Rays and bodies at the lines in which the pieces of a floor meet.</summary>
public sealed class SeamTests : PhysicsTest
{
    private const int Tiles = 6;
    private const float Width = 0.3f;

    /// <summary>
    /// Hull and Triangles are the same mesh in AddTile, once as a convex solid and once as separate
    /// triangles; Box is a box collider of the same top size.
    /// </summary>
    public enum Tile { Box, Hull, Triangles }

    [Theory]
    [InlineData(Tile.Box)]
    [InlineData(Tile.Hull)]
    [InlineData(Tile.Triangles)]
    public void No_ray_slips_through_a_closed_floor_and_none_hits_beside_it(Tile kind)
    {
        Transform floor = Add("floor", default).Transform;
        for (int i = 0; i < Tiles * Tiles; i++)
            AddTile(kind, new Vector3(i % Tiles, 0, i / Tiles) * Width).SetParent(floor);
        // The pose is set after the tiles are children, so they turn as one piece and the seams no
        // longer run along the world axes. The turn is about Y alone, which keeps the top level at
        // y = 2.
        floor.SetPose(new Vector3(31, 2, -17), Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.7f));

        var random = new Random(1);
        for (int i = 0; i < 1000; i++)
        {
            // Aims at the three kinds of joint in turn, counted in tiles. With i % 3 == 0 nothing
            // is added, so the ray meets a corner of four tiles. With 1 the same fraction goes to
            // x and z, which is the diagonal that splits a tile's top into two triangles. With 2
            // only x gets it, which is the line between two rows.
            float along = i % 3 == 0 ? 0 : random.NextSingle();
            var place = new Vector3(random.Next(1, Tiles - 1) + along, 0, random.Next(1, Tiles - 1) + (i % 3 == 1 ? along : 0));
            // Even rays go straight down and odd ones slant.
            Vector3 direction = Vector3.Normalize(new Vector3(i % 2 * random.NextSingle(), -1, i % 2 * random.NextSingle()));
            // The origin lies this far back along the ray, so the hit must report the same
            // distance; 200 tests the exactness of long rays.
            float distance = i % 5 == 0 ? 200 : 2;
            Assert.True(Scene.Raycast(floor.TransformPoint(place * Width) - direction * distance, direction, out RaycastHit hit), $"ray {i} at {place}");
            AssertNear(distance, hit.Distance, 0.002f);
        }
        // One millimetre outside the rim there must be no hit, so a floor that catches rays by
        // being too wide fails as well.
        Assert.False(Scene.Raycast(floor.TransformPoint(new Vector3(-0.001f, 2, 0.5f)), -Vector3.UnitY, out _));
    }

    [Theory]
    [InlineData(Tile.Box, false)]
    [InlineData(Tile.Box, true)]
    [InlineData(Tile.Hull, false)]
    [InlineData(Tile.Hull, true)]
    [InlineData(Tile.Triangles, false)]
    [InlineData(Tile.Triangles, true)]
    public void A_body_runs_over_a_level_floor_and_stops_at_a_kerb(Tile kind, bool isBall)
    {
        // Twenty tiles long and two wide: 6 m by 0.6 m.
        for (int i = 0; i < 40; i++)
            AddTile(kind, new Vector3(i / 2, 0, i % 2) * Width);
        AddTile(Tile.Box, new Vector3(20 * Width, 0.01f, Width / 2)); // higher by a centimetre
        // At z = 0.27 a body 0.2 wide covers 0.17 to 0.37, so it runs along the seam at 0.3 while
        // it crosses one every 0.3 m in x.
        var start = new Vector3(0.2f, 0.1f, 0.9f * Width);
        Collider collider = isBall ? AddSphere(start, 0.1f) : AddBox(start, new Vector3(0.2f));
        var body = collider.GameObject.AddComponent<Rigidbody>()!;
        // Without rotation the body can neither roll nor tip, so its centre stays at half its size
        // above the floor and a change in Y means that a seam lifted it.
        body.Constraints = BodyConstraints.FreezeRotation;
        // Ends before the kerb at x = 6 is touched: the last step starts below 5.8 and adds 0.08,
        // so the front is at most near 5.98.
        for (float x = start.X; x < 20 * Width - 0.2f; x = body.Position.X)
        {
            // Renewed for each step because friction slows the body. Only X is written, so an
            // upward kick from a seam is kept and shows in the height. At 4 m/s a step of 0.02 s
            // makes 0.08 m.
            body.Velocity = body.Velocity with { X = 4 };
            Step(1);
            AssertNear(x + 0.08f, body.Position.X, 0.005f);
            AssertNear(0.1f, body.Position.Y, 0.003f);
        }
        // Set once and then left alone: in the 100 steps that follow the centre must neither climb
        // the centimetre nor pass the kerb's side.
        body.Velocity = body.Velocity with { X = 0.3f };
        Step(100);
        AssertNear(0.1f, body.Position.Y, 0.003f);
        Assert.True(body.Position.X < 20 * Width);
    }

    /// <summary>From the edge on it goes at a right angle to the line from there to its middle, wherever the steps fall.</summary>
    [Theory]
    [InlineData(Tile.Box, true, 7)]
    [InlineData(Tile.Box, false, 4)]
    [InlineData(Tile.Triangles, true, 4)]
    [InlineData(Tile.Triangles, false, 7)]
    public void What_rolls_over_a_low_edge_jumps_as_high_as_its_speed_says(Tile kind, bool isBall, float speed)
    {
        const float radius = 0.1f, height = 0.01f;
        AddFloor();
        AddTile(kind, new Vector3(0, height, -Width / 2));
        // The middle is 0.09 above the edge and 0.1 away from it, so the cosine of the angle to
        // the vertical is 0.9. The edge leaves 0.9 of the speed, at a right angle to that line,
        // and the sine, 0.436, of this points upwards. A speed of 7 gives a rise of about 2.75.
        float cosine = 1 - height / radius, rise = speed * cosine * MathF.Sqrt(1 - cosine * cosine);
        for (int i = 0; i < 20; i++)
        {
            // Each run starts a thousandth of a second's way further back. Twenty of them cover
            // one step of 0.02 s, so the edge is met at twenty different moments within a step.
            GameObject roller = Add("roller", new Vector3(-0.5f - speed * 0.001f * i, radius, 0));
            if (isBall)
                roller.AddComponent<SphereCollider>()!.Radius = radius;
            else
                (roller.AddComponent<CapsuleCollider>()!.Radius, roller.GetComponent<CapsuleCollider>()!.Height) = (radius, 3 * radius);
            // Lays the capsule along z, across its way. Its length of 0.3 then matches the width
            // of the tile.
            roller.Transform.EulerAngles = new Vector3(90, 0, 0);
            var body = roller.AddComponent<Rigidbody>()!;
            // Rolling at 7 m/s with a radius of 0.1 takes 70 radians per second, which the limit
            // has to allow.
            body.MaxAngularVelocity = 100;
            body.Velocity = new Vector3(speed, 0, 0);
            // Spin and speed match, so the lowest point is at rest on the floor and no sliding
            // friction changes the speed before the edge.
            body.AngularVelocity = new Vector3(0, 0, -speed / radius);
            float fastest = 0;
            while (body.Position.X < 0.1f)
            {
                Step(1);
                // Gravity slows the jump at once, so the greatest upward speed is kept instead of
                // the last one.
                fastest = MathF.Max(fastest, body.Velocity.Y);
            }
            AssertNear(rise, fastest, 0.15f * rise); // friction and the depth at which it rests add a little
            EngineObject.DestroyImmediate(roller);
        }
    }

    /// <summary>It is deep in the floor when the step ends, and each half of the floor would push it into the other.</summary>
    [Theory]
    [InlineData(true, -5)]
    [InlineData(false, -5)]
    [InlineData(false, -50)]
    public void What_falls_fast_onto_a_seam_comes_to_lie_on_it(bool isBall, float otherHalfComesFrom)
    {
        AddBox(new Vector3(0, -0.5f, 5), new Vector3(40, 1, 10));
        BoxCollider otherHalf = AddBox(new Vector3(0, -0.5f, otherHalfComesFrom), new Vector3(40, 1, 10));
        Step(1);
        // In the row with -50 this half arrives only after the first step, which makes it a
        // newcomer beside the half that stood there. With -5 it stays where it was.
        otherHalf.Transform.Position = new Vector3(0, -0.5f, -5);
        var bodies = new List<Rigidbody>();
        for (int i = 0; i < 60; i++)
        {
            // The bodies reach 0.05 to each side and z is at most 0.04, so each of them lies
            // across the seam at z = 0.
            var place = new Vector3(i * 0.5f - 15, 1 + i * 0.01f, i % 3 * 0.02f);
            Collider collider = isBall ? AddSphere(place, 0.05f) : AddBox(place, new Vector3(0.1f));
            bodies.Add(collider.GameObject.AddComponent<Rigidbody>()!);
            // From 5 to 22.7 m/s, which is 0.1 to 0.45 m in a step, so the depth at which a step
            // ends in the floor differs from body to body.
            bodies[i].Velocity = new Vector3(0, -5 - i * 0.3f, 0);
        }
        Step(100);
        Assert.All(bodies, body => AssertNear(0.05f, body.Position.Y, 0.005f));
    }

    /// <summary>For the two it has only just come, but the press is no ground: a way out of both would lead through the floor.</summary>
    [Fact]
    public void What_is_switched_off_and_on_between_a_press_and_a_wall_stays_above_the_floor()
    {
        const float gap = 0.04f, thick = 0.4f;
        AddBox(new Vector3(0, -0.1f, 0), new Vector3(20, 0.2f, 30));
        AddBox(new Vector3(thick / 2, 2, 0), new Vector3(thick, 4, 30));
        // Its lower side is 2 cm above the floor, so it can close in without touching it.
        BoxCollider press = AddBox(new Vector3(-1, 1.02f, 0), new Vector3(thick, 2, 30));
        var bodies = new List<Rigidbody>();
        for (int i = 0; i < 20; i++)
        {
            float size = 0.2f + 0.01f * i;
            var place = new Vector3(-size, size / 2, i - 10);
            Collider collider = i % 2 == 0 ? AddSphere(place, size / 2) : AddBox(place, new Vector3(size));
            bodies.Add(collider.GameObject.AddComponent<Rigidbody>()!);
        }
        // Moves the press a centimetre per step until its face is about 4 cm from the wall. The
        // bodies measure 0.2 to 0.39, so they are left overlapping both.
        for (float x = -1; x < -gap - thick / 2; x += 0.01f)
        {
            press.Transform.Position = new Vector3(x, 1.02f, 0);
            Step(1);
        }
        for (int i = 0; i < 3; i++)
        {
            // The whole row goes off before the first comes back, and this is done three times
            // with the bodies still squeezed.
            bodies.ForEach(body => body.GameObject.SetActive(false));
            bodies.ForEach(body => body.GameObject.SetActive(true));
            Step(10);
        }
        // With the press gone there is room to settle, and a body that was driven into the floor
        // would show by its height. Half sizes run from 0.1 to 0.195, inside the range below.
        EngineObject.DestroyImmediate(press.GameObject);
        Step(100);
        Assert.All(bodies, body => Assert.InRange(body.Position.Y, 0.09f, 0.3f));
    }

    /// <summary>For the balls it is ground, too, but the floor was there before it.</summary>
    [Fact]
    public void What_is_shoved_below_a_shutter_or_let_in_there_stays_on_the_floor()
    {
        AddFloor();
        BoxCollider shutter = AddBox(new Vector3(1, 3, 0), new Vector3(2, 0.4f, 30));
        Step(2);
        shutter.Transform.Position = new Vector3(1, 0.55f, 0); // leaves 0.35 m
        Step(2);
        var balls = new List<Rigidbody>();
        for (int i = 0; i < 20; i++)
            balls.Add(AddSphere(new Vector3(-0.5f, 0.25f, i - 10), 0.25f).GameObject.AddComponent<Rigidbody>()!);
        // The blade moves 2 cm per step, and its front ends at x = 0.18. Balls of 0.5 m are thus
        // driven under the shutter's 0.35 m, where they do not fit.
        Rigidbody blade = AddBox(new Vector3(-2, 0.52f, 0), new Vector3(0.4f, 1, 30)).GameObject.AddComponent<Rigidbody>()!;
        blade.IsKinematic = true;
        for (int i = 0; i < 100; i++)
        {
            blade.MovePosition(new Vector3(-2 + i * 0.02f, 0.52f, 0));
            Step(1);
            // Looked at after each step, because a ball that dips into the floor and comes back
            // would pass a check at the end. At rest the height is 0.25.
            Assert.All(balls, ball => Assert.InRange(ball.Position.Y, 0.2f, 1));
        }
        // Lets the balls in without resistance for two steps and then turns solid around them, the
        // second way to get below the shutter.
        shutter.IsTrigger = true;
        Step(2);
        shutter.IsTrigger = false;
        Step(50);
        Assert.All(balls, ball => Assert.InRange(ball.Position.Y, 0.2f, 1));
    }

    /// <summary>The sides that closed blocks turn to each other are faces too.</summary>
    [Fact]
    public void What_lies_on_one_mesh_of_blocks_stays_and_what_slides_over_it_is_not_held()
    {
        AddBlocks(60, i => Bounds.FromMinMax(new Vector3(i * Width, -1, 0), new Vector3((i + 1) * Width, 0, 6)));

        var crates = new List<(Rigidbody Body, Vector3 End)>();
        for (int i = 0; i < 12; i++)
        {
            var place = new Vector3(1 + 1.33f * i, 0.25f, 1);
            crates.Add((AddBox(place, new Vector3(0.5f)).GameObject.AddComponent<Rigidbody>()!, place));
        }
        Rigidbody slider = AddBox(new Vector3(1, 0.25f, 4), new Vector3(0.5f)).GameObject.AddComponent<Rigidbody>()!;
        slider.Velocity = new Vector3(10, 0, 0);
        // Friction of 0.6 stops the slider after v² / (2 · 0.6 · 9.81), which is 100 / 11.77 or
        // about 8.5 m, so it ends near x = 9.5. Catching on an inner side would stop it sooner.
        // The crates must end where they began.
        crates.Add((slider, new Vector3(1 + 10 * 10 / (2 * 0.6f * 9.81f), 0.25f, 4)));
        Step(150);
        Assert.All(crates, crate => AssertNear(crate.End, crate.Body.Position, 0.2f));
    }

    /// <summary>They lie on the edges of the steps, and rock there a little.</summary>
    [Fact]
    public void Crates_that_drop_onto_low_steps_of_a_mesh_come_to_rest_there()
    {
        const float rise = 0.005f, tread = 0.158f;
        // The blocks lie inside one another: each is 5 mm higher and ends 0.158 further back than
        // the one before, so the steps go down towards +x, the way the crates slide.
        AddBlocks(13, i => Bounds.FromMinMax(new Vector3(-20, i * rise - 1, -10), new Vector3(-i * tread, i * rise, 10)));
        var crates = new List<Rigidbody>();
        for (int i = 0; i < 14; i++)
        {
            BoxCollider crate = AddBox(new Vector3(-1.33f + i * 0.002f, 0.465f, i - 7), new Vector3(0.65f, 0.8f, 0.7f));
            crates.Add(crate.GameObject.AddComponent<Rigidbody>()!);
            crates[i].Velocity = new Vector3(1.3f, 0, 0);
        }
        // Calls the scene directly for a step finer than that of Step: 500 of them make 2.5 s.
        for (int i = 0; i < 500; i++)
            Scene.Simulate(0.005f);
        Assert.All(crates, crate => AssertNear(-1.2f, crate.Position.X, 0.1f));
    }

    /// <summary>One mesh of closed blocks.</summary>
    private void AddBlocks(int count, Func<int, Bounds> block)
    {
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        for (int i = 0; i < count; i++)
        {
            // Two triangles for each of six sides, wound so that their normals point outwards.
            // Blocks share no vertices, so where two meet, both sides stay in the mesh. The offset
            // 8 * i is right only while each block adds exactly eight vertices in order.
            foreach (int corner in (ReadOnlySpan<int>)[0, 2, 3, 0, 3, 1, 4, 5, 7, 4, 7, 6, 0, 1, 5, 0, 5, 4, 2, 6, 7, 2, 7, 3, 0, 4, 6, 0, 6, 2, 1, 3, 7, 1, 7, 5])
                indices.Add(8 * i + corner);
            Bounds bounds = block(i);
            // The bits of the number choose the corner: 1 for x, 2 for y, 4 for z. Corner 5 has
            // the greatest x and z and the least y.
            for (int corner = 0; corner < 8; corner++)
                vertices.Add(bounds.Min + bounds.Size * new Vector3(corner & 1, corner >> 1 & 1, corner >> 2));
        }
        var mesh = new Mesh();
        mesh.SetVertices([.. vertices]);
        mesh.SetIndices([.. indices]);
        Add("blocks", Vector3.Zero).AddComponent<MeshCollider>()!.SharedMesh = mesh;
    }

    /// <summary>Its top begins at the corner.</summary>
    private Transform AddTile(Tile kind, Vector3 corner)
    {
        if (kind == Tile.Box)
            return AddBox(corner + new Vector3(Width, -Width, Width) / 2, new Vector3(Width)).Transform;
        var mesh = new Mesh();
        // A pyramid on its tip: a square top and a point one width below its middle. The first two
        // triangles share the diagonal from vertex 0 to 2, at which the ray test aims.
        mesh.SetVertices([default, new(0, 0, Width), new(Width, 0, Width), new(Width, 0, 0), new(Width / 2, -Width, Width / 2)]);
        mesh.SetIndices([0, 1, 2, 0, 2, 3, 1, 0, 4, 2, 1, 4, 3, 2, 4, 0, 3, 4]);
        var tile = Add("tile", corner).AddComponent<MeshCollider>()!;
        // This flag alone tells Hull from Triangles.
        tile.Convex = kind == Tile.Hull;
        tile.SharedMesh = mesh;
        return tile.Transform;
    }
}
