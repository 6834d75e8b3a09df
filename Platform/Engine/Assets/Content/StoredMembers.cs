using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>What content files can set on an object: its stored fields, and the public properties of engine types.</summary>
internal static class StoredMembers
{
    private static readonly ConcurrentDictionary<Type, Dictionary<string, StoredMember>> Cache = new();

    internal static Dictionary<string, StoredMember> Of(Type type) => Cache.GetOrAdd(type, static t =>
    {
        var members = new Dictionary<string, StoredMember>(StringComparer.Ordinal);
        foreach (PropertyInfo property in t.GetProperties(BindingFlags.Instance | BindingFlags.Public))
        {
            if (HasSetterForContent(property))
                members[property.Name] = new StoredMember(property.PropertyType, property.SetValue);
        }
        foreach (FieldInfo field in SerializedFields.Of(t))
        {
            // The hidden field of a property bears the property's name in angle brackets.
            string name = field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
            members.TryAdd(name, new StoredMember(field.FieldType, field.SetValue));
        }
        foreach (FieldInfo field in VolumeComponent.FindParameterFields(t))
            members[field.Name] = new StoredMember(VolumeParameter.ValueTypeOf(field.FieldType), (target, value) => ((VolumeParameter)field.GetValue(target)!).Override(value));
        return members;
    });

    private static bool HasSetterForContent(PropertyInfo property)
    {
        Type owner = property.DeclaringType!;
        bool engineType = owner.Assembly == typeof(EngineObject).Assembly && owner != typeof(EngineObject) && owner != typeof(Component);
        return (engineType || owner.IsValueType)
            && property.SetMethod is { IsPublic: true }
            && property.GetIndexParameters().Length == 0
            && SerializedFields.IsStorable(property.PropertyType);
    }
}

internal sealed record StoredMember(Type Type, Action<object, object?> Set);
