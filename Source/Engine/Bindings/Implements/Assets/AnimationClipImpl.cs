using Engine;

namespace Tulk.Impl;

public static partial class AnimationClipImpl
{
    public static partial void Bind();

    /// nothing -> twin of a new empty clip
    private static void Asset_AnimationClip_Create(MemoryStore store) => SharedInvokeStack.Return(new AnimationClip().ToNativePointer());
}
