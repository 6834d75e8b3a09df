using SoundEngine;

namespace Engine;

/// <summary>Records the default microphone into a clip, one recording at a time. Main thread only.</summary>
public static class Microphone
{
    private const int LongestSeconds = 3599;

    private static MicrophoneStream? _stream;
    private static AudioClip? _clip;
    private static bool _loops;
    private static long _recorded;

    public static bool IsRecording => _stream is not null;

    /// <summary>Whether the running recording has filled its clip and begun to write over it.</summary>
    public static bool HasWrapped => _clip != null && _loops && _recorded >= _clip.Samples;

    /// <summary>Ends the recording before. Null without a microphone or the permission, and for a length outside 1 to 3599.</summary>
    /// <param name="loop">On: goes on at the clip's start when it is full. Off: the rest is lost.</param>
    /// <param name="frequency">Only <see cref="MicrophoneStream.SampleRate"/> can be had.</param>
    public static AudioClip? Start(bool loop, int seconds, int frequency)
    {
        End();
        if (seconds is < 1 or > LongestSeconds || frequency != MicrophoneStream.SampleRate)
            return null;
        // A stand-in tone lasts as long as the frames say, however fast they run.
        if (MicrophoneStream.Open(clock: static () => Time.UnscaledNow) is not { } stream)
            return null;
        (_stream, _loops, _recorded) = (stream, loop, 0);
        MainLoop.Add(LoopPhase.EarlyUpdate, Fetch);
        MainLoop.PauseChanged += RestWhilePutAside;
        return _clip = new AudioClip("Microphone", seconds * frequency, frequency);
    }

    /// <summary>Where the next sample will go, after all that has been heard is in the clip; 0 without a recording.</summary>
    public static int GetPosition()
    {
        Fetch();
        return _clip == null ? 0 : (int)(_loops ? _recorded % _clip.Samples : _recorded);
    }

    /// <summary>The clip stays as it is, and is its caller's to destroy.</summary>
    public static void End()
    {
        if (_stream is null)
            return;
        MainLoop.Remove(LoopPhase.EarlyUpdate, Fetch);
        MainLoop.PauseChanged -= RestWhilePutAside;
        _stream.Dispose();
        (_stream, _clip) = (null, null);
    }

    /// <summary>No frame would fetch what is heard then.</summary>
    private static void RestWhilePutAside(bool paused)
    {
        Fetch();
        _stream?.SetResting(App.IsPutAside);
    }

    private static void Fetch()
    {
        Span<float> heard = stackalloc float[1024];
        while (_stream?.Read(heard) is > 0 and int count)
        {
            if (_clip == null)
                continue;
            if (!_loops)
                count = (int)Math.Min(count, _clip.Samples - _recorded);
            _clip.Write(heard[..count], _recorded);
            _recorded += count;
        }
    }
}
