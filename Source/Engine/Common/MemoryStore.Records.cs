/*
 * Moves arrays, lists, stacks, queues and sets of self-coding records through the store's shared
 * cursor. Writers turn their collection into an array and pass it to the array overload, which
 * puts down the count and then the records. Readers go through ReadRecords, which checks the count
 * and builds an array for the target collection; only the overload that fills an existing array
 * skips that step. The marker flag is not stored, so both sides must pass the same value.
 */
namespace Tulk;

/// <summary>
/// Arrays and collections of records that code themselves. With the marker, a byte ahead of every eight elements
/// tells by its bits which of them are there, lowest first, and only these follow.
/// </summary>
public sealed partial class MemoryStore
{
    private const int GroupSize = 8;

    /// <summary>
    /// Without the marker a null element is not skipped: its Write call throws, with the count and
    /// the earlier elements already in the store.
    /// </summary>
    public void Write<T>(T?[]? value, bool empty_marker) where T : IStreamWR
    {
        if (value is null)
        {
            Write(-1, dyanmic_size: true);
            return;
        }

        Write(value.Length, dyanmic_size: true);
        int group = 0;
        for (int i = 0; i < value.Length; i++)
        {
            T? item = value[i];
            if (empty_marker)
            {
                if (i % GroupSize == 0)
                {
                    // Kept as an index, since a record's Write may grow the store and replace the
                    // buffer.
                    group = _pos;
                    SerializeUnmanaged<byte>(0);
                }
                if (item is null)
                    continue;
                // For element 10 the group byte was put down at element 8, and bit 2 adds 4 to it.
                _buffer[group] |= (byte)(1 << i % GroupSize);
            }
            item!.Write(this);
        }
    }

    public void Write<T>(List<T?>? value, bool empty_marker) where T : IStreamWR => Write(value?.ToArray(), empty_marker);

    public void Write<T>(Stack<T?>? value, bool empty_marker) where T : IStreamWR => Write(FromBottom(value), empty_marker);

    public void Write<T>(Queue<T?>? value, bool empty_marker) where T : IStreamWR => Write(value?.ToArray(), empty_marker);

    public void Write<T>(HashSet<T?>? value, bool empty_marker) where T : IStreamWR => Write(value?.ToArray(), empty_marker);

    public void Read<T>(ref T?[]? value, bool empty_marker) where T : IStreamWR, new() => value = ReadRecords<T>(empty_marker);

    /// <summary>
    /// Fills an array that exists; the store must hold exactly as many elements. Elements that are not there stay as
    /// they are.
    /// </summary>
    public void Read<T>(T?[] value, bool empty_marker) where T : IStreamWR, new()
    {
        // The check consumes the count and throws on a mismatch; a stored null counts as 0, so it
        // fits only an empty array.
        if (_ArrayCheck(value))
            ReadRecords(value, empty_marker);
    }

    public void Read<T>(ref List<T?>? value, bool empty_marker) where T : IStreamWR, new() =>
        value = ReadRecords<T>(empty_marker) is { } items ? [.. items] : null;

    public void Read<T>(ref Stack<T?>? value, bool empty_marker) where T : IStreamWR, new() =>
        value = ReadRecords<T>(empty_marker) is { } items ? new Stack<T?>(items) : null;

    public void Read<T>(ref Queue<T?>? value, bool empty_marker) where T : IStreamWR, new() =>
        value = ReadRecords<T>(empty_marker) is { } items ? new Queue<T?>(items) : null;

    public void Read<T>(ref HashSet<T?>? value, bool empty_marker) where T : IStreamWR, new() =>
        value = ReadRecords<T>(empty_marker) is { } items ? [.. items] : null;

    /// <summary>
    /// The records are all read before the list is cleared, so a read that throws leaves the old
    /// content; a stored null empties the list.
    /// </summary>
    public void Read<T>(List<T?> value, bool empty_marker) where T : IStreamWR, new() =>
        Refill(ReadRecords<T>(empty_marker), value.Clear, value.Add);

    public void Read<T>(Stack<T?> value, bool empty_marker) where T : IStreamWR, new() =>
        Refill(ReadRecords<T>(empty_marker), value.Clear, value.Push);

    public void Read<T>(Queue<T?> value, bool empty_marker) where T : IStreamWR, new() =>
        Refill(ReadRecords<T>(empty_marker), value.Clear, value.Enqueue);

    public void Read<T>(HashSet<T?> value, bool empty_marker) where T : IStreamWR, new() =>
        Refill(ReadRecords<T>(empty_marker), value.Clear, item => value.Add(item));

    private T?[]? ReadRecords<T>(bool empty_marker) where T : IStreamWR, new()
    {
        int count = ReadDynamicInt();
        if (count < 0)
            return null;

        // The least that so many elements take: a byte each, or a byte for eight that are all missing.
        long least = empty_marker ? ((long)count + GroupSize - 1) / GroupSize : count;
        // Refuses a corrupt count before the array is allocated. Nine elements need 2 bytes with
        // the marker and 9 without, so an unmarked record has to write at least one byte.
        if (least > _length - _pos)
            _ThrowOutOfRangeException();
        var items = new T?[count];
        ReadRecords(items, empty_marker);
        return items;
    }

    private void ReadRecords<T>(T?[] items, bool empty_marker) where T : IStreamWR, new()
    {
        // All bits set, so without the marker each element counts as present.
        int present = ~0;
        for (int i = 0; i < items.Length; i++)
        {
            if (empty_marker && i % GroupSize == 0)
                present = DeserializeUnmanaged<byte>();
            // A group byte of 5 has bits 0 and 2 set: those elements are read, while element 1
            // takes no bytes and keeps its value.
            if ((present >> i % GroupSize & 1) == 0)
                continue;
            // An unmarked value record is read in place in its array slot; otherwise a new record
            // replaces the element, even in an array that the caller passed.
            if (typeof(T).IsValueType && !empty_marker)
                items[i]!.Read(this);
            else
                items[i] = ReadRecord<T>();
        }
    }
}
