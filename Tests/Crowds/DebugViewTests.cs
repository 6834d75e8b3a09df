/*
 * Renders small scenes through the overdraw, texel density and vertex density views and checks the
 * colours that reach the back buffer. A test builds its scene on a CrowdStage, lets Show install
 * an opaque and a transparent pass of one view followed by the debug blit, renders with
 * CrowdStage.Frame and then reads pixels at world positions. The work goes through graphics.Run,
 * including the making and disposal of the stage.
 */
using System.Numerics;
using Drovan.Rendering;
using Engine;
using Engine.Rendering;
using Tests.Rendering;
using Tests.RenderPipeline;
using Xunit;

namespace Tests.Crowds;

public sealed class DebugViewTests(GraphicsThread graphics)
{
    private static readonly ShaderTagId[] Tags = [new("Forward"), new("ForwardOnly")];

    /// <summary>Shows a view through the debug blit alone.</summary>
    private static T[] Show<T>(CrowdStage stage, Func<bool, RenderQueueRange, T> make) where T : DebugDrawPass
    {
        // The factory given to Install fills this array, so Install must call it before returning;
        // a test takes the opaque pass from index 0.
        T[] passes = [];
        // Otherwise the final blit would also write to the back buffer. The stage restores the
        // feature when it is disposed.
        stage.Switch<FinalBlitFeature>(false);
        ToolPasses.Install(stage.Camera, () =>
        {
            passes = [make(true, RenderQueueRange.Opaque), make(false, RenderQueueRange.Transparent)];
            var blit = new DebugBlitPass();
            return (graph, rendering, frame) =>
            {
                // The views must be in the graph before the blit that shows their result.
                Array.ForEach(passes, pass => pass.AddFrameGraphPass(graph, rendering, frame));
                blit.AddFrameGraphPass(graph, rendering, colorAttachment: null);
            };
        });
        return passes;
    }

    private static Material Quad(CrowdStage stage, float x, float z, float size = 1, bool transparent = false)
    {
        Material material = TestScene.Add(stage.Pipeline, PrimitiveKind.Quad, new Vector3(x, 0.5f, z), new Vector3(size), Color.White);
        if (transparent)
            material.RenderQueue = RenderQueue.Transparent;
        return material;
    }

    [Fact]
    public void Overdraw_adds_the_same_for_each_layer_and_counts_hidden_transparent_ones() => graphics.Run(() =>
    {
        using var stage = new CrowdStage();
        // White shows that the view clears the picture itself: the empty place at x = -4 must
        // still count 0 layers.
        stage.Camera.BackgroundColor = Color.White;
        Quad(stage, -2, 0);
        Quad(stage, 0, 0);
        Quad(stage, 0, 1, transparent: true);
        for (int layer = 0; layer < 4; layer++)
            Quad(stage, 2, layer * 0.01f, transparent: true);
        Show(stage, (opaque, queues) => new OverdrawPass(opaque, Tags, queues));
        CrowdStage.Frame();
        // A layer adds an eighth in linear light, so the stored colour is converted before it is
        // scaled: four layers give 0.5, times 8 is 4. At x = 0 the transparent quad behind the
        // opaque one still counts, giving 2.
        Assert.Equal([0, 1, 2, 4], new[] { -4, -2, 0, 2 }.Select(x => MathF.Round(ColorSpaces.ToLinear(stage.At(x, 0.5f, 0).R / 255f) * 8)));
    });

