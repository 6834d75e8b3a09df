/*
 * Draws small lit scenes with decal projectors and checks the result for the DBuffer and the
 * screen space technique. A test makes a stage with Make or MakeFloor, places projectors with
 * AddDecal and draws through PipelineHarness. Colors then turns places in the world into letters:
 * r and b for the paints, m for the error shader and a dot where no paint shows. Other tests
 * compare a whole picture, measure one colour, count draws or search the report of the passes.
 */
using System.Numerics;
using Drovan.Rendering;
using Drovan.ShaderDebugging;
using Engine;
using Engine.Rendering;
using Tests.Lighting;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;
using static Tests.Decals.DecalStage;

namespace Tests.Decals;

[Trait(LayeredDevice.Trait, LayeredDevice.Too)]
public sealed class DecalPictureTests(GraphicsThread graphics)
{
    private static readonly Vector3 Left = new(-3, 0, 0);
    private static readonly Vector3 Right = new(3, 0, 0);

    public static TheoryData<DecalTechnique> Techniques => [DecalTechnique.DBuffer, DecalTechnique.ScreenSpace];

    [Theory]
    [InlineData(DecalTechnique.DBuffer, false, DecalNormalBlend.Low)]
    [InlineData(DecalTechnique.DBuffer, true, DecalNormalBlend.Low)]
    [InlineData(DecalTechnique.ScreenSpace, false, DecalNormalBlend.Medium)]
    [InlineData(DecalTechnique.ScreenSpace, false, DecalNormalBlend.High)]
    [InlineData(DecalTechnique.ScreenSpace, true, DecalNormalBlend.Medium)]
    public void Decals_wrap_over_a_step_and_look_alike_by_every_way(DecalTechnique technique, bool deferred, DecalNormalBlend blend) => graphics.Run(() =>
    {
        using LitStage stage = Make(technique, 320, 180);
        stage.UseDeferred(deferred);
        // Single throws unless there is exactly one such entry, so the screen space settings must
        // be present in the DBuffer rows too.
        stage.Settings().OfType<ScreenSpaceDecalFeatureData>().Single().normalBlend = blend;
        stage.Look(new Vector3(0, 4, -5), Vector3.Zero);
        stage.Sun.Shadows = LightShadows.Soft;
        stage.AddFloor(30, "Drovan/Lit");
        stage.Add(PrimitiveKind.Cube, new Vector3(0, 0.25f, 2), new Vector3(9, 0.5f, 3));
        stage.Add(PrimitiveKind.Cube, new Vector3(3, 1, -1.5f), new Vector3(0.5f, 2, 0.5f));
        stage.AddLamp(LightType.Point, new Vector3(-3, 1.5f, -1), 4, new Color(1, 0.6f, 0.2f));

        Material tiles = Paint(Color.White);
        // Tiles of 8 pixels, red and yellow by turns. The single blue one in the corner at x = 0,
        // y = 0 gives away a decal that is turned or mirrored.
        tiles.MainTexture = Picture(static (x, y) => x < 8 && y < 8 ? Blue : (x / 8 + y / 8) % 2 == 0 ? Red : new Color(1, 0.8f, 0.1f));
        stage.AddDecal(tiles, new Vector3(-2.4f, 0, 0.5f), 2.4f).Transform.Rotation = Rotation.FromEuler(new Vector3(60, 0, 0));
        // Fading between 40 and 60 degrees keeps this decal off the upright faces of the step,
        // while the one before it wraps over them.
        DecalProjector flatOnly = stage.AddDecal(tiles, new Vector3(0.3f, 0, 0.5f));
        (flatOnly.startAngleFade, flatOnly.endAngleFade, flatOnly.uvScale) = (40, 60, new Vector2(0.5f));
        stage.AddDecal(Paint(new Color(0.1f, 0.7f, 0.2f)), new Vector3(2.5f, 0, -1.2f));
        Material grooves = Paint(new Color(0.3f, 0.5f, 0.9f));
        // The colours encode normals as 2v - 1: 0.2 and 0.8 give x = -0.6 and 0.6, and 0.9 gives z
        // = 0.8, so the length is 1. The texture is linear because an sRGB conversion would change
        // these numbers.
        grooves.SetTexture("_BumpMap", Picture(static (x, _) => new Color(x / 4 % 2 == 0 ? 0.2f : 0.8f, 0.5f, 0.9f), linear: true));
        stage.AddDecal(grooves, new Vector3(-0.5f, 0, -1.9f), 1.5f);

        PipelineHarness.Draw();
        // The rows share one reference picture, and that is what holds the techniques to the same
        // look.
        PictureComparison.AssertLike(BackBuffer.Texture, "decals");
    });

