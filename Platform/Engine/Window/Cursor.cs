/*
 * Holds the wanted lock state, visibility and image of the mouse cursor and hands them to SDL.
 * Each setter stores its value before applying it, so what is set without a window is kept until
 * Apply sends it all to the next one. Lock and visibility go through ApplyState, which needs a
 * window with a pointer; the image goes through ApplyImage, which needs only a window.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The mouse cursor over the window. Without a window everything waits until there is one.</summary>
public static unsafe class Cursor
{
    /// <summary>
    /// Made from Image and owned here; null while the desktop's arrow is in use.
    /// </summary>
    private static SDL_Cursor* _shown;

    public static CursorLockMode LockState
    {
        get;
        set
        {
            // Must be worked out before the field is overwritten. Only a change away from Locked
            // gives the mouse back; setting Locked twice does not.
            bool isFreed = field == CursorLockMode.Locked && value != CursorLockMode.Locked;
            field = value;
            Input.IsMouseLocked = value == CursorLockMode.Locked;
            ApplyState();
            if (isFreed && Screen.Window is { HasPointer: true } window)
                window.ReturnMouse();
        }
    }

    public static bool Visible
    {
        get;
        set
        {
            field = value;
            ApplyState();
        }
    } = true;

    /// <summary>Null for the desktop's arrow.</summary>
    public static Texture2D? Image { get; private set; }

    /// <summary>The pixel of the image that points, from its upper left corner.</summary>
    public static Vector2 Hotspot { get; private set; }

    /// <summary>Only stored: the desktop draws the cursor.</summary>
    public static CursorMode Mode { get; private set; }

    /// <summary>Takes the image as it is now. Its pixels must be readable.</summary>
    public static void SetImage(Texture2D? image, Vector2 hotspot, CursorMode mode)
    {
        Image = image;
        Hotspot = hotspot;
        Mode = mode;
        ApplyImage();
    }

    /// <summary>There is another window.</summary>
    internal static void Apply()
    {
        ApplyState();
        ApplyImage();
    }

    private static void ApplyState()
    {
        if (Screen.Window is not { HasPointer: true } window)
            return;
        bool locked = LockState == CursorLockMode.Locked;
        SdlError.LogIfFailed(SDL_SetWindowRelativeMouseMode(window.Handle, locked), "SDL_SetWindowRelativeMouseMode");
        // Locked confines the mouse as well, on top of relative mode; only None lets it leave the
        // window.
        SdlError.LogIfFailed(SDL_SetWindowMouseGrab(window.Handle, LockState != CursorLockMode.None), "SDL_SetWindowMouseGrab");
        SdlError.LogIfFailed(Visible ? SDL_ShowCursor() : SDL_HideCursor(), Visible ? "SDL_ShowCursor" : "SDL_HideCursor");
    }

    private static void ApplyImage()
    {
        // With neither an image nor a cursor of ours, the arrow is shown already.
        if (Screen.Window is null || Image == null && _shown == null)
            return;
        SDL_Cursor* previous = _shown;
        _shown = Image != null ? CreateCursor(Image) : null;
        // The old cursor is destroyed only after another has taken its place. If none could be
        // made, the default one steps in.
        SdlError.LogIfFailed(SDL_SetCursor(_shown != null ? _shown : SDL_GetDefaultCursor()), "SDL_SetCursor");
        if (previous != null)
            SDL_DestroyCursor(previous);
    }

    private static SDL_Cursor* CreateCursor(Texture2D image)
    {
        int width = image.Width;
        int height = image.Height;
        Color[] pixels = image.GetPixels();
        var rows = new Color32[pixels.Length];
        // Texture pixels begin with the lowest row, so rows are turned over: in a 4 by 3 image,
        // pixel 0 goes to (3 - 1 - 0) * 4 + 0 = 8, the start of the last row, and pixel 11 goes to
        // 3.
        for (int i = 0; i < pixels.Length; i++)
            rows[(height - 1 - i / width) * width + i % width] = (Color32)pixels[i]; // the window system begins with the upper row

        // The surface only points at these pixels, so they stay pinned until it is destroyed.
        fixed (Color32* data = rows)
        {
            SDL_Surface* surface = SDL_CreateSurfaceFrom(width, height, SDL_PIXELFORMAT_RGBA32, (nint)data, width * sizeof(Color32));
            // A throw here leaves _shown with the previous cursor, since the assignment in
            // ApplyImage is not reached.
            SdlError.ThrowIfFailed(surface != null, "SDL_CreateSurfaceFrom");
            SDL_Cursor* cursor = SDL_CreateColorCursor(surface, (int)Hotspot.X, (int)Hotspot.Y);
            SDL_DestroySurface(surface);
            SdlError.LogIfFailed(cursor != null, "SDL_CreateColorCursor");
            return cursor;
        }
    }
}
