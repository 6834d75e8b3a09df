/*
 * Merges the ambients of one event into a single sound with many positions. Update first refreshes
 * the distances of each ambient, then starts or stops the sound by them, and last hands the
 * nearest places to the sound engine. The playing id tells whether the sound is on. The emitter
 * object is borrowed from WwiseEnvironmentManager in Start and given back in BecomeIdle, which
 * runs after a stop, a failed post or the event's own end.
 */
using System.Numerics;
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>
/// SqrMagnitude orders the places. It is on the same squared scale as MaxAttenuationSqrMagnitude,
/// so the two compare without a root.
/// </summary>
public readonly record struct PlayingPositionPointInfo(Vector3 PositionPoint, float SqrMagnitude, WwiseAmbient WwiseAmbient);

/// <summary>All ambients of one event. It plays once, from their nearest places, while one of them is within its range.</summary>
public sealed class SoundInfo
{
    private const string Tag = "ENV-Scene";
    private const int FadeMilliseconds = 1000;

    /// <summary>A full list takes a place only when that would be among so many nearest.</summary>
    private const int FrontPlaces = 30;

    private readonly string m_eventName;
    private readonly int m_positionPointArraySize;
    private readonly SoundPose[] m_positionArray;
    private GameObject? m_emitterObject;
    private uint m_playingID;

    internal SoundInfo(string eventName, int maxPositionArraySize)
    {
        m_eventName = eventName;
        // At least 1, so that there is room for the nearest place even when 0 or less is asked
        // for.
        m_positionPointArraySize = Math.Max(maxPositionArraySize, 1);
        m_positionArray = new SoundPose[m_positionPointArraySize];
        Audio.GetEventMaxAttenuation(eventName, out float range);
        MaxAttenuationSqrMagnitude = range * range;
    }

    public Dictionary<WwiseAmbient, WwiseAmbientInfo> WwiseAmbientInfoDict { get; } = [];

    /// <summary>What the sound engine has been given, nearest first.</summary>
    public List<PlayingPositionPointInfo> PlayingPositionPointInfoList { get; } = [];

    /// <summary>0 for an event without a place: that plays as long as it has an ambient.</summary>
    public float MaxAttenuationSqrMagnitude { get; }

    public bool IsPlaying => m_playingID != WwiseDefine.InValidPlayingID;

    public int WwiseAmbientCount => WwiseAmbientInfoDict.Count;

    private static WwiseAudioManager Audio => WwiseAudioManager.Instance;

    private static Vector3? ListenerPosition => Audio.DefaultListener.Alive()?.Transform.Position;

    internal void Add(WwiseAmbient ambient)
    {
        if (!WwiseAmbientInfoDict.ContainsKey(ambient))
            WwiseAmbientInfoDict.Add(ambient, new WwiseAmbientInfo(ambient));
    }

    internal void Update()
    {
        Vector3? listener = ListenerPosition;
        foreach ((WwiseAmbient ambient, WwiseAmbientInfo info) in WwiseAmbientInfoDict)
        {
            // A dictionary key is never null itself: the test is for an ambient that the engine
            // counts as destroyed. Its info keeps the distances it had.
            if (ambient != null)
                info.Update(ambient, listener, MaxAttenuationSqrMagnitude);
        }
        // Before the positions, so that a sound started here gets its places in the same update.
        UpdatePlayState();
        if (IsPlaying && MaxAttenuationSqrMagnitude != 0)
            UpdatePlayingPositions();
    }

    /// <summary>
    /// Works from the distances stored last, so it can also be called alone after the dictionary
    /// has changed. An event that ended by itself while still in range is started again here.
    /// </summary>
    internal void UpdatePlayState()
    {
        if (CheckShouldPlay() == IsPlaying)
            return;
        if (IsPlaying)
        {
            // The id is dropped at once although the sound fades for another second. Its late
            // EndOfEvent then matches no current id and is ignored.
            Audio.StopPlayingID(m_playingID, FadeMilliseconds);
            BecomeIdle();
        }
        else
        {
            Start();
        }
    }

    private bool CheckShouldPlay()
    {
        foreach (WwiseAmbientInfo info in WwiseAmbientInfoDict.Values)
        {
            // With a range of 20 the limit is 400: an ambient 15 away (225) keeps the sound on,
            // one 25 away (625) does not. An infinite distance never does, unless the range is 0.
            if (MaxAttenuationSqrMagnitude == 0 || info.NearestPointSqrMagnitude <= MaxAttenuationSqrMagnitude)
                return true;
        }
        return false;
    }

