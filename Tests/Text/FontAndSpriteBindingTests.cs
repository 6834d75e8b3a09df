/*
 * Sends the script's messages for fonts, sprites and text assets to the engine and checks what
 * comes back. A test names a method, adds the arguments in message order and sends; the answer
 * must be read in the order in which it was written. Objects travel as integer handles, and a
 * refused message shows up as an error that the test takes afterwards. GetLetter and CreateSprite
 * build the messages that are sent more than once.
 */
using System.Numerics;
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Tulk.Impl;
using Xunit;

namespace Tests.Text;

public sealed class FontAndSpriteBindingTests : ScriptTest
{
    [Fact]
    public void A_requested_letter_is_answered()
    {
        AssetHandle<Font> load = AssetSystem.LoadNow<Font>("ded87e369c29f4a4387ff397ff0f0449");
        int font = HandleOf(load.Result!.ToNativePointer());
        Assert.Equal([0], GetLetter(font, '塔'));
        Call.To(MethodSigCS.Asset_Font_RequestCharactersInTexture).With(font).With("塔").With(24).With(FontStyle.Bold).Send();
        byte[] answer = GetLetter(font, '塔');
        // The answer is one byte for success and 49 bytes of letter data, which begin with the
        // character's code as a 4-byte integer.
        Assert.Equal((50, 1, '塔'), (answer.Length, answer[0], (char)BitConverter.ToInt32(answer, 1)));

        MessageReader table = Call.To(MethodSigCS.Asset_Font_getCharacterInfo).With(font).Send();
        long count = table.ReadCompact(); // other tests draw with the same font
        // The table holds the same 49-byte records without the success byte, so cutting the rest
        // by that length must give as many pieces as the count says.
        byte[][] letters = [.. table.ReadRest().ToArray().Chunk(answer.Length - 1)];
        Assert.Equal(count, letters.Length);
        Assert.Contains(answer[1..], letters);
        // The message promises a million letters and carries none: reading runs past its end and
        // becomes one error, and the next call is still answered.
        Call.To(MethodSigCS.Asset_Font_setCharacterInfo).With(font).WithCompact(1_000_000).Send();
        Assert.Contains("IndexOutOfRange", Assert.Single(TakeErrors()));
        Assert.True(Call.To(MethodSigCS.Asset_GetSize).With(font).Send().Read<uint>() > 0);
        load.Release();
    }

    [Fact]
    public void A_font_can_be_made_of_installed_letters()
    {
        MessageReader names = Call.To(MethodSigCS.Asset_Font_GetOSInstalledFontNames).Send();
        string[] installed = new string[names.ReadCompact()];
        for (int i = 0; i < installed.Length; i++)
            installed[i] = names.ReadText();
        string wanted = installed.LastOrDefault("");
        // Of the two names sent, the unknown one is passed over, so the font reports one name and
        // not two. Without installed fonts the wanted name is empty and none is reported.
        int font = HandleOf(Call.To(MethodSigCS.Asset_Font_CreateDynamicFontFromOSFont_1)
            .WithCompact(2).WithInline("No such font").WithInline(wanted).With(20).Send().Read<Twin>());
        Assert.Equal(20, Call.To(MethodSigCS.Asset_Font_getFontSize).With(font).Send().Read<int>());
        MessageReader used = Call.To(MethodSigCS.Asset_Font_getFontNames).With(font).Send();
        Assert.Equal(installed.Length > 0 ? 1 : 0, used.ReadCompact());
        if (installed.Length > 0)
            Assert.Equal(wanted, used.ReadText());
    }

    /// <summary>All of a family share one copy of its file.</summary>
    [Fact]
    public void A_font_of_installed_letters_ends_without_the_others_of_its_family()
    {
        if (Font.InstalledNames is not [var family, ..])
            return; // on a machine without fonts there is nothing to share
        Font stays = Font.CreateDynamic([family], 20);
        for (int i = 0; i < 3; i++)
            EngineObject.DestroyImmediate(Font.CreateDynamic([family], 20));
        // The letter is first asked for after the three others are destroyed, so the shared file
        // must have outlived them for it to be drawn.
        stays.RequestCharacters("g", 20);
        Assert.True(stays.TryGetCharacter('g', out Glyph letter, 20));
        Assert.True(letter.Vertices.Height > 5);
        EngineObject.DestroyImmediate(stays);
    }

