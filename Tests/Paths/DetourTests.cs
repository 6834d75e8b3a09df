/*
 * Sends a walker past agents that stand in its way and checks that it arrives in time and keeps
 * its distance. A test lays out a Ground, adds the agents, sets priorities and destinations, then
 * lets Clock.Run step frames until the walker is near its end. The condition given to Run is asked
 * before a frame, so it also serves to check distances or to set new destinations along the way.
 */
using System.Numerics;
using Engine;
using Engine.Navigation;
using Tests.Harness;
using Xunit;
using static Tests.Paths.Clock;

namespace Tests.Paths;

/// <summary>A walker and those who stand in its way. All have a radius of 0.5 unless a test says otherwise.</summary>
public sealed class DetourTests : ScriptTest
{
    /// <summary>The way leads along a corridor from z 0 to 4, at the z of the first who stands.</summary>
    [Theory]
    [InlineData(20, 30, new[] { 10, 0.5f })]
    [InlineData(200, 30, new[] { 10, 3.5f })]
    [InlineData(60, 50, new[] { 10, 0f })]
    [InlineData(20, 30, new[] { 10, 2, 10, 0.8f })]
    [InlineData(200, 30, new[] { 10, 1.5f, 9.5f, 2.95f, 9, 4 })]
    [InlineData(60, 30, new[] { 10, 2.95f, 10, 1.8f, 10, 0.6f })] // five centimetres are left
    [InlineData(60, 30, new[] { 10, 0, 12.05f, 0 })]
    public void It_takes_the_side_that_has_room_and_moves_nobody(int framesPerSecond, int priority, float[] places)
    {
        // The edge of the ground bounds an agent's centre, not its rim: past the one at z 2.95 the
        // walker has z 3.95 to 4, since two radii make 1.
        using var ground = new Ground((new(0, 0, 20, 4), 0));
        NavMeshAgent[] standing = [.. places.Chunk(2).Select(place => ground.AddAgent(new Vector3(place[0], 0, place[1])))];
        Array.ForEach(standing, agent => agent.AvoidancePriority = priority);
        NavMeshAgent walker = ground.AddAgent(new Vector3(1, 0, places[1]));
        (walker.Acceleration, walker.Destination) = (40, new Vector3(19, 0, places[1]));
        float seconds = Run(framesPerSecond, () =>
        {
            // Two radii make 1, so this lets the circles overlap by a tenth at most, in any frame.
            Assert.All(standing, agent => Assert.InRange(Vector3.Distance(agent.NextPosition, walker.NextPosition), 0.9f, 20));
            return walker.NextPosition.X > 18.9f;
        });
        // The walker covers 17.9 units, so 7 s demand a mean speed of about 2.6 with the detour
        // left out.
        Assert.InRange(seconds, 5, 7);
        // The comparison has no tolerance: even a slight push on one who stands fails the test.
        Assert.Equal(places, standing.SelectMany(agent => new[] { agent.NextPosition.X, agent.NextPosition.Z }));
    }

    /// <summary>He stands by the wall and has a path: to the walker's own end, or to a place of his that trembles.</summary>
    [Theory]
    [InlineData(3.5f, 9.1f, false)]
    [InlineData(0, 0, false)]
    [InlineData(0.05f, 0, false)]
    [InlineData(3.5f, 0, true)]
    public void It_passes_one_who_keeps_his_distance_or_hardly_moves(float speed, float stoppingDistance, bool trembles)
    {
        // The other is 9 from the end, so a stopping distance of 9.1 means that he has arrived
        // already. At speed 0.05 he gets 0.35 far in 7 s.
        using var ground = new Ground((new(0, 0, 20, 4), 0));
        Vector3 place = new(10, 0, 0.3f), end = new(19, 0, 0.3f);
        NavMeshAgent other = ground.AddAgent(place), walker = ground.AddAgent(place with { X = 1 });
        (other.AvoidancePriority, other.Speed, other.StoppingDistance) = (30, speed, stoppingDistance);
        other.Destination = walker.Destination = end;
        int frame = 0;
        float seconds = Run(60, () =>
        {
            // This replaces the destination set above before the first frame runs, and again
            // before every later one, so he has a fresh path all the time but stays about his
            // place.
            if (trembles)
                other.Destination = place + 0.05f * Flat.Lift(Flat.Direction(2 * frame++));
            return walker.NextPosition.X > 18.9f;
        });
        Assert.InRange(seconds, 5, 7);
    }

