using System.Numerics;

namespace Engine.Particles;

/// <summary>
/// Turns points into the triangles of a strip: a ladder of rungs, two vertices each. Corners and caps are rungs as well,
/// which fan out or narrow. Its memory is kept from one strip to the next.
/// </summary>
internal sealed class StripBuilder
{
    private const int MostRoundVertices = 16;

    /// <summary>Long segments get rungs in between, so that what curve and gradient do there is seen.</summary>
    private const int RungsOverLength = 16;

    /// <summary>How far a sharp corner sticks out at most, in half widths.</summary>
    private const float LongestMitre = 2;
    private const float ShortestSegment = 1e-5f;

    private readonly List<Point> _points = [];
    private readonly List<Rung> _rungs = [];
    private StripRenderer _look = null!;
    private EffectView _view;
    private bool _isClosed;

    /// <summary>The points between which the piece lies that is being built.</summary>
    private int _first;
    private int _last;

    /// <param name="Distance">Along the strip, from the start of its piece.</param>
    /// <param name="IsReached">The segment that leads to it is drawn. Otherwise another piece begins.</param>
    private readonly record struct Point(Vector3 Position, float Distance, bool IsReached);

    /// <param name="Heading">Where the strip leads there.</param>
    /// <param name="IsJoined">There are triangles between it and the rung before.</param>
    private readonly record struct Rung(Vector3 Right, Vector3 Left, Vector3 Heading, Color32 Color, float U, float HalfV, bool IsJoined);

    /// <summary>What the strip is like at some distance.</summary>
    private readonly record struct Station(Vector3 Position, float HalfWidth, Color32 Color, float U);

    internal void Begin()
    {
        _points.Clear();
        _isClosed = false;
    }

    /// <summary>A point that is no number, or lies on the last one, is left out.</summary>
    internal void Add(Vector3 position, bool isReached = true)
    {
        if (!Numbers.IsFinite(position))
            return;
        if (_points.Count == 0)
            _points.Add(new Point(position, 0, IsReached: false));
        else if (!isReached)
            _points.Add(new Point(position, 0, IsReached: false));
        else if (Vector3.Distance(_points[^1].Position, position) is > ShortestSegment and var step)
            _points.Add(new Point(position, _points[^1].Distance + step, IsReached: true));
    }

    /// <summary>Leads back to the first point.</summary>
    internal void Close()
    {
        if (_points.Count < 3)
            return;
        Add(_points[0].Position);
        _isClosed = true;
    }

    /// <summary>The box that holds the strip from whichever side it is seen; null without points.</summary>
    internal Bounds? Measure(StripRenderer look)
    {
        if (_points.Count == 0)
            return null;
        Vector3 min = _points[0].Position, max = min;
        foreach (Point point in _points)
            (min, max) = (Vector3.Min(min, point.Position), Vector3.Max(max, point.Position));
        float widest = 0;
        for (int i = 0; i <= RungsOverLength; i++)
            widest = float.MaxNumber(widest, look.WidthAt((float)i / RungsOverLength));
        var margin = new Vector3(widest / 2 * LongestMitre);
        return Bounds.FromMinMax(min - margin, max + margin);
    }

    internal void Build(StripRenderer look, Mesh mesh, in EffectView view)
    {
        (_look, _view) = (look, view);
        _rungs.Clear();
        for (int i = 0; i < _points.Count; i++)
        {
            if (i == 0 || !_points[i].IsReached)
                FindPiece(i);
            bool comes = _points[i].IsReached, goesOn = i < _last;
            if (comes)
                AddAlongSegment(i);
            if (comes && goesOn || _isClosed)
                AddCorner(i);
            else if (comes || goesOn)
                AddEnd(i, isStart: goesOn);
        }
        Write(mesh);
        _look = null!;
    }

    /// <summary>Each piece has the whole curve and gradient: whether there are others must not show in it.</summary>
    private void FindPiece(int first)
    {
        _first = _last = first;
        while (_last + 1 < _points.Count && _points[_last + 1].IsReached)
            _last++;
    }

    /// <summary>Of the segment that leads to a point.</summary>
    private Vector3 Heading(int to) => Vector3.Normalize(_points[to].Position - _points[to - 1].Position);

    private Vector3 LeftOf(Vector3 heading, Vector3 position) => Numbers.Direction(Vector3.Cross(heading, _view.ToEye(position)), _view.Up);

    /// <param name="back">The share of the segment before the point by which the station lies behind it.</param>
    private Station StationAt(int index, float back = 0)
    {
        Point point = _points[index], before = _points[Math.Max(index - 1, 0)];
        float distance = float.Lerp(point.Distance, before.Distance, back), share = distance / _points[_last].Distance;
        float u = _look.TextureMode switch
        {
            LineTextureMode.Tile => distance,
            LineTextureMode.DistributePerSegment => (index - _first - back) / (_last - _first),
            LineTextureMode.RepeatPerSegment => index - _first - back,
            _ => share,
        };
        return new Station(
            Vector3.Lerp(point.Position, before.Position, back), float.MaxNumber(_look.WidthAt(share) / 2, 0),
            EffectRenderer.ToBytes(_look.ColorAt(share).ToVector4()), u);
    }

