using System.Numerics;

namespace Engine.Navigation;

/// <summary>
/// Moves all agents once a frame. Each plans alone; then those on a course to meet turn aside, and those who overlap are
/// pushed apart, all from the same picture of the crowd, so that their order does not count.
/// </summary>
internal static class Crowd
{
    /// <summary>In seconds. A longer frame is walked in parts, or agents would jump through each other.</summary>
    private const float LongestStep = 0.03f;
    private const int MostSteps = 8;

    /// <summary>In metres: the gap that is kept in passing, and the widest at which another is looked at.</summary>
    internal const float Clearance = 0.1f;
    internal const float Sight = 3;

    /// <summary>The share of an overlap that is undone in a second, and the overlap that is let be.</summary>
    private const float Firmness = 60;
    private const float Slack = 0.01f;

    /// <summary>Those who do not run into each other, but were put on one spot, part by so many times their distance in a second.</summary>
    private const float Parting = 6;

    private static readonly List<NavMeshAgent> Agents = [];
    private static readonly Queue<NavMeshAgent> Searches = [];
    private static readonly NeighbourGrid Grid = new();
    private static readonly List<int> Near = [];
    private static Walker[] _walkers = [];

    internal static void Add(NavMeshAgent agent)
    {
        agent.Index = Agents.Count;
        Agents.Add(agent);
    }

    internal static void Remove(NavMeshAgent agent)
    {
        (Agents[agent.Index] = Agents[^1]).Index = agent.Index;
        Agents.RemoveAt(Agents.Count - 1);
    }

    internal static void QueueSearch(NavMeshAgent agent) => Searches.Enqueue(agent);

    internal static void Update()
    {
        NavWorld.FollowLinks();
        Agents.ForEach(static agent => agent.CatchUp());
        int iterations = 0;
        while (iterations < Math.Max(1, NavMesh.PathfindingIterationsPerFrame) && Searches.TryDequeue(out NavMeshAgent? agent))
            iterations += agent.PathPending ? agent.FindPath() : 0;

        int steps = Math.Min((int)MathF.Ceiling(Time.DeltaTime / LongestStep), MostSteps);
        for (int step = 0; step < steps && Agents.Count > 0; step++)
            Step(Time.DeltaTime / steps);
    }

    /// <summary>Whether another agent rests where one would like to stand.</summary>
    /// <param name="within">Metres from the place; without it, near enough to overlap.</param>
    internal static bool IsTaken(Vector3 place, int asker, float? within = null)
    {
        Grid.Collect(Flat.Of(place), Near);
        foreach (int index in Near)
        {
            ref readonly Walker other = ref _walkers[index];
            float distance = Vector3.Distance(other.Feet, place);
            if (index != asker && other.Rests && distance < (within ?? other.Radius + _walkers[asker].Radius - 2 * Slack))
                return _walkers[asker].LooksAt > 0;
        }
        return false;
    }

    private static void Step(float seconds)
    {
        if (_walkers.Length < Agents.Count)
            _walkers = new Walker[Agents.Count * 2];
        Span<Walker> walkers = _walkers.AsSpan(0, Agents.Count);
        float widest = 0;
        for (int i = 0; i < walkers.Length; i++)
        {
            walkers[i] = Agents[i].Plan(seconds);
            widest = MathF.Max(widest, walkers[i].Radius);
        }
        Grid.Fill(walkers, 2 * widest + Sight);
        for (int i = 0; i < walkers.Length; i++)
        {
            if (walkers[i].LooksAt > 0)
                Meet(walkers, i, seconds);
        }
        for (int i = 0; i < walkers.Length; i++)
            Agents[i].Walk(walkers[i], seconds);
    }

