/*
 * Checks clustered lighting against a reference, the same floor drawn by a plain shader that loops
 * over the additional lights. AssertLikePlainLoop renders and reads a clustered frame, then
 * DrawPlainLoop swaps the floor's material, renders again and puts the material back. The
 * reference takes its lamp count from the renderer's last frame, so it has to follow a frame of
 * the same scene. Other tests compare whole pictures before and after a change, look for passes in
 * the render report, or read the index, bin and tile tables themselves.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;
using static Drovan.Rendering.AdditionalLightsUsage;

namespace Tests.Lighting;

[Trait(LayeredDevice.Trait, LayeredDevice.Too)]
public sealed class ClusterTests(GraphicsThread graphics)
{
    /// <summary>A simple surface that asks every lamp, and knows nothing of clusters.</summary>
    private const string PlainLoop = """
        @shader PlainLoop
        @property color _BaseColor 1 1 1 1 main instanced
        @pass Forward ForwardOnly
        @shared
        #define _ADDITIONAL_LIGHTS 1
        #include "Lit/forward.glsl"
        @fragment
        uniform int _Lamps;
        layout(location = 0) out vec4 color;
        void main()
        {
            vec3 n = normalize(worldNormal);
            vec3 light = vertexAmbient + _MainLightColor.rgb * max(dot(n, _MainLightPosition.xyz), 0.0);
            for (int i = 0; i < _Lamps; i++)
            {
                LightSample lamp = additionalLight(uint(i), worldPosition);
                light += lamp.color * max(dot(n, lamp.direction), 0.0);
            }
            color = vec4(light * _BaseColor.rgb, 1.0);
        }
        """;

    /// <summary>
    /// DrawPlainLoop makes it on first use and keeps it for later draws.
    /// </summary>
    private static Shader? s_plainLoop;

    public static TheoryData<AdditionalLightsUsage> Modes => [LightClusterCPU, LightClusterGPU];

    [Theory]
    [InlineData(LightClusterCPU, false)]
    [InlineData(LightClusterCPU, true)]
    [InlineData(LightClusterGPU, false)]
    [InlineData(LightClusterGPU, true)]
    public void Clusters_light_a_floor_as_a_plain_loop_over_all_lamps_does(AdditionalLightsUsage mode, bool deferred) => graphics.Run(() =>
    {
        using LitStage stage = MakeStage(mode, out MeshRenderer floor);
        stage.UseDeferred(deferred);
        // The fixed seed gives the same lamps in each run, which the stored picture "many-lamps"
        // depends on.
        var random = new Random(7);
        AssertLikePlainLoop(stage, floor);
        stage.AddLamp(LightType.Directional, default, 1, new Color(0.2f, 0, 0));
        stage.AddLamp(LightType.Directional, default, 1, new Color(0, 0, 0.3f));
        // Both lamps above have intensity 1, so 1.01 puts the sun just ahead of them.
        stage.Sun.Intensity = 1.01f; // it stays the main light
        stage.Sun.Color = new Color(0.2f, 0.2f, 0.2f);
        AssertLikePlainLoop(stage, floor);

        int lamps = 0;
        // These are totals and not additions: the step to 24 adds nineteen lamps to the five
        // already there. The two directional lamps from above are not counted.
        foreach (int wanted in (int[])[1, 2, 5, 24, LayeredDevice.IsPlayed ? 200 : 32])
        {
            // A pixel that has reached full white hides a missing or doubled lamp; dimming the
            // lamps after the first 32 makes that rarer.
            for (; lamps < wanted; lamps++)
                AddRandomLamp(stage, random).Intensity = lamps < 32 ? 3 : 0.5f;
            AssertLikePlainLoop(stage, floor);
            if (lamps == 24)
                PictureComparison.AssertLike(BackBuffer.Texture, "many-lamps");
        }
    });

    [Theory]
    [MemberData(nameof(Modes))]
    public void Clusters_follow_the_camera_and_its_target(AdditionalLightsUsage mode) => graphics.Run(() =>
    {
        using LitStage stage = MakeStage(mode, out MeshRenderer floor);
        var random = new Random(11);
        for (int i = 0; i < 30; i++)
            AddRandomLamp(stage, random);
        DrovanAdditionalCameraData data = stage.Camera.GetDrovanAdditionalCameraData();
        // Different remainders of the view number switch the settings, so they meet in changing
        // combinations: view 1 has a partial rect and scale 0.7, view 4 has scale 0.7 with forced
        // dynamic resolution, and view 5 has a partial rect and no perspective.
        for (int view = 0; view < 12; view++)
        {
            stage.Look(new Vector3(random.Next(-8, 8), 0.5f + random.Next(6), random.Next(-8, 8)), new Vector3(0.5f, 0, 0.5f));
            // Multiplied from the right, this turns the camera about its own view axis: it still
            // looks at the same point, but the floor lies at a slant to the tiles.
            stage.Camera.Transform.Rotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, random.NextSingle());
            (stage.Camera.FieldOfView, stage.Camera.NearClipPlane, stage.Camera.FarClipPlane) =
                (random.Next(30, 110), 0.05f + random.NextSingle(), random.Next(12, 400));
            stage.Camera.Rect = view % 4 == 1 ? new Rect(0.3f, 0.2f, 0.6f, 0.7f) : new Rect(0, 0, 1, 1);
            stage.Camera.Aspect = view % 5 == 2 ? 1 : 0;
            stage.Camera.Orthographic = view % 6 == 5;
            stage.Renderer.RenderScale = view % 3 == 1 ? 0.7f : 1;
            data.DynamicResolutionSettings = new DynamicResolutionSettings { enabled = view % 2 == 0, forceResolution = true, forcedPercentage = 60 };
            AssertLikePlainLoop(stage, floor);
        }

        // This target is upright, while the stage is 160 x 90, so a grid kept from the former size
        // would not match. The pixels are read from it and not from the back buffer.
        data.m_CameraRenderTarget = Pictures.Target(70, 120);
        AssertLikePlainLoop(stage, floor, data.m_CameraRenderTarget);
    });

    /// <summary>The second camera gets the first one's buffers from the pool, and fills them while that one's draws are under way.</summary>
    [Theory]
    [MemberData(nameof(Modes))]
    public void An_overlay_camera_leaves_the_lamps_of_its_base_alone(AdditionalLightsUsage mode) => graphics.Run(() =>
    {
        using LitStage stage = MakeStage(mode, out _);
        stage.AddLamp(LightType.Point, new Vector3(3, 1, 4), 3, new Color(1, 0, 0)).Intensity = 3;
        stage.AddLamp(LightType.Point, new Vector3(-3, 1, -3), 3, new Color(0, 1, 0)).Intensity = 3;
        Color32[] alone = PipelineHarness.Draw();

        Camera overlay = stage.Pipeline.Make<Camera>("Overlay");
        overlay.CullingMask = 1 << 9;
        // With the same pose, the overlay sees the same lamps from the same place, so its own
        // light data is filled as well, while its mask lets only layer 9 through.
        overlay.Transform.SetPose(stage.Camera.Transform.Position, stage.Camera.Transform.Rotation);
        overlay.GetDrovanAdditionalCameraData().renderType = CameraRenderType.Overlay;
        stage.Camera.GetDrovanAdditionalCameraData().cameraStack.Add(overlay);
        Assert.Equal(0, LitStage.CountDifferent(alone, PipelineHarness.Draw(), allowed: 3));
    });

    [Theory]
    [MemberData(nameof(Modes))]
    public void More_lamps_than_there_is_room_for_only_leave_light_out(AdditionalLightsUsage mode) => graphics.Run(() =>
    {
        using LitStage stage = MakeStage(mode, out MeshRenderer floor);
        Color32[] dark = PipelineHarness.Draw();
        var random = new Random(3);
        for (int i = 0; i < 300; i++)
            AddRandomLamp(stage, random).Intensity = 0.3f;
        Color32[] clustered = PipelineHarness.Draw();
        Color32[] all = DrawPlainLoop(floor, BackBuffer.Texture);

        // Two bounds together: the lamps must visibly change more than 1000 pixels, so dropping
        // them all would fail, and no pixel may be greener than the plain loop makes it by more
        // than 2, so no light is added or counted twice.
        Assert.True(LitStage.CountDifferent(dark, clustered, allowed: 10) > 1000);
        Assert.DoesNotContain(clustered.Zip(all), static pair => pair.First.G > pair.Second.G + 2);
    });

    [Theory]
    [InlineData(LightClusterCPU, "JobLightCluster")]
    [InlineData(LightClusterGPU, "Slice-Culling")]
    public void Only_lamps_need_clusters(AdditionalLightsUsage mode, string pass) => graphics.Run(() =>
    {
        using LitStage stage = MakeStage(mode, out _);
        // The first value tells whether the report names the default light pass, the second
        // whether the cluster pass runs. The sun without lamps gives only the first, no light at
        // all gives neither, and a lamp gives only the second.
        Assert.Equal((true, false), Passes());
        stage.Sun.Enabled = false;
        Assert.Equal((false, false), Passes());
        stage.AddLamp(LightType.Point, Vector3.UnitY, 3, Color.White);
        Assert.Equal((false, true), Passes());
        Assert.True(stage.At(PipelineHarness.Draw(), Vector3.Zero).G > 150);

        (bool, bool) Passes() => LitStage.Report() is var report ? (report.Contains("Default Addition Light"), report.Contains(pass + ": runs")) : default;
    });

    [Theory]
    [InlineData(0, 1)]
    [InlineData(float.NaN, 1)]
    [InlineData(5, float.NaN)]
    [InlineData(5, float.PositiveInfinity)]
    public void A_broken_lamp_leaves_the_picture_as_it_is(float range, float intensity) => graphics.Run(() =>
    {
        using LitStage stage = MakeStage(PerObjectLight, out _);
        stage.UseDeferred(true); // every pixel asks every lamp
        Color32[] before = PipelineHarness.Draw();
        stage.AddLamp(LightType.Point, Vector3.UnitY, range, Color.White).Intensity = intensity;
        // NaN spreads through each sum it enters, so a lamp let through could spoil pixels far
        // outside its range. That is why no difference at all is allowed.
        Assert.Equal(0, LitStage.CountDifferent(before, PipelineHarness.Draw(), allowed: 0));
    });

    [Fact]
    public void A_pass_that_nobody_needs_still_ends_its_jobs()
    {
        using LitStage stage = MakeStage(LightClusterCPU, out _);
        stage.AddLamp(LightType.Point, Vector3.UnitY, 3, Color.White);
        // With both drawing features off nothing reads the clusters, and the pass is culled. Jobs
        // scheduled for it would then have no one to wait for them, so HasJobs has to be false
        // after the frame.
        stage.Switch<DrawOpaqueFeature>(false);
        stage.Switch<DrawTransparentFeature>(false);

        Assert.Contains("JobLightCluster: culled", LitStage.Report());
        Assert.False(PipelineHarness.Pipeline.Renderers[0].Passes.Select(p => p.rendererBasePass).OfType<JobLightCluster>().Single().HasJobs);
    }

    /// <summary>A cluster that names every lamp would give the right picture too.</summary>
    [Theory]
    [MemberData(nameof(Modes))]
    public void Tiles_and_bins_leave_out_what_cannot_reach_them(AdditionalLightsUsage mode) => graphics.Run(() =>
    {
        using LitStage stage = MakeStage(mode, out _);
        // Looking from the origin along Z makes a lamp's Z its depth: the two point lights reach
        // from 18 to 22, and the spot stands at 10 and shines sideways.
        stage.Look(Vector3.Zero, Vector3.UnitZ);
        stage.AddLamp(LightType.Point, new Vector3(-8, 0, 20), 2, Color.White);
        stage.AddLamp(LightType.Spot, new Vector3(1, 0, 10), 5, Color.White).Transform.Rotation = Rotation.LookAlong(Vector3.UnitX, Vector3.UnitY);
        stage.AddLamp(LightType.Point, new Vector3(0, 8, 20), 2, Color.White);
        RenderPipelineHost.RenderFrame();

        // The same tables have other names depending on whether they go up as constant blocks or
        // as buffers.
        bool inBlocks = mode == LightClusterCPU && !LayeredDevice.IsPlayed;
        uint[] indices = Read(inBlocks ? "cb_lightIndices" : "lightIndexBuffer");
        uint[] bins = Read(inBlocks ? "cb_AdditionalLightsZBins" : "_AdditionalLightsZBins");
        uint[] tiles = Read(inBlocks ? "cb_AdditionalLightsTiles" : "_AdditionalLightsTiles");
        var depths = new DepthBins(stage.Camera.NearClipPlane, stage.Camera.FarClipPlane);
        int size = DrovanRenderPipeline.s_TileSize;

        Assert.Equal([1u, 0u, 2u], indices[..3]); // by depth, equal ones as they came
        // A bin holds a range of places in the sorted list, the first in the low half and the last
        // in the high half: depth 20 gives places 1 to 2, depth 10 gives 0 to 0, and uint.MaxValue
        // means no lamp. As a sphere the spot would reach from 5 to 15, so the empty bins at 7 and
        // 13 show that its cone is what counts.
        Assert.Equal([uint.MaxValue, 0, uint.MaxValue, 0x00020001, uint.MaxValue], ((float[])[7, 10, 13, 20, 23]).Select(Bin));
        // A tile has one bit for each place in the sorted list. Left of the middle is place 1,
        // lamp 0, hence 0b010; to the right is the spot at place 0; and above is lamp 2 at place
        // 2.
        Assert.Equal([0b010u, 0, 0b001, 0b100], ((Vector2[])[new(49, 45), new(70, 45), new(110, 45), new(80, 76)]).Select(Tile));

        // Bins are even steps of the square root of the depth, so they are thinner near the
        // camera.
        uint Bin(float depth) => bins[(int)(MathF.Sqrt(depth) * depths.maxZFactor) - depths.zBinOffset];
        // Tiles lie row by row with WordsPerTile words each. Only the first word is read, which
        // has room for the bits of three lamps.
        uint Tile(Vector2 pixel) => tiles[((int)pixel.Y / size * (stage.Width / size) + (int)pixel.X / size) * TileGrid.WordsPerTile];
        static uint[] Read(string name)
        {
            var buffer = (GraphicsBuffer)Shader.GlobalValues[Shader.PropertyToId(name)].Resource!;
            var words = new uint[buffer.ByteSize / 4];
            buffer.GetData<uint>(words);
            return words;
        }
    });

    private static LitStage MakeStage(AdditionalLightsUsage mode, out MeshRenderer floor)
    {
        var stage = new LitStage(160, 90);
        stage.UseLamps(mode);
        // A nearly dark sun leaves the picture to the lamps, so their errors are not drowned.
        stage.Sun.Intensity = 0.02f;
        stage.Look(new Vector3(0, 7, -10), new Vector3(0, 0, -1));
        floor = stage.AddFloor(24);
        return stage;
    }

    /// <summary>Every second one is a spot light, up to very wide ones, at any slant.</summary>
    private static Light AddRandomLamp(LitStage stage, Random random)
    {
        // Lamps hang 0.5 to 1.5 high and have a range of 2 to 5, so each one's sphere reaches down
        // to height zero.
        var place = new Vector3(random.NextSingle() * 16 - 8, 0.5f + random.NextSingle(), random.NextSingle() * 14 - 7);
        var color = new Color(random.NextSingle(), random.NextSingle(), random.NextSingle());
        Light lamp = stage.AddLamp(random.Next(2) == 0 ? LightType.Spot : LightType.Point, place, 2 + 3 * random.NextSingle(), color);
        // The list goes beyond 180 degrees, where the tangent of half the angle turns negative and
        // a simple cone test would go wrong.
        lamp.SpotAngle = ((float[])[40, 90, 130, 160, 175, 200])[random.Next(6)];
        lamp.InnerSpotAngle = lamp.SpotAngle * 0.9f;
        lamp.Intensity = 3;
        lamp.Transform.Rotation = Rotation.FromEuler(new Vector3(random.Next(10, 90), random.Next(360), 0));
        return lamp;
    }

    private static void AssertLikePlainLoop(LitStage stage, MeshRenderer floor, RenderTexture? target = null)
    {
        RenderPipelineHost.RenderFrame();
        target = target != null ? target : BackBuffer.Texture;
        // Read before the reference is drawn, because that draw goes into the same target and
        // replaces the picture.
        Color32[] clustered = Pictures.Read(target);
        Assert.Equal(0, LitStage.CountDifferent(clustered, DrawPlainLoop(floor, target), allowed: 2));
    }

    /// <summary>Right after a frame of the same scene.</summary>
    private static Color32[] DrawPlainLoop(MeshRenderer floor, RenderTexture target)
    {
        Material own = floor.SharedMaterial!;
        if (s_plainLoop == null)
            s_plainLoop = TestShaders.Make(PlainLoop);
        floor.SharedMaterial = new Material(s_plainLoop) { Color = own.Color };
        // This is the count the renderer itself kept, so both pictures are made from the same
        // lamps.
        floor.SharedMaterial.SetFloat("_Lamps", PipelineHarness.Pipeline.Renderers[0].renderingData.lightData.additionalLightsCount);
        RenderPipelineHost.RenderFrame();
        floor.SharedMaterial = own;
        return Pictures.Read(target);
    }
}
