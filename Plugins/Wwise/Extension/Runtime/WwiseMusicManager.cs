/*
 * Controls the background music and lowers it near marked sounds. Init posts the entry event and
 * keeps its playing id, which seeking and segment queries use; PlayMusic then posts the events
 * that steer it and remembers the last name to refuse repeats. Separately, Tick takes the
 * strongest ducking among the registered WwiseEvents and sends it as an RTPC when it has changed
 * enough. Reset returns this state to its start.
 */
using System.Numerics;
using Engine;
using SoundEngine;
using static Tulk.Audio.WwiseDefine;

namespace Tulk.Audio;

/// <summary>
/// The background music. The entry event starts a container that plays for good; the other music events tell it what to
/// play. Near marked sounds it gets quieter.
/// </summary>
public sealed class WwiseMusicManager
{
    private const string MusicTag = "Music";
    /// <summary>
    /// Serves two checks: the smallest span between the ducking distances, and the smallest volume
    /// change worth sending.
    /// </summary>
    private const double LeastDifference = 0.001;

    private readonly RecordPool<SegmentInfo> m_akSegmentInfoPool = new();
    private readonly List<WwiseEvent> m_wwiseEventList = [];
    private float m_timeElapsed;
    /// <summary>
    /// Name of the last event that PlayMusic posted with success.
    /// </summary>
    private string m_currentMusicEvent = "";
    private bool m_isBGMEnterEventTrigger;
    /// <summary>
    /// Holds the ducking volume that was last sent, not a distance; 1 is unducked.
    /// </summary>
    private float m_listenerToClosestSourceDistance = 1;

    /// <summary>Beats, bars and the like of the music that the set-up has started.</summary>
    public static event Action<SoundCallbackType, SoundCallbackInfo>? OnMusicSyncNotified;

    public static WwiseMusicManager Instance { get; } = new();

    /// <summary>Seconds of game time from one ducking pass to the next.</summary>
    public float UpdateDuration { get; set; } = 0.5f;

    /// <summary>Of the entry event.</summary>
    public uint MusicPlayingID { get; set; }

    public bool Init()
    {
        if (!RegisterEmitter(out ulong emitter))
            return false;
        // The lambda reads OnMusicSyncNotified at each notice, so handlers that subscribe after
        // Init are heard too.
        uint playingID = WwiseProvider.Current.PostEventImp(BGMEnterEventName, emitter, MusicTag, 0,
            SoundCallbackType.MusicSyncAll | SoundCallbackType.MusicPlayPosition, static (_, type, info) => OnMusicSyncNotified?.Invoke(type, info));
        if (playingID == InValidPlayingID)
        {
            WwiseLogManager.PrintLogWarning($"[WwiseMusicManager] 播放音乐初始化事件\"{BGMEnterEventName}\"失败.");
            return false;
        }
        MusicPlayingID = playingID;
        return true;
    }

    /// <summary>Does nothing for the event that was posted last, and allows the entry event only once.</summary>
    public uint PlayMusic(string eventName, string? tag = null)
    {
        // InValidPlayingID here does not mean silence: the music asked for is the one posted last.
        if (eventName == m_currentMusicEvent)
            return InValidPlayingID;
        bool isEntry = eventName == BGMEnterEventName;
        if (isEntry && m_isBGMEnterEventTrigger)
        {
            WwiseLogManager.PrintLog($"[WwiseMusicManager] 不允许反复播放音乐初始化事件\"{eventName}\"");
            return InValidPlayingID;
        }

        uint playingID = RegisterEmitter(out ulong emitter)
            ? WwiseProvider.Current.PostEventImp(eventName, emitter, tag.Or(MusicTag))
            : InValidPlayingID;
        // The name is stored only after a successful post, so a failed event can be tried again at
        // once.
        if (playingID == InValidPlayingID)
            return InValidPlayingID;
        m_currentMusicEvent = eventName;
        // Other events leave MusicPlayingID alone, as it must go on naming the container that they
        // steer.
        if (isEntry)
            (MusicPlayingID, m_isBGMEnterEventTrigger) = (playingID, true);
        return playingID;
    }

    /// <summary>
    /// Stopping is itself an event and becomes the current name. A second stop therefore does
    /// nothing, and the music from before can be played again.
    /// </summary>
    public void StopMusic() => PlayMusic(BGMNoneEventName);

    public void StopMusicForTest() => PlayMusic(BGMNoneForTestEventName);

    public bool SeekTimeOnMusic(int time) => MusicPlayingID != InValidPlayingID && WwiseProvider.Current.SeekTimeOnPlayingID(MusicPlayingID, time);

