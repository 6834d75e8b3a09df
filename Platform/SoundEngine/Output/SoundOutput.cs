using Engine;

namespace SoundEngine;

/// <summary>
/// Where the mix goes. While a device is open, its thread takes the mix in real time. Otherwise the end of each frame
/// mixes as much as the frame lasted, so that sound keeps step with a game that runs at any speed.
/// </summary>
public static class SoundOutput
{
    public const int SampleRate = Mixer.Rate;
    public const int Channels = Mixer.Channels;

    private static readonly float[] Pumped = new float[1024 * Channels];
    private static PlaybackDevice? _device;
    private static double _framesOwed;

    static SoundOutput() => MainLoop.Add(LoopPhase.EndOfFrame, static () => Pump(Time.UnscaledDeltaTime));

    /// <summary>The mix piece by piece, left and right in turn, on the main thread. Not raised while a device is open.</summary>
    public static event Action<ReadOnlySpan<float>>? Mixed;

    /// <summary>The mix is meant for a device, and there was none or it has gone.</summary>
    public static bool IsDeviceMissing => Mixer.IsRealTime && !_device!.IsHeard;

    internal static Mixer Mixer { get; } = new();

    /// <summary>How far a steady clock is ahead of the mixer, which a device drives in bursts.</summary>
    internal static double SecondsSinceMix => Mixer.IsRealTime ? _device!.SecondsSinceMix : 0;

    /// <summary>
    /// Plays through the system's sound device until the answer is disposed. Null when not even a silent one opens: then
    /// frames go on driving the mix.
    /// </summary>
    public static IDisposable? OpenDevice() => _device = Mixer.IsRealTime ? _device : PlaybackDevice.Open(Mixer);

    internal static void Pump(double seconds)
    {
        if (Mixer.IsRealTime || !(seconds > 0))
            return;
        _framesOwed += seconds * SampleRate;
        while (_framesOwed >= 0.5)
        {
            int frames = (int)Math.Min(_framesOwed + 0.5, Pumped.Length / Channels);
            Span<float> piece = Pumped.AsSpan(0, frames * Channels);
            Mixer.Read(piece);
            _framesOwed -= frames;
            Mixed?.Invoke(piece);
        }
    }
}
