/*
 * Compares drawn height fog with sums worked out on the processor, and checks how it behaves with
 * lights, cameras, antialiasing and blended settings. The drawing tests take a stage, call its Fog
 * method for white fog without ambient light, and read pixels after Draw. Black objects are used
 * because whatever light shows on them then comes from the fog. The last test draws nothing and
 * reads the blended values from a volume stack.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Assets;
using Tests.Rendering;
using Xunit;

namespace Tests.PostProcessing;

public sealed class HeightFogTests(GraphicsThread graphics)
{
    /// <summary>A black wall stands across the view; each ray to it is walked in small steps.</summary>
    [Theory]
    [InlineData(0, 100, 0.2f, 0, false, false)]
    [InlineData(40, 200, 0.2f, 30, false, false)]
    [InlineData(5, 60, 2, 0, true, false)] // steep, with a second layer
    [InlineData(300, 600, 2, 0, false, false)] // from where there is next to none
    [InlineData(10, 100, 0.5f, 20, false, true)]
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void Fog_is_the_sum_of_its_density_along_each_ray(float height, float depth, float falloff, float start, bool hasSecond, bool isOrthographic) =>
        graphics.Run(() =>
        {
            using var stage = new EffectStage(64, 64);
            ExponentialHeightFog fog = stage.Fog();
            (fog.fogData.fogHeightFalloff.Value, fog.fogData.fogHeightOffset.Value, fog.startDistance.Value) = (falloff, 3, start);
            (fog.enableSecondFog.Value, fog.secondFogData.fogDensity.Value, fog.secondFogData.fogHeightOffset.Value) = (hasSecond, 0.01f, 50);
            var eye = new Vector3(7, height, 0);
            (stage.Camera.Transform.Position, stage.Camera.Orthographic, stage.Camera.OrthographicSize) = (eye, isOrthographic, 50);
            // Half the cube's thickness is added to the depth, so its front face stands exactly at
            // that depth, where the rays below end.
            stage.Add(PrimitiveKind.Cube, eye + new Vector3(0, 0, depth + 0.5f), new Vector3(2000, 2000, 1), Color.Black);
            Picture picture = stage.Draw();

            foreach ((int x, int y) in ((int, int)[])[(32, 32), (0, 63), (63, 0), (20, 4), (32, 16), (40, 50)])
            {
                // Takes the pixel's centre to -1 to 1 across the view, with row 0 at the bottom.
                // Half the field of view is 30 degrees, hence the tangent below; an orthographic
                // camera moves the start of the ray instead of turning it.
                var aside = new Vector3((x + 0.5f) / 32 - 1, (y + 0.5f) / 32 - 1, 0);
                Vector3 from = isOrthographic ? eye + aside * 50 : eye;
                Vector3 ray = (Vector3.UnitZ + (isOrthographic ? default : aside * MathF.Tan(MathF.PI / 6))) * depth;
                // The fog begins at the start distance, so only the rest of the ray is cut into
                // steps, each sampled at its middle.
                double step = (ray.Length() - start) / 5000, thickness = 0;
                for (int i = 0; i < 5000; i++)
                {
                    double at = from.Y + ray.Y / ray.Length() * (start + (i + 0.5) * step);
                    // Both settings act at a tenth: the second layer's density of 0.01 appears as
                    // 0.001. A falloff of 0.2 thus halves the density every 50 units, one of 2
                    // every 5. From height 300 that is 2 to the power of -59 of the base density
                    // at the eye, yet hundreds of times the base at the foot of the lowest rays.
                    thickness += step * (0.002 * Math.Pow(2, -falloff / 10 * (at - 3)) + (hasSecond ? 0.001 * Math.Pow(2, -0.02 * (at - 50)) : 0));
                }
                // White fog over black leaves just its opacity, 1 - exp(-thickness), which is
                // linear and needs turning into sRGB.
                Picture.AssertNear((Color32)(Color.White * (float)(1 - Math.Exp(-thickness))).ToSrgb(), picture[x, y]);
            }
        });

    [Fact]
    public void A_far_plane_that_is_rounded_to_infinity_leaves_the_fog_as_it_is() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.Fog();
        stage.Camera.FarClipPlane = 1e6f;
        Picture usual = stage.Draw();
        // 0.01 over a million is 1e-8, too little for a float to add to 1, so far / (far - near)
        // becomes exactly 1, as if the far plane were infinitely far.
        stage.Camera.NearClipPlane = 0.01f;

        Picture.AssertNear(new Color32(255, 255, 255), usual[48, 10]);
        Assert.InRange(stage.Draw().LargestDifference(usual), 0, 2);
    });

    [Fact]
    public void Opacity_cut_off_ambient_light_and_the_suns_glow_act() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        ExponentialHeightFog fog = stage.Fog();
        fog.fogData.fogDensity.Value = 0.05f;
        fog.fogMaxOpacity.Value = 0.5f;
        // Towards the empty horizon the fog is as thick as it can be, so the limit decides: half
        // of white in linear light is 188.
        Picture.AssertNear(new Color32(188, 188, 188), stage.Draw().Middle);
        // The background lies beyond 500 and loses its fog altogether. The 0 set further down
        // turns the cut-off off again, or the sun's glow could not show there.
        fog.cutoffDistance.Value = 500;
        Picture.AssertNear(new Color32(0, 0, 0), stage.Draw().Middle);

        (fog.fogMaxOpacity.Value, fog.cutoffDistance.Value, fog.fogColor.Value) = (1, 0, Color.Black);
        (fog.directionalScatteringColor.Value, fog.directionalScatteringStartDistance.Value) = (new Color(1, 0, 0), 0);
        Picture.AssertNear(new Color32(0, 0, 0), stage.Draw().Middle); // no main light
        // The light shines towards the camera, so its sun stands straight ahead: red is full in
        // the middle and weaker at the left edge.
        stage.AddLight(LightType.Directional, default, -Vector3.UnitZ);
        Picture picture = stage.Draw();
        Assert.True(picture.Middle is { R: > 245, G: 0 } && picture[0, 27].R < 150, $"{picture.Middle} {picture[0, 27]}");

        (AmbientMode mode, Color color) = (SceneLighting.AmbientMode, SceneLighting.AmbientSkyColor);
        (SceneLighting.AmbientMode, SceneLighting.AmbientSkyColor, fog.ambientLightIntensity.Value) = (AmbientMode.Flat, new Color(0, 1, 0), 0.5f);
        // Ambient light is shared by the whole process, so it is put back before the assertion; a
        // failure there would otherwise leave the green sky to later tests. Half of full green is
        // again about 188.
        picture = stage.Draw();
        (SceneLighting.AmbientMode, SceneLighting.AmbientSkyColor) = (mode, color);
        Assert.InRange(picture.Middle.G, 183, 189);
    });

    [Theory]
    [InlineData("forward", true)]
    [InlineData("prepass", true)]
    [InlineData("deferred", true)]
    [InlineData("deferred", false)]
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void What_is_near_stays_clear_and_gets_no_dark_rim(string way, bool hasSamples) => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        // With next to no falloff the density is about 0.004 per unit everywhere. The sphere's
        // front, 1.5 away, gets 0.6 percent of white, roughly byte 18 and well below the limit of
        // 40.
        ExponentialHeightFogData layer = stage.Fog().fogData;
        (layer.fogDensity.Value, layer.fogHeightFalloff.Value) = (0.04f, 0.001f);
        if (way != "forward")
            stage.Renderer.EnableRenderFeature(way == "prepass" ? nameof(DepthPrepassFeature) : nameof(DeferredFeature));
        if (hasSamples)
            (stage.Renderer.AAMethod, stage.Renderer.msaaSampleCount) = (AntiAliasingMethod.MSAA, MsaaQuality._4x);
        stage.Add(PrimitiveKind.Sphere, new Vector3(0, 0, 2), Vector3.One, new Color(0, 1, 0));
        stage.Add(PrimitiveKind.Cube, new Vector3(1.7f, 0, 2), new Vector3(0.5f, 1, 0.1f), Color.Black, "Drovan/BakedSkin"); // not in the G-buffer

        Picture picture = stage.Draw();

        Assert.True(picture.Middle.R < 40 && picture[88, 27].R < 40, $"{picture.Middle} {picture[88, 27]}");
        // The sphere and the fogged background both have full green, so a pixel on the outline
        // that mixes them must have it too. A lower value means fog was worked out from the wrong
        // depth. The columns stop at 70 because the black cube begins at about 83.
        Assert.InRange(Enumerable.Range(0, 54).Min(y => Enumerable.Range(0, 70).Min(x => picture[x, y].G)), 235, 255);
    });

    [Theory]
    [InlineData(null, true)] // an overlay
    [InlineData(CameraClearMode.Depth, true)]
    [InlineData(CameraClearMode.Nothing, false)] // it has the depths of the picture below too
    public void A_camera_that_draws_over_a_picture_does_not_fog_it_again(CameraClearMode? mode, bool fogsItsOwn) => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.Fog();
        stage.Add(PrimitiveKind.Cube, new Vector3(0, 0, 30), new Vector3(10), Color.Black);
        stage.Add(PrimitiveKind.Cube, new Vector3(80, 0, 100), new Vector3(20, 20, 1), Color.Black).GameObject.Layer = 6;
        Picture alone = stage.Draw();
        if (mode is { } keeping)
        {
            Camera second = stage.MakeCamera();
            (second.Depth, second.ClearMode, second.CullingMask) = (1, keeping, 1 << 6);
            stage.Camera.CullingMask = ~second.CullingMask;
        }
        else
        {
            stage.MakeOverlay(layer: 6);
        }
        // The same two cubes as before, now split: the first camera no longer sees layer 6 and the
        // second sees nothing else.
        Picture stacked = stage.Draw();

        // No tolerance here: the near cube is only partly fogged, so a second helping would
        // brighten it.
        Picture.AssertNear(alone.Middle, stacked.Middle, 0);
        Picture.AssertNear(alone[4, 4], stacked[4, 4], 0);
        Picture.AssertNear(fogsItsOwn ? alone[85, 27] : new Color32(0, 0, 0), stacked[85, 27]);
    });

    [Fact]
    public void The_first_camera_on_its_target_fogs_the_background_whatever_it_clears() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.Fog();
        // Draws earlier, but into its own texture. The stage's camera is therefore still the first
        // on the screen, and counting cameras without regard to their targets would cost it the
        // background's fog.
        Camera elsewhere = stage.MakeCamera();
        (elsewhere.Depth, elsewhere.TargetTexture) = (-1, Pictures.Target(96, 54));
        Picture usual = stage.Draw();
        stage.Camera.ClearMode = CameraClearMode.Depth;
        Picture.AssertNear(usual[48, 10], stage.Draw(3)[48, 10]);
        EngineObject.DestroyImmediate(elsewhere.TargetTexture);
    });

    [Fact]
    public void Content_names_single_values_of_a_layer_and_these_blend()
    {
        using var content = new ContentFolder(
            ("fog.asset", """{ "class": "VolumeProfile", "components": [ { "class": "ExponentialHeightFog", "fogData": { "fogDensity": 1 } } ] }"""));
        using VolumeStack stack = VolumeManager.CreateStack();
        Volume volume = new GameObject("fog").AddComponent<Volume>()!;
        (volume.SharedProfile, volume.Weight) = (content.Load<VolumeProfile>("fog"), 0.5f);

        // Mask 1 is layer 0, where a new object starts. The stack keeps the blended values, so the
        // volume can be destroyed before they are read and reaches no other test.
        VolumeManager.Update(stack, volume.Transform, layerMask: 1);
        EngineObject.DestroyImmediate(volume.GameObject);

        ExponentialHeightFogData layer = stack.GetComponent<ExponentialHeightFog>().fogData;
        // Half the way from 0.02 to 0.05 is 0.035. The falloff is not named in the content, so it
        // must keep its default instead of being overridden along with its neighbour.
        Assert.Equal(0.035f, layer.fogDensity.Value, 5); // from 0.02 to the limit of 0.05
        Assert.Equal(0.2f, layer.fogHeightFalloff.Value);
    }
}
