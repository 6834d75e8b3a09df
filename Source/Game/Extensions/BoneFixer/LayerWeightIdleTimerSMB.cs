/*
 * Keeps a timer from 0 (idle) to 1 and writes it to one group of layers and its complement to
 * another. OnStateUpdate sets it outright while the target layer is settled and moves it by
 * transition progress otherwise. Entering a state restarts the progress count, and Initialise
 * looks up hash and indices before first use.
 */
using Core;
using Engine;

namespace Game;

/// <summary>
/// Gives some layers the weight 0 while a target layer idles and 1 otherwise, and others the opposite; the change is spread
/// over the transition. It must stand on the states of the target layer. <see cref="BaseLayerIdleWeightController"/> does
/// the same as a component.
/// </summary>
public sealed class LayerWeightIdleTimerSMB : StateBehaviour
{
    private const float LeastInvertedWeight = 1e-4f;
    private const float NoTransition = -1;

    public int targetLayerIndex;
    public string idleStateName = "Idle Stand";
    public string[] layer_names = [];
    public string[] layer_invert_names = [];

    private int[] _layerIndices = [];
    private int[] _layerInvertIndices = [];
    private bool _ready;
    private int _idleShortHash;
    private float _timer01;
    private float _lastTransitionNorm = NoTransition;
    private int _lastUpdateFrame = -1;

    /// <summary>
    /// Lasts until the next counted update outside a transition, which writes 0 or 1 again.
    /// </summary>
    public void ForceWeights(Animator animator, float target)
    {
        Initialise(animator);
        Write(animator, Math.Clamp(target, 0, 1));
    }

    protected override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        Initialise(animator);
        // The first update after an entry therefore only notes the progress and adds nothing.
        _lastTransitionNorm = NoTransition;
    }

    protected override void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer)
    {
        // An instance may be called for several states in one frame; only the first call for the
        // target layer counts.
        if (layer != targetLayerIndex || _lastUpdateFrame == Time.FrameCount)
            return;
        _lastUpdateFrame = Time.FrameCount;
        Initialise(animator);
        if (!animator.IsInTransition(layer))
        {
            Write(animator, animator.GetCurrentStateInfo(layer).NameHash == _idleShortHash ? 0 : 1);
            _lastTransitionNorm = NoTransition;
            return;
        }

        float part = animator.GetTransitionPart(layer);
        // Progress 0.1, then 0.4 gives 0 and then 0.3, so a timer of 1 going to idle falls to 0.7.
        // Falling progress counts as 0, so the timer cannot run backwards.
        float delta = _lastTransitionNorm >= 0 ? Math.Max(part - _lastTransitionNorm, 0) : 0;
        _lastTransitionNorm = part;
        bool toIdle = animator.GetNextStateInfo(layer).NameHash == _idleShortHash;
        Write(animator, Math.Clamp(_timer01 + (toIdle ? -delta : delta), 0, 1));
    }

    private void Initialise(Animator animator)
    {
        // Names are resolved once per instance; later changes to them have no effect.
        if (_ready)
            return;
        _ready = true;
        _layerIndices = animator.GetLayerIndices(layer_names);
        _layerInvertIndices = animator.GetLayerIndices(layer_invert_names);
        _idleShortHash = Animator.StringToHash(idleStateName);
    }

    private void Write(Animator animator, float timer)
    {
        _timer01 = timer;
        animator.SetLayerWeights(_layerIndices, timer);
        // The inverted layers never reach 0: a timer of 0.3 gives them 0.7, but a timer of 1 gives
        // 0.0001.
        animator.SetLayerWeights(_layerInvertIndices, Math.Max(1 - timer, LeastInvertedWeight));
    }
}
