namespace Engine;

/// <summary>
/// The buttons of one device in this frame. One that is pressed and released within a frame went down and up in it.
/// </summary>
internal sealed class ButtonStates(int count)
{
    private readonly bool[] _held = new bool[count];
    private readonly bool[] _down = new bool[count];
    private readonly bool[] _up = new bool[count];

    internal bool AnyHeld => _held.Contains(true) || AnyDown;

    internal bool AnyDown => _down.Contains(true);

    internal bool IsHeld(int button) => Get(_held, button);

    internal bool WentDown(int button) => Get(_down, button);

    internal bool WentUp(int button) => Get(_up, button);

    internal void NextFrame()
    {
        Array.Clear(_down);
        Array.Clear(_up);
    }

    internal void Set(int button, bool pressed)
    {
        if ((uint)button >= (uint)_held.Length || _held[button] == pressed)
            return;
        _held[button] = pressed;
        (pressed ? _down : _up)[button] = true;
    }

    internal void ReleaseAll()
    {
        for (int i = 0; i < _held.Length; i++)
            Set(i, false);
    }

    internal void Clear()
    {
        Array.Clear(_held);
        NextFrame();
    }

    private static bool Get(bool[] states, int button) => (uint)button < (uint)states.Length && states[button];
}
