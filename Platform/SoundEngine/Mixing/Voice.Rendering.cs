using System.Numerics;

namespace SoundEngine;

/// <summary>The audio thread's part of a voice. Each of its fields has its place in <see cref="RenewRendering"/>.</summary>
internal sealed partial class Voice
{
    /// <summary>5 ms: short enough for a blow, long enough not to click.</summary>
    private const int ShortestFade = 2 * Mixer.BlockFrames;

    /// <summary>16 ms, so that the gains of a moving voice are one line from frame to frame.</summary>
    private const int GainRampBlocks = 6;

    private Controls _now;
    private int _cutsDone;

    /// <summary>Left, right and muffling, on their way to those of the controls.</summary>
    private Vector3 _gains;
    private int _rampBlocks;

    /// <summary>The fade of start, pause and stop, 0 to 1.</summary>
    private float _level;

    /// <summary>The level that a jump has interrupted. The voice hurries back to it.</summary>
    private float _levelBeforeSeek;

    /// <summary>What has been read since a jump was asked for; the jump goes that much further, to stay in step.</summary>
    private int _framesSinceSeek;

    /// <summary>What has been read on the way into a pause without a fade. The resume plays it again, to stay in step.</summary>
    private long _readSincePause;

    private long _step;
    private long _place;
    private Resampler _leftResampler, _rightResampler;
    private Muffler _leftMuffler, _rightMuffler;

    private bool _isDrained;
    private Vector2 _lastFrame;

    /// <summary>How much of the last frame is left, 1 to 0, once the source has ended.</summary>
    private float _tail = 1;

    /// <summary>Under the mixer's lock.</summary>
    internal void TakeControls()
    {
        if (_committed.Left != _now.Left || _committed.Right != _now.Right || _committed.Muffling != _now.Muffling)
            _rampBlocks = GainRampBlocks;
        _now = _committed;
    }

    /// <summary>Adds a block to the sum. False when it was the last one; a source that fails ends its own voice only.</summary>
    internal bool Render(MixBuffers buffers)
    {
        try
        {
            return RenderBlock(buffers);
        }
        catch (Exception error)
        {
            Error = error;
            return false;
        }
    }

    private void RenewRendering()
    {
        (_now, _cutsDone, _gains, _rampBlocks) = (default, 0, default, 0);
        (_level, _levelBeforeSeek, _framesSinceSeek, _readSincePause, _step, _place) = (0, 0, 0, 0, 0, 0);
        _leftResampler = _rightResampler = default;
        _leftMuffler = _rightMuffler = default;
        (_isDrained, _lastFrame, _tail) = (false, default, 1);
    }

    private bool RenderBlock(MixBuffers buffers)
    {
        if (_level == 0)
        {
            UseSilence();
            if (_now.State != State.Playing)
                return _now.State == State.Paused;
        }
        if (_step == 0)
        {
            source.Open();
            double step = Math.Clamp((double)pitch * source.Rate / Mixer.Rate, 1.0 / 256, Resampler.LargestStep);
            _step = (long)Math.Round(step * Resampler.One);
        }

        int frames = (int)((_place + _step * Mixer.BlockFrames) >> 32);
        if (!source.CanRead(frames))
            return _now.State != State.Stopping;

        (Vector3 from, float fromLevel) = (_gains, _level);
        if (_rampBlocks > 0)
            _gains = Vector3.Lerp(_gains, new Vector3(_now.Left, _now.Right, _now.Muffling), 1f / _rampBlocks--);
        Fade(frames);

        bool isHeard = from.X + from.Y + _gains.X + _gains.Y > 0;
        long start = source.Position;
        ReadAtMixerRate(buffers, frames, isHeard);
        if (_now.State == State.Paused && _now.FadeFrames <= ShortestFade)
            _readSincePause += source.Position - start;
        if (isHeard)
            Add(buffers, from, fromLevel);
        Volatile.Write(ref _position, source.Position);
        return _tail > 0;
    }

