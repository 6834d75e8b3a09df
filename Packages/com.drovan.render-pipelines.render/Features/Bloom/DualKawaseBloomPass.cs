/*
 * Makes the glow of the second bloom mode in a single chain of textures, each used on the way down
 * and written again on the way up. The base class calls TakeSettings while the frame is recorded,
 * which copies the settings into fields; SetupUberData, LocalSetupFunction and LocalRenderFunction
 * read those fields and not the settings. Setup also fixes _levels, which bounds the loops that
 * draw.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Bloom from a chain of textures that is blurred both on the way down and on the way up.</summary>
public sealed class DualKawaseBloomPass() : BloomBasePass(BloomMode.Kawase, m_PassName)
{
    private const string m_PassName = "DualKawaseBloom Pass";
    private const string PerformanceKeyword = "_PERFORMANCE";
    private const int k_MaxPyramidSize = 8;
    private const int SmallestHalvedSize = 4;

    private static readonly string[] m_MipName = Numbered("DualKawaseBloom_", k_MaxPyramidSize);
    private static readonly int intensityId = PropertyID.PropertyToID("_DualBloom_Intensity");
    private static readonly int downsampleId = PropertyID.PropertyToID("_DownsampleDistance");
    private static readonly int upsampleId = PropertyID.PropertyToID("_UpsampleDistance");
    private static readonly int filterId = PropertyID.PropertyToID("_Filter");
    private static readonly int blendId = PropertyID.PropertyToID("_BlendTarget");
    private static readonly int clampMax = PropertyID.PropertyToID("_ClampMax");

    /// <summary>
    /// Only the first _levels entries belong to the current frame; later ones may be left from a
    /// frame with a longer chain.
    /// </summary>
    private readonly TextureResource[] scratchTextures = new TextureResource[k_MaxPyramidSize];
    private int _levels;
    private int iteration;
    private float threshold;
    private float thresholdKnee;
    private float intensity;
    private float downSample;
    private float upSample;
    private float clamp;
    private Color tint;
    private bool performance;

    public enum bloomPass
    {
        Prefilter = 0,
        DownSample = 1,
        UpSample = 2,

        /// <summary>Adds the glow to the picture; not drawn here, since the uber pass does that.</summary>
        BlendPass = 3,
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        Vector2 size = m_Builder.ConsumeResource(ColorTarget).Size;
        if (performance)
            size = Halve(size);
        scratchTextures[0] = CreateLevel(size, m_MipName[0]);
        // The size is tested before it is halved, so a level with a side under 4 can exist but is
        // not halved again. With 5 iterations, 10x6 gives 5x3 and stops at 2 levels. Level 0
        // exists even when the loop does not run.
        for (_levels = 1; _levels < iteration && MathF.Min(size.X, size.Y) >= SmallestHalvedSize; _levels++)
        {
            size = Halve(size);
            scratchTextures[_levels] = CreateLevel(size, m_MipName[_levels]);
        }
        m_BloomPassData.bloomTexture = m_Builder.ProduceResource(scratchTextures[0]);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        if (GetMaterial(ref m_BloomMaterial, 1) is not { } material)
            return;
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        float least = ColorSpaces.ToLinear(threshold);
        float knee = least * thresholdKnee;
        material.SetFloat(intensityId, intensity);
        material.SetFloat(downsampleId, downSample);
        material.SetFloat(upsampleId, upSample);
        // The default threshold of 0.9 is about 0.787 in linear light, and a knee of 0.3 makes
        // that 0.236, so the vector is about (0.787, -0.551, 0.472, 1.058). The small addend keeps
        // the division finite when the knee is 0.
        material.SetVector(filterId, new Vector4(least, knee - least, 2 * knee, 0.25f / (knee + 0.00001f)));
        material.SetFloat(clampMax, clamp);
        material.SetKeyword(PerformanceKeyword, performance);
        cmd.SetGlobalTexture(blendId, ColorTarget);

        cmd.DBlit(ColorTarget, scratchTextures[0], material, (int)bloomPass.Prefilter);
        for (int i = 0; i < _levels - 1; i++)
            cmd.DBlit(scratchTextures[i], scratchTextures[i + 1], material, (int)bloomPass.DownSample);
        // Starts at the second lowest level and overwrites what the way down left there. With 3
        // levels the draws go 0 to 1, 1 to 2, 2 to 1, 1 to 0; with one level the prefiltered
        // picture is itself the glow.
        for (int i = _levels - 2; i >= 0; i--)
            cmd.DBlit(scratchTextures[i + 1], scratchTextures[i], material, (int)bloomPass.UpSample);
        cmd.SetDynamicTexture(ShaderPropertyId._Bloom_Texture, scratchTextures[0]);
    }

    /// <summary>
    /// Must run before SetupUberData, which takes intensity and tint from the fields set here.
    /// </summary>
    protected override void TakeSettings()
    {
        iteration = m_Bloom.k_iteration.Value;
        downSample = m_Bloom.k_downsampleDistance.Value;
        upSample = m_Bloom.k_upSampleDistance.Value;
        intensity = m_Bloom.k_intensity.Value;
        threshold = m_Bloom.k_threshold.Value;
        thresholdKnee = m_Bloom.k_thresholdKnee.Value;
        clamp = m_Bloom.k_clamp.Value;
        tint = m_Bloom.k_tint.Value;
        performance = m_Bloom.k_performanceMode.Value;
    }

    protected override void SetupUberData(UberPassData uber)
    {
        uber.bloomParams = BloomParams(intensity, tint);
        uber.bloomType = BloomType.DualKawase;
    }
}
