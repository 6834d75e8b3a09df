/*
 * Checks the effects of lens and film: the vignette by its corners, grain by its averages, and
 * several effects together against a stored picture. Each test sets the stage's volume and draws
 * through graphics.Run. Ranges are used where exact bytes would say too little, and the stored
 * picture covers how the effects combine.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.PostProcessing;

public sealed class LensTests(GraphicsThread graphics)
{
    [Fact]
    public void The_vignette_darkens_corners_unless_the_renderer_forbids_it() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.Camera.BackgroundColor = Color.White;
        stage.Set<Vignette>().intensity.Value = 0.45f;
        Picture picture = stage.Draw();
        Assert.InRange(picture.Middle.G, 253, 255);
        Assert.All((Color32[])[picture[0, 0], picture[95, 0], picture[0, 53], picture[95, 53]], static c => Assert.InRange(c.G, 60, 130));

        Assert.True(stage.Renderer.GetRenderFeature(out UberPostFeature? feature));
        // The settings keep their intensity of 0.45, so bright corners afterwards show that the
        // renderer's own switch wins over the volume.
        feature.SetPostProcessStatus(PostProcessFeature.Vignette, false);
        Assert.InRange(stage.Draw()[0, 0].G, 253, 255);
    });

    [Fact]
    public void Grain_changes_with_each_frame_and_keeps_the_brightness() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.Camera.BackgroundColor = new Color(0.5f, 0.5f, 0.5f);
        stage.Set<FilmGrain>().intensity.Value = 0.3f;
        foreach (FilmGrainLookup type in (FilmGrainLookup[])[FilmGrainLookup.Thin1, FilmGrainLookup.Large02])
        {
            stage.Set<FilmGrain>().type.Value = type;
            Picture picture = stage.Draw();
            // Grain has to scatter evenly around the background's 128; the difference between two
            // successive frames shows that its pattern moves.
            Assert.InRange(picture.Pixels.Average(static c => c.G), 123, 130);
            Assert.InRange(picture.MeanDifference(stage.Draw()), 6, 20);
        }
    });

    [Fact]
    public void Lens_glow_and_film_together_look_as_stored() => graphics.Run(() =>
    {
        using var stage = new EffectStage(320, 180);
        stage.ShowScene();
        // Red and green above 1 give the bloom something brighter than white to spread.
        stage.Add(PrimitiveKind.Sphere, new Vector3(3.5f, 0.6f, 0), Vector3.One, new Color(2.5f, 1.8f, 0.6f));
        stage.Renderer.AAMethod = AntiAliasingMethod.FXAA;
        stage.Set<Bloom>().k_intensity.Value = 0.6f;
        stage.Set<Tonemapping>().mode.Value = TonemappingMode.ACES;
        stage.Set<LensDistortion>().intensity.Value = -0.5f;
        stage.Set<ChromaticAberration>().intensity.Value = 0.6f;
        stage.Set<Vignette>().intensity.Value = 0.35f;
        stage.Draw();
        // Reads the back buffer itself, which is why the picture returned by Draw is not kept.
        PictureComparison.AssertLike(BackBuffer.Texture, "post-lens");
    });
}
