using System.Runtime.InteropServices;

namespace SoundEngine;

/// <summary>
/// The running sound engine. It carries out events at once, on the main thread, but only as far as its own books: the
/// mixer learns of it all with the next commit.
/// </summary>
internal sealed class EventPlayer
{
    private const int NoteReleaseMilliseconds = 60;
    private const int DisplacedFadeMilliseconds = 30;

    /// <summary>Goes on over a new start of the engine, so that an id that somebody has kept never means another sound.</summary>
    private static uint _lastPlayingId;

    private readonly int _mostVoices;
    private readonly List<EventInstance> _instances = [];
    private readonly Dictionary<uint, EventInstance> _instancesById = [];

    /// <summary>What has ended serves the next posts: every step of every figure is one.</summary>
    private readonly Stack<EventInstance> _spareInstances = [];
    private readonly Stack<SoundPlayback> _spareSounds = [];

    /// <summary>From a fixed seed: a run without a person sounds the same each time.</summary>
    private readonly Random _random = new(1);
    private int _voicesSinceCommit;

    internal EventPlayer(int mostVoices)
    {
        _mostVoices = mostVoices;
        State = new MixState(Banks);
    }

    internal BankShelf Banks { get; } = new();

    internal Soundscape Soundscape { get; } = new();

    internal MixState State { get; }

    /// <summary>Those of the last commit, or of the one under way.</summary>
    internal List<Voice> Voices { get; } = [];

    /// <summary>Everything goes on unheard.</summary>
    internal bool IsSilenced { get; set; }

    internal InputSamplesCallback? InputSamples { get; set; }

    internal InputFormatCallback? InputFormat { get; set; }

    internal EventInstance? Find(uint playingId) => _instancesById.GetValueOrDefault(playingId);

    /// <summary>An instance that has done nothing yet, and the actions of its event. Null, reported, when object or event is unknown.</summary>
    internal (EventInstance Instance, EventAction[] Actions)? Open(
        uint eventId, ulong objectId, SoundCallbackType types = 0, SoundCallback? callback = null, object? cookie = null)
    {
        if (!Soundscape.Objects.TryGetValue(objectId, out SoundObject? emitter))
        {
            SoundCallbacks.Report(MonitorCode.UnknownObject, $"Event {eventId} was posted on an object that is not registered", objectId: objectId);
            return null;
        }
        if (Banks.FindEvent(eventId) is not { } actions)
        {
            SoundCallbacks.Report(MonitorCode.EventNotFound, $"No loaded bank has the event {eventId}", objectId: objectId);
            return null;
        }

        do
            _lastPlayingId++;
        while (_lastPlayingId == 0 || _instancesById.ContainsKey(_lastPlayingId));
        EventInstance instance = _spareInstances.TryPop(out EventInstance? spare) ? spare : new EventInstance();
        instance.Begin(_lastPlayingId, eventId, emitter, types, callback, cookie);
        _instances.Add(instance);
        _instancesById.Add(instance.Id, instance);
        return (instance, actions);
    }

    internal void Run(EventInstance instance, EventAction[] actions)
    {
        foreach (EventAction action in actions)
            Run(instance, action);
    }

    /// <summary>A note ends the one of the same key that still sounds; without velocity that is all it does.</summary>
    internal void Run(EventInstance instance, EventAction[] actions, MidiMessage message)
    {
        if (message.Type is not (MidiMessageType.NoteOn or MidiMessageType.NoteOff))
            return;
        uint key = KeyOf(message);
        foreach (EventInstance other in _instances)
        {
            if (other.EventId == instance.EventId && other.Emitter == instance.Emitter)
                other.Apply(PlayingIdAction.Stop, NoteReleaseMilliseconds, key);
        }
        if (message.Type == MidiMessageType.NoteOff || message.Velocity == 0)
            return;
        instance.Note = message;
        foreach (EventAction action in actions)
        {
            if (action.Played is { } played && Start(played, instance) is { } playback)
                instance.Playbacks.Add((key, playback));
        }
    }

    /// <summary>Null when there is nothing to play.</summary>
    internal Playback? Start(SoundNode node, EventInstance instance) => node switch
    {
        SoundDefinition sound => StartSound(sound, instance),
        MusicContainer music => new MusicPlayback(this, instance, music),
        SwitchContainer choice when choice.Cases.TryGetValue(State.Switch(choice.Group, instance.Emitter), out SoundNode? chosen) =>
            Start(chosen, instance),
        _ => null,
    };

    internal void TakeBack(SoundPlayback ended) => _spareSounds.Push(ended);

    internal void StopAll()
    {
        foreach (EventInstance instance in _instances)
            instance.Apply(PlayingIdAction.Stop, 0);
    }

    /// <param name="seconds">The time since the last commit.</param>
    internal void Commit(float seconds)
    {
        State.Now += seconds;
        Voices.Clear();
        int kept = 0;
        for (int i = 0; i < _instances.Count; i++)
        {
            EventInstance instance = _instances[i];
            if (instance.Update(seconds))
            {
                _instances[kept++] = instance;
                continue;
            }
            Close(instance);
        }
        _instances.RemoveRange(kept, _instances.Count - kept);
        _voicesSinceCommit = 0;
        SoundOutput.Mixer.Commit(CollectionsMarshal.AsSpan(Voices));
        Banks.ReportDecodingErrors();
    }

