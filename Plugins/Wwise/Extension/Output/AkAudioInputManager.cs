using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>
/// Answers for the events whose samples the application makes. The operations are the main thread's; the delegates run
/// on the audio thread, outside the lock that guards the tables.
/// </summary>
public static class AkAudioInputManager
{
    /// <summary>All twelve speakers of a 7.1.4 set. The count that is set after it holds.</summary>
    private const uint StandardChannelMask = 0x2D63F;

    private static readonly Lock s_gate = new();
    private static readonly Dictionary<uint, AudioSamplesDelegate> audioSamplesDelegates = [];
    private static readonly Dictionary<uint, InputFormatCallback> audioFormatDelegates = [];
    private static readonly Dictionary<uint, FloatPCMAudio> FloatPCMAudioMap = [];

    /// <summary>The next frame of each.</summary>
    private static readonly Dictionary<uint, int> FloatPCMAudioSampleIndexMap = [];
    private static readonly List<uint> AudioInputPlayingIDs = [];
    private static readonly List<uint> KeysToRemove = [];

    // What the sound engine calls.
    private static readonly InputSamplesCallback audioSamplesDelegate = AnswerSamples;
    private static readonly InputFormatCallback audioFormatDelegate = AnswerFormat;

    /// <summary>The audio thread's own.</summary>
    private static readonly float[] s_block = new float[SoundSystem.InputBlockFrames];
    private static bool initialized;

    /// <summary>Fills one channel of a block. False ends the input after this block.</summary>
    public delegate bool AudioSamplesDelegate(uint playingID, uint channelIndex, float[] samples);

    /// <summary>Inputs that somebody still answers for.</summary>
    internal static int Count
    {
        get
        {
            lock (s_gate)
                return audioSamplesDelegates.Keys.Union(AudioInputPlayingIDs).Count();
        }
    }

    public static void Init()
    {
        if (initialized)
            return;
        initialized = SoundSystem.IsInitialized;
        SoundSystem.SetInputCallbacks(audioSamplesDelegate, audioFormatDelegate);
    }

    public static void TryInitialize() => Init();

    public static void UnInit()
    {
        initialized = false;
        lock (s_gate)
        {
            while (AudioInputPlayingIDs.Count > 0)
                Forget(AudioInputPlayingIDs[^1]);
        }
    }

    /// <summary>Forgets the inputs that have ended.</summary>
    public static void Tick()
    {
        lock (s_gate)
        {
            foreach (uint playingID in AudioInputPlayingIDs)
            {
                if (!WwisePlayingIDManager.Instance.IsPlayingIDValid(playingID))
                    KeysToRemove.Add(playingID);
            }
            foreach (uint playingID in KeysToRemove)
                Forget(playingID);
            KeysToRemove.Clear();
        }
    }

    /// <summary>Plays a block of samples through an event's input. Without one the event is posted, and the delegates are ignored.</summary>
    public static uint EnableAudioInput(string soundEvent, GameObject? emitter = null, AudioSamplesDelegate? samplesDelegate = null,
        InputFormatCallback? formatDelegate = null, FloatPCMAudio? floatPCMAudio = null, string? tag = null,
        SoundCallbackType callbackFlag = 0, SoundCallback? callback = null)
    {
        uint playingID = WwiseProvider.Current.PlaySound(soundEvent, emitter, tag, 0, callbackFlag, callback);
        if (playingID == WwiseDefine.InValidPlayingID)
            return playingID;
        lock (s_gate)
        {
            AudioInputPlayingIDs.Add(playingID);
            if (floatPCMAudio is null)
                return playingID;
            FloatPCMAudioMap.TryAdd(playingID, floatPCMAudio);
            FloatPCMAudioSampleIndexMap[playingID] = 0;
        }
        AddPlayingID(playingID, samplesDelegate ?? Feed, formatDelegate ?? ((_, format) => Describe(floatPCMAudio, format)));
        return playingID;
    }

    /// <summary>Only for ids of <see cref="EnableAudioInput"/>.</summary>
    public static void StopAudioInputPlayingID(uint playingID)
    {
        if (Forget(playingID))
            WwiseProvider.Current.StopPlayingID(playingID, 0);
    }

