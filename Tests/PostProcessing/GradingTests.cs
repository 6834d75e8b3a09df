/*
 * Checks colour grading by drawing plain backgrounds or a lit scene and reading the colours that
 * come out. The tests change settings in the stage's volume profile, or in local volumes of their
 * own, and each Draw then takes the blended values through the grading table to the screen. One
 * test counts draw calls to tell whether that table was made anew. Expected bytes are sRGB, while
 * several effects work on linear light, so doubling the light does not double the byte.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.PostProcessing;

public sealed class GradingTests(GraphicsThread graphics)
{
    private static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    [Theory]
    [InlineData(ColorGradingModeEnum.HighDynamicRange)]
    [InlineData(ColorGradingModeEnum.LowDynamicRange)]
    public void Straight_curves_change_nothing_and_no_saturation_gives_grey(ColorGradingModeEnum mode) => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.Pipeline.Asset.ColorGradingMode = mode;
        stage.ShowScene();
        // The report is attached only after a frame, so a single one would leave it empty and the
        // next assertion would pass without proving anything.
        Picture plain = stage.Draw(2);
        Assert.DoesNotContain("Uber Pass", stage.Report);

        stage.Set<ColorCurves>().isActive.Value = true;
        // Straight curves still send the colours through the table, whose rounding may cost up to
        // two steps.
        Assert.InRange(stage.Draw().LargestDifference(plain), 0, 2);
        Assert.Contains("Uber Pass: runs", stage.Report);

        stage.Set<ColorAdjustments>().saturation.Value = -100;
        Picture grey = stage.Draw();
        Assert.All(grey.Pixels, static c => Picture.AssertNear(new Color32(c.G, c.G, c.G), c, 1));
        // Guards the check above: a picture of one even grey would pass it too, so the scene's
        // light and dark must survive.
        Assert.InRange(grey.Pixels.Max(static c => c.G) - grey.Pixels.Min(static c => c.G), 50, 255);
    });

    [Fact]
    public void Each_setting_moves_colours_its_own_way() => graphics.Run(() =>
    {
        using var stage = new EffectStage(16, 16);
        // Each action runs later, once per grading mode, on a fresh profile. For example, "a stop"
        // doubles 0.5, which is 0.214 in linear light, to 0.428 or byte 175. "red curve" turns
        // 0.25 into about 0.75, byte 191, and leaves green at 64. The tone mappers get a
        // background of 2, which would be cut to 255 without them, so a value below 254 shows that
        // they bend the highlights.
        Color red = new(0.75f, 0, 0), dark = new(0.25f, 0.25f, 0.25f), blinding = new(2, 2, 2);
        (string Name, Color Given, Action Set, Func<Color32, bool> Holds)[] cases =
        [
            ("a stop", Grey, () => stage.Set<ColorAdjustments>().postExposure.Value = 1, static c => c.G is >= 172 and <= 177),
            ("contrast", dark, () => stage.Set<ColorAdjustments>().contrast.Value = 50, static c => c.G is > 35 and < 52),
            ("hue", red, () => stage.Set<ColorAdjustments>().hueShift.Value = 120, static c => c is { R: < 6, G: > 185, B: < 6 }),
            ("filter", Grey, () => stage.Set<ColorAdjustments>().colorFilter.Value = new Color(0, 1, 1), static c => c is { R: 0, G: > 124 }),
            ("mixer", red, () => stage.Set<ChannelMixer>().blueOutRedIn.Value = 100, static c => c is { R: > 185, G: < 6, B: > 185 }),
            ("warmth", Grey, () => stage.Set<WhiteBalance>().temperature.Value = 50, static c => c.R > c.B + 20),
            ("tint", Grey, () => stage.Set<WhiteBalance>().tint.Value = 50, static c => c.G < c.R - 10 && c.G < c.B - 10),
            ("lift", Color.Black, () => stage.Set<LiftGammaGain>().lift.Value = new Vector4(1, 1, 1, 0.1f), static c => c.G is > 86 and < 92),
            ("gamma", Grey, () => stage.Set<LiftGammaGain>().gamma.Value = Vector4.One, static c => c.G is > 177 and < 184),
            ("shadows", dark, () => stage.Set<ShadowsMidtonesHighlights>().shadows.Value = new Vector4(0, 1, 1, 0), static c => c.R < c.G / 2),
            ("highlights", dark, () => stage.Set<ShadowsMidtonesHighlights>().highlights.Value = Vector4.Zero, static c => c.G > 60),
            ("split", dark, () => stage.Set<SplitToning>().shadows.Value = new Color(0, 0, 1), static c => c.B > c.R + 40),
            ("hue curve", red, () => Curves().hueVsSat.Value = new AnimationCurve(new Keyframe(0.9f, 0)), static c => c.R == c.G),
            ("red curve", dark, () => Curves().red.Value = AnimationCurve.Linear(0, 1, 1, 0), static c => c is { R: > 180, G: < 68 }),
            ("neutral", blinding, () => stage.Set<Tonemapping>().mode.Value = TonemappingMode.Neutral, static c => c.G is > 235 and < 254),
            ("film", blinding, () => stage.Set<Tonemapping>().mode.Value = TonemappingMode.ACES, static c => c.G is > 235 and < 254),
            ("fast film", blinding, () => stage.Set<Tonemapping>().mode.Value = TonemappingMode.OptimizedACES, static c => c.G is > 235 and < 254),
            ("own table", red, () => stage.Set<ColorLookup>().texture.Value = RedToBlue(), static c => c is { R: < 6, B: > 185 }),
        ];
        // Both modes must meet the same bounds, although they build the table differently.
        foreach (ColorGradingModeEnum mode in Enum.GetValues<ColorGradingModeEnum>())
        {
            stage.Pipeline.Asset.ColorGradingMode = mode;
            foreach ((string name, Color given, Action set, Func<Color32, bool> holds) in cases)
            {
                // The new profile must come before set(), because Set adds to whichever profile
                // the volume has at that moment. Keeping the old one would pile each case on top
                // of those before it.
                stage.Volume.SharedProfile = new VolumeProfile();
                stage.Camera.BackgroundColor = given;
                set();
                Color32 shown = stage.Draw().Middle;
                Assert.True(holds(shown), $"{name} in {mode} gives {shown}");
            }
        }

        // Curves count only while isActive is true. The second Set finds the component that the
        // first one added, so the caller changes the same object.
        ColorCurves Curves()
        {
            stage.Set<ColorCurves>().isActive.Value = true;
            return stage.Set<ColorCurves>();
        }
    });

    [Fact]
    public void The_table_is_drawn_when_it_is_out_of_date_and_only_then() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.Camera.BackgroundColor = Grey;
        var curves = stage.Set<ColorCurves>();
        curves.isActive.Value = true;
        DrovanAdditionalCameraData camera = stage.Camera.GetDrovanAdditionalCameraData();
        (Action Change, bool IsDrawn, byte Shown)[] steps =
        [
            (() => { }, true, 128),
            (() => { }, false, 128),
            (camera.ReleaseFrameGraphRenderer, true, 128),
            (() => stage.Pipeline.Asset.ColorGradingLutSize = ColorGradingLutSizeEnum._32, true, 128),
            (() => stage.Pipeline.Asset.ColorGradingMode = ColorGradingModeEnum.LowDynamicRange, true, 128),
            (() => curves.master.Value!.Keys = [new Keyframe(0, 0)], true, 0),
            (ChangeUnseen, true, 255),
            (() => { }, false, 255),
        ];
        // The steps build on each other and cannot be reordered: each starts from the table the
        // one before it left. Giving new keys to the same curve object must be noticed as well as
        // a new curve.
        foreach ((Action change, bool isDrawn, byte shown) in steps)
        {
            change();
            // Reset after the change, since ChangeUnseen draws a frame of its own. Two draws are
            // then the table and the final picture, one is the picture alone.
            GraphicsDevice.Current.Statistics = default;
            Picture.AssertNear(new Color32(shown, shown, shown), stage.Draw().Middle);
            Assert.Equal(isDrawn ? 2 : 1, GraphicsDevice.Current.Statistics.Draws);
        }

        // Lets a frame pass with the new curve while effects are off. The table must still count
        // as out of date when they return, so comparing with just the previous frame's settings
        // would not do.
        void ChangeUnseen()
        {
            camera.enablePostProcess = false;
            curves.master.Value = new AnimationCurve(new Keyframe(0, 1));
            stage.Draw();
            camera.enablePostProcess = true;
        }
    });

    [Fact]
    public void Each_camera_is_graded_by_where_it_stands_and_blends_on_its_way() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        Camera walker = stage.MakeCamera();
        stage.Camera.Rect = new Rect(0, 0, 0.5f, 1);
        walker.Rect = new Rect(0.5f, 0, 0.5f, 1);
        stage.Camera.BackgroundColor = walker.BackgroundColor = Color.White;
        AddLocal(0, new Color(1, 0, 0));
        AddLocal(10, new Color(0, 0, 1));

        List<Color32> seen = [];
        // The volumes stand at 0 and 10 and fade over 7, so at 4 and 6 the walker is within reach
        // of both. It stops at 10 twice and only the second picture is held to pure blue.
        foreach (float x in (float[])[0, 4, 6, 10, 10])
        {
            walker.Transform.Position = new Vector3(x, 0, 0);
            Picture picture = stage.Draw();
            // Columns 47 and 48 touch at the border of the two halves. The standing camera must
            // stay red while its neighbour changes, so neither may use the other's blend or table.
            Picture.AssertNear(new Color32(255, 0, 0), picture[47, 27]);
            seen.Add(picture[48, 27]);
        }
        Picture.AssertNear(new Color32(255, 0, 0), seen[0]);
        Assert.True(seen[1].R > seen[2].R && seen[2].R > 30 && seen[1].B > 30 && seen[2].B > seen[1].B, string.Join(' ', seen));
        Picture.AssertNear(new Color32(0, 0, 255), seen[4]);

        // The volume is off while it gets its box, and tuple targets are assigned from left to
        // right, so it is enabled last, once it is local and has its fade distance.
        void AddLocal(float x, Color filter)
        {
            Volume volume = stage.MakeVolume();
            volume.Enabled = false;
            volume.Transform.Position = new Vector3(x, 0, 0);
            volume.GameObject.AddComponent<BoxCollider>();
            (volume.IsGlobal, volume.BlendDistance, volume.Enabled) = (false, 7, true);
            EffectStage.Set<ColorAdjustments>(volume).colorFilter.Value = filter;
        }
    });

    private static Texture2D RedToBlue()
    {
        var table = new Texture2D(256, 16, TextureFormat.Rgba32, mipCount: 1, linear: true);
        // The column within a square, i % 16, stands for red and is written to blue; the row, i /
        // 256, stays green; the incoming blue is dropped. Pixel 271 is row 1, column 15 and
        // becomes (0, 1/15, 1).
        table.SetPixels([.. Enumerable.Range(0, 256 * 16).Select(static i => new Color(0, i / 256 / 15f, i % 16 / 15f))]);
        table.Apply(updateMipmaps: false);
        return table;
    }
}
