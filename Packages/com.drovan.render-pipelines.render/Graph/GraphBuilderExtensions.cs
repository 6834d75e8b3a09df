using Engine.Rendering;

namespace Drovan.Rendering;

public static class GraphBuilderExtensions
{
    /// <summary>Imports a history texture, which must exist, together with the scale at which it was drawn.</summary>
    public static TextureResource ImportTexture(this GraphBuilder builder, HistRTHandle rtHandle)
    {
        TextureResource resource = builder.ImportTexture(rtHandle.rt!);
        resource.DynamicResScale = rtHandle.scale;
        return resource;
    }

    /// <summary>A buffer for one block of a shader, which the pass fills and reads by itself.</summary>
    internal static ComputeBufferResource CreateConstantBuffer(this GraphBuilder builder, int byteSize, string name) =>
        builder.CreateComputeBuffer(new ComputeBufferDesc(1, byteSize, GraphicsBufferType.Constant, default), name, optimized: false);
}
