/*
 * Takes what is bright in the picture at half size, blurs it towards the light and blends it back
 * over the same picture. The base class leads: it asks IsSwitchedOn, lets Record add the pass, and
 * at render time calls DrawSource, the radial blur and DrawResult in that order. The light's place
 * and the blur's parameters come from the shared LightShaftPassData, which the occlusion pass must
 * have filled earlier in the frame.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Adds streaks of what is bright and far around the light to the picture.</summary>
public sealed class LightShaftBloomPass : LightShaftBasePass
{
    private const string m_PassName = "Light Shaft Bloom Pass";

    private static readonly int _BloomTintAndThreshold = PropertyID.PropertyToID(nameof(_BloomTintAndThreshold));

    private readonly HistoryRTSystem m_LightShaftBloomTexture = new(2);
    private readonly TextureResource[] lightShaftBloomTextures = new TextureResource[2];
    private TextureDesc lightShaftBloomTextureDesc;
    private TextureResource sceneColorTexture = null!;
    private int m_LightShaftBloomPassID;
    private int m_LightShaftFinalBlendPassID;

    protected override HistoryRTSystem Pair => m_LightShaftBloomTexture;

    protected override TextureResource[] Textures => lightShaftBloomTextures;

    public void SetupLightShaftBloomPass() => (m_LightShaftBloomPassID, m_LightShaftFinalBlendPassID) = FindPasses("LightShaftBloom", "Final Blend");

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        lightShaftBloomTextureDesc = DescribeHalfSize(GraphicsFormat.Rgba16Float);
        DeclareTextures("LightShaftBloom", lightShaftBloomTextureDesc);
        // Kept from setup to rendering, so that the streaks are taken from and blended into one
        // and the same texture.
        sceneColorTexture = ColorTarget;
        Change(sceneColorTexture);
    }

    /// <summary>
    /// Bloom without occlusion stays off, because PrepareLightShaftData is called by the occlusion
    /// pass and not here.
    /// </summary>
    protected override bool IsSwitchedOn() => m_LightShaft.enableLightShaftOcclusion.Value && m_LightShaft.enableLightShaftBloom.Value;

    protected override void Record(FrameGraph frameGraph)
    {
        if (m_LightShaftPassData.IsDataValid()) // the occlusion pass has found the light in front
            AddPass(frameGraph, m_PassName, flag: FGPassFlag.FeatureControl);
    }

    protected override void DrawSource(CommandBufferEx cmd, Material material)
    {
        material.SetVector(_BloomTintAndThreshold, m_LightShaftPassData.bloomTintAndThreshold);
        // RadialBlur sets this vector too, but only after this draw, which would otherwise see an
        // older value.
        cmd.SetGlobalVector(LightShaftUtility._RadialBlurParameters, m_LightShaftPassData.radialBlurParameters);
        cmd.SetGlobalTexture(ShaderPropertyId._SourceTexture, sceneColorTexture);
        Draw(cmd, "Light Shaft Bloom", material, m_LightShaftBloomPassID);
    }

    protected override void DrawResult(CommandBufferEx cmd, Material material, TextureResource spare)
    {
        // The base has already bound the blurred texture as the source, so only the target changes
        // here and the spare one is not needed.
        cmd.SetScreenTarget(sceneColorTexture);
        Draw(cmd, "Light Shaft Final Blend", material, m_LightShaftFinalBlendPassID);
    }
}
