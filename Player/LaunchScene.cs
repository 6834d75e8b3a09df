using Engine;
using Engine.Rendering;
using Tulk;

namespace Player;

/// <summary>The scene that the game starts from. It holds the object that launches it.</summary>
internal sealed class LaunchScene
{
    private readonly EngineBridge? _launcher;

    /// <summary>What is missing stands in the log.</summary>
    /// <param name="gameConfig">Settings that go on to the script.</param>
    internal LaunchScene(string gameConfig)
    {
        AssetHandle<RenderPipelineAsset> pipeline = AssetSystem.LoadNow<RenderPipelineAsset>("RenderPipeline");
        if (pipeline.Error is { } error)
            Log.Error($"The render pipeline couldn't be loaded: {error.Message}");
        GraphicsSettings.PipelineAsset = pipeline.Result;

        SceneManager.Load("launch");
        GameObject? launcher = GameObject.Find("/Launcher");
        _launcher = launcher != null ? launcher.GetComponent<EngineBridge>() : null;
        if (_launcher != null)
            _launcher.game_config = gameConfig;
    }

    /// <summary>The launch object ends itself when the game cannot start.</summary>
    internal bool HasFailed => _launcher == null;

    /// <summary>Stops the game; the script is told.</summary>
    internal void Close()
    {
        if (_launcher != null)
            EngineObject.DestroyImmediate(_launcher.GameObject);
    }
}
