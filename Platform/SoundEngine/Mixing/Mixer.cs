namespace SoundEngine;

/// <summary>
/// Sums voices to stereo, block by block. One thread reads the mix; the main thread commits voices. The reader allocates
/// nothing and never waits: while a commit is under way, it mixes one more block with what it had.
/// </summary>
internal sealed class Mixer
{
    internal const int Rate = 48000;
    internal const int Channels = 2;
    internal const int BlockFrames = 128;
    internal const int MostVoices = 1024;

    /// <summary>The gain on each side of a sound in the middle: half the power.</summary>
    internal const float Centre = 0.70710678f;

    private readonly Lock _gate = new();

    // Under the lock.
    private readonly List<Voice> _arrived = new(MostVoices);
    private volatile bool _hasNews;

    // The reader's.
    private readonly List<Voice> _voices = new(MostVoices);
    private readonly MixBuffers _buffers = new();
    private readonly Limiter _limiter = new();
    private readonly float[] _block = new float[BlockFrames * Channels];
    private int _blockUsed = BlockFrames * Channels;

    private int _voiceCount;
    private long _framesMixed;
    private volatile OutputTap? _tap;

    /// <summary>False while the mix is pumped by the game's time: then it can afford to wait for media.</summary>
    internal bool IsRealTime { get; set; }

    internal int VoiceCount => Volatile.Read(ref _voiceCount);

    internal long FramesMixed => Volatile.Read(ref _framesMixed);

    /// <summary>Gets a copy of all that leaves the mixer.</summary>
    internal OutputTap? Tap
    {
        get => _tap;
        set => _tap = value;
    }

    /// <summary>Makes heard what was asked of the voices, all in the same block. Those that are new start.</summary>
    internal void Commit(params ReadOnlySpan<Voice> voices)
    {
        foreach (Voice voice in voices)
        {
            if (!IsRealTime && !voice.IsInMixer)
                voice.Source.WaitUntilDecoded();
        }

        lock (_gate)
        {
            foreach (Voice voice in voices)
            {
                if (!voice.IsInMixer)
                    Admit(voice);
                voice.Commit();
            }
            _hasNews = true;
        }
    }

    /// <summary>The next frames of the mix, left and right in turn.</summary>
    internal void Read(Span<float> output)
    {
        while (!output.IsEmpty)
        {
            if (_blockUsed == _block.Length)
                MixBlock();
            int count = Math.Min(output.Length, _block.Length - _blockUsed);
            _block.AsSpan(_blockUsed, count).CopyTo(output);
            _blockUsed += count;
            output = output[count..];
        }
    }

    private void Admit(Voice voice)
    {
        if (VoiceCount == MostVoices)
        {
            voice.MarkEnded();
            return;
        }
        Interlocked.Increment(ref _voiceCount);
        _arrived.Add(voice);
    }

    private void MixBlock()
    {
        TakeNews();
        Array.Clear(_buffers.SumLeft);
        Array.Clear(_buffers.SumRight);
        int kept = 0;
        for (int i = 0; i < _voices.Count; i++)
        {
            Voice voice = _voices[i];
            if (voice.Render(_buffers))
            {
                _voices[kept++] = voice;
                continue;
            }
            voice.MarkEnded();
            Interlocked.Decrement(ref _voiceCount);
        }
        _voices.RemoveRange(kept, _voices.Count - kept);

        _limiter.Run(_buffers.SumLeft, _buffers.SumRight, _block);
        _tap?.Write(_block);
        _blockUsed = 0;
        Volatile.Write(ref _framesMixed, _framesMixed + BlockFrames);
    }

    private void TakeNews()
    {
        if (!_hasNews || !_gate.TryEnter())
            return;
        _voices.AddRange(_arrived);
        _arrived.Clear();
        foreach (Voice voice in _voices)
            voice.TakeControls();
        _hasNews = false;
        _gate.Exit();
    }
}
