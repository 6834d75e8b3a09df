/*
 * Drives an offscreen window of 64 by 32 and checks its drawing, its cursor and what its events do
 * to the engine's static state. Events go into SDL's queue, ProcessEvents takes them out, and the
 * input tests then run a frame before they read Input. SDL counts y from the top edge and Input
 * from the bottom, so an expected y is the height less the event's y. Screen, Input, MainLoop and
 * App outlive a test, which is why Dispose sets values there.
 */
using System.Numerics;
using Engine;
using SDL;
using Silk.NET.OpenGL;
using Xunit;

namespace Tests.Window;

using Input = Engine.Input;

public sealed unsafe class GameWindowTests : IDisposable
{
    private readonly GameWindow _window = new(new WindowOptions { Width = 64, Height = 32, Offscreen = true });

    /// <summary>
    /// Events that creating the window has queued are handled here, before a test pushes its own.
    /// </summary>
    public GameWindowTests()
    {
        Screen.Window = _window;
        _window.ProcessEvents();
    }

    /// <summary>
    /// The frame comes last, so that it runs unpaused, not quitting and with the input let go.
    /// </summary>
    public void Dispose()
    {
        _window.Dispose();
        Screen.SetResolution(1280, 720, FullScreenMode.Windowed, default);
        MainLoop.SetPaused(false);
        App.IsQuitting = false;
        Input.LetGo();
        MainLoop.RunFrame(0);
    }

