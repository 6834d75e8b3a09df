using Engine;
using SoundEngine;

namespace Tulk.Audio;

public sealed class PlayingIDInfo
{
    public ulong AkGameObjectID { get; internal set; } = SoundIds.NoObject;

    public uint EventID { get; internal set; }

    /// <summary>The key of the external data that it plays, if any.</summary>
    public string ExternalSourceHash { get; internal set; } = "";

    /// <summary>0 without a tag.</summary>
    public int TagHash { get; internal set; }

    public bool IsPaused { get; internal set; }

    /// <summary>It may still be fading.</summary>
    internal bool IsStopped { get; set; }

    internal void Clear() =>
        (AkGameObjectID, EventID, ExternalSourceHash, TagHash, IsPaused, IsStopped) = (SoundIds.NoObject, 0, "", 0, false, false);
}

/// <summary>
/// The sounds that have been started and still play: what the other managers go by. Queries empty the list that they are
/// given before they fill it.
/// </summary>
public sealed class WwisePlayingIDManager
{
    private const string Prefix = "[WwisePlayingIDManager] ";

    private readonly Dictionary<uint, PlayingIDInfo> m_infos = [];
    private readonly Dictionary<string, int> m_tagHashes = [];
    private readonly RecordPool<PlayingIDInfo> m_pool = new(static info => info.Clear());

    public delegate void AddPlayingIDDelegate(uint eventID);

    public static WwisePlayingIDManager Instance { get; } = new();

    public AddPlayingIDDelegate? AddPlayingIDDelegateImplement { get; set; }

    public IReadOnlyDictionary<uint, PlayingIDInfo> PlayingInfoDictionary => m_infos;

    /// <summary>False for an id that the sound engine does not know, and for one that is here already.</summary>
    public bool AddPlayingID(uint playingID, string? tag, string externalSourceHash = "")
    {
        if (!GetAkGameObjectFromPlayingID(playingID, out ulong objectID) || !GetEventIDFromPlayingID(playingID, out uint eventID)
            || m_infos.ContainsKey(playingID))
            return false;
        PlayingIDInfo info = m_pool.Get();
        info.AkGameObjectID = objectID;
        info.EventID = eventID;
        info.ExternalSourceHash = externalSourceHash;
        info.TagHash = string.IsNullOrEmpty(tag) ? 0 : GetTagHash(tag);
        m_infos.Add(playingID, info);
        AddPlayingIDDelegateImplement?.Invoke(eventID);
        return true;
    }

    public bool IsPlayingIDValid(uint playingID) => m_infos.ContainsKey(playingID);

    public bool GetAkGameObjectFromPlayingID(uint playingID, out ulong akGameObjectID) =>
        (akGameObjectID = SoundSystem.GetObjectOf(playingID)) != SoundIds.NoObject;

    public bool GetEventIDFromPlayingID(uint playingID, out uint eventID) => (eventID = SoundSystem.GetEventOf(playingID)) != 0;

    /// <summary>The tag is known from then on.</summary>
    public int GetTagHash(string tag) => m_tagHashes.TryGetValue(tag, out int hash) ? hash : m_tagHashes[tag] = (int)SoundIds.Of(tag);

    public bool GetTagFromHash(int hash, out string tag)
    {
        string? found = m_tagHashes.FirstOrDefault(pair => pair.Value == hash).Key;
        tag = found ?? "";
        return found is not null;
    }

    public List<string> GetWholeTagList() => [.. m_tagHashes.Keys];

    /// <summary>Without a name the ids of any event, without an object those on any.</summary>
    public bool GetPlayingID(string? eventName, GameObject? gameObject, List<uint>? playingIDList)
    {
        playingIDList?.Clear();
        if (string.IsNullOrEmpty(eventName))
            return gameObject != null ? GetPlayingIDFromGameObject(gameObject, playingIDList) : GetAllPlayingID(playingIDList);
        if (gameObject == null)
            return GetPlayingIDFromEvent(eventName, playingIDList);
        WwiseProvider provider = WwiseProvider.Current;
        if (!AkGameObjectManager.Instance.IsGameObjectRegister(gameObject, out ulong objectID))
            objectID = SoundIds.Of(gameObject);
        return provider.IsEventValid(eventName) && Collect(playingIDList, provider.GetEventIDFromName(eventName), objectID);
    }

    public bool GetPlayingIDFromGameObject(GameObject? gameObject, List<uint>? playingIDList)
    {
        if (AkGameObjectManager.Instance.IsGameObjectRegister(gameObject, out ulong id))
            return GetPlayingIDFromAkGameObject(id, playingIDList);
        WwiseLogManager.PrintLogWarning(Prefix + (gameObject == null ? "游戏对象为空." : $"\"{gameObject.Name}\"未注册, 无法获取PlayingID列表."));
        return false;
    }

    public bool GetPlayingIDFromAkGameObject(ulong akGameObjectID, List<uint>? playingIDList) => Collect(playingIDList, null, akGameObjectID);

    public bool GetPlayingIDFromEvent(string eventName, List<uint>? playingIDList) =>
        GetPlayingIDFromEvent(WwiseProvider.Current.GetEventIDFromName(eventName), playingIDList);

    public bool GetPlayingIDFromEvent(uint eventID, List<uint>? playingIDList) => Collect(playingIDList, eventID, null);

    public bool GetAllPlayingID(List<uint>? playingIDList) => Collect(playingIDList, null, null);

    /// <summary>Tag by tag; one that is named twice gives its ids twice.</summary>
    public bool GetPlayingIDFromTag(List<string?> tags, List<uint>? playingIDList)
    {
        playingIDList?.Clear();
        if (tags.Count == 0)
        {
            WwiseLogManager.PrintLogError(Prefix + "标签列表为空, 无法获取PlayingID.");
            return false;
        }
        foreach (string? tag in tags)
        {
            if (string.IsNullOrEmpty(tag))
                continue;
            int hash = GetTagHash(tag);
            playingIDList?.AddRange(m_infos.Where(pair => pair.Value.TagHash == hash).Select(static pair => pair.Key));
        }
        return true;
    }

    /// <summary>Drops the ids that the sound engine no longer plays.</summary>
    public void Tick()
    {
        foreach ((uint playingID, PlayingIDInfo info) in m_infos)
        {
            if (GetAkGameObjectFromPlayingID(playingID, out _))
                continue;
            m_infos.Remove(playingID);
            m_pool.Release(info);
        }
    }

    public void Reset()
    {
        m_pool.ReleaseAll(m_infos);
        m_tagHashes.Clear();
    }

    /// <summary>Null stands for any event, or any object. Always true.</summary>
    private bool Collect(List<uint>? playingIDList, uint? eventID, ulong? akGameObjectID)
    {
        playingIDList?.Clear();
        foreach ((uint playingID, PlayingIDInfo info) in m_infos)
        {
            if (info.EventID == (eventID ?? info.EventID) && info.AkGameObjectID == (akGameObjectID ?? info.AkGameObjectID))
                playingIDList?.Add(playingID);
        }
        return true;
    }
}
