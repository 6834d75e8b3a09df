using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Engine;
using SoundEngine;
using static Tulk.Audio.WwiseDefine;

namespace Tulk.Audio;

/// <summary>
/// Keeps a clip's sound in step with its timeline. The sound is posted paused, and starts at the clip's time once its length
/// is known. It pauses when the timeline's frames stay away, which is all that tells of a pause.
/// </summary>
public sealed class WwiseEventPlayableBehaviour : PlayableBehaviour
{
    public const SoundCallbackType CallbackFlags = SoundCallbackType.EndOfEvent | SoundCallbackType.Duration | SoundCallbackType.SourcePlayPosition;

    /// <summary>Real seconds, so that a game whose time stands still falls silent too.</summary>
    private const float CheckForReadyToPlayDurationPlayMode = 0.2f;
    private const float CheckForPlayingSyncDuration = 2;

    /// <summary>Up to this part of the sound it is not worth a seek.</summary>
    private const double Beginning = 0.03;
    private const int LeastDriftMilliseconds = 10;
    private const int PauseMilliseconds = 100;
    private const int ResumeMilliseconds = 50;

    private static readonly RoutineWait s_syncWait = RoutineWait.UnscaledSeconds(CheckForPlayingSyncDuration);

    private uint m_playingID;

    /// <summary>Seconds; -1 until the sound engine has told.</summary>
    private float m_currentDuration = -1;
    private bool m_isPlaying;
    private uint m_playTimes;
    private SoundTrigger? m_akTriggerBase;
    private Routine? m_readyCheck;
    private Routine? m_syncCheck;
    private double m_lastFrameTime;

    public delegate uint PostEventDelegate(AudioAPIType audioAPIType, string eventName, GameObject? emitter,
        SoundCallbackType callbackFlags, SoundCallback callback, string arguments);

    /// <summary>With the event's name and the playing id.</summary>
    public static event Action<string, uint>? OnWwiseEventPlayableStart;

    /// <summary>Null brings the usual one back.</summary>
    [AllowNull]
    public static PostEventDelegate PostEvent { get => field ?? DefaultPostEventDelegate; set; }

    /// <summary>Null in a track's mixer.</summary>
    public WwiseEventPlayable? WwiseEventPlayable { get; init; }

    public Playable? Playable { get; internal set; }

    private static WwiseAudioManager Audio => WwiseAudioManager.Instance;

    private WwiseEventPlayable Clip => WwiseEventPlayable!;

    private bool HasEvent => WwiseEventPlayable != null && !string.IsNullOrEmpty(Clip.EventName);

    /// <summary>A frame has come a moment ago. Asked of the routine, which also ends with its host.</summary>
    private bool m_isCheckingForReadyToPlay => m_readyCheck is { IsDone: false };

    private bool IsPaused => WwisePlayingIDManager.Instance.PlayingInfoDictionary.TryGetValue(m_playingID, out PlayingIDInfo? info) && info.IsPaused;

    /// <summary>Music tells no length, and cannot wait for it.</summary>
    private bool StartsAtOnce =>
        Clip.m_eventDurationType == WwiseEventPlayable.EventDurationType.Infinited || Clip.m_audioAPIType == AudioAPIType.PlayMusic;

    /// <summary>Where in the sound the timeline stands, in seconds.</summary>
    private double SoundTime => Playable!.Time + Clip.m_seekTime / 1000.0;

    private GameObject? Emitter => Clip.m_audioAPIType switch
    {
        AudioAPIType.PlayVoice => Audio.DefaultVoiceEmitter,
        AudioAPIType.PlayMusic => Audio.DefaultMusicEmitter,
        _ => Audio.DefaultSoundEmitter,
    };

    public static uint DefaultPostEventDelegate(AudioAPIType audioAPIType, string eventName, GameObject? emitter,
        SoundCallbackType callbackFlags, SoundCallback callback, string arguments) => audioAPIType switch
    {
        AudioAPIType.PlaySound => Audio.PlaySound(eventName, emitter, callbackFlag: callbackFlags, callback: callback),
        AudioAPIType.PlayMusic => Audio.PlayMusic(eventName),
        AudioAPIType.PlayVoice => Audio.PlayVoice(eventName, emitter, callbackFlag: callbackFlags, callback: callback),
        _ => InValidPlayingID,
    };

