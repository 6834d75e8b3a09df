/*
 * Stores the parameters of a sky model: general switches, the sun's disk, the scattering and
 * absorption of the air, and the planet with its main light. Only the enable switch decides
 * IsActive, so changes to the rest do not turn the sky on or off. The colours of the air are
 * paired with scales, the colour giving the proportions between channels and the scale their size.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>A sky worked out from the air. The sky pass asks for its switch; the rest is only stored.</summary>
[VolumeMenu("Atmosphere")]
public sealed class Atmosphere : VolumeComponent
{
    public readonly BoolParameter enable = new(false);
    /// <summary>
    /// From here on the parameters are marked as overridden from the start, while enable leaves
    /// that flag at its default.
    /// </summary>
    public readonly BoolParameter forceUpdate = new(true, isOverridden: true);
    public readonly ColorParameter sunRadianceColor = new(Color.White, isOverridden: true);
    public readonly FloatParameter sunRadianceIntensity = new(5, isOverridden: true);
    public readonly BoolParameter updateMainLightByAtmosphere = new(true, isOverridden: true);
    public readonly BoolParameter updateAmbientByAtmosphere = new(true, isOverridden: true);
    public readonly BoolParameter atmosphereFog = new(true, isOverridden: true);
    public readonly BoolParameter aerialPerspective = new(false, isOverridden: true);
    public readonly FloatParameter DensityScale = new(1, isOverridden: true);
    public readonly BoolParameter multiScattering = new(true, isOverridden: true);
    public readonly BoolParameter shadowMap = new(false, isOverridden: true);
    public readonly IntParameter minSteps = new(4, isOverridden: true);
    public readonly IntParameter maxSteps = new(14, isOverridden: true);

    public readonly BoolParameter sunDisk = new(true, isOverridden: true);
    public readonly FloatParameter sunSize = new(0.1f, isOverridden: true);
    public readonly FloatParameter sunDiskBrightness = new(0.1f, isOverridden: true);
    public readonly FloatParameter sunDiskBrightnessMax = new(100, isOverridden: true);
    public readonly BoolParameter sunLimbDarken = new(true, isOverridden: true);
    public readonly FloatParameter sunLimbDarkenIntensity = new(2, isOverridden: true);
    public readonly BoolParameter sunTransmittancedPerPixel = new(false, isOverridden: true);

    /// <summary>
    /// A scale height is the climb over which density falls to 1/e, about 37 percent. At twice this
    /// value, 16, about 14 percent is left.
    /// </summary>
    public readonly FloatParameter rayleighScaleHeight = new(8, isOverridden: true);
    /// <summary>
    /// Blue is the strongest channel: 233/255 is about 0.914, and times the scale of 0.03624 that
    /// gives about 0.0331, against about 0.0058 for red.
    /// </summary>
    public readonly ColorParameter rayleighScatteringColor = new(new Color32(41, 95, 233), isOverridden: true);
    public readonly FloatParameter rayleighScatteringScale = new(0.03624f, isOverridden: true);
    public readonly FloatParameter mieScaleHeight = new(1.2f, isOverridden: true);
    /// <summary>
    /// Equal channels make this scattering colourless. The absorption below uses the same grey with
    /// a scale about a ninth as large.
    /// </summary>
    public readonly ColorParameter mieScatteringColor = new(new Color32(147, 147, 147), isOverridden: true);
    public readonly FloatParameter mieScatteringScale = new(0.00692f, isOverridden: true);
    public readonly ColorParameter mieAbsorptionColor = new(new Color32(147, 147, 147), isOverridden: true);
    public readonly FloatParameter mieAbsorptionScale = new(0.00077f, isOverridden: true);
    public readonly FloatParameter miePhaseG = new(0.8f, isOverridden: true);
    /// <summary>
    /// Green is absorbed most and blue least: 241/255 times 0.00199 is about 0.00188, while 11/255
    /// gives about 0.00009.
    /// </summary>
    public readonly ColorParameter ozoneAbsorptionExtinctionColor = new(new Color32(83, 241, 11), isOverridden: true);
    public readonly FloatParameter ozoneAbsorptionExtinctionScale = new(0.00199f, isOverridden: true);

    public readonly ColorParameter groundAlbedo = new(Color.Black, isOverridden: true);
    public readonly FloatParameter bottomRadius = new(6360, isOverridden: true);
    /// <summary>
    /// With the bottom radius this leaves a layer of air 100 thick. Both are measured from the
    /// planet's centre, so changing only one also changes the thickness.
    /// </summary>
    public readonly FloatParameter topRadius = new(6460, isOverridden: true);
    public readonly BoolParameter mainLightFollow = new(true, isOverridden: true);
    /// <summary>
    /// The zero default names no direction, and normalizing it gives NaN.
    /// </summary>
    public readonly Vector3Parameter mainLightDir = new(Vector3.Zero, isOverridden: true);

    public bool IsActive() => enable.Value;
}
