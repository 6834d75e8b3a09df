/*
 * Renders a small scene with a wall in its left half and checks the colour and depth copies, which
 * are found through their global shader names. The first test reads the copies back and compares
 * their size, a pixel on the wall and one beside it. The second samples them in a shader while
 * half the resolution is in use. All drawing and reading happens inside graphics.Run.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Lighting;
using Tests.Rendering;
using Xunit;

namespace Tests.RenderPipeline;

/// <summary>The copies of colour and depth that later shaders read.</summary>
[Trait(LayeredDevice.Trait, LayeredDevice.Too)]
public sealed class CopyPassTests(GraphicsThread graphics)
{
    [Theory]
    [InlineData(Downsampling.None, MsaaQuality.Disabled, 32)]
    [InlineData(Downsampling._2xBilinear, MsaaQuality.Disabled, 16)]
    [InlineData(Downsampling._4xBilinear, MsaaQuality._2x, 8)]
    [InlineData(Downsampling._4xBox, MsaaQuality._4x, 8)]
    public void Copies_have_the_wanted_size_and_what_was_drawn(Downsampling downsampling, MsaaQuality samples, int width) => graphics.Run(() =>
    {
        using var pipeline = new PipelineHarness(32, 16);
        Camera camera = pipeline.Make<Camera>();
        camera.ClearMode = CameraClearMode.SolidColor;
        camera.BackgroundColor = Color.Black;
        // A wall that fills the left half of the picture.
        var wall = new Color(0.2f, 0.7f, 0.4f);
        // The cube is 100 wide around x = -50, so its right side lies at x = 0, the middle of the
        // picture. Its front is at z = 5.5 - 0.5 = 5, the distance used for the expected depth.
        TestScene.Add(pipeline, PrimitiveKind.Cube, new Vector3(-50, 0, 5.5f), new Vector3(100, 100, 1), wall, "Drovan/Unlit");
        FrameGraphRendererData data = pipeline.Renderer;
        data.ForceRequiresDepthTexture = data.ForceRequiresOpaqueTexture = true;
        data.OpaqueDownsampling = data.DepthDownsampling = downsampling;
        data.AAMethod = AntiAliasingMethod.MSAA;
        data.msaaSampleCount = samples;

        RenderPipelineHost.RenderFrame();
        var color = (RenderTexture)Shader.GetGlobalTexture(Shader.PropertyToId(GlobalString.CopyColorTexture))!;
        var depth = (RenderTexture)Shader.GetGlobalTexture(ShaderPropertyId._CameraDepthTexture)!;
        // The renderer data gets its settings back before anything is asserted, so that a failure
        // does not carry them into other tests.
        data.ForceRequiresDepthTexture = data.ForceRequiresOpaqueTexture = false;
        data.OpaqueDownsampling = Downsampling._2xBilinear;
        data.DepthDownsampling = Downsampling.None;
        data.AAMethod = AntiAliasingMethod.None;

        Assert.Equal((width, width / 2), (color.Width, color.Height));
        Assert.Equal((width, width / 2), (depth.Width, depth.Height));
        float[] depths = Pictures.Read<float>(depth);
        // A point 5 in front of the camera, which looks along negative z in view space. Dividing
        // by W gives -1 to 1, and the halving below maps that to the 0 to 1 of a depth texture.
        Vector4 clip = Vector4.Transform(new Vector3(0, 0, -5), camera.Projection);
        // The first pixel of the middle row: for a width of 32 it is 8 * 32 = 256, in row 8 of 16.
        // One pixel further is wall; the last but one of the row is background, with the far depth
        // of 1.
        int middle = width / 4 * width;
        Assert.Equal(clip.Z / clip.W * 0.5f + 0.5f, depths[middle + 1], 4);
        Assert.Equal(1, depths[middle + width - 2], 4);

        RenderTexture shown = Pictures.Target(width, width / 2);
        Graphics.Blit(color, shown);
        Color32[] pixels = Pictures.Read(shown);
        // The copy holds linear colours, so the wall's colour is converted before it is compared.
        Color linear = wall.ToLinear();
        Assert.Equal(linear.G, pixels[middle + 1].G / 255f, 0.02f);
        Assert.Equal(new Color32(0, 0, 0), pixels[middle + width - 2] with { A = 255 });
    });

    /// <summary>A wall fills the left half, so that an eighth of each copy shows it.</summary>
    [Theory]
    [InlineData(GlobalString.CopyColorTexture)]
    [InlineData("_CameraDepthTexture")]
    public void With_dynamic_resolution_they_come_with_the_share_that_is_in_use(string copy) => graphics.Run(() =>
    {
        using var stage = new LitStage(32, 16);
        stage.Look(new Vector3(0, 0, -5), Vector3.Zero);
        stage.Add(PrimitiveKind.Cube, new Vector3(-50, 0, 0.5f), new Vector3(100, 100, 1), Color.White, "Drovan/Unlit");
        stage.Renderer.ForceRequiresDepthTexture = stage.Renderer.ForceRequiresOpaqueTexture = true;
        stage.Renderer.OpaqueDownsampling = stage.Renderer.DepthDownsampling = Downsampling.None;
        stage.Camera.GetDrovanAdditionalCameraData().DynamicResolutionSettings = new() { enabled = true, forceResolution = true, forcedPercentage = 50 };
        RenderPipelineHost.RenderFrame();

        // Eight pixels sample the used part from left to right at 1/16, 3/16 and so on, all at
        // half its height.
        RenderTexture read = Pictures.Target(8, 1, 0);
        TestShaders.Run(commands =>
        {
            commands.SetRenderTarget(read);
            commands.DrawFullScreen(TestShaders.FullScreenMaterial(
                "", $"#include \"Pipeline/reading.glsl\"\nuniform sampler2D {copy}; uniform float {copy}_dynamicScale;",
                $"color = vec4(readUsed({copy}, {copy}_dynamicScale, vec2(gl_FragCoord.x / 8.0, 0.5)).r);"));
        });
        bool isDepth = copy.Contains("Depth");
        // The wall is white in the colour copy, while in the depth copy it is whatever is nearer
        // than 1, hence the reversed test. Without the scale the wall would end at a quarter of
        // the width and give two marks, not four.
        Assert.Equal("xxxx....", string.Concat(Pictures.Read(read).Select(pixel => pixel.R == 255 != isDepth ? 'x' : '.')));
    });
}
