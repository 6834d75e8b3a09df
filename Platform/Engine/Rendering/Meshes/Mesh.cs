using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Rendering;

namespace Engine;

/// <summary>
/// Vertices and the triangles, lines or points between them, in parts that are drawn with a material each. Front faces
/// are clockwise. Positions set the number of vertices; every other attribute must have one value for each. What does not
/// fit together is refused and leaves the mesh as it was.
/// </summary>
public sealed partial class Mesh : EngineObject, IDeviceAsset
{
    private const int AttributeCount = 8;
    private const int MaximumSubMeshes = 65535;

    private readonly VertexStream?[] _streams = new VertexStream?[AttributeCount];
    private readonly List<SubMeshDescriptor> _subMeshes = [];
    private int[] _indices = [];
    private int _indexCount;
    private GraphicsDevice? _soleHolder;

    public int VertexCount { get; private set; }

    /// <summary>The box around all vertices. Setting the triangles of a part brings it up to date.</summary>
    public Bounds Bounds
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            LayoutVersion++;
        }
    }

    /// <summary>The vertices are still in memory, for reading and for physics.</summary>
    public bool IsReadable { get; private set; } = true;

    public int SubMeshCount
    {
        get => _subMeshes.Count;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            ArgumentOutOfRangeException.ThrowIfGreaterThan(value, MaximumSubMeshes);
            while (_subMeshes.Count > value)
                _subMeshes.RemoveAt(_subMeshes.Count - 1);
            while (_subMeshes.Count < value)
                _subMeshes.Add(default);
            LayoutVersion++;
            Changed();
        }
    }

    public ReadOnlySpan<Vector3> Vertices => Read<Vector3>(VertexAttribute.Position);

    public ReadOnlySpan<Vector3> Normals => Read<Vector3>(VertexAttribute.Normal);

    /// <summary>The direction of growing texture x, and in w the side (1 or -1) on which texture y grows.</summary>
    public ReadOnlySpan<Vector4> Tangents => Read<Vector4>(VertexAttribute.Tangent);

    public ReadOnlySpan<Color32> Colors => Read<Color32>(VertexAttribute.Color);

    /// <summary>The indices of all parts, one after the other.</summary>
    public ReadOnlySpan<int> Indices => _indices.AsSpan(0, _indexCount);

    /// <summary>Grows with each change of what is drawn.</summary>
    internal uint ContentVersion { get; private set; } = 1;

    /// <summary>Grows when parts or bounds change, which renderers keep copies of.</summary>
    internal uint LayoutVersion { get; private set; } = 1;

    internal ReadOnlySpan<VertexStream?> Streams => _streams;

    internal DeviceMesh? Storage { get; set; }

    public override long RuntimeMemorySize
    {
        get
        {
            long bytes = _indexCount * sizeof(int);
            foreach (VertexStream? stream in _streams)
                bytes += stream?.ByteSize ?? 0;
            return bytes;
        }
    }

    public SubMeshDescriptor GetSubMesh(int index) => _subMeshes[RangeChecks.Index(index, _subMeshes.Count, "sub-meshes")];

    /// <summary>Sets a part by its place in the indices that are there. Its vertices and its box are worked out.</summary>
    public void SetSubMesh(int index, SubMeshDescriptor subMesh)
    {
        _subMeshes[RangeChecks.Index(index, _subMeshes.Count, "sub-meshes")] = Measure(subMesh);
        Changed();
    }

    /// <summary>Sets all parts at once.</summary>
    public void SetSubMeshes(ReadOnlySpan<SubMeshDescriptor> subMeshes)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(subMeshes.Length, MaximumSubMeshes);
        var measured = new SubMeshDescriptor[subMeshes.Length];
        for (int i = 0; i < measured.Length; i++)
            measured[i] = Measure(subMeshes[i]);
        _subMeshes.Clear();
        _subMeshes.AddRange(measured);
        LayoutVersion++;
        Changed();
    }

    /// <summary>Fewer vertices than the parts use are refused: clear the mesh first.</summary>
    public void SetVertices(ReadOnlySpan<Vector3> positions)
    {
        CheckReadable();
        if (positions.Length != VertexCount)
        {
            foreach (SubMeshDescriptor part in _subMeshes)
            {
                if (part.FirstVertex + part.VertexCount > positions.Length)
                    throw new ArgumentException($"The mesh '{Name}' still has indices for {part.FirstVertex + part.VertexCount} vertices but got {positions.Length}.");
            }
            ForgetVertices(); // the other values belong to other vertices
            VertexCount = positions.Length;
        }
        Write(VertexAttribute.Position, positions, VertexAttributeFormat.Float32, 3);
    }

    public void SetNormals(ReadOnlySpan<Vector3> normals) => Write(VertexAttribute.Normal, normals, VertexAttributeFormat.Float32, 3);

    public void SetTangents(ReadOnlySpan<Vector4> tangents) => Write(VertexAttribute.Tangent, tangents, VertexAttributeFormat.Float32, 4);

    public void SetColors(ReadOnlySpan<Color32> colors) => Write(VertexAttribute.Color, colors, VertexAttributeFormat.UNorm8, 4);

    /// <summary>Channel 0 to 3.</summary>
    public void SetTexCoords(int channel, ReadOnlySpan<Vector2> values) => Write(TexCoord(channel), values, VertexAttributeFormat.Float32, 2);

    public void SetTexCoords(int channel, ReadOnlySpan<Vector4> values) => Write(TexCoord(channel), values, VertexAttributeFormat.Float32, 4);

    /// <summary>The values of a channel as they were set, two or four numbers each.</summary>
    public ReadOnlySpan<T> GetTexCoords<T>(int channel) where T : unmanaged => Read<T>(TexCoord(channel));

    /// <summary>Replaces the indices of one part. Parts that do not exist yet are made.</summary>
    public void SetIndices(ReadOnlySpan<int> indices, int subMesh = 0, MeshTopology topology = MeshTopology.Triangles, int baseVertex = 0)
    {
        CheckReadable();
        SubMeshDescriptor part = Measure(new SubMeshDescriptor(0, indices.Length, topology) { BaseVertex = baseVertex }, indices);
        if (subMesh >= _subMeshes.Count)
            SubMeshCount = subMesh + 1;
        SubMeshDescriptor old = SharesIndices(subMesh) ? default : _subMeshes[subMesh]; // the others keep theirs
        int start = old.IndexCount > 0 ? old.IndexStart : _indexCount;
        int change = indices.Length - old.IndexCount;
        int tail = _indexCount - start - old.IndexCount;
        if (_indexCount + change > _indices.Length)
            Array.Resize(ref _indices, Math.Max(_indexCount + change, _indices.Length * 5 / 4));
        if (change != 0 && tail > 0)
        {
            _indices.AsSpan(start + old.IndexCount, tail).CopyTo(_indices.AsSpan(start + indices.Length));
            foreach (ref SubMeshDescriptor other in CollectionsMarshal.AsSpan(_subMeshes))
            {
                if (other.IndexStart > start)
                    other.IndexStart += change;
            }
        }
        indices.CopyTo(_indices.AsSpan(start));
        _indexCount += change;

        _subMeshes[subMesh] = part with { IndexStart = start };
        RecalculateBounds();
        Changed();
    }

    /// <summary>The indices of one part, before its base vertex is added.</summary>
    public ReadOnlySpan<int> GetIndices(int subMesh)
    {
        SubMeshDescriptor part = GetSubMesh(subMesh);
        return _indices.AsSpan(part.IndexStart, part.IndexCount);
    }

    public void Clear()
    {
        ForgetVertices();
        _indexCount = 0;
        _subMeshes.Clear();
        LayoutVersion++;
        Bounds = default;
        Changed();
    }

    /// <summary>Takes over everything from another mesh.</summary>
    public void CopyFrom(Mesh source)
    {
        source.CheckReadable();
        if (ReferenceEquals(source, this))
            return;
        Clear();
        VertexCount = source.VertexCount;
        Bounds = source.Bounds;
        _indices = source.Indices.ToArray();
        _indexCount = source._indexCount;
        _subMeshes.AddRange(source._subMeshes);
        SetBoneWeights(source._boneWeights);
        SetBindPoses(source._bindPoses);
        BlendShapes.Clear();
        BlendShapes.AddRange(source.BlendShapes);
        foreach (VertexStream? stream in source._streams)
        {
            if (stream is { ByteSize: > 0 })
                Write(stream.Attribute, stream.Bytes, stream.Format, stream.Dimension);
        }
    }

    public void RecalculateBounds()
    {
        ReadOnlySpan<Vector3> positions = Vertices;
        if (positions.IsEmpty)
        {
            Bounds = default;
            return;
        }
        Vector3 min = positions[0];
        Vector3 max = positions[0];
        foreach (Vector3 position in positions)
        {
            min = Vector3.Min(min, position);
            max = Vector3.Max(max, position);
        }
        Bounds = Bounds.FromMinMax(min, max);
    }

    /// <summary>Smooth normals: each vertex gets the mean of its triangles' normals, larger ones counting more.</summary>
    public void RecalculateNormals()
    {
        ReadOnlySpan<Vector3> positions = Vertices;
        var normals = new Vector3[positions.Length];
        foreach (SubMeshDescriptor part in _subMeshes)
        {
            if (part.Topology != MeshTopology.Triangles)
                continue;
            for (int i = part.IndexStart; i + 2 < part.IndexStart + part.IndexCount; i += 3)
            {
                int a = _indices[i] + part.BaseVertex;
                int b = _indices[i + 1] + part.BaseVertex;
                int c = _indices[i + 2] + part.BaseVertex;
                Vector3 normal = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
                normals[a] += normal;
                normals[b] += normal;
                normals[c] += normal;
            }
        }
        foreach (ref Vector3 normal in normals.AsSpan())
            normal = normal.LengthSquared() > 0 ? Vector3.Normalize(normal) : Vector3.UnitY;
        SetNormals(normals);
    }

    /// <summary>The copy in memory was dropped, and the device that got the content is not the present one: it draws nothing.</summary>
    public bool HasLostContent => _soleHolder is not null && !ReferenceEquals(_soleHolder, GraphicsDevice.Current);

    /// <summary>Hands the content to the device now. Without reading, the copy in memory is dropped.</summary>
    public void UploadMeshData(bool makeNoLongerReadable = false)
    {
        ThrowIfDestroyed();
        GraphicsDevice.Current.EnsureStorage(this);
        if (!makeNoLongerReadable)
            return;
        IsReadable = false;
        _soleHolder ??= GraphicsDevice.Current;
        foreach (VertexStream? stream in _streams)
            stream?.Free();
        _indices = [];
        _indexCount = 0;
    }

    protected override void OnAssetDestroyed()
    {
        Storage?.Dispose();
        Storage = null;
    }

    protected override EngineObject CopyAsset()
    {
        var copy = new Mesh();
        copy.CopyFrom(this);
        return copy;
    }

    private static VertexAttribute TexCoord(int channel) => (uint)channel < 4
        ? VertexAttribute.TexCoord0 + channel
        : throw new ArgumentOutOfRangeException(nameof(channel), channel, "A mesh has the texture channels 0 to 3.");

    private ReadOnlySpan<T> Read<T>(VertexAttribute attribute) where T : unmanaged
    {
        CheckReadable();
        return _streams[(int)attribute] is { } stream ? stream.Read<T>() : default;
    }

    private void Write<T>(VertexAttribute attribute, ReadOnlySpan<T> values, VertexAttributeFormat format, int dimension) where T : unmanaged
    {
        CheckReadable();
        int size = MemoryMarshal.AsBytes(values).Length;
        int elementSize = VertexStream.SizeOf(format, dimension);
        if (size != 0 && size != VertexCount * elementSize)
            throw new ArgumentException($"The mesh '{Name}' has {VertexCount} vertices but got {size / elementSize} values for {attribute}.");
        VertexStream stream = _streams[(int)attribute] ??= new VertexStream(attribute);
        stream.Write(values, format, dimension);
        Changed();
    }

    /// <summary>Whether another part draws some of the indices, too.</summary>
    private bool SharesIndices(int subMesh)
    {
        SubMeshDescriptor part = GetSubMesh(subMesh);
        for (int i = 0; i < _subMeshes.Count; i++)
        {
            SubMeshDescriptor other = _subMeshes[i];
            if (i != subMesh && other.IndexStart < part.IndexStart + part.IndexCount && part.IndexStart < other.IndexStart + other.IndexCount)
                return true;
        }
        return false;
    }

    private void ForgetVertices()
    {
        foreach (VertexStream? stream in _streams)
            stream?.Clear();
        _boneWeights = [];
        BlendShapes.Clear();
        VertexCount = 0;
    }

    private SubMeshDescriptor Measure(SubMeshDescriptor part)
    {
        CheckReadable();
        if (part.IndexStart < 0 || part.IndexCount < 0 || (long)part.IndexStart + part.IndexCount > _indexCount)
            throw new ArgumentException($"The mesh '{Name}' has {_indexCount} indices: there are no {part.IndexCount} from {part.IndexStart} on.");
        return Measure(part, _indices.AsSpan(part.IndexStart, part.IndexCount));
    }

    /// <summary>Checks the indices of a part and gives it the vertices and the box that they span.</summary>
    private SubMeshDescriptor Measure(SubMeshDescriptor part, ReadOnlySpan<int> indices)
    {
        if (part.Topology == MeshTopology.Triangles && indices.Length % 3 != 0)
            throw new ArgumentException($"The mesh '{Name}' got {indices.Length} indices, which are no whole triangles.");
        ReadOnlySpan<Vector3> positions = Vertices;
        if (indices.IsEmpty)
            return part with { FirstVertex = 0, VertexCount = 0, Bounds = default };

        int first = int.MaxValue;
        int last = -1;
        var min = new Vector3(float.MaxValue);
        var max = new Vector3(float.MinValue);
        foreach (int index in indices)
        {
            int vertex = index + part.BaseVertex; // may wrap around, and is no vertex then either
            if ((uint)vertex >= (uint)positions.Length)
                throw new ArgumentException($"The mesh '{Name}' has {positions.Length} vertices but an index for vertex {vertex}.");
            first = Math.Min(first, vertex);
            last = Math.Max(last, vertex);
            min = Vector3.Min(min, positions[vertex]);
            max = Vector3.Max(max, positions[vertex]);
        }
        part.FirstVertex = first;
        part.VertexCount = last - first + 1;
        part.Bounds = Bounds.FromMinMax(min, max);
        return part;
    }

    private void CheckReadable()
    {
        ThrowIfDestroyed();
        if (!IsReadable)
            throw new InvalidOperationException($"The vertices of the mesh '{Name}' are not in memory any more.");
    }

    private void Changed() => ContentVersion++;

    /// <summary>
    /// For components that fill a mesh of their own, which the script can reach: the mesh, or a new one in its place when it
    /// is missing or has dropped its vertices.
    /// </summary>
    internal static Mesh Writable(Mesh? own, string name)
    {
        if (own != null && own.IsReadable)
            return own;
        DestroyImmediate(own);
        return new Mesh { Name = name, HideFlags = HideFlags.HideAndDontSave };
    }

    void IDeviceAsset.HandToDevice() => Rendering.GraphicsDevice.Current.EnsureStorage(this);
}
