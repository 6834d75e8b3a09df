namespace Drovan.RenderPipeline.NPC;

/// <summary>The condition's own value stands on the left: <see cref="Greater"/> holds while the parameter is below it.</summary>
public enum CompareFunction
{
    Greater = 0,
    Less = 1,
    Equals = 2,
    NotEqual = 3,
}

[Serializable]
public abstract class GPUSkinCondition
{
    /// <summary>The name of the parameter.</summary>
    public string conditionName = "";

    public abstract bool CompareTo(GPUSkinParameter parameter);

    private protected static bool Holds<T>(T value, CompareFunction compare, T parameter) where T : System.Numerics.INumber<T> => compare switch
    {
        CompareFunction.Greater => value > parameter,
        CompareFunction.Less => value < parameter,
        CompareFunction.Equals => value == parameter,
        CompareFunction.NotEqual => value != parameter,
        _ => false,
    };
}

[Serializable]
public sealed class GPUSkinConditionBool : GPUSkinCondition
{
    public bool value;

    public override bool CompareTo(GPUSkinParameter parameter) => value == parameter.defaultBool;
}

/// <summary>Uses the trigger up as soon as it is tested, even if a later condition of the transition fails.</summary>
[Serializable]
public sealed class GPUSkinConditionTrigger : GPUSkinCondition
{
    public override bool CompareTo(GPUSkinParameter parameter)
    {
        bool wasSet = parameter.defaultBool;
        parameter.defaultBool = false;
        return wasSet;
    }
}

[Serializable]
public sealed class GPUSkinConditionInt : GPUSkinCondition
{
    public int value;
    public CompareFunction compare;

    public override bool CompareTo(GPUSkinParameter parameter) => Holds(value, compare, parameter.defaultInt);
}

[Serializable]
public sealed class GPUSkinConditionFloat : GPUSkinCondition
{
    public float value;
    public CompareFunction compare;

    public override bool CompareTo(GPUSkinParameter parameter) => Holds(value, compare, parameter.defaultFloat);
}
