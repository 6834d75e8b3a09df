/*
 * Checks the shadow maps that single characters get for themselves beside the cascades of the sun.
 * MakeStage switches the feature on and AddCharacter builds a figure with parts thin enough to
 * need it; after a frame the renderers' layer masks tell which characters got a map. The packing
 * test needs no picture: it calls InsetShadowCasterManager directly and reads the lists that it
 * fills. The last test draws the same frame repeatedly and measures what it allocates.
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
public sealed class InsetShadowTests(GraphicsThread graphics)
{
    /// <summary>
    /// After a frame a renderer has this mask if its character was given a map of its own, and
    /// otherwise the 1 that it began with.
    /// </summary>
    private const uint Inset = InsetShadowCasterRendererData.InsetShadowLayer;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Near_characters_have_finer_shadows_than_the_cascades_give(bool deferred) => graphics.Run(() =>
    {
        using LitStage stage = MakeStage(240, 135);
        stage.UseDeferred(deferred);
        stage.Asset.InsetShadowCasterCount = 2;
        stage.Asset.maxShadowCascades = 1;
        stage.Look(new Vector3(0, 3, -3), new Vector3(0, 0.5f, 0.8f));
        // Seen from the camera at (0, 3, -3) the three stand about 4.4, 4.7 and 7.7 away, so with
        // a count of 2 the last one goes without a map and keeps mask 1.
        InsetShadowCasterComponent[] characters = [AddCharacter(stage, new(-1, 0, 0)), AddCharacter(stage, new(2, 0, 0)), AddCharacter(stage, new(1, 0, 4))];
        characters[1].SetInsetShadowMapResolution(256);
        Color32[] inset = PipelineHarness.Draw();
        PictureComparison.AssertLike(BackBuffer.Texture, "inset-shadows");
        Assert.Equal([Inset, Inset, 1u], characters.Select(c => c.GetComponent<Renderer>()!.RenderingLayerMask));

        stage.Asset.InsetShadowCasterCount = 0;
        Color32[] coarse = PipelineHarness.Draw();
        // Makes the reference for both earlier pictures: a range of 7 on 2048 texels is about 17
        // times finer than the 30 on 512 of the coarse one.
        stage.Asset.maxShadowDistance = 7;
        stage.Asset.maxShadowMapResolution = ShadowMapResolution._2048;
        Color32[] fine = PipelineHarness.Draw();

        // The lower part of the picture, where the two near ones are.
        int Errors(Color32[] pixels) => LitStage.CountDifferent(fine[..(240 * 80)], pixels[..(240 * 80)], allowed: 30);
        Assert.True(Errors(inset) * 4 < Errors(coarse), $"{Errors(inset)} wrong pixels with own maps, {Errors(coarse)} without");
    });

    [Fact]
    public void A_hidden_part_throws_no_shadow_and_gets_its_layer_back() => graphics.Run(() =>
    {
        using LitStage stage = MakeStage(96, 64);
        stage.Asset.InsetShadowCasterCount = 99;
        // These stand at z = -30, behind the camera at z = -7, so they ask for maps without being
        // seen.
        for (int i = 0; i < 20; i++)
            AddCharacter(stage, new Vector3(i, 0, -30)).SetInsetShadowMapResolution(0);
        Color32[] empty = PipelineHarness.Draw();
        InsetShadowCasterComponent character = AddCharacter(stage, Vector3.Zero);
        var parts = new List<Renderer>();
        character.GameObject.GetComponentsInChildren(parts);
        parts[2].GameObject.Name = "arm_lod1";
        // Comes after the renaming, so that the update sees the new name. That part then stays out
        // of the character's own map and keeps mask 1, as checked below.
        character.UpdateInsetShadowRendererData();
        Assert.NotEqual(empty, PipelineHarness.Draw());
        Assert.Equal([Inset, Inset, 1u], parts.Select(p => p.RenderingLayerMask));

        parts.ForEach(p => p.Enabled = false);
        Assert.Equal(empty, PipelineHarness.Draw());

        parts.ForEach(p => p.Enabled = true);
        RenderPipelineHost.RenderFrame();
        // The part vanishes while the character still counts it among its own, and the next frame
        // has to cope with that. Afterwards the body must get mask 1 back although its renderer is
        // already disabled.
        EngineObject.DestroyImmediate(parts[1].GameObject);
        RenderPipelineHost.RenderFrame();
        parts[0].Enabled = false;
        character.Enabled = false;
        Assert.Equal(1u, parts[0].RenderingLayerMask);
    });

    /// <summary>
    /// The expected text is the size of the texture, then caster:x,y for each map, larger maps
    /// first. In the second case the 512 fills the first column, two of the 256 are stacked at x =
    /// 512 and the last begins a new column at x = 768, which makes the width 1024.
    /// </summary>
    [Theory]
    [InlineData("256 512 256 512 256 256 1024", 6, "1024x1024 1:0,0 3:512,0 0:512,512 2:512,768 4:768,512 5:768,768")]
    [InlineData("512 256 256 256", 4, "1024x512 0:0,0 1:512,0 2:512,256 3:768,0")]
    [InlineData("256 1024", 1, "256x1024 0:0,0")]
    [InlineData("2048 2048 1024", 3, "4096x2048 0:0,0 1:2048,0")] // the device has no wider texture
    public void Maps_are_packed_in_columns(string resolutions, int wanted, string expected)
    {
        using var pipeline = new PipelineHarness(16, 16);
        List<InsetShadowCasterComponent> casters = [.. resolutions.Split(' ').Select(_ => pipeline.Make<InsetShadowCasterComponent>())];
        for (int i = 0; i < casters.Count; i++)
            casters[i].SetInsetShadowMapResolution(int.Parse(resolutions.Split(' ')[i])); // all equally far away
        (List<InsetShadowCasterComponent> sorted, List<RectInt> maps, GraphicsCapabilities device) = ([], [], GraphicsCapabilities.Current);

        // The limit is fixed for this call, so that the results do not depend on the machine, and
        // is put back right after it.
        GraphicsCapabilities.Current = device with { MaxTextureSize = 4096 };
        (int width, int height) =
            InsetShadowCasterManager.Instance.UpdateInsetShadowParams(pipeline.Make<Camera>(), pipeline.Make<Light>(), ref wanted, sorted, maps);
        GraphicsCapabilities.Current = device;

        Assert.Equal(expected, $"{width}x{height} " + string.Join(' ', maps.Select((map, i) => $"{casters.IndexOf(sorted[i])}:{map.X},{map.Y}")));
        // The count was passed by reference and now holds how many maps found room: in the last
        // case 3 go in and 2 come out, since a third column would begin at 4096.
        Assert.Equal(sorted.Take(wanted).Select(c => c.GetInsetShadowMapResolution()), maps.Select(map => map.Width));
    }

    [Theory]
    [InlineData(AdditionalLightsUsage.LightClusterCPU)]
    [InlineData(AdditionalLightsUsage.LightClusterGPU)]
    public void A_frame_with_every_kind_of_light_and_shadow_allocates_nothing(AdditionalLightsUsage mode)
    {
        using LitStage stage = MakeStage(64, 64);
        stage.UseLamps(mode);
        stage.UseDeferred(true);
        stage.Switch<DepthPrepassFeature>(true);
        stage.Switch<AdditionalLightsShadowFeature>(true);
        stage.Asset.supportsAdditionalLightShadows = stage.Renderer.supportsLightCookies = true;
        for (int i = 0; i < 6; i++)
        {
            AddCharacter(stage, new Vector3(i, 0, 0));
            Light lamp = stage.AddLamp(i % 2 == 0 ? LightType.Spot : LightType.Point, new Vector3(i, 3, 0), 5, Color.White);
            (lamp.Shadows, lamp.Cookie) = (LightShadows.Soft, Texture2D.Gray);
        }

        // The least of some frames: pools grow at first, the workers' also by chance.
        long least = long.MaxValue;
        for (int frame = 0; frame < 20; frame++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            RenderPipelineHost.RenderFrame();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        // A single frame without allocation is enough. Code that allocates in each frame can never
        // bring the least down to 0.
        Assert.Equal(0, least);
    }

    private static LitStage MakeStage(int width, int height)
    {
        var stage = new LitStage(width, height);
        // The constructor of LitStage has switched this feature off, as it is not a core one; the
        // asset has a setting of its own for it.
        stage.Switch<InsetShadowFeature>(true);
        stage.Asset.SupportsInsetShadowCast = true;
        stage.Sun.Shadows = LightShadows.Soft;
        stage.AddFloor();
        return stage;
    }

    /// <summary>A body with thin arms and a thin staff.</summary>
    private static InsetShadowCasterComponent AddCharacter(LitStage stage, Vector3 place)
    {
        MeshRenderer body = stage.Add(PrimitiveKind.Capsule, place + new Vector3(0, 0.8f, 0), new Vector3(0.4f, 0.8f, 0.4f), new Color(0.3f, 0.5f, 0.9f));
        stage.Add(PrimitiveKind.Cube, place + new Vector3(0, 1.1f, 0), new Vector3(1.4f, 0.08f, 0.08f)).Transform.SetParent(body.Transform);
        // The staff is 0.05 thick, while 30 units on a map of 512 give texels of nearly 0.06. A
        // cascade can therefore miss it, where a map for one character can be far finer.
        stage.Add(PrimitiveKind.Cube, place + new Vector3(0.65f, 0.9f, -0.08f), new Vector3(0.05f, 1.8f, 0.05f)).Transform.SetParent(body.Transform);
        return body.GameObject.AddComponent<InsetShadowCasterComponent>()!;
    }
}
