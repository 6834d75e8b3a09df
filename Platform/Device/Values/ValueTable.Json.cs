/*
 * Converts between JSON trees and the table's counted native values. Build goes depth first and
 * stores each node through the table's own operations, which lock one at a time. Read copies the
 * other way under a single lock, and ToJson turns that copy into text. The handle from Build
 * carries one reference, which the caller has to release.
 */
using System.Text.Json;
using Engine;
using Engine.Json;

namespace Device.Values;

internal static partial class ValueTable
{
    /// <summary>A new tree, owned by the caller.</summary>
    internal static nint Build(JsonValue? value)
    {
        switch (value?.Kind)
        {
            case JsonKind.Object:
            {
                nint dictionary = NewDictionary();
                foreach ((string key, JsonValue? member) in value.Members)
                {
                    // The count of a child goes 1 when built, 2 once the container holds it, 1
                    // after the release, so it ends with its container. Releasing before SetMember
                    // would end it too early.
                    nint built = Build(member);
                    SetMember(dictionary, key, built);
                    Release(built);
                }
                return dictionary;
            }
            case JsonKind.Array:
            {
                nint array = NewArray();
                foreach (JsonValue? item in value.Items)
                {
                    nint built = Build(item);
                    Append(array, built);
                    Release(built);
                }
                return array;
            }
            case JsonKind.String:
                return NewText(value.AsString());
            case JsonKind.Int32 or JsonKind.Int64:
                return NewScalar(ValueKind.Int64, value.AsInt64());
            case JsonKind.Double:
                return NewScalar(ValueKind.Double, BitConverter.DoubleToInt64Bits(value.AsDouble()));
            case JsonKind.Boolean:
                return NewScalar(ValueKind.Boolean, value.AsBoolean() ? 1 : 0);
            default:
                // A null member gets a real handle as well: SetMember ignores the handle 0, and
                // the key would be lost.
                return NewScalar(ValueKind.Null, 0);
        }
    }

    /// <summary>JSON text; null, with an error in the log, for a tree that is too deep (it may hold itself).</summary>
    internal static string? ToJson(nint handle, bool indented = false)
    {
        try
        {
            // An ended handle and a native null both give the text "null".
            return Read(handle)?.ToJson(indented) ?? "null";
        }
        catch (JsonException error)
        {
            Log.Exception(error);
            return null;
        }
    }

    /// <summary>A copy of a tree. Fails on one that is deeper than JSON text may be.</summary>
    internal static JsonValue? Read(nint handle)
    {
        lock (Gate)
            return TryFind(handle, out int index) ? Read(index, 0) : null;
    }

    /// <summary>
    /// The caller holds Gate, so the slots cannot be moved or changed during the walk.
    /// </summary>
    private static JsonValue? Read(int index, int depth)
    {
        ref Slot slot = ref _slots[index];
        // The root has depth 0. A scalar at the limit still passes; only a container there throws,
        // which also stops an array that holds itself.
        if (depth == JsonText.MaximumDepth && slot.Kind is (ValueKind.Array or ValueKind.Object))
            throw new JsonException($"The native value nests deeper than {JsonText.MaximumDepth} levels.");
        switch (slot.Kind)
        {
            case ValueKind.Boolean:
                return slot.Number != 0;
            case ValueKind.Int64:
                // 5 survives the cast and becomes an int; 3000000000 would turn into -1294967296,
                // so it stays a long.
                return slot.Number == (int)slot.Number ? new JsonValue((int)slot.Number) : new JsonValue(slot.Number);
            case ValueKind.Double:
                return BitConverter.Int64BitsToDouble(slot.Number);
            case ValueKind.String:
                return (string)slot.Content!;
            case ValueKind.Array:
            {
                var items = (List<nint>)slot.Content!;
                JsonValue array = JsonValue.NewArray(items.Count);
                foreach (nint item in items)
                    array.Add(Read(IndexOf(item), depth + 1));
                return array;
            }
            case ValueKind.Object:
            {
                var members = (OrderedDictionary<string, nint>)slot.Content!;
                JsonValue tree = JsonValue.NewObject(members.Count);
                foreach ((string key, nint member) in members)
                    tree[key] = Read(IndexOf(member), depth + 1);
                return tree;
            }
            default:
                return null;
        }
    }
}
