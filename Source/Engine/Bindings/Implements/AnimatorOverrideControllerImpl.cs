using Engine;

namespace Tulk.Impl;

public static partial class AnimatorOverrideControllerImpl
{
    public static partial void Bind();

    /// nothing -> twin of a new, empty override controller
    private static void Asset_AnimatorOverrideController_Create(MemoryStore store) =>
        SharedInvokeStack.Return(new AnimatorOverrideController().ToNativePointer());
}
