namespace Engine;

public enum ScreenOrientation
{
    Unknown = 0,
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 3,
    LandscapeRight = 4,
    AutoRotation = 5,
}

public enum FullScreenMode
{
    /// <summary>Switches the display to the resolution.</summary>
    ExclusiveFullScreen = 0,

    /// <summary>Covers the display; the picture is scaled to it.</summary>
    FullScreenWindow = 1,

    MaximizedWindow = 2,
    Windowed = 3,
}
