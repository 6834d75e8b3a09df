using Drovan.Rendering;
using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

/// <summary>The pipeline that draws.</summary>
public static class GraphicsSettingsImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.GraphicsSettings_getRenderPipelineAsset, GraphicsSettings_getRenderPipelineAsset);
        ManagedInvokeBridge.Bind(MethodSigCS.GraphicsSettings_setRenderPipelineAsset, GraphicsSettings_setRenderPipelineAsset);
    }

    private static void GraphicsSettings_getRenderPipelineAsset(MemoryStore store) =>
        SharedInvokeStack.Return((GraphicsSettings.PipelineAsset as DrovanRenderPipelineAsset).ToNativePointer());

    // Wins over the pipeline of a quality level, too.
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
