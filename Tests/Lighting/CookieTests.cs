/*
 * Checks light cookies, the pictures that lamps throw, together with the atlas and the tables that
 * bring them to the shaders. Tests with a stage look straight down on a small floor, give lamps a
 * cookie, render, and then read pixels at places on the floor or the size a cookie got in the
 * atlas. Plain and Letter make the cookies, and Pure turns a pixel into a full colour so that
 * falloff does not matter. The atlas, the table buffers and the slice sorting are also tested on
 * their own, without a stage.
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
public sealed class CookieTests(GraphicsThread graphics)
{
    /// <summary>
    /// Rows go from top to bottom. An F looks different after any flip or quarter turn, so a wrong
    /// orientation cannot pass.
    /// </summary>
    private static readonly string[] LetterF = ["........", "..####..", "..#.....", "..###...", "..#.....", "..#.....", "..#.....", "........"];

    [Theory]
    [InlineData(LightType.Spot, AdditionalLightsUsage.PerObjectLight, false)]
    [InlineData(LightType.Spot, AdditionalLightsUsage.LightClusterCPU, true)]
    [InlineData(LightType.Directional, AdditionalLightsUsage.PerObjectLight, false)]
    public void A_light_throws_a_letter_the_right_way_round(LightType type, AdditionalLightsUsage mode, bool deferred) => graphics.Run(() =>
    {
        using LitStage stage = MakeStage();
        stage.UseLamps(mode);
        stage.UseDeferred(deferred);

        // It takes the atlas's first place; the letter stands in the second row.
        stage.AddLamp(LightType.Spot, new Vector3(3, 0.1f, 3), 1, Color.Black).Cookie = Plain(256, 128, Color.White);
        // From a height of 4, a cone of 90 degrees is 8 units wide on the floor, the same as the
        // cookie size given to the directional light. In both cases one cell of the letter covers
        // one unit.
        Light light = type == LightType.Directional ? stage.Sun : stage.AddLamp(type, new Vector3(0, 4, 0), 20, Color.White);
        (light.Color, light.Intensity, light.SpotAngle, light.InnerSpotAngle) = (Color.White, type == LightType.Spot ? 16 : 1, 90, 85);
        // The camera looks straight down, so its rotation points the light down too and makes the
        // cookie's up the picture's up.
        light.Transform.Rotation = stage.Camera.Transform.Rotation;
        light.GetDrovanAdditionalLightData().lightCookieSize = new Vector2(8);
        light.Cookie = Letter(type == LightType.Spot ? TextureFormat.R8 : TextureFormat.Alpha8);
        Color32[] pixels = PipelineHarness.Draw();

        // Samples the middle of each cell: row 0, column 0 lies at x = -3.5, z = 3.5, and later
        // rows go towards smaller z.
        string Row(int row) => string.Concat(Enumerable.Range(0, 8).Select(x => stage.At(pixels, new Vector3(x - 3.5f, 0, 3.5f - row)).B > 100 ? '#' : '.'));
        Assert.Equal(LetterF, Enumerable.Range(0, 8).Select(Row));
        if (type == LightType.Spot)
            PictureComparison.AssertLike(BackBuffer.Texture, "cookie-letter");
    });

    [Fact]
    public void A_point_light_throws_each_face_of_its_cube_and_follows_changes() => graphics.Run(() =>
    {
        using LitStage stage = MakeStage();
        Color[] faces = [new(1, 0, 0), new(0, 1, 0), new(0, 0, 1), new(1, 1, 0), new(1, 0, 1), new(0, 1, 1)];
        var cube = new Cubemap(8, TextureFormat.Rgba32);
        Light lamp = stage.AddLamp(LightType.Point, Vector3.UnitY, 20, Color.White);
        (lamp.Intensity, lamp.Cookie, lamp.Transform.Rotation) = (30, cube, Quaternion.Identity);
        for (int round = 0; round < 2; round++)
        {
            for (int face = 0; face < 6; face++)
                cube.SetPixels([.. Enumerable.Repeat(faces[face], 64)], (CubemapFace)face);
            cube.Apply();
            // The lamp is one unit above the floor, so a place three units to a side is lit
            // through that side's face and the place straight below through face 3. Face 2 looks
            // up and lights nothing here, so it is not checked.
            Assert.Equal([faces[0], faces[1], faces[3], faces[4], faces[5]], ColorsAt(new(3, 0), new(-3, 0), new(0, 0), new(0, 3), new(0, -3)));
            // With six faces, reversing gives each one a different colour, so a copy of the cube
            // left over from the first round would fail in the second.
            Array.Reverse(faces);
        }
        lamp.Cookie = null;
        Assert.Equal([Color.White], ColorsAt(new Vector2(3, 0)));

        Color[] ColorsAt(params Vector2[] places)
        {
            Color32[] pixels = PipelineHarness.Draw();
            return [.. places.Select(place => Pure(stage.At(pixels, new Vector3(place.X, 0, place.Y))))];
        }
    });

    [Fact]
    public void Cookies_shrink_to_fit_the_atlas_and_grow_again() => graphics.Run(() =>
    {
        using LitStage stage = MakeStage();
        stage.UseLamps(AdditionalLightsUsage.LightClusterCPU);
        Color[] colors = [new(1, 0, 0), new(0, 1, 0), new(0, 0, 1), new(1, 1, 0), new(1, 0, 1)];
        Light[] lamps = [.. Enumerable.Range(0, 10).Select(i => stage.AddLamp(LightType.Spot, new Vector3(i % 5 * 1.5f - 3, 1, i / 5 * 2), 3, Color.White))];
        // The last five lamps reuse the cookies of the first five, so ten lamps need only five
        // places.
        for (int i = 0; i < lamps.Length; i++)
            lamps[i].Cookie = i < 5 ? Plain(256, 256, colors[i]) : lamps[i - 5].Cookie;
        Color32[] pixels = PipelineHarness.Draw();
        Assert.Equal([.. colors, .. colors], lamps.Select(lamp => Pure(stage.At(pixels, lamp.Transform.Position - Vector3.UnitY))));
        // Four places of 128 would be one too few for five cookies, so three by three are needed,
        // and 256 / 3 gives 85 whole pixels. The rectangle is one pixel narrower than its place.
        Assert.Equal(85 - 1, Edge(), 0.01f);

        // Now a single cookie is in use, and it has to get the whole atlas back.
        foreach (Light lamp in lamps[1..])
            lamp.Cookie = lamps[0].Cookie;
        RenderPipelineHost.RenderFrame();
        Assert.Equal(256 - 1, Edge(), 0.01f);

        // X is the width as a share of the atlas, so 256 times it gives pixels.
        static float Edge() => 256 * Shader.GetGlobalVector(Shader.PropertyToId("_AdditionalLightsCookieAtlasUVRects")).X;
    });

    /// <summary>An atlas of 256 x 256 pixels shows one after the other; only what is needed at once has to share it.</summary>
    [Theory]
    [InlineData(256, 256, 256)]
    [InlineData(512, 256)]
    [InlineData(300, 20)]
    [InlineData(200, 200, 100)]
    public void A_cookie_that_fits_has_its_resolution_whatever_was_there_before(int width, int height, int edgeOfAnother = 0)
    {
        using LitStage stage = MakeStage();
        Light lamp = stage.AddLamp(LightType.Spot, Vector3.UnitY, 3, Color.White), other = stage.AddLamp(LightType.Spot, Vector3.UnitY, 3, Color.White);
        lamp.Cookie = Plain(width, height, Color.White);
        other.Cookie = edgeOfAnother > 0 ? Plain(edgeOfAnother, edgeOfAnother, Color.White) : null;
        RenderPipelineHost.RenderFrame();
        (lamp.Cookie, other.Cookie) = (Plain(256, 256, Color.White), null);
        // The cookies of the first frame are no longer used. One of 256 x 256 needs the whole
        // atlas, so it keeps its size only if their places are given up and any earlier shrinking
        // is forgotten.
        RenderPipelineHost.RenderFrame();
        Assert.Equal(256 - 1, 256 * Shader.GetGlobalVector(Shader.PropertyToId("_AdditionalLightsCookieAtlasUVRects")).X, 0.01f);
    }

    [Fact]
    public void A_cookie_that_never_fits_is_left_out()
    {
        using LitStage stage = MakeStage();
        // Shrunk evenly to a width of 256, this strip would be a thirty-second of a pixel high, so
        // no scale makes it fit.
        stage.AddLamp(LightType.Spot, Vector3.UnitY, 3, Color.White).Cookie = Plain(8192, 1, Color.White);
        using var log = new LogCapture();
        RenderPipelineHost.RenderFrame();

        // Without any cookie in the atlas the shaders must not be told to read one.
        Assert.False(PipelineHarness.Pipeline.Renderers[0].renderingData.lightCookieManager!.IsKeywordLightCookieEnabled);
        Assert.Contains(log.Lines, static line => line.Message.Contains("extremely full"));
    }

    [Fact]
    public void An_atlas_with_levels_keeps_its_pictures_apart() => graphics.Run(() =>
    {
        var atlas = new PowerOfTwoTextureAtlas(64, 1, GraphicsFormat.Rgba8UNorm, FilterMode.Bilinear, "atlas");
        Color[] colors = [new(1, 0, 0), new(0, 1, 0), new(0, 0, 1), new(1, 1, 0), Color.White];
        var regions = new Vector4[colors.Length];
        TestShaders.Run(commands =>
        {
            for (int i = 0; i < colors.Length; i++)
                atlas.AllocateTexture(commands, ref regions[i], Plain(4, 4, colors[i]), 20, 20);
        });
        Color32[] smallest = [];
        TestShaders.Run(commands =>
        {
            // Level 5 of a 64 pixel atlas is 2 x 2, one pixel for each picture, so colour leaking
            // in from a neighbour would show here first.
            commands.RequestAsyncReadback(atlas.AtlasTexture, 5, readback => smallest = readback.GetData<Color32>().ToArray());
            // Waits for the callback, because the pixels are used after the commands have run.
            commands.WaitAllAsyncReadbackRequests();
        });
        atlas.Release();

        // Only four pictures of this size find room; the fifth request leaves its region at zero.
        Assert.Equal(Vector4.Zero, regions[4]);
        // X and Y are a region's size, Z and W its offset. Rows are read from the top while W
        // counts from the bottom: with Y = 0.5, W = 0 and Z = 0.5 the index is 2 + 1 = 3, the last
        // pixel.
        Assert.Equal(colors[..4], regions[..4].Select(region => Pure(smallest[(int)((1 - region.W - region.Y) * 4 + region.Z * 2)])));
    });

    [Fact]
    public void The_tables_can_go_up_as_buffers_which_grow_with_them() => graphics.Run(() =>
    {
        using var data = new LightCookieShaderData(2, useStructuredBuffer: true);
        GraphicsBuffer? former = null;
        foreach (int size in new[] { 2, 40 })
        {
            data.Resize(size);
            // The last entry is filled because it would be missing if an upload stopped at the
            // former length. The size in it tells the two rounds apart.
            data.worldToLights[^1] = Matrix4x4.CreateTranslation(1, 2, size);
            data.atlasUVRects[^1] = new Vector4(3, 4, 5, size);
            data.lightTypes[^1] = size;
            CommandBufferEx cmd = CommandBufferExPool.Get();
            data.Upload(cmd);
            Graphics.Execute(cmd.cmd);
            CommandBufferExPool.Release(cmd);

            // There is no former buffer in the first round. In the second, growing from 2 to 40
            // must have released the one that was bound before.
            Assert.True(former?.IsReleased ?? true);
            AssertBound("_AdditionalLightsWorldToLightBuffer", data.worldToLights);
            AssertBound("_AdditionalLightsCookieAtlasUVRectBuffer", data.atlasUVRects);
            former = AssertBound("_AdditionalLightsLightTypeBuffer", data.lightTypes);
        }
        data.Dispose();
        Assert.True(former!.IsReleased);

        static GraphicsBuffer AssertBound<T>(string name, T[] expected) where T : unmanaged
        {
            int id = Shader.PropertyToId(name);
            var buffer = (GraphicsBuffer)Shader.GlobalValues[id].Resource!;
            var read = new T[buffer.Count];
            buffer.GetData<T>(read);
            Assert.Equal(expected, read);
            // Takes the binding away so that no later draw or test finds a buffer that has been
            // released.
            Shader.GlobalValues.Remove(id);
            return buffer;
        }
    });

    [Fact]
    public void Slices_are_sorted_and_their_surroundings_left_alone()
    {
        var random = new Random(5);
        for (int length = 0; length < 60; length++)
        {
            // The numbers run from 0 to 11, and the guards stand on the wrong sides of them: a
            // sort that reached past its slice would move 99 back or -1 forward. Lengths 0 and 1
            // are covered too.
            int[] numbers = [99, .. Enumerable.Range(0, length).Select(_ => random.Next(12)), -1];
            int[] expected = [99, .. numbers[1..^1].Order(), -1];
            new WorkSlice<int>(numbers, 1, length).Sort(static (a, b) => a - b);
            Assert.Equal(expected, numbers);
        }
    }

    /// <summary>A floor from above, eight units across, under a sun that gives no light.</summary>
    private static LitStage MakeStage()
    {
        var stage = new LitStage(96, 96);
        stage.Renderer.supportsLightCookies = true;
        stage.Renderer.additionalLightsCookieResolutionEnum = LightCookieResolution._256;
        stage.Sun.Color = Color.Black;
        stage.Look(new Vector3(0, 7, 0), Vector3.Zero);
        stage.AddFloor();
        return stage;
    }

    private static Color Pure(Color32 pixel) => new(pixel.R > 100 ? 1 : 0, pixel.G > 100 ? 1 : 0, pixel.B > 100 ? 1 : 0);

    private static Texture2D Plain(int width, int height, Color color)
    {
        var texture = new Texture2D(width, height, mipCount: 1);
        texture.SetPixels([.. Enumerable.Repeat(color, width * height)]);
        texture.Apply();
        return texture;
    }

    private static Texture2D Letter(TextureFormat format)
    {
        var texture = new Texture2D(64, 64, format);
        // Pixels start at the bottom while LetterF starts at the top, hence the 7 minus. Pixel
        // 3216 is in row 50, column 16, so it takes LetterF[1][2], a '#'. White and Clear differ
        // in red as well as in alpha, so the letter works in both formats.
        texture.SetPixels([.. Enumerable.Range(0, 64 * 64).Select(i => LetterF[7 - i / 64 / 8][i % 64 / 8] == '#' ? Color.White : Color.Clear)]);
        texture.Apply();
        return texture;
    }
}
