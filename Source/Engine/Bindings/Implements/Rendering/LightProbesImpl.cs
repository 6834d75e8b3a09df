namespace Tulk.Impl;

/// <summary>Asks for the cells between baked probes. The engine only stores probes, so there are none to bring up to date.</summary>
public static class LightProbesImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.LightProbes_Tetrahedralize, LightProbes_Tetrahedralize);
        ManagedInvokeBridge.Bind(MethodSigCS.LightProbes_TetrahedralizeAsync, LightProbes_TetrahedralizeAsync);
    }

    private static void LightProbes_Tetrahedralize(MemoryStore store)
    {
    }

    private static void LightProbes_TetrahedralizeAsync(MemoryStore store)
    {
    }
}
