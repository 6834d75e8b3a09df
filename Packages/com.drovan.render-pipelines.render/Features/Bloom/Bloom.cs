using Engine;

namespace Drovan.Rendering;

public enum BloomMode
{
    Default = 0,
    Kawase = 1,
}

public sealed class BloomModeParameter(BloomMode value, BloomModeParameter.DisplayType displayType, bool isOverridden = false)
    : VolumeParameter<BloomMode>(value, isOverridden)
{
    public BloomModeParameter(BloomMode value, bool isOverridden = false)
        : this(value, DisplayType.Checkbox, isOverridden)
    {
    }

    public enum DisplayType
    {
        Checkbox = 0,
        EnumPopup = 1,
    }

    /// <summary>How tools offer the choice. Only stored.</summary>
    public DisplayType Display => displayType;
}

/// <summary>Bright things glow. The settings that begin with k_ are those of the second mode, the others those of the first.</summary>
[VolumeMenu("Bloom")]
public sealed class Bloom : VolumeComponent
{
    public readonly BloomModeParameter mode = new(BloomMode.Kawase);

    /// <summary>In sRGB: what is darker does not glow.</summary>
    public readonly FloatParameter threshold = new(0.9f, min: 0);

    public readonly FloatParameter intensity = new(0, min: 0);

    /// <summary>How far the glow reaches.</summary>
    public readonly FloatParameter scatter = new(0.7f, min: 0, max: 1);

    public readonly FloatParameter clamp = new(65472, min: 0);
    public readonly ColorParameter tint = new(Color.White);
    public readonly IntParameter maxIterations = new(3, min: 2, max: 5);
    public readonly TextureParameter dirtTexture = new(null);
    public readonly FloatParameter dirtIntensity = new(0, min: 0);

    /// <summary>Begins at half the size and reads fewer pixels.</summary>
    public readonly BoolParameter k_performanceMode = new(true);

    public readonly IntParameter k_iteration = new(3, min: 1, max: 5);
    public readonly FloatParameter k_threshold = new(0.9f, min: 0, max: 2);
    public readonly FloatParameter k_intensity = new(0, min: 0);
    public readonly FloatParameter k_thresholdKnee = new(0.3f, min: 0, max: 1);
    public readonly FloatParameter k_clamp = new(65472, min: 0);
    public readonly ColorParameter k_tint = new(Color.White);
    public readonly FloatParameter k_downsampleDistance = new(2, min: 1, max: 4);
    public readonly FloatParameter k_upSampleDistance = new(1.5f, min: 1, max: 4);

    /// <summary>Only stored.</summary>
    public readonly BoolParameter k_useHDR = new(true);

    public bool IsActive() => mode.Value == BloomMode.Default ? intensity.Value > 0 : k_intensity.Value > 0;

    public bool IsTileCompatible() => false;
}
