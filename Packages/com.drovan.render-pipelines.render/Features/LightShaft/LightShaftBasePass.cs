using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// What both passes of the shafts share: they draw something at half the size and blur it towards the light. Their pair of
/// textures stays from frame to frame, but nothing of the last frame is read.
/// </summary>
public abstract class LightShaftBasePass : ScreenPass
{
    private const string BlurSample = "Light Shaft Blur";

    protected LightShaft m_LightShaft = null!;
    protected LightShaftPassData m_LightShaftPassData = null!;

    private CopyDepthPassData m_CopyDepthPassData = null!;
    private Material? m_LightShaftMaterial;
    private int m_LightShaftBlurPassID;

    protected abstract HistoryRTSystem Pair { get; }

    /// <summary>The pair as this frame's graph knows it.</summary>
    protected abstract TextureResource[] Textures { get; }

    public sealed override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
        m_RenderingData = renderingData;
        m_CopyDepthPassData = frameData.Get<CopyDepthPassData>();
        m_LightShaftPassData = frameData.Get<LightShaftPassData>();
        m_LightShaft = GetSettings<LightShaft>();
        if (!renderingData.DrawsOverPicture && IsSwitchedOn()) // such a camera knows nothing of what hides the light
            Record(frameGraph);
        else
            Pair.ReleaseHistoryFrameRT();
    }

    public sealed override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        if (m_CopyDepthPassData.depthCopy is not { } depth || GetMaterial(ref m_LightShaftMaterial, 0) is not { } material)
            return;
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        material.SetVector(LightShaftUtility._LightShaftParameters, m_LightShaftPassData.lightShaftParameters);
        cmd.SetGlobalTexture(ShaderPropertyId._CameraDepthTexture, depth);
        cmd.SetScreenTarget(Textures[0], Textures[0].Size);
        DrawSource(cmd, material);

        cmd.BeginSample(BlurSample);
        int blurred = LightShaftUtility.RadialBlur(
            m_LightShaftPassData, Textures, cmd, material, m_LightShaft.lightShaftBlurPasses.Value, m_LightShaftBlurPassID,
            ShaderPropertyId._SourceTexture, LightShaftUtility._RadialBlurParameters, LightShaftUtility._TextureSpaceBlurOrigin, prevTargetIndex: 0);
        cmd.EndSample(BlurSample);

        cmd.SetGlobalTexture(ShaderPropertyId._SourceTexture, Textures[blurred]);
        DrawResult(cmd, material, spare: Textures[1 - blurred]);
    }

    public override void OnPassCulled(RenderPipelineContext context) => Dispose();

    /// <summary>The pass can be used again afterwards.</summary>
    public override void Dispose()
    {
        base.Dispose();
        Pair.ReleaseHistoryFrameRT();
    }

    protected static void Draw(CommandBufferEx cmd, string sample, Material material, int shaderPass)
    {
        cmd.BeginSample(sample);
        cmd.DrawFullScreen(material, shaderPass);
        cmd.EndSample(sample);
    }

    protected TextureDesc DescribeHalfSize(GraphicsFormat format) => Describe(Vector2.Truncate((ColorTarget.Size + Vector2.One) / 2), format);

    /// <summary>Declares the depths as read, and the pair as written.</summary>
    protected void DeclareTextures(string name, in TextureDesc description)
    {
        Pair.GrabHistoryTexturesAndReset(name, description);
        m_Builder.ConsumeResource(m_CopyDepthPassData.depthCopy);
        for (int i = 0; i < Textures.Length; i++)
            Textures[i] = m_Builder.ProduceResource(m_Builder.ImportTexture(Pair.GetFrameRT(i)));
    }

    /// <summary>Looks up the shader's passes: the blur, and the two that are named.</summary>
    protected (int Source, int Result) FindPasses(string source, string result)
    {
        if (GetMaterial(ref m_LightShaftMaterial, 0) is not { } material)
            return default;
        m_LightShaftBlurPassID = material.FindPass("Radial Blur");
        return (material.FindPass(source), material.FindPass(result));
    }

    protected abstract bool IsSwitchedOn();

    /// <summary>Adds the pass, unless the light stands behind the camera.</summary>
    protected abstract void Record(FrameGraph frameGraph);

    /// <summary>Draws what is to be blurred into the texture that is bound.</summary>
    protected abstract void DrawSource(CommandBufferEx cmd, Material material);

    protected abstract void DrawResult(CommandBufferEx cmd, Material material, TextureResource spare);
}
