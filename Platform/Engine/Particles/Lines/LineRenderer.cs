using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Particles;

namespace Engine;

/// <summary>Draws a strip through given positions.</summary>
[SingleComponent]
public sealed class LineRenderer : StripRenderer
{
    [Serialized] private List<Vector3> _positions = [Vector3.Zero, Vector3.UnitZ];

    /// <summary>Without it the positions are those of the object's own space.</summary>
    [field: Serialized]
    public bool UseWorldSpace { get; set; } = true;

    /// <summary>The last position is joined to the first.</summary>
    [field: Serialized]
    public bool Loop { get; set; }

    /// <summary>A copy in both directions.</summary>
    public Vector3[] Positions
    {
        get => [.. _positions];
        set => SetPositions(value);
    }

    /// <summary>Positions that are added lie at the origin.</summary>
    public int PositionCount
    {
        get => _positions.Count;
        set
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThan(value, MostPositions);
            int kept = Math.Min(value, _positions.Count);
            CollectionsMarshal.SetCount(_positions, value);
            CollectionsMarshal.AsSpan(_positions)[kept..].Clear();
        }
    }

    public Vector3 GetPosition(int index) => RangeChecks.Item(_positions, index, "positions");

    public void SetPosition(int index, Vector3 position) => _positions[RangeChecks.Index(index, _positions.Count, "positions")] = position;

    /// <summary>Writes as many as there is room for. Gives their number.</summary>
    public int GetPositions(Span<Vector3> room)
    {
        int count = Math.Min(room.Length, _positions.Count);
        CollectionsMarshal.AsSpan(_positions)[..count].CopyTo(room);
        return count;
    }

    /// <summary>The line has these positions and no others.</summary>
    public void SetPositions(ReadOnlySpan<Vector3> positions)
    {
        PositionCount = positions.Length;
        positions.CopyTo(CollectionsMarshal.AsSpan(_positions));
    }

    /// <summary>Drops positions, none of which lies further than the tolerance from the line that remains. The ends stay.</summary>
    public void Simplify(float tolerance)
    {
        if (_positions.Count < 3 || !(tolerance >= 0))
            return;
        List<Vector3> kept = [_positions[0]];
        var ends = new Stack<int>([_positions.Count - 1]);
        int from = 0;
        while (ends.TryPeek(out int to))
        {
            if (FindFurthest(from, to, tolerance) is >= 0 and var furthest)
                ends.Push(furthest);
            else
                kept.Add(_positions[from = ends.Pop()]);
        }
        _positions = kept;
    }

    private protected override void Trace(StripBuilder strip)
    {
        Matrix4x4 toWorld = UseWorldSpace ? Matrix4x4.Identity : Transform.LocalToWorld;
        foreach (Vector3 position in _positions)
            strip.Add(Vector3.Transform(position, toWorld));
        if (Loop)
            strip.Close();
    }

    /// <summary>Among the positions between two others, from their straight way; -1 when all lie within the tolerance.</summary>
    private int FindFurthest(int from, int to, float tolerance)
    {
        Vector3 start = _positions[from], way = _positions[to] - start;
        (int furthest, float largest) = (-1, tolerance * tolerance);
        for (int i = from + 1; i < to; i++)
        {
            Vector3 offset = _positions[i] - start;
            float square = Vector3.DistanceSquared(offset, way * Numbers.Within(Vector3.Dot(offset, way) / way.LengthSquared(), 0, 1));
            if (square > largest)
                (furthest, largest) = (i, square);
        }
        return furthest;
    }
}
