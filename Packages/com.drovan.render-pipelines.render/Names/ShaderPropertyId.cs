/*
 * Resolves the names of shared shader properties to integer ids, once, in static field
 * initialisers. Id goes straight to the cache in PropertyID, which asks the engine only for a name
 * it has not met; Dynamic goes through DynamicProperty, which also resolves the companion's name
 * and links the two ids. Code that sets a dynamic texture can hand its id to
 * DynamicProperty.GetDynamicPropertyID to reach the scale. Where nameof is used, the field's name
 * is the shader's name, so renaming such a field means renaming the property in the shaders too.
 */
namespace Drovan.Rendering;

/// <summary>
/// The ids of the global properties that pipeline and shaders share. Textures marked dynamic come with a companion
/// float that tells which share of the texture is in use.
/// </summary>
public static class ShaderPropertyId
{
    // Environment and ambient light.
    public static readonly int _GlossyEnvironmentColor = Id(nameof(_GlossyEnvironmentColor));
    /// <summary>
    /// A readonly field and not a const, because the number is known only once the engine has been
    /// asked. It can therefore not serve as a case label or an attribute argument.
    /// </summary>
    public static readonly int _SubtractiveShadowColor = Id(nameof(_SubtractiveShadowColor));
    public static readonly int _GlossyEnvironmentCubeMap = Id(nameof(_GlossyEnvironmentCubeMap));
    /// <summary>
    /// This has an id of its own, and nothing here links it to the cube map's id, so code that
    /// swaps the map has to keep this value in step.
    /// </summary>
    public static readonly int _GlossyEnvironmentCubeMap_HDR = Id(nameof(_GlossyEnvironmentCubeMap_HDR));
    public static readonly int eng_AmbientSky = Id(nameof(eng_AmbientSky));
    public static readonly int eng_AmbientEquator = Id(nameof(eng_AmbientEquator));
    /// <summary>
    /// Sky, equator and ground are three properties and not an array, so a change of the ambient
    /// light has to be set through each of the three ids.
    /// </summary>
    public static readonly int eng_AmbientGround = Id(nameof(eng_AmbientGround));

    // Time.
    public static readonly int _Time = Id(nameof(_Time));
    /// <summary>
    /// _Time, _SinTime and _CosTime are independent properties. They agree with each other only if
    /// the caller derives them from the same moment and sets them together.
    /// </summary>
    public static readonly int _SinTime = Id(nameof(_SinTime));
    public static readonly int _CosTime = Id(nameof(_CosTime));
    public static readonly int eng_DeltaTime = Id(nameof(eng_DeltaTime));
    public static readonly int _TimeParameters = Id(nameof(_TimeParameters));

    // Screen, projection and depth parameters.
    public static readonly int _ScaledScreenParams = Id(nameof(_ScaledScreenParams));
    public static readonly int _WorldSpaceCameraPos = Id(nameof(_WorldSpaceCameraPos));
    /// <summary>
    /// Separate from _ScaledScreenParams and _ScreenSize: when the size of the target changes, the
    /// new size has to reach each of the three that the shaders read.
    /// </summary>
    public static readonly int _ScreenParams = Id(nameof(_ScreenParams));
    public static readonly int _ProjectionParams = Id(nameof(_ProjectionParams));
    /// <summary>
    /// Depth parameters depend on the camera's clip planes, and a global keeps its last value, so
    /// this has to be set again before another camera draws.
    /// </summary>
    public static readonly int _ZBufferParams = Id(nameof(_ZBufferParams));
    public static readonly int eng_OrthoParams = Id(nameof(eng_OrthoParams));
    public static readonly int _GlobalMipBias = Id(nameof(_GlobalMipBias));
    public static readonly int _ScreenSize = Id(nameof(_ScreenSize));

    // Camera matrices and billboards.
    public static readonly int eng_MatrixV = Id(nameof(eng_MatrixV));
    /// <summary>
    /// This name breaks the eng_Matrix pattern: there is no eng_MatrixP among these ids, although
    /// the inverse is called eng_MatrixInvP.
    /// </summary>
    public static readonly int glstate_matrix_projection = Id(nameof(glstate_matrix_projection));
    /// <summary>
    /// A combined matrix has its own id and is not put together here, so it must be set again
    /// whenever the view or the projection changes.
    /// </summary>
    public static readonly int eng_MatrixVP = Id(nameof(eng_MatrixVP));
    /// <summary>
    /// Inverses are properties of their own too. For a product the order turns round: the inverse
    /// of projection * view is inverse view * inverse projection.
    /// </summary>
    public static readonly int eng_MatrixInvV = Id(nameof(eng_MatrixInvV));
    public static readonly int eng_MatrixInvP = Id(nameof(eng_MatrixInvP));
    public static readonly int eng_MatrixInvVP = Id(nameof(eng_MatrixInvVP));
    /// <summary>
    /// This and the next three are not aliases of the eng_Matrix properties above. Setting only
    /// those leaves shaders that read these four names with the earlier camera.
    /// </summary>
    public static readonly int eng_CameraProjection = Id(nameof(eng_CameraProjection));
    public static readonly int eng_CameraInvProjection = Id(nameof(eng_CameraInvProjection));
    public static readonly int eng_WorldToCamera = Id(nameof(eng_WorldToCamera));
    public static readonly int eng_CameraToWorld = Id(nameof(eng_CameraToWorld));
    public static readonly int eng_CameraWorldClipPlanes = Id(nameof(eng_CameraWorldClipPlanes));
    public static readonly int eng_BillboardNormal = Id(nameof(eng_BillboardNormal));
    public static readonly int eng_BillboardTangent = Id(nameof(eng_BillboardTangent));
    public static readonly int eng_BillboardCameraParams = Id(nameof(eng_BillboardCameraParams));

    // Blits and renderer colour.
    public static readonly int _SourceTex = Dynamic(nameof(_SourceTex));
    public static readonly int _ScaleBias = Id(nameof(_ScaleBias));
    /// <summary>
    /// Differs from _ScaleBias only by its suffix but has its own id; a blit shader that reads one
    /// does not see a value set through the other.
    /// </summary>
    public static readonly int _ScaleBiasRt = Id(nameof(_ScaleBiasRt));
    public static readonly int _RendererColor = Id(nameof(_RendererColor));

