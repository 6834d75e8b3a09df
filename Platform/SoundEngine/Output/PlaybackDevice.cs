using System.Diagnostics;
using Engine;

namespace SoundEngine;

/// <summary>
/// The audio thread. It keeps a little of the mix queued for the device, which goes on playing that while the garbage
/// collector holds up all our threads. When the device goes, it looks for another, and meanwhile mixes by the clock.
/// </summary>
internal sealed class PlaybackDevice : IDisposable
{
    /// <summary>Queued beyond what the device takes at a time: 27 ms.</summary>
    private const int ReserveFrames = 10 * Mixer.BlockFrames;

    private const int TurnMilliseconds = 3;

    /// <summary>Time for the last fades to get through the queue.</summary>
    private const int DrainMilliseconds = 80;

    /// <summary>Between two looks at whether the device is still there.</summary>
    private const double LookSeconds = 0.5;

    /// <summary>A device that takes nothing for so many looks has gone. One that wakes from its sleep may need two seconds.</summary>
    private const int MostIdleLooks = 6;

    /// <summary>Tries get rarer, down to this: some drivers complain on the console with each.</summary>
    private const double LongestRetrySeconds = 16;

    private readonly Mixer _mixer;
    private readonly Thread _thread;
    private readonly long _openedAt = Stopwatch.GetTimestamp();
    private volatile bool _isClosing;
    private volatile bool _isHeard = !DeviceStream.IsSilent;

    /// <summary>Seconds mixed less seconds passed, on average.</summary>
    private double _lead;

    // The audio thread's. There is no stream while there is no device.
    private DeviceStream? _stream;
    private double _nextLook = LookSeconds;
    private double _retrySeconds = LookSeconds;
    private long _framesAtLastLook;
    private int _idleLooks;
    private double _leadAtLoss;
    private bool _hasToldOfLoss;

    private PlaybackDevice(Mixer mixer, DeviceStream stream)
    {
        _mixer = mixer;
        _stream = stream;
        _lead = Lead;
        mixer.IsRealTime = true;
        _thread = new Thread(Run) { Name = "Sound", IsBackground = true, Priority = ThreadPriority.Highest };
        _thread.Start();
    }

    /// <summary>After a loss, not before another device has taken samples.</summary>
    internal bool IsHeard => _isHeard;

    internal double SecondsSinceMix => Math.Clamp(Volatile.Read(ref _lead) - Lead, -0.05, 0.05);

    private double Lead => (double)_mixer.FramesMixed / Mixer.Rate - Now;

    private double Now => Stopwatch.GetElapsedTime(_openedAt).TotalSeconds;

    internal static PlaybackDevice? Open(Mixer mixer) =>
        DeviceStream.OpenPlayback(Mixer.Channels) is { } stream ? new PlaybackDevice(mixer, stream) : null;

    public void Dispose()
    {
        Thread.Sleep(DrainMilliseconds);
        _isClosing = true;
        _thread.Join();
        _stream?.Dispose();
        _mixer.IsRealTime = false;
    }

    private void Run()
    {
        Span<float> block = stackalloc float[Mixer.BlockFrames * Mixer.Channels];
        while (!_isClosing)
        {
            if (_stream is not null)
                Fill(_stream, block);
            while (_stream is null && Lead < _leadAtLoss)
                _mixer.Read(block); // unheard, so that sounds take their time and end
            Volatile.Write(ref _lead, double.Lerp(_lead, Lead, 0.01));
            if (Now >= _nextLook)
                LookAfterDevice();
            Thread.Sleep(TurnMilliseconds);
        }
    }

    private void Fill(DeviceStream stream, Span<float> block)
    {
        // Asked anew each time: the system may move the stream to another device.
        int wanted = (stream.PeriodFrames + ReserveFrames) * Mixer.Channels;
        for (int queued = stream.Queued; queued < wanted; queued += block.Length)
        {
            _mixer.Read(block);
            stream.Write(block);
        }
    }

    /// <summary>The system does not always move a stream whose device has gone: it may swallow the sound, or take no more.</summary>
    private void LookAfterDevice()
    {
        _idleLooks = _mixer.FramesMixed == _framesAtLastLook ? _idleLooks + 1 : 0;
        _framesAtLastLook = _mixer.FramesMixed;
        if (_stream is { HasLostItsDevice: false } && _idleLooks < MostIdleLooks)
        {
            if (_idleLooks == 0)
                (_retrySeconds, _hasToldOfLoss, _isHeard) = (LookSeconds, false, !DeviceStream.IsSilent);
            _nextLook = Now + LookSeconds;
            return;
        }

        if (!_hasToldOfLoss)
            Log.Warning("The sound device has gone: the game goes on, and looks for another.");
        (_hasToldOfLoss, _isHeard, _leadAtLoss, _idleLooks) = (true, false, Lead, 0);
        _stream?.Dispose();
        _stream = DeviceStream.TryOpenPlayback(Mixer.Channels);
        _nextLook = Now + _retrySeconds;
        _retrySeconds = Math.Min(2 * _retrySeconds, LongestRetrySeconds);
    }
}
