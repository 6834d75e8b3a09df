/*
 * Replaces SteadyClock.Provider with a clock that a test moves by hand. Timers made through it
 * only note when they are due; Advance picks the earliest, sets the time to that moment and runs
 * its callback, until none is left within the span.
 */
using Engine;

namespace Tests;

/// <summary>
/// Stands in for the steady clock until it is disposed: time passes only in <see cref="Advance"/>, which also runs
/// the timers that fall due, in order, on the calling thread.
/// </summary>
internal sealed class ManualTime : TimeProvider, IDisposable
{
    private readonly TimeProvider _previous = SteadyClock.Provider;
    private readonly List<ManualTimer> _timers = [];
    private long _now; // ticks of 100 ns

    public ManualTime()
    {
        _now = SteadyClock.Ticks; // what was noted before stays comparable
        SteadyClock.Provider = this;
    }

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Volatile.Read(ref _now);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new ManualTimer(this, () => callback(state));
        timer.Change(dueTime, period);
        lock (_timers)
            _timers.Add(timer);
        return timer;
    }

    public void Advance(double seconds)
    {
        long end = _now + TimeSpan.FromSeconds(seconds).Ticks;
        // Asks anew after each callback, so timers that it starts, changes or disposes are
        // respected. A timer of 0.4 s with the same period fires at 0.4 and 0.8 in Advance(1), and
        // the clock ends at 1.
        while (NextDue(end) is { } timer)
        {
            Volatile.Write(ref _now, timer.Due);
            timer.Fire();
        }
        Volatile.Write(ref _now, end);
    }

    public void Dispose() => SteadyClock.Provider = _previous;

    private ManualTimer? NextDue(long end)
    {
        lock (_timers)
            return _timers.Where(t => t.Due <= end).MinBy(t => t.Due);
    }

    private sealed class ManualTimer(ManualTime time, Action callback) : ITimer
    {
        private TimeSpan _period;

        public long Due { get; private set; } = long.MaxValue;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            _period = period;
            // A negative due time, such as Timeout.InfiniteTimeSpan, parks the timer.
            Due = dueTime < TimeSpan.Zero ? long.MaxValue : time._now + dueTime.Ticks;
            return true;
        }

        public void Fire()
        {
            // Set before the callback, which may then call Change without being overruled. Repeats
            // count from the due time.
            Due = _period > TimeSpan.Zero ? Due + _period.Ticks : long.MaxValue;
            callback();
        }

        public void Dispose()
        {
            lock (time._timers)
                time._timers.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
