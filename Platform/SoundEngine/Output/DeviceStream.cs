using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine;
using SDL;
using static SDL.SDL3;

namespace SoundEngine;

/// <summary>Float samples at 48 kHz to the system's default sound device, or from its default microphone. Any thread.</summary>
public sealed unsafe class DeviceStream : IDisposable
{
    private const string SilentDriver = "dummy";

    /// <summary>The sound system counts its users, but not safely from several threads.</summary>
    private static readonly Lock Gate = new();

    private SDL_AudioStream* _stream;
    private long _readAt = Stopwatch.GetTimestamp();

    /// <summary>The samples that the last reading has left.</summary>
    private int _left;

    /// <summary>How many more may come: up to a second's worth at once, else twice as many as time allows.</summary>
    private double _allowance = Mixer.Rate;

    private DeviceStream(SDL_AudioStream* stream) => _stream = stream;

    /// <summary>Samples that have been written and that the device has not taken yet.</summary>
    public int Queued => Math.Max(SDL_GetAudioStreamQueued(_stream), 0) / sizeof(float);

    /// <summary>The sound system runs on the driver that leads nowhere. Allocates nothing, for the audio thread's sake.</summary>
    internal static bool IsSilent =>
        System.Text.Ascii.Equals(MemoryMarshal.CreateReadOnlySpanFromNullTerminated(Unsafe_SDL_GetCurrentAudioDriver()), SilentDriver);

