using System.Numerics;

namespace Engine.Navigation;

/// <summary>All walkable ground of the loaded scenes, and the links between its parts. Main thread only.</summary>
internal static class NavWorld
{
    private static readonly List<PolygonGrid> Grids = [];
    private static readonly List<OffMeshLink> Links = [];
    private static readonly List<Polygon?> Slots = [];
    private static readonly Stack<int> FreeSlots = [];
    private static readonly int[] PolygonsOfArea = new int[NavMesh.AreaCount];
    private static uint _generation;

    /// <summary>Grows with every change that may make a path wrong.</summary>
    internal static int Version { get; private set; }

    /// <summary>No polygon's slot is as large.</summary>
    internal static int SlotCount => Slots.Count;

    internal static bool HasArea(int area) => PolygonsOfArea[area] > 0;

    internal static void NoteChange() => Version++;

    internal static Polygon? Find(PolygonId id) => (uint)id.Slot < (uint)Slots.Count && Slots[id.Slot] is { } polygon && polygon.Id == id ? polygon : null;

    /// <summary>The nearest point of the ground within a box around a position.</summary>
    internal static Spot Map(Vector3 position, Vector3 extents, in NavMeshQueryFilter filter)
    {
        const float rounding = 1e-4f, farthest = 1e7f;
        Spot best = default;
        if (!Flat.IsInReach(position) || float.IsNaN(extents.LengthSquared()))
            return best;
        extents = Vector3.Min(Vector3.Abs(extents) + new Vector3(rounding), new Vector3(farthest));

        // Most points lie on the ground or near it: a wide box is only searched when no narrow one has the answer.
        float squaredDistance = float.MaxValue, widest = MathF.Max(extents.X, extents.Z);
        for (float reach = 0.25f; ; reach *= 4)
        {
            foreach (PolygonGrid grid in Grids)
                grid.FindNearest(position, Vector3.Min(extents, new Vector3(reach, farthest, reach)), filter, ref best, ref squaredDistance);
            if (squaredDistance <= reach * reach || reach >= widest)
                return best;
        }
    }

    internal static void Add(PolygonGrid grid)
    {
        Grids.Add(grid);
        Array.ForEach(grid.Polygons, Add);
        Links.ForEach(static link => link.Connect());
    }

    internal static void Remove(PolygonGrid grid)
    {
        Grids.Remove(grid);
        Array.ForEach(grid.Polygons, Remove);
        Links.ForEach(static link => link.Connect());
    }

    internal static void Add(OffMeshLink link) => Links.Add(link);

    internal static void Remove(OffMeshLink link) => Links.Remove(link);

    internal static void FollowLinks() => Links.ForEach(static link => link.FollowEnds());

    internal static void Add(Polygon polygon)
    {
        if (!FreeSlots.TryPop(out int slot))
        {
            slot = Slots.Count;
            Slots.Add(null);
        }
        Slots[slot] = polygon;
        polygon.Id = new PolygonId(++_generation, slot);
        PolygonsOfArea[polygon.Area]++;
        Version++;
    }

    internal static void Remove(Polygon polygon)
    {
        Slots[polygon.Id.Slot] = null;
        FreeSlots.Push(polygon.Id.Slot);
        polygon.Id = default;
        PolygonsOfArea[polygon.Area]--;
        Version++;
    }
}
