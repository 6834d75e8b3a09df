namespace Engine;

/// <summary>The clocks of the main loop, in seconds.</summary>
public static class Time
{
    /// <summary>The clock never runs back, and once it has leapt far enough, the time of a frame is lost in its rounding.</summary>
    private const float LargestScale = 1000;

    private static float _timeScale = 1;

    /// <summary>How fast game time runs against real time; 0 stops it.</summary>
    public static float TimeScale
    {
        get => _timeScale;
        set => _timeScale = value is >= 0 and <= LargestScale
            ? value
            : throw new ArgumentOutOfRangeException(nameof(value), value, $"Time runs neither backwards nor more than {LargestScale} times as fast.");
    }

    /// <summary>Frames since the program's start; the first is 1.</summary>
    public static int FrameCount { get; private set; }

    /// <summary>Scaled duration of the last frame, at most <see cref="MaximumDeltaTime"/>.</summary>
    public static float DeltaTime { get; private set; }

    public static float UnscaledDeltaTime { get; private set; }

    /// <summary>Scaled time at the start of this frame.</summary>
    public static double Now { get; private set; }

    public static double UnscaledNow { get; private set; }

    /// <summary>Scaled duration of a physics step.</summary>
    public static float FixedDeltaTime { get; set; } = 0.02f;

    /// <summary>Scaled time of the last physics step.</summary>
    public static double FixedNow { get; internal set; }

    public static float MaximumDeltaTime { get; set; } = 1f / 3;

    public static float SmoothDeltaTime { get; private set; }

    /// <summary>Real time since the program's start, also within a frame.</summary>
    public static double RealtimeSinceStartup => System.Diagnostics.Stopwatch.GetElapsedTime(StartedAt).TotalSeconds;

    private static readonly long StartedAt = System.Diagnostics.Stopwatch.GetTimestamp();

    internal static void Advance(float elapsed)
    {
        FrameCount++;
        UnscaledDeltaTime = elapsed;
        UnscaledNow += elapsed;
        DeltaTime = Math.Min(elapsed, MaximumDeltaTime) * TimeScale;
        Now += DeltaTime;
        SmoothDeltaTime = SmoothDeltaTime == 0 ? DeltaTime : SmoothDeltaTime * 0.8f + DeltaTime * 0.2f;
    }
}