    /// <summary>The frames that the device takes at a time.</summary>
    public int PeriodFrames
    {
        get
        {
            SDL_AudioSpec spec;
            int frames;
            bool isKnown = SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(_stream), &spec, &frames) && spec.freq > 0;
            return isKnown ? (int)((long)frames * Mixer.Rate / spec.freq) : 0;
        }
    }

    /// <summary>
    /// The device has gone, and the stream has not been moved to another, or it never was one. It may go on moving samples:
    /// only the list of devices tells. Allocates nothing, for the audio thread's sake.
    /// </summary>
    public bool HasLostItsDevice
    {
        get
        {
            if (_stream == null)
                return true;
            SDL_AudioDeviceID device = SDL_GetAudioStreamDevice(_stream);
            ReadOnlySpan<byte> own = NameOf(device);
            int count = 0;
            SDL_AudioDeviceID* devices =
                SDL_IsAudioDevicePlayback(device) ? SDL_GetAudioPlaybackDevices(&count) : SDL_GetAudioRecordingDevices(&count);
            bool isListed = false;
            for (int i = 0; i < count; i++)
                isListed |= NameOf(devices[i]).SequenceEqual(own);
            SDL_free(devices);
            return !isListed;
        }
    }

    /// <summary>Without a device the stream leads nowhere, at the right pace, and the log says so. Null when even that fails.</summary>
    public static DeviceStream? OpenPlayback(int channels)
    {
        lock (Gate)
        {
            DeviceStream? stream = Open(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, channels);
            if (stream is null)
            {
                SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, SilentDriver, SDL_HintPriority.SDL_HINT_OVERRIDE);
                stream = Open(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, channels);
                SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
            }
            if (stream is null || IsSilent)
                Log.Warning("There is no sound device: the game runs without being heard.");
            return stream;
        }
    }

    /// <summary>Null when there is no sound device. A default that has gone still opens, as long as other streams are open.</summary>
    /// <param name="name">One of <see cref="List"/>; any other means the default device.</param>
    public static DeviceStream? TryOpenPlayback(int channels, string? name = null)
    {
        lock (Gate)
        {
            DeviceStream? stream = Open(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, channels, name);
            if (stream is not { HasLostItsDevice: true })
                return stream;
            stream.Dispose();
            return null;
        }
    }

    /// <summary>One channel. Null when there is no microphone.</summary>
    internal static DeviceStream? OpenRecording(string? name)
    {
        lock (Gate)
        {
            DeviceStream? stream = Open(SDL_AUDIO_DEVICE_DEFAULT_RECORDING, 1, name);
            if (stream is null || !IsSilent && !stream.HasLostItsDevice)
                return stream;
            stream.Dispose();
            return null;
        }
    }

    /// <summary>The names of the microphones or of the sound devices that there are now.</summary>
    public static string[] List(bool recording)
    {
        lock (Gate)
        {
            if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
                return [];
            string[] names = IsSilent ? [] : [.. DevicesByName(recording).Keys];
            ReleaseSystem();
            return names;
        }
    }

    public void Write(ReadOnlySpan<float> samples)
    {
        fixed (float* first = samples)
            SDL_PutAudioStreamData(_stream, (nint)first, samples.Length * sizeof(float));
    }

    /// <summary>
    /// Takes what has arrived, without waiting, and answers the count. A device without hardware may have more samples
    /// whenever it is asked, and would fill the memory with them: it is closed.
    /// </summary>
    internal int Read(Span<float> samples)
    {
        if (_stream == null)
            return 0;
        long now = Stopwatch.GetTimestamp();
        int available = Math.Max(SDL_GetAudioStreamAvailable(_stream), 0) / sizeof(float);
        double due = 2 * Mixer.Rate * Stopwatch.GetElapsedTime(_readAt, now).TotalSeconds;
        _allowance = Math.Min(_allowance, Mixer.Rate) + due - (available - _left);
        _readAt = now;
        if (_allowance < 0)
        {
            Dispose();
            return 0;
        }
        int count;
        fixed (float* first = samples)
            count = Math.Max(SDL_GetAudioStreamData(_stream, (nint)first, samples.Length * sizeof(float)), 0) / sizeof(float);
        _left = available - count;
        return count;
    }

    /// <summary>While it rests, nothing is taken from the device or handed to it.</summary>
    internal void SetResting(bool rests)
    {
        if (rests)
            SDL_PauseAudioStreamDevice(_stream);
        else
            SDL_ResumeAudioStreamDevice(_stream);
    }

    public void Dispose()
    {
        lock (Gate)
        {
            if (_stream == null)
                return;
            SDL_DestroyAudioStream(_stream);
            _stream = null;
            ReleaseSystem();
        }
    }

    /// <summary>
    /// The loss of a device waits among the window's events, and must be dealt with before the last user lets the sound
    /// system free that device. Only the window's thread may do so, if there is one.
    /// </summary>
    private static void ReleaseSystem()
    {
        if (Screen.Window is not null && !SDL_IsMainThread())
        {
            SDL_RunOnMainThread(&ReleaseAmongEvents, 0, wait_complete: false);
            return;
        }
        SDL_PumpEvents();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void ReleaseAmongEvents(nint _)
    {
        lock (Gate)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    private static ReadOnlySpan<byte> NameOf(SDL_AudioDeviceID device) =>
        MemoryMarshal.CreateReadOnlySpanFromNullTerminated(Unsafe_SDL_GetAudioDeviceName(device));

    /// <summary>The numbers hold only while the sound system runs.</summary>
    private static Dictionary<string, SDL_AudioDeviceID> DevicesByName(bool recording)
    {
        int count = 0;
        SDL_AudioDeviceID* devices = recording ? SDL_GetAudioRecordingDevices(&count) : SDL_GetAudioPlaybackDevices(&count);
        Dictionary<string, SDL_AudioDeviceID> named = [];
        for (int i = 0; i < count; i++)
        {
            if (SDL_GetAudioDeviceName(devices[i]) is { } name)
                named.TryAdd(name, devices[i]);
        }
        SDL_free(devices);
        return named;
    }

    private static DeviceStream? Open(SDL_AudioDeviceID device, int channels, string? name = null)
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return null;
        if (name is not null)
            device = DevicesByName(recording: device == SDL_AUDIO_DEVICE_DEFAULT_RECORDING).GetValueOrDefault(name, device);
        var spec = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = channels, freq = Mixer.Rate };
        SDL_AudioStream* opened = SDL_OpenAudioDeviceStream(device, &spec, null, 0);
        if (opened == null)
        {
            ReleaseSystem();
            return null;
        }
        SDL_ResumeAudioStreamDevice(opened);
        return new DeviceStream(opened);
    }
}
