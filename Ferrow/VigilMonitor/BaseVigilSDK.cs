/*
 * Forwards scene and global measurements to the performance monitor. The constructor sends the
 * facts about the device, asks for the graphic level, and then makes a game object that carries
 * the VigilMonitor component. Scene calls go through that component, because it remembers the
 * running scene; global info goes to its static methods and needs no object.
 */
using Engine;

namespace Ferrow;

/// <summary>The performance monitor. Without its scene object the operations on scenes do nothing. Main thread.</summary>
public sealed class BaseVigilSDK
{
    private readonly VigilMonitor monitor;

    public BaseVigilSDK()
    {
        VigilGlobalInfo.Init();
        VigilCXXBridge.RequestGraphicLevel(); // the first question starts the library's rating of the device
        var container = new GameObject("VigilMonitor");
        // Without this the engine would destroy the object, and the running measurement with it,
        // when another scene is loaded.
        EngineObject.DontDestroyOnLoad(container);
        monitor = container.AddComponent<VigilMonitor>()!;
    }

    /// <summary>
    /// Asks the library on each read; nothing is kept here.
    /// </summary>
    public int GraphicLevel => VigilCXXBridge.RequestGraphicLevel();

    public void LogSceneStart(string? sceneName)
    {
        if (monitor != null)
            monitor.LogSceneStart(sceneName);
    }

    public void LogSceneLoaded()
    {
        if (monitor != null)
            monitor.LogSceneLoaded();
    }

    public void LogSceneEnd(bool upload)
    {
        if (monitor != null)
            monitor.LogSceneEnd(upload);
    }

    public void LogSceneInfo(string? key, string? value)
    {
        if (monitor != null)
            monitor.LogSceneInfo(key, value);
    }

    public void LogSceneInfo(string? key, int value)
    {
        if (monitor != null)
            monitor.LogSceneInfo(key, value);
    }

    public void LogGlobalInfo(string? key, string? value) => VigilMonitor.LogGlobalInfo(key, value);

    public void LogGlobalInfo(string? key, int value) => VigilMonitor.LogGlobalInfo(key, value);
}