    [Theory]
    [MemberData(nameof(Techniques))]
    public void A_decal_ends_with_its_box_and_fades_by_distance_and_angle(DecalTechnique technique) => graphics.Run(() =>
    {
        using LitStage stage = MakeFloor(technique);
        // Without the sun, the white ambient light is what lights the floor, so its green falls as
        // the red paint covers it.
        stage.Sun.Intensity = 0;
        SceneLighting.AmbientSkyColor = Color.White;
        stage.Look(new Vector3(0, 10, 0), Vector3.Zero);
        DecalProjector decal = stage.AddDecal(Paint(Red), Vector3.Zero, 4);
        // A size of 4 puts the edges 2 from the centre: 1.7 is inside and 2.3 outside.
        Assert.Equal("rr..", stage.Colors(PipelineHarness.Draw(), new(1.7f, 0, 1.7f), new(-1.7f, 0, 0), new(2.3f, 0, 0), new(0, 0, -2.3f)));
        float Green() => Color.FromVector4(new Vector4(stage.At(PipelineHarness.Draw(), Vector3.Zero).G / 255f)).ToProject().G;
        float covered = Green();
        decal.pivot = new Vector3(0, 0, 2.1f); // just below the floor
        float bare = Green();
        decal.pivot = Vector3.Zero;
        // Cover is 0 at the green of the bare floor and 1 at that of full paint. Both readings
        // have to be taken before the fade settings change.
        void AssertCover(float expected) => Assert.Equal(expected, (bare - Green()) / (bare - covered), 0.03f);

        // The sphere's radius counts on top: fading begins at 7.5 and ends at 15.
        (decal.drawDistance, decal.fadeScale) = (15 - MathF.Sqrt(12), 0.5f);
        // A cube of edge 4 has a radius of sqrt(12), about 3.46, which drawDistance leaves room
        // for. From 10 away the cover is (15 - 10) / (15 - 7.5) = 2/3.
        AssertCover(2 / 3f);
        decal.fadeFactor = 0.5f;
        // fadeFactor multiplies the fade by distance: 2/3 * 0.5 = 1/3.
        AssertCover(1 / 3f);
        (decal.fadeFactor, decal.fadeScale) = (1, 1);
        // With a fadeScale of 1 the fade begins only where it ends, so the paint is still full at
        // a distance of 10.
        AssertCover(1);
        foreach (DecalFeatureData settings in stage.Settings())
            settings.maxDrawDistance = 6;
        // The limit in the feature's settings overrules the projector's longer one: 6 + 3.46 =
        // 9.46, which falls short of the camera's 10.
        AssertCover(0);
        // A limit that is not a number hides nothing, as the full cover below shows.
        foreach (DecalFeatureData settings in stage.Settings())
            settings.maxDrawDistance = float.NaN;
        (decal.startAngleFade, decal.endAngleFade) = (20, 60);
        AssertCover(1);
        decal.Transform.Rotation = Rotation.FromEuler(new Vector3(40, 0, 0));
        // 40 degrees is half way from 20 to 60, and the cover is the square of that half.
        AssertCover(0.25f);
    });

