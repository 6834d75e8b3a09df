using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>
/// The storage of a texture. A render texture may have colours and depth, each a texture of OpenGL's own; with samples it
/// also has a plain copy of the colours for shaders to read.
/// </summary>
internal sealed class GlTexture(OpenGLDevice device, long byteSize, bool isTarget = false) : DeviceTexture(byteSize, isTarget)
{
    private uint _encodingView;

    internal OpenGLDevice Device { get; } = device;

    internal TextureTarget Target { get; init; }

    internal uint Color { get; init; }

    internal uint Depth { get; init; }

    /// <summary>What shaders read of the samples; 0 when they read the texture itself.</summary>
    internal uint Resolved { get; init; }

    /// <summary>The storage whose colours these are, when they are not its own.</summary>
    internal GlTexture? Viewed { get; init; }

    /// <summary>Drawn to since the samples were last resolved, or the smaller levels made.</summary>
    internal bool IsStale { get; set; }

    /// <summary>Colours of four bytes under a second name, under which they count as sRGB. Made on first use.</summary>
    internal uint EncodingView
    {
        get
        {
            if (_encodingView == 0)
            {
                _encodingView = Device.Gl.GenTexture();
                Device.Gl.TextureView(_encodingView, Target, Color, SizedInternalFormat.Srgb8Alpha8, 0, 1, 0, 1);
            }
            return _encodingView;
        }
    }

    protected override void Release()
    {
        base.Release();
        Device.Garbage.Add(GlObjectKind.Texture, Color);
        Device.Garbage.Add(GlObjectKind.Texture, Depth);
        Device.Garbage.Add(GlObjectKind.Texture, Resolved);
        Device.Garbage.Add(GlObjectKind.Texture, _encodingView);
    }
}
