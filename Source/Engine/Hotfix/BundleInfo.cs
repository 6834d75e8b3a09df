namespace Tulk;

/// <summary>One bundle line of an update list.</summary>
public sealed record BundleInfo(string BundleName, string Hash, string Url)
{
    /// <summary>Lists give none.</summary>
    public string? Version { get; init; }
}
