/*
 * Turns the pictures that a glTF model refers to into engine textures within a budget of bytes.
 * The constructor reads only sizes, and lowers the longest side allowed until the wanted textures
 * fit or the side is small enough. Read then reduces a texture to a key of content, use and
 * sampling and looks it up; on a miss, Make reserves room, decodes the picture and builds the
 * texture. Decoded pixels are kept apart from textures, so that textures which differ only in
 * sampling share them.
 */
using System.Runtime.InteropServices;
using Engine.Rendering;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using SkiaSharp;
using ModelTexture = SharpGLTF.Schema2.Texture;
using ModelWrapMode = SharpGLTF.Schema2.TextureWrapMode;

namespace Engine;

/// <summary>
/// The use decides whether a texture is read as sRGB and whether its channels are rearranged, so it
/// is part of the key of a picture.
/// </summary>
internal enum PictureUse
{
    Colors,
    Normals,

    /// <summary>Occlusion, roughness and metal, which often share one picture.</summary>
    Surface,
}

/// <summary>
/// The textures of a glTF model. Materials that use equal pictures in the same way share one. Where not all find room, the
/// largest are made smaller: pictures that pack so well have little detail to lose.
/// </summary>
internal sealed class ModelPictures
{
    /// <summary>Each picture is still decoded whole, and that must come to an end.</summary>
    private const int MostHalvings = 2;

    /// <summary>Smaller ones may be tables of colours.</summary>
    private const int SideThatStays = 512;

    private readonly ModelSource _source;
    private readonly Dictionary<Picture, PixelMemory> _pixels = [];
    /// <summary>
    /// A null entry records a failure, so that the picture is neither tried nor reported again.
    /// </summary>
    private readonly Dictionary<Sampled, Texture2D?> _textures = [];
    /// <summary>
    /// Only the constructor lowers this; HalvingsOf measures against it afterwards, so sizes
    /// planned and sizes made agree.
    /// </summary>
    private readonly int _longestSide = GraphicsCapabilities.Current.MaxTextureSize;

    /// <param name="wanted">All that may be read.</param>
    internal ModelPictures(ModelSource source, IEnumerable<(ModelTexture Texture, PictureUse Use)> wanted)
    {
        // Must be set first, because CanDecode reads it while the list below is built.
        _source = source;
        (SKSizeI Size, bool HasLevels)[] pictures = [.. wanted.Distinct().Select(static each => Describe(each.Texture, each.Use)).OfType<Sampled>().Distinct()
            .Select(static each => (Size: SizeOf(each.Picture), each.Picture.HasLevels)).Where(each => CanDecode(each.Size))];
        // A limit of 4096 goes to 2048, 1024 and at last 512. The sum may still be too large then,
        // in which case TryReservePicture has the last word.
        while (_longestSide > SideThatStays && pictures.Sum(each => BytesOf(each.Size, each.HasLevels, HalvingsOf(each.Size))) > source.MostBytes)
            _longestSide /= 2;
    }

    /// <summary>
    /// Use and HasLevels belong to the key because the decoded memory depends on both: surface
    /// pictures are rewritten in place, and levels are asked for when decoding.
    /// </summary>
    private readonly record struct Picture(MemoryImage Content, PictureUse Use, bool HasLevels);

    private readonly record struct Sampled(Picture Picture, FilterMode Filter, TextureWrapMode WrapU, TextureWrapMode WrapV);

    /// <summary>Null when the texture has no picture that can be read, or one that is too large.</summary>
    internal Texture2D? Read(ModelTexture texture, PictureUse use)
    {
        if (Describe(texture, use) is not { } sampled)
        {
            _source.LeaveOut("textures without a picture in PNG, JPEG or WebP");
            return null;
        }
        if (_textures.TryGetValue(sampled, out Texture2D? made))
            return made;
        _textures.Add(sampled, made = Make(sampled.Picture, ImageOf(texture)!));
        if (made != null)
        {
            (made.FilterMode, made.WrapModeU, made.WrapModeV) = (sampled.Filter, sampled.WrapU, sampled.WrapV);
            made.AnisoLevel = sampled.Filter == FilterMode.Point ? 1 : TextureFiles.DefaultAnisoLevel;
        }
        return made;
    }

    /// <summary>
    /// The primary image wins over the fallback if both can be read; a null image does not match.
    /// </summary>
    private static Image? ImageOf(ModelTexture texture) =>
        Array.Find([texture.PrimaryImage, texture.FallbackImage], static i => i?.Content is { IsPng: true } or { IsJpg: true } or { IsWebp: true });

    private static Sampled? Describe(ModelTexture texture, PictureUse use)
    {
        if (ImageOf(texture) is not { } image)
            return null;
        TextureSampler? sampler = texture.Sampler;
        // These two filters use no smaller levels. Without a sampler or filter, levels are made.
        var picture = new Picture(image.Content, use, sampler?.MinFilter is not (TextureMipMapFilter.NEAREST or TextureMipMapFilter.LINEAR));
        return new Sampled(picture, FilterOf(sampler), WrapOf(sampler?.WrapS), WrapOf(sampler?.WrapT));
    }

