using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using Engine.Json;

namespace Ferrow;

/// <summary>A public property or field through which a type is written and read.</summary>
public sealed class PropertyMetadata(MemberInfo info)
{
    private readonly PropertyInfo? _property = info as PropertyInfo;
    private readonly FieldInfo? _field = info as FieldInfo;

    public MemberInfo Info { get; } = info;

    public string Name => Info.Name;

    public bool IsField => _field is not null;

    public Type Type => _field?.FieldType ?? _property!.PropertyType;

    public bool CanRead => IsField || _property!.GetMethod is { IsPublic: true };

    public bool CanWrite => IsField || _property!.SetMethod is { IsPublic: true };

    public object? GetValue(object target) => IsField ? _field!.GetValue(target) : _property!.GetValue(target);

    public void SetValue(object target, object? value)
    {
        if (IsField)
            _field!.SetValue(target, value);
        else
            _property!.SetValue(target, value);
    }
}

/// <summary>How a type can hold a JSON array. The items are JSON values where the type does not tell.</summary>
public sealed record ArrayMetadata(bool IsArray, bool IsList, Type ElementType);

/// <summary>How a type can hold a JSON object. The entries are JSON values where the type does not tell.</summary>
public sealed record ObjectMetadata(bool IsDictionary, Type ElementType, IReadOnlyDictionary<string, PropertyMetadata> Properties);

/// <summary>What the mappers know of types, worked out once a type. Any thread.</summary>
internal sealed class TypeMetadata(bool includeStaticFields)
{
    private readonly Dictionary<Type, IReadOnlyList<PropertyMetadata>> _properties = [];
    private readonly Dictionary<Type, ArrayMetadata> _arrays = [];
    private readonly Dictionary<Type, ObjectMetadata> _objects = [];

    internal IReadOnlyList<PropertyMetadata> GetProperties(Type type) => Get(_properties, type, ListProperties);

    internal ArrayMetadata GetArray(Type type) => Get(_arrays, type, static t => new ArrayMetadata(
        t.IsArray, typeof(IList).IsAssignableFrom(t), t.GetElementType() ?? FindItemType(t, typeof(int))));

    internal ObjectMetadata GetObject(Type type) => Get(_objects, type, t =>
    {
        var members = new Dictionary<string, PropertyMetadata>();
        foreach (PropertyMetadata member in GetProperties(t))
            members.TryAdd(member.Name, member); // a derived type's member comes before the one that it hides
        return new ObjectMetadata(typeof(IDictionary).IsAssignableFrom(t), FindItemType(t, typeof(string)), members);
    });

    private static T Get<T>(Dictionary<Type, T> cache, Type type, Func<Type, T> create)
    {
        lock (cache)
        {
            if (cache.TryGetValue(type, out T? known))
                return known;
        }
        T made = create(type);
        lock (cache)
            return cache.TryAdd(type, made) ? made : cache[type];
    }

    [SuppressMessage("Performance", "CA1859", Justification = "the cache's type")]
    private IReadOnlyList<PropertyMetadata> ListProperties(Type type)
    {
        BindingFlags fields = BindingFlags.Public | BindingFlags.Instance | (includeStaticFields ? BindingFlags.Static : 0);
        return
        [
            .. type.GetProperties().Where(p => p.GetIndexParameters().Length == 0).Select(p => new PropertyMetadata(p)),
            .. type.GetFields(fields).Select(f => new PropertyMetadata(f)),
        ];
    }

    /// <summary>The type of the indexer that takes one index of the given type.</summary>
    private static Type FindItemType(Type type, Type index) => type.GetProperties()
        .FirstOrDefault(p => p.GetIndexParameters() is [var parameter] && parameter.ParameterType == index)?.PropertyType ?? typeof(JsonValue);
}
