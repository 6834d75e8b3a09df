using System.Numerics;
using System.Runtime.InteropServices;
using Engine.UI;

namespace Engine;

/// <summary>
/// What an element of the user interface draws: a mesh, materials and textures, with a colour and a clip rectangle.
/// The canvas above collects it and draws neighbours that look alike together.
/// </summary>
[SingleComponent]
public sealed class CanvasRenderer : Component
{
    /// <summary>Each material draws the element once more.</summary>
    private const int MostMaterials = 32;

    private readonly List<Material?> _materials = [];
    private readonly List<Material?> _popMaterials = [];
    private UIVertex[] _vertices = [];
    private int[] _indices = [];
    private Mesh? _mesh;
    private bool _meshIsCurrent;
    private Color _color = Color.White;

    public int VertexCount { get; private set; }

    public int IndexCount { get; private set; }

    internal ReadOnlySpan<UIVertex> Vertices => _vertices.AsSpan(0, VertexCount);

    internal ReadOnlySpan<int> Indices => _indices.AsSpan(0, IndexCount);

    public int MaterialCount
    {
        get => _materials.Count;
        set => Resize(_materials, value);
    }

    /// <summary>Materials that are drawn again after the children, to take back what a mask wrote.</summary>
    public int PopMaterialCount
    {
        get => _popMaterials.Count;
        set => Resize(_popMaterials, value);
    }

