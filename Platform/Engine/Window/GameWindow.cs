using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// A desktop window and its OpenGL 4.5 core context. The context is current on the thread that made the window.
/// </summary>
public sealed unsafe partial class GameWindow : Rendering.IDrawingSurface, IDisposable
{
    private SDL_Window* _window;
    private SDL_GLContextState* _context;
    private bool _disposed;

    public GameWindow(WindowOptions options)
    {
        _input = new WindowInput(this);

        // The engine makes touches from the mouse and the other way round itself, so that tests see the same.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0");

        // SDL would drop a press that it reads right after the focus came: after a slow frame, also one that was made much later.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");

        if (options.Offscreen)
            SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "offscreen", SDL_HintPriority.SDL_HINT_OVERRIDE);
        bool started = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        if (options.Offscreen)
            SDL_ResetHint(SDL_HINT_VIDEO_DRIVER);
        SdlError.ThrowIfFailed(started, "SDL_InitSubSystem(video)");
        HasPointer = SDL_GetCurrentVideoDriver() != "offscreen";
        X11Presses.Watch();

        try
        {
            Open(options);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Pictures of the display to wait for when the buffers are swapped; 0 for none.</summary>
    internal int SwapInterval
    {
        // A driver that knows no interval does not wait, which is what 0 asks for.
        set => SdlError.LogIfFailed(SDL_GL_SetSwapInterval(value) || value == 0, "SDL_GL_SetSwapInterval");
    }

    /// <summary>False without a display server: there is no cursor to lock or hide.</summary>
    internal bool HasPointer { get; }

    internal SDL_Window* Handle => _window != null ? _window : throw new ObjectDisposedException(nameof(GameWindow));

    /// <summary>Address of an OpenGL function, 0 when the driver has none of that name.</summary>
    public nint GetProcAddress(string name) => SDL_GL_GetProcAddress(name);

    /// <summary>Shows what was drawn into framebuffer 0.</summary>
    public void SwapBuffers() => SdlError.LogIfFailed(SDL_GL_SwapWindow(Handle), "SDL_GL_SwapWindow");

    /// <summary>On the thread that made the window.</summary>
    public void Dispose()
    {
        if (_disposed)
            return;
        _disposed = true;
        if (ReferenceEquals(Screen.Window, this))
            Screen.Window = null;
        if (_context != null)
            SDL_GL_DestroyContext(_context);
        _context = null;
        if (_window != null)
            SDL_DestroyWindow(_window);
        _window = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private void Open(WindowOptions options)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 4);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 5);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);

        // The picture is a texture of ours that is copied to the window, so the window needs no depth of its own.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);

        SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE;
        if (options.FullScreen)
            flags |= SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        _window = SDL_CreateWindow(options.Title, options.Width, options.Height, flags);
        SdlError.ThrowIfFailed(_window != null, "SDL_CreateWindow");
        _context = SDL_GL_CreateContext(_window);
        if (_context == null)
            throw new GraphicsVersionException($"The graphics driver gives no OpenGL 4.5: {SDL_GetError()}");
        SwapInterval = 0;
    }
}
