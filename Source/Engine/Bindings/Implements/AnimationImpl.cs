using Engine;

namespace Tulk.Impl;

/// <summary>The older animation component. The engine serves its playing.</summary>
public static partial class AnimationImpl
{
    public static partial void Bind();

    /// handle animation -> int instance id
    private static void Animation_GetInstanceID(MemoryStore store) => ComponentCalls.Get(store, static (Animation a) => a.InstanceId);

    /// handle animation -> byte AnimationCullingType
    private static void Animation_GetCullingType(MemoryStore store) => ComponentCalls.Get(store, static (Animation a) => (byte)a.CullingType);

    /// handle animation, byte AnimationCullingType
    private static void Animation_SetCullingType(MemoryStore store) =>
        ComponentCalls.Set(store, static (Animation a, byte type) => a.CullingType = (AnimationCullingType)type);
}
