/*
 * Reads and changes the window's place, size and mode. Callers give and get sizes in pixels and
 * positions relative to a display, while SDL places windows in coordinates of the whole desktop
 * and sizes them in its own units; the conversions are done here. What touches the window goes
 * through Handle, which throws once the window is disposed.
 */
using SDL;
using static SDL.SDL3;

namespace Engine;

public sealed unsafe partial class GameWindow
{
    /// <summary>Size of the window's inside, in pixels.</summary>
    public (int Width, int Height) PixelSize
    {
        get
        {
            int width, height;
            SdlError.ThrowIfFailed(SDL_GetWindowSizeInPixels(Handle, &width, &height), "SDL_GetWindowSizeInPixels");
            return (width, height);
        }
    }

    /// <summary>The upper left corner of the window's inside, from that of the display that shows it.</summary>
    internal Vector2Int Position
    {
        get
        {
            int x, y;
            SdlError.ThrowIfFailed(SDL_GetWindowPosition(Handle, &x, &y), "SDL_GetWindowPosition");
            SDL_Rect bounds = BoundsOf(Display);
            // On a display whose bounds begin at (1920, 0), a window at (2020, 50) gives (100,
            // 50). MoveTo does the reverse.
            return new Vector2Int(x - bounds.x, y - bounds.y);
        }
    }

    internal SDL_DisplayID Display => SDL_GetDisplayForWindow(Handle);

    internal float DisplayScale => SDL_GetWindowDisplayScale(Handle);

    /// <summary>
    /// A refusal is only logged, so Position may differ from what was asked for.
    /// </summary>
    internal void MoveTo(SDL_DisplayID display, Vector2Int position)
    {
        SDL_Rect bounds = BoundsOf(display);
        if (!SDL_SetWindowPosition(Handle, bounds.x + position.X, bounds.y + position.Y))
            Log.Warning($"This window system does not let programs move their windows: {SDL_GetError()}");
    }

    /// <summary>A window takes the size; exclusive full screen takes the display's mode that comes nearest.</summary>
    internal void Arrange(FullScreenMode mode, int width, int height, RefreshRate refreshRate)
    {
        if (mode == FullScreenMode.ExclusiveFullScreen)
        {
            SDL_DisplayMode nearest;
            // Searches the modes of the display that shows the window now, so a move to another
            // display has to come first. If none fits, null is set, which SDL takes as full screen
            // without a mode switch, and Mode then tells FullScreenWindow.
            bool found = SDL_GetClosestFullscreenDisplayMode(Display, width, height, (float)refreshRate.Value, true, &nearest);
            SdlError.LogIfFailed(SDL_SetWindowFullscreenMode(Handle, found ? &nearest : null), "SDL_SetWindowFullscreenMode");
        }
        else
        {
            // Drops the mode of an earlier exclusive full screen; otherwise a full-screen window
            // would go on using it.
            SdlError.LogIfFailed(SDL_SetWindowFullscreenMode(Handle, null), "SDL_SetWindowFullscreenMode");
        }

        bool fullScreen = mode is FullScreenMode.ExclusiveFullScreen or FullScreenMode.FullScreenWindow;
        // Also leaves full screen for the two other modes, and so comes before maximising and
        // sizing.
        SdlError.LogIfFailed(SDL_SetWindowFullscreen(Handle, fullScreen), "SDL_SetWindowFullscreen");
        if (mode == FullScreenMode.MaximizedWindow)
            SdlError.LogIfFailed(SDL_MaximizeWindow(Handle), "SDL_MaximizeWindow");
        // Only a plain window uses width and height from here on.
        if (mode != FullScreenMode.Windowed)
            return;

        // A size set while the window is maximised would not take hold until it leaves that state.
        if ((SDL_GetWindowFlags(Handle) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0)
            SdlError.LogIfFailed(SDL_RestoreWindow(Handle), "SDL_RestoreWindow");
        // SDL_SetWindowSize wants window units, not pixels: 1920 by 1080 at density 1.5 becomes
        // 1280 by 720.
        float density = SDL_GetWindowPixelDensity(Handle);
        bool sized = SDL_SetWindowSize(Handle, (int)MathF.Round(width / density), (int)MathF.Round(height / density));
        SdlError.LogIfFailed(sized, "SDL_SetWindowSize");
    }

    private static SDL_Rect BoundsOf(SDL_DisplayID display)
    {
        SDL_Rect bounds;
        SdlError.LogIfFailed(SDL_GetDisplayBounds(display, &bounds), "SDL_GetDisplayBounds");
        return bounds;
    }
}