    // Main light and its shadows.
    public static readonly int _MainLightShadowmapTexture = Dynamic(nameof(_MainLightShadowmapTexture));
    /// <summary>
    /// Of the main light's properties only the shadow map is dynamic. This matrix and the
    /// parameters below go through Id, which registers no companion.
    /// </summary>
    public static readonly int _MainLightWorldToShadow = Id(nameof(_MainLightWorldToShadow));
    public static readonly int _MainLightShadowParams = Id(nameof(_MainLightShadowParams));
    /// <summary>
    /// The four split spheres are four properties and not one array. The engine hands out the ids,
    /// so the next sphere cannot be reached by adding 1 to this field; use the field for each
    /// index.
    /// </summary>
    public static readonly int _CascadeShadowSplitSpheres0 = Id(nameof(_CascadeShadowSplitSpheres0));
    public static readonly int _CascadeShadowSplitSpheres1 = Id(nameof(_CascadeShadowSplitSpheres1));
    public static readonly int _CascadeShadowSplitSpheres2 = Id(nameof(_CascadeShadowSplitSpheres2));
    public static readonly int _CascadeShadowSplitSpheres3 = Id(nameof(_CascadeShadowSplitSpheres3));
    public static readonly int _CascadeShadowSplitSphereRadii = Id(nameof(_CascadeShadowSplitSphereRadii));
    public static readonly int _MainLightShadowOffset0 = Id(nameof(_MainLightShadowOffset0));
    public static readonly int _MainLightShadowOffset1 = Id(nameof(_MainLightShadowOffset1));
    public static readonly int _MainLightShadowOffset2 = Id(nameof(_MainLightShadowOffset2));
    public static readonly int _MainLightShadowOffset3 = Id(nameof(_MainLightShadowOffset3));
    public static readonly int _MainLightShadowmapSize = Id(nameof(_MainLightShadowmapSize));
    /// <summary>
    /// The name says nothing about the main light. Any shader with a global _SampleOffset shares
    /// this id, and so shares the last value that was set.
    /// </summary>
    public static readonly int _SampleOffset = Id(nameof(_SampleOffset));
    public static readonly int _MainLightPosition = Id(nameof(_MainLightPosition));
    public static readonly int _MainLightColor = Id(nameof(_MainLightColor));
    public static readonly int _MainLightOcclusionProbes = Id(nameof(_MainLightOcclusionProbes));

    // Additional lights, rendering layers and shadow jitter.
    public static readonly int _AdditionalLightsPosition = Id(nameof(_AdditionalLightsPosition));
    /// <summary>
    /// The count, the z-bins and the per-object switch of the additional lights have their ids in
    /// PassShaderPropertyId, so a change to how these lights reach the shaders may touch both
    /// classes.
    /// </summary>
    public static readonly int _AdditionalLightsColor = Id(nameof(_AdditionalLightsColor));
    public static readonly int _AdditionalLightsAttenuation = Id(nameof(_AdditionalLightsAttenuation));
    public static readonly int _AdditionalLightsSpotDir = Id(nameof(_AdditionalLightsSpotDir));
    public static readonly int _AdditionalLightsLayerMasks = Id(nameof(_AdditionalLightsLayerMasks));
    public static readonly int _RenderingLayerMaxInt = Id(nameof(_RenderingLayerMaxInt));
    /// <summary>
    /// Nothing here derives this from _RenderingLayerMaxInt, so the two have to be set together.
    /// For a maximum of 255 the reciprocal is 1 / 255, about 0.0039.
    /// </summary>
    public static readonly int _RenderingLayerRcpMaxInt = Id(nameof(_RenderingLayerRcpMaxInt));
    public static readonly int _ShadowJitterParams = Id(nameof(_ShadowJitterParams));

    // Sampling noise, planar reflections and their camera parameters.
    public static readonly int _OwenScrambledTexture = Id(nameof(_OwenScrambledTexture));
    public static readonly int _ScramblingTileXSPP = Id(nameof(_ScramblingTileXSPP));
    public static readonly int _RankingTileXSPP = Id(nameof(_RankingTileXSPP));
    public static readonly int _ScramblingTexture = Id(nameof(_ScramblingTexture));
    public static readonly int _ReflectResult0 = Id(nameof(_ReflectResult0));
    public static readonly int _SrcIntensity = Id(nameof(_SrcIntensity));
    public static readonly int _RefIntensity = Id(nameof(_RefIntensity));
    public static readonly int _MipLevelMax = Id(nameof(_MipLevelMax));
    /// <summary>
    /// _Result_UV, _Result and _ReflectResult0 are three different ids. An output has to be bound
    /// under the exact name that its compute shader declares.
    /// </summary>
    public static readonly int _Result_UV = Id(nameof(_Result_UV));
    public static readonly int _SSPRBufferStride = Id(nameof(_SSPRBufferStride));
    public static readonly int _RefPlaneBounds = Id(nameof(_RefPlaneBounds));
    public static readonly int _RefPlaneMatrices = Id(nameof(_RefPlaneMatrices));
    public static readonly int _RefPlaneParameters_Normal = Id(nameof(_RefPlaneParameters_Normal));
    public static readonly int _RefPlaneParameters_Misc = Id(nameof(_RefPlaneParameters_Misc));
    public static readonly int _RefPlaneMaxNum = Id(nameof(_RefPlaneMaxNum));
    public static readonly int _Result = Id(nameof(_Result));
    /// <summary>
    /// The spelling is part of the contract with the shaders: the lookup uses exactly
    /// _RefectionSSPR, and a property with any other spelling has another id.
    /// </summary>
    public static readonly int _RefectionSSPR = Id(nameof(_RefectionSSPR));
    /// <summary>
    /// The suffix keeps this and the next two apart from _ScreenParams, _ProjectionParams and
    /// _ZBufferParams, so a reflection pass can set its own values without overwriting those
    /// globals.
    /// </summary>
    public static readonly int _ScreenParams_custom = Id(nameof(_ScreenParams_custom));
    public static readonly int _ProjectionParams_custom = Id(nameof(_ProjectionParams_custom));
    public static readonly int _ZBufferParams_custom = Id(nameof(_ZBufferParams_custom));
    /// <summary>
    /// The reflection matrices likewise have ids apart from eng_WorldToCamera, eng_CameraToWorld
    /// and eng_CameraProjection, so setting them leaves the camera's own matrices in place.
    /// </summary>
    public static readonly int eng_ReflectionWorldToCamera = Id(nameof(eng_ReflectionWorldToCamera));
    public static readonly int eng_ReflectionCameraToWorld = Id(nameof(eng_ReflectionCameraToWorld));
    public static readonly int eng_ReflectionProjection = Id(nameof(eng_ReflectionProjection));
    public static readonly int _SourceDepth = Id(nameof(_SourceDepth));
    public static readonly int _ReflectOutputID = Id(nameof(_ReflectOutputID));
    public static readonly int _Resolution = Id(nameof(_Resolution));

