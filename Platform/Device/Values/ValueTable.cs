using Engine;

namespace Device.Values;

/// <summary>
/// The living native values. A handle names a slot and its generation, so that the handle of a value that has ended is
/// refused instead of followed. Each value counts its references: the caller's, and one for every place in a container.
/// Every operation may come from any thread and takes the table's lock.
/// </summary>
internal static partial class ValueTable
{
    private const int KeptContainers = 256;
    private const int LargestKeptContainer = 64;

    private static readonly Lock Gate = new();
    private static readonly Stack<int> FreeSlots = new();
    private static readonly Stack<int> Ending = new();
    private static readonly Stack<List<nint>> FreeLists = new();
    private static readonly Stack<OrderedDictionary<string, nint>> FreeDictionaries = new();
    private static Slot[] _slots = new Slot[256];
    private static int _slotCount;

    private struct Slot
    {
        public uint Generation;
        public int References; // 0: free
        public ValueKind Kind;
        public long Number; // a boolean, a whole number or the bits of a double
        public object? Content; // string, List<nint> or OrderedDictionary<string, nint>
    }

    /// <summary>Whether the use of a value that has ended is written to the log. The handle 0 never is.</summary>
    internal static bool ReportsMisuse { get; set; } = true;

    internal static nint NewScalar(ValueKind kind, long number)
    {
        lock (Gate)
            return Add(kind, number, null);
    }

    internal static nint NewText(string text)
    {
        lock (Gate)
            return Add(ValueKind.String, 0, text);
    }

    internal static nint NewArray()
    {
        lock (Gate)
            return Add(ValueKind.Array, 0, FreeLists.TryPop(out List<nint>? list) ? list : new List<nint>());
    }

    internal static nint NewDictionary()
    {
        lock (Gate)
            return Add(ValueKind.Object, 0, FreeDictionaries.TryPop(out OrderedDictionary<string, nint>? members) ? members : []);
    }

    /// <summary>Gives the handle back, or 0 when there is no such value.</summary>
    internal static nint Retain(nint handle)
    {
        lock (Gate)
        {
            if (!TryFind(handle, out int index))
                return 0;
            _slots[index].References++;
            return handle;
        }
    }

    internal static void Release(nint handle)
    {
        lock (Gate)
        {
            if (TryFind(handle, out int index))
                Drop(index);
        }
    }

    internal static ValueKind GetKind(nint handle)
    {
        lock (Gate)
            return TryFind(handle, out int index) ? _slots[index].Kind : ValueKind.Unknown;
    }

    /// <summary>0 when the value is of another kind.</summary>
    internal static long GetNumber(nint handle, ValueKind kind)
    {
        lock (Gate)
            return TryFind(handle, out int index) && _slots[index].Kind == kind ? _slots[index].Number : 0;
    }

    internal static string? GetText(nint handle)
    {
        lock (Gate)
            return TryFind(handle, out int index) ? _slots[index].Content as string : null;
    }

    internal static int GetCount(nint handle)
    {
        lock (Gate)
        {
            return !TryFind(handle, out int index) ? 0 : _slots[index].Content switch
            {
                List<nint> items => items.Count,
                OrderedDictionary<string, nint> members => members.Count,
                _ => 0,
            };
        }
    }

    internal static void Append(nint array, nint value)
    {
        lock (Gate)
        {
            if (!TryFind(array, out int index) || _slots[index].Content is not List<nint> items || !TryFind(value, out int added))
                return;
            _slots[added].References++;
            items.Add(value);
        }
    }

    /// <summary>A key that is set again keeps its place.</summary>
    internal static void SetMember(nint dictionary, string key, nint value)
    {
        lock (Gate)
        {
            if (!TryFind(dictionary, out int index) || _slots[index].Content is not OrderedDictionary<string, nint> members || !TryFind(value, out int added))
                return;
            _slots[added].References++;
            members.TryGetValue(key, out nint replaced);
            members[key] = value;
            if (replaced != 0)
                Drop(IndexOf(replaced));
        }
    }

    /// <summary>A new reference, or 0.</summary>
    internal static nint GetItem(nint array, int position)
    {
        lock (Gate)
        {
            if (!TryFind(array, out int index) || _slots[index].Content is not List<nint> items || (uint)position >= (uint)items.Count)
                return 0;
            _slots[IndexOf(items[position])].References++;
            return items[position];
        }
    }

