/*
 * Makes textures from picture bytes, either straight from a picture or as a settings file
 * describes. Both ways pass through Decode, which fills level 0 of a PixelMemory with RGBA rows
 * turned bottom up; the smaller levels are left to Apply. ReadSettings either builds a render
 * target and stops there, or decodes the picture, cuts it up for cubes and volumes, sets the
 * sampling and adds sprites. Bad content ends in an exception that names the file or the node at
 * fault.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Rendering;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Reads pictures, and the <c>.texture</c> files that say how a picture is used. All of it happens on the worker thread:
/// the device gets the pixels later, when something is drawn with them.
/// </summary>
internal static class TextureFiles
{
    internal const int DefaultAnisoLevel = 4;

    internal static Task<EngineObject> ReadPicture(AssetFile file)
    {
        PixelMemory pixels = Decode(File.ReadAllBytes(file.FullPath), mipmaps: true) ?? throw new AssetLoadException($"{file.Path}: this is no picture.");
        return Task.FromResult<EngineObject>(MakeColors(pixels));
    }

    /// <summary>A picture of colours as most are: with smaller levels, and only for the device.</summary>
    private static Texture2D MakeColors(PixelMemory pixels)
    {
        var texture = new Texture2D(pixels, GraphicsSettings.ColorSpace == ColorSpace.Linear) { AnisoLevel = DefaultAnisoLevel };
        texture.Apply(updateMipmaps: true, makeNoLongerReadable: true);
        return texture;
    }

    internal static async Task<EngineObject> ReadSettings(AssetFile file)
    {
        ContentNode root = await ObjectFiles.Parse(file);
        root.AllowOnly("picture", "shape", "slices", "linear", "mipmaps", "readable", "compress", "filter", "wrap", "aniso", "sprites", "target");
        // A target takes the place of the picture: the other entries are allowed beside it but not
        // read.
        if (root.Find("target") is { } target)
            return ReadTarget(target);

        ContentNode picture = root.Get("picture");
        string path = file.Beside(picture.AsText());
        if (!File.Exists(path))
            throw picture.Error($"there is no file '{picture.AsText()}' beside this one");
        bool mipmaps = root.Find("mipmaps")?.AsBoolean() ?? true;
        // True only in linear colour space and without "linear: true". In any other colour space
        // the entry changes nothing.
        bool srgb = !(root.Find("linear")?.AsBoolean() ?? false) && GraphicsSettings.ColorSpace == ColorSpace.Linear;
        PixelMemory pixels = Decode(await File.ReadAllBytesAsync(path), mipmaps) ?? throw picture.Error($"'{picture.AsText()}' is no picture");

        TextureDimension shape = root.Find("shape") is { } node ? ContentValues.ReadEnum<TextureDimension>(node) : TextureDimension.Texture2D;
        // A cube is six layers of one slice, a volume one layer of as many slices as "slices"
        // says, which it must have. The last arm can rely on a "shape" node, since without one the
        // shape is Texture2D.
        PixelTexture texture = shape switch
        {
            TextureDimension.Texture2D => new Texture2D(pixels, srgb),
            TextureDimension.Cube => new Cubemap(SplitStrip(pixels, 6, 1, root, mipmaps, topFirst: true), srgb),
            TextureDimension.Texture3D => new Texture3D(SplitStrip(pixels, 1, root.Get("slices").AsNumber<int>(), root, mipmaps, topFirst: false), srgb),
            _ => throw root.Get("shape").Error($"a picture cannot become a {shape}"),
        };
        // Comes before the steps that can still throw, so the file already has the texture when a
        // later entry is wrong.
        file.Own(texture);
        texture.FilterMode = root.Find("filter") is { } filter ? ContentValues.ReadEnum<FilterMode>(filter) : FilterMode.Bilinear;
        texture.WrapMode = root.Find("wrap") is { } wrap ? ContentValues.ReadEnum<TextureWrapMode>(wrap) : TextureWrapMode.Repeat;
        texture.AnisoLevel = root.Find("aniso")?.AsNumber<int>() ?? DefaultAnisoLevel;
        if (texture is Texture2D flat)
            ReadSprites(file, root.Find("sprites"), flat);
        // The order matters: the smaller levels are made from level 0 first, then everything is
        // compressed, and the copy in memory is given up last, because Compress works on it. The
        // final Apply makes no levels anew.
        texture.Apply(updateMipmaps: true);
        if (root.Find("compress")?.AsBoolean() == true)
            (texture as Texture2D ?? throw root.Get("compress").Error("only a flat picture can be compressed")).Compress(highQuality: true);
        if (!(root.Find("readable")?.AsBoolean() ?? false))
            texture.Apply(updateMipmaps: false, makeNoLongerReadable: true);
        return texture;
    }

    /// <summary>Four bytes a pixel, rows from the bottom up. Null when the bytes are no picture that can be read.</summary>
    /// <param name="halvings">Of its width and height.</param>
    internal static unsafe PixelMemory? Decode(ReadOnlySpan<byte> content, bool mipmaps, int halvings = 0)
    {
        using SKData data = SKData.CreateCopy(content);
        using SKCodec? codec = SKCodec.Create(data);
        if (codec is null)
            return null;
        // Unpremultiplied, so colours keep their values where alpha is low.
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        // Each halving shifts the size, and neither side falls below 1: 3 x 1000 with three
        // halvings becomes 1 x 125.
        var pixels = new PixelMemory(TextureFormat.Rgba32, Math.Max(1, info.Width >> halvings), Math.Max(1, info.Height >> halvings), 1, 1, mipmaps ? -1 : 1);
        Span<byte> rows = pixels.Level(0);
        fixed (byte* target = rows)
        {
            // The codec writes straight into level 0, which is pinned meanwhile and has exactly
            // the picture's size when nothing is halved. Any result but Success counts, so a
            // picture cut off midway gives null too.
            if (halvings > 0 ? !TryDecodeSmaller(codec, info, pixels) : codec.GetPixels(info, (nint)target) != SKCodecResult.Success)
                return null;
        }

        var row = new byte[pixels.Width * info.BytesPerPixel]; // pictures begin at their top
        // Swaps the outer rows and moves inwards. With three rows of 8 bytes, offsets 0 and 16 are
        // swapped, then both are 8 and the middle row stays.
        for (int low = 0, high = rows.Length - row.Length; low < high; low += row.Length, high -= row.Length)
        {
            rows.Slice(low, row.Length).CopyTo(row);
            rows.Slice(high, row.Length).CopyTo(rows[low..]);
            row.CopyTo(rows[high..]);
        }
        return pixels;
    }

    /// <summary>Each pixel is the mean of a block. The whole picture lies in memory that is given back at once.</summary>
    private static bool TryDecodeSmaller(SKCodec codec, SKImageInfo info, PixelMemory target)
    {
        using var whole = new SKBitmap(info);
        if (codec.GetPixels(info, whole.GetPixels()) != SKCodecResult.Success)
            return false;
        ReadOnlySpan<Color32> source = MemoryMarshal.Cast<byte, Color32>(whole.GetPixelSpan());
        Span<Color32> means = MemoryMarshal.Cast<byte, Color32>(target.Level(0));
        (int across, int down) = (info.Width / target.Width, info.Height / target.Height);
        // Blocks are whole pixels, so a remainder at the right or lower edge is left out: 1001
        // columns halved three times give 125 means of 8 columns, and the last column counts
        // nowhere.
        for (int i = 0; i < means.Length; i++)
        {
            (int y, int x) = Math.DivRem(i, target.Width);
            Vector4 sum = default;
            for (int row = y * down; row < (y + 1) * down; row++)
            {
                foreach (Color32 pixel in source.Slice(row * info.Width + x * across, across))
                    sum += new Vector4(pixel.R, pixel.G, pixel.B, pixel.A);
            }
            // Rounded because the cast to byte cuts off: 0, 0, 0 and 255 have the mean 63.75,
            // which becomes 64. A mean of bytes stays within 0 to 255.
            Vector4 mean = Vector4.Round(sum / (across * down));
            means[i] = new Color32((byte)mean.X, (byte)mean.Y, (byte)mean.Z, (byte)mean.W);
        }
        return true;
    }

    /// <summary>
    /// Each child's name becomes the name of both the sprite and the part of the file. Without a
    /// "rect" the sprite covers the whole texture.
    /// </summary>
    private static void ReadSprites(AssetFile file, ContentNode? sprites, Texture2D texture)
    {
        foreach (ContentNode node in sprites?.Expect(ContentKind.Object).Items ?? [])
        {
            node.AllowOnly("rect", "pivot", "border", "pixelsPerUnit", "mesh");
            float[] rect = node.Find("rect")?.AsFloats(4) ?? [0, 0, texture.Width, texture.Height];
            float[] pivot = node.Find("pivot")?.AsFloats(2) ?? [0.5f, 0.5f];
            float[] border = node.Find("border")?.AsFloats(4) ?? [0, 0, 0, 0];
            try
            {
                // Sprite.Create judges the numbers; its ArgumentException is passed on as an error
                // of this node, so the message points to the entry.
                Sprite sprite = Sprite.Create(texture, new Rect(rect[0], rect[1], rect[2], rect[3]), new Vector2(pivot),
                    node.Find("pixelsPerUnit")?.AsFloat() ?? 100, 1, node.Find("mesh") is { } mesh ? ContentValues.ReadEnum<SpriteMeshType>(mesh) : SpriteMeshType.FullRect,
                    new Vector4(border))!;
                sprite.Name = node.Name;
                file.AddPart(node.Name, sprite);
            }
            catch (ArgumentException error)
            {
                throw node.Error(error.Message);
            }
        }
    }

    private static RenderTexture ReadTarget(ContentNode node)
    {
        node.AllowOnly("width", "height", "depthBits", "format", "mipmaps");
        int width = node.Get("width").AsNumber<int>(), height = node.Get("height").AsNumber<int>();
        GraphicsFormat format = node.Find("format") is { } name ? ContentValues.ReadEnum<GraphicsFormat>(name) : GraphicsFormat.None;
        try
        {
            // Here 0 asks for the smaller levels and 1 for none, unlike PixelMemory, which takes
            // -1 for them.
            return new RenderTexture(width, height, node.Find("depthBits")?.AsNumber<int>() ?? 0, format, node.Find("mipmaps")?.AsBoolean() == true ? 0 : 1);
        }
        catch (ArgumentException error)
        {
            throw node.Error(error.Message);
        }
    }

    /// <summary>Cuts a picture of squares side by side into layers or slices.</summary>
    /// <param name="topFirst">Faces of cube maps begin with their upper row.</param>
    private static PixelMemory SplitStrip(PixelMemory strip, int layers, int slices, ContentNode root, bool mipmaps, bool topFirst)
    {
        int parts = layers * slices;
        int width = parts > 0 ? strip.Width / parts : 0;
        // Width 0 covers both a part count below 1 and a strip narrower than its parts. With six
        // parts, 384 x 64 gives faces of 64, while 390 leaves a remainder and is refused. Only
        // layers must be square; slices may have any height.
        if (width == 0 || width * parts != strip.Width || layers > 1 && width != strip.Height)
            throw root.Get("shape").Error($"the picture of {strip.Width} x {strip.Height} pixels cannot be cut into {parts} parts side by side");
        var result = new PixelMemory(strip.Format, width, strip.Height, slices, layers, mipmaps ? -1 : 1);
        int rowSize = width * PixelFormats.Size(strip.Format);
        for (int part = 0; part < parts; part++)
        {
            // Each layer has a span of its own, whereas slices follow one another within a single
            // span.
            Span<byte> target = layers > 1 ? result.Level(0, part) : result.Level(0).Slice(part * rowSize * strip.Height, rowSize * strip.Height);
            for (int row = 0; row < strip.Height; row++)
            {
                int sourceRow = topFirst ? strip.Height - 1 - row : row;
                // One strip row holds a piece of every part. With six parts and 256 bytes a piece,
                // part 2 in row 3 starts at (3 * 6 + 2) * 256 = 5120.
                strip.Level(0).Slice((sourceRow * parts + part) * rowSize, rowSize).CopyTo(target[(row * rowSize)..]);
            }
        }
        return result;
    }
}
