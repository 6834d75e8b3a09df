using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>Draws and compute work.</summary>
public sealed partial class CommandBuffer
{
    /// <summary>A pass of -1 draws all passes of the material.</summary>
    public void DrawMesh(Mesh mesh, in Matrix4x4 world, Material material, int subMesh = 0, int pass = -1, MaterialPropertyBlock? properties = null) =>
        Stream.AddWithValues(new DrawMesh(world, subMesh, pass), properties?.Values, mesh, material);

    /// <summary>One object for each matrix.</summary>
    public void DrawMeshInstanced(Mesh mesh, int subMesh, Material material, int pass, ReadOnlySpan<Matrix4x4> worlds, MaterialPropertyBlock? properties = null)
    {
        if (properties is not null)
            SetDrawProperties(properties);
        Stream.Add(new DrawMeshInstanced(subMesh, pass, worlds.Length), MemoryMarshal.AsBytes(worlds), mesh, material);
    }

    /// <summary>The shader places the instances by their number.</summary>
    public void DrawMeshInstancedProcedural(Mesh mesh, int subMesh, Material material, int pass, int count, MaterialPropertyBlock? properties = null)
    {
        if (properties is not null)
            SetDrawProperties(properties);
        Stream.Add(new DrawMeshInstanced(subMesh, pass, count), default, mesh, material);
    }

    /// <summary>
    /// The buffer holds five numbers of 32 bits from the byte offset on: indices, instances, first index, base vertex,
    /// first instance.
    /// </summary>
    public void DrawMeshInstancedIndirect(Mesh mesh, int subMesh, Material material, int pass, GraphicsBuffer arguments, int byteOffset = 0, MaterialPropertyBlock? properties = null)
    {
        if (properties is not null)
            SetDrawProperties(properties);
        Stream.Add(new DrawMeshIndirect(subMesh, pass, byteOffset), default, mesh, material, arguments);
    }

    /// <summary>The shader makes the vertices from their numbers.</summary>
    public void DrawProcedural(in Matrix4x4 world, Material material, int pass, MeshTopology topology, int vertexCount, int instanceCount = 1, MaterialPropertyBlock? properties = null) =>
        Stream.AddWithValues(new DrawProcedural(world, pass, topology, vertexCount, instanceCount), properties?.Values, material);

    /// <summary>The same with vertex numbers from a buffer of 32 bits each.</summary>
    public void DrawProcedural(GraphicsBuffer indices, in Matrix4x4 world, Material material, int pass, MeshTopology topology, int indexCount, int instanceCount = 1, MaterialPropertyBlock? properties = null) =>
        Stream.AddWithValues(new DrawProcedural(world, pass, topology, indexCount, instanceCount), properties?.Values, material, indices);

    /// <summary>
    /// The buffer holds four numbers of 32 bits from the byte offset on: vertices, instances, first vertex, first instance;
    /// with indices the five of an indirect mesh draw.
    /// </summary>
    public void DrawProceduralIndirect(in Matrix4x4 world, Material material, int pass, MeshTopology topology, GraphicsBuffer arguments, int byteOffset = 0, GraphicsBuffer? indices = null, MaterialPropertyBlock? properties = null)
    {
        if (properties is not null)
            SetDrawProperties(properties);
        Stream.Add(new DrawProceduralIndirect(world, pass, topology, byteOffset), default, material, arguments, indices);
    }

    /// <summary>One part of a scene object with a material of choice; properties, when given, replace the object's own.</summary>
    public void DrawRenderer(Renderer renderer, Material material, int subMesh = 0, int pass = -1, MaterialPropertyBlock? properties = null) =>
        Stream.AddWithValues(new DrawRenderer(subMesh, pass), properties?.Values, renderer, material);

    public void SetComputeFloatParam(ComputeShader shader, int id, float value) => SetCompute(shader, id, PropertyKind.Float, value);

    public void SetComputeIntParam(ComputeShader shader, int id, int value) => SetCompute(shader, id, PropertyKind.Integer, value);

    public void SetComputeVectorParam(ComputeShader shader, int id, Vector4 value) => SetCompute(shader, id, PropertyKind.Vector, value);

    public void SetComputeMatrixParam(ComputeShader shader, int id, in Matrix4x4 value) => SetCompute(shader, id, PropertyKind.Matrix, value);

    public void SetComputeFloatParams(ComputeShader shader, int id, params ReadOnlySpan<float> values) =>
        SetComputeArray(shader, id, PropertyKind.FloatArray, values);

