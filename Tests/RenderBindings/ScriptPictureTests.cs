/*
 * Draws small scenes through the script's own calls and checks the pixels that come back. Play
 * gives each test a fresh ScriptStage on the graphics thread; the test makes meshes, materials and
 * renderers by handle, changes them and calls ScriptStage.Draw again, since a Picture holds the
 * pixels of one frame. Pixels are mostly read by plane coordinates from -1 to 1. A refused call
 * leaves an error, which TakeErrors removes before the next one is counted.
 */
using System.Numerics;
using Engine;
using Game.Client;
using Tests.Harness;
using Tests.Rendering;
using Tulk;
using Xunit;
using Mesh = Game.Calls.Mesh;
using Shader = Game.Calls.Shader;

namespace Tests.RenderBindings;

/// <summary>Pictures that the script builds by itself.</summary>
public sealed class ScriptPictureTests(GraphicsThread graphics) : ScriptTest(start: false)
{
    private static readonly Color32 Red = new(255, 0, 0);
    private static readonly Color32 Green = new(0, 255, 0);

    /// <summary>
    /// Builds and disposes the stage inside the action for the graphics thread, because the stage
    /// starts the script on the thread it is made on. The using releases the script even when an
    /// assertion throws.
    /// </summary>
    private void Play(Action<ScriptStage> play) => graphics.Run(() =>
    {
        using var stage = new ScriptStage(this);
        play(stage);
    });

    [Fact]
    public void The_script_moves_colours_and_hides_what_it_has_made() => Play(stage =>
    {
        int colorId = Shader.PropertyId("_BaseColor");
        (int material, Game.Calls.Material values) = stage.NewMaterial();
        values.SetColor(colorId, new Color(1, 0, 0));
        int square = stage.NewSquare();
        (int renderer, Game.Calls.Transform place) = stage.Show(square, material);
        (_, Game.Calls.Transform neighbour) = stage.Show(square, material);
        neighbour.Position = new Vector3(0, 0.6f, 0);

        for (int step = 0; step < 3; step++)
        {
            // The steps put the square at -0.6, 0 and 0.6. It is 0.5 wide, so it covers one of the
            // three sampled points and leaves the two others bare.
            float x = -0.6f + step * 0.6f;
            place.Position = new Vector3(x, -0.5f, 0);
            Picture picture = ScriptStage.Draw();
            for (int i = 0; i < 3; i++)
                Assert.Equal((i == step, true), (picture[-0.6f + i * 0.6f, -0.5f] == Red, picture[0, 0.6f] == Red));
        }

        // Its own material is a copy, made once: the neighbour keeps the shared one.
        int own = HandleOf(Call.To(MethodSigCS.Renderer_GetMaterial).With(renderer).Send().Read<Twin>());
        Assert.NotEqual(material, own);
        Assert.Equal(own, HandleOf(Call.To(MethodSigCS.Renderer_GetMaterial).With(renderer).Send().Read<Twin>()));
        ScriptStage.MaterialOf(own).SetColor(colorId, new Color(0, 1, 0));
        Picture coloured = ScriptStage.Draw();
        Assert.Equal((Green, Red), (coloured[0.6f, -0.5f], coloured[0, 0.6f]));

        Call.To(MethodSigCS.Renderer_SetEnabled).With(renderer).With(false).Send();
        Picture hidden = ScriptStage.Draw();
        Assert.Equal((hidden[-0.9f, -0.9f], Red), (hidden[0.6f, -0.5f], hidden[0, 0.6f]));
        // A width of 0.5 out of 2 is a quarter of 64 pixels, so 16 by 16 pixels change and nothing
        // else does.
        Assert.Equal(16 * 16, hidden.CountDifferences(coloured));
    });

