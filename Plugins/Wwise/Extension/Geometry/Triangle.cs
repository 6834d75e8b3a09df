using System.Numerics;
using Engine;

namespace Tulk.Audio.Simplification;

public sealed class TriangleList(int capacity = 0)
{
    public readonly List<Triangle> m_listTriangles = new(capacity);
}

/// <summary>A triangle of a mesh that is being simplified. Making one enters it with its corners.</summary>
public sealed class Triangle
{
    private const int Corners = 3;

    public readonly Vertex[] m_vertices;
    public readonly bool m_uvData;
    public readonly int[] m_uvs = new int[Corners];

    /// <summary>Of the corners in the mesh that it came from.</summary>
    public readonly int[] m_indices;
    public readonly int m_subMeshIndex;

    /// <summary>Its number among those of all parts of the mesh.</summary>
    public readonly int m_index;

    /// <summary>Its slot among each corner's faces.</summary>
    public readonly int[] m_faceIndex = new int[Corners];
    public Vector3 m_normal;

    /// <param name="compute">Also works out the normal, and makes the corners neighbours.</param>
    public Triangle(int nSubMeshIndex, int nIndex, Vertex v0, Vertex v1, Vertex v2, bool bUVData, int nIndex1, int nIndex2, int nIndex3, bool compute)
    {
        m_vertices = [v0, v1, v2];
        m_indices = [nIndex1, nIndex2, nIndex3];
        (m_uvData, m_subMeshIndex, m_index) = (bUVData, nSubMeshIndex, nIndex);
        if (bUVData)
            m_indices.CopyTo(m_uvs, 0);
        if (compute)
            ComputeNormal();
        for (int corner = 0; corner < Corners; corner++)
        {
            EnterWith(corner);
            for (int other = 0; compute && other < Corners; other++)
            {
                if (other != corner)
                    m_vertices[corner].AddNeighbor(m_vertices[other]);
            }
        }
    }

    public void ComputeNormal()
    {
        m_normal = Vector3.Cross(m_vertices[1].m_position - m_vertices[0].m_position, m_vertices[2].m_position - m_vertices[1].m_position);
        if (m_normal.Length() is var length and not 0)
            m_normal /= length;
    }

    public int IndexOf(Vertex v) => Array.IndexOf(m_vertices, v);

    public bool HasVertex(Vertex v) => IndexOf(v) >= 0;

    public int TexAt(Vertex vertex)
    {
        if (IndexOf(vertex) is >= 0 and var corner)
            return m_uvs[corner];
        Log.Error("TexAt(): Vertex not found");
        return 0;
    }

    public int TexAt(int i) => m_uvs[i];

    public void SetTexAt(int i, int uv) => m_uvs[i] = uv;

    /// <summary>The lists of the old vertex itself are left to the caller.</summary>
    public void ReplaceVertex(Vertex vOld, Vertex vNew)
    {
        int replaced = IndexOf(vOld);
        m_vertices[replaced] = vNew;
        for (int corner = 0; corner < Corners; corner++)
        {
            if (corner == replaced)
                continue;
            m_vertices[corner].m_listNeighbors.Remove(vOld);
            m_vertices[corner].AddNeighbor(vNew);
            vNew.AddNeighbor(m_vertices[corner]);
        }
        EnterWith(replaced);
        ComputeNormal();
    }

    /// <summary>Takes it out of its corners' lists. They stay neighbours where another triangle joins them.</summary>
    public void Destructor()
    {
        for (int corner = 0; corner < Corners; corner++)
            Leave(m_vertices[corner], m_faceIndex[corner]);
        for (int corner = 0; corner < Corners; corner++)
        {
            Vertex from = m_vertices[corner], to = m_vertices[(corner + 1) % Corners];
            from.RemoveIfNonNeighbor(to);
            to.RemoveIfNonNeighbor(from);
        }
    }

    /// <summary>The vertex's last face takes the slot.</summary>
    private static void Leave(Vertex vertex, int slot)
    {
        List<Triangle> faces = vertex.m_listFaces;
        Triangle last = faces[slot] = faces[^1];
        for (int corner = 0; corner < Corners; corner++)
        {
            if (last.m_vertices[corner] == vertex && last.m_faceIndex[corner] == faces.Count - 1)
                last.m_faceIndex[corner] = slot;
        }
        faces.RemoveAt(faces.Count - 1);
    }

    private void EnterWith(int corner)
    {
        m_faceIndex[corner] = m_vertices[corner].m_listFaces.Count;
        m_vertices[corner].m_listFaces.Add(this);
    }
}
