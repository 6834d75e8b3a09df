using Engine;

namespace Tulk;

public sealed class AnimatorOverrideControllerWrapper(AnimatorOverrideController ao_controller) : RTAnimatorControllerWrapper(ao_controller)
{
    public AnimatorOverrideController? ao_controller => obj as AnimatorOverrideController;

    public override void Setup() => Setup(InvokerForScript.AssetAnimatorOverrideControllerAlloc);
}

public static class AnimatorOverrideControllerWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this AnimatorOverrideController? ao_controller) => AssetWrapper.PointerOf(ao_controller, static a => new AnimatorOverrideControllerWrapper(a));
}
