using System.Numerics;

namespace Engine.Navigation;

/// <summary>The way along the rims of overlapping circles, to one side, from where a path runs into them to where it comes out.</summary>
internal sealed class Outline
{
    /// <summary>In radians: arcs are walked in straight pieces of this, which keep a little more than this share of the radius.</summary>
    private const float Piece = MathF.Tau / 24;
    internal const float Kept = 0.99f;

    /// <summary>In metres: paths run along walls, so an arc may meet one so far before its end.</summary>
    private const float OnWall = 0.02f;

    /// <summary>One that needs more counts as closed.</summary>
    private const int MostArcs = 16;

    private static readonly List<Circle> Touching = [];

    internal List<Station> Stations { get; } = [];

    /// <summary>A point of the path some metres beyond the last station.</summary>
    internal Vector2 Onward { get; private set; }

    /// <param name="Outwards">Away from its circle.</param>
    internal readonly record struct Station(Vector2 Place, Vector2 Outwards);

    /// <summary>Answers its length, which is endless when a wall closes it or the path does not come out.</summary>
    /// <param name="path">Its corners, from the rim of the circle on.</param>
    /// <param name="start">The ground under the first of them.</param>
    /// <param name="endsBetween">It also ends where the path leaves one circle only to run into an overlapping one.</param>
    internal float Trace(in Bystanders bystanders, Circle circle, int turn, List<Vector2> path, Spot start, in NavMeshQueryFilter filter, bool endsBetween)
    {
        Vector2 place = path[0];
        float length = 0;
        Stations.Clear();
        Stations.Add(new Station(place, default));
        for (int arcs = 0; arcs < MostArcs; arcs++)
        {
            bystanders.CollectTouching(circle, Touching);
            float angle = FindExit(circle, place, turn, path, endsBetween);
            Circle? next = null;
            foreach (Circle other in Touching)
            {
                if (circle.AngleInto(other, place, turn) is var until && until < angle)
                    (next, angle) = (other, until);
            }
            if (angle >= MathF.Tau || angle > 0 && !TryWalk(ref start, circle, turn * Flat.Angle(place - circle.Centre), angle, turn, filter))
                break;
            length += angle * circle.Radius;
            if (next is null)
                return length;
            (circle, place) = (next.Value, Stations[^1].Place);
        }
        return float.PositiveInfinity;
    }

    /// <summary>The angle to where the path leaves a circle; a whole turn when it does not.</summary>
    private float FindExit(Circle circle, Vector2 from, int turn, List<Vector2> path, bool endsBetween)
    {
        float nearest = MathF.Tau;
        for (int i = 1; i < path.Count; i++)
        {
            float length = Vector2.Distance(path[i - 1], path[i]);
            Vector2 heading = (path[i] - path[i - 1]) / length;
            if (!circle.TryCut(path[i - 1], heading, out _, out float exit) || exit <= 0 || exit > length)
                continue;
            Vector2 place = path[i - 1] + heading * exit;
            float angle = circle.AngleBetween(from, place, turn);
            if (angle < nearest && (endsBetween || !RunsIntoNeighbour(place, heading, length - exit)))
                (nearest, Onward) = (angle, place + heading * MathF.Min(length - exit, Crowd.Sight));
        }
        return nearest;
    }

    private static bool RunsIntoNeighbour(Vector2 place, Vector2 heading, float length)
    {
        foreach (Circle other in Touching)
        {
            if (other.TryCut(place, heading, out float entry, out float exit) && exit > 0 && entry < length)
                return true;
        }
        return false;
    }

    /// <summary>The pieces lie alike wherever an arc begins, or a wall that just touches it would close it now and then.</summary>
    /// <param name="from">The angle at which it begins, counted in the sense of the turn.</param>
    private bool TryWalk(ref Spot probe, Circle circle, float from, float angle, int turn, in NavMeshQueryFilter filter)
    {
        SurfaceWalk.Go(ref probe, circle.Centre + Flat.Direction(turn * from) * (circle.Radius * Kept), filter);
        for (int piece = (int)MathF.Floor(from / Piece) + 1; ; piece++)
        {
            bool isLast = piece * Piece >= from + angle;
            Vector2 outwards = Flat.Direction(turn * (isLast ? from + angle : piece * Piece)), place = circle.Centre + outwards * circle.Radius;
            Stations.Add(new Station(place, outwards));
            bool isFree = SurfaceWalk.Go(ref probe, place, filter) is null;
            if (isLast || !isFree)
                return isFree || isLast && Vector2.Distance(Flat.Of(probe.Position), place) < OnWall;
        }
    }
}
