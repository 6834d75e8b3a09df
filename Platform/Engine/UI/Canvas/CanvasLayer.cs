using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Engine.UI;

/// <summary>
/// The elements of a root canvas that are sorted together: all but those below a canvas with a sorting of its own,
/// which have a layer for themselves. Vertices stand in the root canvas's space.
/// </summary>
internal sealed class CanvasLayer(Canvas canvas, Canvas root)
{
    private readonly List<Item> _items = [];
    private readonly List<CanvasDraw> _draws = [];
    private readonly List<Vector3> _positions = [];
    private readonly List<Color32> _colors = [];
    private readonly List<Vector4> _texCoords0 = [];
    private readonly List<Vector4> _texCoords1 = [];
    private readonly List<int> _indices = [];
    private Mesh? _mesh;
    private CanvasSceneObject? _sceneObject;

    /// <summary>An element, or what it draws again after its children.</summary>
    private readonly record struct Item(CanvasRenderer Element, bool IsPop);

    internal Canvas Canvas { get; } = canvas;

    internal Canvas Root { get; } = root;

    internal int SortingLayer => Canvas.CachedSortingLayerValue;

    internal int SortingOrder => Canvas.SortingOrder;

    /// <summary>Decides between layers of the same order.</summary>
    internal int TreeOrder { get; set; }

    internal List<CanvasDraw> Draws => _draws;

    internal Mesh Mesh => _mesh ??= new Mesh { Name = "Canvas" };

    /// <summary>Grows with each new set of draws.</summary>
    internal uint Version { get; private set; }

    internal int Count => _items.Count;

    internal void Add(CanvasRenderer element, bool isPop) => _items.Add(new Item(element, isPop));

    internal void Clear() => _items.Clear();

    internal void Release()
    {
        EngineObject.DestroyImmediate(_mesh);
        _sceneObject?.Release();
        _sceneObject = null;
    }

    /// <summary>Shows the layer to the cameras of the scene, or takes it away from them.</summary>
    internal void ShowInScene(bool isShown)
    {
        if (isShown && _draws.Count > 0)
        {
            (_sceneObject ??= new CanvasSceneObject()).Show(this);
            return;
        }
        _sceneObject?.Release();
        _sceneObject = null;
    }

    /// <summary>Appends the elements that moved since they were last baked.</summary>
    internal void FindMoved(List<CanvasRenderer> moved)
    {
        foreach (Item item in _items)
        {
            if (!item.IsPop && item.Element.HasMoved)
                moved.Add(item.Element);
        }
    }

    /// <summary>Collects the geometry of all visible elements.</summary>
    internal void Bake(in Matrix4x4 worldToCanvas)
    {
        _draws.Clear();
        _positions.Clear();
        _colors.Clear();
        _texCoords0.Clear();
        _texCoords1.Clear();
        _indices.Clear();
        foreach (Item item in _items)
        {
            CanvasRenderer element = item.Element;
            if (!item.IsPop)
                element.Baked = default;
            if (!element.IsVisible)
            {
                element.SeenPose = element.Transform.PoseVersion;
                continue;
            }
            int firstVertex = _positions.Count;
            AddVertices(element, worldToCanvas);
            int count = item.IsPop ? element.PopMaterialCount : element.MaterialCount;
            for (int i = 0; i < count; i++)
            {
                CanvasLook look = CanvasLook.Of(element, item.IsPop ? element.GetPopMaterial(i) : element.GetMaterial(i));
                if (!item.IsPop && count == 1)
                    element.Baked = new BakedElement(this, firstVertex, element.VertexCount, _indices.Count, element.IndexCount, look);
                AddDraw(element, look, firstVertex);
            }
        }
        Upload();
        Version++;
    }

    /// <summary>
    /// Writes one element anew into its old place. False when it needs another place or looks different: then the
    /// whole layer is to be baked.
    /// </summary>
    internal bool Patch(CanvasRenderer element, in Matrix4x4 worldToCanvas)
    {
        BakedElement baked = element.Baked;
        if (!element.IsVisible || element.MaterialCount != 1 || element.PopMaterialCount > 0
            || baked.VertexCount != element.VertexCount || baked.IndexCount != element.IndexCount
            || baked.Look != CanvasLook.Of(element, element.GetMaterial()))
            return false;
        WriteVertices(element, worldToCanvas, baked.FirstVertex);
        WriteIndices(element, baked.FirstIndex, baked.FirstVertex);
        return true;
    }

