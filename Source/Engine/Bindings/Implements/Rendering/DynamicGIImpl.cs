using Engine;

namespace Tulk.Impl;

/// <summary>Settings of indirect light.</summary>
public static partial class DynamicGIImpl
{
    public static partial void Bind();

    /// nothing -> float
    private static void DynamicGI_getIndirectScale(MemoryStore store) => SharedInvokeStack.Return(IndirectLighting.Scale);

    /// nothing -> float
    private static void DynamicGI_getUpdateThreshold(MemoryStore store) => SharedInvokeStack.Return(IndirectLighting.UpdateThreshold);

    /// nothing -> int
    private static void DynamicGI_getMaterialUpdateTimeSlice(MemoryStore store) => SharedInvokeStack.Return(IndirectLighting.MaterialUpdateTimeSlice);

    /// nothing -> bool
    private static void DynamicGI_getSynchronousMode(MemoryStore store) => SharedInvokeStack.Return(IndirectLighting.SynchronousMode);

    /// nothing -> bool
    private static void DynamicGI_getIsConverged(MemoryStore store) => SharedInvokeStack.Return(IndirectLighting.IsConverged);

    /// float
    private static void DynamicGI_setIndirectScale(MemoryStore store) => IndirectLighting.Scale = store.Read<float>();

    /// float
    private static void DynamicGI_setUpdateThreshold(MemoryStore store) => IndirectLighting.UpdateThreshold = store.Read<float>();

    /// int
    private static void DynamicGI_setMaterialUpdateTimeSlice(MemoryStore store) => IndirectLighting.MaterialUpdateTimeSlice = store.Read<int>();

    /// bool
    private static void DynamicGI_setSynchronousMode(MemoryStore store) => IndirectLighting.SynchronousMode = store.Read<bool>();

    /// handle renderer, colour
    private static void DynamicGI_SetEmissive(MemoryStore store) => store.ReadUnityObject<Renderer>()!.EmissiveColor = store.Read<Color>();

    /// block of float
    private static void DynamicGI_SetEnvironmentData(MemoryStore store) =>
        IndirectLighting.EnvironmentData = store.ReadNativeArrayFromPointer<float>(inv_read_order: true);

    /// nothing
    private static void DynamicGI_UpdateEnvironment(MemoryStore store)
    {
        // The surroundings are never out of date: each picture takes them from the settings.
    }
}