    // Stencil references and masks.
    public static readonly int _LitStencilRef = Id(nameof(_LitStencilRef));
    /// <summary>
    /// Stencil ids come in threes. The test compares reference and stored value after masking both
    /// with the read mask, and a write changes only the bits in the write mask. With a read mask of
    /// 0x60, a reference of 0x20 matches a stored 0x25, because both give 0x20.
    /// </summary>
    public static readonly int _LitStencilReadMask = Id(nameof(_LitStencilReadMask));
    public static readonly int _LitStencilWriteMask = Id(nameof(_LitStencilWriteMask));
    public static readonly int _SimpleLitStencilRef = Id(nameof(_SimpleLitStencilRef));
    public static readonly int _SimpleLitStencilReadMask = Id(nameof(_SimpleLitStencilReadMask));
    public static readonly int _SimpleLitStencilWriteMask = Id(nameof(_SimpleLitStencilWriteMask));
    /// <summary>
    /// The set without a material in its name is independent as well: setting it changes neither
    /// the Lit nor the SimpleLit values.
    /// </summary>
    public static readonly int _StencilRef = Id(nameof(_StencilRef));
    public static readonly int _StencilReadMask = Id(nameof(_StencilReadMask));
    public static readonly int _StencilWriteMask = Id(nameof(_StencilWriteMask));
    /// <summary>
    /// The Dir sets exist for Lit, SimpleLit, Foliage and ClearCoat. They share no ids with the
    /// sets above, so filling in _LitStencilRef does not fill in _LitDirStencilRef.
    /// </summary>
    public static readonly int _LitDirStencilRef = Id(nameof(_LitDirStencilRef));
    public static readonly int _LitDirStencilReadMask = Id(nameof(_LitDirStencilReadMask));
    public static readonly int _LitDirStencilWriteMask = Id(nameof(_LitDirStencilWriteMask));
    public static readonly int _SimpleLitDirStencilRef = Id(nameof(_SimpleLitDirStencilRef));
    public static readonly int _SimpleLitDirStencilReadMask = Id(nameof(_SimpleLitDirStencilReadMask));
    public static readonly int _SimpleLitDirStencilWriteMask = Id(nameof(_SimpleLitDirStencilWriteMask));
    public static readonly int _FoliageDirStencilRef = Id(nameof(_FoliageDirStencilRef));
    public static readonly int _FoliageDirStencilReadMask = Id(nameof(_FoliageDirStencilReadMask));
    public static readonly int _FoliageDirStencilWriteMask = Id(nameof(_FoliageDirStencilWriteMask));
    public static readonly int _ClearCoatDirStencilRef = Id(nameof(_ClearCoatDirStencilRef));
    public static readonly int _ClearCoatDirStencilReadMask = Id(nameof(_ClearCoatDirStencilReadMask));
    public static readonly int _ClearCoatDirStencilWriteMask = Id(nameof(_ClearCoatDirStencilWriteMask));
    /// <summary>
    /// This set begins like the ClearCoat one but is unrelated to it by id; take care when
    /// completing or replacing names by prefix.
    /// </summary>
    public static readonly int _ClearStencilRef = Id(nameof(_ClearStencilRef));
    public static readonly int _ClearStencilReadMask = Id(nameof(_ClearStencilReadMask));
    public static readonly int _ClearStencilWriteMask = Id(nameof(_ClearStencilWriteMask));

    // Light tiles and clusters, deferred punctual lights.
    public static readonly int UDepthRanges = Id(nameof(UDepthRanges));
    /// <summary>
    /// UDepthRanges and _DepthRanges are two names with two ids, and the tile list, the punctual
    /// light buffer and the relative light list below are paired in the same way. Binding a buffer
    /// under one name of a pair leaves the other name as it was.
    /// </summary>
    public static readonly int _DepthRanges = Id(nameof(_DepthRanges));
    public static readonly int _DownsamplingWidth = Id(nameof(_DownsamplingWidth));
    public static readonly int _DownsamplingHeight = Id(nameof(_DownsamplingHeight));
    public static readonly int _SourceShiftX = Id(nameof(_SourceShiftX));
    public static readonly int _SourceShiftY = Id(nameof(_SourceShiftY));
    public static readonly int _TileShiftX = Id(nameof(_TileShiftX));
    public static readonly int _TileShiftY = Id(nameof(_TileShiftY));
    public static readonly int _tileXCount = Id(nameof(_tileXCount));
    public static readonly int _DepthRangeOffset = Id(nameof(_DepthRangeOffset));
    public static readonly int _BitmaskTex = Id(nameof(_BitmaskTex));
    public static readonly int UTileList = Id(nameof(UTileList));
    public static readonly int _TileList = Id(nameof(_TileList));
    public static readonly int UPunctualLightBuffer = Id(nameof(UPunctualLightBuffer));
    public static readonly int _PunctualLightBuffer = Id(nameof(_PunctualLightBuffer));
    public static readonly int URelLightList = Id(nameof(URelLightList));
    public static readonly int _RelLightList = Id(nameof(_RelLightList));
    public static readonly int _TilePixelWidth = Id(nameof(_TilePixelWidth));
    public static readonly int _TilePixelHeight = Id(nameof(_TilePixelHeight));
    public static readonly int _InstanceOffset = Id(nameof(_InstanceOffset));
    /// <summary>
    /// _DepthTex, _DepthTexture, _SourceDepth and _CameraDepthTexture are four different
    /// properties. Of these only _CameraDepthTexture is registered here with a companion scale.
    /// </summary>
    public static readonly int _DepthTex = Id(nameof(_DepthTex));
    public static readonly int _DepthTexSize = Id(nameof(_DepthTexSize));
    public static readonly int _ScreenToWorld = Id(nameof(_ScreenToWorld));
    public static readonly int _unproject0 = Id(nameof(_unproject0));
    public static readonly int _unproject1 = Id(nameof(_unproject1));
    public static readonly int _MainLightLayerMask = Id(nameof(_MainLightLayerMask));
    public static readonly int _SpotLightScale = Id(nameof(_SpotLightScale));
    public static readonly int _SpotLightBias = Id(nameof(_SpotLightBias));
    public static readonly int _SpotLightGuard = Id(nameof(_SpotLightGuard));
    /// <summary>
    /// A global keeps its value until it is set again, so code that draws lights one after another
    /// through these ids has to refresh each value that differs from the light before.
    /// _LightPosition, in PassShaderPropertyId, is another property.
    /// </summary>
    public static readonly int _LightPosWS = Id(nameof(_LightPosWS));
    public static readonly int _LightColor = Id(nameof(_LightColor));
    public static readonly int _LightAttenuation = Id(nameof(_LightAttenuation));
    public static readonly int _LightOcclusionProbInfo = Id(nameof(_LightOcclusionProbInfo));
    public static readonly int _LightDirection = Id(nameof(_LightDirection));
    public static readonly int _LightFlags = Id(nameof(_LightFlags));
    public static readonly int _ShadowLightIndex = Id(nameof(_ShadowLightIndex));
    public static readonly int _LightLayerMask = Id(nameof(_LightLayerMask));
    public static readonly int _CookieLightIndex = Id(nameof(_CookieLightIndex));

