namespace SoundEngine;

/// <summary>The speakers of an output.</summary>
/// <param name="ChannelMask">A bit for each speaker, as in WAV files.</param>
public sealed record SpeakerLayout(uint ChannelCount, uint ChannelMask)
{
    public static SpeakerLayout Stereo { get; } = new(2, 0b11);
}

/// <summary>All sound goes to the main output. Further ones can be added and captured, and are silent.</summary>
public static partial class SoundSystem
{
    public const ulong MainOutput = 1;

    /// <summary>For each further output, the frame of the mix up to which it has been fetched; null while it is not captured.</summary>
    private static readonly Dictionary<ulong, long?> FurtherOutputs = [];

    public static uint SampleRate => Mixer.Rate;

    /// <summary>Null for an id that is no output.</summary>
    public static SpeakerLayout? GetSpeakerLayout(ulong outputId) =>
        outputId == MainOutput || FurtherOutputs.ContainsKey(outputId) ? SpeakerLayout.Stereo : null;

    public static SoundResult AddOutput(string deviceName, out ulong outputId)
    {
        SoundResult result = Check(!string.IsNullOrEmpty(deviceName));
        outputId = result == SoundResult.Success ? (ulong)SoundIds.Of(deviceName) << 32 : 0;
        if (result == SoundResult.Success)
            FurtherOutputs.TryAdd(outputId, null);
        return result;
    }

    /// <summary>The main output is taken behind the master bus and the limiter. Ten seconds of it are kept until they are fetched.</summary>
    public static void StartCapture(ulong outputId)
    {
        if (outputId == MainOutput && IsInitialized)
            SoundOutput.Mixer.Tap ??= new OutputTap();
        else if (FurtherOutputs.TryGetValue(outputId, out long? fetched))
            FurtherOutputs[outputId] = fetched ?? SoundOutput.Mixer.FramesMixed;
    }

    public static void StopCapture(ulong outputId)
    {
        if (outputId == MainOutput)
            SoundOutput.Mixer.Tap = null;
        else if (FurtherOutputs.ContainsKey(outputId))
            FurtherOutputs[outputId] = null;
    }

    /// <summary>Ends every capture, and drops what has not been fetched.</summary>
    public static void ClearCaptureData()
    {
        foreach (ulong outputId in (ulong[])[MainOutput, .. FurtherOutputs.Keys])
            StopCapture(outputId);
    }

    /// <summary>Samples of all channels that wait to be fetched.</summary>
    public static int CountCapturedSamples(ulong outputId) => outputId == MainOutput
        ? SoundOutput.Mixer.Tap?.Count ?? 0
        : (int)Math.Min((SoundOutput.Mixer.FramesMixed - FurtherOutputs.GetValueOrDefault(outputId) ?? 0) * Mixer.Channels, 1 << 30);

    /// <summary>Whole frames, the channels in turn. Answers the count of samples.</summary>
    public static int FetchCapturedSamples(ulong outputId, Span<float> samples)
    {
        samples = samples[..(Math.Min(samples.Length, CountCapturedSamples(outputId)) / Mixer.Channels * Mixer.Channels)];
        if (samples.IsEmpty)
            return 0;
        if (outputId == MainOutput)
            return SoundOutput.Mixer.Tap!.Read(samples);
        samples.Clear();
        FurtherOutputs[outputId] += samples.Length / Mixer.Channels;
        return samples.Length;
    }

    private static void ResetOutputs()
    {
        ClearCaptureData();
        FurtherOutputs.Clear();
    }
}
