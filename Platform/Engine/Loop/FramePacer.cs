using System.Diagnostics;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Lets frames begin at the target rate. Each is due a whole period after the one before was due, so that late
/// wake-ups do not add up. A frame that took too long delays those after it.
/// </summary>
public sealed class FramePacer
{
    private long _due;
    private long _begun;

    /// <summary>The next frame begins a new row: the time until then does not count.</summary>
    public void Restart() => _begun = 0;

    /// <summary>Sleeps until the next frame is due and gives the seconds since the last one began.</summary>
    public float WaitForFrame(double framesPerSecond)
    {
        long period = (long)(Stopwatch.Frequency / framesPerSecond);
        long now = Stopwatch.GetTimestamp();
        if (_begun == 0)
        {
            _due = now;
            _begun = now - period;
        }
        else
        {
            _due = Math.Max(_due + period, now);
        }

        if (_due > now)
            SDL_DelayNS((ulong)Stopwatch.GetElapsedTime(now, _due).TotalNanoseconds);

        now = Stopwatch.GetTimestamp();
        float elapsed = (float)Stopwatch.GetElapsedTime(_begun, now).TotalSeconds;
        _begun = now;
        return elapsed;
    }
}
