using Engine;

namespace Tulk.Impl;

/// <summary>Settings of indirect light.</summary>
public static class DynamicGIImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_getIndirectScale, DynamicGI_getIndirectScale);
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_getUpdateThreshold, DynamicGI_getUpdateThreshold);
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_getMaterialUpdateTimeSlice, DynamicGI_getMaterialUpdateTimeSlice);
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_getSynchronousMode, DynamicGI_getSynchronousMode);
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_getIsConverged, DynamicGI_getIsConverged);
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_setIndirectScale, DynamicGI_setIndirectScale);
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_setUpdateThreshold, DynamicGI_setUpdateThreshold);
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_setMaterialUpdateTimeSlice, DynamicGI_setMaterialUpdateTimeSlice);
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_setSynchronousMode, DynamicGI_setSynchronousMode);
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_SetEmissive, DynamicGI_SetEmissive);
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_SetEnvironmentData, DynamicGI_SetEnvironmentData);
        ManagedInvokeBridge.Bind(MethodSigCS.DynamicGI_UpdateEnvironment, DynamicGI_UpdateEnvironment);
    }

    private static void DynamicGI_getIndirectScale(MemoryStore store) => SharedInvokeStack.Return(IndirectLighting.Scale);

    private static void DynamicGI_getUpdateThreshold(MemoryStore store) => SharedInvokeStack.Return(IndirectLighting.UpdateThreshold);

    private static void DynamicGI_getMaterialUpdateTimeSlice(MemoryStore store) => SharedInvokeStack.Return(IndirectLighting.MaterialUpdateTimeSlice);

    private static void DynamicGI_getSynchronousMode(MemoryStore store) => SharedInvokeStack.Return(IndirectLighting.SynchronousMode);

    private static void DynamicGI_getIsConverged(MemoryStore store) => SharedInvokeStack.Return(IndirectLighting.IsConverged);

    private static void DynamicGI_setIndirectScale(MemoryStore store) => IndirectLighting.Scale = store.Read<float>();

    private static void DynamicGI_setUpdateThreshold(MemoryStore store) => IndirectLighting.UpdateThreshold = store.Read<float>();

    private static void DynamicGI_setMaterialUpdateTimeSlice(MemoryStore store) => IndirectLighting.MaterialUpdateTimeSlice = store.Read<int>();

    private static void DynamicGI_setSynchronousMode(MemoryStore store) => IndirectLighting.SynchronousMode = store.Read<bool>();

    // Renderer, colour.
    private static void DynamicGI_SetEmissive(MemoryStore store) => store.ReadUnityObject<Renderer>()!.EmissiveColor = store.Read<Color>();

    // Address and count of floats.
    private static void DynamicGI_SetEnvironmentData(MemoryStore store) =>
        IndirectLighting.EnvironmentData = store.ReadNativeArrayFromPointer<float>(inv_read_order: true);

    private static void DynamicGI_UpdateEnvironment(MemoryStore store)
    {
        // The surroundings are never out of date: each picture takes them from the settings.
    }
}
