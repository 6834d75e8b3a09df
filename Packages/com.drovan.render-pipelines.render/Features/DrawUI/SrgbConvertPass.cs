using Engine;

namespace Drovan.Rendering;

/// <summary>Encodes the colour target, which ends in the texture in which it began.</summary>
public sealed class SrgbConvertPass : EncodingPass
{
    private const string m_PassName = "SrgbConvertPass";

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        AddPass(frameGraph, m_PassName, flag: FGPassFlag.NeverCull);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        // Any other camera that goes on with the picture draws in linear colours, and none of them would decode it again.
        if (!LacksEncoding || !m_RenderingData.cameraData.followedByUIRenderer)
            return;
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        cmd.SetGlobalTexture(ShaderPropertyId._SourceTex, ColorTarget);
        DrawOver(cmd, ColorTarget.SwapResource(), PingPongMaterial1);
        cmd.SetGlobalTexture(ShaderPropertyId._SourceTex, ColorTarget);
        DrawOver(cmd, ColorTarget.SwapResource(), PingPongMaterial2);
    }
}
