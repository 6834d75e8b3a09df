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
            ref int first = ref _first[CellOf(walkers[i].Place, 0, 0)];
            (_next[i], first) = (first, i);
        }
    }

    /// <summary>All within a cell's size of a place, and some more.</summary>
    internal void Collect(Vector2 place, List<int> results)
    {
        results.Clear();
        for (int row = -1; row <= 1; row++)
        {
            for (int column = -1; column <= 1; column++)
            {
                for (int i = _first[CellOf(place, column, row)]; i >= 0; i = _next[i])
                    results.Add(i);
            }
        }
    }

    private int CellOf(Vector2 place, int column, int row) =>
        ((int)MathF.Floor(place.Y / _cellSize) + row & Side - 1) * Side + ((int)MathF.Floor(place.X / _cellSize) + column & Side - 1);
}
