namespace SoundEngine;

/// <summary>One post of an event. It lasts as long as something that it has started, and may then serve another post.</summary>
internal sealed class EventInstance
{
    internal uint Id { get; private set; }

    internal uint EventId { get; private set; }

    internal SoundObject Emitter { get; private set; } = null!;

    internal SoundCallbackType CallbackTypes { get; private set; }

    /// <summary>Null also once it has been cancelled.</summary>
    internal SoundCallback? Callback { get; set; }

    internal object? Cookie { get; private set; }

    /// <summary>The media for each placeholder; null for one whose data was damaged.</summary>
    internal Dictionary<uint, SoundData?>? ExternalMedia { get; set; }

    /// <summary>The message that started it, when it is a note.</summary>
    internal MidiMessage? Note { get; set; }

    internal ParameterValues Parameters { get; } = new();

    /// <summary>Each with the id of what its action has named.</summary>
    internal List<(uint Node, Playback Playback)> Playbacks { get; } = new(1);

    /// <summary>The sound that stands for the instance where one position is asked for.</summary>
    internal SoundPlayback? Leading
    {
        get
        {
            foreach ((_, Playback playback) in Playbacks)
            {
                if (playback.Current is { } sound)
                    return sound;
            }
            return null;
        }
    }

    internal void Begin(uint id, uint eventId, SoundObject emitter, SoundCallbackType types, SoundCallback? callback, object? cookie) =>
        (Id, EventId, Emitter, CallbackTypes, Callback, Cookie) = (id, eventId, emitter, types, callback, cookie);

    /// <summary>Leaves nothing of an ended post for the next one.</summary>
    internal void Clear()
    {
        (Emitter, Callback, Cookie, ExternalMedia, Note) = (null!, null, null, null, null);
        Parameters.Clear();
    }

    /// <param name="node">Only what an action has started under this id; 0 for everything.</param>
    internal void Apply(PlayingIdAction action, int milliseconds, uint node = 0)
    {
        foreach ((uint started, Playback playback) in Playbacks)
        {
            if (node != 0 && started != node)
                continue;
            playback.Apply(action, milliseconds);
            playback.IsHeld = action == PlayingIdAction.Pause && (node == 0 || playback.IsHeld);
        }
    }

    /// <summary>Ends what only events have paused.</summary>
    internal void StopPaused()
    {
        foreach ((_, Playback playback) in Playbacks)
        {
            if (playback.IsPaused && !playback.IsHeld)
                playback.Apply(PlayingIdAction.Stop, 0);
        }
    }

    /// <summary>False when nothing is left to play.</summary>
    internal bool Update(float seconds)
    {
        for (int i = 0; i < Playbacks.Count; i++)
        {
            if (!Playbacks[i].Playback.Update(seconds))
                Playbacks.RemoveAt(i--);
        }
        return Playbacks.Count > 0;
    }

    internal void Tell(SoundCallbackType type, float duration = 0)
    {
        if (Callback is not null && (CallbackTypes & type) != 0)
            SoundCallbacks.Queue(this, type, duration);
    }

    internal void CallBack(SoundCallbackType type, float duration) =>
        Callback?.Invoke(Cookie, type, new SoundCallbackInfo(Id, EventId, Emitter.Id, duration));

    internal void Report(MonitorCode code, string text) => SoundCallbacks.Report(code, text, Id, Emitter.Id);
}
