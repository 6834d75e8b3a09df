using System.Runtime.InteropServices;
using Engine.Rendering;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using SkiaSharp;
using ModelWrapMode = SharpGLTF.Schema2.TextureWrapMode;

namespace Engine;

internal enum PictureUse
{
    Colors,
    Normals,

    /// <summary>Occlusion, roughness and metal, which often share one picture.</summary>
    Surface,
}

/// <summary>The textures of a glTF model. Materials that use equal pictures in the same way share one.</summary>
internal sealed class ModelPictures(ModelSource source)
{
    private readonly Dictionary<Picture, PixelMemory> _pixels = [];
    private readonly Dictionary<(Picture, FilterMode, TextureWrapMode, TextureWrapMode), Texture2D?> _textures = [];

    private readonly record struct Picture(MemoryImage Content, PictureUse Use, bool HasLevels);

    /// <summary>Null when the texture has no picture of a kind that is read, or one that is too large.</summary>
    internal Texture2D? Read(SharpGLTF.Schema2.Texture texture, PictureUse use)
    {
        Image?[] images = [texture.PrimaryImage, texture.FallbackImage];
        if (Array.Find(images, static i => i?.Content is { IsPng: true } or { IsJpg: true } or { IsWebp: true }) is not { } image)
        {
            source.LeaveOut("textures without a picture in PNG, JPEG or WebP");
            return null;
        }

        TextureSampler? sampler = texture.Sampler;
        var picture = new Picture(image.Content, use, sampler?.MinFilter is not (TextureMipMapFilter.NEAREST or TextureMipMapFilter.LINEAR));
        (FilterMode filter, TextureWrapMode wrapU, TextureWrapMode wrapV) = (FilterOf(sampler), WrapOf(sampler?.WrapS), WrapOf(sampler?.WrapT));
        if (_textures.TryGetValue((picture, filter, wrapU, wrapV), out Texture2D? made))
            return made;
        _textures.Add((picture, filter, wrapU, wrapV), made = Make(picture, image));
        if (made != null)
        {
            (made.FilterMode, made.WrapModeU, made.WrapModeV) = (filter, wrapU, wrapV);
            made.AnisoLevel = filter == FilterMode.Point ? 1 : TextureFiles.DefaultAnisoLevel;
        }
        return made;
    }

    private Texture2D? Make(Picture picture, Image image)
    {
        SKImageInfo size = SKBitmap.DecodeBounds(picture.Content.Content.Span);
        long bytes = 4L * size.Width * size.Height;
        bytes += picture.HasLevels ? bytes / 3 : 0;
        if (Math.Max(size.Width, size.Height) > GraphicsCapabilities.Current.MaxTextureSize || bytes > Texture.MostBytes || !source.TryReservePicture(bytes))
        {
            source.LeaveOut($"pictures of {size.Width} x {size.Height} pixels, for which there is no room");
            return null;
        }

        bool isNew = !_pixels.TryGetValue(picture, out PixelMemory? pixels);
        if (pixels is null)
        {
            pixels = TextureFiles.Decode(picture.Content.Content.Span, picture.HasLevels)
                ?? throw new InvalidDataException($"picture {image.LogicalIndex} cannot be read.");
            _pixels.Add(picture, pixels);
            if (picture.Use == PictureUse.Surface)
                SortChannels(MemoryMarshal.Cast<byte, Color32>(pixels.Level(0)));
        }

        bool srgb = picture.Use == PictureUse.Colors && GraphicsSettings.ColorSpace == ColorSpace.Linear;
        Texture2D texture = source.File.Own(new Texture2D(pixels, srgb) { Name = image.Name ?? "" });
        texture.Apply(updateMipmaps: isNew, makeNoLongerReadable: true);
        return texture;
    }

    /// <summary>From occlusion, roughness and metal in red, green and blue to metal in red, occlusion in green and smoothness in alpha.</summary>
    private static void SortChannels(Span<Color32> pixels)
    {
        foreach (ref Color32 pixel in pixels)
            pixel = new Color32(pixel.B, pixel.R, 0, (byte)(255 - pixel.G));
    }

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
