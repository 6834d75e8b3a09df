namespace SoundEngine;

/// <summary>Tells of the beats, bars and rounds that a piece of music has passed.</summary>
internal sealed class BeatCounter
{
    /// <summary>Media is cut to whole frames: a beat that would begin in its last ones is the first of the next round.</summary>
    private const double Slack = 0.01;

    private readonly SoundDefinition _sound;
    private readonly int _frames;
    private readonly double _framesPerBeat;
    private readonly int _beatsInRound;
    private long _roundStart;
    private int _nextBeat;
    private bool _isOver;

    internal BeatCounter(SoundDefinition sound, SoundData data)
    {
        _sound = sound;
        _frames = data.Frames;
        _framesPerBeat = data.Rate * 60.0 / sound.Tempo;
        _beatsInRound = Math.Max((int)Math.Ceiling(_frames / _framesPerBeat - Slack), 1);
    }

    internal void JumpTo(long frame) => (_roundStart, _nextBeat, _isOver) = (0, (int)Math.Ceiling(frame / _framesPerBeat), false);

    internal void Tell(long position, EventInstance instance)
    {
        while (!_isOver)
        {
            if (_nextBeat >= _beatsInRound)
            {
                if (position < _roundStart + _frames)
                    return;
                instance.Tell(SoundCallbackType.MusicExit);
                (_roundStart, _nextBeat, _isOver) = (_roundStart + _frames, 0, !_sound.Loops);
                continue;
            }
            if (position <= _roundStart + _nextBeat * _framesPerBeat)
                return;
            if (_nextBeat == 0)
                instance.Tell(SoundCallbackType.MusicEntry);
            if (_nextBeat % _sound.BeatsPerBar == 0)
                instance.Tell(SoundCallbackType.MusicBar);
            instance.Tell(SoundCallbackType.MusicBeat);
            _nextBeat++;
        }
    }
}
