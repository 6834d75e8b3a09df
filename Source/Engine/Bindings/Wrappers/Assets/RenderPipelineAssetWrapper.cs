using Drovan.Rendering;

namespace Tulk;

public sealed class RenderPipelineAssetWrapper(DrovanRenderPipelineAsset _asset) : AssetWrapper(_asset)
{
    public DrovanRenderPipelineAsset? _asset => obj as DrovanRenderPipelineAsset;

    public override void Setup() => Setup(InvokerForScript.AssetRenderPipelineAlloc);
}

public static class RenderPipelineAssetWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this DrovanRenderPipelineAsset? _asset) => AssetWrapper.PointerOf(_asset, static a => new RenderPipelineAssetWrapper(a));
}
