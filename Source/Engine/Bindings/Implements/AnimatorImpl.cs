using Engine;
using static Tulk.Impl.ComponentCalls<Engine.Animator>;

namespace Tulk.Impl;

/// <summary>What of an animator is named by handles or answered as a record. The engine serves the rest.</summary>
public static partial class AnimatorImpl
{
    public static partial void Bind();

    /// handle animator -> int instance id
    private static void Animator_GetInstanceID(MemoryStore store) => Get(store, static a => a.InstanceId);

    /// handle animator -> twin of the object at the top of its skeleton, or 0
    private static void Animator_GetAvatarRoot(MemoryStore store) => Get(store, static a => TwinOf(a.AvatarRoot));

    /// handle animator -> twin of its controller, or 0
    private static void Animator_GetRuntimeAnimatorController(MemoryStore store) =>
        Get(store, static a => a.Controller.ToNativePointer());

    /// handle animator, handle controller or 0 for none
    private static void Animator_SetRuntimeAnimatorController(MemoryStore store) =>
        Set(store, static (Animator a, int controller) =>
        {
            var wrapper = BindingObjectManager.Find<RTAnimatorControllerWrapper>(controller);
            a.Controller = wrapper != null ? wrapper.controller : null;
        });

    /// handle animator, int layer -> state record
    private static void Animator_GetCurrentAnimatorStateInfo(MemoryStore store) =>
        Ask(store, static (Animator a, int layer) => a.GetCurrentStateInfo(layer));

    /// handle animator, int layer -> state record, all zero outside a transition
    private static void Animator_GetNextAnimatorStateInfo(MemoryStore store) =>
        Ask(store, static (Animator a, int layer) => a.GetNextStateInfo(layer));

    /// handle animator, int layer -> transition record, all zero outside a transition
    private static void Animator_GetAnimatorTransitionInfo(MemoryStore store) =>
        Ask(store, static (Animator a, int layer) => a.GetTransitionInfo(layer));

    /// handle animator, int layer -> array of clip records
    private static void Animator_GetCurrentAnimatorClipInfo(MemoryStore store) =>
        AnswerClips(store, static (a, layer) => a.GetCurrentClipInfo(layer));

    /// handle animator, int layer -> array of clip records
    private static void Animator_GetNextAnimatorClipInfo(MemoryStore store) => AnswerClips(store, static (a, layer) => a.GetNextClipInfo(layer));

    /// handle animator, byte HumanBone -> twin of the bone's object, or 0
    private static void Animator_GetBoneTransform(MemoryStore store) =>
        Ask(store, static (Animator a, byte bone) => TwinOf(a.GetBoneTransform((HumanBone)bone)));

    /// handle animator, byte TimeUpdateMode
    private static void Animator_SetTimeUpdateMode(MemoryStore store) =>
        Set(store, static (Animator a, byte mode) => a.TimeUpdateMode = (TimeUpdateMode)mode);

    private static LongPtr TwinOf(Transform? bone) => bone != null ? bone.GameObject.ToNativePointer() : 0;

    private static void AnswerClips(MemoryStore store, Func<Animator, int, AnimatorClipInfo?> ask)
    {
        var wrapper = store.ReadManagedObject<ComponentWrapper>();
        int layer = store.Read<int>();
        Animator? animator = wrapper != null ? wrapper.component as Animator : null;
        ReadOnlySpan<AnimatorClipInfo> clips = animator != null && ask(animator, layer) is { } clip ? [clip] : [];
        SharedInvokeStack.Return(clips);
    }
}
