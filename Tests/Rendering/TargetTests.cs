/*
 * Draws small pictures with the engine's renderer and compares the pixels read back with values
 * worked out by hand. A typical test records into _commands on the graphics thread, lets Run
 * execute and empty the buffer, then reads the target through Pictures.Read; the native pass hands
 * its commands to a RenderContext instead. Nothing is drawn before that execution, so what is
 * asserted must come after it. Shader text goes through TestShaders.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

public sealed class TargetTests(GraphicsThread graphics) : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for every test case, theory rows included, so a case starts with
    /// its own buffer and Dispose gives it back even when an assertion has failed.
    /// </summary>
    private readonly CommandBuffer _commands = CommandBuffer.Get();

    public void Dispose() => _commands.Release();

    private void Run()
    {
        Graphics.Execute(_commands);
        // The sky test calls this once per direction; without the clear its later rounds would
        // replay the earlier draws.
        _commands.Clear();
    }

    private static Material Plain(string code) => TestShaders.FullScreenMaterial("", "", code);

    /// <summary>
    /// Viewport columns 2 and 3 and scissor rows 2 and 3 overlap in one quarter, and red may appear
    /// just there. The clear is recorded while both limits are in force; placed before them it
    /// would prove nothing.
    /// </summary>
    [Fact]
    public void Clears_reach_the_whole_target_and_draws_the_viewport_within_the_scissor() => graphics.Run(() =>
    {
        RenderTexture target = Pictures.Target(4, 4);
        _commands.SetRenderTarget(target);
        _commands.SetViewport(new Rect(2, 0, 2, 4));
        _commands.EnableScissorRect(new Rect(0, 2, 4, 2));
        _commands.ClearRenderTarget(ClearFlags.All, new Color(0, 0, 1));
        _commands.DrawFullScreen(Plain("color = vec4(1.0, 0.0, 0.0, 1.0);"));
        _commands.DisableScissorRect();
        Run();
        string red = string.Concat(Pictures.Read(target).Select(static p => p.R > 0 ? 'r' : p.B > 0 ? 'b' : '?'));
        Assert.Equal("bbbb" + "bbbb" + "bbrr" + "bbrr", red);
    });

    [Fact]
    public void Several_targets_mip_levels_and_cube_faces_are_drawn_to() => graphics.Run(() =>
    {
        var first = new RenderTexture(4, 4) { Name = "first" };
        // Level 1 of an 8 by 8 texture is 4 by 4, the size of the other target. The float format
        // holds values such as 2.5 that an 8-bit one would cut off at 1, and generation is off so
        // that the draw alone fills the level.
        var levels = new RenderTexture(new RenderTextureDescriptor(8, 8, GraphicsFormat.R32Float, 0, 0) { UseMipMap = true, AutoGenerateMips = false });
        var cube = new RenderTexture(new RenderTextureDescriptor(2, 2, GraphicsFormat.Rgba8UNorm) { Dimension = TextureDimension.Cube });
        Shader two = TestShaders.Make("""
            @shader Test
            @pass One
            @cull Off
            @vertex
            void main() { gl_Position = vec4(vec2(gl_VertexID >> 1, gl_VertexID & 1) * 4.0 - 1.0, 0.0, 1.0); }
            @fragment
            layout(location = 0) out vec4 one;
            layout(location = 1) out float two;
            void main() { one = vec4(0.0, 1.0, 0.0, 1.0); two = gl_FragCoord.x; }
            """);
        _commands.SetRenderTarget([new RenderTargetAttachment(first), new RenderTargetAttachment(new RenderTargetIdentifier(levels, 1))], default);
        _commands.DrawFullScreen(new Material(two));
        _commands.SetRenderTarget(new RenderTargetIdentifier(cube, 0, CubemapFace.NegativeY));
        _commands.ClearRenderTarget(ClearFlags.Color, Color.White);

        byte[]? halfSize = null;
        // The wait is recorded behind the request, so the callback has filled halfSize by the time
        // Run returns.
        _commands.RequestAsyncReadback(levels, 1, r => halfSize = r.GetData<byte>().ToArray());
        _commands.WaitAllAsyncReadbackRequests();
        Run();
        Assert.Equal(new Color32(0, 255, 0), Pictures.Read(first)[15]);
        // gl_FragCoord lies at pixel centres, hence the halves; four floats make up the first row.
        Assert.Equal([0.5f, 1.5f, 2.5f, 3.5f], System.Runtime.InteropServices.MemoryMarshal.Cast<byte, float>(halfSize)[..4].ToArray());
        Color32[] faces = Pictures.Read(cube);
        // Faces follow one another as +X, -X, +Y, -Y, +Z, -Z with 2 by 2 pixels apiece, so
        // NegativeY, the fourth, owns pixels 12 to 15.
        Assert.All(faces[12..16], static p => Assert.Equal(255, p.R));
    });

    [Fact]
    public void Samples_become_one_picture_when_it_is_read() => graphics.Run(() =>
    {
        var target = new RenderTexture(new RenderTextureDescriptor(4, 4, GraphicsFormat.Rgba8UNorm, 24) { MsaaSamples = 4 });
        var half = new Mesh();
        // The slanted side runs along x + y = 2. The view matrix below shifts it by -1 both ways
        // to x + y = 0, the target's diagonal from pixel 3 to pixel 12.
        half.SetVertices([new(-1, -1, 0), new(-1, 3, 0), new(3, -1, 0)]);
        half.SetIndices([0, 1, 2]);
        _commands.SetRenderTarget(target);
        _commands.ClearRenderTarget(ClearFlags.All, new Color(0, 0, 0));
        _commands.SetViewProjectionMatrices(Matrix4x4.CreateTranslation(-1, -1, 0), Matrix4x4.Identity);
        _commands.DrawMesh(half, Matrix4x4.Identity, new Material(Shader.Find("Hidden/Error")!));
        Run();
        Color32[] pixels = Pictures.Read(target);
        Assert.Equal(255, pixels[0].R);
        // One, two or three covered samples of four give about 64, 128 or 191, which fit the
        // range; the 0 or 255 of an edge without samples does not.
        Assert.InRange(pixels[3].R, 50, 200); // the edge runs through it
        Assert.Equal(0, pixels[15].R);
    });

    /// <summary>
    /// The copy needs the samples merged while their target stays bound. What follows, a clear in
    /// one row and a draw in the other, must make that merged picture stale, so the copy stays
    /// black and the target reads white.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Samples_that_were_read_while_they_are_bound_still_show_what_comes_later(bool clears) => graphics.Run(() =>
    {
        var target = new RenderTexture(new RenderTextureDescriptor(4, 4, GraphicsFormat.Rgba8UNorm) { MsaaSamples = 4 });
        RenderTexture copy = Pictures.Target(4, 4);
        _commands.SetRenderTarget(target);
        _commands.ClearRenderTarget(ClearFlags.Color, Color.Black);
        _commands.CopyTexture(target, copy);
        if (clears)
            _commands.ClearRenderTarget(ClearFlags.Color, Color.White);
        else
            _commands.DrawFullScreen(TestShaders.FullScreenMaterial("", "", "color = vec4(1.0);"));
        Run();
        Assert.Equal((0, 255), (Pictures.Read(copy)[0].R, Pictures.Read(target)[0].R));
    });

    /// <summary>
    /// The first Draw is also the first to read the multisampled texture, and merging its samples
    /// must not disturb the states of that draw. Colour mask 8 lets red through and 4 green, so the
    /// two draws together give yellow.
    /// </summary>
    [Fact]
    public void A_draw_that_is_the_first_to_read_samples_keeps_its_masks() => graphics.Run(() =>
    {
        var samples = new RenderTexture(new RenderTextureDescriptor(4, 4, GraphicsFormat.Rgba8UNorm) { MsaaSamples = 4 });
        _commands.SetRenderTarget(samples);
        _commands.ClearRenderTarget(ClearFlags.Color, Color.White);
        RenderTexture target = Pictures.Target(1, 1);
        _commands.SetRenderTarget(target);
        _commands.ClearRenderTarget(ClearFlags.All, Color.Black);
        _commands.SetGlobalTexture(Shader.PropertyToId("_TestSamples"), samples);
        // With write=0 Replace leaves the stencil at 0, and nowrite leaves the depth alone. Were
        // either lost, the second draw, which wants stencil 0 and lies farther back, would be
        // rejected and green would be missing.
        Draw("@colormask 8\n@stencil ref=1 write=0 pass=Replace", depth: "0.0");
        Draw("@colormask 4\n@stencil ref=0 compare=Equal", depth: "0.5");
        Run();
        Assert.Equal(new Color32(255, 255, 0), Pictures.Read(target)[0]);

        void Draw(string states, string depth) => _commands.DrawFullScreen(new Material(TestShaders.Make($$"""
            @shader Test
            @pass One
            @cull Off
            @depth nowrite LessEqual
            {{states}}
            @vertex
            void main() { gl_Position = vec4(vec2(gl_VertexID >> 1, gl_VertexID & 1) * 4.0 - 1.0, {{depth}}, 1.0); }
            @fragment
            uniform sampler2D _TestSamples;
            layout(location = 0) out vec4 color;
            void main() { color = texture(_TestSamples, vec2(0.5)); }
            """)));
    });

    [Fact]
    public void A_depth_format_as_colour_target_is_the_depth_target_and_shaders_read_it() => graphics.Run(() =>
    {
        var depth = new RenderTexture(new RenderTextureDescriptor(4, 4, RenderTextureFormat.Depth, 32));
        _commands.SetRenderTarget(depth);
        _commands.ClearRenderTarget(ClearFlags.Depth, default, 0.25f);
        RenderTexture target = Pictures.Target(4, 4);
        // Another target is bound before the depth is sampled, as a texture must not be read while
        // it is drawn into.
        _commands.SetRenderTarget(target);
        _commands.SetGlobalTexture(Shader.PropertyToId("_TestDepth"), depth);
        _commands.DrawFullScreen(TestShaders.FullScreenMaterial("", "uniform sampler2D _TestDepth;", "color = vec4(texture(_TestDepth, vec2(0.5)).r);"));
        Run();
        // 0.25 * 255 = 63.75, which rounds to 64.
        Assert.Equal(64, Pictures.Read(target)[0].R);
    });

    /// <summary>
    /// The target holds alpha 0.5, depth 0.75 and stencil 4 when a red triangle at z = 0 is drawn
    /// over it. Stencil 1 is not 4, but 5 and 4 are alike under read mask 4. The triangle is nearer
    /// than 0.75, so Greater drops it. Its corners run clockwise, which counts as the front here.
    /// Zero One keeps the old black, and DstAlpha Zero gives 1 * 0.5, about 128. Mask 7 lacks 8,
    /// the bit of red.
    /// </summary>
    [Theory]
    [InlineData("@stencil ref=1 compare=Equal", 0)]
    [InlineData("@stencil ref=5 read=4 compare=Equal", 255)]
    [InlineData("@depth write Greater", 0)]
    [InlineData("@depth write LessEqual", 255)]
    [InlineData("@cull Back", 255)]
    [InlineData("@cull Front", 0)]
    [InlineData("@blend Zero One", 0)]
    [InlineData("@blend DstAlpha Zero", 128)]
    [InlineData("@colormask 7", 0)]
    public void Fixed_state_decides_what_is_drawn(string state, int expected) => graphics.Run(() =>
    {
        RenderTexture target = Pictures.Target(2, 2);
        var material = new Material(TestShaders.Make($$"""
            @shader Test
            @pass One
            {{state}}
            @vertex
            void main() { gl_Position = vec4(vec2(gl_VertexID >> 1, gl_VertexID & 1) * 4.0 - 1.0, 0.0, 1.0); }
            @fragment
            layout(location = 0) out vec4 color;
            void main() { color = vec4(1.0, 0.0, 0.0, 1.0); }
            """));
        _commands.SetRenderTarget(target);
        _commands.ClearRenderTarget(ClearFlags.All, new Color(0, 0, 0, 0.5f), 0.75f, 4);
        _commands.DrawFullScreen(material);
        Run();
        // An alpha of 0.5 is stored in 8 bits as 127 or 128, so one step is allowed on either
        // side.
        Assert.InRange(Pictures.Read(target)[0].R, expected - 1, expected + 1);
    });

    /// <summary>The interface that shows such a picture would shine through it.</summary>
    [Theory]
    [InlineData(BlendFactor.SrcAlpha, BlendFactor.OneMinusSrcAlpha)]
    [InlineData(BlendFactor.One, BlendFactor.OneMinusSrcAlpha)] // colours that are multiplied already
    [InlineData(BlendFactor.SrcAlpha, BlendFactor.One)] // adds its light
    [InlineData(BlendFactor.DstColor, BlendFactor.Zero)] // multiplies
    [InlineData(BlendFactor.Zero, BlendFactor.SrcColor)]
    public void Glass_leaves_no_hole_in_a_solid_picture(BlendFactor source, BlendFactor destination) => graphics.Run(() =>
    {
        var glass = new Material(Shader.Find("Drovan/Unlit")!) { Color = new Color(0.7f, 0.7f, 0.7f, 0.5f) };
        glass.EnableKeyword("_SURFACE_TYPE_TRANSPARENT");
        (string Name, float Value)[] states = [("_SrcBlend", (int)source), ("_DstBlend", (int)destination), ("_ZWrite", 0), ("_Cull", 0)];
        foreach ((string name, float value) in states)
            glass.SetFloat(name, value);
        var pane = new Mesh();
        pane.SetVertices([new(-1, -1, 0), new(-1, 3, 0), new(3, -1, 0)]);
        pane.SetIndices([0, 1, 2]);
        RenderTexture target = Pictures.Target(2, 1);
        _commands.SetRenderTarget(target);
        _commands.ClearRenderTarget(ClearFlags.All, new Color(0.4f, 0.4f, 0.4f));
        // The pane fills pixel 0 alone; pixel 1 stays as cleared, for comparison.
        _commands.SetViewport(new Rect(0, 0, 1, 1));
        _commands.SetViewProjectionMatrices(Matrix4x4.Identity, Matrix4x4.Identity);
        _commands.DrawMesh(pane, Matrix4x4.Identity, glass, pass: 0);
        Run();
        Color32[] seen = Pictures.Read(target);
        // Without this check a pane that was not drawn at all would pass, since the cleared alpha
        // is 1 already.
        Assert.NotEqual(seen[1].R, seen[0].R);
        // If alpha were blended like colour, the first row would give 0.5 * 0.5 + 1 * 0.5 = 0.75,
        // some 191 in place of 255.
        Assert.Equal((255, 255), (seen[0].A, seen[1].A));
    });

    [Fact]
    public void A_texture_keeps_its_storage_until_it_is_released_and_takes_part_in_the_total() => graphics.Run(() =>
    {
        long before = Texture.TotalMemory;
        RenderTexture target = Pictures.Target(64, 64);
        Assert.Equal(before, Texture.TotalMemory);
        Assert.True(target.Create());
        Assert.Equal(before + 64 * 64 * 8, Texture.TotalMemory);
        // The size is fixed while storage exists. After Release it may change again, and that
        // change alone makes no new storage.
        Assert.Throws<InvalidOperationException>(() => target.Width = 32);
        target.Release();
        Assert.Equal(before, Texture.TotalMemory);
        target.Width = 32;
        Assert.False(target.IsCreated);
    });

    /// <summary>Without help the collector, which sees none of their memory, would let thousands pile up.</summary>
    [Fact]
    public void Dropped_targets_give_their_memory_back_in_time()
    {
        const long size = 16 << 20;
        long before = Texture.TotalMemory, most = 0;
        for (int i = 0; i < 500; i++)
        {
            // No reference is kept, so the target is garbage once Create has returned. It takes
            // 2048 * 2048 * 4 bytes for its colour, which is size.
            Assert.True(new RenderTexture(2048, 2048).Create());
            most = Math.Max(most, Texture.TotalMemory - before);
            Thread.Sleep(1); // the collector works beside
        }
        // At least one target has to show in the total, or nothing was measured; 500 that all
        // stayed would reach twice the upper limit.
        Assert.InRange(most, size, 250 * size);
    }

    [Fact]
    public void The_sky_is_mirrored_from_where_it_is() => graphics.Run(() =>
    {
        SceneLighting.Skybox = new Material(TestShaders.Make("""
            @shader Test
            @pass Sky
            @cull Off
            @depth nowrite LessEqual
            @shared
            #include "Sky/skyVertex.glsl"
            @fragment
            layout(location = 0) out vec4 color;
            void main() { color = vec4(normalize(direction) * 0.5 + 0.5, 1.0); }
            """));
        // Fetched while the sky is set, since the property gives null once it is gone; the texture
        // itself is still sampled below.
        Texture? reflection = SceneLighting.Reflection;
        SceneLighting.Skybox = null;
        Assert.Null(SceneLighting.Reflection);
        RenderTexture target = Pictures.Target(1, 1);
        // One direction for each cube face, none through the middle of its face, so that a
        // swapped, turned or mirrored face gives a wrong colour.
        foreach (Vector3 direction in (Vector3[])[new(1, 0.2f, 0.3f), new(-0.1f, 1, 0.3f), new(0.3f, -0.2f, -1), new(-1, -0.5f, 0.2f), new(0.4f, -1, -0.1f), new(0.5f, 0.1f, 1)])
        {
            _commands.SetGlobalTexture(Shader.PropertyToId("_TestCube"), reflection);
            _commands.SetGlobalVector(Shader.PropertyToId("_TestX"), new Vector4(direction, 0));
            _commands.SetRenderTarget(target);
            _commands.DrawFullScreen(TestShaders.FullScreenMaterial(
                "", "uniform samplerCube _TestCube; uniform vec4 _TestX;", "color = textureLod(_TestCube, _TestX.xyz, 0.0);"));
            Run();
            // The shader writes the direction as a colour: (1, 0.2, 0.3) has length 1.063, becomes
            // (0.941, 0.188, 0.282) and should be found near (247, 151, 163). The distance allowed
            // below leaves room for rounding.
            Vector3 expected = (Vector3.Normalize(direction) * 0.5f + new Vector3(0.5f)) * 255;
            Color32 found = Pictures.Read(target)[0];
            Assert.True((new Vector3(found.R, found.G, found.B) - expected).Length() < 4, $"{direction}: {found} in place of {expected}");
        }
    });

    [Fact]
    public void A_step_of_a_native_pass_reads_what_the_one_before_has_drawn() => graphics.Run(() =>
    {
        var context = new RenderContext();
        RenderTexture target = Pictures.Target(4, 4);
        var between = new AttachmentDescriptor(GraphicsFormat.Rgba8UNorm);
        between.ConfigureClear(new Color(0, 0, 0.4f));
        var result = new AttachmentDescriptor(GraphicsFormat.Rgba8UNorm);
        // Nothing needs loading, because the second step covers the whole target; storing is
        // needed for the read at the end.
        result.ConfigureTarget(target, loadExistingContents: false, storeResults: true);

        context.BeginRenderPass(4, 4, 1, [between, result]);
        context.BeginSubPass([0]);
        _commands.SetViewport(new Rect(0, 0, 2, 4));
        _commands.DrawFullScreen(Plain("color = vec4(0.2, 0.0, 0.0, 1.0);"));
        context.Execute(_commands);
        _commands.Clear();
        context.EndSubPass();
        // The numbers index the array given to BeginRenderPass: this step draws into result and
        // reads between as _InputAttachment0. It sets no viewport, so the half-width one must not
        // last until here, as pixel 3 lies outside it.
        context.BeginSubPass([1], [0]);
        _commands.DrawFullScreen(TestShaders.FullScreenMaterial(
            "", "uniform sampler2D _InputAttachment0;", "color = texelFetch(_InputAttachment0, ivec2(gl_FragCoord.xy), 0) * 2.0;"));
        context.Execute(_commands);
        _commands.Clear();
        context.EndSubPass();
        context.EndRenderPass();
        context.Submit();
        Color32[] pixels = Pictures.Read(target);
        // Doubled, the drawn 0.2 becomes 0.4 or 102, and the cleared 0.4 becomes 0.8 or 204.
        Assert.Equal((new Color32(102, 0, 0), new Color32(0, 0, 204)), (pixels[0], pixels[3]));
    });

    /// <summary>Without samples or depth where the device has no such texture; one that would have nothing else is not made.</summary>
    [Theory]
    [InlineData(TextureDimension.Texture3D, GraphicsFormat.Rgba8UNorm, 4, true)]
    [InlineData(TextureDimension.Texture2DArray, GraphicsFormat.Rgba8UNorm, 4, true)]
    [InlineData(TextureDimension.Cube, GraphicsFormat.Rgba8UNorm, 4, true)]
    [InlineData(TextureDimension.Texture3D, GraphicsFormat.None, 1, false)]
    public void A_target_that_is_made_holds_what_is_drawn(TextureDimension dimension, GraphicsFormat color, int samples, bool isMade) => graphics.Run(() =>
    {
        var target = new RenderTexture(new RenderTextureDescriptor(4, 4, color, 24) { Dimension = dimension, VolumeDepth = dimension == TextureDimension.Cube ? 1 : 2, MsaaSamples = samples });
        // A refusal is an answer of false, not an exception. The volume without colour has just
        // depth left, which it cannot have either.
        Assert.Equal((isMade, isMade), (target.Create(), target.IsCreated));
        if (!isMade)
            target.Descriptor = new RenderTextureDescriptor(4, 4, GraphicsFormat.Rgba8UNorm); // what was refused once counts no more
        // Nothing calls Create after the new descriptor is set, so drawing has to make the storage
        // itself.
        _commands.SetRenderTarget(target);
        _commands.ClearRenderTarget(ClearFlags.All, Color.White);
        Run();
        Assert.Equal(new Color32(255, 255, 255), Pictures.Read(target)[0]);
    });

    /// <summary>
    /// The constructor refuses these, so no graphics thread is needed. After the width come a
    /// block-compressed format, an arbitrary number cast to a format, a colour format given for
    /// depth, and no format at all. Assert.Throws wants exactly ArgumentException; a derived type
    /// would fail.
    /// </summary>
    [Theory]
    [InlineData(int.MaxValue, GraphicsFormat.Rgba8UNorm, GraphicsFormat.None)] // drivers crash when they copy from it
    [InlineData(8, GraphicsFormat.Bc1UNorm, GraphicsFormat.None)]
    [InlineData(8, (GraphicsFormat)999, GraphicsFormat.None)]
    [InlineData(8, GraphicsFormat.Rgba8UNorm, GraphicsFormat.R8UNorm)]
    [InlineData(8, GraphicsFormat.None, GraphicsFormat.None)]
    public void What_nothing_can_be_drawn_into_is_refused(int width, GraphicsFormat color, GraphicsFormat depth) =>
        Assert.Throws<ArgumentException>(() => new RenderTexture(new RenderTextureDescriptor(width, 8, color) { DepthStencilFormat = depth }));
}
