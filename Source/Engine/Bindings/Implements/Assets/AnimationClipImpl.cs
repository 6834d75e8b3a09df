using Engine;

namespace Tulk.Impl;

public static class AnimationClipImpl
{
    public static void Bind() => ManagedInvokeBridge.Bind(MethodSigCS.Asset_AnimationClip_Create, Asset_AnimationClip_Create);

    // -> a new empty clip.
    private static void Asset_AnimationClip_Create(MemoryStore store) => SharedInvokeStack.Return(new AnimationClip().ToNativePointer());
}
