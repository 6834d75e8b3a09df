/*
 * Compares pictures rendered at a reduced size and brought back up with the same scene at full
 * size. The tests draw the full picture first, then lower the resolution by the renderer's scale
 * or, through HalveDynamically, by the camera's dynamic resolution, and limit the difference that
 * remains. Temporal cases also go through TemporalTests.Switch and need several frames to build
 * their history. The last test needs no graphics and checks only the layout and values of
 * constants.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.PostProcessing;

public sealed class UpscalingTests(GraphicsThread graphics, ITestOutputHelper output)
{
    [Theory]
    [InlineData("one draw", true)]
    [InlineData("two draws", true)]
    [InlineData("dynamic", true)]
    [InlineData("temporal", true)]
    [InlineData("temporal, computed", true)]
    [InlineData("temporal, computed", false)]
    public void At_half_the_size_an_upscaler_comes_closer_than_stretching(string upscaler, bool hasBrightColors) => graphics.Run(() =>
    {
        using var stage = new EffectStage(192, 108);
        stage.Pipeline.Asset.SupportHDR = hasBrightColors;
        stage.ShowScene();
        stage.Renderer.ForceRequiresOpaqueTexture = true; // a pass that reads the small target before it is replaced
        Picture full = stage.Draw();
        stage.Renderer.RenderScale = 0.5f;
        // What plain stretching loses, as the mark that the upscaler has to beat by 5 percent.
        double stretched = stage.Draw().MeanDifference(full);

        bool isTemporal = upscaler.StartsWith("temporal", StringComparison.Ordinal);
        if (isTemporal)
            TemporalTests.Switch(stage, TemporalAAMethod.SGSR2, upscaler == "temporal" ? SGSR2Mode._2PassPS : SGSR2Mode._2PassCS);
        else if (upscaler == "dynamic")
            HalveDynamically(stage);
        else
            stage.Enable<UpsampleFeature, UpsampleFeatureData>().upsampleMethod = upscaler == "one draw" ? UpsampleMethod.SGSR : UpsampleMethod.FSR;
        // The temporal upscaler gathers detail over frames and gets 32 of them; the others work
        // from a single frame.
        double upscaled = stage.Draw(isTemporal ? 32 : 1).MeanDifference(full);

        output.WriteLine($"{upscaler}: {upscaled:F2} of 255 away from the full size, stretched {stretched:F2}");
        Assert.True(upscaled < 0.95 * stretched, $"{upscaled} against {stretched}");
    });

    [Fact]
    public void Effects_read_only_what_dynamic_resolution_has_used() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.ShowScene();
        stage.Set<Bloom>().k_intensity.Value = 0.5f;
        stage.Set<Bloom>().k_threshold.Value = 0.3f;
        stage.Set<Vignette>().intensity.Value = 0.4f;
        Picture full = stage.Draw();
        // The full picture is taken with the same effects on, so a difference can come from the
        // resolution or the smoothing but not from bloom or vignette being absent.
        HalveDynamically(stage);
        foreach (TemporalAAMethod method in Enum.GetValues<TemporalAAMethod>())
        {
            TemporalTests.Switch(stage, method, default);
            Assert.InRange(stage.Draw(4).MeanDifference(full), 0, 5);
        }
    });

    [Fact]
    public void A_history_stays_in_its_place_at_a_scale_that_gives_no_whole_pixels() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.ShowScene();
        TemporalTests.Switch(stage, TemporalAAMethod.TAA, default);
        HalveDynamically(stage);
        Picture whole = stage.Draw(24);
        // 49 percent of 96 by 54 is 47.04 by 26.46, which rounds up to the size before. The ratio
        // asked for and the ratio of whole pixels now differ, and a history read by the wrong one
        // would drift.
        HalveDynamically(stage, percent: 49); // the same 48 by 27 pixels
        Assert.InRange(stage.Draw(24).MeanDifference(whole), 0, 1.5);
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Under_an_overlay_dynamic_resolution_fills_the_picture(bool hasUpscalePass) => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.ShowScene();
        stage.MakeOverlay(layer: 6);
        Picture full = stage.Draw();
        HalveDynamically(stage);
        if (!hasUpscalePass)
            stage.Renderer.DisableRenderFeature<DRSFeature>();
        // With the pass, a difference of at least 0.5 proves that fewer pixels were really drawn.
        // Without it the picture must be exactly the full one.
        Assert.InRange(stage.Draw().MeanDifference(full), hasUpscalePass ? 0.5 : 0, hasUpscalePass ? 5 : 0);
    });

    [Fact]
    public void At_full_size_one_draw_leaves_the_picture_as_it_is() => graphics.Run(() =>
    {
        // Odd sizes, so that a halved or rounded size would show as a shift.
        using var stage = new EffectStage(97, 53);
        stage.ShowScene();
        Picture plain = stage.Draw();
        stage.Enable<UpsampleFeature, UpsampleFeatureData>();
        Assert.InRange(stage.Draw().LargestDifference(plain), 0, 1);
    });

    [Fact]
    public void A_region_is_the_same_in_one_draw_and_in_two() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.ShowScene();
        stage.Renderer.RenderScale = 0.5f;
        Picture stretched = stage.Draw();
        SgsrParameters parameters = stage.Enable<UpsampleFeature, UpsampleFeatureData>().sgsrParameters;
        parameters.enablePartialUpsample = parameters.displayUpsampleRegion = true;
        Picture inTwo = stage.Draw();
        // Changes the same settings object that the feature reads, so the next frame takes the
        // other path.
        parameters.useSeparatePass = false;

        Assert.InRange(stage.Draw().LargestDifference(inTwo), 0, 3);
        // Pixel 4 lies outside the region and stays as stretched; pixel 12 lies inside, where the
        // display of the region adds red.
        Picture.AssertNear(stretched[4, 27], inTwo[4, 27]);
        Assert.True(inTwo[12, 27].R > stretched[12, 27].R + 10);
    });

    [Theory]
    [InlineData(1, 0x3C003C00u)]
    [InlineData(0, 0u)]
    [InlineData(1 + 1 / 2048f, 0x3C013C01u)] // midway between two
    public void The_constants_lie_where_shaders_expect_them(float sharpness, uint halves)
    {
        // Rendered size first, then output size. Word 2 is then 0.5 * 960 / 1920 - 0.5 = -0.25,
        // and words 14 and 15 are the output size as integers.
        var block = UpsamplePass.FillConstantBuffer(new Vector2(960, 540), new Vector2(1920, 1080), sharpness);
        ReadOnlySpan<uint> words = MemoryMarshal.Cast<UpsamplePass.FsrConstantBuffer, uint>(new ReadOnlySpan<UpsamplePass.FsrConstantBuffer>(in block));
        // Word 17 holds the sharpness twice, as two half floats, where 0x3C00 is 1. Halves just
        // above 1 are 1/1024 apart, so 1 + 1/2048 is a tie, and it must go up to 0x3C01.
        Assert.Equal((20, -0.25f, 1920u, 1080u, halves), (words.Length, BitConverter.UInt32BitsToSingle(words[2]), words[14], words[15], words[17]));
        Assert.Equal(136, Marshal.SizeOf<Sgsr2ConstantBuffer>());
    }

    private static void HalveDynamically(EffectStage stage, float percent = 50)
    {
        // Undoes a scale set earlier in the test, which would otherwise multiply with the
        // percentage.
        stage.Renderer.RenderScale = 1;
        stage.Renderer.EnableRenderFeature<DRSFeature>();
        stage.Camera.GetDrovanAdditionalCameraData().DynamicResolutionSettings = new() { enabled = true, forceResolution = true, forcedPercentage = percent };
    }
}
