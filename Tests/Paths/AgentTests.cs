/*
 * Checks how navigation agents travel, avoid one another, rest and recover on grounds made from
 * rectangles, cells or triangles. A test places agents, gives them destinations and lets Run pass
 * frames, either for some seconds or until a condition holds. An agent counts as done when
 * PathPending and HasPath are both false, since a search may still be waiting while there is no
 * path. Several tests repeat at different frame rates, so that the results cannot lean on one of
 * them.
 */
using System.Numerics;
using Engine;
using Engine.Navigation;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;
using static Tests.Paths.Clock;

namespace Tests.Paths;

public sealed class AgentTests : ScriptTest
{
    /// <summary>
    /// Two strips of 10 by 2 with a gap from X = 10 to 14, which takes a link to cross. The number
    /// beside a rectangle is its area type.
    /// </summary>
    private static readonly (Rect, int)[] Islands = [(new(0, 0, 10, 2), 0), (new(14, 0, 10, 2), 0)];

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void It_takes_as_long_as_speed_and_acceleration_say_and_stops_at_its_distance(int framesPerSecond)
    {
        using var ground = new Ground((new(0, 0, 30, 2), 0));
        NavMeshAgent agent = ground.AddAgent(new Vector3(1, 0, 1));
        (agent.Speed, agent.Acceleration, agent.StoppingDistance, agent.BaseOffset) = (4, 2, 3, 0.5f);
        agent.Destination = new Vector3(24, 0, 1);
        Assert.True(agent.PathPending);
        float seconds = Run(framesPerSecond, () => !agent.PathPending && !agent.HasPath);
        // Stopping 3 short of 24 leaves 20 to go. That takes 20 / 4 = 5 s at full speed; each of
        // the two ramps lasts 2 s at half the speed on average and so costs 1 s more, 7 s in all.
        Assert.Equal(20f / 4 + 4f / 2, seconds, 0.25f);
        Run(framesPerSecond, 1);
        Assert.True(Vector3.Distance(new Vector3(21, 0.5f, 1), agent.Transform.Position) < 0.05f, $"{agent.Transform.Position}");
        Assert.Equal(1, Vector3.Transform(Vector3.UnitZ, agent.Transform.Rotation).X, 1e-3f);
    }

    /// <summary>Each reaches its full speed within a step, and passes others on its way.</summary>
    [Theory]
    [InlineData(20, 3.5f, 500, 0)]
    [InlineData(60, 3.5f, 10_000, 0.3f)]
    [InlineData(200, 30, 100_000, 0)]
    public void Who_start_and_stop_at_once_arrive(int framesPerSecond, float speed, float acceleration, float stoppingDistance)
    {
        using var ground = new Ground((new(0, 0, 20, 40), 0));
        NavMeshAgent[] agents = [.. Enumerable.Range(0, 18).Select(i => ground.AddAgent(new Vector3(i % 2 == 0 ? 2 : 18, 0, 2 + 2 * i)))];
        foreach (NavMeshAgent agent in agents)
        {
            (agent.Speed, agent.Acceleration, agent.StoppingDistance) = (speed, acceleration, stoppingDistance);
            // Mirrored at the middle, so each goes to where its counterpart started, 3 cm aside:
            // number 0 from (2, 2) to (18, 36.03), number 17 from (18, 36) to (2, 2.03).
            agent.Destination = new Vector3(20 - agent.NextPosition.X, 0, 38.03f - agent.NextPosition.Z);
        }
        Assert.InRange(Run(framesPerSecond, () => agents.All(agent => !agent.PathPending && !agent.HasPath)), 0, 100 / speed);
        Assert.All(agents, agent => Assert.Equal(stoppingDistance, Vector3.Distance(agent.NextPosition, agent.Destination), 0.03f));
    }

