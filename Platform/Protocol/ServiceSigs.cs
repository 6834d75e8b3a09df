namespace Tulk.SDK;

/// <summary>The first argument of SDK_Bridge, in both directions: what is asked of the platform services.</summary>
public enum SDKSig
{
    Invalid = 0,
    Login = 1,
    Logout = 2,
    GetAppID = 3,
    GetDeviceID = 4,
    Bind3rdParty = 5,
    Agegate = 6,
    GetChannelOP = 8,
    GetChannel = 9,
    GetLocation = 10,
    Deregister = 11,
    Report = 12,
    WebView = 14,
    SetLanguage = 15,
    VigilMonitor_BeginScene = 16,
    VigilMonitor_EndScene = 17,
    VigilMonitor_OnSceneLoaded = 18,
    VigilMonitor_AddSceneInfo = 19,
    VigilMonitor_GetGraphicLevel = 20,
    IsDebugMode = 21,
    FetchZonesList = 22,
    FetchZonesAndRolesList = 23,
    PingServerList = 24,
    SaveRoleInfo = 25,
    OpenURL = 26,
}

/// <summary>The argument of SVC_Bridge: what is asked of the shader warm-up.</summary>
public enum SVCSig
{
    Invalid = 0,
    IsSupport = 1,
    SetRecordTag = 2,
    IsExecutingWarmup = 3,
    WarmupShaderAsync = 4,
    StopWarmupShader = 5,
}
