using System.Numerics;

namespace Engine.UI;

/// <summary>
/// Gives its canvas the pointers for as long as it is enabled, as a dialog of the operating system has them: the game
/// sees no press and has no focus, and the cursor is free and visible. It needs no event system. The canvas has to lie on
/// top and to cover the screen with something that rays hit.
/// </summary>
[RequireComponent(typeof(GraphicRaycaster))]
public sealed class ModalCanvas : SceneComponent
{
    /// <summary>The last one has the pointers.</summary>
    private static readonly List<ModalCanvas> Open = [];

    private static (CursorLockMode LockState, bool Visible) _gameCursor;

    /// <summary>The frame whose events were taken: a canvas below must not get the click that closed the one above.</summary>
    private static int _servedFrame;

    private PointerInput? _pointers;
    private Vector2 _mouse;

    protected override void OnEnable()
    {
        _mouse = Input.MousePosition;
        Open.Add(this);
        if (Open.Count > 1)
            return;
        Input.DivertPointers(true);
        App.IsBehindDialog = true;
        _gameCursor = (Cursor.LockState, Cursor.Visible);
        (Cursor.LockState, Cursor.Visible) = (CursorLockMode.None, true);
    }

    protected override void OnDisable()
    {
        Open.Remove(this);
        if (Open.Count > 0)
            return;
        Input.DivertPointers(false);
        App.IsBehindDialog = false;
        if (Cursor.LockState == CursorLockMode.None && Cursor.Visible) // else the game has chosen anew meanwhile
            (Cursor.LockState, Cursor.Visible) = _gameCursor;
    }

    protected override void Update()
    {
        if (Open[^1] != this || _servedFrame == Time.FrameCount)
            return;
        _servedFrame = Time.FrameCount;
        foreach (ref readonly InputEvent change in Input.DivertedEvents)
        {
            if (change.Kind == InputEventKind.LetGo)
                _pointers?.ReleaseAll();
            else if (ToSample(change) is { } sample)
                (_pointers ??= CreatePointers()).Process(sample);
            if (this == null || !IsActiveAndEnabled)
                return;
        }
    }

    /// <summary>Their event system is never enabled, so that the game's own one stays the current one.</summary>
    private PointerInput CreatePointers()
    {
        var holder = new GameObject("Modal pointers");
        holder.SetActive(false);
        holder.Transform.SetParent(Transform, worldPositionStays: false);
        return holder.AddComponent<EventSystem>()!.Pointers;
    }

    private PointerSample? ToSample(in InputEvent change)
    {
        var mouse = new PointerSample { PointerId = PointerEventData.LeftMouse, Position = _mouse };
        switch (change.Kind)
        {
            case InputEventKind.MouseMove:
                return mouse with { Position = _mouse = change.Position };
            case InputEventKind.MouseButton when change.Code == 0:
                return mouse with { IsPressed = change.Pressed, IsReleased = !change.Pressed };
            case InputEventKind.MouseWheel:
                return mouse with { ScrollDelta = change.Delta };
            case InputEventKind.Touch:
                var phase = (TouchPhase)change.Code;
                return new PointerSample
                {
                    PointerId = (int)(change.Finger & int.MaxValue),
                    Position = change.Position,
                    IsPressed = phase == TouchPhase.Began,
                    IsReleased = phase == TouchPhase.Ended,
                    IsGone = phase is TouchPhase.Ended or TouchPhase.Canceled,
                };
            default:
                return null;
        }
    }
}
