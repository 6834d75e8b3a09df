using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The mouse cursor over the window. Without a window everything is only stored until there is one.</summary>
public static unsafe class Cursor
{
    private static SDL_Cursor* _image;

    public static CursorLockMode LockState
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    }

    public static bool Visible
    {
        get;
        set
        {
            field = value;
            Apply();
        }
    } = true;

    /// <summary>
    /// Shows an image, rows from the top, instead of the desktop's arrow; none gives the arrow back. The hotspot is
    /// the pixel that points, from the upper left corner.
    /// </summary>
    public static void SetImage(ReadOnlySpan<Color32> pixels, int width, int height, Vector2Int hotspot)
    {
        SDL_Cursor* previous = _image;
        _image = pixels.IsEmpty || Screen.Window is null ? null : CreateImage(pixels, width, height, hotspot);
        if (Screen.Window is not null)
            SdlError.LogIfFailed(SDL_SetCursor(_image != null ? _image : SDL_GetDefaultCursor()), "SDL_SetCursor");
        if (previous != null)
            SDL_DestroyCursor(previous);
    }

    internal static void Apply()
    {
        if (Screen.Window is not { } window)
            return;
        bool locked = LockState == CursorLockMode.Locked;
        SdlError.LogIfFailed(SDL_SetWindowRelativeMouseMode(window.Handle, locked), "SDL_SetWindowRelativeMouseMode");
        SdlError.LogIfFailed(SDL_SetWindowMouseGrab(window.Handle, LockState != CursorLockMode.None), "SDL_SetWindowMouseGrab");
        SdlError.LogIfFailed(Visible ? SDL_ShowCursor() : SDL_HideCursor(), Visible ? "SDL_ShowCursor" : "SDL_HideCursor");
    }

    private static SDL_Cursor* CreateImage(ReadOnlySpan<Color32> pixels, int width, int height, Vector2Int hotspot)
    {
        if (pixels.Length != width * height)
            throw new ArgumentException($"{pixels.Length} pixels do not make an image of {width} x {height}.", nameof(pixels));
        fixed (Color32* data = pixels)
        {
            SDL_Surface* surface = SDL_CreateSurfaceFrom(width, height, SDL_PIXELFORMAT_RGBA32, (nint)data, width * sizeof(Color32));
            SdlError.LogIfFailed(surface != null, "SDL_CreateSurfaceFrom");
            SDL_Cursor* cursor = SDL_CreateColorCursor(surface, hotspot.X, hotspot.Y);
            SdlError.LogIfFailed(cursor != null, "SDL_CreateColorCursor");
            SDL_DestroySurface(surface);
            return cursor;
        }
    }
}
