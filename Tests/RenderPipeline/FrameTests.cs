using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

/// <summary>Whole frames through the shipped pipeline, from the scene to the window's picture.</summary>
public sealed class FrameTests(GraphicsThread graphics)
{
    [Fact]
    public void Draws_the_scene_and_again_after_a_resize() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(640, 360);
        TestScene.Build(pipeline);
        RenderPipelineHost.RenderFrame();
        PictureComparison.AssertLike(BackBuffer.Texture, "pipeline-scene");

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
        right.Transform.SetPose(new Vector3(0, 8, 0), Rotation.FromEuler(new Vector3(90, 0, 0)));

        const int overlayLayer = 6;
        TestScene.Add(pipeline, PrimitiveKind.Capsule, new Vector3(-1.5f, 1, 6), new Vector3(2), new Color(1, 0.9f, 0.1f));
        GameObject.Find("Capsule")!.Layer = overlayLayer; // behind the cube, and yet drawn over it
        left.CullingMask = right.CullingMask = ~(1 << overlayLayer);
        Camera overlay = pipeline.Make<Camera>("Overlay");
        overlay.CullingMask = 1 << overlayLayer;
        overlay.Rect = left.Rect;
        overlay.Transform.SetPose(left.Transform.Position, left.Transform.Rotation);
        overlay.GetDrovanAdditionalCameraData().renderType = CameraRenderType.Overlay;
        left.GetDrovanAdditionalCameraData().cameraStack.Add(overlay);

        RenderPipelineHost.RenderFrame();
        pipeline.Asset.SupportHDR = true;
        PictureComparison.AssertLike(BackBuffer.Texture, "pipeline-stack-and-halves");
    });

    [Fact]
    public void A_target_texture_gets_the_picture_that_a_window_of_its_size_would_show() => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(320, 120);
        Camera camera = TestScene.Build(pipeline);
        Color32[] window = PipelineHarness.Draw();

        Screen.SetResolution(160, 90, FullScreenMode.Windowed, default);
        var target = new RenderTexture(new RenderTextureDescriptor(320, 120, GraphicsFormat.Rgba8Srgb) { Srgb = true });
        camera.GetDrovanAdditionalCameraData().m_CameraRenderTarget = target;
        PipelineHarness.Draw();
        Color32[] texture = Pictures.Read(target);
        double difference = window.Zip(texture, (a, b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B)).Average() / 3;
        Assert.True(difference < 1, $"{difference} levels on average");

        camera.GetDrovanAdditionalCameraData().m_CameraRenderTarget = null;
        PipelineHarness.Draw();
        Assert.Equal((160, 90), (camera.PixelWidth, camera.PixelHeight));
        EngineObject.DestroyImmediate(target);
    });

    [Theory]
    [InlineData(0.5f, 100, "_ColorRenderTarget (80x45")]
    [InlineData(1f, 50, "_ColorRenderTarget (160x90")]
    public void A_picture_of_fewer_pixels_fills_the_window(float renderScale, float forcedPercentage, string target) => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(160, 90);
        Camera camera = TestScene.Build(pipeline);
        Color32[] whole = PipelineHarness.Draw();
        DrovanRenderPipeline current = PipelineHarness.Pipeline;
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
        double difference = whole.Zip(scaled, (a, b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B)).Average() / 3;
        Assert.InRange(difference, 0.1, 6);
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
        Assert.InRange(changed.Length, 100, plain.Length / 10);
        Assert.All(changed, i => Assert.True(HasEdge(plain, 160, i), $"pixel {i % 160}, {i / 160} has no edge near it"));
    });

    private static bool HasEdge(Color32[] pixels, int width, int index)
    {
        int darkest = 255 * 3;
        int brightest = 0;
        for (int y = -1; y <= 1; y++)
        {
            for (int x = -1; x <= 1; x++)
            {
                int place = Math.Clamp(index + y * width + x, 0, pixels.Length - 1);
                int brightness = pixels[place].R + pixels[place].G + pixels[place].B;
                darkest = Math.Min(darkest, brightness);
                brightest = Math.Max(brightest, brightness);
            }
        }
        return brightest - darkest > 12;
    }
}
