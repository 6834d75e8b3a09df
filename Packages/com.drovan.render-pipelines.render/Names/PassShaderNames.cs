/*
 * Resolves property names to ids once, when PassShaderPropertyId is initialised, and offers
 * keyword names as constants. The ids come through PropertyID, or through DynamicProperty where a
 * texture needs a companion scale, while the keywords stay strings and need no lookup here.
 */
namespace Drovan.Rendering;

/// <summary>The ids of global properties that single passes hand to their shaders.</summary>
public static class PassShaderPropertyId
{
    /// <summary>
    /// nameof ties the field to the shader property, so renaming the field also changes the name
    /// that is looked up.
    /// </summary>
    public static readonly int _AdditionalLightsCount = PropertyID.PropertyToID(nameof(_AdditionalLightsCount));
    public static readonly int _AdditionalLightsInUse = PropertyID.PropertyToID(nameof(_AdditionalLightsInUse));
    public static readonly int _AdditionalLightsByObject = PropertyID.PropertyToID(nameof(_AdditionalLightsByObject));
    public static readonly int _AdditionalLightsZBins = PropertyID.PropertyToID(nameof(_AdditionalLightsZBins));
    public static readonly int _AdditionalLightsZBinOffset = PropertyID.PropertyToID(nameof(_AdditionalLightsZBinOffset));
    public static readonly int _AdditionalLightsZBinScale = PropertyID.PropertyToID(nameof(_AdditionalLightsZBinScale));
    public static readonly int _ShadowBias = PropertyID.PropertyToID(nameof(_ShadowBias));
    public static readonly int _LightPosition = PropertyID.PropertyToID(nameof(_LightPosition));
    /// <summary>
    /// Registered as dynamic, so _FXAAInputTexture_dynamicScale gets an id too, and
    /// GetDynamicPropertyID finds it from this one.
    /// </summary>
    public static readonly int _FXAAInputTexture = DynamicProperty.PropertyToDynamicID(nameof(_FXAAInputTexture));
    public static readonly int _ShadowMap = PropertyID.PropertyToID(nameof(_ShadowMap));
}

/// <summary>The keywords that single passes switch.</summary>
public static class PassKeywordStrings
{
    /// <summary>
    /// Keywords are matched by their exact text, so a new spelling here needs the same change in
    /// the shaders.
    /// </summary>
    public const string _DEPTH_PREPASS = "_DEPTH_PREPASS";
    public const string _GBUFFER_MULTISAMPLED = "_GBUFFER_MULTISAMPLED";
    public const string _SHADOWS_SOFT_MEDIUM = "_SHADOWS_SOFT_MEDIUM";
    public const string _SHADOWS_SOFT_HIGH = "_SHADOWS_SOFT_HIGH";
    public const string _OUTPUT_DEPTH = "_OUTPUT_DEPTH";
    public const string UI_LINEAR_TO_SRGB = "UI_LINEAR_TO_SRGB";
}
