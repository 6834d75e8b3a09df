using System.Numerics;

namespace Tulk.Audio.Simplification;

/// <summary>A vertex of a mesh that is being simplified by collapsing edges.</summary>
/// <param name="id">Its index in the mesh.</param>
public sealed class Vertex(Vector3 position, int id, Vector3 normal) : IHeapNode, IComparable<Vertex>
{
    public readonly List<Vertex> m_listNeighbors = [];
    public readonly List<Triangle> m_listFaces = [];
    public Vector3 m_position = position;
    public int m_id = id;
    public Vector3 m_normal = normal;

    /// <summary>The cost of collapsing it onto <see cref="m_collapseVertex"/>, by which vertices compare.</summary>
    public float m_objDist;
    public Vertex? m_collapseVertex;

    /// <param name="texCoord">Not kept: the triangles have the indices of the coordinates.</param>
    public Vertex(Vector3 position, int id, Vector2 texCoord, Vector3 normal)
        : this(position, id, normal)
    {
    }

    public int HeapIndex { get; set; }

    public int CompareTo(Vertex? other) => m_objDist > other?.m_objDist ? 1 : m_objDist < other?.m_objDist ? -1 : 0;

    /// <summary>Whether one of its edges has only one triangle.</summary>
    public bool IsBorder() => m_listNeighbors.Exists(neighbor => m_listFaces.Count(face => face.HasVertex(neighbor)) == 1);

    public void RemoveIfNonNeighbor(Vertex n)
    {
        if (!m_listFaces.Exists(face => face.HasVertex(n)))
            m_listNeighbors.Remove(n);
    }

    /// <summary>Takes it out of its neighbours' lists.</summary>
    public void Destructor()
    {
        foreach (Vertex neighbor in m_listNeighbors.ToArray())
            neighbor.m_listNeighbors.Remove(this);
    }

    internal void AddNeighbor(Vertex other)
    {
        if (!m_listNeighbors.Contains(other))
            m_listNeighbors.Add(other);
    }
}
