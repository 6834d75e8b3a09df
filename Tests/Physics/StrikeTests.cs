/*
 * Checks that kinematic bodies moved to new targets strike what is in their way, even when one
 * step carries them past it. AddBat and AddBall make the parts. A loop then alternates between
 * setting the next target and advancing time, by frames through MainLoop or by physics steps
 * through Step. Afterwards the speed of what was struck, or the side on which it ended, tells
 * whether it was hit. The repeated runs shift the start a little to meet different moments of a
 * step, and destroy their bodies at the end.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Physics;

/// <summary>Bats, plungers and flippers: how far a step carries them must not decide whether they strike.</summary>
public sealed class StrikeTests : PhysicsTest
{
    /// <summary>
    /// At 45 m/s and 50 frames a second the bat moves 0.9 m at a time, while bat and ball together
    /// are only 0.12 m thick, so positions alone would often show no touch.
    /// </summary>
    [Theory]
    [InlineData(0.4f, 5, 60, CollisionDetectionMode.Discrete)]
    [InlineData(0.05f, 8, 60, CollisionDetectionMode.Discrete)]
    [InlineData(0.02f, 45, 50, CollisionDetectionMode.Discrete)]
    [InlineData(0.02f, 45, 144, CollisionDetectionMode.Continuous)]
    [InlineData(0.05f, 20, 60, CollisionDetectionMode.Continuous, true)]
    [InlineData(0.4f, 45, 60, CollisionDetectionMode.ContinuousDynamic)]
    public void A_bat_strikes_every_ball_in_its_way(float thickness, float speed, int rate, CollisionDetectionMode mode, bool isMesh = false)
    {
        for (int i = 0; i < 20; i++)
        {
            Rigidbody bat = AddBat(new Vector3(thickness, 0.5f, 0.5f), isMesh);
            // One ball is at z = 0.1 and the other at -0.1: both within the bat's half width of
            // 0.25, and too far apart to touch each other.
            Rigidbody[] balls = [AddBall(new Vector3(1 + 0.041f * i, 0, 0.1f), mode), AddBall(new Vector3(1.3f + 0.023f * i, 0, -0.1f), mode)];
            for (float way = 0; way < 4; way += speed / rate)
            {
                // The frame comes first, so a target set here takes effect only in a later frame.
                MainLoop.RunFrame(1f / rate);
                bat.MovePosition(new Vector3(way, 0, 0));
            }
            // The balls start at rest, so one that was skipped has no speed. The upper bound
            // catches a ball that is thrown off too fast.
            Assert.All(balls, ball => AssertNear(new Vector3(speed, 0, 0), ball.Velocity, 0.3f * speed));
            EngineObject.DestroyImmediate(bat.GameObject);
            Array.ForEach(balls, ball => EngineObject.DestroyImmediate(ball.GameObject));
        }
    }

    /// <summary>Friction takes a ball along until it rolls on the bat: at two sevenths of the speed.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(20)]
    public void A_bat_takes_a_ball_on_the_ground_along_sideways_too(float speed)
    {
        AddFloor();
        Rigidbody ball = AddSphere(new Vector3(0, 0.5f, 0), 0.5f).GameObject.AddComponent<Rigidbody>()!;
        ball.MaxAngularVelocity = 100;
        Rigidbody bat = AddBat(new Vector3(1, 2, 40), isMesh: false);
        // The bat's front starts 0.3 from the ball, and its lower side is 0.1 above the floor, so
        // it drags on nothing.
        Vector3 start = new(-1.3f, 1.1f, 0);
        bat.Transform.Position = start;
        // Stops once the ball has nine tenths of the forward speed, and after 49 steps at the
        // latest, so a miss ends in a failed check and not in an endless loop.
        for (int step = 1; ball.Velocity.X < speed * 0.9f && step < 50; step++)
        {
            bat.MovePosition(start + new Vector3(speed, 0, speed) * (0.02f * step));
            Step(1);
        }
        // For a solid ball the friction that gives a sideways speed v also gives its surface 5/2 v
        // by spin. Slipping ends when v + 5/2 v equals the bat's speed, hence 2/7: about 1.43 at a
        // speed of 5.
        AssertNear(new Vector3(speed, 0, speed * 2 / 7), ball.Velocity, 0.05f * speed);
    }

    /// <summary>Struck at one end they turn, and come at the bat again with the other.</summary>
    [Theory]
    [InlineData(36, 60, 0, false)]
    [InlineData(36, 60, 15, false)]
    [InlineData(9, 144, 24, false)]
    [InlineData(9, 50, 15, false)]
    [InlineData(25, 50, 0, true)]
    public void A_bat_passes_no_plank_that_it_strikes(float speed, int rate, float approach, bool isMesh)
    {
        var random = new Random(1);
        for (int i = 0; i < 40; i++)
        {
            Rigidbody bat = AddBat(new Vector3(0.1f, 4, 4), isMesh);
            // One frame and one target come before the plank exists, so the bat is already under
            // way when it appears. The loop below therefore starts with the way of two frames.
            MainLoop.RunFrame(1f / rate);
            bat.MovePosition(new Vector3(speed / rate, 0, 0));
            BoxCollider shape = AddBox(new Vector3(1.5f + random.NextSingle(), 0, 0), new Vector3(0.6f, 0.08f, 0.12f));
            shape.Transform.EulerAngles = new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 360;
            var plank = shape.GameObject.AddComponent<Rigidbody>()!;
            plank.UseGravity = false;
            // Goes through the mode values 0, 1 and 2 in turn.
            plank.CollisionDetectionMode = (CollisionDetectionMode)(i % 3);
            plank.Velocity = new Vector3(-approach, 0, 0);
            for (float way = 2 * speed / rate; way < 4; way += speed / rate)
            {
                MainLoop.RunFrame(1f / rate);
                bat.MovePosition(new Vector3(way, 0, 0));
            }
            // The plank began ahead of the bat, so being behind it means that the bat went
            // through.
            Assert.True(plank.Position.X > bat.Position.X, $"plank {i} is at {plank.Position.X}, the bat at {bat.Position.X}");
            EngineObject.DestroyImmediate(bat.GameObject);
            EngineObject.DestroyImmediate(plank.GameObject);
        }
    }

    /// <summary>Some steps move the bat by the way of two frames, and then it must not slip through what is just before it.</summary>
    [Theory]
    [InlineData(8, 30)]
    [InlineData(20, 60)]
    public void What_drifts_along_a_bat_stays_before_it(float speed, int rate)
    {
        for (int i = 0; i < 40; i++)
        {
            Rigidbody bat = AddBat(new Vector3(0.02f, 4, 4), isMesh: false), ball = AddBall(new Vector3(1 + 0.02f * i, 0, 0), default);
            // The ball moves along the bat's face and not away from it. At 1 m/s it rises half a
            // metre at most during the run, well within the face's half height of 2.
            ball.Velocity = Vector3.UnitY;
            for (float way = 0; way < 4; way += speed / rate)
            {
                MainLoop.RunFrame(1f / rate);
                bat.MovePosition(new Vector3(way, 0, 0));
            }
            // Bat and ball touch with their middles 0.06 apart, so a ball that stays in front is
            // more than 0.05 ahead.
            Assert.True(ball.Position.X > bat.Position.X + 0.05f, $"ball {i} is at {ball.Position.X}, the bat at {bat.Position.X}");
            EngineObject.DestroyImmediate(bat.GameObject);
            EngineObject.DestroyImmediate(ball.GameObject);
        }
    }

    /// <summary>In the last row a step turns the flipper by more than half a right angle.</summary>
    [Theory]
    [InlineData(1, 5)]
    [InlineData(1, 15)]
    [InlineData(3, 48)]
    [InlineData(1, 45)]
    public void A_flipper_strikes_every_ball_in_its_way(float length, float tipSpeed)
    {
        for (int i = 0; i < 20; i++)
        {
            GameObject hinge = Add("flipper", Vector3.Zero);
            // Set off by half its length, the box has one end at the hinge, so turning the parent
            // swings it like a flipper.
            AddBox(new Vector3(length / 2, 0, 0), new Vector3(length, 0.3f, 0.02f)).Transform.SetParent(hinge.Transform);
            var flipper = hinge.AddComponent<Rigidbody>()!;
            flipper.IsKinematic = true;
            // The balls are spread from 0.35 to 0.83 of the length and over angles from 0.3 to
            // 1.44, all within the swing of 2 radians.
            float distance = length * (0.35f + i % 5 * 0.12f), place = 0.3f + 0.06f * i;
            // A turn about Y carries the x axis towards -z, so this is the point that the flipper
            // reaches at the angle place.
            Rigidbody ball = AddBall(new Vector3(MathF.Cos(place), 0, -MathF.Sin(place)) * distance, CollisionDetectionMode.Discrete);
            // A step turns it by 0.02 · tipSpeed / length: 0.9 radians, or about 52 degrees, in
            // the last row.
            for (float turn = 0; turn < 2; turn += 0.02f * tipSpeed / length)
            {
                flipper.MoveRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn));
                Step(1);
            }
            Step(5);
            // The flipper's own speed at that distance is tipSpeed · distance / length, and the
            // ball needs six tenths of it. With a tip speed of 45, halfway out, that is 13.5 of
            // 22.5.
            Assert.True(ball.Velocity.Length() > 0.6f * tipSpeed * distance / length, $"ball {i} has {ball.Velocity}");
            EngineObject.DestroyImmediate(hinge);
            EngineObject.DestroyImmediate(ball.GameObject);
        }
    }

    /// <summary>
    /// Both colliders get their size from the scale. The body is kinematic, so it follows its
    /// targets and is not slowed by what it strikes.
    /// </summary>
    private Rigidbody AddBat(Vector3 size, bool isMesh)
    {
        GameObject bat = Add("bat", Vector3.Zero);
        bat.Transform.LocalScale = size;
        if (isMesh)
            bat.AddComponent<MeshCollider>()!.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
        else
            bat.AddComponent<BoxCollider>();
        var body = bat.AddComponent<Rigidbody>()!;
        body.IsKinematic = true;
        return body;
    }

    /// <summary>
    /// Without gravity the ball hangs where it is put, so only a strike changes its velocity.
    /// </summary>
    private Rigidbody AddBall(Vector3 position, CollisionDetectionMode mode)
    {
        var ball = AddSphere(position, 0.05f).GameObject.AddComponent<Rigidbody>()!;
        ball.UseGravity = false;
        ball.CollisionDetectionMode = mode;
        return ball;
    }
}
