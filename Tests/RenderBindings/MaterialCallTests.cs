/*
 * Sends the script's binding calls for shaders, materials, property blocks and global shader
 * values, and checks the raw answers. The constructor finds a shader and makes a material from it,
 * and the tests then name them by handle or go through the Game.Calls wrappers. A call that fails
 * shows in its answer, in the errors that TakeErrors hands out, or in both. TakeCalls hands out
 * the calls that went the other way, and tests empty it before a step whose calls they count.
 */
using System.Numerics;
using Engine;
using Engine.Rendering;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;
using Shader = Game.Calls.Shader;

namespace Tests.RenderBindings;

public sealed class MaterialCallTests : ScriptTest
{
    private readonly int _shader;
    private readonly int _material;
    /// <summary>
    /// Built from the instance id that the binding reports for the material, not from its handle.
    /// Some calls below are sent _material and others _values.Id, and both lead to the same
    /// material.
    /// </summary>
    private readonly Game.Calls.Material _values;

    public MaterialCallTests()
    {
        _shader = HandleOf(Call.To(MethodSigCS.Asset_Shader_Find).With("Drovan/Unlit").Send().Read<Twin>());
        _material = HandleOf(Call.To(MethodSigCS.Asset_Material_CreateWithShader).With(_shader).Send().Read<Twin>());
        _values = new Game.Calls.Material(Call.To(MethodSigCS.Asset_Material_GetInstanceID).With(_material).Send().Read<int>());
    }

    /// <summary>
    /// Lets a texture that the test made with new be named in a call: its native pointer leads to
    /// the handle.
    /// </summary>
    private int HandleOf(Texture texture) => HandleOf(texture.ToNativePointer());

