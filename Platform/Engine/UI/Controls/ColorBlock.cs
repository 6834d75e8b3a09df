namespace Engine.UI;

/// <summary>The tints of a control in its states.</summary>
public record struct ColorBlock
{
    public Color NormalColor;
    public Color HighlightedColor;
    public Color PressedColor;
    public Color SelectedColor;
    public Color DisabledColor;

    /// <summary>On all tints: above 1 it brightens a graphic beyond its own colour.</summary>
    public float ColorMultiplier;

    /// <summary>From one tint to the next, in seconds.</summary>
    public float FadeDuration;

    /// <summary>What new controls get.</summary>
    public static ColorBlock Default { get; set; } = new()
    {
        NormalColor = Color.White,
        HighlightedColor = new Color32(245, 245, 245),
        PressedColor = new Color32(200, 200, 200),
        SelectedColor = new Color32(245, 245, 245),
        DisabledColor = new Color32(200, 200, 200, 128),
        ColorMultiplier = 1,
        FadeDuration = 0.1f,
    };
}
