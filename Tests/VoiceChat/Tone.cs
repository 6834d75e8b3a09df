namespace Tests.VoiceChat;

internal static class Tone
{
    internal static short[] Make(double hertz, int milliseconds, int peak = 8000, int rate = 48000, int channels = 1) =>
    [
        .. Enumerable.Range(0, milliseconds * rate / 1000 * channels)
            .Select(i => (short)Math.Round(peak * Math.Sin(Math.Tau * hertz * (i / channels) / rate))),
    ];

    internal static int Peak(short[] samples) => samples.Max(sample => Math.Abs((int)sample));

    /// <summary>From the median time between rises through zero, which a few gaps do not change; 0 for too few of them.</summary>
    internal static double Pitch(short[] samples, int rate = 48000)
    {
        double[] rises =
        [
            .. Enumerable.Range(0, samples.Length - 1).Where(i => samples[i] < 0 && samples[i + 1] >= 0)
                .Select(i => i + (double)samples[i] / (samples[i] - samples[i + 1])),
        ];
        double[] periods = [.. rises.Zip(rises.Skip(1), (earlier, later) => later - earlier).Order()];
        return periods.Length < 10 ? 0 : rate / periods[periods.Length / 2];
    }
}
