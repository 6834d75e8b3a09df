using Engine;

namespace SoundEngine;

/// <summary>Plays a timeline by the game's time.</summary>
public sealed class TimelinePlayer : SceneComponent
{
    public Timeline? Timeline;
    public bool PlayOnEnable = true;
    public bool Loop;

    private PlayableGraph? _graph;

    /// <summary>The time has been set, and the next frame is to show exactly that.</summary>
    private bool _hasJumped = true;
    private double _time;

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds from the start.</summary>
    public double Time => _time;

    /// <summary>From the start, or on from a pause.</summary>
    public void Play()
    {
        if (Timeline == null)
            return;
        _graph ??= new PlayableGraph(Timeline, GameObject);
        IsPlaying = true;
    }

    /// <summary>The clips get no more frames, and are told nothing else.</summary>
    public void Pause() => IsPlaying = false;

    public void Stop()
    {
        PlayableGraph? graph = _graph;
        (_graph, IsPlaying) = (null, false);
        graph?.LeaveAll();
        JumpTo(0);
    }

    public void JumpTo(double seconds) => (_time, _hasJumped) = (seconds > 0 ? seconds : 0, true);

    protected override void OnEnable()
    {
        if (PlayOnEnable)
            Play();
    }

    protected override void OnDisable() => Stop();

    protected override void Update()
    {
        if (!IsPlaying || Engine.Time.DeltaTime == 0)
            return;
        PlayableGraph graph = _graph!;
        if (!_hasJumped)
            _time += Engine.Time.DeltaTime;
        _hasJumped = false;
        graph.Evaluate(_time);
        if (_graph != graph)
            graph.LeaveAll(); // a clip has stopped the player, and those after it still got their frame
        else if (_time >= graph.Duration && Loop && graph.Duration > 0)
            _time %= graph.Duration;
        else if (_time >= graph.Duration)
            Stop();
    }
}
