/*
 * Holds the main light's shadow values for volumes and keeps the cascade splits in order. Splits
 * are shares of the shadow distance, and the constructor links each one to its neighbours and to
 * the cascade count, so that setting Value limits it to the room between them. Loading bypasses
 * those limits, because the neighbours may not be read yet, and OnLoaded then restores the order
 * from the first split to the last. The borders hold links to the same splits, from which they
 * work out how long their cascade is.
 */
using Engine;

namespace Drovan.Rendering;

public sealed class ShadowmapResolutionParameter(ShadowMapResolution value, bool overrideState = false)
    : VolumeParameter<ShadowMapResolution>(value, overrideState);

public sealed class ShadowMapDepthBufferBitsParameter(ShadowMapDepthBufferBits value, bool overrideState = false)
    : VolumeParameter<ShadowMapDepthBufferBits>(value, overrideState);

public sealed class SoftShadowQualityParameter(SoftShadowQuality value, bool overrideState = false)
    : VolumeParameter<SoftShadowQuality>(value, overrideState);

/// <summary>Where a cascade ends, as a share of the shadow distance; never beyond its neighbours.</summary>
public sealed class CascadeSplitParameter(float value, bool overrideState = false) : FloatParameter(value, overrideState)
{
    /// <summary>
    /// Init replaces this with the component's own parameter, so that all splits share one
    /// distance.
    /// </summary>
    public FloatParameter shadowDistance = new(50, min: 0);

    /// <summary>People see shares and not metres. Only stored.</summary>
    public bool normalized;

    /// <summary>
    /// Null until Init. The upper limit reads it only once a next split is found, and Init sets
    /// both.
    /// </summary>
    private IntParameter? mainLightShadowCascadesCount;
    private CascadeSplitParameter? previous;
    private CascadeSplitParameter? next;
    /// <summary>
    /// The next split limits this one only when the count is above this number. The first split has
    /// 2: with two cascades it may go up to 1, with three it stops at the second split.
    /// </summary>
    private int minCascadeToAppears;

    public float min => previous?.Value ?? 0;

    /// <summary>The next split, unless so many cascades are not drawn.</summary>
    public float max => next is not null && minCascadeToAppears < mainLightShadowCascadesCount!.Value ? next.Value : 1;

    public override float Value
    {
        get => Stored;
        // Only this split moves, never a neighbour. With the defaults and four cascades, setting
        // the second split to 0.7 stores 0.5 and setting it to 0.05 stores 0.1; with three
        // cascades 0.7 is kept. Reading does not limit again, so a later change to the count or a
        // neighbour leaves the stored value alone.
        set => Stored = value < min ? min : Math.Min(value, max);
    }

    public void Init(
        IntParameter cascadesCount, int minCascadeToAppears, FloatParameter shadowDistance, CascadeSplitParameter? previous, CascadeSplitParameter? next)
    {
        mainLightShadowCascadesCount = cascadesCount;
        this.minCascadeToAppears = minCascadeToAppears;
        this.shadowDistance = shadowDistance;
        this.previous = previous;
        this.next = next;
    }

    /// <summary>
    /// Only raises the value and looks at the previous split alone, which must already be in its
    /// final place.
    /// </summary>
    internal void KeepBehindPrevious() => Stored = Math.Max(Stored, min);

    /// <summary>The neighbours still have their defaults: the component puts the splits in order once all are read.</summary>
    protected override void Load(float value) => Stored = Math.Clamp(value, 0, 1);
}

/// <summary>The share of a cascade over which shadows fade into the next one.</summary>
public sealed class CascadeBorderParameter(float value, bool overrideState = false) : FloatParameter(value, overrideState, 0, 1)
{
    /// <summary>People see shares and not metres. Only stored.</summary>
    public bool normalized;

    /// <summary>
    /// The splits where the cascade starts and ends. The first cascade has no start split and
    /// counts from 0; the last has no end split and runs to 1.
    /// </summary>
    private CascadeSplitParameter? min;
    private CascadeSplitParameter? max;
    private FloatParameter? maxDistance;
    private IntParameter? cascadeCounts;
    private int minCascadeToAppears;

