namespace Drovan.Rendering;

/// <summary>The place for traced reflections. It does nothing, and no feature makes it.</summary>
public sealed class RTReflectionPass : RendererBasePass
{
    public void PrepareRTReflectionPassData(RenderingData renderingData)
    {
    }

    public void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, TextureResource src)
    {
    }

    public void DoSpecularGrabPass(CommandBufferEx cmd)
    {
    }
}
