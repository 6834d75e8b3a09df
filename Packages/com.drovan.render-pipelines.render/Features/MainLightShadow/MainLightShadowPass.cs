/*
 * Checks each frame whether the main light can cast shadows, and if so fills ShadowPassData and
 * adds itself to the graph. LocalSetupFunction then creates the atlas and works out a slice and a
 * bounding sphere for each cascade; LocalRenderFunction draws the slices and publishes the
 * constants that receivers need. The arrays are reused from frame to frame, so entries beyond the
 * current cascade count need care. Characters with inset shadows are kept out through the
 * rendering layers.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Draws the main light's cascades into one atlas, and tells the lit shaders how to read it.</summary>
public sealed class MainLightShadowPass : RendererBasePass
{
    private const string m_PassName = "MainLightShadowPass";
    private const string ShadowMapName = "_ShadowMap";
    /// <summary>
    /// The sphere constants and the vector of radii in SetReceiverConstants are laid out for
    /// exactly four, so they have to change along with this.
    /// </summary>
    private const int k_MaxCascades = 4;

    /// <summary>
    /// Written during setup and read during rendering, up to the current cascade count.
    /// </summary>
    private readonly ShadowSliceData[] m_CascadeSlices = new ShadowSliceData[k_MaxCascades];

    /// <summary>Centre and radius. Those of unused cascades keep what they were.</summary>
    private readonly Vector4[] m_CascadeSplitDistances = new Vector4[k_MaxCascades];

    /// <summary>One more than there are cascades, for the points that lie in none.</summary>
    private readonly Matrix4x4[] m_MainLightShadowMatrices = new Matrix4x4[k_MaxCascades + 1];

    private ShadowPassData m_ShadowPassData = null!;
    private InsetShadowCasterPassData m_InsetShadowCasterPassData = null!;
    private ShadowDrawingSettings settings;

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_ShadowPassData = frameData.Get<ShadowPassData>();
        // No pass is added in this case, so neither the setup nor the render function has to cope
        // with a missing light.
        if (!HasShadows(renderingData))
        {
            m_ShadowPassData.InValid();
            return;
        }
        // Has to be done before the graph runs the setup, which takes the atlas size, the light
        // and the cascade count from here.
        FillParameters(m_ShadowPassData.shadowParameters, renderingData);
        m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.None, m_ShadowPassData, hasSample: true, supportRenderPass: false, this);
        m_RenderingData = renderingData;
        m_InsetShadowCasterPassData = frameData.Get<InsetShadowCasterPassData>();
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        ShadowParameters shadow = m_ShadowPassData.shadowParameters;
        ref ShadowData shadowData = ref m_RenderingData.shadowData;
        TextureDesc atlas =
            ShadowUtils.GetShadowTextureDescriptor(shadow.renderTargetWidth, shadow.renderTargetHeight, shadowData.shadowmapDepthBufferBits);
        m_ShadowPassData.shadowMap = m_Builder.ProduceResource(m_Builder.CreateTexture(atlas, ShadowMapName, optimized: false));

        // Sends every position to x = y = 0, and its depth entry follows the direction of the
        // device's depth.
        var outsideOfMap = new Matrix4x4 { M33 = GraphicsCapabilities.Current.ReversedDepth ? 1 : 0 };
        // Starts at the first unused entry: with 2 cascades it fills 2, 3 and 4, with 4 cascades
        // only the last. This also wipes matrices left from a frame with more cascades; those in
        // use are set while rendering.
        m_MainLightShadowMatrices.AsSpan(shadow.m_ShadowCasterCascadesCount).Fill(outsideOfMap);
        for (int i = 0; i < shadow.m_ShadowCasterCascadesCount; i++)
        {
            ShadowUtils.ExtractDirectionalLightMatrix(
                m_RenderingData.cullResults, shadowData, shadow.shadowLightIndex, i,
                shadow.renderTargetWidth, shadow.renderTargetHeight, shadow.shadowResolution, shadow.light!.ShadowNearPlane,
                out m_CascadeSplitDistances[i], out m_CascadeSlices[i]);
        }
        shadow.m_CascadeSplitDistances = m_CascadeSplitDistances;

        // Built anew for each frame, so the layer test below does not linger once no inset shadow
        // is left.
        settings = new ShadowDrawingSettings(m_RenderingData.cullResults, shadow.shadowLightIndex);
        if (!m_InsetShadowCasterPassData.IsDataValid())
            return;
        settings.UseRenderingLayerMaskTest = true;
        // A caster that has only bit 31 shares no bit with this mask and is skipped. One that has
        // a further layer besides the default still matches and is drawn here too.
        shadow.light!.RenderingLayerMask = ~InsetShadowCasterRendererData.InsetShadowLayer; // they have maps of their own
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        ShadowParameters shadow = m_ShadowPassData.shadowParameters;
        cmd.SetRenderTarget(m_ShadowPassData.shadowMap!);
        cmd.ClearRenderTarget(ClearFlags.All, default);
        for (int i = 0; i < shadow.m_ShadowCasterCascadesCount; i++)
        {
            ref readonly ShadowSliceData slice = ref m_CascadeSlices[i];
            settings.Split = slice.splitData;
            // Worked out per slice, because the bias depends on the cascade's projection and
            // resolution.
            Vector4 bias = ShadowUtils.GetShadowBias(
                shadow.shadowLight, shadow.shadowLightIndex, m_RenderingData.shadowData, slice.projectionMatrix, slice.resolution);
            ShadowUtils.SetupShadowCasterConstantBuffer(cmd, shadow.shadowLight, bias);
            ShadowUtils.RenderShadowSlice(cmd, context, slice, settings);
            // Inside the loop, so that these casters go into each cascade and not just the first.
            DrawDynamicCasters(cmd);
            m_MainLightShadowMatrices[i] = slice.shadowTransform;
        }
        // Handed over only now, when the loop has replaced the entries of all cascades in use.
        shadow.m_MainLightShadowMatrices = m_MainLightShadowMatrices;
        SetReceiverConstants(cmd, shadow);
    }

    /// <summary>Crowds and props before the near plane count, as the scene's objects do.</summary>
    private static void DrawDynamicCasters(CommandBufferEx cmd)
    {
        if (Utils.DrawExpand_Dynamic_Shadow is not { } draw)
            return;
        // With clamping, what lies before the near plane is flattened onto it instead of being
        // clipped away.
        cmd.SetDepthClamp(true);
        try
        {
            draw(cmd, true);
        }
        finally
        {
            // In a finally block, so that an exception in the callback does not leave later draws
            // clamped.
            cmd.SetDepthClamp(false);
        }
    }

    private static bool HasShadows(RenderingData renderingData)
    {
        int index = renderingData.lightData.mainLightIndex;
        // The index is tested before it is used below, as it is negative when there is no main
        // light.
        if (renderingData.shadowData.shadowDistance <= 0 || index < 0)
            return false;
        Light? light = renderingData.lightData.visibleLights[index].Light;
        // The last test fails when the light has no shadow casters to enclose, and the atlas is
        // then not drawn at all.
        return light != null && light.Shadows != LightShadows.None && renderingData.cullResults.TryGetShadowCasterBounds(index, out _);
    }

    private static void FillParameters(ShadowParameters shadow, RenderingData renderingData)
    {
        ref ShadowData data = ref renderingData.shadowData;
        int cascades = data.mainLightShadowCascadesCount;
        shadow.shadowLightIndex = renderingData.lightData.mainLightIndex;
        shadow.shadowLight = renderingData.lightData.visibleLights[shadow.shadowLightIndex];
        shadow.light = shadow.shadowLight.Light;
        shadow.m_ShadowCasterCascadesCount = cascades;
        shadow.shadowResolution = ShadowUtils.GetMaxTileResolutionInAtlas(data.mainLightShadowmapWidth, data.mainLightShadowmapHeight, cascades);
        shadow.renderTargetWidth = data.mainLightShadowmapWidth;
        // Two cascades need only one row of tiles, so half the height is enough: 2048 becomes
        // 1024.
        shadow.renderTargetHeight = cascades == 2 ? data.mainLightShadowmapHeight >> 1 : data.mainLightShadowmapHeight;
        // Squared, as the fade is worked out from squared distances: 50 becomes 2500.
        shadow.maxShadowDistanceSq = data.shadowDistance * data.shadowDistance;
        shadow.cascadeBorder = data.mainLightShadowCascadeBorder;
    }

    private void SetReceiverConstants(CommandBufferEx cmd, ShadowParameters shadow)
    {
        ref ShadowData data = ref m_RenderingData.shadowData;
        Light light = shadow.light!;
        // Both the pipeline and the light must want soft shadows.
        bool isSoft = data.supportsSoftShadows && light.Shadows == LightShadows.Soft;
        // At most one of these two keywords is on: this one for a single cascade, the next for two
        // or more, and neither when main light shadows are unsupported.
        cmd.SetKeyword(ShaderKeywordStrings._MAIN_LIGHT_SHADOWS, data.supportsMainLightShadows && shadow.m_ShadowCasterCascadesCount < 2);
        cmd.SetKeyword(ShaderKeywordStrings._MAIN_LIGHT_SHADOWS_CASCADE, data.supportsMainLightShadows && shadow.m_ShadowCasterCascadesCount >= 2);
        cmd.SetKeyword(ShaderKeywordStrings._SHADOWS_SOFT, data.supportsMainLightShadows && isSoft);

        float softness = ShadowUtils.SoftShadowQualityToShaderProperty(light, isSoft, data.softShadowQuality);
        // Comparing floats exactly works here, as small whole numbers are exact in a float. For
        // any other softness both keywords are switched off, which also clears what was set
        // before.
        cmd.SetKeyword(PassKeywordStrings._SHADOWS_SOFT_MEDIUM, softness == (float)SoftShadowQuality.Medium);
        cmd.SetKeyword(PassKeywordStrings._SHADOWS_SOFT_HIGH, softness == (float)SoftShadowQuality.High);
        ShadowUtils.GetScaleAndBiasForLinearDistanceFade(shadow.maxShadowDistanceSq, shadow.cascadeBorder, out float scale, out float bias);
        cmd.SetGlobalTexture(ShaderPropertyId._MainLightShadowmapTexture, m_ShadowPassData.shadowMap!);
        cmd.SetGlobalMatrixArray(ShaderPropertyId._MainLightWorldToShadow, m_MainLightShadowMatrices);
        cmd.SetGlobalVector(ShaderPropertyId._MainLightShadowParams, new Vector4(light.ShadowStrength, softness, scale, bias));

        Vector4[] spheres = m_CascadeSplitDistances;
        // W holds the radius of each sphere. The radii are sent squared, 10 as 100, so that a
        // squared distance can be compared without a root.
        var radii = new Vector4(spheres[0].W, spheres[1].W, spheres[2].W, spheres[3].W);
        cmd.SetGlobalVector(ShaderPropertyId._CascadeShadowSplitSpheres0, spheres[0]);
        cmd.SetGlobalVector(ShaderPropertyId._CascadeShadowSplitSpheres1, spheres[1]);
        cmd.SetGlobalVector(ShaderPropertyId._CascadeShadowSplitSpheres2, spheres[2]);
        cmd.SetGlobalVector(ShaderPropertyId._CascadeShadowSplitSpheres3, spheres[3]);
        cmd.SetGlobalVector(ShaderPropertyId._CascadeShadowSplitSphereRadii, radii * radii);
        // The offsets and the map's size are only needed for soft filtering.
        if (!data.supportsSoftShadows)
            return;

        Vector4 size = ShadowUtils.SizeOfMap(shadow.renderTargetWidth, shadow.renderTargetHeight);
        (float x, float y) = (size.X / 2, size.Y / 2);
        // XY of the four vectors run through the four corners around a sample. ZW of the first two
        // repeat the corners at +y, so that these two vectors alone hold all four.
        cmd.SetGlobalVector(ShaderPropertyId._MainLightShadowOffset0, new Vector4(-x, -y, -x, y));
        cmd.SetGlobalVector(ShaderPropertyId._MainLightShadowOffset1, new Vector4(x, -y, x, y));
        cmd.SetGlobalVector(ShaderPropertyId._MainLightShadowOffset2, new Vector4(-x, y, 0, 0));
        cmd.SetGlobalVector(ShaderPropertyId._MainLightShadowOffset3, new Vector4(x, y, 0, 0));
        cmd.SetGlobalVector(ShaderPropertyId._MainLightShadowmapSize, size);
    }
}