    [Theory]
    [MemberData(nameof(Techniques))]
    public void The_draw_order_decides_overlaps_from_the_first_frame(DecalTechnique technique) => graphics.Run(() =>
    {
        using LitStage stage = MakeFloor(technique);
        Material red = Paint(Red, 5), blue = Paint(Blue, -3);
        // The blue decals do without instancing, and their order and fade must hold all the same.
        blue.EnableInstancing = false;
        stage.AddDecal(red, Vector3.Zero);
        stage.AddDecal(red, Left);
        stage.AddDecal(blue, Vector3.Zero);
        stage.AddDecal(blue, Right).fadeFactor = 0;
        // Red has order 5 and blue -3, so red lies on top although blue was added later. The blue
        // one on the right is faded out.
        Assert.Equal("rr.", stage.Colors(PipelineHarness.Draw(), Left, Vector3.Zero, Right));
        // 6 is above red's 5, so blue must come out on top. One frame is drawn in between before
        // the picture is checked.
        blue.SetInteger(Shader.PropertyToId("_DrawOrder"), 6);
        RenderPipelineHost.RenderFrame();
        Assert.Equal("rb.", stage.Colors(PipelineHarness.Draw(), Left, Vector3.Zero, Right));
    });

    [Theory]
    [MemberData(nameof(Techniques))]
    public void Two_cameras_that_look_apart_each_get_their_own_decals(DecalTechnique technique) => graphics.Run(() =>
    {
        using LitStage stage = MakeFloor(technique);
        foreach (DecalFeatureData settings in stage.Settings())
            settings.enableInstancedCulling = true;
        Camera other = stage.Pipeline.Make<Camera>();
        (stage.Camera.Rect, other.Rect) = (new Rect(0, 0, 0.5f, 1), new Rect(0.5f, 0, 0.5f, 1));
        stage.Look(new Vector3(-5, 4, 0), new Vector3(-10, 0, 0));
        other.Transform.Position = new Vector3(5, 4, 0);
        other.Transform.LookAt(new Vector3(10, 0, 0), Vector3.UnitY);

        // The second camera does not see the layer 0, nor that of the blue decal which lies on top.
        other.CullingMask = 1 << 9;
        // The second camera's mask leaves out the first floor, so it needs one on its own layer to
        // show decals on.
        stage.AddFloor().GameObject.Layer = 9;
        Material red = Paint(Red);
        stage.AddDecal(red, new Vector3(-10, 0, 0));
        stage.AddDecal(red, new Vector3(10, 0, 0)).GameObject.Layer = 9;
        // Lies over the red decal but on layer 0. Blue in the right half would mean that the
        // second camera's mask was not applied to decals.
        stage.AddDecal(Paint(Blue, 1), new Vector3(10, 0, 0));
        // The layers were set after the projectors had been added, so their data are brought up to
        // date before the draw.
        DecalProjector.UpdateAllDecalProperties();

        Color32[] pixels = PipelineHarness.Draw();
        // The middles of the two halves: row 27 of 54, columns 24 and 72 of 96. These numbers
        // depend on the default size in MakeFloor.
        Assert.Equal("rr", $"{Letter(pixels[27 * 96 + 24])}{Letter(pixels[27 * 96 + 72])}");
    });

    [Theory]
    [MemberData(nameof(Techniques))]
    public void After_a_rebuild_of_the_renderer_each_projector_has_its_own_decal(DecalTechnique technique) => graphics.Run(() =>
    {
        using LitStage stage = MakeFloor(technique);
        Material red = Paint(Red);
        Vector3[] places = [Left, Vector3.Zero, Right];
        DecalProjector[] decals = [.. places.Select(place => stage.AddDecal(red, place))];
        decals[0].Enabled = false;
        RenderPipelineHost.RenderFrame();
        decals[0].Enabled = true; // now the handles are in another order than the next search gives them

        // Switching a feature rebuilds the renderer, and the projectors must be matched with their
        // decals anew.
        stage.Switch<DrawSkyBoxFeature>(false);
        Assert.Equal("rrr", stage.Colors(PipelineHarness.Draw(), places));
        // Three red decals look alike whichever handles they hold. Switching one off shows whether
        // its handle leads to the right one: a mix-up would clear the left or right place instead.
        decals[1].Enabled = false;
        Assert.Equal("r.r", stage.Colors(PipelineHarness.Draw(), places));

        stage.Use(DecalTechnique.Invalid);
        Assert.Equal("...", stage.Colors(PipelineHarness.Draw(), places));
        Assert.False(DecalProjector.isSupported);
        // Without a technique the projectors must let go of their handles, which would otherwise
        // point at decals that are gone.
        Assert.All(decals, static decal => Assert.Equal(default, decal.decalEntity));
    });

