/*
 * Throws seeded random input at rigidbodies, colliders and hull building, and asserts that results
 * stay finite and that an uninvolved body notices nothing. Random values flow from _dice through
 * Number, Vector and Turn, so a test must assign _dice before it calls these, AddBody or Spoil.
 * The seed in a failure message replays the round as long as the order of draws is unchanged.
 * Seeded body tests keep one floor for all rounds and destroy their bodies after each. The other
 * tests pin down single cases with fixed numbers.
 */
using System.Numerics;
using Engine;
using Engine.PhysicsCore;
using Engine.Rendering;
using Xunit;

namespace Tests.Physics;

/// <summary>Whatever the setters accept, the steps must bear: all bodies share the floor, the tree of boxes and the solver.</summary>
public sealed class AbsurdBodyTests : PhysicsTest
{
    /// <summary>
    /// Chosen for what arithmetic does to them: 1e30 squared overflows a float, 1e19 squared (1e38)
    /// just fits, 1e-36 squared becomes zero, and 1e-40 is already subnormal.
    /// </summary>
    private static readonly float[] Absurd =
        [float.NaN, float.PositiveInfinity, 3e38f, 1e30f, 1e19f, 1e12f, 1e9f, 1e6f, 1e3f, 1e-3f, 1e-6f, 1e-12f, 1e-20f, 1e-36f, 1e-40f, 0];

    /// <summary>
    /// Replaced for each seed, so a round's draws don't depend on the rounds before it.
    /// </summary>
    private Random _dice = null!;

    /// <summary>
    /// A third of the draws come from Absurd, a quarter of those negated; the rest lie from 0 to
    /// just below 2. An additional draw here would shift every later value of a seed.
    /// </summary>
    private float Number() => _dice.Next(3) == 0
        ? Absurd[_dice.Next(Absurd.Length)] * (_dice.Next(4) == 0 ? -1 : 1)
        : _dice.NextSingle() * 2;

    /// <summary>
    /// A third of the vectors repeat one number in all components; the others mix magnitudes, such
    /// as NaN beside 0.5.
    /// </summary>
    private Vector3 Vector() => _dice.Next(3) == 0 ? new Vector3(Number()) : new Vector3(Number(), Number(), Number());

    /// <summary>
    /// Deliberately not normalised: the length may be zero, huge or not a number.
    /// </summary>
    private Quaternion Turn() => new(Vector(), Number());

    /// <summary>
    /// Two of the five rolls end in the default case, so boxes are twice as likely as each other
    /// shape.
    /// </summary>
    private Rigidbody AddBody(Vector3 position)
    {
        GameObject body = Add("absurd", position);
        switch (_dice.Next(5))
        {
            case 0:
                body.AddComponent<SphereCollider>();
                break;
            case 1:
                body.AddComponent<CapsuleCollider>();
                break;
            case 2:
                var collider = body.AddComponent<MeshCollider>()!;
                collider.Convex = _dice.Next(3) > 0;
                collider.SharedMesh = PrimitiveMeshes.Get(PrimitiveKind.Cube);
                break;
            default:
                body.AddComponent<BoxCollider>();
                break;
        }
        return body.AddComponent<Rigidbody>()!;
    }

    /// <summary>
    /// The index is drawn first and then only the chosen lambda runs, so the others consume no
    /// draws. Any exception but ArgumentOutOfRangeException escapes and fails the test.
    /// </summary>
    private void Spoil(Rigidbody body)
    {
        // In the tuple assignments all values are drawn before the first setter runs; if a later
        // setter refuses, the earlier ones have already taken effect. Added colliders stay on the
        // body, so its shapes pile up over a round.
        Action[] blows =
        [
            () => body.Mass = Number(),
            () => body.Velocity = Vector(),
            () => body.AngularVelocity = Vector(),
            () => body.AddForce(Vector(), (ForceMode)_dice.Next(6)),
            () => body.AddTorque(Vector(), (ForceMode)_dice.Next(6)),
            () => body.AddExplosionForce(Number(), Vector(), Number(), Number()),
            () => body.CenterOfMass = Vector(),
            () => body.InertiaTensor = Vector(),
            () => body.InertiaTensorRotation = Turn(),
            () => (body.Drag, body.AngularDrag) = (Number(), Number()),
            () => (body.MaxLinearVelocity, body.MaxAngularVelocity, body.MaxDepenetrationVelocity) = (Number(), Number(), Number()),
            () => body.Constraints = (BodyConstraints)_dice.Next(128),
            () => body.CollisionDetectionMode = (CollisionDetectionMode)_dice.Next(4),
            () => body.IsKinematic = !body.IsKinematic,
            () => body.Move(Vector(), Turn()),
            () => body.Transform.SetPose(Vector(), Turn()),
            () => body.Transform.LocalScale = Vector(),
            () => body.GameObject.AddComponent<BoxCollider>()!.Center = Vector(),
            () => body.GameObject.AddComponent<SphereCollider>()!.Radius = Number(),
        ];
        try
        {
            blows[_dice.Next(blows.Length)]();
        }
        catch (ArgumentOutOfRangeException)
        {
            // Refusing is as good as bearing.
        }
    }

