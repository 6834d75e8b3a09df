using Engine.Native;

[assembly: Engine.EngineModule]

namespace SoundEngine;

/// <summary>
/// The sound engine's interface. Main thread only. Calls answer at once, but nothing of what they do is heard before
/// <see cref="Commit"/>. Times are milliseconds.
/// </summary>
public static partial class SoundSystem
{
    public const string Version = "1.0";

    /// <summary>The frames that an audio input is asked for at a time.</summary>
    public const int InputBlockFrames = 1024;

    /// <summary>The rest of the mixer's voices are for sources that play beside the events.</summary>
    private const int MostVoices = Mixer.MostVoices / 2;

    private static EventPlayer? _player;

    public static bool IsInitialized => _player is not null;

    /// <summary>Only stored: a phone would find its sound service through it.</summary>
    public static DeviceObject? Activity { get; set; }

    /// <summary>Only stored: <see cref="SoundOutput"/> decides whether the mix keeps real time.</summary>
    public static bool IsOffline { get; set; }

    public static SoundResult Init(SoundSettings settings)
    {
        if (_player is not null)
            return SoundResult.AlreadyInitialized;
        if (settings.MaxVoices is < 1 or > MostVoices)
            return SoundResult.InvalidParameter;
        _player = new EventPlayer(settings.MaxVoices);
        return SoundResult.Success;
    }

    /// <summary>Spatial audio is part of the engine, and ready when that is.</summary>
    public static SoundResult InitSpatialAudio() => _player is null ? SoundResult.NotInitialized : SoundResult.Success;

    /// <summary>There is no authoring tool to talk to.</summary>
    public static SoundResult InitCommunication() => SoundResult.NotSupported;

    /// <summary>Ends all sounds and forgets everything. The callbacks for their ends are left for one more delivery.</summary>
    public static void Terminate()
    {
        _player?.End();
        _player = null;
        ResetOutputs();
    }

    /// <summary>Hands the mixer all that was asked for since the last time, and learns what has ended.</summary>
    public static void Commit(float secondsSinceLast) => _player?.Commit(secondsSinceLast > 0 ? secondsSinceLast : 0);

    /// <summary>While silenced everything goes on unheard, so that nothing piles up for later.</summary>
    public static void Silence(bool silenced) => _player?.IsSilenced = silenced;
}
