using System.Runtime.InteropServices;

namespace Tulk;

/// <summary>Bytes in bulk, other stores, and memory that the script passes by address.</summary>
public sealed unsafe partial class MemoryStore
{
    public void Write(byte[] src, int src_offset, int count) => WriteBytes(src.AsSpan(src_offset, count));

    /// <summary>Appends all bytes of another store, whatever it has read already.</summary>
    public void Write(MemoryStore src) => WriteBytes(src._buffer.AsSpan(0, src._length));

    /// <summary>Appends another store's bytes up to its cursor.</summary>
    public void WriteStream(MemoryStore src) => WriteBytes(src._buffer.AsSpan(0, src._pos));

    public void Read(byte[] buffer, int offset, int count) => ReadBytes(buffer.AsSpan(offset, count));

    public void Read(byte* buffer, int buffer_size, int count)
    {
        if (count > buffer_size)
            throw new ArgumentOutOfRangeException(nameof(count), count, $"The target has room for {buffer_size} bytes.");
        _DeserializeMemoryBlock(buffer, count);
    }

    /// <summary>Reads a byte count and makes so many bytes the whole content of another store.</summary>
    public void Read(MemoryStore tar)
    {
        int count = DeserializeUnmanaged<int>();
        tar.Clear();
        if (count < 1)
            return;
        ReadOnlySpan<byte> source = Take(count);
        tar.PrepareReadBuffer(count);
        source.CopyTo(tar._buffer);
    }

    public void _SerializeMemoryBlock(void* src, int byte_size) => WriteBytes(ScriptMemory.View<byte>(new LongPtr(src), byte_size));

    public void _DeserializeMemoryBlock(void* dst, int byte_size) => ReadBytes(ScriptMemory.View<byte>(new LongPtr(dst), byte_size));

    /// <summary>Element count, then the elements.</summary>
    public void Write<T>(ReadOnlySpan<T> value) where T : unmanaged
    {
        Write(value.Length, dyanmic_size: true);
        WriteRaw(value);
    }

    /// <summary>
    /// A view of the script's own memory, from its address and element count: nothing is copied, and it is valid
    /// during the call only.
    /// </summary>
    public void Read<T>(ref Span<T> value, bool reverse_read = false) where T : unmanaged
    {
        (LongPtr address, int count) = ReadBlockName(reverse_read);
        value = ScriptMemory.View<T>(address, count);
    }

    /// <summary>A copy of elements in the script's memory; never null.</summary>
    /// <param name="limit">More elements than this cannot be meant: they are refused before anything is copied.</param>
    public T[] ReadNativeArrayFromPointer<T>(bool inv_read_order = false, int limit = int.MaxValue) where T : unmanaged
    {
        (LongPtr address, int count) = ReadBlockName(inv_read_order);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(count, limit);
        return count < 1 ? [] : ScriptMemory.View<T>(address, count).ToArray();
    }

    /// <summary>Count and address, or the address first.</summary>
    internal (LongPtr Address, int Count) ReadBlockName(bool addressFirst)
    {
        if (!addressFirst)
        {
            int count = DeserializeUnmanaged<int>();
            return (DeserializeUnmanaged<LongPtr>(), count);
        }
        LongPtr address = DeserializeUnmanaged<LongPtr>();
        return (address, DeserializeUnmanaged<int>());
    }

    private void WriteBytes(ReadOnlySpan<byte> source) => source.CopyTo(Append(source.Length));

    private void ReadBytes(Span<byte> target) => Take(target.Length).CopyTo(target);

    private void WriteRaw<T>(ReadOnlySpan<T> source) where T : unmanaged
    {
        RejectRecord<T>();
        Span<byte> target = Append((long)source.Length * sizeof(T));
        MemoryMarshal.AsBytes(source).CopyTo(target);
    }

    private void ReadRaw<T>(Span<T> target) where T : unmanaged
    {
        RejectRecord<T>();
        Take((long)target.Length * sizeof(T)).CopyTo(MemoryMarshal.AsBytes(target));
    }
}
