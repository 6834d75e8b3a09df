using Engine;

namespace Tulk;

public sealed class LightProbesWrapper(LightProbes light_probes) : AssetWrapper(light_probes)
{
    public LightProbes? light_probes => obj as LightProbes;

    public override void Setup() => Setup(InvokerForScript.AssetLightProbesAlloc);
}

public static class LightProbesWrapperExtension
{
    /// <summary>The twin, made on first use; 0 for none. This may call the script.</summary>
    public static LongPtr ToNativePointer(this LightProbes? light_probes) => AssetWrapper.PointerOf(light_probes, static a => new LightProbesWrapper(a));
}