    [Theory]
    [MemberData(nameof(Techniques))]
    public void A_material_that_is_destroyed_missing_or_not_for_decals_shows_the_error_shader(DecalTechnique technique) => graphics.Run(() =>
    {
        using LitStage stage = MakeFloor(technique);
        Material red = Paint(Red);
        stage.AddDecal(red, Left);
        DecalProjector empty = stage.AddDecal(null, Vector3.Zero);
        stage.AddDecal(new Material(Shader.Find("Drovan/Lit")!), Right);
        // The middle projector has no material and the right one has a material of another shader.
        Assert.Equal("rmm", stage.Colors(PipelineHarness.Draw(), Left, Vector3.Zero, Right));
        EngineObject.DestroyImmediate(red);
        // A projector must recover from the error shader once it gets a usable material, while the
        // left one falls back to it.
        empty.material = Paint(Blue);
        Assert.Equal("mbm", stage.Colors(PipelineHarness.Draw(), Left, Vector3.Zero, Right));
    });

    [Theory]
    [MemberData(nameof(Techniques))]
    public void Six_hundred_decals_are_three_draws_and_each_keeps_its_values(DecalTechnique technique) => graphics.Run(() =>
    {
        using LitStage stage = MakeFloor(technique, 180, 120);
        (stage.Camera.Orthographic, stage.Camera.OrthographicSize) = (true, 10);
        stage.Look(new Vector3(0, 10, 0), Vector3.Zero);
        Material red = Paint(Red);
        // An orthographic height of 20 at 180 by 120 pixels shows 30 by 20 units. A decal thus has
        // a cell of 6 by 6 pixels, with its place in the middle.
        Vector3[] places = [.. Enumerable.Range(0, 600).Select(static i => new Vector3(i % 30 - 14.5f, 0, i / 30 - 9.5f))];
        stage.AddDecal(red, places[0], 0.8f);
        // Contains the draw of this one decal, which is why the comparison below adds 1 again.
        int withOne = CountDraws();
        for (int i = 1; i < places.Length; i++)
        {
            DecalProjector decal = stage.AddDecal(red, places[i], 0.8f);
            // 7 and 5 share no factor, so there are mirrored and plain decals among the hidden
            // ones (10 is mirrored, 3 is not). Values that slip to a neighbour would break the
            // pattern of letters.
            decal.fadeFactor = i % 7 == 3 ? 0 : 1;
            decal.size *= new Vector3(i % 5 == 0 ? -1 : 1, 1, 1); // mirrored ones share the draws
        }
        Assert.Equal(3, CountDraws() - withOne + 1);
        Assert.Equal(string.Concat(places.Select(static (_, i) => i % 7 == 3 ? '.' : 'r')), stage.Colors(PipelineHarness.Draw(), places));
    });

