/*
 * Checks pixel access on flat and cube textures: what a format keeps of a colour, which arguments
 * are refused, how samples blend and wrap, and what compression and edge smoothing do to a
 * picture. A test writes known colours, runs an operation and reads pixels back. Where storage
 * rounds the colours, AssertNear compares them with a tolerance.
 */
using Engine;
using Engine.Rendering;
using Xunit;

namespace Tests.Textures;

public sealed class PixelTextureTests
{
    private static readonly Color Orange = new(1, 0.5f, 0.25f, 0.75f);

    /// <summary>
    /// A channel that the format lacks reads as 0 for a colour and 1 for alpha; Alpha8 is the
    /// exception, with 1 in its three colour channels.
    /// </summary>
    [Theory]
    [InlineData(TextureFormat.Alpha8, 1, 1, 1, 0.75f)]
    [InlineData(TextureFormat.R8, 1, 0, 0, 1)]
    [InlineData(TextureFormat.RG16, 1, 0.5f, 0, 1)]
    [InlineData(TextureFormat.Rgb24, 1, 0.5f, 0.25f, 1)]
    [InlineData(TextureFormat.Rgba32, 1, 0.5f, 0.25f, 0.75f)]
    [InlineData(TextureFormat.R16, 1, 0, 0, 1)]
    [InlineData(TextureFormat.RGHalf, 1, 0.5f, 0, 1)]
    [InlineData(TextureFormat.RgbaFloat, 1, 0.5f, 0.25f, 0.75f)]
    public void A_pixel_comes_back_with_the_channels_of_its_format(TextureFormat format, float r, float g, float b, float a)
    {
        var texture = new Texture2D(5, 3, format);
        texture.SetPixel(4, 2, Orange);
        AssertNear(new Color(r, g, b, a), texture.GetPixel(4, 2));
        AssertNear(new Color(r, g, b, a), texture.GetPixels(new RectInt(3, 2, 2, 1))[1]);
        texture.Apply();
        Assert.Equal(texture.GraphicsFormat.ImageSize(5, 3), texture.GetPixelData(0, 0).Length);
        EngineObject.DestroyImmediate(texture);
    }

    [Fact]
    public void What_lies_outside_is_refused()
    {
        var texture = new Texture2D(4, 4, TextureFormat.Rgba32, mipCount: 2);
        var cube = new Cubemap(4, TextureFormat.Rgba32, mipCount: 1);
        // Level 1 is 2 by 2, so x = 2 is outside there, and level 2 does not exist. With a width
        // of int.MaxValue, 1 + width overflows to a negative number, which a plain comparison with
        // 4 would let pass. The raw data of both levels takes 64 + 16 = 80 bytes; 79 are one too
        // few.
        Action[] slips =
        [
            () => _ = new Texture2D(0, 4),
            () => _ = new Texture2D(4, -1),
            () => _ = new Texture3D(16384, 16384, 16384, TextureFormat.RgbaFloat),
            () => texture.GetPixel(4, 0),
            () => texture.GetPixel(0, -1),
            () => texture.GetPixel(0, 0, 2),
            () => texture.SetPixel(2, 0, Orange, 1),
            () => texture.GetPixels(new RectInt(1, 0, 4, 1)),
            () => texture.GetPixels(new RectInt(1, 0, int.MaxValue, 1)),
            () => texture.SetPixels(new Color[15]),
            () => texture.SetPixels(new RectInt(0, 0, 2, 2), new Color[5]),
            () => texture.LoadRawData(new byte[4 * 4 * 4 + 2 * 2 * 4 - 1]),
            () => texture.GetPixelBilinear(float.NaN, 0),
            () => cube.GetPixel(CubemapFace.Unknown, 0, 0),
            () => cube.SetPixels(new Color[16], (CubemapFace)6),
        ];
        Assert.All(slips, slip => Assert.ThrowsAny<ArgumentException>(slip));

        texture.Apply(updateMipmaps: false, makeNoLongerReadable: true);
        Assert.False(texture.IsReadable);
        Assert.Throws<InvalidOperationException>(() => texture.GetPixel(0, 0));
        Assert.Equal(4 * 4 * 4, texture.GetPixelData(0, 0).Length); // the device still has to fetch them
        // The pixels are closed to callers since Apply, but are kept until this report that the
        // device has them.
        texture.OnUploaded();
        Assert.True(texture.GetPixelData(0, 0).IsEmpty);
    }

