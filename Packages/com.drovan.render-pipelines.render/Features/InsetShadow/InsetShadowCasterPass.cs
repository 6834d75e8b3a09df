/*
 * Renders the shadow maps of the nearest characters into one atlas and publishes what shaders need
 * to look them up. AddFrameGraphPass decides whether the camera gets an atlas, LocalSetupFunction
 * lets the caster manager pick, fit and pack the casters and creates a texture of the resulting
 * size, and LocalRenderFunction draws each picked caster into its rectangle. The sorted casters,
 * the rectangles and the three shader arrays share one index: entry i in each belongs to the same
 * caster. Casters beyond the count stay in the sorted list, because they still have to be told
 * that they were left out.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Draws the picked characters into their atlas, and tells the lit shaders how to read it.</summary>
public sealed class InsetShadowCasterPass : RendererBasePass
{
    private const string m_PassName = "Inset Shadow Pass";
    private const string k_InsetShadowMapName = "_InsetShadowMap";
    /// <summary>
    /// Sets the length of the shader arrays below; the count is capped by it in setup, so that an
    /// index cannot run past them.
    /// </summary>
    private const int MaxCasters = 16;
    private const int DepthBits = 16;

    /// <summary>Empty texels on each side of a map, into which filters can reach.</summary>
    private const int Border = 3;

    private static readonly int InsetShadowMapID = PropertyID.PropertyToID(k_InsetShadowMapName);
    private static readonly int WorldToInsetShadowID = PropertyID.PropertyToID("_WorldToInsetShadow");
    private static readonly int InsetShadowToTextureID = PropertyID.PropertyToID("_InsetShadowToTexture");
    private static readonly int InsetShadowCasterCountID = PropertyID.PropertyToID("_InsetShadowCasterCount");
    private static readonly int InsetShadowMapParamsID = PropertyID.PropertyToID("_InsetShadowMapParams");
    private static readonly int InsetShadowParamsID = PropertyID.PropertyToID("_InsetShadowParams");
    private static readonly int InsetShadowQualityID = PropertyID.PropertyToID("_InsetShadowQuality");
    private static readonly int InsetShadowStrengthID = PropertyID.PropertyToID("_InsetShadowStrength");

    private readonly List<Material?> m_SharedMaterials = [];
    private readonly List<InsetShadowCasterComponent> m_SortedInsetShadowCasterComponents = [];
    private readonly List<RectInt> m_ShadowCasterRects = [];
    private readonly Matrix4x4[] WorldToInsetShadow = new Matrix4x4[MaxCasters];
    private readonly Vector4[] InsetShadowToTexture = new Vector4[MaxCasters];
    private readonly Vector4[] InsetShadowParams = new Vector4[MaxCasters];
    private InsetShadowCasterPassData m_InsetShadowCasterPassData = null!;
    private TextureDesc m_InsetShadowMapDescriptor;
    private int m_InsetShadowCasterCount;

    /// <summary>
    /// Needs a main light: AddFrameGraphPass does not add the pass when the index is negative.
    /// </summary>
    private ref readonly VisibleLight MainLight => ref m_RenderingData.lightData.visibleLights[m_RenderingData.lightData.mainLightIndex];

    /// <summary>How far a caster is moved, in world units: along the light, and along its normals.</summary>
    public static Vector4 GetInsetShadowBias(Vector2 bias, in Matrix4x4 lightProjectionMatrix, float shadowResolution, Light shadowLight)
    {
        const float filterRadius = 2.5f;
        // In an orthographic projection M11 is 2 divided by the width of the view, so this is the
        // world size of one texel. A box 4 units wide has M11 = 0.5, and at a resolution of 1024 a
        // texel is 2 / 0.5 / 1024 = 0.0039 units. With soft shadows a depth bias of 0.1 then
        // becomes -0.1 * 0.0039 * 2.5, about -0.00098.
        float texel = 2 / lightProjectionMatrix.M11 / shadowResolution;
        return new Vector4(-bias * texel * (shadowLight.Shadows == LightShadows.Soft ? filterRadius : 1), 0, 0);
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_InsetShadowCasterPassData = frameData.Get<InsetShadowCasterPassData>();
        bool isWanted = renderingData.shadowData is { supportsInsetShadowCast: true, insetShadowCasterCount: > 0 }
            && InsetShadowCasterManager.Instance.GetCasterCount() > 0
            && renderingData.lightData.mainLightIndex >= 0
            && renderingData.cameraData.cameraType is not (CameraType.Reflection or CameraType.Preview);
        if (isWanted)
            m_Builder = frameGraph.AddPass(m_PassName, FGPassFlag.None, m_InsetShadowCasterPassData, hasSample: true, supportRenderPass: false, this);
        else
            m_InsetShadowCasterPassData.InValid();
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // A setting of 20 is cut to 16 here, and the manager may lower the count further.
        m_InsetShadowCasterCount = Math.Min(m_RenderingData.shadowData.insetShadowCasterCount, MaxCasters);
        (int width, int height) = InsetShadowCasterManager.Instance.UpdateInsetShadowParams(
            m_RenderingData.cameraData.camera, MainLight.Light!, ref m_InsetShadowCasterCount, m_SortedInsetShadowCasterComponents, m_ShadowCasterRects);
        // Casters may exist and still none fit, when the first map alone is wider than the largest
        // texture. The data is then marked invalid and no texture is created.
        if (m_InsetShadowCasterCount == 0)
        {
            m_InsetShadowCasterPassData.InValid();
            return;
        }
        m_InsetShadowMapDescriptor = ShadowUtils.GetShadowTextureDescriptor(width, height, DepthBits);
        m_InsetShadowCasterPassData.insetShadowMap =
            m_Builder.ProduceResource(m_Builder.CreateTexture(m_InsetShadowMapDescriptor, k_InsetShadowMapName, optimized: false));
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        TextureResource atlas = m_InsetShadowCasterPassData.insetShadowMap!;
        // Taken from the descriptor kept in setup, so that it matches the atlas that the
        // rectangles were packed for.
        Vector4 size = ShadowUtils.SizeOfMap(m_InsetShadowMapDescriptor.descriptor.Width, m_InsetShadowMapDescriptor.descriptor.Height);
        ShadowUtils.SetupShadowCasterLight(cmd, MainLight);
        cmd.EnableShaderKeyword(ShaderKeywordStrings._INSET_SHADOW_MAP);
        cmd.SetRenderTarget(atlas);
        cmd.ClearRenderTarget(ClearFlags.DepthStencil, default);
        cmd.SetGlobalVector(InsetShadowMapParamsID, size);
        cmd.SetGlobalInt(InsetShadowCasterCountID, m_InsetShadowCasterCount);
        cmd.SetGlobalDepthBias(ShadowUtils.CasterDepthBias, ShadowUtils.CasterSlopeBias);
        cmd.SetDepthClamp(true); // a pose may reach beyond the bounds that the map was fitted to
        // Runs over the whole list, not just the drawn part: a caster from the count on is
        // reported as culled, which puts it back into the cascades. Stopping at the count would
        // leave a character that has just dropped out with no shadow in either place.
        for (int i = 0; i < m_SortedInsetShadowCasterComponents.Count; i++)
        {
            m_SortedInsetShadowCasterComponents[i].UpdateInsetShadowCasterLayer(isCulled: i >= m_InsetShadowCasterCount);
            if (i < m_InsetShadowCasterCount)
                DrawCaster(cmd, i, size);
        }
        cmd.SetGlobalFloat(InsetShadowQualityID, m_RenderingData.shadowData.insetShadowQuality);
        cmd.SetGlobalFloat(InsetShadowStrengthID, MainLight.Light!.ShadowStrength);
        // The arrays go out at full length, and entries from the count on keep what an earlier
        // camera or frame wrote. The caster count set above tells how many are current.
        cmd.SetGlobalVectorArray(InsetShadowToTextureID, InsetShadowToTexture);
        cmd.SetGlobalMatrixArray(WorldToInsetShadowID, WorldToInsetShadow);
        cmd.SetGlobalVectorArray(InsetShadowParamsID, InsetShadowParams);
        cmd.SetGlobalTexture(InsetShadowMapID, atlas);
        // Bias and clamp are global state and would otherwise carry over into later draws.
        cmd.SetGlobalDepthBias(0, 0);
        cmd.SetDepthClamp(false);
    }

    /// <summary>
    /// A pass that the graph drops draws no atlas, so its data must not count as valid.
    /// </summary>
    public override void OnPassCulled(RenderPipelineContext context) => m_InsetShadowCasterPassData.InValid();

    private void DrawCaster(CommandBufferEx cmd, int index, Vector4 atlasSize)
    {
        InsetShadowRenderData data = m_SortedInsetShadowCasterComponents[index].GetInsetShadowRenderData();
        RectInt map = m_ShadowCasterRects[index];
        // A map of 512 at X 1024, Y 0 gets the viewport 1027, 3, 506, 506; the ring around it
        // keeps the cleared depth.
        var viewport = new Rect(map.X + Border, map.Y + Border, map.Width - 2 * Border, map.Height - 2 * Border);
        var texel = new Vector4(atlasSize.X, atlasSize.Y, atlasSize.X, atlasSize.Y);
        // Lookups use the product made with the device's form of the projection, while the draw
        // call below is given the plain projection.
        WorldToInsetShadow[index] = data.viewProjectionMatrix;
        // The whole rectangle, border included, as its least and greatest corner in texture
        // coordinates. In an atlas of 2048 by 1024 the map above gives 0.5, 0, 0.75, 0.5.
        InsetShadowParams[index] = new Vector4(map.X, map.Y, map.XMax, map.YMax) * texel;
        // Scale in X and Y, offset in Z and W, from the range -1 to 1 to texture coordinates. The
        // border is equal on all sides, so the centre of the map is also that of the viewport. For
        // the same map, X has scale 506 / 2 / 2048 = 0.1235 and offset (1024 + 1536) / 2 / 2048 =
        // 0.625, so -1 lands on 0.5015, which is texel 1027.
        InsetShadowToTexture[index] = new Vector4(viewport.Width, viewport.Height, map.X + map.XMax, map.Y + map.YMax) / 2 * texel;

        cmd.SetViewport(viewport);
        cmd.SetViewProjectionMatrices(data.viewMatrix, data.projectionMatrix);
        cmd.SetGlobalVector(PassShaderPropertyId._ShadowBias, GetInsetShadowBias(data.shadowBias, data.projectionMatrix, atlasSize.W, MainLight.Light!));
        foreach (InsetShadowCasterRendererData record in data.rendererData)
        {
            if (record.CastsShadow)
                DrawRenderer(cmd, record.renderer);
        }
    }

    private void DrawRenderer(CommandBufferEx cmd, Renderer renderer)
    {
        // The list is shared by all renderers and refilled for each, which saves an allocation per
        // draw.
        renderer.GetSharedMaterials(m_SharedMaterials);
        for (int part = 0; part < m_SharedMaterials.Count; part++)
        {
            Material? material = m_SharedMaterials[part];
            // The slot's index is also the part of the mesh to draw. An empty slot, or a material
            // without such a pass, casts no shadow, and the other parts are still drawn.
            if (material != null && material.FindPass("ShadowCaster") is >= 0 and int shaderPass)
                cmd.DrawRenderer(renderer, material, part, shaderPass);
        }
    }
}
