using System.Collections.Frozen;

namespace Engine;

/// <summary>Gamepad buttons by their place; the numbers are those of the gamepad's driver.</summary>
public enum GamepadButton
{
    South = 0,
    East = 1,
    West = 2,
    North = 3,
}

public static partial class Input
{
    private static readonly ButtonStates PadButtons = new(32);

    /// <summary>The gamepads that are plugged in.</summary>
    public static string[] JoystickNames { get; internal set; } = [];

    internal static System.Numerics.Vector2 Stick { get; private set; }

    /// <summary>A named control between -1 and 1 that moves there smoothly; "Mouse" controls give the frame's movement.</summary>
    /// <exception cref="ArgumentException">There is no axis of this name.</exception>
    public static float GetAxis(string name) => InputAxes.FindAxis(name).Value;

    public static float GetAxisRaw(string name) => InputAxes.FindAxis(name).Target();

    /// <exception cref="ArgumentException">There is no button of this name.</exception>
    public static bool GetButton(string name) => InputAxes.FindButton(name).Any(Keys, PadButtons, static (states, button) => states.IsHeld(button));

    public static bool GetButtonDown(string name) => InputAxes.FindButton(name).Any(Keys, PadButtons, static (states, button) => states.WentDown(button));

    public static bool GetButtonUp(string name) => InputAxes.FindButton(name).Any(Keys, PadButtons, static (states, button) => states.WentUp(button));

    /// <summary>Lets go of everything without a word; what is still held counts again once it is pressed anew.</summary>
    public static void ResetInputAxes()
    {
        Keys.Clear();
        MouseButtons.Clear();
        MouseActs.Clear();
        PadButtons.Clear();
        Stick = default;
        InputAxes.Reset();
    }
}

/// <summary>The controls that can be asked for by name.</summary>
internal static class InputAxes
{
    /// <summary>Those who turn a view by the mouse's axes count on a few degrees for each unit.</summary>
    private const float PixelsPerUnit = 10;

    private static readonly FrozenDictionary<string, Axis> Axes = new Dictionary<string, Axis>
    {
        ["Horizontal"] = new(static () => Pull(Key.A, Key.Left, Key.D, Key.Right, Input.Stick.X), isSmooth: true),
        ["Vertical"] = new(static () => Pull(Key.S, Key.Down, Key.W, Key.Up, Input.Stick.Y), isSmooth: true),
        ["Mouse X"] = new(static () => Input.MouseMovement.X / PixelsPerUnit, isSmooth: false),
        ["Mouse Y"] = new(static () => Input.MouseMovement.Y / PixelsPerUnit, isSmooth: false),
        ["Mouse ScrollWheel"] = new(static () => Input.MouseScrollDelta.Y, isSmooth: false),
    }.ToFrozenDictionary();

    private static readonly FrozenDictionary<string, Button> Buttons = new Dictionary<string, Button>
    {
        ["Submit"] = new(GamepadButton.South, Key.Enter, Key.KeypadEnter),
        ["Cancel"] = new(GamepadButton.East, Key.Escape),
        ["Jump"] = new(GamepadButton.North, Key.Space),
        ["Fire"] = new(GamepadButton.West, Key.LeftControl),
    }.ToFrozenDictionary();

    internal static Axis FindAxis(string name) =>
        Axes.GetValueOrDefault(name) ?? throw new ArgumentException($"There is no input axis named '{name}'.", nameof(name));

    internal static Button FindButton(string name) =>
        Buttons.GetValueOrDefault(name) ?? throw new ArgumentException($"There is no input button named '{name}'.", nameof(name));

    internal static void Update(float elapsed)
    {
        foreach (Axis axis in Axes.Values)
            axis.Follow(elapsed);
    }

    internal static void Reset()
    {
        foreach (Axis axis in Axes.Values)
            axis.Value = 0;
    }

    private static float Pull(Key back, Key backToo, Key forth, Key forthToo, float stick)
    {
        float keys = (Input.GetKey(forth) || Input.GetKey(forthToo) ? 1 : 0) - (Input.GetKey(back) || Input.GetKey(backToo) ? 1 : 0);
        return Math.Clamp(keys + stick, -1, 1);
    }

    internal sealed class Axis(Func<float> target, bool isSmooth)
    {
        /// <summary>From the middle to one end takes a quarter of a second.</summary>
        private const float WaysPerSecond = 4;

        internal Func<float> Target { get; } = target;

        internal float Value { get; set; }

        internal void Follow(float elapsed)
        {
            float goal = Target();
            float step = WaysPerSecond * elapsed;
            Value = isSmooth ? Math.Clamp(goal, Value - step, Value + step) : goal;
        }
    }

    internal sealed class Button(GamepadButton padButton, params Key[] keys)
    {
        internal bool Any(ButtonStates keyboard, ButtonStates pad, Func<ButtonStates, int, bool> test)
        {
            foreach (Key key in keys)
            {
                if (test(keyboard, (int)key))
                    return true;
            }
            return test(pad, (int)padButton);
        }
    }
}
