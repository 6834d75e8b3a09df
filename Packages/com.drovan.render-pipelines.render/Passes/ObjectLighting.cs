/*
 * Gathers the frame's shadow maps and clustered light lists, declares them as inputs of a drawing
 * pass and sets the shader keywords that match them. Fetch takes the records from the frame's
 * data, Declare then registers the resources with the pass's builder and settles whether lights
 * are clustered. Only after that can SwitchOn or SetKeywords give the right answer, because they
 * go by what Declare stored. SwitchOn and SwitchOff bracket draws with global keywords, while
 * SetKeywords works on one compute shader.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>The shadow maps and light lists that objects are lit with, for the passes that draw objects.</summary>
internal sealed class ObjectLighting
{
    private LightClusterData m_LightClusterData = null!;
    private ShadowPassData m_ShadowPassData = null!;
    private InsetShadowCasterPassData m_InsetShadowCasterPassData = null!;
    private AdditionalLightsShadowPassData m_AdditionalLightsShadowPassData = null!;
    /// <summary>
    /// Written by Declare alone and read when commands are recorded, so the keyword agrees with the
    /// decision by which the buffers were declared.
    /// </summary>
    private bool m_HasClusterLight;

    /// <summary>The layers without those of the user interface, when that is drawn by a pass of its own.</summary>
    internal static int WithoutUI(int layerMask, RenderingData renderingData) =>
        RendererUtils.GetFeatureStatus<DrawUIFeature>(renderingData) ? layerMask & ~(1 << Layers.UI) : layerMask;

    /// <summary>
    /// Validity is not asked here: Declare and SetKeywords test the records when they use them.
    /// </summary>
    internal void Fetch(FrameData frameData)
    {
        m_LightClusterData = frameData.Get<LightClusterData>();
        m_ShadowPassData = frameData.Get<ShadowPassData>();
        m_InsetShadowCasterPassData = frameData.Get<InsetShadowCasterPassData>();
        m_AdditionalLightsShadowPassData = frameData.Get<AdditionalLightsShadowPassData>();
    }

    /// <summary>Declares what is there in this frame as read.</summary>
    internal void Declare(GraphBuilder builder)
    {
        Read(builder, m_ShadowPassData, m_ShadowPassData.shadowMap);
        Read(builder, m_InsetShadowCasterPassData, m_InsetShadowCasterPassData.insetShadowMap);
        Read(builder, m_AdditionalLightsShadowPassData, m_AdditionalLightsShadowPassData.additionalLightsShadowmap);

        LightClusterData clusters = m_LightClusterData;
        // Assigned before the early return, so a frame without clustered lights clears the value
        // that the last frame left.
        m_HasClusterLight = clusters.IsDataValid() && clusters.hasClusterLight;
        if (!m_HasClusterLight)
            return;
        // The two sets of buffers are tested apart, so one, both or neither may be declared. The
        // index buffer decides for its whole set.
        if (clusters.j_lightIndexBuffer is not null)
            ReadBuffers(builder, clusters.j_lightIndexBuffer, clusters.j_sliceCullingBuffer, clusters.j_zBinningBuffer);
        if (clusters.lightIndexBuffer is not null)
            ReadBuffers(builder, clusters.lightIndexBuffer, clusters.sliceCullingBuffer, clusters.zBinningBuffer);
    }

    /// <summary>
    /// Clustered lighting takes precedence: then the keyword for additional lights is left
    /// untouched, whatever their count. Otherwise that keyword follows the count, so 0 switches it
    /// off and 3 switches it on.
    /// </summary>
    internal void SwitchOn(CommandBufferEx cmd, RenderingData renderingData)
    {
        if (m_HasClusterLight)
            cmd.EnableShaderKeyword(ShaderKeywordStrings._CLUSTERED_RENDERING);
        else
            cmd.SetKeyword(ShaderKeywordStrings.AdditionalLightsPixel, renderingData.lightData.additionalLightsCount > 0);
    }

    /// <summary>For kernels that light something: what was declared, and the cookies when any light has one.</summary>
    internal void SetKeywords(CommandBufferEx cmd, ComputeShader shader, RenderingData renderingData)
    {
        // Sets the keyword on this shader alone, and to off as well as on, so nothing stays from
        // an earlier dispatch.
        void Set(string keyword, bool on) => cmd.SetKeyword(shader, shader.FindKeyword(keyword), on);

        AdditionalLightsShadowPassData lampShadows = m_AdditionalLightsShadowPassData;
        Set(ShaderKeywordStrings._MAIN_LIGHT_SHADOWS_CASCADE, m_ShadowPassData.IsDataValid() && m_ShadowPassData.shadowMap is not null);
        Set(ShaderKeywordStrings._CLUSTERED_RENDERING, m_HasClusterLight);
        // Stricter than SwitchOn: three additional lights leave this off unless asksEveryLamp is
        // true. It also does not depend on clustering, so both keywords can be on together.
        Set(ShaderKeywordStrings.AdditionalLightsPixel, renderingData.lightData is { asksEveryLamp: true, additionalLightsCount: > 0 });
        Set(ShaderKeywordStrings.LightCookies, renderingData.lightCookieManager is { IsKeywordLightCookieEnabled: true });
        Set(ShaderKeywordStrings.AdditionalLightShadows, lampShadows.IsDataValid() && lampShadows.additionalLightsShadowmap is not null);
    }

    /// <summary>
    /// Clears both keywords without asking which one SwitchOn chose, so later draws do not inherit
    /// either.
    /// </summary>
    internal static void SwitchOff(CommandBufferEx cmd)
    {
        cmd.DisableShaderKeyword(ShaderKeywordStrings.AdditionalLightsPixel);
        cmd.DisableShaderKeyword(ShaderKeywordStrings._CLUSTERED_RENDERING);
    }

    /// <summary>
    /// A map is read only if its record is valid and holds one; a reference in a record that is not
    /// valid is passed over.
    /// </summary>
    private static void Read(GraphBuilder builder, RenderPassData record, TextureResource? map)
    {
        if (record.IsDataValid() && map is not null)
            builder.ConsumeResource(map);
    }

    private static void ReadBuffers(GraphBuilder builder, ComputeBufferResource indices, ComputeBufferResource? slices, ComputeBufferResource? bins)
    {
        builder.ConsumeResource(indices);
        builder.ConsumeResource(slices);
        builder.ConsumeResource(bins);
    }
}
