/*
 * Gathers line ends in three lists that stay in step and, on Show, copies them into one reused
 * mesh that is drawn once and casts no shadows. Mesh and material are made at the first Show that
 * has lines to draw.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>Collects lines and shows them as one mesh, in memory that is kept.</summary>
internal sealed class LineMesh(CompareFunction depthTest)
{
    private readonly List<Vector3> _positions = [];
    private readonly List<Vector4> _colors = [];
    private readonly List<int> _indices = [];
    private Mesh? _mesh;
    private Material? _material;

    internal void Add(Vector3 start, Vector3 end, Color color)
    {
        Vector4 drawn = ColorSpaces.ToProject(color.ToVector4());
        // The index is taken before its position is added, so it points at that position: the
        // first line gets 0 and 1, the second 2 and 3.
        _indices.Add(_positions.Count);
        _positions.Add(start);
        _colors.Add(drawn);
        _indices.Add(_positions.Count);
        _positions.Add(end);
        _colors.Add(drawn);
    }

    /// <summary>Hands the lines to the next picture and forgets them.</summary>
    internal void Show()
    {
        if (_positions.Count == 0)
            return;
        if (_material == null)
        {
            _material = new Material(Shader.Find("Hidden/Lines")!);
            _material.SetFloat("_ZTest", (float)depthTest);
        }
        if (_mesh == null)
            _mesh = new Mesh { Name = "Lines", IsDynamic = true };
        _mesh.Clear();
        _mesh.SetVertices(CollectionsMarshal.AsSpan(_positions));
        _mesh.SetTexCoords(0, CollectionsMarshal.AsSpan(_colors)); // as numbers, so that bright colours survive
        _mesh.SetIndices(CollectionsMarshal.AsSpan(_indices), 0, MeshTopology.Lines);
        Graphics.DrawMesh(_mesh, Matrix4x4.Identity, _material, shadows: ShadowCastingMode.Off);
        // Clearing keeps the lists' capacity, so the next picture with as many lines allocates
        // nothing here.
        _positions.Clear();
        _colors.Clear();
        _indices.Clear();
    }
}
