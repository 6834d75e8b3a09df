/*
 * Posts SDL's events to Input as the engine's own, with places turned from window points counted
 * from the upper left into picture pixels counted from the lower left. Translate sorts each event
 * by its type and leaves pens to PenTranslator and gamepads to Gamepads. The other internal
 * methods work between events: they bring SDL's text input in line with what the game wants, and
 * use the remembered mouse place after the picture has changed or a locked mouse has drifted.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Turns what the window system reports into the engine's input.</summary>
internal sealed unsafe class WindowInput(GameWindow window)
{
    private readonly PenTranslator _pens = new();
    private Vector2 _textCursor;

    /// <summary>The mouse's place in the window as of its last event, and what that was in the picture.</summary>
    private (Vector2 InWindow, Vector2 InPicture)? _mouse;

    /// <summary>Starts or ends typing through the desktop's input method when the game has begun or ended to edit text.</summary>
    internal void FollowTextInput()
    {
        // SDL is asked for the state instead of a field here, so a start or stop that failed is
        // tried again on the next call.
        bool active = SDL_TextInputActive(window.Handle);
        if (Input.WantsText != active)
        {
            bool done = active ? SDL_StopTextInput(window.Handle) : SDL_StartTextInput(window.Handle);
            SdlError.LogIfFailed(done, active ? "SDL_StopTextInput" : "SDL_StartTextInput");
        }
        // Remembered before the call below, so a failure is logged once for each new place, not on
        // each call.
        if (_textCursor == Input.CompositionCursorPosition)
            return;
        _textCursor = Input.CompositionCursorPosition;
        // The way back from ToPicture: first to points, then y is counted from the top. With a
        // window of 800 x 600 points and a picture of 1600 x 1200, the cursor (400, 300) becomes
        // (200, 150) and then y = 450.
        Vector2 place = _textCursor / PictureScale;
        var area = new SDL_Rect { x = (int)place.X, y = (int)(Size.Y - place.Y), w = 1, h = 1 };
        SdlError.LogIfFailed(SDL_SetTextInputArea(window.Handle, &area, 0), "SDL_SetTextInputArea");
    }

    /// <summary>A mouse that rests points at something else once the picture has another size.</summary>
    internal void FollowPicture()
    {
        // Nothing to do before the first mouse event. The pattern with var matches whatever the
        // place is and only names it for the comparison. In a window of 800 x 600, a mouse at
        // (100, 100) moves from (100, 500) to (200, 1000) when the picture doubles from the
        // window's size.
        if (_mouse is not { } mouse || ToPicture(mouse.InWindow.X, mouse.InWindow.Y) is var place && place == mouse.InPicture)
            return;
        _mouse = mouse with { InPicture = place };
        Input.Post(InputEvent.MouseRest(place));
    }

    /// <summary>The window system has moved a locked mouse on, unseen.</summary>
    internal void ReturnMouse()
    {
        // PostMove leaves _mouse alone during a lock, so this is the last place from before it, in
        // the window's points as SDL expects.
        if (_mouse is { InWindow: var place })
            SDL_WarpMouseInWindow(window.Handle, place.X, place.Y);
    }

    /// <summary>
    /// Event types without a case are ignored. Pens and gamepads are matched by ranges, which rely
    /// on the numeric order of SDL's event types.
    /// </summary>
    internal void Translate(in SDL_Event change)
    {
        switch (change.Type)
        {
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
            case SDL_EventType.SDL_EVENT_KEY_UP:
                TranslateKey(change.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                // The text lies in SDL's memory, so it is copied into a managed string at once; a
                // null pointer gives an empty one.
                Input.Post(InputEvent.Text(Marshal.PtrToStringUTF8((nint)change.text.text) ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Input.Post(InputEvent.Composition(Marshal.PtrToStringUTF8((nint)change.edit.text) ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                // A difference has no origin, so y only changes its sign: a motion of (3, 2) at
                // scale 2 gives (6, -4).
                Vector2 movement = new Vector2(change.motion.xrel, -change.motion.yrel) * PictureScale;
                PostMove(change.motion.x, change.motion.y, movement);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                // The move goes first, so that the button counts at the place of its own event
                // even if no motion came before it.
                PostMove(change.button.x, change.button.y, Vector2.Zero);
                Input.Post(InputEvent.MouseButton(ToButton(change.button.button), change.button.down));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // With a flipped direction SDL reports the values reversed; the sign turns them
                // back.
                float sign = change.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
                Input.Post(InputEvent.MouseWheel(new Vector2(change.wheel.x, change.wheel.y) * sign));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                TranslateFinger(change.tfinger, TouchPhase.Began);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                TranslateFinger(change.tfinger, TouchPhase.Moved);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                TranslateFinger(change.tfinger, TouchPhase.Ended);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                TranslateFinger(change.tfinger, TouchPhase.Canceled);
                break;
            case >= SDL_EventType.SDL_EVENT_PEN_PROXIMITY_IN and <= SDL_EventType.SDL_EVENT_PEN_AXIS:
                // Null means that the event gives no pen input, and nothing is posted.
                if (_pens.Translate(change, this) is { } pen)
                    Input.Post(InputEvent.Pen(pen));
                break;
            case >= SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION and <= SDL_EventType.SDL_EVENT_GAMEPAD_SENSOR_UPDATE:
                Gamepads.Translate(change);
                break;
        }
    }

    /// <summary>From the window's points, counted from its upper left corner, to pixels of the picture.</summary>
    internal Vector2 ToPicture(float x, float y) => new Vector2(x, Size.Y - y) * PictureScale;

    /// <summary>
    /// In points, asked anew each time. At least 1 each way, as PictureScale divides by it.
    /// </summary>
    private Vector2 Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSize(window.Handle, &width, &height);
            return new Vector2(Math.Max(width, 1), Math.Max(height, 1));
        }
    }

    /// <summary>
    /// Pixels of the picture for each point, separately for each axis, since picture and window may
    /// differ in shape.
    /// </summary>
    private Vector2 PictureScale => new Vector2(Screen.Width, Screen.Height) / Size;

    private void PostMove(float x, float y, Vector2 movement)
    {
        Vector2 place = ToPicture(x, y);
        // A locked mouse keeps its old place here, for ReturnMouse to put it back.
        if (!Input.IsMouseLocked)
            _mouse = (new Vector2(x, y), place);
        Input.Post(InputEvent.MouseMove(place, movement));
    }

    private void TranslateKey(in SDL_KeyboardEvent key)
    {
        // The scancode tells where the key sits, the key code what the layout prints on it: on a
        // French keyboard the key at Q's position prints 'a' and gives Key.A. The sum needs the
        // letters of Key to be consecutive: 'c' is Key.A + 2.
        Key? printed = (uint)key.key is >= 'a' and <= 'z' and var letter ? Key.A + (int)(letter - 'a') : null;
        Input.Post(InputEvent.Key((Key)key.scancode, key.down, ToModifiers(key.mod), printed));

        // While nobody edits text the input method stays out of the way, and keys type what is printed on them.
        const SDL_Keymod commands = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_ALT | SDL_Keymod.SDL_KMOD_GUI;
        // With text input active SDL sends the text as an event of its own, and typing it here too
        // would double it. Ctrl+C is a command and types no c.
        if (!key.down || (key.mod & commands) != 0 || SDL_TextInputActive(window.Handle))
            return;
        // The modifiers are applied, so Shift with the A key gives 'A'. Keys without a character,
        // such as F1, have codes beyond Unicode's range and fail the check below; Enter is a
        // control character and is left out as well.
        var typed = (uint)SDL_GetKeyFromScancode(key.scancode, key.mod, false);
        if (Rune.IsValid(typed) && !Rune.IsControl(new Rune(typed)))
            Input.Post(InputEvent.Text(new Rune(typed).ToString()));
    }

    /// <summary>
    /// SDL gives fingers as fractions of the window, so its size is not needed: (0.25, 0.25) in a
    /// picture of 1600 x 1200 is (400, 900).
    /// </summary>
    private void TranslateFinger(in SDL_TouchFingerEvent finger, TouchPhase phase)
    {
        Input.HasTouchScreen = true;
        var position = new Vector2(finger.x * Screen.Width, (1 - finger.y) * Screen.Height);
        Input.Post(InputEvent.Touch((ulong)finger.fingerID, phase, position, finger.pressure));
    }

    /// <summary>The window system counts left, middle, right; the engine left, right, middle.</summary>
    private static int ToButton(int button) => button switch
    {
        2 => 2,
        3 => 1,
        _ => button - 1,
    };

    /// <summary>
    /// Each SDL mask covers the left and the right key, so either one sets the flag. Caps Lock and
    /// Num Lock are dropped.
    /// </summary>
    private static KeyModifiers ToModifiers(SDL_Keymod mod) =>
        ((mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? KeyModifiers.Shift : 0)
        | ((mod & SDL_Keymod.SDL_KMOD_CTRL) != 0 ? KeyModifiers.Control : 0)
        | ((mod & SDL_Keymod.SDL_KMOD_ALT) != 0 ? KeyModifiers.Alt : 0)
        | ((mod & SDL_Keymod.SDL_KMOD_GUI) != 0 ? KeyModifiers.Command : 0);
}
