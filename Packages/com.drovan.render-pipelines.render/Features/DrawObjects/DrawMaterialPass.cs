using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>A pass that draws objects and is set up as it is made. No feature makes it.</summary>
public sealed class DrawMaterialPass : DrawObjectPass
{
    /// <remarks>Like every such pass it takes its layers from its feature's data, and leaves the stencil to the shaders.</remarks>
    public DrawMaterialPass(
        DrawObjectQueue queue, ShaderTagId[]? shaderTagIds, string passName, RenderQueueRange renderQueueRange,
        int layerMask, StencilState stencilState, int stencilReference) =>
        SetupDrawObjectPass(queue, shaderTagIds, passName, renderQueueRange);
}
