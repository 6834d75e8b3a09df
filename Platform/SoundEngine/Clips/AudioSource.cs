using SoundEngine;

namespace Engine;

/// <summary>Plays a clip straight into the mixer: from no place, on no bus, also while the sound engine is not running.</summary>
public sealed class AudioSource : SceneComponent
{
    /// <summary>These two are read when a play starts.</summary>
    public AudioClip? Clip;
    public bool Loop;

    private Voice? _voice;

    public bool IsPlaying => _voice is { HasEnded: false };

    /// <summary>From the clip's start, in place of what plays. Does nothing while the component is disabled.</summary>
    public void Play()
    {
        Stop();
        if (Clip == null || !IsActiveAndEnabled)
            return;
        _voice = new Voice(new ClipSource(Clip, Loop));
        _voice.SetGains(1, 1);
        SoundOutput.Mixer.Commit(_voice);
    }

    public void Stop()
    {
        if (_voice is null)
            return;
        ((ClipSource)_voice.Source).Close();
        _voice.Stop(0);
        SoundOutput.Mixer.Commit(_voice);
        _voice = null;
    }

    protected override void Update()
    {
        if (_voice is not { HasEnded: true } ended)
            return;
        _voice = null;
        if (ended.Error is { } error)
            Log.Exception(error, this);
    }

    protected override void OnApplicationPause(bool paused)
    {
        if (_voice is null)
            return;
        if (App.IsPutAside)
            _voice.Pause(0);
        else
            _voice.Resume(0);
        SoundOutput.Mixer.Commit(_voice);
    }

    protected override void OnDisable() => Stop();
}

/// <summary>Marks where sources are heard. Only stored: they have no place, and sound the same without it.</summary>
[SingleComponent]
public sealed class AudioListener : Behaviour;
