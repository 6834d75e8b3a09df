using Engine;

namespace Drovan.ShaderDebugging;

/// <summary>The look of the debug panel. Whoever changes it at run time raises its version.</summary>
public sealed class UISkin : SettingsAsset
{
    public int Version;
    public Font? Font;
    public int FontSize = 14;
    public float LineHeight = 24;
    public float IndentAmount = 12;
    public float ExpandArrowSpacing = 6;
    public Color BackgroundColor = new(0.12f, 0.16f, 0.24f);
    public Color TextColor = new(0.84f, 0.88f, 0.93f);
    public Color ScrollbarColor = new(0.49f, 0.54f, 0.61f);
    public Color ExpandArrowColor = new(0.56f, 0.63f, 0.72f);
    public Color InputFieldTextColor = Color.White;
    public Color ToggleCheckmarkColor = new(1, 0.82f, 0.29f);
    public Color SliderBackgroundColor = new(0.25f, 0.53f, 0.85f);
    public Color SliderThumbColor = new(0.7f, 0.75f, 0.82f);
    public Color ButtonBackgroundColor = new(0.24f, 0.31f, 0.42f);
    public Color SelectedItemBackgroundColor = new(0.2f, 0.42f, 0.72f);
    public Color SelectedItemTextColor = Color.White;

    /// <summary>Notes a skin as an element's. True when it is another skin or another version, which the element now has to apply.</summary>
    internal static bool Take(UISkin? skin, ref UISkin? applied, ref int appliedVersion)
    {
        if (skin == null || skin == applied && skin.Version == appliedVersion)
            return false;
        (applied, appliedVersion) = (skin, skin.Version);
        return true;
    }
}
