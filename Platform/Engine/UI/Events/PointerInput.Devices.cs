using System.Numerics;

namespace Engine.UI;

public sealed partial class PointerInput
{
    /// <summary>Left, right and middle: each is a pointer of its own.</summary>
    private const int MouseButtonCount = 3;

    /// <summary>The last word of the pen: it reports changes only.</summary>
    private PenEvent? _pen;

    /// <summary>
    /// Takes this frame's input. The mouse and each finger are pointers, but not what input makes of one for the other:
    /// that would click everything twice. A pen moves one of them and adds what it alone knows.
    /// </summary>
    internal void ProcessInput()
    {
        if (Input.PenEvents.Length > 0)
            _pen = Input.PenEvents[^1];
        if (Input.MousePresent)
            ProcessMouse();
        for (int i = 0; i < Input.Touches.Length; i++)
        {
            if (!Input.IsTouchOfMouse(i))
                ProcessTouch(Input.Touches[i]);
        }
        while (FindAbandoned() is { } finger)
            Remove(finger);
    }

    /// <summary>A finger comes down where it began, however far it has moved in the same frame.</summary>
    private void ProcessTouch(Touch touch)
    {
        var sample = new PointerSample
        {
            PointerId = touch.FingerId,
            Position = touch.Position,
            IsReleased = touch.Phase == TouchPhase.Ended,
            IsGone = touch.Phase is TouchPhase.Ended or TouchPhase.Canceled,
            Pressure = touch.Pressure,
            Radius = new Vector2(touch.Radius),
            RadiusVariance = new Vector2(touch.RadiusVariance),
            AltitudeAngle = touch.AltitudeAngle,
            AzimuthAngle = touch.AzimuthAngle,
        };
        if (touch.Phase == TouchPhase.Began)
            Take(sample with { Position = touch.RawPosition, IsPressed = true });
        if (touch.Phase != TouchPhase.Began || touch.Position != touch.RawPosition)
            Take(sample);
    }

    /// <summary>Each press, release and turn of the wheel counts where it happened, however many a slow frame holds.</summary>
    private void ProcessMouse()
    {
        CancelLostPresses();
        Vector2 position = Input.OwnMousePosition;
        Span<bool> isUpToDate = stackalloc bool[MouseButtonCount];
        for (int i = 0; i < Input.MouseActs.Count; i++)
        {
            MouseAct act = Input.MouseActs[i];
            int button = act.Button ?? 0;
            if ((uint)button >= MouseButtonCount)
                continue;
            if (act.Pressed && i > 0)
                CanvasUpdates.Run(); // the click before may have opened something that lies over this place now
            bool isReleased = act.Button is not null && !act.Pressed;
            if (button > 0)
            {
                if (act.Pressed && IsDown(button))
                    Cancel(_pointers[PointerEventData.LeftMouse - button]);
                Take(FromMouse(0, act.Position, IsDown(0))); // it does the hovering, which comes first
                if (IsDown(0))
                    Take(FromMouse(0, act.Position, isHeld: true)); // what it drags may have come under it only now
                isUpToDate[0] = act.Position == position;
            }
            Take(FromMouse(button, act.Position, isHeld: act.Pressed || !isReleased && IsDown(button)) with
            {
                ScrollDelta = act.Scroll,
                IsPressed = act.Pressed,
                IsReleased = isReleased,
                IsGone = button > 0 && isReleased,
            });
            isUpToDate[button] = act.Position == position;
        }
        for (int button = 0; button < MouseButtonCount; button++)
        {
            if (!isUpToDate[button] && (button == 0 || IsDown(button)))
                Take(FromMouse(button, position, IsDown(button)));
        }
    }

    /// <summary>A button that is up without having been released: the window was put aside, or a dialog has taken the pointers.</summary>
    private void CancelLostPresses()
    {
        for (int button = 0; button < MouseButtonCount; button++)
        {
            bool isLost = IsDown(button) && !Input.GetMouseButton(button);
            foreach (MouseAct act in Input.MouseActs)
                isLost &= act.Button != button;
            if (isLost)
                Cancel(_pointers[PointerEventData.LeftMouse - button]);
        }
    }

    private bool IsDown(int button) => _pointers.TryGetValue(PointerEventData.LeftMouse - button, out PointerEventData? data) && data.IsDown;

    private static PointerSample FromMouse(int button, Vector2 position, bool isHeld) => new()
    {
        PointerId = PointerEventData.LeftMouse - button,
        Button = (PointerButton)button,
        Position = position,
        IsSecondary = button > 0,
        Pressure = isHeld ? 1 : 0,
    };

    /// <summary>A handler may have stopped the event system in the middle of the frame's input.</summary>
    private void Take(in PointerSample sample)
    {
        if (eventSystem.IsActiveAndEnabled)
            Process(WithPen(sample));
    }

    /// <summary>A finger whose end was not seen, since a dialog had the pointers then or another event system was the current one.</summary>
    private PointerEventData? FindAbandoned()
    {
        foreach (PointerEventData data in _pointers.Values)
        {
            bool isThere = data.PointerId < 0;
            for (int i = 0; i < Input.Touches.Length; i++)
                isThere |= Input.Touches[i].FingerId == data.PointerId && !Input.IsTouchOfMouse(i);
            if (!isThere)
                return data;
        }
        return null;
    }

    /// <summary>A pointer that stands where the pen is was moved by it.</summary>
    private PointerSample WithPen(PointerSample sample)
    {
        if (_pen is not { } pen || Vector2.DistanceSquared(pen.Position, sample.Position) > 1)
            return sample;
        sample.Pressure = pen.Pressure;
        sample.Tilt = pen.Tilt;
        sample.Twist = pen.Twist;
        sample.PenStatus = pen.Status;
        return sample;
    }
}
