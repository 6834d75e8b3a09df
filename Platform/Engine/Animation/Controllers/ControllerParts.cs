namespace Engine;

/// <summary>A value by which a controller is steered. The default that fits its type counts.</summary>
[Serializable]
public sealed class AnimatorParameter
{
    public string Name = "";
    public AnimatorParameterType Type = AnimatorParameterType.Float;
    public float DefaultFloat;
    public int DefaultInt;
    public bool DefaultBool;

    public int NameHash => Animator.StringToHash(Name);
}

/// <summary>States of which one plays at a time, for a whole body or a part of it.</summary>
[Serializable]
public sealed class AnimatorLayer
{
    public string Name = "Base";

    /// <summary>At the start. The first layer always has the weight 1.</summary>
    public float Weight = 1;

    /// <summary>None for all that the clips move.</summary>
    public BoneMask? Mask;

    /// <summary>The layer starts in the first one.</summary>
    public AnimatorState[] States = [];

    /// <summary>Tried before a state's own transitions, and also while another transition is under way.</summary>
    public AnimatorTransition[] AnyStateTransitions = [];
}

[Serializable]
public sealed class AnimatorState
{
    public string Name = "";
    public string Tag = "";

    /// <summary>Without one the state lets the layers below it show.</summary>
    public AnimationClip? Clip;
    public float Speed = 1;

    /// <summary>A float parameter by which the speed is multiplied; empty for none.</summary>
    public string SpeedParameter = "";

    /// <summary>Of those that are due at the same time the first is taken.</summary>
    public AnimatorTransition[] Transitions = [];
    public StateBehaviour[] Behaviours = [];
}

/// <summary>Taken when all its conditions hold, and its exit time has come if it has one.</summary>
[Serializable]
public sealed class AnimatorTransition
{
    public string Name = "";

    /// <summary>The name of a state of the same layer.</summary>
    public string To = "";
    public AnimatorCondition[] Conditions = [];

    /// <summary>
    /// In rounds of the state that is left. Up to 1 it comes in every round of a clip that loops; otherwise it holds from
    /// then on.
    /// </summary>
    public float? ExitTime;
    public float Duration;

    /// <summary>The duration is in seconds, not in rounds of the state that is left.</summary>
    public bool HasFixedDuration = true;

    /// <summary>For a transition from any state: it may also start over the state that it leads to.</summary>
    public bool ToSelf;
}

public enum ConditionMode
{
    /// <summary>A bool is true, or a trigger is set.</summary>
    If,
    IfNot,
    Greater,
    Less,
    Equals,
    NotEqual,
}

public record struct AnimatorCondition(string Parameter, ConditionMode Mode = ConditionMode.If, float Threshold = 0);
