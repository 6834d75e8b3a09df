using Engine;
using static Tulk.Impl.ComponentCalls<Engine.Animation>;

namespace Tulk.Impl;

/// <summary>The older animation component. The engine serves its playing.</summary>
public static partial class AnimationImpl
{
    public static partial void Bind();

    /// handle animation -> int instance id
    private static void Animation_GetInstanceID(MemoryStore store) => Get(store, static a => a.InstanceId);

    /// handle animation -> byte AnimationCullingType
    private static void Animation_GetCullingType(MemoryStore store) => Get(store, static a => (byte)a.CullingType);

    /// handle animation, byte AnimationCullingType
    private static void Animation_SetCullingType(MemoryStore store) =>
        Set(store, static (Animation a, byte type) => a.CullingType = (AnimationCullingType)type);
}
