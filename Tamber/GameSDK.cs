/*
 * Starts the platform SDK through one shared ITamber object and turns the native reply into a
 * Result for the caller.
 */
using Ferrow;

namespace Tamber;

public delegate void InitializeDelegate(Result result);

public interface ITamber
{
    /// <summary>The callback hears success and failure alike.</summary>
    void Initialize(InitializeDelegate? callback);
}

/// <summary>The entry of the platform SDK.</summary>
public static class GameSDK
{
    /// <summary>
    /// A constant is copied into the assemblies that use it, so they need a rebuild to see a new
    /// value.
    /// </summary>
    public const string VersionCode = MainSDK.Version;
    public const string PluginName = "tamber";

    public static ITamber Instance { get; } = new TamberInner();
}

internal sealed class TamberInner : ITamber
{
    public void Initialize(InitializeDelegate? callback)
    {
        GLog.LogInfo("Unity SDK Version: " + GameSDK.VersionCode);
        SdkUtil.IsFromUnity3 = true;
        FerrowMgr.instance.SDK.SdkInit(ret =>
        {
            // A failure is logged here and still passed on.
            if (!ret.IsSuccess())
                GLog.LogError("SDKInit failed, errorCode is:" + ret.code);
            callback?.Invoke(InnerTools.ConvertToResult(ret));
        });
    }
}
