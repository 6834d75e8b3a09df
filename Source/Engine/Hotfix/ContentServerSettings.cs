using Engine;

namespace Tulk;

/// <summary>Where a build with a hot-update profile finds its content server.</summary>
public sealed class ContentServerSettings : SettingsAsset
{
    private const string Key = "ContentServer";

    /// <summary>The address that holds the folders of the profiles.</summary>
    public string cdnUrl = "";

    /// <summary>Answers HEAD with a success while there is a network. Empty: the root of the server's host.</summary>
    public string testUrl = "";

    /// <summary>Empty addresses, which no request can reach, when the settings are missing or broken; the log says so.</summary>
    internal static (string CdnUrl, string TestUrl) Read()
    {
        AssetHandle<ContentServerSettings> load = AssetSystem.LoadNow<ContentServerSettings>(Key);
        try
        {
            if (load.Result is not { } settings)
            {
                Log.Error($"[hotfix] The content server is not known: {load.Error!.Message}");
                return ("", "");
            }
            string root = Uri.TryCreate(settings.cdnUrl, UriKind.Absolute, out Uri? server) ? new Uri(server, "/").AbsoluteUri : "";
            return (settings.cdnUrl.TrimEnd('/') + "/", settings.testUrl.Length > 0 ? settings.testUrl : root);
        }
        finally
        {
            load.Release();
        }
    }
}
