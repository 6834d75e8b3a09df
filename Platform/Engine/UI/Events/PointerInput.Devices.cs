using System.Numerics;

namespace Engine.UI;

public sealed partial class PointerInput
{
    /// <summary>The last word of the pen: it reports changes only.</summary>
    private PenEvent? _pen;

    /// <summary>
    /// Takes this frame's input. On a touch screen fingers are the pointers, elsewhere the mouse is: the touches that
    /// input makes from it would click everything twice. A pen moves one of them and adds what it alone knows.
    /// </summary>
    internal void ProcessInput()
    {
        if (Input.PenEvents.Length > 0)
            _pen = Input.PenEvents[^1];
        if (Input.HasTouchScreen)
        {
            foreach (Touch touch in Input.Touches)
                Process(WithPen(FromTouch(touch)));
        }
        else if (Input.MousePresent)
        {
            ProcessMouse();
        }
    }

    private static PointerSample FromTouch(in Touch touch) => new()
    {
        PointerId = touch.FingerId,
        Position = touch.Position,
        IsPressed = touch.Phase == TouchPhase.Began,
        IsReleased = touch.Phase is TouchPhase.Ended or TouchPhase.Canceled,
        IsGone = touch.Phase is TouchPhase.Ended or TouchPhase.Canceled,
        Pressure = touch.Pressure,
        Radius = new Vector2(touch.Radius),
        RadiusVariance = new Vector2(touch.RadiusVariance),
        AltitudeAngle = touch.AltitudeAngle,
        AzimuthAngle = touch.AzimuthAngle,
    };

    private void ProcessMouse()
    {
        Vector2 position = Input.MousePosition;
        for (int button = 0; button < 3; button++)
        {
            bool isPressed = Input.GetMouseButtonDown(button), isReleased = Input.GetMouseButtonUp(button);
            bool isActive = isPressed || isReleased || Input.GetMouseButton(button);
            if (button > 0 && !isActive)
                continue;
            Process(WithPen(new PointerSample
            {
                PointerId = PointerEventData.LeftMouse - button,
                Button = (PointerButton)button,
                Position = position,
                ScrollDelta = button == 0 ? Input.MouseScrollDelta : Vector2.Zero,
                IsPressed = isPressed,
                IsReleased = isReleased,
                IsGone = button > 0 && isReleased,
                IsSecondary = button > 0,
                Pressure = isActive && !isReleased ? 1 : 0,
            }));
        }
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
