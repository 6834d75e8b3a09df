/*
 * Checks how the interface is blended over the scene, in linear light or in encoded values, and
 * that the scene's colours are encoded exactly once. MakeCanvas sets up a half-size scene with an
 * overlay camera and a canvas, and AddImage places flat rectangles on it, measured in pixels from
 * the canvas's middle. The tests then read single pixels whose values follow from the blending
 * arithmetic.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Engine.UI;
using Tests.Rendering;
using Xunit;

namespace Tests.PostProcessing;

public sealed class UICompositionTests(GraphicsThread graphics)
{
    /// <summary>
    /// Twelve cases; null leaves the half-size scene to be stretched without the upsampling
    /// feature.
    /// </summary>
    public static TheoryData<bool, bool, UpsampleMethod?> Ways => new(
        from isGamma in (bool[])[false, true]
        from hasUberPass in (bool[])[false, true]
        from upsampler in (UpsampleMethod?[])[null, UpsampleMethod.SGSR, UpsampleMethod.FSR]
        select (isGamma, hasUberPass, upsampler));

    [Theory]
    [MemberData(nameof(Ways))]
    public void The_interface_is_blended_as_asked_over_a_scene_that_is_encoded_once(bool isGamma, bool hasUberPass, UpsampleMethod? upsampler) =>
        graphics.Run(() =>
        {
            using var stage = new EffectStage(128, 32);
            // Has to come before MakeCanvas, which copies this rectangle to the overlay camera.
            stage.Camera.Rect = new Rect(0.5f, 0, 0.5f, 1);
            Canvas canvas = MakeCanvas(stage, isGamma);
            stage.Set<ColorCurves>().isActive.Value = hasUberPass;
            if (upsampler is { } method)
                stage.Enable<UpsampleFeature, UpsampleFeatureData>().upsampleMethod = method;
            stage.Add(PrimitiveKind.Cube, new Vector3(10, 0, 10), new Vector3(10, 20, 1), new Color(0.5f, 0.25f, 0));
            // The canvas's middle is at x = 96 of the window, so this image covers 64 to 80 and
            // the next one 88 to 96.
            AddImage(canvas, new Rect(-32, -16, 16, 32), Color.White with { A = 0.5f });
            AddImage(canvas, new Rect(-8, -16, 8, 32), new Color(0.25f, 0.5f, 0.5f));

            Picture picture = stage.Draw();

            // Half of white over black: blended as encoded values it is 0.5 * 255 = 127.5, blended
            // as light it is 0.5 encoded to about 0.735, or 187.5.
            Assert.InRange(picture[72, 16].G, isGamma ? 127 : 187, isGamma ? 128 : 188);
            // An opaque image must keep its own colour whichever way blending is done.
            Picture.AssertNear(new Color32(64, 128, 128), picture[92, 16]);
            Picture.AssertNear(new Color32(128, 64, 0), picture[122, 16], 4);
            // The left half belongs to neither camera, so nothing may spill into it.
            Assert.All(Enumerable.Range(0, 64), x => Assert.Equal(new Color32(0, 0, 0), picture[x, 16]));
        });

    [Theory]
    [InlineData(false, false, 255)]
    [InlineData(true, false, 0)] // it has the scene's pixels, and this line falls between them
    [InlineData(true, true, 255)] // the scene has been brought to the full size
    public void A_line_of_one_pixel_is_sharp_at_the_resolution_that_the_interface_gets(bool isGamma, bool isUpscaled, int shown) => graphics.Run(() =>
    {
        using var stage = new EffectStage(64, 32);
        Canvas canvas = MakeCanvas(stage, isGamma);
        if (isUpscaled)
        {
            stage.Renderer.AAMethod = AntiAliasingMethod.TAA;
            stage.Enable<TemporalAAFeature, TemporalAAFeatureData>().taaMethod = TemporalAAMethod.SGSR2;
        }
        // Covers 52.1 to 52.9 of the window. At full size that includes the centre of pixel 52, at
        // 52.5; at half size the pixel there spans 52 to 54 and its centre, at 53, is missed.
        AddImage(canvas, new Rect(20.1f, -16, 0.8f, 32), Color.White);
        Picture picture = stage.Draw(2);
        Assert.Equal((0, 0), (picture[51, 24].G, picture[53, 24].G));
        Assert.InRange(picture[52, 24].G, shown - 2, shown);
    });

    [Fact]
    public void A_project_in_gamma_space_is_graded_and_blended_without_any_encoding() => graphics.Run(() =>
    {
        // The colour space is global, so it is set before the stage is made and put back after the
        // stage is gone, even if a check fails.
        ColorSpace space = GraphicsSettings.ColorSpace;
        GraphicsSettings.ColorSpace = ColorSpace.Gamma;
        try
        {
            using var stage = new EffectStage(64, 32);
            AddImage(MakeCanvas(stage, isGamma: true), new Rect(-32, -16, 16, 32), Color.White with { A = 0.5f });
            stage.Set<ColorCurves>().isActive.Value = true;
            stage.Camera.BackgroundColor = new Color(0.5f, 0.25f, 0);
            Picture picture = stage.Draw();
            Picture.AssertNear(new Color32(128, 64, 0), picture.Middle);
            // Each channel is the plain mean with white: (0.5 + 1) / 2 gives 191, (0.25 + 1) / 2
            // gives 159 and (0 + 1) / 2 gives 128.
            Picture.AssertNear(new Color32(191, 159, 128), picture[8, 16]);
        }
        finally
        {
            GraphicsSettings.ColorSpace = space;
        }
    });

    [Fact]
    public void A_picture_that_no_interface_follows_is_not_encoded_for_one() => graphics.Run(() =>
    {
        using var stage = new EffectStage();
        stage.Pipeline.Asset.ForceRenderGammaUI = true;
        stage.Renderer.EnableRenderFeature<SrgbConvertFeature>();
        // An overlay that draws no interface, so the forced gamma blending must not apply.
        stage.MakeOverlay(layer: 6);
        stage.Camera.BackgroundColor = new Color(0.5f, 0.5f, 0.5f);
        // A second encoding would turn 128 into about 188.
        Picture.AssertNear(new Color32(128, 128, 128), stage.Draw().Middle);
    });

    /// <summary>Before a camera for the interface, over a scene of half the resolution.</summary>
    private static Canvas MakeCanvas(EffectStage stage, bool isGamma)
    {
        DrovanRenderPipelineAsset asset = stage.Pipeline.Asset;
        asset.ForceRenderGammaUI = isGamma;
        stage.Renderer.RenderScale = 0.5f;
        stage.Renderer.EnableRenderFeature<DrawUIFeature>();
        stage.Renderer.EnableRenderFeature<SrgbConvertFeature>();
        Camera overlay = stage.MakeOverlay(Layers.UI);
        overlay.Rect = stage.Camera.Rect;
        // Looked up by its flag, so the order of the renderer list does not matter here.
        overlay.GetDrovanAdditionalCameraData().rendererIndex = asset.rendererDataList.FindIndex(static r => r!.isUIRendererAsset);
        var canvas = stage.Pipeline.Make<Canvas>();
        canvas.GameObject.Layer = Layers.UI;
        canvas.RenderMode = CanvasRenderMode.ScreenSpaceCamera;
        canvas.WorldCamera = overlay;
        canvas.PlaneDistance = 50; // behind the scene, and yet over it
        return canvas;
    }

    private static void AddImage(Canvas canvas, Rect place, Color color)
    {
        RawImage image = new GameObject("image").AddComponent<RawImage>()!;
        image.Transform.SetParent(canvas.Transform, worldPositionStays: false);
        // With the pivot in the lower left corner the position is that corner, so the rectangle
        // can be passed on as it is.
        image.RectTransform!.Pivot = Vector2.Zero;
        image.RectTransform.AnchoredPosition = place.Min;
        image.RectTransform.SizeDelta = place.Size;
        image.Color = color;
    }
}
