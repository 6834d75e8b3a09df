using System.Reflection;

namespace Engine;

/// <summary>The name under which a kind of settings is offered to people.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class VolumeMenuAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}

/// <summary>
/// Parameters that stand together in one field of a <see cref="VolumeComponent"/>; each is blended by itself. Content needs
/// a constructor without arguments, which may be private.
/// </summary>
public interface IVolumeParameterGroup;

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

    internal VolumeParameter[] ParameterArray => _parameters ??= FindParameters(this);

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
            members[field.Name] = OfVolumeSetting(field);
    }

    /// <summary>The fields that hold parameters or groups of them, in order of declaration.</summary>
    internal static IEnumerable<FieldInfo> FindParameterFields(Type owner) => owner
        .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Where(static field => field.FieldType.IsAssignableTo(typeof(VolumeParameter)) || field.FieldType.IsAssignableTo(typeof(IVolumeParameterGroup)))
        .OrderBy(static field => field.MetadataToken);

    /// <summary>Takes over what counts in another group of the same kind.</summary>
    private static void Override(IVolumeParameterGroup group, IVolumeParameterGroup given)
    {
        foreach ((VolumeParameter own, VolumeParameter other) in FindParameters(group).Zip(FindParameters(given)))
        {
            if (!other.IsOverridden)
                continue;
            own.CopyValue(other);
            own.IsOverridden = true;
        }
    }

    /// <summary>The object in the field stays; what the file gives counts from then on.</summary>
    private static StoredMember OfVolumeSetting(FieldInfo field)
    {
        if (!field.FieldType.IsAssignableTo(typeof(IVolumeParameterGroup)))
            return new(VolumeParameter.ValueTypeOf(field.FieldType), (target, value) => ((VolumeParameter)field.GetValue(target)!).Override(value));
        return new(field.FieldType, (target, value) =>
        {
            if (value is IVolumeParameterGroup given)
                Override((IVolumeParameterGroup)field.GetValue(target)!, given);
        });
    }

    private static VolumeParameter[] FindParameters(object owner) =>
    [
        .. FindParameterFields(owner.GetType())
            .Select(field => field.GetValue(owner)!)
            .SelectMany(static value => value is VolumeParameter parameter ? [parameter] : FindParameters(value)),
    ];
}
