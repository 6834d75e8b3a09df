/*
 * Gathers a mesh in two lists, vertices and indices, where three indices in a row make a triangle.
 * Methods that add whole shapes append to both lists and number their corners from the vertex
 * count they found, so shapes can follow one another in any order. The corners can be read out as
 * a flat list, changed and added again after a Clear. WriteTo finally copies the lists into a mesh
 * by way of arrays that are kept between calls.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>The vertices and triangles that a graphic's mesh is built from.</summary>
public sealed class VertexHelper
{
    private readonly List<UIVertex> _vertices = [];
    private readonly List<int> _indices = [];
    /// <summary>
    /// Room for WriteTo, often longer than the vertex count: only the first part, up to that count,
    /// belongs to the current mesh.
    /// </summary>
    private Vector3[] _positions = [];
    private Color32[] _colors = [];
    private Vector2[] _texCoords = [];

    public int VertexCount => _vertices.Count;

    /// <summary>
    /// A view of the list's own storage, so it must not be held while vertices are added or
    /// cleared.
    /// </summary>
    public ReadOnlySpan<UIVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);

    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(_indices);

    public UIVertex this[int index]
    {
        get => _vertices[RangeChecks.Index(index, _vertices.Count, "vertices")];
        set => _vertices[RangeChecks.Index(index, _vertices.Count, "vertices")] = value;
    }

    public void Clear()
    {
        _vertices.Clear();
        _indices.Clear();
    }

    public void AddVertex(Vector3 position, Color32 color, Vector2 texCoord)
    {
        // Normal and tangent come from the default, and the other texture coordinates stay zero.
        UIVertex vertex = UIVertex.Default;
        vertex.Position = position;
        vertex.Color = color;
        vertex.TexCoord0 = new Vector4(texCoord, 0, 0);
        _vertices.Add(vertex);
    }

    /// <summary>
    /// The indices are not checked here; they must name vertices that exist when the triangles are
    /// read.
    /// </summary>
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
        // With 4 vertices before, the triangles are 4, 5, 6 and 6, 7, 4, which share the diagonal
        // from lower left to upper right.
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }

    /// <summary>Four corners: lower left, upper left, upper right, lower right.</summary>
    public void AddQuad(ReadOnlySpan<UIVertex> corners)
    {
        int first = _vertices.Count;
        // Fewer than four corners throw here, before either list has changed; further ones are
        // ignored.
        _vertices.AddRange(corners[..4]);
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }

    /// <summary>Appends the three corners of each triangle to a list.</summary>
    public void GetTriangles(List<UIVertex> corners)
    {
        foreach (int index in _indices)
            corners.Add(_vertices[index]);
    }

    /// <summary>Three corners for each triangle.</summary>
    public void AddTriangles(List<UIVertex> corners)
    {
        foreach (UIVertex corner in corners)
        {
            // Taken before the vertex is added, the count is its index. Nothing is shared: a quad
            // read by GetTriangles comes back as six vertices.
            _indices.Add(_vertices.Count);
            _vertices.Add(corner);
        }
    }

    /// <summary>Replaces what a mesh of the scene shows: positions, moved back by a depth, colours and the first texture coordinates.</summary>
    internal void WriteTo(Mesh mesh, float depth = 0)
    {
        int count = _vertices.Count;
        if (_positions.Length < count)
        {
            // Rounding 100 up to 128 spares new arrays while a mesh grows a little.
            int room = (int)BitOperations.RoundUpToPowerOf2((uint)count);
            (_positions, _colors, _texCoords) = (new Vector3[room], new Color32[room], new Vector2[room]);
        }
        for (int i = 0; i < count; i++)
        {
            UIVertex vertex = _vertices[i];
            _positions[i] = vertex.Position + new Vector3(0, 0, depth);
            _colors[i] = vertex.Color;
            _texCoords[i] = new Vector2(vertex.TexCoord0.X, vertex.TexCoord0.Y);
        }
        mesh.Clear();
        mesh.SetVertices(_positions.AsSpan(0, count));
        mesh.SetColors(_colors.AsSpan(0, count));
        mesh.SetTexCoords(0, _texCoords.AsSpan(0, count));
        mesh.SetIndices(Indices);
        mesh.RecalculateBounds();
    }
}
