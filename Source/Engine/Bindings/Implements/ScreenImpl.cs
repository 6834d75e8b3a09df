using Engine;

namespace Tulk.Impl;

/// <summary>The picture, the window and the displays.</summary>
public static partial class ScreenImpl
{
    public static partial void Bind();

    /// nothing -> bool
    private static void Screen_GetAutorotateToLandscapeLeft(MemoryStore store) =>
        SharedInvokeStack.Return(Screen.AutorotateToLandscapeLeft);

    /// nothing -> bool
    private static void Screen_GetAutorotateToLandscapeRight(MemoryStore store) =>
        SharedInvokeStack.Return(Screen.AutorotateToLandscapeRight);

    /// nothing -> bool
    private static void Screen_GetAutorotateToPortrait(MemoryStore store) => SharedInvokeStack.Return(Screen.AutorotateToPortrait);

    /// nothing -> bool
    private static void Screen_GetAutorotateToPortraitUpsideDown(MemoryStore store) =>
        SharedInvokeStack.Return(Screen.AutorotateToPortraitUpsideDown);

    /// nothing -> float
    private static void Screen_GetBrightness(MemoryStore store) => SharedInvokeStack.Return(Screen.Brightness);

    /// nothing -> `Resolution`
    private static void Screen_GetCurrentResolution(MemoryStore store) => SharedInvokeStack.Return(Screen.CurrentResolution);

    /// nothing -> array of rectangle
    private static void Screen_GetCutouts(MemoryStore store) => SharedInvokeStack.Return(Screen.Cutouts);

    /// nothing -> float
    private static void Screen_GetDpi(MemoryStore store) => SharedInvokeStack.Return(Screen.Dpi);

    /// nothing -> bool
    private static void Screen_GetFullScreen(MemoryStore store) => SharedInvokeStack.Return(Screen.FullScreen);

    /// nothing -> int `FullScreenMode`
    private static void Screen_GetFullScreenMode(MemoryStore store) => SharedInvokeStack.Return(Screen.FullScreenMode);

    /// nothing -> int
    private static void Screen_GetHeight(MemoryStore store) => SharedInvokeStack.Return(Screen.Height);

    /// nothing -> `DisplayInfo`
    private static void Screen_GetMainWindowDisplayInfo(MemoryStore store)
    {
        DisplayInfo display = Screen.MainWindowDisplay;
        Write(SharedInvokeStack.BeforePush(), display);
        SharedInvokeStack.Push();
    }

    /// nothing -> int x, int y
    private static void Screen_GetMainWindowPosition(MemoryStore store) => SharedInvokeStack.Return(Screen.MainWindowPosition);

    /// nothing -> int `ScreenOrientation`
    private static void Screen_GetOrientation(MemoryStore store) => SharedInvokeStack.Return(Screen.Orientation);

    /// int `ScreenOrientation`
    private static void Screen_SetOrientation(MemoryStore store) => Screen.Orientation = store.Read<ScreenOrientation>();

    /// nothing -> array of `Resolution`
    private static void Screen_GetResolutions(MemoryStore store) => SharedInvokeStack.Return(Screen.Resolutions);

    /// nothing -> rectangle
    private static void Screen_GetSafeArea(MemoryStore store) => SharedInvokeStack.Return(Screen.SafeArea);

    /// nothing -> int
    private static void Screen_GetSleepTimeout(MemoryStore store) => SharedInvokeStack.Return(Screen.SleepTimeout);

    /// nothing -> int
    private static void Screen_GetWidth(MemoryStore store) => SharedInvokeStack.Return(Screen.Width);

    /// nothing -> array of `DisplayInfo`
    private static void Screen_GetDisplayLayout(MemoryStore store)
    {
        var displays = new List<DisplayInfo>();
        Screen.GetDisplayLayout(displays);

        MemoryStore answer = SharedInvokeStack.BeforePush();
        answer.Write(displays.Count, dyanmic_size: true);
        foreach (DisplayInfo display in displays)
            Write(answer, display);
        SharedInvokeStack.Push();
    }

    /// int
    private static void Screen_SetSleepTimeout(MemoryStore store) => Screen.SleepTimeout = store.Read<int>();

    /// bool
    private static void Screen_SetAutorotateToPortrait(MemoryStore store) => Screen.AutorotateToPortrait = store.Read<bool>();

    /// bool
    private static void Screen_SetAutorotateToLandscapeRight(MemoryStore store) => Screen.AutorotateToLandscapeRight = store.Read<bool>();

    /// bool
    private static void Screen_SetAutorotateToLandscapeLeft(MemoryStore store) => Screen.AutorotateToLandscapeLeft = store.Read<bool>();

    /// bool
    private static void Screen_SetAutorotateToPortraitUpsideDown(MemoryStore store) =>
        Screen.AutorotateToPortraitUpsideDown = store.Read<bool>();

    /// float
    private static void Screen_SetBrightness(MemoryStore store) => Screen.Brightness = store.Read<float>();

    /// bool
    private static void Screen_SetFullScreen(MemoryStore store) => Screen.FullScreen = store.Read<bool>();

    /// int `FullScreenMode`
    private static void Screen_SetFullScreenMode(MemoryStore store) => Screen.FullScreenMode = store.Read<FullScreenMode>();

    /// int width, int height, int `FullScreenMode`, uint, uint refresh rate as a fraction
    private static void Screen_SetResolution(MemoryStore store)
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        var mode = store.Read<FullScreenMode>();
        Screen.SetResolution(width, height, mode, store.Read<RefreshRate>());
    }

    /// `DisplayInfo`, int x, int y
    private static void Screen_MoveMainWindowTo(MemoryStore store)
    {
        DisplayInfo display = Read(store);
        int x = store.Read<int>();
        int y = store.Read<int>();
        Screen.MoveMainWindowTo(display, new Vector2Int(x, y));
    }

    private static void Write(MemoryStore store, in DisplayInfo display)
    {
        store.Write(display.Width);
        store.Write(display.Height);
        store.Write(display.RefreshRate);
        store.Write(display.WorkArea);
        store.Write(display.Name);
    }

    /// <summary>The display's handle does not travel.</summary>
    private static DisplayInfo Read(MemoryStore store) => new()
    {
        Width = store.Read<int>(),
        Height = store.Read<int>(),
        RefreshRate = store.Read<RefreshRate>(),
        WorkArea = store.Read<RectInt>(),
        Name = store.ReadString(),
    };
}