    // Previous and unjittered matrices, temporal anti-aliasing.
    public static readonly int nonJitteredVPMatrix = Id("eng_MatrixNonJitteredVP");
    /// <summary>
    /// For these matrices the field's name and the property's name differ. The string has to match
    /// the shaders, while the field can be renamed in C# without any effect on them.
    /// </summary>
    public static readonly int nonJitteredPMatrix = Id("eng_MatrixNonJitteredP");
    public static readonly int previousVPMatrix = Id("eng_MatrixPreviousVP");
    public static readonly int previousVMatrix = Id("eng_MatrixPreviousV");
    public static readonly int previousPMatrix = Id("eng_MatrixPreviousP");
    /// <summary>
    /// The field says VI where the property says InvV. It belongs to the same frame as
    /// previousVMatrix, so the two have to be updated together.
    /// </summary>
    public static readonly int previousVIMatrix = Id("eng_MatrixPreviousInvV");
    public static readonly int _TAA_Params = Id(nameof(_TAA_Params));
    /// <summary>
    /// Looked up as _TAA_Sharpness; a shader property called _Sharpness is not reached through this
    /// field.
    /// </summary>
    public static readonly int _Sharpness = Id("_TAA_Sharpness");
    /// <summary>
    /// The companion is named after the property and not after the field, so shaders find the scale
    /// as _taaPrevTexture_dynamicScale.
    /// </summary>
    public static readonly int _TAA_pre_texture = Dynamic("_taaPrevTexture");
    public static readonly int _HistoryMask = Dynamic(nameof(_HistoryMask));
    public static readonly int _MainTex = Dynamic(nameof(_MainTex));
    /// <summary>
    /// The string equals GlobalString.CameraDepthTexture, so looking that name up gives this same
    /// id. The companion is registered here, and GlobalString itself registers nothing.
    /// </summary>
    public static readonly int _CameraDepthTexture = Dynamic(nameof(_CameraDepthTexture));
    public static readonly int _TaaSourceTex = Dynamic(nameof(_TaaSourceTex));
    public static readonly int _TaaAccumulationTex = Dynamic(nameof(_TaaAccumulationTex));
    public static readonly int _TaaMotionVectorTex = Dynamic(nameof(_TaaMotionVectorTex));
    /// <summary>
    /// Companions tell how much of a texture is in use, so numbers such as this one go through Id.
    /// </summary>
    public static readonly int _TaaFrameInfluence = Id(nameof(_TaaFrameInfluence));
    public static readonly int _TaaVarianceClampScale = Id(nameof(_TaaVarianceClampScale));
    public static readonly int _TaaFilterWeights = Id(nameof(_TaaFilterWeights));

    // Volumetric light.
    public static readonly int _VOLUMETRIC_LIGHT_HISTORY_BLEND_PARAMS = Id("_VolumetricLightHistoryBlendParams");
    /// <summary>
    /// The noise texture goes through Id, unlike the light textures below, so no id for a
    /// _VolumetricLightNoiseTexture_dynamicScale is registered here.
    /// </summary>
    public static readonly int _VOLUMETRIC_LIGHT_NOISE_TEXTURE = Id("_VolumetricLightNoiseTexture");
    public static readonly int _BlueNoiseTexUniformTri = Id(nameof(_BlueNoiseTexUniformTri));
    public static readonly int _VOLUMETRIC_LIGHT_PREVP = Id("_VolumetricLightPreVP");
    /// <summary>
    /// This and the next four are dynamic, and each has a scale of its own. Textures of different
    /// sizes in the chain can therefore use different shares, but each scale has to be set with its
    /// texture.
    /// </summary>
    public static readonly int _VOLUMETRIC_LIGHT_MOTION_TEXTURE = Dynamic("_VolumetricLightMotionTexture");
    public static readonly int _VOLUMETRIC_LIGHT_TEXTURE = Dynamic("_VolumetricLightTexture");
    public static readonly int _VOLUMETRIC_LIGHT_HISTORY_TEXTURE = Dynamic("_VolumetricLightHistoryTexture");
    /// <summary>
    /// The field says CURRENT where the property says Final; look for _VolumetricLightFinalTexture
    /// when tracing its use in shaders.
    /// </summary>
    public static readonly int _VOLUMETRIC_LIGHT_CURRENT_TEXTURE = Dynamic("_VolumetricLightFinalTexture");
    /// <summary>
    /// The property's name lacks the volumetric prefix. Whatever else sets a global _BlurTex shares
    /// this id, and with it the companion _BlurTex_dynamicScale.
    /// </summary>
    public static readonly int _VOLUMETRIC_LIGHT_BLUR_TEXTURE = Dynamic("_BlurTex");

