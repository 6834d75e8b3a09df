/*
 * Holds per-light settings as plain fields, with properties that pass values straight through,
 * unchecked. CameraExtensions.cs adds the component to a light that has none, so the field
 * initialisers are what such a light starts with. The Light component itself is looked up on
 * demand and remembered.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>The pipeline's settings of a light.</summary>
[SingleComponent]
public sealed class DrovanAdditionalLightData : SceneComponent
{
    /// <summary>
    /// Lies outside the range 0 to 2 of the named tiers, so it can't be mistaken for one of them.
    /// </summary>
    public const int AdditionalLightsShadowResolutionTierCustom = -1;
    public const int AdditionalLightsShadowResolutionTierLow = 0;
    public const int AdditionalLightsShadowResolutionTierMedium = 1;
    public const int AdditionalLightsShadowResolutionTierHigh = 2;
    public const int AdditionalLightsShadowDefaultResolutionTier = AdditionalLightsShadowResolutionTierHigh;
    /// <summary>
    /// Equals the minimum below, so raising that minimum means raising this too.
    /// </summary>
    public const int AdditionalLightsShadowDefaultCustomResolution = 128;
    public const int AdditionalLightsShadowMinimumResolution = 128;

    /// <summary>The light's own shadow biases count, not those of the pipeline.</summary>
    public bool m_CustomBias;

    public SoftShadowQuality m_SoftShadowQuality;
    public Vector2 m_LightCookieSize = Vector2.One;
    public Vector2 m_LightCookieOffset;
    public uint m_RenderingLayers = 1;
    public int m_AdditionalLightsShadowResolutionTier = AdditionalLightsShadowDefaultResolutionTier;

    private Light? m_Light;

    /// <summary>
    /// The first read searches for the component and stores it; later reads return the stored one
    /// while it compares unequal to null.
    /// </summary>
    public Light light => m_Light != null ? m_Light : m_Light = GetComponent<Light>()!;

    public bool customBias
    {
        get => m_CustomBias;
        set => m_CustomBias = value;
    }

    public SoftShadowQuality softShadowQuality
    {
        get => m_SoftShadowQuality;
        set => m_SoftShadowQuality = value;
    }

    public Vector2 lightCookieSize
    {
        get => m_LightCookieSize;
        set => m_LightCookieSize = value;
    }

    public Vector2 lightCookieOffset
    {
        get => m_LightCookieOffset;
        set => m_LightCookieOffset = value;
    }

    public uint renderingLayers
    {
        get => m_RenderingLayers;
        set => m_RenderingLayers = value;
    }

    public int additionalLightsShadowResolutionTier => m_AdditionalLightsShadowResolutionTier;
}
