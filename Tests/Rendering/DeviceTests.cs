/*
 * Checks the graphics device through small draws whose pixels can be worked out by hand. Most
 * tests build a shader from text, record commands through Draw into a target one pixel high, and
 * compare the row that is read back, so each column can show one case. The others count barriers,
 * look at several targets at once, or follow readbacks and driver errors. Work for the device runs
 * inside graphics.Run, and assertions in there fail the test as they would outside.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

/// <summary>Single draws, blocks of values and data on the way back.</summary>
public sealed class DeviceTests(GraphicsThread graphics)
{
    private static readonly Color32 Black = new(0, 0, 0);
    private static readonly Color32 Green = new(0, 255, 0);

    private static int Id(string name) => Shader.PropertyToId(name);

    /// <summary>Draws into a row of black pixels.</summary>
    private static Color32[] Draw(int width, Action<CommandBuffer> record)
    {
        // Pixel x of the result is column x of the target, which lets a test give each draw a
        // column of its own by the viewport.
        RenderTexture target = Pictures.Target(width, 1);
        TestShaders.Run(commands =>
        {
            commands.SetRenderTarget(target);
            commands.ClearRenderTarget(ClearFlags.All, Color.Black);
            record(commands);
        });
        // Read back before the target is destroyed; the array no longer needs it.
        Color32[] pixels = Pictures.Read(target);
        EngineObject.DestroyImmediate(target);
        return pixels;
    }

    /// <summary>With anisotropy a software driver would read thousands of millions of texels here.</summary>
    [Fact]
    public void A_texture_that_is_squeezed_beyond_its_last_level_is_drawn_from_that_level() => graphics.Run(() =>
    {
        // The levels are 4, 2 and 1 texels wide. From pixel to pixel the coordinate below moves by
        // 10000 widths, or 40000 texels, far beyond what the last level covers.
        var texture = new Texture2D(4, 4, TextureFormat.Rgba32, mipCount: 3) { AnisoLevel = 16 };
        texture.SetPixels([.. Enumerable.Repeat(new Color(0, 1, 0), 16)]);
        texture.Apply();
        Material material = TestShaders.FullScreenMaterial(
            "@property texture _BaseMap white main", "uniform sampler2D _BaseMap;", "color = texture(_BaseMap, gl_FragCoord.xy * 1e4);");
        material.MainTexture = texture;
        Assert.All(Draw(64, commands => commands.DrawFullScreen(material)), pixel => Assert.Equal(Green, pixel));
    });

    [Fact]
    public void A_call_that_the_driver_refuses_fails_the_test()
    {
        // A 2 by 2 texture does not fit into one of 1 by 1. The driver's error has to come back as
        // an exception through graphics.Run and name the call that failed.
        var error = Assert.Throws<GraphicsException>(
            () => graphics.Run(() => TestShaders.Run(commands => commands.CopyTexture(Pictures.Target(2, 2), Pictures.Target(1, 1)))));
        Assert.Contains("glCopyImageSubData", error.Message);
    }

    /// <summary>
    /// Four ways to draw the same three points. The shader places them by the instance number
    /// alone: (0 + 0.5) / 2 - 1 = -0.75 is the centre of the first of four pixels, and each further
    /// instance lies 0.5, or one pixel, to the right.
    /// </summary>
    [Theory]
    [InlineData("mesh")]
    [InlineData("indirect mesh")]
    [InlineData("vertices")]
    [InlineData("indirect vertices")]
    public void Instances_that_the_shader_places_share_the_values_of_their_own_draw(string kind) => graphics.Run(() =>
    {
        // Instance i is a point on pixel i.
        var material = new Material(TestShaders.Make("""
            @shader Test
            @property vector _TestTint 1 0 0 1 instanced
            @pass One
            @vertex
            #include "Engine/object.glsl"
            void main()
            {
                gl_PointSize = 1.0;
                gl_Position = vec4(objectToWorld(vec3((gl_InstanceID + 0.5) / 2.0 - 1.0, position.y, 0.0)), 1.0);
            }
            @fragment
            layout(location = 0) out vec4 color;
            void main() { color = _TestTint; }
            """));
        var mesh = new Mesh();
        // Only the second vertex is used, through the index 1. The first would put the points at y
        // = 9, outside the target.
        mesh.SetVertices([new(7, 9, 9), new(5, 0, 0)]);
        mesh.SetIndices([1], topology: MeshTopology.Points);
        using var arguments = new GraphicsBuffer(5, 4, GraphicsBufferType.IndirectArguments);
        // One index or vertex, three instances, and zeros for the starts. The leading values mean
        // the same for draws with and without indices, so one buffer serves both indirect kinds.
        arguments.SetData<uint>([1, 3, 0, 0, 0]);
        var own = new MaterialPropertyBlock();
        // The property's default is red, so a draw that misses its own block shows at once.
        own.SetVector(Id("_TestTint"), new Vector4(0, 1, 0, 1));

        Assert.Equal([Green, Green, Green, Black], Draw(4, commands =>
        {
            // An ordinary draw first, moved up out of the picture and without a block. If its
            // matrix stayed in force the points would vanish, and if its tint did they would be
            // red.
            commands.DrawMesh(mesh, Matrix4x4.CreateTranslation(0, 9, 0), material);
            switch (kind)
            {
                case "mesh":
                    commands.DrawMeshInstancedProcedural(mesh, 0, material, 0, 3, own);
                    break;
                case "indirect mesh":
                    commands.DrawMeshInstancedIndirect(mesh, 0, material, 0, arguments, 0, own);
                    break;
                case "vertices":
                    commands.DrawProcedural(Matrix4x4.Identity, material, 0, MeshTopology.Points, 1, 3, own);
                    break;
                default:
                    // The buffer brings the counts that the direct call passes as 1 and 3.
                    commands.DrawProceduralIndirect(Matrix4x4.Identity, material, 0, MeshTopology.Points, arguments, properties: own);
                    break;
            }
        }));
    });

    /// <summary>
    /// Access is judged by the declarations: the first two only read and cost no barrier, the last
    /// two may write. The comments inside the shader text speak of the opposite access and must not
    /// count, and the qualifier may stand before or after the word uniform.
    /// </summary>
    [Theory]
    [InlineData("layout(std430) readonly buffer _TestData { float data[]; }; // not a buffer _TestData to write to", "color = vec4(data[0]);", 0)]
    [InlineData("layout(r32f) uniform readonly image2D _TestImage;", "color = imageLoad(_TestImage, ivec2(0));", 0)]
    [InlineData("// readonly\nlayout(std430) buffer _TestData { float data[]; };", "data[0] += 1.0; color = vec4(1.0);", 6)]
    [InlineData("layout(r32f) writeonly uniform image2D _TestImage;", "imageStore(_TestImage, ivec2(0), vec4(1.0)); color = vec4(1.0);", 6)]
    public void Only_draws_that_may_write_wait_and_are_waited_for(string declarations, string code, int barriers) => graphics.Run(() =>
    {
        Material material = TestShaders.FullScreenMaterial("", declarations, code);
        // An empty draw first, so that waiting left over from earlier work is not counted below.
        Draw(1, _ => { });
        int before = GraphicsDevice.Current.Statistics.Barriers;
        Draw(1, commands =>
        {
            for (int i = 0; i < 5; i++)
                commands.DrawFullScreen(material);
        });
        // For the writing shaders that is one more than the five draws.
        Assert.Equal(barriers, GraphicsDevice.Current.Statistics.Barriers - before);
    });

    [Fact]
    public void There_can_be_more_layouts_of_blocks_than_the_driver_has_bindings() => graphics.Run(() =>
    {
        // Nine shaders with twelve blocks each make 108 different blocks, while a single draw
        // needs only twelve of them at a time.
        const int blocks = 12;
        for (int shader = 0; shader < 9; shader++)
        {
            IEnumerable<int> numbers = Enumerable.Range(shader * blocks, blocks);
            // The values differ from shader to shader, 0 to 11 and then 12 to 23, so a block left
            // bound from the shader before has wrong numbers.
            foreach (int number in numbers)
                Shader.SetGlobalFloat(Id($"_TestPart{number}"), number);
            // Green is the truth of all twelve comparisons together, so a single wrong block turns
            // the pixel black.
            Material material = TestShaders.FullScreenMaterial(
                "", string.Concat(numbers.Select(n => $"layout(std140) uniform TestBlock{n} {{ float _TestPart{n}; }};\n")),
                $"color = vec4(0.0, {string.Join(" && ", numbers.Select(n => $"_TestPart{n} == {n}"))}, 0.0, 1.0);");
            Assert.Equal([Green], Draw(1, commands => commands.DrawFullScreen(material)));
        }
    });

    [Fact]
    public void A_block_has_the_values_of_its_draw_then_of_a_buffer_then_the_global_ones_again() => graphics.Run(() =>
    {
        Material material = TestShaders.FullScreenMaterial(
            "", "layout(std140) uniform TestColors { float _TestRed; float _TestGreen; };", "color = vec4(_TestRed, _TestGreen, 0.0, 1.0);");
        var own = new MaterialPropertyBlock();
        // Sets red only; green still comes from the global value, which makes this pixel yellow.
        own.SetFloat(Id("_TestRed"), 1);
        using var constants = new GraphicsBuffer(1, 16, GraphicsBufferType.Constant);
        constants.SetData<float>([1, 0, 0, 0]);
        var fromBuffer = new MaterialPropertyBlock();
        // Bound under the name of the block, not of a value, so it replaces the block as a whole:
        // red is 1, and green is 0 in spite of the global 1.
        fromBuffer.SetBuffer(Id("TestColors"), constants);

        Assert.Equal([Green, new(255, 255, 0), new(255, 0, 0), Green], Draw(4, commands =>
        {
            commands.SetGlobalFloat(Id("_TestRed"), 0);
            commands.SetGlobalFloat(Id("_TestGreen"), 1);
            // The last draw has no block again and has to fall back to the global values, not to
            // those of the buffer before it.
            MaterialPropertyBlock?[] values = [null, own, fromBuffer, null];
            for (int x = 0; x < values.Length; x++)
            {
                commands.SetViewport(new Rect(x, 0, 1, 1));
                commands.DrawFullScreen(material, values[x]);
            }
        }));
    });

    [Fact]
    public void Each_target_can_blend_and_mask_in_its_own_way() => graphics.Run(() =>
    {
        // The states are put in before the shader stages. In the vertex shader the numbers 0 to 2
        // give the corners (-1, -1), (-1, 3) and (3, -1), one triangle that covers the whole
        // target.
        Material Make(string states) => new(TestShaders.Make($$"""
            @shader Test
            @pass One
            @cull Off
            {{states}}
            @vertex
            void main() { gl_Position = vec4(vec2(gl_VertexID >> 1, gl_VertexID & 1) * 4.0 - 1.0, 0.0, 1.0); }
            @fragment
            layout(location = 0) out vec4 colors[3];
            void main() { colors[0] = colors[1] = colors[2] = vec4(0.2); }
            """));
        RenderTexture[] targets = [Pictures.Target(1, 1, 0), Pictures.Target(1, 1, 0), Pictures.Target(1, 1, 0)];
        Color32[] DrawAll(Material material)
        {
            TestShaders.Run(commands =>
            {
                commands.SetRenderTarget([.. targets.Select(t => new RenderTargetAttachment(t))], default);
                commands.ClearRenderTarget(ClearFlags.Color, new Color(0.4f, 0.4f, 0.4f, 0.4f));
                commands.DrawFullScreen(material);
            });
            return [.. targets.Select(t => Pictures.Read(t)[0])];
        }

        // The clear leaves 0.4 = 102 and the shader writes 0.2 = 51. Target 0 adds them to 153.
        // Target 1 keeps the blending but its mask lets only red through. Target 2 has its own
        // blending and takes the 51 alone.
        Assert.Equal(
            [new(153, 153, 153, 153), new(153, 102, 102, 102), new(51, 51, 51, 51)],
            DrawAll(Make("@blend One One\n@target 1\n@colormask 8\n@target 2\n@blend One Zero")));
        // Without any states all targets are overwritten, which also shows that blending and mask
        // do not last from the draw before.
        Assert.All(DrawAll(Make("")), pixel => Assert.Equal(new Color32(51, 51, 51, 51), pixel));
    });

    [Fact]
    public void A_state_can_follow_a_global_value() => graphics.Run(() =>
    {
        var material = new Material(TestShaders.Make("""
            @shader Test
            @pass One
            @cull Off
            @depth nowrite [_TestCompare]
            @vertex
            void main() { gl_Position = vec4(vec2(gl_VertexID >> 1, gl_VertexID & 1) * 4.0 - 1.0, 0.5, 1.0); }
            @fragment
            layout(location = 0) out vec4 color;
            void main() { color = vec4(0.0, 1.0, 0.0, 1.0); }
            """));
        Assert.Equal([Green, Black], Draw(2, commands =>
        {
            for (int x = 0; x < 2; x++)
            {
                // The value changes between two draws of one command buffer, so the state has to
                // be looked up for each draw. Both lie at the same depth in front of the cleared
                // one: Less passes and gives green, Equal fails and leaves black.
                commands.SetGlobalInteger(Id("_TestCompare"), (int)(x == 0 ? CompareFunction.Less : CompareFunction.Equal));
                commands.SetViewport(new Rect(x, 0, 1, 1));
                commands.DrawFullScreen(material);
            }
        }));
    });

    /// <summary>
    /// The same steps run on the graphics thread and directly on the thread of the test, and both
    /// must tell the same story.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Readbacks_of_released_sources_fail_and_a_failing_callback_stops_no_other(bool withDevice)
    {
        void Test()
        {
            using var log = new LogCapture();
            using var kept = new GraphicsBuffer(1, 4);
            var early = new GraphicsBuffer(1, 4);
            var late = new GraphicsBuffer(1, 4);
            RenderTexture texture = Pictures.Target(1, 1);
            List<string> told = [];
            // Makes a callback that notes its name and whether the data came, so the list also
            // shows the order of the answers.
            Action<AsyncReadback> Tell(string name) => readback => told.Add($"{name} {(readback.HasError ? "failed" : "came")}");
            TestShaders.Run(commands =>
            {
                commands.SetBufferData<int>(early, [1]);
                commands.RequestAsyncReadback(early, Tell("early"));
                commands.RequestAsyncReadback(late, Tell("late"));
                commands.RequestAsyncReadback(texture, 0, Tell("texture"));
                commands.RequestAsyncReadback(kept, _ => throw new InvalidOperationException("broken callback"));
                commands.RequestAsyncReadback(kept, Tell("kept"));
                // Released while still recording, after the request for it but before the commands
                // are executed.
                early.Release();
            });
            // These two are released after the commands have run, while their readbacks are still
            // open; they must fail too.
            late.Release();
            texture.Release();
            // Delivers the answers that are still open, so that the list is complete for the
            // assertions.
            GraphicsDevice.Current.FinishReadbacks();

            Assert.Equal(["early failed", "late failed", "texture failed", "kept came"], told);
            // The exception ends up in the log as the only error, and the callback recorded after
            // it has still been called.
            Assert.Contains("broken callback", Assert.Single(log.Errors));
        }

        if (withDevice)
            graphics.Run(Test);
        else
            Test();
    }
}
