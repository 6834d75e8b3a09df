namespace Engine.Rendering;

/// <summary>A part of a mesh that is drawn with a material of its own.</summary>
public record struct SubMeshDescriptor(int IndexStart, int IndexCount, MeshTopology Topology = MeshTopology.Triangles)
{
    public Bounds Bounds { get; set; }

    /// <summary>Is added to each index.</summary>
    public int BaseVertex { get; set; }

    public int FirstVertex { get; set; }

    public int VertexCount { get; set; }
}

/// <summary>How one attribute of a mesh's vertices is stored. Each attribute has a stream of its own.</summary>
public readonly record struct VertexAttributeDescriptor(VertexAttribute Attribute, VertexAttributeFormat Format, int Dimension, int Stream = 0);
