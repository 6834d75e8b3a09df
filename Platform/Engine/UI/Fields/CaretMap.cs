using System.Numerics;

namespace Engine.UI;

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

        Rect first = At(0);
        Vector2 min = first.Min, max = first.Max;
        for (int line = 0; line < LineCount; line++)
        {
            min = Vector2.Min(min, At(StartOf(line)).Min);
            max = Vector2.Max(max, At(EndOf(line)).Max);
        }
        Bounds = Rect.FromCorners(min, max);
        return true;
    }

    /// <summary>A place as an upright stroke of its line's height.</summary>
    internal Rect At(int place)
    {
        LayoutCharacter character = _layout.Characters[Math.Clamp(place, 0, Length)];
        LayoutLine line = _layout.Lines[character.Line];
        (Rect area, int anchor) = (_source.Area, (int)_source.Anchor);
        float left = area.X + (area.Width - line.Width * _unitsPerPixel) * (anchor % 3) / 2;
        float top = area.YMax - (area.Height - _layout.Height * _unitsPerPixel) * (anchor / 3) / 2;
        return new Rect(left + character.X * _unitsPerPixel, top + (line.Top - line.Height) * _unitsPerPixel, 0, line.Height * _unitsPerPixel);
    }

    internal int LineOf(int place) => _layout.Characters[Math.Clamp(place, 0, Length)].Line;

    internal int StartOf(int line) => _layout.Lines[line].FirstCharacter;

    /// <summary>Before the line end or the space at which the line breaks.</summary>
    internal int EndOf(int line) => line + 1 < LineCount ? StartOf(line + 1) - 1 : Length;

    internal int Nearest(Vector2 point)
    {
        int line = 0;
        while (line + 1 < LineCount && point.Y < At(StartOf(line)).Y)
            line++;
        return NearestIn(line, point.X);
    }

    internal int NearestIn(int line, float x)
    {
        int place = StartOf(line);
        while (place < EndOf(line) && x >= (At(place).X + At(place + 1).X) / 2)
            place++;
        return place;
    }

    /// <summary>The part of a line that lies between two places.</summary>
    internal Rect Stretch(int line, int start, int end)
    {
        int last = EndOf(line);
        Rect first = At(Math.Max(start, StartOf(line)));
        float right = end > last ? At(last).X + _layout.Characters[last].Width * _unitsPerPixel : At(end).X;
        return first with { Width = right - first.X };
    }
}
