using Engine;

namespace Tulk.Impl;

/// <summary>What was baked for the loaded scenes.</summary>
public static partial class LightmapSettingsImpl
{
    public static partial void Bind();

    /// handle probes
    private static void LightmapSettings_SetLightProbes(MemoryStore store) => IndirectLighting.Probes = store.ReadUnityObject<LightProbes>();
}
