/*
 * Keeps a record for each output under its name and collects captured samples in it. Init fills
 * the table once the Init bank is loaded, CaptureOutputAudio switches recording on or off, Tick
 * moves new samples from the sound engine into the records, and GetCaptureAudioSamples hands them
 * over and empties the list. Without ticks nothing arrives there. The methods for mixing,
 * reversing and saving work on what they are passed and use none of this state.
 */
using System.Runtime.InteropServices;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>Captures what the sound engine puts out, and has a few tools for such samples.</summary>
public sealed class WwiseOutputManager
{
    public const string MainOutputName = "System";
    private const string s_logPrefix = "[WwiseOutputManager]";

    private bool m_isInited;

    public static WwiseOutputManager Instance { get; } = new();

    public uint SampleRate { get; private set; }

    public Dictionary<string, WwiseOutputInfo> OutputInfos { get; } = new(5);

    /// <summary>
    /// 0 before Init has added the main output, and again after UnInit.
    /// </summary>
    public ulong DefaultOutputID => OutputInfos.GetValueOrDefault(MainOutputName)?.OutputID ?? 0;

    /// <summary>After a failure the outputs that were added stay, and another call tries the rest.</summary>
    public bool Init(List<string>? audioDevices)
    {
        if (m_isInited)
            return true;
        if (!WwiseProvider.Current.IsInitBnkLoaded)
            return Warn("未能初始化Wwise输出管理器, \"Init.bnk\"未加载.");

        SoundSystem.ClearCaptureData();
        SampleRate = SoundSystem.SampleRate;
        SpeakerLayout? layout = SoundSystem.GetSpeakerLayout(SoundSystem.MainOutput);
        // TryAdd, because after an attempt that failed the main output is still in the table. Its
        // layout also serves for the outputs added below, and gives the channel count of what they
        // capture.
        OutputInfos.TryAdd(MainOutputName, new WwiseOutputInfo(SoundSystem.MainOutput, MainOutputName, layout));
        foreach (string name in audioDevices ?? [])
        {
            // Passes over what an earlier attempt has added, and names that occur twice; Add would
            // throw on them.
            if (OutputInfos.ContainsKey(name))
                continue;
            SoundResult result = SoundSystem.AddOutput(name, out ulong outputID);
            if (result != SoundResult.Success)
            {
                WwiseLogManager.PrintLogError($"{s_logPrefix} 添加输出实例\"{name}\"失败: \"{result}\".");
                return false;
            }
            OutputInfos.Add(name, new WwiseOutputInfo(outputID, name, layout));
        }
        return m_isInited = true;
    }

    /// <summary>Also after a start that failed halfway: its outputs end with the sound engine.</summary>
    public void UnInit()
    {
        m_isInited = false;
        SoundSystem.ClearCaptureData();
        SampleRate = 0;
        // Disposed before the table is cleared, so that whoever still holds a record finds its id
        // 0 and its samples null.
        foreach (WwiseOutputInfo output in OutputInfos.Values)
            output.Dispose();
        OutputInfos.Clear();
    }

    public void Tick()
    {
        foreach (WwiseOutputInfo output in OutputInfos.Values)
        {
            if (!output.IsCapturing || output.CapturedAudioSamples is not { } samples)
                continue;
            int known = samples.Count;
            // Lengthens the list first, so that the engine can write straight into its storage.
            // The span must be taken after this, as growing may move that storage.
            CollectionsMarshal.SetCount(samples, known + SoundSystem.CountCapturedSamples(output.OutputID));
            int fetched = SoundSystem.FetchCapturedSamples(output.OutputID, CollectionsMarshal.AsSpan(samples)[known..]);
            // Cuts off slots that were not filled, which would otherwise count as sound. With 1000
            // known, 512 announced and 480 fetched, the list ends at 1480.
            CollectionsMarshal.SetCount(samples, known + fetched);
        }
    }

