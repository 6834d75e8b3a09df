/*
 * Couples a two-ended slider with two texts that show its ends. Dragging reaches the listener
 * given to Init, while SetLimite and SetValue change the slider from code; all three paths end in
 * WriteEnds, which keeps the texts in step.
 */
using Engine.UI;

namespace Drovan.ShaderDebugging;

/// <summary>A range, with its two ends written beside the slider.</summary>
public sealed class MinMaxSliderField : RuntimeField
{
    public MinMaxSlider minMaxSlider = null!;
    public Text mintext = null!;
    public Text maxtext = null!;
    public Image? outSlider;
    public Image? inSlider;
    public Image? minHandle;
    public Image? maxHandle;

    public void Init(Action<float, float> action) => minMaxSlider.ValueChanged.Add(range =>
    {
        WriteEnds();
        action(range.Min, range.Max);
    });

    /// <summary>The values are brought within the limits, and listeners hear of them.</summary>
    public void SetLimite(float min, float max)
    {
        minMaxSlider.SetLimits(min, max);
        // Setting the present values again brings them within the new limits.
        minMaxSlider.SetValues(minMaxSlider.Values.Min, minMaxSlider.Values.Max);
        WriteEnds();
    }

    /// <summary>Tells nobody.</summary>
    public void SetValue(float min, float max)
    {
        minMaxSlider.SetValues(min, max, notify: false);
        // The handler added by Init does not run without a notification, so the texts are written
        // here.
        WriteEnds();
    }

    protected override void OnSkinChanged(UISkin skin)
    {
        base.OnSkinChanged(skin);
        mintext.Paint(skin.TextColor);
        maxtext.Paint(skin.TextColor);
        outSlider.Paint(skin.SliderThumbColor);
        minHandle.Paint(skin.SliderThumbColor);
        maxHandle.Paint(skin.SliderThumbColor);
        inSlider.Paint(skin.SliderBackgroundColor);
    }

    /// <summary>
    /// Shows at most two decimals and drops trailing zeros: 0.126 becomes 0.13, and 0.50 becomes
    /// 0.5.
    /// </summary>
    private void WriteEnds() => (mintext.Content, maxtext.Content) = ($"{minMaxSlider.Values.Min:0.##}", $"{minMaxSlider.Values.Max:0.##}");
}
