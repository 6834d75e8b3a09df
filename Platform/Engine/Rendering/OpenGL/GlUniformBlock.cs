using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>A member of a uniform block; offset and strides in words.</summary>
internal readonly record struct GlBlockMember(int PropertyId, GlValueType Type, int Count, int Offset, int ElementStride, int ColumnStride);

/// <summary>
/// A std140 block of global values, shared by all programs that declare it alike. It is written anew, into fresh memory,
/// when one of its members has changed.
/// </summary>
internal sealed class GlUniformBlock(OpenGLDevice device, string name, int byteSize, GlBlockMember[] members, uint binding)
{
    private readonly uint[] _words = new uint[byteSize / sizeof(uint)];
    private readonly uint[] _versions = new uint[members.Length];
    private uint _globalVersion;
    private int _frame = -1;
    private (uint Buffer, int Offset, int Size) _bound;

    internal string Name { get; } = name;

    internal uint Binding { get; } = binding;

    internal bool Matches(string otherName, int otherSize, GlBlockMember[] otherMembers) =>
        Name == otherName && byteSize == otherSize && members.AsSpan().SequenceEqual(otherMembers);

    /// <summary>Binds a buffer of the program's choice, or the global values when there is none.</summary>
    internal void Apply(in PropertyValue buffer)
    {
        if (buffer.Kind == PropertyKind.Buffer && buffer.Resource is GraphicsBuffer { IsReleased: false } own)
        {
            int offset = buffer.Words.Length > 1 ? (int)buffer.Words[0] : 0;
            int size = buffer.Words.Length > 1 && buffer.Words[1] != 0 ? (int)buffer.Words[1] : own.ByteSize - offset;
            Bind(((GlBuffer)own.Storage).Name, offset, size);
            return;
        }

        bool changed = Refresh();
        if (!changed && _frame == device.FrameNumber && _bound.Size == byteSize)
            return;
        _frame = device.FrameNumber;
        Span<byte> memory = device.Stream.Reserve(byteSize, device.UniformAlignment, out int place);
        MemoryMarshal.AsBytes(_words.AsSpan()).CopyTo(memory);
        Bind(device.Stream.Buffer, place, byteSize);
    }

    /// <summary>The buffer is deleted, and its name may be given out again.</summary>
    internal void Forget(uint buffer)
    {
        if (_bound.Buffer == buffer)
            _bound = default;
    }

    private bool Refresh()
    {
        PropertySheet globals = Shader.GlobalValues;
        if (_globalVersion == globals.Version)
            return false;
        _globalVersion = globals.Version;
        bool changed = false;
        for (int i = 0; i < members.Length; i++)
        {
            ref readonly GlBlockMember member = ref members[i];
            PropertyValue value = globals[member.PropertyId];
            if (value.Version == _versions[i])
                continue;
            _versions[i] = value.Version;
            changed = true;
            GlValues.Write(value, member.Type, member.Count, member.ElementStride, member.ColumnStride, _words.AsSpan(member.Offset));
        }
        return changed;
    }

    private void Bind(uint buffer, int offset, int size)
    {
        if (_bound == (buffer, offset, size))
            return;
        _bound = (buffer, offset, size);
        device.Gl.BindBufferRange(BufferTargetARB.UniformBuffer, Binding, buffer, offset, (nuint)size);
    }
}
