using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

internal enum CommandKind
{
    SetRenderTarget,
    ClearRenderTarget,
    SetViewport,
    SetScissor,
    SetInvertCulling,
    SetWireframe,
    SetDepthBias,
    SetDepthClamp,
    SetViewProjection,
    SetGlobalValue,
    SetGlobalTexture,
    SetGlobalBuffer,
    SetKeyword,
    SetMaterialKeyword,
    SetComputeKeyword,
    SetDrawProperties,
    DrawMesh,
    DrawMeshInstanced,
    DrawMeshIndirect,
    DrawProcedural,
    DrawProceduralIndirect,
    DrawRenderer,
    SetComputeValue,
    SetComputeTexture,
    SetComputeBuffer,
    Dispatch,
    DispatchIndirect,
    SetBufferData,
    CopyBuffer,
    CopyTexture,
    GenerateMips,
    Resolve,
    RequestReadback,
    WaitForReadbacks,
    SignalFence,
    WaitForFence,
    BeginSample,
    EndSample,
    IncrementUpdateCount,
    SetShadowSamplingMode,
    SetupCamera,
    DrawRenderers,
    DrawShadows,
    DrawSky,
    BeginRenderPass,
    BeginSubPass,
    EndRenderPass,
}

/// <summary>The arguments of a command. What they name that is not a plain value stands beside them in the stream.</summary>
internal interface ICommand
{
    static abstract CommandKind Kind { get; }
}

/// <summary>A property id that prints as its name.</summary>
internal readonly record struct PropertyRef(int Id)
{
    public static implicit operator PropertyRef(int id) => new(id);

    public override string ToString() => Shader.PropertyName(Id);
}

/// <summary>Data: an attachment for each colour.</summary>
internal readonly record struct SetRenderTarget(int ColorCount, RenderTargetAttachment Depth) : ICommand
{
    public static CommandKind Kind => CommandKind.SetRenderTarget;
}

internal readonly record struct ClearRenderTarget(ClearFlags Flags, Color Color, float Depth, int Stencil) : ICommand
{
    public static CommandKind Kind => CommandKind.ClearRenderTarget;
}

internal readonly record struct SetViewport(Rect Pixels) : ICommand
{
    public static CommandKind Kind => CommandKind.SetViewport;
}

internal readonly record struct SetScissor(bool Enabled, Rect Pixels) : ICommand
{
    public static CommandKind Kind => CommandKind.SetScissor;
}

internal readonly record struct SetInvertCulling(bool Inverted) : ICommand
{
    public static CommandKind Kind => CommandKind.SetInvertCulling;
}

internal readonly record struct SetWireframe(bool Enabled) : ICommand
{
    public static CommandKind Kind => CommandKind.SetWireframe;
}

internal readonly record struct SetDepthBias(float Bias, float SlopeBias) : ICommand
{
    public static CommandKind Kind => CommandKind.SetDepthBias;
}

internal readonly record struct SetDepthClamp(bool Enabled) : ICommand
{
    public static CommandKind Kind => CommandKind.SetDepthClamp;
}

internal readonly record struct SetViewProjection(Matrix4x4 View, Matrix4x4 Projection) : ICommand
{
    public static CommandKind Kind => CommandKind.SetViewProjection;
}

/// <summary>Data: the value's words.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)] // padding would hold what lay on the stack, and streams are compared byte by byte
internal readonly record struct SetGlobalValue(PropertyRef Property, PropertyKind Type) : ICommand
{
    public static CommandKind Kind => CommandKind.SetGlobalValue;
}

internal readonly record struct SetGlobalTexture(PropertyRef Property, RenderTargetIdentifier Texture, RenderTextureSubElement Element) : ICommand
{
    public static CommandKind Kind => CommandKind.SetGlobalTexture;
}

/// <summary>Object: the buffer. No size stands for all that follows the offset.</summary>
internal readonly record struct SetGlobalBuffer(PropertyRef Property, int ByteOffset, int ByteSize) : ICommand
{
    public static CommandKind Kind => CommandKind.SetGlobalBuffer;
}

internal readonly record struct SetKeyword(GlobalKeyword Keyword, bool Enabled) : ICommand
{
    public static CommandKind Kind => CommandKind.SetKeyword;
}

/// <summary>Object: the material.</summary>
internal readonly record struct SetMaterialKeyword(LocalKeyword Keyword, bool Enabled) : ICommand
{
    public static CommandKind Kind => CommandKind.SetMaterialKeyword;
}

/// <summary>Object: the compute shader.</summary>
internal readonly record struct SetComputeKeyword(LocalKeyword Keyword, bool Enabled) : ICommand
{
    public static CommandKind Kind => CommandKind.SetComputeKeyword;
}

/// <summary>Data: property values for the next draw only.</summary>
internal readonly record struct SetDrawProperties : ICommand
{
    public static CommandKind Kind => CommandKind.SetDrawProperties;
}

/// <summary>Objects: mesh, material. Data: property values.</summary>
internal readonly record struct DrawMesh(Matrix4x4 World, int SubMesh, int Pass) : ICommand
{
    public static CommandKind Kind => CommandKind.DrawMesh;
}

