using System.Numerics;

namespace Tulk.Audio.Simplification;

/// <summary>A vertex with numbers in place of references.</summary>
public struct StructVertex
{
    public Vector3 m_position;
    public int m_id;
    public int[] m_neighbors;
    public int m_neighborCount;
    public int[] m_faces;
    public int m_faceCount;

    /// <summary>1 on the mesh's border.</summary>
    public int m_isBorder;
}

public struct StructTriangle
{
    public int[] m_indices;
    public Vector3 m_normal;
}

/// <summary>Finds the cheapest edge of each vertex. Each index reads what all share and writes only its own slots.</summary>
public struct ComputeCostJob
{
    /// <summary>Below every real cost: a vertex without edges goes first.</summary>
    private const float LoneVertexCost = -0.01f;

    /// <summary>So that on flat ground the shorter edge is still the cheaper one.</summary>
    private const float LeastCurvature = 0.001f;

    public StructVertex[] m_vertices;
    public StructTriangle[] m_triangles;
    public float[] m_result;
    public int[] m_collapse;
    public bool m_useEdgeLength;
    public bool m_useCurvature;
    public float m_borderCurvature;
    public float m_originalMeshSize;

    public readonly void Execute(int index)
    {
        ref readonly StructVertex vertex = ref m_vertices[index];
        (float cheapest, int target) = (LoneVertexCost, -1);
        for (int i = 0; i < vertex.m_neighborCount; i++)
        {
            ref readonly StructVertex neighbor = ref m_vertices[vertex.m_neighbors[i]];
            float cost = ComputeEdgeCollapseCost(vertex, neighbor, bias: 0);
            if (i == 0 || cost < cheapest)
                (cheapest, target) = (cost, neighbor.m_id);
        }
        m_result[index] = cheapest;
        m_collapse[index] = target;
    }

    /// <summary>The edge's length times the most that a triangle around it would have to turn.</summary>
    public readonly float ComputeEdgeCollapseCost(in StructVertex u, in StructVertex v, float bias)
    {
        float length = m_useEdgeLength ? Vector3.Distance(u.m_position, v.m_position) / m_originalMeshSize : 1;
        if (length < float.Epsilon)
            return m_borderCurvature;

        ReadOnlySpan<int> faces = u.m_faces.AsSpan(0, u.m_faceCount);
        float curvature = LeastCurvature;
        int sides = 0;
        foreach (int face in faces)
        {
            if (m_triangles[face].m_indices.Contains(v.m_id))
                sides++;
            if (m_useCurvature)
                curvature = MathF.Max(curvature, LeastTurn(m_triangles[face].m_normal, faces, v.m_id));
        }
        if (u.m_isBorder == 1 && sides >= 2)
            curvature = 1;
        if (u.m_isBorder == 1 && m_borderCurvature > 1)
            curvature = m_borderCurvature;
        return length * (curvature + bias);
    }

    /// <summary>0 to 1: how far a normal is from that of the most similar triangle along the edge.</summary>
    private readonly float LeastTurn(Vector3 normal, ReadOnlySpan<int> faces, int otherEnd)
    {
        float least = 1;
        foreach (int face in faces)
        {
            if (m_triangles[face].m_indices.Contains(otherEnd))
                least = MathF.Min(least, (1 - Vector3.Dot(normal, m_triangles[face].m_normal)) / 2);
        }
        return least;
    }
}
