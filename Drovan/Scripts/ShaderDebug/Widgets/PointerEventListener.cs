/*
 * Passes each pointer callback on to the event of the same kind, with the same data, and does
 * nothing when that event has no subscriber. ShaderDebugField listens to the clicks.
 */
using Engine;
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>Turns what a pointer does to a graphic into events.</summary>
public sealed class PointerEventListener : SceneComponent, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
{
    public event Action<PointerEventData>? PointerDown;

    public event Action<PointerEventData>? PointerUp;

    public event Action<PointerEventData>? PointerClick;

    public void OnPointerDown(PointerEventData data) => PointerDown?.Invoke(data);

    public void OnPointerUp(PointerEventData data) => PointerUp?.Invoke(data);

    public void OnPointerClick(PointerEventData data) => PointerClick?.Invoke(data);
}
