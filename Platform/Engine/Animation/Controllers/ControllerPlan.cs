/*
 * Turns a controller's settings into records in which parameters, target states and behaviours are
 * array indices, and throws InvalidDataException for settings that cannot be played. The
 * constructor works in a fixed order: parameters, behaviours and the channel layout come first,
 * because planning the layers looks things up in all three. Layers then plan their states, and
 * these their transitions. Nothing here changes during play; the moving parts are kept by
 * LayerMachine and ParameterValues, which read the plan by index.
 */
namespace Engine;

/// <param name="Mask">Which places of a pose the layer may move; null for all.</param>
internal sealed record LayerPlan(string Name, float Weight, bool[]? Mask, StatePlan[] States, TransitionPlan[] FromAnyState)
{
    internal int NameHash { get; } = Animator.StringToHash(Name);
}

/// <param name="Info">Without what changes while the state plays.</param>
/// <param name="SpeedParameter">-1 for none.</param>
/// <param name="Behaviours">Places in <see cref="ControllerPlan.Behaviours"/>.</param>
internal sealed record StatePlan(AnimatorStateInfo Info, PlacedClip Clip, int SpeedParameter, TransitionPlan[] Transitions, int[] Behaviours);

/// <param name="To">A place among the layer's states.</param>
internal sealed record TransitionPlan(AnimatorTransitionInfo Info, int To, ConditionPlan[] Conditions, float? ExitTime, bool ToSelf);

internal readonly record struct ConditionPlan(int Parameter, ConditionMode Mode, float Threshold);

/// <summary>A controller that has been checked, with numbers in place of names. Shared by all animators that play it.</summary>
internal sealed class ControllerPlan
{
    private const string AnyState = "AnyState";
    private readonly Func<AnimationClip, AnimationClip> _chooseClip;

    /// <param name="chooseClip">The clip that is played in place of one that a state names.</param>
    internal ControllerPlan(AnimatorParameter[] parameters, AnimatorLayer[] layers, Func<AnimationClip, AnimationClip> chooseClip)
    {
        // Has to be set before the layout is built, because ContentOf calls it for each state.
        _chooseClip = chooseClip;
        // The array is copied but its parameter objects are not; ParameterValues reads their types
        // and defaults from here later.
        Parameters = [.. parameters];
        ParameterHashes = [.. parameters.Select(static p => p.NameHash)];
        RequireDistinct(parameters.Select(static p => p.Name), "parameters");
        AnimatorState[] states = [.. layers.SelectMany(static layer => layer.States)];
        // A behaviour that two states share gets one place, which PlanState finds again with
        // IndexOf. Empty entries are dropped in both places.
        Behaviours = [.. states.SelectMany(static state => state.Behaviours).Where(static b => b != null).Distinct()];
        // Covers the clips of all layers, so that poses of different layers have the same places.
        // Masks and placed clips depend on it, so it precedes the layers.
        Layout = new ChannelLayout(states.Select(ContentOf));
        Layers = [.. layers.Select(PlanLayer)];
    }

    internal static ControllerPlan Empty { get; } = new([], [], static clip => clip);

    internal AnimatorParameter[] Parameters { get; }

    internal int[] ParameterHashes { get; }

    /// <summary>The originals, each once however many states have it.</summary>
    internal StateBehaviour[] Behaviours { get; }

    internal ChannelLayout Layout { get; }

    internal LayerPlan[] Layers { get; }

    /// <summary>
    /// Used both for the layout and for the single state, so a state is placed with the same
    /// content that the layout was made from. A state without a clip counts as empty content.
    /// </summary>
    private ClipContent ContentOf(AnimatorState state) => state.Clip != null ? _chooseClip(state.Clip).Content : ClipContent.Nothing;

    private LayerPlan PlanLayer(AnimatorLayer layer, int index)
    {
        RequireDistinct(layer.States.Select(static s => s.Name), $"states of the layer '{layer.Name}'");
        RequireAmount(layer.Weight, $"The weight of the layer '{layer.Name}'");
        // A later layer's weight of 1.5 becomes 1, and a negative one has been refused above. The
        // mask is worked out once into a bool for each channel of the layout.
        return new LayerPlan(
            layer.Name,
            index == 0 ? 1 : Math.Min(layer.Weight, 1),
            layer.Mask == null ? null : [.. Layout.Channels.Select(channel => layer.Mask.Contains(channel.Path))],
            [.. layer.States.Select(state => PlanState(layer, state))],
            [.. layer.AnyStateTransitions.Select(transition => PlanTransition(layer, null, transition))]);
    }

