using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>States of passes that mark what they draw. The pipeline owns the upper four stencil bits, the lower four belong to the content.</summary>
public sealed partial class DrovanRenderPipeline
{
    private const int ContentStencilBits = 0x0F;

    /// <summary>The same states with further stencil bits written, and whatever the content asks of its own bits.</summary>
    public static RenderStateBlock OverwriteStencil(RenderStateBlock block, int stencilWriteMask, int stencilRef)
    {
        StencilState old = block.Stencil;
        block.Stencil = old.Enabled
            ? new StencilState(
                true, (byte)(old.ReadMask & ContentStencilBits), (byte)(old.WriteMask | stencilWriteMask), Compared(old.Front), Compared(old.Back))
            : new StencilState(true, 0, (byte)stencilWriteMask, new StencilFace(CompareFunction.Always, StencilOperation.Replace));
        block.StencilReference = stencilRef | (block.StencilReference & ContentStencilBits);
        block.Mask |= RenderStateMask.Stencil;
        return block;

        static StencilFace Compared(StencilFace face) =>
            face.Compare == CompareFunction.Disabled ? face with { Compare = CompareFunction.Always } : face;
    }

    public static RenderStateBlock OverwriteDepth(RenderStateBlock block, bool writeEnable, CompareFunction compareFunction)
    {
        block.Depth = new DepthState(writeEnable, compareFunction);
        block.Mask |= RenderStateMask.Depth;
        return block;
    }
}
