/*
 * Plays a sound for the current state of an Animator or Animation on the same object. OnEnable can
 * start a routine that waits a frame, looks up the state with FindState and passes it to
 * PlayUIStateSound, the same method that announced changes use. A new sound replaces the one
 * before, so m_playingID and m_playingInfo are set together when it is posted. Disabling cancels
 * only the waiting routine; OnDestroy decides whether a sound is cut off.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Tulk.Audio;

/// <summary>
/// A sound for each state of an animated part of the interface. It finds the state by itself a frame after it is enabled;
/// later changes are announced with <see cref="PlayUIStateSound"/>.
/// </summary>
public class UIWwiseAnimStateEvent : SceneComponent
{
    private const int ChangeMilliseconds = 100;

    public List<UIWwiseAnimStateSoundInfo> m_uiWwiseAnimStateSoundInfos = [];
    public bool m_playSoundOnEnable = true;

    private readonly Dictionary<string, UIWwiseAnimStateSoundInfo> m_stateNameToSoundInfoMap = [];
    private Animator? m_animator;
    private Animation? m_animation;
    private Routine? m_enableCheck;
    private string m_currentStateName = "";
    private uint m_playingID;

    /// <summary>Whose sound was posted last.</summary>
    private UIWwiseAnimStateSoundInfo? m_playingInfo;

    public GameObject? Emitter => WwiseHelper.IsGameRunning ? GameObject : null;

    /// <summary>A state without a sound leaves the one before playing.</summary>
    public void PlayUIStateSound(string? stateName)
    {
        if (string.IsNullOrEmpty(stateName) || !GetStateSoundInfo(stateName, out UIWwiseAnimStateSoundInfo? info))
            return;
        // An announced state is newer than what the pending check was started for, so the check is
        // dropped, even when the state's row names no sound.
        this.Cancel(ref m_enableCheck);
        if (string.IsNullOrEmpty(info.m_stateSoundEvent))
            return;
        // Must come before the next line, which overwrites the id needed to stop the old sound.
        StopCurrentUIStateSound(ChangeMilliseconds);
        m_playingID = WwiseAudioManager.Instance.PlayUISound(info.m_stateSoundEvent, Emitter);
        (m_playingInfo, m_currentStateName) = (info, stateName);
    }

    public void StopCurrentUIStateSound(int transitionTime)
    {
        if (m_currentStateName.Length == 0)
            return;
        WwiseAudioManager.Instance.StopPlayingID(m_playingID, Math.Max(transitionTime, 0));
        (m_playingID, m_currentStateName) = (WwiseDefine.InValidPlayingID, "");
    }

    public bool GetStateSoundInfo(string stateName, [NotNullWhen(true)] out UIWwiseAnimStateSoundInfo? info) =>
        (info = m_uiWwiseAnimStateSoundInfos.Find(row => row.m_stateName == stateName)) is not null;

    protected override void Awake()
    {
        m_animator = GetComponent<Animator>();
        m_animation = GetComponent<Animation>();
        foreach (UIWwiseAnimStateSoundInfo row in m_uiWwiseAnimStateSoundInfos)
        {
            // The first row of a name wins, as it does with Find in GetStateSoundInfo.
            if (!string.IsNullOrEmpty(row.m_stateName))
                m_stateNameToSoundInfoMap.TryAdd(row.m_stateName, row);
        }
    }

    protected override void OnEnable()
    {
        this.Cancel(ref m_enableCheck);
        if (m_playSoundOnEnable)
            m_enableCheck = StartRoutine(PlayCurrentState());
    }

    protected override void OnDisable() => this.Cancel(ref m_enableCheck);

    /// <summary>Nobody could stop the sound any more. One that ends by itself may be heard out.</summary>
    protected override void OnDestroy()
    {
        // Stops the sound when its row asks for it or when its event has no end; otherwise it
        // plays on.
        if (m_playingID != WwiseDefine.InValidPlayingID && m_playingInfo is { } info && (info.m_stopSoundOnStateSwitchOrDisable
            || WwiseAudioManager.Instance.GetEventLength(info.m_stateSoundEvent) == WwiseProvider.InfiniteLength))
            WwiseAudioManager.Instance.StopPlayingID(m_playingID, ChangeMilliseconds);
    }

    private IEnumerator PlayCurrentState()
    {
        yield return null;
        // When no state is found, the last name, if there is one, stays, so enabling the object
        // again plays that state's sound once more.
        m_currentStateName = FindState() ?? m_currentStateName;
        PlayUIStateSound(m_currentStateName);
    }

    /// <summary>Of several that match, the last.</summary>
    private string? FindState()
    {
        if (m_animator != null)
        {
            int hash = m_animator.GetCurrentStateInfo(0).FullPathHash;
            // A hash of 0 counts as no state. When there is an Animator, the Animation is not
            // asked, even if no row has the hash.
            return hash == 0 ? null : m_stateNameToSoundInfoMap.Values.LastOrDefault(row => row.m_hash == hash)?.m_stateName;
        }
        return m_animation == null
            ? null
            : m_animation.States.LastOrDefault(state => state.IsPlaying && m_stateNameToSoundInfoMap.ContainsKey(state.Name))?.Name;
    }
}