    /// <summary>
    /// The smaller number is the more important one: a guard of 30 holds his ground, one of 50
    /// gives way.
    /// </summary>
    [Theory]
    [InlineData(30, false)]
    [InlineData(50, true)]
    public void Without_room_it_pushes_its_equal_aside_and_waits_for_a_more_important_one(int priority, bool passes)
    {
        // The guard in the middle leaves 0.55 on either side, where 1 is needed.
        using var ground = new Ground((new(0, 0, 20, 1.1f), 0));
        NavMeshAgent guard = ground.AddAgent(new Vector3(10, 0, 0.55f)), walker = ground.AddAgent(new Vector3(1, 0, 0.5f));
        (guard.AvoidancePriority, walker.Destination) = (priority, new Vector3(19, 0, 0.5f));
        Run(60, 10);
        Assert.Equal(passes, walker.NextPosition.X > 18.9f);
        // With the guard at z 0 there is 1.1 of room, so one who had to wait must now get through.
        // Where the walker has passed before, the last Run ends without a frame.
        guard.Warp(new Vector3(10, 0, 0));
        Run(60, () => walker.NextPosition.X > 18.9f);
    }

    /// <summary>The way leads along the wall at z 0, past a block from x 9.5 to 10.5.</summary>
    [Theory]
    [InlineData(0.5f, 1.1f, new[] { 10, 0.05f })] // its top sticks out of his circle
    [InlineData(0, 1.2f, new[] { 9.3f, 1.1f, 11, 0.4f })] // they overlap within the block
    public void It_gets_round_those_whom_a_block_seems_to_join_to_the_wall(float bottom, float top, float[] places)
    {
        // Three columns are cut at the same heights, so that neighbours share whole edges. The
        // strip that ends at top is left out of the middle column, which makes the block; with
        // bottom 0 the lowest strip is empty and drops out.
        using var ground = new Ground(
            from x in new[] { (Start: 0f, Width: 9.5f), (Start: 9.5f, Width: 1f), (Start: 10.5f, Width: 9.5f) }
            from z in new[] { (Start: 0f, End: bottom), (Start: bottom, End: top), (Start: top, End: 4f) }
            where z.End > z.Start && (x.Width > 1 || z.End != top)
            select (new Rect(x.Start, z.Start, x.Width, z.End - z.Start), 0));
        // A walker's centre must keep 1 away from theirs. In the second case the two are 1.84
        // apart, less than 2, so the circles that are closed to it meet.
        foreach (float[] place in places.Chunk(2))
            ground.AddAgent(new Vector3(place[0], 0, place[1])).AvoidancePriority = 30;
        NavMeshAgent walker = ground.AddAgent(new Vector3(1, 0, 0.1f));
        (walker.Speed, walker.Destination) = (2, new Vector3(19, 0, 0.1f));
        Run(200, () =>
        {
            // The distance is taken to the places where they were put, and with less slack than in
            // the tests above.
            Assert.All(places.Chunk(2), place => Assert.InRange(Vector2.Distance(new Vector2(place), Flat.Of(walker.NextPosition)), 0.98f, 20));
            return walker.NextPosition.X > 18.9f;
        });
    }

    /// <summary>Those who stand are put on corners of the path, and are too thin to close a way between the blocks.</summary>
    [Fact]
    public void It_arrives_over_small_polygons_and_round_corners_that_are_taken()
    {
        // Closed blocks of 4 by 4 cells, 2.4 units wide, with ways of 8 cells, 4.8 units, between
        // them. The whole is 24 by 24 units.
        var open = new bool[40, 40];
        for (int i = 0; i < open.Length; i++)
            open[i % 40, i / 40] = i % 40 % 12 < 8 || i / 40 % 12 < 8;
        using Ground ground = Ground.OfCells(open, size: 0.6f);
        var path = new NavMeshPath();
        for (int seed = 0; seed < 60; seed++)
        {
            var random = new Random(seed);
            Vector3 start = new(0, 0, 24 * random.NextSingle()), end = new(24, 0, 24 * random.NextSingle());
            NavMesh.CalculatePath(start, end, new NavMeshQueryFilter(-1), path);
            // The clamp keeps the middle corner at least 4 away in x from both start and end, so
            // nobody stands on those.
            Vector3 corner = Vector3.Clamp(path.Corners[path.Corners.Length / 2], new Vector3(4, 0, 0), new Vector3(20, 0, 24));
            NavMeshAgent walker = ground.AddAgent(start), first = ground.AddAgent(corner), second = ground.AddAgent(corner + 1.1f * new Vector3(MathF.Cos(seed), 0, MathF.Sin(seed)));
            (first.AvoidancePriority, second.AvoidancePriority, walker.Acceleration) = (30, 30 + 20 * (seed % 3), seed % 2 == 0 ? 8 : 40);
            int frame = 0;
            float seconds = Run(20, () =>
            {
                // Frame 0 sets the destination for all seeds. A quarter of them set it again every
                // 5 frames; for the others the next time would be after 50 s, far beyond the limit
                // below.
                if (frame++ % (seed % 4 == 0 ? 5 : 1000) == 0)
                    walker.Destination = end;
                return Vector3.Distance(walker.NextPosition, end) < 0.5f;
            });
            Assert.True(seconds < 16, $"seed {seed} took {seconds} s");
            // The ground is shared by all seeds, so these three must be gone before the next
            // walker sets out.
            walker.Enabled = first.Enabled = second.Enabled = false;
        }
    }
}
