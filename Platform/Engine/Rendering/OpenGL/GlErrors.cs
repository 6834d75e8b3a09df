using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Rendering.OpenGL;

/// <summary>Notices wrong calls, which OpenGL itself just leaves out.</summary>
internal sealed class GlErrors(GL gl)
{
    private readonly HashSet<GLEnum> _logged = [];

    /// <summary>The driver holds only its address.</summary>
    private DebugProc? _callback;

    /// <summary>
    /// Has the driver describe each wrong call from within it, so that the stack shows the caller. That takes time. The listener
    /// must not throw.
    /// </summary>
    internal void Watch(Action<string> listener)
    {
        _callback = (source, type, _, _, length, message, _) =>
        {
            // The compiler's words are in the log already, with their files.
            if (source != GLEnum.DebugSourceShaderCompiler && type is GLEnum.DebugTypeError or GLEnum.DebugTypeUndefinedBehavior)
                listener(Marshal.PtrToStringUTF8(message, length));
        };
        gl.Enable(EnableCap.DebugOutput);
        gl.Enable(EnableCap.DebugOutputSynchronous);
        gl.DebugMessageCallback(_callback, ReadOnlySpan<byte>.Empty);
    }

    /// <summary>Once a frame. Unless somebody watches, each kind of error stands in the log once.</summary>
    internal void Check()
    {
        GLEnum error = gl.GetError();
        if (error != GLEnum.NoError && _callback is null && _logged.Add(error))
            Log.Error($"OpenGL has refused a call: {error}.");
    }
}
