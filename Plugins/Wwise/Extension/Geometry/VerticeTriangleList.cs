using Engine;

namespace Tulk.Audio;

/// <summary>For each vertex the numbers of the triangles that use it, from the last to the first.</summary>
public sealed class VerticeTriangleList
{
    private int[][] m_list = [];

    public VerticeTriangleList(ReadOnlySpan<int> triangles, int vertexCount) => Init(triangles, vertexCount);

    public VerticeTriangleList(Mesh mesh) => Init(mesh.Indices, mesh.VertexCount);

    public int[] this[int vertex] => m_list[vertex];

    /// <exception cref="ArgumentException">The indices are not three for each triangle, or name a vertex that is not there.</exception>
    public void Init(ReadOnlySpan<int> triangles, int vertexCount)
    {
        if (triangles.Length % 3 != 0 || triangles.ContainsAnyExceptInRange(0, vertexCount - 1))
            throw new ArgumentException($"{triangles.Length} indices are no triangles of {vertexCount} vertices.", nameof(triangles));
        var counts = new int[vertexCount];
        foreach (int vertex in triangles)
            counts[vertex]++;
        m_list = Array.ConvertAll(counts, static count => new int[count]);
        for (int i = 0; i < triangles.Length; i++)
            m_list[triangles[i]][--counts[triangles[i]]] = i / 3;
    }
}
