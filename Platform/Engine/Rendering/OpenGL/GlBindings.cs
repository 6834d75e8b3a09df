using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Some bytes of a buffer. The default names none.</summary>
internal readonly record struct GlRange(uint Buffer, int Offset, int Size)
{
    /// <summary>The part of a living buffer that a shader value names.</summary>
    internal static bool TryGet(in PropertyValue value, out GlRange range)
    {
        range = default;
        if (value.Kind != PropertyKind.Buffer || value.Resource is not GraphicsBuffer { IsReleased: false } buffer)
            return false;
        int offset = value.Words.Length > 1 ? (int)value.Words[0] : 0;
        int size = value.Words.Length > 1 && value.Words[1] != 0 ? (int)value.Words[1] : buffer.ByteSize - offset;
        range = new GlRange(((GlBuffer)buffer.Storage).Name, offset, size);
        return true;
    }
}

/// <summary>
/// The context's numbered places for uniform or for storage blocks; only differences are sent. Each program numbers its own
/// blocks from 0, so the places never run out.
/// </summary>
internal sealed class GlBindings(GL gl, BufferTargetARB target, int count)
{
    private readonly GlRange[] _bound = new GlRange[count];

    internal void Bind(int place, in GlRange range)
    {
        if (_bound[place] == range)
            return;
        _bound[place] = range;
        gl.BindBufferRange(target, (uint)place, range.Buffer, range.Offset, (nuint)range.Size);
    }

    /// <summary>The buffer is deleted, and its name may be given out again.</summary>
    internal void Forget(uint buffer)
    {
        foreach (ref GlRange range in _bound.AsSpan())
        {
            if (range.Buffer == buffer)
                range = default;
        }
    }
}
