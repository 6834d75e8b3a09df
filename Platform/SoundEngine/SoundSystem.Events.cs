namespace SoundEngine;

public static partial class SoundSystem
{
    /// <summary>Answers a new playing id, or 0. An event that plays nothing ends with the next commit.</summary>
    public static unsafe uint PostEvent(uint eventId, ulong objectId, SoundCallbackType callbackTypes = 0, SoundCallback? callback = null,
        object? cookie = null, ReadOnlySpan<ExternalSource> externalSources = default)
    {
        if (_player?.Open(eventId, objectId, callbackTypes, callback, cookie) is not var (instance, actions))
            return 0;
        foreach (ExternalSource source in externalSources)
        {
            Span<byte> file = source.Address == 0 || source.Size > int.MaxValue ? [] : new Span<byte>((void*)source.Address, (int)source.Size);
            (instance.ExternalMedia ??= [])[source.Cookie] = _player.Banks.Decode($"from outside for event {eventId}", file);
        }
        _player.Run(instance, actions);
        return instance.Id;
    }

    /// <summary>Plays what the event plays as an instrument: pitched by each note, as loud as its velocity, until the note is off.</summary>
    public static uint PostMidi(uint eventId, ulong objectId, params ReadOnlySpan<MidiMessage> messages)
    {
        if (_player?.Open(eventId, objectId) is not var (instance, actions))
            return 0;
        foreach (MidiMessage message in messages)
            _player.Run(instance, actions, message);
        return instance.Id;
    }

    /// <summary>Who answers for the audio inputs that start from now on, on the audio thread.</summary>
    public static void SetInputCallbacks(InputSamplesCallback? samples, InputFormatCallback? format)
    {
        _player?.InputSamples = samples;
        _player?.InputFormat = format;
    }

    /// <summary><see cref="SoundIds.NoObject"/> once the playing id has ended.</summary>
    public static ulong GetObjectOf(uint playingId) => _player?.Find(playingId)?.Emitter.Id ?? SoundIds.NoObject;

    /// <summary>0 once the playing id has ended.</summary>
    public static uint GetEventOf(uint playingId) => _player?.Find(playingId)?.EventId ?? 0;

    public static void ExecuteAction(PlayingIdAction action, uint playingId, int transition)
    {
        if (Enum.IsDefined(action))
            _player?.Find(playingId)?.Apply(action, transition);
    }

    /// <summary>Ends what events have paused of a playing id; what was paused by the id itself waits on.</summary>
    public static void StopPaused(uint playingId) => _player?.Find(playingId)?.StopPaused();

    public static void StopAll() => _player?.StopAll();

    /// <summary>No callback comes afterwards, also none that was on its way.</summary>
    public static void CancelCallbacks(uint playingId) => _player?.Find(playingId)?.Callback = null;

    public static SoundResult Seek(uint playingId, int milliseconds) => Seek(playingId, milliseconds, 0);

    /// <param name="fraction">Of each sound's own length, 0 to 1.</param>
    public static SoundResult SeekToFraction(uint playingId, float fraction) =>
        fraction is >= 0 and <= 1 ? Seek(playingId, 0, fraction) : SoundResult.InvalidParameter;

    /// <param name="extrapolate">Evens out the bursts in which a device takes the mix.</param>
    public static SoundResult GetPlayPosition(uint playingId, out int milliseconds, bool extrapolate)
    {
        EventInstance? instance = _player?.Find(playingId);
        milliseconds = instance?.Leading?.Position(extrapolate) ?? -1;
        return instance is null ? NotFound : milliseconds >= 0 ? SoundResult.Success : SoundResult.NothingPlaying;
    }

    public static SoundResult GetSegmentInfo(uint playingId, SegmentInfo info, bool extrapolate)
    {
        if (_player?.Find(playingId) is not { } instance)
            return NotFound;
        return instance.Leading?.Describe(info, extrapolate) == true ? SoundResult.Success : SoundResult.NothingPlaying;
    }

    /// <summary>A playing id's value holds over its object's, and that over the one for all (<see cref="SoundIds.NoObject"/>).</summary>
    /// <param name="transition">Without one the value glides as the bank says, unless that is bypassed.</param>
    public static SoundResult SetParameter(uint parameter, float value, ulong objectId = SoundIds.NoObject, int transition = 0,
        bool bypassGlide = false)
    {
        SoundObject? target = FindObject(objectId);
        if (_player is null || target is null && objectId != SoundIds.NoObject)
            return NotFound;
        return _player.State.SetParameter(parameter, value, GlideOf(transition, bypassGlide), target);
    }

    public static SoundResult SetParameterOfPlayingId(uint parameter, float value, uint playingId, int transition = 0, bool bypassGlide = false) =>
        _player?.Find(playingId) is { } instance
            ? _player.State.SetParameter(parameter, value, GlideOf(transition, bypassGlide), instance.Emitter, instance)
            : NotFound;

    public static SoundResult SetState(uint group, uint state) => _player?.State.SetState(group, state) ?? SoundResult.NotInitialized;

    /// <summary>Counts for what starts afterwards.</summary>
    public static SoundResult SetSwitch(uint group, uint value, ulong objectId) =>
        FindObject(objectId) is { } target ? _player!.State.SetSwitch(group, value, target) : NotFound;

    private static int? GlideOf(int transition, bool bypassGlide) => transition > 0 ? transition : bypassGlide ? 0 : null;

    private static SoundResult Seek(uint playingId, int milliseconds, float fraction)
    {
        if (_player?.Find(playingId) is not { } instance)
            return NotFound;
        foreach ((_, Playback playback) in instance.Playbacks)
        {
            if (playback.Current is { } sound)
                sound.Seek(milliseconds + fraction * sound.Milliseconds);
        }
        return SoundResult.Success;
    }
}