    // Temporary targets, depth of field, morphological anti-aliasing.
    public static readonly int _TempTarget = Id(nameof(_TempTarget));
    public static readonly int _TempTarget2 = Id(nameof(_TempTarget2));
    public static readonly int _StencilMask = Id(nameof(_StencilMask));
    public static readonly int _FullCoCTexture = Id(nameof(_FullCoCTexture));
    /// <summary>
    /// Neither CoC texture is dynamic, while _DofTexture below is, so only the latter has a scale
    /// that shaders can look up.
    /// </summary>
    public static readonly int _HalfCoCTexture = Id(nameof(_HalfCoCTexture));
    public static readonly int _DofTexture = Dynamic(nameof(_DofTexture));
    public static readonly int _CoCParams = Id(nameof(_CoCParams));
    public static readonly int _BokehKernel = Id(nameof(_BokehKernel));
    public static readonly int _BokehConstants = Id(nameof(_BokehConstants));
    public static readonly int _PongTexture = Id(nameof(_PongTexture));
    /// <summary>
    /// With two ids a filter can read one texture while it writes the other and then swap them, as
    /// a pass generally cannot sample the target it is writing.
    /// </summary>
    public static readonly int _PingTexture = Id(nameof(_PingTexture));
    public static readonly int _Metrics = Id(nameof(_Metrics));
    public static readonly int _AreaTexture = Id(nameof(_AreaTexture));
    /// <summary>
    /// In subpixel morphological anti-aliasing the area and search textures are fixed lookup
    /// tables, whereas the edge and blend textures are made anew for each image.
    /// </summary>
    public static readonly int _SearchTexture = Id(nameof(_SearchTexture));
    public static readonly int _EdgeTexture = Id(nameof(_EdgeTexture));
    public static readonly int _BlendTexture = Id(nameof(_BlendTexture));
    public static readonly int _ColorTexture = Dynamic(nameof(_ColorTexture));
    /// <summary>
    /// A very general name. As a global it holds whatever was set last, so a pass whose shader
    /// reads _Params has to set it before drawing and cannot rely on an earlier value.
    /// </summary>
    public static readonly int _Params = Id(nameof(_Params));
    /// <summary>
    /// The companion is separate from that of _SourceTex, so the two mips can use different shares
    /// of their textures in the same draw.
    /// </summary>
    public static readonly int _SourceTexLowMip = Dynamic(nameof(_SourceTexLowMip));

    // Bloom, lens dirt, distortion, chromatic aberration, vignette, lookup tables.
    public static readonly int _Bloom_Params = Id(nameof(_Bloom_Params));
    public static readonly int _Bloom_RGBM = Id(nameof(_Bloom_RGBM));
    /// <summary>
    /// The bloom texture carries a scale companion; the lens dirt texture below does not, and its
    /// id gives no scale.
    /// </summary>
    public static readonly int _Bloom_Texture = Dynamic(nameof(_Bloom_Texture));
    public static readonly int _LensDirt_Texture = Id(nameof(_LensDirt_Texture));
    public static readonly int _LensDirt_Params = Id(nameof(_LensDirt_Params));
    public static readonly int _LensDirt_Intensity = Id(nameof(_LensDirt_Intensity));
    public static readonly int _Distortion_Params1 = Id(nameof(_Distortion_Params1));
    public static readonly int _Distortion_Params2 = Id(nameof(_Distortion_Params2));
    public static readonly int _Chroma_Params = Id(nameof(_Chroma_Params));
    public static readonly int _Vignette_Params1 = Id(nameof(_Vignette_Params1));
    public static readonly int _Vignette_Params2 = Id(nameof(_Vignette_Params2));
    public static readonly int _Lut_Params = Id(nameof(_Lut_Params));
    public static readonly int _UserLut_Params = Id(nameof(_UserLut_Params));
    /// <summary>
    /// _InternalLut is dynamic and _UserLut is not, so code that treats both tables alike must
    /// expect GetDynamicPropertyID to give 0 for one without a companion.
    /// </summary>
    public static readonly int _InternalLut = Dynamic(nameof(_InternalLut));
    public static readonly int _UserLut = Id(nameof(_UserLut));
    public static readonly int _DownSampleScaleFactor = Id(nameof(_DownSampleScaleFactor));

    // Lens flares and upscaling.
    public static readonly int _FlareOcclusionTex = Id(nameof(_FlareOcclusionTex));
    public static readonly int _FlareOcclusionIndex = Id(nameof(_FlareOcclusionIndex));
    public static readonly int _FlareTex = Id(nameof(_FlareTex));
    public static readonly int _FlareColorValue = Id(nameof(_FlareColorValue));
    public static readonly int _FlareData0 = Id(nameof(_FlareData0));
    /// <summary>
    /// _FlareData0 to _FlareData5 are six separate ids. Their names do not tell what they hold, so
    /// the code that sets them and the flare shader have to be changed together.
    /// </summary>
    public static readonly int _FlareData1 = Id(nameof(_FlareData1));
    public static readonly int _FlareData2 = Id(nameof(_FlareData2));
    public static readonly int _FlareData3 = Id(nameof(_FlareData3));
    public static readonly int _FlareData4 = Id(nameof(_FlareData4));
    public static readonly int _FlareData5 = Id(nameof(_FlareData5));
    public static readonly int _FullscreenProjMat = Id(nameof(_FullscreenProjMat));
    public static readonly int _ScalingSetupTexture = Id(nameof(_ScalingSetupTexture));
    public static readonly int _UpscaledTexture = Id(nameof(_UpscaledTexture));

    // Colour grading, grain and dithering.
    public static readonly int _ColorBalance = Id(nameof(_ColorBalance));
    public static readonly int _ColorFilter = Id(nameof(_ColorFilter));
    public static readonly int _ChannelMixerRed = Id(nameof(_ChannelMixerRed));
    public static readonly int _ChannelMixerGreen = Id(nameof(_ChannelMixerGreen));
    public static readonly int _ChannelMixerBlue = Id(nameof(_ChannelMixerBlue));
    public static readonly int _HueSatCon = Id(nameof(_HueSatCon));
    public static readonly int _Lift = Id(nameof(_Lift));
    /// <summary>
    /// Another general name: a shader that declares a global _Gamma for its own purpose would read
    /// the grading value set through this id.
    /// </summary>
    public static readonly int _Gamma = Id(nameof(_Gamma));
    public static readonly int _Gain = Id(nameof(_Gain));
    public static readonly int _Shadows = Id(nameof(_Shadows));
    public static readonly int _Midtones = Id(nameof(_Midtones));
    public static readonly int _Highlights = Id(nameof(_Highlights));
    public static readonly int _ShaHiLimits = Id(nameof(_ShaHiLimits));
    /// <summary>
    /// _SplitShadows and _SplitHighlights are not the same as _Shadows and _Highlights above, so
    /// each effect can be set or reset without touching the other.
    /// </summary>
    public static readonly int _SplitShadows = Id(nameof(_SplitShadows));
    public static readonly int _SplitHighlights = Id(nameof(_SplitHighlights));
    /// <summary>
    /// Eight curves follow, each with its own id: master, red, green and blue, then four that go by
    /// hue, luminance or saturation. None is dynamic.
    /// </summary>
    public static readonly int _CurveMaster = Id(nameof(_CurveMaster));
    public static readonly int _CurveRed = Id(nameof(_CurveRed));
    public static readonly int _CurveGreen = Id(nameof(_CurveGreen));
    public static readonly int _CurveBlue = Id(nameof(_CurveBlue));
    public static readonly int _CurveHueVsHue = Id(nameof(_CurveHueVsHue));
    public static readonly int _CurveHueVsSat = Id(nameof(_CurveHueVsSat));
    public static readonly int _CurveLumVsSat = Id(nameof(_CurveLumVsSat));
    public static readonly int _CurveSatVsSat = Id(nameof(_CurveSatVsSat));
    public static readonly int _Grain_Texture = Id(nameof(_Grain_Texture));
    public static readonly int _Grain_Params = Id(nameof(_Grain_Params));
    public static readonly int _Grain_TilingParams = Id(nameof(_Grain_TilingParams));
    /// <summary>
    /// Not the same property as _BlueNoiseTexUniformTri in the volumetric light group; binding a
    /// texture to one does not supply the other.
    /// </summary>
    public static readonly int _BlueNoise_Texture = Id(nameof(_BlueNoise_Texture));
    public static readonly int _Dithering_Params = Id(nameof(_Dithering_Params));
    public static readonly int _SourceSize = Id(nameof(_SourceSize));