    private static void Meet(Span<Walker> walkers, int index, float seconds)
    {
        ref Walker one = ref walkers[index];
        Vector2 aside = default;
        float undoneAlone = 0, mostPush = 0;
        int looksLeft = one.Rests ? 0 : one.LooksAt;
        Grid.Collect(one.Place, Near);
        bool isOnDetour = one.Desired != default && Agents[index].TryGoRound(new Bystanders(walkers, index, Grid, Near), seconds, ref one.Desired);
        foreach (int near in Near)
        {
            ref readonly Walker other = ref walkers[near];
            Vector2 towards = other.Place - one.Place;
            float apart = one.Radius + other.Radius, square = towards.LengthSquared();
            if (near == index || square > (apart + Sight) * (apart + Sight) || !one.IsLevelWith(other))
                continue;
            float distance = MathF.Sqrt(square), share = one.ShareAgainst(other);
            float closing = ClosingSpeed(one, other, towards, isTouching: distance < apart - Slack) * seconds + one.Led + other.Led;
            mostPush = MathF.Max(mostPush, Parting * apart * seconds + 2 * closing);
            if (distance < apart - Slack)
            {
                Vector2 away = distance > 1e-4f ? -towards / distance : AnyDirection(index, near);
                float undone = share * MathF.Min(Firmness * seconds, 1);
                one.Push += away * ((apart - distance) * undone);
                undoneAlone += share == 1 ? undone : 0;
            }
            bool isRival = one.IsRival(other);
            if (isRival && share > 0)
                NoteRival(ref one, other, distance - apart);
            if (isRival && other.Rests)
                continue; // it would circle those who came first for ever
            if (isOnDetour && one.SeesStanding(other))
                continue;
            if (looksLeft > 0 && share > 0 && distance < one.Ahead + apart && TryDodge(one, other, towards, apart + Clearance, out Vector2 dodge))
            {
                aside += dodge * (2 * share);
                looksLeft--;
            }
        }
        one.Push = Flat.Limit(one.Push / MathF.Max(undoneAlone, 1), mostPush); // between several who do not yield it would be thrown to and fro
        if (aside != default)
            one.Desired = Flat.Limit(one.Desired + Flat.Limit(aside, 1.5f * one.Desired.Length()), one.Desired.Length());
    }

    /// <summary>Who runs into a crowd also moves those behind the first: one who comes nearer counts before he touches.</summary>
    private static float ClosingSpeed(in Walker one, in Walker other, Vector2 towards, bool isTouching)
    {
        Vector2 closing = one.Velocity - other.Velocity;
        return isTouching ? closing.Length() : MathF.Max(Vector2.Dot(closing, towards) / MathF.Max(towards.Length(), Slack), 0);
    }

    /// <summary>It takes a wider gap to set off again than to stop, or a crowd would never settle.</summary>
    private static void NoteRival(ref Walker one, in Walker other, float gap)
    {
        float left = Vector3.Distance(one.Feet, one.End);
        bool isAtEnd = left < one.Radius + other.Radius;
        one.TouchesRival |= gap < 2 * Clearance && (isAtEnd || other.Rests);
        one.IsHeldUp |= gap < 2 * Clearance + one.Radius && (isAtEnd || Vector3.Distance(other.Feet, one.End) < left);
    }

    /// <summary>The sideways velocity with which two would just miss each other. Who meet head-on both keep to the right.</summary>
    private static bool TryDodge(in Walker one, in Walker other, Vector2 towards, float room, out Vector2 dodge)
    {
        const float soonest = 0.25f;
        dodge = default;
        Vector2 closing = one.Desired - other.Velocity;
        float speed = closing.Length(), time = Vector2.Dot(towards, closing) / (speed * speed);
        if (!(time > 0 && time < NavMesh.AvoidancePredictionTime) || other.Rests && time * speed > one.Ahead)
            return false;
        Vector2 left = Flat.Left(closing / speed);
        float miss = Vector2.Dot(towards, left);
        if (MathF.Abs(miss) >= room || one.SeesStanding(other) && MathF.Abs(miss) < room - Clearance)
            return false; // one who stands squarely in the way has no room beside him, or there would be a detour
        dodge = left * ((miss > -0.1f * room ? miss - room : miss + room) / MathF.Max(time, soonest));
        return true;
    }

    /// <summary>For two on the very same spot: opposite directions, and others for each pair.</summary>
    private static Vector2 AnyDirection(int one, int other) => Flat.Direction(one + other) * MathF.Sign(one - other);
}
