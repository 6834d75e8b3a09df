/*
 * Checks the shadows of spot and point lights, both in pictures and in the layout of the atlas
 * that they share. The picture tests build a scene in which each shadow has a known place and read
 * single pixels there through LitStage.At. The layout tests draw nothing: Place runs a
 * ShadowAtlasLayout through Begin, Request and Place, and the tests look at the squares that come
 * out. A spot light takes one square and a point light six, one for each side.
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
public sealed class LampShadowTests(GraphicsThread graphics)
{
    private static readonly Vector3[] Directions = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];

    [Theory]
    [InlineData(AdditionalLightsUsage.PerObjectLight, false, LightShadows.Hard)]
    [InlineData(AdditionalLightsUsage.LightClusterGPU, true, LightShadows.Soft)]
    public void A_point_light_in_a_room_throws_shadows_to_all_six_sides(AdditionalLightsUsage mode, bool deferred, LightShadows kind) => graphics.Run(() =>
    {
        using LitStage stage = MakeStage(mode, deferred);
        stage.AddLamp(LightType.Point, Vector3.Zero, 1, Color.Black); // the lamp's slot is not its first slice
        Light lamp = stage.AddLamp(LightType.Point, Vector3.Zero, 12, Color.White);
        lamp.Intensity = 8;
        // Walls 1 thick and 8 wide, for instance (1, 8, 8) at x = 3.5. Their inner sides lie at
        // distance 3, and they overlap at the edges, so no light escapes.
        foreach (Vector3 side in Directions)
            stage.Add(PrimitiveKind.Cube, side * 3.5f, new Vector3(8) - Vector3.Abs(side) * 7);

        // The walls do not shade themselves, also where the faces of the cube meet.
        stage.Camera.FieldOfView = 90;
        stage.Look(new Vector3(-1.5f, 1.2f, -2.8f), new Vector3(0.5f, -0.5f, 0));
        Color32[] plain = PipelineHarness.Draw();
        lamp.Shadows = kind;
        Assert.Equal(0, LitStage.CountDifferent(plain, PipelineHarness.Draw(), allowed: 3));

        // Each has one side only, which faces the lamp, and stands beside the axis: a mirrored face would show.
        foreach (Vector3 side in Directions)
        {
            // For the side +X the card is centred at (1, 0.3, 0.3). The wall is three times as far
            // from the lamp, so the middle of the shadow falls on (3, 0.9, 0.9), the point that is
            // read below.
            MeshRenderer card = stage.Add(PrimitiveKind.Quad, side + Aside(side) * 0.3f, new Vector3(0.4f), new Color(0.9f, 0.4f, 0.2f));
            // Moving the components round by one turns an axis into another axis, so the up vector
            // is never parallel to the side.
            card.Transform.Rotation = Rotation.LookAlong(side, new Vector3(side.Z, side.X, side.Y));
        }
        RenderPipelineHost.RenderFrame();
        PictureComparison.AssertLike(BackBuffer.Texture, $"room-{kind}".ToLowerInvariant());
        foreach (Vector3 side in Directions)
        {
            // The camera stands just behind the card, at 1.1 against 1, so that the card does not
            // hide its own shadow.
            stage.Look(side * 1.1f, side * 3);
            Color32[] pixels = PipelineHarness.Draw();
            Assert.True(stage.At(pixels, side * 3 + Aside(side) * 0.9f).G < 80, $"no shadow towards {side}");
            Assert.True(stage.At(pixels, side * 3 - Aside(side) * 0.9f).G > 150, $"no light towards {side}");
        }

        static Vector3 Aside(Vector3 side) => Vector3.One - Vector3.Abs(side);
    });

    [Fact]
    public void A_lamp_without_room_in_the_atlas_takes_nothing_from_the_others() => graphics.Run(() =>
    {
        using LitStage stage = MakeStage(AdditionalLightsUsage.LightClusterCPU, deferred: false);
        stage.Look(new Vector3(0, 7, 0), Vector3.Zero);
        stage.AddFloor();
        (LightType Type, int Resolution)[] lamps = [(LightType.Spot, 128), (LightType.Point, 4), (LightType.Spot, 256)];
        for (int i = 0; i < lamps.Length; i++)
        {
            Light lamp = stage.AddLamp(lamps[i].Type, new Vector3(i * 4 - 4, 2, 0), 3.5f, Color.White);
            (lamp.Intensity, lamp.SpotAngle, lamp.InnerSpotAngle, lamp.Shadows, lamp.ShadowResolution) = (4, 90, 80, LightShadows.Soft, lamps[i].Resolution);
            // With the custom tier the lamp's own ShadowResolution counts. The point light asks
            // for an edge of 4, too small for a slice, and must stay lit without a shadow.
            lamp.GetDrovanAdditionalLightData().m_AdditionalLightsShadowResolutionTier = DrovanAdditionalLightData.AdditionalLightsShadowResolutionTierCustom;
            // The plate hangs halfway between the lamp at height 2 and the floor, so its shadow is
            // twice as large and twice as far out: z from 0.2 to 0.6 becomes about 0.4 to 1.2.
            // That holds 0.9, while -0.9 stays lit.
            stage.Add(PrimitiveKind.Cube, new Vector3(i * 4 - 4, 1, 0.4f), new Vector3(0.4f, 0.05f, 0.4f));
        }
        Color32[] pixels = PipelineHarness.Draw();

        bool IsDark(int lamp, float z) => stage.At(pixels, new Vector3(lamp * 4 - 4, 0, z)).G < 80;
        Assert.Equal([true, false, true], Enumerable.Range(0, 3).Select(lamp => IsDark(lamp, 0.9f)));
        Assert.Equal([false, false, false], Enumerable.Range(0, 3).Select(lamp => IsDark(lamp, -0.9f)));
    });

    /// <summary>Lamps are written as s or p, for spot and point, a capital for soft shadows, and the edge that they ask for.</summary>
    [Theory]
    [InlineData(1024, "s1024 s1024", "1:0,0,512 0:512,0,512")] // the later lamps are nearer
    [InlineData(2048, "p256", "0:0,0,256 0:256,0,256 0:512,0,256 0:768,0,256 0:1024,0,256 0:1280,0,256")]
    [InlineData(1024, "s512 s256 S512 s4", "0:0,0,512 2:512,0,512 1:0,512,256")]
    [InlineData(64, "s40 s40 s12", "1:0,0,20 0:20,0,20")] // by their areas they fit as they are; in the second attempt the last is too small
    public void Slices_get_their_squares(int atlas, string lamps, string expected)
    {
        // Each result reads lamp:x,y,edge in the order of placing: larger squares first, then hard
        // before soft, then nearer ones. So in the third case lamp 0 precedes lamp 2, although
        // that one is nearer. In the first case two edges of 1024 do not fit into 1024, and both
        // are halved.
        List<ShadowResolutionRequest> requests = Place(atlas, lamps.Split(' '));
        Assert.Equal(expected, string.Join(' ', requests.Select(r => $"{r.visibleLightIndex}:{r.offsetX},{r.offsetY},{r.allocatedResolution}")));
    }

    [Fact]
    public void No_two_slices_overlap_and_a_point_light_has_all_or_none()
    {
        // The fixed seed gives the same hundred rounds in each run, so a failure can be repeated.
        var random = new Random(2);
        for (int round = 0; round < 100; round++)
        {
            int atlas = 64 << random.Next(6);
            string[] lamps = [.. Enumerable.Range(0, random.Next(1, 90)).Select(_ => $"{"sSpP"[random.Next(4)]}{random.Next(1, 40) * 24}")];
            ShadowResolutionRequest[] placed = [.. Place(atlas, lamps)];

            // A small atlas with many lamps may leave no slice large enough to keep, so at least
            // one is demanded only from an atlas of 1024 or 2048.
            Assert.InRange(placed.Length, atlas >= 1024 ? 1 : 0, 256);
            Assert.All(placed.GroupBy(r => r.visibleLightIndex), lamp => Assert.Equal(lamp.First().pointLightShadow ? 6 : 1, lamp.Count()));
            // Each slice overlaps itself, so a count of 1 means that no other does. Squares that
            // merely share an edge do not count, because Overlap compares with a strict less-than.
            Assert.All(placed, a => Assert.True(Math.Max(a.offsetX, a.offsetY) + a.allocatedResolution <= atlas && placed.Count(b => Overlap(a, b)) == 1));
        }

        static bool Overlap(ShadowResolutionRequest a, ShadowResolutionRequest b) =>
            a.offsetX < b.offsetX + b.allocatedResolution && b.offsetX < a.offsetX + a.allocatedResolution
            && a.offsetY < b.offsetY + b.allocatedResolution && b.offsetY < a.offsetY + a.allocatedResolution;
    }

    private static List<ShadowResolutionRequest> Place(int atlas, string[] lamps)
    {
        var layout = new ShadowAtlasLayout();
        // Begin must know the number of lamps before the requests come, and Place works on all of
        // them together, since the room left for one depends on the others.
        layout.Begin(lamps.Length);
        for (int i = 0; i < lamps.Length; i++)
            layout.Request(i, lamps[i][0] is 'p' or 'P' ? LightType.Point : LightType.Spot, int.Parse(lamps[i][1..]), char.IsUpper(lamps[i][0]), 100 - i);
        layout.Place(atlas);

        List<ShadowResolutionRequest> placed = [.. layout.Placed];
        // The slices can be read as one list or lamp by lamp. Both must give the same ones in the
        // same order, also for a lamp that got none.
        for (int i = 0; i < lamps.Length; i++)
            Assert.Equal(placed.Where(r => r.visibleLightIndex == i), layout.SlicesOf(i).ToArray());
        return placed;
    }

    private static LitStage MakeStage(AdditionalLightsUsage mode, bool deferred)
    {
        var stage = new LitStage(200, 120);
        stage.UseLamps(mode);
        stage.UseDeferred(deferred);
        stage.Switch<AdditionalLightsShadowFeature>(true);
        stage.Asset.supportsAdditionalLightShadows = true;
        stage.Asset.maxSoftShadowQuality = SoftShadowQuality.High;
        stage.Asset.additionalLightsShadowmapResolution = ShadowMapResolution._1024;
        // A black sun leaves the lamps and the flat ambient light alone, so a pixel in a lamp's
        // shadow is clearly dark.
        stage.Sun.Color = Color.Black;
        return stage;
    }
}