    [Fact]
    public void Texel_density_gives_each_material_slot_the_band_of_its_largest_texture() => graphics.Run(() =>
    {
        using var stage = new CrowdStage();
        Quad(stage, -3, 0);
        Quad(stage, -1.5f, 0).MainTexture = new Texture2D(16, 16);
        // The same 16 texels on a width of 0.4 make 40 to the unit instead of 16, which moves this
        // quad from blue to cyan.
        Quad(stage, 0, 0, size: 0.4f).MainTexture = new Texture2D(16, 16);
        Material tiled = Quad(stage, 1.5f, 0);
        (tiled.MainTexture, tiled.MainTextureScale) = (new Texture2D(16, 16), new Vector2(8));
        tiled.SetTexture("_BumpMap", new Texture2D(48, 48));

        // Two triangles with a material each, and what cannot be measured.
        var halves = new Mesh();
        halves.SetVertices([new(2.5f, 0, 0), new(2.5f, 1, 0), new(3.5f, 0, 0), new(3.5f, 1, 0)]);
        halves.SetTexCoords(0, (ReadOnlySpan<Vector2>)[new(0, 0), new(0, 1), new(1, 0), new(1, 1)]);
        // The shared diagonal runs from top left to bottom right, so at half height the probe at
        // 2.7 hits this triangle and the one at 3.3 hits the other.
        halves.SetIndices([0, 1, 2], 0);
        halves.SetIndices([2, 1, 3], 1);
        MeshRenderer Add(Mesh mesh, params Material[] materials)
        {
            var renderer = stage.Pipeline.Make<MeshRenderer>();
            (renderer.GameObject.AddComponent<MeshFilter>()!.SharedMesh, renderer.SharedMaterials) = (mesh, materials);
            return renderer;
        }
        MeshRenderer two = Add(halves, tiled, new Material(tiled) { MainTextureScale = new Vector2(40) });
        // A mesh without materials and a material on an empty mesh must pass through without a
        // logged error, which would fail the stage.
        Add(halves);
        Add(new Mesh(), tiled);

        TexelDensityPass pass = Show(stage, (opaque, queues) => new TexelDensityPass(opaque, Tags, queues))[0];
        string Bands()
        {
            // Run before each picture so that settings changed since the last one take effect.
            pass.SetupPass();
            CrowdStage.Frame();
            // The order of the arms matters, as equal channels are sorted out first. Black counts
            // as grey too, so a place where nothing is drawn also reads "grey".
            return string.Join(' ', new[] { -3, -1.5f, 0, 1.5f, 2.7f, 3.3f }.Select(x => stage.At(x, 0.5f, 0) switch
            {
                var c when c.R == c.G && c.G == c.B => "grey",
                var c when c.R > 2 * c.G => "red",
                var c when c.B > 2 * c.G => "blue",
                var c => c.G > 2 * c.B ? "green" : "cyan",
            }));
        }

        Assert.Equal("grey blue cyan green green red", Bands());
        pass.settings = new TexelDensitySettings();
        Assert.Equal("grey grey grey grey grey grey", Bands());

        // Only the ten lowest bands count.
        pass.settings.DensityList = [.. Enumerable.Range(0, 12).Select(i => new TexelDensityData { MinDensity = 550 - i * 50, MaxDensity = 700 - i * 50, ModelColor = new Color(1, 0, 0) })];
        // The bands are chosen by value, not by place in the list, which starts with the highest.
        // Without the top two, 0 to 600 remains covered, and the densest half turns grey.
        Assert.Equal("grey red red red red grey", Bands());
        pass.Reset();
        // Reset must leave no property block of the view on the renderer.
        Assert.False(two.HasPropertyBlock);
    });

    [Fact]
    public void Vertex_density_is_hot_where_many_vertices_lie_close_together() => graphics.Run(() =>
    {
        using var stage = new CrowdStage(384, 216);
        stage.Camera.BackgroundColor = Color.White;
        TestScene.Add(stage.Pipeline, PrimitiveKind.Cube, new Vector3(-3, 0.5f, 0), new Vector3(1.5f), Color.White);
        TestScene.Add(stage.Pipeline, PrimitiveKind.Sphere, new Vector3(0, 0.5f, 0), new Vector3(3), Color.White);
        TestScene.Add(stage.Pipeline, PrimitiveKind.Sphere, new Vector3(3, 0.5f, 0), new Vector3(0.6f), Color.White).RenderQueue = RenderQueue.Transparent;
        Show(stage, (opaque, queues) => new VertexDensityPass(opaque, Tags, queues));
        CrowdStage.Frame();
        PictureComparison.AssertLike(BackBuffer.Texture, "vertex-density");
        // The small sphere squeezes its vertices together and is red near its top, at 0.26 of its
        // radius of 0.3. The middle of the cube's front face, 0.75 before its centre, is far from
        // any corner and stays black despite the white background.
        Assert.Equal((new Color32(255, 0, 0), false), (stage.At(3, 0.76f, 0), stage.Shows(-3, 0.5f, -0.75f)));
    });
}
