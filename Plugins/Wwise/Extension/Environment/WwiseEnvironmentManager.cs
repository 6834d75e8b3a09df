using System.Numerics;
using Engine;

namespace Tulk.Audio;

/// <summary>Groups the ambients by their events, brings them up to date ten times a second, and lends them emitters.</summary>
public sealed class WwiseEnvironmentManager
{
    public const int MaxPositionPointArraySize = 60;
    private const float m_updateDuration = 0.1f;

    /// <summary>Further updates within one frame would find nothing new, however fast the game's time runs.</summary>
    private const float LongestCatchUp = 1;

    private readonly Dictionary<string, SoundInfo> m_eventInfos = [];

    /// <summary>Each with the name of the event that has it; empty for a free one.</summary>
    private readonly Dictionary<GameObject, string> m_emitterObjectEventInfos = [];
    private GameObject? m_emitterRootObject;
    private float m_timeElapsed;
    private float m_listenerSpeedPreFrame;
    private Vector3 m_listenerLastPosition;

    public static WwiseEnvironmentManager Instance { get; } = new();

    public IReadOnlyDictionary<string, SoundInfo> EventInfos => m_eventInfos;

    public GameObject EmitterRootObject
    {
        get
        {
            if (m_emitterRootObject == null)
                EngineObject.DontDestroyOnLoad(m_emitterRootObject = new GameObject("WwiseEnvironmentSounds"));
            return m_emitterRootObject;
        }
    }

    public void Tick(bool forceUpdate = false)
    {
        m_timeElapsed = MathF.Min(m_timeElapsed + Time.DeltaTime, LongestCatchUp);
        if (forceUpdate)
        {
            Update();
            return;
        }
        for (; m_timeElapsed >= m_updateDuration; m_timeElapsed -= m_updateDuration)
            Update();
    }

    /// <summary>Ambients and emitters stay.</summary>
    public void UnInit() => m_timeElapsed = 0;

    /// <summary>Does nothing for an event that is not known, as none is before the sound engine runs.</summary>
    public void AddEvent(WwiseAmbient? wwiseAmbient, int maxPositionArraySize)
    {
        if (wwiseAmbient == null || !WwiseAudioManager.Instance.IsEventValid(wwiseAmbient.EventName))
            return;
        if (!m_eventInfos.TryGetValue(wwiseAmbient.EventName, out SoundInfo? sound))
            m_eventInfos.Add(wwiseAmbient.EventName, sound = new SoundInfo(wwiseAmbient.EventName, maxPositionArraySize));
        sound.Add(wwiseAmbient);
    }

    /// <summary>The last ambient of an event takes its sound with it.</summary>
    public void RemoveEvent(WwiseAmbient? wwiseAmbient)
    {
        if (wwiseAmbient == null)
            return;
        foreach ((string eventName, SoundInfo sound) in m_eventInfos) // its field may name another event by now
        {
            if (!sound.WwiseAmbientInfoDict.Remove(wwiseAmbient) || sound.WwiseAmbientCount > 0)
                continue;
            sound.UpdatePlayState();
            m_eventInfos.Remove(eventName);
        }
    }

    public GameObject GetEmitterObject(string eventName)
    {
        GameObject? emitter = null;
        foreach ((GameObject pooled, string user) in m_emitterObjectEventInfos)
        {
            if (pooled.IsDestroyed)
                m_emitterObjectEventInfos.Remove(pooled);
            else if (user.Length == 0 && emitter == null)
                emitter = pooled;
        }
        if (emitter == null)
        {
            emitter = new GameObject(eventName);
            emitter.Transform.SetParent(EmitterRootObject.Transform);
        }
        m_emitterObjectEventInfos[emitter] = eventName;
        return emitter;
    }

    public void ReleaseEmitterObjectUsage(GameObject? emitterObject)
    {
        if (emitterObject == null || !m_emitterObjectEventInfos.ContainsKey(emitterObject))
            return;
        emitterObject.Name = "SleepEmitter";
        emitterObject.Transform.Position = Vector3.Zero;
        m_emitterObjectEventInfos[emitterObject] = "";
    }

    public void UpdateListenerSpeed()
    {
        Vector3? position = AkGameObjectManager.Instance.DefaultListener.Alive()?.Transform.Position;
        m_listenerSpeedPreFrame = position is { } now ? Vector3.Distance(now, m_listenerLastPosition) : 0;
        m_listenerLastPosition = position ?? Vector3.Zero;
    }

    private void Update()
    {
        foreach (SoundInfo sound in m_eventInfos.Values)
            sound.Update();
    }
}
