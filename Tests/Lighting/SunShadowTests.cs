/*
 * Draws small scenes through the render pipeline and checks the sun's shadow by the pixels that
 * come out. A picture test builds a LitStage and, where it needs a yardstick, draws it once before
 * the sun's Shadows are turned on; later pictures are compared with that one at chosen floor
 * points or by counting the pixels that differ. These tests run through the fixture's
 * graphics.Run, while the bias test calls ShadowUtils directly and checks plain numbers. Several
 * tests also demand a least number of dark or changed pixels, so that a picture without a shadow
 * can't pass.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;

namespace Tests.Lighting;

[Trait(LayeredDevice.Trait, LayeredDevice.Too)]
public sealed class SunShadowTests(GraphicsThread graphics)
{
    [Theory]
    [InlineData(4, LightShadows.Soft)]
    [InlineData(3, LightShadows.Hard)]
    [InlineData(2, LightShadows.Soft)]
    [InlineData(1, LightShadows.Hard)]
    public void A_shadow_follows_its_object_through_all_cascades_and_the_floor_stays_clean(int cascades, LightShadows kind) => graphics.Run(() =>
    {
        using var stage = new LitStage(200, 150);
        stage.Asset.maxShadowMapResolution = ShadowMapResolution._1024;
        stage.Look(new Vector3(0, 2.5f, 0), new Vector3(0, 0, 5));
        stage.Sun.Transform.Rotation = Rotation.LookAlong(new Vector3(1, -1, 0), Vector3.UnitY);
        stage.AddFloor();
        Color32[] plain = PipelineHarness.Draw();
        stage.Sun.Shadows = kind;

        // Four cascades at another place first: the spheres of those that are left over must not count.
        stage.Camera.Transform.Position += new Vector3(0, 0, -9);
        // This frame fills the cascade data with the asset's count before it is lowered. The
        // camera then returns to its old place, so the next picture can be compared with the plain
        // one pixel by pixel.
        RenderPipelineHost.RenderFrame();
        stage.Camera.Transform.Position += new Vector3(0, 0, 9);
        stage.Asset.maxShadowCascades = cascades;
        // Only the floor is in the scene so far, so a pixel that darkens here comes from the floor
        // shadowing itself or from what the previous frame left.
        Assert.Equal(0, LitStage.CountDifferent(plain, PipelineHarness.Draw(), allowed: 1));

        MeshRenderer wall = stage.Add(PrimitiveKind.Cube, default, new Vector3(0.5f, 1, 3));
        foreach (float z in (float[])[2.5f, 4, 7, 10, 15, 19])
        {
            // The sun falls at 45 degrees towards +x. The wall now spans x from -0.5 to 0 and is 1
            // high, so its shadow ends at x = 1: the floor at 0.2 and 0.7 must be dark, and at 1.5
            // it must be exactly as bright as without shadows.
            wall.Transform.Position = new Vector3(-0.25f, 0.5f, z);
            Color32[] pixels = PipelineHarness.Draw();
            int lit = stage.At(plain, new Vector3(0, 0, z)).G;
            Assert.True(stage.At(pixels, new Vector3(0.2f, 0, z)).G < lit / 2, $"a gap at the foot at {z}");
            Assert.True(stage.At(pixels, new Vector3(0.7f, 0, z)).G < lit / 2, $"no shadow at {z}");
            Assert.Equal(lit, stage.At(pixels, new Vector3(1.5f, 0, z)).G);
        }
    });

    [Fact]
    public void Long_shadows_cross_the_cascades_without_a_seam() => graphics.Run(() =>
    {
        using var stage = new LitStage(320, 180);
        stage.Asset.maxShadowMapResolution = ShadowMapResolution._1024;
        stage.Sun.Shadows = LightShadows.Soft;
        stage.Look(new Vector3(0, 2, 0), new Vector3(0, 0, 6));
        stage.AddFloor();
        stage.Add(PrimitiveKind.Cube, new Vector3(1.5f, 0.5f, 14), new Vector3(0.3f, 1, 26), new Color(0.8f, 0.3f, 0.2f));
        // The casters stand at z = 3, 3.7, 5.8, 9.3, 14.2 and 20.5; the growing gaps spread them
        // over near and far cascades. Spheres keep a height scale of 1, capsules get 0.5.
        for (int i = 0; i < 6; i++)
            stage.Add(i % 2 == 0 ? PrimitiveKind.Sphere : PrimitiveKind.Capsule, new Vector3(-1.2f, 0.5f, 3 + i * i * 0.7f), new Vector3(1, 0.5f + (i + 1) % 2 * 0.5f, 1));
        Color32[] pixels = PipelineHarness.Draw();

        PictureComparison.AssertLike(BackBuffer.Texture, "sun-shadows");
        // The long wall has its face at x = 1.35 and runs from z = 1 to 27, so the points at x =
        // 1.05 lie in its shadow over the whole stretch sampled. One of them sets the value for
        // the rest, and a step of more than 2 between cascades would show as a seam.
        int dark = stage.At(pixels, new Vector3(1.05f, 0, 3)).G;
        for (float z = 2.2f; z < 15; z += 0.05f)
            Assert.InRange(stage.At(pixels, new Vector3(1.05f, 0, z)).G, dark - 2, dark + 2);
    });

    /// <summary>Such an object reaches far before the near planes of the first cascades.</summary>
    [Theory]
    [InlineData(0.5f, 4, 40, -50)] // a wall
    [InlineData(2, 60, 2, -90)] // a tower, whose top throws the shadow that is seen
    public void A_long_object_throws_the_same_shadow_as_its_pieces(float x, float y, float z, float sunHeading) => graphics.Run(() =>
    {
        const int count = 20;
        using var stage = new LitStage(160, 90);
        stage.Asset.maxShadowMapResolution = ShadowMapResolution._1024;
        stage.Sun.Transform.Rotation = Rotation.FromEuler(new Vector3(35, sunHeading, 0));
        stage.Look(new Vector3(-2.5f, 1.7f, 0), new Vector3(-2, 0, 4));
        stage.AddFloor();
        var size = new Vector3(x, y, z);
        // Both shapes stand on the floor, since the middle is at half the height. The longer of y
        // and z decides the case: the tower is put far off at x = 70, the wall beside the camera.
        Vector3 middle = y > z ? new Vector3(70, y / 2, 4) : new Vector3(0.25f, y / 2, 0);
        MeshRenderer whole = stage.Add(PrimitiveKind.Cube, middle, size, shader: "Drovan/SimpleLit");
        // The object is already in this picture, so what differs from it later is the shadow and
        // not the object itself.
        Color32[] plain = PipelineHarness.Draw();
        stage.Sun.Shadows = LightShadows.Hard;
        Color32[] inOne = PipelineHarness.Draw();

        whole.Enabled = false;
        // Keeps only the long axis of the size. For the wall it is (0, 0, 40), so each of the 20
        // pieces is 2 long; the first has its centre at 40 * (0.025 - 0.5) = -19 and the last at
        // 19, and together they fill the same space without gaps.
        Vector3 length = size * (y > z ? Vector3.UnitY : Vector3.UnitZ);
        for (int i = 0; i < count; i++)
            stage.Add(PrimitiveKind.Cube, middle + length * ((i + 0.5f) / count - 0.5f), size - length + length / count, shader: "Drovan/SimpleLit");
        Assert.InRange(LitStage.CountDifferent(inOne, PipelineHarness.Draw(), allowed: 40), 0, 50);
        // Gives the check above its worth: if neither picture had a shadow, they would agree as
        // well.
        Assert.True(LitStage.CountDifferent(inOne, plain, allowed: 40) > 1500);
    });

    [Fact]
    public void Each_quality_widens_the_edge_and_leaves_no_acne_under_a_low_sun() => graphics.Run(() =>
    {
        using var stage = new LitStage(160, 120);
        stage.Sun.Transform.Rotation = Rotation.FromEuler(new Vector3(20, -70, 0));
        stage.AddFloor();
        Color32[] plain = PipelineHarness.Draw();
        stage.Sun.Shadows = LightShadows.Soft;
        MeshRenderer block = stage.Add(PrimitiveKind.Cube, new Vector3(3, 1, -1), new Vector3(2));
        // The block itself stays out of the picture, so the half dark pixels counted below belong
        // to its shadow's edge and not to its own faces.
        block.ShadowCastingMode = ShadowCastingMode.ShadowsOnly;

        int before = 0;
        // The order matters, as each quality is measured against the one before it.
        foreach (SoftShadowQuality quality in (SoftShadowQuality[])[SoftShadowQuality.Low, SoftShadowQuality.Medium, SoftShadowQuality.High])
        {
            stage.Asset.maxSoftShadowQuality = quality;
            block.Enabled = false;
            // Without the block the floor must look as it did with shadows off; under a sun only
            // 20 degrees high, a bias too small for this filter would show here as dark spots.
            Assert.Equal(0, LitStage.CountDifferent(plain, PipelineHarness.Draw(), allowed: 1));
            block.Enabled = true;
            Color32[] pixels = PipelineHarness.Draw();
            int dark = stage.At(pixels, new Vector3(0, 0, 0)).G;
            // Half shadow means more than 3 above the dark middle and more than 3 below the same
            // pixel's unshadowed value. The first quality only needs some such pixels, the next
            // ones over a tenth more than their forerunner.
            int edge = Enumerable.Range(0, pixels.Length).Count(i => pixels[i].G > dark + 3 && pixels[i].G < plain[i].G - 3);
            Assert.True(edge > before * 1.1f, $"{edge} pixels of half shadow at {quality}, {before} before");
            before = edge;
        }
    });

    [Fact]
    public void A_resting_shadow_stands_still_under_a_moving_camera() => graphics.Run(() =>
    {
        using var stage = new LitStage(128, 128);
        stage.Asset.maxShadowCascades = 1;
        stage.Sun.Shadows = LightShadows.Hard;
        stage.Camera.Orthographic = true;
        stage.Camera.OrthographicSize = 2; // 32 pixels a unit, and two for a texel of the map
        stage.AddFloor();
        stage.Add(PrimitiveKind.Sphere, new Vector3(0.6f, 0.8f, -0.3f), Vector3.One, shader: "Drovan/SimpleLit");
        stage.Look(new Vector3(0, 5, 0), Vector3.Zero);
        Color32[] first = PipelineHarness.Draw();
        Assert.True(first.Count(p => p.G < 80) > 500);

        foreach (int step in (int[])[1, 3, 7])
        {
            // Moves the view by exactly `step` pixels. With two pixels to a texel, the odd steps
            // 1, 3 and 7 end half a texel off, where a map that slid along with the camera would
            // change the shadow's outline.
            stage.Camera.Transform.Position = new Vector3(step / 32f, 5, 0);
            Color32[] moved = PipelineHarness.Draw();
            // What was at column i now lies at column i - step. The first columns are left out,
            // because they have moved out of view and i - step would reach into the row before.
            // Three stray pixels are tolerated.
            Assert.InRange(Enumerable.Range(0, first.Length).Count(i => i % 128 >= step && LitStage.Difference(first[i], moved[i - step]) > 8), 0, 3);
        }
    });

    [Fact]
    public void Without_a_caster_there_is_no_pass_and_no_old_shadow() => graphics.Run(() =>
    {
        using var stage = new LitStage(96, 64);
        // The floor must not cast, or the pass would still run once the cube stops casting.
        stage.AddFloor().ShadowCastingMode = ShadowCastingMode.Off;
        MeshRenderer cube = stage.Add(PrimitiveKind.Cube, Vector3.UnitY, new Vector3(2));
        Color32[] plain = PipelineHarness.Draw();
        stage.Sun.Shadows = LightShadows.Hard;
        Assert.Contains("MainLightShadowPass: runs", LitStage.Report());
        Assert.True(LitStage.CountDifferent(plain, PipelineHarness.Draw(), allowed: 40) > 30);

        cube.ShadowCastingMode = ShadowCastingMode.Off;
        Assert.DoesNotContain("MainLightShadowPass", LitStage.Report());
        // The shadow map was filled by the draw above, so an exact match shows that its old
        // content is no longer read.
        Assert.Equal(plain, PipelineHarness.Draw());
    });

    [Fact]
    public void Shadows_have_the_holes_of_cut_out_meshes_and_the_pose_of_skinned_ones() => graphics.Run(() =>
    {
        using var stage = new LitStage(64, 64);
        stage.Sun.Shadows = LightShadows.Hard;
        stage.Sun.Transform.Rotation = Rotation.LookAlong(-Vector3.UnitY, Vector3.UnitZ);
        stage.Look(new Vector3(0, 6, 0), Vector3.Zero);
        stage.AddFloor();

        // Both hang behind the camera.
        MeshRenderer leaf = stage.Add(PrimitiveKind.Quad, new Vector3(0, 40, 2), new Vector3(4, 1, 1), shader: "Drovan/Foliage");
        // Turns the quad to face along the light. The sun shines straight down, so the shadows lie
        // right below their casters, and the leaf's left half is opaque while its right half is
        // cut out.
        leaf.Transform.Rotation = stage.Sun.Transform.Rotation;
        var holes = new Texture2D(2, 1) { FilterMode = FilterMode.Point };
        holes.SetPixels([Color.White, new Color(1, 1, 1, 0)]);
        holes.Apply();
        leaf.SharedMaterial!.MainTexture = holes;
        leaf.SharedMaterial.EnableKeyword("_ALPHATEST_ON");

        var body = new Mesh();
        body.SetVertices([new(-1, 0, -0.5f), new(0, 0, 1), new(1, 0, -0.5f)]);
        body.SetNormals([Vector3.UnitY, Vector3.UnitY, Vector3.UnitY]);
        body.SetIndices([0, 1, 2]);
        body.SetBindPoses([Matrix4x4.Identity]);
        // The three vertices hang wholly on bone 0, and its bind pose is the identity, so the
        // triangle goes where the bone goes.
        body.SetBoneWeights([.. Enumerable.Repeat(new BoneWeight(0, 0, 0, 0, Vector4.UnitX), 3)]);
        var skinned = stage.Pipeline.Make<SkinnedMeshRenderer>();
        Transform bone = stage.Pipeline.Make<MeshFilter>("Bone").Transform;
        (skinned.SharedMesh, skinned.Bones, skinned.SharedMaterial) = (body, [bone], new Material(Shader.Find("Drovan/Lit")!));
        skinned.RootBone = bone;
        foreach (float x in (float[])[-2, 2])
        {
            bone.Position = new Vector3(x, 8, -2);
            Color32[] pixels = PipelineHarness.Draw();
            bool IsDark(float x, float z) => stage.At(pixels, new Vector3(x, 0, z)).G < 100;
            // The leaf darkens x = -1 but not x = 1. The body must darken the place under the bone
            // and leave the mirrored one lit, which in the second round is where it was before.
            Assert.Equal((true, false, true, false), (IsDark(-1, 2), IsDark(1, 2), IsDark(x, -2), IsDark(-x, -2)));
        }
    });

    [Theory]
    [InlineData(LightType.Directional, LightShadows.Hard, SoftShadowQuality.High, 1, 2)]
    [InlineData(LightType.Directional, LightShadows.Soft, SoftShadowQuality.High, 3.5f, 7)]
    [InlineData(LightType.Directional, LightShadows.Soft, SoftShadowQuality.UsePipelineSettings, 2.5f, 5)]
    [InlineData(LightType.Spot, LightShadows.Soft, SoftShadowQuality.Low, 1.5f, 3)]
    [InlineData(LightType.Point, LightShadows.Hard, SoftShadowQuality.Low, 1.0361f, 0)] // tan 46.015
    public void Biases_are_counted_in_texels_of_the_filter(LightType type, LightShadows kind, SoftShadowQuality quality, float depth, float normal)
    {
        var holder = new GameObject("Light");
        Light light = holder.AddComponent<Light>()!;
        light.Shadows = kind;
        light.GetDrovanAdditionalLightData().softShadowQuality = quality;
        var visible = new VisibleLight { Light = light, LightType = type, Range = 256, SpotAngle = 90 };
        var data = new ShadowData { supportsSoftShadows = true, bias = [new Vector4(1, 2, 0, 0)] };

        // 256 units over 256 texels make a texel one unit, so the expected values are the biases 1
        // and 2 times a factor for the filter, negated: soft High gives 3.5 and 7. Hard shadows
        // keep the factor 1 even at High, and the point light gets no normal bias.
        Vector4 bias = ShadowUtils.GetShadowBias(visible, 0, data, Projections.Orthographic(256, 256, 0, 1), 256);
        // Destroyed before the checks, so that a failing one leaves no light behind.
        EngineObject.DestroyImmediate(holder);

        Assert.Equal(-depth, bias.X, 0.001f);
        Assert.Equal(-normal, bias.Y, 0.001f);
    }
}
