namespace Tulk.Impl;

/// <summary>Asks for the cells between baked probes. The engine weighs probes by their distance, so there are none to bring up to date.</summary>
public static partial class LightProbesImpl
{
    public static partial void Bind();

    /// nothing
    private static void LightProbes_Tetrahedralize(MemoryStore store)
    {
    }

    /// nothing
    private static void LightProbes_TetrahedralizeAsync(MemoryStore store)
    {
    }
}
