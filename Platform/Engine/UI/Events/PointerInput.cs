using System.Numerics;

namespace Engine.UI;

/// <summary>What a pointer did since the last sample.</summary>
public struct PointerSample
{
    public int PointerId;
    public PointerButton Button;
    public Vector2 Position;
    public Vector2 ScrollDelta;
    public bool IsPressed;
    public bool IsReleased;

    /// <summary>A finger that leaves the screen is gone; a mouse stays. Gone without a release, it clicks and drops nothing.</summary>
    public bool IsGone;

    /// <summary>Another button of the same mouse: it presses and drags, but the first one does the hovering.</summary>
    public bool IsSecondary;
    public float Pressure;
    public Vector2 Radius;
    public Vector2 RadiusVariance;
    public float AltitudeAngle;
    public float AzimuthAngle;

    // What only pens tell.
    public Vector2 Tilt;
    public float Twist;
    public PenStatus PenStatus;
}

/// <summary>Follows the pointers of an event system and sends their events.</summary>
public sealed partial class PointerInput(EventSystem eventSystem)
{
    private const float DoubleClickSeconds = 0.3f;

    private readonly Dictionary<int, PointerEventData> _pointers = [];
    private readonly List<RaycastResult> _hits = [];

    /// <summary>Told what lies under a pointer that comes down, if anything, before that hears of it.</summary>
    internal static UIEvent<GameObject?> Pressing { get; } = new();

    /// <summary>Takes one step of one pointer: moves, then a press, then a release, then drags and scrolls.</summary>
    public void Process(in PointerSample sample)
    {
        if (Arrive(sample) is not { } data)
            return;
        if (sample.IsPressed)
            Press(data); // the way to the place of the press is no drag
        else
            Drag(data);
        if (data.IsScrolling)
            UIEvents.ExecuteUpwards(data.CurrentRaycast.GameObject, UIEventKind.Scroll, data);
        if (sample.IsReleased)
        {
            Look(data); // what was dragged may have gone elsewhere
            Release(data, data.CurrentRaycast.GameObject);
        }
        if (sample.IsGone || !Follows(data)) // a handler has stopped the event system
            Remove(data);
    }

    /// <summary>Ends all presses, drags and hovering, without a click or a drop.</summary>
    internal void ReleaseAll()
    {
        foreach (PointerEventData data in _pointers.Values.ToArray())
            Remove(data);
    }

    private void Remove(PointerEventData data)
    {
        if (Follows(data))
            _pointers.Remove(data.PointerId);
        Cancel(data);
        Leave(data, target: null);
        data.PointerEnter = null;
    }

    private bool Follows(PointerEventData data) => ReferenceEquals(_pointers.GetValueOrDefault(data.PointerId), data);

    /// <summary>A press that was taken away ends like one that is let go over nothing.</summary>
    private static void Cancel(PointerEventData data)
    {
        if (data.IsDown)
            Release(data, under: null);
    }

    private PointerEventData GetData(in PointerSample sample)
    {
        if (!_pointers.TryGetValue(sample.PointerId, out PointerEventData? data))
        {
            data = new PointerEventData(eventSystem) { PointerId = sample.PointerId, Position = sample.Position };
            _pointers.Add(sample.PointerId, data);
        }
        data.Reset();
        data.Button = sample.Button;
        data.Delta = sample.IsPressed && sample.PointerId >= 0 ? Vector2.Zero : sample.Position - data.Position;
        data.Position = sample.Position;
        data.ScrollDelta = sample.ScrollDelta;
        data.Pressure = sample.Pressure;
        data.Radius = sample.Radius;
        data.RadiusVariance = sample.RadiusVariance;
        data.AltitudeAngle = sample.AltitudeAngle;
        data.AzimuthAngle = sample.AzimuthAngle;
        data.Tilt = sample.Tilt;
        data.Twist = sample.Twist;
        data.PenStatus = sample.PenStatus;
        return data;
    }

    /// <summary>
    /// Brings a pointer to its new place. Listeners may move or remove what is there, or restart the event system: then
    /// what they have left there is entered too, before it gets anything else. Null when they have stopped the event system.
    /// </summary>
    private PointerEventData? Arrive(in PointerSample sample)
    {
        const int mostChanges = 4;
        PointerEventData data = GetData(sample);
        if (sample.IsPressed)
            Cancel(data); // the release of the press before was not seen
        for (int changes = 0; changes <= mostChanges; changes++)
        {
            if (!Follows(data))
            {
                if (!eventSystem.IsActiveAndEnabled)
                    return null;
                data = GetData(sample);
            }
            Look(data);
            if (sample.IsSecondary || !(Hover(data) | (changes == 0 && TellMove(data))))
                break;
        }
        return data;
    }

    private void Look(PointerEventData data)
    {
        eventSystem.RaycastAll(data, _hits);
        data.CurrentRaycast = _hits.Count > 0 ? _hits[0] : default;
    }

    private static bool TellMove(PointerEventData data)
    {
        if (!data.IsPointerMoving)
            return false;
        bool isHeard = false;
        using var hovered = Snapshot<GameObject>.Of(data.Hovered);
        foreach (GameObject target in hovered.Items)
            isHeard |= UIEvents.Execute(target, UIEventKind.PointerMove, data);
        return isHeard;
    }

