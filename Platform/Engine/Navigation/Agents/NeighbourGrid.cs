using System.Numerics;

namespace Engine.Navigation;

/// <summary>Sorts walkers into squares of the ground, which repeat every 32, so that each looks only at those around it.</summary>
internal sealed class NeighbourGrid
{
    private const int Side = 32;

    private readonly int[] _first = new int[Side * Side];
    private int[] _next = [];
    private float _cellSize = 1;

    internal void Fill(ReadOnlySpan<Walker> walkers, float cellSize)
    {
        _cellSize = cellSize;
        Array.Fill(_first, -1);
        if (_next.Length < walkers.Length)
            _next = new int[walkers.Length * 2];
        for (int i = 0; i < walkers.Length; i++)
        {
            if (walkers[i].LooksAt == 0)
                continue;
            ref int first = ref _first[CellAt(ColumnOf(walkers[i].Place.X), ColumnOf(walkers[i].Place.Y))];
            (_next[i], first) = (first, i);
        }
    }

    /// <summary>All within a cell's size of a place, and some more.</summary>
    internal void Collect(Vector2 place, List<int> results)
    {
        results.Clear();
        int x = ColumnOf(place.X), z = ColumnOf(place.Y);
        for (int row = z - 1; row <= z + 1; row++)
        {
            for (int column = x - 1; column <= x + 1; column++)
            {
                for (int i = _first[CellAt(column, row)]; i >= 0; i = _next[i])
                    results.Add(i);
            }
        }
    }

    /// <summary>Rows are counted alike.</summary>
    private int ColumnOf(float place) => (int)MathF.Floor(place / _cellSize);

    private static int CellAt(int column, int row) => (row & Side - 1) * Side + (column & Side - 1);
}