/// <summary>Objects: mesh, material. Data: the world matrices; none when the shader places the instances by itself.</summary>
internal readonly record struct DrawMeshInstanced(int SubMesh, int Pass, int InstanceCount) : ICommand
{
    public static CommandKind Kind => CommandKind.DrawMeshInstanced;
}

/// <summary>Objects: mesh, material, buffer of arguments.</summary>
internal readonly record struct DrawMeshIndirect(int SubMesh, int Pass, int ArgumentOffset) : ICommand
{
    public static CommandKind Kind => CommandKind.DrawMeshIndirect;
}

/// <summary>Objects: material, index buffer or none. Data: property values.</summary>
internal readonly record struct DrawProcedural(Matrix4x4 World, int Pass, MeshTopology Topology, int VertexCount, int InstanceCount) : ICommand
{
    public static CommandKind Kind => CommandKind.DrawProcedural;
}

/// <summary>Objects: material, buffer of arguments, index buffer or none.</summary>
internal readonly record struct DrawProceduralIndirect(Matrix4x4 World, int Pass, MeshTopology Topology, int ArgumentOffset) : ICommand
{
    public static CommandKind Kind => CommandKind.DrawProceduralIndirect;
}

/// <summary>Objects: renderer, material. Data: property values in place of the renderer's own.</summary>
internal readonly record struct DrawRenderer(int SubMesh, int Pass) : ICommand
{
    public static CommandKind Kind => CommandKind.DrawRenderer;
}

/// <summary>Object: the compute shader. Data: the value's words.</summary>
internal readonly record struct SetComputeValue(PropertyRef Property, PropertyKind Type) : ICommand
{
    public static CommandKind Kind => CommandKind.SetComputeValue;
}

/// <summary>Object: the compute shader.</summary>
internal readonly record struct SetComputeTexture(int Kernel, PropertyRef Property, RenderTargetIdentifier Texture, RenderTextureSubElement Element) : ICommand
{
    public static CommandKind Kind => CommandKind.SetComputeTexture;
}

/// <summary>Objects: compute shader, buffer. A kernel of -1 stands for all.</summary>
internal readonly record struct SetComputeBuffer(int Kernel, PropertyRef Property, int ByteOffset, int ByteSize) : ICommand
{
    public static CommandKind Kind => CommandKind.SetComputeBuffer;
}

/// <summary>Object: the compute shader.</summary>
internal readonly record struct Dispatch(int Kernel, int GroupsX, int GroupsY, int GroupsZ) : ICommand
{
    public static CommandKind Kind => CommandKind.Dispatch;
}

/// <summary>Objects: compute shader, buffer of arguments.</summary>
internal readonly record struct DispatchIndirect(int Kernel, int ArgumentOffset) : ICommand
{
    public static CommandKind Kind => CommandKind.DispatchIndirect;
}

/// <summary>Object: the buffer. Data: what is written.</summary>
internal readonly record struct SetBufferData(int ByteOffset) : ICommand
{
    public static CommandKind Kind => CommandKind.SetBufferData;
}

/// <summary>Objects: source, destination.</summary>
internal readonly record struct CopyBuffer : ICommand
{
    public static CommandKind Kind => CommandKind.CopyBuffer;
}

/// <summary>A region without a size stands for the whole level.</summary>
internal readonly record struct CopyTexture(
    RenderTargetIdentifier Source, int SourceElement, int SourceMip, RectInt Region,
    RenderTargetIdentifier Destination, int DestinationElement, int DestinationMip, Vector2Int DestinationPlace) : ICommand
{
    public static CommandKind Kind => CommandKind.CopyTexture;
}

internal readonly record struct GenerateMips(RenderTargetIdentifier Texture) : ICommand
{
    public static CommandKind Kind => CommandKind.GenerateMips;
}

internal readonly record struct ResolveSamples(RenderTargetIdentifier Source, RenderTargetIdentifier Destination) : ICommand
{
    public static CommandKind Kind => CommandKind.Resolve;
}

/// <summary>Objects: the request, and the buffer unless a texture is read.</summary>
internal readonly record struct RequestReadback(RenderTargetIdentifier Texture, int MipLevel, int ByteOffset, int ByteSize) : ICommand
{
    public static CommandKind Kind => CommandKind.RequestReadback;
}

internal readonly record struct WaitForReadbacks : ICommand
{
    public static CommandKind Kind => CommandKind.WaitForReadbacks;
}

internal readonly record struct SignalFence(int Fence) : ICommand
{
    public static CommandKind Kind => CommandKind.SignalFence;
}

internal readonly record struct WaitForFence(int Fence) : ICommand
{
    public static CommandKind Kind => CommandKind.WaitForFence;
}

/// <summary>Object: the name.</summary>
internal readonly record struct BeginSample : ICommand
{
    public static CommandKind Kind => CommandKind.BeginSample;
}

/// <summary>Object: the name.</summary>
internal readonly record struct EndSample : ICommand
{
    public static CommandKind Kind => CommandKind.EndSample;
}

internal readonly record struct IncrementUpdateCount(RenderTargetIdentifier Texture) : ICommand
{
    public static CommandKind Kind => CommandKind.IncrementUpdateCount;
}

internal readonly record struct SetShadowSampling(RenderTargetIdentifier Texture, ShadowSamplingMode Mode) : ICommand
{
    public static CommandKind Kind => CommandKind.SetShadowSamplingMode;
}
