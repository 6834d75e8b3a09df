/*
 * Checks how values get from materials, property blocks and global settings into shaders. A test
 * makes a full screen material whose output colour shows the value in question, and Draw renders
 * it into a tiny target and returns one pixel. Expected numbers are the shader's output times 255,
 * so 0.2 reads as 51 and 0.4 as 102. Global values are set through the callback of Draw or
 * directly on Shader, and a test that needs one gone again must undo it itself.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

public sealed class ShaderValueTests(GraphicsThread graphics)
{
    private static readonly int X = Shader.PropertyToId("_TestX");
    private static readonly int Bits = Shader.PropertyToId("_TestBits");
    private static readonly int Map = Shader.PropertyToId("_TestMap");

    /// <summary>
    /// The callback records into the same command buffer ahead of the draw, so what it sets is in
    /// force when the material is drawn. The pixel is read before the target is destroyed, and any
    /// pixel would do because the draw covers them all.
    /// </summary>
    private static Color32 Draw(Material material, MaterialPropertyBlock? values = null, Action<CommandBuffer>? before = null)
    {
        RenderTexture target = Pictures.Target(2, 2);
        CommandBuffer commands = CommandBuffer.Get();
        commands.SetRenderTarget(target);
        before?.Invoke(commands);
        commands.DrawFullScreen(material, values);
        Graphics.Execute(commands);
        commands.Release();
        Color32 result = Pictures.Read(target)[0];
        EngineObject.DestroyImmediate(target);
        return result;
    }

    [Fact]
    public void An_object_comes_before_its_material_and_that_before_the_global_value() => graphics.Run(() =>
    {
        Material material = TestShaders.FullScreenMaterial("", "uniform float _TestX;", "color = vec4(_TestX);");
        // The material has no value of its own yet, so the global 0.2 gets through as 51.
        Assert.Equal(51, Draw(material, null, c => c.SetGlobalFloat(X, 0.2f)).R);
        material.SetFloat(X, 0.4f);
        // The global value would give 153; 102 shows that the material's 0.4 wins.
        Assert.Equal(102, Draw(material, null, c => c.SetGlobalFloat(X, 0.6f)).R);
        var own = new MaterialPropertyBlock();
        own.SetFloat(X, 0.8f);
        Assert.Equal(204, Draw(material, own).R);
        // Drawn once more without the block, to show that the block's 0.8 was not written into the
        // material.
        Assert.Equal(102, Draw(material).R);
    });

    [Theory]
    [InlineData("float", 1, 255)]
    [InlineData("int", 1, 255)]
    [InlineData("uint", 1, 255)]
    [InlineData("bool", 1, 255)]
    [InlineData("int", 0, 0)]
    public void Numbers_take_the_type_that_the_shader_declares(string type, int value, int expected) => graphics.Run(() =>
    {
        // The cast makes the output comparable for all declared types. Both setters are tried on
        // each, so an integer must arrive in a float uniform and a float in an integer or bool
        // one.
        Material material = TestShaders.FullScreenMaterial("", $"uniform {type} _TestX;", "color = vec4(float(_TestX));");
        Assert.Equal(expected, Draw(material, null, c => c.SetGlobalInteger(X, value)).R);
        Assert.Equal(expected, Draw(material, null, c => c.SetGlobalFloat(X, value)).R);
    });

    [Fact]
    public void Blocks_get_arrays_by_their_stride_and_bit_for_bit() => graphics.Run(() =>
    {
        // In std140 an array element takes 16 bytes even if it is a single float. The vector
        // starts at byte 0, the floats at 16, 32 and 48, and the matrices at 64 and 128, so an
        // array copied without gaps would land in the wrong places.
        const string block = """
            layout(std140) uniform TestBlock
            {
                vec3 _TestPadding;
                float _TestBits[3];
                mat4 _TestMatrices[2];
            };
            """;
        // Each channel tests one member: red is 1 only if the bit pattern arrived unchanged, green
        // is 0.4, blue the X translation 0.6 from the second matrix and alpha 0.2. The bits are
        // compared as an integer because a NaN equals nothing, not even itself.
        Material material = TestShaders.FullScreenMaterial(
            "", block, "color = vec4(float(floatBitsToUint(_TestBits[2]) == 0xFFC00001u), _TestBits[1], _TestMatrices[1][3][0], _TestPadding.z);");
        Matrix4x4[] matrices = [default, Matrix4x4.CreateTranslation(0.6f, 0, 0)];
        Color32 result = Draw(material, null, c =>
        {
            c.SetGlobalFloatArray(Bits, [0, 0.4f, BitConverter.UInt32BitsToSingle(0xFFC00001)]); // no number, as a float
            c.SetGlobalMatrixArray(Shader.PropertyToId("_TestMatrices"), matrices);
            c.SetGlobalVector(Shader.PropertyToId("_TestPadding"), new Vector4(0, 0, 0.2f, 0));
        });
        Assert.Equal(new Color32(255, 102, 153, 51), result);
    });

    [Fact]
    public void A_buffer_takes_the_place_of_a_blocks_global_values() => graphics.Run(() =>
    {
        using var buffer = new GraphicsBuffer(32, 16, GraphicsBufferType.Constant);
        // The start is counted in elements: 16 of 16 bytes each is byte 256, the offset bound
        // below. The 32 bytes bound there hold just these two vectors.
        buffer.SetData<Vector4>([new(0.2f), new(0.4f)], 16);
        Material material = TestShaders.FullScreenMaterial("", "layout(std140) uniform TestConstants { vec4 _TestFirst; vec4 _TestSecond; };", "color = _TestSecond;");
        int id = Shader.PropertyToId("TestConstants");
        Assert.Equal(102, Draw(material, null, c => c.SetGlobalConstantBuffer(buffer, id, 256, 32)).R);
        // As long as a buffer is bound it supplies the whole block, so it has to be taken away
        // before the global vector can show as 0.6, or 153.
        Shader.SetGlobalBuffer(id, null);
        Assert.Equal(153, Draw(material, null, c => c.SetGlobalVector(Shader.PropertyToId("_TestSecond"), new Vector4(0.6f))).R);
    });

    [Fact]
    public void Keywords_choose_variants_from_the_material_or_for_all() => graphics.Run(() =>
    {
        Material material = TestShaders.FullScreenMaterial("@keywords TEST_RED TEST_GREEN", "", """
            color = vec4(0.0);
            #ifdef TEST_RED
            color.r = 1.0;
            #endif
            #ifdef TEST_GREEN
            color.g = 1.0;
            #endif

            """);
        Assert.Equal(new Color32(0, 0, 0, 0), Draw(material));
        material.EnableKeyword("TEST_RED");
        // Red comes from the material and green from the command buffer, so the variant is chosen
        // by both sets together.
        Assert.Equal(new Color32(255, 255, 0, 0), Draw(material, null, static c => c.EnableShaderKeyword("TEST_GREEN")));
        // Switching the global keyword off leaves the material's own in place, and also keeps it
        // from staying on after this test.
        Assert.Equal(new Color32(255, 0, 0, 0), Draw(material, null, static c => c.DisableShaderKeyword("TEST_GREEN")));
    });

    [Fact]
    public void Textures_that_are_missing_read_as_declared_and_destroyed_ones_as_black() => graphics.Run(() =>
    {
        Material material = TestShaders.FullScreenMaterial(
            "@property texture _TestMap gray", "uniform sampler2D _TestMap;", "color = texture(_TestMap, vec2(0.5));");
        // Nothing has been assigned, so the declared gray is read: half of 255, rounded up.
        Assert.Equal(128, Draw(material).R);
        // Made as linear so that 0.2 is read back as 51 and not converted from sRGB first.
        var texture = new Texture2D(1, 1, TextureFormat.Rgba32, 1, linear: true);
        texture.SetPixel(0, 0, new Color(1, 0.2f, 0));
        texture.Apply();
        material.SetTexture(Map, texture);
        Assert.Equal(new Color32(255, 51, 0), Draw(material));
        texture.SetPixel(0, 0, new Color(0, 0.2f, 0));
        texture.Apply();
        // The material was not given the texture again, so new contents must reach it through the
        // reference that it already holds.
        Assert.Equal(new Color32(0, 51, 0), Draw(material));
        EngineObject.DestroyImmediate(texture);
        // The material still refers to the destroyed texture, which must not fall back to the
        // declared gray.
        Assert.Equal(new Color32(0, 0, 0), Draw(material));
    });

    [Fact]
    public void Colours_reach_shaders_in_the_projects_colour_space() => graphics.Run(() =>
    {
        Material material = TestShaders.FullScreenMaterial("@property color _TestX 0.5 0.5 0.5 0.5", "uniform vec4 _TestX;", "color = _TestX;");
        // A property declared as color is converted from sRGB to linear: 0.5 becomes about 0.214,
        // or 55. Alpha is not converted and stays at 128.
        Assert.Equal(new Color32(55, 55, 55, 128), Draw(material));
        // A plain vector is passed on as it is, so the same 0.5 now gives 128 in all channels.
        material.SetVector(X, new Vector4(0.5f));
        Assert.Equal(new Color32(128, 128, 128, 128), Draw(material));
    });
}
