using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

public abstract partial class RendererBasePass
{
    private const PerObjectData LitObjectData = PerObjectData.LightProbe | PerObjectData.ReflectionProbes | PerObjectData.Lightmaps
        | PerObjectData.LightData | PerObjectData.LightIndices | PerObjectData.OcclusionProbe | PerObjectData.ShadowMask;

    /// <summary>The pass draws on over the renderer's colour and depth. False when there is no colour to draw to.</summary>
    protected bool DeclareRendererTargets()
    {
        m_Builder.ProduceResource(m_Builder.ConsumeResource(m_RenderingData.rendererColorTargetResource));
        m_Builder.ProduceResource(m_Builder.ConsumeResource(m_RenderingData.rendererDepthTargetResource));
        return m_RenderingData.rendererColorTargetResource is not null;
    }

    /// <summary>Has the renderer's colour and depth bound, and leaves open what happens to their old content.</summary>
    protected void BindRendererTargets(ClearFlags clear)
    {
        resources[0] = m_RenderingData.rendererColorTargetResource;
        resources[1] = m_RenderingData.rendererDepthTargetResource;
        colors[0] = 0;
        m_Builder.CreateTargetInfo(m_RenderingData);
        m_Builder.SetNativeResources(resources);
        m_Builder.SetClearFlag(clear);
        m_Builder.SetColorDepthAttachmentIndices(colors, 1);
    }

    /// <summary>Hands over all of the pass's attachments, with their actions, as its arrays describe them.</summary>
    private protected void AttachResources(int depthSlot)
    {
        m_Builder.CreateTargetInfo(m_RenderingData);
        m_Builder.SetNativeResources(resources);
        m_Builder.SetLoadActions(loadActions);
        m_Builder.SetStoreActions(storeActions);
        m_Builder.SetInputAttachmentIndices(inputs);
        m_Builder.SetColorDepthAttachmentIndices(colors, depthSlot);
    }

    /// <summary>How opaque objects are sorted for a camera.</summary>
    public static SortingCriteria DefaultOpaqueSortFlags(Camera camera) =>
        camera.OpaqueSortMode == OpaqueSortMode.FrontToBack
            ? SortingCriteria.CommonOpaque
            : SortingCriteria.CommonOpaque & ~SortingCriteria.QuantizedFrontToBack;

    public static DrawingSettings CreateDrawingSettings(ShaderTagId shaderTagId, RenderingData renderingData, SortingCriteria sortingCriteria)
    {
        Camera camera = renderingData.cameraData.camera;
        return new DrawingSettings(shaderTagId, new SortingSettings(camera) { Criteria = sortingCriteria })
        {
            PerObjectData = renderingData.lightData.usesObjectLights ? LitObjectData : LitObjectData & ~PerObjectData.LightIndices,
            MainLightIndex = renderingData.lightData.mainLightIndex,
            EnableInstancing = camera.CameraType != CameraType.Preview,
        };
    }

    /// <summary>
    /// The first tag, then the others as further passes of the same object. Without any they are those by which a renderer
    /// draws objects lit: no shader need have the pipeline's own tag.
    /// </summary>
    public static DrawingSettings CreateDrawingSettings(
        IReadOnlyList<ShaderTagId>? shaderTagIdList,
        RenderingData renderingData,
        SortingCriteria sortingCriteria)
    {
        if (shaderTagIdList is null || shaderTagIdList.Count == 0)
        {
            Log.Warning("The list of shader tags is invalid: the drawing settings are made with the pipeline's default tag.");
            shaderTagIdList = PipelineShaderTags.AllForward;
        }
        DrawingSettings settings = CreateDrawingSettings(shaderTagIdList[0], renderingData, sortingCriteria);
        for (int i = 1; i < shaderTagIdList.Count; i++)
            settings.SetShaderPassName(i, shaderTagIdList[i]);
        return settings;
    }
}
