using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Physics;

/// <summary>Bats, plungers and flippers: how far a step carries them must not decide whether they strike.</summary>
public sealed class StrikeTests : PhysicsTest
{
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
            GameObject shape = Add("bat", Vector3.Zero);
            shape.Transform.LocalScale = new Vector3(thickness, 0.5f, 0.5f);
            if (isMesh)
                shape.AddComponent<MeshCollider>()!.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
            else
                shape.AddComponent<BoxCollider>();
            var bat = shape.AddComponent<Rigidbody>()!;
            bat.IsKinematic = true;
            Rigidbody[] balls = [AddBall(new Vector3(1 + 0.041f * i, 0, 0.1f), mode), AddBall(new Vector3(1.3f + 0.023f * i, 0, -0.1f), mode)];
            for (float way = 0; way < 4; way += speed / rate)
            {
                MainLoop.RunFrame(1f / rate);
                bat.MovePosition(new Vector3(way, 0, 0));
            }
            Assert.All(balls, ball => AssertNear(new Vector3(speed, 0, 0), ball.Velocity, 0.3f * speed));
            EngineObject.DestroyImmediate(bat.GameObject);
            Array.ForEach(balls, ball => EngineObject.DestroyImmediate(ball.GameObject));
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
            AddBox(new Vector3(length / 2, 0, 0), new Vector3(length, 0.3f, 0.02f)).Transform.SetParent(hinge.Transform);
            var flipper = hinge.AddComponent<Rigidbody>()!;
            flipper.IsKinematic = true;
            float distance = length * (0.35f + i % 5 * 0.12f), place = 0.3f + 0.06f * i;
            Rigidbody ball = AddBall(new Vector3(MathF.Cos(place), 0, -MathF.Sin(place)) * distance, CollisionDetectionMode.Discrete);
            for (float turn = 0; turn < 2; turn += 0.02f * tipSpeed / length)
            {
                flipper.MoveRotation(Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn));
                Step(1);
            }
            Step(5);
            Assert.True(ball.Velocity.Length() > 0.6f * tipSpeed * distance / length, $"ball {i} has {ball.Velocity}");
            EngineObject.DestroyImmediate(hinge);
            EngineObject.DestroyImmediate(ball.GameObject);
        }
    }

    private Rigidbody AddBall(Vector3 position, CollisionDetectionMode mode)
    {
        var ball = AddSphere(position, 0.05f).GameObject.AddComponent<Rigidbody>()!;
        ball.UseGravity = false;
        ball.CollisionDetectionMode = mode;
        return ball;
    }
}
