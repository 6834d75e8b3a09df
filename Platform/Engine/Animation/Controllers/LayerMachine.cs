/*
 * Moves one layer through its states and mixes the pose that it shows. Outside a transition only
 * the current state plays; during one the next state plays beside it and takes its place at the
 * end. Advance cuts the given seconds into stretches, moves both states through each and queues
 * notices and events with the state machine, whose parameters decide which transitions are open.
 * Mix then weighs the two states, or a frozen pose and the next state, by how far the transition
 * has come.
 */
namespace Engine;

/// <summary>
/// Where one layer of an animator stands. An update is cut at the moments at which transitions begin and end, so the
/// outcome does not depend on how long the frames are.
/// </summary>
internal sealed class LayerMachine
{
    /// <summary>Ends an update in which exit times lead round and round.</summary>
    private const int MostTransitionsAtOnce = 32;

    private readonly StateMachine _machine;
    private readonly int _index;
    /// <summary>
    /// During a transition this is the state that is left. An empty next state is what marks that
    /// no transition is under way.
    /// </summary>
    private Playing _current;
    private Playing _next;
    private AnimatorTransitionInfo _transition;
    private double _transitionSeconds;
    private double _transitionElapsed;

    /// <summary>What the layer showed when a transition was cut short: the new one starts from there, without a jump.</summary>
    private PoseMix? _frozen;
    /// <summary>
    /// The frozen mix is kept for reuse, so this flag, and not null, tells whether it counts.
    /// </summary>
    private bool _isFrozen;

    internal LayerMachine(StateMachine machine, LayerPlan plan, int index)
    {
        (_machine, Plan, _index) = (machine, plan, index);
        Restart();
    }

    /// <summary>
    /// Progress is in rounds of the state. WasEntered delays the enter notice until the first move
    /// and pairs it with an exit notice; HasMoved turns true only once progress has really grown.
    /// </summary>
    private struct Playing(StatePlan? state, double progress)
    {
        internal readonly StatePlan? State = state;
        internal double Progress = progress;
        internal bool WasEntered;
        internal bool HasMoved;
    }

    internal LayerPlan Plan { get; }

    internal float Weight { get; set; }

    internal bool IsInTransition => _next.State is not null;

    internal StatePlan? CurrentState => _current.State;

    internal StatePlan? NextState => _next.State;

    internal AnimatorStateInfo CurrentInfo => InfoOf(_current);

    internal AnimatorStateInfo NextInfo => InfoOf(_next);

    internal AnimatorTransitionInfo TransitionInfo => IsInTransition ? _transition with { NormalizedTime = TransitionPart } : default;

    /// <summary>The next state's share of the pose.</summary>
    internal float TransitionPart => IsInTransition && _transitionSeconds > 0 ? (float)(_transitionElapsed / _transitionSeconds) : 0;

    /// <summary>By the hash of its name or of its full path.</summary>
    internal StatePlan? FindState(int hash)
    {
        foreach (StatePlan state in Plan.States)
        {
            if (state.Info.NameHash == hash || state.Info.FullPathHash == hash)
                return state;
        }
        return null;
    }

    internal void Restart()
    {
        Weight = Plan.Weight;
        if (Plan.States.Length > 0)
            Play(Plan.States[0], 0);
    }

    /// <summary>
    /// Switches without a blend. The states that were entered are told of their exit now, but the
    /// new one learns of its entry only when it is first moved.
    /// </summary>
    internal void Play(StatePlan state, double progress)
    {
        Leave(ref _current);
        Leave(ref _next);
        _isFrozen = false;
        _current = new Playing(state, progress);
    }

    /// <summary>
    /// Needs a current state. Cutting a running transition short makes its next state the current
    /// one, so the duration below is measured by that state.
    /// </summary>
    internal void BeginTransition(StatePlan to, double progress, in AnimatorTransitionInfo info)
    {
        if (IsInTransition)
            CutTransitionShort();
        _next = new Playing(to, progress);
        _transition = info;
        _transitionElapsed = 0;
        double rate = RateOf(_current.State!);
        // A duration in rounds is divided by the rate: 0.25 rounds at 0.5 rounds a second take 0.5
        // seconds. A state that stands still has no such rate, so its length stands for one round.
        _transitionSeconds = info.HasFixedDuration ? info.Duration : info.Duration * (rate > 0 ? 1 / rate : _current.State!.Info.Length);
    }

    internal void Advance(double seconds)
    {
        if (_current.State is null)
            return;

        // Conditions alone start one transition in an update: those that stay true would never let it end.
        bool mayStartAtOnce = true;
        // Each pass moves to the start of a transition, and on to its end if time allows. With 0.5
        // seconds, an exit due after 0.2 and a duration of 0.1, the next pass has 0.2 seconds left
        // for the new state.
        for (int taken = 0; ; taken++)
        {
            if (taken < MostTransitionsAtOnce && FindTransition(seconds, mayStartAtOnce, out double wait) is { } transition)
            {
                Move(wait);
                seconds -= wait;
                mayStartAtOnce &= transition.ExitTime is not null;
                // Marks the triggers before the next pass, in which this layer then reads them as
                // 0.
                _machine.Parameters.UseTriggers(transition.Conditions, _index);
                BeginTransition(Plan.States[transition.To], 0, transition.Info);
            }
            // With a duration of 0 nothing is left, so the transition ends in the pass that began
            // it.
            double left = _transitionSeconds - _transitionElapsed;
            if (!IsInTransition || seconds < left)
                break;
            Move(left);
            seconds -= left;
            EndTransition();
        }
        // Needed even with 0 seconds left, because moving tells a state just begun of its entry,
        // which must come before its update.
        Move(seconds);
        Notify(_current, StateMoment.Update);
        Notify(_next, StateMoment.Update);
    }

