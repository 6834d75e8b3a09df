using System.Numerics;

namespace Engine.UI;

/// <summary>
/// What the event system knows of one pointer (a finger, a mouse button, a pen). One record lives as long as its
/// pointer and goes through all of its events. Places are in screen pixels, (0, 0) at the lower left.
/// </summary>
public sealed class PointerEventData(EventSystem? eventSystem) : BaseEventData(eventSystem)
{
    public const int LeftMouse = -1;
    public const int RightMouse = -2;
    public const int MiddleMouse = -3;

    /// <summary>The finger's number, or one of the negative numbers of the mouse's buttons.</summary>
    public int PointerId { get; set; }

    public int DisplayIndex { get; set; }

    public PointerButton Button { get; set; }

    public Vector2 Position { get; set; }

    /// <summary>Movement since the last frame.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 ScrollDelta { get; set; }

    public Vector2 PressPosition { get; set; }

    /// <summary>Clicks on the same object in quick succession.</summary>
    public int ClickCount { get; set; }

    /// <summary>Unscaled time of the last click.</summary>
    public float ClickTime { get; set; }

    public bool IsEligibleForClick { get; set; }

    public bool UsesDragThreshold { get; set; } = true;

    public bool IsDragging { get; set; }

    /// <summary>From the press to the release.</summary>
    internal bool IsDown { get; set; }

    /// <summary>The pointer has left the object itself, not only gone on to one of its children.</summary>
    public bool IsFullyExited { get; set; }

    /// <summary>The pointer has come back from one of the object's children.</summary>
    public bool IsReentered { get; set; }

    /// <summary>The object that took the press.</summary>
    public GameObject? PointerPress
    {
        get;
        set
        {
            if (ReferenceEquals(field, value))
                return;
            LastPress = field;
            field = value;
        }
    }

    public GameObject? LastPress { get; private set; }

    /// <summary>The object that was under the pointer at the press, whether or not it took it.</summary>
    public GameObject? RawPointerPress { get; set; }

    public GameObject? PointerEnter { get; set; }

    public GameObject? PointerDrag { get; set; }

    public GameObject? PointerClick { get; set; }

    /// <summary>The objects that the pointer is in, innermost first.</summary>
    public List<GameObject> Hovered { get; } = [];

    public RaycastResult CurrentRaycast { get; set; }

    public RaycastResult PressRaycast { get; set; }

    public Camera? EnterEventCamera => CurrentRaycast.Raycaster == null ? null : CurrentRaycast.Raycaster!.EventCamera;

    public Camera? PressEventCamera => PressRaycast.Raycaster == null ? null : PressRaycast.Raycaster!.EventCamera;

    public bool IsPointerMoving => Delta != Vector2.Zero;

    public bool IsScrolling => ScrollDelta != Vector2.Zero;

    // What only pens and some touch screens tell.
    public float Pressure { get; set; }

    public float TangentialPressure { get; set; }

    public float AltitudeAngle { get; set; }

    public float AzimuthAngle { get; set; }

    public float Twist { get; set; }

    public Vector2 Tilt { get; set; }

    public PenStatus PenStatus { get; set; }

    public Vector2 Radius { get; set; }

    public Vector2 RadiusVariance { get; set; }
}
