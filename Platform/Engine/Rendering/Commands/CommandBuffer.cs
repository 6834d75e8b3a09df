using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>How a command buffer's commands run.</summary>
[Flags]
public enum CommandBufferExecutionFlags
{
    None = 0,

    /// <summary>For the queue of asynchronous compute work. This device has one queue: the work runs in order.</summary>
    AsyncCompute = 2,
}

/// <summary>
/// Records work for the device. Arguments are copied, so arrays and property blocks can change at once; textures, buffers,
/// meshes and materials are read when the commands run and must live until then. Main thread.
/// </summary>
public sealed partial class CommandBuffer
{
    private static readonly Stack<CommandBuffer> Pool = new();

    public string Name { get; set; } = "";

    /// <summary>The number of recorded commands.</summary>
    public int Count => Stream.Count;

    public CommandBufferExecutionFlags ExecutionFlags { get; private set; }

    internal CommandStream Stream { get; } = new();

    /// <summary>An empty buffer, an idle one when there is one.</summary>
    public static CommandBuffer Get(string name = "")
    {
        CommandBuffer buffer = Pool.TryPop(out CommandBuffer? idle) ? idle : new CommandBuffer();
        buffer.Name = name;
        return buffer;
    }

    /// <summary>Gives the buffer back. It must not be used any more.</summary>
    public void Release()
    {
        Clear();
        Name = "";
        Pool.Push(this);
    }

    /// <summary>Drops all commands and the execution flags.</summary>
    public void Clear()
    {
        Stream.Clear();
        ExecutionFlags = CommandBufferExecutionFlags.None;
    }

    public void SetExecutionFlags(CommandBufferExecutionFlags flags) => ExecutionFlags = flags;

    /// <summary>The recorded commands in order, one readable line each.</summary>
    public IReadOnlyList<string> List() => CommandListing.List(Stream);

    /// <summary>Both hold the same commands with the same arguments.</summary>
    public bool ContentEquals(CommandBuffer other) => Stream.ContentEquals(other.Stream);

    public void SetRenderTarget(RenderTargetIdentifier color, LoadAction load = LoadAction.Load, StoreAction store = StoreAction.Store) =>
        SetRenderTarget([new RenderTargetAttachment(color, load, store)], default);

    public void SetRenderTarget(RenderTargetIdentifier color, RenderTargetIdentifier depth) =>
        SetRenderTarget([new RenderTargetAttachment(color)], new RenderTargetAttachment(depth));

    /// <summary>Colour targets in order, and a depth target or the default for none.</summary>
    public void SetRenderTarget(ReadOnlySpan<RenderTargetAttachment> colors, in RenderTargetAttachment depth) =>
        Stream.Add(new SetRenderTarget(colors.Length, depth), MemoryMarshal.AsBytes(colors));

    /// <summary>Clears the whole of the bound targets, whatever the viewport is.</summary>
    public void ClearRenderTarget(ClearFlags flags, Color color, float depth = 1, int stencil = 0) =>
        Stream.Add(new ClearRenderTarget(flags, color, depth, stencil));

    /// <summary>In pixels from the lower left corner. Binding a target sets it to the whole target.</summary>
    public void SetViewport(Rect pixels) => Stream.Add(new SetViewport(pixels));

    public void EnableScissorRect(Rect pixels) => Stream.Add(new SetScissor(true, pixels));

    public void DisableScissorRect() => Stream.Add(new SetScissor(false, default));

    /// <summary>Takes front faces for back faces, for pictures that are drawn as in a mirror.</summary>
    public void SetInvertCulling(bool inverted) => Stream.Add(new SetInvertCulling(inverted));

    public void SetWireframe(bool enabled) => Stream.Add(new SetWireframe(enabled));

    /// <summary>Adds to the depth of all that is drawn, until it is set to 0 again.</summary>
    public void SetGlobalDepthBias(float bias, float slopeBias) => Stream.Add(new SetDepthBias(bias, slopeBias));

    /// <summary>While it is on, what lies before the near plane or beyond the far one is drawn too, with the depth of that plane.</summary>
    public void SetDepthClamp(bool enabled) => Stream.Add(new SetDepthClamp(enabled));

    /// <summary>The projection has depths from -1 to 1, whatever the device has.</summary>
    public void SetViewProjectionMatrices(in Matrix4x4 view, in Matrix4x4 projection) => Stream.Add(new SetViewProjection(view, projection));

    public void SetGlobalFloat(int id, float value) => SetGlobal(id, PropertyKind.Float, value);

    public void SetGlobalInteger(int id, int value) => SetGlobal(id, PropertyKind.Integer, value);

    public void SetGlobalVector(int id, Vector4 value) => SetGlobal(id, PropertyKind.Vector, value);

    /// <summary>A colour in sRGB, which shaders get in the project's colour space.</summary>
    public void SetGlobalColor(int id, Color value) => SetGlobal(id, PropertyKind.Color, value);

