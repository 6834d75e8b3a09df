using System.Diagnostics;

namespace Drovan.Rendering;

/// <summary>Times the steps that prepare decals, for tracing tools that listen to the source "Drovan.Decals".</summary>
internal static class DecalSamples
{
    private static readonly ActivitySource Source = new("Drovan.Decals");

    /// <summary>Null, and free, while nobody listens.</summary>
    internal static Activity? Begin(string name) => Source.StartActivity(name);
}
