using System.Numerics;

namespace Engine.Navigation;

/// <summary>Those who stand around a walker, each as a circle that the walker's middle keeps out of.</summary>
/// <param name="near">Those within sight, and some more.</param>
internal readonly ref struct Bystanders(ReadOnlySpan<Walker> walkers, int index, NeighbourGrid grid, List<int> near)
{
    private static readonly List<int> Around = [];

    private readonly ReadOnlySpan<Walker> _walkers = walkers;

    internal ref readonly Walker Walker => ref _walkers[index];

    /// <summary>Otherwise only those count who are more important than the walker.</summary>
    internal bool WithEquals { get; init; }

    /// <summary>Metres by which every circle is wider.</summary>
    internal float Gap { get; init; }

    /// <summary>The circle that a straight way runs into first, or deeper into, and after how many metres.</summary>
    /// <param name="share">Of each radius: below 1 the way may graze.</param>
    internal bool TryFindFirst(Vector2 heading, float length, float share, out Circle first, out float free)
    {
        (first, free) = (default, length);
        foreach (int other in near)
        {
            if (!TryGetCircle(other, out Circle circle))
                continue;
            Circle core = circle with { Radius = share * MathF.Min(circle.Radius, Vector2.Distance(circle.Centre, Walker.Place)) };
            if (core.TryCut(Walker.Place, heading, out float entry, out float exit) && entry + exit > 0 && entry < free)
                (first, free) = (circle, entry);
        }
        return free < length;
    }

    /// <summary>A place lies within a share of some circle's radius.</summary>
    internal bool Cover(Vector2 place, float share)
    {
        foreach (int other in near)
        {
            if (TryGetCircle(other, out Circle circle) && Vector2.Distance(circle.Centre, place) < share * circle.Radius)
                return true;
        }
        return false;
    }

    /// <summary>The other circles that overlap one.</summary>
    internal void CollectTouching(Circle circle, List<Circle> results)
    {
        results.Clear();
        grid.Collect(circle.Centre, Around);
        foreach (int other in Around)
        {
            if (TryGetCircle(other, out Circle next) && next != circle && Vector2.Distance(next.Centre, circle.Centre) < next.Radius + circle.Radius)
                results.Add(next);
        }
    }

    /// <summary>Rivals do not count: they are walked up to.</summary>
    private bool TryGetCircle(int otherIndex, out Circle circle)
    {
        ref readonly Walker other = ref _walkers[otherIndex];
        circle = new Circle(other.Place, Walker.Radius + other.Radius + Gap);
        return Walker.SeesStanding(other) && otherIndex != index && (other.Priority < Walker.Priority || WithEquals && other.Priority == Walker.Priority)
            && Walker.IsLevelWith(other) && !Walker.IsRival(other);
    }
}
