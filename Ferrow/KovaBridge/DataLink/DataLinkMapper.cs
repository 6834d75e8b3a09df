using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using Engine.Json;

namespace Ferrow;

/// <summary>
/// Turns objects into native value trees and back. What it makes belongs to the calling thread's current frame.
/// </summary>
public sealed class DataLinkMapper : JsonMapper
{
    private DataLinkMapper()
    {
    }

    /// <summary>Null only for an empty hybrid string, whose member is then left out.</summary>
    public static DataLinkValue? ToDataLink(object? value) => ToDataLink(value, 0);

    public static DataLinkValue ToDataLink(JsonValue? tree) => ToDataLink(tree, 0);

    /// <summary>Null for a native null.</summary>
    public static JsonValue? ToObject(DataLinkValue? value)
    {
        if (value is null)
            return null;
        JsonValue? tree = DataLinkTree.Read(value.NativePtr, 0);
        GC.KeepAlive(value);
        return tree;
    }

    public static T? ToObject<T>(DataLinkValue? value) => ToObject(value, typeof(T)) is T result ? result : default;

    /// <summary>A scalar that does not fit its place becomes null there, so its member stays as it was.</summary>
    public static object? ToObject(DataLinkValue? value, Type type)
    {
        Type target = Nullable.GetUnderlyingType(type) ?? type;
        return value switch
        {
            DataLinkBoolean flag => ToScalar(flag.Value, target),
            DataLinkInt64 number => ToScalar(number.Value, target),
            DataLinkDouble number => ToScalar(number.Value, target),
            DataLinkString text => ToScalar(text.Value, target),
            DataLinkArray array => ToList(array, target),
            DataLinkDictionary dictionary => ToMembers(dictionary, target),
            _ => null,
        };
    }

    private static DataLinkValue? ToDataLink(object? value, int depth)
    {
        switch (value)
        {
            case null:
                return DataLinkNull.Null;
            case string text:
                return DataLinkValue.String(text);
            case double number:
                return DataLinkValue.Double(number);
            case int number:
                return DataLinkValue.Int64(number);
            case bool flag:
                return DataLinkValue.Boolean(flag);
            case long number:
                return DataLinkValue.Int64(number);
            case JsonValue tree:
                return ToDataLink(tree, depth);
            case HybridString text:
                return text.TakeDataLink();
            case DataLinkValue native:
                return native;
        }
        if (ScalarKinds.Widen(value) is { } scalar)
            return ToDataLink(scalar, depth);

        CheckDepth(depth, value);
        if (value is IDictionary dictionary)
        {
            DataLinkDictionary entries = DataLinkValue.Object(dictionary.Count);
            foreach (DictionaryEntry entry in dictionary)
                entries.Set(KeyText(entry.Key), ToDataLink(entry.Value, depth + 1));
            return entries;
        }
        if (value is IEnumerable items)
        {
            DataLinkArray array = DataLinkValue.Array((value as ICollection)?.Count ?? 0);
            foreach (object? item in items)
                array.Add(ToDataLink(item, depth + 1));
            return array;
        }

        IReadOnlyList<PropertyMetadata> members = GetTypeProperties(value.GetType());
        DataLinkDictionary result = DataLinkValue.Object(members.Count);
        foreach (PropertyMetadata member in members)
        {
            if (member.CanRead)
                result.Set(member.Name, ToDataLink(member.GetValue(value), depth + 1));
        }
        return result;
    }

    private static DataLinkValue ToDataLink(JsonValue? tree, int depth) => tree?.Kind switch
    {
        null or JsonKind.None => DataLinkNull.Null,
        JsonKind.Boolean => DataLinkValue.Boolean(tree.AsBoolean()),
        _ => DataLinkValue.FromNative(DataLinkTree.Build(tree, depth), retain: false)!,
    };

    private static object? ToScalar(object value, Type target)
    {
        try
        {
            if (target.IsEnum)
                return value is long number ? Enum.ToObject(target, number) : null;
            return Convert.ChangeType(value, target, CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is FormatException or OverflowException or InvalidCastException)
        {
            return null;
        }
    }

    private static object? ToList(DataLinkArray array, Type target)
    {
        ArrayMetadata metadata = GetArrayMetadata(target);
        if (!metadata.IsArray && !metadata.IsList)
            return null;

        List<DataLinkValue?> values = array.GetValues();
        IList list = metadata.IsArray
            ? Array.CreateInstance(metadata.ElementType, values.Count)
            : (IList)Activator.CreateInstance(target, values.Count)!;
        object? unset = metadata.ElementType.IsValueType ? Activator.CreateInstance(metadata.ElementType) : null;
        for (int i = 0; i < values.Count; i++)
        {
            object? item = ToElement(values[i], metadata.ElementType) ?? unset;
            if (metadata.IsArray)
                list[i] = item;
            else
                list.Add(item);
        }
        return list;
    }

    private static object ToMembers(DataLinkDictionary dictionary, Type target)
    {
        ObjectMetadata metadata = GetObjectMetadata(target);
        object result = target.IsValueType || target.GetConstructor(Type.EmptyTypes) is not null
            ? Activator.CreateInstance(target)!
            : RuntimeHelpers.GetUninitializedObject(target);
        foreach ((string key, DataLinkValue? value) in dictionary.GetEntries())
        {
            if (metadata.IsDictionary)
            {
                if (ToElement(value, metadata.ElementType) is { } entry)
                    ((IDictionary)result).Add(key, entry);
            }
            else if (metadata.Properties.TryGetValue(key, out PropertyMetadata? property) && property.CanWrite
                && ToElement(value, property.Type) is { } member)
            {
                property.SetValue(result, member);
            }
        }
        return result;
    }

    /// <summary>A place whose type does not tell what it holds gets a JSON value.</summary>
    private static object? ToElement(DataLinkValue? value, Type type) => type == typeof(JsonValue) ? ToObject(value) : ToObject(value, type);
}