    /// <param name="akSegmentInfo">Good until the next call.</param>
    public bool GetMusicSegmentInfo(out SegmentInfo akSegmentInfo)
    {
        akSegmentInfo = m_akSegmentInfoPool.Get();
        // Given back before it is filled, so the caller has nothing to release; the next call may
        // hand out the same record. Read it only when the result is true.
        m_akSegmentInfoPool.Release(akSegmentInfo);
        return WwiseProvider.Current.IsInited && MusicPlayingID != InValidPlayingID
            && SoundSystem.GetSegmentInfo(MusicPlayingID, akSegmentInfo, extrapolate: true) == SoundResult.Success;
    }

    /// <summary>
    /// Ignores null, events without a name or unknown to the provider, and those already listed.
    /// </summary>
    public void AddWwiseEvent(WwiseEvent? wwiseEvent)
    {
        if (wwiseEvent != null && !string.IsNullOrEmpty(wwiseEvent.SoundName) && WwiseProvider.Current.IsEventValid(wwiseEvent.SoundName)
            && !m_wwiseEventList.Contains(wwiseEvent))
            m_wwiseEventList.Add(wwiseEvent);
    }

    public void RemoveWwiseEvent(WwiseEvent? wwiseEvent)
    {
        if (wwiseEvent != null)
            m_wwiseEventList.Remove(wwiseEvent);
    }

    public void Tick(bool forceUpdate = false)
    {
        m_timeElapsed += Time.DeltaTime;
        // A forced pass skips this wait and takes nothing off the elapsed time, so the regular
        // pass still comes when due.
        if (!forceUpdate && m_timeElapsed < UpdateDuration)
            return;
        // Must come before StrongestDucking, which reads each entry without a null check.
        m_wwiseEventList.RemoveAll(static source => source == null);
        SetDucking(StrongestDucking());
        // Subtracting keeps the remainder: at 0.52 s with a step of 0.5, 0.02 s count towards the
        // next pass. After a long frame of 1.3 s, 0.8 remain and the next tick runs a pass too.
        if (!forceUpdate)
            m_timeElapsed -= UpdateDuration;
    }

    /// <summary>The music has been stopped by then: whatever was played may be played again, and begins unducked.</summary>
    public void Reset()
    {
        m_timeElapsed = 0;
        // Drops all subscribers; they have to subscribe again after a reset.
        OnMusicSyncNotified = null;
        m_akSegmentInfoPool.Clear();
        MusicPlayingID = InValidPlayingID;
        m_currentMusicEvent = "";
        m_isBGMEnterEventTrigger = false;
        SetDucking(1);
    }

    private static bool RegisterEmitter(out ulong id) =>
        AkGameObjectManager.Instance.RegisterGameObject(WwiseProvider.Current.MusicGameObject, out id);

    /// <summary>
    /// Gives the lowest volume that any playing, marked source asks for; sources do not add up.
    /// Without a listener or such a source it is 1.
    /// </summary>
    private float StrongestDucking()
    {
        GameObject? listener = AkGameObjectManager.Instance.DefaultListener;
        float volume = 1;
        if (listener == null)
            return volume;
        foreach (WwiseEvent source in m_wwiseEventList)
        {
            float near = source.DuckSceneMusicMinDistance, far = source.DuckSceneMusicMaxDistance;
            // Nearly equal distances are skipped, since the division below needs a span.
            if (!source.DuckSceneMusic || !WwisePlayingIDManager.Instance.IsPlayingIDValid(source.PlayingID)
                || Math.Abs(far - near) < LeastDifference)
                continue;
            // 0 at the near distance or closer, 1 at the far one or beyond. With near 5, far 25
            // and a minimum volume of 0.4, a listener 10 away gives 0.25, and so a volume of 0.4 +
            // 0.6 * 0.25 = 0.55.
            float away = Math.Clamp((Vector3.Distance(listener.Transform.Position, source.Transform.Position) - near) / (far - near), 0, 1);
            float ducked = source.DuckSceneMusicMinVolume + (1 - source.DuckSceneMusicMinVolume) * away;
            if (ducked < volume)
                volume = ducked;
        }
        return volume;
    }

    private void SetDucking(float volume)
    {
        // Compares with the value last sent, not last computed, so slow drift adds up until it is
        // sent.
        if (Math.Abs(volume - m_listenerToClosestSourceDistance) < LeastDifference)
            return;
        WwiseProvider.Current.SetRTPC(WwiseEventDuckSceneMusicRTPCName, volume);
        m_listenerToClosestSourceDistance = volume;
    }
}
