namespace Drovan.RenderPipeline.NPC;

/// <summary>A way out of a state, taken when all its conditions hold.</summary>
[Serializable]
public sealed class GPUSkinTransition
{
    /// <summary>The id of the state that follows.</summary>
    public int nextAnime;
    public bool hasExitTime;

    /// <summary>The share of each loop from which on the way is open. 1 is never reached.</summary>
    public float exitTime;
    public GPUSkinConditionBool[]? boolConditions;
    public GPUSkinConditionInt[]? intConditions;
    public GPUSkinConditionFloat[]? floatConditions;
    public GPUSkinConditionTrigger[]? triggerConditions;

    internal bool Passes(GPUSkinAnimator animator, float normalizedTime) =>
        !(hasExitTime && normalizedTime < exitTime)
        && AllHold(boolConditions, animator) && AllHold(triggerConditions, animator)
        && AllHold(intConditions, animator) && AllHold(floatConditions, animator);

    private static bool AllHold(ReadOnlySpan<GPUSkinCondition> conditions, GPUSkinAnimator animator)
    {
        foreach (GPUSkinCondition condition in conditions)
        {
            if (animator.GetParameterData(condition.conditionName) is not { } parameter || !condition.CompareTo(parameter))
                return false;
        }
        return true;
    }
}
