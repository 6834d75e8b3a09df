using Engine.Rendering;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The picture and the display that shows it. The picture has its own size: a window gives it its own, while on the
/// whole display it is scaled. Without a window everything is as it was set.
/// </summary>
public static class Screen
{
    public const int NeverSleep = -1;
    public const int SystemSleep = -2;

    private static FullScreenMode _mode = FullScreenMode.Windowed;

    /// <summary>Pixels of the picture for each of the window.</summary>
    private static float _pictureScale = 1;

    /// <summary>What shows the picture; the owner is whoever set it.</summary>
    public static GameWindow? Window
    {
        get;
        set
        {
            if (ReferenceEquals(field, value))
                return;
            if (field is not null)
                Gamepads.Stop();
            field = value;
            Clipboard.Desktop = value is null ? null : (ReadClipboard, WriteClipboard);
            if (value is null)
                return;
            Gamepads.Start();
            (_mode, _pictureScale) = (value.Mode, 1);
            Resize(value.PixelSize.Width, value.PixelSize.Height);
            ApplySleepTimeout();
            value.SwapInterval = VerticalSyncCount;
            Cursor.Apply();
        }
    }

    /// <summary>The picture has another size.</summary>
    internal static event Action? Resized;

    /// <summary>Of the picture, in pixels.</summary>
    public static int Width => BackBuffer.Width;

    public static int Height => BackBuffer.Height;

    /// <summary>Dots an inch.</summary>
    public static float Dpi => 96 * (Window?.DisplayScale ?? 1);

    public static bool FullScreen
    {
        get => FullScreenMode is FullScreenMode.ExclusiveFullScreen or FullScreenMode.FullScreenWindow;
        set => FullScreenMode = value ? FullScreenMode.FullScreenWindow : FullScreenMode.Windowed;
    }

    public static FullScreenMode FullScreenMode
    {
        get => _mode;
        set
        {
            if (_mode != value)
                SetResolution(Width, Height, value, default);
        }
    }

    /// <summary>The part of the picture that nothing covers, in its pixels.</summary>
    public static Rect SafeArea => new(0, 0, Width, Height);

    /// <summary>Cameras and the like in the display: a desktop has none.</summary>
    public static Rect[] Cutouts => [];

    /// <summary>What the display is switched to.</summary>
    public static Resolution CurrentResolution =>
        Window is { } window ? Displays.CurrentMode(window.Display) : new Resolution(Width, Height, default);

    /// <summary>What the display can be switched to, largest first.</summary>
    public static Resolution[] Resolutions => Window is { } window ? Displays.Modes(window.Display) : [];

    /// <summary>How many pictures of the display a frame lasts at least; 0 leaves the pace to the target frame rate.</summary>
    public static int VerticalSyncCount
    {
        get;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            field = value;
            Window?.SwapInterval = value;
        }
    }

    /// <summary>Seconds without input after which the display dims, or one of the two constants.</summary>
    public static int SleepTimeout
    {
        get;
        set
        {
            field = value;
            ApplySleepTimeout();
        }
    } = SystemSleep;

    /// <summary>Only stored, as is all that follows: a desktop's display neither turns nor lets itself be dimmed.</summary>
    public static float Brightness { get; set; } = 1;

    public static ScreenOrientation Orientation { get; set; } = ScreenOrientation.LandscapeLeft;

    public static bool AutorotateToPortrait { get; set; }

    public static bool AutorotateToPortraitUpsideDown { get; set; }

    public static bool AutorotateToLandscapeLeft { get; set; } = true;

    public static bool AutorotateToLandscapeRight { get; set; } = true;

    /// <summary>The display that shows the window; without a window one of the picture's size.</summary>
    public static DisplayInfo MainWindowDisplay => Window is { } window
        ? Displays.Describe(window.Display)
        : new DisplayInfo { Width = Width, Height = Height, WorkArea = new RectInt(0, 0, Width, Height), Name = "" };

    /// <summary>The upper left corner of the window's inside on its display.</summary>
    public static Vector2Int MainWindowPosition => Window?.Position ?? default;

    /// <summary>The processor takes seconds for a frame that is larger than the display, and nobody would see the difference.</summary>
    private static int LongestSideInSoftware =>
        Resolutions.Select(static mode => Math.Max(mode.Width, mode.Height)).Concat([1920, Width, Height]).Max();

    /// <summary>Appends the connected displays.</summary>
    public static void GetDisplayLayout(List<DisplayInfo> results)
    {
        if (Window is not null)
            Displays.AppendAll(results);
    }

    /// <summary>To a place on a display. One that is not connected any more leaves the window on its own display.</summary>
    public static void MoveMainWindowTo(in DisplayInfo display, Vector2Int position)
    {
        if (Window is { } window)
            window.MoveTo(Displays.TryFind(display, out SDL.SDL_DisplayID found) ? found : window.Display, position);
    }

    /// <summary>A picture has at least one pixel, and no more than the largest common displays, or the window's own.</summary>
    public static bool CanShow(int width, int height)
    {
        const int longestSide = 8192;
        long most = Resolutions.Select(static mode => (long)mode.Width * mode.Height).Append(5120 * 2880).Max();
        return width is >= 1 and <= longestSide && height is >= 1 and <= longestSide && width * height <= most;
    }

    /// <exception cref="ArgumentOutOfRangeException">A picture of that size cannot be shown.</exception>
    public static void SetResolution(int width, int height, FullScreenMode mode, RefreshRate refreshRate)
    {
        if (GraphicsCapabilities.IsSoftwareDriver(GraphicsCapabilities.Current.DeviceName) && Math.Max(width, height) > LongestSideInSoftware)
            throw new ArgumentOutOfRangeException(nameof(width), $"A software driver draws no picture of {width} x {height} pixels on this display.");
        SetPictureSize(width, height);
        (_mode, _pictureScale) = (mode, 1);
        Window?.Arrange(mode, width, height, refreshRate);
    }

    /// <summary>The window stays as it is and is filled with the picture, which grows and shrinks with it from now on.</summary>
    /// <exception cref="ArgumentOutOfRangeException">A picture of that size cannot be shown.</exception>
    public static void SetPictureSize(int width, int height)
    {
        if (!CanShow(width, height))
            throw new ArgumentOutOfRangeException(nameof(width), $"A picture of {width} x {height} pixels cannot be drawn.");
        Resize(width, height);
        if (Window is { PixelSize.Width: > 0 and int whole })
            _pictureScale = (float)width / whole;
    }

    /// <summary>The user or the window system has changed the window.</summary>
    internal static void FollowWindow(GameWindow window)
    {
        _mode = window.Mode;
        if (!FullScreen)
            Resize(Scaled(window.PixelSize.Width), Scaled(window.PixelSize.Height));

        static int Scaled(int pixels) => Math.Max(1, (int)MathF.Round(pixels * _pictureScale));
    }

    private static void Resize(int width, int height)
    {
        if ((Width, Height) == (width, height))
            return;
        (BackBuffer.Width, BackBuffer.Height) = (width, height);
        Resized?.Invoke();
    }

    private static string ReadClipboard() => SDL_GetClipboardText() ?? "";

    private static void WriteClipboard(string text) => SdlError.LogIfFailed(SDL_SetClipboardText(text), "SDL_SetClipboardText");

    private static void ApplySleepTimeout()
    {
        if (Window is null)
            return;

        // Not every window system can do this, and the game runs just as well without.
        if (SleepTimeout == NeverSleep)
            SDL_DisableScreenSaver();
        else
            SDL_EnableScreenSaver();
    }
}