    public void SetGlobalMatrix(int id, in Matrix4x4 value) => SetGlobal(id, PropertyKind.Matrix, value);

    public void SetGlobalFloatArray(int id, ReadOnlySpan<float> values) => SetGlobalArray(id, PropertyKind.FloatArray, values);

    public void SetGlobalVectorArray(int id, ReadOnlySpan<Vector4> values) => SetGlobalArray(id, PropertyKind.VectorArray, values);

    public void SetGlobalMatrixArray(int id, ReadOnlySpan<Matrix4x4> values) => SetGlobalArray(id, PropertyKind.MatrixArray, values);

    public void SetGlobalTexture(int id, RenderTargetIdentifier texture, RenderTextureSubElement element = RenderTextureSubElement.Default) =>
        Stream.Add(new SetGlobalTexture(id, texture, element));

    public void SetGlobalBuffer(int id, GraphicsBuffer buffer) => Stream.Add(new SetGlobalBuffer(id, 0, 0), default, buffer);

    public void SetGlobalConstantBuffer(GraphicsBuffer buffer, int id, int byteOffset, int byteSize) =>
        Stream.Add(new SetGlobalBuffer(id, byteOffset, byteSize), default, buffer);

    public void SetKeyword(GlobalKeyword keyword, bool enabled) => Stream.Add(new SetKeyword(keyword, enabled));

    public void SetKeyword(Material material, LocalKeyword keyword, bool enabled) =>
        Stream.Add(new SetMaterialKeyword(keyword, enabled), default, material);

    public void SetKeyword(ComputeShader shader, LocalKeyword keyword, bool enabled) =>
        Stream.Add(new SetComputeKeyword(keyword, enabled), default, shader);

    public void EnableShaderKeyword(string name) => SetKeyword(new GlobalKeyword(name), true);

    public void DisableShaderKeyword(string name) => SetKeyword(new GlobalKeyword(name), false);

    /// <summary>Copies whole buffers; the destination must be at least as large.</summary>
    public void CopyBuffer(GraphicsBuffer source, GraphicsBuffer destination) => Stream.Add(new CopyBuffer(), default, source, destination);

    public void SetBufferData<T>(GraphicsBuffer buffer, ReadOnlySpan<T> data, int firstElement = 0) where T : unmanaged =>
        Stream.Add(new SetBufferData(firstElement * buffer.Stride), buffer.CheckedBytes(data, firstElement * buffer.Stride), buffer);

    /// <summary>Copies all levels and layers. Both textures must have the same size and texels of the same size.</summary>
    public void CopyTexture(RenderTargetIdentifier source, RenderTargetIdentifier destination) =>
        Stream.Add(new CopyTexture(source, -1, -1, default, destination, -1, -1, default));

    /// <summary>Copies one level of one layer, or a region of it. A region without a size stands for all.</summary>
    public void CopyTexture(
        RenderTargetIdentifier source, int sourceElement, int sourceMip, RectInt region,
        RenderTargetIdentifier destination, int destinationElement, int destinationMip, Vector2Int place) =>
        Stream.Add(new CopyTexture(source, sourceElement, sourceMip, region, destination, destinationElement, destinationMip, place));

    public void GenerateMips(RenderTargetIdentifier texture) => Stream.Add(new GenerateMips(texture));

    /// <summary>Writes the mean of the source's samples into a texture without samples.</summary>
    public void ResolveAntiAliasedSurface(RenderTargetIdentifier source, RenderTargetIdentifier destination) =>
        Stream.Add(new ResolveSamples(source, destination));

    /// <summary>Whether shaders compare with a shadow map or read its depths.</summary>
    public void SetShadowSamplingMode(RenderTargetIdentifier texture, ShadowSamplingMode mode) =>
        Stream.Add(new SetShadowSampling(texture, mode));

    public void IncrementUpdateCount(RenderTargetIdentifier texture) => Stream.Add(new IncrementUpdateCount(texture));

    public void BeginSample(string name) => Stream.Add(new BeginSample(), default, name);

    public void EndSample(string name) => Stream.Add(new EndSample(), default, name);

    public GraphicsFence CreateGraphicsFence()
    {
        GraphicsFence fence = GraphicsFence.Next();
        Stream.Add(new SignalFence(fence.Number));
        return fence;
    }

    public void WaitOnGraphicsFence(GraphicsFence fence) => Stream.Add(new WaitForFence(fence.Number));

    private void SetGlobal<T>(int id, PropertyKind kind, in T value) where T : unmanaged =>
        Stream.Add(new SetGlobalValue(id, kind), MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));

    private void SetGlobalArray<T>(int id, PropertyKind kind, ReadOnlySpan<T> values) where T : unmanaged =>
        Stream.Add(new SetGlobalValue(id, kind), MemoryMarshal.AsBytes(values));
}
