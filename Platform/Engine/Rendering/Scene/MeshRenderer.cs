namespace Engine;

/// <summary>Draws the mesh of the object's <see cref="MeshFilter"/>, each part with the material of its number.</summary>
[SingleComponent]
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? _filter;

    /// <summary>The first part that is drawn: always 0, since nothing is merged into static batches.</summary>
    public int SubMeshStartIndex => 0;

    /// <summary>Only stored.</summary>
    [field: Serialized]
    public Mesh? AdditionalVertexStreams { get; set; }

    /// <summary>Only stored.</summary>
    [field: Serialized]
    public Mesh? EnlightenVertexStream { get; set; }

    internal override Mesh? DrawnMesh
    {
        get
        {
            if (_filter == null)
                _filter = GameObject.GetComponent<MeshFilter>();
            return _filter != null ? _filter.SharedMesh : null;
        }
    }

    internal void OnMeshChanged() => Changed();
}