    /// <param name="right">From the station, in half widths; so is <paramref name="left"/>.</param>
    private void AddRung(in Station at, Vector3 right, Vector3 left, Vector3 heading, bool isJoined = true, float halfV = 0.5f) => _rungs.Add(new Rung(
        at.Position + right * at.HalfWidth, at.Position + left * at.HalfWidth, heading, at.Color, at.U, halfV, isJoined && _rungs.Count > 0));

    private void AddAlongSegment(int to)
    {
        float length = _points[to].Distance - _points[to - 1].Distance;
        int pieces = (int)MathF.Ceiling(length / _points[_last].Distance * RungsOverLength);
        for (int i = pieces - 1; i > 0; i--)
        {
            Station at = StationAt(to, back: (float)i / pieces);
            float margin = at.HalfWidth * LongestMitre / length * pieces; // the inside of a corner reaches so far
            if (i < margin && (_isClosed || to < _last) || pieces - i < margin && (_isClosed || to > _first + 1))
                continue;
            Vector3 heading = Heading(to), left = LeftOf(heading, at.Position);
            AddRung(at, -left, left, heading);
        }
    }

    private void AddEnd(int index, bool isStart)
    {
        Station at = StationAt(index);
        Vector3 heading = Heading(isStart ? index + 1 : index), left = LeftOf(heading, at.Position);
        int steps = Math.Clamp(_look.CapVertices, 0, MostRoundVertices);
        for (int i = 0; i <= steps; i++)
        {
            (float outwards, float across) = MathF.SinCos((isStart ? i - steps : i) * MathF.PI / 2 / Math.Max(steps, 1));
            AddRung(at, heading * outwards - left * across, heading * outwards + left * across, heading, isJoined: !isStart || i > 0, across / 2);
        }
    }

    private void AddCorner(int index)
    {
        Station at = StationAt(index);
        bool isLast = index == _points.Count - 1;
        Vector3 arriving = Heading(index > 0 ? index : _points.Count - 1), leaving = Heading(isLast ? 1 : index + 1);
        Vector3 leftBefore = LeftOf(arriving, at.Position), leftAfter = LeftOf(leaving, at.Position);
        Vector3 mitre = Numbers.Direction(leftBefore + leftAfter, leftBefore);
        mitre /= MathF.Max(Vector3.Dot(mitre, leftBefore), 1 / LongestMitre);
        Vector3 heading = Numbers.Direction(arriving + leaving, arriving);
        int added = Math.Clamp(_look.CornerVertices, 0, MostRoundVertices);
        if (added == 0)
        {
            AddRung(at, -mitre, mitre, heading);
            return;
        }

        // The inner vertex stays while the outer one swings round. The corner at which a loop closes is drawn at its end.
        bool turnsLeft = Vector3.Dot(leaving, leftBefore) > 0;
        Vector3 outside = turnsLeft ? -leftBefore : leftBefore;
        Vector3 ahead = Numbers.Direction(Vector3.Cross(_view.ToEye(at.Position), leftBefore), arriving);
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(leftBefore, leftAfter), -1, 1));
        for (int i = index == 0 ? added + 1 : 0; i <= added + 1; i++)
        {
            (float sin, float cos) = MathF.SinCos(angle * i / (added + 1));
            Vector3 outer = outside * cos + ahead * sin;
            AddRung(at, turnsLeft ? outer : -mitre, turnsLeft ? mitre : outer, heading);
        }
    }

    private void Write(Mesh mesh)
    {
        int joined = 0;
        foreach (Rung rung in _rungs)
            joined += rung.IsJoined ? 1 : 0;
        MeshMemory memory = mesh.Rewrite(_rungs.Count * 2, joined * 6);
        mesh.RewriteLighting(_look.GenerateLightingData, out Span<Vector3> normals, out Span<Vector4> tangents);
        Span<int> indices = memory.Indices;
        for (int i = 0; i < _rungs.Count; i++)
        {
            Rung rung = _rungs[i];
            int right = i * 2, left = right + 1;
            (memory.Positions[right], memory.Positions[left]) = (rung.Right, rung.Left);
            memory.Colors[right] = memory.Colors[left] = rung.Color;
            memory.TexCoords[right] = new Vector2(rung.U, 0.5f - rung.HalfV) * _look.TextureScale;
            memory.TexCoords[left] = new Vector2(rung.U, 0.5f + rung.HalfV) * _look.TextureScale;
            if (!normals.IsEmpty)
            {
                Vector3 toEye = _view.ToEye((rung.Right + rung.Left) / 2);
                normals[right] = normals[left] = Numbers.Direction(toEye - rung.Heading * Vector3.Dot(toEye, rung.Heading), _view.Up);
                tangents[right] = tangents[left] = new Vector4(rung.Heading, -1);
            }
            if (!rung.IsJoined)
                continue;
            ((ReadOnlySpan<int>)[right - 2, left - 2, left, right - 2, left, right]).CopyTo(indices);
            indices = indices[6..];
        }
    }
}
