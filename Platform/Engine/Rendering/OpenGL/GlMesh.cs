using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Where the records of instances begin, and how far apart they lie; with a stride of 0 all share the first.</summary>
internal readonly record struct GlInstances(uint Buffer, int Offset, int Stride);

/// <summary>
/// A mesh on the device: one buffer with the indices, where indirect draws count them from, and then the vertex streams one
/// after the other; and the vertex array that tells of them.
/// Instance data come in through a binding of their own.
/// </summary>
internal sealed unsafe class GlMesh : DeviceMesh
{
    private const uint InstanceBinding = 15;
    private const uint FirstInstanceLocation = 8;
    private readonly OpenGLDevice _device;
    private uint _buffer;
    private GlInstances _instances;

    internal GlMesh(OpenGLDevice device)
    {
        _device = device;
        VertexArray = CreateVertexArray(device.Gl);
    }

    internal OpenGLDevice Device => _device;

    internal uint VertexArray { get; }

    /// <summary>A vertex array whose instance inputs are set up: four vectors for <see cref="InstanceData"/> and one for each property.</summary>
    internal static uint CreateVertexArray(GL gl)
    {
        uint array = gl.CreateVertexArray();
        for (uint i = 0; i < 4 + InstanceData.MaximumProperties; i++)
        {
            uint location = FirstInstanceLocation + i;
            gl.EnableVertexArrayAttrib(array, location);
            if (i == 3)
                gl.VertexArrayAttribIFormat(array, location, 4, VertexAttribIType.UnsignedInt, i * 16);
            else
                gl.VertexArrayAttribFormat(array, location, 4, VertexAttribType.Float, false, i * 16);
            gl.VertexArrayAttribBinding(array, location, InstanceBinding);
        }
        gl.VertexArrayBindingDivisor(array, InstanceBinding, 1);
        return array;
    }

    internal static void BindInstances(GL gl, uint array, in GlInstances instances) =>
        gl.VertexArrayVertexBuffer(array, InstanceBinding, instances.Buffer, instances.Offset, (uint)instances.Stride);

    internal void BindInstances(in GlInstances instances)
    {
        if (_instances == instances)
            return;
        _instances = instances;
        BindInstances(_device.Gl, VertexArray, instances);
    }

    internal void Upload(Mesh mesh)
    {
        GL gl = _device.Gl;
        ReadOnlySpan<int> indices = mesh.Indices;
        int offset = Align(indices.Length * sizeof(int));
        int size = offset;
        foreach (VertexStream? stream in mesh.Streams)
            size += Align(stream?.ByteSize ?? 0);

        // A new store each time: draws that were given keep the old one.
        if (_buffer == 0)
            _buffer = gl.CreateBuffer();
        gl.NamedBufferData(_buffer, (nuint)size, null, mesh.IsDynamic ? BufferUsageARB.DynamicDraw : BufferUsageARB.StaticDraw);
        for (uint location = 0; location < mesh.Streams.Length; location++)
        {
            if (mesh.Streams[(int)location] is not { ByteSize: > 0 } stream)
            {
                gl.DisableVertexArrayAttrib(VertexArray, location);
                continue;
            }
            fixed (byte* data = stream.Bytes)
                gl.NamedBufferSubData(_buffer, offset, (nuint)stream.ByteSize, data);
            bool bytes = stream.Format == VertexAttributeFormat.UNorm8;
            gl.EnableVertexArrayAttrib(VertexArray, location);
            gl.VertexArrayAttribFormat(VertexArray, location, stream.Dimension, bytes ? VertexAttribType.UnsignedByte : VertexAttribType.Float, bytes, 0);
            gl.VertexArrayAttribBinding(VertexArray, location, location);
            gl.VertexArrayVertexBuffer(VertexArray, location, _buffer, offset, (uint)stream.ElementSize);
            offset += Align(stream.ByteSize);
        }
        fixed (int* data = indices)
            gl.NamedBufferSubData(_buffer, 0, (nuint)(indices.Length * sizeof(int)), data);
        gl.VertexArrayElementBuffer(VertexArray, _buffer);
        ContentVersion = mesh.ContentVersion;
    }

    protected override void Release()
    {
        _device.Garbage.Add(GlObjectKind.VertexArray, VertexArray);
        _device.Garbage.Add(GlObjectKind.Buffer, _buffer);
    }

    private static int Align(int size) => (size + 15) & ~15;
}
