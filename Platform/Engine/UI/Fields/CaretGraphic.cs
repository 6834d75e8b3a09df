/*
 * Keeps a list of coloured rectangles and draws each as a quad, in a graphic of its own beside the
 * label. Create places it once; Show is then called with the current marks, copies the label's
 * placement so that both share one space, and asks for a new mesh only when the marks differ.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>Draws caret and selection behind the label of a field, for as long as that is being edited.</summary>
internal sealed class CaretGraphic : MaskableGraphic, ILayoutIgnorer
{
    private readonly List<(Rect Area, Color Color)> _marks = [];

    public bool IgnoresLayout => true;

    internal static CaretGraphic Create(Graphic label)
    {
        CaretGraphic caret = new GameObject("Caret") { Layer = label.GameObject.Layer }.AddComponent<CaretGraphic>()!;
        caret.RaycastTarget = false;
        caret.Transform.SetParent(label.Transform.Parent, worldPositionStays: false);
        // Taking the label's own index puts the caret before it among the siblings, and so behind
        // it when drawn. The parent must be set first, as the index counts among its children.
        caret.Transform.SiblingIndex = label.Transform.SiblingIndex;
        return caret;
    }

    /// <param name="marks">In the space of the label.</param>
    internal void Show(Graphic label, List<(Rect Area, Color Color)> marks)
    {
        RectTransform own = RectTransform!, other = label.RectTransform!;
        own.SetAnchors(other.AnchorMin, other.AnchorMax);
        (own.Pivot, own.SizeDelta, own.AnchoredPosition3D) = (other.Pivot, other.SizeDelta, other.AnchoredPosition3D);
        if (own.LocalRotation != other.LocalRotation || own.LocalScale != other.LocalScale)
            (own.LocalRotation, own.LocalScale) = (other.LocalRotation, other.LocalScale);
        if (CollectionsMarshal.AsSpan(_marks).SequenceEqual(CollectionsMarshal.AsSpan(marks)))
            return;
        _marks.Clear();
        // Copied rather than kept by reference: if the caller refilled a shared list, the
        // comparison above would find it equal to itself and nothing would be redrawn.
        _marks.AddRange(marks);
        MarkVertices();
    }

    protected override void PopulateMesh(VertexHelper mesh)
    {
        foreach ((Rect area, Color color) in _marks)
            mesh.AddQuad(area.Min, area.Max, (Color32)color, Vector2.Zero, Vector2.One);
    }
}