    internal void Upload()
    {
        Mesh mesh = Mesh;
        mesh.Clear();
        mesh.SetVertices(CollectionsMarshal.AsSpan(_positions));
        mesh.SetColors(CollectionsMarshal.AsSpan(_colors));
        mesh.SetTexCoords(0, CollectionsMarshal.AsSpan(_texCoords0));
        mesh.SetTexCoords(1, CollectionsMarshal.AsSpan(_texCoords1));
        mesh.SetIndices(CollectionsMarshal.AsSpan(_indices));
        mesh.SubMeshCount = Math.Max(1, _draws.Count);
        for (int i = 0; i < _draws.Count; i++)
            mesh.SetSubMesh(i, new SubMeshDescriptor(_draws[i].IndexStart, _draws[i].IndexCount));
    }

    private void AddVertices(CanvasRenderer element, in Matrix4x4 worldToCanvas)
    {
        int first = _positions.Count, count = element.VertexCount;
        CollectionsMarshal.SetCount(_positions, first + count);
        CollectionsMarshal.SetCount(_colors, first + count);
        CollectionsMarshal.SetCount(_texCoords0, first + count);
        CollectionsMarshal.SetCount(_texCoords1, first + count);
        WriteVertices(element, worldToCanvas, first);
    }

    private void WriteVertices(CanvasRenderer element, in Matrix4x4 worldToCanvas, int first)
    {
        ReadOnlySpan<UIVertex> vertices = element.Vertices;
        Span<Vector3> positions = CollectionsMarshal.AsSpan(_positions)[first..];
        Span<Color32> colors = CollectionsMarshal.AsSpan(_colors)[first..];
        Span<Vector4> texCoords0 = CollectionsMarshal.AsSpan(_texCoords0)[first..];
        Span<Vector4> texCoords1 = CollectionsMarshal.AsSpan(_texCoords1)[first..];
        Matrix4x4 pose = element.Transform.LocalToWorld * worldToCanvas;
        element.SeenPose = element.Transform.PoseVersion;
        Color tint = element.Color with { A = element.Color.A * element.GroupAlpha };
        bool isTinted = tint != Color.White;
        for (int i = 0; i < vertices.Length; i++)
        {
            ref readonly UIVertex vertex = ref vertices[i];
            positions[i] = Vector3.Transform(vertex.Position, pose);
            colors[i] = isTinted ? Tint(vertex.Color, tint) : vertex.Color;
            texCoords0[i] = vertex.TexCoord0;
            texCoords1[i] = vertex.TexCoord1;
        }
    }

    private static Color32 Tint(Color32 color, Color tint) => new(
        (byte)Math.Clamp(color.R * tint.R + 0.5f, 0, 255),
        (byte)Math.Clamp(color.G * tint.G + 0.5f, 0, 255),
        (byte)Math.Clamp(color.B * tint.B + 0.5f, 0, 255),
        (byte)Math.Clamp(color.A * tint.A + 0.5f, 0, 255));

    private void AddDraw(CanvasRenderer element, CanvasLook look, int firstVertex)
    {
        int start = _indices.Count;
        int count = element.IndexCount;
        CollectionsMarshal.SetCount(_indices, start + count);
        WriteIndices(element, start, firstVertex);
        if (_draws.Count > 0 && _draws[^1].Look == look)
            _draws[^1] = _draws[^1] with { IndexCount = _draws[^1].IndexCount + count };
        else
            _draws.Add(new CanvasDraw(look, start, count));
    }

    private void WriteIndices(CanvasRenderer element, int firstIndex, int firstVertex)
    {
        ReadOnlySpan<int> indices = element.Indices;
        Span<int> target = CollectionsMarshal.AsSpan(_indices).Slice(firstIndex, indices.Length);
        for (int i = 0; i < indices.Length; i++)
            target[i] = indices[i] + firstVertex;
    }
}

/// <summary>The place of an element in its layer's mesh, and the look it had when it was put there.</summary>
internal readonly record struct BakedElement(CanvasLayer? Layer, int FirstVertex, int VertexCount, int FirstIndex, int IndexCount, CanvasLook Look);
