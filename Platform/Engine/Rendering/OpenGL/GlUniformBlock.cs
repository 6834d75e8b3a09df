using System.Runtime.InteropServices;

namespace Engine.Rendering.OpenGL;

/// <summary>A member of a uniform block; offset and strides in words.</summary>
internal readonly record struct GlBlockMember(int PropertyId, GlValueType Type, int Count, int Offset, int ElementStride, int ColumnStride)
{
    internal void Write(in PropertyValue value, Span<uint> block) =>
        GlValues.Write(value, Type, Count, ElementStride, ColumnStride, block[Offset..]);
}

/// <summary>
/// A std140 block of global values, shared by all programs that declare it alike. It is written anew, into fresh memory,
/// when one of its members has changed.
/// </summary>
internal sealed class GlUniformBlock(OpenGLDevice device, string name, int byteSize, GlBlockMember[] members)
{
    private readonly uint[] _words = new uint[byteSize / sizeof(uint)];
    private readonly uint[] _versions = new uint[members.Length];
    private uint _globalVersion;
    private int _writtenRound = -1;
    private GlRange _written;

    /// <summary>A buffer under this name takes the place of all members.</summary>
    internal int PropertyId { get; } = Shader.PropertyToId(name);

    internal bool Matches(string otherName, int otherSize, GlBlockMember[] otherMembers) =>
        name == otherName && byteSize == otherSize && members.AsSpan().SequenceEqual(otherMembers);

    /// <summary>Some member has a value in the sheet.</summary>
    internal bool IsSetIn(PropertySheet? values)
    {
        if (values is null || values.Count == 0)
            return false;
        foreach (ref readonly GlBlockMember member in members.AsSpan())
        {
            if (values[member.PropertyId].IsSet)
                return true;
        }
        return false;
    }

    internal GlRange WithGlobalValues()
    {
        Refresh();
        if (_writtenRound != device.Stream.Round)
        {
            _writtenRound = device.Stream.Round;
            Copy(out _written);
        }
        return _written;
    }

    /// <summary>A copy for one draw or dispatch, in which the given values come before the global ones.</summary>
    internal GlRange WithValues(PropertySheet? own, PropertySheet material)
    {
        Refresh();
        Span<uint> words = Copy(out GlRange range);
        foreach (ref readonly GlBlockMember member in members.AsSpan())
        {
            PropertyValue value = own is not null && own[member.PropertyId] is { IsSet: true } first ? first : material[member.PropertyId];
            if (value.IsSet)
                member.Write(value, words);
        }
        return range;
    }

    private Span<uint> Copy(out GlRange range)
    {
        Span<uint> words = MemoryMarshal.Cast<byte, uint>(device.Stream.Reserve(byteSize, device.UniformAlignment, out int offset));
        _words.CopyTo(words);
        range = new GlRange(device.Stream.Buffer, offset, byteSize);
        return words;
    }

    private void Refresh()
    {
        PropertySheet globals = Shader.GlobalValues;
        if (_globalVersion == globals.Version)
            return;
        _globalVersion = globals.Version;
        for (int i = 0; i < members.Length; i++)
        {
            PropertyValue value = globals[members[i].PropertyId];
            if (value.Version == _versions[i])
                continue;
            _versions[i] = value.Version;
            _writtenRound = -1;
            members[i].Write(value, _words);
        }
    }
}
