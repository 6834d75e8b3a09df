namespace Tamber;

/// <summary>Where a profiler can hook in. This build has none.</summary>
public static class TamberProfilerTools
{
    public static void BeginSample(string tag)
    {
    }

    public static void EndSample()
    {
    }
}
