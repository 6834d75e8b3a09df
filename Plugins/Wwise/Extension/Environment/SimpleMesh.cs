using System.Numerics;
using Engine;

namespace Tulk.Audio;

internal static class SimpleMesh
{
    /// <summary>A mesh from the arrays that ambients and rooms keep. It is the caller's to destroy.</summary>
    /// <exception cref="ArgumentException">The arrays do not fit each other.</exception>
    internal static Mesh Build(Vector3[] vertices, int[] triangles, Vector2[]? texCoords = null)
    {
        var mesh = new Mesh();
        try
        {
            mesh.SetVertices(vertices);
            mesh.SetIndices(triangles);
            if (texCoords is not null)
                mesh.SetTexCoords(0, texCoords);
            mesh.RecalculateNormals();
            mesh.RecalculateBounds();
            return mesh;
        }
        catch
        {
            EngineObject.DestroyImmediate(mesh);
            throw;
        }
    }
}
