using System.Numerics;

namespace Engine.Navigation;

/// <summary>
/// An agent's way round those who stand in its path, on the shorter of the sides that no wall closes. It keeps to it until it
/// sees its path beyond them: who chose anew in every step would be led back by the path.
/// </summary>
internal sealed class Detour
{
    /// <summary>The path is not looked along for more.</summary>
    private const int MostCorners = 24;

    /// <summary>Head-on it keeps to the right, and on the side that it has taken: the other must be so many times shorter.</summary>
    private const float RightBias = 1.05f;
    private const float TakenBias = 2;

    /// <summary>Seconds until it looks for room again where there was none.</summary>
    private const float LookAgain = 0.2f;

    /// <summary>In metres: a station so near has been reached.</summary>
    private const float Reached = 0.005f;

    /// <summary>In this order, until one has room.</summary>
    private static readonly Attempt[] Attempts =
    [
        new(AvoidsEquals: true),
        new(), // equals can be pushed aside
        new(EndsBetween: true), // two circles may overlap within a wall
        new(EndsBetween: true, Gap: 0.25f), // the tip of a post may stick out of a circle
    ];

    private static readonly List<Vector2> Path = [];
    private static readonly List<Polygon> Passed = [];
    private static readonly Outline Right = new();
    private static readonly Outline Left = new();

    private readonly List<Outline.Station> _stations = new(32);
    private Vector2 _onward;

    /// <summary>The end of the path for which it was planned.</summary>
    private Vector3 _end;

    /// <summary>1 to the right, -1 to the left, 0 without a detour.</summary>
    private int _turn;
    private bool _avoidsEquals;
    private float _untilLook;

    private readonly record struct Attempt(bool AvoidsEquals = false, bool EndsBetween = false, float Gap = 0);

    private bool IsTaken => _turn != 0;

    internal void Drop() => _turn = 0;

    /// <summary>The point to walk towards. False when nobody stands in the way, or there is room on neither side.</summary>
    internal bool TrySteer(in Bystanders bystanders, Corridor corridor, Spot spot, in NavMeshQueryFilter filter, float seconds, out Vector2 aim)
    {
        if (IsTaken && Vector3.Distance(_end, corridor.End) < Crowd.Clearance)
        {
            Bystanders avoided = bystanders with { WithEquals = _avoidsEquals };
            if (SeesPath(avoided, spot, filter))
            {
                corridor.TakeShortCut(Passed);
                Drop();
                aim = _onward;
                return Vector2.Distance(aim, Flat.Of(spot.Position)) > Reached;
            }
            if (TryAim(avoided, spot, filter, out aim))
                return true;
        }

        aim = default;
        if ((_untilLook -= seconds) <= 0 && TryPlan(bystanders, corridor, spot, filter)
            && TryAim(bystanders with { WithEquals = _avoidsEquals }, spot, filter, out aim))
            return true;
        Drop();
        return false;
    }

    private bool TryPlan(in Bystanders bystanders, Corridor corridor, Spot spot, in NavMeshQueryFilter filter)
    {
        ref readonly Walker one = ref bystanders.Walker;
        Vector2 heading = Vector2.Normalize(Flat.Of(one.Corner.Position) - one.Place);
        float sight = IsTaken ? Crowd.Sight : MathF.Min(one.Desired.Length() * NavMesh.AvoidancePredictionTime + one.Radius, Crowd.Sight);
        bool isInTheWay = false;
        foreach (Attempt attempt in Attempts)
        {
            Bystanders avoided = bystanders with { WithEquals = attempt.AvoidsEquals };
            if (!avoided.TryFindFirst(heading, MathF.Min(one.Ahead, sight), 1, out Circle first, out float free))
                break;
            isInTheWay = true;
            ListPath(corridor, one.Place + heading * MathF.Max(free, 0), one.Corner);
            Spot start = spot;
            SurfaceWalk.Go(ref start, Path[0], filter);
            avoided = avoided with { Gap = attempt.Gap };
            first = first with { Radius = first.Radius + attempt.Gap };
            float right = Right.Trace(avoided, first, 1, Path, start, filter, attempt.EndsBetween);
            float left = Left.Trace(avoided, first, -1, Path, start, filter, attempt.EndsBetween);
            if (float.IsInfinity(MathF.Min(right, left)))
                continue;
            _turn = left * (_turn == 0 ? RightBias : _turn > 0 ? TakenBias : 1 / TakenBias) < right ? -1 : 1;
            Outline taken = _turn > 0 ? Right : Left;
            _stations.Clear();
            _stations.AddRange(taken.Stations);
            (_onward, _end, _avoidsEquals) = (taken.Onward, corridor.End, attempt.AvoidsEquals);
            return true;
        }
        _untilLook = isInTheWay ? LookAgain : 0;
        return false;
    }

    private static void ListPath(Corridor corridor, Vector2 start, PathCorner corner)
    {
        Path.Clear();
        Path.Add(start);
        Path.Add(Flat.Of(corner.Position));
        while (Path.Count <= MostCorners && !corridor.IsEnd(corner) && !corridor.IsLink(corner))
        {
            corner = corridor.After(corner, NavMeshAgent.Margin);
            Path.Add(Flat.Of(corner.Position));
        }
    }

    /// <summary>Who stands beyond the last station is the matter of the next detour.</summary>
    private bool SeesPath(in Bystanders bystanders, Spot spot, in NavMeshQueryFilter filter)
    {
        Vector2 place = Flat.Of(spot.Position);
        float left = Vector2.Distance(place, _stations[^1].Place);
        return !bystanders.TryFindFirst(Vector2.Normalize(_onward - place), left, Outline.Kept, out _, out _) && IsOpen(spot, _onward, filter);
    }

    /// <summary>The last station that can be walked straight to, with a gap where there is room. False when the way is taken behind it.</summary>
    private bool TryAim(in Bystanders bystanders, Spot spot, in NavMeshQueryFilter filter, out Vector2 aim)
    {
        for (int i = _stations.Count - 1; i >= 0; i--)
        {
            (aim, Vector2 outwards) = _stations[i];
            if (!IsFree(bystanders, spot, aim, filter))
                continue;
            float distance = Vector2.Distance(aim, Flat.Of(spot.Position));
            if (distance > 2 * Crowd.Clearance && IsFree(bystanders, spot, aim + outwards * Crowd.Clearance, filter))
                aim += outwards * Crowd.Clearance;
            return distance > Reached && (i + 1 == _stations.Count || !bystanders.Cover(_stations[i + 1].Place, Outline.Kept));
        }
        aim = default;
        return false;
    }

    private static bool IsFree(in Bystanders bystanders, Spot spot, Vector2 target, in NavMeshQueryFilter filter)
    {
        Vector2 way = target - Flat.Of(spot.Position);
        return !bystanders.TryFindFirst(Vector2.Normalize(way), way.Length(), Outline.Kept, out _, out _) && IsOpen(spot, target, filter);
    }

    /// <summary>No wall is in the straight way. Leaves its polygons in <see cref="Passed"/>.</summary>
    private static bool IsOpen(Spot spot, Vector2 target, in NavMeshQueryFilter filter)
    {
        Passed.Clear();
        Passed.Add(spot.Polygon!);
        return SurfaceWalk.Go(ref spot, target, filter, Passed) is null;
    }
}