    [Fact]
    public void A_sprite_is_made_with_its_secondary_textures()
    {
        int picture = HandleOf(new Texture2D(10, 10).ToNativePointer());
        Texture2D[] masks = [new(1, 1), new(2, 2), new(3, 3)];
        int[] handles = [.. masks.Select(m => HandleOf(m.ToNativePointer()))];
        // The handle 9999 belongs to no object, yet its entry counts: the last check of this test
        // gets 3.
        Twin twin = CreateSprite(picture).With(3)
            .WithInline("_Mask").With(handles[0]).WithInline("_Normal").With(handles[1]).WithInline("_Gone").With(9999).Send().Read<Twin>();
        int sprite = HandleOf(twin);
        // The pivot is the middle of 10 pixels and a unit has 10 pixels, so the first corner lies
        // at (0 - 5) / 10 = -0.5.
        Assert.Equal(new Vector2(-0.5f, -0.5f), Call.To(MethodSigCS.Asset_Sprite_getVertices).With(sprite).Send().ReadArray<Vector2>()![0]);
        Assert.Equal([0, 1, 2, 2, 3, 0], Call.To(MethodSigCS.Asset_Sprite_getTriangles).With(sprite).Send().ReadArray<ushort>()!);

        // The script frees the masks: their new twins are asked for before the answer.
        foreach (int handle in handles)
            Call.To(MethodSigCS.ObjectFreeWrapper).With(handle).Send();
        TakeCalls();
        MessageReader answer = Call.To(MethodSigCS.Asset_Sprite_GetSecondaryTextures).With(sprite).With(2).Send();
        Assert.Equal((2, "_Mask"), (answer.Read<int>(), answer.ReadText()));
        LongPtr first = answer.Read<LongPtr>();
        Assert.Equal("_Normal", answer.ReadText());
        Assert.Equal(masks[1].ToNativePointer(), answer.Read<LongPtr>());
        Assert.Equal(masks[0].ToNativePointer(), first);
        Assert.Equal(2, TakeCalls().Length);
        // The limit does not set the size of the answer: with the largest integer, an unknown
        // sprite gives 0 and the known one its 3 entries.
        Assert.Equal(0, Call.To(MethodSigCS.Asset_Sprite_GetSecondaryTextures).With(9999).With(int.MaxValue).Send().Read<int>());
        Assert.Equal(3, Call.To(MethodSigCS.Asset_Sprite_GetSecondaryTextures).With(sprite).With(int.MaxValue).Send().Read<int>());
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(int.MaxValue)]
    public void A_sprite_with_an_impossible_count_is_not_made(int count)
    {
        // The message ends after the count, so no entries stand behind it; it is refused with one
        // error.
        CreateSprite(HandleOf(new Texture2D(10, 10).ToNativePointer())).With(count).Send();
        Assert.Contains("secondary textures", Assert.Single(TakeErrors()));
        Assert.Equal(Twin.None, CreateSprite(9999).With(0).Send().Read<Twin>()); // no texture, no sprite
    }

    [Fact]
    public void A_sprites_shape_is_checked()
    {
        int sprite = HandleOf(CreateSprite(HandleOf(new Texture2D(10, 10).ToNativePointer())).With(0).Send().Read<Twin>());
        // The rectangle is 10 by 10 pixels, so the y of 20 is cut to 10. At 10 pixels to a unit
        // the triangle is then 1 unit wide and high, and the extents are half of that.
        Call.To(MethodSigCS.Asset_Sprite_OverrideGeometry).With(sprite)
            .WithCompact(3).With(Vector2.Zero).With(new Vector2(10, 0)).With(new Vector2(0, 20)).WithCompact(3).With<ushort>(0).With<ushort>(1).With<ushort>(2).Send();
        Bounds bounds = Call.To(MethodSigCS.Asset_Sprite_getBounds).With(sprite).Send().Read<Bounds>();
        Assert.Equal(new Vector3(0.5f, 0.5f, 0), bounds.Extents); // kept within the rectangle
        Call.To(MethodSigCS.Asset_Sprite_OverrideGeometry).With(sprite)
            .WithCompact(1).With(Vector2.Zero).WithCompact(3).With<ushort>(0).With<ushort>(1).With<ushort>(2).Send();
        Assert.Contains("names the vertex 1 of 1", Assert.Single(TakeErrors()));
    }

    [Fact]
    public void A_text_goes_to_the_scripts_buffer()
    {
        int text = HandleOf(new TextAsset("塔").ToNativePointer());
        Assert.Equal(3, Call.To(MethodSigCS.Asset_TextAsset_getDataSize).With(text).Send().Read<long>());
        Assert.Equal("塔", Call.To(MethodSigCS.Asset_TextAsset_getText).With(text).Send().ReadText());
        byte[] buffer = GC.AllocateArray<byte>(4, pinned: true);
        unsafe
        {
            // The text's handle is missing here, so the address stands in its place; whatever
            // errors this raises are taken below without a check.
            fixed (byte* address = buffer)
                Call.To(MethodSigCS.Asset_TextAsset_getBytes).With((nint)address).Send();
        }
        TakeErrors();
        unsafe
        {
            fixed (byte* address = buffer)
                Call.To(MethodSigCS.Asset_TextAsset_getBytes).With(text).With((nint)address).Send();
        }
        Assert.Equal("E5A19400", Convert.ToHexString(buffer));
    }

    private static byte[] GetLetter(int font, char letter) =>
        Call.To(MethodSigCS.Asset_Font_GetCharacterInfo).With(font).With((int)letter).With(24).With(FontStyle.Bold).Send().ReadRest().ToArray();

    /// <summary>
    /// Gives the call back unsent: the caller adds the number of secondary textures, then a name
    /// and a handle for each, and sends it.
    /// </summary>
    private static Call CreateSprite(int texture) => Call.To(MethodSigCS.Asset_Sprite_Create).With(texture).With(new Rect(0, 0, 10, 10))
        .With(new Vector2(0.5f, 0.5f)).With(10f).With(0u).With(SpriteMeshType.FullRect).With(Vector4.Zero).With(false);
}