    // Screen droplets.
    public static readonly int _Droplets_Texture1 = Id("_ScreenDropletTex1");
    /// <summary>
    /// The three droplet textures are looked up as _ScreenDropletTex1 to 3, unlike their fields.
    /// The two parameters below use nameof, so there the field's name counts.
    /// </summary>
    public static readonly int _Droplets_Texture2 = Id("_ScreenDropletTex2");
    public static readonly int _Droplets_Texture3 = Id("_ScreenDropletTex3");
    public static readonly int _Droplets_Params1 = Id(nameof(_Droplets_Params1));
    public static readonly int _Droplets_Params2 = Id(nameof(_Droplets_Params2));

    // Base map, ambient occlusion and camera normals.
    public static readonly int _BaseMap = Dynamic(nameof(_BaseMap));
    /// <summary>
    /// Has a companion, _BentInput_dynamicScale, whereas the _SSAO_OcclusionTexture ids below have
    /// none.
    /// </summary>
    public static readonly int _BentInput = Dynamic(nameof(_BentInput));
    public static readonly int _SSAOParams = Id(nameof(_SSAOParams));
    /// <summary>
    /// Three numbered textures and one without a number make four ids. None of them is
    /// GlobalString.k_SSAOTextureName, whose string is _ScreenSpaceOcclusionTexture.
    /// </summary>
    public static readonly int _SSAO_OcclusionTexture1 = Id(nameof(_SSAO_OcclusionTexture1));
    public static readonly int _SSAO_OcclusionTexture2 = Id(nameof(_SSAO_OcclusionTexture2));
    public static readonly int _SSAO_OcclusionTexture3 = Id(nameof(_SSAO_OcclusionTexture3));
    public static readonly int _SSAO_OcclusionTexture = Id(nameof(_SSAO_OcclusionTexture));
    /// <summary>
    /// The three extents and _CameraViewTopLeftCorner are set one by one, though they describe the
    /// same view; updating only some of them would mix two cameras.
    /// </summary>
    public static readonly int _CameraViewXExtent = Id(nameof(_CameraViewXExtent));
    public static readonly int _CameraViewYExtent = Id(nameof(_CameraViewYExtent));
    public static readonly int _CameraViewZExtent = Id(nameof(_CameraViewZExtent));
    public static readonly int _ProjectionParams2 = Id(nameof(_ProjectionParams2));
    public static readonly int _CameraViewProjections = Id(nameof(_CameraViewProjections));
    public static readonly int _CameraViewTopLeftCorner = Id(nameof(_CameraViewTopLeftCorner));
    /// <summary>
    /// Its scale is separate from that of _CameraDepthTexture, so both have to be set even when the
    /// two textures cover the same share.
    /// </summary>
    public static readonly int _CameraNormalsTexture = Dynamic(nameof(_CameraNormalsTexture));
    public static readonly int _ProceduralMaskParams = Id(nameof(_ProceduralMaskParams));
    public static readonly int _ProceduralMaskParams2 = Id(nameof(_ProceduralMaskParams2));

    // Exposure.
    public static readonly int _HistogramExposureParams = Id(nameof(_HistogramExposureParams));
    /// <summary>
    /// Easily confused with _PrevExposureTexture below: the two are different properties, and only
    /// the shorter name is registered with a companion.
    /// </summary>
    public static readonly int _PreviousExposureTexture = Id(nameof(_PreviousExposureTexture));
    /// <summary>
    /// Not _SourceTex, which is dynamic: this one has another id and no companion, so a blit shader
    /// cannot switch between them without a change here or at the caller.
    /// </summary>
    public static readonly int _SourceTexture = Id(nameof(_SourceTexture));
    public static readonly int _InputTexture = Id(nameof(_InputTexture));
    public static readonly int _OutputTexture = Id(nameof(_OutputTexture));
    public static readonly int _ExposureWeightMask = Id(nameof(_ExposureWeightMask));
    public static readonly int _Variants = Id(nameof(_Variants));
    public static readonly int _HistogramBuffer = Id(nameof(_HistogramBuffer));
    public static readonly int _ExposureParams = Id(nameof(_ExposureParams));
    public static readonly int _ExposureParams2 = Id(nameof(_ExposureParams2));
    public static readonly int _AdaptationParams = Id(nameof(_AdaptationParams));
    public static readonly int _ExposureCurveTexture = Id(nameof(_ExposureCurveTexture));
    public static readonly int _ExposureTexture = Dynamic(nameof(_ExposureTexture));
    public static readonly int _PrevExposureTexture = Dynamic(nameof(_PrevExposureTexture));

