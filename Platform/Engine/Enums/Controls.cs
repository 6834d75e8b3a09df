namespace Engine.UI;

/// <summary>Which way the value of a slider or a scrollbar grows.</summary>
public enum TrackDirection
{
    LeftToRight = 0,
    RightToLeft = 1,
    BottomToTop = 2,
    TopToBottom = 3,
}

/// <summary>How the mark of a toggle comes and goes.</summary>
public enum ToggleTransition
{
    None = 0,
    Fade = 1,
}

/// <summary>What a scroll view does at the ends of its content.</summary>
public enum ScrollMovement
{
    Unrestricted = 0,

    /// <summary>Can be pulled beyond them and springs back.</summary>
    Elastic = 1,
    Clamped = 2,
}

public enum ScrollbarVisibility
{
    Permanent = 0,

    /// <summary>Hidden while all of the content is seen.</summary>
    AutoHide = 1,

    /// <summary>The same, and the viewport takes the bar's room meanwhile.</summary>
    AutoHideAndExpandViewport = 2,
}
