/*
 * Holds the cloud settings in groups: the layer and its steps, the maps and curves that shape it,
 * lighting, wind with accumulation over time, and shadows. The nested enums name the choices, and
 * each has a parameter class that closes VolumeParameter over it, so that a field can carry the
 * choice with its override flag. Nothing is computed here, and settings that depend on each other
 * are not checked against each other. IsActive reads enable alone.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>Layers of clouds. Only stored.</summary>
[VolumeMenu("Volumetric Clouds")]
public sealed class VolumetricClouds : VolumeComponent
{
    /// <summary>
    /// Equals the number of members in CloudShadowResolution, from VeryLow64 to Ultra1024. Nothing
    /// ties the two together, so a new size there needs a new count here.
    /// </summary>
    public const int CloudShadowResolutionCount = 5;

    public readonly BoolParameter enable = new(false);
    public readonly BoolParameter localClouds = new(false);
    public readonly FloatParameter earthCurvature = new(0, min: 0, max: 1);
    public readonly Vector2Parameter cloudTiling = new(Vector2.One);
    public readonly Vector2Parameter cloudOffset = new(Vector2.Zero);
    /// <summary>
    /// The lower bound is just above 0, so an altitude of exactly 0 is outside the range.
    /// </summary>
    public readonly FloatParameter lowestCloudAltitude = new(1000, min: 0.01f);
    /// <summary>
    /// A separate amount and not an upper altitude: counted up from the default base, 1000 + 8000
    /// puts the top at 9000.
    /// </summary>
    public readonly FloatParameter cloudThickness = new(8000, min: 100);
    public readonly CloudFadeInModeParameter fadeInMode = new(CloudFadeInMode.Automatic);
    /// <summary>
    /// This and fadeInDistance start at 0, so a change of fadeInMode to Manual should come with
    /// values for both.
    /// </summary>
    public readonly FloatParameter fadeInStart = new(0, min: 0);
    public readonly FloatParameter fadeInDistance = new(0, min: 0);
    public readonly IntParameter numPrimarySteps = new(64, min: 32, max: 1024);
    public readonly IntParameter numLightSteps = new(6, min: 1, max: 32);

    /// <summary>
    /// The map, the lookup texture and the four maps further down start as null, so a reader must
    /// cope with a missing texture whichever cloudControl is chosen.
    /// </summary>
    public readonly TextureParameter cloudMap = new(null);
    public readonly TextureParameter cloudLut = new(null);
    public readonly CloudControlParameter cloudControl = new(CloudControl.Simple);
    public readonly CloudPresetsParameter cloudPreset = new(CloudPresets.Cloudy);
    public readonly TextureParameter cumulusMap = new(null);
    public readonly FloatParameter cumulusMapMultiplier = new(1, min: 0, max: 1);
    public readonly TextureParameter altoStratusMap = new(null);
    public readonly FloatParameter altoStratusMapMultiplier = new(1, min: 0, max: 1);
    public readonly TextureParameter cumulonimbusMap = new(null);
    public readonly FloatParameter cumulonimbusMapMultiplier = new(1, min: 0, max: 1);
    public readonly TextureParameter rainMap = new(null);
    public readonly CloudMapResolutionParameter cloudMapResolution = new(CloudMapResolution.Medium64x64);
    /// <summary>
    /// Each key is a position and a value. The keys rise from 0 to 1 at 0.2, dip to 0.7 at 0.5,
    /// come back to 1 at 0.8 and end at 0, which makes two dense bands with a thinner middle and
    /// empty edges.
    /// </summary>
    public readonly CurveParameter customDensityCurve = new(new AnimationCurve(new(0, 0), new(0.2f, 1), new(0.5f, 0.7f), new(0.8f, 1), new(1, 0)));
    /// <summary>
    /// The keys stay between 0.9 and 1, so the default differs by only 0.1 between the edges and
    /// the middle.
    /// </summary>
    public readonly CurveParameter customErosionCurve = new(new AnimationCurve(new(0, 0.9f), new(0.2f, 1), new(0.8f, 1), new(1, 0.9f)));
    public readonly CurveParameter customAmbientOcclusionCurve = new(new AnimationCurve(new(0, 1), new(0, 0), new(1, 0)));

    public readonly ColorParameter scatteringTint = new(Color.Black);
    public readonly FloatParameter powderEffectIntensity = new(0.25f, min: 0, max: 1);
    public readonly FloatParameter multiScattering = new(0.5f, min: 0, max: 1);
    public readonly FloatParameter densityMultiplier = new(0.25f, min: 0, max: 1);
    public readonly FloatParameter shapeFactor = new(0.75f, min: 0, max: 1);
    public readonly FloatParameter shapeScale = new(2.5f, min: 0.1f);
    public readonly Vector3Parameter shapeOffset = new(Vector3.Zero);
    public readonly FloatParameter erosionFactor = new(0.5f, min: 0, max: 1);
    public readonly FloatParameter erosionScale = new(50, min: 1);
    public readonly CloudErosionNoiseParameter erosionNoiseType = new(CloudErosionNoise.Perlin32);
    public readonly FloatParameter ambientLightProbeDimmer = new(1, min: 0, max: 10);
    public readonly ColorParameter topColor = new(Color.White);
    public readonly ColorParameter bottomColor = new(Color.Black);
    public readonly FloatParameter sunLightDimmer = new(1, min: 0, max: 10);
    public readonly FloatParameter erosionOcclusion = new(0.1f, min: 0, max: 1);

    public readonly FloatParameter globalWindSpeed = new(0);
    public readonly FloatParameter orientation = new(0, min: 0, max: 360);
    /// <summary>
    /// The range is signed, unlike the speed multipliers below, so the distortion can go either
    /// way.
    /// </summary>
    public readonly FloatParameter altitudeDistortion = new(0.5f, min: -1, max: 1);
    public readonly FloatParameter cloudMapSpeedMultiplier = new(0.5f, min: 0, max: 1);
    public readonly FloatParameter shapeSpeedMultiplier = new(1, min: 0, max: 1);
    public readonly FloatParameter erosionSpeedMultiplier = new(0.25f, min: 0, max: 1);
    public readonly FloatParameter verticalShapeWindSpeed = new(0);
    public readonly FloatParameter verticalErosionWindSpeed = new(0);
    public readonly FloatParameter temporalAccumulationFactor = new(0.95f, min: 0, max: 1);
    public readonly BoolParameter ghostingReduction = new(false);
    public readonly FloatParameter perceptualBlending = new(1, min: 0, max: 1);

    /// <summary>
    /// Separate from enable: IsActive does not read it, so active clouds cast no shadow by default.
    /// </summary>
    public readonly BoolParameter shadows = new(false);
    public readonly CloudShadowResolutionParameter shadowResolution = new(CloudShadowResolution.Medium256);
    public readonly FloatParameter shadowPlaneHeightOffset = new(0);
    public readonly FloatParameter shadowDistance = new(8000, min: 1000);
    public readonly FloatParameter shadowOpacity = new(1, min: 0, max: 1);
    /// <summary>
    /// Starts at 0 while shadowOpacity starts at 1, so by default the fallback has no shadow.
    /// </summary>
    public readonly FloatParameter shadowOpacityFallback = new(0, min: 0, max: 1);

    /// <summary>
    /// Missing maps or a wind speed of 0 do not make the component inactive.
    /// </summary>
    public bool IsActive() => enable.Value;

    public enum CloudFadeInMode
    {
        Automatic = 0,
        Manual = 1,
    }

    public enum CloudControl
    {
        Simple = 0,
        Advanced = 1,
        Manual = 2,
    }

    public enum CloudPresets
    {
        Sparse = 0,
        Cloudy = 1,
        Overcast = 2,
        Stormy = 3,
        Custom = 4,
    }

    /// <summary>
    /// The value is the edge length itself: casting Medium64x64 to int gives 64. The numbers
    /// therefore cannot be renumbered from 0, and 0 is no valid size.
    /// </summary>
    public enum CloudMapResolution
    {
        Low32x32 = 32,
        Medium64x64 = 64,
        High128x128 = 128,
        Ultra256x256 = 256,
    }

    public enum CloudErosionNoise
    {
        Worley32 = 0,
        Perlin32 = 1,
    }

    /// <summary>
    /// The values are edge lengths, as in CloudMapResolution, and each is twice the one before. To
    /// get an index from 0 to 4 the value must be mapped: 256 is the third size, index 2.
    /// </summary>
    public enum CloudShadowResolution
    {
        VeryLow64 = 64,
        Low128 = 128,
        Medium256 = 256,
        High512 = 512,
        Ultra1024 = 1024,
    }

    public sealed class CloudFadeInModeParameter(CloudFadeInMode value, bool isOverridden = false)
        : VolumeParameter<CloudFadeInMode>(value, isOverridden);

    public sealed class CloudControlParameter(CloudControl value, bool isOverridden = false)
        : VolumeParameter<CloudControl>(value, isOverridden);

    public sealed class CloudPresetsParameter(CloudPresets value, bool isOverridden = false)
        : VolumeParameter<CloudPresets>(value, isOverridden);

    public sealed class CloudMapResolutionParameter(CloudMapResolution value, bool isOverridden = false)
        : VolumeParameter<CloudMapResolution>(value, isOverridden);

    public sealed class CloudErosionNoiseParameter(CloudErosionNoise value, bool isOverridden = false)
        : VolumeParameter<CloudErosionNoise>(value, isOverridden);

    public sealed class CloudShadowResolutionParameter(CloudShadowResolution value, bool isOverridden = false)
        : VolumeParameter<CloudShadowResolution>(value, isOverridden);
}
