namespace Engine;

/// <summary>
/// The clock for waiting: time-outs, due times, budgets. It runs forward at one pace, whoever sets the device's time.
/// Tests put a provider in its place that they drive by hand.
/// </summary>
public static class SteadyClock
{
    public static TimeProvider Provider { get; set; } = TimeProvider.System;

    /// <summary>Ticks of 100 nanoseconds since an arbitrary moment.</summary>
    public static long Ticks => Provider.GetElapsedTime(0).Ticks;
}