    [Theory]
    [InlineData(DecalTechnique.DBuffer, "inside")]
    [InlineData(DecalTechnique.DBuffer, "samples")]
    [InlineData(DecalTechnique.DBuffer, "fewer pixels")]
    [InlineData(DecalTechnique.DBuffer, "fine normals")]
    [InlineData(DecalTechnique.ScreenSpace, "inside")]
    [InlineData(DecalTechnique.ScreenSpace, "samples")]
    [InlineData(DecalTechnique.ScreenSpace, "fewer pixels")]
    [InlineData(DecalTechnique.ScreenSpace, "small depth")]
    [InlineData(DecalTechnique.ScreenSpace, "prepass")]
    [InlineData(DecalTechnique.ScreenSpace, "deferred prepass")]
    public void A_decal_keeps_its_place_whatever_the_settings(DecalTechnique technique, string setting) => graphics.Run(() =>
    {
        using LitStage stage = MakeFloor(technique, 192, 108);
        DecalProjector decal = stage.AddDecal(Paint(Red), new Vector3(2, 0, 0));
        switch (setting)
        {
            case "inside":
                // A box 30 deep reaches 15 above the floor, so the camera at height 4 stands
                // inside it and cannot see its outer faces.
                decal.size = new Vector3(2, 2, 30);
                stage.Look(new Vector3(2, 4, -0.5f), new Vector3(2, 0, 0));
                break;
            case "samples":
                (stage.Renderer.AAMethod, stage.Renderer.m_MSAA) = (AntiAliasingMethod.MSAA, MsaaQuality._4x);
                break;
            case "fewer pixels":
                stage.Switch<DRSFeature>(true);
                stage.Camera.GetDrovanAdditionalCameraData().DynamicResolutionSettings =
                    new DynamicResolutionSettings { enabled = true, forceResolution = true, forcedPercentage = 70 };
                break;
            case "fine normals":
                stage.Renderer.HighQualityDBuffer = true;
                break;
            case "small depth":
                stage.Renderer.DepthDownsampling = Downsampling._2xBilinear;
                break;
            // Serves both prepass rows; only the one named "prepass" stays with forward rendering.
            default:
                stage.Switch<DepthPrepassFeature>(true);
                stage.UseDeferred(setting != "prepass");
                break;
        }
        // The decal covers x from 1 to 3 and z from -1 to 1. The places lie 0.3 or 0.4 from its
        // edges, on both sides of each edge, so a shift or a wrong scale shows up in either
        // direction.
        Assert.Equal(
            ".rr..rr.",
            stage.Colors(
                PipelineHarness.Draw(), new(0.7f, 0, 0), new(1.3f, 0, 0), new(2.7f, 0, 0), new(3.3f, 0, 0),
                new(2, 0, -1.4f), new(2, 0, -0.6f), new(2, 0, 0.6f), new(2, 0, 1.4f)));
    });

    [Fact]
    public void A_camera_that_was_drawn_on_demand_gets_its_decals_once_in_the_next_frame() => graphics.Run(() =>
    {
        using LitStage stage = MakeFloor(DecalTechnique.ScreenSpace);
        // Half faded so that painting twice can be seen: the cover would then be 0.75 instead of
        // 0.5.
        stage.AddDecal(Paint(Red), Vector3.Zero).fadeFactor = 0.5f;
        Color32 once = stage.At(PipelineHarness.Draw(), Vector3.Zero);
        // Draws the camera outside the usual frame. Decals prepared here must not be left over and
        // be painted again by the next one.
        stage.Camera.Render();
        Assert.Equal(once, stage.At(PipelineHarness.Draw(), Vector3.Zero));
    });

    [Theory]
    [MemberData(nameof(Techniques))]
    public void The_debug_output_shows_a_decals_values(DecalTechnique technique) => graphics.Run(() =>
    {
        // Declared before the stage and therefore disposed after it.
        using var state = new ShaderDebugging.DebugState();
        using LitStage stage = Make(technique);
        stage.AddFloor(30, "Drovan/Lit");
        Material metal = Paint(Red);
        metal.SetFloat(Shader.PropertyToId("_Metallic"), 1);
        stage.AddDecal(metal, Vector3.Zero);
        ShaderDebug.Enable(true);
        ShaderDebug.ShowId(2); // metallic
        Assert.Equal(new Color32(255, 255, 255), stage.At(PipelineHarness.Draw(), Vector3.Zero));
    });

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_decal_on_an_unlit_surface_is_lit_by_that_surfaces_slope(bool accurateNormals) => graphics.Run(() =>
    {
        using LitStage stage = DecalStage.Make(DecalTechnique.ScreenSpace);
        // The tilted quad reaches down to about -1.41 and the decal's box to -1.5, so the lowered
        // floor touches neither.
        stage.AddFloor().Transform.Position -= new Vector3(0, 2, 0);
        MeshRenderer ramp = stage.Add(PrimitiveKind.Quad, Vector3.Zero, new Vector3(4), shader: "Drovan/Unlit");
        ramp.Transform.Rotation = Rotation.FromEuler(new Vector3(45, 0, 0));
        ramp.SharedMaterial!.RenderQueue += 1;
        stage.AddDecal(DecalStage.Paint(DecalStage.Red), Vector3.Zero, 3);
        // Forward rendering sets the measure. The deferred picture may differ from it by at most
        // 2, with either setting of AccurateGbufferNormals.
        Color32 forward = stage.At(PipelineHarness.Draw(), Vector3.Zero);
        stage.UseDeferred(true);
        stage.Renderer.AccurateGbufferNormals = accurateNormals;
        Assert.InRange(LitStage.Difference(forward, stage.At(PipelineHarness.Draw(), Vector3.Zero)), 0, 2);
    });