    /// <summary>What the layer shows, in the scratch mix.</summary>
    internal PoseMix Mix()
    {
        PoseMix mix = PoseMix.Scratch;
        mix.Clear(_machine.Plan.Layout);
        float part = TransitionPart;
        // The frozen pose stands in for the state that is left: at a part of 0.25 it weighs 0.75
        // and the next state 0.25.
        if (_isFrozen)
            mix.Add(_frozen!, 1 - part);
        else if (_current.State is { } current)
            mix.Add(current.Clip, _current.Progress, 1 - part, _machine.Rig.RestAngles, Plan.Mask);
        if (_next.State is { } next)
            mix.Add(next.Clip, _next.Progress, part, _machine.Rig.RestAngles, Plan.Mask);
        return mix;
    }

    /// <summary>The transition that is due first within the given time.</summary>
    private TransitionPlan? FindTransition(double seconds, bool mayStartAtOnce, out double wait)
    {
        TransitionPlan? first = null;
        wait = double.PositiveInfinity;
        StatePlan goal = _next.State ?? _current.State!;
        int fromAnyState = Plan.FromAnyState.Length;
        // During a transition the states' own transitions are left out, so only those from any
        // state can interrupt it.
        int count = fromAnyState + (IsInTransition ? 0 : goal.Transitions.Length);
        for (int i = 0; i < count; i++)
        {
            TransitionPlan candidate = i < fromAnyState ? Plan.FromAnyState[i] : goal.Transitions[i - fromAnyState];
            // One with an exit time must wait until no transition runs; one with conditions alone
            // is open only until the first such has been taken in this update.
            bool isAllowed = candidate.ExitTime is null ? mayStartAtOnce : !IsInTransition;
            if (!isAllowed || i < fromAnyState && !candidate.ToSelf && ReferenceEquals(Plan.States[candidate.To], goal))
                continue;
            double until = candidate.ExitTime is { } exitTime ? SecondsUntil(exitTime) : 0;
            // The strict comparison keeps the earlier candidate on a tie, which puts those from
            // any state first. Conditions are tested with the present values, even if the exit
            // time comes later in the update.
            if (until <= seconds && until < wait && _machine.Parameters.Meet(candidate.Conditions, _index))
                (first, wait) = (candidate, until);
        }
        return first;
    }

    private double SecondsUntil(double exitTime)
    {
        double progress = _current.Progress;
        // Moves the exit time to the round that counts: for 0.75 at progress 2.9 it becomes 3.75,
        // and at exactly 2.75 it stays due now.
        if (_current.State!.Clip.Content.Loops && exitTime <= 1 && progress > exitTime)
            exitTime += Math.Ceiling(progress - exitTime);
        // At a rate of 0 the division gives infinity, so the exit time is never within the update.
        return progress >= exitTime ? 0 : (exitTime - progress) / RateOf(_current.State);
    }

    private void Move(double seconds)
    {
        Move(ref _current, seconds);
        if (!IsInTransition)
            return;
        Move(ref _next, seconds);
        _transitionElapsed += seconds;
    }

    private void Move(ref Playing playing, double seconds)
    {
        if (!playing.WasEntered)
            Notify(playing, StateMoment.Enter);
        playing.WasEntered = true;

        double from = playing.Progress;
        playing.Progress = ClipContent.Step(from, seconds * RateOf(playing.State!));
        // A layer without weight keeps its progress but raises no events.
        if (Weight > 0)
            playing.State!.Clip.Content.CollectEvents(from, playing.Progress, !playing.HasMoved, _machine.Events);
        playing.HasMoved |= playing.Progress > from;
    }

    private void CutTransitionShort()
    {
        // Has to be taken first: it may contain the old frozen pose, which is cleared next, and
        // the state that EndTransition drops. It lies in the scratch mix, so it is copied.
        PoseMix shown = Mix();
        _frozen ??= new PoseMix();
        _frozen.Clear(_machine.Plan.Layout);
        _frozen.Add(shown, 1);
        EndTransition();
        // Set last, because EndTransition clears it.
        _isFrozen = true;
    }

    private void EndTransition()
    {
        // The next state moves over with its progress and flags, so it is not entered a second
        // time.
        Leave(ref _current);
        (_current, _next, _isFrozen) = (_next, default, false);
    }

    private void Leave(ref Playing playing)
    {
        // A state replaced before it ever moved was not told of its entry, so it gets no exit
        // either.
        if (playing.WasEntered)
            Notify(playing, StateMoment.Exit);
        playing = default;
    }

    private void Notify(in Playing playing, StateMoment moment)
    {
        if (playing.State is { Behaviours.Length: > 0 } state)
            _machine.Notify(state, moment, InfoOf(playing), _index);
    }

    /// <summary>
    /// A negative parameter counts as 0: the state stops instead of running backwards.
    /// </summary>
    private float MultiplierOf(StatePlan state) => state.SpeedParameter < 0 ? 1 : (float)Math.Max(0, _machine.Parameters[state.SpeedParameter]);

    /// <summary>Rounds a second.</summary>
    private double RateOf(StatePlan state) => (double)state.Info.Speed * MultiplierOf(state) / state.Info.Length;

    private AnimatorStateInfo InfoOf(in Playing playing) => playing.State is { } state
        ? state.Info with { NormalizedTime = (float)playing.Progress, SpeedMultiplier = MultiplierOf(state) }
        : default;
}
