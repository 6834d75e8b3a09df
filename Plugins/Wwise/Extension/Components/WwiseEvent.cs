using System.Collections;
using Engine;
using SoundEngine;
using static Tulk.Audio.WwiseDefine;

namespace Tulk.Audio;

/// <summary>Plays one event from its object: two frames after it is enabled unless told otherwise. Times are milliseconds.</summary>
public class WwiseEvent : SceneComponent
{
    public const string IDRTPC = "RTPC_Character_Skill_Volume";

    /// <summary>Time for whoever has made the object to put it in its place.</summary>
    private const int FramesBeforePlay = 2;

    public AudioAPIType m_audioAPIType;
    public string m_eventName = "";

    /// <summary>Holds over the name.</summary>
    public SoundEventReference? m_eventReference;
    public bool m_playOnStart;
    public bool m_playOnEnable = true;

    /// <summary>An event without an end is stopped in any case.</summary>
    public bool m_stopOnDisable = true;
    public int m_audioSeekTime;
    public uint m_fadeInTime;
    public int m_playDelayTime;
    public int m_stopTransitionTime = 1000;

    /// <summary>While it plays, the music sinks to the least volume between the two distances.</summary>
    public bool m_duckSceneMusic;
    public float m_duckSceneMusicMaxDistance;
    public float m_duckSceneMusicMinDistance;
    public float m_duckSceneMusicMinVolume;

    private bool _replace_rtpc;
    private float _rtpc = 100;
    private Routine? _enableCheck;

    public string SoundName => m_eventReference != null ? m_eventReference.DisplayName : m_eventName;

    /// <summary>Seconds.</summary>
    public float Delay { get => m_playDelayTime / 1000f; set => m_playDelayTime = (int)(value * 1000); }

    public bool StopOnDisable { get => m_stopOnDisable; set => m_stopOnDisable = value; }

    public bool DuckSceneMusic => m_duckSceneMusic;

    public float DuckSceneMusicMaxDistance => m_duckSceneMusicMaxDistance;

    public float DuckSceneMusicMinDistance => m_duckSceneMusicMinDistance;

    public float DuckSceneMusicMinVolume => m_duckSceneMusicMinVolume;

    /// <summary>Of the last post that succeeded, also when that has ended.</summary>
    public uint PlayingID { get; set; }

    /// <summary>The skill volume of what plays and of all later posts.</summary>
    public float RTPC
    {
        get => _rtpc;
        set
        {
            (_replace_rtpc, _rtpc) = (true, value);
            ApplyRTPC();
        }
    }

    private bool IsEndless => Audio.GetEventLength(SoundName) == WwiseProvider.InfiniteLength;

    private static WwiseAudioManager Audio => WwiseAudioManager.Instance;

    /// <summary>After the delay.</summary>
    public void Play()
    {
        if (!GameObject.ActiveInHierarchy || string.IsNullOrEmpty(SoundName))
            return;
        CancelEnableCheck();
        if (m_playDelayTime <= 0)
            PlaySound();
        else
            StartRoutine(PlayAfter(Delay));
    }

    /// <summary>At once, in place of what it has played before.</summary>
    public void PlaySound()
    {
        Stop();
        uint playingID = m_audioAPIType switch
        {
            AudioAPIType.PlaySound => Audio.PlaySound(SoundName, GameObject, seekTime: m_audioSeekTime),
            AudioAPIType.PlayMusic => Audio.PlayMusic(SoundName),
            AudioAPIType.PlayVoice => Audio.PlayVoice(SoundName, GameObject, seekTime: m_audioSeekTime),
            _ => InValidPlayingID,
        };
        if (playingID == InValidPlayingID)
            return;
        PlayingID = playingID;
        ApplyRTPC();
        if (m_fadeInTime == 0)
            return;
        Audio.PausePlayingID(playingID, 0);
        Audio.ResumePlayingID(playingID, int.CreateSaturating(m_fadeInTime));
    }

    public void Stop()
    {
        if (PlayingID != InValidPlayingID)
            Audio.StopPlayingID(PlayingID, m_stopTransitionTime);
    }

    protected override void Start()
    {
        if (m_playOnStart)
            Play();
    }

    protected override void OnEnable()
    {
        CancelEnableCheck();
        if (m_playOnEnable)
            _enableCheck = StartRoutine(CheckForPlaySoundOnEnable(FramesBeforePlay));
        if (m_duckSceneMusic)
            Audio.WwiseMusicManager.AddWwiseEvent(this);
    }

    protected override void OnDisable()
    {
        CancelEnableCheck();
        if (m_stopOnDisable || IsEndless)
        {
            StopAllRoutines(); // posts that wait for their delay: nobody would stop those
            Stop();
        }
        Audio.WwiseMusicManager.RemoveWwiseEvent(this);
    }

    /// <summary>It may have been played while it was off.</summary>
    protected override void OnDestroy()
    {
        if (IsEndless)
            Stop();
    }

    private IEnumerator CheckForPlaySoundOnEnable(int ignoreFrames)
    {
        for (int frame = 0; frame < ignoreFrames; frame++)
            yield return null;
        Play();
    }

    private IEnumerator PlayAfter(float seconds)
    {
        yield return RoutineWait.Seconds(seconds);
        PlaySound();
    }

    private void CancelEnableCheck() => this.Cancel(ref _enableCheck);

    private void ApplyRTPC()
    {
        if (_replace_rtpc && PlayingID != InValidPlayingID)
            Audio.SetRTPCByPlayingID(IDRTPC, _rtpc, PlayingID, 0, bypassInternalValueInterpolation: true);
    }
}
