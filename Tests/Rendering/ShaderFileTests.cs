/*
 * Checks shader files from their text to the drawn pixel: faults in the text, render states taken
 * from material properties, the replacement for a shader that does not compile, and compiling
 * variants ahead. The tests that only parse or look at states run directly, while those that
 * compile or draw run inside graphics.Run. Where messages matter, a LogCapture is opened before
 * the work so that it holds what the work logs.
 */
using Engine;
using Engine.Rendering;
using Tests.Assets;
using Xunit;

namespace Tests.Rendering;

public sealed class ShaderFileTests(GraphicsThread graphics)
{
    [Theory]
    [InlineData("@pass One\n", "the file names no shader")]
    [InlineData("@shader A\nfloat x;\n", "(2): this is neither")]
    [InlineData("@shader A\n@property colour _X\n", "(2): 'colour' is no type")]
    [InlineData("@shader A\n@pass One\n@cull Sideways\n", "(3): 'Sideways' is none of Off, Front, Back.")]
    [InlineData("@shader A\n@pass One\n@stencil ref=1 deep=2\n", "(3): 'deep=2' is no stencil setting")]
    [InlineData("@shader A\n@pass One\n@vertex\n#include \"nowhere.glsl\"\n", "(4): there is no file 'nowhere.glsl'")]
    public void Faults_are_told_with_their_place(string text, string message) =>
        Assert.Contains(message, Assert.Throws<ShaderFileException>(() => TestShaders.Make(text)).Message);

    [Fact]
    public void A_shader_in_another_folder_says_where_it_belongs()
    {
        // The file is called shroud but declares Hills/Shroud, and it is the load that must fail,
        // not a later use.
        using var content = new ContentFolder(("shroud.shader", "@shader Hills/Shroud\n"));
        Assert.Contains("folder Shaders", Assert.Throws<AssetLoadException>(() => content.Load<Shader>("shroud")).Message);
    }

    [Fact]
    public void States_can_come_from_the_material()
    {
        // A name in square brackets stands for a material property, so _Cull 1 yields Front and
        // _Ref 37 the stencil reference. Numbers and words without brackets are fixed.
        Shader shader = TestShaders.Make("""
            @shader A
            @queue 3000
            @tag MaterialType Lit
            @property float _Cull 1
            @property integer _Ref 37
            @pass One Forward
            @cull [_Cull]
            @blend SrcAlpha OneMinusSrcAlpha
            @stencil ref=[_Ref] read=15 compare=Equal pass=Replace
            @pass Two
            """);
        var material = new Material(shader);
        RenderStateBlock states = material.GetPass(shader.Passes[0]).States;
        Assert.Equal(CullMode.Front, states.Raster.Cull);
        // The text sets read=15 but no write mask, which therefore keeps all eight bits, 255.
        Assert.Equal((37, 15, 255), (states.StencilReference, states.Stencil.ReadMask, states.Stencil.WriteMask));
        Assert.Equal((CompareFunction.Equal, StencilOperation.Replace), (states.Stencil.Back.Compare, states.Stencil.Back.Pass));
        Assert.False(states.Blend.IsOpaque);
        material.SetFloat("_Cull", 0);
        // The pass is asked for again after the change, as the states in the local variable were
        // taken while _Cull was still 1.
        Assert.Equal(CullMode.Off, material.GetPass(shader.Passes[0]).States.Raster.Cull);

        Assert.Equal(3000, material.RenderQueue);
        Assert.Equal("Lit", shader.FindTagValue(new ShaderTagId("MaterialType")).Name);
        Assert.Equal(1, shader.FindPass("Two"));
        // Pass Two has no state lines. It must not inherit the stencil or the other settings of
        // pass One, yet its mask still covers all states.
        Assert.Equal(RenderStateMask.Everything, material.GetPass(shader.Passes[1]).States.Mask);
        Assert.False(material.GetPass(shader.Passes[1]).States.Stencil.Enabled);
    }

    [Fact]
    public void A_shader_that_does_not_compile_draws_magenta_and_names_file_and_line() => graphics.Run(() =>
    {
        using var log = new LogCapture();
        Material broken = TestShaders.FullScreenMaterial("", "", "color = nothing;");
        RenderTexture target = Pictures.Target(4, 4);
        var mesh = new Mesh();
        // With identity matrices these are clip coordinates. The triangle reaches to 3 on both
        // axes, so the square from -1 to 1 lies wholly within it and the whole target is covered.
        mesh.SetVertices([new(-1, -1, 0), new(-1, 3, 0), new(3, -1, 0)]);
        mesh.SetIndices([0, 1, 2]);
        CommandBuffer commands = CommandBuffer.Get();
        commands.SetRenderTarget(target);
        commands.SetViewProjectionMatrices(System.Numerics.Matrix4x4.Identity, System.Numerics.Matrix4x4.Identity);
        // Drawn twice on purpose: the check for a single error below shows that the fault is not
        // reported again with each draw.
        for (int i = 0; i < 2; i++)
            commands.DrawMesh(mesh, System.Numerics.Matrix4x4.Identity, broken);
        Graphics.Execute(commands);
        commands.Release();
        Assert.Equal(new Color32(255, 0, 255), Pictures.Read(target)[5]);
        Assert.Matches(@"Test, pass One.*\n.*\.shader:11\(", Assert.Single(log.Errors));
    });

    [Fact]
    public void Variants_are_compiled_ahead_a_few_at_a_time() => graphics.Run(() =>
    {
        using var log = new LogCapture();
        var collection = new ShaderVariantCollection
        {
            Variants =
            [
                new ShaderVariantEntry
                {
                    // The keywords have to be the very set that the material below ends up with,
                    // including the global ones. Otherwise the warm-up would compile another
                    // variant and the material's program would stay null.
                    Shader = "Drovan/Unlit",
                    Pass = "Unlit",
                    Keywords = ["_ALPHATEST_ON", "_SURFACE_TYPE_TRANSPARENT", "HAS_BaseMap", .. Shader.GlobalKeywords.Names()],
                },
                new ShaderVariantEntry { Shader = "Drovan/Nowhere", Pass = "Unlit" },
            ],
        };
        ShaderPass pass = Shader.Find("Drovan/Unlit")!.Passes[0];
        var material = new Material(pass.Shader) { MainTexture = Texture2D.White };
        material.EnableKeyword("_ALPHATEST_ON");
        material.EnableKeyword("_SURFACE_TYPE_TRANSPARENT"); // together with the other something that nobody else draws
        // Without this the later check would prove nothing, since the program could have been
        // there before the warm-up.
        Assert.Null(material.GetPass(pass).GetVariant(null).Program);

        // One variant is allowed, so the first entry is compiled and the result is false because
        // the second is left. The log is still empty, as the unknown shader has not been reached.
        Assert.False(collection.WarmUpProgressively(1));
        Assert.NotNull(material.GetPass(pass).GetVariant(null).Program);
        Assert.Empty(log.Lines);
        collection.WarmUp();
        // An entry whose shader does not exist is logged once and does not keep the collection
        // from being finished.
        Assert.True(collection.IsWarmedUp);
        Assert.Contains("Drovan/Nowhere", Assert.Single(log.Lines).Message);
    });
}
