using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>What content files can set on an object: its stored fields, and the public properties of engine types.</summary>
internal static class StoredMembers
{
    private static readonly ConcurrentDictionary<Type, Dictionary<string, StoredMember>> Cache = new();

    /// <summary>Lets an area add members that are neither. Any thread.</summary>
    internal static event Action<Type, Dictionary<string, StoredMember>>? AddingMembers;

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
        AddingMembers?.Invoke(t, members);
        return members;
    });

    private static bool HasSetterForContent(PropertyInfo property)
    {
        Type owner = property.DeclaringType!;
        bool engineType = owner.Assembly.IsDefined(typeof(EngineModuleAttribute)) && owner != typeof(EngineObject) && owner != typeof(Component);
        return (engineType || owner.IsValueType)
            && property.SetMethod is { IsPublic: true }
            && property.GetIndexParameters().Length == 0
            && SerializedFields.IsStorable(property.PropertyType);
    }
}

internal sealed record StoredMember(Type Type, Action<object, object?> Set);
