using System.Diagnostics;

namespace SoundEngine;

/// <summary>
/// The audio thread. It keeps a little of the mix queued for the device, which goes on playing that while the garbage
/// collector holds up all our threads.
/// </summary>
internal sealed class PlaybackDevice : IDisposable
{
    /// <summary>Queued beyond what the device takes at a time: 27 ms.</summary>
    private const int ReserveFrames = 10 * Mixer.BlockFrames;

    private const int TurnMilliseconds = 3;

    /// <summary>Time for the last fades to get through the queue.</summary>
    private const int DrainMilliseconds = 80;

    private readonly Mixer _mixer;
    private readonly DeviceStream _stream;
    private readonly Thread _thread;
    private readonly long _openedAt = Stopwatch.GetTimestamp();
    private volatile bool _isClosing;

    /// <summary>Seconds mixed less seconds passed, on average.</summary>
    private double _lead;

    private PlaybackDevice(Mixer mixer, DeviceStream stream)
    {
        _mixer = mixer;
        _stream = stream;
        _lead = Lead;
        mixer.IsRealTime = true;
        _thread = new Thread(Run) { Name = "Sound", IsBackground = true, Priority = ThreadPriority.Highest };
        _thread.Start();
    }

    internal double SecondsSinceMix => Math.Clamp(Volatile.Read(ref _lead) - Lead, -0.05, 0.05);

    private double Lead => (double)_mixer.FramesMixed / Mixer.Rate - Stopwatch.GetElapsedTime(_openedAt).TotalSeconds;

    internal static PlaybackDevice? Open(Mixer mixer) =>
        DeviceStream.OpenPlayback(Mixer.Channels) is { } stream ? new PlaybackDevice(mixer, stream) : null;

    public void Dispose()
    {
        Thread.Sleep(DrainMilliseconds);
        _isClosing = true;
        _thread.Join();
        _stream.Dispose();
        _mixer.IsRealTime = false;
    }

    private void Run()
    {
        Span<float> block = stackalloc float[Mixer.BlockFrames * Mixer.Channels];
        while (!_isClosing)
        {
            // Asked anew each time: the system may move the stream to another device.
            int wanted = (_stream.PeriodFrames + ReserveFrames) * Mixer.Channels;
            for (int queued = _stream.Queued; queued < wanted; queued += block.Length)
            {
                _mixer.Read(block);
                _stream.Write(block);
            }
            Volatile.Write(ref _lead, double.Lerp(_lead, Lead, 0.01));
            Thread.Sleep(TurnMilliseconds);
        }
    }
}
