using Engine.UI;

namespace Tulk;

/// <summary>A vertex of the user interface in an object of its own, since it may be missing in what crosses.</summary>
public sealed class UIVertexWrapper : IStreamWR
{
    public UIVertex source = UIVertex.Default;

    public static implicit operator UIVertexWrapper(UIVertex source) => new() { source = source };

    public static implicit operator UIVertex(UIVertexWrapper wrapper) => wrapper.source;

    public void Write(MemoryStore store) => store.Write(source);

    public void Read(MemoryStore store) => store.Read(ref source);
}