    private StatePlan PlanState(AnimatorLayer layer, AnimatorState state)
    {
        // A speed of 0 passes and holds the state still; a negative one throws.
        RequireAmount(state.Speed, $"The speed of the state '{state.Name}'");
        ClipContent clip = ContentOf(state);
        // For the state Walk in the layer Base this is the hash of "Base.Walk", so states of the
        // same name in two layers have different paths.
        int fullPath = Animator.StringToHash($"{layer.Name}.{state.Name}");
        var info = new AnimatorStateInfo
        {
            NameHash = Animator.StringToHash(state.Name),
            PathHash = fullPath,
            FullPathHash = fullPath,
            Length = clip.RoundSeconds,
            Speed = state.Speed,
            TagHash = Animator.StringToHash(state.Tag),
            Loop = clip.Loops ? 1 : 0,
        };
        // An empty speed parameter gives -1, which LayerMachine reads as a factor of 1, while an
        // unknown name throws.
        return new StatePlan(
            info,
            Layout.Place(clip),
            string.IsNullOrEmpty(state.SpeedParameter) ? -1 : FindParameter(state.SpeedParameter),
            [.. state.Transitions.Select(transition => PlanTransition(layer, state, transition))],
            [.. state.Behaviours.Where(static b => b != null).Select(b => Array.IndexOf(Behaviours, b))]);
    }

    /// <summary>
    /// A null state to start from means a transition from any state.
    /// </summary>
    private TransitionPlan PlanTransition(AnimatorLayer layer, AnimatorState? from, AnimatorTransition transition)
    {
        string name = $"{from?.Name ?? AnyState} -> {transition.To}";
        // Only the same layer is searched, and its names are distinct by now, so at most one state
        // fits.
        int to = Array.FindIndex(layer.States, state => state.Name == transition.To);
        if (to < 0)
            throw new InvalidDataException($"The transition '{name}' leads to no state of the layer '{layer.Name}'.");
        // An empty list of conditions is always met, so without an exit time such a transition
        // would be due at once, whatever the parameters are.
        if (transition.Conditions.Length == 0 && transition.ExitTime is null)
            throw new InvalidDataException($"The transition '{name}' needs a condition or an exit time.");
        RequireAmount(transition.Duration, $"The duration of the transition '{name}'");
        // A missing exit time is tested as 0, which passes.
        RequireAmount(transition.ExitTime ?? 0, $"The exit time of the transition '{name}'");

        // The full path reads "Base.Walk -> Base.Run", or "AnyState -> Base.Run" from any state;
        // the short name leaves out the layer.
        var info = new AnimatorTransitionInfo
        {
            FullPathHash = Animator.StringToHash($"{(from is null ? AnyState : $"{layer.Name}.{from.Name}")} -> {layer.Name}.{transition.To}"),
            UserNameHash = Animator.StringToHash(transition.Name),
            NameHash = Animator.StringToHash(name),
            HasFixedDuration = transition.HasFixedDuration,
            Duration = transition.Duration,
            AnyState = from is null,
        };
        ConditionPlan[] conditions = [.. transition.Conditions.Select(c => new ConditionPlan(FindParameter(c.Parameter), c.Mode, c.Threshold))];
        return new TransitionPlan(info, to, conditions, transition.ExitTime, transition.ToSelf);
    }

    private int FindParameter(string name) => Array.FindIndex(Parameters, p => p.Name == name) is >= 0 and var index
        ? index
        : throw new InvalidDataException($"The controller has no parameter '{name}'.");

    private static void RequireDistinct(IEnumerable<string> names, string what)
    {
        // Names are grouped by hash, since parameters and states are looked up by hash during
        // play. Two different names with the same hash are therefore refused as well.
        if (names.GroupBy(static name => Animator.StringToHash(name)).FirstOrDefault(static same => same.Count() > 1) is { } clash)
            throw new InvalidDataException($"Two {what} cannot be told apart: '{string.Join("' and '", clash)}'.");
    }

    private static void RequireAmount(float value, string what)
    {
        // Written as a negation so that NaN, for which each comparison is false, is refused along
        // with negative and infinite values. Zero is allowed.
        if (!(value >= 0 && float.IsFinite(value)))
            throw new InvalidDataException($"{what} cannot be {value}.");
    }
}
