using System.Runtime.InteropServices;
using System.Text.Json;
using Engine.Json;
using static Ferrow.DataLinkNative;

namespace Ferrow;

/// <summary>
/// Turns JSON values into native trees and back on bare handles, so that a packet costs no wrapper for each of its
/// values.
/// </summary>
internal static unsafe class DataLinkTree
{
    /// <summary>A new tree, which the caller releases.</summary>
    internal static nint Build(JsonValue? tree, int depth)
    {
        switch (tree?.Kind)
        {
            case JsonKind.Object or JsonKind.Array:
                JsonMapper.CheckDepth(depth, tree);
                return BuildContainer(tree, depth);
            case JsonKind.String:
                fixed (char* text = tree.AsString())
                    return dlink_new_string(text);
            case JsonKind.Int32 or JsonKind.Int64:
                return dlink_new_int64(tree.AsInt64());
            case JsonKind.Double:
                return dlink_new_double(tree.AsDouble());
            case JsonKind.Boolean:
                return dlink_new_boolean(tree.AsBoolean() ? 1 : 0);
            default:
                return dlink_new_null();
        }
    }

    /// <summary>Puts a value into a dictionary and gives up the caller's reference.</summary>
    internal static void Set(nint dictionary, string key, nint value)
    {
        fixed (char* characters = key)
            dlink_dictionary_set_value(dictionary, characters, value);
        dlink_release(value);
    }

    /// <summary>Null for a native null; a value without a kind for kinds that JSON lacks. The handle stays the caller's.</summary>
    internal static JsonValue? Read(nint value, int depth)
    {
        if (depth > JsonText.MaximumDepth)
            throw new JsonException($"The native value nests deeper than {JsonText.MaximumDepth} levels.");
        switch ((DataLinkType)dlink_get_type(value))
        {
            case DataLinkType.Null:
                return null;
            case DataLinkType.Boolean:
                return dlink_get_boolean(value) != 0;
            case DataLinkType.Int64:
                long number = dlink_get_int64(value);
                return number == (int)number ? new JsonValue((int)number) : new JsonValue(number);
            case DataLinkType.Double:
                return dlink_get_double(value);
            case DataLinkType.String:
                return DataLinkString.UTF16PtrToString(value);
            case DataLinkType.Array:
            {
                int count = dlink_array_get_size(value);
                JsonValue items = JsonValue.NewArray(count);
                for (int i = 0; i < count; i++)
                    items.Add(ReadAndRelease(dlink_array_get_value(value, i), depth + 1));
                return items;
            }
            case DataLinkType.Object:
            {
                using Entries entries = GetEntries(value);
                JsonValue members = JsonValue.NewObject(entries.List.Count);
                foreach ((string key, nint member) in entries.List)
                    members[key] = Read(member, depth + 1);
                return members;
            }
            default:
                return new JsonValue();
        }
    }

    /// <summary>Reads a value that was handed over; nothing for 0.</summary>
    internal static JsonValue? ReadAndRelease(nint value, int depth)
    {
        if (value == 0)
            return null;
        try
        {
            return Read(value, depth);
        }
        finally
        {
            dlink_release(value);
        }
    }

    /// <summary>The entries of a dictionary in the library's order, their values retained until it is disposed.</summary>
    internal static Entries GetEntries(nint dictionary)
    {
        var list = new List<KeyValuePair<string, nint>>(dlink_dictionary_get_size(dictionary));
        using var context = new GCHandle<List<KeyValuePair<string, nint>>>(list);
        dlink_dictionary_enumerate(dictionary, GCHandle<List<KeyValuePair<string, nint>>>.ToIntPtr(context), &Enumerate);
        return new Entries(list);
    }

    internal readonly struct Entries(List<KeyValuePair<string, nint>> list) : IDisposable
    {
        internal List<KeyValuePair<string, nint>> List => list;

        public void Dispose()
        {
            foreach ((_, nint value) in list)
                dlink_release(value);
        }
    }

    /// <summary>The library lends the value for the call.</summary>
    [UnmanagedCallersOnly]
    private static int Enumerate(nint context, char* key, nint value)
    {
        GCHandle<List<KeyValuePair<string, nint>>>.FromIntPtr(context).Target.Add(new(new string(key), dlink_retain(value)));
        return 0;
    }

    private static nint BuildContainer(JsonValue tree, int depth)
    {
        nint container = tree.Kind == JsonKind.Object ? dlink_new_dictionary(tree.Count) : dlink_new_array(tree.Count);
        try
        {
            if (tree.Kind == JsonKind.Object)
            {
                foreach ((string key, JsonValue? member) in tree.Members)
                    Set(container, key, Build(member, depth + 1));
                return container;
            }
            foreach (JsonValue? item in tree.Items)
            {
                nint built = Build(item, depth + 1);
                dlink_array_add_value(container, built);
                dlink_release(built);
            }
            return container;
        }
        catch
        {
            dlink_release(container);
            throw;
        }
    }
}
