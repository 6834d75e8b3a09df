/*
 * Finds the cheapest chain of polygons between two spots, a few steps at a time. Borrow hands out
 * a pooled search, Begin checks the spots and queues the start, Continue closes nodes until the
 * goal comes out of the queue or the queue is empty, and Finish writes Path. GiveBack clears Path,
 * so its polygons must be copied before. Nodes refer to each other by their index in one array.
 */
using System.Numerics;

namespace Engine.Navigation;

/// <summary>
/// InProgress, Success and Failure tell the state; the smaller flags add details to it, so test
/// single bits instead of comparing whole values.
/// </summary>
[Flags]
public enum PathQueryStatus
{
    InvalidParameter = 0x8,
    BufferTooSmall = 0x10,
    OutOfNodes = 0x20,
    PartialResult = 0x40,
    InProgress = 0x20000000,
    Success = 0x40000000,
    Failure = unchecked((int)0x80000000),
}

/// <summary>A* over polygons, in steps, with a fixed number of nodes. Searches are borrowed and given back: none allocates.</summary>
internal sealed class PathSearch
{
    internal const int UsualNodes = 4096;
    private static readonly Stack<PathSearch> Idle = [];

    /// <summary>
    /// Holds node indexes by their Total. A node can be queued more than once.
    /// </summary>
    private readonly PriorityQueue<int, float> _open = new();
    private readonly float[] _costs = new float[NavMesh.AreaCount];
    private Node[] _nodes = [];

    /// <summary>What is left here from earlier searches names no node, or a node of another polygon.</summary>
    private int[] _nodeOfSlot = [];
    private int _count;
    /// <summary>
    /// The limit asked for in Borrow; a reused array may be longer than this.
    /// </summary>
    private int _room;
    private int _version;
    private Spot _goal;
    private NavMeshQueryFilter _filter;

    /// <summary>No metre costs less, so the estimate of the rest is never too high; also when it is 0.</summary>
    private float _cheapest;

    internal PathQueryStatus Status { get; private set; } = PathQueryStatus.Failure;

    /// <summary>From the start on, once the search has succeeded.</summary>
    internal List<Polygon> Path { get; } = [];

    internal static PathSearch Borrow(int nodes = UsualNodes)
    {
        PathSearch search = Idle.TryPop(out PathSearch? idle) ? idle : new PathSearch();
        if (search._nodes.Length < nodes)
            search._nodes = new Node[nodes];
        search._room = nodes;
        // Until Begin succeeds, Continue returns at once because InProgress is not set.
        search.Status = PathQueryStatus.Failure;
        return search;
    }

    internal void GiveBack()
    {
        // Lets go of the polygons, so an idle search keeps none of them alive.
        Forget();
        Idle.Push(this);
    }

    internal PathQueryStatus Begin(Spot start, Spot goal, in NavMeshQueryFilter filter, ReadOnlySpan<float> costs)
    {
        Forget();
        if (start.Polygon is null || goal.Polygon is null)
            return Status = PathQueryStatus.Failure | PathQueryStatus.InvalidParameter;

        (_goal, _filter, _version, _cheapest) = (goal, filter, NavWorld.Version, float.MaxValue);
        for (int area = 0; area < _costs.Length; area++)
        {
            // A cost that is zero, negative or not a number counts as 0.
            _costs[area] = costs[area] > 0 ? MathF.Min(costs[area], NavMesh.HighestCost) : 0;
            if (NavWorld.HasArea(area) && (filter.AreaMask >> area & 1) != 0)
                _cheapest = MathF.Min(_cheapest, _costs[area]);
        }
        // The old entries need not be copied: Reach checks each one against the node's polygon.
        // Doubling spares a new array each time the world grows a little.
        if (_nodeOfSlot.Length < NavWorld.SlotCount)
            _nodeOfSlot = new int[NavWorld.SlotCount * 2];
        _nodeOfSlot[start.Polygon.Id.Slot] = 0;
        // The start is not checked against the filter; only polygons reached from it are.
        _nodes[_count++] = new Node { Polygon = start.Polygon, Position = start.Position, Parent = -1 };
        _open.Enqueue(0, 0);
        return Status = PathQueryStatus.InProgress;
    }

    /// <summary>Fails when the ground has changed since the beginning.</summary>
    internal PathQueryStatus Continue(int iterations, out int done)
    {
        done = 0;
        if ((Status & PathQueryStatus.InProgress) == 0)
            return Status;
        if (_version != NavWorld.Version)
            return Status = PathQueryStatus.Failure;
        while (done < iterations)
        {
            // Every reachable polygon has been closed without meeting the goal, so the path leads
            // to the nearest one instead.
            if (!_open.TryDequeue(out int index, out _))
                return Finish(NearestToGoal(), PathQueryStatus.PartialResult | Status & PathQueryStatus.OutOfNodes);
            ref Node node = ref _nodes[index];
            if (node.IsClosed)
                continue; // it was queued again when a cheaper way to it was found
            node.IsClosed = true;
            done++;
            // Tested on leaving the queue, not on being reached, since a cheaper way into the goal
            // may turn up in between. An earlier OutOfNodes is dropped here.
            if (node.Polygon == _goal.Polygon)
                return Finish(index, 0);
            Expand(index);
        }
        return Status;
    }

