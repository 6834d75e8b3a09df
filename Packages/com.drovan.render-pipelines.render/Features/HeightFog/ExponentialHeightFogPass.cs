/*
 * Draws the height fog over a camera's colour target as one full-screen draw. AddFrameGraphPass
 * gathers the frame's shared data and decides whether the pass runs, LocalSetupFunction claims the
 * textures and has the fog's numbers computed unless the volumetric fog did so, and
 * LocalRenderFunction uploads those numbers and draws. They rely on that order, since each reads
 * fields that an earlier one has set. The choice between depth target and depth copy is made in
 * setup and again while drawing, from the same property, so that the bound texture and the
 * keywords agree.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Blends the fog over the colour target in one draw, by the depth of each pixel.</summary>
public sealed class ExponentialHeightFogPass : ScreenPass
{
    private const string m_PassName = "Exponential Height Fog Pass";
    private const string ShaftKeyword = "_LIGHT_SHAFT_OCCLUSION";
    private const string VolumeKeyword = "_VOLUMETRIC_FOG";
    private const string TargetDepthKeyword = "_DEPTH_OF_TARGET";
    private const string SamplesKeyword = "_DEPTH_HAS_SAMPLES";
    private const string BackgroundKeyword = "_KEEPS_BACKGROUND";

    /// <summary>
    /// Through nameof the field's name is also the shader property's name, so renaming a field here
    /// cuts its link to the shader.
    /// </summary>
    private static readonly int _ExponentialFogColorParameter = PropertyID.PropertyToID(nameof(_ExponentialFogColorParameter));
    private static readonly int _InscatteringLightDirection = PropertyID.PropertyToID(nameof(_InscatteringLightDirection));
    private static readonly int _DirectionalInscatteringColor = PropertyID.PropertyToID(nameof(_DirectionalInscatteringColor));
    private static readonly int _LightShaftOcclusionTexture = PropertyID.PropertyToID(nameof(_LightShaftOcclusionTexture));
    private static readonly int _LightScatteringTexture = PropertyID.PropertyToID(nameof(_LightScatteringTexture));

    private readonly FogAmbient _ambient = new();
    private ExponentialHeightFog m_ExponentialHeightFog = null!;
    private LightShaftPassData m_LightShaftPassData = null!;
    private CopyDepthPassData m_CopyDepthPassData = null!;
    private VolumetricFogPassData m_VolumetricFogPassData = null!;
    private ExponentialHeightFogPassData m_ExponentialHeightFogParameters = null!;
    /// <summary>
    /// Kept from one draw to the next, so it still carries the last draw's keywords and textures
    /// until they are set again.
    /// </summary>
    private Material? m_ExponentialHeightFogMat;
    private TextureResource? depthTextureResource;
    private TextureResource? lightShaftOcclusionResource;
    private TextureResource? lightScatteringResource;

    /// <summary>
    /// On a device that cannot read multisampled textures this is false even for a target with 4
    /// samples, and the samples alone then do not call for the depth target.
    /// </summary>
    private bool HasSamples => DepthTarget.descriptor.descriptor.MsaaSamples > 1 && GraphicsCapabilities.Current.SupportsMultisampledTextures;

    /// <summary>
    /// The copy will not do: it has one depth for all samples of a pixel, or is made before the last opaque objects are drawn,
    /// which would get the fog of what lies behind them.
    /// </summary>
    private bool NeedsDepthTarget =>
        HasSamples || RendererUtils.GetFeatureStatus<DeferredFeature>(m_RenderingData) || RendererUtils.GetFeatureStatus<DepthPrepassFeature>(m_RenderingData);

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_LightShaftPassData = frameData.Get<LightShaftPassData>();
        m_CopyDepthPassData = frameData.Get<CopyDepthPassData>();
        m_VolumetricFogPassData = frameData.Get<VolumetricFogPassData>();
        m_ExponentialHeightFogParameters = frameData.Get<ExponentialHeightFogPassData>();
        m_ExponentialHeightFog = GetSettings<ExponentialHeightFog>();
        // One that has cleared no depth either finds all that is below there, and would fog it once more.
        bool hasDepthOfPicture = renderingData.DrawsOverPicture && RendererUtils.GetCameraClearFlag(renderingData.cameraData) == ClearFlags.None;
        // A fog that is not drawn marks its shared data invalid, so that the numbers of an earlier
        // frame do not pass for those of this one.
        if (m_ExponentialHeightFog.IsActive() && !hasDepthOfPicture)
            AddPass(frameGraph, m_PassName, flag: FGPassFlag.FeatureControl);
        else
            m_ExponentialHeightFogParameters.InValid();
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        Change(ColorTarget);
        depthTextureResource = m_Builder.ConsumeResource(NeedsDepthTarget ? DepthTarget : m_CopyDepthPassData.depthCopy);
        // An input whose data is not valid this frame becomes null here, which also drops the
        // handle of an earlier frame.
        lightShaftOcclusionResource = m_LightShaftPassData.IsDataValid() ? m_Builder.ConsumeResource(m_LightShaftPassData.lightShaftOcclusion) : null;
        lightScatteringResource =
            m_VolumetricFogPassData.IsDataValid() ? m_Builder.ConsumeResource(m_VolumetricFogPassData.IntegratedLightScattering) : null;
        if (lightScatteringResource is null) // otherwise the volumetric fog has done it
            ExponentialHeightFogUtils.PrepareFogRenderingData(m_ExponentialHeightFog, m_ExponentialHeightFogParameters, m_RenderingData);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // Checked before any command is recorded: without a depth texture or a material no value
        // is set and the picture stays as it was.
        if (depthTextureResource is null || GetMaterial(ref m_ExponentialHeightFogMat, 0) is not { } material)
            return;
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        ExponentialHeightFogPassData fog = m_ExponentialHeightFogParameters;
        cmd.SetGlobalVector(ExponentialHeightFogUtils._ExponentialFogParameters, fog.exponentialFogParameters);
        cmd.SetGlobalVector(ExponentialHeightFogUtils._ExponentialFogParameters2, fog.exponentialFogParameters2);
        cmd.SetGlobalVector(ExponentialHeightFogUtils._ExponentialFogParameters3, fog.exponentialFogParameters3);
        cmd.SetGlobalVector(_ExponentialFogColorParameter, fog.exponentialFogColorParameters);
        cmd.SetGlobalVector(_InscatteringLightDirection, fog.inscatteringLightDirection);
        cmd.SetGlobalVector(_DirectionalInscatteringColor, fog.directionalInscatteringColor);
        // Evaluated here and not with the numbers above, so it follows this pass's setting even
        // when the volumetric fog has filled those. At an anisotropy of 0 the phase function
        // weighs light from ahead and from behind alike.
        cmd.SetGlobalVector(ExponentialHeightFogUtils._AmbientLight, _ambient.Evaluate(m_ExponentialHeightFog.ambientLightIntensity.Value, 0));
        SetDepth(cmd, material, depthTextureResource);
        SetOptional(material, ShaftKeyword, _LightShaftOcclusionTexture, lightShaftOcclusionResource);
        SetOptional(material, VolumeKeyword, _LightScatteringTexture, lightScatteringResource);
        cmd.SetScreenTarget(ColorTarget);
        cmd.DrawFullScreen(material, 0);
    }

    private void SetDepth(CommandBufferEx cmd, Material material, TextureResource depth)
    {
        bool isTarget = NeedsDepthTarget;
        if (isTarget)
            cmd.SetDynamicTexture(GlobalString.CameraDepthAttachment, depth);
        else
            cmd.SetGlobalTexture(ShaderPropertyId._CameraDepthTexture, depth);
        // Samples imply the depth target, so the samples keyword is never on without this one. A
        // target with 4 samples on a capable device turns both on, one sample with a depth prepass
        // only this one, and one sample with neither prepass nor deferred rendering turns both
        // off, and the copy is read.
        material.SetKeyword(TargetDepthKeyword, isTarget);
        material.SetKeyword(SamplesKeyword, HasSamples);
        material.SetKeyword(BackgroundKeyword, m_RenderingData.DrawsOverPicture);
    }

    private static void SetOptional(Material material, string keyword, int property, TextureResource? texture)
    {
        // Both are set even when there is no texture: the material is reused, and a keyword or
        // texture from an earlier draw would otherwise stay in effect.
        material.SetKeyword(keyword, texture is not null);
        material.SetTexture(property, texture?.Current);
    }
}
