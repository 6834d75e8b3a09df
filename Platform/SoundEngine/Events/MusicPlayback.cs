namespace SoundEngine;

/// <summary>A music container that plays. In a state for which it has no case it is silent, and waits for the next.</summary>
internal sealed class MusicPlayback : Playback
{
    private readonly EventPlayer _player;
    private readonly EventInstance _instance;
    private readonly MusicContainer _container;
    private readonly List<Playback> _leaving = [];
    private SoundNode? _case;
    private Playback? _playing;
    private bool _isPaused;
    private bool _isStopped;

    internal MusicPlayback(EventPlayer player, EventInstance instance, MusicContainer container)
    {
        _player = player;
        _instance = instance;
        _container = container;
        FollowState();
    }

    internal override SoundPlayback? Current
    {
        get
        {
            FollowState(); // a seek that follows a change of state means the new piece
            return _playing?.Current;
        }
    }

    internal override bool IsPaused => _isPaused;

    internal override void Apply(PlayingIdAction action, int milliseconds)
    {
        _isStopped |= action == PlayingIdAction.Stop;
        _isPaused = action == PlayingIdAction.Pause;
        _playing?.Apply(action, milliseconds);
        if (action == PlayingIdAction.Resume)
            return;
        foreach (Playback leaving in _leaving)
            leaving.Apply(PlayingIdAction.Stop, milliseconds);
    }

    internal override bool Update(float seconds)
    {
        FollowState();
        if (_playing?.Update(seconds) == false)
            _playing = null;
        for (int i = _leaving.Count - 1; i >= 0; i--)
        {
            if (!_leaving[i].Update(seconds))
                _leaving.RemoveAt(i);
        }
        return !_isStopped || _playing is not null || _leaving.Count > 0;
    }

    /// <summary>The old piece fades out while the new one begins with its first beat at full strength.</summary>
    private void FollowState()
    {
        SoundNode? wanted = _container.Cases.GetValueOrDefault(_player.State.State(_container.Group));
        if (_isStopped || wanted == _case)
            return;
        if (_playing is not null)
        {
            _playing.Apply(PlayingIdAction.Stop, _container.FadeMilliseconds);
            _leaving.Add(_playing);
        }
        _case = wanted;
        _playing = wanted is null ? null : _player.Start(wanted, _instance);
        if (_isPaused)
            _playing?.Apply(PlayingIdAction.Pause, 0);
    }
}
