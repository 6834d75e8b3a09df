using Engine;

namespace Tulk.Impl;

public static partial class AnimatorClipInfoImpl
{
    public static partial void Bind();

    /// address of a clip record -> twin of its clip, or 0
    private static void AnimatorClipInfo_GetClip(MemoryStore store)
    {
        var address = store.Read<LongPtr>();
        int id = address == 0 ? 0 : ScriptMemory.View<AnimatorClipInfo>(address, 1)[0].ClipId;
        SharedInvokeStack.Return(EngineObject.FindByInstanceId<AnimationClip>(id).ToNativePointer());
    }
}
