using Engine;

namespace Core;

/// <summary>Several layers of an animator at once. A name that it lacks has the index -1, on which nothing is set.</summary>
internal static class LayerWeights
{
    internal static int[] GetLayerIndices(this Animator animator, string[] names) => Array.ConvertAll(names, animator.GetLayerIndex);

    internal static void SetLayerWeights(this Animator animator, int[] layers, float weight)
    {
        foreach (int layer in layers)
            animator.SetLayerWeight(layer, weight);
    }

    /// <summary>How much of the layer's transition is done, from 0 to 1.</summary>
    internal static float GetTransitionPart(this Animator animator, int layer) => Math.Clamp(animator.GetTransitionInfo(layer).NormalizedTime, 0, 1);
}