    private static SKSizeI SizeOf(Picture picture) => SKBitmap.DecodeBounds(picture.Content.Content.Span).Size;

    private static long BytesOf(SKSizeI size, bool hasLevels, int halvings)
    {
        // The shift applies to the whole product, and a halving quarters it: 4096 x 2048 takes
        // 33554432 bytes, halved once 8388608, and with levels 11184810. The long factor keeps the
        // product from overflowing an int.
        long bytes = 4L * size.Width * size.Height >> 2 * halvings;
        return hasLevels ? bytes + bytes / 3 : bytes;
    }

    /// <summary>
    /// Counts the full size with levels, whatever is kept later, because the picture is decoded
    /// whole before it is made smaller.
    /// </summary>
    private bool CanDecode(SKSizeI size) => Math.Max(size.Width, size.Height) <= GraphicsCapabilities.Current.MaxTextureSize
        && BytesOf(size, hasLevels: true, halvings: 0) <= Math.Min(Texture.MostBytes, _source.MostBytes);

    /// <summary>
    /// With a limit of 1024, a side of 1500 is halved once to 750. With a limit of 512, a side of
    /// 4096 stops at 1024, after MostHalvings.
    /// </summary>
    private int HalvingsOf(SKSizeI size)
    {
        int halvings = 0;
        while (halvings < MostHalvings && Math.Max(size.Width, size.Height) >> halvings > _longestSide)
            halvings++;
        return halvings;
    }

    private Texture2D? Make(Picture picture, Image image)
    {
        SKSizeI size = SizeOf(picture);
        int halvings = HalvingsOf(size);
        // Room is reserved before decoding, and only for a picture that can be decoded. A texture
        // reserves its own share even if its pixels are there already.
        if (!CanDecode(size) || !_source.TryReservePicture(BytesOf(size, picture.HasLevels, halvings)))
        {
            _source.LeaveOut($"pictures of {size.Width} x {size.Height} pixels, for which there is no room");
            return null;
        }

        bool isNew = !_pixels.TryGetValue(picture, out PixelMemory? pixels);
        if (pixels is null)
        {
            pixels = TextureFiles.Decode(picture.Content.Content.Span, picture.HasLevels, halvings);
            if (pixels is null)
            {
                _source.LeaveOut($"picture {image.LogicalIndex}, which is damaged");
                return null;
            }
            if (halvings > 0)
                _source.LeaveOut($"the full size of pictures of {size.Width} x {size.Height} pixels, which have {pixels.Width} x {pixels.Height}");
            _pixels.Add(picture, pixels);
            // Runs once per decoded picture and before Apply. A second run would spoil the values,
            // as the channels have already moved.
            if (picture.Use == PictureUse.Surface)
                SortChannels(MemoryMarshal.Cast<byte, Color32>(pixels.Level(0)));
        }

        // Only colours are stored as sRGB; normals and surface values are plain numbers that a
        // conversion would bend.
        bool srgb = picture.Use == PictureUse.Colors && GraphicsSettings.ColorSpace == ColorSpace.Linear;
        Texture2D texture = _source.File.Own(new Texture2D(pixels, srgb) { Name = image.Name ?? "" });
        texture.Apply(updateMipmaps: isNew, makeNoLongerReadable: true);
        return texture;
    }

    /// <summary>From occlusion, roughness and metal in red, green and blue to metal in red, occlusion in green and smoothness in alpha.</summary>
    private static void SortChannels(Span<Color32> pixels)
    {
        // Writes through the reference into the decoded memory: occlusion 200, roughness 80 and
        // metal 255 become 255, 200, 0 and 175.
        foreach (ref Color32 pixel in pixels)
            pixel = new Color32(pixel.B, pixel.R, 0, (byte)(255 - pixel.G));
    }

    /// <summary>
    /// The order matters: NEAREST for magnifying gives Point even where the other filter asks for
    /// blended levels.
    /// </summary>
    private static FilterMode FilterOf(TextureSampler? sampler) => sampler switch
    {
        { MagFilter: TextureInterpolationFilter.NEAREST } => FilterMode.Point,
        { MinFilter: TextureMipMapFilter.LINEAR_MIPMAP_LINEAR or TextureMipMapFilter.NEAREST_MIPMAP_LINEAR } => FilterMode.Trilinear,
        _ => FilterMode.Bilinear,
    };

    private static TextureWrapMode WrapOf(ModelWrapMode? mode) => mode switch
    {
        ModelWrapMode.CLAMP_TO_EDGE => TextureWrapMode.Clamp,
        ModelWrapMode.MIRRORED_REPEAT => TextureWrapMode.Mirror,
        _ => TextureWrapMode.Repeat,
    };
}
