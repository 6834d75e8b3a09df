/*
 * Lists the modules of the platform SDK and builds a dictionary from them once, when
 * ComponentManager is first used. Each entry ties an enumeration member to the module's two text
 * names, and the member's own name serves as the key.
 */
namespace Tamber;

/// <summary>
/// The member names become the keys of ComponentInfos, so renaming one changes what a lookup has to
/// ask for.
/// </summary>
public enum ComponentName
{
    Main,
    RN,
    GameLiveSDK,
    RTC,
    Replay,
    GameRoom,
    Account,
    Voice,
    Share,
    VideoShare,
    AppScore,
    ForceUpdate,
    Vorlan,
    Adjust,
    Boost,
    Download,
    UDP,
    SSL,
    MediaUpload,
    Push,
    Location,
    DeepLink,
    QRCode,
    AppsFlyer,
    Firebase,
    ASR,
    Webview,
    CloudGame,
    WKD,
    Grisk,
    Compliance,
    AdAttribution,
    Pay,
}

/// <summary>A module of the platform SDK: its id on the device side and its class on this side.</summary>
public sealed class ComponentInfo(ComponentName name, string androidName, string engineName)
{
    /// <summary>
    /// On the right of these initialisers the name means the constructor's parameter, not the
    /// field. The fields stay writable, and changing this one later does not move the entry to
    /// another key.
    /// </summary>
    public ComponentName name = name;
    public string androidName = androidName;
    public string engineName = engineName;
    public string? version;
}

/// <summary>The modules of the platform SDK by name, published for the game.</summary>
public static class ComponentManager
{
    /// <summary>
    /// Keys come from the enumeration, not from the device-side id: "SSL" finds the entry whose
    /// androidName is "agreement". AdAttribution and Pay have no entry, so look them up with
    /// TryGetValue, as the indexer would throw. Listing a member twice makes ToDictionary throw,
    /// which fails the type's initialisation. Engine names may repeat: Voice and ASR share
    /// "HoxVoice".
    /// </summary>
    public static readonly Dictionary<string, ComponentInfo> ComponentInfos = new ComponentInfo[]
    {
        new(ComponentName.Main, "", ""),
        new(ComponentName.RN, "rn", "HoxReactNative"),
        new(ComponentName.GameLiveSDK, "gamelivesdk", ""),
        new(ComponentName.RTC, "rtc", "HoxRTC"),
        new(ComponentName.Replay, "screenrecord", "HoxReplay"),
        new(ComponentName.GameRoom, "gameroom", "HoxGameRoom"),
        new(ComponentName.Account, "account", "HoxAccount"),
        new(ComponentName.Voice, "voice", "HoxVoice"),
        new(ComponentName.Share, "share", "HoxShare"),
        new(ComponentName.VideoShare, "marketing", "HoxPointsSystem"),
        new(ComponentName.AppScore, "rating", "HoxAppStoreStar"),
        new(ComponentName.ForceUpdate, "upgrade", "HoxUpgrade"),
        new(ComponentName.Vorlan, "vorlan", "HoxVorlan"),
        new(ComponentName.Adjust, "adjust", "HoxAdjust"),
        new(ComponentName.Boost, "boost", ""),
        new(ComponentName.Download, "download", "HoxDownload"),
        new(ComponentName.UDP, "udp", "HoxDiagnosis"),
        new(ComponentName.SSL, "agreement", "HoxAgreement"),
        new(ComponentName.MediaUpload, "mediaupload", "HoxMediaUpload"),
        new(ComponentName.Push, "push", "HoxPush"),
        new(ComponentName.Location, "location", "HoxLocation"),
        new(ComponentName.DeepLink, "deeplink", "HoxDeepLink"),
        new(ComponentName.QRCode, "qrcode", "HoxQRCode"),
        new(ComponentName.AppsFlyer, "appsflyer", "HoxAppsFlyer"),
        new(ComponentName.Firebase, "firebase", "HoxFirebase"),
        new(ComponentName.ASR, "asr", "HoxVoice"),
        new(ComponentName.Webview, "webview", ""),
        new(ComponentName.CloudGame, "cloudgame", "CloudGame"),
        new(ComponentName.WKD, "wkd", "WKD"),
        new(ComponentName.Grisk, "grisk", "Grisk"),
        new(ComponentName.Compliance, "compliance", "Compliance"),
    }.ToDictionary(static info => info.name.ToString());
}
