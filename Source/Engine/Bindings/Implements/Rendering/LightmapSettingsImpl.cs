using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>What was baked for the loaded scenes.</summary>
public static partial class LightmapSettingsImpl
{
    public static partial void Bind();

    // Probes, or 0 for none.
    private static void LightmapSettings_SetLightProbes(MemoryStore store) => IndirectLighting.Probes = store.ReadUnityObject<LightProbes>();
}
