/*
 * Checks that kinematic bodies carry, shove or strike others correctly at many frame rates. A
 * typical test asks for a pose with MovePosition, MoveRotation or Move, lets MainLoop.RunFrame
 * make the steps that fit the frame, and then compares the load's place in the platform's own
 * space with where it began. AddPlatform and AddCrate supply bodies whose sizes the expected
 * heights rest on, and Way supplies a smooth course. SimulationMode is shared by the whole engine,
 * so tests that change it must set it back to FixedUpdate.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Physics;

/// <summary>Kinematic bodies that are moved once a frame, as a script does, and what lies on them.</summary>
public sealed class PlatformTests : PhysicsTest
{
    /// <summary>
    /// Asks for its move from within the step, 0.1 further along z each time, so the distance made
    /// tells how many steps have run.
    /// </summary>
    private sealed class StepMover : SceneComponent
    {
        protected override void FixedUpdate()
        {
            Rigidbody body = GetComponent<Rigidbody>()!;
            body.MovePosition(body.Position + new Vector3(0, 0, 0.1f));
        }
    }

    /// <summary>Frames are longer or shorter by up to a part; with hitches, each fortieth lasts 0.15 s.</summary>
    [Theory]
    [InlineData(20, 0, false, SimulationMode.FixedUpdate)]
    [InlineData(30, 0, false, SimulationMode.FixedUpdate)]
    [InlineData(60, 0, false, SimulationMode.FixedUpdate)]
    [InlineData(120, 0, false, SimulationMode.FixedUpdate)]
    [InlineData(50, 0.6f, false, SimulationMode.FixedUpdate)]
    [InlineData(60, 0.1f, true, SimulationMode.FixedUpdate)]
    [InlineData(60, 0.6f, false, SimulationMode.Update)]
    public void A_ferry_a_lift_and_a_turntable_keep_their_loads(int rate, float unevenness, bool hasHitches, SimulationMode mode)
    {
        // Each place is in the platform's own space. A platform's top is at 0.1 and a crate is
        // 0.25 from middle to side, hence 0.35; the second crate on the lift is 0.5 higher. The
        // one on the turntable lies 1.5 off the axis, as turning would hardly move it in the
        // middle.
        Rigidbody ferry = AddPlatform(0), lift = AddPlatform(10), turntable = AddPlatform(20);
        (Rigidbody Platform, Vector3 Place)[] places =
            [(ferry, new(0, 0.35f, 0)), (lift, new(0, 0.35f, 0)), (lift, new(0, 0.85f, 0)), (turntable, new(1.5f, 0.35f, 0))];
        Rigidbody[] crates = [.. places.Select(p => AddCrate(p.Platform.Position + p.Place))];
        float tolerance = hasHitches ? 0.1f : 0.05f;
        // The seed is the rate, so a case has the same frames in each run.
        var random = new Random(rate);
        Engine.Physics.SimulationMode = mode;
        try
        {
            float time = 0;
            for (int frame = 1; time < 6; frame++)
            {
                // With a rate of 50 and an unevenness of 0.6 a frame lasts from 0.4 / 50 = 0.008 s
                // to 1.6 / 50 = 0.032 s, so some frames have no step and others more than one.
                float seconds = hasHitches && frame % 40 == 0 ? 0.15f : (1 + unevenness * (2 * random.NextSingle() - 1)) / rate;
                MainLoop.RunFrame(seconds);
                time += seconds;
                // The moves are asked for after the frame and made in the next one. The check
                // below therefore sees platforms and crates as the frame just run has left them.
                float way = Way(time);
                ferry.MovePosition(new Vector3(0, 0, way));
                lift.MovePosition(new Vector3(10, way, 0));
                turntable.MoveRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, way * 0.6f));
                for (int i = 0; i < crates.Length; i++)
                    AssertNear(places[i].Place, places[i].Platform.Transform.InverseTransformPoint(crates[i].Position), tolerance);
            }
        }
        finally
        {
            // Done even when an assertion fails, or the following tests would run in the wrong
            // mode.
            Engine.Physics.SimulationMode = SimulationMode.FixedUpdate;
        }
        // Way has stayed at 6 since the fifth second, so the last moves had the same target and
        // the ferry must have reached it.
        AssertNear(6, ferry.Position.Z);
    }

    /// <summary>Most frames last a few milliseconds, as in slow motion, and some a third of a second. The platforms go to and fro.</summary>
    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(0, -1, 0)]
    [InlineData(1, 0, 0)]
    [InlineData(0, 0, 0.5f)]
    public void Where_each_frame_is_a_step_a_load_goes_with_its_platform_however_the_frames_differ(float x, float y, float turn)
    {
        Engine.Physics.SimulationMode = SimulationMode.Update;
        try
        {
            // Twenty seeds give twenty mixtures of long and short frames. Both bodies are
            // destroyed after each, since the next pair begins at the same place.
            for (int seed = 0; seed < 20; seed++)
            {
                var random = new Random(seed);
                var place = new Vector3(1.5f, 0.35f, 0);
                Rigidbody platform = AddPlatform(0), crate = AddCrate(place);
                for (float time = 0; time < 7; time += Time.DeltaTime)
                {
                    // One frame in eight, on average, lasts 0.33 s. The others last 0.0005 * 20^r
                    // seconds with r from 0 to 1, thus 0.5 to 10 ms, with short ones as likely as
                    // longer ones in proportion.
                    MainLoop.RunFrame(random.Next(8) == 0 ? 0.33f : 0.0005f * MathF.Pow(20, random.NextSingle()));
                    AssertNear(place, platform.Transform.InverseTransformPoint(crate.Position), 0.08f);
                    // Compares with the platform's velocity at the crate, not at its middle,
                    // because a turning platform moves faster further out.
                    AssertNear(platform.GetPointVelocity(crate.Position), crate.Velocity, 0.4f);
                    // Goes from 0 to 4 and back in 2π, about 6.3 s, so the 7 s of the loop hold a
                    // whole round. Neither speed nor acceleration exceeds 2, which leaves a
                    // sinking platform slower to drop than a falling crate.
                    float way = 2 - 2 * MathF.Cos(time + Time.DeltaTime);
                    platform.Move(new Vector3(x, y, 0) * way, Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn * way));
                }
                EngineObject.DestroyImmediate(platform.GameObject);
                EngineObject.DestroyImmediate(crate.GameObject);
            }
        }
        finally
        {
            Engine.Physics.SimulationMode = SimulationMode.FixedUpdate;
        }
    }

    /// <summary>The middle of the load needs up to four fifths of what friction can give.</summary>
    [Theory]
    [InlineData(20, 2)]
    [InlineData(50, 2)]
    [InlineData(60, 1)]
    [InlineData(144, 4)]
    public void A_turntable_keeps_its_load_as_long_as_friction_suffices(int rate, float distance)
    {
        Rigidbody turntable = AddBox(Vector3.Zero, new Vector3(12, 0.2f, 12)).GameObject.AddComponent<Rigidbody>()!;
        turntable.IsKinematic = true;
        Rigidbody crate = AddCrate(new Vector3(distance, 0.35f, 0));
        // The angular speed at which the pull to the middle, speed² * distance, is 0.8 * 0.6 *
        // 9.81 = 4.71 m/s². At a distance of 2 that is √2.35 = 1.53 rad/s.
        float turn = 0, fastest = MathF.Sqrt(0.8f * 0.6f * 9.81f / distance);
        for (float time = 0; time < 30; time += 1f / rate)
        {
            // Speeds up by 0.4 rad/s each second, since a sudden start would need friction of its
            // own. At a distance of 2 full speed comes after 3.8 s, and the rest of the 30 s adds
            // up to almost seven turns, in which small slips would show.
            turn += MathF.Min(0.4f * time, fastest) / rate;
            turntable.MoveRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn));
            MainLoop.RunFrame(1f / rate);
        }
        AssertNear(new Vector3(distance, 0.35f, 0), turntable.Transform.InverseTransformPoint(crate.Position), 0.05f);
    }

    /// <summary>The load needs up to four fifths of what friction can give.</summary>
    [Theory]
    [InlineData(20, SimulationMode.FixedUpdate)]
    [InlineData(50, SimulationMode.FixedUpdate)]
    [InlineData(60, SimulationMode.FixedUpdate)]
    [InlineData(200, SimulationMode.FixedUpdate)]
    [InlineData(20, SimulationMode.Update)]
    public void A_wagon_keeps_its_load_in_a_bend_as_long_as_friction_suffices(int rate, SimulationMode mode)
    {
        const float radius = 4;
        Rigidbody wagon = AddPlatform(radius);
        Rigidbody[] crates = [.. new[] { 0.35f, 0.85f }.Select(height => AddCrate(new Vector3(radius, height, 0)))];
        // Same limit as for the turntable: with a radius of 4 it is √(4.71 / 4) = 1.09 rad/s,
        // reached after about 11 s.
        float turn = 0, fastest = MathF.Sqrt(0.8f * 0.6f * 9.81f / radius);
        Engine.Physics.SimulationMode = mode;
        for (float time = 0; time < 30; time += 1f / rate)
        {
            turn += MathF.Min(0.1f * time, fastest) / rate;
            Quaternion rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn);
            // Place and rotation come from the same turn, so the wagon goes round the origin as if
            // on an arm, with the same side facing inwards. Its crates then keep their places in
            // its own space, x and z being 0.
            wagon.Move(Vector3.Transform(new Vector3(radius, 0, 0), rotation), rotation);
            MainLoop.RunFrame(1f / rate);
        }
        Engine.Physics.SimulationMode = SimulationMode.FixedUpdate;
        for (int i = 0; i < crates.Length; i++)
            AssertNear(new Vector3(0, 0.35f + i * 0.5f, 0), wagon.Transform.InverseTransformPoint(crates[i].Position), 0.05f);
    }

    [Theory]
    [InlineData(0.08f, 60, 1)]
    [InlineData(0.03f, 20, 3)]
    public void What_lies_on_a_platform_keeps_up_however_slow_and_seldom_that_moves(float speed, int rate, int framesForMove)
    {
        // A single move is tiny: 0.08 / 60 is 1.3 mm in each frame, and 0.03 * 3 / 20 is 4.5 mm in
        // each third one. Over 1800 frames they add up to more than two metres, so a crate that
        // ignored them would be left far behind.
        Rigidbody ferry = AddPlatform(0), crate = AddCrate(new Vector3(0, 0.35f, 0));
        for (int frame = 0; frame < 1800; frame++)
        {
            if (frame % framesForMove == 0)
                ferry.MovePosition(new Vector3(frame * speed / rate, 0, 0));
            MainLoop.RunFrame(1f / rate);
        }
        AssertNear(ferry.Position.X, crate.Position.X, 0.01f);
    }

    /// <summary>The cabin is of triangles, and the crate in it passes through nothing. It was there before the cabin.</summary>
    [Fact]
    public void A_fast_cabin_keeps_what_stands_in_it()
    {
        // Leaves 3 cm between the crate, 0.25 to each side, and the walls at its back and front.
        // The last check allows 5 cm for this play.
        const float half = 0.28f;
        var mesh = new Mesh();
        mesh.SetVertices([new(-half, 0, -2), new(-half, 0, 2), new(half, 0, -2), new(half, 0, 2), new(-half, 1, -2), new(-half, 1, 2), new(half, 1, -2), new(half, 1, 2)]);
        mesh.SetIndices([0, 1, 2, 2, 1, 3, 4, 5, 0, 0, 5, 1, 2, 3, 6, 6, 3, 7]); // the floor, the back and the front
        // Starts 1 cm above its resting height of 0.25, so that it does not begin inside the
        // floor.
        Rigidbody crate = AddCrate(new Vector3(0, 0.26f, 0));
        crate.CollisionDetectionMode = CollisionDetectionMode.Continuous;
        MeshCollider walls = Add("cabin", Vector3.Zero).AddComponent<MeshCollider>()!;
        walls.SharedMesh = mesh;
        Rigidbody cabin = walls.GameObject.AddComponent<Rigidbody>()!;
        cabin.IsKinematic = true;
        float way = 0;
        for (int frame = 0; frame < 60; frame++)
        {
            // Speed grows by 0.25 m/s a frame. In the last frame it is 14.75 m/s, or 0.74 m in one
            // frame, more than the cabin's width of 0.56, so a wall that simply jumped would leave
            // the crate outside.
            way += MathF.Min(frame * 0.25f, 20) / 20;
            cabin.MovePosition(new Vector3(way, 0, 0));
            MainLoop.RunFrame(1 / 20f);
            AssertNear(new Vector3(0, 0.25f, 0), crate.Position - cabin.Position, 0.05f);
        }
    }

    /// <summary>At 60 frames a second each sixth of these moves is replaced by the next one before a step has made it.</summary>
    [Theory]
    [InlineData(20, 6)]
    [InlineData(60, 5)]
    public void A_platform_that_is_moved_on_from_where_it_is_keeps_its_load(int rate, float way)
    {
        Rigidbody ferry = AddPlatform(0), crate = AddCrate(new Vector3(0, 0.35f, 0));
        for (float time = 0; time < 6; time += 1f / rate)
        {
            // Adds only this frame's share of the way to the present position. A move that is
            // replaced before a step is thus lost for good: at 60 frames a second a sixth of the 6
            // m goes missing and 5 remain, while at 20 each frame has a step and nothing is lost.
            ferry.MovePosition(ferry.Position + new Vector3(0, 0, Way(time + 1f / rate) - Way(time)));
            MainLoop.RunFrame(1f / rate);
        }
        AssertNear(way, ferry.Position.Z, 0.05f);
        AssertNear(way, crate.Position.Z, 0.05f);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(45)]
    public void A_platform_that_is_moved_by_the_time_of_the_steps_keeps_its_load(int rate)
    {
        Rigidbody ferry = AddPlatform(0), crate = AddCrate(new Vector3(0, 0.35f, 0));
        // Runs by the clock of the steps, so the loop ends after six simulated seconds however
        // many frames that takes. The difference is taken in double and only then made a float,
        // which keeps small steps exact when the clock is far on.
        for (double start = Time.FixedNow; Time.FixedNow < start + 6;)
        {
            MainLoop.RunFrame(1f / rate);
            ferry.MovePosition(new Vector3(0, 0, Way((float)(Time.FixedNow - start))));
        }
        AssertNear(6, crate.Position.Z, 0.05f);
    }

    [Fact]
    public void A_long_frame_does_not_send_what_slides_on_a_platform_through_its_rail()
    {
        Rigidbody ferry = AddPlatform(0), crate = AddCrate(new Vector3(-1.5f, 0.35f, 0));
        // Becomes part of what the ferry moves by being its child. Its inner side is at 1.8, so a
        // crate against it has its middle at 1.55, just within the 1.6 allowed at the end.
        AddBox(new Vector3(1.9f, 1, 0), new Vector3(0.2f, 2, 4), "rail").Transform.SetParent(ferry.Transform);
        float time = 0;
        for (int frame = 0; frame < 60; frame++)
        {
            float seconds = frame == 30 ? 0.3f : 0.02f;
            MainLoop.RunFrame(seconds);
            time += seconds;
            ferry.MovePosition(new Vector3(0, 0, time));
            // The push comes right after the long frame, when the ferry has 0.3 m to make up in a
            // frame of 0.02 s. At 15 m/s the crate too covers 0.3 m in that time, more than the
            // rail's thickness of 0.2.
            if (frame == 30)
                crate.Velocity += new Vector3(15, 0, 0);
        }
        Assert.InRange(crate.Position.X, -2, 1.6f);
    }

    /// <summary>Friction on both sides would hold the ball in the gap, which closes.</summary>
    [Theory]
    [InlineData(20, 4)]
    [InlineData(60, 1)]
    [InlineData(60, 10)]
    [InlineData(200, 4)]
    public void An_upright_blade_shoves_a_ball_up_a_steep_slope(int rate, float speed)
    {
        BoxCollider slope = AddBox(Vector3.Zero, new Vector3(10, 1, 100), "slope");
        slope.Transform.EulerAngles = new Vector3(-40, 0, 0);
        (Vector3 up, Vector3 along) = (slope.Transform.Up, slope.Transform.Forward);
        // Lowers the slope by half its thickness along its own normal, so its upper side passes
        // through the origin and the ball, 0.5 along that normal, just touches it.
        slope.Transform.Position = up * -0.5f;
        Rigidbody ball = AddSphere(up * 0.5f, 0.5f).GameObject.AddComponent<Rigidbody>()!;
        Rigidbody blade = AddBox(new Vector3(0, 0, -1.4f), new Vector3(4, 4, 1), "blade").GameObject.AddComponent<Rigidbody>()!;
        blade.IsKinematic = true;
        Vector3 start = blade.Position;
        for (float way = 0; way < 20; way += speed / rate)
        {
            // Follows the slope but is not tilted with it, so the ball sits in a wedge between an
            // upright face and the rising ground.
            blade.MovePosition(start + along * way);
            MainLoop.RunFrame(1f / rate);
            // Distance of the ball's middle from the slope: 0.5 when it touches. Less than 0.4
            // would mean it is pressed in, more than 2 that it is flung off.
            Assert.InRange(Vector3.Dot(ball.Position, up), 0.4f, 2);
            Assert.True(ball.Position.Z > blade.Position.Z);
        }
    }

    [Fact]
    public void A_jump_in_a_frame_of_several_steps_hits_nothing_on_its_way()
    {
        Rigidbody platform = AddPlatform(0);
        // Placed where a jump cut into equal parts would touch them. In 0.05 s there are two or
        // three steps: thirds of 60 would stop at 20, halves at 30, and the platform reaches 2
        // further, 0.05 into the crate at 22.2 or 32.2.
        Rigidbody[] crates = [.. new[] { 20, 30 }.Select(z => AddCrate(new Vector3(0, 0, z + 2.2f)))];
        Array.ForEach(crates, crate => crate.UseGravity = false);
        MainLoop.RunFrame(0.05f);
        platform.MovePosition(new Vector3(0, 0, 60));
        MainLoop.RunFrame(0.05f);
        Assert.Equal(60, platform.Position.Z);
        Assert.All(crates, crate => Assert.Equal(Vector3.Zero, crate.Velocity));
    }

    [Fact]
    public void A_move_is_made_in_the_next_frame_or_in_the_step_that_asks_and_is_then_forgotten()
    {
        Rigidbody platform = AddPlatform(0);
        // Each of these frames is long enough for at least one step, and the target must be met
        // exactly however many there are.
        foreach (float seconds in new[] { 0.07f, 0.021f, 0.3f })
        {
            var target = new Vector3(seconds, 1, 2);
            platform.MovePosition(target);
            MainLoop.RunFrame(seconds);
            Assert.Equal(target, platform.Position);
        }

        // Asks for the place where the platform already is. Were that move kept after its frame,
        // it would pull the body back once the position is set to zero.
        platform.MovePosition(platform.Position);
        MainLoop.RunFrame(0.05f);
        platform.Position = Vector3.Zero;
        MainLoop.RunFrame(0.05f);
        Assert.Equal(Vector3.Zero, platform.Position);

        platform.GameObject.AddComponent<StepMover>();
        // Lets the new component begin before the measurement.
        MainLoop.RunFrame(0.05f);
        (double time, float start) = (Time.FixedNow, platform.Position.Z);
        MainLoop.RunFrame(0.1f);
        // The number of steps is read from their clock, as a frame of 0.1 s may take one more or
        // less with time left over. Five steps make 0.5.
        AssertNear(0.1f * (float)(Time.FixedNow - time) / Time.FixedDeltaTime, platform.Position.Z - start);
    }

    /// <summary>It is set back and moved to its own place in each frame, also in those without a step.</summary>
    [Theory]
    [InlineData(20)]
    [InlineData(60)]
    [InlineData(200)]
    public void A_conveyor_belt_carries_a_crate_at_its_speed(int rate)
    {
        Rigidbody belt = AddBox(Vector3.Zero, new Vector3(2, 0.2f, 20)).GameObject.AddComponent<Rigidbody>()!, crate = AddCrate(new Vector3(0, 0.35f, -5));
        belt.IsKinematic = true;
        for (float time = 0; time < 5; time += 1f / rate)
        {
            // Must come before MovePosition, because setting the position ends a waiting move.
            // Without a step the setbacks add up: at 200 frames a second four of them make 0.03 m,
            // which is again 1.5 m/s over a step of 0.02 s.
            belt.Position -= new Vector3(0, 0, 1.5f / rate);
            belt.MovePosition(Vector3.Zero);
            MainLoop.RunFrame(1f / rate);
        }
        // From -5 at 1.5 m/s for 5 s gives 2.5. The tolerance leaves room for the crate to get up
        // to speed.
        AssertNear(2.5f, crate.Position.Z, 0.3f);
    }

    /// <summary>Each time the body is asked to go and to turn, and then something happens before a step can make the move.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_move_ends_where_the_body_is_placed_or_switched_off(bool isKinematic)
    {
        var target = new Vector3(1, 2, 3);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 1);

        // Switching off, by itself or through the parent, ends both parts of the move. So does
        // setting the pose, even to the same values.
        Check(false, false, body => SwitchOffAndOn(body.GameObject));
        Check(false, false, body => SwitchOffAndOn(body.Transform.Parent!.GameObject));
        Check(false, false, body => body.Transform.SetPose(Vector3.Zero, Quaternion.Identity)); // where it is
        // Place and rotation are forgotten separately: setting one leaves the move of the other
        // waiting.
        Check(false, true, body => body.Position = new Vector3(0, 0, 9), new Vector3(0, 0, 9));
        Check(true, false, body => body.Rotation = Quaternion.Identity);
        // The target is in the world, so moving or changing the parent does not alter it, and
        // neither does a change between kinematic and dynamic.
        Check(true, true, body => body.Transform.Parent!.Position = new Vector3(0, 0, 9));
        Check(true, true, body => body.Transform.SetParent(Add("other parent", Vector3.One).Transform));
        Check(true, true, body => (body.IsKinematic, body.UseGravity) = (!isKinematic, false));
        // A move asked for after all this counts as usual.
        Check(true, true, body =>
        {
            SwitchOffAndOn(body.GameObject);
            body.Transform.SetPose(new Vector3(0, 0, 9), Quaternion.Identity);
            body.Move(target, turn);
        });

        // The first two arguments tell which part of the move must still be made; start is where
        // the body must be if it does not go. The change happens between the request and the first
        // step. Gravity is off so that a dynamic body does not fall meanwhile.
        void Check(bool goes, bool turns, Action<Rigidbody> change, Vector3 start = default)
        {
            Rigidbody body = AddPlatform(0);
            body.Transform.SetParent(Add("parent", Vector3.Zero).Transform);
            (body.IsKinematic, body.UseGravity) = (isKinematic, false);
            body.Move(target, turn);
            change(body);
            MainLoop.RunFrame(0.05f);
            AssertNear(goes ? target : start, body.Position);
            AssertNear(Vector3.Transform(Vector3.UnitX, turns ? turn : Quaternion.Identity), body.Transform.Right);
            EngineObject.DestroyImmediate(body.GameObject);
        }

        static void SwitchOffAndOn(GameObject gameObject)
        {
            gameObject.SetActive(false);
            gameObject.SetActive(true);
        }
    }

    /// <summary>Otherwise its way back would be a jump for it.</summary>
    [Fact]
    public void A_shot_from_a_pool_begins_at_rest_and_strikes_what_is_close()
    {
        // The shot reaches to -2 and the crate begins at -2.25, so a move of 0.8 back from the
        // origin strikes it.
        Rigidbody shot = AddPlatform(0), crate = AddCrate(new Vector3(0, 0, -2.5f));
        crate.UseGravity = false;
        shot.MovePosition(new Vector3(0, 0, 0.8f));
        MainLoop.RunFrame(0.02f);
        shot.GameObject.SetActive(false);
        shot.Transform.Position = Vector3.Zero;
        shot.GameObject.SetActive(true);
        Assert.Equal(Vector3.Zero, shot.Velocity);
        shot.MovePosition(new Vector3(0, 0, -0.8f));
        MainLoop.RunFrame(0.02f);
        // 0.8 m in 0.02 s is 40 m/s, which the crate takes over.
        AssertNear(-40, crate.Velocity.Z, 1);
    }

    /// <summary>Rests for a second, then makes six metres in four: gently to 2 m/s and back to rest.</summary>
    private static float Way(float time) => time switch
    {
        < 1 => 0,
        < 2 => (time - 1) * (time - 1),
        < 4 => 2 * time - 3,
        < 5 => 6 - (5 - time) * (5 - time),
        _ => 6,
    };

    /// <summary>
    /// Its top is at 0.1, on which the crates' resting height of 0.35 depends.
    /// </summary>
    private Rigidbody AddPlatform(float x)
    {
        var platform = AddBox(new Vector3(x, 0, 0), new Vector3(4, 0.2f, 4), "platform").GameObject.AddComponent<Rigidbody>()!;
        platform.IsKinematic = true;
        return platform;
    }

    private Rigidbody AddCrate(Vector3 position) => AddBox(position, new Vector3(0.5f), "crate").GameObject.AddComponent<Rigidbody>()!;
}
