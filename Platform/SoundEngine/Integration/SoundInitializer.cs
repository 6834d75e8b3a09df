using Engine;

namespace SoundEngine;

/// <summary>Starts the sound engine when it wakes, and drives it once a frame. Its object survives scene loads.</summary>
[SingleComponent]
public sealed class SoundInitializer : SceneComponent
{
    protected override void Awake() => SoundController.Attach(this);

    protected override void LateUpdate()
    {
        SoundController.Commit(this, Time.UnscaledDeltaTime);
        SoundCallbacks.Deliver();
    }

    /// <summary>A program that is put aside runs no more frames, and must not go on sounding.</summary>
    protected override void OnApplicationPause(bool paused) => SoundController.Commit(this, 0);

    protected override void OnDestroy() => SoundController.Detach(this);
}