    [Fact]
    public void The_screen_space_technique_costs_no_pass_while_no_decal_is_seen() => graphics.Run(() =>
    {
        using LitStage stage = MakeFloor(DecalTechnique.ScreenSpace);
        DecalProjector decal = stage.AddDecal(Paint(Red), Vector3.Zero);
        // Shows that the report lists the pass under this name while a decal is seen; without
        // that, its absence below would prove nothing.
        Assert.Contains("CopyDepthPass: runs", LitStage.Report());
        decal.Enabled = false;
        string report = LitStage.Report();
        Assert.DoesNotContain("CopyDepthPass: runs", report);
        Assert.DoesNotContain("Decal", report);
    });

    [Theory]
    [InlineData(false, "Draw Opaque Pass")]
    [InlineData(true, "Draw Opaque Only Pass")]
    public void The_DBuffer_is_kept_until_the_last_opaque_object_is_drawn(bool deferred, string lastReader) => graphics.Run(() =>
    {
        using LitStage stage = MakeFloor(DecalTechnique.DBuffer);
        stage.UseDeferred(deferred);
        // Between the pass's heading and the line that returns _DBuffer0, the pattern allows only
        // lines indented by at least seven spaces, which keeps the match within the entry of that
        // one pass.
        Assert.Matches($@"{lastReader}: runs\n( {{7}}.*\n)* +returns _DBuffer0", LitStage.Report());
    });

    [Theory]
    [MemberData(nameof(Techniques))]
    public void Glass_in_front_of_a_decal_is_not_painted(DecalTechnique technique) => graphics.Run(() =>
    {
        using LitStage stage = MakeFloor(technique);
        stage.AddDecal(Paint(Red), Vector3.Zero, 4);
        // The cube stands wholly within the decal's box of size 4, so it would turn red if
        // transparent surfaces took decals. The place at x = 1.5 lies beside it and shows that the
        // floor is still painted.
        Material glass = stage.Add(PrimitiveKind.Cube, new Vector3(0, 0.5f, 0), Vector3.One).SharedMaterial!;
        glass.RenderQueue = RenderQueue.Transparent;
        glass.EnableKeyword("_SURFACE_TYPE_TRANSPARENT");
        Assert.Equal(".r", stage.Colors(PipelineHarness.Draw(), Vector3.Zero, new Vector3(1.5f, 0, 0)));
    });

    private static LitStage MakeFloor(DecalTechnique technique, int width = 96, int height = 54)
    {
        LitStage stage = Make(technique, width, height);
        stage.AddFloor();
        return stage;
    }

    private static int CountDraws()
    {
        // Cleared first, so that the count covers just the one frame below.
        GraphicsDevice.Current.Statistics = default;
        RenderPipelineHost.RenderFrame();
        return GraphicsDevice.Current.Statistics.Draws;
    }

    private static Texture2D Picture(Func<int, int, Color> paint, bool linear = false)
    {
        const int edge = 32;
        var picture = new Texture2D(edge, edge, linear: linear);
        // Pixels go row by row: index 33 is x = 1, y = 1.
        picture.SetPixels([.. Enumerable.Range(0, edge * edge).Select(i => paint(i % edge, i / edge))]);
        picture.Apply();
        return picture;
    }
}
