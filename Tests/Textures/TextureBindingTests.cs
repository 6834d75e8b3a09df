/*
 * Sends the script's texture messages to the engine and checks the answers, for flat, volume and
 * cube textures and for those that are drawn into. A message gives its arguments by position and
 * an object as an integer handle; pixels in bulk reach the engine as an address in the script's
 * memory and a count. An engine object that goes to the script gets a twin there, made by a call
 * that TakeCalls lists. A failing message does not throw in the test: TakeErrors hands its error
 * over.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Engine.Rendering;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Textures;

public sealed class TextureBindingTests : ScriptTest
{
    private static readonly Color Orange = new(1, 0.5f, 0.25f);

    [Fact]
    public void The_script_fills_a_texture_from_its_own_memory()
    {
        int texture = HandleOf(Call.To(MethodSigCS.Asset_Tex2D_Create_4).With(64).With(64).With(TextureFormat.RgbaFloat).With(true).Send().Read<Twin>());
        Assert.Equal(["AssetTexture2DAlloc \"\" 1"], TakeCalls());
        var colors = new Color[64 * 64];
        // Index 197 is column 5 of row 3, as rows follow one another.
        colors[64 * 3 + 5] = Orange;
        Call.To(MethodSigCS.Asset_Tex2D_SetPixels).With(texture).WithAddressOf<Color>(colors).With(colors.Length).With(0).Send();
        Call.To(MethodSigCS.Asset_Tex2D_Apply).With(texture).With(true).With(false).Send();
        Assert.Equal(Orange, Call.To(MethodSigCS.Asset_Tex2D_GetPixel).With(texture).With(5).With(3).With(0).Send().Read<Color>());
        // Pixel (2, 1) of level 1 covers columns 4 and 5 of rows 2 and 3. One of the four is
        // orange and three are 0, so their mean is a quarter.
        Assert.Equal(Orange.R / 4, Call.To(MethodSigCS.Asset_Tex2D_GetPixel).With(texture).With(2).With(1).With(1).Send().Read<Color>().R);
        // The lower row comes first: (5, 3) is orange, (5, 4) was left empty.
        Assert.Equal([Orange, default], Call.To(MethodSigCS.Asset_Tex2D_GetPixels_1).With(texture).With(new RectInt(5, 3, 1, 2)).With(0).Send().ReadArray<Color>()!);

        byte[] raw = Call.To(MethodSigCS.Asset_Tex2D_GetRawTextureData).With(texture).Send().ReadArray<byte>()!;
        // A Color is four floats, the size of one RgbaFloat pixel, so the first 16 bytes are pixel
        // (0, 0).
        MemoryMarshal.Write(raw, Orange);
        Call.To(MethodSigCS.Asset_Tex2D_LoadRawTextureData).With(texture).WithAddressOf<byte>(raw).With(raw.Length).Send();
        Assert.Equal(Orange, Call.To(MethodSigCS.Asset_Tex2D_GetPixel).With(texture).With(0).With(0).With(0).Send().Read<Color>());
    }

    // Nothing may be copied from the script's memory by a count that cannot be right: it would end the program.
    [Fact]
    public void A_count_beyond_the_texture_is_refused()
    {
        int flat = HandleOf(new Texture2D(2, 2).ToNativePointer());
        int volume = HandleOf(new Texture3D(2, 2, 2, TextureFormat.Rgba32).ToNativePointer());
        int cube = HandleOf(new Cubemap(2, TextureFormat.Rgba32).ToNativePointer());
        // Four colours stand behind the address, while the messages claim int.MaxValue or -1 of
        // them, so a count has to be compared with the texture's size before anything is read.
        Color[] few = new Color[4];
        Call.To(MethodSigCS.Asset_Tex2D_SetPixels).With(flat).WithAddressOf<Color>(few).With(int.MaxValue).With(0).Send();
        Call.To(MethodSigCS.Asset_Tex2D_SetPixels).With(flat).WithAddressOf<Color>(few).With(-1).With(0).Send();
        Call.To(MethodSigCS.Asset_Tex2D_SetPixels_1).With(flat).With(new RectInt(0, 0, 2, 2)).WithAddressOf<Color>(few).With(int.MaxValue).With(0).Send();
        Call.To(MethodSigCS.Asset_Tex3D_SetPixels).With(volume).WithAddressOf<Color>(few).With(int.MaxValue).With(0).Send();
        Call.To(MethodSigCS.Asset_Cubemap_SetPixels).With(cube).WithAddressOf<Color>(few).With(int.MaxValue).With(CubemapFace.PositiveX).With(0).Send();
        Call.To(MethodSigCS.Asset_Tex2D_LoadRawTextureData).With(flat).WithAddressOf<byte>(new byte[3]).With(3).Send();
        string[] errors = TakeErrors();
        // One error for each of the six messages: a refusal does not keep the next one from being
        // handled.
        Assert.Equal(6, errors.Length);
        Assert.All(errors, error => Assert.Contains("Argument", error));
    }

    [Fact]
    public void Arguments_are_read_in_the_order_of_the_message()
    {
        // Width and height differ, so swapped arguments would show in the comparison below, which
        // reads the engine's own object behind the handle.
        Twin made = Call.To(MethodSigCS.Asset_Tex2D_Create_2).With(64).With(32).With(GraphicsFormat.Rgba8UNorm)
            .With(TextureCreationFlags.DontInitializePixels).With(1).With("group").Send().Read<Twin>();
        var texture = (Texture2D)BindingObjectManager.Find<Texture2DWrapper>(HandleOf(made))!.texture!;
        Assert.Equal((64, 32, 1, "group", TextureCreationFlags.DontInitializePixels), (texture.Width, texture.Height, texture.MipCount, texture.MipmapLimitGroup, texture.CreationFlags));

        Twin volume = Call.To(MethodSigCS.Asset_Tex3D_Create_3).With(4).With(2).With(8).With(GraphicsFormat.Rgba8UNorm).With(TextureCreationFlags.None).With(2).Send().Read<Twin>();
        Assert.Equal(8, Call.To(MethodSigCS.Asset_Tex3D_getDepth).With(HandleOf(volume)).Send().Read<int>());
        Assert.Equal(2, Call.To(MethodSigCS.Asset_Tex_getMipmapCount).With(HandleOf(volume)).Send().Read<int>());

        int handle = HandleOf(made);
        Call.To(MethodSigCS.Asset_Tex_setWrapModeV).With(handle).With(TextureWrapMode.Mirror).Send();
        Assert.Equal((TextureWrapMode.Repeat, TextureWrapMode.Mirror), (texture.WrapModeU, texture.WrapModeV));
        Call.To(MethodSigCS.Asset_Tex_SetGlobalAnisotropicFilteringLimits).With(4).With(16).Send();
        Assert.Equal((4, 16), (Texture.MinimumAnisoLevel, Texture.MaximumAnisoLevel));
        // The limits are static and would stay at 4 and 16 for the tests that run after this one.
        Texture.SetGlobalAnisotropicFilteringLimits(1, 16);

        Call.To(MethodSigCS.Asset_Tex_getWidth).With(9999).Send();
        Assert.Contains("NullReference", Assert.Single(TakeErrors()));
    }

    [Fact]
    public void A_plain_texture_is_the_same_each_time()
    {
        Twin white = Call.To(MethodSigCS.Asset_Tex2D_GetWhiteTexture).Send().Read<Twin>();
        Assert.Equal(white, Call.To(MethodSigCS.Asset_Tex2D_GetWhiteTexture).Send().Read<Twin>());
        Assert.NotEqual(white, Call.To(MethodSigCS.Asset_Tex2D_GetNormalTexture).Send().Read<Twin>());
        // One twin for white and one for the normal texture: the second request for white made no
        // call.
        Assert.Equal(2, TakeCalls().Length);
    }

    [Fact]
    public void A_pooled_texture_can_be_drawn_into_and_comes_back()
    {
        Twin texture = TakeTemporary(GraphicsFormat.Rgba8UNorm);
        Call.To(MethodSigCS.Asset_RT_SetActive).With(HandleOf(texture)).Send();
        Assert.Equal(texture, Call.To(MethodSigCS.Asset_RT_GetActive).Send().Read<Twin>());
        Call.To(MethodSigCS.Asset_RT_SetActive).With(0).Send();
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Asset_RT_GetActive).Send().Read<Twin>());
        // Size and format of the next request match, so the pool hands the released texture out
        // again, with the twin it had.
        Call.To(MethodSigCS.Asset_RT_ReleaseTemporary).With(HandleOf(texture)).Send();
        Assert.Equal(texture, TakeTemporary(GraphicsFormat.Rgba8UNorm));
        Assert.Single(TakeCalls());

        // This message ends after the width and height; it gets an empty twin as its answer and
        // leaves one error.
        Assert.Equal(Twin.None, Call.To(MethodSigCS.Asset_RT_GetTemporary_1).With(8).With(8).Send().Read<Twin>());
        Assert.StartsWith("RenderTexture.GetTemporary failed!\n", Assert.Single(TakeErrors()));

        static Twin TakeTemporary(GraphicsFormat format) => Call.To(MethodSigCS.Asset_RT_GetTemporary_1)
            .With(48).With(24).With(16).With(format).With(1).With(RenderTextureMemoryless.None).Send().Read<Twin>();
    }

    [Fact]
    public void A_descriptor_makes_the_same_round_trip_as_its_texture()
    {
        // The twelve numbers stand in the order in which the message carries a descriptor. The
        // answer is read to its end, so a missing or extra number fails the comparison too.
        int[] fields = [40, 20, 2, 1, 1, (int)GraphicsFormat.Rgba8UNorm, 0, (int)GraphicsFormat.D16UNorm, (int)TextureDimension.Texture2D,
            (int)ShadowSamplingMode.None, (int)RenderTextureMemoryless.Depth, (int)RenderTextureCreationFlags.EnableRandomWrite];
        Call create = Call.To(MethodSigCS.Asset_RT_Create_1);
        // With adds to the call it is made on, so its result can be dropped.
        foreach (int field in fields)
            create.With(field);
        int texture = HandleOf(create.Send().Read<Twin>());
        Assert.Equal(fields, MemoryMarshal.Cast<byte, int>(Call.To(MethodSigCS.Asset_RT_getDescriptor).With(texture).Send().ReadRest()).ToArray());

        Call.To(MethodSigCS.Asset_RT_setAntiAliasing).With(texture).With(4).Send();
        Call.To(MethodSigCS.Asset_Tex_setWidth).With(texture).With(80).Send();
        Assert.Equal((4, 80), (Call.To(MethodSigCS.Asset_RT_getAntiAliasing).With(texture).Send().Read<int>(), Call.To(MethodSigCS.Asset_Tex_getWidth).With(texture).Send().Read<int>()));
        // Comes after the setters, so it works on a texture with 4 samples and a width of 80.
        Assert.True(Call.To(MethodSigCS.Asset_RT_DoCreate).With(texture).Send().Read<bool>());
    }

    [Fact]
    public void A_texture_to_draw_into_may_have_depth_alone_and_gets_its_levels_later()
    {
        int depth = HandleOf(Call.To(MethodSigCS.Asset_RT_Create_4).With(32).With(16).With(24).With(GraphicsFormat.None).Send().Read<Twin>());
        Assert.Equal(RenderTextureFormat.Depth, Call.To(MethodSigCS.Asset_RT_getFormat).With(depth).Send().Read<RenderTextureFormat>());
        Assert.Equal(1, Call.To(MethodSigCS.Asset_Tex_getMipmapCount).With(depth).Send().Read<int>());
        // The full chain of 32 by 16 is 32, 16, 8, 4, 2, 1 on the longer side, which makes 6
        // levels.
        Call.To(MethodSigCS.Asset_RT_setUseMipMap).With(depth).With(true).Send();
        Assert.Equal(6, Call.To(MethodSigCS.Asset_Tex_getMipmapCount).With(depth).Send().Read<int>());

        Call.To(MethodSigCS.Asset_RT_getDescriptor).With(0).Send();
        Texture2D.White.ToNativePointer(); // a call of the system's own, which finds no half-written answer
        // The failed request for a descriptor accounts for this one error; the call after it adds
        // none.
        Assert.Contains("NullReference", Assert.Single(TakeErrors()));
    }
}
