using System.Numerics;
using Engine;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>
/// The only place that registers emitters and listeners with the sound engine. Those of scene objects follow them and end
/// with them; automatic ones have no object, and stand where they are put.
/// </summary>
public sealed partial class AkGameObjectManager
{
    private const string Prefix = "[AkGameObjectManager] ";

    /// <summary>As long as a component fades its sound by default.</summary>
    private const int FadeMilliseconds = 1000;

    /// <summary>A squared distance below which two vectors are the same.</summary>
    private const float SameVector = 9.99999944e-11f;

    private readonly Dictionary<ulong, GameObject?> m_registered = [];
    private readonly Dictionary<ulong, AkGameObjectInfo> m_infos = [];
    private readonly Dictionary<GameObject, ulong> m_gameObjectToID = [];
    private readonly RecordPool<AkGameObjectInfo> m_akGameObjectInfoPool = new(static info => info.Clear());
    private ulong m_nextAutoID;

    // Scratch lists.
    private readonly List<uint> m_playingIDList = [];
    private readonly List<ulong> m_unRegisterAkGameObjectIDList = [];
    private readonly List<ulong> m_unRegisterAutoRegisterAkGameObjectIDList = [];
    private readonly List<GameObject> m_gameObjectKeyToRemove = [];

    public static AkGameObjectManager Instance { get; } = new();

    /// <summary>Every registered id; an automatic one has no object.</summary>
    public IReadOnlyDictionary<ulong, GameObject?> RegisterGameObjectDict => m_registered;

    public IReadOnlyDictionary<ulong, AkGameObjectInfo> AkGameObjectInfoDict => m_infos;

    public bool RegisterGameObject(GameObject? gameObject, out ulong id)
    {
        if (IsGameObjectRegister(gameObject, out id))
            return true;
        if (gameObject == null)
            return Warn("游戏对象为空.");

        ulong key = SoundIds.Of(gameObject);
        SoundResult result = SoundSystem.RegisterObject(key, gameObject.Name);
        if (result != SoundResult.Success)
            return Fail($"注册\"{gameObject.Name}\"失败: \"{result}\".");
        AkGameObjectInfo info = Add(key, gameObject, gameObject.Name);
        info.Pose = PoseOf(gameObject.Transform);
        SoundSystem.SetPose(key, info.Pose);
        m_gameObjectToID.Add(gameObject, key);
        id = key;
        return true;
    }

    /// <summary>Ids count up from 0, and none is handed out twice.</summary>
    public bool AutoRegisterAkGameObject(out ulong id, string? name = null)
    {
        id = SoundIds.NoObject;
        name = name.Or($"{m_nextAutoID}");
        SoundResult result = SoundSystem.RegisterObject(m_nextAutoID, name);
        if (result != SoundResult.Success)
            return Fail($"自动注册Ak游戏对象\"{name}\"失败: \"{result}\".");
        id = m_nextAutoID++;
        Add(id, null, name).IsAutoRegister = true;
        return true;
    }

    /// <summary>An automatic emitter on which nothing plays, a new one if need be; all ones when that fails.</summary>
    public ulong AllocateFreeAutoRegisterAkGameObject()
    {
        foreach ((ulong id, AkGameObjectInfo info) in m_infos)
        {
            if (IsFreeEmitter(id, info))
                return id;
        }
        AutoRegisterAkGameObject(out ulong made);
        return made;
    }

    public bool IsGameObjectRegister(GameObject? gameObject, out ulong id)
    {
        id = gameObject == null ? SoundIds.NoObject : m_gameObjectToID.GetValueOrDefault(gameObject, SoundIds.NoObject);
        return id != SoundIds.NoObject;
    }

    public bool IsAkGameObjectRegister(ulong id) => m_registered.ContainsKey(id);

    public bool UnregisterGameObject(GameObject? gameObject) => !IsGameObjectRegister(gameObject, out ulong id) || UnregisterAkGameObject(id);

    /// <summary>True also for an id that is not registered.</summary>
    public bool UnregisterAkGameObject(ulong id)
    {
        if (!m_registered.Remove(id, out GameObject? gameObject))
            return true;
        if (gameObject != null)
            m_gameObjectToID.Remove(gameObject);
        m_infos.Remove(id, out AkGameObjectInfo? info);
        m_akGameObjectInfoPool.Release(info!);
        ForgetListener(id);
        return SoundSystem.UnregisterObject(id) == SoundResult.Success;
    }

    public void UnregisterAllFreeAutoRegisterAkGameObject()
    {
        foreach ((ulong id, AkGameObjectInfo info) in m_infos)
        {
            if (IsFreeEmitter(id, info))
                m_unRegisterAutoRegisterAkGameObjectIDList.Add(id);
        }
        UnregisterListed(m_unRegisterAutoRegisterAkGameObjectIDList);
    }