    private void Start()
    {
        m_emitterObject = WwiseEnvironmentManager.Instance.GetEmitterObject(m_eventName);
        m_emitterObject.Name = m_eventName;
        if (Audio.AkGameObjectManager.RegisterGameObject(m_emitterObject, out ulong id))
            Audio.AkGameObjectManager.AkGameObjectInfoDict[id].HasMultiPosition = true;
        m_playingID = Audio.PlaySound(m_eventName, m_emitterObject, Tag, 0, SoundCallbackType.EndOfEvent, EventEndCallback);
        // The post failed: the emitter goes back, and the next update tries again if an ambient is
        // still in range.
        if (!IsPlaying)
        {
            BecomeIdle();
            return;
        }
        // Pausing at once and resuming over a second makes the fade-in.
        Audio.PausePlayingID(m_playingID, 0);
        Audio.ResumePlayingID(m_playingID, FadeMilliseconds);
    }

    /// <summary>By the playing id: a sound that was left may end while its successor plays.</summary>
    private void EventEndCallback(object? cookie, SoundCallbackType type, SoundCallbackInfo info)
    {
        if (type == SoundCallbackType.EndOfEvent && info.PlayingId == m_playingID)
            BecomeIdle();
    }

    /// <summary>
    /// The emitter is unregistered before it is released, and the field is cleared last because
    /// both calls need it. With the sound engine down only the unregistering is skipped.
    /// </summary>
    private void BecomeIdle()
    {
        m_playingID = WwiseDefine.InValidPlayingID;
        PlayingPositionPointInfoList.Clear();
        if (Audio.IsWwiseRunning)
            Audio.AkGameObjectManager.UnregisterGameObject(m_emitterObject);
        WwiseEnvironmentManager.Instance.ReleaseEmitterObjectUsage(m_emitterObject);
        m_emitterObject = null;
    }

    private void UpdatePlayingPositions()
    {
        List<PlayingPositionPointInfo> places = PlayingPositionPointInfoList;
        places.Clear();
        foreach ((WwiseAmbient ambient, WwiseAmbientInfo info) in WwiseAmbientInfoDict)
        {
            // The nearest place is offered even beyond the range, unlike the array's points below:
            // with a range of 20, one at 25 still enters here.
            if (float.IsFinite(info.NearestPointSqrMagnitude)) // one that was not found would sound from the origin
                Offer(new PlayingPositionPointInfo(info.NearestPoint, info.NearestPointSqrMagnitude, ambient));
            for (int i = 0; i < info.PositionPointArray.Length; i++)
            {
                if (info.PositionPointSqrMagnitudeArray[i] <= MaxAttenuationSqrMagnitude)
                    Offer(new PlayingPositionPointInfo(info.PositionPointArray[i], info.PositionPointSqrMagnitudeArray[i], ambient));
            }
        }

        for (int i = 0; i < places.Count; i++)
            m_positionArray[i] = new SoundPose(places[i].PositionPoint);
        // Only the first Count entries are of this update; those behind them may be left from an
        // earlier one. Without places the engine is not called.
        if (places.Count > 0)
            SoundSystem.SetPoses(SoundIds.Of(m_emitterObject!), m_positionArray.AsSpan(0, places.Count));
    }

    /// <summary>It goes behind those that are as near.</summary>
    private void Offer(PlayingPositionPointInfo candidate)
    {
        List<PlayingPositionPointInfo> places = PlayingPositionPointInfoList;
        int place = places.Count;
        // Searched from the far end: among 4, 9 and 16, a new 9 stops behind the old one, at index
        // 2.
        while (place > 0 && places[place - 1].SqrMagnitude > candidate.SqrMagnitude)
            place--;
        bool isFull = places.Count == m_positionPointArraySize;
        // With 40 places, all taken, a candidate for index 12 pushes out the last one, while one
        // for index 35 is dropped even if it is nearer than the last.
        if (isFull && place >= FrontPlaces)
            return;
        places.Insert(place, candidate);
        // Brings the list back to the size of m_positionArray, which the copying loop would
        // otherwise overrun.
        if (isFull)
            places.RemoveAt(places.Count - 1);
    }
}
