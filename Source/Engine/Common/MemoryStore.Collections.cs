using System.Runtime.InteropServices;

namespace Tulk;

/// <summary>
/// Arrays and collections of raw values: the element count (-1 for null) and the elements in one block. A stack
/// travels from its bottom, so that reading rebuilds it.
/// </summary>
public sealed unsafe partial class MemoryStore
{
    public void Write<T>(T[]? value) where T : unmanaged
    {
        if (value is null)
            Write(-1, dyanmic_size: true);
        else
            Write(new ReadOnlySpan<T>(value));
    }

    public void Write<T>(List<T>? value) where T : unmanaged
    {
        if (value is null)
            Write(-1, dyanmic_size: true);
        else
            Write((ReadOnlySpan<T>)CollectionsMarshal.AsSpan(value));
    }

    public void Write<T>(Stack<T>? value) where T : unmanaged => Write(FromBottom(value));

    public void Write<T>(Queue<T>? value) where T : unmanaged => Write(value?.ToArray());

    public void Write<T>(HashSet<T>? value) where T : unmanaged => Write(value?.ToArray());

    public void Read<T>(ref T[]? value) where T : unmanaged => value = ReadArray<T>();

    /// <summary>Fills an array that exists; the store must hold exactly as many elements.</summary>
    public void Read<T>(T[] value) where T : unmanaged
    {
        if (_ArrayCheck(value))
            ReadRaw<T>(value);
    }

    public void Read<T>(ref List<T>? value) where T : unmanaged => value = ReadArray<T>() is { } items ? [.. items] : null;

    public void Read<T>(ref Stack<T>? value) where T : unmanaged => value = ReadArray<T>() is { } items ? new Stack<T>(items) : null;

    public void Read<T>(ref Queue<T>? value) where T : unmanaged => value = ReadArray<T>() is { } items ? new Queue<T>(items) : null;

    public void Read<T>(ref HashSet<T>? value) where T : unmanaged => value = ReadArray<T>() is { } items ? [.. items] : null;

    /// <summary>Replaces the content of a list that exists, without a new array once it is large enough.</summary>
    public void Read<T>(List<T> value) where T : unmanaged
    {
        int count = Math.Max(ReadCount(sizeof(T)), 0);
        CollectionsMarshal.SetCount(value, count);
        ReadRaw(CollectionsMarshal.AsSpan(value));
    }

    public void Read<T>(Stack<T> value) where T : unmanaged => Refill(ReadArray<T>(), value.Clear, value.Push);

    public void Read<T>(Queue<T> value) where T : unmanaged => Refill(ReadArray<T>(), value.Clear, value.Enqueue);

    public void Read<T>(HashSet<T> value) where T : unmanaged => Refill(ReadArray<T>(), value.Clear, item => value.Add(item));

    /// <summary>Whether there is anything to read into an array that exists.</summary>
    private bool _ArrayCheck(Array? value)
    {
        if (value is null)
            throw new InvalidOperationException("can not deserialize an empty array!");
        int count = Math.Max(ReadDynamicInt(), 0);
        if (count != value.Length)
            throw new InvalidOperationException("failed to match array length!");
        return count > 0;
    }

    private T[]? ReadArray<T>() where T : unmanaged
    {
        int count = ReadCount(sizeof(T));
        if (count < 0)
            return null;
        var items = new T[count];
        ReadRaw<T>(items);
        return items;
    }

    /// <summary>An element count, refused before anything is made for elements that cannot be there.</summary>
    internal int ReadCount(int smallestElement, bool dyanmic_size = true)
    {
        int count = dyanmic_size ? ReadDynamicInt() : DeserializeUnmanaged<int>();
        if ((long)count * smallestElement > _length - _pos)
            _ThrowOutOfRangeException();
        return count;
    }

    private static T[]? FromBottom<T>(Stack<T>? stack)
    {
        T[]? items = stack?.ToArray();
        items?.AsSpan().Reverse();
        return items;
    }

    private static void Refill<T>(T[]? items, Action clear, Action<T> add)
    {
        clear();
        foreach (T item in items ?? [])
            add(item);
    }
}