    [Theory]
    [InlineData(20)]
    [InlineData(200)]
    public void It_finds_through_a_maze_without_leaving_the_ground(int framesPerSecond)
    {
        var random = new Random(framesPerSecond);
        bool[,] open = Ground.RandomCells(random, 16, holes: 0.3);
        using Ground ground = Ground.OfCells(open);
        NavMeshAgent[] agents = [.. Enumerable.Range(0, 60).Select(_ => ground.AddAgent(Ground.RandomPoint(random, open)))];
        foreach (NavMeshAgent agent in agents)
            (agent.ObstacleAvoidanceType, agent.Destination) = (ObstacleAvoidanceType.None, Ground.RandomPoint(random, open));
        Run(framesPerSecond, () => agents.All(agent =>
        {
            // The condition is asked while the agents move, so one that strays from the ground by
            // more than 1 mm fails on its way and not just at the end. Avoidance is off, which
            // leaves the following of paths alone to be tested.
            Assert.True(NavMesh.SamplePosition(agent.Transform.Position, out _, 1e-3f, new NavMeshQueryFilter(-1)));
            return !agent.PathPending && !agent.HasPath;
        }));
        // Holes may cut off a random end. The path is then partial, and the agent has to stand
        // where that path ends.
        Assert.All(agents, agent => Assert.True(Vector3.Distance(agent.Transform.Position, agent.PathStatus == NavMeshPathStatus.Complete ? agent.Destination : agent.PathEndPosition) < 0.1f));
    }

    [Theory]
    [InlineData(20, false)]
    [InlineData(60, false)]
    [InlineData(200, false)]
    [InlineData(20, true)]
    [InlineData(200, true)]
    public void Two_groups_pass_in_a_corridor_and_come_to_rest_each_at_a_place_of_its_own(int framesPerSecond, bool oneEndForAll)
    {
        for (int seed = 0; seed < 3; seed++)
        {
            var random = new Random(seed);
            using var ground = new Ground(Enumerable.Range(0, 15).SelectMany(x => Enumerable.Range(0, 2).Select(z => (new Rect(x * 2.5f, z * 2.5f, 2.5f, 2.5f), 0))));
            // Each group stands in five columns of four, 1.3 apart, the second counted from the
            // far end: number 5 is at (2.3, 1.85), number 25 at (35.2, 1.85).
            Vector3 Place(int i) => new(i < 20 ? 1 + i / 4 * 1.3f : 36.5f - (i - 20) / 4 * 1.3f, 0, 0.55f + i % 4 * 1.3f);
            NavMeshAgent[] agents = [.. Enumerable.Range(0, 40).Select(i => ground.AddAgent(Place(i) + new Vector3(random.NextSingle(), 0, random.NextSingle()) * 0.2f))];
            for (int i = 0; i < 40; i++)
                agents[i].Destination = oneEndForAll ? new Vector3(i < 20 ? 33 : 4, 0, 2.5f) : Place((i + 20) % 40);

            Run(framesPerSecond, () => agents.All(agent => !agent.PathPending && !agent.HasPath));
            Run(framesPerSecond, 3);
            Vector3[] places = [.. agents.Select(agent => agent.Transform.Position)];
            Run(framesPerSecond, 1);
            // Compared exactly: after three seconds to settle, not even a slow creep is allowed.
            Assert.Equal(places, agents.Select(agent => agent.Transform.Position));
            Assert.All(agents, agent => Assert.InRange(Vector3.Distance(agent.Transform.Position, agent.Destination), 0, oneEndForAll ? 4.5f : 0.25f));
            // An agent is left out by its index and not by its place, so two on the same spot
            // would still show up as distance 0.
            Assert.InRange(places.Index().Min(a => places.Where((_, i) => i != a.Index).Min(b => Vector3.Distance(a.Item, b))), 0.95f, 9);
        }
    }

    [Fact]
    public void The_less_important_one_gives_way()
    {
        using var ground = new Ground((new(0, 0, 20, 6), 0));
        // They meet head on along Z = 3. Priority 0 ranks above larger numbers, so the king has to
        // keep its line to 1 mm while the other does the dodging.
        NavMeshAgent king = ground.AddAgent(new Vector3(1, 0, 3)), page = ground.AddAgent(new Vector3(19, 0, 3));
        (king.AvoidancePriority, king.Destination, page.Destination) = (0, new Vector3(19, 0, 3), new Vector3(1, 0, 3));
        Run(60, () =>
        {
            Assert.Equal(3, king.Transform.Position.Z, 1e-3f);
            Assert.InRange(Vector3.Distance(king.Transform.Position, page.Transform.Position), 0.95f, 20);
            return king.Transform.Position.X > 18.9f && page.Transform.Position.X < 1.1f;
        });
    }

