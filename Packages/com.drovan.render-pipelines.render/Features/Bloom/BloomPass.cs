/*
 * Makes the glow of the first bloom mode from two sets of textures, one filled on the way down and
 * one on the way up. While the frame is recorded, the base class calls TakeSettings and
 * SetupUberData; LocalSetupFunction then creates the levels, and LocalRenderFunction draws them.
 * These steps share m_BloomParams, m_MipCount and the two arrays, so drawing relies on the setup
 * done before it.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Bloom from a pyramid: each level is the one before it blurred, and on the way up all are mixed.</summary>
public sealed class BloomPass() : BloomBasePass(BloomMode.Default, m_PassName)
{
    private const string m_PassName = "Bloom Pass";
    private const int k_MaxPyramidSize = 16;

    private static readonly string[] m_MipDownName = Numbered("Bloom_Down_", k_MaxPyramidSize);
    private static readonly string[] m_MipUpName = Numbered("Bloom_Up_", k_MaxPyramidSize);

    private readonly TextureResource[] m_BloomMipDown = new TextureResource[k_MaxPyramidSize];
    private readonly TextureResource[] m_BloomMipUp = new TextureResource[k_MaxPyramidSize];
    private int m_MipCount;

    /// <summary>Scatter, the brightest light that counts, the threshold and its knee.</summary>
    private Vector4 m_BloomParams;

    /// <summary>
    /// Cast to int and given to DBlit to choose the shader pass, so the order here must match that
    /// in the shader.
    /// </summary>
    private enum Step
    {
        Prefilter,
        BlurAcross,
        BlurUp,
        Upsample,
    }

    public override void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        Vector2 size = Halve(m_Builder.ConsumeResource(ColorTarget).Size);
        // The longer side limits the depth. For a 1920x1080 picture the first level is 960x540,
        // Log2(960) - 1 is 8, and a maxIterations of 3 cuts that to 3. The lower bound of 1
        // catches tiny pictures, where Log2(1) - 1 is -1.
        m_MipCount = Math.Clamp(BitOperations.Log2((uint)MathF.Max(size.X, size.Y)) - 1, 1, m_Bloom.maxIterations.Value);
        for (int i = 0; i < m_MipCount; i++, size = Halve(size))
        {
            m_BloomMipDown[i] = CreateLevel(size, m_MipDownName[i]);
            m_BloomMipUp[i] = CreateLevel(size, m_MipUpName[i]);
        }
        m_BloomPassData.bloomTexture = m_Builder.ProduceResource(m_BloomMipUp[0]);
    }

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        if (GetMaterial(ref m_BloomMaterial, 0) is not { } material)
            return;
        CommandBufferEx cmd = context.CurrentCommandBufferEX;
        material.SetVector(ShaderPropertyId._Params, m_BloomParams);
        material.SetKeyword(ShaderKeywordStrings.UseRGBM, m_RenderingData.postProcessData.useRGBM);

        // With one level neither loop runs, so the prefiltered picture must go straight to the
        // texture that is handed on.
        cmd.DBlit(ColorTarget, m_MipCount > 1 ? m_BloomMipDown[0] : m_BloomMipUp[0], material, (int)Step.Prefilter);
        for (int i = 1; i < m_MipCount; i++)
        {
            // The up texture serves as scratch between the two blur directions; the finished level
            // ends in m_BloomMipDown[i].
            cmd.DBlit(m_BloomMipDown[i - 1], m_BloomMipUp[i], material, (int)Step.BlurAcross);
            cmd.DBlit(m_BloomMipUp[i], m_BloomMipDown[i], material, (int)Step.BlurUp);
        }
        for (int i = m_MipCount - 2; i >= 0; i--)
        {
            // The up texture of the lowest level holds only a half-done blur, so its down texture
            // is read instead. With 3 levels, up 1 mixes down 1 with down 2, then up 0 mixes down
            // 0 with up 1.
            cmd.SetDynamicTexture(ShaderPropertyId._SourceTexLowMip, i == m_MipCount - 2 ? m_BloomMipDown[i + 1] : m_BloomMipUp[i + 1]);
            cmd.DBlit(m_BloomMipDown[i], m_BloomMipUp[i], material, (int)Step.Upsample);
        }
        cmd.SetDynamicTexture(ShaderPropertyId._Bloom_Texture, m_BloomMipUp[0]);
    }

    protected override void TakeSettings()
    {
        float threshold = ColorSpaces.ToLinear(m_Bloom.threshold.Value);
        float scatter = float.Lerp(0.05f, 0.95f, Math.Clamp(m_Bloom.scatter.Value, 0, 1));
        m_BloomParams = new Vector4(scatter, m_Bloom.clamp.Value, threshold, threshold * 0.5f);
    }

    protected override void SetupUberData(UberPassData uber)
    {
        Texture dirt = m_Bloom.dirtTexture.Value != null ? m_Bloom.dirtTexture.Value : Texture2D.Black;
        ref readonly RenderTextureDescriptor screen = ref m_RenderingData.rendererColorTargetDescriptor;

        // The dirt keeps its shape: what does not fit the picture is cut off at both sides.
        float wider = (float)dirt.Width / dirt.Height / ((float)screen.Width / screen.Height);
        // A square dirt texture on a 16:9 screen gives 0.5625, so the scale is (1, 0.5625) and the
        // offset (0, 0.21875).
        Vector2 scale = wider > 1 ? new Vector2(1 / wider, 1) : new Vector2(1, wider);
        uber.dirtScaleOffset = new Vector4(scale, (1 - scale.X) / 2, (1 - scale.Y) / 2);
        uber.dirtIntensity = m_Bloom.dirtIntensity.Value;
        uber.dirtTexture = dirt;
        uber.bloomParams = BloomParams(m_Bloom.intensity.Value, m_Bloom.tint.Value.ToLinear());
        uber.bloomType = BloomType.buildIn;
    }
}
