/*
 * Checks immediate copies and blits between textures of different formats, sample counts and
 * places of storage. Most tests start from textures of one colour, copy a part, and turn the
 * pixels into a string with one letter each, starting at the row y = 0. A readable texture has its
 * pixels both in memory and on the device, so several tests look at both sides after a copy. All
 * but the last use the shared graphics thread.
 */
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Rendering;

/// <summary>Copies that are done at once: as they are, and stretched.</summary>
public sealed class CopyTests(GraphicsThread graphics)
{
    private static readonly Color32 Red = new(255, 0, 0), Green = new(0, 255, 0), Blue = new(0, 0, 255);

    private static Texture2D Plain(Color32 color, int size = 4, TextureFormat format = TextureFormat.Rgba32)
    {
        // Linear and with a single level, so that the colours come back unchanged and can be
        // compared exactly.
        var texture = new Texture2D(size, size, format, 1, linear: true);
        texture.SetPixels([.. Enumerable.Repeat((Color)color, size * size)]);
        texture.Apply();
        return texture;
    }

    /// <summary>A part of a map is copied, and then a place of it painted.</summary>
    [Theory]
    [InlineData("readable", TextureFormat.Rgba32)]
    [InlineData("readable", TextureFormat.Rgb24)]
    [InlineData("on the device", TextureFormat.Rgba32)]
    [InlineData("on the device", TextureFormat.Rgb24)]
    [InlineData("drawn", TextureFormat.Rgba32)]
    [InlineData("drawn", TextureFormat.Rgb24)]
    public void A_readable_texture_keeps_what_is_copied_into_it(string source, TextureFormat format) => graphics.Run(() =>
    {
        Texture red = Plain(Red);
        // From here on the pixels exist only on the device, so the copy cannot take them from
        // memory.
        if (source == "on the device")
            ((Texture2D)red).Apply(updateMipmaps: false, makeNoLongerReadable: true);
        // The first argument is read before the second one assigns the variable: the plain texture
        // is drawn into the target, and from then on the name stands for the target.
        if (source == "drawn")
            Graphics.Blit(red, (RenderTexture)(red = Pictures.Target(4, 4, 0)));
        Texture2D map = Plain(Blue, format: format);
        map.SetPixel(3, 3, Green); // waits for the next time that the texture is handed over
        // Takes the 2 by 2 block at (1, 1) to (0, 1), which is the left half of rows 1 and 2.
        Graphics.CopyTexture(red, 0, 0, new RectInt(1, 1, 2, 2), map, 0, 0, new Vector2Int(0, 1));
        map.SetPixel(0, 0, Green);
        // The memory side must have the copied block and both painted pixels, the one from before
        // the copy and the one from after it.
        Assert.Equal("gbbb" + "rrbb" + "rrbb" + "bbbg", Letters(map.GetPixels().Select(static color => (Color32)color)));
        // Hands over the whole texture. Had the memory side missed the copy, blue would now cover
        // the red on the device.
        map.Apply();
        RenderTexture shown = Pictures.Target(4, 4, 0);
        Graphics.Blit(map, shown);
        Assert.Equal("gbbb" + "rrbb" + "rrbb" + "bbbg", Letters(Pictures.Read(shown)));
    });

    [Fact]
    public void A_texture_is_moved_by_a_copy_of_itself() => graphics.Run(() =>
    {
        RenderTexture drawn = Pictures.Target(4, 1, 0);
        Graphics.Blit(Plain(Red), drawn);
        Texture2D map = Plain(Blue);
        // An empty rectangle stands for the whole source, here one row, which lands in row 1.
        Graphics.CopyTexture(drawn, 0, 0, default, map, 0, 0, new Vector2Int(0, 1));
        // Source and target overlap. Rows 0 to 2 move to 1 to 3, and the red row goes from 1 to 2.
        // Copying row by row in place would overwrite it with row 0 before it is read.
        Graphics.CopyTexture(map, 0, 0, new RectInt(0, 0, 4, 3), map, 0, 0, new Vector2Int(0, 1));
        Assert.Equal("bbbb" + "bbbb" + "rrrr" + "bbbb", Letters(map.GetPixels().Select(static color => (Color32)color)));
        Assert.Equal("bbbb" + "bbbb" + "rrrr" + "bbbb", Letters(Pictures.Read(map)));
    });

    /// <summary>A camera's picture is often clear where no object was drawn.</summary>
    [Fact]
    public void A_texture_without_alpha_takes_none_along() => graphics.Run(() =>
    {
        Texture2D photo = Plain(Blue, format: TextureFormat.Rgb24), page = Plain(Blue);
        // The source is red with an alpha of 0, which the RGB texture has no room for.
        Graphics.CopyTexture(Plain(Red with { A = 0 }), 0, 0, new RectInt(0, 0, 4, 2), photo, 0, 0, default);
        Graphics.CopyTexture(photo, 0, 0, default, page, 0, 0, default);
        // The letters compare alpha as well, so a red that was still clear would come out as a
        // question mark.
        Assert.Equal("rrrr" + "rrrr" + "bbbb" + "bbbb", Letters(Pictures.Read(page)));
    });

