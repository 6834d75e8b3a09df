using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tulk;

/// <summary>Single values. Raw ones move as their bytes: numbers, bool, 32-bit enumerations, pointers, engine values.</summary>
public sealed unsafe partial class MemoryStore
{
    private const int MaxInt32Code = 5;

    public void Write<T>(T value) where T : unmanaged => SerializeUnmanaged(value);

    public void Read<T>(ref T value) where T : unmanaged => value = DeserializeUnmanaged<T>();

    /// <summary>The next value of a raw type.</summary>
    public T Read<T>() where T : unmanaged => DeserializeUnmanaged<T>();

    public void Write(int value, bool dyanmic_size) => WriteInteger(value, dyanmic_size, sizeof(int));

    public void Write(long value, bool dyanmic_size) => WriteInteger(value, dyanmic_size, sizeof(long));

    public void Read(ref int value, bool dyanmic_size) => value = dyanmic_size ? (int)ReadDynamic() : DeserializeUnmanaged<int>();

    public void Read(ref long value, bool dyanmic_size) => value = dyanmic_size ? ReadDynamic() : DeserializeUnmanaged<long>();

    /// <summary>The next integer in the code of variable length, cut to 32 bits.</summary>
    public int ReadDynamicInt() => (int)ReadDynamic();

    /// <summary>A record that codes itself. With the marker a byte ahead tells whether it is there.</summary>
    public void Write<T>(T? value, bool empty_marker) where T : IStreamWR
    {
        if (empty_marker)
        {
            SerializeUnmanaged(value is not null);
            if (value is null)
                return;
        }
        value!.Write(this);
    }

    /// <summary>Reads into a new record; one that is not there gives null, or the default value.</summary>
    public void Read<T>(ref T? value, bool empty_marker) where T : IStreamWR, new()
    {
        if (empty_marker && !DeserializeUnmanaged<bool>())
        {
            value = default;
            return;
        }
        value = ReadRecord<T>();
    }

    /// <summary>Reads into a record object that exists; it stays as it is when the store holds none.</summary>
    public void Read<T>(T value, bool empty_marker) where T : class, IStreamWR
    {
        if (!empty_marker || DeserializeUnmanaged<bool>())
            value.Read(this);
    }

    public void SerializeUnmanaged<T>(T value) where T : unmanaged
    {
        RejectRecord<T>();
        if (_capacity - _pos < sizeof(T))
            Grow((long)_pos + sizeof(T));
        Unsafe.WriteUnaligned(ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(_buffer), _pos), value);
        _pos = _length = _pos + sizeof(T);
    }

    public T DeserializeUnmanaged<T>() where T : unmanaged
    {
        RejectRecord<T>();
        if (_length - _pos < sizeof(T))
            _ThrowOutOfRangeException();
        ref byte source = ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(_buffer), _pos);
        _pos += sizeof(T);
        if (typeof(T) == typeof(bool))
            return Unsafe.BitCast<bool, T>(source != 0); // the script may send any value but 0 for true
        return Unsafe.ReadUnaligned<T>(ref source);
    }

    /// <summary>A value record without references would pass for raw bytes by mistake. Costs nothing: decided when compiled.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void RejectRecord<T>() where T : unmanaged
    {
        if (default(T) is IStreamWR)
            ThrowRecord(typeof(T));
    }

    [DoesNotReturn]
    private static void ThrowRecord(Type type) =>
        throw new NotSupportedException($"{type.Name} codes itself: use the form with the empty_marker flag.");

    private T ReadRecord<T>() where T : IStreamWR, new()
    {
        var record = new T();
        record.Read(this);
        return record;
    }

    private void WriteInteger(long value, bool dynamic, int width)
    {
        if (!dynamic)
        {
            if (width == sizeof(int))
                SerializeUnmanaged((int)value);
            else
                SerializeUnmanaged(value);
            return;
        }

        Span<byte> code = stackalloc byte[DynamicInteger.MaxBytes];
        int size = IntegerCode.Encode(value, code);
        Debug.Assert(width == sizeof(long) || size <= MaxInt32Code, "An int32 takes at most five bytes.");
        code[..size].CopyTo(Append(size));
    }

    private long ReadDynamic()
    {
        if (!IntegerCode.TryDecode(_buffer.AsSpan(_pos, Math.Max(_length - _pos, 0)), out long value, out int used))
            _ThrowOutOfRangeException();
        _pos += used;
        return value;
    }
}