    /// <summary>Without a leader the end only trembles, as a place that a script works out may.</summary>
    [Theory]
    [InlineData(20, 1, false, true)]
    [InlineData(200, 50, false, true)]
    [InlineData(60, 60, false, false)]
    [InlineData(60, 15, true, true)]
    public void Who_are_sent_to_one_end_again_and_again_come_to_rest_and_close_up_when_others_leave(int framesPerSecond, int everyFrames, bool hasLeader, bool brakes)
    {
        using var ground = new Ground((new(0, 0, 30, 30), 0));
        var end = new Vector3(15, 0, 15);
        NavMeshAgent? leader = hasLeader ? ground.AddAgent(end) : null;
        List<NavMeshAgent> agents = [.. Enumerable.Range(0, 8).Select(i => ground.AddAgent(new Vector3(1 + 2 * i, 0, 1)))];
        agents.ForEach(agent => agent.AutoBraking = brakes);
        Follow(15);
        Vector3[] places = [.. agents.Select(agent => agent.NextPosition)];
        Follow(2);
        Assert.All(agents.Zip(places), pair => Assert.InRange(Vector3.Distance(pair.First.NextPosition, pair.Second), 0, 0.05f));

        NavMeshAgent last = agents.MaxBy(agent => Vector3.Distance(agent.NextPosition, agent.Destination))!;
        // Without the others there is room, so the farthest one has to move up. The leader is not
        // in this list and still stands on the end, which is why 1.7 is allowed with it.
        agents.ForEach(agent => agent.Enabled = agent == last);
        Follow(5);
        Assert.InRange(Vector3.Distance(last.NextPosition, last.Destination), 0, hasLeader ? 1.7f : brakes ? 0.05f : 1);

        void Follow(int seconds)
        {
            for (int frame = 0; frame < seconds * framesPerSecond; frame++)
            {
                // The count starts anew with each call, so its first frame gives a destination. An
                // interval of 50 at 200 frames a second means four orders a second; without a
                // leader they shift the end by up to 1 cm.
                if (frame % everyFrames == 0)
                    agents.ForEach(agent => agent.Destination = hasLeader ? leader!.NextPosition : end + new Vector3(0.01f * MathF.Sin(frame), 0, 0));
                MainLoop.RunFrame(1f / framesPerSecond);
            }
        }
    }

    [Fact]
    public void Who_was_kept_from_his_end_and_is_stopped_has_the_path_to_a_new_one()
    {
        using var ground = new Ground((new(0, 0, 10, 4), 0));
        NavMeshAgent first = ground.AddAgent(new Vector3(8, 0, 2)), agent = ground.AddAgent(new Vector3(2, 0, 2));
        (first.AvoidancePriority, agent.Destination) = (0, first.NextPosition);
        // The first agent stands on the destination and has priority 0, so the path has to end
        // although the place itself cannot be taken.
        Run(20, () => !agent.PathPending && !agent.HasPath);
        (agent.IsStopped, agent.Destination) = (true, new Vector3(7, 0, 3.5f));
        Run(20, 0.1f);
        // Being stopped holds back the movement but not the search.
        Assert.True(agent.HasPath);
    }

    [Fact]
    public void Who_rests_between_two_more_important_ones_is_not_thrown_to_and_fro()
    {
        using var ground = new Ground((new(0, 0, 10, 2), 0));
        // One assignment gives both neighbours priority 0. They are 1.4 apart, so an agent that
        // keeps about 1 from others finds no room between them; pressed from both sides, it must
        // still come to rest.
        ground.AddAgent(new Vector3(4.3f, 0, 1)).AvoidancePriority = ground.AddAgent(new Vector3(5.7f, 0, 1)).AvoidancePriority = 0;
        NavMeshAgent agent = ground.AddAgent(new Vector3(5.1f, 0, 1));
        Run(30, 1);
        Assert.InRange(agent.Velocity.Length(), 0, 0.01f);
    }

