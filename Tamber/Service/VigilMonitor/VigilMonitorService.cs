/*
 * Forwards scene measurements and key-value information to the Vigil SDK and writes a debug line
 * about each call. It keeps no scene state of its own: which scene runs, and whether information
 * is dropped, is settled behind the SDK object. Callers start a scene, report that it has loaded,
 * add information while it runs, and then end it.
 */
using Ferrow;

namespace Tamber;

/// <summary>Measures one scene at a time. Information about a scene is dropped while none runs. Main thread.</summary>
public interface IVigilMonitorService : IService
{
    /// <summary>Ends a running scene first, with upload.</summary>
    void OnSceneStart(string? sceneName);

    void OnSceneLoadFinish();

    void OnSceneEnd(bool upload);

    void AddSceneInfo(string? key, string? value);

    void AddSceneInfo(string? key, int value);

    void AddGlobalInfo(string? key, string? value);

    void AddGlobalInfo(string? key, int value);

    /// <summary>2 for the weakest devices to 7 for the strongest; 1 for one that is not supported.</summary>
    int GetGraphicLevel();
}

public sealed class VigilMonitorService : IVigilMonitorService
{
    /// <summary>
    /// The doubled braces come out as single ones when the line is formatted: key fps and value 60
    /// give AddSceneInfo:{key:fps, value:60}.
    /// </summary>
    private const string SceneInfoLine = "AddSceneInfo:{{key:{0}, value:{1}}}";
    private const string GlobalInfoLine = "AddGlobalInfo:{{key:{0}, value:{1}}}";

    private readonly BaseVigilSDK sdk = VigilSDKMgr.instance.SDK;

    public VigilMonitorService() => GLog.LogDebug("VigilMonitorService Initialize");

    public void OnSceneStart(string? sceneName)
    {
        GLog.LogDebugFormat("OnSceneStart,sceneName:{0}", sceneName);
        sdk.LogSceneStart(sceneName);
    }

    public void OnSceneLoadFinish()
    {
        GLog.LogDebug("OnSceneLoadFinish");
        sdk.LogSceneLoaded();
    }

    public void OnSceneEnd(bool upload)
    {
        GLog.LogDebug("OnSceneEnd");
        sdk.LogSceneEnd(upload);
    }

    public void AddSceneInfo(string? key, string? value)
    {
        GLog.LogDebugFormat(SceneInfoLine, key, value);
        sdk.LogSceneInfo(key, value);
    }

    /// <summary>
    /// The number goes to the SDK as an int and not as text, so this overload does not lead through
    /// the string one.
    /// </summary>
    public void AddSceneInfo(string? key, int value)
    {
        GLog.LogDebugFormat(SceneInfoLine, key, value);
        sdk.LogSceneInfo(key, value);
    }

    public void AddGlobalInfo(string? key, string? value)
    {
        GLog.LogDebugFormat(GlobalInfoLine, key, value);
        sdk.LogGlobalInfo(key, value);
    }

    public void AddGlobalInfo(string? key, int value)
    {
        GLog.LogDebugFormat(GlobalInfoLine, key, value);
        sdk.LogGlobalInfo(key, value);
    }

    public int GetGraphicLevel()
    {
        // Read once, so that the level in the log is the one returned.
        int level = sdk.GraphicLevel;
        GLog.LogDebugFormat("GetGraphicLevel:{0}", level);
        return level;
    }
}
