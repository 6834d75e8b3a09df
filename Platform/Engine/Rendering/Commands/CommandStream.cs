/*
 * Stores commands of different types back to back in one byte array, with the objects they refer
 * to in a second array that runs in parallel. Add and AddWithValues have Begin write a header and
 * reserve room, then fill in the arguments, data and object slots. The header's sizes are the only
 * link between the two arrays, so a writer must fill exactly what it announced. Reader uses the
 * same sizes to step through both arrays together.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>
/// Recorded commands as plain data: for each its arguments, further bytes, and the objects that it refers to. Streams
/// are appended by copying, and their memory is kept when they are cleared.
/// </summary>
internal sealed class CommandStream
{
    private byte[] _bytes = new byte[1024];
    private object?[] _objects = new object?[16];
    private int _byteCount;
    private int _objectCount;

    /// <summary>Stands before each command. Sizes are in bytes.</summary>
    private readonly record struct Header(CommandKind Kind, int ArgumentSize, int DataSize, int ObjectCount);

    internal int Count { get; private set; }

    internal void Clear()
    {
        // Drops the references so that a cleared stream does not keep objects alive. The bytes
        // stay as they are, since only those below _byteCount are read and later commands
        // overwrite them.
        Array.Clear(_objects, 0, _objectCount);
        _byteCount = 0;
        _objectCount = 0;
        Count = 0;
    }

    internal void Add<T>(in T command, ReadOnlySpan<byte> data = default, object? first = null, object? second = null, object? third = null)
        where T : unmanaged, ICommand
    {
        // The last object that is not null decides the count, so a null before it still takes a
        // slot and later objects keep their positions.
        int objects = third is not null ? 3 : second is not null ? 2 : first is not null ? 1 : 0;
        Span<byte> target = Begin(new Header(T.Kind, Unsafe.SizeOf<T>(), data.Length, objects));
        // Commands follow each other without padding, so a struct can start at any address and
        // needs an unaligned write.
        Unsafe.WriteUnaligned(ref MemoryMarshal.GetReference(target), command);
        data.CopyTo(target[Unsafe.SizeOf<T>()..]);
        if (objects > 0)
            AddObject(first);
        if (objects > 1)
            AddObject(second);
        if (objects > 2)
            AddObject(third);
    }

    /// <summary>Adds a command whose objects are the given ones and then those that property values refer to.</summary>
    internal void AddWithValues<T>(in T command, PropertySheet? values, object? first = null, object? second = null)
        where T : unmanaged, ICommand
    {
        int size = values is null ? 0 : PackedProperties.SizeOf(values);
        // The first two slots are reserved even when null, so the resources of the values start at
        // index 2 of the command's objects.
        Span<byte> target = Begin(new Header(T.Kind, Unsafe.SizeOf<T>(), size, 2 + (values?.Count ?? 0)));
        Unsafe.WriteUnaligned(ref MemoryMarshal.GetReference(target), command);
        AddObject(first);
        AddObject(second);
        if (values is null)
            return;
        PackedProperties.Write(values, target[Unsafe.SizeOf<T>()..]);
        // One slot per value, null or not, in the order in which PackedProperties.Write stores the
        // items; PackedProperties.Read pairs them by index.
        for (int i = 0; i < values.Count; i++)
            AddObject(values[values.IdAt(i)].Resource);
    }

    /// <summary>
    /// Headers hold sizes and no positions, so the copied commands stay valid at their new place.
    /// </summary>
    internal void Append(CommandStream other)
    {
        Grow(other._byteCount, other._objectCount);
        other._bytes.AsSpan(0, other._byteCount).CopyTo(_bytes.AsSpan(_byteCount));
        other._objects.AsSpan(0, other._objectCount).CopyTo(_objects.AsSpan(_objectCount));
        _byteCount += other._byteCount;
        _objectCount += other._objectCount;
        Count += other.Count;
    }

    /// <summary>
    /// Headers are part of the compared bytes, so equal bytes also mean equal kinds and sizes.
    /// Objects are compared with Equals, which for sample names means by text.
    /// </summary>
    internal bool ContentEquals(CommandStream other)
    {
        if (!_bytes.AsSpan(0, _byteCount).SequenceEqual(other._bytes.AsSpan(0, other._byteCount)) || _objectCount != other._objectCount)
            return false;
        for (int i = 0; i < _objectCount; i++)
        {
            if (!Equals(_objects[i], other._objects[i]))
                return false;
        }
        return true;
    }

    internal Reader Read() => new(this);

    /// <summary>
    /// Writes the header and returns the room for arguments and data, which the caller must fill
    /// completely because it can hold bytes from before a Clear. The span points into _bytes and is
    /// stale once a later Grow replaces the array. Object room is reserved here too, so AddObject
    /// needs no check.
    /// </summary>
    private Span<byte> Begin(in Header header)
    {
        int size = header.ArgumentSize + header.DataSize;
        Grow(Unsafe.SizeOf<Header>() + size, header.ObjectCount);
        Unsafe.WriteUnaligned(ref _bytes[_byteCount], header);
        Span<byte> target = _bytes.AsSpan(_byteCount + Unsafe.SizeOf<Header>(), size);
        _byteCount += Unsafe.SizeOf<Header>() + size;
        Count++;
        return target;
    }

    private void Grow(int bytes, int objects)
    {
        // At least doubles, or takes the exact need if that is more: with 1000 of 1024 bytes used,
        // 3000 more give 4000, not 2048.
        if (_byteCount + bytes > _bytes.Length)
            Array.Resize(ref _bytes, Math.Max(_bytes.Length * 2, _byteCount + bytes));
        if (_objectCount + objects > _objects.Length)
            Array.Resize(ref _objects, Math.Max(_objects.Length * 2, _objectCount + objects));
    }

    private void AddObject(object? value) => _objects[_objectCount++] = value;

    /// <summary>Walks the commands in order. The stream must not change meanwhile.</summary>
    internal ref struct Reader(CommandStream stream)
    {
        private readonly ReadOnlySpan<byte> _bytes = stream._bytes.AsSpan(0, stream._byteCount);
        private readonly ReadOnlySpan<object?> _objects = stream._objects.AsSpan(0, stream._objectCount);
        /// <summary>
        /// After Next has returned true, this is the start of the current command's arguments, just
        /// past its header.
        /// </summary>
        private int _byte;
        private int _object;
        private Header _header;

        internal readonly CommandKind Kind => _header.Kind;

        /// <summary>What follows the arguments.</summary>
        internal readonly ReadOnlySpan<byte> Data => _bytes.Slice(_byte + _header.ArgumentSize, _header.DataSize);

        internal readonly ReadOnlySpan<object?> Objects => _objects.Slice(_object, _header.ObjectCount);

        internal bool Next()
        {
            // Skips the current command. Before the first call the header is all zeros, so nothing
            // is skipped. With a 16-byte header, 8 argument bytes and 16 data bytes, _byte is 16
            // after the first call and moves to 40, the next header, on the second.
            _byte += _header.ArgumentSize + _header.DataSize;
            _object += _header.ObjectCount;
            if (_byte >= _bytes.Length)
                return false;
            _header = MemoryMarshal.Read<Header>(_bytes[_byte..]);
            _byte += Unsafe.SizeOf<Header>();
            return true;
        }

        /// <summary>
        /// T must be the struct whose Kind equals the current Kind; the bytes are reinterpreted
        /// without a check.
        /// </summary>
        internal readonly T Arguments<T>() where T : unmanaged, ICommand => MemoryMarshal.Read<T>(_bytes[_byte..]);
    }
}
