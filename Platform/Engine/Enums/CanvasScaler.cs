namespace Engine.UI;

public enum UIScaleMode
{
    /// <summary>An element has the same number of pixels on every screen.</summary>
    ConstantPixelSize = 0,

    /// <summary>The whole interface grows with the screen, seen from a reference resolution.</summary>
    ScaleWithScreenSize = 1,

    /// <summary>An element has the same length on every screen.</summary>
    ConstantPhysicalSize = 2,
}

/// <summary>How a screen of another shape than the reference resolution is met.</summary>
public enum ScreenMatchMode
{
    MatchWidthOrHeight = 0,

    /// <summary>The canvas is never smaller than the reference.</summary>
    Expand = 1,

    /// <summary>The canvas is never larger than the reference.</summary>
    Shrink = 2,
}

public enum PhysicalUnit
{
    Centimeters = 0,
    Millimeters = 1,
    Inches = 2,
    Points = 3,
    Picas = 4,
}

/// <summary>What else than graphics can stop a ray of a graphic raycaster.</summary>
public enum BlockingObjects
{
    None = 0,
    TwoD = 1,
    ThreeD = 2,
    All = 3,
}
