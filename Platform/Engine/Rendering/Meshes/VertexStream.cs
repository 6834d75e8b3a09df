using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>One attribute of all vertices of a mesh, in memory that is kept when the content changes.</summary>
internal sealed class VertexStream(VertexAttribute attribute)
{
    private byte[] _data = [];
    private bool _isBorrowed;

    internal VertexAttribute Attribute { get; } = attribute;

    internal VertexAttributeFormat Format { get; private set; }

    internal int Dimension { get; private set; }

    /// <summary>Bytes in use; 0 when the mesh lacks the attribute.</summary>
    internal int ByteSize { get; private set; }

    internal int ElementSize => SizeOf(Format, Dimension);

    internal ReadOnlySpan<byte> Bytes => _data.AsSpan(0, ByteSize);

    internal static int SizeOf(VertexAttributeFormat format, int dimension) => dimension * (format == VertexAttributeFormat.UNorm8 ? 1 : 4);

    internal ReadOnlySpan<T> Read<T>() where T : unmanaged => MemoryMarshal.Cast<byte, T>(Bytes);

    /// <summary>A stream that reads this one's memory until its first <see cref="Write"/>.</summary>
    internal VertexStream Lend() => new(Attribute) { _data = _data, _isBorrowed = true, ByteSize = ByteSize, Format = Format, Dimension = Dimension };

    internal void Write<T>(ReadOnlySpan<T> values, VertexAttributeFormat format, int dimension) where T : unmanaged
    {
        ReadOnlySpan<byte> bytes = MemoryMarshal.AsBytes(values);
        if (_isBorrowed)
            (_data, _isBorrowed) = (new byte[bytes.Length], false);
        else if (bytes.Length > _data.Length)
            _data = new byte[bytes.Length + bytes.Length / 4];
        bytes.CopyTo(_data);
        ByteSize = bytes.Length;
        Format = format;
        Dimension = dimension;
    }

    /// <summary>Room for so many values, to be written in place. What stood there stays.</summary>
    internal Span<T> Resize<T>(int count, VertexAttributeFormat format, int dimension) where T : unmanaged
    {
        (Format, Dimension) = (format, dimension);
        ByteSize = count * ElementSize;
        if (ByteSize > _data.Length)
            Array.Resize(ref _data, ByteSize + ByteSize / 2);
        return MemoryMarshal.Cast<byte, T>(_data.AsSpan(0, ByteSize));
    }

    internal void Clear() => ByteSize = 0;

    internal void Free()
    {
        Clear();
        _data = [];
    }
}
