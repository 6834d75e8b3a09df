using System.Numerics;

namespace Engine;

/// <summary>
/// One animator's run of a controller. Moving on calls nobody: it only notes the callbacks and events that are due, so
/// those who receive them afterwards may do anything to the animator.
/// </summary>
internal sealed class StateMachine
{
    private readonly StateBehaviour[] _behaviours;
    private readonly Queue<StateNotice> _notices;

    internal StateMachine(ControllerPlan plan, Transform root, Queue<StateNotice> notices, Queue<AnimationEvent> events)
    {
        Plan = plan;
        Events = events;
        _notices = notices;
        Parameters = new ParameterValues(plan);
        Rig = new Rig(plan.Layout, root);
        Layers = [.. plan.Layers.Select((layer, index) => new LayerMachine(this, layer, index))];

        // A template never runs, and would never end the copies.
        _behaviours = root.GameObject.IsTemplate ? [] : [.. plan.Behaviours.Select(static b => EngineObject.Instantiate(b))];
        foreach (StateBehaviour behaviour in _behaviours)
            notices.Enqueue(new StateNotice(behaviour, StateMoment.Created));
    }

    internal ControllerPlan Plan { get; }

    internal ParameterValues Parameters { get; }

    internal Rig Rig { get; }

    internal LayerMachine[] Layers { get; }

    internal Queue<AnimationEvent> Events { get; }

    internal ReadOnlySpan<StateBehaviour> Behaviours => _behaviours;

    internal void Advance(double seconds)
    {
        foreach (LayerMachine layer in Layers)
            layer.Advance(seconds);
        Parameters.ResetUsedTriggers();
    }

    internal void WritePose()
    {
        Span<Vector4> pose = Rig.Pose;
        Rig.Rest.CopyTo(pose);
        foreach (LayerMachine layer in Layers)
        {
            if (layer.Weight > 0)
                layer.Mix().LayOver(pose, layer.Weight);
        }
        Rig.Write(pose);
    }

    /// <summary>Back to the first states and the defaults. The states that were playing are left.</summary>
    internal void Restart()
    {
        Parameters.Reset();
        foreach (LayerMachine layer in Layers)
            layer.Restart();
    }

    internal void EndBehaviours()
    {
        foreach (StateBehaviour behaviour in _behaviours)
            EngineObject.DestroyImmediate(behaviour);
    }

    internal void Notify(StatePlan state, StateMoment moment, in AnimatorStateInfo info, int layer)
    {
        foreach (int place in state.Behaviours)
        {
            if (place < _behaviours.Length)
                _notices.Enqueue(new StateNotice(_behaviours[place], moment, info, layer));
        }
    }
}
