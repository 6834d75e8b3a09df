/*
 * Renders whole frames into small windows or textures and checks their pixels, in part against
 * stored pictures and in part against a second picture that must come out alike or differ by a
 * certain amount. A typical test builds a scene, draws it, changes one thing and draws again;
 * AssertSame and Difference then compare the two. The pipeline's asset and renderer data outlast a
 * single draw, so several tests set changed values back before they assert. Dispose does this for
 * the colour space.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

/// <summary>Whole frames through the shipped pipeline, from the scene to the window's picture.</summary>
[Trait(LayeredDevice.Trait, LayeredDevice.Too)]
public sealed class FrameTests(GraphicsThread graphics) : IDisposable
{
    public void Dispose() => GraphicsSettings.ColorSpace = ColorSpace.Linear;

    [Fact]
    public void Draws_the_scene_and_again_after_a_resize() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(640, 360);
        TestScene.Build(pipeline);
        RenderPipelineHost.RenderFrame();
        PictureComparison.AssertLike(BackBuffer.Texture, "pipeline-scene");

        // Pipeline and scene stay the same and only the window shrinks, so whatever was sized for
        // 640 x 360 has to follow.
        Screen.SetResolution(320, 180, FullScreenMode.Windowed, default);
        RenderPipelineHost.RenderFrame();
        PictureComparison.AssertLike(BackBuffer.Texture, "pipeline-scene-small");
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)] // without bright colours the pictures are copied to the window and not drawn there
    public void An_overlay_camera_draws_over_its_base_camera_and_halves_share_the_window(bool hasBrightColors) => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(320, 180);
        pipeline.Asset.SupportHDR = hasBrightColors;
        Camera left = TestScene.Build(pipeline);
        left.Rect = new Rect(0, 0, 0.5f, 1);
        Camera right = pipeline.Make<Camera>("Right");
        right.Rect = new Rect(0.5f, 0, 0.5f, 1);
        right.ClearMode = CameraClearMode.SolidColor;
        right.BackgroundColor = new Color(0.2f, 0.1f, 0.3f);
        // This camera stands 8 above the ground and is turned by 90 degrees about X to look
        // straight down, so the halves cannot be mistaken for each other.
        right.Transform.SetPose(new Vector3(0, 8, 0), Rotation.FromEuler(new Vector3(90, 0, 0)));

        const int overlayLayer = 6;
        TestScene.Add(pipeline, PrimitiveKind.Capsule, new Vector3(-1.5f, 1, 6), new Vector3(2), new Color(1, 0.9f, 0.1f));
        GameObject.Find("Capsule")!.Layer = overlayLayer; // behind the cube, and yet drawn over it
        // Both base cameras leave out the capsule's layer and the overlay sees nothing else, so
        // the capsule can reach the picture only through the overlay.
        left.CullingMask = right.CullingMask = ~(1 << overlayLayer);
        Camera overlay = pipeline.Make<Camera>("Overlay");
        overlay.CullingMask = 1 << overlayLayer;
        // The same pose as the base camera's, so that the capsule lands where it would stand in
        // that view.
        overlay.Transform.SetPose(left.Transform.Position, left.Transform.Rotation);
        overlay.GetDrovanAdditionalCameraData().renderType = CameraRenderType.Overlay;
        left.GetDrovanAdditionalCameraData().cameraStack.Add(overlay);

        RenderPipelineHost.RenderFrame();
        pipeline.Asset.SupportHDR = true;
        PictureComparison.AssertLike(BackBuffer.Texture, "pipeline-stack-and-halves");
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_target_texture_gets_the_picture_that_a_window_of_its_size_would_show(bool isOfPipeline) => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(320, 120);
        Camera camera = TestScene.Build(pipeline);
        Camera overlay = pipeline.Make<Camera>("Overlay"); // it goes where its base camera's picture goes
        overlay.CullingMask = 0;
        overlay.GetDrovanAdditionalCameraData().renderType = CameraRenderType.Overlay;
        camera.GetDrovanAdditionalCameraData().cameraStack.Add(overlay);
        Color32[] window = PipelineHarness.Draw();

        // The window gets another size and shape than the target. A picture that still took its
        // measures from the window would not match the first one.
        Screen.SetResolution(160, 90, FullScreenMode.Windowed, default);
        // An sRGB format, so that the bytes read back are encoded like those of the window.
        var target = new RenderTexture(new RenderTextureDescriptor(320, 120, GraphicsFormat.Rgba8Srgb) { Srgb = true });
        // There are two places to name a target, the pipeline's own camera data and the camera
        // itself, and both must give the same picture.
        if (isOfPipeline)
            camera.GetDrovanAdditionalCameraData().m_CameraRenderTarget = target;
        else
            camera.TargetTexture = target;
        PipelineHarness.Draw();
        AssertSame(window, Pictures.Read(target));

        // The camera still refers to the destroyed texture; after the next frame it must have
        // fallen back to the window's 160 x 90.
        EngineObject.DestroyImmediate(target);
        PipelineHarness.Draw();
        Assert.Equal((160, 90), (camera.PixelWidth, camera.PixelHeight));
    });

    [Fact]
    public void A_camera_without_a_sky_leaves_no_hole_in_its_texture() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(32, 16);
        var camera = pipeline.Make<Camera>();
        camera.AllowHdr = false; // colours beyond white would have no alpha
        camera.TargetTexture = Pictures.Target(32, 16);
        PipelineHarness.Draw();
        // Nothing is drawn in this scene, so the alpha comes from clearing alone; a pixel below
        // 255 would be see-through wherever the texture is shown.
        Assert.All(Pictures.Read(camera.TargetTexture), static pixel => Assert.Equal(255, pixel.A));
    });

    [Fact]
    public void Mirrored_objects_keep_their_outside_and_their_light() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(320, 180);
        TestScene.Build(pipeline);
        Color32[] before = PipelineHarness.Draw();
        // A negative scale on one axis reverses the winding of the triangles. Unless culling is
        // reversed with it, the inner sides show, and normals must be mirrored for the light to
        // stay.
        foreach (string name in (string[])["Cube", "Sphere"]) // both look the same in a mirror; the other cubes stay as they are
            GameObject.Find(name)!.Transform.LocalScale *= new Vector3(-1, 1, 1);
        AssertSame(before, PipelineHarness.Draw());
    });

    [Fact]
    public void A_scene_can_have_more_lamps_than_one_object_is_lit_by() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(160, 90);
        TestScene.Build(pipeline);
        for (int i = 0; i < 10; i++)
            pipeline.Make<Light>("Lamp").Transform.Position = new Vector3(0, 1, 50); // in view, but out of reach
        Color32[] before = PipelineHarness.Draw();
        // If the ten distant lamps used up the places for lights, this near one would change
        // nothing and the difference would stay at about zero.
        pipeline.Make<Light>("Lamp").Transform.Position = new Vector3(0, 1, -3);
        Assert.True(Difference(before, PipelineHarness.Draw()) > 3);
    });

    [Fact]
    public void An_orthographic_picture_does_not_depend_on_how_far_away_the_camera_is() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(320, 180);
        Camera camera = TestScene.Build(pipeline);
        camera.Orthographic = true;
        camera.OrthographicSize = 3;
        // Twenty units along the camera's own backward direction. Both pictures are taken from
        // behind the starting point, the second 20 further than the first, with an unchanged
        // OrthographicSize.
        Vector3 back = Vector3.Transform(new Vector3(0, 0, -20), camera.Transform.Rotation);
        camera.Transform.Position += back;
        Color32[] near = PipelineHarness.Draw();
        camera.Transform.Position += back;
        AssertSame(near, PipelineHarness.Draw());
    });

    /// <summary>What is drawn over the last camera's picture would pile up on one that stays.</summary>
    [Theory]
    [InlineData("an overlay")]
    [InlineData("one without a renderer")]
    [InlineData("one that draws elsewhere")]
    public void The_window_turns_black_when_a_camera_is_left_that_does_not_fill_it(string left) => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(32, 18);
        Camera camera = pipeline.Make<Camera>();
        (camera.ClearMode, camera.BackgroundColor) = (CameraClearMode.SolidColor, new Color(0, 1, 0));
        Assert.Equal(255, PipelineHarness.Draw()[0].G);
        DrovanAdditionalCameraData data = camera.GetDrovanAdditionalCameraData();
        // Each choice leaves no camera that fills the window: an overlay in no stack is left out,
        // index 99 has no renderer, and the last one draws into a texture of its own.
        if (left == "an overlay")
            data.renderType = CameraRenderType.Overlay;
        else if (left == "one without a renderer")
            data.rendererIndex = 99;
        else
            data.m_CameraRenderTarget = Pictures.Target(8, 8);
        // The window held green after the first frame, so a zero means that it was cleared
        // although nobody drew into it.
        Assert.Equal(0, PipelineHarness.Draw()[0].G);
    });

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void An_overlay_in_two_stacks_draws_into_the_target_of_each(float depthOfSecond) => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(32, 18);
        Camera overlay = pipeline.Make<Camera>();
        (overlay.Orthographic, overlay.OrthographicSize) = (true, 9); // a unit is a pixel of the window
        overlay.GetDrovanAdditionalCameraData().renderType = CameraRenderType.Overlay;
        // The cube spans x from 11 to 15, which is pixels 27 to 30 of the window, as its middle is
        // at 16. The square texture shows x from -9 to 9 only, so blue in it would mean that the
        // overlay kept the window's projection.
        TestScene.Add(pipeline, PrimitiveKind.Cube, new Vector3(13, 0, 5), new Vector3(4), new Color(0, 0, 1), "Drovan/Unlit");
        RenderTexture texture = Pictures.Target(16, 16); // too narrow for the cube
        // The green camera fills the window at depth 0 and the red one the texture at depth 1 or
        // -1, so the shared overlay meets its two targets in either order.
        foreach (Color color in (Color[])[new(0, 1, 0), new(1, 0, 0)])
        {
            Camera camera = pipeline.Make<Camera>();
            (camera.ClearMode, camera.BackgroundColor, camera.CullingMask) = (CameraClearMode.SolidColor, color, 0);
            (camera.Depth, camera.TargetTexture) = color.R > 0 ? (depthOfSecond, texture) : (0, null);
            camera.GetDrovanAdditionalCameraData().cameraStack.Add(overlay);
        }
        Color32[] window = PipelineHarness.Draw();
        // Both pixels are in row 9 of 18: the first at the left edge, where only the base colour
        // is, the other at x = 29, inside the cube.
        Assert.Equal((new Color32(0, 255, 0), new Color32(0, 0, 255)), (window[9 * 32], window[9 * 32 + 29]));
        Assert.All(Pictures.Read(texture), static pixel => Assert.Equal(new Color32(255, 0, 0), pixel));
    });

    [Fact]
    public void Cameras_that_cannot_draw_leave_the_others_picture_alone() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(160, 90);
        TestScene.Build(pipeline);
        Color32[] before = PipelineHarness.Draw();
        // An empty Rect and an all-zero projection matrix are the two ways of being unable to draw
        // that are tried here.
        pipeline.Make<Camera>("Without a size").Rect = default;
        pipeline.Make<Camera>("Without a projection").Projection = default;
        // The scene's own camera goes last and the broken ones before it, so they are met before
        // the picture is made.
        foreach (Camera camera in Camera.All)
            camera.Depth = camera.Name == "Camera" ? 1 : 0;
        AssertSame(before, PipelineHarness.Draw());
    });

    [Theory]
    [InlineData(ColorSpace.Gamma, 0)]
    [InlineData(ColorSpace.Gamma, 0.5f)] // there is no way to draw straight into a part of the window
    [InlineData(ColorSpace.Linear, 0)] // nor with colours that are still to be encoded
    public void Drawing_straight_into_the_window_gives_the_same_picture(ColorSpace colorSpace, float left) => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(160, 90);
        GraphicsSettings.ColorSpace = colorSpace;
        _ = pipeline.Renderer.hashCode;
        pipeline.Renderer.DisableRenderFeature<AdditionalLightsFeature>();
        pipeline.Renderer.DisableRenderFeature<ScreenSpaceDecalFeature>();
        Camera camera = TestScene.Build(pipeline);
        camera.AllowHdr = false;
        camera.Rect = new Rect(left, 0, 1 - left, 1);
        Camera overlay = pipeline.Make<Camera>("Overlay"); // with bright colours, and yet on the same target
        // Both cameras cover the same part of the window, but the overlay is turned by 20 degrees
        // and so adds something of its own to the picture.
        overlay.Rect = camera.Rect;
        overlay.Transform.SetPose(camera.Transform.Position, Rotation.FromEuler(new Vector3(0, 20, 0)));
        overlay.GetDrovanAdditionalCameraData().renderType = CameraRenderType.Overlay;
        camera.GetDrovanAdditionalCameraData().cameraStack.Add(overlay);
        Color32[] before = PipelineHarness.Draw();

        pipeline.Asset.enableOnlyBackBuffer = true;
        Color32[] straight = PipelineHarness.Draw();
        // Read while the switch is still on. Equal pictures alone would not tell whether the
        // direct way was taken or the usual one.
        bool wasStraight = PipelineHarness.Pipeline.Renderers[1].renderingData.onlyBackBuffer;
        pipeline.Asset.enableOnlyBackBuffer = false;
        pipeline.Renderer.EnableRenderFeature<AdditionalLightsFeature>();
        pipeline.Renderer.EnableRenderFeature<ScreenSpaceDecalFeature>();

        // Drawing straight needs both the gamma colour space and the whole window; the other two
        // rows must quietly take the usual way.
        Assert.Equal(colorSpace == ColorSpace.Gamma && left == 0, wasStraight);
        AssertSame(before, straight);
    });

    [Theory]
    [InlineData(ColorSpace.Linear, 100, true)]
    [InlineData(ColorSpace.Gamma, 100, false)]
    [InlineData(ColorSpace.Linear, 50, false)] // this one has yet to be stretched
    public void A_picture_that_needs_no_more_work_is_drawn_where_it_is_shown(
        ColorSpace colorSpace, float percentage, bool hasOverlay) => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(160, 90);
        GraphicsSettings.ColorSpace = colorSpace;
        Camera camera = TestScene.Build(pipeline);
        Camera overlay = pipeline.Make<Camera>("Overlay");
        // The overlay sees no objects, so it lengthens the stack without changing the picture.
        overlay.CullingMask = 0;
        overlay.Enabled = hasOverlay;
        camera.AllowHdr = overlay.AllowHdr = false;
        overlay.GetDrovanAdditionalCameraData().renderType = CameraRenderType.Overlay;
        camera.GetDrovanAdditionalCameraData().cameraStack.Add(overlay);
        camera.GetDrovanAdditionalCameraData().DynamicResolutionSettings =
            new DynamicResolutionSettings { enabled = true, forceResolution = true, forcedPercentage = percentage };

        // The second width makes the window change size under a running pipeline, so targets kept
        // from the first round no longer fit.
        foreach (int width in (int[])[160, 120])
        {
            var target = new RenderTexture(width, 90, 0, colorSpace == ColorSpace.Linear ? GraphicsFormat.Rgba8Srgb : GraphicsFormat.Rgba8UNorm);
            camera.TargetTexture = target;
            PipelineHarness.Draw();
            Color32[] expected = Pictures.Read(target);
            // With its target gone the camera draws into the window again, where the same view
            // must give the pixels just read.
            EngineObject.DestroyImmediate(target);

            Screen.SetResolution(width, 90, FullScreenMode.Windowed, default);
            PipelineHarness.Draw();
            BackBuffer.Texture.Release(); // whoever has borrowed its colours must follow
            // A new report right before the draw, so that it tells of this one frame only.
            FrameGraphReport report = PipelineHarness.Pipeline.FrameGraph.Report = new FrameGraphReport();
            AssertSame(expected, PipelineHarness.Draw());
            // The name with its bracket appears when the graph takes that texture. Only the
            // picture at 50 percent needs it, as it must be stretched; at 100 percent the camera
            // draws into the window's texture itself.
            Assert.Equal(percentage < 100, report.ToString().Contains("_ColorRenderTarget ("));
        }
    });

    /// <summary>What lies over the picture must not become a part of it.</summary>
    [Fact]
    public void A_lone_camera_that_clears_no_colours_draws_on_over_its_own_picture() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(32, 18);
        pipeline.Asset.SupportHDR = false;
        // Only depth is cleared, so the colours of the frame before are what this camera starts
        // from.
        pipeline.Make<Camera>().ClearMode = CameraClearMode.Depth;
        Color32[] first = PipelineHarness.Draw();
        // Paints the window white between two frames, in place of something laid over the picture.
        // Had the camera gone on from the window's contents, the later picture would be white.
        TestShaders.Run(commands =>
        {
            commands.SetRenderTarget(BackBuffer.Texture);
            commands.ClearRenderTarget(ClearFlags.Color, Color.White);
        });
        Color32[] later = PipelineHarness.Draw();
        pipeline.Asset.SupportHDR = true;
        AssertSame(first, later);
    });

    [Theory]
    [InlineData(CameraClearMode.Depth, false)]
    [InlineData(CameraClearMode.Nothing, true)]
    public void A_later_base_camera_that_keeps_the_colours_finds_the_first_ones_picture(CameraClearMode mode, bool hasMapBetween) => graphics.Run(() =>
    {
        using var stage = new PostProcessing.EffectStage();
        stage.Pipeline.Asset.SupportHDR = false;
        stage.Camera.GetDrovanAdditionalCameraData().enablePostProcess = false;
        stage.Camera.BackgroundColor = new Color(0, 0.5f, 0);
        Camera map = stage.MakeCamera(), last = stage.MakeCamera();
        (map.Depth, map.Rect, map.Enabled) = (1, new Rect(0, 0, 0.25f, 0.25f), hasMapBetween);
        (last.Depth, last.ClearMode) = (2, mode);
        stage.Set<Vignette>().intensity.Value = 0.1f; // so the last one needs a texture of its own

        Color32[] pixels = stage.Draw(2).Pixels;
        // Row 27, column 48 of a picture 96 wide, well outside the map's 24 columns. Half green is
        // 127.5 of 255, so a value near that means that the first camera's picture was still there
        // for the last one.
        Assert.InRange(pixels[27 * 96 + 48].G, 126, 130);
    });

    /// <summary>The software driver keeps what is discarded, so no picture shows this.</summary>
    [Theory]
    [InlineData(CameraClearMode.Depth)]
    [InlineData(CameraClearMode.Nothing)]
    public void A_base_camera_that_clears_no_colours_does_not_discard_them(CameraClearMode mode)
    {
        using var stage = new PostProcessing.EffectStage();
        stage.Camera.ClearMode = mode;
        RenderContext? context = null;
        string? bind = null;
        // The first frame serves only to get hold of the render context, which the callback in the
        // second frame has to read while that frame is still being recorded.
        RenderPipelineHost.FrameFinished += TakeContext;
        RenderPipelineHost.RenderFrame();
        RenderPipelineHost.FrameFinished -= TakeContext;

        Utils.DrawExpand_Opaque += TakeBind;
        RenderPipelineHost.RenderFrame();
        // The event is static, so a handler left on it would go on running in other tests.
        Utils.DrawExpand_Opaque -= TakeBind;
        // If the callback never ran, bind is still null and this assert fails, so the next one
        // cannot pass by accident.
        Assert.Contains("Load = Load", bind);
        Assert.DoesNotContain("DontCare", bind);

        void TakeContext(RenderContext finished) => context = finished;
        // Commands already handed to the context come before those still in cmd. Joined in that
        // order, the last line with a load action is the bind in force when the opaque objects are
        // drawn.
        void TakeBind(CommandBufferEx cmd, bool _) => bind = context!.List().Concat(cmd.cmd.List()).Last(static line => line.Contains("Load = "));
    }

    /// <summary>
    /// A render scale of 0.5 makes the texture itself 80 x 45. A forced 50 percent keeps the
    /// texture at 160 x 90 and draws into an 80 x 45 part of it, so both rows expect the same
    /// current screen size.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 100, "_ColorRenderTarget (80x45")]
    [InlineData(1f, 50, "_ColorRenderTarget (160x90")]
    public void A_picture_of_fewer_pixels_fills_the_window(float renderScale, float forcedPercentage, string target) => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(160, 90);
        Camera camera = TestScene.Build(pipeline);
        Color32[] whole = PipelineHarness.Draw();
        DrovanRenderPipeline current = PipelineHarness.Pipeline;
        // Set after the first picture, so the report holds the scaled frame only.
        current.FrameGraph.Report = new FrameGraphReport();

        pipeline.Renderer.RenderScale = renderScale;
        camera.GetDrovanAdditionalCameraData().DynamicResolutionSettings = new DynamicResolutionSettings
        {
            enabled = true,
            forceResolution = true,
            forcedPercentage = forcedPercentage,
        };
        Color32[] scaled = PipelineHarness.Draw();
        pipeline.Renderer.RenderScale = 1;

        Assert.Contains(target, current.FrameGraph.Report.ToString());
        Assert.Equal(new Vector4(80, 45, 1 / 80f, 1 / 45f), Shader.GetGlobalVector(ShaderPropertyId._currentDrsScreenSize));
        // The lower bound proves that fewer pixels were really drawn, as an untouched picture
        // would give 0; the upper one allows for softer edges but not for a picture that fills
        // only part of the window.
        Assert.InRange(Difference(whole, scaled), 0.1, 6);
    });

    [Fact]
    public void Smoothing_changes_edges_only() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(160, 90);
        TestScene.Build(pipeline);
        Color32[] plain = PipelineHarness.Draw();
        pipeline.Renderer.AAMethod = AntiAliasingMethod.FXAA;
        Color32[] smooth = PipelineHarness.Draw();
        pipeline.Renderer.AAMethod = AntiAliasingMethod.None;

        int[] changed = [.. Enumerable.Range(0, plain.Length).Where(i => plain[i] != smooth[i])];
        // Of 14400 pixels at least 100 must change, or the smoothing did nothing, and at most
        // 1440, or it blurs surfaces as well.
        Assert.InRange(changed.Length, 100, plain.Length / 10);
        Assert.All(changed, i => Assert.True(HasEdge(plain, 160, i), $"pixel {i % 160}, {i / 160} has no edge near it"));
    });

    /// <summary>
    /// Allows for rounding but not for a visible change: one pixel in a hundred that is off by 100
    /// levels in each channel already averages 1 and fails.
    /// </summary>
    private static void AssertSame(Color32[] expected, Color32[] actual) => Assert.InRange(Difference(expected, actual), 0, 0.6);

    /// <summary>In levels of 255, on average.</summary>
    private static double Difference(Color32[] one, Color32[] other) =>
        one.Zip(other, (a, b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B)).Average() / 3;

    /// <summary>
    /// Looks at the pixel and its eight neighbours and calls it an edge when their brightness, the
    /// sum of three channels, differs by more than 12, or 4 levels per channel.
    /// </summary>
    private static bool HasEdge(Color32[] pixels, int width, int index)
    {
        // The extremes start the wrong way round, at 765 and 0, so that the first pixel looked at
        // replaces both.
        int darkest = 255 * 3;
        int brightest = 0;
        for (int y = -1; y <= 1; y++)
        {
            for (int x = -1; x <= 1; x++)
            {
                // Clamping keeps the index within the array in the first and last rows. At the
                // left and right borders the neighbour is taken from the adjoining row.
                int place = Math.Clamp(index + y * width + x, 0, pixels.Length - 1);
                int brightness = pixels[place].R + pixels[place].G + pixels[place].B;
                darkest = Math.Min(darkest, brightness);
                brightest = Math.Max(brightest, brightness);
            }
        }
        return brightest - darkest > 12;
    }
}
