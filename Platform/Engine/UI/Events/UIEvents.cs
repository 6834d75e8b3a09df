/*
 * Turns an event kind into a typed interface call on the components of an object. The kind's
 * number picks an entry of one static table, and that entry knows which interface a component must
 * have, which data class the call needs and which method to call. Execute delivers to one object,
 * FindHandler climbs the hierarchy without calling anything, and ExecuteUpwards does the second
 * and then the first. All of them put components through the same readiness test, so an object
 * that was found is judged by the same rule when the event is delivered.
 */
namespace Engine.UI;

/// <summary>Delivers events to the components of an object.</summary>
public static class UIEvents
{
    /// <summary>
    /// Indexed by the number of a UIEventKind, so the order here must be the order of that enum: an
    /// entry added or moved on one side only would send events to the wrong interface.
    /// </summary>
    private static readonly Receiver[] Receivers =
    [
        new Receiver<IBeginDragHandler, PointerEventData>(static (h, d) => h.OnBeginDrag(d)),
        new Receiver<IDragHandler, PointerEventData>(static (h, d) => h.OnDrag(d)),
        new Receiver<IEndDragHandler, PointerEventData>(static (h, d) => h.OnEndDrag(d)),
        new Receiver<IInitializePotentialDragHandler, PointerEventData>(static (h, d) => h.OnInitializePotentialDrag(d)),
        new Receiver<IPointerDownHandler, PointerEventData>(static (h, d) => h.OnPointerDown(d)),
        new Receiver<IPointerUpHandler, PointerEventData>(static (h, d) => h.OnPointerUp(d)),
        new Receiver<IPointerClickHandler, PointerEventData>(static (h, d) => h.OnPointerClick(d)),
        new Receiver<IPointerMoveHandler, PointerEventData>(static (h, d) => h.OnPointerMove(d)),
        new Receiver<IPointerEnterHandler, PointerEventData>(static (h, d) => h.OnPointerEnter(d)),
        new Receiver<IPointerExitHandler, PointerEventData>(static (h, d) => h.OnPointerExit(d)),
        new Receiver<IMoveHandler, AxisEventData>(static (h, d) => h.OnMove(d)),
        new Receiver<IDropHandler, PointerEventData>(static (h, d) => h.OnDrop(d)),
        new Receiver<IScrollHandler, PointerEventData>(static (h, d) => h.OnScroll(d)),
        new Receiver<ISubmitHandler, BaseEventData>(static (h, d) => h.OnSubmit(d)),
        new Receiver<ICancelHandler, BaseEventData>(static (h, d) => h.OnCancel(d)),
        new Receiver<ISelectHandler, BaseEventData>(static (h, d) => h.OnSelect(d)),
        new Receiver<IDeselectHandler, BaseEventData>(static (h, d) => h.OnDeselect(d)),
        new Receiver<IUpdateSelectedHandler, BaseEventData>(static (h, d) => h.OnUpdateSelected(d)),
    ];

    /// <summary>
    /// The untyped face of an entry, which lets receivers for different interfaces and data classes
    /// share one array.
    /// </summary>
    private abstract class Receiver
    {
        internal abstract bool Handles(Component component);

        /// <summary>False when the data is not of the kind that the event needs.</summary>
        internal abstract bool Deliver(Component component, BaseEventData? data);
    }

    private sealed class Receiver<THandler, TData>(Action<THandler, TData> call) : Receiver
        where THandler : class, IEventHandler
        where TData : BaseEventData
    {
        internal override bool Handles(Component component) => component is THandler;

        internal override bool Deliver(Component component, BaseEventData? data)
        {
            // Null data fails this test too, so such an event counts as not handled and the
            // handler is not called.
            if (data is not TData fitting)
                return false;
            call((THandler)(object)component, fitting);
            return true;
        }
    }

    /// <summary>
    /// Hands an event to every active component of the object that takes it. False when there was none. A handler
    /// that fails is logged, the others still get the event.
    /// </summary>
    public static bool Execute(GameObject? target, UIEventKind kind, BaseEventData? data)
    {
        // A null target is allowed: ExecuteUpwards passes on whatever FindHandler gave.
        if (target == null || !target!.ActiveInHierarchy)
            return false;

        Receiver receiver = Receivers[(int)kind];
        bool handled = false;
        // Handlers run inside the loop and may add or remove components, so it does not walk the
        // object's own list.
        using var components = Snapshot<Component>.Of(target.ComponentList);
        foreach (Component component in components.Items)
        {
            // Tested right before each delivery, so a component that an earlier handler has
            // destroyed or disabled is passed over.
            if (!IsReady(component, receiver))
                continue;
            try
            {
                // When the handler throws, the assignment is not reached: a failed call does not
                // count as handled, but an earlier success stays.
                handled |= receiver.Deliver(component, data);
            }
            catch (Exception error)
            {
                Log.Exception(error, component);
            }
        }
        return handled;
    }

    /// <summary>Hands an event to the object or, when it does not take it, to its nearest ancestor that does, and gives that one.</summary>
    public static GameObject? ExecuteUpwards(GameObject? start, UIEventKind kind, BaseEventData data)
    {
        // The search ends at the nearest taker. If that one throws or the data does not fit, the
        // result is null and no higher ancestor is tried.
        GameObject? handler = FindHandler(start, kind);
        return Execute(handler, kind, data) ? handler : null;
    }

    /// <summary>The object itself or its nearest ancestor that takes an event.</summary>
    public static GameObject? FindHandler(GameObject? start, UIEventKind kind)
    {
        if (start == null)
            return null;
        Receiver receiver = Receivers[(int)kind];
        for (Transform? level = start!.Transform; level != null; level = level.Parent)
        {
            // Only this level is skipped; its ancestors may still be active and are looked at
            // next.
            if (!level.GameObject.ActiveInHierarchy)
                continue;
            foreach (Component component in level.GameObject.ComponentList)
            {
                if (IsReady(component, receiver))
                    return level.GameObject;
            }
        }
        return null;
    }

    /// <summary>
    /// Components that are not a Behaviour have no enabled state and pass without that test.
    /// </summary>
    private static bool IsReady(Component component, Receiver receiver) =>
        !component.IsDestroyed && receiver.Handles(component) && component is not Behaviour { IsActiveAndEnabled: false };
}