    [Theory]
    [InlineData(20, 2, 50)]
    [InlineData(60, 12, 30)]
    [InlineData(200, 5, 50)]
    public void Who_are_put_on_one_spot_part_and_are_not_thrown_apart(int framesPerSecond, int count, int firstPriority)
    {
        using var ground = new Ground((new(0, 0, 20, 20), 0));
        // They share exactly the same point, so the difference of two places is zero and gives no
        // direction in which to part.
        NavMeshAgent[] agents = [.. Enumerable.Range(0, count).Select(_ => ground.AddAgent(new Vector3(10, 0, 10)))];
        agents[0].AvoidancePriority = firstPriority;
        for (int frame = 0; frame < framesPerSecond; frame++)
        {
            MainLoop.RunFrame(1f / framesPerSecond);
            Assert.All(agents, agent => Assert.InRange(agent.Velocity.Length(), 0, 6.1f));
        }
        // The 9 stands in for the distance of an agent to itself, which would otherwise be the
        // smallest.
        Assert.All(agents, agent => Assert.InRange(agents.Min(other => other == agent ? 9 : Vector3.Distance(agent.NextPosition, other.NextPosition)), 0.98f, 9));
    }

    [Theory]
    [InlineData("warped")]
    [InlineData("moved")]
    [InlineData("placed")]
    public void Others_make_way_for_one_whom_a_script_leads(string how)
    {
        using var ground = new Ground((new(0, 0, 20, 20), 0));
        NavMeshAgent leader = ground.AddAgent(new Vector3(4, 0, 10)), other = ground.AddAgent(new Vector3(10, 0, 10.1f));
        leader.AvoidancePriority = 10;
        for (int frame = 0; frame < 90; frame++)
        {
            // At 8 a second, 1.5 s take the leader from X = 4 to 16, past the other at 10, which
            // stands 0.1 beside the line. The leader has no destination, so only its displacement
            // can tell the other to make way.
            Vector3 step = Vector3.UnitX * 8 / 60;
            if (how == "warped")
                leader.Warp(leader.NextPosition + step);
            else if (how == "moved")
                leader.Move(step);
            else
                leader.Transform.Position += step;
            MainLoop.RunFrame(1f / 60);
            Assert.InRange(Vector3.Distance(leader.NextPosition, other.NextPosition), 0.95f, 9);
        }
    }

    [Theory]
    [InlineData(60, 25)]
    [InlineData(200, 10)]
    public void Who_runs_through_a_crowd_pushes_it_aside_and_throws_nobody(int framesPerSecond, float fastest)
    {
        using var ground = new Ground((new(0, 0, 24, 24), 0));
        NavMeshAgent runner = ground.AddAgent(new Vector3(2, 0, 12));
        // Six columns by five rows, 1.05 apart, without the corner of number 0. The third row lies
        // at Z = 9.9 + 2 · 1.05 = 12, right on the line of the runner.
        NavMeshAgent[] crowd = [.. Enumerable.Range(1, 29).Select(i => ground.AddAgent(new Vector3(8.85f + i % 6 * 1.05f, 0, 9.9f + i / 6 * 1.05f)))];
        (runner.AvoidancePriority, runner.Speed, runner.Acceleration, runner.Destination) = (10, 8, 50, new Vector3(22, 0, 12));
        float seen = 0;
        Run(framesPerSecond, () =>
        {
            // Takes the former peak into the new one, so the value covers the whole run. The lower
            // bound of 1 below proves that the crowd was pushed at all.
            seen = crowd.Max(agent => MathF.Max(seen, agent.Velocity.Length()));
            return !runner.PathPending && !runner.HasPath;
        });
        Assert.InRange(seen, 1, fastest);
    }

    [Theory]
    [InlineData(true, true, true)]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    public void It_searches_on_where_the_nodes_ran_out_but_not_for_ever(bool hasGap, bool repaths, bool arrives)
    {
        var open = new bool[100, 100];
        // A wall one cell thick at X = 50 divides the field; with a gap it is open from Z = 80 on,
        // so the way from Z = 2 to 20 needs a long detour.
        for (int i = 0; i < open.Length; i++)
            open[i % 100, i / 100] = i % 100 != 50 || hasGap && i / 100 >= 80;
        using Ground ground = Ground.OfCells(open);
        NavMeshAgent agent = ground.AddAgent(new Vector3(2, 0, 2));
        (agent.Speed, agent.Acceleration, agent.AutoRepath, agent.Destination) = (10, 100, repaths, new Vector3(98, 0, 20));
        Run(20, 0.1f);
        // The first search yields only a part of the way. With AutoRepath the agent has to search
        // on from there; without it, or without a gap, the run still has to come to an end.
        Assert.Equal(NavMeshPathStatus.Partial, agent.PathStatus);
        Run(20, () => !agent.PathPending && !agent.HasPath);
        Assert.Equal(arrives, Vector3.Distance(agent.NextPosition, agent.Destination) < 0.1f);
    }

