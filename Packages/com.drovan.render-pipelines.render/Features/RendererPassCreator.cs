using Engine;

namespace Drovan.Rendering;

/// <summary>Makes the passes of one class. Its place in the renderer settings' list is the priority of its passes.</summary>
public abstract class RendererPassCreator : SettingsAsset
{
    public int rendererPassPriority;

    public abstract Type rendererPassType { get; }

    public abstract RendererBasePass? CreateRendererBasePass(FrameGraphRendererData rendererData);
}

public abstract class RendererPassCreatorTemplate<TPass> : RendererPassCreator where TPass : RendererBasePass
{
    public override Type rendererPassType => typeof(TPass);

    public override RendererBasePass? CreateRendererBasePass(FrameGraphRendererData rendererData) => CreateRendererPass(rendererData);

    protected abstract TPass? CreateRendererPass(FrameGraphRendererData rendererData);
}

/// <summary>The base of every creator.</summary>
public abstract class RendererPassCreator<TPass> : RendererPassCreatorTemplate<TPass> where TPass : RendererBasePass;

/// <summary>The base of creators whose pass needs nothing but itself.</summary>
public abstract class PlainPassCreator<TPass> : RendererPassCreator<TPass> where TPass : RendererBasePass, new()
{
    protected override TPass CreateRendererPass(FrameGraphRendererData rendererData) => new();
}

/// <summary>A creator that serves one way of finding the lights of a pixel.</summary>
public interface ILightClusterMode
{
    AdditionalLightsUsage additionalLightsUsage { get; }
}
