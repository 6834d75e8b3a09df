namespace Tulk;

/// <summary>Updates the game's content at launch. This build has none: hot update is off.</summary>
public static class HotfixManager
{
    public static bool SupportHotfix() => false;

    /// <summary>The content's version; none while it is not known.</summary>
    public static string? GetBundlesVersion() => null;
}
