/*
 * Moves sky, reflection, ambient light and fog values between a script and the static
 * SceneLighting, one value a call. A setter takes its single argument from the store and assigns
 * it at once; a getter reads the same property and hands it to SharedInvokeStack.Return. No call
 * carries a handle to a scene or to a settings object, so all of them work on the one shared
 * state, and a later set simply replaces an earlier one. Plain values, enums and colours cross as
 * they are, while the skybox and the custom reflection texture arrive as handles and leave as
 * pointers to their twins.
 */
using Engine;

namespace Tulk.Impl;

/// <summary>The light and fog of the active scene.</summary>
public static partial class RenderSettingsImpl
{
    /// <summary>
    /// The handlers that follow are private and share one shape: a MemoryStore in, void out, with
    /// any answer left on SharedInvokeStack. Keep that shape for a new one, and keep the type given
    /// to Read in step with the layout line above the handler, since the store is read by type and
    /// not by name. Values are passed on without a range check: a fog start of 50 with an end of 10
    /// is assigned exactly so. The skybox setter differs from the reflection setter in that it
    /// dereferences its wrapper, so a null wrapper throws before the assignment and the former sky
    /// stays.
    /// </summary>
    public static partial void Bind();

    // A script cannot take the sky away: without a material the call fails.
    /// handle skybox
    private static void RenderSettings_SetSkybox(MemoryStore store) => SceneLighting.Skybox = store.ReadManagedObject<MaterialWrapper>()!.material!;

    /// nothing -> twin, or 0
    private static void RenderSettings_GetSkybox(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.Skybox.ToNativePointer());

    /// handle custom reflection
    private static void RenderSettings_SetCustomReflectionTexture(MemoryStore store) => SceneLighting.CustomReflection = store.ReadUnityObject<Texture>();

    /// nothing -> twin, or 0
    private static void RenderSettings_GetCustomReflectionTexture(MemoryStore store) =>
        SharedInvokeStack.Return(SceneLighting.CustomReflection.ToNativePointer());

    /// int `AmbientMode`
    private static void RenderSettings_SetAmbientMode(MemoryStore store) => SceneLighting.AmbientMode = store.Read<AmbientMode>();

    /// nothing -> int `AmbientMode`
    private static void RenderSettings_GetAmbientMode(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.AmbientMode);

    /// colour
    private static void RenderSettings_SetAmbientSkyColor(MemoryStore store) => SceneLighting.AmbientSkyColor = store.Read<Color>();

    /// nothing -> colour
    private static void RenderSettings_GetAmbientSkyColor(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.AmbientSkyColor);

    /// colour
    private static void RenderSettings_SetAmbientEquatorColor(MemoryStore store) => SceneLighting.AmbientEquatorColor = store.Read<Color>();

    /// nothing -> colour
    private static void RenderSettings_GetAmbientEquatorColor(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.AmbientEquatorColor);

    /// colour
    private static void RenderSettings_SetAmbientGroundColor(MemoryStore store) => SceneLighting.AmbientGroundColor = store.Read<Color>();

    /// nothing -> colour
    private static void RenderSettings_GetAmbientGroundColor(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.AmbientGroundColor);

    /// int `DefaultReflectionMode`
    private static void RenderSettings_SetDefaultReflectionMode(MemoryStore store) => SceneLighting.DefaultReflectionMode = store.Read<DefaultReflectionMode>();

    /// nothing -> int `DefaultReflectionMode`
    private static void RenderSettings_GetDefaultReflectionMode(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.DefaultReflectionMode);

    /// int
    private static void RenderSettings_SetDefaultReflectionResolution(MemoryStore store) => SceneLighting.DefaultReflectionResolution = store.Read<int>();

    /// nothing -> int
    private static void RenderSettings_GetDefaultReflectionResolution(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.DefaultReflectionResolution);

    /// float
    private static void RenderSettings_SetReflectionIntensity(MemoryStore store) => SceneLighting.ReflectionIntensity = store.Read<float>();

    /// nothing -> float
    private static void RenderSettings_GetReflectionIntensity(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.ReflectionIntensity);

    /// int
    private static void RenderSettings_SetReflectionBounces(MemoryStore store) => SceneLighting.ReflectionBounces = store.Read<int>();

    /// nothing -> int
    private static void RenderSettings_GetReflectionBounces(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.ReflectionBounces);

    /// bool
    private static void RenderSettings_SetFog(MemoryStore store) => SceneLighting.Fog = store.Read<bool>();

    /// nothing -> bool
    private static void RenderSettings_GetFog(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.Fog);

    /// colour
    private static void RenderSettings_SetFogColor(MemoryStore store) => SceneLighting.FogColor = store.Read<Color>();

    /// nothing -> colour
    private static void RenderSettings_GetFogColor(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.FogColor);

    /// int `FogMode`; only `Linear` is drawn
    private static void RenderSettings_SetFogMode(MemoryStore store) => SceneLighting.FogMode = store.Read<FogMode>();

    /// nothing -> int `FogMode`
    private static void RenderSettings_GetFogMode(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.FogMode);

    /// float
    private static void RenderSettings_SetFogStartDistance(MemoryStore store) => SceneLighting.FogStartDistance = store.Read<float>();

    /// nothing -> float
    private static void RenderSettings_GetFogStartDistance(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.FogStartDistance);

    /// float
    private static void RenderSettings_SetFogEndDistance(MemoryStore store) => SceneLighting.FogEndDistance = store.Read<float>();

    /// nothing -> float
    private static void RenderSettings_GetFogEndDistance(MemoryStore store) => SharedInvokeStack.Return(SceneLighting.FogEndDistance);
}
