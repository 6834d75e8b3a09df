/*
 * Puts sizes, fonts and colours on parts of the layout, with the null check done here so that
 * callers need none. Both public text methods go through SetText and differ only in the colour
 * they take from the skin.
 */
using Engine;
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>Skins parts of the panel. A part that the layout lacks is passed over.</summary>
public static class ShaderDebugUtrl
{
    public static void SetHeight(this LayoutElement? layoutElement, float height)
    {
        if (layoutElement != null)
            layoutElement.MinHeight = layoutElement.PreferredHeight = height;
    }

    public static void SetSkinText(this Text? text, UISkin skin) => SetText(text, skin, skin.TextColor);

    public static void SetSkinInputFieldText(this Text? text, UISkin skin) => SetText(text, skin, skin.InputFieldTextColor);

    /// <summary>Darkens a light colour and lightens a dark one.</summary>
    public static Color Tint(this Color color, float tintAmount)
    {
        // The sum 1.5 is middle grey and is still lightened. With 0.1, (0.2, 0.3, 0.4) sums to 0.9
        // and becomes (0.3, 0.4, 0.5); results are not clamped here.
        float change = color.R + color.G + color.B > 1.5f ? -tintAmount : tintAmount;
        return new Color(color.R + change, color.G + change, color.B + change, color.A);
    }

    internal static void Paint(this Graphic? graphic, Color color)
    {
        if (graphic != null)
            graphic.Color = color;
    }

    private static void SetText(Text? text, UISkin skin, Color color)
    {
        if (text != null)
            (text.Color, text.Font, text.FontSize) = (color, skin.Font, skin.FontSize);
    }
}
