/*
 * Contracts through which events reach components: pointer, drag, drop and scroll events hand over
 * PointerEventData, moves AxisEventData, and submit, cancel and selection events plain
 * BaseEventData.
 */
namespace Engine.UI;

// One interface for each event. A component that implements one gets that event when its object does.

public interface IEventHandler;

public interface IBeginDragHandler : IEventHandler
{
    void OnBeginDrag(PointerEventData data);
}

public interface IDragHandler : IEventHandler
{
    void OnDrag(PointerEventData data);
}

public interface IEndDragHandler : IEventHandler
{
    void OnEndDrag(PointerEventData data);
}

public interface IInitializePotentialDragHandler : IEventHandler
{
    /// <summary>
    /// TrackControl clears data.UsesDragThreshold here, so that its handle follows small movements
    /// too.
    /// </summary>
    void OnInitializePotentialDrag(PointerEventData data);
}

public interface IPointerDownHandler : IEventHandler
{
    void OnPointerDown(PointerEventData data);
}

public interface IPointerUpHandler : IEventHandler
{
    /// <summary>
    /// TrackControl releases its holder only if this is the same data object that OnPointerDown
    /// got.
    /// </summary>
    void OnPointerUp(PointerEventData data);
}

public interface IPointerClickHandler : IEventHandler
{
    void OnPointerClick(PointerEventData data);
}

public interface IPointerMoveHandler : IEventHandler
{
    void OnPointerMove(PointerEventData data);
}

public interface IPointerEnterHandler : IEventHandler
{
    void OnPointerEnter(PointerEventData data);
}

public interface IPointerExitHandler : IEventHandler
{
    void OnPointerExit(PointerEventData data);
}

public interface IMoveHandler : IEventHandler
{
    void OnMove(AxisEventData data);
}

public interface IDropHandler : IEventHandler
{
    void OnDrop(PointerEventData data);
}

public interface IScrollHandler : IEventHandler
{
    void OnScroll(PointerEventData data);
}

public interface ISubmitHandler : IEventHandler
{
    void OnSubmit(BaseEventData data);
}

public interface ICancelHandler : IEventHandler
{
    void OnCancel(BaseEventData data);
}

public interface ISelectHandler : IEventHandler
{
    /// <summary>
    /// SelectedObject is already the new one; calling Select from here is refused with a logged
    /// error.
    /// </summary>
    void OnSelect(BaseEventData data);
}

public interface IDeselectHandler : IEventHandler
{
    /// <summary>
    /// Runs before Select replaces the selection, so SelectedObject is still the old one.
    /// </summary>
    void OnDeselect(BaseEventData data);
}

public interface IUpdateSelectedHandler : IEventHandler
{
    /// <summary>
    /// Sent in each Update of the current event system, ahead of navigation, which learns through
    /// data.Use() that the keys are taken.
    /// </summary>
    void OnUpdateSelected(BaseEventData data);
}
