using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using SoundEngine;

namespace Tulk.Audio;

/// <summary>
/// Sound data that is handed over while the game runs, and played through a placeholder in an event. The same bytes are
/// loaded once, and go two minutes after their last sound.
/// </summary>
public sealed partial class WwiseExternalSourceManager
{
    private readonly Dictionary<string, ExternalSourceInfo> m_loaded = [];
    private readonly RecordPool<ExternalSourceInfo> m_pool = new(static info => info.Clear());

    public static WwiseExternalSourceManager Instance { get; } = new();

    /// <summary>The events that can play such data, each with the id of its placeholder. Callers may add theirs.</summary>
    public Dictionary<string, uint> ExternalSourceEventInfoDict { get; } = [];

    public IReadOnlyDictionary<string, ExternalSourceInfo> LoadedExternalSourceInfoDict => m_loaded;

    public void Init() =>
        ExternalSourceEventInfoDict.TryAdd(WwiseDefine.DefaultExternalSourceEventName, SoundIds.Of(WwiseDefine.DefaultExternalSourceObjectName));

    /// <summary>The key of some data: it tells equal bytes, and protects nothing. Empty without data.</summary>
    public string ComputeHash(byte[]? data) => data is { Length: > 0 } ? Convert.ToHexString(MD5.HashData(data)) : "";

    /// <param name="key">Null when the data has been loaded under the hint just now.</param>
    /// <param name="keyHint">A key of the caller's, which saves working one out.</param>
    public bool LoadExternalSource(byte[]? data, out string? key, string? keyHint = null)
    {
        key = IsExternalSourceLoaded(keyHint) ? keyHint : null;
        if (key is not null)
            return true;
        if (data is not { Length: > 0 })
            return false;
        string name = string.IsNullOrEmpty(keyHint) ? key = ComputeHash(data) : keyHint;
        if (m_loaded.ContainsKey(name))
            return true;

        ExternalSourceInfo info = m_pool.Get();
        if (info.Create(name, data))
            return m_loaded.TryAdd(name, info);
        m_pool.Release(info);
        return false;
    }

    public bool IsExternalSourceLoaded([NotNullWhen(true)] string? key) => key is not null && m_loaded.ContainsKey(key);

    public bool IsExternalSourceLoaded(byte[]? data, out string key) => m_loaded.ContainsKey(key = ComputeHash(data));

    public bool AddExternalSourceReference(string key, uint playingID) =>
        Residency.AddReference(m_loaded.GetValueOrDefault(key)?.ReferencedPlayingIDList, playingID);

    /// <summary>What plays from the data goes on.</summary>
    public void FreeExternalSourceInfo(string key)
    {
        if (m_loaded.Remove(key, out ExternalSourceInfo? info))
            m_pool.Release(info);
    }

    public void Tick()
    {
        foreach ((string key, ExternalSourceInfo info) in m_loaded)
        {
            if (Residency.Tick(info.ReferencedPlayingIDList, ref info.UnLoadCountDown))
                FreeExternalSourceInfo(key);
        }
    }

    public void Reset()
    {
        m_pool.ReleaseAll(m_loaded);
        ExternalSourceEventInfoDict.Clear();
    }
}
