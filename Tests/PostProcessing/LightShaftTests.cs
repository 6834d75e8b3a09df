/*
 * Draws a foggy scene with a black pillar before a low sun and checks where light shafts darken or
 * brighten the picture. Build makes that scene with occlusion on, and the tests then change one
 * setting at a time and compare pictures of successive frames. The comparisons hold only because
 * nothing else in the stage changes between two draws. Work runs inside graphics.Run, and the
 * stage is disposed there too.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.PostProcessing;

public sealed class LightShaftTests(GraphicsThread graphics)
{
    [Theory]
    [InlineData(3, 1000)]
    [InlineData(2, 1000)] // the result lies in the other texture
    [InlineData(3, 0)] // nothing is near enough to hide the light
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void A_pillar_before_the_sun_throws_a_streak_through_the_fog(int passes, float depthRange) => graphics.Run(() =>
    {
        using var stage = new EffectStage(160, 90);
        (LightShaft shaft, _) = Build(stage);
        (shaft.lightShaftBlurPasses.Value, shaft.occlusionDepthRange.Value) = (passes, depthRange);
        Picture with = stage.Draw();
        shaft.enableLightShaftOcclusion.Value = false;
        Picture without = stage.Draw();

        // Green lost to occlusion: at a range of 1000 the streak must take 15 to 120 steps here,
        // at a range of 0 at most 1. The next check takes a pixel on the other side, which has to
        // stay as it was.
        Assert.InRange(without[108, 55].G - with[108, 55].G, depthRange > 0 ? 15 : 0, depthRange > 0 ? 120 : 1); // on the side away from the sun
        Picture.AssertNear(without[60, 55], with[60, 55]);
    });

    [Fact]
    public void Streaks_stand_around_the_pillars_until_the_sun_is_behind() => graphics.Run(() =>
    {
        using var stage = new EffectStage(320, 180);
        (LightShaft shaft, Light sun) = Build(stage);
        stage.Enable<LightShaftFeature, LightShaftFeatureData>().enableLightShaftBloom = true;
        (shaft.enableLightShaftBloom.Value, shaft.bloomScale.Value, shaft.bloomTint.Value) = (true, 1.5f, new Color(1, 0.85f, 0.6f));
        stage.Add(PrimitiveKind.Cube, new Vector3(-5, 9, 30), new Vector3(6, 1, 1), Color.Black);
        stage.Add(PrimitiveKind.Sphere, new Vector3(-2, 1, 30), new Vector3(2), Color.Black);
        stage.Draw();
        PictureComparison.AssertLike(BackBuffer.Texture, "fog-shafts");

        // Unrotated, the light shines along +Z, the way the camera looks, so the sun is behind the
        // viewer.
        sun.Transform.Rotation = Quaternion.Identity;
        Picture behind = stage.Draw();
        Assert.DoesNotContain("Light Shaft", stage.Report);
        sun.Enabled = false;
        Assert.Equal(0, stage.Draw().LargestDifference(behind));
        // The sun is still disabled, so the override direction alone must bring the passes back.
        shaft.lightShaftOverrideDirection.Value = Vector3.UnitZ;
        stage.Draw();
        Assert.Contains("Light Shaft Bloom Pass: runs", stage.Report);
        // With occlusion off only the bloom pass could still change the picture, and without a sun
        // it must add nothing.
        shaft.enableLightShaftOcclusion.Value = false;
        Assert.Equal(0, stage.Draw().LargestDifference(behind));
    });

    [Fact]
    public void A_second_camera_that_keeps_the_picture_draws_no_streaks_over_it() => graphics.Run(() =>
    {
        using var stage = new EffectStage(160, 90);
        (LightShaft shaft, _) = Build(stage);
        stage.Enable<LightShaftFeature, LightShaftFeatureData>().enableLightShaftBloom = true;
        (shaft.enableLightShaftBloom.Value, shaft.bloomScale.Value) = (true, 1.5f);
        Picture alone = stage.Draw();
        // Drawn later, clearing only depth and culling every object, this camera can alter the
        // picture only through effects applied a second time.
        Camera second = stage.MakeCamera();
        (second.Depth, second.ClearMode, second.CullingMask) = (1, CameraClearMode.Depth, 0);
        Assert.Equal(0, stage.Draw().LargestDifference(alone));
    });

    /// <summary>The sun stands a little above the middle, and a pillar to the right of it.</summary>
    private static (LightShaft Shaft, Light Sun) Build(EffectStage stage)
    {
        ExponentialHeightFog fog = stage.Fog();
        (fog.fogColor.Value, fog.fogData.fogDensity.Value, fog.fogData.fogHeightFalloff.Value) = (new Color(0.5f, 0.55f, 0.6f), 0.05f, 0.01f);
        stage.Renderer.EnableRenderFeature<LightShaftFeature>();
        // Covers x from 3.5 to 8.5 and y from -28 to 8.
        stage.Add(PrimitiveKind.Cube, new Vector3(6, -10, 30), new Vector3(5, 36, 1), Color.Black);
        var shaft = stage.Set<LightShaft>();
        (shaft.enableLightShaftOcclusion.Value, shaft.occlusionMaskDarkness.Value) = (true, 0.8f);
        // Pointing towards -Z and slightly down, the light comes from in front of the camera,
        // about 7 degrees up.
        return (shaft, stage.AddLight(LightType.Directional, default, new Vector3(0, -0.13f, -1)));
    }
}
