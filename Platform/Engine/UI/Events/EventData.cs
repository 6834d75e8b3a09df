using System.Numerics;

namespace Engine.UI;

/// <summary>What every event of the user interface carries.</summary>
public class BaseEventData(EventSystem? eventSystem)
{
    public EventSystem? EventSystem { get; } = eventSystem;

    /// <summary>Marked by a handler that wants nobody else to act on the event.</summary>
    public bool IsUsed { get; private set; }

    /// <summary>The event system's selected object.</summary>
    public GameObject? SelectedObject
    {
        get => EventSystem == null ? null : EventSystem!.SelectedObject;
        set
        {
            if (EventSystem != null)
                EventSystem!.Select(value, this);
        }
    }

    public void Use() => IsUsed = true;

    public void Reset() => IsUsed = false;
}

/// <summary>A move of the selection by keys or a stick.</summary>
public sealed class AxisEventData(EventSystem? eventSystem) : BaseEventData(eventSystem)
{
    /// <summary>As it was entered, up to length 1 on each axis.</summary>
    public Vector2 MoveVector { get; set; }

    public MoveDirection MoveDirection { get; set; } = MoveDirection.None;
}