    private void Press(PointerEventData data)
    {
        GameObject? under = data.CurrentRaycast.GameObject;
        Pressing.Invoke(under);
        data.IsEligibleForClick = true;
        data.IsDragging = false;
        data.UsesDragThreshold = true;
        data.PressPosition = data.Position;
        data.PressRaycast = data.CurrentRaycast;
        data.RawPointerPress = under;

        // A press beside the selected object takes the selection away.
        GameObject? selectable = UIEvents.FindHandler(under, UIEventKind.Select);
        if (!ReferenceEquals(selectable, eventSystem.SelectedObject))
            eventSystem.Select(null, data);

        GameObject? clickable = UIEvents.FindHandler(under, UIEventKind.PointerClick);
        GameObject? pressed = UIEvents.ExecuteUpwards(under, UIEventKind.PointerDown, data).Alive() ?? clickable;
        float now = (float)Time.UnscaledNow;
        bool again = ReferenceEquals(pressed, data.LastPress) && pressed != null && now - data.ClickTime < DoubleClickSeconds;
        data.ClickCount = again ? data.ClickCount + 1 : 1;
        data.ClickTime = now;
        data.IsDown = true;
        data.PointerPress = pressed;
        data.PointerClick = clickable;
        data.PointerDrag = UIEvents.FindHandler(under, UIEventKind.Drag);
        UIEvents.Execute(data.PointerDrag, UIEventKind.InitializePotentialDrag, data);
    }

    private void Drag(PointerEventData data)
    {
        if (!data.IsPointerMoving || data.PointerDrag == null)
            return;
        if (!data.IsDragging)
        {
            float threshold = eventSystem.PixelDragThreshold;
            if (data.UsesDragThreshold && Vector2.DistanceSquared(data.PressPosition, data.Position) < threshold * threshold)
                return;
            GameObject dragged = data.PointerDrag;
            UIEvents.Execute(dragged, UIEventKind.BeginDrag, data);
            if (!data.IsDown)
            {
                // A listener has stopped the event system. The others have heard of the beginning only after that.
                (data.IsDragging, data.PointerDrag) = (true, dragged);
                Release(data, under: null);
                return;
            }
            data.IsDragging = true;
        }

        // What is dragged by another object than the pressed one is no click any more.
        if (!ReferenceEquals(data.PointerPress, data.PointerDrag))
        {
            UIEvents.Execute(data.PointerPress, UIEventKind.PointerUp, data);
            data.IsEligibleForClick = false;
            data.PointerPress = null;
            data.RawPointerPress = null;
        }
        UIEvents.Execute(data.PointerDrag, UIEventKind.Drag, data);
    }

    private static void Release(PointerEventData data, GameObject? under)
    {
        data.IsDown = false;
        UIEvents.Execute(data.PointerPress, UIEventKind.PointerUp, data);
        GameObject? clickable = UIEvents.FindHandler(under, UIEventKind.PointerClick);
        if (data.IsEligibleForClick && data.PointerClick != null && ReferenceEquals(data.PointerClick, clickable))
            UIEvents.Execute(clickable, UIEventKind.PointerClick, data);
        if (data.IsDragging && data.PointerDrag != null)
            UIEvents.ExecuteUpwards(under, UIEventKind.Drop, data);

        data.IsEligibleForClick = false;
        data.PointerPress = null;
        data.RawPointerPress = null;
        data.PointerClick = null;
        if (data.IsDragging && data.PointerDrag != null)
            UIEvents.Execute(data.PointerDrag, UIEventKind.EndDrag, data);
        data.IsDragging = false;
        data.PointerDrag = null;
    }

    /// <summary>
    /// Sends exits from the inside out up to the common ancestor, then enters for all that is new. Each is noted before it
    /// is sent, since a listener may begin anew with the pointer. True when somebody has heard of one.
    /// </summary>
    private bool Hover(PointerEventData data)
    {
        GameObject? left = data.PointerEnter, target = data.CurrentRaycast.GameObject;
        bool isHeard = Leave(data, target);
        data.PointerEnter = target.Alive();
        while (Follows(data) && FindNotEntered(data, target) is { } entered)
        {
            data.IsReentered = left != null && left.Transform.IsChildOf(entered.Transform);
            isHeard |= UIEvents.Execute(entered, UIEventKind.PointerEnter, data);
        }
        return isHeard;
    }

    /// <summary>Sends exits to all that the pointer is in but a target and what is above it.</summary>
    private static bool Leave(PointerEventData data, GameObject? target)
    {
        bool isHeard = false;
        for (int i = 0; i < data.Hovered.Count;)
        {
            GameObject hovered = data.Hovered[i];
            if (hovered != null && target != null && target.Transform.IsChildOf(hovered.Transform))
            {
                i++;
                continue;
            }
            data.Hovered.RemoveAt(i);
            data.IsFullyExited = true;
            isHeard |= UIEvents.Execute(hovered, UIEventKind.PointerExit, data);
        }
        return isHeard;
    }

    /// <summary>Notes the innermost object at or above a target that the pointer was not in, and gives it.</summary>
    private static GameObject? FindNotEntered(PointerEventData data, GameObject? target)
    {
        int place = 0;
        for (Transform? level = target == null ? null : target.Transform; level != null; level = level.Parent, place++)
        {
            if (data.Hovered.Contains(level.GameObject))
                continue;
            data.Hovered.Insert(place, level.GameObject);
            return level.GameObject;
        }
        return null;
    }
}