    /// <summary>Of one output, or without a name of all.</summary>
    public bool CaptureOutputAudio(bool enable, string? outputName = null)
    {
        if (!m_isInited)
            return Warn("无法捕捉输出实例的音频, Wwise输出管理器未初始化.");
        bool all = string.IsNullOrEmpty(outputName);
        if (!all && !OutputInfos.ContainsKey(outputName!))
            return Warn($"无法捕捉输出实例\"{outputName}\"的音频, 该输出实例不存在.");

        foreach (WwiseOutputInfo output in OutputInfos.Values)
        {
            // An output already in the wanted state is passed over, so the engine hears only of
            // changes.
            if (output.IsCapturing == enable || !all && output.OutputName != outputName)
                continue;
            // Switching off ends the collecting in Tick; what the list holds stays until it is
            // taken.
            output.IsCapturing = enable;
            if (enable)
                SoundSystem.StartCapture(output.OutputID);
            else
                SoundSystem.StopCapture(output.OutputID);
        }
        return true;
    }

    /// <summary>Takes what has been collected since the last time.</summary>
    public FloatPCMAudio? GetCaptureAudioSamples(string outputName = MainOutputName)
    {
        if (!OutputInfos.TryGetValue(outputName, out WwiseOutputInfo? output))
            Warn($"无法获取输出实例\"{outputName}\"捕捉的音频, 该实例不存在.");
        if (output?.CapturedAudioSamples is not { } samples)
            return null;
        // Copied before the list is cleared, as the list goes on collecting. Without a known
        // layout the channel count is 0.
        var audio = new FloatPCMAudio([.. samples], output.ChannelConfig?.ChannelCount ?? 0, SampleRate);
        samples.Clear();
        return audio;
    }

    /// <summary>Keeps the first two channels and drops the others. Mono comes back as it is.</summary>
    public float[] DownmixToStereo(float[] originalAudioSamples, uint channelCount)
    {
        if (channelCount < 2)
            return originalAudioSamples;
        // With 6 channels, 16 samples are 2 whole frames and 4 samples more; that is over half a
        // frame, so 3 frames give 6 stereo samples.
        var stereo = new float[2 * FloatPCMAudio.CountFrames(originalAudioSamples.Length, channelCount)];
        for (int i = 0; i < stereo.Length; i++)
        {
            // Half of i is the frame, its remainder the side: with 6 channels, i = 5 reads sample
            // 2 * 6 + 1 = 13.
            long from = i / 2 * channelCount + i % 2;
            // A cut last frame may lack its right side: 3 samples in 2 channels make 2 frames, and
            // the fourth value is 0.
            stereo[i] = from < originalAudioSamples.Length ? originalAudioSamples[from] : 0;
        }
        return stereo;
    }

    /// <summary>A copy with the whole frames in reverse order.</summary>
    public float[] ReverseAudioSamples(float[] audioSamples, uint channelCount)
    {
        // Starts as a copy, so samples after the last whole frame keep their place: 1 2 3 4 5 6 7
        // in 2 channels becomes 5 6 3 4 1 2 7. With 0 channels it stays a plain copy.
        float[] reversed = [.. audioSamples];
        long frames = channelCount == 0 ? 0 : audioSamples.Length / channelCount;
        for (long frame = 0; frame < frames; frame++)
            Array.Copy(audioSamples, frame * channelCount, reversed, (frames - 1 - frame) * channelCount, channelCount);
        return reversed;
    }

    /// <summary>With 16 bits a sample. Errors of the file reach the caller.</summary>
    public void SaveAudioSamplesToWavFile(string path, FloatPCMAudio? floatPCMAudio)
    {
        if (floatPCMAudio is null)
            return;
        using var writer = new WaveWriter(File.Create(path), floatPCMAudio.ChannelCount, floatPCMAudio.SampleRate);
        writer.Write(floatPCMAudio.AudioSamples);
    }

    /// <summary>
    /// Returns false so that a caller can warn and give up in one statement.
    /// </summary>
    private static bool Warn(string message)
    {
        WwiseLogManager.PrintLogWarning($"{s_logPrefix} {message}");
        return false;
    }
}
