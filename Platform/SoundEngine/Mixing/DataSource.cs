namespace SoundEngine;

/// <summary>Plays decoded media, once or for ever.</summary>
internal sealed class DataSource : SampleSource
{
    private readonly SoundData _data;
    private readonly bool _loops;

    internal DataSource(SoundData data, bool loops)
    {
        _data = data;
        _loops = loops;
        Rate = data.Rate;
        IsStereo = data.Right is not null;
    }

    internal override bool CanRead(int frames) => Math.Min(Position + frames, _data.Frames) <= _data.DecodedFrames;

    internal override void WaitUntilDecoded() => _data.Decoding.Wait();

    internal override int Read(Span<float> left, Span<float> right)
    {
        int done = 0;
        while (done < left.Length && (_loops || Position < _data.Frames))
        {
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
