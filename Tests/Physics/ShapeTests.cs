/*
 * Tests the geometry beneath the physics, without a scene: gaps, overlaps, contact points, casts
 * and convex hulls. Make builds random spheres, capsules, boxes, hulls and triangles, and Pairs
 * feeds their combinations to the general tests. Results are checked by what they mean, such as
 * moving a shape by the reported gap and asking again, or by comparing two routes to the same
 * answer. Each test seeds its own Random, so a failure comes back on the next run as long as the
 * order of the draws is kept. Several tests also count their useful cases, since a sample that
 * never touches would prove nothing.
 */
using System.Numerics;
using Engine;
using Engine.PhysicsCore;
using Xunit;

namespace Tests.Physics;

public sealed class ShapeTests
{
    /// <summary>
    /// Make takes a name it does not know for a hull. Pairs relies on the triangle being last.
    /// </summary>
    private static readonly string[] Kinds = ["sphere", "capsule", "box", "hull", "triangle"];

    /// <summary>
    /// Each coordinate lies between -1 and 1.
    /// </summary>
    private static Vector3 Point(Random random) => new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 2 - Vector3.One;

    /// <summary>
    /// Half sizes from 0.1 to 1.1, so that no shape is thin enough to vanish.
    /// </summary>
    private static Shape Make(string kind, Random random) => Make(kind, random, Vector3.Abs(Point(random)) + new Vector3(0.1f));

    /// <summary>
    /// Builds the shape around the origin, then turns and moves it. A sphere uses only half.X, and
    /// a capsule adds its radius half.X beyond both ends at half.Y.
    /// </summary>
    private static Shape Make(string kind, Random random, Vector3 half)
    {
        Shape shape = kind switch
        {
            "sphere" => Shape.Sphere(default, half.X),
            "capsule" => Shape.Capsule(new Vector3(0, -half.Y, 0), new Vector3(0, half.Y, 0), half.X),
            "box" => Shape.Box(default, half, Matrix3.Identity),
            "triangle" => Shape.Triangle(new Vector3(-half.X, 0, half.Z), new Vector3(0, 0, -half.Z), new Vector3(half.X, 0, half.Z)),
            _ => HullOf([.. Enumerable.Range(0, 30).Select(_ => Vector3.Normalize(Point(random)) * half)]),
        };
        // Half of them lie straight: parallel faces and edges are the hard cases.
        Vector3 turn = random.Next(2) == 0 ? Point(random) * 180 : new Vector3(random.Next(4), random.Next(4), random.Next(4)) * 90;
        // Centres stay within 1.2 of the origin on each axis, near enough for many pairs to
        // overlap and far enough for others to stay apart.
        return shape.At(Point(random) * 1.2f, Matrix3.FromRotation(Rotation.FromEuler(turn)));
    }

    /// <summary>
    /// Centre and half size come from the finished hull and not from the points, so the bounds
    /// match what the builder kept.
    /// </summary>
    private static Shape HullOf(ReadOnlySpan<Vector3> points)
    {
        ConvexHull hull = HullBuilder.Build(points);
        return new Shape { Kind = ShapeKind.Hull, Data = hull, Center = hull.Center, Half = hull.Half, Axes = Matrix3.Identity };
    }

    /// <summary>
    /// Gives each combination once, whichever comes first: b starts at a. The triangle is left out
    /// as the first shape, so two triangles are never paired. That makes 5 + 4 + 3 + 2 = 14 pairs.
    /// </summary>
    public static TheoryData<string, string> Pairs()
    {
        var pairs = new TheoryData<string, string>();
        for (int a = 0; a < Kinds.Length; a++)
        {
            for (int b = a; b < Kinds.Length; b++)
            {
                if (Kinds[a] != "triangle")
                    pairs.Add(Kinds[a], Kinds[b]);
            }
        }
        return pairs;
    }

    [Theory]
    [MemberData(nameof(Pairs))]
    public void Shapes_of_the_largest_and_smallest_measures_touch_in_numbers_or_not_at_all(string kindA, string kindB)
    {
        var random = new Random(5);
        // Drawn for each axis on its own, so a box may have no thickness and yet be 1e7 long.
        float[] measures = [0, 1e-6f, 1, 1e6f, 1e7f];
        const int count = 30;
        Shape[] Many(string kind) => [.. Enumerable.Range(0, count).Select(_ => Make(kind, random, new Vector3(random.GetItems(measures, 3))))];
        Shape[] a = Many(kindA), b = Many(kindB);
        for (int i = 0; i < count * count; i++)
        {
            // No contact is a valid answer here; only a contact with broken numbers fails.
            if (!Contacts.Between(a[i / count], b[i % count], out Manifold manifold))
                continue;
            // One sum covers the whole spot, because a NaN or an infinity in one term keeps the
            // total from being finite.
            foreach (Spot spot in manifold.Spots[..manifold.Count])
                Assert.True(float.IsFinite(Vector3.Sum(spot.Point + manifold.Normal) + spot.Separation), $"run {i}");
        }
    }

