using System.Reflection;

namespace Engine;

/// <summary>The name under which a kind of settings is offered to people.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class VolumeMenuAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>
/// A group of settings that scenes can change by place: its parameters are its fields. A <see cref="VolumeProfile"/>
/// holds the values of one place, a <see cref="Rendering.VolumeStack"/> what they amount to for a camera.
/// </summary>
public abstract class VolumeComponent : SettingsAsset
{
    private VolumeParameter[]? _parameters;

    /// <summary>When off, the whole group counts as if it were not there.</summary>
    public bool Active { get; set; } = true;

    /// <summary>In order of declaration.</summary>
    public IReadOnlyList<VolumeParameter> Parameters => ParameterArray;

    internal VolumeParameter[] ParameterArray => _parameters ??= FindParameters();

    public void SetAllOverridden(bool isOverridden)
    {
        foreach (VolumeParameter parameter in ParameterArray)
            parameter.IsOverridden = isOverridden;
    }

    /// <summary>The parameters stay this object's own: only what they hold is copied.</summary>
    protected override EngineObject CopyAsset()
    {
        var copy = (VolumeComponent)Activator.CreateInstance(GetType(), nonPublic: true)!;
        copy.Name = Name;
        copy.Active = Active;
        for (int i = 0; i < ParameterArray.Length; i++)
        {
            copy.ParameterArray[i].CopyValue(ParameterArray[i]);
            copy.ParameterArray[i].IsOverridden = ParameterArray[i].IsOverridden;
        }
        return copy;
    }

    /// <summary>A parameter that content names is overridden with that value.</summary>
    internal static void AddParameters(Type component, Dictionary<string, StoredMember> members)
    {
        foreach (FieldInfo field in FindParameterFields(component))
            members[field.Name] = new StoredMember(VolumeParameter.ValueTypeOf(field.FieldType), (target, value) => ((VolumeParameter)field.GetValue(target)!).Override(value));
    }

    /// <summary>The fields of a component's parameters, in order of declaration.</summary>
    internal static IEnumerable<FieldInfo> FindParameterFields(Type component) => component
        .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Where(static field => field.FieldType.IsAssignableTo(typeof(VolumeParameter)))
        .OrderBy(static field => field.MetadataToken);

    private VolumeParameter[] FindParameters() =>
        [.. FindParameterFields(GetType()).Select(field => (VolumeParameter)field.GetValue(this)!)];
}
