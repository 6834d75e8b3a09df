/*
 * Measures one scene at a time and passes what it is told to VigilCXXBridge. LogSceneStart opens a
 * scene and starts a routine that reports frame ends; LogSceneEnd stops it. The routine field
 * doubles as the sign that a scene runs: scene calls are dropped without it, while global info
 * passes at any time.
 */
using System.Collections;
using Engine;

namespace Ferrow;

/// <summary>Keeps the scene that is being measured, and reports the end of each of its frames. Main thread.</summary>
public sealed class VigilMonitor : SceneComponent
{
    public const string gameType = "game_scene";

    /// <summary>
    /// Can be null while a scene runs, if it was started without a name, so it does not tell
    /// whether one runs.
    /// </summary>
    private string? currentScene = "";

    /// <summary>Set exactly while a scene runs.</summary>
    private Routine? _frameEnds;

    public static void LogGlobalInfo(string? key) => VigilCXXBridge.LogGlobalInfo(gameType, key);

    public static void LogGlobalInfo(string? key, string? value) => VigilCXXBridge.LogGlobalInfo(gameType, key, value);

    public static void LogGlobalInfo(string? key, int value) => VigilCXXBridge.LogGlobalInfo(gameType, key, value);

    public void LogSceneStart(string? sceneName)
    {
        // Closes a scene that is still open, so two never overlap; does nothing if none runs.
        LogSceneEnd(upload: true);
        VigilCXXBridge.LogSceneStart(gameType, sceneName);
        currentScene = sceneName;
        _frameEnds = StartRoutine(ReportFrameEnds());
        // Has to follow the two assignments above: without the routine the key would be dropped,
        // and it is sent under the current scene's name.
        LogSceneInfo("rom_size_avail");
    }

    public void LogSceneLoaded()
    {
        if (_frameEnds is not null)
            VigilCXXBridge.LogSceneLoaded(gameType, currentScene);
    }

    public void LogSceneEnd(bool upload)
    {
        if (_frameEnds is null)
            return;
        StopRoutine(_frameEnds);
        VigilCXXBridge.LogSceneEnd(gameType, currentScene, upload);
        currentScene = "";
        _frameEnds = null;
    }

    public void LogSceneInfo(string? key)
    {
        if (_frameEnds is not null)
            VigilCXXBridge.LogSceneInfo(gameType, currentScene, key);
    }

    public void LogSceneInfo(string? key, string? value)
    {
        if (_frameEnds is not null)
            VigilCXXBridge.LogSceneInfo(gameType, currentScene, key, value);
    }

    public void LogSceneInfo(string? key, int value)
    {
        if (_frameEnds is not null)
            VigilCXXBridge.LogSceneInfo(gameType, currentScene, key, value);
    }

    private static IEnumerator ReportFrameEnds()
    {
        while (true)
        {
            // Waits first, so the frame is reported when it is over. The loop has no end of its
            // own and runs until the routine is stopped.
            yield return RoutineWait.EndOfFrame;
            VigilCXXBridge.LogFrameEnd();
        }
    }
}
