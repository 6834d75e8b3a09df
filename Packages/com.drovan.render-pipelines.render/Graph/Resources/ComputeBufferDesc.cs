using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>A compute buffer of the frame graph; the stride is in bytes.</summary>
public record struct ComputeBufferDesc(int count, int stride, GraphicsBufferType type, GraphicsBufferUsage usage)
{
    public override readonly int GetHashCode()
    {
        unchecked
        {
            return (((17 * 23 + count) * 23 + stride) * 23 + (int)type) * 23 + (int)usage;
        }
    }
}
