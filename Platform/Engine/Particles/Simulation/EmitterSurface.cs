using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Engine.Particles;

/// <summary>The vertices, edges or triangles of a mesh or a sprite as places of birth. Larger ones get more of them.</summary>
internal sealed class EmitterSurface
{
    private readonly List<Vector3> _positions = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Color32> _colors = [];
    private readonly HashSet<int> _takenVertices = [];

    /// <summary>A vertex is A, an edge goes from A to B; the rest of their triangle gives a normal where the mesh has none.</summary>
    private readonly List<(int A, int B, int C)> _elements = [];

    /// <summary>For each element, its size and that of all before it.</summary>
    private readonly List<float> _sums = [];
    private (object? Source, uint Version, int? Part, ParticleMeshShapeType Kind) _built;

    /// <summary>The distance of the furthest vertex from the origin.</summary>
    internal float Reach { get; private set; }

    /// <summary>Takes over what the shape names, if that has changed.</summary>
    /// <returns>The transform of the renderer that it is taken from, if any.</returns>
    internal Transform? Follow(ShapeModule shape)
    {
        Renderer? renderer = shape.ShapeType switch
        {
            ParticleShapeType.MeshRenderer => shape.MeshRenderer,
            ParticleShapeType.SkinnedMeshRenderer => shape.SkinnedMeshRenderer,
            ParticleShapeType.SpriteRenderer => shape.SpriteRenderer,
            _ => null,
        };
        Mesh? mesh = shape.ShapeType == ParticleShapeType.Mesh ? shape.Mesh : null;
        Sprite? sprite = shape.ShapeType == ParticleShapeType.Sprite ? shape.Sprite : null;
        if (renderer != null)
        {
            renderer.FollowSharedMesh();
            mesh = renderer.DrawnMesh;
            renderer.UpdateVertices(); // bones count also while nobody sees them
            sprite = renderer is SpriteRenderer holder ? holder.Sprite : null;
        }

        if (mesh != null && mesh.IsReadable)
            Take(mesh, shape.UseMeshMaterialIndex ? shape.MeshMaterialIndex : null, shape.MeshShapeType);
        else if (sprite != null)
            Take(sprite, shape.MeshShapeType);
        else
            Begin(default);
        return renderer != null ? renderer.Transform : null;
    }

    /// <param name="along">From 0 to 1 over all elements.</param>
    internal Birthplace Sample(float along, ShapeModule shape, ref ParticleRandom random)
    {
        if (_elements.Count == 0)
            return new Birthplace(Vector3.Zero, Vector3.UnitZ);
        float size = along * _sums[^1];
        int found = CollectionsMarshal.AsSpan(_sums).BinarySearch(size);
        int index = Math.Min(found < 0 ? ~found : found + 1, _elements.Count - 1);
        (int a, int b, int c) = _elements[index];

        float toB = 0, toC = 0;
        if (_built.Kind == ParticleMeshShapeType.Edge)
        {
            float before = index > 0 ? _sums[index - 1] : 0;
            toB = Numbers.Within((size - before) / (_sums[index] - before), 0, 1);
        }
        else if (_built.Kind == ParticleMeshShapeType.Triangle)
        {
            (toB, toC) = (random.Next(), random.Next());
            if (toB + toC > 1)
                (toB, toC) = (1 - toB, 1 - toC);
        }

        float toA = 1 - toB - toC;
        Vector3 normal = Numbers.Direction(_normals.Count > 0 ? _normals[a] * toA + _normals[b] * toB + _normals[c] * toC : Across(a, b, c), Vector3.UnitZ);
        var place = new Birthplace(_positions[a] * toA + _positions[b] * toB + _positions[c] * toC + normal * shape.NormalOffset, normal);
        if (shape.UseMeshColors && _colors.Count > 0)
            place.Tint = ((Color)_colors[a] * toA).ToVector4() + ((Color)_colors[b] * toB).ToVector4() + ((Color)_colors[c] * toC).ToVector4();
        return place;
    }

    private void Take(Mesh mesh, int? onlyPart, ParticleMeshShapeType kind)
    {
        if (!Begin((mesh, mesh.ContentVersion, onlyPart, kind)))
            return;
        _positions.AddRange(mesh.Vertices);
        _normals.AddRange(mesh.Normals);
        _colors.AddRange(mesh.Colors);
        for (int index = 0; index < mesh.SubMeshCount; index++)
        {
            SubMeshDescriptor part = mesh.GetSubMesh(index);
            if (part.Topology != MeshTopology.Triangles || (onlyPart ?? index) != index)
                continue;
            ReadOnlySpan<int> corners = mesh.GetIndices(index);
            for (int i = 0; i < corners.Length; i += 3)
                AddTriangle(corners[i] + part.BaseVertex, corners[i + 1] + part.BaseVertex, corners[i + 2] + part.BaseVertex);
        }
        if (onlyPart is not null || kind != ParticleMeshShapeType.Vertex)
            return;
        for (int vertex = 0; vertex < _positions.Count; vertex++) // those of no triangle
            AddCorner(vertex, vertex, vertex);
    }

    private void Take(Sprite sprite, ParticleMeshShapeType kind)
    {
        if (!Begin((sprite.Vertices, 0, null, kind))) // another shape comes with another array
            return;
        foreach (Vector2 vertex in sprite.Vertices)
            _positions.Add(new Vector3(vertex, 0));
        ushort[] corners = sprite.Triangles;
        for (int i = 0; i < corners.Length; i += 3)
            AddTriangle(corners[i], corners[i + 1], corners[i + 2]);
    }

    /// <returns>False when the lists hold this already.</returns>
    private bool Begin((object? Source, uint Version, int? Part, ParticleMeshShapeType Kind) wanted)
    {
        if (_built == wanted)
            return false;
        (_built, Reach) = (wanted, 0);
        _positions.Clear();
        _normals.Clear();
        _colors.Clear();
        _takenVertices.Clear();
        _elements.Clear();
        _sums.Clear();
        return true;
    }

    private void AddTriangle(int a, int b, int c)
    {
        if (_built.Kind == ParticleMeshShapeType.Triangle)
        {
            Add(a, b, c, Across(a, b, c).Length());
            return;
        }
        AddCorner(a, b, c);
        AddCorner(b, c, a);
        AddCorner(c, a, b);
    }

    private void AddCorner(int a, int b, int c)
    {
        if (_built.Kind == ParticleMeshShapeType.Edge)
            Add(a, b, c, Vector3.Distance(_positions[a], _positions[b]));
        else if (_takenVertices.Add(a))
            Add(a, b, c, 1);
    }

    private void Add(int a, int b, int c, float size)
    {
        if (!float.IsFinite(size))
            return;
        _elements.Add((a, b, c));
        _sums.Add(_sums.Count > 0 ? _sums[^1] + size : size);
        Reach = MathF.Max(MathF.Max(Reach, _positions[a].Length()), MathF.Max(_positions[b].Length(), _positions[c].Length()));
    }

    /// <summary>Out of a triangle's front, twice as long as its area.</summary>
    private Vector3 Across(int a, int b, int c) => Vector3.Cross(_positions[b] - _positions[a], _positions[c] - _positions[a]);
}
