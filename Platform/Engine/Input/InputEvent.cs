using System.Numerics;

namespace Engine;

internal enum InputEventKind
{
    Key,
    Text,
    Composition,
    MouseMove,
    MouseButton,
    MouseWheel,
    Touch,
    Pen,
    Acceleration,
    GamepadStick,
    GamepadButton,
    LetGo,
}

/// <summary>
/// Something that a person or a sensor did. Positions are in pixels of the picture, from its lower left corner.
/// </summary>
public readonly record struct InputEvent
{
    internal InputEventKind Kind { get; private init; }

    /// <summary>Key, mouse button or touch phase.</summary>
    internal int Code { get; private init; }

    internal Key PrintedKey { get; private init; }

    internal bool Pressed { get; private init; }

    internal KeyModifiers Modifiers { get; private init; }

    /// <summary>Tells the fingers of a screen apart, as its driver numbers them.</summary>
    internal ulong Finger { get; private init; }

    internal Vector3 Value { get; private init; }

    internal Vector2 Delta { get; private init; }

    internal float Amount { get; private init; }

    internal string? Characters { get; private init; }

    /// <summary>The mouse has not moved, but the picture under it: that counts for a locked cursor too.</summary>
    internal bool IsResting { get; private init; }

    internal PenEvent PenData { get; private init; }

    internal Vector2 Position => new(Value.X, Value.Y);

    /// <summary>Whatever is held counts as let go.</summary>
    internal static InputEvent LetGo => new() { Kind = InputEventKind.LetGo };

    /// <summary>A key that is held down repeats its press.</summary>
    /// <param name="printed">The letter on the key, where the keyboard's layout has another one in this place.</param>
    public static InputEvent Key(Key key, bool pressed, KeyModifiers modifiers = KeyModifiers.None, Key? printed = null) =>
        new() { Kind = InputEventKind.Key, Code = (int)key, PrintedKey = printed ?? key, Pressed = pressed, Modifiers = modifiers };

    public static InputEvent Text(string characters) => new() { Kind = InputEventKind.Text, Characters = characters };

    /// <summary>What the desktop's input method shows while a word is being put together; empty when it is done.</summary>
    public static InputEvent Composition(string characters) =>
        new() { Kind = InputEventKind.Composition, Characters = characters };

    /// <param name="delta">The movement itself, which goes on when the cursor is locked.</param>
    public static InputEvent MouseMove(Vector2 position, Vector2 delta) =>
        new() { Kind = InputEventKind.MouseMove, Value = new Vector3(position, 0), Delta = delta };

    /// <summary>Where a resting mouse is after the picture has changed its size.</summary>
    internal static InputEvent MouseRest(Vector2 position) => MouseMove(position, Vector2.Zero) with { IsResting = true };

    /// <summary>0 left, 1 right, 2 middle, then the others.</summary>
    public static InputEvent MouseButton(int button, bool pressed) =>
        new() { Kind = InputEventKind.MouseButton, Code = button, Pressed = pressed };

    /// <summary>In notches, right and away from the user being positive.</summary>
    public static InputEvent MouseWheel(Vector2 delta) => new() { Kind = InputEventKind.MouseWheel, Delta = delta };

    public static InputEvent Touch(ulong finger, TouchPhase phase, Vector2 position, float pressure = 1) => new()
    {
        Kind = InputEventKind.Touch,
        Finger = finger,
        Code = (int)phase,
        Value = new Vector3(position, 0),
        Amount = pressure,
    };

    public static InputEvent Pen(in PenEvent pen) => new() { Kind = InputEventKind.Pen, PenData = pen };

    /// <summary>In units of gravity; a device that lies on its back feels (0, 0, -1).</summary>
    public static InputEvent Acceleration(Vector3 acceleration) =>
        new() { Kind = InputEventKind.Acceleration, Value = acceleration };

    /// <summary>The left stick, right and up being positive, each -1 to 1.</summary>
    public static InputEvent GamepadStick(Vector2 position) => new() { Kind = InputEventKind.GamepadStick, Value = new Vector3(position, 0) };

    public static InputEvent Gamepad(GamepadButton button, bool pressed) =>
        new() { Kind = InputEventKind.GamepadButton, Code = (int)button, Pressed = pressed };
}
