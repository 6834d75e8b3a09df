using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>For the passes that draw opaque objects without lighting them.</summary>
public abstract partial class RendererBasePass
{
    /// <summary>A colour target of the renderer's size, without a depth buffer.</summary>
    protected TextureDesc DescribeScreenTarget(GraphicsFormat format) => new(m_RenderingData.rendererColorTargetDescriptor with
    {
        GraphicsFormat = format,
        DepthBufferBits = 0,
        StencilFormat = GraphicsFormat.None,
    });

    /// <summary>The target into which objects write their depth as a number; where none is drawn it reads as the far plane.</summary>
    private protected TextureResource CreateDepthCopy(CopyDepthPassData record, bool optimized)
    {
        TextureDesc description = DescribeScreenTarget(GraphicsFormat.R32Float) with { filterMode = FilterMode.Point };
        TextureResource copy = m_Builder.ProduceResource(m_Builder.CreateTexture(description, GlobalString.GBufferNames[5], optimized));
        copy.clearColor = GraphicsCapabilities.Current.ReversedDepth ? new Color(0, 0, 0, 1) : new Color(1, 1, 1, 1);
        record.depthCopy = copy;
        record.Valid();
        return copy;
    }

    /// <summary>Draws one pass of the visible objects, each with the states that its type of material has.</summary>
    private protected void DrawByMaterialType(
        RenderPipelineContext context, ShaderTagId passTag, in FilteringSettings filtering, ShaderTagId[] types, RenderStateBlock[] states)
    {
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        RendererUtils.SetCameraViewProjMatrices(cmd, m_RenderingData, renderingToBackBufferTarget: false);
        context.ExecuteCommandBufferAutoAsync(cmd);
        DrawingSettings drawing = CreateDrawingSettings(passTag, m_RenderingData, DefaultOpaqueSortFlags(m_RenderingData.cameraData.camera));
        drawing.PerObjectData &= ~PerObjectData.LightIndices;
        context.Context.DrawRenderers(m_RenderingData.cullResults, drawing, filtering, GlobalShaderTagId.ShaderTagMaterialType, types, states);
    }
}
