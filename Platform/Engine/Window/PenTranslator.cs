/*
 * Gathers SDL's separate pen events into one running PenEvent. Each event changes only the facts
 * it carries, and Translate returns the whole state, with the other facts as they were last told.
 * Positions pass through WindowInput.ToPicture first, so place and movement are in the picture's
 * coordinates.
 */
using System.Numerics;
using SDL;

namespace Engine;

/// <summary>The window system tells one fact of a pen at a time; this puts them together.</summary>
internal sealed class PenTranslator
{
    /// <summary>
    /// Lasts between events: pressure, tilt and twist come only with axis events, yet a later
    /// motion must still report them.
    /// </summary>
    private PenEvent _pen;

    /// <summary>Null when the change says nothing about the pen on the screen.</summary>
    internal PenEvent? Translate(in SDL_Event change, WindowInput input)
    {
        Input.HasPen = true;
        // Contact is the one fact that must not last; otherwise each motion after a press would
        // report Down again.
        _pen.Contact = PenContact.None;
        switch (change.Type)
        {
            case SDL_EventType.SDL_EVENT_PEN_DOWN:
            case SDL_EventType.SDL_EVENT_PEN_UP:
                _pen.Contact = change.ptouch.down ? PenContact.Down : PenContact.Up;
                Move(input.ToPicture(change.ptouch.x, change.ptouch.y), change.ptouch.pen_state);
                return _pen;
            case SDL_EventType.SDL_EVENT_PEN_MOTION:
                Move(input.ToPicture(change.pmotion.x, change.pmotion.y), change.pmotion.pen_state);
                return _pen;
            case SDL_EventType.SDL_EVENT_PEN_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_PEN_BUTTON_UP:
                Move(input.ToPicture(change.pbutton.x, change.pbutton.y), change.pbutton.pen_state);
                return _pen;
            case SDL_EventType.SDL_EVENT_PEN_AXIS:
                SetAxis(change.paxis.axis, change.paxis.value);
                // An axis event carries place and buttons too. If the pen has not moved, the delta
                // becomes zero instead of repeating the last one.
                Move(input.ToPicture(change.paxis.x, change.paxis.y), change.paxis.pen_state);
                return _pen;
            default:
                return null;
        }
    }

    private void Move(Vector2 position, SDL_PenInputFlags state)
    {
        // Must come before Position is overwritten: from x 100 to 103 the delta is 3.
        _pen.PositionDelta = position - _pen.Position;
        _pen.Position = position;
        // Built anew from the flags each time, so a released button vanishes by itself. The eraser
        // end sets both Inverted and Eraser, plus Contact while it touches.
        _pen.Status = ((state & SDL_PenInputFlags.SDL_PEN_INPUT_DOWN) != 0 ? PenStatus.Contact : 0)
            | ((state & SDL_PenInputFlags.SDL_PEN_INPUT_BUTTON_1) != 0 ? PenStatus.Barrel : 0)
            | ((state & SDL_PenInputFlags.SDL_PEN_INPUT_ERASER_TIP) != 0 ? PenStatus.Inverted | PenStatus.Eraser : 0);
    }

    /// <summary>
    /// Tilt comes in degrees from -90 to 90 and is kept as -1 to 1, so 45 becomes 0.5. Pressure and
    /// rotation are taken unscaled; other axes change nothing here.
    /// </summary>
    private void SetAxis(SDL_PenAxis axis, float value)
    {
        switch (axis)
        {
            case SDL_PenAxis.SDL_PEN_AXIS_PRESSURE:
                _pen.Pressure = value;
                break;
            case SDL_PenAxis.SDL_PEN_AXIS_XTILT:
                _pen.Tilt.X = value / 90;
                break;
            case SDL_PenAxis.SDL_PEN_AXIS_YTILT:
                _pen.Tilt.Y = value / 90;
                break;
            case SDL_PenAxis.SDL_PEN_AXIS_ROTATION:
                _pen.Twist = value;
                break;
        }
    }
}