    private void Expand(int index)
    {
        Polygon polygon = _nodes[index].Polygon;
        for (int edge = 0; edge < polygon.Neighbours.Length; edge++)
        {
            // A link touches each neighbour in one corner only, so its portal shrinks to a point.
            if (polygon.Neighbours[edge] is { } next)
                Reach(index, next, polygon.Corners[edge], polygon.IsLink ? polygon.Corners[edge] : polygon.EndOf(edge));
        }
        if (polygon.Links is null)
            return;
        foreach (Polygon link in polygon.Links)
        {
            polygon.TryGetPortal(link, out Vector3 entry, out _);
            Reach(index, link, entry, entry);
        }
    }

    private void Reach(int parent, Polygon next, Vector3 a, Vector3 b)
    {
        int index = _nodeOfSlot[next.Id.Slot];
        // Entries outlive their search, so an index counts only if it is in use now and its node
        // has this very polygon.
        bool isKnown = index < _count && _nodes[index].Polygon == next;
        if (isKnown ? _nodes[index].IsClosed : !_filter.Allows(next))
            return;

        ref readonly Node from = ref _nodes[parent];
        Vector3 entry = Crossing(from.Position, a, b);
        float cost = from.Cost + Vector3.Distance(from.Position, entry) * _costs[from.Polygon.Area];
        // Inside the goal's polygon the rest is known exactly: with 10 metres left at cost 3 it
        // adds 30, even if the cheapest area costs 1.
        float total = cost + Vector3.Distance(entry, _goal.Position) * (next == _goal.Polygon ? _costs[next.Area] : _cheapest);
        if (isKnown && total >= _nodes[index].Total)
            return;
        if (!isKnown)
        {
            // Only this polygon is given up; the search goes on with the nodes it has.
            if (_count == _room)
            {
                Status |= PathQueryStatus.OutOfNodes;
                return;
            }
            index = _nodeOfSlot[next.Id.Slot] = _count++;
        }
        // The older queue entry stays behind. The cheaper one comes out first and closes the node,
        // and Continue then skips the other.
        _nodes[index] = new Node { Polygon = next, Position = entry, Parent = parent, Cost = cost, Total = total };
        _open.Enqueue(index, total);
    }

    /// <summary>The point of a portal through which the way on to the goal is shortest; its middle would bend paths over open ground.</summary>
    private Vector3 Crossing(Vector3 from, Vector3 a, Vector3 b)
    {
        Vector2 portal = Flat.Of(b - a), before = Flat.Of(from - a), behind = Flat.Of(_goal.Position - a);
        float near = MathF.Abs(Flat.Cross(portal, before)), far = MathF.Abs(Flat.Cross(portal, behind));
        // Weighs both feet on the portal by the distance of the opposite side. With a portal 4
        // metres long, from 1 metre before it at 1 along, and the goal 3 metres behind at 3 along,
        // the share is 96 / 256 = 0.375, or 1.5 metres. For a portal without length this is not a
        // number, and the next line then takes a.
        float share = (Vector2.Dot(portal, before) * far + Vector2.Dot(portal, behind) * near) / ((near + far) * portal.LengthSquared());
        return Vector3.Lerp(a, b, share > 0 ? MathF.Min(share, 1) : 0);
    }

    /// <summary>
    /// Links are passed over, so a partial path ends on ground; if nothing else qualifies, node 0,
    /// the start, remains.
    /// </summary>
    private int NearestToGoal()
    {
        (int best, float nearest) = (0, float.MaxValue);
        for (int i = 0; i < _count; i++)
        {
            float distance = Vector3.DistanceSquared(_nodes[i].Polygon.Clamp(_goal.Position), _goal.Position);
            if (distance < nearest && !_nodes[i].Polygon.IsLink)
                (best, nearest) = (i, distance);
        }
        return best;
    }

    private PathQueryStatus Finish(int last, PathQueryStatus details)
    {
        // The start's parent is -1, which ends the walk. Start and last polygon are both part of
        // the path.
        for (int index = last; index >= 0; index = _nodes[index].Parent)
            Path.Add(_nodes[index].Polygon);
        Path.Reverse();
        return Status = PathQueryStatus.Success | details;
    }

    private void Forget()
    {
        // Only the used nodes need clearing, which keeps short searches cheap in a large array.
        Array.Clear(_nodes, 0, _count);
        (_count, _goal) = (0, default);
        _open.Clear();
        Path.Clear();
    }

    private struct Node
    {
        internal Polygon Polygon;

        /// <summary>Where the polygon is entered.</summary>
        internal Vector3 Position;
        internal int Parent;
        internal float Cost;
        /// <summary>
        /// Cost so far plus the estimate of the rest; the order of the queue.
        /// </summary>
        internal float Total;
        internal bool IsClosed;
    }
}
