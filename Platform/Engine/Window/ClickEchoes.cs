using System.Numerics;

namespace Engine;

/// <summary>
/// A window manager of X11 may hold a press back and play it again. A click that is over by then, such as a tap on a
/// touchpad, arrives twice, and nothing tells the two apart from a double click but that they come all at once.
/// </summary>
internal sealed class ClickEchoes
{
    private (int Button, Vector2 Place) _last;

    /// <summary>How many of down, up, down have come in a row, of one button in one place.</summary>
    private int _steps;

    /// <summary>The events that had gathered have all been taken.</summary>
    internal void EndBatch() => _steps = 0;

    /// <summary>Whether a press repeats a whole click of the same batch. Its release does nothing, since nothing is held then.</summary>
    internal bool IsEcho(int button, bool pressed, Vector2 place)
    {
        bool goesOn = _last == (button, place) && pressed == (_steps != 1) && _steps is 1 or 2;
        _steps = goesOn ? _steps + 1 : pressed ? 1 : 0;
        _last = (button, place);
        return _steps == 3;
    }
}
