namespace Tulk.Audio.Simplification;

public static class CostComputation
{
    /// <summary>Twice the most that any other edge can have: the outline goes last.</summary>
    private const float BorderCurvature = 2;

    /// <summary>
    /// The cost and the target of each vertex's cheapest collapse. A vertex's id must be its place in the list, and a
    /// triangle's number its place in all the lists one after the other.
    /// </summary>
    public static void Compute(List<Vertex> vertexList, TriangleList[] triangleListArray, float fOriginalMeshSize, float[] costs, int[] collapses)
    {
        var job = new ComputeCostJob
        {
            m_vertices = [.. vertexList.Select(Flatten)],
            m_triangles = [.. triangleListArray.SelectMany(static list => list.m_listTriangles).Select(Flatten)],
            m_result = costs,
            m_collapse = collapses,
            m_useEdgeLength = true,
            m_useCurvature = true,
            m_borderCurvature = BorderCurvature,
            m_originalMeshSize = fOriginalMeshSize,
        };
        for (int index = 0; index < costs.Length; index++)
            job.Execute(index);
    }

    private static StructTriangle Flatten(Triangle triangle) => new() { m_indices = [.. triangle.m_indices], m_normal = triangle.m_normal };

    private static StructVertex Flatten(Vertex vertex) => new()
    {
        m_position = vertex.m_position,
        m_id = vertex.m_id,
        m_neighbors = [.. vertex.m_listNeighbors.Select(static neighbor => neighbor.m_id)],
        m_neighborCount = vertex.m_listNeighbors.Count,
        m_faces = [.. vertex.m_listFaces.Select(static face => face.m_index)],
        m_faceCount = vertex.m_listFaces.Count,
        m_isBorder = vertex.IsBorder() ? 1 : 0,
    };
}