    public static uint PostAudioInputEvent(uint eventID, GameObject? emitter, AudioSamplesDelegate? sampleDelegate,
        InputFormatCallback? formatDelegate = null)
    {
        TryInitialize();
        uint playingID = WwiseProvider.Current.PostEvent(eventID, emitter, SoundCallbackType.EndOfEvent, EventCallback);
        AddPlayingID(playingID, sampleDelegate, formatDelegate);
        return playingID;
    }

    public static uint PostAudioInputEvent(string eventName, GameObject? emitter, AudioSamplesDelegate? sampleDelegate,
        InputFormatCallback? formatDelegate = null)
    {
        TryInitialize();
        uint playingID = WwiseAudioManager.Instance.PlaySound(eventName, emitter, null, 0, SoundCallbackType.EndOfEvent, EventCallback);
        AddPlayingID(playingID, sampleDelegate, formatDelegate);
        return playingID;
    }

    /// <exception cref="ArgumentException">The id has its delegates already.</exception>
    public static void AddPlayingID(uint playingID, AudioSamplesDelegate? sampleDelegate, InputFormatCallback? formatDelegate)
    {
        if (playingID == WwiseDefine.InValidPlayingID || sampleDelegate is null)
            return;
        lock (s_gate)
        {
            audioSamplesDelegates.Add(playingID, sampleDelegate);
            if (formatDelegate is not null)
                audioFormatDelegates.Add(playingID, formatDelegate);
        }
    }

    public static void EventCallback(object? cookie, SoundCallbackType type, SoundCallbackInfo info)
    {
        if (type == SoundCallbackType.EndOfEvent)
            ForgetDelegates(info.PlayingId);
    }

    private static bool Forget(uint playingID)
    {
        lock (s_gate)
        {
            if (!AudioInputPlayingIDs.Remove(playingID))
                return false;
            FloatPCMAudioMap.Remove(playingID);
            FloatPCMAudioSampleIndexMap.Remove(playingID);
            ForgetDelegates(playingID);
            return true;
        }
    }

    private static void ForgetDelegates(uint playingID)
    {
        lock (s_gate)
        {
            audioSamplesDelegates.Remove(playingID);
            audioFormatDelegates.Remove(playingID);
        }
    }

    private static T? Find<T>(Dictionary<uint, T> table, uint playingID)
    {
        lock (s_gate)
            return table.GetValueOrDefault(playingID);
    }

    private static bool AnswerSamples(uint playingID, Span<float> samples, uint channel)
    {
        if (Find(audioSamplesDelegates, playingID) is not { } fill)
            return false;
        samples.CopyTo(s_block);
        bool goesOn = fill(playingID, channel, s_block);
        s_block.CopyTo(samples);
        return goesOn;
    }

    private static void AnswerFormat(uint playingID, InputFormat audioFormat) =>
        Find(audioFormatDelegates, playingID)?.Invoke(playingID, audioFormat);

    private static void Describe(FloatPCMAudio audio, InputFormat format)
    {
        format.SampleRate = audio.SampleRate;
        format.ChannelMask = StandardChannelMask;
        format.ChannelCount = audio.ChannelCount;
        format.BitsPerSample = 32;
        format.BlockAlign = audio.ChannelCount * sizeof(float);
        format.IsInterleaved = false;
        format.IsFloat = true;
    }

    /// <summary>
    /// At the end of the data it only says so: the voice plays its last block and ends, and the main thread's tick learns
    /// of that as of any other sound. A stop would cut that block short.
    /// </summary>
    private static bool Feed(uint playingID, uint channel, float[] samples)
    {
        if (Find(FloatPCMAudioMap, playingID) is not { } audio)
            return false;
        int cursor = Find(FloatPCMAudioSampleIndexMap, playingID);
        for (int i = 0; i < samples.Length; i++)
        {
            long index = (long)(cursor + i) * audio.ChannelCount + channel;
            samples[i] = index < audio.AudioSamples.Length ? audio.AudioSamples[index] : 0;
        }
        if (channel + 1 < audio.ChannelCount)
            return true;

        cursor += samples.Length;
        lock (s_gate)
        {
            if (FloatPCMAudioSampleIndexMap.ContainsKey(playingID))
                FloatPCMAudioSampleIndexMap[playingID] = cursor;
        }
        return cursor < FloatPCMAudio.CountFrames(audio.AudioSamples.Length, audio.ChannelCount);
    }
}
