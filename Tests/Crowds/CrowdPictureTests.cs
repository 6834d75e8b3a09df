/*
 * Draws crowds on a real graphics thread and checks them by pixels, reference pictures, draw
 * counts and the instance counts that the culling kernel writes. CrowdStage builds the scene and
 * the figures, Crowd turns figures into a GpuDrivenNpc, and Frame moves the time on by the given
 * seconds and renders. A figure's route is a loop of nodes, each with a place, a heading and a
 * time, and where it stands follows from the time alone. Each test runs inside graphics.Run, and a
 * stage lives for one test.
 */
using System.Numerics;
using Drovan.Rendering;
using Drovan.RenderPipeline.NPC;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;

namespace Tests.Crowds;

/// <summary>What the crowd's kernel and shaders make of its data.</summary>
public sealed class CrowdPictureTests(GraphicsThread graphics)
{
    /// <summary>
    /// Height above a figure's place at which the tests look for its pixels.
    /// </summary>
    private const float Chest = 0.5f;

    /// <summary>
    /// All four colours are alike, so the choice among them can't change the picture.
    /// </summary>
    private static ClothColorGroup AllIn(Color color) => new() { clothColor0 = color, clothColor1 = color, clothColor2 = color, clothColor3 = color };

    /// <summary>Each walks round a square of its own in eight seconds, from another point on.</summary>
    private static NpcData[] Thousand(CrowdStage stage) => [.. Enumerable.Range(0, 1000).Select(i =>
    {
        // Forty columns and 25 rows, 2.4 apart. The division is between integers, so figure 41
        // stands in column 1 of row 1, at x = -45.6 and z = 2.4.
        var corner = new Vector3((i % 40 - 20) * 2.4f, 0, i / 40 * 2.4f);
        NpcData figure = stage.Figure(8, (corner, 0, 0), (corner + new Vector3(0, 0, 1.5f), 90, 2), (corner + new Vector3(1.5f, 0, 1.5f), 180, 4), (corner + new Vector3(1.5f, 0, 0), 270, 6));
        // Shifts the figure's time by whole seconds from 0 to 7: neighbours get 0, 5, 2, 7, 4, 1,
        // 6, 3 and so do not walk in step.
        figure.npcParm0.Z += i * 5 % 8;
        figure.npcParm1.X = i % 6;
        return figure;
    })];

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void A_thousand_figures_walk_and_cast_shadows_with_one_draw_for_each_pass_and_cascade(bool withPrepass, bool deferred) => graphics.Run(() =>
    {
        using var stage = new CrowdStage(384, 216);
        stage.Switch<MainLightShadowFeature>(true);
        stage.Switch<DepthPrepassFeature>(withPrepass);
        stage.Switch<DrawOpaqueFeature>(!deferred);
        stage.Switch<DeferredFeature>(deferred);
        stage.Sun.Shadows = LightShadows.Hard;
        stage.Camera.Transform.SetPose(new Vector3(0.5f, 3, -2.5f), Rotation.FromEuler(new Vector3(32, 0, 0)));
        TestScene.Add(stage.Pipeline, PrimitiveKind.Cube, new Vector3(0, -0.5f, 30), new Vector3(120, 1, 80), new Color(0.45f, 0.62f, 0.35f), "Drovan/SimpleLit");
        // The draws of the scene alone are counted before the crowd exists, so that they can be
        // taken off later.
        int withoutCrowd = CrowdStage.Frame().Draws;
        stage.Crowd(Thousand(stage), crowd => crowd.npcRenderData.TurnSpeed = 4);

        // Shadows use the culling of the frame before, so this frame prepares the one that is
        // measured.
        CrowdStage.Frame(1.2f);
        DeviceStatistics frame = CrowdStage.Frame();

        int cascades = stage.Camera.GetComponent<DrovanAdditionalCameraData>()!.GetOrCreateFrameGraphRenderer()!.renderingData.shadowData.mainLightShadowCascadesCount;
        // However many figures there are, one dispatch culls them, and the crowd takes one draw
        // for each cascade, one for its colours and one more with the prepass.
        Assert.Equal((1, cascades + (withPrepass ? 2 : 1)), (frame.Dispatches, frame.Draws - withoutCrowd));
        PictureComparison.AssertLike(BackBuffer.Texture, "crowd");
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    [Trait(LayeredDevice.Trait, LayeredDevice.Too)]
    public void The_device_counts_the_figures_that_the_processor_finds_in_view(bool orthographic) => graphics.Run(() =>
    {
        using var stage = new CrowdStage(32, 18);
        NpcData[] figures = Thousand(stage);
        GpuDrivenNpc crowd = stage.Crowd(figures);
        (stage.Camera.Orthographic, stage.Camera.OrthographicSize) = (orthographic, 9);
        Bounds mesh = crowd.npcRenderData.mesh!.Bounds;
        // The sphere around a figure's origin reaches to the farthest corner of the mesh's bounds,
        // and a quarter more. The counts are compared exactly, so this has to agree with the
        // kernel.
        float radius = (Vector3.Abs(mesh.Center) + mesh.Extents).Length() * 1.25f;
        var planes = new Plane[6];
        // A fixed seed gives the same five views in every run.
        var random = new Random(3);
        for (int view = 0; view < 5; view++)
        {
            stage.Camera.Transform.SetPose(new Vector3(random.Next(-20, 20), 4, -3), Rotation.FromEuler(new Vector3(random.Next(12), random.Next(-40, 40), 0)));
            CrowdStage.Frame(0.7f);
            Projections.FrustumPlanes(stage.Camera.WorldToCamera * stage.Camera.Projection, planes);
            int seen = figures.Count(figure =>
            {
                // The loop of eight seconds has four legs of two seconds. At 5 seconds legs is
                // 2.5, so the figure is halfway from node 2 to node 3. After node 3 the remainder
                // in Node leads back to node 0.
                float legs = ((float)Time.Now + figure.npcParm0.Z) % 8 / 2;
                Vector4 Node(int number) => figure.traceNodeDatas![number % 4].traceNodePosition;
                Vector3 place = Vector4.Lerp(Node((int)legs), Node((int)legs + 1), legs % 1).AsVector3();
                // A figure counts while its sphere touches the inside of every plane and begins no
                // farther than 50 from the camera.
                return planes.All(plane => Plane.DotCoordinate(plane, place) >= -radius) && stage.Camera.WorldToViewportPoint(place).Z - radius <= 50;
            });
            // Makes sure that the view holds some figures but not all, or equal counts would prove
            // little.
            Assert.InRange(seen, 50, 900);
            Assert.Equal([seen], CrowdStage.InstanceCounts(crowd.bufferWithArgs!));
        }

        // Facing away from the crowd, the camera must leave no instance at all.
        stage.Camera.Transform.Rotation = Rotation.FromEuler(new Vector3(0, 180, 0));
        CrowdStage.Frame();
        Assert.Equal([0], CrowdStage.InstanceCounts(crowd.bufferWithArgs!));
    });

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void A_figure_walks_its_loop_and_is_gone_outside_its_visible_time(bool culls, bool drawsDepthFirst) => graphics.Run(() =>
    {
        using var stage = new CrowdStage();
        NpcData figure = stage.Figure(8, (new(-2, 0, 0), 180, 1), (new(2, 0, 0), 180, 3), (new(2, 1.5f, 0), 180, 5));
        // The figure is visible until second 7 of its loop of 8.
        figure.npcParm0.Y = 7;
        stage.Crowd([figure], crowd => (crowd.useComputerCulling, crowd.useEarlyZ) = (culls, drawsDepthFirst));

        // On the way back from the last node, at the first, between two, on the way back again.
        foreach ((float seconds, float x, float y) in new[] { (0.5f, -1.5f, 0.1875f), (0.5f, -2, 0), (1, 0, 0), (2, 2, 0.75f), (2, 1, 1.125f) })
        {
            // The steps add up to 0.5, 1, 2, 4 and 6 seconds. The way back runs from second 5 to
            // second 9, which is second 1 of the next round. At 0.5 it is seven eighths done, so x
            // is 2 - 3.5 = -1.5 and y is 1.5 / 8 = 0.1875.
            CrowdStage.Frame(seconds);
            Assert.True(stage.Shows(x, y + Chest, 0) && !stage.Shows(x + 0.5f, y + Chest, 0) && !stage.Shows(x - 0.5f, y + Chest, 0), $"at {x}, {y}");
        }
        // This leads to second 7.5, past the visible time, so no pixel may show any red.
        CrowdStage.Frame(1.5f);
        Assert.All(Pictures.Read(BackBuffer.Texture), pixel => Assert.Equal(0, pixel.R));
    });

    /// <summary>
    /// The turn has the two seconds until the next node. From 300 to 60 is 120 degrees through 0,
    /// so even at speed 0 it goes at 60 a second and is at 0 after one second. At 180 a second it
    /// would reach 270 after 1.5 seconds, but stops at its goal of 120.
    /// </summary>
    [Theory]
    [InlineData(300, 60, 0, 1, 0)] // through 0, not through 180
    [InlineData(120, -120, 0, 1, 180)]
    [InlineData(0, 120, 60, 0.5f, 30)] // no slower than it needs to be done in time
    [InlineData(0, 120, 180, 0.5f, 90)]
    [InlineData(0, 120, 180, 1.5f, 120)]
    public void A_figure_turns_the_short_way_at_its_speed(float from, float to, float degreesASecond, float seconds, float heading) => graphics.Run(() =>
    {
        using var stage = new CrowdStage();
        stage.Camera.Transform.SetPose(new Vector3(0, 6, 0), Rotation.FromEuler(new Vector3(90, 0, 0)));
        var pointer = new Mesh();
        // A thin triangle that points along +z from the figure's origin and is seen from above, so
        // the place of its tip shows the heading.
        pointer.SetVertices([new(-0.3f, 0, 0), new(0, 0, 3), new(0.3f, 0, 0)]);
        pointer.SetNormals([Vector3.UnitY, Vector3.UnitY, Vector3.UnitY]);
        pointer.SetColors(new Color32[3]); // all of it is shirt
        pointer.SetIndices([0, 1, 2]);
        stage.Crowd([stage.Figure(4, (Vector3.UnitY / 100, to, 0), (Vector3.UnitY / 100, from, 2))], crowd =>
            (crowd.npcRenderData.mesh, crowd.npcRenderData.gpuDrivenBoneCount, crowd.npcRenderData.TurnSpeed) = (pointer, 0, float.DegreesToRadians(degreesASecond)));

        CrowdStage.Frame(seconds);

        (float x, float z) = MathF.SinCos(float.DegreesToRadians(heading));
        // Heading 0 is +z and 90 is +x, hence sine for x and cosine for z. The pixel lies two
        // units out on a pointer of three.
        Assert.True(stage.Shows(x * 2, 0, z * 2));
    });

    [Theory]
    [InlineData(0, 40)] // a ramp from the ground to far before the cascades' near planes
    [InlineData(60, 70)] // wholly before them
    public void A_figure_that_reaches_towards_the_sun_throws_its_whole_shadow(float bottom, float top) => graphics.Run(() =>
    {
        using var stage = new CrowdStage();
        stage.Switch<MainLightShadowFeature>(true);
        stage.Sun.Shadows = LightShadows.Hard;
        // The sun shines straight down, so the shadow on the ground has the outline of the roof
        // seen from above.
        stage.Sun.Transform.Rotation = Rotation.FromEuler(new Vector3(90, 0, 0));
        stage.Camera.Transform.SetPose(new Vector3(0, 1, -2), Rotation.FromEuler(new Vector3(25, 0, 0)));
        TestScene.Add(stage.Pipeline, PrimitiveKind.Cube, new Vector3(0, -0.5f, 0), new Vector3(40, 1, 40), Color.White, "Drovan/SimpleLit");
        var roof = new Mesh();
        // The roof runs from a tip at z = 4 to a far edge at z = -5. With bottom 0 the tip is 4
        // below the ground, and the roof comes out of it at about z = 3.2, beyond the farthest
        // point that is tested.
        roof.SetVertices([new(0, bottom - 4, 4), new(3, top, -5), new(-3, top, -5)]);
        roof.SetNormals([Vector3.UnitY, Vector3.UnitY, Vector3.UnitY]);
        roof.SetIndices([0, 1, 2]);
        stage.Crowd([stage.Figure(1, (Vector3.Zero, 0, 0))], crowd => (crowd.npcRenderData.mesh, crowd.npcRenderData.gpuDrivenBoneCount) = (roof, 0));

        CrowdStage.Frame(); // shadows show the last frame's culling
        CrowdStage.Frame();

        Assert.All((float[])[-0.5f, 0.5f, 1.5f, 2.5f], z => Assert.InRange(stage.At(0, 0, z).G, 100, 150));
        // At z = 1 the roof is a third of the way from its tip and so reaches only 1 to each side.
        // The point at x = 2 is in the sun and shows that the ground is not dark as a whole.
        Assert.InRange(stage.At(2, 0, 1).G, 230, 255);
    });

    [Theory]
    [InlineData(1, true, -1)]
    [InlineData(2, true, -1)]
    [InlineData(1, false, -2)]
    public void The_editors_buttons_do_not_make_a_route_of_spare_nodes(int nodes, bool moves, int place) => graphics.Run(() =>
    {
        using var stage = new CrowdStage();
        var editor = stage.Pipeline.Make<GPUDrivenTraceEditor>();
        editor.gpuDrivenNpc = stage.Crowd([stage.Figure(1, [.. Enumerable.Repeat((new Vector3(-2, 0, 0), 200f, 0f), nodes)])]);
        (editor.allPositionOffsetAdd, editor.allPositionOffset, editor.setLightProbeDataAll) = (Vector3.UnitX, moves, !moves);
        CrowdStage.Frame();
        // Looks at each whole x from -3 to 3. The figure must stand at one place only, so the
        // nodes that its route does not use must not have become stops.
        Assert.Equal([place], Enumerable.Range(-3, 7).Where(x => stage.Shows(x, Chest, 0)));
    });

    [Fact]
    public void A_figure_has_the_light_of_its_nodes_and_between_them_a_mixture() => graphics.Run(() =>
    {
        using var stage = new CrowdStage();
        // Without the sun, the probes alone light the figure.
        stage.Sun.Enabled = false;
        NpcData figure = stage.Figure(4, (new(-2, 0, 0), 180, 0), (new(2, 0, 0), 180, 2));
        SphericalHarmonicsL2 fromTheFront = default;
        (fromTheFront[2, 0], fromTheFront[2, 2], fromTheFront[1, 2]) = (0.5f, -0.5f, 1); // blue from -z, green from +z
        figure.lightProbesData![0] = LightProbesData.From(SphericalHarmonicsL2.FromGradient(Vector3.UnitX, Vector3.UnitX, Vector3.UnitX));
        figure.lightProbesData[1] = LightProbesData.From(fromTheFront);
        stage.Crowd([figure], crowd => crowd.npcRenderData.clothColors = [AllIn(Color.White)]);

        CrowdStage.Frame();
        // At the first node only its red light counts. No green may show, as that comes from the
        // side turned away from the camera.
        Assert.True(stage.At(-2, Chest, 0) is { R: > 250, G: 0, B: < 20 }, stage.At(-2, Chest, 0).ToString());
        CrowdStage.Frame(1);
        // One second on, the figure is halfway between the nodes. Half of each light in linear
        // terms is about 188 of 255 once it is encoded as sRGB.
        Assert.True(stage.At(0, Chest, 0) is { R: > 180 and < 195, G: 0, B: > 180 and < 195 }, stage.At(0, Chest, 0).ToString());
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_batch_draws_each_crowd_with_its_own_figures_whatever_is_wrong_with_the_others(bool culls) => graphics.Run(() =>
    {
        using var stage = new CrowdStage();
        Transform parent = stage.Pipeline.Make<GPUSkinInfo>().Transform;
        // The parent sleeps while the crowds are added, so the batch first wakes with all of them
        // in place.
        parent.GameObject.SetActive(false);
        NpcData shortRoute = stage.Standing(-2);
        // The first crowd has a route of three nodes without light, and a second figure far behind
        // at z = -20. Then come an empty crowd, one without a mesh, a disabled one and a sound
        // one.
        shortRoute.traceNodeDatas = shortRoute.traceNodeDatas![..3];
        shortRoute.lightProbesData = null;
        stage.Crowd([shortRoute, stage.Standing(0, -20)], crowd => crowd.npcRenderData.clothColors = [AllIn(new Color(1, 0, 0))], parent);
        stage.Crowd([], crowd => crowd.npcRenderData.animationUVs = null, parent);
        stage.Crowd([stage.Standing(-1)], crowd => crowd.npcRenderData.mesh = null, parent);
        stage.Crowd([stage.Standing(0)], crowd => crowd.Enabled = false, parent);
        stage.Crowd([stage.Standing(1), stage.Standing(2)], crowd => crowd.npcRenderData.clothColors = [AllIn(new Color(0, 1, 0))], parent);
        parent.GameObject.SetActive(true);
        GPUDrivenNPCUnitCull batch = parent.GetComponent<GPUDrivenNPCUnitCull>()!;
        (batch.useComputerCulling, batch.Enabled) = (culls, false);
        // Switching the batch off and on makes it build again, now with the chosen kind of
        // culling.
        batch.Enabled = true;

        Assert.Equal(culls ? 1 : 0, CrowdStage.Frame().Dispatches);

        // Running sums of the crowds' sizes 2, 0, 1, 1 and 2: crowd i owns the figures from entry
        // i up to entry i + 1.
        Assert.Equal([0, 2, 2, 3, 4, 6], batch.npcsIndexOffset);
        // Culling drops only the figure at z = -20. The crowds without a mesh or switched off keep
        // their count, although the picture shows nothing at -1 and 0.
        Assert.Equal(culls ? [1, 0, 1, 1, 2] : [2, 0, 0, 1, 2], CrowdStage.InstanceCounts(batch.npcRenderDataUnit.bufferWithArgs!));
        Assert.Equal("r--gg", string.Concat(Enumerable.Range(-2, 5).Select(x => stage.At(x, Chest, 0) switch { { R: > 0 } => 'r', { G: > 0 } => 'g', _ => '-' })));
    });

    [Fact]
    public void Bones_from_a_buffer_take_the_place_of_the_texture_on_devices_that_use_one() => graphics.Run(() =>
    {
        using var stage = new CrowdStage();
        CrowdStage.Frame(); // the pipeline fixes its limits by the real device
        GraphicsCapabilities.Current = GraphicsCapabilities.Current with { Api = GraphicsApi.Direct3D11 };
        // Three rows of a matrix that changes nothing but adds 1.5 to y. The figure must show up
        // that much higher and no longer at its usual place, which proves that the buffer is read.
        var lifted = new Vector4_3 { v0 = Vector4.UnitX, v1 = new Vector4(0, 1, 0, 1.5f), v2 = Vector4.UnitZ };
        stage.Crowd([stage.Standing(0)], crowd => crowd.npcRenderData.gpuSkinBoneMat = [lifted]);
        CrowdStage.Frame();
        Assert.Equal((false, true), (stage.Shows(0, Chest, 0), stage.Shows(0, Chest + 1.5f, 0)));
    });

    [Fact]
    public void The_spectators_and_a_villager_of_its_own_play_their_animations() => graphics.Run(() =>
    {
        using var stage = new CrowdStage(384, 216);
        stage.Camera.Transform.SetPose(new Vector3(-10.5f, 2.4f, 1.2f), Rotation.FromEuler(new Vector3(24, 0, 0)));
        stage.Camera.BackgroundColor = new Color(0.45f, 0.62f, 0.35f);
        GpuDrivenNpc crowd = EngineObject.Instantiate(stage.Spectators).GetComponent<GpuDrivenNpc>()!;
        // Takes the stage's start time off each figure's shift, so the poses do not depend on how
        // long the engine has been running. This has to happen before Build.
        crowd.npcDatas!.ForEach(figure => figure.npcParm0.Z -= stage.Start);
        crowd.Build();
        GPUSkinAnimator villager = EngineObject.Instantiate(stage.Load<GameObject>("Templates/Villager")).GetComponent<GPUSkinAnimator>()!;
        villager.Transform.SetPose(new Vector3(-10.5f, 0, 3.6f), Rotation.FromEuler(new Vector3(0, 160, 0)));
        villager.SetInt(1, 2);

        CrowdStage.Frame();
        CrowdStage.Frame(0.21f);

        // Both objects go before the comparison, so they do not stay behind if it fails. The
        // picture is already in the back buffer.
        EngineObject.DestroyImmediate(crowd.GameObject);
        EngineObject.DestroyImmediate(villager.GameObject);
        PictureComparison.AssertLike(BackBuffer.Texture, "spectators");
    });
}
