using Engine;

namespace Core;

/// <summary>Tells the <see cref="BoneWeightFixManager"/> beside the animator how strongly its state plays.</summary>
public sealed class BoneStateWeightFixBehaviour : StateBehaviour
{
    /// <summary>By layer, how often the state plays there: a transition to itself enters it again before it is left.</summary>
    private readonly Dictionary<int, int> _layers = [];
    private readonly Dictionary<int, float> _weights = [];
    private Animator? _animator;
    private BoneWeightFixManager? _manager;

    /// <summary>From 0 to 1: the state's greatest share of any layer, by the weight of that layer.</summary>
    public float weight
    {
        get
        {
            float most = 0;
            foreach ((int layer, float share) in _weights)
                most = Math.Max(most, _animator != null ? share * _animator.GetLayerWeight(layer) : share);
            return most;
        }
    }

    protected override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        FindManager(animator);
        if (!_layers.TryAdd(layer, 1))
        {
            _layers[layer]++;
            return;
        }
        _weights[layer] = 0;
        if (_manager != null)
            _manager.Register(this);
    }

    protected override void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (!_weights.TryGetValue(layer, out float old))
            return;
        if (!animator.IsInTransition(layer))
            _weights[layer] = 1;
        else if (animator.GetNextStateInfo(layer).FullPathHash == state.FullPathHash)
            _weights[layer] = Math.Max(old, animator.GetTransitionPart(layer));
        else
            _weights[layer] = Math.Min(old, 1 - animator.GetTransitionPart(layer));
    }

    protected override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer)
    {
        FindManager(animator);
        if (_layers.GetValueOrDefault(layer) > 1)
        {
            _layers[layer]--;
            return;
        }
        _weights.Remove(layer);
        _layers.Remove(layer);
    }

    private void FindManager(Animator animator)
    {
        if (_animator == null)
            _animator = animator;
        if (_manager == null)
            _manager = _animator.GetComponent<BoneWeightFixManager>();
    }
}
