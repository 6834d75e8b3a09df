using System.Numerics;

namespace Drovan.Rendering;

/// <summary>From voxels to boxes: the largest one that is left, again and again.</summary>
public sealed partial class OccluderGenerator
{
    /// <summary>
    /// The voxels with the shortest axis first. A solid one holds the length of the run of solid ones that ends in it along the
    /// second axis, the others 0.
    /// </summary>
    private int[,,] presum = new int[0, 0, 0];

    /// <summary>A bar of a histogram, with its index and the number of bars up to it that are no shorter.</summary>
    private readonly record struct monostacknode(int minylen, int hidx, int height);

    /// <summary>Appends boxes that fill the inside of the last shell that was found, with or without the shell itself.</summary>
    public void GenerateOccluder(int rendererID, bool shellincluded)
    {
        FindInner();
        VoxelCounts size = GridSize;
        int shortest = size.X <= size.Y && size.X <= size.Z ? 0 : size.Y <= size.Z ? 1 : 2;
        for (int solid = CountRuns(shortest, shellincluded); solid > 0;)
        {
            GetCurrentMaxBox(out VoxelCounts corner, out VoxelCounts lengths, out int volume);
            RemoveBox(corner, lengths);
            Vector3 half = steps * Swapped(lengths, shortest).ToVector3() / 2;
            Vector3 center = voxelbasecoord + (steps * (Swapped(corner, shortest).ToVector3() + Vector3.One) - half);
            m_OccluderBoundsList.Add(new OccluderBounds(center, half, rendererID));
            solid -= volume;
        }
    }

    /// <summary>The first of the largest solid boxes: its highest voxel, its lengths and its volume, along the axes of the runs.</summary>
    public void GetCurrentMaxBox(out VoxelCounts anscoord, out VoxelCounts ansxyhlen, out int anssz)
    {
        (anscoord, ansxyhlen, anssz) = (default, default, 0);
        int[] row = new int[presum.GetLength(2)];
        var bars = new Stack<monostacknode>();
        for (int i = 0; i < presum.GetLength(0); i++)
        {
            for (int j = 0; j < presum.GetLength(1); j++)
            {
                Array.Fill(row, int.MaxValue);
                for (int layers = 1; layers <= i + 1; layers++)
                {
                    for (int m = 0; m < row.Length; m++)
                        row[m] = Math.Min(row[m], presum[i + 1 - layers, j, m]);
                    (int end, int height, int width) = LargestRectangle(row, bars);
                    if (layers * height * width > anssz)
                        (anscoord, ansxyhlen, anssz) = (new VoxelCounts(i, j, end), new VoxelCounts(layers, height, width), layers * height * width);
                }
            }
        }
    }

    /// <summary>Between the grid's axes and those of the runs, in both directions.</summary>
    private static VoxelCounts Swapped(VoxelCounts counts, int axis)
    {
        (counts[0], counts[axis]) = (counts[axis], counts[0]);
        return counts;
    }

    /// <summary>The first of the largest rectangles under a histogram, with the index of its last bar.</summary>
    private static (int End, int Height, int Width) LargestRectangle(int[] row, Stack<monostacknode> bars)
    {
        (int End, int Height, int Width) best = default;
        bars.Clear();
        bars.Push(new monostacknode(-2, -1, 0));
        for (int m = 0; m <= row.Length; m++)
        {
            int length = m < row.Length ? row[m] : -1; // the last one ends all rectangles
            while (bars.Peek().minylen >= length)
            {
                monostacknode bar = bars.Pop();
                int width = m + bar.height - bar.hidx - 1;
                if (width * bar.minylen > best.Width * best.Height)
                    best = (m - 1, bar.minylen, width);
            }
            bars.Push(new monostacknode(length, m, m - bars.Peek().hidx));
        }
        return best;
    }

    /// <summary>Makes the runs, and gives the number of solid voxels.</summary>
    private int CountRuns(int firstAxis, bool shellIsSolid)
    {
        VoxelCounts size = Swapped(GridSize, firstAxis);
        presum = new int[size.X, size.Y, size.Z];
        int solid = 0;
        for (int i = 0; i < size.X; i++)
        {
            for (int m = 0; m < size.Z; m++)
            {
                for (int j = 0, run = 0; j < size.Y; j++)
                {
                    (int x, int y, int z) = Swapped(new VoxelCounts(i, j, m), firstAxis);
                    bool isSolid = voxel[x, y, z] == 0 || shellIsSolid && voxel[x, y, z] < 0;
                    presum[i, j, m] = run = isSolid ? run + 1 : 0;
                    solid += isSolid ? 1 : 0;
                }
            }
        }
        return solid;
    }

    private void RemoveBox(VoxelCounts corner, VoxelCounts lengths)
    {
        for (int i = corner.X - lengths.X + 1; i <= corner.X; i++)
        {
            for (int m = corner.Z - lengths.Z + 1; m <= corner.Z; m++)
            {
                for (int j = corner.Y - lengths.Y + 1; j <= corner.Y; j++)
                    presum[i, j, m] = 0;

                // What lies above begins a run of its own now.
                for (int j = corner.Y + 1; j < presum.GetLength(1) && presum[i, j, m] != 0; j++)
                    presum[i, j, m] = j - corner.Y;
            }
        }
    }
}
