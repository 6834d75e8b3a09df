using System.Numerics;

namespace Engine.Navigation;

/// <summary>The settings of navigation, and questions to all its ground at once.</summary>
public static class NavMesh
{
    public const int AreaCount = 32;
    public const int AllAreas = -1;
    public const int JumpArea = 2;
    internal const float HighestCost = 1e9f;

    /// <summary>How far from the ground the ends of rays and paths may lie.</summary>
    private static readonly Vector3 Reach = new(2, 4, 2);
    private static readonly string?[] AreaNames = ["Walkable", null, "Jump", .. new string?[AreaCount - 3]];

    /// <summary>The seconds for which agents look ahead to avoid each other.</summary>
    public static float AvoidancePredictionTime { get; set => field = CheckMeasure(value); } = 2;

    /// <summary>Once the agents' searches have visited so many polygons in a frame, the others wait; one always goes on.</summary>
    public static int PathfindingIterationsPerFrame { get; set; } = 1000;

    internal static float[] AreaCosts { get; } = [.. Enumerable.Repeat(1f, AreaCount)];

    public static float GetAreaCost(int area) => AreaCosts[CheckArea(area)];

    /// <summary>For each metre; 0 is allowed.</summary>
    public static void SetAreaCost(int area, float cost)
    {
        AreaCosts[CheckArea(area)] = CheckMeasure(cost);
        NavWorld.NoteChange();
    }

    /// <summary>-1 for a name that no area has.</summary>
    public static int GetAreaFromName(string name) => Array.IndexOf(AreaNames, name);

    public static void NameArea(int area, string name) => AreaNames[CheckArea(area)] = name.Length > 0 ? name : null;

    /// <summary>True when a wall is in the straight way over the ground, or there is no ground at the source.</summary>
    public static bool Raycast(Vector3 source, Vector3 target, out NavMeshHit hit, in NavMeshQueryFilter filter)
    {
        Spot spot = NavWorld.Map(source, Reach, filter);
        if (spot.Polygon is null || !Flat.IsInReach(target))
        {
            hit = new NavMeshHit { Position = source, Hit = 1 };
            return true;
        }

        // A corner belongs to several polygons: the ray begins on the one that it runs over.
        Vector3 start = spot.Position, ahead = start + Flat.Lift(Flat.Limit(Flat.Of(target - start), 2e-3f));
        if (NavWorld.Map(ahead, new Vector3(0, 0.05f, 0), filter) is { Polygon: { } polygon })
            spot = new Spot(polygon, start);
        Vector2? wall = SurfaceWalk.Go(ref spot, Flat.Of(target), filter);
        hit = Describe(spot, Flat.Lift(wall ?? default), start) with { Hit = wall is null ? 0 : 1 };
        return wall is not null;
    }

    public static bool FindClosestEdge(Vector3 position, out NavMeshHit hit, in NavMeshQueryFilter filter)
    {
        hit = default;
        Spot spot = NavWorld.Map(position, Reach, filter);
        if (spot.Polygon is null || !SurfaceWalk.TryFindWall(spot, filter, out Spot wall, out Vector2 normal))
            return false;
        hit = Describe(wall, Flat.Lift(normal), spot.Position);
        return true;
    }

    public static bool SamplePosition(Vector3 position, out NavMeshHit hit, float maximumDistance, in NavMeshQueryFilter filter)
    {
        Spot spot = NavWorld.Map(position, new Vector3(maximumDistance), filter);
        bool isFound = spot.Polygon is not null && Vector3.Distance(spot.Position, position) <= maximumDistance + 1e-4f;
        hit = isFound ? Describe(spot, spot.Polygon!.Up, position) : default;
        return isFound;
    }

    /// <summary>True for a partial path too. False leaves the path empty.</summary>
    public static bool CalculatePath(Vector3 source, Vector3 target, in NavMeshQueryFilter filter, NavMeshPath path)
    {
        path.ClearCorners();
        Spot start = NavWorld.Map(source, Reach, filter), goal = NavWorld.Map(target, Reach, filter);
        if (start.Polygon is null || goal.Polygon is null)
            return false;
        PathSearch search = PathSearch.Borrow();
        NavMeshPathStatus status = Search(search, start, goal, filter, out _);
        path.Set(start.Position, search.Path, goal.Position, status);
        search.GiveBack();
        return true;
    }

    /// <summary>A whole search between two spots of the ground, which always finds at least a part of the way.</summary>
    internal static NavMeshPathStatus Search(PathSearch search, Spot start, Spot goal, in NavMeshQueryFilter filter, out int iterations)
    {
        search.Begin(start, goal, filter, filter.Costs);
        return (search.Continue(int.MaxValue, out iterations) & PathQueryStatus.PartialResult) != 0 ? NavMeshPathStatus.Partial : NavMeshPathStatus.Complete;
    }

    internal static int CheckArea(int area) =>
        (uint)area < AreaCount ? area : throw new ArgumentOutOfRangeException(nameof(area), area, "Areas go from 0 to 31.");

    internal static float CheckMeasure(float value) =>
        value is >= 0 and <= HighestCost ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "A number from 0 on is expected.");

    private static NavMeshHit Describe(Spot spot, Vector3 normal, Vector3 from) =>
        new() { Position = spot.Position, Normal = normal, Distance = Vector3.Distance(spot.Position, from), AreaMask = 1 << spot.Polygon!.Area, Hit = 1 };
}
