using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>
/// The base of every pass. A pass is made once for each renderer and lives as long as it. Every frame it adds itself to
/// the frame graph, declares its resources in its set-up, and records its commands when it runs.
/// </summary>
/// <remarks>
/// All cameras are recorded before any pass is set up or run: what a pass stores while it is recorded must stay as it is
/// until then.
/// </remarks>
public abstract partial class RendererBasePass : IDisposable
{
    private readonly TextureResource?[] _resources = new TextureResource?[2];
    private readonly LoadAction[] _loadActions = new LoadAction[2];
    private readonly StoreAction[] _storeActions = new StoreAction[2];
    private readonly IndexArray<int> _colors = new(1);
    private readonly IndexArray<int> _inputs = new(1);

    protected GraphBuilder m_Builder;
    protected RenderingData m_RenderingData = null!;

    /// <summary>The settings of the feature that made the pass.</summary>
    public FrameGraphRenderFeatureData? renderFeatureData;

    public FrameGraphRenderFeatureResource? featureResourceAsset;

    /// <summary>For passes of the game's own: none of the pipeline uses it.</summary>
    public int hashCode;

    /// <summary>The attachments: by convention the colour, then the depth.</summary>
    protected virtual TextureResource?[] resources => _resources;

    protected virtual LoadAction[] loadActions => _loadActions;

    protected virtual StoreAction[] storeActions => _storeActions;

    /// <summary>Which attachments are colour outputs.</summary>
    protected virtual IndexArray<int> colors => _colors;

    /// <summary>Which attachments are read where they are drawn.</summary>
    protected virtual IndexArray<int> inputs => _inputs;

    /// <summary>Once for each camera and frame; a pass that has nothing to do adds nothing.</summary>
    public virtual void AddFrameGraphPass(FrameGraph frameGraph, RenderingData renderingData, FrameData frameData)
    {
    }

    public virtual void Dispose()
    {
    }

    /// <summary>Declares what the pass creates, reads and writes.</summary>
    public virtual void LocalSetupFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
    }

    /// <summary>Records the pass's commands.</summary>
    public virtual void LocalRenderFunction(RenderPipelineContext context, FrameGraphPass pass)
    {
    }

    /// <summary>Runs in place of <see cref="LocalRenderFunction"/> when nobody needs the pass.</summary>
    public virtual void OnPassCulled(RenderPipelineContext context)
    {
    }

    /// <summary>A material for the pass's use, or none when its shader is missing.</summary>
    protected Material? CreateMaterial(int shaderIndex)
    {
        List<Shader>? shaders = featureResourceAsset.Alive()?.shaders;
        return shaders is not null && shaderIndex < shaders.Count ? RendererResource.CreateEngineMaterial(shaders[shaderIndex]) : null;
    }
}
