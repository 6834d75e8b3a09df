/*
 * Wraps an OpenGL buffer that is reached by its name, without binding it. Reads and writes go
 * straight to the driver after a wait on the device.
 */
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>A buffer that starts with zeros.</summary>
internal sealed unsafe class GlBuffer : DeviceBuffer
{
    private readonly OpenGLDevice _device;

    internal GlBuffer(OpenGLDevice device, int byteSize)
    {
        _device = device;
        Name = device.Gl.CreateBuffer();
        // Only reserves the memory; its content is undefined until the clear below, where null
        // stands for zeros.
        device.Gl.NamedBufferData(Name, (nuint)byteSize, null, BufferUsageARB.DynamicDraw);
        device.Gl.ClearNamedBufferData(Name, SizedInternalFormat.R8ui, PixelFormat.RedInteger, PixelType.UnsignedByte, null);
    }

    internal uint Name { get; }

    internal override bool BelongsTo(GraphicsDevice device) => ReferenceEquals(device, _device);

    internal override void Write(int byteOffset, ReadOnlySpan<byte> data)
    {
        // Has to precede the access, here as in Read.
        _device.WaitForWrites();
        fixed (byte* bytes = data)
            _device.Gl.NamedBufferSubData(Name, byteOffset, (nuint)data.Length, bytes);
    }

    internal override void Read(int byteOffset, Span<byte> data)
    {
        _device.WaitForWrites();
        fixed (byte* bytes = data)
            _device.Gl.GetNamedBufferSubData(Name, byteOffset, (nuint)data.Length, bytes);
    }

    /// <summary>
    /// Leaves the deletion to the device's list instead of calling OpenGL here.
    /// </summary>
    protected override void Release() => _device.Garbage.Add(GlObjectKind.Buffer, Name);
}
