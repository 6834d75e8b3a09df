/*
 * Draws small scenes under the game's five quality levels and checks pixels, object counts and
 * device answers. Two tests set levels through ScalabilitySettings and one through the script's
 * Quality calls, all on a LitStage made for that test. The tests that look at pixels run inside
 * graphics.Run, while the one that steps the script stays outside it. _state loads the shipped
 * levels and must be disposed after the test.
 */
using System.Numerics;
using Drovan;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Harness;
using Tests.Lighting;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;
using Quality = Game.Calls.Quality;
using SceneType = Game.Calls.SceneType;

namespace Tests.QualityLevels;

/// <summary>The game's own five levels.</summary>
public sealed class ShippedLevelTests(GraphicsThread graphics) : ScriptTest
{
    private static readonly int[] Levels = [0, 1, 2, 3, 4];

    /// <summary>
    /// xUnit builds a new instance of the class for every test, so a test starts with its own state
    /// and Dispose ends it before the base class cleans up.
    /// </summary>
    private readonly QualityState _state = new();

    public override void Dispose()
    {
        _state.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Returns the cube's renderer so that a caller can add components to the object that casts the
    /// shadow.
    /// </summary>
    private static MeshRenderer SetUpScene(LitStage stage)
    {
        stage.Sun.Shadows = LightShadows.Soft;
        stage.Camera.GameObject.AddComponent<DrovanAdditionalCameraData>()!.enablePostProcess = true;
        stage.AddFloor();
        return stage.Add(PrimitiveKind.Cube, Vector3.UnitY, new Vector3(2));
    }

    /// <summary>The script cannot call from the thread that draws.</summary>
    private ScalabilitySettings LoadForWeakDevice()
    {
        ScalabilitySettings settings = _state.LoadShipped();
        // GetDeviceQualityLevel is called for its effect, as its result is dropped. It comes after
        // the graphic level is set and before a caller picks a quality level.
        settings.SetTamberGraphicLevel(2);
        settings.GetDeviceQualityLevel();
        return settings;
    }

    [Fact]
    public void Each_draws_the_suns_shadow_and_another_picture() => graphics.Run(() =>
    {
        using var stage = new LitStage(96, 54);
        SetUpScene(stage);
        ScalabilitySettings settings = LoadForWeakDevice();
        settings.SetCurrentSceneType((int)SceneType.Battle);
        float longestStep = Time.MaximumDeltaTime;
        // Level 0 is appended again, so six pictures are drawn: 0, 1, 2, 3, 4, 0. The last one
        // shows whether anything of the higher levels stays behind.
        Color32[][] pictures = [.. Levels.Append(0).Select(level =>
        {
            Assert.True(settings.SetQualityLevel(DevicePlatform.Android, level));
            return PipelineHarness.Draw();
        })];

        // The floor to the left of the cube must be more than 40 steps of green darker than the
        // floor to its right, which holds only if the sun's shadow is drawn at that level.
        foreach (Color32[] picture in pictures)
            Assert.True(stage.At(picture, new Vector3(-1.7f, 0, 0.6f)).G < stage.At(picture, new Vector3(1.7f, 0, 0)).G - 40);
        // Neighbouring levels are compared, 0 with 1 up to 3 with 4, so two levels further apart
        // could still look alike.
        Assert.All(Levels[1..], level => Assert.NotEqual(pictures[level - 1], pictures[level]));
        Assert.Equal(pictures[0], pictures[^1]);
        Assert.Equal(longestStep, Time.MaximumDeltaTime);
        Assert.DoesNotContain(EngineLog.Lines, static line => line.Level == LogLevel.Warning);
    });

    [Fact]
    public void The_script_steps_through_them_and_leaves_nothing_behind()
    {
        using var stage = new LitStage(32, 18);
        SetUpScene(stage).GameObject.AddComponent<CharacterShadowController>();
        _state.LoadShipped();
        Assert.True(Quality.IsLoaded);
        // Range(2, 6) gives the inputs 2 to 7. Ratings 2 to 6 become levels 0 to 4, and 7 is held
        // at 4, the highest level.
        Assert.Equal([0, 1, 2, 3, 4, 4], Enumerable.Range(2, 6).Select(Quality.RateDevice));
        Quality.SetSceneType(SceneType.Battle);
        (int Objects, long TextureBytes) Round()
        {
            foreach (int level in Levels)
            {
                Quality.SetLevel(level);
                MainLoop.RunFrame(0.02f);
                RenderPipelineHost.RenderFrame();
                Assert.Equal($"pipeline-{level}", DrovanRenderPipeline.asset!.Name);
            }
            // Measured after the last level of a round, so every result describes the same state,
            // level 4.
            return (ObjectRegistry.All<EngineObject>().Count, Texture.TotalMemory);
        }

        // The first round may create things that are made once and kept. The second gives the
        // numbers that the ten later rounds must not exceed.
        Round();
        (int objects, long bytes) = Round();
        for (int round = 0; round < 10; round++)
        {
            (int objectsNow, long bytesNow) = Round();
            Assert.True(objectsNow <= objects && bytesNow <= bytes, $"{objects} objects and {bytes} bytes have grown to {objectsNow} and {bytesNow}");
        }
    }

    [Fact]
    public void Anti_aliasing_is_chosen_after_the_device_was_tried() => graphics.Run(() =>
    {
        using var stage = new LitStage(32, 18);
        ScalabilitySettings settings = LoadForWeakDevice();
        settings.SetQualityLevel(DevicePlatform.Android, 0);
        // Read after the level is set, because the pipeline asset in use changes with the level.
        FrameGraphRendererData renderer = DrovanRenderPipeline.asset!.rendererDataList[0]!;
        // Methods 1 and 2 give MSAA and FXAA, while 3 and the unknown 9 both end as None. MSAA
        // comes first, so the None after it also shows that an earlier choice is taken back.
        AntiAliasingMethod[] methods = [.. new[] { 1, 3, 2, 9 }.Select(method =>
        {
            settings.SetAntiAliasingMethod(method);
            return renderer.AAMethod;
        })];
        Assert.Equal([AntiAliasingMethod.MSAA, AntiAliasingMethod.None, AntiAliasingMethod.FXAA, AntiAliasingMethod.None], methods);
        Assert.True(GameObject.Find("MSAA") == null);
        Assert.Equal(GraphicsCapabilities.Current.SupportsFormat(GraphicsFormat.Astc4x4UNorm, FormatUsage.Sample), settings.IsDeviceSupported());
    });

    [Fact]
    public void A_device_that_draws_nothing_fails_its_tests()
    {
        using var stage = new LitStage(32, 18);
        // Nothing here goes through graphics.Run, and both trials must then answer false instead
        // of throwing.
        Assert.Equal((false, false), (ScalabilitySettings.IsASTCSupported(), ScalabilitySettings.TestMSAARuntime(2)));
    }

    [Fact]
    public void The_mip_limit_and_cull_distances_act_on_what_is_drawn_already() => graphics.Run(() =>
    {
        using var stage = new LitStage(32, 18);
        var texture = new Texture2D(2, 2);
        texture.SetPixels([.. Enumerable.Repeat(new Color(1, 0, 0), 4)]);
        // The 2x2 texture is red and its single-pixel second level green, so the colour on screen
        // tells which level was sampled. Apply must not rebuild the mipmaps, or the green would be
        // lost.
        texture.SetPixels([new Color(0, 1, 0)], mipLevel: 1);
        texture.Apply(updateMipmaps: false);
        MeshRenderer cube = stage.Add(PrimitiveKind.Cube, Vector3.Zero, new Vector3(3), Color.White, "Drovan/Unlit");
        cube.SharedMaterial!.MainTexture = texture;
        cube.GameObject.Layer = 8;
        Color32 Middle() => stage.At(PipelineHarness.Draw(), Vector3.Zero);
        // Layer 8, the cube's, gets the distance under test and the other 31 layers get 1.
        void SeeUpTo(float distance) => stage.Camera.LayerCullDistances = [.. Enumerable.Range(0, 32).Select(layer => layer == 8 ? distance : 1)];

        Assert.Equal(new Color32(255, 0, 0), Middle());
        // A limit of 3 goes past the two levels of this texture, so the smallest one is drawn.
        Texture.GlobalMipmapLimit = 3;
        Assert.Equal(new Color32(0, 255, 0), Middle());
        texture.IgnoreMipmapLimit = true;
        SeeUpTo(6.5f); // the cube's nearest edge is 6 away
        Assert.Equal(new Color32(255, 0, 0), Middle());
        // 5.5 ends before the cube's nearest edge at 6, so the cube is left out and the middle
        // loses its red.
        SeeUpTo(5.5f);
        Assert.InRange(Middle().R, 0, 100);
    });
}
