namespace Engine.UI;

/// <summary>How a control shows its state.</summary>
public enum SelectableTransition
{
    None = 0,

    /// <summary>Tints its graphic.</summary>
    ColorTint = 1,

    /// <summary>Shows another sprite.</summary>
    SpriteSwap = 2,

    /// <summary>Triggers its animator.</summary>
    Animation = 3,
}

/// <summary>Where keys move the selection to.</summary>
[Flags]
public enum NavigationMode
{
    None = 0,

    /// <summary>To the nearest control on the left or right.</summary>
    Horizontal = 1,

    /// <summary>To the nearest control above or below.</summary>
    Vertical = 2,
    Automatic = Horizontal | Vertical,

    /// <summary>To the neighbours that are set.</summary>
    Explicit = 4,
}
