namespace Voice;

/// <summary>Voice has one channel at 48 kHz: 16 bits between members, -1 to 1 while it is worked on.</summary>
internal static class Samples
{
    internal const int Rate = 48000;
    internal const int PerMillisecond = Rate / 1000;
    internal const int PerFrame = 20 * PerMillisecond;

    private const float FullScale = 32768;

    internal static float FromWhole(short sample) => sample / FullScale;

    internal static short ToWhole(float sample) => short.CreateSaturating(MathF.Round(sample * FullScale));
}
