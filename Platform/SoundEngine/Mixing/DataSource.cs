/*
 * Copies frames from a SoundData that may still be decoding, so CanRead tells whether a read would
 * run ahead of the decoder. Load must come before reading, and again after Unload.
 */
namespace SoundEngine;

/// <summary>Plays decoded media, once or for ever.</summary>
internal sealed class DataSource : SampleSource
{
    private SoundData _data = null!;
    private bool _loops;

    /// <summary>Only while no voice reads the source.</summary>
    internal DataSource Load(SoundData data, bool loops)
    {
        (_data, _loops) = (data, loops);
        (Rate, IsStereo, Position) = (data.Rate, data.Right is not null, 0);
        return this;
    }

    internal void Unload() => _data = null!;

    /// <summary>
    /// Capped at the end: at 900 of 1000 frames, asking for 200 needs all 1000 decoded, which also
    /// covers a loop's return to the start.
    /// </summary>
    internal override bool CanRead(int frames) => Math.Min(Position + frames, _data.Frames) <= _data.DecodedFrames;

    internal override void WaitUntilDecoded() => _data.Decoding.Wait();

    internal override int Read(Span<float> left, Span<float> right)
    {
        int done = 0;
        while (done < left.Length && (_loops || Position < _data.Frames))
        {
            // Position keeps growing over the loops: 2500 in 1000 frames reads from 500.
            int from = (int)(Position % _data.Frames);
            int count = Math.Min(left.Length - done, _data.Frames - from);
            _data.Left.AsSpan(from, count).CopyTo(left[done..]);
            _data.Right?.AsSpan(from, count).CopyTo(right[done..]);
            done += count;
            Position += count;
        }
        return done;
    }

    internal override void Seek(long frame) => Position = frame;
}
