namespace SoundEngine;

/// <summary>A source that somebody fills block by block. The next block is asked for only when the last one is used up.</summary>
internal abstract class BlockSource(int blockFrames) : SampleSource
{
    private readonly float[] _left = new float[blockFrames];
    private readonly float[] _right = new float[blockFrames];
    private int _used = blockFrames;
    private bool _isLastBlock;

    internal sealed override int Read(Span<float> left, Span<float> right)
    {
        int done = 0;
        while (done < left.Length)
        {
            if (_used == _left.Length)
            {
                if (_isLastBlock)
                    break;
                Array.Clear(_left);
                Array.Clear(_right);
                _isLastBlock = !Fill(_left, _right);
                _used = 0;
            }
            int count = Math.Min(left.Length - done, _left.Length - _used);
            _left.AsSpan(_used, count).CopyTo(left[done..]);
            _right.AsSpan(_used, count).CopyTo(right[done..]);
            _used += count;
            done += count;
        }
        Position += done;
        return done;
    }

    /// <summary>Both sides are silent at first. False when no block follows this one.</summary>
    private protected abstract bool Fill(Span<float> left, Span<float> right);
}