    [Fact]
    public void Absurd_bodies_keep_a_place_and_leave_a_bystander_alone()
    {
        const int absurdLayer = 9;
        using var log = new LogCapture();
        AddFloor();
        for (int seed = 0; seed < 200; seed++)
        {
            _dice = new Random(seed);
            // Two rows of three: i / 3 is an integer division, so i = 4 gives x = 0.9 and y = 1.5.
            Rigidbody[] bodies = [.. Enumerable.Range(0, 6).Select(i => AddBody(new Vector3(i % 3 * 0.9f, 0.5f + i / 3, 0)))];
            foreach (Rigidbody body in bodies)
                body.GameObject.Layer = absurdLayer;
            var bystander = AddBox(new Vector3(20, 1, 0), Vector3.One).GameObject.AddComponent<Rigidbody>()!;
            // A mask, not a layer number: bit 9 keeps the six bodies from touching the bystander,
            // so a disturbance could only reach it through what they share.
            bystander.ExcludeLayers = 1 << absurdLayer;

            for (int step = 0; step < 70; step++)
            {
                Spoil(bodies[_dice.Next(bodies.Length)]);
                // Collected before the step, since a lazy query would judge positions after it. A
                // NaN or infinite length fails the comparison, so bodies already lost are not held
                // to the check below.
                Rigidbody[] placed = [.. bodies.Where(body => body.Position.Length() < 1e7f)];
                // Regular steps let the bystander come to rest; once it sleeps, even the step
                // length may be negative, huge or NaN.
                Scene.Simulate(bystander.IsSleeping ? Number() : 0.02f);
                // A sum is finite only if both parts are, so one test covers height and rotation.
                Assert.True(placed.All(body => float.IsFinite(body.Position.Y + body.Rotation.W)), $"seed {seed}, step {step}");
            }

            Assert.True(bystander.IsSleeping, $"seed {seed}");
            // The unit box starts with its middle at 1 and drops half a metre, so its top must lie
            // at height 1. The mask hides absurd bodies that strayed under the ray.
            Assert.True(Scene.Raycast(new Vector3(20, 5, 0), -Vector3.UnitY, out RaycastHit hit, 10, ~(1 << absurdLayer)), $"seed {seed}");
            AssertNear(new Vector3(20, 1, 0), hit.Point, 0.01f);
            foreach (Rigidbody body in bodies.Append(bystander))
                EngineObject.DestroyImmediate(body.GameObject);
        }
        Assert.DoesNotContain(log.Errors, error => error.Contains("Exception"));
    }

    [Fact]
    public void A_body_with_next_to_no_inertia_about_one_axis_does_not_shoot_away_what_falls_on_it()
    {
        AddFloor();
        for (int seed = 0; seed < 100; seed++)
        {
            _dice = new Random(seed);
            Rigidbody odd = AddBody(new Vector3(0, 1, 0));
            // The middle axis has at least 11 orders of magnitude less inertia than the others, so
            // a slightly off-centre contact could turn into an enormous spin.
            odd.InertiaTensor = new Vector3(0.5f, seed % 2 == 0 ? 1e-12f : 1e-20f, 1.3f);
            odd.Rotation = Rotation.FromEuler(new Vector3(_dice.Next(360), _dice.Next(360), _dice.Next(360)));
            Rigidbody load = AddBody(new Vector3(0.2f, 3, 0.1f));
            for (int step = 0; step < 80; step++)
            {
                Step(1);
                // A drop of three metres gives about 7.7 m/s, so 25 leaves room for bounces but
                // not for a launch.
                Assert.True(load.Velocity.Length() < 25, $"seed {seed}, step {step}: {load.Velocity}");
            }
            EngineObject.DestroyImmediate(odd.GameObject);
            EngineObject.DestroyImmediate(load.GameObject);
        }
    }

