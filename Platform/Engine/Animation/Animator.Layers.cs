namespace Engine;

/// <summary>
/// Layers and their states. An unknown layer reads as zero and is not set. A state goes by its name or its full path
/// (<c>Layer.State</c>); for the layer -1 the first layer that has it is taken. Questions see an order at once; the bones
/// and the state behaviours follow in the next update.
/// </summary>
public sealed partial class Animator
{
    public int LayerCount => Machine?.Layers.Length ?? 0;

    public string GetLayerName(int layer) => LayerAt(layer)?.Plan.Name ?? "";

    /// <summary>-1 for a name that no layer has.</summary>
    public int GetLayerIndex(string name) => GetLayerIndex(StringToHash(name));

    internal int GetLayerIndex(int nameHash)
    {
        LayerMachine[] layers = Machine?.Layers ?? [];
        for (int i = 0; i < layers.Length; i++)
        {
            if (layers[i].Plan.NameHash == nameHash)
                return i;
        }
        return -1;
    }

    public float GetLayerWeight(int layer) => LayerAt(layer)?.Weight ?? 0;

    /// <summary>From 0 to 1; the first layer keeps 1. At 0 a layer's states go on, but it has no events.</summary>
    public void SetLayerWeight(int layer, float weight)
    {
        RequireFinite(weight, "weight of a layer");
        if (layer > 0 && LayerAt(layer) is { } found)
            found.Weight = Math.Clamp(weight, 0, 1);
    }

    public bool IsInTransition(int layer) => LayerAt(layer)?.IsInTransition ?? false;

    /// <summary>During a transition the state that is left.</summary>
    public AnimatorStateInfo GetCurrentStateInfo(int layer) => LayerAt(layer)?.CurrentInfo ?? default;

    public AnimatorStateInfo GetNextStateInfo(int layer) => LayerAt(layer)?.NextInfo ?? default;

    public AnimatorTransitionInfo GetTransitionInfo(int layer) => LayerAt(layer)?.TransitionInfo ?? default;

    /// <summary>The state's clip with its share of the layer. A state has one at most.</summary>
    public AnimatorClipInfo? GetCurrentClipInfo(int layer) =>
        LayerAt(layer) is { } found ? ClipOf(found.CurrentState, 1 - found.TransitionPart) : null;

    public AnimatorClipInfo? GetNextClipInfo(int layer) => LayerAt(layer) is { } found ? ClipOf(found.NextState, found.TransitionPart) : null;

    public bool HasState(int layer, int state) => LayerAt(layer)?.FindState(state) is not null;

    public void Play(string state, int layer = -1, float? normalizedTime = null) => Play(StringToHash(state), layer, normalizedTime);

    /// <summary>Goes to a state without a transition. Without a time, a state that plays already just goes on.</summary>
    public void Play(int state, int layer = -1, float? normalizedTime = null) => Play(state, layer, normalizedTime, inSeconds: false);

    public void PlayInFixedTime(int state, int layer = -1, float? seconds = null) => Play(state, layer, seconds, inSeconds: true);

    public void CrossFade(string state, float normalizedDuration, int layer = -1, float? normalizedTime = null) =>
        CrossFade(StringToHash(state), normalizedDuration, layer, normalizedTime);

    /// <summary>
    /// Fades to a state, over a part of the current state's length. Without a time, a state that plays already or is being
    /// faded to just goes on.
    /// </summary>
    public void CrossFade(int state, float normalizedDuration, int layer = -1, float? normalizedTime = null) =>
        CrossFade(state, normalizedDuration, layer, normalizedTime, inSeconds: false);

    public void CrossFadeInFixedTime(int state, float duration, int layer = -1, float? seconds = null) =>
        CrossFade(state, duration, layer, seconds, inSeconds: true);

    private void Play(int hash, int layer, float? start, bool inSeconds)
    {
        if (FindState(hash, layer) is not var (found, state))
            return;
        if (start is not null || found.IsInTransition || !ReferenceEquals(found.CurrentState, state))
            found.Play(state, ProgressAt(start, state, inSeconds));
    }

    private void CrossFade(int hash, float duration, int layer, float? start, bool inSeconds)
    {
        var info = new AnimatorTransitionInfo { Duration = RequireAmount(duration, "duration of a fade"), HasFixedDuration = inSeconds };
        if (FindState(hash, layer) is var (found, state) && (start is not null || !ReferenceEquals(found.NextState ?? found.CurrentState, state)))
            found.BeginTransition(state, ProgressAt(start, state, inSeconds), info);
    }

    private (LayerMachine Layer, StatePlan State)? FindState(int hash, int layer)
    {
        LayerMachine[] layers = Machine?.Layers ?? [];
        for (int i = 0; i < layers.Length; i++)
        {
            if ((layer == -1 || layer == i) && layers[i].FindState(hash) is { } state)
                return (layers[i], state);
        }
        if (layers.Length > 0)
            Log.Warning($"The animator of {Name} has no state with the hash {hash} on layer {layer}.", this);
        return null;
    }

    private LayerMachine? LayerAt(int layer) => Machine is { } machine && (uint)layer < (uint)machine.Layers.Length ? machine.Layers[layer] : null;

    private static double ProgressAt(float? start, StatePlan state, bool inSeconds) =>
        (double)RequireAmount(start ?? 0, "time at which a state starts") / (inSeconds ? state.Info.Length : 1);

    private static AnimatorClipInfo? ClipOf(StatePlan? state, float weight) =>
        state is { Clip.Content.ClipId: not 0 and var id } ? new AnimatorClipInfo(id, weight) : null;
}
