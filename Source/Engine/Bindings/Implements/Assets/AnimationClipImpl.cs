using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

public static partial class AnimationClipImpl
{
    public static partial void Bind();

    // -> a new empty clip.
    private static void Asset_AnimationClip_Create(MemoryStore store) => SharedInvokeStack.Return(new AnimationClip().ToNativePointer());
}