    /// <summary>Every instance ends now; the mixer finishes their short fades by itself.</summary>
    internal void End()
    {
        StopAll();
        Commit(0);
        foreach (EventInstance instance in _instances)
            instance.Tell(SoundCallbackType.EndOfEvent);
    }

    /// <summary>Stands in the place of a sound's id for what a note has started. Never 0.</summary>
    private static uint KeyOf(MidiMessage message) => 1u << 16 | (uint)message.Channel << 8 | message.Note;

    private void Close(EventInstance instance)
    {
        _instancesById.Remove(instance.Id);
        instance.Tell(SoundCallbackType.EndOfEvent);
        if (instance.CallbackTypes != 0)
            return; // callbacks that are on their way still need it
        instance.Clear();
        _spareInstances.Push(instance);
    }

    private void Run(EventInstance instance, EventAction action)
    {
        switch (action.Kind)
        {
            case ActionKind.Play when Start(action.Played!, instance) is { } playback:
                playback.FadeIn(action.FadeMilliseconds);
                instance.Playbacks.Add((action.Target, playback));
                break;
            case ActionKind.Stop:
                ApplyToSound(PlayingIdAction.Stop, action, instance.Emitter);
                break;
            case ActionKind.Pause:
                ApplyToSound(PlayingIdAction.Pause, action, instance.Emitter);
                break;
            case ActionKind.Resume:
                ApplyToSound(PlayingIdAction.Resume, action, instance.Emitter);
                break;
            case ActionKind.State:
                State.SetState(action.Target, action.Choice);
                break;
            case ActionKind.Switch:
                State.SetSwitch(action.Target, action.Choice, instance.Emitter);
                break;
            case ActionKind.Parameter:
                State.SetParameter(action.Target, action.Value, action.FadeMilliseconds, action.IsGlobal ? null : instance.Emitter);
                break;
            case ActionKind.Mute:
                State.MutedBuses.Add(action.Target);
                break;
            case ActionKind.Unmute:
                State.MutedBuses.Remove(action.Target);
                break;
        }
    }

    private void ApplyToSound(PlayingIdAction change, EventAction action, SoundObject emitter)
    {
        foreach (EventInstance other in _instances)
        {
            if (action.IsGlobal || other.Emitter == emitter)
                other.Apply(change, action.FadeMilliseconds, action.Target);
        }
    }

    private SoundPlayback? StartSound(SoundDefinition sound, EventInstance instance)
    {
        SoundData? data = sound.IsInput ? null : PickMedia(sound, instance);
        if (data is null && !sound.IsInput || !HasVoice(instance) || !MakeRoom(sound, instance.Emitter))
            return null;

        DropForgotten(sound);
        float semitones = (_random.NextSingle() * 2 - 1) * sound.PitchSpread + (instance.Note?.Note - sound.RootNote ?? 0);
        SoundPlayback playback = _spareSounds.TryPop(out SoundPlayback? spare) ? spare : new SoundPlayback(this);
        playback.Begin(instance, sound, data, MathF.Pow(2, semitones / 12), MathF.Min(instance.Note?.Velocity / 127f ?? 1, 1));
        _voicesSinceCommit++;
        if (data is not null)
            instance.Tell(SoundCallbackType.Duration, (float)playback.Milliseconds);
        return playback;
    }

    private SoundData? PickMedia(SoundDefinition sound, EventInstance instance)
    {
        if (sound.Placeholder == 0)
            return sound.Media.Length > 0 ? sound.Media[_random.Next(sound.Media.Length)] : null;
        if (instance.ExternalMedia?.TryGetValue(sound.Placeholder, out SoundData? given) == true)
            return given;
        instance.Report(MonitorCode.ExternalSourceMissing, $"Event {instance.EventId} was posted without data for its placeholder");
        return null;
    }

    private bool HasVoice(EventInstance instance)
    {
        if (Voices.Count + _voicesSinceCommit < _mostVoices)
            return true;
        instance.Report(MonitorCode.VoiceStarving, $"No voice is free for event {instance.EventId}");
        return false;
    }

    /// <summary>
    /// As many plays as may be heard at a time may wait paused. Older ones have been forgotten, and would keep their voices for
    /// good.
    /// </summary>
    private static void DropForgotten(SoundDefinition sound)
    {
        int waiting = 0;
        for (int i = sound.Counted.Count - 1; i >= 0; i--)
        {
            if (sound.Counted[i].IsPaused && ++waiting > sound.Limit)
                sound.Counted[i].Apply(PlayingIdAction.Stop, 0);
        }
    }

    /// <summary>
    /// At a sound's limit the faintest play gives way, the oldest of equals; false when that would be the new one. Paused plays
    /// do not count, but need room again when they go on.
    /// </summary>
    internal bool MakeRoom(SoundDefinition sound, SoundObject emitter)
    {
        int playing = 0;
        foreach (SoundPlayback play in sound.Counted)
            playing += play.Voice.IsPlaying ? 1 : 0;
        if (sound.Limit == 0 || playing < sound.Limit)
            return true;
        (SoundPlayback? faintest, float least) = (null, float.MaxValue);
        foreach (SoundPlayback play in sound.Counted)
        {
            float audibility = play.Voice.IsPlaying ? play.Audibility : float.MaxValue;
            if (audibility < least)
                (faintest, least) = (play, audibility);
        }
        if (Soundscape.Hear(emitter, sound).Power < least)
            return false;
        faintest?.Apply(PlayingIdAction.Stop, DisplacedFadeMilliseconds);
        return true;
    }
}