    [Fact]
    public void Shaders_are_found_and_tell_what_they_declare()
    {
        // Unknown shaders, dependencies and tags are ordinary answers, an empty Twin or an empty
        // text, and not failures.
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Asset_Shader_Find).With("no such shader").Send().Read<Twin>());
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Asset_Shader_GetDependency).With(_shader).With("Far").Send().Read<Twin>());
        Assert.Equal("", Call.To(MethodSigCS.Asset_Shader_FindPassTagValue).With(_shader).With(0).WithPooled("Nothing").Send().ReadText());

        MessageReader keywords = Call.To(MethodSigCS.Asset_Shader_getKeywords).With(_shader).Send();
        var names = new List<string>();
        // The answer is a count followed by that many entries of a text, an int and three bools.
        // Reading exactly these and then finding the end proves that the layout has no further
        // fields.
        for (int count = keywords.Read<int>(); count > 0; count--)
        {
            names.Add(keywords.ReadText());
            // C# evaluates tuple elements from left to right, so the reads follow the order of the
            // message.
            Assert.Equal((0, false, true, true), (keywords.Read<int>(), keywords.Read<bool>(), keywords.Read<bool>(), keywords.Read<bool>()));
        }
        Assert.True(keywords.IsAtEnd);
        Assert.Contains("_ALPHATEST_ON", names);

        int lines = HandleOf(Call.To(MethodSigCS.Asset_Shader_Find).With("Hidden/Lines").Send().Read<Twin>());
        // A shader without keywords answers with the four zero bytes of the count and nothing
        // more.
        Assert.Equal(new byte[4], Call.To(MethodSigCS.Asset_Shader_getKeywords).With(lines).Send().ReadRest().ToArray());
        var shader = new Shader(Call.To(MethodSigCS.Asset_Shader_GetInstanceID).With(lines).Send().Read<int>());
        Assert.Equal([("_ZTest", ShaderPropertyType.Float)], shader.Properties);
        Assert.Equal((1, 4000), (shader.PassCount, shader.RenderQueue));
    }

    [Fact]
    public void A_material_needs_a_living_shader_or_source()
    {
        int copy = HandleOf(Call.To(MethodSigCS.Asset_Material_CreateWithMaterial).With(_material).Send().Read<Twin>());
        Assert.NotEqual(_material, copy);
        Assert.Equal(_shader, HandleOf(Call.To(MethodSigCS.Asset_Material_getShader).With(copy).Send().Read<Twin>()));
        // Drops the calls that making the copy caused, so that the check below sees those of the
        // two failed creations alone.
        TakeCalls();
        // The handle exists but names a material, so the kind of the object is checked and not
        // just its presence. Neither this nor handle 0 may announce a new object to the script.
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Asset_Material_CreateWithShader).With(_material).Send().Read<Twin>());
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Asset_Material_CreateWithMaterial).With(0).Send().Read<Twin>());
        Assert.Empty(TakeCalls());

        // Taking the shader away is refused with an error and the material keeps the one it had,
        // as the last check shows. The colour for handle 0 gives the second error.
        Call.To(MethodSigCS.Asset_Material_setShader).With(_material).With(0).Send();
        Call.To(MethodSigCS.Asset_Material_setColor).With(0).With(Color.White).Send();
        Assert.Equal(2, TakeErrors().Length);
        Assert.Equal(_shader, HandleOf(Call.To(MethodSigCS.Asset_Material_getShader).With(_material).Send().Read<Twin>()));
    }

    [Fact]
    public void The_main_texture_and_colour_are_those_that_the_shader_names()
    {
        int texture = HandleOf(new Texture2D(2, 2));
        Call.To(MethodSigCS.Asset_Material_setMainTexture).With(_material).With(texture).Send();
        Call.To(MethodSigCS.Asset_Material_setMainTextureScale).With(_material).With(new Vector2(2, 3)).Send();
        Call.To(MethodSigCS.Asset_Material_setMainTextureOffset).With(_material).With(new Vector2(4, 5)).Send();
        Call.To(MethodSigCS.Asset_Material_setColor).With(_material).With(new Color(1, 0.5f, 0, 1)).Send();

        int map = Shader.PropertyId("_BaseMap");
        Assert.Equal(texture, HandleOf(Call.To(MethodSigCS.Asset_Material_GetTexture).With(_material).With(map).Send().Read<Twin>()));
        // Scale and offset share one vector, with the scale in x and y and the offset in z and w:
        // (2, 3) and (4, 5) become (2, 3, 4, 5).
        Assert.Equal(new Vector4(2, 3, 4, 5), _values.GetVector(Shader.PropertyId("_BaseMap_ST")));
        Assert.Equal(new Color(1, 0.5f, 0, 1), _values.GetColor(Shader.PropertyId("_BaseColor")));
        Call.To(MethodSigCS.Asset_Material_setMainTexture).With(_material).With(0).Send();
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Asset_Material_getMainTexture).With(_material).Send().Read<Twin>());

        // Only render textures have parts.
        int picture = HandleOf(new RenderTexture(new RenderTextureDescriptor(2, 2)));
        // The order matters: the render texture is in place when the plain texture is given. That
        // the property is empty afterwards shows that a plain texture clears it and is not just
        // ignored.
        foreach ((int given, bool taken) in (ReadOnlySpan<(int, bool)>)[(picture, true), (texture, false)])
        {
            Call.To(MethodSigCS.Asset_Material_SetRenderTexture).With(_material).With(map).With(given).With(RenderTextureSubElement.Depth).Send();
            Assert.Equal(taken, Call.To(MethodSigCS.Asset_Material_GetTexture).With(_material).With(map).Send().Read<Twin>() != Twin.None);
            Call.To(MethodSigCS.Asset_Shader_SetGlobalRenderTexture).With(map).With(given).With(RenderTextureSubElement.Color).Send();
            Assert.Equal(taken, Call.To(MethodSigCS.Asset_Shader_GetGlobalTexture).With(map).Send().Read<Twin>() != Twin.None);
        }
        Call.To(MethodSigCS.Asset_Shader_SetGlobalTexture).With(map).With(texture).Send();
        Assert.Equal(texture, HandleOf(Call.To(MethodSigCS.Asset_Shader_GetGlobalTexture).With(map).Send().Read<Twin>()));
        // The global table does not belong to the material of this test, so the entry is taken out
        // again.
        Call.To(MethodSigCS.Asset_Shader_SetGlobalTexture).With(map).With(0).Send();
    }

    /// <summary>Materials, property blocks and the global table have the same calls on values.</summary>
    [Theory]
    [InlineData("Asset_Material_Set", "Asset_Material_Get")]
    [InlineData("MaterialPropertyBlock_Set", "MaterialPropertyBlock_Get")]
    [InlineData("Asset_Shader_SetGlobal", "Asset_Shader_GetGlobal")]
    public void Values_of_all_kinds_come_back(string set, string get)
    {
        // Made for all three cases, though just the property block case sends its handle.
        this.NewPropertyBlock(out Game.Calls.PropertyBlock block);
        // Values are raw bytes in the size of their kind: 4 for a number, 16 for a vector or
        // colour, 64 for a matrix. The counting bytes 0, 1, 2 and so on differ from each other, so
        // a swapped, shifted or lost byte shows up.
        foreach ((string kind, byte[] value) in (ReadOnlySpan<(string, byte[])>)[
            ("Float", BitConverter.GetBytes(0.5f)),
            ("Integer", BitConverter.GetBytes(-7)),
            ("Vector", [.. Enumerable.Range(0, 16).Select(static i => (byte)i)]),
            ("Color", [.. Enumerable.Range(0, 16).Select(static i => (byte)i)]),
            ("Matrix", [.. Enumerable.Range(0, 64).Select(static i => (byte)i)]),
            ("FloatArray", [.. Enumerable.Range(0, 12).Select(static i => (byte)i)]),
            ("VectorArray", [.. Enumerable.Range(0, 32).Select(static i => (byte)i)]),
            ("MatrixArray", [.. Enumerable.Range(0, 128).Select(static i => (byte)i)])])
        {
            // Every kind gets its own property, so no value can be found in place of one of
            // another kind.
            int property = Shader.PropertyId("_Test" + kind);
            // Joins the prefix and the kind to the name of a call, such as "Asset_Material_Set"
            // and "Float" to Asset_Material_SetFloat; an unknown name throws. Material calls begin
            // with the material's id and block calls with the native handle, while global calls
            // have no owner and begin with the property.
            Call To(string name)
            {
                Call call = Call.To(Enum.Parse<MethodSigCS>(name + kind));
                if (name.StartsWith("Asset_Material"))
                    call.With(_values.Id);
                else if (name.StartsWith("MaterialP"))
                    call.With(block.NativeHandle);
                return call.With(property);
            }

            Call setting = To(set);
            if (kind.EndsWith("Array"))
            {
                // Turns bytes into a number of elements: FloatArray has 12 / 4 = 3, VectorArray 32
                // / 16 = 2 and MatrixArray 128 / 64 = 2.
                int elementSize = kind[0] == 'F' ? 4 : kind[0] == 'V' ? 16 : 64;
                // Arrays travel as an address and a count of elements, not as bytes in the
                // message. The answer does hold the bytes, after a compact count.
                setting.WithAddressOf<byte>(value).With(value.Length / elementSize).Send();
                MessageReader answer = To(get).Send();
                Assert.Equal(value.Length / elementSize, answer.ReadCompact());
                Assert.Equal(value, answer.ReadRest().ToArray());
                continue;
            }
            // Written byte by byte, the message is the same as if the typed value had been
            // written, so one loop serves every kind that is not an array.
            foreach (byte part in value)
                setting.With(part);
            setting.Send();
            Assert.Equal(value, To(get).Send().ReadRest().ToArray());
        }
    }

    [Fact]
    public void An_array_that_no_shader_could_read_is_refused()
    {
        using var log = new LogCapture();
        int property = Shader.PropertyId("_TestBones");
        // 1024 matrices of 64 bytes are exactly 65536 bytes, or 64 KB, and are taken. One more
        // makes 65600 and is refused, which leaves the single error and the earlier 1024 in place.
        foreach (int count in (int[])[1024, 1025])
            Call.To(MethodSigCS.Asset_Material_SetMatrixArray).With(_values.Id).With(property).WithAddressOf<byte>(new byte[64 * count]).With(count).Send();
        Assert.Contains("64 KB", Assert.Single(log.Errors));
        Assert.Equal(1024, Call.To(MethodSigCS.Asset_Material_GetMatrixArray).With(_values.Id).With(property).Send().ReadCompact());
    }

    [Fact]
    public void Materials_are_mixed_copied_and_switched()
    {
        int colorId = Shader.PropertyId("_BaseColor"), foreignId = Shader.PropertyId("_Foreign");
        int otherHandle = HandleOf(Call.To(MethodSigCS.Asset_Material_CreateWithMaterial).With(_material).Send().Read<Twin>());
        var other = new Game.Calls.Material(Call.To(MethodSigCS.Asset_Material_GetInstanceID).With(otherHandle).Send().Read<int>());
        int Crc(Game.Calls.Material material) => Call.To(MethodSigCS.Asset_Material_ComputeCRC).With(material.Id).Send().Read<int>();
        // A fresh copy has the same checksum as its source, and the checksum must change once the
        // values differ.
        Assert.Equal(Crc(_values), Crc(other));
        _values.SetColor(colorId, new Color(0, 0, 0, 1));
        other.SetColor(colorId, new Color(1, 0.5f, 0, 1));
        other.SetFloat(foreignId, 3);
        Assert.NotEqual(Crc(_values), Crc(other));

        // The material is both start and target of the mix. Halfway from (0, 0, 0, 1) to (1, 0.5,
        // 0, 1) is (0.5, 0.25, 0, 1).
        _values.Lerp(_values, other, 0.5f);
        Assert.Equal(new Color(0.5f, 0.25f, 0, 1), _values.GetColor(colorId));
        Call.To(MethodSigCS.Asset_Material_CopyMatchingPropertiesFromMaterial).With(_values.Id).With(other.Id).Send();
        // Copying matching properties takes the colour over but leaves out _Foreign, which the
        // target does not have. The full copy below brings _Foreign and the keywords along.
        Assert.Equal((new Color(1, 0.5f, 0, 1), false), (_values.GetColor(colorId), _values.HasProperty(foreignId)));
        other.SetKeyword("_ALPHATEST_ON", true);
        other.SetKeyword("_FOREIGN", true);
        _values.CopyPropertiesFrom(other);
        // Copying a material onto itself must not empty it before it is read; the checks below
        // would then fail.
        _values.CopyPropertiesFrom(_values);
        Assert.Equal((true, true, true), (_values.HasProperty(foreignId), _values.IsKeywordEnabled("_ALPHATEST_ON"), _values.IsKeywordEnabled("_FOREIGN")));

        MessageReader declared = Call.To(MethodSigCS.Asset_Material_getEnableKeywords).With(_values.Id).Send();
        // Both keywords are on, but this call lists just the one that the shader declares, so the
        // count is 1.
        Assert.Equal((1, "_ALPHATEST_ON"), (declared.Read<int>(), declared.ReadText()));
        // The list replaces the keywords that were on: _FOREIGN goes off because it is not named.
        Call.To(MethodSigCS.Asset_Material_setShaderKeywords).With(_values.Id).With(1).With("_NEW").Send();
        Assert.Equal((false, true), (_values.IsKeywordEnabled("_FOREIGN"), _values.IsKeywordEnabled("_NEW")));
        // The count promises far more names than the message holds, which must end in one error
        // and not in a huge array.
        Call.To(MethodSigCS.Asset_Material_setShaderKeywords).With(_values.Id).With(int.MaxValue).With("_NEW").Send();
        Assert.Single(TakeErrors());
        Call.To(MethodSigCS.Asset_Material_setIsEnableInstancing).With(_values.Id).With((byte)2).Send(); // other languages have other bytes for true
        Assert.Equal(1, Call.To(MethodSigCS.Asset_Material_getIsEnableInstancing).With(_values.Id).Send().Read<byte>());
    }

    [Fact]
    public void A_property_block_lives_from_its_allocation_to_its_end()
    {
        // The block has two names: the returned handle, used in the calls here, and the native
        // handle inside the wrapper, used by values.
        int block = this.NewPropertyBlock(out Game.Calls.PropertyBlock values);
        Assert.NotEqual(block, this.NewPropertyBlock(out Game.Calls.PropertyBlock others));
        Assert.NotEqual(values, others);

        int property = Shader.PropertyId("_BaseMap");
        int texture = HandleOf(new Texture2D(2, 2)), freed = HandleOf(new Texture2D(2, 2));
        // After this the number in freed no longer names a texture, though the variable still
        // holds it.
        Call.To(MethodSigCS.ObjectFreeWrapper).With(freed).Send();
        Twin Texture() => Call.To(MethodSigCS.MaterialPropertyBlock_GetTexture).With(block).With(property).Send().Read<Twin>();
        Call.To(MethodSigCS.MaterialPropertyBlock_SetTexture).With(block).With(property).With(texture).Send();
        Call.To(MethodSigCS.MaterialPropertyBlock_SetTexture).With(block).With(property).With(freed).Send();
        // A plain texture has no parts, so this is refused with the same message as the freed
        // handle. Both leave the earlier texture in the block, unlike the material call for render
        // textures, which empties the property.
        Call.To(MethodSigCS.MaterialPropertyBlock_SetTexture_ele).With(block).With(property).With(texture).With(0).Send();
        Assert.Equal(Enumerable.Repeat("MaterialPropertyBlock_SetTexture Get Texture Token But No Wrapper !", 2), TakeErrors());
        Assert.Equal(texture, HandleOf(Texture()));
        Call.To(MethodSigCS.MaterialPropertyBlock_SetTexture).With(block).With(property).With(0).Send();
        Assert.Equal(Twin.None, Texture());

        TakeCalls();
        // Destroying twice must release the native side once, so one call goes back to the script.
        for (int i = 0; i < 2; i++)
            Call.To(MethodSigCS.MaterialPropertyBlock_Destroy).With(block).Send();
        Assert.StartsWith("ObjectFreeNativePtr", Assert.Single(TakeCalls()));
        // A block that is gone answers with an empty Twin, as one without a texture does.
        Assert.Equal(Twin.None, Texture());
        values.Clear(); // by its native handle: it finds nothing, and not the block that comes in its place
        Call.To(MethodSigCS.MaterialPropertyBlock_Alloc).With(0L).Send();
        // Covers everything since the last TakeErrors, so the two errors come from the calls on
        // the destroyed block and from Alloc, with Alloc's last.
        string[] errors = TakeErrors();
        Assert.Equal(2, errors.Length);
        Assert.Contains("MaterialPropertyBlock_Alloc handle", errors[1]);
        this.NewPropertyBlock(out Game.Calls.PropertyBlock next);
        // The new block must not get the old native handle, or a stale wrapper such as values
        // would change it.
        Assert.NotEqual(values, next);
    }
}
