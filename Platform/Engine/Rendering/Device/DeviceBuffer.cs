namespace Engine.Rendering;

/// <summary>The storage of a buffer. Writes and reads take place in order with the drawing.</summary>
internal abstract class DeviceBuffer : DeviceResource
{
    internal abstract bool BelongsTo(GraphicsDevice device);

    internal abstract void Write(int byteOffset, ReadOnlySpan<byte> data);

    internal abstract void Read(int byteOffset, Span<byte> data);
}