    /// <summary>What would click is done while nothing is heard.</summary>
    private void UseSilence()
    {
        _gains = new Vector3(_now.Left, _now.Right, _now.Muffling);
        if (_cutsDone != _now.Cuts || _now.State != State.Playing)
            _levelBeforeSeek = 0;
        _cutsDone = _now.Cuts;
        if (_seeksDone != _now.Seeks)
            source.Seek(_now.SeekFrame + (_now.State == State.Playing ? _framesSinceSeek : 0));
        else if (_readSincePause > 0)
            source.Seek(source.Position - _readSincePause);
        else
            return;
        (_framesSinceSeek, _readSincePause, _isDrained, _tail, _lastFrame) = (0, 0, false, 1, default);
        Volatile.Write(ref _position, source.Position);
        _seeksDone = _now.Seeks;
    }

    private void Fade(int framesToRead)
    {
        bool seeks = _seeksDone != _now.Seeks;
        if (seeks)
        {
            if (_framesSinceSeek == 0)
                _levelBeforeSeek = _level;
            _framesSinceSeek += framesToRead;
        }

        bool dips = seeks || _cutsDone != _now.Cuts;
        bool rises = !dips && _now.State == State.Playing;
        bool hurries = dips || rises && _level < _levelBeforeSeek;
        float change = (float)Mixer.BlockFrames / (hurries ? ShortestFade : Math.Max(_now.FadeFrames, ShortestFade));
        _level = Math.Clamp(_level + (rises ? change : -change), 0, rises && hurries ? _levelBeforeSeek : 1);
        if (!hurries)
            _levelBeforeSeek = 0;
    }

    private void ReadAtMixerRate(MixBuffers buffers, int frames, bool isHeard)
    {
        if (_step == Resampler.One)
        {
            Read(buffers.VoiceLeft, buffers.VoiceRight);
            return;
        }

        Span<float> left = buffers.SourceLeft.AsSpan(0, Resampler.Overlap + frames);
        Span<float> right = buffers.SourceRight.AsSpan(0, Resampler.Overlap + frames);
        Read(left[Resampler.Overlap..], right[Resampler.Overlap..]);
        _leftResampler.Run(left, isHeard ? buffers.VoiceLeft : [], _place, _step);
        if (source.IsStereo)
            _rightResampler.Run(right, isHeard ? buffers.VoiceRight : [], _place, _step);
        _place = (_place + _step * Mixer.BlockFrames) & (Resampler.One - 1);
    }

    /// <summary>Behind the source's end its last frame sinks to zero: every sample is played, and the end does not click.</summary>
    private void Read(Span<float> left, Span<float> right)
    {
        int count = _isDrained ? 0 : source.Read(left, right);
        if (count > 0)
            _lastFrame = new Vector2(left[count - 1], right[count - 1]);
        _isDrained |= count < left.Length;
        for (int i = count; i < left.Length; i++)
        {
            _tail = MathF.Max(_tail - (float)Resampler.One / _step / ShortestFade, 0);
            (left[i], right[i]) = (_lastFrame.X * _tail, _lastFrame.Y * _tail);
        }
    }

    private void Add(MixBuffers buffers, Vector3 from, float fromLevel)
    {
        float[] left = buffers.VoiceLeft, right = buffers.VoiceRight;
        if (source.IsStereo && isPoint)
        {
            for (int i = 0; i < left.Length; i++)
                left[i] = (left[i] + right[i]) * 0.5f;
        }

        bool hasSides = source.IsStereo && !isPoint;
        if (from.Z > 0 || _gains.Z > 0)
        {
            _leftMuffler.Run(left, from.Z, _gains.Z);
            if (hasSides)
                _rightMuffler.Run(right, from.Z, _gains.Z);
        }

        float scale = hasSides ? 1 / Mixer.Centre : 1;
        Vector3 first = from * (fromLevel * scale), last = _gains * (_level * scale);
        AddRamped(left, buffers.SumLeft, first.X, last.X);
        AddRamped(hasSides ? right : left, buffers.SumRight, first.Y, last.Y);
    }

    private static void AddRamped(float[] samples, float[] sum, float from, float to)
    {
        float change = (to - from) / Mixer.BlockFrames;
        Vector<float> gains = Vector.CreateSequence(from, change), stride = new(change * Vector<float>.Count);
        for (int i = 0; i < Mixer.BlockFrames; i += Vector<float>.Count, gains += stride)
            (new Vector<float>(sum, i) + new Vector<float>(samples, i) * gains).CopyTo(sum, i);
    }
}
