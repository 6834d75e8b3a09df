namespace SoundEngine;

/// <summary>
/// One source on its way into the mix. This part is the main thread's: it says what it wants, and nothing of that is
/// heard before <see cref="Mixer.Commit"/>.
/// </summary>
/// <param name="pitch">2 is an octave up.</param>
/// <param name="isPoint">The voice comes from a place, so that the sides of a stereo source become one.</param>
internal sealed partial class Voice(SampleSource source, float pitch = 1, bool isPoint = false)
{
    private Controls _wanted;

    /// <summary>Between the threads, under the mixer's lock.</summary>
    private Controls _committed;

    // Written by the audio thread.
    private volatile bool _hasEnded;
    private volatile int _seeksDone;
    private long _position;

    private enum State
    {
        Playing,
        Paused,
        Stopping,
    }

    private struct Controls
    {
        internal float Left, Right, Muffling;
        internal State State;
        internal int FadeFrames;

        // Counted, since a pause and a resume can both fall between two blocks.
        internal int Cuts, Seeks;
        internal long SeekFrame;
    }

    internal SampleSource Source => source;

    internal float Pitch => pitch;

    internal bool IsInMixer { get; private set; }

    internal bool HasEnded => _hasEnded;

    internal bool IsPlaying => _wanted.State == State.Playing && !_hasEnded;

    internal bool IsPaused => _wanted.State == State.Paused;

    internal bool IsStopping => _wanted.State == State.Stopping;

    /// <summary>What made the source fail; the voice has ended then.</summary>
    internal Exception? Error { get; private set; }

    /// <summary>Frames of the source that have been mixed, or the place that the voice is about to jump to.</summary>
    internal long Position => _seeksDone != _wanted.Seeks ? _wanted.SeekFrame : Volatile.Read(ref _position);

    /// <summary>Makes it a new voice. Only for one that has ended, or never began: the audio thread does not touch those.</summary>
    internal void Renew(SampleSource newSource, float newPitch, bool newIsPoint)
    {
        (source, pitch, isPoint) = (newSource, newPitch, newIsPoint);
        _wanted = _committed = default;
        (_hasEnded, _seeksDone, _position, IsInMixer, Error) = (false, 0, 0, false, null);
        RenewRendering();
    }

    /// <summary>The gains of a mono source. A stereo one has its own level at <see cref="Mixer.Centre"/>.</summary>
    /// <param name="muffling">0 to 1: how much treble is lost.</param>
    internal void SetGains(float left, float right, float muffling = 0) =>
        (_wanted.Left, _wanted.Right, _wanted.Muffling) = (left, right, muffling);

    internal void Pause(int milliseconds)
    {
        if (IsStopping)
            return;
        if (milliseconds <= 0)
            _wanted.Cuts++;
        Change(State.Paused, milliseconds);
    }

    internal void Resume(int milliseconds)
    {
        if (IsPaused)
            Change(State.Playing, milliseconds);
    }

    /// <summary>A second stop can hurry the first, but not draw it out.</summary>
    internal void Stop(int milliseconds)
    {
        // A jump passes through silence, which would end the voice before its fade.
        (_wanted.Seeks, _wanted.SeekFrame) = (_committed.Seeks, _committed.SeekFrame);
        if (!IsStopping || FramesOf(milliseconds) < _wanted.FadeFrames)
            Change(State.Stopping, milliseconds);
    }

    internal void Seek(long frame)
    {
        if (IsStopping)
            return;
        _wanted.Seeks++;
        _wanted.SeekFrame = frame;
    }

    /// <summary>Under the mixer's lock.</summary>
    internal void Commit()
    {
        _committed = _wanted;
        IsInMixer = true;
    }

    /// <summary>The mixer has let go of the voice, or has no room for it.</summary>
    internal void MarkEnded() => _hasEnded = true;

    private static int FramesOf(int milliseconds) => (int)Math.Clamp((long)milliseconds * Mixer.Rate / 1000, 0, int.MaxValue);

    private void Change(State state, int milliseconds) => (_wanted.State, _wanted.FadeFrames) = (state, FramesOf(milliseconds));
}