    /// <summary>
    /// What a gap means, tried out: pushing the shapes together by it makes them touch, pulling them apart by an overlap
    /// parts them, and no shorter way in any other direction does.
    /// </summary>
    [Theory]
    [MemberData(nameof(Pairs))]
    public void Gaps_and_overlaps_are_the_shortest_way(string kindA, string kindB)
    {
        var random = new Random(11);
        int overlapping = 0;
        for (int i = 0; i < 200; i++)
        {
            Shape a = Make(kindA, random), b = Make(kindB, random);
            Gap gap = Gap.Between(a, b);
            // Two separate questions to the library must agree, and a distance of exactly zero
            // counts as touching.
            Assert.Equal(gap.Distance <= 0, Gap.Overlaps(a, b));
            // The normal points from a to b, and the distance is negative in an overlap, so one
            // formula fits both cases.
            AssertNear(gap.OnA + gap.Normal * gap.Distance, gap.OnB);

            bool TouchesAfter(Vector3 move)
            {
                Shape moved = b;
                moved.Center += move;
                return Gap.Overlaps(a, moved);
            }
            // Leaves 2 mm of air. A gap of 0.5 moves b by -0.498, and an overlap of 0.3 moves it
            // by 0.302.
            Assert.False(TouchesAfter(gap.Normal * (0.002f - gap.Distance)));
            // The same way with 2 mm to the other side, so the shapes must just overlap.
            Assert.True(TouchesAfter(gap.Normal * (-0.002f - gap.Distance)));
            if (gap.Distance > 0)
                continue;
            overlapping++;
            // Moves b by slightly less than the overlap in random directions, and none may part
            // the shapes. An overlap of 0.3 gives 0.295. The maximum with zero keeps a very
            // shallow overlap from turning the move round.
            for (int k = 0; k < 30; k++)
                Assert.True(TouchesAfter(Vector3.Normalize(Point(random)) * MathF.Max(-gap.Distance * 0.99f - 0.002f, 0)));
        }
        // Both cases must occur often enough among the 200 pairs.
        Assert.InRange(overlapping, 10, 190);
    }

    /// <summary>The two touch there, so what belongs to both lies on both surfaces.</summary>
    [Theory]
    [MemberData(nameof(Pairs))]
    public void A_moved_shape_hits_another_in_a_place_of_both(string kindA, string kindB)
    {
        var random = new Random(16);
        int hits = 0;
        for (int i = 0; i < 1000; i++)
        {
            // The roles change with each run, so either kind gets to be the moving one.
            Shape moving = Make(i % 2 == 0 ? kindA : kindB, random), still = Make(i % 2 == 0 ? kindB : kindA, random);
            Vector3 direction = Vector3.Normalize(Point(random));
            // Starts 8 back and may travel 20, so the way leads through the place where the shape
            // was made and well beyond.
            moving.Center -= direction * 8;
            if (!ShapeCasts.Cast(moving, still, direction, 20, out CastHit hit))
                continue;
            hits++;
            moving.Center += direction * hit.Distance;
            // At the reported distance the shapes must just touch, neither apart nor overlapping;
            // the next two checks hold the point against each surface.
            AssertNear(0, Gap.Between(moving, still).Distance);
            AssertNear(hit.Point, ClosestPoints.On(moving, hit.Point));
            AssertNear(hit.Point, ClosestPoints.On(still, hit.Point));
        }
        Assert.True(hits > 300);
    }

    /// <summary>Millimetres between things that stand 100 metres from a corner: the lowest point tells the true gap.</summary>
    [Theory]
    [InlineData("capsule")]
    [InlineData("box")]
    [InlineData("hull")]
    public void A_large_ground_is_as_exact_as_a_small_one(string kind)
    {
        var random = new Random(14);
        for (int i = 0; i < 400; i++)
        {
            Shape ground = Shape.Box(new Vector3(0, -1, 0), new Vector3(100, 1, 100), Matrix3.Identity);
            Shape thing = Make(kind, random);
            float height = random.NextSingle() * 0.04f - 0.02f;
            // The support point leaves out the rounding, so the radius is taken off to get the
            // true lowest point of a capsule.
            float lowest = thing.Support(-Vector3.UnitY).Y - thing.Radius;
            // Puts the lowest point at the wanted height, up to 2 cm above or below the top at y =
            // 0, while x and z stay over the ground.
            thing.Center += new Vector3(random.NextSingle() * 60, height - lowest, random.NextSingle() * 60);
            // Turning both about the origin changes no distance, but it takes the large ground out
            // of line with the axes. The expected normal turns along and becomes turn.Y.
            Matrix3 turn = Matrix3.FromRotation(Rotation.FromEuler(Point(random) * 180));
            Gap gap = Gap.Between(ground.At(default, turn), thing.At(default, turn));
            AssertNear(height, gap.Distance, 5e-4f);
            AssertNear(turn.Y, gap.Normal, 0.03f);
        }
    }

