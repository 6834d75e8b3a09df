using System.Numerics;

namespace Engine.UI;

/// <summary>
/// The part of a field's label that is seen. The label holds the whole text; its letters are shifted by the scroll
/// offset and cut at the window's edges, so that a field needs no mask.
/// </summary>
internal sealed class FieldWindow : IMeshModifier
{
    private readonly List<UIVertex> _corners = [];
    private Graphic? _label;
    private RectTransform? _viewport;
    private (Rect Area, Vector2 Offset) _drawn;

    /// <summary>Along x for a single line, along y for several.</summary>
    internal int Axis { get; private set; }

    internal Vector2 Offset { get; private set; }

    /// <summary>In the label's space.</summary>
    internal Rect Area => _viewport != null ? RectTools.BoundsIn(_label!.Transform, _viewport) : _label!.RectTransform!.Rect;

    /// <param name="viewport">Without one the label's own rectangle is the window.</param>
    internal void Attach(Graphic? label, RectTransform? viewport, int axis)
    {
        if (_label != null && _label != label && _label.OwnerModifier == this)
        {
            _label.OwnerModifier = null;
            _label.MarkVertices();
        }
        if (label != null && (label.OwnerModifier != this || axis != Axis))
        {
            label.OwnerModifier = this;
            label.MarkVertices();
        }
        (_label, _viewport, Axis) = (label, viewport, axis);
    }

    /// <summary>The least and the greatest offset: with them the two ends of the text are seen.</summary>
    internal (float Least, float Greatest) Range(Rect text) =>
        (Math.Min(0, Area.Max[Axis] - text.Max[Axis]), Math.Max(0, Area.Min[Axis] - text.Min[Axis]));

    /// <summary>Scrolls as far as the text allows.</summary>
    internal void ScrollTo(float offset, Rect text)
    {
        (float least, float greatest) = Range(text);
        Vector2 limited = Vector2.Zero;
        limited[Axis] = Math.Max(least, Math.Min(offset, greatest));
        Offset = float.IsFinite(limited[Axis]) ? limited : Vector2.Zero;
        if (_drawn == (Area, Offset))
            return;
        _drawn = (Area, Offset);
        _label!.MarkVertices();
    }

    /// <summary>The nearest offset with which a part of the text is seen.</summary>
    internal float OffsetFor(Rect part) =>
        Math.Min(Math.Max(Offset[Axis], Area.Min[Axis] - part.Min[Axis]), Area.Max[Axis] - part.Max[Axis]);

    /// <summary>What is seen of a part of the text, where it is seen; without a size when nothing is.</summary>
    internal Rect Show(Rect part) => Cut(part, Area);

    public void ModifyMesh(VertexHelper mesh)
    {
        Rect area = Area;
        _corners.Clear();
        _corners.AddRange(mesh.Vertices);
        mesh.Clear();
        for (int i = 0; i + 4 <= _corners.Count; i += 4)
        {
            // Letters are upright rectangles: two opposite corners tell all.
            UIVertex a = _corners[i], b = _corners[i + 2];
            Vector2 from = a.Position.AsVector2(), to = b.Position.AsVector2();
            Rect seen = Cut(Rect.FromCorners(Vector2.Min(from, to), Vector2.Max(from, to)), area);
            if (!(seen.Width > 0 && seen.Height > 0))
                continue;
            Vector2 texels = (b.TexCoord0 - a.TexCoord0).AsVector2() / (to - from), texMin = a.TexCoord0.AsVector2() + (seen.Min - Offset - from) * texels;
            mesh.AddQuad(seen.Min, seen.Max, a.Color, texMin, texMin + seen.Size * texels);
        }
    }

    private Rect Cut(Rect part, Rect area)
    {
        Vector2 min = part.Min + Offset, max = part.Max + Offset;
        min[Axis] = Math.Max(min[Axis], area.Min[Axis]);
        max[Axis] = Math.Max(min[Axis], Math.Min(max[Axis], area.Max[Axis]));
        return Rect.FromCorners(min, max);
    }
}
