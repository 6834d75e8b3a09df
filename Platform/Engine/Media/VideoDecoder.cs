using Engine.Rendering;
using SkiaSharp;

namespace Engine;

/// <summary>Unpacks the frames of one clip into one texture. Going forward it builds on the frame that it has.</summary>
internal sealed class VideoDecoder : IDisposable
{
    private readonly VideoClip _clip;
    private readonly SKCodec _codec;
    private readonly SKImageInfo _layout;

    /// <summary>Rows from the top down, as the codec wants to find them again.</summary>
    private readonly byte[] _pixels;
    private readonly Stack<int> _toDecode = [];

    internal VideoDecoder(VideoClip clip)
    {
        _clip = clip;
        _layout = new SKImageInfo(clip.Width, clip.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        _pixels = new byte[_layout.BytesSize];
        Texture = new Texture2D(clip.Width, clip.Height, mipCount: 1) { Name = clip.Name, WrapMode = TextureWrapMode.Clamp };
        _codec = clip.OpenCodec();
    }

    internal Texture2D Texture { get; }

    /// <summary>The frame in the texture; -1 at first.</summary>
    internal int Frame { get; private set; } = -1;

    /// <summary>False when the file is damaged there.</summary>
    internal bool MoveTo(int frame)
    {
        // Left to itself the codec would begin at the last whole frame each time, and by recursion.
        _toDecode.Clear();
        for (int next = frame; next >= 0; next = CanBuild(next) ? -1 : _clip.BuiltOn(next))
            _toDecode.Push(next);
        while (_toDecode.TryPop(out int next))
        {
            if (!Decode(next))
                return false;
        }

        Span<byte> rows = Texture.Pixels.Level(0);
        for (int row = 0; row < _layout.Height; row++)
            _pixels.AsSpan(row * _layout.RowBytes, _layout.RowBytes).CopyTo(rows[((_layout.Height - 1 - row) * _layout.RowBytes)..]);
        Texture.Apply(updateMipmaps: false);
        return true;
    }

    public void Dispose()
    {
        _codec.Dispose();
        EngineObject.DestroyImmediate(Texture);
    }

    private bool CanBuild(int frame) => _clip.BuiltOn(frame) <= Frame && Frame < frame;

    private unsafe bool Decode(int frame)
    {
        var options = new SKCodecOptions(frame, priorFrame: _clip.BuiltOn(frame) < 0 ? -1 : Frame);
        Frame = frame;
        fixed (byte* target = _pixels)
            return _codec.GetPixels(_layout, (nint)target, options) == SKCodecResult.Success;
    }
}
