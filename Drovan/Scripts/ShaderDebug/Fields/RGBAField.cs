/*
 * Lets the user switch colour channels on and off, singly or all together. A click changes Mask,
 * whose setter stores the bits, sends them to the shaders and repaints the buttons.
 */
using Engine;
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>Buttons for the channels that the debug output shows.</summary>
public sealed class RGBAField : RuntimeField
{
    public Button rgbaButton = null!;
    public Button rButton = null!;
    public Button gButton = null!;
    public Button bButton = null!;
    public Button aButton = null!;

    /// <summary>Of a button whose channels are all chosen.</summary>
    public Color downColor = new(0, 1, 0);

    private ShaderDebug.RGBAMask m_mask;

    public ShaderDebug.RGBAMask Mask
    {
        get => m_mask;
        set
        {
            if (m_mask == value)
                return;
            m_mask = value;
            ShaderDebug.SetRGBAMask(value);
            PaintButtons();
        }
    }

    private (Button Button, ShaderDebug.RGBAMask Bits)[] Buttons =>
    [
        (rgbaButton, ShaderDebug.RGBAMask.RGBA), (rButton, ShaderDebug.RGBAMask.R), (gButton, ShaderDebug.RGBAMask.G),
        (bButton, ShaderDebug.RGBAMask.B), (aButton, ShaderDebug.RGBAMask.A),
    ];

    public override void Initialize()
    {
        // HasFlag asks for all bits of the button. With R and G chosen (3), the RGBA button finds
        // bits missing and sets 15; a second click clears them to 0.
        foreach ((Button button, ShaderDebug.RGBAMask bits) in Buttons)
            button.Clicked.Add(() => Mask = Mask.HasFlag(bits) ? Mask & ~bits : Mask | bits);
    }

    protected override void OnSkinChanged(UISkin skin)
    {
        base.OnSkinChanged(skin);
        PaintButtons();
    }

    private void PaintButtons()
    {
        // Mask can be set before there is a skin; OnSkinChanged paints the buttons later.
        if (Skin == null)
            return;
        foreach ((Button button, ShaderDebug.RGBAMask bits) in Buttons)
            button.TargetGraphic.Paint(m_mask.HasFlag(bits) ? downColor : Skin.ButtonBackgroundColor);
    }
}