    /// <summary>A fan of 100 triangles, each with three vertices and a colour of its own.</summary>
    [Fact]
    public void Three_hundred_vertices_draw_exactly_their_surface() => Play(stage =>
    {
        int handle = this.NewMesh(out Mesh mesh);
        var vertices = new Vector3[300];
        var colors = new Color32[300];
        for (int i = 0; i < 100; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 100);
            (float nextSin, float nextCos) = MathF.SinCos((i + 1) * MathF.Tau / 100);
            vertices[i * 3] = default;
            vertices[i * 3 + 1] = new Vector3(nextCos, nextSin, 0) * 0.8f; // clockwise, seen along z
            vertices[i * 3 + 2] = new Vector3(cos, sin, 0) * 0.8f;
            // Green runs from 0 to 245 in the first half, which fits a byte. Three equal vertex
            // colours keep a triangle flat, with nothing to blend.
            colors.AsSpan(i * 3, 3).Fill(i < 50 ? new Color32(200, (byte)(i * 5), 30) : new Color32(10, 20, 130));
        }
        // Reversed, the list starts 297, 298, 299 and ends 0, 1, 2, so it differs from the plain
        // vertex order when GetTriangles is compared with it at the end.
        int[] indices = [.. Enumerable.Range(0, 100).Reverse().SelectMany(static i => new[] { i * 3, i * 3 + 1, i * 3 + 2 })];
        // Vertices go in first: indices and colours are checked against their number, as the
        // refused calls below show.
        mesh.SetVertices(vertices);
        mesh.SetTriangles(indices);
        mesh.SetColors(colors);
        stage.Show(handle, stage.NewMaterial().Handle);

        Picture picture = ScriptStage.Draw();
        Color32 background = picture[-0.95f, 0.95f];
        for (int y = 0; y < ScriptStage.Size; y++)
        {
            for (int x = 0; x < ScriptStage.Size; x++)
            {
                Vector2 point = (new Vector2(x, y) + new Vector2(0.5f)) * 2 / ScriptStage.Size - Vector2.One;
                // Atan2 gives a negative angle below the x axis; adding 1 there makes the turn run
                // from 0 to 1. Straight up is 0.25, hence triangle 25.
                float turn = MathF.Atan2(point.Y, point.X) / MathF.Tau;
                int triangle = (int)((turn < 0 ? turn + 1 : turn) * 100);
                // Pixels within 0.02 of the rim, a little more than half a pixel (1/64), are left
                // out, because the straight triangle edges decide what is covered there.
                if (MathF.Abs(point.Length() - 0.8f) > 0.02f)
                    AssertNear(point.Length() > 0.8f ? background : colors[triangle * 3], picture.Pixels[y * ScriptStage.Size + x]);
            }
        }

        // What does not fit is refused, and the picture stays.
        foreach (Action wrong in (Action[])[
            () => mesh.SetTriangles([0, 1, 300]),
            () => mesh.SetTriangles([0, 1, 2], part: 0, baseVertex: -1),
            () => mesh.SetTriangles([0, 1]),
            () => mesh.SetColors(colors.AsSpan(1)),
            () => mesh.SetVertices(vertices.AsSpan(0, 100)),
            () => mesh.PartCount = -1])
        {
            // In turn: an index one past the last vertex, a base that moves index 0 to -1, a list
            // that is no multiple of three, 299 colours for 300 vertices, 100 vertices under
            // indices that reach 299, and a negative part count.
            wrong();
            Assert.Single(TakeErrors());
        }
        Assert.Equal(0, ScriptStage.Draw().CountDifferences(picture));
        Assert.Equal(indices, mesh.GetTriangles());
    });

    /// <summary>
    /// Allows 2 steps of 255 in each channel for rounding. The bytes are subtracted as int, so no
    /// difference wraps around, and alpha is not compared.
    /// </summary>
    private static void AssertNear(Color32 expected, Color32 actual) =>
        Assert.True(Math.Abs(expected.R - actual.R) <= 2 && Math.Abs(expected.G - actual.G) <= 2 && Math.Abs(expected.B - actual.B) <= 2, $"{expected} {actual}");

    [Fact]
    public void A_destroyed_material_shows_as_an_error() => Play(stage =>
    {
        (int material, _) = stage.NewMaterial();
        (int renderer, _) = stage.Show(stage.NewSquare(), material);
        Assert.Equal(new Color32(255, 255, 255), ScriptStage.Draw()[0, 0]);
        // Destroys the engine's material directly and leaves the renderer referring to something
        // that is gone. It must then draw in magenta and report no shared material.
        EngineObject.DestroyImmediate(BindingObjectManager.Find<MaterialWrapper>(material)!.material);
        Assert.Equal(new Color32(255, 0, 255), ScriptStage.Draw()[0, 0]);
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Renderer_GetSharedMaterial).With(renderer).Send().Read<Twin>());
    });

    [Fact]
    public void Sky_ambient_light_and_linear_fog_follow_the_script() => Play(stage =>
    {
        int colorId = Shader.PropertyId("_BaseColor");
        (int unlit, _) = stage.NewMaterial();
        stage.Show(stage.NewSquare(), unlit);
        (int sky, Game.Calls.Material skyValues) = stage.NewMaterial("Sky/Gradient");
        foreach (string part in (string[])["_HorizonColor", "_ZenithColor", "_GroundColor"])
            skyValues.SetColor(Shader.PropertyId(part), new Color(0, 0, 1));
        Game.Calls.Camera camera = stage.Camera;
        camera.ClearMode = CameraClearMode.Skybox;
        Call.To(MethodSigCS.RenderSettings_SetSkybox).With(sky).Send();
        Assert.Equal(new Color32(0, 0, 255), ScriptStage.Draw()[0.9f, 0.9f]);
        Call.To(MethodSigCS.RenderSettings_SetSkybox).With(0).Send(); // the sky cannot be taken away
        Assert.Single(TakeErrors());
        Assert.Equal(sky, HandleOf(Call.To(MethodSigCS.RenderSettings_GetSkybox).Send().Read<Twin>()));

        // The camera stands 10 away, half way into the fog. The project computes in linear colours.
        Call.To(MethodSigCS.RenderSettings_SetFog).With(true).Send();
        Call.To(MethodSigCS.RenderSettings_SetFogColor).With(new Color(0, 1, 0)).Send();
        Call.To(MethodSigCS.RenderSettings_SetFogStartDistance).With(5f).Send();
        Call.To(MethodSigCS.RenderSettings_SetFogEndDistance).With(15f).Send();
        // The fog factor is (15 - 10) / (15 - 5) = 0.5. White mixed half with green is 0.5 in
        // linear red and blue, which is 188 after sRGB encoding.
        AssertNear(new Color32(188, 255, 188), ScriptStage.Draw()[0, 0]);
        Call.To(MethodSigCS.RenderSettings_SetFogMode).With(FogMode.Exponential).Send();
        // Two frames are drawn but one line is expected, so the message must not repeat per frame.
        // The pixel stays white, without fog.
        using (var log = new LogCapture())
        {
            ScriptStage.Draw();
            Assert.Equal(new Color32(255, 255, 255), ScriptStage.Draw()[0, 0]);
            Assert.Contains("Exponential is not drawn", Assert.Single(log.Lines).Message);
        }
        Call.To(MethodSigCS.RenderSettings_SetFogMode).With(FogMode.Linear).Send();
        Call.To(MethodSigCS.RenderSettings_SetFog).With(false).Send();
        Assert.Equal(new Color32(255, 255, 255), ScriptStage.Draw()[0, 0]);

        (int lit, Game.Calls.Material litValues) = stage.NewMaterial("Drovan/SimpleLit");
        litValues.SetColor(colorId, new Color(1, 1, 1));
        (_, Game.Calls.Transform place) = stage.Show(stage.NewSquare(), lit);
        place.Position = new Vector3(0.6f, 0, 0);
        Call.To(MethodSigCS.RenderSettings_SetAmbientMode).With(AmbientMode.Flat).Send();
        Call.To(MethodSigCS.RenderSettings_SetAmbientSkyColor).With(new Color(0.8f, 0.4f, 0)).Send();
        AssertNear(new Color32(204, 102, 0), ScriptStage.Draw()[0.6f, 0]);
    });

    [Fact]
    public void Lines_and_meshes_without_an_object_last_as_long_as_they_were_asked_for() => Play(stage =>
    {
        (int red, Game.Calls.Material values) = stage.NewMaterial();
        values.SetColor(Shader.PropertyId("_BaseColor"), new Color(1, 0, 0));
        int square = stage.NewSquare();
        stage.Show(square, red);
        Picture empty = ScriptStage.Draw();

        // Behind the square: only the line without a depth test shows there.
        Game.Calls.Graphics.DrawDebugLine(new Vector3(-0.9f, 0.1f, 1), new Vector3(0.9f, 0.1f, 1), new Color(0, 1, 0));
        Game.Calls.Graphics.DrawDebugLine(new Vector3(-0.9f, -0.1f, 1), new Vector3(0.9f, -0.1f, 1), new Color(0, 1, 0), duration: 0.15f, depthTest: false);
        Picture lines = ScriptStage.Draw();
        // At x = 0.5 nothing stands in front of the first line; at x = 0 the square, which reaches
        // to 0.25, hides it.
        Assert.Equal((Green, Red), (lines[0.5f, 0.1f], lines[0, 0.1f]));
        Assert.Equal((Green, Green), (lines[0.5f, -0.1f], lines[0, -0.1f]));
        // After 0.1 the line without a duration is gone and the one with 0.15 remains; after
        // another 0.1 both are gone.
        MainLoop.RunFrame(0.1f);
        lines = ScriptStage.Draw();
        Assert.Equal((empty[0.5f, 0.1f], Green), (lines[0.5f, 0.1f], lines[0.5f, -0.1f]));
        MainLoop.RunFrame(0.1f);
        Assert.Equal(0, ScriptStage.Draw().CountDifferences(empty));

        var mesh = new Mesh(Call.To(MethodSigCS.Asset_Mesh_GetInstanceID).With(square).Send().Read<int>());
        Matrix4x4 left = Matrix4x4.CreateTranslation(-0.6f, 0, 0), right = Matrix4x4.CreateTranslation(0.6f, 0, 0);
        this.NewPropertyBlock(out Game.Calls.PropertyBlock green);
        green.SetColor(Shader.PropertyId("_BaseColor"), new Color(0, 1, 0));
        Game.Calls.Graphics.DrawMesh(mesh, left, values);
        // The block overrides the base colour for this call alone; the material stays red for the
        // other two squares.
        Game.Calls.Graphics.DrawMeshes(mesh, [right], values, properties: green);
        green.Clear(); // it was taken over
        Picture meshes = ScriptStage.Draw();
        Assert.Equal((Red, Red, Green), (meshes[-0.6f, 0], meshes[0, 0], meshes[0.6f, 0]));
        Assert.Equal(0, ScriptStage.Draw().CountDifferences(empty));
    });
}
