using System.Buffers.Binary;
using SkiaSharp;

namespace Engine;

/// <summary>A film without sound that a <see cref="VideoPlayer"/> shows: an animated WebP file, kept packed.</summary>
public sealed class VideoClip : EngineObject
{
    private const int LongestSide = 4096;

    private readonly SKData _file;

    /// <summary>The millisecond at which each frame ends.</summary>
    private readonly long[] _ends;
    private readonly int[] _builtOn;

    private VideoClip(SKData file, SKImageInfo size, SKCodecFrameInfo[] frames)
    {
        _file = file;
        (Width, Height) = (size.Width, size.Height);
        long end = 0;
        _ends = [.. frames.Select(frame => end += frame.Duration)];
        _builtOn = [.. frames.Select(static frame => frame.RequiredFrame)];
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Seconds.</summary>
    public double Length => _ends[^1] / 1000.0;

    public override long RuntimeMemorySize => IsDestroyed ? 0 : _file.Size;

    internal static async Task<EngineObject> Read(AssetFile file)
    {
        byte[] bytes = await File.ReadAllBytesAsync(file.FullPath);
        SKData data = SKData.CreateCopy(bytes);
        try
        {
            using SKCodec? codec = SKCodec.Create(data);
            if (codec is not { EncodedFormat: SKEncodedImageFormat.Webp })
                throw new AssetLoadException($"{file.Path}: this is no WebP file.");
            if (bytes.Length - 8 < BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(4))) // the decoder would just find fewer frames
                throw new AssetLoadException($"{file.Path}: the file is cut off.");
            if (Math.Max(codec.Info.Width, codec.Info.Height) > LongestSide)
                throw new AssetLoadException($"{file.Path}: a clip has at most {LongestSide} pixels each way.");

            // A still picture lists no frames.
            return new VideoClip(data, codec.Info, codec.FrameInfo is { Length: > 0 } frames ? frames : [new SKCodecFrameInfo { RequiredFrame = -1 }]);
        }
        catch
        {
            data.Dispose();
            throw;
        }
    }

    /// <summary>The frame that is seen at a time; after the end the last one.</summary>
    internal int FrameAt(double seconds)
    {
        double millisecond = Math.Round(seconds * 1000, 2);
        int low = 0, high = _ends.Length - 1;
        while (low < high)
        {
            int middle = (low + high) / 2;
            (low, high) = _ends[middle] > millisecond ? (low, middle) : (middle + 1, high);
        }
        return low;
    }

    /// <summary>The earlier frame that this one is painted over, or -1.</summary>
    internal int BuiltOn(int frame) => _builtOn[frame];

    /// <summary>The caller's own; it keeps the file's bytes alive.</summary>
    internal SKCodec OpenCodec() => SKCodec.Create(_file);

    protected override void OnAssetDestroyed() => _file.Dispose();
}
