using Engine;

namespace Tulk.Impl;

/// <summary>The light and fog of the active scene.</summary>
public static class RenderSettingsImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetSkybox, RenderSettings_SetSkybox);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetSkybox, RenderSettings_GetSkybox);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetAmbientMode, RenderSettings_SetAmbientMode);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetAmbientMode, RenderSettings_GetAmbientMode);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetAmbientSkyColor, RenderSettings_SetAmbientSkyColor);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetAmbientSkyColor, RenderSettings_GetAmbientSkyColor);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetAmbientEquatorColor, RenderSettings_SetAmbientEquatorColor);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetAmbientEquatorColor, RenderSettings_GetAmbientEquatorColor);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetAmbientGroundColor, RenderSettings_SetAmbientGroundColor);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetAmbientGroundColor, RenderSettings_GetAmbientGroundColor);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetDefaultReflectionMode, RenderSettings_SetDefaultReflectionMode);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetDefaultReflectionMode, RenderSettings_GetDefaultReflectionMode);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetDefaultReflectionResolution, RenderSettings_SetDefaultReflectionResolution);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetDefaultReflectionResolution, RenderSettings_GetDefaultReflectionResolution);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetCustomReflectionTexture, RenderSettings_SetCustomReflectionTexture);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetCustomReflectionTexture, RenderSettings_GetCustomReflectionTexture);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetReflectionIntensity, RenderSettings_SetReflectionIntensity);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetReflectionIntensity, RenderSettings_GetReflectionIntensity);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetReflectionBounces, RenderSettings_SetReflectionBounces);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetReflectionBounces, RenderSettings_GetReflectionBounces);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetFog, RenderSettings_SetFog);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetFog, RenderSettings_GetFog);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetFogColor, RenderSettings_SetFogColor);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetFogColor, RenderSettings_GetFogColor);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetFogMode, RenderSettings_SetFogMode);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetFogMode, RenderSettings_GetFogMode);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetFogStartDistance, RenderSettings_SetFogStartDistance);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetFogStartDistance, RenderSettings_GetFogStartDistance);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_SetFogEndDistance, RenderSettings_SetFogEndDistance);
        ManagedInvokeBridge.Bind(MethodSigCS.RenderSettings_GetFogEndDistance, RenderSettings_GetFogEndDistance);
    }

    // A script cannot take the sky away: without a material the call fails.
    private static void RenderSettings_SetSkybox(MemoryStore store) => SceneLighting.Skybox = store.ReadManagedObject<MaterialWrapper>()!.material!;

    private static void RenderSettings_GetSkybox(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.Skybox.ToNativePointer());

    // Texture, or 0 for none.
    private static void RenderSettings_SetCustomReflectionTexture(MemoryStore store) => SceneLighting.CustomReflection = store.ReadUnityObject<Texture>();

    private static void RenderSettings_GetCustomReflectionTexture(MemoryStore store) =>
        SharedInvokeStack.Return(SceneLighting.CustomReflection.ToNativePointer());

    private static void RenderSettings_SetAmbientMode(MemoryStore store) => SceneLighting.AmbientMode = store.Read<AmbientMode>();
    private static void RenderSettings_GetAmbientMode(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.AmbientMode);

    private static void RenderSettings_SetAmbientSkyColor(MemoryStore store) => SceneLighting.AmbientSkyColor = store.Read<Color>();
    private static void RenderSettings_GetAmbientSkyColor(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.AmbientSkyColor);

    private static void RenderSettings_SetAmbientEquatorColor(MemoryStore store) => SceneLighting.AmbientEquatorColor = store.Read<Color>();
    private static void RenderSettings_GetAmbientEquatorColor(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.AmbientEquatorColor);

    private static void RenderSettings_SetAmbientGroundColor(MemoryStore store) => SceneLighting.AmbientGroundColor = store.Read<Color>();
    private static void RenderSettings_GetAmbientGroundColor(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.AmbientGroundColor);

    private static void RenderSettings_SetDefaultReflectionMode(MemoryStore store) => SceneLighting.DefaultReflectionMode = store.Read<DefaultReflectionMode>();
    private static void RenderSettings_GetDefaultReflectionMode(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.DefaultReflectionMode);

    private static void RenderSettings_SetDefaultReflectionResolution(MemoryStore store) => SceneLighting.DefaultReflectionResolution = store.Read<int>();
    private static void RenderSettings_GetDefaultReflectionResolution(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.DefaultReflectionResolution);

    private static void RenderSettings_SetReflectionIntensity(MemoryStore store) => SceneLighting.ReflectionIntensity = store.Read<float>();
    private static void RenderSettings_GetReflectionIntensity(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.ReflectionIntensity);

    private static void RenderSettings_SetReflectionBounces(MemoryStore store) => SceneLighting.ReflectionBounces = store.Read<int>();
    private static void RenderSettings_GetReflectionBounces(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.ReflectionBounces);

    private static void RenderSettings_SetFog(MemoryStore store) => SceneLighting.Fog = store.Read<bool>();
    private static void RenderSettings_GetFog(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.Fog);

    private static void RenderSettings_SetFogColor(MemoryStore store) => SceneLighting.FogColor = store.Read<Color>();
    private static void RenderSettings_GetFogColor(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.FogColor);

    private static void RenderSettings_SetFogMode(MemoryStore store) => SceneLighting.FogMode = store.Read<FogMode>();
    private static void RenderSettings_GetFogMode(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.FogMode);

    private static void RenderSettings_SetFogStartDistance(MemoryStore store) => SceneLighting.FogStartDistance = store.Read<float>();
    private static void RenderSettings_GetFogStartDistance(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.FogStartDistance);

    private static void RenderSettings_SetFogEndDistance(MemoryStore store) => SceneLighting.FogEndDistance = store.Read<float>();
    private static void RenderSettings_GetFogEndDistance(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.FogEndDistance);
}
