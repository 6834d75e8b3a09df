using System.Collections.Concurrent;

namespace Engine.Rendering.OpenGL;

internal enum GlObjectKind
{
    Texture,
    Buffer,
    VertexArray,
    Program,
}

/// <summary>Native objects that were given up on any thread, to be deleted on the one with the context.</summary>
internal sealed class GlGarbage
{
    private readonly ConcurrentQueue<(GlObjectKind Kind, uint Name)> _waiting = new();

    internal void Add(GlObjectKind kind, uint name)
    {
        if (name != 0)
            _waiting.Enqueue((kind, name));
    }

    internal bool TryTake(out GlObjectKind kind, out uint name)
    {
        bool found = _waiting.TryDequeue(out (GlObjectKind Kind, uint Name) item);
        (kind, name) = item;
        return found;
    }
}
