/*
 * Decides by reflection which fields make up an object's stored state, and remembers the answer
 * for each type. Of collects the fields level by level, IsStored judges a field by its marks, and
 * IsStorable judges the type it holds.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Tells which fields of a type are its stored state, base types first.</summary>
public static class SerializedFields
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Cache = new();
    private static readonly ConcurrentDictionary<Type, bool> Storable = new();

    /// <summary>
    /// Callers share the remembered array, so they must not change it.
    /// </summary>
    public static FieldInfo[] Of(Type type) => Cache.GetOrAdd(type, static t =>
    {
        var fields = new List<FieldInfo>();
        for (Type? level = t; level != null && level != typeof(object); level = level.BaseType)
        {
            const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
            // The walk goes from the type up to its bases, so inserting at the front puts base
            // fields first: for C : B : A the result is A, B, C. Taking only each level's own
            // fields avoids duplicates and also reaches the private fields of base types.
            fields.InsertRange(0, level.GetFields(own).Where(IsStored));
        }
        return [.. fields];
    });

    private static bool IsStored(FieldInfo field)
    {
#pragma warning disable SYSLIB0050 // the mark is used for its meaning here, not for the old formatters
        // These two rule a field out even if it carries the mark.
        if (field.IsInitOnly || field.IsNotSerialized)
            return false;
#pragma warning restore SYSLIB0050
        bool marked = field.IsPublic || field.IsDefined(typeof(SerializedAttribute), inherit: false);
        return marked && IsStorable(field.FieldType);
    }

    /// <summary>
    /// Numbers, texts, value records, engine objects, classes marked <see cref="SerializableAttribute"/>, and arrays,
    /// lists and ordered dictionaries of these. Everything else (delegates, other maps, wrappers) is run-time state wherever it stands.
    /// </summary>
    public static bool IsStorable(Type type)
    {
        if (Storable.TryGetValue(type, out bool known))
            return known;

        bool storable;
        // Only element and value types are followed, not the fields of a class, so a class that
        // holds a list of itself does not recurse without end. OrderedDictionary<string,
        // List<int>> passes by way of List<int> and int; Dictionary<string, int> reaches the last
        // case and fails as a generic class.
        if (type.IsArray)
            storable = IsStorable(type.GetElementType()!);
        else if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            storable = IsStorable(type.GetGenericArguments()[0]);
        else if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(OrderedDictionary<,>))
            storable = type.GetGenericArguments() is [var key, var value] && (key.IsEnum || key == typeof(int) || key == typeof(string)) && IsStorable(value);
        else if (typeof(Delegate).IsAssignableFrom(type) || type.IsPointer || type == typeof(object) || type.IsInterface)
            storable = false;
        else
            storable = type.IsValueType || type == typeof(string) || typeof(EngineObject).IsAssignableFrom(type)
                || type.IsDefined(typeof(SerializableAttribute), inherit: false) && !type.IsGenericType;
        Storable[type] = storable;
        return storable;
    }
}
