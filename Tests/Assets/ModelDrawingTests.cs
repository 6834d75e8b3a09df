/*
 * Loads small glTF models, draws them and checks the colours that reach the screen. Every test
 * body runs inside graphics.Run and uses a LitStage for camera and sun, a ContentFolder for the
 * file and PipelineHarness.Draw for the pixels. Draw turns a string of changes to a ModelSketch
 * into sixteen colours, which one test compares with letters and another with a second drawing.
 * The shadow test sets up its own stage, since it looks at the floor and not at the square.
 */
using System.Numerics;
using Engine;
using SkiaSharp;
using Tests.Lighting;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;
using static Tests.Assets.ModelSketch;

namespace Tests.Assets;

public sealed class ModelDrawingTests(GraphicsThread graphics)
{
    /// <summary>
    /// Ends in an equals sign so that a row adds the value. With scale [2,1] and offset [0,0.5] the
    /// place at 0.125, 0.125 reads the picture at 0.25, 0.625, which is blue, and its right
    /// neighbour at 0.75, 0.625, which is yellow.
    /// </summary>
    private const string Moved = "extensionsUsed=['KHR_texture_transform']; pbr/baseColorTexture/extensions/KHR_texture_transform=";
    /// <summary>
    /// Leaves an even grey, so that only shading can tell normals apart. The closing semicolon lets
    /// a row append more changes.
    /// </summary>
    private const string Plain = "pbr/baseColorTexture=; pbr/baseColorFactor=[0.5,0.5,0.5,1];";

    /// <param name="expected">Four rows of four colours from the top down, by their first letters; a dot is the background.</param>
    [Theory]
    [InlineData("", "RRGG RRGG BBYY BBYY")]
    [InlineData("piece/attributes/TEXCOORD_0=@twice", "RGRG BYBY RGRG BYBY")]
    [InlineData("piece/attributes/TEXCOORD_0=@twice; samplers/0/wrapS=33648; samplers/0/wrapT=33071", "RGGR BYYB BYYB BYYB")]
    [InlineData("piece/attributes/TEXCOORD_1=@twice; pbr/baseColorTexture/texCoord=1", "RGRG BYBY RGRG BYBY")]
    [InlineData(Moved + "{'scale':[2,1],'offset':[0,0.5]}", "BYBY BYBY RGRG RGRG")]
    [InlineData(Moved + "{'rotation':1.5707963}", "BBRR BBRR YYGG YYGG")]
    [InlineData("piece/attributes/COLOR_0=@green", "KKGG KKGG KKGG KKGG")]
    [InlineData("pbr/baseColorTexture/index=@holes; textures/@holes/sampler=0; materials/0/alphaMode='BLEND'", "RR.. RR.. ..YY ..YY")]
    [InlineData("pbr={'baseColorFactor':[0,0,0,1]}; materials/0/emissiveTexture/index=0; materials/0/emissiveFactor=[1,0,1]", "RRKK RRKK BBRR BBRR")]
    [InlineData("nodes/0/matrix=[-1,0,0,0, 0,1,0,0, 0,0,1,0, 1,0,0,1]; piece/mode=6; piece/indices=", "GGRR GGRR YYBB YYBB")]
    public void Colours_lie_where_the_file_has_them(string changes, string expected) => graphics.Run(() =>
    {
        // The background is tested first, since its red and blue below 128 would otherwise pass
        // for K or G. Each channel above 128 then adds its bit: yellow is 4 + 2 = 6, which is Y.
        static char Letter(Color32 c) => c is { R: > 10 and < 40, B: > 60 and < 90 } ? '.' : "KBGCRMYW"[(c.R > 128 ? 4 : 0) + (c.G > 128 ? 2 : 0) + (c.B > 128 ? 1 : 0)];
        Assert.Equal(expected, string.Join(' ', Draw(changes).Select(Letter).Chunk(4).Select(static row => new string(row))));
    });

