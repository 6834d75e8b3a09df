/*
 * Collects the driver's limits, names and format support into one GraphicsCapabilities record.
 * Read asks for the plain values directly and leaves the formats to ReadFormats, which looks up
 * the storage of each format through GlFormat and returns a lookup over the answers. The queries
 * need the thread with the context; the lookup that comes back makes no OpenGL calls.
 */
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Asks the driver what the program wants to know.</summary>
internal static class GlCapabilities
{
    /// <param name="layered">Plays a device of the newer interfaces, with the same driver.</param>
    internal static GraphicsCapabilities Read(GL gl, bool layered) => new()
    {
        Api = layered ? GraphicsApi.Vulkan : GraphicsApi.OpenGLCore,
        ClipDepthFromZero = layered,
        DeviceName = gl.GetStringS(StringName.Renderer),
        Vendor = gl.GetStringS(StringName.Vendor),
        Version = gl.GetStringS(StringName.Version),
        MaxTextureSize = gl.GetInteger(GetPName.MaxTextureSize),
        MaxUniformBlockBytes = gl.GetInteger(GetPName.MaxUniformBlockSize),
        MaxSamples = Math.Min(4, gl.GetInteger(GLEnum.MaxSamples)),
        FormatSupport = ReadFormats(gl),
    };

    /// <summary>Asks once for each format, since questions come every frame and from any thread.</summary>
    private static Func<GraphicsFormat, FormatUsage, bool> ReadFormats(GL gl)
    {
        var supported = new HashSet<(GraphicsFormat, FormatUsage)>();
        foreach (GraphicsFormat format in Enum.GetValues<GraphicsFormat>())
        {
            if (format == GraphicsFormat.None)
                continue;
            // GlFormat.Of throws for a format that it has no entry for, so a new member of
            // GraphicsFormat without one makes the whole of Read fail.
            var storage = (InternalFormat)GlFormat.Of(format).Storage;
            void Add(FormatUsage usage, InternalFormatPName question)
            {
                gl.GetInternalformat(TextureTarget.Texture2D, storage, question, 1, out int answer);
                // Support with caveats is a value other than None too, so it counts as support.
                if (answer != 0 && answer != (int)GLEnum.None)
                    supported.Add((format, usage));
            }

            Add(FormatUsage.Sample, InternalFormatPName.InternalformatSupported);
            Add(FormatUsage.Linear, InternalFormatPName.Filter);
            Add(FormatUsage.Render, InternalFormatPName.FramebufferRenderable);
            Add(FormatUsage.Blend, InternalFormatPName.FramebufferBlend);
            Add(FormatUsage.LoadStore, InternalFormatPName.ShaderImageStore);
            // Sample counts come in descending order, so the one value asked for is the largest.
            gl.GetInternalformat(TextureTarget.Texture2DMultisample, storage, InternalFormatPName.Samples, 1, out int samples);
            if (samples > 1)
                supported.Add((format, FormatUsage.Multisample));
        }
        // The set is not changed from here on, and a pair that was not added, such as any with
        // None, gives false.
        return (format, usage) => supported.Contains((format, usage));
    }
}
