namespace Engine.Rendering;

/// <summary>The settings of a render pipeline, and the way to make it.</summary>
public abstract class RenderPipelineAsset : SettingsAsset
{
    /// <summary>What new objects are drawn with until they get a material of their own.</summary>
    public virtual Material? DefaultMaterial => null;

    protected abstract RenderPipeline CreatePipeline();

    internal RenderPipeline CallCreatePipeline() => CreatePipeline();
}
