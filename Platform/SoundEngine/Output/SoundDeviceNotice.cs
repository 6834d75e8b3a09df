using SoundEngine;

namespace Engine;

/// <summary>Shows an object for as long as the sound device is missing. No call tells a script of that.</summary>
public sealed class SoundDeviceNotice : SceneComponent
{
    /// <summary>Another object than this one, which would not wake again.</summary>
    public GameObject? Notice;

    protected override void LateUpdate() => Notice.Alive()?.SetActive(SoundOutput.IsDeviceMissing);
}
