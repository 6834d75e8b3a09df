using System.Diagnostics.CodeAnalysis;
using System.Text;
using Engine;

namespace Tulk;

/// <summary>
/// A growing byte buffer in which every value crosses between the host and the script; it also serves as a plain
/// buffer. One cursor serves both directions: a write cuts off what followed, a read never passes the length and
/// takes nothing when its bytes are missing. A store belongs to one thread at a time.
/// </summary>
/// <remarks>Fixed-width values are little-endian, as the processors that run this are.</remarks>
public sealed partial class MemoryStore : IDisposable
{
    private const int SmallestCapacity = 16;

    private int _capacity;
    private int _pos;
    private int _length;
    private byte[] _buffer;

    public MemoryStore()
        : this(256)
    {
    }

    public MemoryStore(int capacity)
    {
        _capacity = Math.Max(capacity, SmallestCapacity);
        _buffer = new byte[_capacity];
    }

    /// <summary>Reads, and writes, the caller's own array until the store has to grow.</summary>
    public MemoryStore(byte[] buffer)
    {
        _buffer = buffer;
        _capacity = _length = buffer.Length;
    }

    public MemoryStore(string filePath)
        : this(File.ReadAllBytes(filePath))
    {
    }

    public bool EOF => _pos >= _length;

    public int capacity => _capacity;

    public byte[] buffer => _buffer;

    /// <summary>The next byte to be read and the place of the next write.</summary>
    public int position
    {
        get => _pos;
        set
        {
            if (value < 0 || value > _length)
                throw new ArgumentOutOfRangeException(nameof(position), value, $"The store holds {_length} bytes.");
            _pos = value;
        }
    }

    /// <summary>The number of valid bytes. Setting it does not move the cursor.</summary>
    public int length
    {
        get => _length;
        set
        {
            if (value < 0 || value >= _capacity)
                throw new ArgumentOutOfRangeException(nameof(length), value, $"The capacity is {_capacity} bytes.");
            _length = value;
        }
    }

    /// <summary>Reads the length; setting it moves the cursor as well, so that writing goes on there.</summary>
    public int write_pos
    {
        get => _length;
        set
        {
            if (value < 0 || value > _capacity)
                throw new ArgumentOutOfRangeException(nameof(write_pos), value, $"The capacity is {_capacity} bytes.");
            _pos = _length = value;
        }
    }

    /// <summary>The whole text of a UTF-8 file.</summary>
    public static string LoadFileStrings(string path)
    {
        if (!File.Exists(path))
            throw new FileNotFoundException("Failed to load target path " + path);
        return File.ReadAllText(path, Encoding.UTF8);
    }

    public void Clear() => _pos = _length = 0;

    public void PrepareWrite() => Clear();

    /// <summary>Turns to reading back what was just written.</summary>
    public void PrepareRead()
    {
        _length = _pos;
        _pos = 0;
    }

    /// <summary>Makes the store ready to receive bytes from outside in <see cref="buffer"/>.</summary>
    public void PrepareReadBuffer(int size)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(size);
        Reserve(size);
        _pos = 0;
        _length = size;
    }

    /// <summary>Makes the capacity at least a size, by doubling.</summary>
    public void Reserve(int size)
    {
        if (_capacity < size)
            Grow(size);
    }

    public void Skip(int size)
    {
        if (size < 0 || size > _length - _pos)
            throw new ArgumentOutOfRangeException(nameof(size), size, $"{_length - _pos} bytes are left.");
        _pos += size;
    }

    public void SaveAsFile(string path, bool overwrite = false)
    {
        if (overwrite)
            File.Delete(path);
        File.WriteAllBytes(path, _buffer.AsSpan(0, _length));
    }

    /// <summary>Drops the buffer; the store must not be used afterwards.</summary>
    public void Dispose()
    {
        _buffer = [];
        _capacity = _pos = _length = 0;
    }

    /// <summary>The next bytes of the buffer, to be filled by the caller: cursor and length stand behind them.</summary>
    private Span<byte> Append(long size)
    {
        if (size > _capacity - _pos)
            Grow(_pos + size);
        Span<byte> target = _buffer.AsSpan(_pos, (int)size);
        _pos = _length = _pos + (int)size;
        return target;
    }

    /// <summary>The next bytes of the message; the cursor stands behind them.</summary>
    private ReadOnlySpan<byte> Take(long size)
    {
        if (size > _length - _pos)
            _ThrowOutOfRangeException();
        ReadOnlySpan<byte> source = _buffer.AsSpan(_pos, (int)size);
        _pos += (int)size;
        return source;
    }

    private void Grow(long size)
    {
        if (size > Array.MaxLength)
            throw new InvalidOperationException($"A store cannot hold {size} bytes: the limit is {Array.MaxLength}.");
        long grown = Math.Max(_capacity, SmallestCapacity);
        while (grown < size)
            grown *= 2;
        Array.Resize(ref _buffer, (int)Math.Min(grown, Array.MaxLength));
        _capacity = _buffer.Length;
    }

    [DoesNotReturn]
    private static void _ThrowOutOfRangeException() =>
        throw new IndexOutOfRangeException().WithCause("the message ends too early; a value is missing, or was written with too few bytes");
}
