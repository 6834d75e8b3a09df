using SDL;
using static SDL.SDL3;

namespace Engine;

public sealed unsafe partial class GameWindow
{
    private readonly WindowInput _input;

    internal FullScreenMode Mode
    {
        get
        {
            SDL_WindowFlags flags = SDL_GetWindowFlags(Handle);
            if ((flags & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0)
                return SDL_GetWindowFullscreenMode(Handle) != null ? FullScreenMode.ExclusiveFullScreen : FullScreenMode.FullScreenWindow;
            return (flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0 ? FullScreenMode.MaximizedWindow : FullScreenMode.Windowed;
        }
    }

    /// <summary>
    /// Takes what has happened since the last call: closing quits, minimising pauses, restoring resumes, and input
    /// counts in the next frame. On the thread that made the window.
    /// </summary>
    public void ProcessEvents()
    {
        SDL_Event change;
        while (SDL_PollEvent(&change))
        {
            switch (change.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT:
                    App.Quit();
                    break;
                case >= SDL_EventType.SDL_EVENT_WINDOW_FIRST and <= SDL_EventType.SDL_EVENT_WINDOW_LAST:
                    if (change.window.windowID == SDL_GetWindowID(Handle))
                        ProcessWindowEvent(change.Type);
                    break;
                default:
                    _input.Translate(change);
                    break;
            }
        }
        _input.FollowPicture();
        _input.FollowTextInput();
    }

    /// <summary>Sleeps until something happens, at most the given time.</summary>
    public static void WaitForEvent(TimeSpan longest) => SDL_WaitEventTimeout(null, (int)longest.TotalMilliseconds);

    /// <summary>Shows a cursor that was locked where it has been all the time.</summary>
    internal void ReturnMouse() => _input.ReturnMouse();

    /// <summary>Puts a window event into the queue, for runs without a person or a desktop.</summary>
    internal void Push(SDL_EventType type)
    {
        var change = new SDL_Event { window = { type = type, windowID = SDL_GetWindowID(Handle) } };
        SdlError.ThrowIfFailed(SDL_PushEvent(&change), "SDL_PushEvent");
    }

    private void ProcessWindowEvent(SDL_EventType type)
    {
        switch (type)
        {
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                App.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                Input.LetGo();
                MainLoop.SetPaused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                MainLoop.SetPaused(false);
                Screen.FollowWindow(this);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
            case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN:
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                Screen.FollowWindow(this);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                App.IsFocused = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                App.IsFocused = false;
                break;
        }
    }
}
