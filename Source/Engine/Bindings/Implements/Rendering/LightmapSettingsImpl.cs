using Engine;

namespace Tulk.Impl;

/// <summary>What was baked for the loaded scenes.</summary>
public static class LightmapSettingsImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.LightmapSettings_SetLightProbes, LightmapSettings_SetLightProbes);
    }

    // Probes, or 0 for none.
    private static void LightmapSettings_SetLightProbes(MemoryStore store) => IndirectLighting.Probes = store.ReadUnityObject<LightProbes>();
}
