/*
 * Checks that an overlay camera, stacked on a base camera, works with what the base camera has
 * rendered: its temporal history, its samples or reduced size, its target texture and its volumes.
 * The tests put objects or settings on the overlay, change the base camera and compare pixels.
 * Stripes and the switch to temporal smoothing come from TemporalTests, whose Switch also resets
 * the jitter and so belongs before the frames to be judged.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.PostProcessing;

public sealed class OverlayTests(GraphicsThread graphics)
{
    private const int OverlayLayer = 6;
    /// <summary>
    /// This and the next are positions in the pipeline asset's list of renderers, so they must
    /// follow its order.
    /// </summary>
    private const int InterfaceRenderer = 1;
    private const int DeferredRenderer = 2;

    [Theory]
    [MemberData(nameof(TemporalTests.Methods), MemberType = typeof(TemporalTests))]
    public void An_overlay_neither_smears_the_moving_picture_below_nor_trembles(TemporalAAMethod method, SGSR2Mode mode) => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        TemporalTests.Switch(stage, method, mode);
        TemporalTests.AddStripes(stage, "Drovan/Unlit");
        stage.MakeOverlay(OverlayLayer);
        stage.Add(PrimitiveKind.Sphere, new Vector3(3, 0, 5), Vector3.One, new Color(1, 0, 0)).GameObject.Layer = OverlayLayer;
        bool[] ball = Red(stage.Draw());
        // Without a visible ball the masks below would be equal for the wrong reason.
        Assert.Contains(true, ball);

        for (int i = 0; i < 12; i++)
        {
            // The wall moves one pixel a frame for the base camera, while the ball must keep
            // exactly its pixels, since the overlay camera stays put.
            stage.Camera.Transform.Position += Vector3.UnitX;
            Assert.Equal(ball, Red(stage.Draw()));
        }
        TemporalTests.AssertStripes(stage.Draw(0), "below the overlay");

        // Black, white and grey stripes have equal channels, so none of them can pass for red.
        static bool[] Red(Picture picture) => [.. picture.Pixels.Select(static c => c is { R: > 250, G: < 5 })];
    });

    [Theory]
    [InlineData("samples")]
    [InlineData("half the size")]
    [InlineData("temporal upscaler")]
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void An_overlay_lights_its_objects_in_targets_of_the_base_cameras_kind(string kind) => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.Pipeline.Asset.useRenderPass = true; // where the device has them
        stage.Pipeline.Asset.maxShadowMapResolution = ShadowMapResolution._256;
        stage.MakeOverlay(OverlayLayer).GetDrovanAdditionalCameraData().rendererIndex = DeferredRenderer;
        stage.Add(PrimitiveKind.Cube, new Vector3(0, 0, 8), new Vector3(40, 40, 1), Color.White, "Drovan/Lit").GameObject.Layer = OverlayLayer;
        stage.AddLight(LightType.Directional, default, Vector3.UnitZ).Intensity = 0.1f;
        // The wall's front is at z = 7.5, so the lamp hangs 2.5 before it and lights only a patch
        // within its range of 6.
        Light lamp = stage.AddLight(LightType.Point, new Vector3(3, 1, 5), Vector3.UnitZ);
        (lamp.Range, lamp.Intensity) = (6, 5);
        // The reference, at full size and before the cases below change how the base camera
        // renders.
        Picture plain = stage.Draw();

        if (kind == "samples")
            (stage.Renderer.AAMethod, stage.Renderer.m_MSAA) = (AntiAliasingMethod.MSAA, MsaaQuality._4x);
        else
            stage.Renderer.RenderScale = 0.5f;
        if (kind == "temporal upscaler")
            TemporalTests.Switch(stage, TemporalAAMethod.SGSR2, default);

        // Makes sure that the reference shows the lamp's patch; two evenly lit walls would prove
        // little.
        Assert.True(plain[66, 33].G > plain[10, 10].G + 60);
        Assert.InRange(stage.Draw(2).MeanDifference(plain), 0, 1.5);
    });

    [Fact]
    public void A_texture_with_samples_takes_a_temporally_smoothed_picture_and_keeps_it_under_the_interface() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        TemporalTests.Switch(stage, TemporalAAMethod.TAA, default);
        var texture = new RenderTexture(new RenderTextureDescriptor(32, 32, GraphicsFormat.Rgba8Srgb) { MsaaSamples = 4, DepthBufferBits = 24 });
        stage.Camera.GetDrovanAdditionalCameraData().m_CameraRenderTarget = texture;
        stage.MakeOverlay(OverlayLayer).GetDrovanAdditionalCameraData().rendererIndex = InterfaceRenderer;
        Transform wall = stage.Add(PrimitiveKind.Cube, new Vector3(0, 0, 5), new Vector3(40, 40, 1), new Color(0, 1, 0));
        stage.Run(1);
        // The wall still fills the view after the step, so the second frame has motion and a
        // history but only one right colour.
        wall.Position += Vector3.UnitX;
        stage.Run(1);

        Assert.All(Pictures.Read(texture), static c => Picture.AssertNear(new Color32(0, 255, 0), c));
        EngineObject.DestroyImmediate(texture);
    });

    [Fact]
    public void An_overlay_in_two_stacks_is_graded_in_each_by_the_volumes_there() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        (Camera left, Camera right, Camera overlay) = (stage.Camera, stage.MakeCamera(), stage.MakeOverlay(OverlayLayer));
        // The same overlay camera now belongs to the right camera's stack too, so one frame draws
        // it twice.
        right.GetDrovanAdditionalCameraData().cameraStack.Add(overlay);
        // Far enough away to be outside the box that is put around the left camera later.
        right.Transform.Position = new Vector3(100, 0, 0);
        (left.Rect, right.Rect) = (new Rect(0, 0, 0.5f, 1), new Rect(0.5f, 0, 0.5f, 1));
        left.BackgroundColor = right.BackgroundColor = Color.White;
        // Only the overlay grades, and over a white background the filter's colour is itself the
        // result.
        left.GetDrovanAdditionalCameraData().enablePostProcess = right.GetDrovanAdditionalCameraData().enablePostProcess = false;
        overlay.GetDrovanAdditionalCameraData().enablePostProcess = true;
        (Color red, Color green, Color blue) = (new Color(1, 0, 0), new Color(0, 1, 0), new Color(0, 0, 1));

        stage.Set<ColorAdjustments>().colorFilter.Value = red;
        AssertHalves(red, red);
        // A second colour shows that the grading follows a change and is not kept from the frame
        // before.
        stage.Set<ColorAdjustments>().colorFilter.Value = green;
        AssertHalves(green, green);

        // Disabled until it has a collider, because it looks for its shape on being enabled. Its
        // priority of 1 is meant to win over the global green.
        Volume aroundLeft = stage.MakeVolume();
        (aroundLeft.Enabled, aroundLeft.IsGlobal, aroundLeft.Priority) = (false, false, 1);
        aroundLeft.GameObject.AddComponent<BoxCollider>();
        aroundLeft.Enabled = true; // now it finds its shape
        EffectStage.Set<ColorAdjustments>(aroundLeft).colorFilter.Value = blue;
        AssertHalves(blue, green);

        void AssertHalves(Color first, Color second)
        {
            Picture picture = stage.Draw();
            // The halves meet at x = 48, so 10 lies in the left camera's and 80 in the right
            // camera's.
            Picture.AssertNear((Color32)first, picture[10, 20]);
            Picture.AssertNear((Color32)second, picture[80, 20]);
        }
    });
}
