/*
 * Lets particles fall onto a ground and checks bouncing, the settings of a hit, and that none
 * slips through. The constructor prepares one particle and the ground; each test changes the
 * collision settings, runs frames and reads Places or Particles. The ground serves both collision
 * types: its transform is the plane and its box the collider.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Particles;

/// <summary>A particle of radius 0.5 falls for exactly a second onto a ground at y = 0, and goes 1 along z in a second.</summary>
public sealed class CollisionTests : ParticleTest
{
    private const float Gravity = 9.81f;
    private readonly GameObject _ground = new("ground");

    public CollisionTests()
    {
        // The box is 1 high and its centre lies at -0.5, so its top is at y = 0, level with the
        // plane of its transform.
        BoxCollider box = _ground.AddComponent<BoxCollider>()!;
        (box.Size, box.Center) = (new Vector3(200, 1, 200), new Vector3(0, -0.5f, 0));
        // A second of falling covers Gravity / 2, which leaves the centre one radius above the
        // ground.
        System.Transform.Position = new Vector3(0, 0.5f + Gravity / 2, 0);
        System.Main = new() { GravityModifier = 1, StartSpeed = 1, StartLifetime = 10, Loop = false };
        // The null is an empty place in the list, which has to be passed over.
        System.Collision = new() { Enabled = true, Bounce = 0.5f, Planes = [null, _ground.Transform] };
        EmitOnly(1);
    }

    [Theory]
    [InlineData(ParticleCollisionType.Planes, 20)]
    [InlineData(ParticleCollisionType.Planes, 200)]
    [InlineData(ParticleCollisionType.World, 20)]
    [InlineData(ParticleCollisionType.World, 200)]
    public void It_bounces_to_a_quarter_of_its_height_and_comes_to_lie(ParticleCollisionType type, int perSecond)
    {
        System.Collision.Type = type;
        Frames.Run(1.5f, perSecond);
        // Half the speed is left after the hit, Gravity / 2, which carries the particle up for
        // half a second by Gravity / 8.
        AssertNear(new Vector3(0, 0.5f + Gravity / 8, 1.5f), Places[0], 0.02f);
        Frames.Run(6.5f, perSecond);
        Assert.InRange(Places[0].Y, 0, 0.52f);
        Assert.Equal(8, Places[0].Z, 0.05);
    }

    [Theory]
    [InlineData("dampen", 0.75f)]
    [InlineData("loss", null)]
    [InlineData("too slow", null)]
    [InlineData("too fast", null)]
    [InlineData("other layer", -1f)]
    [InlineData("body", -1f)]
    [InlineData("plane gone", -1f)]
    [InlineData("from behind", -1f)]
    public void Settings_decide_what_a_hit_does(string setting, float? speedUp)
    {
        CollisionModule collision = System.Collision;
        collision.Bounce = 1;
        Action change = setting switch
        {
            "dampen" => () => collision.Dampen = 0.25f,
            "loss" => () => collision.LifetimeLoss = 0.95f,
            "too slow" => () => collision.MinKillSpeed = 11,
            "too fast" => () => collision.MaxKillSpeed = 9,
            "other layer" => () => (collision.Type, collision.CollidesWith) = (ParticleCollisionType.World, ~1),
            "body" => () => (collision.Type, collision.EnableDynamicColliders, _ground.AddComponent<Rigidbody>()!.IsKinematic) = (ParticleCollisionType.World, false, true),
            "plane gone" => () => EngineObject.DestroyImmediate(_ground),
            _ => () => _ground.Transform.Position = new Vector3(0, 20, 0),
        };
        // Stops shortly before the hit at one second, so the change applies to that hit.
        Frames.Run(0.9f);
        change();
        Frames.Run(0.3f);
        // Measured 0.2 seconds after the hit; adding 0.2 undoes gravity since then. A full bounce
        // would give 1, dampening 0.75, and free fall -1.2 + 0.2 = -1. Null means that the
        // particle died: the loss takes 9.5 of its 10 seconds when 9 are left, and the hit's speed
        // of about 9.86 lies below 11 and above 9.
        Assert.Equal(speedUp, Particles.Select(static p => (float?)MathF.Round(p.Velocity.Y / Gravity + 0.2f, 2)).SingleOrDefault());
    }

    [Theory]
    [InlineData(ParticleCollisionType.Planes, 20)]
    [InlineData(ParticleCollisionType.World, 20)]
    [InlineData(ParticleCollisionType.World, 200)]
    public void None_gets_through_a_trough(ParticleCollisionType type, int perSecond)
    {
        // Copied before it is turned, so both planes pass through the origin and form a trough
        // along z.
        Transform other = EngineObject.Instantiate(_ground).Transform;
        (_ground.Transform.EulerAngles, other.EulerAngles) = (new Vector3(0, 0, 50), new Vector3(0, 0, -35));
        System.Collision = new() { Enabled = true, Type = type, Bounce = new ParticleCurve(0, 0.9f), Dampen = 0.05f, Planes = [_ground.Transform, other] };
        System.Shape = new() { ShapeType = ParticleShapeType.Sphere };
        (Main.StartSpeed, Main.StartSize) = (new ParticleCurve(0, 15), new ParticleCurve(0, 0.5f));
        System.Transform.EulerAngles = new Vector3(10, 20, 30);
        EmitOnly(100);
        Frames.Run(4, perSecond);
        // A centre is inside if it lies in front of both planes. Counting all 100 also shows that
        // none has vanished.
        Assert.Equal(100, Places.Count(place => Vector3.Dot(place, _ground.Transform.Up) >= 0 && Vector3.Dot(place, other.Up) >= 0));
    }
}
