/*
 * Renders a half-size mask of what hides the main light, blurs it towards the light and leaves the
 * finished mask in LightShaftPassData for others to read. Its Record also works out the light's
 * direction and place on screen for the frame, which the bloom pass uses afterwards.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Makes the mask by which the height fog is darker behind things that hide the light.</summary>
public sealed class LightShaftOcclusionPass : LightShaftBasePass
{
    private const string m_PassName = "Light Shaft Occlusion Pass";

    private readonly HistoryRTSystem m_LightShaftOcclusionTexture = new(2);
    private readonly TextureResource[] lightShaftOcclusionTextures = new TextureResource[2];
    private TextureDesc lightShaftOcclusionTextureDesc;
    private int m_LightShaftOcclusionPassID;
    private int m_LightShaftFinalOcclusionPassID;

    protected override HistoryRTSystem Pair => m_LightShaftOcclusionTexture;

    protected override TextureResource[] Textures => lightShaftOcclusionTextures;

    public void SetupLightShaftOcclusionPass() =>
        (m_LightShaftOcclusionPassID, m_LightShaftFinalOcclusionPassID) = FindPasses("LightShaftOcclusion", "Final Occlusion");

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        lightShaftOcclusionTextureDesc = DescribeHalfSize(GraphicsFormat.R16Float);
        DeclareTextures("LightShaftOcclusion", lightShaftOcclusionTextureDesc);
        // The blur starts at texture 0 and swaps after each pass, and the final draw goes into the
        // other one. With 3 passes the blur ends in 1 and the mask in 0, which is 1 - 3 % 2; with
        // 2 passes it ends in 0 and the mask in 1.
        m_LightShaftPassData.lightShaftOcclusion = lightShaftOcclusionTextures[1 - m_LightShaft.lightShaftBlurPasses.Value % 2];
    }

    protected override bool IsSwitchedOn() => m_LightShaft.enableLightShaftOcclusion.Value;

    protected override void Record(FrameGraph frameGraph)
    {
        // Must come before the check, which reads the validity written here.
        LightShaftUtility.PrepareLightShaftData(m_LightShaft, m_LightShaftPassData, m_RenderingData);
        if (m_LightShaftPassData.IsDataValid())
            AddPass(frameGraph, m_PassName, m_LightShaftPassData, FGPassFlag.FeatureControl);
    }

    protected override void DrawSource(CommandBufferEx cmd, Material material) =>
        Draw(cmd, "Light Shaft Occlusion", material, m_LightShaftOcclusionPassID);

    protected override void DrawResult(CommandBufferEx cmd, Material material, TextureResource spare)
    {
        // The blurred texture is bound as the source and cannot be the target as well, so the
        // result goes into the spare one.
        cmd.SetScreenTarget(spare, spare.Size);
        Draw(cmd, "Light Shaft Final Occlusion", material, m_LightShaftFinalOcclusionPassID);
    }
}
