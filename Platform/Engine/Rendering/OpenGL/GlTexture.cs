using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>
/// The storage of a texture. A render texture may have colours and depth, each a texture of OpenGL's own; with samples it
/// also has a plain copy of the colours for shaders to read.
/// </summary>
internal sealed class GlTexture(OpenGLDevice device, long byteSize) : DeviceTexture(byteSize)
{
    internal OpenGLDevice Device { get; } = device;

    internal TextureTarget Target { get; init; }

    internal uint Color { get; init; }

    internal uint Depth { get; init; }

    /// <summary>What shaders read of the samples; 0 when they read the texture itself.</summary>
    internal uint Resolved { get; init; }

    /// <summary>Drawn to since the samples were last resolved, or the smaller levels made.</summary>
    internal bool IsStale { get; set; }

    protected override void Release()
    {
        base.Release();
        Device.Garbage.Add(GlObjectKind.Texture, Color);
        Device.Garbage.Add(GlObjectKind.Texture, Depth);
        Device.Garbage.Add(GlObjectKind.Texture, Resolved);
    }
}
