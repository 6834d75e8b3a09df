using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A button of the mouse went down or up or, without a button, the wheel turned; with the place where that happened.</summary>
internal readonly record struct MouseAct(Vector2 Position, int? Button, bool Pressed, Vector2 Scroll);

public static partial class Input
{
    /// <summary>The finger that the mouse plays.</summary>
    private const ulong MouseFinger = ulong.MaxValue;

    private static readonly ButtonStates MouseButtons = new(16);
    private static readonly TouchTracker Fingers = new();
    private static readonly List<PenEvent> Penned = [];
    private static readonly List<InputEvent> Diverted = [];
    private static bool _diverts;

    /// <summary>What the mouse itself did in this frame, in order; not what a finger did in its name.</summary>
    internal static List<MouseAct> MouseActs { get; } = [];

    /// <summary>Where the mouse itself is, wherever a finger has put <see cref="MousePosition"/>.</summary>
    internal static Vector2 OwnMousePosition { get; private set; }

    /// <summary>In pixels of the picture, from its lower left corner.</summary>
    public static Vector2 MousePosition { get; private set; }

    /// <summary>In notches of this frame, right and away from the user being positive.</summary>
    public static Vector2 MouseScrollDelta { get; private set; }

    /// <summary>Pixels of this frame; goes on while the cursor is locked.</summary>
    public static Vector2 MouseMovement { get; private set; }

    /// <summary>The mouse stays in its place, whatever its events say, and only turns the axes.</summary>
    internal static bool IsMouseLocked { get; set; }

    public static bool MousePresent { get; internal set; } = true;

    /// <summary>Whether the left mouse button acts as a finger, so that a game for phones can be played with a mouse.</summary>
    public static bool TouchesFromMouse { get; set; } = true;

    /// <summary>Whether the first finger moves the mouse and holds its left button.</summary>
    public static bool SimulateMouseWithTouches { get; set; } = true;

    /// <summary>Off: a finger counts only while no other is down.</summary>
    public static bool MultiTouchEnabled { get; set; } = true;

    public static bool TouchSupported => TouchesFromMouse || HasTouchScreen;

    public static bool TouchPressureSupported => HasTouchScreen;

    public static bool HasPen { get; internal set; }

    public static ReadOnlySpan<Touch> Touches => Fingers.Touches;

    /// <summary>What pens did in this frame.</summary>
    public static ReadOnlySpan<PenEvent> PenEvents => CollectionsMarshal.AsSpan(Penned);

    /// <summary>The last time that a pen came down or went up; all zero when none has, or after it was cleared.</summary>
    public static PenEvent LastPenContact { get; private set; }

    internal static bool HasTouchScreen { get; set; }

    /// <summary>What the pointers did in this frame while they were diverted, in order.</summary>
    internal static ReadOnlySpan<InputEvent> DivertedEvents => CollectionsMarshal.AsSpan(Diverted);

    /// <summary>0 left, 1 right, 2 middle, then the others.</summary>
    public static bool GetMouseButton(int button) => MouseButtons.IsHeld(button);

    public static bool GetMouseButtonDown(int button) => MouseButtons.WentDown(button);

    public static bool GetMouseButtonUp(int button) => MouseButtons.WentUp(button);

    public static void ClearLastPenContact() => LastPenContact = default;

    public static void ResetPenEvents()
    {
        Penned.Clear();
        ClearLastPenContact();
    }

    /// <summary>Whether one of <see cref="Touches"/> is played by the mouse.</summary>
    internal static bool IsTouchOfMouse(int index) => Fingers.SourceOf(index) == MouseFinger;

    /// <summary>
    /// While on, presses, the wheel, fingers and pens go to <see cref="DivertedEvents"/> and the game sees none of them.
    /// What is held at that moment is let go. The mouse's place stays known to both.
    /// </summary>
    internal static void DivertPointers(bool on)
    {
        _diverts = on;
        if (!on)
            return;
        MouseButtons.ReleaseAll();
        MouseActs.Clear();
        Fingers.CancelAll();
    }

    private static bool Divert(in InputEvent change)
    {
        bool isOfPointer = change.Kind is InputEventKind.MouseMove or InputEventKind.MouseButton or InputEventKind.MouseWheel
            or InputEventKind.Touch or InputEventKind.Pen or InputEventKind.LetGo;
        if (!_diverts || !isOfPointer)
            return false;
        Diverted.Add(change);
        return change.Kind is not (InputEventKind.MouseMove or InputEventKind.LetGo);
    }

    /// <summary>Turns that follow one another in one place are one act.</summary>
    private static void ApplyWheel(Vector2 notches)
    {
        MouseScrollDelta += notches;
        if (MouseActs is [.., { Button: null } last] && last.Position == OwnMousePosition)
            MouseActs[^1] = last with { Scroll = last.Scroll + notches };
        else
            MouseActs.Add(new MouseAct(OwnMousePosition, null, false, notches));
    }

    private static void ApplyTouch(in InputEvent change)
    {
        var phase = (TouchPhase)change.Code;
        if (phase == TouchPhase.Began && !MultiTouchEnabled && Fingers.AnyDown)
            return;
        Fingers.Take(change);

        if (!SimulateMouseWithTouches || !Fingers.IsFirst(change.Finger))
            return;
        MouseMovement += change.Position - MousePosition;
        MousePosition = change.Position;
        if (phase != TouchPhase.Moved)
            MouseButtons.Set(0, phase == TouchPhase.Began);
    }
}
