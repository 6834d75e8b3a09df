using Engine;

namespace Tulk;

public sealed class RenderTextureWrapper(RenderTexture rt) : TextureWrapper(rt)
{
    public RenderTexture? rt => obj as RenderTexture;

    public override void Setup() => Setup(InvokerForScript.AssetRenderTextureAlloc);
}

public static class RenderTextureWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this RenderTexture? rt) => AssetWrapper.PointerOf(rt, static a => new RenderTextureWrapper(a));
}
