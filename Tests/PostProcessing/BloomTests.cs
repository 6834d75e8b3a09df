/*
 * Compares pixels drawn with and without Bloom to check where its glow falls and how often it
 * halves a small picture. Each test body goes through graphics.Run, builds its own EffectStage and
 * gets its settings from Switch. Control then returns to the stage, whose Draw gives the picture
 * and whose Report names the textures taken.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.PostProcessing;

public sealed class BloomTests(GraphicsThread graphics)
{
    [Theory]
    [InlineData(BloomMode.Default, true)]
    [InlineData(BloomMode.Kawase, true)]
    [InlineData(BloomMode.Kawase, false)]
    public void A_bright_sphere_glows_all_around_and_a_dull_one_does_not(BloomMode mode, bool isCheap) => graphics.Run(() =>
    {
        using var stage = new EffectStage(160, 90);
        stage.Add(PrimitiveKind.Sphere, new Vector3(0, 0, 10), new Vector3(2), new Color(2, 1.5f, 0)); // 8 pixels to its edge
        stage.Add(PrimitiveKind.Sphere, new Vector3(-8, 0, 10), new Vector3(2), new Color(0, 0, 0.6f));
        // Pixel 92 lies 12.5 pixels from the sphere's centre at 80, beyond its edge. Being black
        // here, any light found later is glow.
        Assert.Equal(new Color32(0, 0, 0), stage.Draw()[92, 45]);

        Bloom bloom = Switch(stage, mode);
        bloom.k_performanceMode.Value = isCheap;
        Picture picture = stage.Draw();

        Color32 glow = picture[92, 45];
        Assert.True(glow.R > 40 && glow.G < glow.R && glow.B == 0, glow.ToString());
        Assert.All((Color32[])[picture[67, 45], picture[80, 57], picture[80, 32]], side => Picture.AssertNear(glow, side, 30));
        Assert.True(picture[100, 45].R < glow.R);
        Assert.Equal(0, picture[18, 56].B);
    });

    [Theory]
    [InlineData(BloomMode.Default, 32, 32, "16x16 16x16 8x8 8x8 4x4 4x4")]
    [InlineData(BloomMode.Default, 6, 1, "3x1 3x1")]
    [InlineData(BloomMode.Kawase, 20, 12, "10x6 5x3")]
    [InlineData(BloomMode.Kawase, 1, 1, "1x1")]
    public void Small_pictures_get_fewer_levels_and_still_their_glow(BloomMode mode, int width, int height, string levels) => graphics.Run(() =>
    {
        using var stage = new EffectStage(width, height);
        stage.Camera.BackgroundColor = new Color(0.5f, 0.5f, 0.5f);
        Bloom bloom = Switch(stage, mode);
        bloom.maxIterations.Value = bloom.k_iteration.Value = 5;
        bloom.threshold.Value = bloom.k_threshold.Value = 0;

        // 0.5 is about 0.214 in linear light. An even picture blurs to itself, so intensity 1
        // makes 0.428 of it, which is 175 in sRGB. The report is attached after the first frame,
        // hence two.
        Picture.AssertNear(new Color32(175, 175, 175), stage.Draw(2).Middle, 6); // twice the light
        Assert.Equal(levels, string.Join(' ', Regex.Matches(stage.Report, @"takes \w*Bloom_\w+ \((\w+)").Select(static m => m.Groups[1].Value)));
    });

    /// <summary>
    /// Both intensities are set, so a caller need not know which one its mode reads.
    /// </summary>
    private static Bloom Switch(EffectStage stage, BloomMode mode)
    {
        var bloom = stage.Set<Bloom>();
        bloom.mode.Value = mode;
        bloom.intensity.Value = bloom.k_intensity.Value = 1;
        return bloom;
    }
}
