/*
 * Names the states of locating the device and the ways it is held.
 */
namespace Engine;

public enum LocationStatus
{
    Stopped = 0,
    Initializing = 1,
    Running = 2,
    Failed = 3,
}

/// <summary>How the device is held.</summary>
public enum DeviceOrientation
{
    Unknown = 0,
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 3,
    LandscapeRight = 4,
    /// <summary>
    /// ScreenOrientation shares the numbers up to 4, but its 5 is AutoRotation.
    /// </summary>
    FaceUp = 5,
    FaceDown = 6,
}
