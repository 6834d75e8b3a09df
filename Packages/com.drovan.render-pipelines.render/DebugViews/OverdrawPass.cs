/*
 * Draws the objects with one override material and adds up their brightness in the renderer's
 * colour target. The base class prepares the drawing settings and targets, and the render step
 * binds the picture before it draws. Each instance makes its own material, so the transparent one
 * can change states without touching the opaque one.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>Shows how often each pixel is drawn: every time it gets a little brighter.</summary>
public sealed class OverdrawPass : DebugDrawPass
{
    private Material? m_OverdrawMat;

    public OverdrawPass(bool opaque, ShaderTagId[] shaderTagIds, RenderQueueRange renderQueueRange)
        : base("OverdrawPass", opaque, shaderTagIds, renderQueueRange)
    {
        if (opaque || OverdrawMat is not { } material)
            return;
        // With no depth writes and a test that always passes, transparent surfaces behind others
        // count too.
        material.SetInteger(Shader.PropertyToId("_ZWrite"), 0);
        material.SetInteger(Shader.PropertyToId("_ZTest"), (int)CompareFunction.Always);
        material.SetInteger(Shader.PropertyToId("_Cull"), (int)CullMode.Back);
    }

    public Material? OverdrawMat => Made(ref m_OverdrawMat, RendererResource.OverDrawShader);

    protected override Material? OverrideMaterial => OverdrawMat;

    public override void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
        BindPicture(context.CurrentCommandBufferEX, clear: BeginsPicture);
        DrawObjects(context);
    }
}