    // Volumetric clouds.
    public static readonly int _ShaderVariablesClouds = Id("ShaderVariablesClouds");
    public static readonly int _DepthTexture = Id(nameof(_DepthTexture));
    public static readonly int _VolumetricCloudsSourceDepth = Id(nameof(_VolumetricCloudsSourceDepth));
    public static readonly int _CloudsLightingTexture = Id(nameof(_CloudsLightingTexture));
    /// <summary>
    /// Names ending in RW have ids apart from those without it. A texture written under
    /// _CloudsLightingTextureRW must still be bound to _CloudsLightingTexture before a shader can
    /// read it by that name.
    /// </summary>
    public static readonly int _CloudsLightingTextureRW = Id(nameof(_CloudsLightingTextureRW));
    /// <summary>
    /// The counterpart without the suffix, _HalfResDepthBuffer, stands in the camera colour group
    /// further down.
    /// </summary>
    public static readonly int _HalfResDepthBufferRW = Id(nameof(_HalfResDepthBufferRW));
    public static readonly int _DepthBufferRW = Id(nameof(_DepthBufferRW));
    public static readonly int _CloudsDepthTexture = Id(nameof(_CloudsDepthTexture));
    public static readonly int _DepthStatusTexture = Id(nameof(_DepthStatusTexture));
    public static readonly int _CloudsDepthTextureRW = Id(nameof(_CloudsDepthTextureRW));
    public static readonly int _CloudsAdditionalTextureRW = Id(nameof(_CloudsAdditionalTextureRW));
    public static readonly int _VolumetricCloudsTexture = Id(nameof(_VolumetricCloudsTexture));
    public static readonly int _VolumetricCloudsTextureRW = Id(nameof(_VolumetricCloudsTextureRW));
    public static readonly int _VolumetricCloudsShadow = Id(nameof(_VolumetricCloudsShadow));
    public static readonly int _VolumetricCloudsShadowRW = Id(nameof(_VolumetricCloudsShadowRW));
    public static readonly int _VolumetricCloudsUpscaleTextureRW = Id(nameof(_VolumetricCloudsUpscaleTextureRW));
    public static readonly int _HistoryVolumetricClouds0Texture = Id(nameof(_HistoryVolumetricClouds0Texture));
    public static readonly int _HistoryVolumetricClouds1Texture = Id(nameof(_HistoryVolumetricClouds1Texture));
    public static readonly int _Worley128RGBA = Id(nameof(_Worley128RGBA));
    public static readonly int _ErosionNoise = Id(nameof(_ErosionNoise));
    public static readonly int _CloudMapTexture = Id(nameof(_CloudMapTexture));
    public static readonly int _CloudMapTextureRW = Id(nameof(_CloudMapTextureRW));
    public static readonly int _CloudLutTexture = Id(nameof(_CloudLutTexture));
    public static readonly int _CumulusMap = Id(nameof(_CumulusMap));
    /// <summary>
    /// The cumulus, altostratus and cumulonimbus maps each have a multiplier with its own id, to be
    /// set along with the map. _RainMap has none.
    /// </summary>
    public static readonly int _CumulusMapMultiplier = Id(nameof(_CumulusMapMultiplier));
    public static readonly int _AltostratusMap = Id(nameof(_AltostratusMap));
    public static readonly int _AltostratusMapMultiplier = Id(nameof(_AltostratusMapMultiplier));
    public static readonly int _CumulonimbusMap = Id(nameof(_CumulonimbusMap));
    public static readonly int _CumulonimbusMapMultiplier = Id(nameof(_CumulonimbusMapMultiplier));
    public static readonly int _RainMap = Id(nameof(_RainMap));
    public static readonly int _CloudMapResolution = Id(nameof(_CloudMapResolution));
    public static readonly int _CloudsPixelCoordToViewDirWS = Id(nameof(_CloudsPixelCoordToViewDirWS));
    public static readonly int _Flowmap = Id(nameof(_Flowmap));
    public static readonly int _FlowmapParam = Id(nameof(_FlowmapParam));

    // Copies, mip chains and volumetric fog buffers.
    public static readonly int _Size = Id(nameof(_Size));
    /// <summary>
    /// _Source, _Destination and _Size are general names that different copy passes can share, so
    /// each pass should bind its own values and not count on what an earlier one left.
    /// </summary>
    public static readonly int _Source = Id(nameof(_Source));
    public static readonly int _Destination = Id(nameof(_Destination));
    public static readonly int _Mip0 = Id(nameof(_Mip0));
    public static readonly int _SourceMip = Id(nameof(_SourceMip));
    public static readonly int _SrcOffsetAndLimit = Id(nameof(_SrcOffsetAndLimit));
    /// <summary>
    /// Apart from _ScaleBias in the blit group: a copy that sets one leaves the other unchanged.
    /// </summary>
    public static readonly int _SrcScaleBias = Id(nameof(_SrcScaleBias));
    public static readonly int _SrcUvLimits = Id(nameof(_SrcUvLimits));
    public static readonly int _DstOffset = Id(nameof(_DstOffset));
    public static readonly int _DepthMipChain = Id(nameof(_DepthMipChain));
    public static readonly int _VBufferDensity = Id(nameof(_VBufferDensity));
    public static readonly int _VBufferLighting = Id(nameof(_VBufferLighting));
    public static readonly int _VBufferLightingFiltered = Id(nameof(_VBufferLightingFiltered));
    public static readonly int _VBufferHistory = Id(nameof(_VBufferHistory));
    /// <summary>
    /// Temporal filtering reads the previous result and writes the new one. With separate ids for
    /// _VBufferHistory and _VBufferFeedback, both textures can be bound at once.
    /// </summary>
    public static readonly int _VBufferFeedback = Id(nameof(_VBufferFeedback));
    public static readonly int _VolumeBounds = Id(nameof(_VolumeBounds));
    public static readonly int _VolumeData = Id(nameof(_VolumeData));
    public static readonly int _VolumeMaskAtlas = Id(nameof(_VolumeMaskAtlas));
    public static readonly int _MaxZMaskTexture = Id(nameof(_MaxZMaskTexture));
    public static readonly int _DilationWidth = Id(nameof(_DilationWidth));

