using System.Numerics;
using Engine;

namespace Drovan.RenderPipeline.NPC;

/// <summary>One baked animation, which loops until a transition passes.</summary>
[Serializable]
public sealed class GPUSkinAnimationState(int stateID) : GPUSkinBaseState(stateID)
{
    public bool isEntryState;
    public string name = "";

    /// <summary>In seconds.</summary>
    public float duration;

    /// <summary>Its first texel in the animation texture.</summary>
    public Vector2 uv;

    /// <summary>Its number in a crowd's table.</summary>
    public int index;

    /// <summary>The first that passes is taken.</summary>
    public GPUSkinTransition[]? transitions;

    private GPUSkinAnimator animator = null!;

    public GPUSkinAnimationState()
        : this(0)
    {
    }

    /// <summary>Seconds since the present loop began.</summary>
    public float time { get; private set; }

    public float normalizedTime { get; private set; }

    public void Init(GPUSkinAnimator owner) => animator = owner;

    public override int Update()
    {
        time = duration > 0 ? (time + Time.DeltaTime) % duration : 0;
        normalizedTime = duration > 0 ? time / duration : 0;
        foreach (GPUSkinTransition transition in transitions ?? [])
        {
            if (transition.Passes(animator, normalizedTime))
                return transition.nextAnime;
        }
        return stateID;
    }

    public override void OnEnterState(int fromState)
    {
        time = 0;
        animator.SetUV(new Vector4(uv, (float)Time.Now, duration));
    }
}