    /// <summary>
    /// Both cases must give 2 rad/s: an impulse of 2 is divided by the inertia 1, while a velocity
    /// change ignores the inertia of 1e-6. Drag is zero so that it takes nothing off.
    /// </summary>
    [Theory]
    [InlineData(1e6f, 1, ForceMode.Impulse)] // the usual way to keep a body from toppling
    [InlineData(1, 1e-6f, ForceMode.VelocityChange)]
    public void A_body_turns_as_told_about_its_one_easy_axis(float hard, float easy, ForceMode mode)
    {
        var body = AddBox(Vector3.Zero, Vector3.One).GameObject.AddComponent<Rigidbody>()!;
        (body.InertiaTensor, body.AngularDrag) = (new Vector3(hard, easy, hard), 0);
        body.AddTorque(new Vector3(0, 2, 0), mode);
        Step(1);
        AssertNear(new Vector3(0, 2, 0), body.AngularVelocity);
    }

    [Fact]
    public void Any_cloud_of_points_within_reach_gives_a_solid()
    {
        var mesh = new Mesh();
        // The one seed whose solid may be of another kind than Hull; its support point must still
        // be finite.
        const int longNeedle = 17963;
        foreach (int seed in Enumerable.Range(0, 2000).Append(longNeedle))
        {
            _dice = new Random(seed);
            // From 1 to 24 points, so single points, lines and flat triangles occur too.
            var points = new Vector3[_dice.Next(1, 25)];
            foreach (ref Vector3 point in points.AsSpan())
                point = new Vector3(_dice.NextSingle(), _dice.NextSingle(), _dice.NextSingle()) * 4 - new Vector3(2);
            mesh.SetVertices(points);
            // MinNumber prefers the number over NaN, so NaN and infinity both become 1e6. Zero
            // stays possible and flattens the cloud.
            Vector3 scale = Vector3.MinNumber(Vector3.Abs(Vector()), new Vector3(1e6f));
            Shape solid = CollisionMeshes.HullOf(mesh, scale);
            Assert.True(float.IsFinite(solid.Support(Vector3.One).X), $"seed {seed}");
            Assert.True(solid.Kind == ShapeKind.Hull || seed == longNeedle, $"seed {seed}");
        }
        EngineObject.DestroyImmediate(mesh);
    }

    [Fact]
    public void A_body_of_frozen_height_that_stands_in_the_floor_is_not_shot_away()
    {
        // The tiny tilt gives the contact a sideways part. The sphere is 0.1 deep and can't rise,
        // so leaving the floor sideways would take 0.1 / sin 0.01°, some 570 metres.
        AddFloor().Transform.EulerAngles = new Vector3(0.01f, 0, 0);
        var walker = AddSphere(new Vector3(1, 0.4f, 2), 0.5f).GameObject.AddComponent<Rigidbody>()!;
        walker.Constraints = BodyConstraints.FreezePositionY | BodyConstraints.FreezeRotation;
        Step(20);
        AssertNear(new Vector3(1, 0.4f, 2), walker.Position);
    }

    [Fact]
    public void A_body_that_is_pushed_by_no_number_in_every_step_says_so_once()
    {
        var body = AddSphere(Vector3.Zero, 1).GameObject.AddComponent<Rigidbody>()!;
        using var log = new LogCapture();
        for (int step = 0; step < 3; step++)
        {
            // The force is given anew before each step, so three bad steps must share one logged
            // error.
            body.AddForce(new Vector3(float.NaN));
            Step(1);
        }
        Assert.Single(log.Errors);
    }

    [Fact]
    public void A_body_that_comes_back_from_beyond_the_world_collides_again()
    {
        var body = AddSphere(Vector3.Zero, 1).GameObject.AddComponent<Rigidbody>()!;
        body.IsKinematic = true;
        // 3e38 is still finite, but its square is not. The step after each MovePosition carries
        // the body out and back before the ray looks for it.
        foreach (float height in new[] { 3e38f, 0 })
        {
            body.MovePosition(new Vector3(0, height, 0));
            Step(1);
        }
        Assert.True(Scene.Raycast(new Vector3(0, 5, 0), -Vector3.UnitY, out _));
    }
}