    public void SetComputeIntParams(ComputeShader shader, int id, params ReadOnlySpan<int> values) =>
        SetComputeArray(shader, id, PropertyKind.Integer, values);

    public void SetComputeVectorArrayParam(ComputeShader shader, int id, ReadOnlySpan<Vector4> values) =>
        SetComputeArray(shader, id, PropertyKind.VectorArray, values);

    public void SetComputeMatrixArrayParam(ComputeShader shader, int id, ReadOnlySpan<Matrix4x4> values) =>
        SetComputeArray(shader, id, PropertyKind.MatrixArray, values);

    /// <summary>The identifier's mip level is the one that the kernel writes to.</summary>
    public void SetComputeTextureParam(ComputeShader shader, int kernel, int id, RenderTargetIdentifier texture, RenderTextureSubElement element = RenderTextureSubElement.Default) =>
        Stream.Add(new SetComputeTexture(kernel, id, texture, element), default, shader);

    public void SetComputeBufferParam(ComputeShader shader, int kernel, int id, GraphicsBuffer buffer) =>
        Stream.Add(new SetComputeBuffer(kernel, id, 0, 0), default, shader, buffer);

    public void SetComputeConstantBufferParam(ComputeShader shader, int id, GraphicsBuffer buffer, int byteOffset, int byteSize) =>
        Stream.Add(new SetComputeBuffer(-1, id, byteOffset, byteSize), default, shader, buffer);

    public void DispatchCompute(ComputeShader shader, int kernel, int groupsX, int groupsY, int groupsZ) =>
        Stream.Add(new Dispatch(kernel, groupsX, groupsY, groupsZ), default, shader);

    /// <summary>The buffer holds the three group counts.</summary>
    public void DispatchCompute(ComputeShader shader, int kernel, GraphicsBuffer arguments, int byteOffset) =>
        Stream.Add(new DispatchIndirect(kernel, byteOffset), default, shader, arguments);

    /// <summary>The callback gets the bytes in a later frame, on the main thread.</summary>
    public void RequestAsyncReadback(GraphicsBuffer buffer, int byteOffset, int byteSize, Action<AsyncReadback> callback)
    {
        buffer.CheckRange(byteOffset, byteSize);
        Stream.Add(new RequestReadback(default, 0, byteOffset, byteSize), default, new AsyncReadback(callback), buffer);
    }

    public void RequestAsyncReadback(GraphicsBuffer buffer, Action<AsyncReadback> callback) =>
        RequestAsyncReadback(buffer, 0, buffer.ByteSize, callback);

    /// <summary>The pixels of one level in the texture's own format, rows from the bottom up.</summary>
    public void RequestAsyncReadback(RenderTargetIdentifier texture, int mipLevel, Action<AsyncReadback> callback) =>
        Stream.Add(new RequestReadback(texture, mipLevel, 0, 0), default, new AsyncReadback(callback));

    /// <summary>A region of one layer, face or slice, with the stored values brought into a format.</summary>
    public void RequestAsyncReadback(Texture texture, int mipLevel, RectInt region, int element, GraphicsFormat format, Action<AsyncReadback> callback)
    {
        GraphicsFormat own = texture.GraphicsFormat;
        RenderTexture cut = RenderTexture.GetTemporary(new RenderTextureDescriptor(region.Width, region.Height, own, 0));
        CopyTexture(texture, element, mipLevel, region, cut, 0, 0, default);
        RequestAsyncReadback(cut, 0, readback =>
        {
            RenderTexture.ReleaseTemporary(cut);
            if (format != own && !readback.HasError)
                readback.Convert(PixelFormats.Of(own), PixelFormats.Of(format));
            callback(readback);
        });
    }

    public void WaitAllAsyncReadbackRequests() => Stream.Add(new WaitForReadbacks());

    private void SetDrawProperties(MaterialPropertyBlock properties) => Stream.AddWithValues(new SetDrawProperties(), properties.Values);

    private void SetCompute<T>(ComputeShader shader, int id, PropertyKind kind, in T value) where T : unmanaged =>
        Stream.Add(new SetComputeValue(id, kind), MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)), shader);

    private void SetComputeArray<T>(ComputeShader shader, int id, PropertyKind kind, ReadOnlySpan<T> values) where T : unmanaged =>
        Stream.Add(new SetComputeValue(id, kind), MemoryMarshal.AsBytes(values), shader);
}
