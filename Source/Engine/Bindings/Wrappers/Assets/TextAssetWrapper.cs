using Engine;

namespace Tulk;

public sealed class TextAssetWrapper(TextAsset text) : AssetWrapper(text)
{
    public TextAsset? text => obj as TextAsset;

    public override void Setup() => Setup(InvokerForScript.AssetTextAssetAlloc);

    public override long GetAssetSize() => text!.DataSize;
}

public static class TextAssetWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this TextAsset? text) => AssetWrapper.PointerOf(text, static a => new TextAssetWrapper(a));
}
