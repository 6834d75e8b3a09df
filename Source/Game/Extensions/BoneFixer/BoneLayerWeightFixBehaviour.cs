using Engine;

namespace Core;

/// <summary>Gives some layers one weight while its state plays and another outside it, and fades between them in transitions.</summary>
public sealed class BoneLayerWeightFixBehaviour : StateBehaviour
{
    /// <summary>Not 0, at which a layer would lose its events.</summary>
    public const float MinLayerWeight = 1e-6f;

    public string[] layer_names = [];

    /// <summary>While the state plays.</summary>
    public float lhs = 1;

    /// <summary>Outside the state.</summary>
    public float rhs;

    private bool _ready;
    private int[] __layer_indices = [];

    protected override void Awake() => (lhs, rhs) = (Limit(lhs), Limit(rhs));

    protected override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (!_ready)
            __layer_indices = animator.GetLayerIndices(layer_names);
        _ready = true;
    }

    protected override void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer)
    {
        float weight = lhs;
        if (animator.IsInTransition(layer))
        {
            bool isLeft = animator.GetCurrentStateInfo(layer).FullPathHash == state.FullPathHash;
            (float from, float to) = isLeft ? (lhs, rhs) : (rhs, lhs);
            weight = Limit(from + Limit(animator.GetTransitionPart(layer)) * (to - from));
        }
        animator.SetLayerWeights(__layer_indices, weight);
    }

    protected override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) => animator.SetLayerWeights(__layer_indices, rhs);

    private static float Limit(float weight) => Math.Clamp(weight, MinLayerWeight, 1);
}
