using Engine;

namespace Tulk;

/// <summary>
/// Under a hot-update profile, fetches the content server's update list at launch, compares its base version with the
/// installed one and hands its bundles to the asset system. Main thread.
/// </summary>
public static partial class HotfixManager
{
    private const string hotfix_profile_name = "HotfixBuild";
    private const string hotfix_profile_release_name = "HotfixBuild-Release";
    private const string ProfileKey = "AddressableProfile";
    private const string DefaultProfile = "Default";

    private static string? profile;
    private static string? _cdnUrl;

    /// <summary>A list has been received, stored and parsed; the other fields tell of the last such one.</summary>
    private static bool versionDownloaded;
    private static string? version;
    private static string? base_version;

    /// <summary>Ends with a slash.</summary>
    private static string cdnUrl => _cdnUrl ??= ContentServerSettings.Read().CdnUrl;

    private static bool BaseVersionFits => base_version == App.Version;

    public static string GetPlatformName() => DeviceInfo.Current.Platform switch
    {
        RuntimePlatform.MacPlayer => "StandaloneOSX",
        RuntimePlatform.WindowsPlayer => "StandaloneWindows64",
        RuntimePlatform.IPhonePlayer => "iOS",
        RuntimePlatform.Android => "Android",
        RuntimePlatform.LinuxPlayer => "StandaloneLinux64",
        var other => other.ToString(),
    };

    /// <summary>Read once, before any bundle is in use.</summary>
    public static string GetActiveProfile() => string.IsNullOrEmpty(profile) ? profile = ReadProfile() : profile;

    public static bool SupportHotfix() => GetActiveProfile() is hotfix_profile_name or hotfix_profile_release_name;

    /// <summary>The version that the script is to go by. Until a list has come there is none, and each call starts another fetch.</summary>
    public static string? GetBundlesVersion()
    {
        if (versionDownloaded)
            return CheckAndGetVersion();
        if (ServerFolder() is not { } folder)
            return App.Version;

        string savePath = BundleCache.Folder + "/update.list";
        DownLoadLastBuildFromeServer(folder + "/update_prev_in_server.list", savePath, failure: null, () => TakeList(savePath));
        return version;
    }

    /// <summary>Empty when the profile does not hot-update.</summary>
    public static string GetVersionPath() => ServerFolder() is { } folder ? folder + "/base_version.list" : "";

    /// <summary>Fetches a text and stores it. One of the handlers runs in a later frame; both when <paramref name="success"/> fails.</summary>
    public static void DownLoadLastBuildFromeServer(string url, string savePath, Action<string>? failure, Action? success)
    {
        Log.Error("[hotfix] DownLoadLastBuildFromeServer url = " + url);
        WebRequest request = WebRequest.Get(url);
        request.Send().Completed += _ =>
        {
            using (request)
            {
                if ((request.Error ?? Store(request.Text, savePath, success)) is { } error)
                    failure?.Invoke(error);
            }
        };
    }

    /// <summary>The list's version when it is made for this build; else the build's own, and the player is told to update.</summary>
    public static string? CheckAndGetVersion()
    {
        if (BaseVersionFits)
        {
            Log.Info("[hotfix][preLuanchUI] Check base version success");
            return version;
        }
        Log.Error($"[hotfix][preLuanchUI] Check base version fail! local base version:{App.Version}, remote base version {base_version}, please download full build apk!");
        OnVersionCheckError();
        return App.Version;
    }

    public static void OnVersionCheckError() => HotfixVersionCheck.OnVersionError();

    /// <summary>The list is there, or none is needed.</summary>
    public static bool IsComplted()
    {
        if (!SupportHotfix())
            return true;
        if (versionDownloaded)
            Log.Info($"[hotfix] IsComplted versionDownloaded = {versionDownloaded}");
        return versionDownloaded;
    }

    public static void OnAssetsReady() => NetworkMonitor.StopMonitor();

    /// <summary>As at the start of the process, for tests that play several starts.</summary>
    internal static void Reset()
    {
        profile = _cdnUrl = version = base_version = null;
        versionDownloaded = has_hotfix_bundles = false;
        totalBundleCnt = bundleCnt = 0;
        hotfix_pro = 0;
        _bundles = [];
        WebRequestQueueExtension.Reset();
    }

    private static string ReadProfile()
    {
        if (!AssetSystem.Contains(ProfileKey))
        {
            Log.Warning("[hotfix] AddressableProfile not found, using Default profile");
            return DefaultProfile;
        }

        AssetHandle<TextAsset> load = AssetSystem.LoadNow<TextAsset>(ProfileKey);
        string? text = load.Result is { } asset ? asset.Text.TrimEnd('\r', '\n') : null; // editors end a file with a line break
        load.Release();
        if (text is null)
            Log.Warning("[hotfix] The profile's settings were not found, using Default profile");
        else
            Log.Info($"[hotfix] Active profile: {text}");
        return text ?? DefaultProfile;
    }

    /// <summary>The address of this profile's and platform's lists; null, and logged, when the profile has none.</summary>
    private static string? ServerFolder()
    {
        if (SupportHotfix())
            return $"{cdnUrl}{(profile == hotfix_profile_name ? "Dev" : "Release")}/{GetPlatformName()}";
        Log.Info($"[hotfix] The profile {profile} cannot hot-update, application version = {App.Version}");
        return null;
    }

    /// <summary>Answers what went wrong, or null.</summary>
    private static string? Store(string text, string savePath, Action? success)
    {
        if (text.Length == 0)
            return "[hotfix] 下载内容为空";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(savePath))!);
            File.WriteAllText(savePath, text);
            Log.Error("[hotfix] 文件已保存: " + savePath);
            success?.Invoke();
            return null;
        }
        catch (Exception error)
        {
            string message = $"[hotfix] 保存文件失败: {error.Message}";
            Log.Error(message);
            return message;
        }
    }

    private static void TakeList(string path)
    {
        string[] lines = File.ReadAllLines(path);
        List<BundleInfo> bundles = UpdateListParser.Parse(lines, cdnUrl);
        version = UpdateListParser.ParseVersion(lines, cdnUrl);
        base_version = UpdateListParser.ParseBaseVersion(lines, cdnUrl);
        versionDownloaded = true;
        Log.Info("[hotfix] Hotfix_StartDownload get playerVersion = " + version);
        Log.Info("[hotfix] Hotfix_StartDownload get playerBaseVersion = " + base_version);

        NoteBundles(bundles);
        CheckAndGetVersion();
        if (!BaseVersionFits)
            return;
        WebRequestQueue.Tracker = static (request, operation) => WebRequestQueueExtension.BeginTrackedRequest(request, operation);
        Bundles.Use(_bundles);
    }
}
