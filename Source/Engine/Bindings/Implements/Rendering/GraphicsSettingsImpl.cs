using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

/// <summary>The pipeline that draws.</summary>
public static partial class GraphicsSettingsImpl
{
    public static partial void Bind();

    /// nothing -> twin, or 0
    private static void GraphicsSettings_getRenderPipelineAsset(MemoryStore store) =>
        SharedInvokeStack.Return((GraphicsSettings.PipelineAsset as DrovanRenderPipelineAsset).ToNativePointer());

    // Wins over the pipeline of a quality level, too.
    /// handle render pipeline asset
    private static void GraphicsSettings_setRenderPipelineAsset(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<RenderPipelineAssetWrapper>();
        if (wrapper == null)
        {
            Log.Error("GraphicsSettings.setRenderPipelineAsset error: RenderPipelineAssetWrapper is null ! ");
            return;
        }
        GraphicsSettings.PipelineAsset = wrapper._asset;
        QualitySettings.PipelineAsset = wrapper._asset;
    }
}