    /// <summary>
    /// All sources are filled with white. A format with only alpha still reads as white, one with
    /// only red has no green and blue to give.
    /// </summary>
    [Theory]
    [InlineData(TextureFormat.Rgba32, 4, "white")]
    [InlineData(TextureFormat.Alpha8, 1, "white")]
    [InlineData(TextureFormat.R8, 1, "red")]
    [InlineData(TextureFormat.Bc3, 1, "white")]
    public void A_picture_is_stretched_as_shaders_see_it(TextureFormat format, int samples, string expected) => graphics.Run(() =>
    {
        // The compressed format is not filled directly: the texture starts as RGBA and is
        // compressed afterwards.
        Texture2D picture = Plain(new Color32(255, 255, 255), format: format == TextureFormat.Bc3 ? TextureFormat.Rgba32 : format);
        if (format == TextureFormat.Bc3)
            picture.Compress(highQuality: false);
        // 9 by 7 differs from the 4 by 4 source in size and shape, so the picture has to be
        // stretched.
        var target = new RenderTexture(new RenderTextureDescriptor(9, 7, GraphicsFormat.Rgba8UNorm) { MsaaSamples = samples });
        Graphics.Blit(picture, target);
        Assert.All(Pictures.Read(target), pixel => Assert.Equal(expected == "red" ? Red : new Color32(255, 255, 255), pixel));
        // A target with depth only has no colour to draw into.
        Assert.Throws<ArgumentException>(() => Graphics.Blit(picture, new RenderTexture(new RenderTextureDescriptor(9, 7, GraphicsFormat.None, 32))));
    });

    /// <summary>Whoever draws on over a copy finds it in the samples, too.</summary>
    [Fact]
    public void A_target_with_samples_keeps_what_is_copied_into_it() => graphics.Run(() =>
    {
        var target = new RenderTexture(new RenderTextureDescriptor(4, 4, GraphicsFormat.Rgba8UNorm) { MsaaSamples = 4 });
        TestShaders.Run(commands =>
        {
            commands.SetRenderTarget(target);
            commands.ClearRenderTarget(ClearFlags.Color, (Color)Blue);
        });
        // Covers rows 0 and 1. The copy has to reach the samples, not only the resolved picture.
        Graphics.CopyTexture(Plain(Red), 0, 0, new RectInt(0, 0, 4, 2), target, 0, 0, default);
        TestShaders.Run(commands =>
        {
            commands.SetRenderTarget(target);
            // Draws over the first column only. Ending this pass resolves the samples again, so
            // red that was missing in them would turn back to blue in the other columns.
            commands.SetViewport(new Rect(0, 0, 1, 4));
            commands.DrawFullScreen(TestShaders.FullScreenMaterial("", "", "color = vec4(0.0, 1.0, 0.0, 1.0);"));
        });
        Assert.Equal("grrr" + "grrr" + "gbbb" + "gbbb", Letters(Pictures.Read(target)));
    });

    [Theory]
    [InlineData("drawn")]
    [InlineData("copied")]
    [InlineData("asked for")]
    public void A_target_with_samples_has_smaller_levels(string way) => graphics.Run(() =>
    {
        var target = new RenderTexture(new RenderTextureDescriptor(4, 4, GraphicsFormat.Rgba8UNorm, 0, 0)
        {
            UseMipMap = true, AutoGenerateMips = way != "asked for", MsaaSamples = 4,
        });
        // The second colour shows that the levels are made again, and not only the first time.
        foreach (Color32 color in (Color32[])[Red, Blue])
        {
            if (way == "copied")
                Graphics.CopyTexture(Plain(color), 0, 0, default, target, 0, 0, default);
            else
                Graphics.Blit(Plain(color), target);
            if (way == "asked for")
                target.GenerateMips();
            Color32 smallest = default;
            TestShaders.Run(commands =>
            {
                // Level 2 is the single texel at the end of 4, 2, 1.
                commands.RequestAsyncReadback(target, 2, readback => smallest = readback.GetData<Color32>()[0]);
                commands.WaitAllAsyncReadbackRequests();
            });
            Assert.Equal(color, smallest);
        }
    });

    /// <summary>With a device of its own: one that has drawn much seldom reads too early.</summary>
    [Fact]
    public void A_face_is_read_as_the_last_copy_has_left_it()
    {
        using var fresh = new GraphicsThread();
        fresh.Run(() =>
        {
            Texture2D red = Plain(Red);
            // Without pixels in memory the copy into the cube has to be done by the device.
            red.Apply(updateMipmaps: false, makeNoLongerReadable: true);
            RenderTexture large = Pictures.Target(2048, 2048, 0), other = Pictures.Target(2048, 2048, 0), face = Pictures.Target(4, 4, 0);
            for (int i = 0; i < 10; i++)
            {
                // A new cube each round, so that red left over from an earlier round cannot hide a
                // read that came too early.
                var cube = new Cubemap(4, TextureFormat.Rgba32, 1);
                cube.Apply(updateMipmaps: false);
                Graphics.CopyTexture(large, 0, 0, default, other, 0, 0, default); // keeps the device busy
                Graphics.CopyTexture(cube, (int)CubemapFace.PositiveZ, 0, default, face, 0, 0, default);
                Graphics.CopyTexture(red, 0, 0, default, cube, (int)CubemapFace.PositiveX, 0, default);
                // Takes turns between reading the cube back from the device and asking the cube
                // for its own pixel.
                Color32 read = i % 2 == 0 ? Pictures.Read(cube)[0] : (Color32)cube.GetPixel(CubemapFace.PositiveX, 0, 0);
                Assert.Equal(Red, read);
            }
        });
    }

    /// <summary>
    /// Compares exactly, alpha included; whatever is none of the three colours becomes a question
    /// mark.
    /// </summary>
    private static string Letters(IEnumerable<Color32> pixels) =>
        string.Concat(pixels.Select(static p => p == Red ? 'r' : p == Green ? 'g' : p == Blue ? 'b' : '?'));
}
