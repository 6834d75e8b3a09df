using System.Numerics;
using System.Text;

namespace Tulk.Audio;

/// <summary>Finds the nearest of many points. Each node holds one, and splits the others along an axis.</summary>
public sealed class KDTree
{
    public const int NumDims = 3;

    /// <summary>Points beyond this squared distance are not found.</summary>
    private const float FarthestSquared = 1e9f;

    /// <summary>Those at or below the pivot, and those above it.</summary>
    private readonly KDTree?[] m_lr = new KDTree?[2];
    private readonly Vector3 m_pivot;
    private readonly int m_pivotIndex;
    private readonly int m_axis;

    private KDTree(Vector3[] points, Span<int> indices, int depth)
    {
        m_axis = depth % NumDims;
        int middle = Partition(points, indices, m_axis);
        m_pivotIndex = indices[middle];
        m_pivot = points[m_pivotIndex];
        if (middle > 0)
            m_lr[0] = new KDTree(points, indices[..middle], depth + 1);
        if (middle + 1 < indices.Length)
            m_lr[1] = new KDTree(points, indices[(middle + 1)..], depth + 1);
    }

    /// <param name="points">At least one.</param>
    public static KDTree MakeFromPoints(params Vector3[] points) => new(points, Enumerable.Range(0, points.Length).ToArray(), 0);

    public static float DistFromSplitPlane(Vector3 point, Vector3 planePoint, int axis) => point[axis] - planePoint[axis];

    /// <summary>The index among the points that the tree was made from, or -1.</summary>
    public int FindNearest(Vector3 point)
    {
        float bestSqSoFar = FarthestSquared;
        int bestIndex = -1;
        Search(point, ref bestSqSoFar, ref bestIndex);
        return bestIndex;
    }

    /// <summary>Of points that are equally near, the one met first stays.</summary>
    public void Search(Vector3 point, ref float bestSqSoFar, ref int bestIndex)
    {
        float distance = Vector3.DistanceSquared(point, m_pivot);
        if (distance < bestSqSoFar)
            (bestSqSoFar, bestIndex) = (distance, m_pivotIndex);

        float delta = DistFromSplitPlane(point, m_pivot, m_axis);
        int near = delta > 0 ? 1 : 0;
        m_lr[near]?.Search(point, ref bestSqSoFar, ref bestIndex);
        if (bestSqSoFar > delta * delta)
            m_lr[1 - near]?.Search(point, ref bestSqSoFar, ref bestIndex);
    }

    /// <summary>A line for each node with its point's index, further in for each level.</summary>
    public string Dump(int level) =>
        new StringBuilder($"{m_pivotIndex}".PadLeft(level)).Append('\n').Append(m_lr[0]?.Dump(level + 2)).Append(m_lr[1]?.Dump(level + 2)).ToString();

    /// <summary>Sorts the indices around the median of the first, middle and last one, and answers where that ends up.</summary>
    private static int Partition(Vector3[] points, Span<int> indices, int axis)
    {
        int end = indices.Length - 1, middle = end / 2;
        float first = points[indices[0]][axis], last = points[indices[end]][axis], between = points[indices[middle]][axis];
        int pivot = first > last
            ? between > first ? 0 : between >= last ? middle : end
            : between < first ? 0 : between <= last ? middle : end;
        Swap(indices, 0, pivot);

        float split = points[indices[0]][axis];
        int next = 1;
        while (next <= end)
        {
            if (points[indices[next]][axis] > split)
                Swap(indices, next, end--);
            else
                Swap(indices, next - 1, next++);
        }
        return next - 1;
    }

    private static void Swap(Span<int> indices, int a, int b) => (indices[a], indices[b]) = (indices[b], indices[a]);
}