    /// <summary>Only the second of two frames in a row plays: one alone may be a jump through the clip.</summary>
    public override void ProcessFrame(Playable playable)
    {
        if (!HasEvent || !Audio.IsWwiseRunning || Emitter == null)
            return;
        if (m_akTriggerBase == null)
            m_akTriggerBase = Emitter.GetOrAddComponent<SoundTrigger>();
        m_lastFrameTime = Time.UnscaledNow;
        if (!m_isCheckingForReadyToPlay)
        {
            m_readyCheck = m_akTriggerBase.StartRoutine(PauseWhenFramesStop());
            return;
        }

        if (m_playTimes == 0 && m_playingID == InValidPlayingID)
            PostPaused();
        if (!m_isPlaying && m_playingID != InValidPlayingID)
            Resume();
    }

    /// <summary>
    /// Also when the clip's asset has been destroyed meanwhile: nobody else would ever stop its sound. One that is paused
    /// is stopped in any case, since nobody would resume it either.
    /// </summary>
    public override void OnBehaviourPause(Playable playable)
    {
        if (m_playingID != InValidPlayingID && (Clip.m_stopEventAtClipEnd || IsPaused))
        {
            if (WwiseAudioManager.IsGameRunning)
                Audio.StopPlayingID(m_playingID, Clip.m_fadeOutTime);
            (m_playingID, m_currentDuration) = (InValidPlayingID, -1);
        }
        StopSync();
        (m_isPlaying, m_playTimes) = (false, 0);
    }

    /// <summary>A sound of an earlier pass through the clip may still be fading; it has no say any more.</summary>
    public void CallbackHandler(object? cookie, SoundCallbackType type, SoundCallbackInfo info)
    {
        if (info.PlayingId != m_playingID)
            return;
        if (type == SoundCallbackType.Duration)
            m_currentDuration = info.EstimatedDuration / 1000;
        if (type != SoundCallbackType.EndOfEvent)
            return;
        (m_playingID, m_currentDuration, m_isPlaying) = (InValidPlayingID, -1, false);
        StopSync();
    }

    private void PostPaused()
    {
        m_playingID = PostEvent(Clip.m_audioAPIType, Clip.EventName, Emitter, CallbackFlags, CallbackHandler, Clip.m_arguments);
        if (m_playingID == InValidPlayingID)
            return;
        m_playTimes++;
        Audio.PausePlayingID(m_playingID, 0);
        OnWwiseEventPlayableStart?.Invoke(Clip.EventName, m_playingID);
    }

    private void Resume()
    {
        int fade = Clip.m_fadeInTime + ResumeMilliseconds;
        if (StartsAtOnce)
        {
            Audio.ResumePlayingID(m_playingID, fade);
            m_isPlaying = true;
            return;
        }

        double part = SoundTime / m_currentDuration;
        if (m_currentDuration <= 0 || part >= 1)
            return;
        if (part > Beginning)
            Audio.SeekTimeOnPlayingID(m_playingID, (float)part);
        Audio.ResumePlayingID(m_playingID, part > Beginning ? fade : 0);
        m_isPlaying = true;
        StopSync();
        m_syncCheck = m_akTriggerBase!.StartRoutine(KeepInStep());
    }

    private IEnumerator PauseWhenFramesStop()
    {
        while (Time.UnscaledNow < m_lastFrameTime + CheckForReadyToPlayDurationPlayMode)
            yield return null;
        if (!m_isPlaying || m_playingID == InValidPlayingID)
            yield break;
        Audio.PausePlayingID(m_playingID, PauseMilliseconds);
        StopSync();
        m_isPlaying = false;
    }

    private IEnumerator KeepInStep()
    {
        while (m_isPlaying)
        {
            if (Audio.IsPlayingIDValid(m_playingID) && Audio.GetPlayingIDSourcePlayPosition(m_playingID, out int position))
            {
                long drift = (long)(Playable!.Time * 1000) + Clip.m_seekTime - position;
                double part = (SoundTime + 0.001) / m_currentDuration;
                if (Math.Abs(drift) >= LeastDriftMilliseconds && part is > Beginning and < 1)
                    Audio.SeekTimeOnPlayingID(m_playingID, (float)part);
            }
            yield return s_syncWait;
        }
    }

    private void StopSync()
    {
        if (m_akTriggerBase != null)
            m_akTriggerBase.Cancel(ref m_syncCheck);
    }
}
