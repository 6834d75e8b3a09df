using System.Numerics;

namespace Engine.Navigation;

/// <summary>Those who stand around a walker, each as a circle that the walker's middle keeps out of.</summary>
internal readonly ref struct Bystanders
{
    private static readonly List<int> Around = [];

    /// <summary>Picked once for each walker, who looks at them many times.</summary>
    private static readonly List<int> Standing = [];

    private readonly ReadOnlySpan<Walker> _walkers;
    private readonly int _index;
    private readonly NeighbourGrid _grid;

    /// <param name="near">Those within sight, and some more.</param>
    internal Bystanders(ReadOnlySpan<Walker> walkers, int index, NeighbourGrid grid, List<int> near)
    {
        _walkers = walkers;
        (_index, _grid) = (index, grid);
        Standing.Clear();
        foreach (int other in near)
        {
            if (Stands(other))
                Standing.Add(other);
        }
    }

    internal ref readonly Walker Walker => ref _walkers[_index];

    /// <summary>Otherwise only those count who are more important than the walker.</summary>
    internal bool WithEquals { get; init; }

    /// <summary>Metres by which every circle is wider.</summary>
    internal float Gap { get; init; }

    /// <summary>The circle that a straight way runs into first, or deeper into, and after how many metres.</summary>
    /// <param name="share">Of each radius: below 1 the way may graze.</param>
    internal bool TryFindFirst(Vector2 heading, float length, float share, out Circle first, out float free)
    {
        (first, free) = (default, length);
        foreach (int other in Standing)
        {
            if (!IsAvoided(other))
                continue;
            Circle circle = CircleAround(other);
            Circle core = circle with { Radius = share * MathF.Min(circle.Radius, Vector2.Distance(circle.Centre, Walker.Place)) };
            if (core.TryCut(Walker.Place, heading, out float entry, out float exit) && entry + exit > 0 && entry < free)
                (first, free) = (circle, entry);
        }
        return free < length;
    }

    /// <summary>A place lies within a share of some circle's radius.</summary>
    internal bool Cover(Vector2 place, float share)
    {
        foreach (int other in Standing)
        {
            if (IsAvoided(other) && CircleAround(other) is var circle && Vector2.Distance(circle.Centre, place) < share * circle.Radius)
                return true;
        }
        return false;
    }

    /// <summary>The other circles that overlap one.</summary>
    internal void CollectTouching(Circle circle, List<Circle> results)
    {
        results.Clear();
        _grid.Collect(circle.Centre, Around);
        foreach (int other in Around)
        {
            if (Stands(other) && IsAvoided(other) && CircleAround(other) is var next && next != circle && Vector2.Distance(next.Centre, circle.Centre) < next.Radius + circle.Radius)
                results.Add(next);
        }
    }

    /// <summary>Rivals do not count: they are walked up to. Nor does who is less important.</summary>
    private bool Stands(int index)
    {
        ref readonly Walker other = ref _walkers[index];
        return Walker.SeesStanding(other) && index != _index && other.Priority <= Walker.Priority && Walker.IsLevelWith(other) && !Walker.IsRival(other);
    }

    private bool IsAvoided(int index) => WithEquals || _walkers[index].Priority < Walker.Priority;

    private Circle CircleAround(int index) => new(_walkers[index].Place, Walker.Radius + _walkers[index].Radius + Gap);
}
