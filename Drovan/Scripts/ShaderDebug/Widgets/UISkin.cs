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
}

/// <summary>A skin as an element has last applied it.</summary>
internal struct AppliedSkin
{
    private int _version;

    internal UISkin? Skin { get; private set; }

    /// <summary>True when it is another skin or another version, which the element now has to apply.</summary>
    internal bool Take(UISkin? skin)
    {
        if (skin == null || skin == Skin && skin.Version == _version)
            return false;
        (Skin, _version) = (skin, skin.Version);
        return true;
    }
}
