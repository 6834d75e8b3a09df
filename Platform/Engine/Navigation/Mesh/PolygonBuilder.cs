using System.Numerics;

namespace Engine.Navigation;

/// <summary>Welds triangles by their shared edges, and joins those of one area and one plane to convex polygons.</summary>
internal sealed class PolygonBuilder
{
    /// <summary>In metres: corners so near to each other are one, and corners so near to a plane lie in it.</summary>
    private const float Same = 1e-3f;
    private const int MostCorners = 6;

    private readonly List<Vector3> _points = [];
    private readonly Dictionary<(int, int, int), int> _pointOfCell = [];
    private readonly List<Piece> _pieces = [];
    private readonly Dictionary<(int From, int To), Piece> _pieceOfEdge = [];

    /// <summary>The middle of each triangle that was left out because another one lies on the same side of one of its edges.</summary>
    internal List<Vector3> Overlaps { get; } = [];

    /// <summary>A triangle that stands upright, lies out of reach or is there already is left out.</summary>
    internal void Add(Vector3 a, Vector3 b, Vector3 c, int area)
    {
        if (!Flat.IsInReach(a) || !Flat.IsInReach(b) || !Flat.IsInReach(c))
            return;
        List<int> corners = [Weld(a), Weld(b), Weld(c)];
        float turn = Turn(corners[0], corners[1], corners[2]);
        if (MathF.Abs(turn) < Same * Same)
            return;
        if (turn < 0)
            corners.Reverse();
        var piece = new Piece(corners, area);
        if (piece.Edges.Any(_pieceOfEdge.ContainsKey))
        {
            if (!piece.Edges.All(_pieceOfEdge.ContainsKey))
                Overlaps.Add((a + b + c) / 3);
            return;
        }
        _pieces.Add(piece);
        foreach ((int, int) edge in piece.Edges)
            _pieceOfEdge.Add(edge, piece);
    }

    internal Polygon[] Build(int agentType)
    {
        // The longest edges go first: that leaves the most compact polygons.
        foreach ((int from, int to) in _pieceOfEdge.Keys.Where(static e => e.From < e.To).OrderByDescending(e => Vector3.Distance(_points[e.From], _points[e.To])).ToList())
            TryJoin(from, to);
        _pieces.RemoveAll(static piece => piece.Corners.Count == 0);

        var made = _pieces.ToDictionary(piece => piece, piece => new Polygon([.. piece.Corners.Select(i => _points[i])], piece.Area, agentType));
        foreach (Piece piece in _pieces)
        {
            foreach ((int edge, (int from, int to)) in piece.Edges.Index())
                made[piece].Neighbours[edge] = _pieceOfEdge.TryGetValue((to, from), out Piece? other) ? made[other] : null;
        }
        return [.. _pieces.Select(piece => made[piece])];
    }

    private int Weld(Vector3 point)
    {
        Vector3 scaled = point / (2 * Same);
        for (int side = 0; side < 8; side++)
        {
            Vector3 near = scaled + new Vector3(side & 1, side >> 1 & 1, side >> 2) - new Vector3(0.5f);
            if (_pointOfCell.TryGetValue(CellOf(near), out int known))
                return known;
        }
        _points.Add(point);
        return _pointOfCell[CellOf(scaled)] = _points.Count - 1;

        static (int, int, int) CellOf(Vector3 p) => ((int)MathF.Floor(p.X), (int)MathF.Floor(p.Y), (int)MathF.Floor(p.Z));
    }

    private void TryJoin(int from, int to)
    {
        if (!_pieceOfEdge.TryGetValue((from, to), out Piece? a) || !_pieceOfEdge.TryGetValue((to, from), out Piece? b))
            return;
        if (a.Area != b.Area || a.Corners.Count + b.Corners.Count - 2 > MostCorners)
            return;
        List<int> joined = [.. a.RoundFrom(to), .. b.RoundFrom(from)];
        var plane = Plane.CreateFromVertices(_points[a.Corners[0]], _points[a.Corners[1]], _points[a.Corners[2]]);
        for (int i = 0; i < joined.Count; i++)
        {
            if (Turn(joined[i], joined[(i + 1) % joined.Count], joined[(i + 2) % joined.Count]) < Same
                || MathF.Abs(Plane.DotCoordinate(plane, _points[joined[i]])) > Same)
                return;
        }

        _pieceOfEdge.Remove((from, to));
        _pieceOfEdge.Remove((to, from));
        (a.Corners, b.Corners) = (joined, []);
        foreach ((int, int) edge in a.Edges)
            _pieceOfEdge[edge] = a;
    }

    private float Turn(int a, int b, int c) => Flat.Cross(Flat.Of(_points[b] - _points[a]), Flat.Of(_points[c] - _points[b]));

    private sealed class Piece(List<int> corners, int area)
    {
        internal List<int> Corners { get; set; } = corners;

        internal int Area => area;

        internal IEnumerable<(int From, int To)> Edges => Corners.Select((corner, i) => (corner, Corners[(i + 1) % Corners.Count]));

        /// <summary>From a corner on, all but the one before it.</summary>
        internal IEnumerable<int> RoundFrom(int corner) => Corners.Concat(Corners).Skip(Corners.IndexOf(corner)).Take(Corners.Count - 1);
    }
}
