using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text.Json;
using Engine.Json;

namespace Ferrow;

/// <summary>
/// Reads JSON values into objects of given types. Scalars that a type does not take as they are go through importers,
/// the callers' own before the built-in ones. Any thread. Every misfit is a <see cref="JsonException"/>.
/// </summary>
internal sealed class JsonObjectReader(TypeMetadata types)
{
    private static readonly Dictionary<(Type Source, Type Target), Func<object, object>> BaseImporters = CreateBaseImporters();

    private readonly ConcurrentDictionary<(Type Source, Type Target), Func<object, object?>> _importers = new();
    private readonly ConcurrentDictionary<(Type Target, Type Source), MethodInfo?> _conversions = new();

    internal void Register(Type source, Type target, Func<object, object?> importer) => _importers[(source, target)] = importer;

    internal void ClearImporters() => _importers.Clear();

    internal object? Read(JsonValue? value, Type type, bool skipUnknownMembers)
    {
        Type target = Nullable.GetUnderlyingType(type) ?? type;
        if (value is null)
        {
            if (type.IsValueType && target == type)
                throw new JsonException($"Can't assign null to an instance of type {type}");
            return null;
        }
        if (target == typeof(JsonValue))
            return value;
        if (target == typeof(object))
            return value.ToPlain();
        return value.Kind switch
        {
            JsonKind.Array => ReadArray(value, target, skipUnknownMembers),
            JsonKind.Object or JsonKind.None => ReadObject(value, target, skipUnknownMembers),
            _ => ReadScalar(value.ToPlain(), target),
        };
    }

    private static Dictionary<(Type Source, Type Target), Func<object, object>> CreateBaseImporters()
    {
        var table = new Dictionary<(Type Source, Type Target), Func<object, object>>();

        // Which of the three kinds a number has in JSON depends on its value: a member takes every kind that can hold
        // what the member holds.
        Add(typeof(int), typeof(byte), typeof(ulong), typeof(long), typeof(sbyte), typeof(short), typeof(ushort), typeof(uint), typeof(float), typeof(double), typeof(decimal));
        Add(typeof(long), typeof(uint), typeof(ulong), typeof(float), typeof(double), typeof(decimal));
        Add(typeof(double), typeof(float), typeof(decimal));
        Add(typeof(string), typeof(char), typeof(DateTime));
        table.Add((typeof(string), typeof(DateTimeOffset)), static text => DateTimeOffset.Parse((string)text, CultureInfo.InvariantCulture));
        return table;

        void Add(Type source, params ReadOnlySpan<Type> targets)
        {
            foreach (Type target in targets)
                table.Add((source, target), value => Convert.ChangeType(value, target, CultureInfo.InvariantCulture));
        }
    }

    private static JsonException Misfit(object value, Type target, Exception? reason = null) =>
        new($"Can't assign value '{value}' (type {value.GetType()}) to type {target}", reason);

    private object? ReadScalar(object value, Type target)
    {
        Type source = value.GetType();
        if (target.IsAssignableFrom(source))
            return value;
        if (_importers.TryGetValue((source, target), out Func<object, object?>? own))
            return own(value);
        try
        {
            if (BaseImporters.TryGetValue((source, target), out Func<object, object>? importer))
                return importer(value);
            if (target.IsEnum)
                return ReadEnumeration(value, target);
        }
        catch (Exception error) when (error is OverflowException or FormatException or InvalidCastException or ArgumentException)
        {
            throw Misfit(value, target, error);
        }

        MethodInfo? conversion = _conversions.GetOrAdd((target, source), static pair => pair.Target.GetMethod("op_Implicit", [pair.Source]));
        return conversion is null ? throw Misfit(value, target) : conversion.Invoke(null, [value]);
    }

    /// <summary>From its number, or from a text that begins with the number, such as 2(Red).</summary>
    private static object ReadEnumeration(object value, Type target) => value is string text
        ? Enum.ToObject(target, long.Parse(text.AsSpan(0, Math.Max(0, text.IndexOf('('))), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture))
        : Enum.ToObject(target, value);

    private object ReadArray(JsonValue value, Type target, bool skipUnknownMembers)
    {
        ArrayMetadata metadata = types.GetArray(target);
        if (metadata.IsArray)
        {
            var array = Array.CreateInstance(metadata.ElementType, value.Count);
            for (int i = 0; i < array.Length; i++)
                array.SetValue(Read(value[i], metadata.ElementType, skipUnknownMembers), i);
            return array;
        }
        if (!metadata.IsList)
            throw new JsonException($"Type {target} can't act as an array");

        var list = (IList)Activator.CreateInstance(target)!;
        foreach (JsonValue? item in value.Items)
            list.Add(Read(item, metadata.ElementType, skipUnknownMembers));
        return list;
    }

    private object ReadObject(JsonValue value, Type target, bool skipUnknownMembers)
    {
        ObjectMetadata metadata = types.GetObject(target);
        if (!target.IsValueType && target.GetConstructor(Type.EmptyTypes) is null)
            throw Misfit(value, target);
        object result = Activator.CreateInstance(target)!;
        if (value.Kind == JsonKind.None)
            return result;
        foreach ((string name, JsonValue? member) in value.Members)
        {
            if (metadata.IsDictionary)
            {
                ((IDictionary)result).Add(name, Read(member, metadata.ElementType, skipUnknownMembers)); // also a key like "Count"
            }
            else if (metadata.Properties.TryGetValue(name, out PropertyMetadata? property))
            {
                object? read = Read(member, property.Type, skipUnknownMembers);
                if (property.CanWrite)
                    property.SetValue(result, read);
            }
            else if (!skipUnknownMembers)
            {
                throw new JsonException($"The type {target} doesn't have the property '{name}'");
            }
        }
        return result;
    }
}
