using Drovan.Rendering;
using Engine;

namespace Tests.Crowds;

/// <summary>Stands for a feature: adds passes that none creates.</summary>
internal sealed class ToolPasses(Action<FrameGraph, RenderingData, FrameData> add) : RendererBasePass
{
    /// <summary>Behind the camera's other passes. Draws a frame first, so that there is a renderer and an active asset.</summary>
    internal static void Install(Camera camera, Func<Action<FrameGraph, RenderingData, FrameData>> make)
    {
        CrowdStage.Frame();
        camera.GetComponent<DrovanAdditionalCameraData>()!.GetOrCreateFrameGraphRenderer()!.AddRendererBasePass(new ToolPasses(make()), int.MaxValue);
    }

    public override void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData) => add(frameGraph, renderingData, frameData);
}
