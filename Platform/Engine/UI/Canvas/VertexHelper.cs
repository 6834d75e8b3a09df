using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>The vertices and triangles that a graphic's mesh is built from.</summary>
public sealed class VertexHelper
{
    private readonly List<UIVertex> _vertices = [];
    private readonly List<int> _indices = [];

    public int VertexCount => _vertices.Count;

    public int IndexCount => _indices.Count;

    public ReadOnlySpan<UIVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(_indices);

    public UIVertex this[int index]
    {
        get => _vertices[index];
        set => _vertices[index] = value;
    }

    public void Clear()
    {
        _vertices.Clear();
        _indices.Clear();
    }

    public void AddVertex(in UIVertex vertex) => _vertices.Add(vertex);

    public void AddVertex(Vector3 position, Color32 color, Vector2 texCoord)
    {
        UIVertex vertex = UIVertex.Default;
        vertex.Position = position;
        vertex.Color = color;
        vertex.TexCoord0 = new Vector4(texCoord, 0, 0);
        _vertices.Add(vertex);
    }

    public void AddTriangle(int a, int b, int c)
    {
        _indices.Add(a);
        _indices.Add(b);
        _indices.Add(c);
    }

    /// <summary>A rectangle with its texture coordinates: lower left to upper right.</summary>
    public void AddQuad(Vector2 min, Vector2 max, Color32 color, Vector2 texMin, Vector2 texMax)
    {
        int first = _vertices.Count;
        AddVertex(new Vector3(min, 0), color, texMin);
        AddVertex(new Vector3(min.X, max.Y, 0), color, new Vector2(texMin.X, texMax.Y));
        AddVertex(new Vector3(max, 0), color, texMax);
        AddVertex(new Vector3(max.X, min.Y, 0), color, new Vector2(texMax.X, texMin.Y));
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }

    /// <summary>Four corners: lower left, upper left, upper right, lower right.</summary>
    public void AddQuad(ReadOnlySpan<UIVertex> corners)
    {
        int first = _vertices.Count;
        _vertices.AddRange(corners[..4]);
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }
}
