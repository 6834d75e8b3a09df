/*
 * Measures temporal smoothing and temporal upscaling against pictures taken without them, or
 * against limits for flicker, trails and lost detail. A test first draws its reference, if it
 * needs one, and then calls Switch, which turns the effect on and starts the jitter at a known
 * frame. After that the order and number of Draw calls matter, because each frame feeds the
 * history that the next one reads. AddStripes, AssertStripes, Switch and Methods also serve the
 * overlay and upscaling tests.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.PostProcessing;

public sealed class TemporalTests(GraphicsThread graphics, ITestOutputHelper output)
{
    public static TheoryData<TemporalAAMethod, SGSR2Mode> Methods => new()
    {
        { TemporalAAMethod.TAA, default },
        { TemporalAAMethod.SGSR2, SGSR2Mode._2PassPS },
        { TemporalAAMethod.SGSR2, SGSR2Mode._2PassCS },
    };

    [Fact]
    public void A_still_scene_settles_nearer_to_one_with_16_samples_a_pixel() => graphics.Run(() =>
    {
        using var stage = new EffectStage(4 * 96, 4 * 54);
        stage.ShowScene();
        // Four times the width and height, then averaged in linear light, gives 16 samples for
        // each pixel of a 96 by 54 picture.
        Picture wanted = stage.Draw().Shrink(4);
        Screen.SetResolution(96, 54, FullScreenMode.Windowed, default);
        // The error of one sample a pixel, which smoothing has to beat.
        double plain = stage.Draw().Deviation(wanted);

        TemporalAAFeatureData settings = Switch(stage, TemporalAAMethod.TAA, default);
        foreach (TemporalAAQuality quality in Enum.GetValues<TemporalAAQuality>())
        {
            settings.quality = quality;
            // The first quality level starts with no history and gets 48 frames; the others go on
            // from a settled one and need only 16.
            Picture settled = stage.Draw(quality == default ? 48 : 16);
            // Unrest is what one more frame changes although nothing in the scene has moved.
            double error = settled.Deviation(wanted), unrest = stage.Draw().MeanDifference(settled);
            output.WriteLine($"{quality}: {error:F2} of 255 away, without {plain:F2}; from frame to frame {unrest:F2}");
            Assert.True(error < 0.6 * plain && unrest < 0.8, $"{quality}: {error} against {plain}, unrest {unrest}");
        }

        Picture soft = stage.Draw();
        // The quality stays at the last level of the loop, so only the sharpening differs between
        // the two pictures.
        settings.taaSharpen = 1;
        Assert.True(Roughness(stage.Draw()) > Roughness(soft) * 1.05);
    });

    /// <summary>With the settings of the highest quality level.</summary>
    [Fact]
    public void Bright_edges_at_rest_hardly_shimmer() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        TemporalAAFeatureData settings = Switch(stage, TemporalAAMethod.TAA, default);
        (settings.quality, settings.taaBlend, settings.taaSharpen) = (TemporalAAQuality.High, 0.15f, 0.3f);
        // Turned about three axes, so that the edges cross the pixel grid at a slant, where jitter
        // shows most.
        foreach ((float x, Color color) in new[] { (-4f, Color.White), (4f, new Color(1, 0.1f, 0)) })
            stage.Add(PrimitiveKind.Cube, new Vector3(x, 0, 20), new Vector3(6), color).Rotation = Rotation.FromEuler(new Vector3(10, 20, 30));
        // Lets the history settle, so that the loop sees only the lasting flicker.
        Picture last = stage.Draw(64);
        int worst = 0;
        for (int i = 0; i < 32; i++)
        {
            Picture next = stage.Draw();
            // Takes the worst pixel of any two successive frames; a mean would hide a few that
            // flash.
            worst = Math.Max(worst, next.LargestDifference(last));
            last = next;
        }
        output.WriteLine($"{worst} of 255");
        Assert.InRange(worst, 0, 50); // before black the eye sees every step
    });

    /// <summary>They must not pass for something that has moved, which is drawn anew.</summary>
    [Fact]
    public void Wires_at_rest_before_a_bright_sky_do_not_flash() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        TemporalAAFeatureData settings = Switch(stage, TemporalAAMethod.TAA, default);
        (settings.quality, settings.taaBlend, settings.taaSharpen) = (TemporalAAQuality.High, 0.15f, 0.3f);
        stage.Camera.FieldOfView = 90; // at a distance of 27 a unit is a pixel
        // Four times as bright as white, so a small change in how much of a pixel a wire covers
        // makes a large step.
        stage.Camera.BackgroundColor = new Color(4, 4, 4);
        // In pixels, as the wires' fronts are at a distance of 27; the first two are thinner than
        // a pixel.
        float[] widths = [0.3f, 0.6f, 1, 1.5f, 2.5f];
        for (int i = 0; i < 15; i++)
        {
            Transform wire = stage.Add(PrimitiveKind.Cube, new Vector3(-42 + 6 * i, 0, 27.5f), new Vector3(widths[i % 5], 80, 1), new Color(0.1f, 0.1f, 0.1f));
            // The division is between integers: wires 0 to 4 lean by 2 degrees, 5 to 9 by 19 and
            // 10 to 14 by 36, so each width is seen at each slant.
            wire.Rotation = Rotation.FromEuler(new Vector3(0, 0, i / 5 * 17 + 2));
        }
        Picture last = stage.Draw(40);
        int worst = 0;
        for (int i = 0; i < 24; i++)
        {
            Picture next = stage.Draw();
            worst = Math.Max(worst, next.LargestDifference(last));
            last = next;
        }
        output.WriteLine($"{worst} of 255");
        Assert.InRange(worst, 0, 155); // by the jitter it starts with
    });

    [Theory]
    [MemberData(nameof(Methods))]
    public void What_moves_leaves_no_trail_and_a_resize_no_ghost(TemporalAAMethod method, SGSR2Mode mode) => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        TemporalAAFeatureData settings = Switch(stage, method, mode);
        stage.Camera.Orthographic = true;
        stage.Camera.OrthographicSize = 27; // a unit is a pixel
        Transform box = stage.Add(PrimitiveKind.Cube, new Vector3(0, 0, 20), new Vector3(12), Color.White);
        // Eight steps of 3 take the box from 0 to 24, and eight back return it to 0, so a trail
        // would show on either side.
        foreach (float step in (float[])[3, -3])
        {
            Picture picture = stage.Draw();
            for (int i = 0; i < 8; i++)
            {
                box.Position += new Vector3(step, 0, 0);
                picture = stage.Draw();
            }
            for (int x = 0; x < picture.Width; x++)
            {
                // From the pixel's centre to the box's centre, with x = 48 as the middle of the
                // window. With the box at 24, pixel 72 is 0.5 away and pixel 62 is 9.5 away.
                float away = MathF.Abs(x + 0.5f - 48 - box.Position.X);
                // The box reaches 6 to each side. Pixels between 5 and 7 may be blended and are
                // let off; nearer ones must be white, farther ones black.
                Assert.True(away is > 5 and < 7 || (away < 6 ? picture[x, 27].G > 245 : picture[x, 27].G < 10), $"{picture[x, 27]} at {away}");
            }
        }

        // Both histories that come next are ones that the pool has lent before, with the box in them.
        Screen.SetResolution(64, 36, FullScreenMode.Windowed, default);
        stage.Draw();
        // From here the only right colour is the new background, so any remnant of the white box
        // or the black around it shows.
        box.GameObject.SetActive(false);
        stage.Camera.BackgroundColor = new Color(0, 0.5f, 0);
        Screen.SetResolution(96, 54, FullScreenMode.Windowed, default);
        Assert.All(stage.Draw().Pixels, static c => Picture.AssertNear(new Color32(0, 128, 0), c));
        // Swaps the two methods, which relies on their having the values 0 and 1. The new method
        // must not take over an unfit history either.
        settings.taaMethod = 1 - method;
        Assert.All(stage.Draw().Pixels, static c => Picture.AssertNear(new Color32(0, 128, 0), c));
    });

    /// <summary>Trails, particles and limbs: their pixels have the motion of what lies behind them.</summary>
    [Theory]
    [InlineData(TemporalAAMethod.TAA, 2)]
    [InlineData(TemporalAAMethod.TAA, 5)]
    [InlineData(TemporalAAMethod.TAA, 16)]
    [InlineData(TemporalAAMethod.SGSR2, 5)]
    public void An_edge_of_unknown_motion_stays_where_it_is(TemporalAAMethod method, float step) => graphics.Run(() =>
    {
        using var stage = new EffectStage(4 * 96, 4 * 54);
        stage.Camera.Orthographic = true;
        stage.Camera.OrthographicSize = 27; // a unit is a pixel
        // Its top edge is at y = 0, so the blade passes over two different backgrounds.
        stage.Add(PrimitiveKind.Cube, new Vector3(0, -27, 30), new Vector3(200, 54, 1), new Color(0.1f, 0.3f, 0.1f));
        Transform blade = stage.Add(PrimitiveKind.Cube, new Vector3(10, 0, 20), new Vector3(6, 80, 1), Color.White);
        blade.Rotation = Rotation.FromEuler(new Vector3(0, 0, 15));
        // Only the camera's motion is recorded for the blade, and the camera stands still, so its
        // pixels claim not to move.
        blade.GetComponent<MeshRenderer>()!.MotionVectorGenerationMode = MotionVectorGenerationMode.Camera;
        // Taken with the blade where each run below ends, since the two are compared pixel by
        // pixel.
        Picture wanted = stage.Draw().Shrink(4);

        Screen.SetResolution(96, 54, FullScreenMode.Windowed, default);
        TemporalAAFeatureData settings = Switch(stage, method, default);
        foreach (TemporalAAQuality quality in (TemporalAAQuality[])[TemporalAAQuality.Medium, TemporalAAQuality.High, TemporalAAQuality.VeryHigh])
        {
            settings.quality = quality;
            // Comes in from the left at an even pace: with a step of 5 the blade is at -50, -45
            // and so on to 5, and then at 10 for the frame that is judged.
            for (int left = 12; left > 0; left--)
            {
                blade.Position = new Vector3(10 - left * step, 0, 20);
                stage.Draw();
            }
            blade.Position = new Vector3(10, 0, 20);
            double error = stage.Draw().Deviation(wanted);
            output.WriteLine($"{step} pixels a frame, {quality}: {error:F2} of 255 away");
            Assert.InRange(error, 0, 23);
        }
    });

    /// <summary>Fine stripes fit any neighbourhood: only right motion keeps them from turning grey.</summary>
    [Theory]
    [InlineData(TemporalAAMethod.TAA, SGSR2Mode._2PassPS, "Drovan/Unlit")]
    [InlineData(TemporalAAMethod.SGSR2, SGSR2Mode._2PassPS, "Drovan/Unlit")]
    [InlineData(TemporalAAMethod.SGSR2, SGSR2Mode._2PassCS, "Drovan/Unlit")]
    [InlineData(TemporalAAMethod.TAA, SGSR2Mode._2PassPS, "Drovan/BakedSkin")]
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void A_pattern_stays_when_it_moves_or_the_camera_does(TemporalAAMethod method, SGSR2Mode mode, string shader) => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        Switch(stage, method, mode);
        Transform wall = AddStripes(stage, shader);
        stage.AddLight(LightType.Directional, default, Vector3.UnitZ);

        // Each run undoes the one before, so wall and camera end where they began.
        foreach ((Transform mover, float step) in ((Transform, float)[])[(wall, 1), (wall, -1), (stage.Camera.Transform, 1), (stage.Camera.Transform, -1)])
        {
            for (int i = 0; i < 6; i++)
            {
                mover.Position += new Vector3(step, 0, 0);
                stage.Draw();
            }
            // The seventh step is judged while the motion lasts, as a pause would let the history
            // recover.
            mover.Position += new Vector3(step, 0, 0);
            AssertStripes(stage.Draw(), $"{mover.Name} by {step}");
        }
    });

    /// <summary>A wall that fills the view with stripes two pixels wide.</summary>
    internal static Transform AddStripes(EffectStage stage, string shader)
    {
        stage.Camera.FieldOfView = 90; // at a distance of 27 a unit is a pixel
        // 128 texels over 256 units make each stripe two units wide, and the front at a distance
        // of 27 makes that two pixels.
        Transform wall = stage.Add(PrimitiveKind.Cube, new Vector3(0, 0, 27.5f), new Vector3(256, 100, 1), Color.White, shader);
        // Point filtering and a single mip level keep the texture itself from mixing black and
        // white.
        var stripes = new Texture2D(128, 1, TextureFormat.Rgba32, mipCount: 1) { FilterMode = FilterMode.Point };
        stripes.SetPixels([.. Enumerable.Range(0, 128).Select(static x => x % 2 == 0 ? Color.Black : Color.White)]);
        stripes.Apply(updateMipmaps: false);
        wall.GetComponent<MeshRenderer>()!.SharedMaterial!.MainTexture = stripes;
        return wall;
    }

    internal static void AssertStripes(Picture picture, string when)
    {
        // Four neighbouring pixels hold two dark and two bright ones wherever the stripes stand,
        // as long as they are shifted by whole pixels. Sorted, 10 20 200 240 gives 200 - 20 = 180
        // and passes, while an even grey gives about 0.
        int[] row = [.. Enumerable.Range(40, 4).Select(x => (int)picture[x, 27].G).Order()];
        Assert.True(row[2] - row[1] > 110, $"{when}: {string.Join(' ', row)}");
    }

    /// <summary>
    /// Leaves the render scale alone, so a caller that wants upscaling sets it separately. The
    /// settings returned are those in use, and changing them affects the next frame.
    /// </summary>
    internal static TemporalAAFeatureData Switch(EffectStage stage, TemporalAAMethod method, SGSR2Mode mode)
    {
        while (Time.FrameCount % 1024 != 0)
            Time.Advance(0); // the same jitter, whatever ran before
        stage.Renderer.AAMethod = AntiAliasingMethod.TAA;
        TemporalAAFeatureData settings = stage.Enable<TemporalAAFeature, TemporalAAFeatureData>();
        (settings.taaMethod, settings.mode) = (method, mode);
        return settings;
    }

    /// <summary>
    /// The mean square of the steps between neighbours in the array. The end of a row is paired
    /// with the start of the next, in both pictures alike.
    /// </summary>
    private static double Roughness(Picture picture) => picture.Pixels.Zip(picture.Pixels.Skip(1), Picture.Difference).Average(static d => d * d);
}
