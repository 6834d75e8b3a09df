namespace Engine.Rendering;

/// <summary>The settings of a render pipeline, and the way to make it.</summary>
public abstract class RenderPipelineAsset : SettingsAsset
{
    protected abstract RenderPipeline CreatePipeline();

    internal RenderPipeline CallCreatePipeline() => CreatePipeline();
}
