using System.Numerics;

namespace Engine.UI;

/// <summary>A place between two characters with its line: where a line wraps, one place both ends it and begins the next.</summary>
internal readonly record struct LinePlace(int Index, int Line);

/// <summary>Where the places between the characters of a label are, in the label's own space.</summary>
internal sealed class CaretMap
{
    private readonly TextLayout _layout = new();
    private (string? Text, TextLayoutSettings Settings, Rect Area, TextAnchor Anchor) _source;
    private float _unitsPerPixel;

    /// <summary>False while the label has no font: then there are no places.</summary>
    internal bool IsValid => _source.Text is not null;

    /// <summary>Around all places.</summary>
    internal Rect Bounds { get; private set; }

    internal int LineCount => _layout.Lines.Count;

    private int Length => _layout.Characters.Count - 1;

    /// <summary>Lays a text out as a label would, unless that has been done. True when the places are others now.</summary>
    internal bool Update(Graphic? label, string text)
    {
        if (label == null || !((ILabel)label).TryGetLayoutSettings(out TextLayoutSettings settings))
        {
            _source = default;
            return false;
        }
        var source = (text, settings, label.RectTransform!.Rect, ((ILabel)label).Alignment);
        if (source == _source)
            return false;
        _source = source;
        _unitsPerPixel = 1 / settings.PixelsPerPoint;
        _layout.Build(text, settings);

        Rect first = At(Locate(0));
        Vector2 min = first.Min, max = first.Max;
        for (int line = 0; line < LineCount; line++)
        {
            min = Vector2.Min(min, At(StartOf(line)).Min);
            max = Vector2.Max(max, At(EndOf(line)).Max);
        }
        Bounds = Rect.FromCorners(min, max);
        return true;
    }

    /// <summary>A place at which two lines meet is taken for the start of the lower one.</summary>
    internal LinePlace Locate(int place) => new(place, _layout.Characters[Math.Clamp(place, 0, Length)].Line);

    /// <summary>A place as an upright stroke of its line's height.</summary>
    internal Rect At(LinePlace place)
    {
        int index = Math.Clamp(place.Index, 0, Length);
        float x = index > 0 && _layout.Characters[index].Line > place.Line ? RightOf(index - 1) : _layout.Characters[index].X;
        LayoutLine line = _layout.Lines[place.Line];
        (Rect area, int anchor) = (_source.Area, (int)_source.Anchor);
        float left = area.X + (area.Width - line.Width * _unitsPerPixel) * (anchor % 3) / 2;
        float top = area.YMax - (area.Height - _layout.Height * _unitsPerPixel) * (anchor / 3) / 2;
        return new Rect(left + x * _unitsPerPixel, top + (line.Top - line.Height) * _unitsPerPixel, 0, line.Height * _unitsPerPixel);
    }

    internal LinePlace StartOf(int line) => new(_layout.Lines[line].FirstCharacter, line);

    /// <summary>Before the line end or the space at which the line breaks; where it breaks without one, behind its last character.</summary>
    internal LinePlace EndOf(int line)
    {
        int next = StartOfNext(line);
        return new LinePlace(line + 1 < LineCount && next > 0 && char.IsWhiteSpace(_source.Text![next - 1]) ? next - 1 : next, line);
    }

    internal LinePlace Nearest(Vector2 point)
    {
        int line = 0;
        while (line + 1 < LineCount && point.Y < At(StartOf(line)).Y)
            line++;
        return NearestIn(line, point.X);
    }

    internal LinePlace NearestIn(int line, float x)
    {
        LinePlace place = StartOf(line);
        for (int end = EndOf(line).Index; place.Index < end;)
        {
            var next = new LinePlace(place.Index + (char.IsSurrogatePair(_source.Text!, place.Index) ? 2 : 1), line);
            if (!(x >= (At(place).X + At(next).X) / 2))
                break;
            place = next;
        }
        return place;
    }

    /// <summary>The part of a line that lies between two places.</summary>
    internal Rect Stretch(int line, int start, int end)
    {
        Rect first = At(new LinePlace(Math.Max(start, StartOf(line).Index), line));
        return first with { Width = At(new LinePlace(Math.Min(end, StartOfNext(line)), line)).X - first.X };
    }

    private int StartOfNext(int line) => line + 1 < LineCount ? StartOf(line + 1).Index : Length;

    private float RightOf(int character) => _layout.Characters[character].X + _layout.Characters[character].Width;
}