    /// <summary>A new reference, or 0.</summary>
    internal static nint GetMember(nint dictionary, string key)
    {
        lock (Gate)
        {
            if (!TryFind(dictionary, out int index) || _slots[index].Content is not OrderedDictionary<string, nint> members || !members.TryGetValue(key, out nint value))
                return 0;
            _slots[IndexOf(value)].References++;
            return value;
        }
    }

    /// <summary>The members in order, each with a reference that the caller releases.</summary>
    internal static KeyValuePair<string, nint>[] GetMembers(nint dictionary)
    {
        lock (Gate)
        {
            if (!TryFind(dictionary, out int index) || _slots[index].Content is not OrderedDictionary<string, nint> members)
                return [];
            KeyValuePair<string, nint>[] copy = [.. members];
            foreach ((_, nint value) in copy)
                _slots[IndexOf(value)].References++;
            return copy;
        }
    }

    /// <summary>A line for each living value, in the order of their slots: number, kind, references, text or size.</summary>
    internal static string Dump()
    {
        var text = new System.Text.StringBuilder();
        lock (Gate)
        {
            for (int i = 0; i < _slotCount; i++)
            {
                ref Slot slot = ref _slots[i];
                if (slot.References == 0)
                    continue;
                string content = slot.Content is null ? FormatNumber(slot.Kind, slot.Number) : slot.Content as string ?? $"{GetCount(HandleOf(i))} values";
                text.Append($"#{i} {slot.Kind} x{slot.References} {content}\n");
            }
        }
        return text.ToString();
    }

    private static string FormatNumber(ValueKind kind, long number) => kind switch
    {
        ValueKind.Null => "",
        ValueKind.Boolean => number != 0 ? "true" : "false",
        ValueKind.Double => BitConverter.Int64BitsToDouble(number).ToString(System.Globalization.CultureInfo.InvariantCulture),
        _ => number.ToString(System.Globalization.CultureInfo.InvariantCulture),
    };

    private static nint Add(ValueKind kind, long number, object? content)
    {
        if (!FreeSlots.TryPop(out int index))
        {
            index = _slotCount++;
            if (index == _slots.Length)
                Array.Resize(ref _slots, index * 2);
        }
        ref Slot slot = ref _slots[index];
        slot.Generation = Math.Max(1u, slot.Generation + 1); // never 0, also after it wraps
        slot.References = 1;
        slot.Kind = kind;
        slot.Number = number;
        slot.Content = content;
        return HandleOf(index);
    }

    private static nint HandleOf(int index) => (nint)((long)_slots[index].Generation << 32 | (uint)index);

    private static int IndexOf(nint living) => (int)(uint)living;

    private static bool TryFind(nint handle, out int index)
    {
        index = (int)(uint)handle;
        if ((uint)index < (uint)_slotCount && _slots[index].References > 0 && _slots[index].Generation == (uint)(handle >> 32))
            return true;
        if (handle != 0 && ReportsMisuse)
            Log.Error($"The native value {handle:x} has ended: it cannot be used.");
        return false;
    }

    /// <summary>Takes one reference away and ends what has none left, however deep the tree.</summary>
    private static void Drop(int index)
    {
        Ending.Push(index);
        while (Ending.TryPop(out index))
        {
            ref Slot slot = ref _slots[index];
            if (--slot.References > 0)
                continue;
            switch (slot.Content)
            {
                case List<nint> items:
                    foreach (nint item in items)
                        Ending.Push(IndexOf(item));
                    if (items.Count <= LargestKeptContainer && FreeLists.Count < KeptContainers)
                        FreeLists.Push(items);
                    items.Clear();
                    break;
                case OrderedDictionary<string, nint> members:
                    foreach ((_, nint member) in members)
                        Ending.Push(IndexOf(member));
                    if (members.Count <= LargestKeptContainer && FreeDictionaries.Count < KeptContainers)
                        FreeDictionaries.Push(members);
                    members.Clear();
                    break;
            }
            slot.Content = null;
            FreeSlots.Push(index);
        }
    }
}