    /// <summary>
    /// The pixel of "rough" has green 153 / 255 = 0.6 and blue 51 / 255 = 0.2, so roughness is 0.8
    /// x 0.6 = 0.48 and metalness 1 x 0.2, as a missing factor counts as 1. The pixel of "slope"
    /// stands for 2 x 66 / 255 - 1 = -0.48, and likewise -0.6 and 0.64, which is the normal in
    /// "sloped".
    /// </summary>
    [Theory]
    [InlineData("piece/material=", "materials/0={}")]
    [InlineData("pbr/metallicFactor=; pbr/roughnessFactor=0.8; pbr/metallicRoughnessTexture/index=@rough", "pbr/metallicFactor=0.2; pbr/roughnessFactor=0.48")]
    [InlineData(Plain + "materials/0/normalTexture/index=@slope", Plain + "piece/attributes/NORMAL=@sloped")]
    [InlineData(Plain + "materials/0/normalTexture/index=@slope; piece/attributes/TANGENT=@along", Plain + "piece/attributes/NORMAL=@sloped")]
    public void Two_ways_to_say_the_same_look_alike(string one, string other) => graphics.Run(() =>
    {
        Color32[] expected = Draw(other);
        Assert.Equal(0, LitStage.CountDifferent(expected, Draw(one), allowed: 3));
        // Without this a pair would also pass if neither side had any effect. The drawing must
        // differ clearly from its starting point, which is Plain or the unchanged sketch.
        Assert.True(LitStage.CountDifferent(expected, Draw(other.StartsWith(Plain, StringComparison.Ordinal) ? Plain : ""), allowed: 6) > 8);
    });

    [Theory]
    [InlineData("")]
    [InlineData("extensionsUsed=['KHR_materials_unlit']; materials/0/extensions/KHR_materials_unlit={};")]
    public void A_blended_material_casts_no_shadow_where_it_is_clear(string changes) => graphics.Run(() =>
    {
        using var stage = new LitStage(48, 48);
        stage.AddFloor();
        stage.Look(new Vector3(-0.5f, 2, -1.5f), new Vector3(-0.5f, 0, -1));
        stage.Sun.Transform.Rotation = Rotation.FromEuler(new Vector3(26.6f, 180, 0)); // shadows are twice as long as things are high
        stage.Sun.Shadows = LightShadows.Hard;
        // The reference without the model, drawn before the ContentFolder exists for the same
        // reason as the first drawing in Draw.
        Color32[] empty = PipelineHarness.Draw();

        using var content = new ContentFolder();
        GameObject model = EngineObject.Instantiate(new ModelSketch().AddPicture("holes", 2, SKColors.Red, SKColors.Empty, SKColors.Empty, SKColors.Yellow)
            .Change(changes + "pbr/baseColorTexture/index=@holes; textures/@holes/sampler=0; materials/0/alphaMode='BLEND'").Load(content));
        Color32[] pixels = PipelineHarness.Draw();
        EngineObject.DestroyImmediate(model);
        // The light that would reach the floor at z = -1.5 crosses the square at a height of 0.75,
        // in its upper half. There the picture is red from x = 0 to -0.5 and clear beyond, so only
        // -0.25 is shaded.
        bool IsShaded(float x) => LitStage.Difference(stage.At(empty, new Vector3(x, 0, -1.5f)), stage.At(pixels, new Vector3(x, 0, -1.5f))) > 20;
        Assert.Equal((true, false), (IsShaded(-0.25f), IsShaded(-0.75f)));
    });

    /// <summary>Sixteen places of the square, row by row from the top.</summary>
    private static Color32[] Draw(string changes)
    {
        using var stage = new LitStage(48, 48);
        stage.Look(new Vector3(-0.5f, 0.5f, 1.2f), new Vector3(-0.5f, 0.5f, 0));
        stage.Sun.Transform.Rotation = Rotation.FromEuler(new Vector3(25, 160, 0));
        PipelineHarness.Draw(); // the pipeline finds its content while that is still the game's

        using var content = new ContentFolder();
        GameObject model = EngineObject.Instantiate(new ModelSketch()
            .AddData("green", "VEC3", ForEachCorner(0f, 1, 0)).AddData("along", "VEC4", ForEachCorner(1f, 0, 0, 1)).AddData("sloped", "VEC3", ForEachCorner(-0.48f, -0.6f, 0.64f))
            .AddPicture("holes", 2, SKColors.Red, SKColors.Empty, SKColors.Empty, SKColors.Yellow)
            .AddPicture("rough", 1, new SKColor(255, 153, 51)).AddPicture("slope", 1, new SKColor(66, 51, 209))
            .Change(changes).Load(content));
        Color32[] pixels = PipelineHarness.Draw();
        EngineObject.DestroyImmediate(model);
        // x is negative because loading mirrors that axis. Place 0 is (-0.125, 0.875), the middle
        // of the upper left cell, and place 15 is (-0.875, 0.125).
        return [.. Enumerable.Range(0, 16).Select(i => stage.At(pixels, new Vector3(-(i % 4 + 0.5f) / 4, 1 - (i / 4 + 0.5f) / 4, 0)))];
    }
}
