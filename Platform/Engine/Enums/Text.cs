namespace Engine;

/// <summary>Where a text stands in its rectangle.</summary>
public enum TextAnchor
{
    UpperLeft = 0,
    UpperCenter = 1,
    UpperRight = 2,
    MiddleLeft = 3,
    MiddleCenter = 4,
    MiddleRight = 5,
    LowerLeft = 6,
    LowerCenter = 7,
    LowerRight = 8,
}

public enum HorizontalWrapMode
{
    Wrap = 0,
    Overflow = 1,
}

public enum VerticalWrapMode
{
    /// <summary>Lines that do not fit are left out.</summary>
    Truncate = 0,
    Overflow = 1,
}

/// <summary>How the lines of a text in the scene stand to one another.</summary>
public enum TextAlignment
{
    Left = 0,
    Center = 1,
    Right = 2,
}
