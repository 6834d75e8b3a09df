/*
 * Draws one scene of mixed materials in several ways and compares the results with what forward
 * drawing gave moments before. MakeScene builds the stage, PipelineHarness.Draw gives the
 * reference, UseDeferred and Switch change the way of drawing, and AssertLike draws again and
 * counts the pixels that differ. The order matters: a camera or pipeline setting must be made
 * before the reference is drawn, and the way of drawing switched only after it. Some tests compare
 * depth values instead, or read the frame's report to see which passes ran.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;

namespace Tests.Lighting;

/// <summary>Every way of drawing gives the picture of the plain forward one. Under the layered device they use native render passes.</summary>
[Trait(LayeredDevice.Trait, LayeredDevice.Too)]
public sealed class DeferredTests(GraphicsThread graphics)
{
    /// <summary>
    /// Pairs of deferred and prepass. The pair of two falses is left out because the stage starts
    /// that way, so it is the reference itself.
    /// </summary>
    public static TheoryData<bool, bool> Ways => new() { { false, true }, { true, false }, { true, true } };

    [Theory]
    [MemberData(nameof(Ways))]
    public void All_types_of_material_look_as_they_do_forward(bool deferred, bool prepass) => graphics.Run(() =>
    {
        using LitStage stage = MakeScene();
        // Drawn while the stage still has its core features only, which means forward and without
        // a depth prepass. The stored picture guards against the case that all ways go wrong
        // alike.
        Color32[] forward = PipelineHarness.Draw();
        PictureComparison.AssertLike(BackBuffer.Texture, "material-types");
        stage.UseDeferred(deferred);
        stage.Switch<DepthPrepassFeature>(prepass);
        AssertLike(forward);

        // Old memory would show now.
        stage.Camera.BackgroundColor = new Color(0.9f, 0.5f, 0);
        // The last pixel is at the top right, where only background shows. 0.9 and 0.5 of 255 are
        // 229.5 and 127.5, hence 230 and 128, with one step allowed for rounding.
        Assert.InRange(LitStage.Difference(new Color32(230, 128, 0), PipelineHarness.Draw()[^1]), 0, 1);
    });

    [Theory]
    [InlineData("plain normals")]
    [InlineData("light layers")]
    [InlineData("fewer pixels")]
    [InlineData("orthographic")]
    [InlineData("overlay")]
    [InlineData("overlay in fog")]
    public void Deferred_follows_the_settings_of_camera_and_pipeline(string setting) => graphics.Run(() =>
    {
        using LitStage stage = MakeScene();
        DrovanAdditionalCameraData camera = stage.Camera.GetDrovanAdditionalCameraData();
        switch (setting)
        {
            case "plain normals":
                stage.Renderer.AccurateGbufferNormals = false;
                break;
            case "light layers":
                stage.Asset.m_RenderingLayerNames = new DrovanRenderPipelineRenderingLayerNames { useRenderingLayers = true };
                // Both objects are found by the names that AddLamp and Add give them. Bit 20 lies
                // beyond the low 16, so a mask cut to 8 or 16 bits on its way to the lighting
                // would lose it.
                GameObject.Find("Lamp")!.GetComponent<Light>()!.GetDrovanAdditionalLightData().renderingLayers = 1 << 20;
                GameObject.Find("Sphere")!.GetComponent<Renderer>()!.RenderingLayerMask = 1 << 20;
                break;
            case "fewer pixels":
                camera.DynamicResolutionSettings = new DynamicResolutionSettings { enabled = true, forceResolution = true, forcedPercentage = 70 };
                break;
            case "orthographic":
                stage.Camera.Orthographic = true;
                stage.Camera.OrthographicSize = 3;
                break;
            case "overlay in fog": // the fog reads the overlay camera's own depth copy, in which nothing is drawn
                stage.Switch<ExponentialHeightFogFeature>(true);
                Volume volume = stage.Pipeline.Make<Volume>();
                (volume.IsGlobal, volume.SharedProfile) = (true, new VolumeProfile());
                volume.SharedProfile.Add<ExponentialHeightFog>(overrideAll: true).enableExponentialHeightFog.Value = true;
                goto case "overlay";
            case "overlay":
                Camera overlay = stage.Pipeline.Make<Camera>("Overlay");
                overlay.CullingMask = 0;
                overlay.GetDrovanAdditionalCameraData().renderType = CameraRenderType.Overlay;
                camera.cameraStack.Add(overlay);
                break;
        }
        Color32[] forward = PipelineHarness.Draw();
        stage.UseDeferred(true);
        foreach (bool prepass in (bool[])[false, true])
        {
            stage.Switch<DepthPrepassFeature>(prepass);
            // Plain normals lose precision in the G-buffer, so a channel may be off by 12 there
            // instead of 3. AssertLike still lets up to 8 pixels go beyond either limit.
            AssertLike(forward, allowed: setting == "plain normals" ? 12 : 3);
        }
    });

    [Theory]
    [MemberData(nameof(Ways))]
    public void Multisampled_edges_look_as_they_do_forward(bool deferred, bool prepass) => graphics.Run(() =>
    {
        using LitStage stage = MakeScene();
        Color32[] jagged = PipelineHarness.Draw();
        (stage.Renderer.AAMethod, stage.Renderer.m_MSAA) = (AntiAliasingMethod.MSAA, MsaaQuality._4x);
        Color32[] forward = PipelineHarness.Draw();
        // Proves that multisampling is at work: over 300 of the 32400 pixels must have changed
        // clearly, or the comparisons below would hold for jagged pictures too.
        Assert.True(LitStage.CountDifferent(jagged, forward, allowed: 20) > 300);
        stage.UseDeferred(deferred);
        stage.Switch<DepthPrepassFeature>(prepass);

        // Without a depth copy that has samples, shadows are looked up at each sample and not at the pixel's middle.
        if (deferred && !prepass && !LayeredDevice.IsPlayed)
            Assert.InRange(LitStage.CountDifferent(forward, PipelineHarness.Draw(), allowed: 20), 0, 60);
        else
            AssertLike(forward);
    });

    [Fact]
    public void The_shipped_deferred_renderer_draws_that_picture_too() => graphics.Run(() =>
    {
        using LitStage stage = MakeScene();
        stage.Camera.GetDrovanAdditionalCameraData().rendererIndex = stage.Asset.rendererDataList.FindIndex(static r => r!.m_RendererName == "Deferred");
        Assert.Contains("Deferred Pass: runs", LitStage.Report());
        PictureComparison.AssertLike(BackBuffer.Texture, "material-types-deferred");
    });

    [Theory]
    [MemberData(nameof(Ways))]
    public void A_depth_texture_that_is_asked_for_is_the_one_that_a_copy_gives(bool deferred, bool prepass) => graphics.Run(() =>
    {
        using LitStage stage = MakeScene();
        stage.Renderer.ForceRequiresDepthTexture = true;
        float[] copied = DrawDepth();
        // Otherwise a frame that sets no depth texture would hand back the one of the first frame,
        // and the copy would be compared with itself.
        Shader.SetGlobalTexture(ShaderPropertyId._CameraDepthTexture, null);
        stage.UseDeferred(deferred);
        stage.Switch<DepthPrepassFeature>(prepass);

        Assert.InRange(copied.Zip(DrawDepth(), (a, b) => MathF.Abs(a - b)).Max(), 0, 1e-6f);
        Assert.Equal(1, copied[^1]);

        static float[] DrawDepth()
        {
            RenderPipelineHost.RenderFrame();
            return Pictures.Read<float>(Shader.GetGlobalTexture(ShaderPropertyId._CameraDepthTexture)!);
        }
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void G_buffer_and_lighting_are_sub_passes_of_one_native_pass_where_the_device_has_them(bool prepass) => graphics.Run(() =>
    {
        using LitStage stage = MakeScene();
        stage.UseDeferred(true);
        stage.Switch<DepthPrepassFeature>(prepass);
        string report = LitStage.Report();

        // Collects the passes that run inside native pass 1, each with its sub-pass, and skips the
        // lines between that tell what a pass takes. A pass "GBufferPass: runs" followed by "in
        // native render pass 1, sub-pass 1" becomes "GBufferPass 1".
        string[] inside = [.. Regex.Matches(report, @"\d  ([^:\n]+): runs\n(?: +takes.*\n)* +in native render pass 1, sub-pass (\d)")
            .Select(static match => $"{match.Groups[1]} {match.Groups[2]}")];
        // A prepass takes sub-pass 1 and moves the others up by one. The opaque and transparent
        // passes after the lighting share the last sub-pass.
        string[] expected = prepass
            ? ["Depth Prepass 1", "GBufferPass 2", "Deferred Pass 3", "Draw Opaque Only Pass 4", "Draw Transparent Pass 4"]
            : ["GBufferPass 1", "Deferred Pass 2", "Draw Opaque Only Pass 3", "Draw Transparent Pass 3"];
        Assert.Equal(LayeredDevice.IsPlayed ? expected : [], inside);
        // On a device without native passes the G-buffer is handed over as textures, which the
        // report lists as taken; inside one native pass no such line may appear.
        Assert.Equal(!LayeredDevice.IsPlayed, report.Contains("takes _GBuffer"));
    });

    [Fact]
    public void The_gizmo_pass_leaves_the_depth_of_the_scene_in_the_window() => graphics.Run(() =>
    {
        using LitStage stage = MakeScene();
        Color32[] before = PipelineHarness.Draw();
        PipelineHarness.Pipeline.Renderers[0].AddRendererBasePass(new DrawGizmosPass(), int.MaxValue);
        Assert.Equal(before, PipelineHarness.Draw());

        // Just before the far plane: it covers the background and nothing else.
        Material behind = new(TestShaders.Make("""
            @shader Test
            @pass One
            @cull Off
            @vertex
            void main() { gl_Position = vec4(vec2(gl_VertexID >> 1, gl_VertexID & 1) * 4.0 - 1.0, 0.9999, 1.0); }
            @fragment
            layout(location = 0) out vec4 color;
            void main() { color = vec4(1.0, 0.0, 1.0, 1.0); }
            """));
        // The window is set as target without a clear, so the depth that the frame left there
        // decides where the triangle shows. Its corners (-1, -1), (-1, 3) and (3, -1) make it
        // cover the whole picture.
        TestShaders.Run(commands =>
        {
            commands.SetRenderTarget(BackBuffer.Texture);
            commands.DrawFullScreen(behind);
        });
        Color32[] after = Pictures.Read(BackBuffer.Texture);
        // The first pixel shows the scene and must keep its colour, which fails if the depth was
        // lost. The last shows background and must turn magenta, which fails if nothing was drawn.
        Assert.Equal((before[0], new Color32(255, 0, 255)), (after[0], after[^1]));
    });

    /// <summary>Simple surfaces are flat here: forward they are lit at their vertices.</summary>
    private static LitStage MakeScene()
    {
        // The stage comes first because its constructor turns the fog off: fog set earlier would
        // be gone, and would be remembered as the state to go back to.
        var stage = new LitStage(240, 135);
        stage.Look(new Vector3(0, 2.5f, -5.5f), new Vector3(0, 0.6f, 0));
        stage.Sun.Shadows = LightShadows.Soft;
        (SceneLighting.Fog, SceneLighting.FogMode, SceneLighting.FogColor) = (true, FogMode.Linear, new Color(0.6f, 0.7f, 0.8f));
        (SceneLighting.FogStartDistance, SceneLighting.FogEndDistance) = (5, 30);
        stage.AddFloor(12);
        stage.AddLamp(LightType.Point, new Vector3(-2, 1.5f, -1.5f), 5, new Color(1, 0.6f, 0.2f));

        var size = new Vector3(1.5f);
        stage.Add(PrimitiveKind.Sphere, new Vector3(-3.6f, 0.75f, 0), size, new Color(0.9f, 0.7f, 0.3f)).SharedMaterial!.SetFloat("_Metallic", 0.6f);
        stage.Add(PrimitiveKind.Sphere, new Vector3(-1.8f, 0.75f, 0), size, new Color(0.7f, 0.1f, 0.1f), "Drovan/ClearCoat");
        stage.Add(PrimitiveKind.Cube, new Vector3(0, 0.75f, 0.5f), size, new Color(0.3f, 0.4f, 0.9f), "Drovan/SimpleLit").ReceiveShadows = false;
        stage.Add(PrimitiveKind.Sphere, new Vector3(1.8f, 0.75f, 0), size, new Color(0.3f, 0.7f, 0.2f), "Drovan/Foliage");
        stage.Add(PrimitiveKind.Sphere, new Vector3(3.6f, 0.75f, 0), size, new Color(0.9f, 0.3f, 0.8f), "Drovan/Unlit");
        Material dull = stage.Add(PrimitiveKind.Sphere, new Vector3(0.8f, 0.4f, -2), new Vector3(0.8f), new Color(0.2f, 0.2f, 0.2f)).SharedMaterial!;
        // Add makes a new material for each object, so the keyword changes this sphere alone.
        dull.EnableKeyword("_SPECULARHIGHLIGHTS_OFF");
        return stage;
    }

    /// <summary>The edges of shadows may fall to the other side of a pixel's middle.</summary>
    private static void AssertLike(Color32[] forward, int allowed = 3) =>
        Assert.InRange(LitStage.CountDifferent(forward, PipelineHarness.Draw(), allowed), 0, 8);
}
