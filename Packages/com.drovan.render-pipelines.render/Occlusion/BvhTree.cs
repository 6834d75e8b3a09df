using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>A range of boxes, both ends included, with the box around them. A leaf has one box and no children.</summary>
public sealed class BvhNode
{
    public Bounds bounds;
    public int startIdx;
    public int endIdx;
    public BvhNode? leftChild;
    public BvhNode? rightChild;
}

/// <summary>Orders boxes by their centres along one axis.</summary>
public sealed class BakeBoundsComparer(int dim) : IComparer<OccluderBounds>
{
    public int Compare(OccluderBounds x, OccluderBounds y) => x.center[dim].CompareTo(y.center[dim]);
}

/// <summary>A hierarchy over baked boxes, for people to look at: culling does not use it.</summary>
public sealed class BvhTree
{
    private readonly List<BvhNode> m_AllNodes = [];
    private readonly BvhNode m_Root;

    /// <summary>Reorders the list, which must not be empty.</summary>
    public BvhTree(List<OccluderBounds> bounds) => m_Root = BuildTree(bounds, 0, bounds.Count - 1);

    public BvhNode Root => m_Root;

    /// <summary>Each node before its children.</summary>
    public IReadOnlyList<BvhNode> AllNodes => m_AllNodes;

    private BvhNode BuildTree(List<OccluderBounds> bounds, int l, int r)
    {
        var node = new BvhNode { startIdx = l, endIdx = r, bounds = new Bounds(bounds[l].center, bounds[l].halfextends) };
        m_AllNodes.Add(node);
        if (l == r)
            return node;
        for (int i = l + 1; i <= r; i++)
            node.bounds.Encapsulate(new Bounds(bounds[i].center, bounds[i].halfextends));

        Vector3 size = node.bounds.Extents;
        int axis = size.Z > size.X && size.Z > size.Y ? 2 : size.Y > size.X ? 1 : 0;
        bounds.Sort(l, r - l + 1, new BakeBoundsComparer(axis));
        node.leftChild = BuildTree(bounds, l, (l + r) / 2);
        node.rightChild = BuildTree(bounds, (l + r) / 2 + 1, r);
        return node;
    }
}
