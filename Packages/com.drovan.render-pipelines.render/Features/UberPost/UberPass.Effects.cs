/*
 * Translates volume settings and frame data into keywords, vectors and textures on the uber
 * material. ClearKeywords runs when the pass is added, and SetEffects follows in the pass's setup,
 * once bloomActive is known. Bloom and grading only switch keywords on and so rely on that
 * clearing, while vignette, grain, distortion and aberration each have an Off method for the other
 * case. An effect of the latter four needs both an active setting and the feature's permission.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>What each effect gives the material. No keyword outlives its frame.</summary>
public sealed partial class UberPass
{
    private const string DirtKeyword = "_LENS_DIRT";

    /// <summary>Of bloom and grading, which only switch on what they need.</summary>
    private static readonly string[] EffectKeywords =
    [
        ShaderKeywordStrings.DKBLOOM, ShaderKeywordStrings.BloomLQ, DirtKeyword, ShaderKeywordStrings.HDRGrading,
        ShaderKeywordStrings.UserLut, ShaderKeywordStrings.SampleColorLookup,
    ];

    private readonly GrainTextures _grainTextures = new();

    /// <summary>Seeded, so that a run can be repeated picture for picture.</summary>
    private readonly System.Random _grainPlaces = new(0);

    private static void ClearKeywords(Material material)
    {
        // The material is kept from frame to frame and its keywords with it, so whatever bloom or
        // grading switched on last time has to go first.
        foreach (string keyword in EffectKeywords)
            material.DisableKeyword(keyword);
        // The tonemapping keywords are not in the list above; None switches all three off.
        material.SetTonemapping(TonemappingMode.None);
    }

    private void SetEffects(Material material)
    {
        // The status is null when the feature's data is missing or of another type, and then every
        // effect is allowed.
        PostProcessStatus? status = (renderFeatureData as UberPostFeatureData)?.postProcessStatus;
        bool Allows(PostProcessFeature feature) => status?[feature] ?? true;

        Vector2 size = ColorTarget.Size;
        // Bloom is not asked for permission here; it depends only on whether this frame has valid
        // bloom data.
        if (m_UberPassData.bloomActive)
            SetBloom(material);
        if (Allows(PostProcessFeature.ColorGradingAndToneMapping))
            SetColorGrading(material);
        if (m_Vignette.IsActive() && Allows(PostProcessFeature.Vignette))
            SetupVignette(material, m_Vignette, size.X / size.Y);
        else
            OffVignette(material);
        if (m_FilmGrain.IsActive() && Allows(PostProcessFeature.FilmGrain))
            SetupGrain(material, m_FilmGrain, size);
        else
            OffGrain(material);
        if (m_LensDistortion.IsActive() && Allows(PostProcessFeature.LensDistortion))
            SetupLensDistortion(material, m_LensDistortion, m_RenderingData.cameraData.cameraType == CameraType.SceneView);
        else
            OffLensDistortion(material);
        if (m_ChromaticAberration.IsActive() && Allows(PostProcessFeature.ChromaticAberration))
            SetupChromaticAberration(material, m_ChromaticAberration);
        else
            OffChromaticAberration(material);
    }

    private void SetBloom(Material material)
    {
        material.SetVector(ShaderPropertyId._Bloom_Params, m_UberPassData.bloomParams);
        if (m_UberPassData.bloomType == BloomType.DualKawase)
        {
            material.EnableKeyword(ShaderKeywordStrings.DKBLOOM);
            // Leaving here keeps the two bloom keywords apart and skips lens dirt, which belongs
            // to the other type alone.
            return;
        }
        material.SetFloat(ShaderPropertyId._Bloom_RGBM, m_RenderingData.postProcessData.useRGBM ? 1 : 0);
        material.SetVector(ShaderPropertyId._LensDirt_Params, m_UberPassData.dirtScaleOffset);
        material.SetFloat(ShaderPropertyId._LensDirt_Intensity, m_UberPassData.dirtIntensity);
        material.SetTexture(ShaderPropertyId._LensDirt_Texture, m_UberPassData.dirtTexture);
        material.EnableKeyword(ShaderKeywordStrings.BloomLQ);
        material.SetKeyword(DirtKeyword, m_UberPassData.dirtIntensity > 0);
    }

    private void SetColorGrading(Material material)
    {
        if (!m_ColorGradingLutPassData.IsDataValid())
            return; // the renderer has no pass that makes the table and its numbers
        material.SetVector(ShaderPropertyId._Lut_Params, m_UberPassData.lutParams);
        material.SetVector(ShaderPropertyId._UserLut_Params, m_UberPassData.userLutParams);
        material.SetTexture(ShaderPropertyId._UserLut, m_UberPassData.userLut);
        // In high range the table already contains the tonemapping, so only HDRGrading is set; a
        // tonemapping keyword as well would apply the curve twice. In low range the curve is left
        // to this material.
        if (GradesInHighRange)
            material.EnableKeyword(ShaderKeywordStrings.HDRGrading);
        else
            material.SetTonemapping(m_Tonemapping.mode.Value);
        material.SetKeyword(ShaderKeywordStrings.UserLut, userColorLookup);
        material.SetKeyword(ShaderKeywordStrings.SampleColorLookup, sampleColorLookup);
        // The table is declared as an input only when this frame's draw looks something up in it.
        if (enableColorGradingLut)
            m_Builder.ConsumeResource(m_ColorGradingLutPassData.internalLut);
    }

    private static void SetupVignette(Material material, Vignette vignette, float aspect)
    {
        material.EnableKeyword(ShaderKeywordStrings.Vignette);
        // The fourth number is the aspect for a rounded vignette, about 1.78 at 1920 by 1080, and
        // 1 for one that follows the shape of the picture.
        material.SetVector(ShaderPropertyId._Vignette_Params1, vignette.color.Value.ToVector4() with { W = vignette.rounded.Value ? aspect : 1 });
        material.SetVector(
            ShaderPropertyId._Vignette_Params2, new Vector4(vignette.center.Value, vignette.intensity.Value * 3, vignette.smoothness.Value * 5));
    }

    private void SetupGrain(Material material, FilmGrain grain, Vector2 size)
    {
        Texture? texture = _grainTextures.Get(grain, featureResourceAsset);
        // The first two numbers say how often the texture repeats: 1920 by 1080 over 128 texels
        // gives 15 and 8.4375, so a grain texel covers one pixel. The other two shift it at random
        // at each setup, so that the grain does not stand still. Without a texture there is
        // nothing to divide by, and all four are zero.
        Vector4 tiling = texture == null
            ? Vector4.Zero
            : new Vector4(size.X / texture.Width, size.Y / texture.Height, _grainPlaces.NextSingle(), _grainPlaces.NextSingle());
        material.EnableKeyword(ShaderKeywordStrings.FilmGrain);
        material.SetTexture(ShaderPropertyId._Grain_Texture, texture);
        material.SetVector(ShaderPropertyId._Grain_Params, new Vector4(grain.intensity.Value * 4, grain.response.Value, 0, 0));
        material.SetVector(ShaderPropertyId._Grain_TilingParams, tiling);
    }

    private static void SetupLensDistortion(Material material, LensDistortion distortion, bool isSceneView)
    {
        float percent = distortion.intensity.Value * 100;
        // An intensity of 0.5 is 50 percent and gives 80 degrees. The floor of 1 percent keeps
        // theta above zero, as it is inverted below, and the cap of 160 keeps half the angle away
        // from 90 degrees, where the tangent has no bound.
        float theta = float.DegreesToRadians(MathF.Min(160, 1.6f * MathF.Max(MathF.Abs(percent), 1)));
        float sigma = 2 * MathF.Tan(theta / 2);
        // The centre moves from 0..1 to -1..1, so 0.5 becomes 0. The floor keeps both multipliers
        // above zero.
        material.SetVector(
            ShaderPropertyId._Distortion_Params1,
            new Vector4(
                distortion.center.Value * 2 - Vector2.One,
                MathF.Max(distortion.xMultiplier.Value, 0.0001f),
                MathF.Max(distortion.yMultiplier.Value, 0.0001f)));
        // A negative intensity sends the inverse of theta, and the signed percent comes last. The
        // scale is inverted too: 2 is sent as 0.5.
        material.SetVector(
            ShaderPropertyId._Distortion_Params2, new Vector4(percent >= 0 ? theta : 1 / theta, sigma, 1 / distortion.scale.Value, percent));
        // The scene view gets the numbers but not the keyword, so its picture stays undistorted.
        material.SetKeyword(ShaderKeywordStrings.Distortion, !isSceneView);
    }

    private static void SetupChromaticAberration(Material material, ChromaticAberration aberration)
    {
        material.SetFloat(ShaderPropertyId._Chroma_Params, aberration.intensity.Value * 0.05f);
        material.EnableKeyword(ShaderKeywordStrings.ChromaticAberration);
    }

    private static void OffVignette(Material material) => material.DisableKeyword(ShaderKeywordStrings.Vignette);

    private static void OffGrain(Material material) => material.DisableKeyword(ShaderKeywordStrings.FilmGrain);

    private static void OffLensDistortion(Material material) => material.DisableKeyword(ShaderKeywordStrings.Distortion);

    private static void OffChromaticAberration(Material material) => material.DisableKeyword(ShaderKeywordStrings.ChromaticAberration);
}
