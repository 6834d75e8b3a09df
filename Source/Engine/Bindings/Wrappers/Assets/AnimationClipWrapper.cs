using Engine;

namespace Tulk;

public sealed class AnimationClipWrapper(AnimationClip clip) : MotionWrapper(clip)
{
    public AnimationClip? clip => obj as AnimationClip;

    public override void Setup() => Setup(InvokerForScript.AssetAnimationClipAlloc);
}

public static class AnimationClipWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this AnimationClip? clip) => AssetWrapper.PointerOf(clip, static a => new AnimationClipWrapper(a));
}
