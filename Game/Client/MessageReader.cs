using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Tulk;

namespace Game.Client;

internal delegate T RecordReader<T>(ref MessageReader message);

/// <summary>
/// Reads the arguments of a call from the system, or an answer of it, in order. The message lies on the shared stack:
/// all of it is read before the next call in either direction replaces it.
/// </summary>
internal ref struct MessageReader
{
    private const int AnyTime = -1;
    private readonly int _serial;
    private readonly MethodSigCS? _unanswered;
    private ReadOnlySpan<byte> _rest;

    internal MessageReader(ReadOnlySpan<byte> message, int serial)
    {
        _rest = message;
        _serial = serial;
    }

    /// <summary>A message that has been copied and can be read at any time.</summary>
    internal MessageReader(ReadOnlySpan<byte> copy) : this(copy, AnyTime)
    {
    }

    /// <summary>Stands for an answer that did not come: every read fails with the name of the call.</summary>
    internal MessageReader(MethodSigCS unanswered) => _unanswered = unanswered;

    /// <summary>Lists without a count end with their message.</summary>
    public readonly bool IsAtEnd
    {
        get
        {
            Check();
            return _rest.IsEmpty;
        }
    }

    public T Read<T>() where T : unmanaged => MemoryMarshal.Read<T>(Take(Unsafe.SizeOf<T>()));

    /// <summary>An integer of variable length.</summary>
    public long ReadCompact()
    {
        Check();
        if (!DynamicInteger.TryDecode(_rest, out long value, out int used))
            throw new InvalidDataException("The message ends within an integer.");

        _rest = _rest[used..];
        return value;
    }

    public string ReadText() => Utf8Text.Decode(Take(Math.Max((int)ReadCompact(), 0)));

    /// <summary>Null when the system sent no array.</summary>
    public T[]? ReadArray<T>() where T : unmanaged
    {
        int count = (int)ReadCompact();
        return count < 0 ? null : MemoryMarshal.Cast<byte, T>(Take(checked(count * Unsafe.SizeOf<T>()))).ToArray();
    }

    /// <summary>A count of variable length, then as many records.</summary>
    public T[] ReadList<T>(RecordReader<T> read)
    {
        var records = new List<T>();
        for (long left = ReadCompact(); left > 0; left--)
            records.Add(read(ref this));
        return [.. records];
    }

    public ReadOnlySpan<byte> ReadRest() => Take(_rest.Length);

    private ReadOnlySpan<byte> Take(int size)
    {
        Check();
        if (size > _rest.Length)
            throw new InvalidDataException($"The message ends {size - _rest.Length} bytes too early.");

        ReadOnlySpan<byte> taken = _rest[..size];
        _rest = _rest[size..];
        return taken;
    }

    private readonly void Check()
    {
        if (_unanswered != null)
            throw new InvalidOperationException($"{_unanswered} was not answered.");
        if (_serial != AnyTime && _serial != Wire.Serial)
            throw new InvalidOperationException("The message was read after another call had replaced it.");
    }
}
