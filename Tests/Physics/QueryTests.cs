/*
 * Checks rays, moved shapes and overlaps against results that can be worked out by hand, or
 * against a plain search through the colliders. AddUnit makes the targets, whose faces or round
 * sides lie 0.5 from the middle towards the incoming rays and shapes. The queries go through the
 * Scene of the base class, and some are repeated on a single collider to see that both ways agree.
 * A test that changes the shared setting for triggers puts it back.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Physics;

public sealed class QueryTests : PhysicsTest
{
    /// <summary>
    /// The order matters to the test with many colliders, which casts 0, 1 and 2 to these values.
    /// </summary>
    public enum Kind
    {
        Sphere,
        Box,
        Capsule,
    }

    /// <summary>
    /// The capsule keeps its default size, and direction 0 lays it along x. The expected hits rest
    /// on round ends centred at x = -0.5 and 0.5 with a radius of 0.5.
    /// </summary>
    private Collider AddUnit(Kind kind, Vector3 position)
    {
        if (kind == Kind.Sphere)
            return AddSphere(position, 0.5f);
        if (kind == Kind.Box)
            return AddBox(position, Vector3.One);
        var capsule = Add("capsule", position).AddComponent<CapsuleCollider>()!;
        capsule.Direction = 0;
        return capsule;
    }

    /// <summary>
    /// A distance of -1 stands for a miss. In the second case the ray is 0.3 beside the middle of
    /// the sphere, whose surface is √(0.25 - 0.09) = 0.4 before it: 5 - 0.4 = 4.6, and the normal
    /// is (0.3, 0, -0.4) / 0.5.
    /// </summary>
    [Theory]
    [InlineData(Kind.Sphere, 0, 0, 4.5f, 0, 0, -1)]
    [InlineData(Kind.Sphere, 0.3f, 0, 4.6f, 0.6f, 0, -0.8f)]
    [InlineData(Kind.Sphere, 0.51f, 0, -1, 0, 0, 0)]
    [InlineData(Kind.Box, 0.49f, -0.49f, 4.5f, 0, 0, -1)]
    [InlineData(Kind.Box, 0.51f, 0, -1, 0, 0, 0)]
    [InlineData(Kind.Capsule, 0.5f, 0.3f, 4.6f, 0, 0.6f, -0.8f)] // the side of one that lies along x
    [InlineData(Kind.Capsule, -0.8f, 0, 4.6f, -0.6f, 0, -0.8f)] // its round end
    [InlineData(Kind.Capsule, 0.9f, 0.4f, -1, 0, 0, 0)]
    public void Rays_meet_the_surface(Kind kind, float x, float y, float distance, float normalX, float normalY, float normalZ)
    {
        Collider target = AddUnit(kind, Vector3.Zero);
        // The direction has length 2 on purpose: the distance must still come out in units of the
        // world, as for the unit direction below.
        bool met = Scene.Raycast(new Vector3(x, y, -5), new Vector3(0, 0, 2), out RaycastHit hit, 10);
        Assert.Equal(distance > 0, met);
        Assert.Equal(met, target.Raycast(new Ray(new Vector3(x, y, -5), Vector3.UnitZ), out RaycastHit own, 10));
        // Holds for a miss as well, where both hits must be equally empty.
        Assert.Equal(hit, own);
        if (!met)
            return;
        Assert.Same(target, hit.Collider);
        AssertNear(distance, hit.Distance);
        AssertNear(new Vector3(normalX, normalY, normalZ), hit.Normal);
        AssertNear(new Vector3(x, y, distance - 5), hit.Point);
        // A ray that ends 1 cm before the surface must not reach it.
        Assert.False(Scene.Raycast(new Vector3(x, y, -5), Vector3.UnitZ, out _, distance - 0.01f));
        Assert.False(Scene.Raycast(Vector3.Zero, Vector3.UnitZ, out _)); // from inside
    }

    /// <summary>The whole search, tree and all, against every collider by itself.</summary>
    [Fact]
    public void The_nearest_of_many_is_found_wherever_they_have_moved()
    {
        var random = new Random(5);
        // A point in a cube with sides of 20. It also serves for angles, times 18 from 0 to 360
        // degrees, and for scales, from 0.5 to 2.5 on each axis.
        Vector3 Somewhere() => new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 20;
        var colliders = new List<Collider>();
        for (int i = 0; i < 150; i++)
        {
            Collider added = AddUnit((Kind)(i % 3), Somewhere());
            added.Transform.EulerAngles = Somewhere() * 18;
            added.Transform.LocalScale = new Vector3(0.5f) + Somewhere() * 0.1f;
            colliders.Add(added);
        }
        // One collider is changed before each search, so a tree that is not kept up to date gives
        // a wrong answer. Each seventh change switches one off or on, the others move one, perhaps
        // while it is off.
        for (int i = 0; i < 300; i++)
        {
            Collider changed = colliders[random.Next(colliders.Count)];
            if (i % 7 == 0)
                changed.Enabled = !changed.Enabled;
            else
                changed.Transform.Position = Somewhere();

            Vector3 from = Somewhere(), direction = Vector3.Normalize(Somewhere() - from);
            Collider? nearest = null;
            float distance = 30;
            int count = 0;
            foreach (Collider collider in colliders)
            {
                if (!collider.Enabled || !collider.Raycast(new Ray(from, direction), out RaycastHit single, 30))
                    continue;
                // Counts what the ray meets at any distance up to 30, before the nearer one is
                // chosen.
                count++;
                if (single.Distance >= distance)
                    continue;
                nearest = collider;
                distance = single.Distance;
            }
            Scene.Raycast(from, direction, out RaycastHit hit, 30);
            // Where the ray meets nothing, both must be null.
            Assert.Same(nearest, hit.Collider);
            // The array has room for more than the 150 colliders, so the count is not cut short.
            Assert.Equal(count, Scene.Raycast(from, direction, new RaycastHit[200], 30));
        }
    }

    /// <summary>
    /// The distance is 4 throughout: from 5 away, less 0.5 for each of the two shapes.
    /// </summary>
    [Theory]
    [InlineData(Kind.Sphere, Kind.Box, 4)]
    [InlineData(Kind.Sphere, Kind.Capsule, 4)]
    [InlineData(Kind.Box, Kind.Box, 4)]
    [InlineData(Kind.Capsule, Kind.Sphere, 4)]
    [InlineData(Kind.Capsule, Kind.Box, 4)]
    public void Shapes_move_until_they_touch(Kind moving, Kind still, float distance)
    {
        Collider target = AddUnit(still, Vector3.Zero);
        // The capsule lies along x like the one of AddUnit, so it too reaches 0.5 in the direction
        // of the cast.
        bool Cast(Vector3 from, Vector3 direction, out RaycastHit hit) => moving switch
        {
            Kind.Sphere => Scene.SphereCast(from, 0.5f, direction, out hit, 10),
            Kind.Box => Scene.BoxCast(from, new Vector3(0.5f), direction, out hit, Quaternion.Identity, 10),
            _ => Scene.CapsuleCast(from - new Vector3(0.5f, 0, 0), from + new Vector3(0.5f, 0, 0), 0.5f, direction, out hit, 10),
        };

        Assert.True(Cast(new Vector3(0, 0, -5), Vector3.UnitZ, out RaycastHit met));
        AssertNear(distance, met.Distance);
        AssertNear(-Vector3.UnitZ, met.Normal);
        AssertNear(-0.5f, met.Point.Z);
        Assert.Same(target, met.Collider);
        Assert.False(Cast(new Vector3(0, 1.01f, -5), Vector3.UnitZ, out _)); // passes above
        Assert.False(Cast(new Vector3(0, 0.2f, 0), Vector3.UnitZ, out _)); // gets out of what it is in
        // Begins 0.1 mm inside the target, as a resting body may. Whether that counts depends on
        // the direction: moving further in is a hit at distance 0, moving along the surface is
        // none.
        Assert.True(Cast(new Vector3(0, 0.9999f, 0), -Vector3.UnitY, out RaycastHit resting));
        AssertNear(0, resting.Distance);
        Assert.False(Cast(new Vector3(0, 0.9999f, 0), Vector3.UnitX, out _)); // slides along
    }

    [Fact]
    public void Overlaps_find_what_touches_by_layer_and_kind()
    {
        // Box and trigger both come within 1.5 of the origin, so radii of 1.49 and 1.51 tell a
        // miss from a touch.
        BoxCollider box = AddBox(new Vector3(2, 0, 0), Vector3.One);
        SphereCollider trigger = AddSphere(new Vector3(0, 2, 0), 0.5f);
        trigger.IsTrigger = true;
        trigger.GameObject.Layer = Layers.Water;
        int Count(float radius, int mask = Engine.Physics.AllLayers, TriggerMode triggers = TriggerMode.Global) =>
            Scene.OverlapSphere(Vector3.Zero, radius, mask, triggers).Length;

        Assert.Equal(0, Count(1.49f));
        Assert.Equal(2, Count(1.51f));
        Assert.Equal(1, Count(1.51f, triggers: TriggerMode.Ignore));
        Assert.Equal(1, Count(1.51f, 1 << Layers.Water));
        // The nearest edge of the box is 0.3 right of and 0.3 below this middle, 0.42 away. Turned
        // by -45 degrees the long half of 0.5 points there and reaches it; turned by 45 the short
        // half of 0.3 does not.
        Collider[] Tilted(float degrees) => Scene.OverlapBox(
            new Vector3(1.2f, 0.8f, 0), new Vector3(0.5f, 0.3f, 0.1f), Rotation.FromEuler(new Vector3(0, 0, degrees)));
        Assert.Same(box, Assert.Single(Tilted(-45)));
        Assert.Empty(Tilted(45));

        // Changes what TriggerMode.Global means, while an explicit Hit still finds the trigger.
        Engine.Physics.QueriesHitTriggers = false;
        Assert.Equal(1, Count(1.51f));
        Assert.Equal(2, Count(1.51f, triggers: TriggerMode.Hit));
        Engine.Physics.QueriesHitTriggers = true;
        // In the default scene this ray would strike the box; another scene must not see it.
        Assert.False(new PhysicsScene(77).Raycast(new Vector3(2, 0, -5), Vector3.UnitZ, out _));
    }
}
