namespace Engine;

/// <summary>Keeps whether it plays. It emits nothing yet.</summary>
public sealed class ParticleSystem : Component
{
    public bool IsPlaying { get; private set; }

    public void Play(bool withChildren = true) => SetPlaying(true, withChildren);

    public void Stop(bool withChildren = true) => SetPlaying(false, withChildren);

    private void SetPlaying(bool playing, bool withChildren)
    {
        IsPlaying = playing;
        if (!withChildren)
            return;
        foreach (Transform child in Transform)
            child.GetComponent<ParticleSystem>()?.SetPlaying(playing, withChildren: true);
    }
}