    /// <summary>The element is drawn once more, after its children.</summary>
    public bool HasPopInstruction
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Painter?.MarkStructureChanged();
        }
    }

    /// <summary>The place in the drawing order of the root canvas, -1 when the element is not drawn.</summary>
    public int AbsoluteDepth { get; internal set; } = -1;

    /// <summary>The place in the drawing order of the element's own canvas, -1 when it is not drawn.</summary>
    public int RelativeDepth { get; internal set; } = -1;

    /// <summary>The element's pose changed since its canvas last drew it.</summary>
    public bool HasMoved => SeenPose != Transform.PoseVersion;

    internal uint SeenPose { get; set; }

    /// <summary>From the element to the canvas, as it was last drawn.</summary>
    internal Matrix4x4 BakedPose { get; set; }

    /// <summary>What draws the element, as long as it is part of a canvas.</summary>
    internal CanvasPainter? Painter { get; set; }

    /// <summary>The painter knows that the element has changed.</summary>
    internal bool IsMarked { get; set; }

    /// <summary>The alpha of the groups above, as of the last time that the canvas was collected.</summary>
    internal float GroupAlpha { get; set; } = 1;

    /// <summary>Where the element's geometry stands in its canvas; nowhere while it is not drawn.</summary>
    internal BakedElement Baked { get; set; }

    internal bool IsVisible =>
        IndexCount > 0 && !Cull && _materials.Count > 0 && !(CullTransparentMesh && _color.A * GroupAlpha <= 0);

    public Texture? Texture { get; private set; }

    public Texture? AlphaTexture { get; private set; }

    public bool HasRectClipping { get; private set; }

    /// <summary>In the root canvas's space.</summary>
    public Rect ClipRect { get; private set; }

    public Vector2 ClippingSoftness
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>True keeps the element from being drawn.</summary>
    public bool Cull
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>An element whose colour is wholly transparent is not drawn.</summary>
    [field: Serialized]
    public bool CullTransparentMesh
    {
        get;
        set => Change(ref field, value);
    } = true;

    public Color Color
    {
        get => _color;
        set => Change(ref _color, value);
    }

    public float Alpha
    {
        get => _color.A;
        set => Color = _color with { A = value };
    }

    /// <summary>The product of the alphas of the groups above.</summary>
    public float InheritedAlpha => CanvasGroup.InheritedAlpha(Transform);

    public void SetMaterial(Material? material, int index)
    {
        _materials[RangeChecks.Index(index, _materials.Count, "materials")] = material;
        MarkChanged();
    }

    public Material? GetMaterial(int index = 0) => (uint)index < (uint)_materials.Count ? _materials[index] : null;

    public void SetPopMaterial(Material? material, int index)
    {
        _popMaterials[RangeChecks.Index(index, _popMaterials.Count, "pop materials")] = material;
        MarkChanged();
    }

    public Material? GetPopMaterial(int index) => (uint)index < (uint)_popMaterials.Count ? _popMaterials[index] : null;

    public void SetTexture(Texture? texture)
    {
        Texture = texture;
        MarkChanged();
    }

    /// <summary>A separate texture whose red channel is the alpha, for formats without one.</summary>
    public void SetAlphaTexture(Texture? texture)
    {
        AlphaTexture = texture;
        MarkChanged();
    }

    public void EnableRectClipping(Rect rect)
    {
        if (HasRectClipping && ClipRect == rect)
            return;
        HasRectClipping = true;
        ClipRect = rect;
        MarkChanged();
    }

    public void DisableRectClipping()
    {
        if (!HasRectClipping)
            return;
        HasRectClipping = false;
        MarkChanged();
    }

    /// <summary>Takes a copy of the geometry.</summary>
    public void SetGeometry(ReadOnlySpan<UIVertex> vertices, ReadOnlySpan<int> indices)
    {
        if (_vertices.Length < vertices.Length)
            _vertices = new UIVertex[vertices.Length];
        if (_indices.Length < indices.Length)
            _indices = new int[indices.Length];
        vertices.CopyTo(_vertices);
        indices.CopyTo(_indices);
        VertexCount = vertices.Length;
        IndexCount = indices.Length;
        _meshIsCurrent = false;
        MarkChanged();
    }

    public void SetMesh(Mesh mesh)
    {
        int count = mesh.VertexCount;
        var vertices = new UIVertex[count];
        ReadOnlySpan<Vector3> normals = mesh.Normals;
        ReadOnlySpan<Color32> colors = mesh.Colors;
        for (int i = 0; i < count; i++)
        {
            vertices[i] = UIVertex.Default;
            vertices[i].Position = mesh.Vertices[i];
            if (normals.Length == count)
                vertices[i].Normal = normals[i];
            if (colors.Length == count)
                vertices[i].Color = colors[i];
        }
        ReadOnlySpan<float> texCoords = mesh.GetTexCoords<float>(0);
        int width = count > 0 ? texCoords.Length / count : 0;
        for (int i = 0; i < count && width >= 2; i++)
            vertices[i].TexCoord0 = new Vector4(texCoords[i * width], texCoords[i * width + 1], 0, 0);
        SetGeometry(vertices, mesh.Indices);
    }

    /// <summary>A mesh with what the element draws. It belongs to this component and follows it when it is asked for again.</summary>
    public Mesh GetMesh()
    {
        Mesh? before = _mesh;
        _mesh = Mesh.Writable(_mesh, "Canvas element");
        if (_meshIsCurrent && ReferenceEquals(before, _mesh))
            return _mesh;
        _meshIsCurrent = true;
        _mesh.Clear();
        _mesh.SetVertices(Select(static v => v.Position));
        _mesh.SetNormals(Select(static v => v.Normal));
        _mesh.SetColors(Select(static v => v.Color));
        _mesh.SetTexCoords(0, Select(static v => v.TexCoord0));
        _mesh.SetTexCoords(1, Select(static v => v.TexCoord1));
        _mesh.SetIndices(Indices);
        return _mesh;
    }

    /// <summary>Draws nothing until there is new geometry.</summary>
    public void Clear() => SetGeometry(default, default);

    protected override void OnEnable() => Canvas.MarkStructureChanged(Transform);

    protected override void OnDisable() => LeavePainter();

    protected override void OnTransformParentChanged()
    {
        LeavePainter();
        Canvas.MarkStructureChanged(Transform);
    }

    protected override void OnDestroy() => DestroyImmediate(_mesh);

    internal override void NameAssets(AssetSearch search)
    {
        search.Add(_materials);
        search.Add(_popMaterials);
        search.Add(Texture);
        search.Add(AlphaTexture);
    }

    /// <summary>The element is not drawn any more, unless a canvas collects it again.</summary>
    internal void ForgetPainter()
    {
        AbsoluteDepth = RelativeDepth = -1;
        IsMarked = false;
        Painter = null;
    }

    private void LeavePainter()
    {
        Painter?.MarkStructureChanged();
        ForgetPainter();
    }

    private T[] Select<T>(Func<UIVertex, T> part) where T : unmanaged
    {
        var values = new T[VertexCount];
        for (int i = 0; i < values.Length; i++)
            values[i] = part(_vertices[i]);
        return values;
    }

    private void Resize(List<Material?> materials, int count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(count, MostMaterials);
        if (materials.Count == count)
            return;
        CollectionsMarshal.SetCount(materials, count);
        MarkChanged();
    }

    private void Change<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        MarkChanged();
    }

    private void MarkChanged() => Canvas.MarkContentChanged(this);
}
