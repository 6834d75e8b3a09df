using Engine;

namespace Tulk;

public class RTAnimatorControllerWrapper(AnimatorController controller) : AssetWrapper(controller)
{
    /// <summary>Makes the wrapper for an exact class of controller, with its twin.</summary>
    internal static readonly Dictionary<Type, Func<AnimatorController, RTAnimatorControllerWrapper>> allocator = new()
    {
        [typeof(AnimatorController)] = static c => FindOrMake(c, static a => new RTAnimatorControllerWrapper(a))!,
        [typeof(AnimatorOverrideController)] = static c =>
            FindOrMake((AnimatorOverrideController)c, static a => new AnimatorOverrideControllerWrapper(a))!,
    };

    public AnimatorController? controller => obj as AnimatorController;

    public override void Setup() => Setup(InvokerForScript.AssetRTAnimatorControllerAlloc);
}

public static class RTAnimatorControllerWrapperExtension
{
    /// <summary>The twin of a controller of either kind, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this AnimatorController? controller) =>
        controller == null ? 0 : RTAnimatorControllerWrapper.allocator[controller.GetType()](controller).native_token;
}