    [Fact]
    public void A_small_ball_deep_in_a_large_ground_touches_it_where_it_is()
    {
        var random = new Random(15);
        for (int i = 0; i < 1000; i++)
        {
            Shape ground = Shape.Box(new Vector3(0, -1, 0), new Vector3(300, 1, 300), Matrix3.Identity);
            // The centre is at most 0.5 deep and 100 m from the nearest side, so the shortest way
            // out is up. At a depth of 0.4 the distance is -0.45, and the point on the ground is
            // straight above.
            Shape ball = Shape.Sphere((Point(random) * 200) with { Y = -0.5f * random.NextSingle() }, 0.05f);
            Gap gap = Gap.Between(ground, ball);
            AssertNear(ball.Center.Y - 0.05f, gap.Distance);
            AssertNear(ball.Center with { Y = 0 }, gap.OnA);
        }
    }

    /// <summary>The quick way for boxes against the general one, and every spot against both surfaces.</summary>
    [Fact]
    public void Box_contacts_lie_between_the_boxes()
    {
        var random = new Random(12);
        int spots = 0;
        for (int i = 0; i < 2000; i++)
        {
            Shape a = Make("box", random), b = Make("box", random);
            float distance = Gap.Between(a, b).Distance;
            bool touches = Contacts.Between(a, b, out Manifold manifold);
            if (distance > Contacts.Margin)
                continue; // boxes may pass for touching at their corners, as far as no direction parts them
            Assert.True(touches);
            float deepest = float.MaxValue;
            for (int k = 0; k < manifold.Count; k++)
            {
                Spot spot = manifold.Spots[k];
                deepest = MathF.Min(deepest, spot.Separation);
                // A spot lies midway between the surfaces, so it is half the separation from each,
                // with 5 mm to spare. A separation of -0.04 allows 0.025.
                float reach = MathF.Abs(spot.Separation) / 2 + 0.005f;
                Assert.True(Vector3.Distance(ClosestPoints.On(a, spot.Point), spot.Point) < reach);
                Assert.True(Vector3.Distance(ClosestPoints.On(b, spot.Point), spot.Point) < reach);
                spots++;
            }
            // The deepest spot must match the general overlap within a tenth and 2 mm: for -0.1,
            // between -0.112 and -0.088. A manifold without spots leaves float.MaxValue and fails.
            if (distance < 0)
                Assert.InRange(deepest, distance * 1.1f - 0.002f, distance * 0.9f + 0.002f);
        }
        Assert.True(spots > 1000);
    }

    [Fact]
    public void A_hull_is_the_solid_around_its_points()
    {
        var random = new Random(13);
        var corners = new List<Vector3>();
        // A grid of 125 points that fills a block of 1 by 2 by 3. Only its 8 corners and 6 whole
        // sides may remain, so points inside, on edges and on sides have to go, and triangles in
        // one plane have to merge.
        for (int x = 0; x < 5; x++)
        {
            for (int y = 0; y < 5; y++)
            {
                for (int z = 0; z < 5; z++)
                    corners.Add(new Vector3(x, y * 2, z * 3) / 4);
            }
        }
        Shape cube = HullOf([.. corners]);
        Assert.Equal((8, 6), (cube.Hull.Vertices.Length, cube.Hull.Faces.Length));
        MassProperties solid = MassProperties.Of(cube);
        AssertNear(6, solid.Volume);
        AssertNear(new Vector3(0.5f, 1, 1.5f), solid.Center);
        // A block's inertia about x is m (b² + c²) / 12. With the volume 6 as the mass this is
        // 6.5.
        AssertNear(6 * (4 + 9) / 12f, solid.Inertia.X.X);
        AssertNear(0, solid.Inertia.X.Y);

        // Points on the unit sphere. Their hull lies inside it, so its volume falls a little short
        // of 4π / 3.
        Vector3[] cloud = [.. Enumerable.Range(0, 3000).Select(_ => Vector3.Normalize(Point(random)))];
        Shape ball = HullOf(cloud);
        AssertNear(4.19f, MassProperties.Of(ball).Volume, 0.3f);
        // A sphere without radius stands for the point, and no point may be left clearly outside
        // the hull.
        Assert.All(cloud, p => Assert.True(Gap.Between(ball, Shape.Sphere(p, 0)).Distance < 0.05f));

        // Four points in one plane still give a solid. Its area is 1, so the volume equals its
        // thickness, between 1 mm and 1 cm.
        Shape flat = HullOf([Vector3.Zero, Vector3.UnitX, Vector3.UnitZ, new Vector3(1, 0, 1)]);
        Assert.InRange(MassProperties.Of(flat).Volume, 0.001f, 0.01f);
    }

    /// <summary>
    /// A NaN fails too, because the comparison with it is false.
    /// </summary>
    private static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 2e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, got {actual}");

    private static void AssertNear(float expected, float actual, float tolerance = 2e-3f) =>
        Assert.True(MathF.Abs(expected - actual) < tolerance, $"expected {expected}, got {actual}");
}