    [Theory]
    [InlineData(4, 0, 0)]
    [InlineData(4, 4, 0)]
    [InlineData(4, 3, 3)]
    [InlineData(4, 7, 3)]
    [InlineData(3, 3, 0)] // fits both ways: where its object stands, it stays
    [InlineData(-4, 0, 0)]
    public void It_is_warped_to_the_storey_that_a_place_for_its_object_or_its_feet_means(float offset, float height, float storey)
    {
        using Ground ground = Ground.OfTriangles([.. Ground.Slab(new(0, 0, 10, 4), 0), .. Ground.Slab(new(0, 0, 10, 4), 3)]);
        NavMeshAgent agent = ground.AddAgent(new Vector3(1, 0, 1));
        agent.BaseOffset = offset;
        // The height may mean the object, with the ground the offset below it, or the feet. With
        // offset 4, height 7 fits the storey at 3 as an object and height 3 fits it as feet. With
        // offset 3, height 3 fits both, an object over 0 and feet on 3; the storey where the agent
        // already stands wins.
        Assert.True(agent.Warp(new Vector3(5, height, 2)));
        Run(60, 0.1f);
        Assert.Equal(new Vector3(5, storey + offset, 2), agent.Transform.Position);
    }

    [Fact]
    public void It_goes_on_over_a_link_once_there_is_one_and_it_may()
    {
        using var ground = new Ground(Islands);
        NavMeshAgent agent = ground.AddAgent(new Vector3(1, 0, 1));
        (agent.AutoTraverseOffMeshLink, agent.Destination) = (false, new Vector3(20, 0, 1));
        Run(60, 5);
        Assert.Equal((NavMeshPathStatus.Partial, 10), (agent.PathStatus, MathF.Round(agent.Transform.Position.X)));

        ground.AddLink(new Vector3(9, 0, 1.5f), new Vector3(15, 0, 1));
        Run(60, 3);
        // The new link is found without a new destination, but with automatic crossing off the
        // agent waits at the near end.
        Assert.True(agent.IsOnOffMeshLink && agent.Transform.Position.X < 10);
        agent.AutoTraverseOffMeshLink = true;
        Run(60, () => !agent.HasPath);
        Assert.Equal((NavMeshPathStatus.Complete, 20), (agent.PathStatus, MathF.Round(agent.Transform.Position.X)));
    }

    [Fact]
    public void It_outlives_its_ground_a_stale_path_and_places_that_are_none()
    {
        using var ground = new Ground(Islands);
        OffMeshLink link = ground.AddLink(new Vector3(9, 0, 1), new Vector3(15, 0, 1));
        NavMeshAgent agent = ground.AddAgent(new Vector3(1, 0, 1));
        (agent.AutoRepath, agent.Destination) = (false, new Vector3(20, 0, 1));
        Run(60, 0.5f);
        // With AutoRepath off, the loss of the link leaves the agent with a path that is marked as
        // stale and partial; it is not searched anew.
        link.Enabled = false;
        Run(60, 0.1f);
        Assert.Equal((true, NavMeshPathStatus.Partial), (agent.IsPathStale, agent.PathStatus));

        Assert.False(agent.SetDestination(new Vector3(float.NaN)) || agent.Warp(new Vector3(float.NaN)));
        Assert.Throws<ArgumentOutOfRangeException>(() => agent.Speed = float.NaN);
        ground.Surface.Enabled = false;
        Run(60, 0.1f);
        Assert.False(agent.IsOnNavMesh || agent.HasPath);
        // The agent has to get back onto the ground by itself, without a warp.
        ground.Surface.Enabled = true;
        Run(60, 0.1f);
        Assert.True(agent.IsOnNavMesh);
    }