    [Fact]
    public void An_offscreen_window_draws_with_a_core_context()
    {
        using var gl = GL.GetApi(_window.GetProcAddress);
        Assert.True(new Version(gl.GetInteger(GetPName.MajorVersion), gl.GetInteger(GetPName.MinorVersion)) >= new Version(4, 5));
        Assert.Equal((int)GLEnum.ContextCoreProfileBit, gl.GetInteger(GetPName.ContextProfileMask));
        Assert.Equal((64, 32), _window.PixelSize);

        gl.ClearColor(1, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        byte[] pixel = new byte[4];
        // The far corner, at 63 and 31, is red only if the drawing surface covers the full 64 by
        // 32.
        gl.ReadPixels(63, 31, 1, 1, PixelFormat.Rgba, PixelType.UnsignedByte, pixel.AsSpan());
        Assert.Equal([255, 0, 0, 255], pixel);
    }

    [Fact]
    public void Minimising_pauses_restoring_resumes_and_closing_quits()
    {
        var pauses = new List<bool>();
        MainLoop.PauseChanged += pauses.Add;
        _window.Push(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED);
        _window.Push(SDL_EventType.SDL_EVENT_WINDOW_RESTORED);
        _window.ProcessEvents();
        // This removes the handler although it is a new delegate, because delegates with the same
        // target and method are equal.
        MainLoop.PauseChanged -= pauses.Add;
        Assert.Equal([true, false], pauses);
        Assert.False(App.IsQuitting);

        _window.Push(SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED);
        _window.ProcessEvents();
        Assert.True(App.IsQuitting);
    }

    [Fact]
    public void The_cursor_takes_the_image_of_a_texture()
    {
        using var log = new LogCapture();
        Cursor.SetImage(Texture2D.White, Vector2.Zero, CursorMode.Auto);
        Assert.True(SDL3.SDL_GetCursor() != SDL3.SDL_GetDefaultCursor());
        Cursor.SetImage(null, Vector2.Zero, CursorMode.Auto);
        Assert.True(SDL3.SDL_GetCursor() == SDL3.SDL_GetDefaultCursor());
        Assert.Empty(log.Errors);
    }

    [Fact]
    public void Locking_the_cursor_is_no_error_without_a_display()
    {
        using var log = new LogCapture();
        Cursor.LockState = CursorLockMode.Locked;
        Cursor.LockState = CursorLockMode.None;
        Assert.Empty(log.Errors);
    }

    /// <summary>It keeps the place that it has, presses that, and only turns the axes.</summary>
    [Fact]
    public void A_locked_cursor_stays_where_it_is()
    {
        // A y of 10 from the top of 32 rows becomes 22 from the bottom.
        Send(new SDL_Event { motion = { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 20, y = 10 } });
        Cursor.LockState = CursorLockMode.Locked;
        // The position of 50 must be ignored while locked, but the relative 30 must arrive, as 3
        // on the axis.
        Send(new SDL_Event { motion = { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 50, y = 10, xrel = 30 } });
        Assert.Equal((new Vector2(20, 22), 3), (Input.MousePosition, Input.GetAxis("Mouse X")));
        Send(new SDL_Event { button = { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, down = true, x = 50, y = 10 } });
        Assert.Equal(new Vector2(20, 22), Assert.Single(Input.Touches.ToArray()).Position);
        Cursor.LockState = CursorLockMode.None;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_mouse_that_rests_is_found_in_a_window_that_grows(bool isLocked)
    {
        Send(new SDL_Event { motion = { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = 20, y = 10 } });
        Cursor.LockState = isLocked ? CursorLockMode.Locked : CursorLockMode.None;
        Screen.SetResolution(64, 64, FullScreenMode.Windowed, default);
        // An event of type zero carries no position, so only the resize can change the result: 64
        // less 10 is 54. The movement stays zero because the window's edge moved, not the mouse.
        Send(default);
        Cursor.LockState = CursorLockMode.None;
        Assert.Equal((new Vector2(20, 54), Vector2.Zero), (Input.MousePosition, Input.MouseMovement));
    }

    /// <summary>
    /// SDL copies the event into its queue, so the address of the parameter need not outlive the
    /// call.
    /// </summary>
    private void Send(SDL_Event change)
    {
        SDL3.SDL_PushEvent(&change);
        _window.ProcessEvents();
        MainLoop.RunFrame(0.1f);
    }

    [Fact]
    public void Mouse_and_keys_reach_the_input_in_pixels_of_the_picture()
    {
        Screen.SetResolution(128, 64, FullScreenMode.FullScreenWindow, default);
        _window.ProcessEvents();
        (int width, int height) = _window.PixelSize;

        // The window's size in pixels may differ from the picture's 128 by 64, so the click is
        // placed by fractions. A quarter from the left gives 32, and a quarter from the top gives
        // 64 less 16, which is 48.
        var click = new SDL_Event
        {
            button = { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, down = true, x = width / 4, y = height / 4 },
        };
        SDL3.SDL_PushEvent(&click);
        var key = new SDL_Event { key = { type = SDL_EventType.SDL_EVENT_KEY_DOWN, scancode = SDL_Scancode.SDL_SCANCODE_Q, down = true } };
        SDL3.SDL_PushEvent(&key);
        _window.ProcessEvents();
        MainLoop.RunFrame(0.1f);

        Assert.Equal((128, 64), (Screen.Width, Screen.Height));
        Touch touch = Assert.Single(Input.Touches.ToArray());
        Assert.Equal((TouchPhase.Began, new Vector2(32, 48)), (touch.Phase, touch.Position));
        Assert.True(Input.GetKeyDown(Key.Q));
        // No text event was pushed, so the letter has to come from the key press alone.
        Assert.Equal("q", Input.InputString);

        // SDL gives fingers as fractions of the window: 0.75 of 128 is 96, and 64 less a quarter
        // is 48. The mouse button is still down and holds index 0, so the finger is at 1.
        var finger = new SDL_Event { tfinger = { type = SDL_EventType.SDL_EVENT_FINGER_DOWN, fingerID = (SDL_FingerID)9, x = 0.75f, y = 0.25f } };
        SDL3.SDL_PushEvent(&finger);
        _window.ProcessEvents();
        MainLoop.RunFrame(0.1f);
        Assert.Equal(new Vector2(96, 48), Input.Touches[1].Position);
        Input.HasTouchScreen = false;
    }
}
