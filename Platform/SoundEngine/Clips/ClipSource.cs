using Engine;

namespace SoundEngine;

/// <summary>Plays a clip for an <see cref="AudioSource"/>.</summary>
internal sealed class ClipSource : BlockSource
{
    private readonly AudioClip _clip;
    private readonly bool _loops;
    private readonly float[] _block = new float[Mixer.BlockFrames];
    private long _filled;
    private volatile bool _isClosed;

    internal ClipSource(AudioClip clip, bool loops)
        : base(Mixer.BlockFrames)
    {
        _clip = clip;
        _loops = loops;
        Rate = clip.Frequency;
    }

    /// <summary>The voice fades out on what it has: a reader's next samples belong to the next play.</summary>
    internal void Close() => _isClosed = true;

    private protected override bool Fill(Span<float> left, Span<float> right)
    {
        if (_isClosed)
        {
            left.Fill(Tame(_block[^1]));
            return false;
        }

        Array.Clear(_block);
        if (_clip.Reader is { } reader)
            reader(_block);
        else
            _clip.Read(_block, _filled);

        long count = _loops ? _block.Length : Math.Min(_block.Length, _clip.Samples - _filled);
        for (int i = 0; i < count; i++)
            left[i] = Tame(_block[i]);
        _filled += count;
        return _loops || _filled < _clip.Samples;
    }
}
