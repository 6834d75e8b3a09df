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
    private readonly CanvasChannels _channels = new();
    private readonly List<int> _indices = [];
    private Mesh? _mesh;
    private CanvasSceneObject? _sceneObject;
    private bool _isPatched;

    /// <summary>An element, or what it draws again after its children.</summary>
    private readonly record struct Item(CanvasRenderer Element, bool IsPop);

    internal Canvas Canvas { get; } = canvas;

    internal Canvas Root { get; } = root;

    internal int SortingLayer => Canvas.CachedSortingLayerValue;

    internal int SortingOrder => Canvas.SortingOrder;

    /// <summary>Decides between layers of the same order.</summary>
    internal int TreeOrder { get; set; }

    internal List<CanvasDraw> Draws => _draws;

    internal Mesh Mesh => _mesh = _mesh.Alive() ?? new Mesh { Name = "Canvas" };

    /// <summary>Grows with each new set of draws.</summary>
    internal uint Version { get; private set; }

    internal void Add(CanvasRenderer element, bool isPop) => _items.Add(new Item(element, isPop));

    internal void Clear(CanvasPainter painter)
    {
        foreach (Item item in _items)
        {
            if (ReferenceEquals(item.Element.Painter, painter))
                item.Element.ForgetPainter();
        }
        _items.Clear();
    }

    /// <summary>Gives the elements their places in the drawing order, from a depth on.</summary>
    internal void NumberElements(ref int depth)
    {
        foreach (Item item in _items)
        {
            if (!item.IsPop)
                item.Element.AbsoluteDepth = depth++;
        }
    }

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

    /// <summary>Marks the elements that moved on the canvas since they were last baked.</summary>
    internal void MarkMoved(CanvasPainter painter, in Matrix4x4 worldToCanvas)
    {
        float tolerance = painter.Tolerance;
        foreach (Item item in _items)
        {
            CanvasRenderer element = item.Element;
            if (item.IsPop || !element.HasMoved)
                continue;
            if (element.IsVisible && IsElsewhere(element, worldToCanvas, tolerance))
                painter.MarkContentChanged(element);
            else
                element.SeenPose = element.Transform.PoseVersion;
        }
    }

    internal void MarkUnsnapped(in Matrix4x4 worldToCanvas, float tolerance)
    {
        foreach (Item item in _items)
        {
            CanvasRenderer element = item.Element;
            if (element.IsDestroyed || !element.HasMoved)
                continue;
            if (IsElsewhere(element, worldToCanvas, tolerance) && element.GetComponent<Graphic>() is { Canvas.PixelPerfect: true } graphic)
                graphic.MarkVertices();
        }
    }

    /// <summary>Collects the geometry of all visible elements.</summary>
    internal void Bake(in Matrix4x4 worldToCanvas)
    {
        _draws.Clear();
        _positions.Clear();
        _colors.Clear();
        _texCoords0.Clear();
        _channels.Clear(Root.AdditionalShaderChannels | Canvas.AdditionalShaderChannels);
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
            var place = new ElementPlace(_positions.Count, RoomFor(element.VertexCount, 4), _indices.Count, RoomFor(element.IndexCount, 6));
            AddVertices(element, worldToCanvas, place);
            int count = item.IsPop ? element.PopMaterialCount : element.MaterialCount;
            for (int i = 0; i < count; i++)
            {
                CanvasLook look = CanvasLook.Of(element, item.IsPop ? element.GetPopMaterial(i) : element.GetMaterial(i));
                if (!item.IsPop && count == 1)
                    element.Baked = new BakedElement(this, place, look);
                AddDraw(element, look, place with { FirstIndex = _indices.Count });
            }
        }
        Upload();
        Version++;
    }

    /// <summary>
    /// Writes one element anew into its old place. False when it needs more room or looks different: then the whole
    /// layer is to be baked.
    /// </summary>
    internal bool Patch(CanvasRenderer element, in Matrix4x4 worldToCanvas)
    {
        ElementPlace place = element.Baked.Place;
        if (element.HasPopInstruction)
            return false;
        _isPatched = true;
        if (!element.IsVisible)
        {
            WriteIndices(default, place);
            return true;
        }
        if (element.MaterialCount != 1 || element.VertexCount > place.VertexRoom || element.IndexCount > place.IndexRoom
            || element.Baked.Look != CanvasLook.Of(element, element.GetMaterial()))
            return false;
        WriteVertices(element, worldToCanvas, place);
        WriteIndices(element.Indices, place);
        return true;
    }

    internal void UploadPatches()
    {
        if (_isPatched)
            Upload();
    }

    private void Upload()
    {
        _isPatched = false;
        Mesh mesh = Mesh;
        mesh.Clear();
        mesh.SetVertices(CollectionsMarshal.AsSpan(_positions));
        mesh.SetColors(CollectionsMarshal.AsSpan(_colors));
        mesh.SetTexCoords(0, CollectionsMarshal.AsSpan(_texCoords0));
        _channels.WriteTo(mesh);
        mesh.SetIndices(CollectionsMarshal.AsSpan(_indices));
        mesh.SubMeshCount = Math.Max(1, _draws.Count);
        for (int i = 0; i < _draws.Count; i++)
            mesh.SetSubMesh(i, new SubMeshDescriptor(_draws[i].IndexStart, _draws[i].IndexCount));
    }

    /// <summary>More than one rectangle is mostly a text, which may grow by some letters: it gets room in steps of eight.</summary>
    private static int RoomFor(int count, int perRectangle)
    {
        int step = perRectangle * 8;
        return count <= perRectangle ? count : (count + step - 1) / step * step;
    }

    private void AddVertices(CanvasRenderer element, in Matrix4x4 worldToCanvas, in ElementPlace place)
    {
        int end = place.FirstVertex + place.VertexRoom;
        CollectionsMarshal.SetCount(_positions, end);
        CollectionsMarshal.SetCount(_colors, end);
        CollectionsMarshal.SetCount(_texCoords0, end);
        _channels.SetCount(end);
        WriteVertices(element, worldToCanvas, place);
    }

    private void WriteVertices(CanvasRenderer element, in Matrix4x4 worldToCanvas, in ElementPlace place)
    {
        ReadOnlySpan<UIVertex> vertices = element.Vertices;
        Span<Vector3> positions = CollectionsMarshal.AsSpan(_positions).Slice(place.FirstVertex, place.VertexRoom);
        Span<Color32> colors = CollectionsMarshal.AsSpan(_colors)[place.FirstVertex..];
        Span<Vector4> texCoords0 = CollectionsMarshal.AsSpan(_texCoords0)[place.FirstVertex..];
        Matrix4x4 pose = element.Transform.LocalToWorld * worldToCanvas;
        element.BakedPose = pose;
        element.SeenPose = element.Transform.PoseVersion;
        Color tint = element.Color with { A = element.Color.A * element.GroupAlpha };
        bool isTinted = tint != Color.White;
        for (int i = 0; i < vertices.Length; i++)
        {
            ref readonly UIVertex vertex = ref vertices[i];
            positions[i] = Vector3.Transform(vertex.Position, pose);
            colors[i] = isTinted ? Tint(vertex.Color, tint) : vertex.Color;
            texCoords0[i] = vertex.TexCoord0;
        }
        _channels.Write(vertices, place.FirstVertex, pose);
        positions[vertices.Length..].Fill(positions[0]); // the mesh's bounds count unused corners too
    }

    /// <summary>The element stands at another place of the canvas than when it was last baked.</summary>
    private static bool IsElsewhere(CanvasRenderer element, in Matrix4x4 worldToCanvas, float tolerance)
    {
        const float turned = 5e-5f;
        Matrix4x4 now = element.Transform.LocalToWorld * worldToCanvas, baked = element.BakedPose;
        return Vector3.DistanceSquared(now.Translation, baked.Translation) > tolerance * tolerance
            || (now.X - baked.X).LengthSquared() > turned * turned
            || (now.Y - baked.Y).LengthSquared() > turned * turned
            || (now.Z - baked.Z).LengthSquared() > turned * turned;
    }

    private static Color32 Tint(Color32 color, Color tint) => new(
        (byte)Math.Clamp(color.R * tint.R + 0.5f, 0, 255),
        (byte)Math.Clamp(color.G * tint.G + 0.5f, 0, 255),
        (byte)Math.Clamp(color.B * tint.B + 0.5f, 0, 255),
        (byte)Math.Clamp(color.A * tint.A + 0.5f, 0, 255));

    private void AddDraw(CanvasRenderer element, CanvasLook look, in ElementPlace place)
    {
        CollectionsMarshal.SetCount(_indices, place.FirstIndex + place.IndexRoom);
        WriteIndices(element.Indices, place);
        if (_draws.Count > 0 && _draws[^1].Look == look)
            _draws[^1] = _draws[^1] with { IndexCount = _draws[^1].IndexCount + place.IndexRoom };
        else
            _draws.Add(new CanvasDraw(look, place.FirstIndex, place.IndexRoom));
    }

    /// <summary>Without indices the place stays empty.</summary>
    private void WriteIndices(ReadOnlySpan<int> indices, in ElementPlace place)
    {
        Span<int> target = CollectionsMarshal.AsSpan(_indices).Slice(place.FirstIndex, place.IndexRoom);
        for (int i = 0; i < indices.Length; i++)
            target[i] = indices[i] + place.FirstVertex;
        target[indices.Length..].Fill(place.FirstVertex); // triangles without a surface
    }
}

/// <summary>Where an element's geometry stands in its layer's mesh, with the room that it may grow into.</summary>
internal readonly record struct ElementPlace(int FirstVertex, int VertexRoom, int FirstIndex, int IndexRoom);

/// <summary>The place of an element, and the look it had when it was put there.</summary>
internal readonly record struct BakedElement(CanvasLayer? Layer, ElementPlace Place, CanvasLook Look);