    /// <summary>The length of the cascade in world units.</summary>
    public float representationDistance
    {
        get
        {
            // The last cascade drawn reaches the full distance whatever its end split says. With
            // the defaults, the second cascade is (0.25 - 0.1) * 50 = 7.5 units long when four are
            // drawn, and (1 - 0.1) * 50 = 45 when two are.
            float upper = max is not null && minCascadeToAppears < cascadeCounts!.Value ? max.Value : 1;
            float lower = min?.Value ?? 0;
            return (upper - lower) * maxDistance!.Value;
        }
    }

    public void Init(
        IntParameter cascadeCounts, int minCascadeToAppears, FloatParameter maxDistance, CascadeSplitParameter? min, CascadeSplitParameter? max)
    {
        this.cascadeCounts = cascadeCounts;
        this.minCascadeToAppears = minCascadeToAppears;
        this.maxDistance = maxDistance;
        this.min = min;
        this.max = max;
    }
}

/// <summary>The main light's shadows as scenes set them by place. The pipeline asset caps every value.</summary>
[VolumeMenu("Main Light Shadow")]
public sealed class MainLightShadowSettings : VolumeComponent
{
    public readonly IntParameter mainLightShadowCascadesCount = new(4, min: 1, max: 4, interpolates: false);
    /// <summary>
    /// With the default distance of 50, the cascades end at 5, 12.5, 25 and 50 units.
    /// </summary>
    public readonly CascadeSplitParameter cascadeSplit0 = new(0.1f);
    public readonly CascadeSplitParameter cascadeSplit1 = new(0.25f);
    public readonly CascadeSplitParameter cascadeSplit2 = new(0.5f);
    public readonly CascadeBorderParameter cascadeBorder0 = new(0);
    public readonly CascadeBorderParameter cascadeBorder1 = new(0);
    public readonly CascadeBorderParameter cascadeBorder2 = new(0);
    public readonly CascadeBorderParameter cascadeBorder3 = new(0);
    public readonly BoolParameter supportsSoftShadows = new(true);
    public readonly SoftShadowQualityParameter softShadowQuality = new(SoftShadowQuality.Medium);
    public readonly ShadowmapResolutionParameter mainLightShadowmapResolution = new(ShadowMapResolution._2048);
    public readonly ShadowMapDepthBufferBitsParameter mainLightShadowmapDepthBufferBits = new(ShadowMapDepthBufferBits._16);
    public readonly FloatParameter shadowDistance = new(50, min: 0, interpolates: false);
    public readonly FloatParameter depthBias = new(0.1f, min: 0, max: 10, interpolates: false);
    public readonly FloatParameter normalBias = new(0.5f, min: 0, max: 10, interpolates: false);

    public MainLightShadowSettings()
    {
        // Field initialisers have run by now, so every parameter exists and can be linked.
        // Counting from 0, split n gets n + 2 and border n gets n + 1: the smallest counts at
        // which their cascades are drawn, and above which the split after them matters.
        IntParameter count = mainLightShadowCascadesCount;
        cascadeSplit0.Init(count, 2, shadowDistance, null, cascadeSplit1);
        cascadeSplit1.Init(count, 3, shadowDistance, cascadeSplit0, cascadeSplit2);
        cascadeSplit2.Init(count, 4, shadowDistance, cascadeSplit1, null);
        cascadeBorder0.Init(count, 1, shadowDistance, null, cascadeSplit0);
        cascadeBorder1.Init(count, 2, shadowDistance, cascadeSplit0, cascadeSplit1);
        cascadeBorder2.Init(count, 3, shadowDistance, cascadeSplit1, cascadeSplit2);
        cascadeBorder3.Init(count, 4, shadowDistance, cascadeSplit2, null);
    }

    protected override void OnLoaded()
    {
        base.OnLoaded();
        // The order matters, as the third split is compared with the corrected second. Loaded as
        // 0.6, 0.25 and 0.3, they become 0.6 each; the other way round, the third would stay at
        // 0.3.
        cascadeSplit1.KeepBehindPrevious();
        cascadeSplit2.KeepBehindPrevious();
    }

    /// <summary>
    /// Changes how the values are shown, not the values: all splits and borders get the same flag.
    /// </summary>
    public void InitNormalized(bool normalized)
    {
        cascadeSplit0.normalized = cascadeSplit1.normalized = cascadeSplit2.normalized = normalized;
        cascadeBorder0.normalized = cascadeBorder1.normalized = cascadeBorder2.normalized = cascadeBorder3.normalized = normalized;
    }
}