    // Sky and atmosphere.
    public static readonly int _GroundIrradianceTexture = Id(nameof(_GroundIrradianceTexture));
    /// <summary>
    /// Texture, Table and TableOrder are separate properties. Ground irradiance and multiple
    /// scattering have all three; air and aerosol single scattering have only the first two.
    /// </summary>
    public static readonly int _GroundIrradianceTable = Id(nameof(_GroundIrradianceTable));
    public static readonly int _GroundIrradianceTableOrder = Id(nameof(_GroundIrradianceTableOrder));
    public static readonly int _AirSingleScatteringTexture = Id(nameof(_AirSingleScatteringTexture));
    public static readonly int _AirSingleScatteringTable = Id(nameof(_AirSingleScatteringTable));
    public static readonly int _AerosolSingleScatteringTexture = Id(nameof(_AerosolSingleScatteringTexture));
    public static readonly int _AerosolSingleScatteringTable = Id(nameof(_AerosolSingleScatteringTable));
    public static readonly int _MultipleScatteringTexture = Id(nameof(_MultipleScatteringTexture));
    public static readonly int _MultipleScatteringTable = Id(nameof(_MultipleScatteringTable));
    public static readonly int _MultipleScatteringTableOrder = Id(nameof(_MultipleScatteringTableOrder));
    public static readonly int _PlanetaryRadius = Id(nameof(_PlanetaryRadius));
    /// <summary>
    /// Reciprocals are not computed here, so this must be updated with _PlanetaryRadius, and
    /// _RcpAtmosphericDepth with _AtmosphericDepth. A radius of 6400 gives 1 / 6400, or 0.00015625.
    /// </summary>
    public static readonly int _RcpPlanetaryRadius = Id(nameof(_RcpPlanetaryRadius));
    public static readonly int _AtmosphericDepth = Id(nameof(_AtmosphericDepth));
    public static readonly int _RcpAtmosphericDepth = Id(nameof(_RcpAtmosphericDepth));
    public static readonly int _AtmosphericRadius = Id(nameof(_AtmosphericRadius));
    public static readonly int _AerosolAnisotropy = Id(nameof(_AerosolAnisotropy));
    public static readonly int _AerosolPhasePartConstant = Id(nameof(_AerosolPhasePartConstant));
    /// <summary>
    /// In an atmosphere that thins out exponentially, the falloff is the reciprocal of the scale
    /// height: 8000 gives 0.000125. Air and aerosol have both values, under separate ids, and each
    /// pair has to agree.
    /// </summary>
    public static readonly int _AirDensityFalloff = Id(nameof(_AirDensityFalloff));
    public static readonly int _AirScaleHeight = Id(nameof(_AirScaleHeight));
    public static readonly int _AerosolDensityFalloff = Id(nameof(_AerosolDensityFalloff));
    public static readonly int _AerosolScaleHeight = Id(nameof(_AerosolScaleHeight));
    public static readonly int _AirSeaLevelExtinction = Id(nameof(_AirSeaLevelExtinction));
    public static readonly int _AerosolSeaLevelExtinction = Id(nameof(_AerosolSeaLevelExtinction));
    public static readonly int _AirSeaLevelScattering = Id(nameof(_AirSeaLevelScattering));
    public static readonly int _AerosolSeaLevelScattering = Id(nameof(_AerosolSeaLevelScattering));
    public static readonly int _GroundAlbedo = Id(nameof(_GroundAlbedo));
    public static readonly int _IntensityMultiplier = Id(nameof(_IntensityMultiplier));
    public static readonly int _PlanetCenterPosition = Id(nameof(_PlanetCenterPosition));
    public static readonly int _PlanetRotation = Id(nameof(_PlanetRotation));
    public static readonly int _SpaceRotation = Id(nameof(_SpaceRotation));
    /// <summary>
    /// Ground albedo, ground emission and space emission each pair a texture with a Has value. A
    /// global texture can remain bound from before, so the Has value must be set along with the
    /// texture, also when there is none.
    /// </summary>
    public static readonly int _HasGroundAlbedoTexture = Id(nameof(_HasGroundAlbedoTexture));
    public static readonly int _GroundAlbedoTexture = Id(nameof(_GroundAlbedoTexture));
    public static readonly int _HasGroundEmissionTexture = Id(nameof(_HasGroundEmissionTexture));
    public static readonly int _GroundEmissionTexture = Id(nameof(_GroundEmissionTexture));
    public static readonly int _GroundEmissionMultiplier = Id(nameof(_GroundEmissionMultiplier));
    public static readonly int _HasSpaceEmissionTexture = Id(nameof(_HasSpaceEmissionTexture));
    public static readonly int _SpaceEmissionTexture = Id(nameof(_SpaceEmissionTexture));
    public static readonly int _SpaceEmissionMultiplier = Id(nameof(_SpaceEmissionMultiplier));
    public static readonly int _RenderSunDisk = Id(nameof(_RenderSunDisk));
    public static readonly int _ColorSaturation = Id(nameof(_ColorSaturation));
    public static readonly int _AlphaSaturation = Id(nameof(_AlphaSaturation));
    public static readonly int _AlphaMultiplier = Id(nameof(_AlphaMultiplier));
    public static readonly int _HorizonTint = Id(nameof(_HorizonTint));
    public static readonly int _ZenithTint = Id(nameof(_ZenithTint));
    public static readonly int _HorizonZenithShiftPower = Id(nameof(_HorizonZenithShiftPower));
    public static readonly int _HorizonZenithShiftScale = Id(nameof(_HorizonZenithShiftScale));

    // Camera colour, dynamic-resolution scale, indirect diffuse.
    public static readonly int _CameraColorTexture = Id(nameof(_CameraColorTexture));
    public static readonly int _HalfResDepthBuffer = Id(nameof(_HalfResDepthBuffer));
    /// <summary>
    /// Not a companion of any texture: those end in _dynamicScale and are found through
    /// DynamicProperty, while this one is set by its own id.
    /// </summary>
    public static readonly int _currentDrsScale = Id(nameof(_currentDrsScale));
    public static readonly int _currentDrsScreenSize = Id(nameof(_currentDrsScreenSize));
    public static readonly int _IndirectDiffuseHitPointTextureRW = Id(nameof(_IndirectDiffuseHitPointTextureRW));
    public static readonly int _ColorPyramidTexture = Id(nameof(_ColorPyramidTexture));
    public static readonly int _NormalBufferTexture = Id(nameof(_NormalBufferTexture));
    /// <summary>
    /// The name without RW, for reading. Its id differs from the RW one above, so the texture has
    /// to be bound again under this name.
    /// </summary>
    public static readonly int _IndirectDiffuseHitPointTexture = Id(nameof(_IndirectDiffuseHitPointTexture));
    public static readonly int _DepthDownSampleFactor = Id(nameof(_DepthDownSampleFactor));

    /// <summary>
    /// Names are compared exactly, including case, and a repeated name gives the same id. An
    /// exception here would surface as a TypeInitializationException and leave the whole class
    /// unusable.
    /// </summary>
    private static int Id(string name) => PropertyID.PropertyToID(name);

    /// <summary>
    /// Returns the texture's own id and not the companion's. For _MainTex it resolves _MainTex,
    /// then _MainTex_dynamicScale, stores the second id under the first and returns the first. A
    /// name that is already registered adds nothing.
    /// </summary>
    private static int Dynamic(string name) => DynamicProperty.PropertyToDynamicID(name);
}
