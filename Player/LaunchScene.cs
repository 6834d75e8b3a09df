using Engine;
using Engine.Rendering;
using Tulk;

namespace Player;

/// <summary>The scene that the game starts from, and what must be there before it. It holds the object that launches the game.</summary>
internal sealed class LaunchScene
{
    private const string SortingLayersKey = "SortingLayers";
    private readonly EngineBridge _launcher;

    private LaunchScene(EngineBridge launcher) => _launcher = launcher;

    /// <summary>The launch object ends itself when the game cannot start.</summary>
    internal bool HasFailed => _launcher == null;

    /// <summary>The platform services have not let the game start yet.</summary>
    internal bool IsWaiting => EngineBridge.GetInstance() == null;

    /// <summary>Null when the content is broken; one line of the log says where.</summary>
    /// <param name="gameConfig">Settings that go on to the script.</param>
    internal static LaunchScene? Load(string gameConfig)
    {
        try
        {
            if (AssetSystem.Contains(SortingLayersKey))
                LoadForGood<SortingLayerSettings>(SortingLayersKey);
            GraphicsSettings.PipelineAsset = LoadForGood<RenderPipelineAsset>("RenderPipeline");
        }
        catch (Exception error) when (error is AssetLoadException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"The game's content cannot be loaded: {error.Message}");
            return null;
        }

        if (!SceneManager.Load("launch").IsValid)
            return null;
        if (GameObject.Find("/Launcher")?.GetComponent<EngineBridge>() is not { } launcher)
        {
            Log.Error("The scene 'launch' has no object 'Launcher' with an EngineBridge.");
            return null;
        }
        launcher.game_config = gameConfig;
        _ = new GameObject("Waiting notice", typeof(WaitingNotice));
        return new LaunchScene(launcher);
    }

    /// <summary>Stops the game; the script is told.</summary>
    internal void Close()
    {
        if (_launcher != null)
            EngineObject.DestroyImmediate(_launcher.GameObject);
    }

    private static T LoadForGood<T>(string key) where T : EngineObject
    {
        AssetHandle<T> handle = AssetSystem.LoadNow<T>(key);
        return handle.Result ?? throw handle.Error!;
    }
}