    /// <summary>
    /// The two texels, 0 and 1, have their centres at 0.25 and 0.75. Repeat at 0 lies between the
    /// last and the first, hence 0.5; Mirror turns 1.25 back to 0.75; MirrorOnce turns -0.75 into
    /// 0.75 and holds 2.25 at the end, hence 1.
    /// </summary>
    [Theory]
    [InlineData(TextureWrapMode.Clamp, -0.1f, 0)]
    [InlineData(TextureWrapMode.Clamp, 0.5f, 0.5f)]
    [InlineData(TextureWrapMode.Clamp, 9, 1)]
    [InlineData(TextureWrapMode.Repeat, 0, 0.5f)]
    [InlineData(TextureWrapMode.Repeat, 1.25f, 0)]
    [InlineData(TextureWrapMode.Mirror, 1.25f, 1)]
    [InlineData(TextureWrapMode.MirrorOnce, -0.75f, 1)]
    [InlineData(TextureWrapMode.MirrorOnce, 2.25f, 1)]
    public void Samples_blend_and_wrap(TextureWrapMode mode, float u, float expected)
    {
        var texture = new Texture2D(2, 1, TextureFormat.RFloat, mipCount: -1) { WrapMode = mode };
        texture.SetPixels([new Color(0, 0, 0), new Color(1, 0, 0)]);
        Assert.Equal(expected, texture.GetPixelBilinear(u, 0.5f).R, 0.001f);
        // The count of -1 gave the texture its full chain; the 1 by 1 level that Apply fills is
        // the mean of 0 and 1.
        texture.Apply();
        Assert.Equal(0.5f, texture.GetPixel(0, 0, 1).R);
    }

    [Theory]
    [InlineData(false, TextureFormat.Bc1)]
    [InlineData(true, TextureFormat.Bc3)]
    public void Compression_keeps_the_picture(bool withAlpha, TextureFormat expected)
    {
        var texture = new Texture2D(10, 6, TextureFormat.Rgba32);
        Color[] gradient = [.. Enumerable.Range(0, 60).Select(i => new Color(i % 10 / 9f, i % 10 / 18f, 0.3f, withAlpha ? i / 60f : 1))];
        texture.SetPixels(gradient);
        texture.Apply();
        texture.Compress(highQuality: true);
        Assert.Equal(expected, texture.Format);
        Color[] read = texture.GetPixels();
        for (int i = 0; i < read.Length; i++)
            AssertNear(gradient[i], read[i], 0.08f);
    }

    [Fact]
    public void Cube_faces_meet_where_a_direction_passes_their_edge()
    {
        // One colour all around but for the upper face: only rows next to that face may change.
        var cube = new Cubemap(8, TextureFormat.RgbaFloat, mipCount: 1, linear: true);
        for (int face = 0; face < 6; face++)
            cube.SetPixels([.. Enumerable.Repeat(face == (int)CubemapFace.PositiveY ? Color.White : Color.Black, 64)], (CubemapFace)face);
        cube.SmoothEdges(1);
        AssertNear(new Color(0.5f, 0.5f, 0.5f), cube.GetPixel(CubemapFace.PositiveY, 4, 0));
        foreach (CubemapFace side in new[] { CubemapFace.PositiveX, CubemapFace.NegativeX, CubemapFace.PositiveZ, CubemapFace.NegativeZ })
        {
            // Row 0 touches the upper face and becomes the mean of black and white; row 7 and
            // column 0 touch black faces and stay 0.
            Assert.Equal(0.5f, cube.GetPixel(side, 4, 0).R);
            Assert.Equal(0, cube.GetPixel(side, 4, 7).R);
            Assert.Equal(0, cube.GetPixel(side, 0, 4).R);
        }
    }

    /// <summary>
    /// The tolerance is for the length of the difference over four channels: 8 bits store Orange
    /// with errors of about 0.002, 0.001 and 0.001, together 0.0024, just under 0.003.
    /// </summary>
    private static void AssertNear(Color expected, Color actual, float tolerance = 0.003f) =>
        Assert.True((expected.ToVector4() - actual.ToVector4()).Length() < tolerance, $"expected {expected}, got {actual}");
}
