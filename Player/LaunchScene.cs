using Engine;
using Tulk;

namespace Player;

/// <summary>The scene that the game starts from: one object that launches it.</summary>
internal sealed class LaunchScene
{
    private readonly EngineBridge _launcher = new GameObject("EngineBridge").AddComponent<EngineBridge>()!;

    /// <summary>The launch object ends itself when the game cannot start.</summary>
    internal bool HasFailed => _launcher == null;

    /// <summary>Stops the game; the script is told.</summary>
    internal void Close()
    {
        if (!HasFailed)
            EngineObject.DestroyImmediate(_launcher.GameObject);
    }
}
