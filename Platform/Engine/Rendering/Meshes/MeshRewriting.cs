using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>The memory of a mesh of coloured, textured triangles. Valid until the mesh changes its size.</summary>
internal readonly ref struct MeshMemory(Span<Vector3> positions, Span<Color32> colors, Span<Vector2> texCoords, Span<int> indices)
{
    internal readonly Span<Vector3> Positions = positions;
    internal readonly Span<Color32> Colors = colors;
    internal readonly Span<Vector2> TexCoords = texCoords;
    internal readonly Span<int> Indices = indices;
}

/// <summary>For the engine's own meshes that are made anew in every frame.</summary>
public sealed partial class Mesh
{
    /// <summary>
    /// Sets the size of a mesh of one part and gives its memory, in which all that was ever written still stands. Nothing
    /// is copied, checked or measured: the caller answers for indices and bounds.
    /// </summary>
    internal MeshMemory Rewrite(int vertexCount, int indexCount)
    {
        if (indexCount > _indices.Length)
            Array.Resize(ref _indices, indexCount + indexCount / 2);
        (VertexCount, _indexCount) = (vertexCount, indexCount);
        _subMeshes[0] = new SubMeshDescriptor(0, indexCount) { VertexCount = vertexCount };
        Changed();
        return new MeshMemory(
            Resize<Vector3>(VertexAttribute.Position, VertexAttributeFormat.Float32, 3),
            Resize<Color32>(VertexAttribute.Color, VertexAttributeFormat.UNorm8, 4),
            Resize<Vector2>(VertexAttribute.TexCoord0, VertexAttributeFormat.Float32, 2),
            _indices.AsSpan(0, indexCount));
    }

    /// <summary>
    /// The directions by which the vertices of the last <see cref="Rewrite"/> are lit, to be written in place; or none, and
    /// whatever there was is gone.
    /// </summary>
    internal void RewriteLighting(bool isWanted, out Span<Vector3> normals, out Span<Vector4> tangents)
    {
        normals = default;
        tangents = default;
        if (isWanted)
        {
            normals = Resize<Vector3>(VertexAttribute.Normal, VertexAttributeFormat.Float32, 3);
            tangents = Resize<Vector4>(VertexAttribute.Tangent, VertexAttributeFormat.Float32, 4);
            return;
        }
        _streams[(int)VertexAttribute.Normal]?.Clear();
        _streams[(int)VertexAttribute.Tangent]?.Clear();
    }

    private Span<T> Resize<T>(VertexAttribute attribute, VertexAttributeFormat format, int dimension) where T : unmanaged =>
        (_streams[(int)attribute] ??= new VertexStream(attribute)).Resize<T>(VertexCount, format, dimension);
}
