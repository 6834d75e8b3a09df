namespace SoundEngine;

/// <summary>A sound with its voice. Once it has ended, it goes back to the player for another sound.</summary>
internal sealed class SoundPlayback : Playback
{
    private const float GainBehindSurface = 0.4f;

    /// <summary>The time in which a surface takes effect, or loses it.</summary>
    private const float MufflingSeconds = 0.15f;

    private readonly EventPlayer _player;
    private readonly DataSource _media = new();
    private EventInstance _instance = null!;
    private SoundDefinition _sound = null!;
    private SoundData? _data;
    private float _gain;
    private BeatCounter? _beats;
    private float _muffling;

    internal SoundPlayback(EventPlayer player)
    {
        _player = player;
        Voice = new Voice(_media);
    }

    internal Voice Voice { get; }

    internal override SoundPlayback Current => this;

    internal override bool IsPaused => Voice.IsPaused;

    /// <summary>The power that reaches the listener, as far as the place decides.</summary>
    internal float Audibility => _player.Soundscape.Hear(_instance.Emitter, _sound).Power;

    /// <summary>Of one round, as it is heard; 0 for an audio input.</summary>
    internal double Milliseconds => (_data?.Seconds ?? 0) * 1000 / Voice.Pitch;

    /// <param name="data">Null for an audio input.</param>
    internal void Begin(EventInstance instance, SoundDefinition sound, SoundData? data, float pitch, float gain)
    {
        (_instance, _sound, _data, _gain, _muffling, IsHeld) = (instance, sound, data, gain, 0, false);
        _beats = data is not null && sound.Tempo > 0 ? new BeatCounter(sound, data) : null;
        SampleSource source = data is null ? new InputSource(instance.Id, _player.InputSamples, _player.InputFormat) : _media.Load(data, sound.Loops);
        Voice.Renew(source, pitch, sound.Range > 0);
        if (sound.Limit > 0)
            sound.Counted.Add(this);
    }

    internal override void Apply(PlayingIdAction action, int milliseconds)
    {
        if (action == PlayingIdAction.Stop)
            Voice.Stop(milliseconds);
        else if (action == PlayingIdAction.Pause)
            Voice.Pause(milliseconds);
        else if (IsPaused)
            GoOn(milliseconds);
    }

    internal override bool Update(float seconds)
    {
        bool hasEnded = Voice.HasEnded;
        if (!Voice.IsStopping)
            _beats?.Tell(Voice.Position, _instance);
        if (hasEnded)
        {
            if (Voice.Error is { } error)
                _instance.Report(MonitorCode.SourceFailed, $"A source has failed: {error.Message.TrimEnd('.')}");
            End();
            return false;
        }

        Hearing heard = _player.Soundscape.Hear(_instance.Emitter, _sound);
        float change = Voice.IsInMixer ? seconds / MufflingSeconds : 1;
        _muffling = Math.Clamp(_muffling + (heard.IsBehindSurface ? change : -change), 0, 1);
        float gain = _player.IsSilenced ? 0 : _gain * _player.State.GainOf(_sound, _instance) * float.Lerp(1, GainBehindSurface, _muffling);
        Voice.SetGains(heard.Left * gain, heard.Right * gain, _muffling);
        _player.Voices.Add(Voice);
        return true;
    }

    /// <summary>Beyond its end a loop goes round, and any other sound ends.</summary>
    internal void Seek(double milliseconds)
    {
        if (_data is null || Voice.IsStopping)
            return;
        long frame = (long)Math.Round(Math.Max(milliseconds, 0) / Milliseconds * _data.Frames);
        frame = _sound.Loops ? frame % _data.Frames : Math.Min(frame, _data.Frames);
        Voice.Seek(frame);
        _beats?.JumpTo(frame);
    }

    /// <summary>Milliseconds into the current round.</summary>
    internal int Position(bool extrapolate)
    {
        double position = Voice.Position * 1000.0 / Voice.Source.Rate / Voice.Pitch;
        if (extrapolate && Voice.IsInMixer && Voice.IsPlaying)
            position = Math.Max(position + SoundOutput.SecondsSinceMix * 1000, 0);
        if (_data is not null)
            position = _sound.Loops ? position % Milliseconds : Math.Min(position, Milliseconds);
        return (int)Math.Round(position);
    }

    /// <summary>False for what is no music.</summary>
    internal bool Describe(SegmentInfo info, bool extrapolate)
    {
        if (_beats is null)
            return false;
        info.CurrentPosition = Position(extrapolate);
        info.ActiveDuration = (int)Math.Round(Milliseconds);
        info.BeatDuration = 60 / _sound.Tempo / Voice.Pitch;
        info.BarDuration = info.BeatDuration * _sound.BeatsPerBar;
        return true;
    }

    /// <summary>Where there is no place for it any more, it ends.</summary>
    private void GoOn(int milliseconds)
    {
        if (!_player.MakeRoom(_sound, _instance.Emitter))
        {
            Voice.Stop(milliseconds: 0);
            return;
        }
        Voice.Resume(milliseconds);
        if (_sound.Counted.Remove(this))
            _sound.Counted.Add(this); // as the youngest, or the next that goes on would take its place
    }

    /// <summary>Lets go of the media, whose bank may be unloaded while this waits.</summary>
    private void End()
    {
        _sound.Counted.Remove(this);
        (_instance, _sound, _data, _beats) = (null!, null!, null, null);
        _media.Unload();
        _player.TakeBack(this);
    }
}
