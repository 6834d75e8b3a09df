using Engine;

namespace Drovan.RenderPipeline.NPC;

public enum GPUSkinParameterType
{
    Float = 1,
    Int = 3,
    Bool = 4,
    Trigger = 9,
}

/// <summary>A value that transitions ask for. The "default" of its type is its present value; a trigger's is set while it waits.</summary>
[Serializable]
public sealed class GPUSkinParameter
{
    /// <summary>By which conditions find it.</summary>
    public string name = "";

    /// <summary>By which the animator's setters find it.</summary>
    public int nameHash;
    public GPUSkinParameterType type;
    public int defaultInt;
    public float defaultFloat;
    public bool defaultBool;

    /// <summary>For authoring: takes over a parameter of an animator controller.</summary>
    public void Parse(AnimatorParameter source)
    {
        (name, nameHash, type) = (source.Name, source.NameHash, (GPUSkinParameterType)source.Type);
        (defaultInt, defaultFloat, defaultBool) = (source.DefaultInt, source.DefaultFloat, source.DefaultBool);
    }
}
