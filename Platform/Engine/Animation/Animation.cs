using System.Numerics;

namespace Engine;

/// <summary>
/// The older way to animate: clips by their names, without a controller. A clip that does not loop stops at its end and
/// leaves its last pose. Orders that name an unknown clip do nothing and answer false.
/// </summary>
[SingleComponent]
public sealed class Animation : ClipPlayer
{
    private readonly Queue<(AnimationState State, float FadeSeconds)> _queued = [];
    [Serialized] private AnimationClip? _clip;
    [Serialized] private AnimationClip?[] _clips = [];
    private AnimationState[]? _states;
    private Rig? _rig;

    /// <summary>By place, what was written last.</summary>
    private Vector4[] _written = [];

    /// <summary>The one that is played where no name is given. Setting it stops all.</summary>
    public AnimationClip? Clip
    {
        get => _clip != null ? _clip : null;
        set => (_clip, _states) = (value, null);
    }

    /// <summary>The others. Setting them stops all.</summary>
    public AnimationClip?[] Clips
    {
        get => [.. _clips];
        set => (_clips, _states) = ([.. value], null);
    }

    /// <summary><see cref="Clip"/> starts each time the component is enabled while nothing plays.</summary>
    [field: Serialized]
    public bool PlayAutomatically { get; set; } = true;

    [field: Serialized]
    public AnimationCullingType CullingType { get; set; }

    /// <summary>One for each name of a clip.</summary>
    public IReadOnlyList<AnimationState> States => BoundStates;

    public bool IsPlayingAny => Array.Exists(BoundStates, static state => state.IsPlaying);

    private AnimationState[] BoundStates
    {
        get
        {
            ThrowIfDestroyed();
            return _states ??= Bind();
        }
    }

    /// <param name="name">None for that of <see cref="Clip"/>.</param>
    public AnimationState? Find(string? name)
    {
        if (string.IsNullOrEmpty(name))
            name = _clip != null ? _clip.Name : null;
        foreach (AnimationState state in BoundStates)
        {
            if (state.Name == name)
                return state;
        }
        return null;
    }

    public bool IsPlaying(string name) => Find(name) is { IsPlaying: true };

    /// <summary>Stops the others. A clip that plays already goes on.</summary>
    public bool Play(string? name = null) => CrossFade(name, 0);

    /// <summary>Fades a clip in and the others out.</summary>
    public bool CrossFade(string? name, float seconds = 0.3f)
    {
        RequireAmount(seconds, "duration of a fade");
        if (Find(name) is not { } state)
            return false;
        _queued.Clear();
        CrossFade(state, seconds);
        return true;
    }

    /// <summary>The same, so that the fade is over when those that play have ended. One that loops never does.</summary>
    public bool CrossFadeQueued(string? name, float seconds = 0.3f)
    {
        RequireAmount(seconds, "duration of a fade");
        if (Find(name) is not { } state)
            return false;
        _queued.Enqueue((state, seconds));
        return true;
    }

    /// <summary>Fades a clip to a weight from 0 to 1 and leaves the others as they are.</summary>
    public bool Blend(string? name, float weight, float seconds = 0.3f)
    {
        RequireAmount(seconds, "duration of a fade");
        RequireAmount(weight, "weight of a clip");
        if (Find(name) is not { } state)
            return false;
        StartFromHereIfIdle();
        state.FadeTo(Math.Min(weight, 1), seconds);
        return true;
    }

    /// <summary>Stops and rewinds; the objects stay as they are.</summary>
    /// <param name="name">None for all clips.</param>
    public void Stop(string? name = null)
    {
        if (string.IsNullOrEmpty(name))
            _queued.Clear();
        ForNamed(name, static state => state.Stop());
    }

    /// <param name="name">None for all clips.</param>
    public void Rewind(string? name = null) => ForNamed(name, static state => state.Rewind());

    /// <summary>Poses the objects now. What no playing clip moves is left alone.</summary>
    public void Sample()
    {
        AnimationState[] states = BoundStates;
        Rig rig = _rig!;
        PoseMix mix = PoseMix.Scratch;
        mix.Clear(rig.Layout);
        foreach (AnimationState state in states)
            mix.Add(state.Clip, state.Progress, state.Weight, rig.RestAngles);
        rig.Rest.CopyTo(rig.Pose, 0);
        mix.LayOver(rig.Pose, 1);
        Vector4[] written = _written; // a callback may give the component other clips
        foreach (AnimationState state in states)
        {
            for (int i = 0; state.IsPlaying && i < state.Clip.Places.Length; i++)
            {
                int place = state.Clip.Places[i];
                rig.Write(place, written[place] = rig.Pose[place], state.Clip.Content.Tracks[i].Axes);
            }
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (PlayAutomatically && _clip != null && !IsPlayingAny)
            Play();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (_states is not null && !GameObject.ActiveInHierarchy)
            Stop();
    }

    private protected override void RunFrame()
    {
        if (_states is not { } states)
            return;
        StartQueued();
        if (!IsPlayingAny)
            return;

        bool anyEnds = false;
        foreach (AnimationState state in states)
        {
            if (!state.IsPlaying)
                continue;
            state.Advance(Time.DeltaTime, DueEvents);
            anyEnds |= state.IsOver;
        }
        if (anyEnds || CullingType == AnimationCullingType.AlwaysAnimate || IsSeen) // a last pose stays, seen or not
            Sample();
        foreach (AnimationState state in states)
        {
            if (state.IsOver)
                state.Stop();
        }
        DeliverEvents();
    }

    private void StartQueued()
    {
        if (!_queued.TryPeek(out var next))
            return;
        foreach (AnimationState state in BoundStates)
        {
            if (state.IsPlaying && (state.SecondsLeft > next.FadeSeconds || state == next.State))
                return;
        }
        _queued.Dequeue();
        CrossFade(next.State, next.FadeSeconds);
    }

    private void CrossFade(AnimationState goal, float seconds)
    {
        StartFromHereIfIdle();
        foreach (AnimationState state in BoundStates)
            state.FadeTo(state == goal ? 1 : 0, state == goal || state.IsPlaying ? seconds : 0);
    }

    /// <summary>A clip that fades in over nothing starts from the pose that is there.</summary>
    private void StartFromHereIfIdle()
    {
        if (IsPlayingAny)
            return;
        _rig!.ReadRest();
        for (int place = 0; place < _written.Length; place++)
        {
            // A turn that a clip has left cannot be taken apart again: the axis that it has turned is not the only one by then.
            if (Vector4.Distance(_rig.Rest[place], _written[place]) > 1e-5f)
                _rig.ReadRestAngles(place, _written[place]);
        }
    }

    private void ForNamed(string? name, Action<AnimationState> action)
    {
        foreach (AnimationState state in BoundStates)
        {
            if (string.IsNullOrEmpty(name) || state.Name == name)
                action(state);
        }
    }

    private AnimationState[] Bind()
    {
        _queued.Clear();
        AnimationClip[] clips = [.. _clips.Prepend(_clip).OfType<AnimationClip>().Where(static c => c != null).DistinctBy(static c => c.Name)];
        var layout = new ChannelLayout(clips.Select(static clip => clip.Content));
        _rig = new Rig(layout, Transform);
        _written = new Vector4[_rig.Rest.Length];
        FindRenderers();
        return [.. clips.Select(clip => new AnimationState(clip.Name, layout.Place(clip.Content)))];
    }
}
