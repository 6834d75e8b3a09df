using static Ferrow.InvokeClassStaticMethodResult;

namespace Ferrow;

/// <summary>Owns the older facade, and tells which optional modules are part of the program.</summary>
public sealed class FerrowMgr : ServiceSingleton<FerrowMgr>
{
    /// <summary>A person may take this long over a panel of the device side.</summary>
    private const int CallBackTimeoutMilliseconds = 60000;

    public MainSDK SDK = new();

    /// <summary>Gets the failures that the guarded reader and invoker catch. Without one they are logged.</summary>
    public HoxExeptionInterface? exceptionCallback;

    private FerrowMgr() => KovaBridge.setCallBackTimeout(CallBackTimeoutMilliseconds);

    public static bool IsReplayWork() => existClass("Ferrow.BaseReplaySDK");

    public static bool IsVoiceWork() => existClass("Ferrow.BaseVoiceSDK");

    public static bool IsAdjustWork() => existClass("Ferrow.BaseAdjustSDK");

    public static bool IsPushWork() => existClass("Ferrow.BasePushSDK");

    public static bool IsShareWork() => existClass("Ferrow.ShareSDK");

    public static bool IsForceUpgradeWork() => existClass("Ferrow.BaseUpgradeSDK");

    public static bool IsVorlanWork() => existClass("Ferrow.BaseVorlanSDK");

    public static bool IsLocationWork() => existClass("Ferrow.BaseLocationSDK");

    public static bool IsDownloadWork() => existClass("Ferrow.BaseDownloadSDK");

    public static bool IsRatingWork() => existClass("Ferrow.BaseRatingSDK");

    public static bool IsPosterWork() => existClass("Ferrow.BasePosterSDK");

    public static bool IsReactNativeWork() => existClass("Ferrow.BaseReactNativeSDK");

    public static bool IsVigilMonitorWork() => existClass("Ferrow.BaseVigilSDK");

    public static bool IsMediaUploadWork() => existClass("Ferrow.BaseMediaUploadSDK");

    public static bool IsTindleWork() => existClass("Ferrow.BaseTindleSDK");

    public static bool IsOptimizationWork() => existClass("Ferrow.BaseDiagnosisSDK");
}
