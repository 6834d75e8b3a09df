/*
 * Renders small scenes and checks volumetric fog by the colour of single pixels, by the difference
 * between pictures and by the passes and textures named in the stage's report. Build gives a test
 * black fog without ambient light, so what shows in it comes from the lights or the emission that
 * the test adds. The tests then change the returned volume, switch on renderer features and draw.
 * Pictures from separate stages can be compared because Build starts from a frame count that is a
 * multiple of 64.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.PostProcessing;

public sealed class VolumetricFogTests(GraphicsThread graphics)
{
    /// <summary>
    /// The beam is 0.9 wide and hangs 3 units below the light, inside the cone, so its shadow cuts
    /// a dark strip into the middle of the lit fog. Both ways of clustering the lights must match
    /// the same reference picture.
    /// </summary>
    [Theory]
    [InlineData(AdditionalLightsUsage.LightClusterCPU)]
    [InlineData(AdditionalLightsUsage.LightClusterGPU)]
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void A_spot_light_shows_a_steady_cone_with_a_gap_below_a_beam(AdditionalLightsUsage clusters) => graphics.Run(() =>
    {
        using var stage = new EffectStage(160, 90);
        VolumetricFog volume = Build(stage);
        volume.gridPixelSize.Value = GridPixelSize.Ultra;
        stage.Enable<AdditionalLightsFeature, AdditionalLightsFeatureData>().m_AdditionalLightsUsage = clusters;
        stage.Renderer.EnableRenderFeature<MainLightShadowFeature>(); // it gives the distance for all shadows
        stage.Renderer.EnableRenderFeature<AdditionalLightsShadowFeature>();
        stage.Pipeline.Asset.supportsAdditionalLightShadows = true;
        stage.Pipeline.Asset.additionalLightsShadowmapResolution = ShadowMapResolution._256;
        Light spot = stage.AddLight(LightType.Spot, new Vector3(0, 5, 10), -Vector3.UnitY);
        (spot.SpotAngle, spot.InnerSpotAngle, spot.Range, spot.Intensity, spot.Shadows) = (60, 50, 20, 150, LightShadows.Hard);
        stage.Add(PrimitiveKind.Cube, new Vector3(0, 2, 10), new Vector3(0.9f, 0.2f, 5), Color.Black, "Drovan/Lit");

        // Twenty-four frames let the history settle first, because the steadiness check below
        // would otherwise measure fog that is still changing.
        Picture settled = stage.Draw(24);
        PictureComparison.AssertLike(BackBuffer.Texture, "fog-cone");
        (int gap, int left, int right, int outside) = (settled[80, 30].G, settled[62, 30].G, settled[98, 30].G, settled[20, 60].G);
        // Columns 62 and 98 lie 18 pixels to either side of the middle column 80. The gap is
        // measured against the left side, so a cone of 100 needs a gap below 50, and a picture
        // without any light fails the floor of 40.
        Assert.True(left > 40 && right > 40 && gap < left / 2 && outside < 3, $"{left} {gap} {right}, outside {outside}");
        Picture next = stage.Draw();
        Assert.True(next.LargestDifference(settled) <= 6 && next.MeanDifference(settled) < 0.3, $"{next.LargestDifference(settled)} {next.MeanDifference(settled)}");
    });

    /// <summary>
    /// A red cookie must leave red fog with almost no green, and the pixel near the left edge must
    /// stay dark. This shows that the cone keeps its colour and its bounds at a render scale of
    /// 0.75 with the upscaler on.
    /// </summary>
    [Fact]
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void A_cookie_colours_the_cone_also_with_deferred_lighting_and_an_upscaler() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        Build(stage).gridPixelSize.Value = GridPixelSize.Ultra;
        stage.Enable<AdditionalLightsFeature, AdditionalLightsFeatureData>().m_AdditionalLightsUsage = AdditionalLightsUsage.LightClusterCPU;
        stage.Renderer.EnableRenderFeature<DeferredFeature>();
        (stage.Renderer.RenderScale, stage.Renderer.supportsLightCookies) = (0.75f, true);
        stage.Renderer.additionalLightsCookieResolutionEnum = LightCookieResolution._256;
        TemporalTests.Switch(stage, TemporalAAMethod.SGSR2, default);
        // A black sun adds no light of its own, so the red in the picture has to come through the
        // spot's cookie.
        stage.AddLight(LightType.Directional, default, -Vector3.UnitY).Color = Color.Black;
        Light spot = stage.AddLight(LightType.Spot, new Vector3(0, 5, 10), -Vector3.UnitY);
        (spot.SpotAngle, spot.Range, spot.Intensity, spot.Cookie) = (60, 20, 150, Texture2D.Red);

        Picture picture = stage.Draw(2);

        Assert.True(picture.Middle is { R: > 60, G: < 3 } && picture[8, 27].R < 3, $"{picture.Middle} {picture[8, 27]}");
    });

    /// <summary>
    /// The wall's near face stands at depth 15 (15.5 less half its thickness), where the ray of the
    /// first camera ends. The second camera stands 5000 units away from wall and roof, so its fog
    /// runs on to the view distance of 20. The sun shines straight down and the roof covers x from
    /// -100 to 0, which shades the left half of the first view.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void The_sun_lights_the_fog_by_the_closed_form_but_not_under_a_roof(int cascades) => graphics.Run(() =>
    {
        using var stage = new EffectStage(128, 64);
        // Lit has no term for the angle between ray and sun, so the distribution is set to 0 to
        // match it.
        Build(stage).scatteringDistribution.Value = 0;
        stage.Renderer.EnableRenderFeature<MainLightShadowFeature>();
        (stage.Pipeline.Asset.maxShadowCascades, stage.Pipeline.Asset.maxShadowMapResolution) = (cascades, ShadowMapResolution._256);
        stage.AddLight(LightType.Directional, default, -Vector3.UnitY).Shadows = LightShadows.Hard;
        stage.Add(PrimitiveKind.Cube, new Vector3(-50, 15, 0), new Vector3(100, 1, 100), Color.Black);
        stage.Add(PrimitiveKind.Cube, new Vector3(0, 0, 15.5f), new Vector3(100, 20, 1), Color.Black);

        // A second camera without shadows shares the kernels.
        Camera other = stage.MakeCamera();
        (stage.Camera.Rect, other.Rect) = (new Rect(0, 0, 0.5f, 1), new Rect(0.5f, 0, 0.5f, 1));
        other.Transform.Position = new Vector3(5000, 0, 0);
        Picture picture = stage.Draw(2);

        Picture.AssertNear(Lit(15), picture[56, 32], 3);
        Assert.InRange(picture[8, 32].G, 0, 12); // the ray begins below the roof's edge
        // Column 8 of the right half lies as far from its middle as column 56 does in the left, so
        // Lit holds here too. It would go dark if this camera read the shadows of the first.
        Picture.AssertNear(Lit(20), picture[64 + 8, 32], 3);

        static Color32 Lit(float depth)
        {
            // The pixel lies 24 of 32 pixels from the middle in a view of 60 degrees, so a unit of
            // depth is sqrt(1 + 0.433 * 0.433) = 1.09 units of way. Depth 15 gives 14.7 * 1.09 =
            // 16.0 units, then 0.25 * (1 - exp(-0.80)) = 0.138, which is about 104 after the sRGB
            // curve. Depth 20 gives about 113.
            float way = (depth - 0.3f) * new Vector2(24 / 32f * MathF.Tan(MathF.PI / 6), 1).Length();
            return (Color32)(Color.White * (0.25f * (1 - MathF.Exp(-0.05f * way)))).ToSrgb();
        }
    });

    /// <summary>
    /// The three pictures end in the same view of the light and differ only in the way there and
    /// the place in the world. With a step of 0 the last check measures just how well a run
    /// repeats.
    /// </summary>
    [Theory]
    [InlineData(0, false, 0.1)]
    [InlineData(0.15f, false, 5.4)] // each reading blurs what moves; a history that stayed behind would give 6.5
    [InlineData(0.15f, true, 9)] // and here 13
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void The_history_keeps_a_cone_in_its_place_far_from_the_origin(float step, bool isOrthographic, double blur) => graphics.Run(() =>
    {
        const int Frames = 24;
        Quaternion turn = Rotation.FromEuler(new Vector3(8, 100, 0));
        // The stride is turned with the camera, so it leads equally to its right and forwards. At
        // 0.15 the 23 strides add up to 3.45 units in each of the two directions.
        var walk = Vector3.Transform(new Vector3(1, 0, 1) * step, turn);
        Picture atRest = Draw(Vector3.Zero, Vector3.Zero), atOrigin = Draw(Vector3.Zero, walk);
        Picture farAway = Draw(new Vector3(2000, 0, 1400), walk);

        // Black pictures would pass both comparisons below, so the cone has to be visible first.
        Assert.InRange(atRest.Pixels.Max(static c => c.G), 100, 255);
        Assert.InRange(farAway.LargestDifference(atOrigin), 0, 4);
        Assert.InRange(atOrigin.MeanDifference(atRest), 0, blur);

        Picture Draw(Vector3 end, Vector3 stride)
        {
            using var stage = new EffectStage();
            Build(stage).gridPixelSize.Value = GridPixelSize.Ultra;
            stage.Enable<AdditionalLightsFeature, AdditionalLightsFeatureData>().m_AdditionalLightsUsage = AdditionalLightsUsage.LightClusterCPU;
            Light spot = stage.AddLight(LightType.Spot, end + Vector3.Transform(new Vector3(2, 5, 10), turn), -Vector3.UnitY);
            (spot.SpotAngle, spot.InnerSpotAngle, spot.Range, spot.Intensity) = (60, 30, 12, 100);
            (stage.Camera.NearClipPlane, stage.Camera.Orthographic) = (0.01f, isOrthographic);
            // The count ends at 0, so the last frame is drawn exactly at the end pose, and Draw(0)
            // then takes the picture without asking for another frame.
            for (int left = Frames - 1; left >= 0; left--)
            {
                stage.Camera.Transform.SetPose(end - left * stride, turn);
                stage.Run(1);
            }
            return stage.Draw(0);
        }
    });

    [Fact]
    public void A_new_history_is_not_read_and_no_depth_means_no_volume() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        VolumetricFog volume = Build(stage);
        (volume.emissive.Value, volume.gridPixelSize.Value) = (new Color(1, 0, 0), GridPixelSize.Low);
        Assert.InRange(stage.Draw(2).Middle.R, 250, 255);
        Assert.Contains("_VBufferA (4x4", stage.Report);

        Screen.SetResolution(128, 54, FullScreenMode.Windowed, default);
        stage.Draw();
        Assert.Contains("_VBufferA (8x4", stage.Report); // it fitted its groups already
        Screen.SetResolution(96, 54, FullScreenMode.Windowed, default);
        // Red has filled the earlier histories, and the size has just changed again. The next
        // picture must be pure green, since any blend with an old history would leave red in it.
        volume.emissive.Value = new Color(0, 1, 0);
        Picture.AssertNear(new Color32(0, 255, 0), stage.Draw().Middle);

        // A start at the view distance leaves no depth to fill. The pass must then be missing from
        // the report, not merely add nothing to the picture.
        volume.startDistance.Value = volume.viewDistance.Value;
        Picture.AssertNear(new Color32(0, 0, 0), stage.Draw().Middle);
        Assert.DoesNotContain("Volumetric Fog Pass", stage.Report);
    });

    [Fact]
    public void Switching_fog_and_shafts_a_hundred_times_leaves_no_textures()
    {
        using var stage = new EffectStage();
        Build(stage);
        stage.Enable<LightShaftFeature, LightShaftFeatureData>().enableLightShaftBloom = true;
        (ExponentialHeightFog fog, LightShaft shaft) = (stage.Set<ExponentialHeightFog>(), stage.Set<LightShaft>());
        (shaft.enableLightShaftBloom.Value, shaft.lightShaftOverrideDirection.Value) = (true, Vector3.UnitZ);
        long afterFirst = 0;
        for (int i = 0; i <= 100; i++)
        {
            foreach (bool on in (bool[])[false, true])
            {
                fog.enableExponentialHeightFog.Value = shaft.enableLightShaftOcclusion.Value = on;
                stage.Run(i == 0 ? 20 : 1); // at first long enough for what earlier tests have left in the pools to go
                Assert.Equal(on, stage.Report.Contains("Volumetric Fog Pass", StringComparison.Ordinal));
            }
            // Rounds 5, 15 and so on up to 95 also release the camera's renderer, so it has to be
            // built again in the next round. Five rounds follow the last release before memory is
            // compared.
            if (i % 10 == 5)
                stage.Camera.GetDrovanAdditionalCameraData().ReleaseFrameGraphRenderer();
            // The yardstick is taken after round 1, when both states have been run twice, and the
            // end of the loop may not hold more. The lower bound of 1 shows that the counter
            // counts at all.
            afterFirst = i == 1 ? Texture.TotalMemory : afterFirst;
        }
        Assert.InRange(Texture.TotalMemory, 1, afterFirst);
    }

    /// <summary>Even black fog up to a depth of 20, of which a twentieth is lost in each unit.</summary>
    private static VolumetricFog Build(EffectStage stage)
    {
        while (Time.FrameCount % 64 != 0)
            Time.Advance(0); // the same jitter, whatever ran before
        // The tiny falloff keeps the density almost the same over the few units of height in view,
        // which the closed form in Lit relies on.
        ExponentialHeightFog fog = stage.Fog();
        (fog.fogColor.Value, fog.fogData.fogDensity.Value, fog.fogData.fogHeightFalloff.Value) = (Color.Black, 0.05f, 0.001f);
        stage.Renderer.EnableRenderFeature<VolumetricFogFeature>();
        var volume = stage.Set<VolumetricFog>();
        (volume.enableVolumetricFog.Value, volume.viewDistance.Value, volume.extinctionScale.Value) = (true, 20, 10);
        volume.ambientLightIntensity.Value = 0;
        return volume;
    }
}
