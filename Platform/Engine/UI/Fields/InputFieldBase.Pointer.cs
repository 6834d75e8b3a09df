/*
 * Turns presses, drags and clicks into caret moves and selections. TryGetPlace maps the pointer to
 * a place in the text; a press puts the caret there, a drag extends the selection to it, and a
 * repeated click selects more. The last drag data is kept until release so that FollowHeldPointer
 * can repeat the drag while the pointer rests.
 */
using System.Numerics;

namespace Engine.UI;

public abstract partial class InputFieldBase : IPointerClickHandler, IInitializePotentialDragHandler, IDragHandler
{
    /// <summary>How often a pointer that is held beyond the edge takes the selection further.</summary>
    private const float EdgeScrollSeconds = 0.05f;

    /// <summary>Pixels; clicks that lie further apart are no double click.</summary>
    private const float SameSpot = 5;

    private Vector2 _lastClick;
    private PointerEventData? _heldPointer;
    private double _nextEdgeScrollAt;

    public override void OnPointerDown(PointerEventData data)
    {
        // Read before activating, so that a Shift click which only opens the field does not extend
        // a selection.
        bool extends = IsFocused && (Input.Modifiers & KeyModifiers.Shift) != 0;
        bool isOnText = TryGetPlace(data, out LinePlace place); // before activating scrolls to the end
        base.OnPointerDown(data);
        if (data.Button == PointerButton.Left)
            Activate();
        if (isOnText && IsFocused)
            MoveCaret(place, extends);
    }

    public override void OnPointerUp(PointerEventData data)
    {
        base.OnPointerUp(data);
        _heldPointer = null;
    }

    /// <summary>Two clicks select a word, three all.</summary>
    public virtual void OnPointerClick(PointerEventData data)
    {
        // A selection made by dragging is not empty at release and is kept. Two clicks in a secret
        // text select all, as a word would show where it ends.
        if (data.Button == PointerButton.Left && data.ClickCount > 1 && IsFocused && Selection.IsEmpty
            && Vector2.Distance(data.Position, _lastClick) < SameSpot)
            Apply(data.ClickCount == 2 && !IsSecret ? Selection.Word() : Selection.All);
        _lastClick = data.Position;
    }

    /// <summary>
    /// Dragging starts with the first movement, so even a single narrow letter can be selected.
    /// </summary>
    public virtual void OnInitializePotentialDrag(PointerEventData data) => data.UsesDragThreshold = false;

    public virtual void OnDrag(PointerEventData data)
    {
        if (!IsFocused || !TryGetPlace(data, out LinePlace place))
            return;
        (_heldPointer, _nextEdgeScrollAt) = (data, Time.UnscaledNow + EdgeScrollSeconds);
        if (place != ShownCaret)
            MoveCaret(place, extends: true);
    }

    private void FollowHeldPointer()
    {
        // Real drags push the time on, so this repeats only after 0.05 seconds without one.
        if (_heldPointer is not null && Time.UnscaledNow >= _nextEdgeScrollAt)
            OnDrag(_heldPointer);
    }

    private bool TryGetPlace(PointerEventData data, out LinePlace place)
    {
        place = default;
        if (data.Button != PointerButton.Left || _composition.Length > 0 || !RefreshMap()
            || !RectTools.TryGetLocalPoint(Label!.RectTransform!, data.Position, data.PressEventCamera, out Vector2 point))
            return false;
        // Letters are drawn shifted by the offset, so it is taken off again: at an offset of -30,
        // a pointer at 10 is over what the layout has at 40.
        place = _map.Nearest(point - _window.Offset);
        return true;
    }
}
