using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>The content update at launch. A build without one has its list and all its content from the start.</summary>
internal static class Hotfix
{
    public static bool HasList => Call.To(MethodSigCS.Hotfix_GetCallback).Send().Read<bool>();

    /// <summary>Of one of the downloads that run; 1 only when all content is there.</summary>
    public static float Progress => Call.To(MethodSigCS.Hotfix_GetProgress).Send().Read<float>();

    /// <summary>The content's version. Empty while the list is missing, which is then asked for once more.</summary>
    public static string AskForVersion() => Call.To(MethodSigCS.Hotfix_StartDownload).Send().ReadText();

    /// <summary>Ends the system's watch over the network.</summary>
    public static void ReportAssetsReady() => Call.To(MethodSigCS.Hotfix_OnAssetsReady).Send();
}