    [Fact]
    public void The_script_hands_a_path_from_one_agent_to_another_and_moves_it_itself()
    {
        // An L of a strip, a corner tile and an arm along Z. The path has a single turn, at the
        // inner corner (8, 2).
        using var ground = new Ground((new(0, 0, 8, 2), 0), (new(8, 0, 2, 2), 0), (new(8, 2, 2, 8), 0));
        NavMeshAgent scout = ground.AddAgent(new Vector3(1, 0, 1)), follower = ground.AddAgent(new Vector3(3, 0, 1));
        int first = HandleOf(scout), second = HandleOf(follower);
        Call.To(MethodSigCS.NavMeshAgent_SetIsStopped).With(first).With(true).Send();
        Assert.True(Call.To(MethodSigCS.NavMeshAgent_SetDestinationWithResult).With(first).With(new Vector3(9, 0, 9)).Send().Read<bool>());
        Run(60, 0.1f);
        // The scout is stopped, so it still stands at (1, 1): √(7² + 1²) to the corner and √(1² +
        // 7²) on to (9, 9), √50 each.
        Assert.Equal(2 * MathF.Sqrt(50), Call.To(MethodSigCS.NavMeshAgent_GetRemainingDistance).With(first).Send().Read<float>(), 1e-3f);

        int path = HandleOf(Call.To(MethodSigCS.NavMeshAgent_GetPath).With(first).Send().Read<LongPtr>());
        // From here the agent moves while its object stays: at the end its own Z is about 9, but
        // the X of the object is still 3.
        Call.To(MethodSigCS.NavMeshAgent_SetUpdatePosition).With(second).With(false).Send();
        Assert.True(Call.To(MethodSigCS.NavMeshAgent_SetPathWithResult).With(second).With(path).Send().Read<bool>());
        Call.To(MethodSigCS.NavMeshAgent_Move).With(second).With(new Vector3(1, 0, -5)).Send();
        // From (3, 1) the move would lead to Z = -4; the edge of the ground holds the agent at 0.
        Assert.Equal(new Vector3(4, 0, 0), Call.To(MethodSigCS.NavMeshAgent_GetNextPosition).With(second).Send().Read<Vector3>());
        Assert.Equal(new Vector3(8, 0, 2), Call.To(MethodSigCS.NavMeshAgent_GetSteeringTarget).With(second).Send().Read<Vector3>());
        Run(60, () => !follower.HasPath);
        Assert.Equal((9, 3), (MathF.Round(follower.NextPosition.Z), follower.Transform.Position.X));

        EngineObject.DestroyImmediate(scout);
        // Calls on a destroyed agent answer with fixed values and report nothing; the single error
        // at the end belongs to the null path.
        Assert.True(Call.To(MethodSigCS.NavMeshAgent_GetIsStopped).With(first).Send().Read<bool>());
        Assert.Equal(NavMeshPathStatus.Invalid, Call.To(MethodSigCS.NavMeshAgent_GetPathStatus).With(first).Send().Read<NavMeshPathStatus>());
        Call.To(MethodSigCS.NavMeshAgent_SetPath).With(second).With(0).Send();
        Assert.Contains("NullReference", Assert.Single(TakeErrors()));
    }

    [Fact]
    public void It_can_be_sent_off_as_soon_as_there_is_ground_and_goes_on_when_that_is_made_anew()
    {
        using var ground = new Ground(Islands);
        ground.Surface.Enabled = false;
        NavMeshAgent agent = ground.AddAgent(new Vector3(1, 0, 1)); // as when it stands before its ground in a scene
        ground.Surface.Enabled = true;
        // No frame has run since the ground came back, so the agent has to find it by the time of
        // this call.
        Assert.True(agent.SetDestination(new Vector3(9, 0, 1)));
        ground.Surface.Enabled = false;
        // The ground goes and returns between two frames, and the destination has to outlast that.
        ground.Surface.Enabled = true;
        Run(60, () => agent.Transform.Position.X > 8.9f);
    }

