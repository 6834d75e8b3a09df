/*
 * Drives small scenes of rigid bodies and compares their motion, rest and sleep with results
 * worked out by hand or with set limits. A test builds its scene from the helpers here and those
 * it inherits, lets time pass and looks at the bodies. Step runs steps of 0.02 seconds,
 * Scene.Simulate one step of a chosen length, and MainLoop.RunFrame a frame that may hold several
 * steps or none. Gravity and simulation mode are shared by the whole engine, so tests that change
 * them put them back.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Physics;

public sealed class RigidbodyTests : PhysicsTest
{
    private Rigidbody AddBody(Vector3 position, float mass = 1)
    {
        var body = AddBox(position, Vector3.One).GameObject.AddComponent<Rigidbody>()!;
        body.Mass = mass;
        return body;
    }

    /// <summary>
    /// Ten columns of ten cubes that touch without gaps and without bond: number 37 stands at x 2.5
    /// and y 3.5.
    /// </summary>
    private List<Rigidbody> AddWall()
    {
        AddFloor();
        var bricks = new List<Rigidbody>();
        for (int i = 0; i < 100; i++)
            bricks.Add(AddBody(new Vector3(i % 10 - 4.5f, i / 10 + 0.5f, 0)));
        return bricks;
    }

    /// <summary>
    /// It has 4.5 of free way to the wall, which takes about 0.23 s, and has by then dropped by
    /// about 0.25.
    /// </summary>
    private Rigidbody ThrowBall()
    {
        var ball = AddSphere(new Vector3(0, 5, -6), 1).GameObject.AddComponent<Rigidbody>()!;
        ball.Mass = 30;
        ball.Velocity = new Vector3(0, 0, 20);
        return ball;
    }

    [Fact]
    public void A_wall_stands_still_falls_asleep_and_falls_over_when_hit()
    {
        List<Rigidbody> bricks = AddWall();
        Vector3[] start = [.. bricks.Select(b => b.Position)];
        float Farthest() => bricks.Select((b, i) => Vector3.Distance(b.Position, start[i])).Max();

        Step(100);
        Assert.All(bricks, b => Assert.True(b.IsSleeping));
        Assert.True(Farthest() < 0.02f, $"moved by {Farthest()}");

        ThrowBall();
        Step(250);
        // At the start 30 bricks already lie below 3, so more than 20 others must have come down.
        Assert.True(bricks.Count(b => b.Position.Y < 3) > 50);
        // The middle of a unit cube cannot be nearer to the floor than 0.5, however it lies; 0.05
        // is allowed for sinking in.
        Assert.All(bricks, b => Assert.True(b.Position.Y > 0.45f, $"sank to {b.Position.Y}"));
    }

    [Fact]
    public void The_same_start_gives_the_same_end()
    {
        // Both runs build in the same order and leave nothing behind, not even the floor, as
        // anything left over would make the second scene a different one. The positions are
        // compared without tolerance.
        List<Vector3> Run()
        {
            List<Rigidbody> bricks = AddWall();
            bricks.Add(ThrowBall());
            Step(70);
            List<Vector3> end = [.. bricks.Select(b => b.Position)];
            foreach (Rigidbody brick in bricks)
                EngineObject.DestroyImmediate(brick.GameObject);
            EngineObject.DestroyImmediate(GameObject.Find("floor"));
            return end;
        }

        Assert.Equal(Run(), Run());
    }

    /// <summary>Sleeping is ruled out, so that the smallest movement would go on and grow.</summary>
    [Fact]
    public void A_high_pile_does_not_tremble()
    {
        AddFloor();
        var pile = new List<Rigidbody>();
        for (int i = 0; i < 10; i++)
            pile.Add(AddBody(new Vector3(i % 2 * 0.05f, i + 0.5f, i % 3 * 0.03f)));
        foreach (Rigidbody body in pile)
            body.SleepThreshold = 0;
        Step(150);
        // After 3 seconds of settling, the top may move by no more than 2 mm in the next 6.
        Vector3 top = pile[^1].Position;
        Step(300);
        AssertNear(top, pile[^1].Position, 0.002f);
        Assert.All(pile, b => Assert.True(b.Velocity.Length() < 0.005f));
    }

    /// <summary>Slowly at first, and slowly again where it turns round.</summary>
    [Theory]
    [InlineData(0.3f, 0, 9.81f)]
    [InlineData(0.3f, 0.3f, 9.81f)]
    [InlineData(1, 0.6f, 9.81f)]
    [InlineData(1, 0, 0.8f)]
    public void A_ball_does_not_fall_asleep_on_a_gentle_slope(float degrees, float speedUphill, float gravity)
    {
        Vector3 before = Engine.Physics.Gravity;
        Engine.Physics.Gravity = new Vector3(0, -gravity, 0);
        BoxCollider slope = AddBox(Vector3.Zero, new Vector3(4, 1, 100), "slope");
        slope.Transform.EulerAngles = new Vector3(degrees, 0, 0);
        (Vector3 up, Vector3 down) = (slope.Transform.Up, slope.Transform.Forward);
        // Half the slope's thickness plus the radius, 0.5 + 0.25, so the ball just touches. This
        // start has no part along down, and so the product at the end is the way rolled.
        Rigidbody ball = AddSphere(up * 0.75f, 0.25f).GameObject.AddComponent<Rigidbody>()!;
        ball.Velocity = down * -speedUphill;
        ball.AngularVelocity = new Vector3(-speedUphill / 0.25f, 0, 0);
        Step(1000);
        // Put back before the comparison, so that a failing one does not leave other tests with
        // this gravity.
        Engine.Physics.Gravity = before;
        // A rolling ball gains 5/7 of the pull along the slope, and 1000 steps last 20 s, hence
        // 400 for the time squared. At 0.3 degrees and gravity 9.81 this gives 7.34, and with 0.3
        // uphill at first 7.34 - 6 = 1.34.
        float expected = 5 / 14f * gravity * MathF.Sin(degrees * MathF.PI / 180) * 400 - speedUphill * 20;
        AssertNear(expected, Vector3.Dot(ball.Position, down), 0.1f * MathF.Abs(expected) + 0.1f);
    }

    /// <summary>It has only just lost its balance, and sets out more slowly than anything that rolls.</summary>
    [Theory]
    [InlineData(0.005f)]
    [InlineData(0.02f)]
    [InlineData(0.05f)]
    public void A_high_board_that_leans_beyond_its_balance_falls(float step)
    {
        AddFloor();
        const float height = 3.6f, thickness = 0.4f;
        Rigidbody board = AddBody(Vector3.Zero);
        board.GetComponent<BoxCollider>()!.Size = new Vector3(thickness, height, 1);
        // The board balances where its diagonal is upright, at atan(0.4 / 3.6) or about 6.3
        // degrees. It leans 0.002 rad, about 0.1 degrees, beyond that.
        var lean = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.Atan(thickness / height) - 0.002f);
        board.Transform.Rotation = lean;
        board.Transform.Position = Vector3.Transform(new Vector3(-thickness, height, 0) / 2, lean); // on its lower edge
        for (float time = 0; time < 8; time += step)
            Scene.Simulate(step);
        AssertNear(thickness / 2, board.Position.Y, 0.01f);
        Assert.True(board.IsSleeping);
    }

    /// <summary>It rocks too slowly ever to be called fast, and with hardly any drag.</summary>
    [Fact]
    public void A_tumbler_falls_asleep_upright()
    {
        AddFloor();
        var tumbler = AddSphere(new Vector3(0, 0.2f, 0), 0.2f).GameObject.AddComponent<Rigidbody>()!;
        // The centre of mass lies just under the middle of the ball, so a lean is pulled back, but
        // only weakly.
        tumbler.CenterOfMass = new Vector3(0, -0.015f, 0);
        tumbler.Transform.EulerAngles = new Vector3(0, 0, 14);
        Step(500);
        Assert.True(tumbler.IsSleeping);
        // At the 14 degrees it began with this would be 0.970, so it must not fall asleep on its
        // way up.
        AssertNear(1, tumbler.Transform.Up.Y, 0.001f); // it leans by less than 3 degrees
    }

    /// <summary>At first the gusts only rock it, and its load with it, as what comes to rest does.</summary>
    [Theory]
    [InlineData(20)] // not pushed in each step
    [InlineData(50)]
    public void Gentle_gusts_set_off_a_loaded_raft(int rate)
    {
        // There is no floor: constraints keep the raft at its height, and the load rides on it by
        // friction alone.
        Rigidbody raft = AddBody(Vector3.Zero), load = AddBody(Vector3.UnitY);
        raft.Constraints = BodyConstraints.FreezePositionY | BodyConstraints.FreezeRotation;
        for (int frame = 0; frame < 30 * rate; frame++)
        {
            // Swings between -0.03 and 0.05 around a mean of 0.01, so the push often points
            // backwards and the speed at first goes to and fro.
            float acceleration = 0.01f + 0.04f * MathF.Cos(2f * frame / rate);
            // Mass times acceleration times frame time, for both masses, as the raft has to drag
            // the load along. At rate 20 a frame lasts two and a half steps.
            raft.AddForce(new Vector3((raft.Mass + load.Mass) * acceleration / rate, 0, 0), ForceMode.Impulse);
            MainLoop.RunFrame(1f / rate);
        }
        // The mean alone moves it by 4.5; the swinging part adds no more than 0.02, well inside
        // the tolerance.
        AssertNear(0.01f * 30 * 30 / 2, raft.Position.X, 0.1f);
    }

    [Fact]
    public void Piles_of_twisted_boxes_soon_sleep()
    {
        AddFloor();
        var random = new Random(1);
        for (int i = 0; i < 30; i++)
        {
            var pile = new List<Rigidbody>();
            for (int k = 0; k < 10; k++)
            {
                // Boxes begin 5 mm apart, shifted by up to 0.16 and turned by up to 90 degrees, so
                // corners overhang and the contact areas are uneven.
                pile.Add(AddBody(new Vector3(random.NextSingle() * 0.16f, k * 1.005f + 0.5f, random.NextSingle() * 0.16f)));
                pile[k].Transform.EulerAngles = new Vector3(0, random.NextSingle() * 90, 0);
            }
            Step(100);
            Assert.All(pile, body => Assert.True(body.IsSleeping, $"pile {i} is awake"));
            pile.ForEach(body => EngineObject.DestroyImmediate(body.GameObject));
        }
    }

    /// <summary>
    /// Sits on a body and notes the upward impulse of a contact for as long as it is reported to
    /// last.
    /// </summary>
    private sealed class Scales : ContactListener
    {
        public List<float> Impulses { get; } = [];

        protected override void OnCollisionStay(Collision collision) => Impulses.Add(collision.Impulse.Y);
    }

    [Fact]
    public void A_load_weighs_the_same_up_to_the_moment_when_it_falls_asleep()
    {
        AddFloor();
        // It starts 1 mm inside the floor, so that contact is there at once and no landing
        // disturbs the readings.
        Rigidbody load = AddBody(new Vector3(0, 0.499f, 0), mass: 3);
        var scales = load.GameObject.AddComponent<Scales>()!;
        Step(50);
        Assert.True(load.IsSleeping);
        // Without this the check below would also pass on an empty list.
        Assert.True(scales.Impulses.Count > 20);
        // The weight over one step: 3 * 9.81 * 0.02 = 0.589.
        Assert.All(scales.Impulses, impulse => AssertNear(3 * 9.81f * 0.02f, impulse, 0.01f));
    }

    /// <summary>
    /// The speeds that a push of 20 gives a mass of 2 in a step of 0.02: 20 * 0.02 / 2 = 0.2 as a
    /// force, 20 * 0.02 = 0.4 as an acceleration, 20 / 2 = 10 as an impulse, and 20 as a change of
    /// velocity.
    /// </summary>
    [Theory]
    [InlineData(ForceMode.Force, 0.2f)]
    [InlineData(ForceMode.Acceleration, 0.4f)]
    [InlineData(ForceMode.Impulse, 10)]
    [InlineData(ForceMode.VelocityChange, 20)]
    public void Pushes_work_as_their_mode_says(ForceMode mode, float speed)
    {
        Rigidbody body = AddBody(Vector3.Zero, mass: 2);
        body.UseGravity = false;
        body.AngularDrag = 0;
        body.AddForce(new Vector3(20, 0, 0), mode);
        // Whatever the mode, the sum is told as the force that would do the same over that step:
        // 0.2 * 2 / 0.02 = 20 for the first, 2000 for the last.
        AssertNear(speed * 2 / 0.02f, body.GetAccumulatedForce(0.02f).X, 0.1f);
        Step(1);
        AssertNear(speed, body.Velocity.X);
        AssertNear(Vector3.Zero, body.AngularVelocity);
        // A step uses up the pushes, so nothing may be left over for the next.
        AssertNear(Vector3.Zero, body.GetAccumulatedForce(0.02f));

        // The same push at an edge also turns the body: by lever over inertia (a cube's is m / 6).
        body.Velocity = default;
        // The strongest of these pushes turns the body at 20 * 0.5 * 6 = 60 rad/s, which a lower
        // limit would cut.
        body.MaxAngularVelocity = 1000;
        body.AddForceAtPosition(new Vector3(20, 0, 0), body.WorldCenterOfMass + new Vector3(0, 0, 0.5f), mode);
        Step(1);
        AssertNear(speed, body.Velocity.X);
        AssertNear(speed * 0.5f * 6, body.AngularVelocity.Y, 0.01f * speed);
    }

    [Fact]
    public void Settings_limit_how_a_body_moves()
    {
        Rigidbody body = AddBody(new Vector3(0, 10, 0));
        // Speed along or around a frozen axis must come to nothing: in one second the body goes 3
        // along X, and stays 10 high in spite of gravity.
        body.Constraints = BodyConstraints.FreezePositionY | BodyConstraints.FreezeRotationZ;
        body.Velocity = new Vector3(3, 3, 0);
        body.AngularVelocity = new Vector3(1, 0, 1);
        Step(50);
        AssertNear(new Vector3(3, 10, 0), body.Position, 0.01f);
        AssertNear(0, body.AngularVelocity.Z);
        Assert.True(body.AngularVelocity.X > 0.9f);

        body.Constraints = BodyConstraints.None;
        body.Drag = 2;
        Step(500);
        // Drag of 2 takes away twice the speed each second, so it balances gravity at 9.81 / 2 =
        // 4.905.
        AssertNear(-9.81f / 2, body.Velocity.Y, 0.05f); // falls as fast as the air lets it
        body.MaxLinearVelocity = 1;
        Step(1);
        AssertNear(1, body.Velocity.Length());
    }

    [Fact]
    public void A_sleeping_body_wakes_when_what_it_lay_on_is_put_aside_and_when_gravity_changes()
    {
        AddFloor();
        Rigidbody ball = AddSphere(new Vector3(0, 1, 0), 1).GameObject.AddComponent<Rigidbody>()!, load = AddBody(new Vector3(0, 2.5f, 0));
        ball.FreezeRotation = load.FreezeRotation = true;
        Step(100);
        Assert.True(load.IsSleeping);
        // The ball now begins at x 0.45 and the load ends at 0.5, so their bounding boxes overlap
        // though the shapes have parted. Waking must follow the contact, not the boxes.
        ball.Position += new Vector3(1.45f, 0, 0); // their boxes still meet
        Step(100);
        AssertNear(0.5f, load.Position.Y, 0.01f);
        Assert.True(load.IsSleeping);

        Vector3 before = Engine.Physics.Gravity;
        try
        {
            // This pulls at 45 degrees, more than friction holds, so the load must wake and slide:
            // 9 * (1 - 0.6) = 3.6 makes about 1.8 in one second.
            Engine.Physics.Gravity = new Vector3(-9, -9, 0);
            Step(50);
        }
        finally
        {
            Engine.Physics.Gravity = before;
        }
        Assert.True(load.Position.X < -1, $"still at {load.Position}");
    }

    /// <summary>Friction holds up to 31 degrees. Beyond, a body slides as fast as the rest of its weight pulls it.</summary>
    [Theory]
    [InlineData(0.002f)]
    [InlineData(0.005f)]
    [InlineData(0.02f)]
    [InlineData(0.05f)]
    public void Friction_does_not_depend_on_the_length_of_the_steps(float step)
    {
        foreach (float degrees in new[] { 30f, 35 })
        {
            (float sine, float cosine) = MathF.SinCos(degrees * MathF.PI / 180);
            Quaternion tilt = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -degrees * MathF.PI / 180);
            // Slope and body are shifted by half their height along the tilted normal, one down
            // and one up, so once both are turned their faces meet at the origin.
            BoxCollider slope = AddBox(-0.5f * new Vector3(sine, cosine, 0), new Vector3(50, 1, 50));
            Rigidbody body = AddBody(0.5f * new Vector3(sine, cosine, 0));
            slope.Transform.Rotation = body.Rotation = tilt;
            Vector3 start = body.Position;
            for (int i = 0; i < 2 / step; i++)
                Scene.Simulate(step);
            // At 30 degrees friction wins and the way is 0. At 35 the rest of the pull is about
            // 0.8, which makes 1.6 in 2 seconds.
            float way = MathF.Max(0.5f * 9.81f * (sine - 0.6f * cosine) * 2 * 2, 0);
            AssertNear(way, Vector3.Distance(start, body.Position), 0.02f + 0.05f * way);
            EngineObject.DestroyImmediate(slope.GameObject);
            EngineObject.DestroyImmediate(body.GameObject);
        }
    }

    /// <summary>On its way over hilly ground the body meets triangles in every step, and at the end a thin wall.</summary>
    [Theory]
    [InlineData(0, 15)]
    [InlineData(0.1f, 15)]
    [InlineData(0.1f, 40)]
    public void A_fast_body_that_passes_through_nothing_runs_over_a_mesh(float hills, float speed)
    {
        const int length = 60;
        var random = new Random(3);
        var vertices = new List<Vector3>();
        var indices = new List<int>();
        for (int i = 0; i <= length; i++)
        {
            for (int side = -1; side <= 1; side++)
                vertices.Add(new Vector3(i, hills * random.NextSingle(), 2 * side));
            // Vertices lie in rows of three, so corner + 3 is the one ahead. Row 0 yields 0, 1, 3
            // and 3, 1, 4, then the same from corner 1. The last row has nothing ahead and starts
            // no triangle.
            for (int corner = 3 * i; i < length && corner < 3 * i + 2; corner++)
                indices.AddRange([corner, corner + 1, corner + 3, corner + 3, corner + 1, corner + 4]);
        }
        var mesh = new Mesh();
        mesh.SetVertices([.. vertices]);
        mesh.SetIndices([.. indices]);
        Add("ground", Vector3.Zero).AddComponent<MeshCollider>()!.SharedMesh = mesh;
        AddBox(new Vector3(50, 0, 0), new Vector3(0.1f, 10, 4), "wall");

        for (int i = 0; i < 3; i++)
        {
            var place = new Vector3(2, 1.2f, 0.1f);
            Collider shape = i == 0 ? AddBox(place, Vector3.One) : i == 1 ? AddSphere(place, 0.1f) : Add("pill", place).AddComponent<CapsuleCollider>()!;
            var body = shape.GameObject.AddComponent<Rigidbody>()!;
            body.CollisionDetectionMode = CollisionDetectionMode.Continuous;
            // Nothing may turn it or push it aside, so it stays on the strip, and X alone tells
            // how far it came.
            body.Constraints = BodyConstraints.FreezeRotation | BodyConstraints.FreezePositionZ;
            Step(25);
            for (float way = 0; way < 40; way += speed * 0.02f)
            {
                // Set anew before each step, to make up for what friction and bumps take; the
                // speed up or down is left as it is.
                body.Velocity = body.Velocity with { X = speed };
                Step(1);
            }
            AssertNear(42, body.Position.X, 1.5f);
            // At 100 it moves 2 in a step, twenty times the thickness of the wall, which stands
            // about 8 ahead.
            body.Velocity = new Vector3(100, 0, 0);
            Step(20);
            // The wall's near side is at 49.95, so the box stops with its middle near 49.45 and
            // the small ball near 49.85.
            Assert.InRange(body.Position.X, 49, 50);
            EngineObject.DestroyImmediate(shape.GameObject);
        }
    }

    [Fact]
    public void A_fast_body_that_passes_through_nothing_does_not_sink_into_the_floor()
    {
        AddFloor();
        for (int i = 0; i < 20; i++)
        {
            // Twenty starting heights from 0.5 to 0.5019, since what happens may hang on how wide
            // the gap to the floor is.
            Rigidbody body = AddBody(new Vector3(0, 0.5f + i * 1e-4f, 0));
            body.CollisionDetectionMode = CollisionDetectionMode.Continuous;
            body.Velocity = new Vector3(15, 0, 0);
            for (int k = 0; k < 20; k++)
            {
                Scene.Simulate(0.05f);
                Assert.True(body.Position.Y > 0.497f, $"body {i} sinks to {body.Position.Y}");
            }
            EngineObject.DestroyImmediate(body.GameObject);
        }
    }

    [Theory]
    [InlineData(CollisionDetectionMode.Discrete, false)]
    [InlineData(CollisionDetectionMode.Continuous, true)]
    public void A_fast_body_stops_at_a_thin_wall_when_asked_to(CollisionDetectionMode mode, bool stops)
    {
        AddBox(new Vector3(0, 0, 5), new Vector3(10, 10, 0.1f));
        var bullet = AddSphere(new Vector3(0, 0, 0.3f), 0.1f).GameObject.AddComponent<Rigidbody>()!;
        bullet.UseGravity = false;
        bullet.CollisionDetectionMode = mode;
        // That is 2 in a step: unchecked, the ball is at 4.3 after two steps and at 6.3 after
        // three, and never touches the wall at 5.
        bullet.Velocity = new Vector3(0, 0, 100);
        Step(10);
        Assert.Equal(stops, bullet.Position.Z < 5);
    }

    [Fact]
    public void A_kinematic_body_carries_and_pushes_others()
    {
        Rigidbody platform = AddBody(Vector3.Zero);
        platform.IsKinematic = true;
        Rigidbody passenger = AddBody(new Vector3(0, 1, 0));
        Step(60);
        Assert.True(passenger.IsSleeping);
        // The platform climbs and advances by 1 each in a second. The sleeping passenger must
        // wake, be lifted by contact and taken along by friction.
        for (int i = 1; i <= 50; i++)
        {
            platform.MovePosition(new Vector3(i * 0.02f, i * 0.02f, 0));
            Step(1);
        }
        AssertNear(new Vector3(1, 1, 0), platform.Position);
        AssertNear(new Vector3(1, 2, 0), passenger.Position, 0.08f);

        Step(100);
        Assert.True(passenger.IsSleeping);
        // Now the platform is set down through its transform, 3 cm below a sleeper, which must
        // notice and follow from 2 to 1.97.
        platform.Transform.Position -= new Vector3(0, 0.03f, 0);
        Step(100);
        AssertNear(1.97f, passenger.Position.Y, 0.01f);
        Assert.True(passenger.IsSleeping);
        platform.Transform.Position = new Vector3(0, -10, 0);
        Step(20);
        Assert.True(passenger.Position.Y < 1.5f);
    }

    [Fact]
    public void Mass_and_its_centre_follow_from_the_colliders()
    {
        var body = Add("dumbbell", Vector3.Zero).AddComponent<Rigidbody>()!;
        foreach (float x in new[] { -2f, 2f })
        {
            var ball = Add("ball", new Vector3(x, 1, 0)).AddComponent<SphereCollider>()!;
            ball.Radius = 0.5f;
            ball.Transform.SetParent(body.Transform);
            Assert.Same(body, ball.AttachedRigidbody);
        }
        body.SetDensity(10);
        float mass = 2 * 4f / 3 * MathF.PI * 0.125f * 10;
        AssertNear(mass, body.Mass);
        AssertNear(new Vector3(0, 1, 0), body.CenterOfMass);
        // A ball's own moment is 0.4 * mass * radius squared. Around X nothing is added, as both
        // middles lie on that axis; around Y and Z their distance of 2 adds 4 * mass.
        float along = 0.4f * 0.25f * mass;
        AssertNear(new Vector3(along, along + 4 * mass, along + 4 * mass), body.InertiaTensor, 0.01f);

        body.CenterOfMass = Vector3.Zero;
        AssertNear(Vector3.Zero, body.WorldCenterOfMass);
        body.ResetCenterOfMass();
        AssertNear(new Vector3(0, 1, 0), body.WorldCenterOfMass);

        // They are read without a step in between.
        body.Transform.GetChild(0).LocalPosition = new Vector3(0, 1, 0);
        // One ball is now at x 0 and the other at 2, so the centre is at 1, and both are 1 away
        // from it.
        AssertNear(new Vector3(1, 1, 0), body.CenterOfMass);
        AssertNear(along + mass, body.InertiaTensor.Y, 0.01f);
        body.Transform.GetChild(1).LocalScale = new Vector3(2);
        body.SetDensity(10);
        // Doubling one ball makes its volume 8 times as large: 1 + 8 in place of 1 + 1 is 4.5
        // times the mass.
        AssertNear(mass * 4.5f, body.Mass, 0.01f);
    }

    [Theory]
    [InlineData(SimulationMode.FixedUpdate, true)]
    [InlineData(SimulationMode.Update, true)]
    [InlineData(SimulationMode.Script, false)]
    public void The_main_loop_runs_the_steps_unless_the_script_does(SimulationMode mode, bool falls)
    {
        Rigidbody body = AddBody(new Vector3(0, 10, 0));
        Engine.Physics.SimulationMode = mode;
        MainLoop.RunFrame(0.1f);
        MainLoop.RunFrame(0.1f);
        Engine.Physics.SimulationMode = SimulationMode.FixedUpdate;
        // Two frames of 0.1 give -1.96. The tolerance allows for one step of 0.196 more or fewer.
        AssertNear(falls ? -9.81f * 0.2f : 0, body.Velocity.Y, 0.25f);
    }

    [Fact]
    public void A_copy_is_a_body_of_its_own()
    {
        AddFloor();
        Rigidbody original = AddBody(new Vector3(0, 3, 0), mass: 5);
        original.GetComponent<BoxCollider>()!.Size = new Vector3(1, 2, 1);
        original.CenterOfMass = new Vector3(0, -0.5f, 0);
        original.Velocity = new Vector3(1, 0, 0);
        // The copy is taken before the original becomes kinematic, and so remains free to fall.
        Rigidbody copy = EngineObject.Instantiate(original, original.Transform.Parent);
        original.IsKinematic = true;
        Assert.Equal((5, new Vector3(0, -0.5f, 0), new Vector3(1, 0, 0)), (copy.Mass, copy.CenterOfMass, copy.Velocity));
        Assert.Same(copy, copy.GetComponent<BoxCollider>()!.AttachedRigidbody);

        // Until now both are in the same place; the copy must be moved aside to fall without
        // hitting the original.
        copy.Position += new Vector3(3, 0, 0);
        Step(60);
        AssertNear(new Vector3(0, 3, 0), original.Position);
        AssertNear(1, copy.Position.Y, 0.01f);
    }

    [Fact]
    public void Numbers_that_are_none_harm_nobody_else()
    {
        AddFloor();
        Rigidbody neighbour = AddBody(new Vector3(0, 0.5f, 0));
        Rigidbody pushed = AddBody(new Vector3(1, 0.5f, 0));
        Rigidbody lost = AddBody(new Vector3(0, 1.5f, 0));
        using var log = new LogCapture();
        pushed.AddForce(new Vector3(float.NaN, 0, 0));
        pushed.MovePosition(new Vector3(0, float.PositiveInfinity, 0));
        lost.Transform.Position = new Vector3(float.NaN);
        Step(5);
        // Three bad inputs on two bodies, over five steps, may log just one error.
        Assert.Single(log.Errors);
        AssertNear(new Vector3(0, 0.5f, 0), neighbour.Position, 0.01f);
        AssertNear(new Vector3(1, 0.5f, 0), pushed.Position, 0.01f);
        // The ray comes down where lost was first put, and must still find the neighbour below.
        Assert.True(Scene.Raycast(new Vector3(0, 5, 0), -Vector3.UnitY, out RaycastHit hit));
        Assert.Same(neighbour.GameObject, hit.Collider!.GameObject);
    }

    [Fact]
    public void Settings_that_would_spoil_every_step_are_refused()
    {
        var body = AddSphere(Vector3.Zero, 1).GameObject.AddComponent<Rigidbody>()!;
        // The density of 3e38 is itself a finite float, but times the ball's volume of about 4.19
        // the mass would overflow.
        Action[] settings =
        [
            () => body.Mass = float.NaN,
            () => body.SetDensity(3e38f),
            () => body.Drag = float.NaN,
            () => body.MaxLinearVelocity = float.NaN,
            () => body.CenterOfMass = new Vector3(0, float.PositiveInfinity, 0),
            () => body.InertiaTensor = new Vector3(float.NaN),
            () => Engine.Physics.Gravity = new Vector3(0, 0, float.NaN),
        ];
        Assert.All(settings, set => Assert.Throws<ArgumentOutOfRangeException>(set));
        Step(50);
        AssertNear(-9.81f, body.Velocity.Y, 0.1f);
    }

    /// <summary>
    /// The reciprocal of 1e-42 is more than a float can hold, and a rotation with an infinite part
    /// cannot be normalised. Falling needs neither.
    /// </summary>
    [Theory]
    [InlineData(1e-42f, 0)]
    [InlineData(1, float.NegativeInfinity)]
    public void A_body_without_usable_inertia_still_falls(float moment, float turn)
    {
        var body = AddSphere(Vector3.Zero, 1).GameObject.AddComponent<Rigidbody>()!;
        body.InertiaTensor = new Vector3(moment);
        body.InertiaTensorRotation = new Quaternion(turn, 0, 0, 1);
        Step(50);
        AssertNear(-9.81f, body.Velocity.Y, 0.1f);
    }
}
