using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The base of passes that work on the picture as a whole. It owns the materials that they ask for.</summary>
public abstract class ScreenPass : RendererBasePass
{
    private readonly List<Material> _materials = [];

    protected SwapChainResource ColorTarget => m_RenderingData.rendererColorTargetResource!;

    protected TextureResource DepthTarget => m_RenderingData.rendererDepthTargetResource!;

    public override void Dispose()
    {
        foreach (Material material in _materials)
            EngineObject.Destroy(material);
        _materials.Clear();
    }

    /// <summary>A flat texture of colours alone, filtered and clamped.</summary>
    protected static TextureDesc Describe(Vector2 size, GraphicsFormat format, bool randomWrite = false) =>
        new(new RenderTextureDescriptor(Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y), format) { EnableRandomWrite = randomWrite });

    /// <summary>The camera's blended settings of a kind.</summary>
    protected T GetSettings<T>() where T : VolumeComponent => m_RenderingData.postProcessData.stack!.GetComponent<T>();

    /// <summary>Puts the pass into the frame, in a profiling sample of its name and outside of native render passes.</summary>
    protected void AddPass(FrameGraph frameGraph, string name, RenderPassData? record = null, FGPassFlag flag = FGPassFlag.None) =>
        m_Builder = frameGraph.AddPass(name, flag, record, hasSample: true, supportRenderPass: false, this);

    /// <summary>Declares that the pass reads a resource and leaves it changed.</summary>
    protected void Change(FrameGraphResource? resource) => m_Builder.ProduceResource(m_Builder.ConsumeResource(resource));

    /// <summary>The material in a field, made on first use; none while its shader is missing.</summary>
    protected Material? GetMaterial(ref Material? field, int shaderIndex)
    {
        if (field != null)
            return field;
        field = CreateMaterial(shaderIndex);
        if (field != null)
            _materials.Add(field);
        return field;
    }

    /// <summary>A compute shader of the feature, or none.</summary>
    protected ComputeShader? GetComputeShader(int index) =>
        featureResourceAsset != null && index < featureResourceAsset.computeShaders.Count ? featureResourceAsset.computeShaders[index].Alive() : null;
}

internal static class MaterialKeywords
{
    internal static void SetKeyword(this Material material, string name, bool enabled)
    {
        if (enabled)
            material.EnableKeyword(name);
        else
            material.DisableKeyword(name);
    }
}