    [Fact]
    public void It_leaves_the_ground_of_its_former_type()
    {
        using var ground = new Ground(Islands);
        NavMeshAgent agent = ground.AddAgent(new Vector3(1, 0, 1));
        agent.AgentTypeId = 7;
        // The type takes effect at once, with no frame in between.
        Assert.False(agent.IsOnNavMesh);
        agent.AgentTypeId = 0;
        Assert.True(agent.IsOnNavMesh);
    }

    [Fact]
    public void It_arrives_over_a_link_although_its_object_is_nudged_in_every_frame()
    {
        using var ground = new Ground(Islands);
        ground.AddLink(new Vector3(9, 0, 1), new Vector3(15, 0, 1));
        NavMeshAgent agent = ground.AddAgent(new Vector3(1, 0, 1));
        agent.Destination = new Vector3(20, 0, 1);
        // The assignment yields the moved place, so one expression both nudges and tests. A way of
        // 18.9 in 5 to 6.5 s means 2.9 to 3.8 a second: the nudges must neither stall the agent
        // nor send it back.
        float seconds = Run(60, () => (agent.Transform.Position += new Vector3(0, 0.002f, 0.001f)).X > 19.9f);
        Assert.InRange(seconds, 5, 6.5f);
    }

    [Fact]
    public void A_path_over_a_link_outlasts_ground_that_is_added_elsewhere()
    {
        using var ground = new Ground(Islands);
        ground.AddLink(new Vector3(9, 0, 1), new Vector3(15, 0, 1));
        NavMeshAgent agent = ground.AddAgent(new Vector3(1, 0, 1));
        (agent.AutoRepath, agent.Destination) = (false, new Vector3(20, 0, 1));
        Run(60, 0.1f);
        // AutoRepath is off, so a path that this made stale would not be replaced, and the agent
        // would not get across.
        using var elsewhere = new Ground((new(50, 0, 2, 2), 0));
        Run(60, () => !agent.HasPath);
        Assert.Equal(20, agent.Transform.Position.X, 0.1f);
    }

    [Fact]
    public void Out_of_dear_ground_it_takes_no_short_cut_through_it()
    {
        using var ground = new Ground(Enumerable.Range(0, 20).Select(i => (new Rect(i / 2 * 2, i % 2 * 2, 2, 2), i % 2 == 0 ? 9 : 0)));
        NavMeshAgent agent = ground.AddAgent(new Vector3(0.2f, 0, 1.5f));
        // Costs are shared by all grounds, so the finally block has to set this one back for other
        // tests.
        NavMesh.SetAreaCost(9, 50);
        try
        {
            agent.Destination = new Vector3(19, 0, 0.5f);
            Run(60, () => agent.Transform.Position.X > 8);
            // Start and end both lie in the dear row, Z = 0 to 2. The path has to leave it quickly
            // and run along the border at Z = 2; a long slanted cut would still be below that at X
            // = 8.
            Assert.InRange(agent.Transform.Position.Z, 1.99f, 4);
        }
        finally
        {
            NavMesh.SetAreaCost(9, 1);
        }
    }

    [Fact]
    public void Who_start_below_their_end_go_up_the_ramp_to_it()
    {
        using Ground ground = Ground.OfTriangles(
        [
            .. Ground.Slab(new(0, 4, 10, 4), 0), .. Ground.Slab(new(0, 0, 10, 4), 0), .. Ground.Slab(new(10, 0, 6, 4), 0, rise: 3),
            .. Ground.Slab(new(16, 0, 4, 4), 3), .. Ground.Slab(new(16, 4, 4, 4), 3), .. Ground.Slab(new(0, 4, 16, 4), 3),
        ]);
        ground.AddAgent(new Vector3(5, 0, 6)); // rests right below the end
        // The upper floor lies 3 above this place. Seen from above, the end is only 1.1 away, so
        // height has to count, both for the arrival and towards the agent that rests below. The
        // real way leads over the ramp from X = 10 to 16 and back.
        NavMeshAgent agent = ground.AddAgent(new Vector3(4, 0, 6.5f));
        (agent.Speed, agent.Destination) = (1, new Vector3(5, 3, 6));
        Run(20, () => !agent.PathPending && !agent.HasPath);
        Assert.InRange(Vector3.Distance(new Vector3(5, 3, 6), agent.Transform.Position), 0, 0.1f);
    }
}
