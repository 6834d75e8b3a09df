namespace SoundEngine;

/// <summary>What a post asks to be told, and what a callback tells.</summary>
[Flags]
public enum SoundCallbackType : uint
{
    None = 0,
    EndOfEvent = 1,

    /// <summary>The length of each piece of media that starts; of a loop, that of one round.</summary>
    Duration = 8,

    MusicBeat = 0x10,
    MusicBar = 0x20,

    /// <summary>A piece of music, or a round of it, begins.</summary>
    MusicEntry = 0x40,
    MusicExit = 0x80,

    /// <summary>Never told: banks have no grids, cues or sync points.</summary>
    MusicGrid = 0x100,
    MusicUserCue = 0x200,
    MusicSyncPoint = 0x400,
    MusicSyncAll = MusicBeat | MusicBar | MusicEntry | MusicExit | MusicGrid | MusicUserCue | MusicSyncPoint,

    /// <summary>These two ask for nothing more than is done anyway: every position can be asked for.</summary>
    SourcePlayPosition = 0x100000,
    MusicPlayPosition = 0x200000,
}

/// <param name="EstimatedDuration">Milliseconds; for <see cref="SoundCallbackType.Duration"/> only.</param>
public readonly record struct SoundCallbackInfo(uint PlayingId, uint EventId, ulong ObjectId, float EstimatedDuration = 0);

/// <summary>Runs on the main thread, in the late step of a frame.</summary>
public delegate void SoundCallback(object? cookie, SoundCallbackType type, SoundCallbackInfo info);

public enum PlayingIdAction
{
    Stop = 0,
    Pause = 1,
    Resume = 2,
}

/// <summary>Media in the caller's memory, for the placeholder that the cookie names. The post takes a copy.</summary>
public readonly record struct ExternalSource(uint Cookie, nint Address, uint Size);

public enum MidiMessageType : byte
{
    NoteOff = 0x80,
    NoteOn = 0x90,
}

/// <summary>Messages other than the two for notes do nothing.</summary>
/// <param name="Offset">Only stored: a message takes effect with the next commit.</param>
public readonly record struct MidiMessage(MidiMessageType Type, byte Channel, byte Note, byte Velocity, uint Offset = 0);

/// <summary>Where a piece of music stands. Positions and lengths in milliseconds, beats and bars in seconds.</summary>
public sealed class SegmentInfo
{
    public int CurrentPosition { get; internal set; }

    public int ActiveDuration { get; internal set; }

    public float BeatDuration { get; internal set; }

    public float BarDuration { get; internal set; }

    // A piece begins and ends with its media, is not planned ahead, and its grid is its bars.
    public int PreEntryDuration => 0;

    public int PostExitDuration => 0;

    public int RemainingLookAheadTime => 0;

    public float GridDuration => BarDuration;

    public float GridOffset => 0;
}