    /// <summary>For automatic ids: the others follow their objects.</summary>
    public bool SetAkGameObjectPosition(ulong id, Vector3 position) =>
        m_infos.TryGetValue(id, out AkGameObjectInfo? info) && SetAkGameObjectPosition(id, position, info.Forward, info.Up);

    public bool SetAkGameObjectPosition(ulong id, Vector3 position, Vector3 forward, Vector3 up)
    {
        var pose = new SoundPose(position, forward, up);
        if (!m_infos.TryGetValue(id, out AkGameObjectInfo? info) || SoundSystem.SetPose(id, pose) != SoundResult.Success)
            return false;
        info.Pose = pose;
        return true;
    }

    /// <summary>The id of a destroyed object stays until its last sound has ended, which whoever has its playing id can stop.</summary>
    public void Tick()
    {
        foreach ((ulong id, GameObject? gameObject) in m_registered)
        {
            AkGameObjectInfo info = m_infos[id];
            if (gameObject != null)
                Follow(id, gameObject, info);
            else if (!info.IsAutoRegister && !IsSounding(id))
                m_unRegisterAkGameObjectIDList.Add(id);
        }
        UnregisterListed(m_unRegisterAkGameObjectIDList);

        foreach (GameObject gameObject in m_gameObjectToID.Keys)
        {
            if (gameObject.IsDestroyed)
                m_gameObjectKeyToRemove.Add(gameObject);
        }
        foreach (GameObject gameObject in m_gameObjectKeyToRemove)
        {
            m_gameObjectToID.Remove(gameObject, out ulong id);
            EndSounds(id);
        }
        m_gameObjectKeyToRemove.Clear();
    }

    /// <summary>Forgets all registrations without a word to the sound engine. The counter and the wish for spatial audio stay.</summary>
    public void Reset()
    {
        m_registered.Clear();
        m_gameObjectToID.Clear();
        m_infos.Clear();
        m_playingIDList.Clear();
        DefaultListenerID = UIListenerID = SoundIds.NoObject;
    }

    /// <summary>Another object takes the place of a destroyed one. What plays on that goes on, and whoever knows its id need not learn another.</summary>
    internal void Replace(GameObject gone, GameObject replacement)
    {
        if (!m_gameObjectToID.Remove(gone, out ulong id))
            return;
        m_registered[id] = replacement;
        m_gameObjectToID.Add(replacement, id);
    }

    private static SoundPose PoseOf(Transform transform) => new(transform.Position, transform.Forward, transform.Up);

    private static void Follow(ulong id, GameObject gameObject, AkGameObjectInfo info)
    {
        if (info.HasMultiPosition || gameObject.IsStatic)
            return;
        SoundPose pose = PoseOf(gameObject.Transform);
        if (AreSame(pose.Position, info.Position) && AreSame(pose.Forward, info.Forward) && AreSame(pose.Up, info.Up))
            return;
        SoundSystem.SetPose(id, pose);
        info.Pose = pose;
    }

    private static bool AreSame(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < SameVector;

    private static bool Warn(string message)
    {
        WwiseLogManager.PrintLogWarning(Prefix + message);
        return false;
    }

    private static bool Fail(string message)
    {
        WwiseLogManager.PrintLogError("AkGameObjectManager " + message);
        return false;
    }

    private AkGameObjectInfo Add(ulong id, GameObject? gameObject, string name)
    {
        AkGameObjectInfo info = m_akGameObjectInfoPool.Get();
        info.Name = name;
        m_registered.Add(id, gameObject);
        m_infos.Add(id, info);
        return info;
    }

    private void UnregisterListed(List<ulong> ids)
    {
        foreach (ulong id in ids)
            UnregisterAkGameObject(id);
        ids.Clear();
    }

    private bool IsFreeEmitter(ulong id, AkGameObjectInfo info) => info.IsAutoRegister && !info.IsListener && !IsSounding(id);

    /// <summary>Of what played on a destroyed object, ends what nobody would end or let go on.</summary>
    private void EndSounds(ulong id)
    {
        WwiseProvider provider = WwiseProvider.Current;
        WwisePlayingIDManager.Instance.GetPlayingIDFromAkGameObject(id, m_playingIDList);
        foreach (uint playingID in m_playingIDList)
        {
            PlayingIDInfo info = WwisePlayingIDManager.Instance.PlayingInfoDictionary[playingID];
            if (provider.GetEventLength(provider.GetEventNameFromID(info.EventID)) != WwiseProvider.InfiniteLength)
                SoundSystem.StopPaused(playingID);
            else if (info.IsAbandoned && !info.IsStopped)
                provider.StopPlayingID(playingID, FadeMilliseconds);
        }
    }

    private bool IsSounding(ulong id) =>
        WwisePlayingIDManager.Instance.GetPlayingIDFromAkGameObject(id, m_playingIDList) && m_playingIDList.Count > 0;
}
