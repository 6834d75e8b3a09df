/*
 * Keeps the table of loaded banks by name and decides when each one goes. LoadSoundBank asks the
 * delegate, then the sound engine, and Remember records the bank in a pooled SoundBankItem.
 * AddSoundBankReference ties playing ids to it, and Tick counts down the banks without any and
 * unloads those whose time is up. Forget takes the record out and returns it to the pool. Init
 * should come before the first load, because a bank's language is settled from the manifest when
 * it is recorded.
 */
using SoundEngine;
using static Tulk.Audio.WwiseDefine;

namespace Tulk.Audio;

/// <summary>A loaded bank.</summary>
public sealed class SoundBankItem
{
    /// <summary>Seconds of game time until the bank goes, while nothing uses it.</summary>
    public float UnloadCountDown = Residency.Seconds;

    public uint ID { get; internal set; }

    /// <summary>"SFX" for a bank that is the same in all languages.</summary>
    public string Language { get; internal set; } = "";

    public List<uint> ReferencedPlayingIDList { get; } = [];

    /// <summary>
    /// Remember sets this for the Init bank alone, and Tick then passes it over.
    /// </summary>
    public bool DisableAutoUnLoad { get; internal set; }

    public bool HasReference => ReferencedPlayingIDList.Count > 0;

    /// <summary>
    /// Items are reused through the pool, so a field added to this class must be reset here too, or
    /// one bank's state would show up in the next.
    /// </summary>
    internal void Clear()
    {
        (ID, Language, UnloadCountDown, DisableAutoUnLoad) = (0, "", Residency.Seconds, false);
        ReferencedPlayingIDList.Clear();
    }
}

/// <summary>Loads banks when an event needs them, and unloads them two minutes after their last sound. "Init" stays.</summary>
public sealed partial class WwiseResourceManager
{
    private const string Prefix = "[WwiseResourceManager] ";

    private readonly Dictionary<string, SoundBankItem> m_loaded = [];
    private readonly Dictionary<string, bool> m_soundBankLocalizedInfoDict = [];
    private readonly Dictionary<ulong, string> m_names = [];
    private readonly RecordPool<SoundBankItem> m_soundBankItemPool = new(static item => item.Clear());
    /// <summary>
    /// Filled by Tick and worked through afterwards, so that m_loaded is not changed while it is
    /// being walked.
    /// </summary>
    private readonly List<string> m_unloadSoundBankItemList = [];

    public delegate bool LoadSoundBankDelegate(string soundBankName, out uint bankID);

    public delegate bool UnloadSoundBankDelegate(string soundBankName);

    public static WwiseResourceManager Instance { get; } = new();

    /// <summary>Tried first; when it answers false, the sound engine is asked as usual. The same for the next.</summary>
    public LoadSoundBankDelegate? LoadSoundBankDelegateImplement { get; set; }

    public UnloadSoundBankDelegate? UnloadSoundBankDelegateImplement { get; set; }

    public IReadOnlyDictionary<string, SoundBankItem> LoadedSoundBankItemDict => m_loaded;

    public IReadOnlyDictionary<ulong, string> SoundBankIDToNameDict => m_names;

    public bool Init(WwiseBanksManifest manifest)
    {
        // Only the localisation table starts afresh; names from an earlier manifest stay until
        // Reset. In both tables the first entry wins when a name or an id comes twice.
        m_soundBankLocalizedInfoDict.Clear();
        foreach (WwiseBanksManifest.WwiseAkBank bank in manifest.SoundBankList)
        {
            m_soundBankLocalizedInfoDict.TryAdd(bank.SoundBankName, bank.isLocalized);
            m_names.TryAdd(bank.ID, bank.SoundBankName);
        }
        return true;
    }

    public bool LoadSoundBank(string soundBankName)
    {
        if (m_loaded.ContainsKey(soundBankName))
            return true;
        // bankID comes from the delegate if it answers true, otherwise from LoadBank below.
        if (LoadSoundBankDelegateImplement is not { } load || !load(soundBankName, out uint bankID))
        {
            SoundResult result = SoundSystem.LoadBank(soundBankName, out bankID);
            // A bank that the engine already has counts as loaded: it is only missing from this
            // table, and is recorded now.
            if (result is not (SoundResult.Success or SoundResult.BankAlreadyLoaded))
                return Fail("加载", soundBankName, result);
        }
        Remember(soundBankName, bankID);
        return true;
    }

    /// <summary>
    /// For a bank that is not loaded, the list handed to Residency is null.
    /// </summary>
    public bool AddSoundBankReference(string soundBankName, uint playingID) =>
        Residency.AddReference(m_loaded.GetValueOrDefault(soundBankName)?.ReferencedPlayingIDList, playingID);

    public void Tick()
    {
        m_unloadSoundBankItemList.Clear();
        foreach ((string name, SoundBankItem item) in m_loaded)
        {
            // The countdown is passed by ref, which is why UnloadCountDown is a field and not a
            // property.
            if (!item.DisableAutoUnLoad && Residency.Tick(item.ReferencedPlayingIDList, ref item.UnloadCountDown))
                m_unloadSoundBankItemList.Add(name);
        }
        foreach (string name in m_unloadSoundBankItemList)
        {
            // Another memory loader may hold the same bank id. Then only the record goes and the
            // engine is not asked to unload. The bank's own loader is left out of the question, or
            // it would keep its bank for good.
            if (AkMemBankLoader.IsHeld(m_loaded[name].ID, except: m_loaders.GetValueOrDefault(name)))
                Forget(name); // it goes with the loader that needs it
            else
                UnloadSoundBank(name);
        }
    }

    internal bool Holds(uint bankID) => m_loaded.Values.Any(item => item.ID == bankID);

    public bool UnloadSoundBank(string soundBankName)
    {
        if (!CheckLoaded(soundBankName))
            return false;
        // With no delegate, Invoke gives null, which is not true, so the engine is asked. If that
        // fails too, the record stays and the bank still counts as loaded.
        if (UnloadSoundBankDelegateImplement?.Invoke(soundBankName) != true
            && SoundSystem.UnloadBank(soundBankName) is var result and not SoundResult.Success)
            return Fail("卸载", soundBankName, result);
        Forget(soundBankName);
        return true;
    }

    /// <summary>The banks of one language, or of all, whatever plays from them.</summary>
    public void UnloadLocalizedSoundBank(string? language = null)
    {
        bool all = string.IsNullOrEmpty(language);
        WwiseLogManager.PrintLog(Prefix + (all ? "卸载所有本地化区域声音库." : $"卸载所有\"{language}\"语言声音库."));
        // Compares with the language that was current when the bank was recorded, not with the
        // present one.
        UnloadWhere((_, item) => all ? item.Language != NoLanguage : item.Language == language);
    }

    public void UnloadAllSoundBank()
    {
        WwiseLogManager.PrintLog(Prefix + "卸载所有声音库.");
        // Init is held back and unloaded last, after the banks that rely on it.
        UnloadWhere(static (name, _) => name != InitBank);
        UnloadSoundBank(InitBank);
    }

    /// <summary>Whether the manifest lists the bank.</summary>
    public bool IsSoundBankValid(string soundBankName)
    {
        if (m_soundBankLocalizedInfoDict.ContainsKey(soundBankName))
            return true;
        // An empty table means that Init has not filled it, so the bank cannot be judged; the
        // warning tells this apart from a bank that is really not listed.
        WwiseLogManager.PrintLogWarning(Prefix + (m_soundBankLocalizedInfoDict.Count == 0
            ? $"未初始化声音库信息字典, 无法确认\"{soundBankName}.bnk\"合法性."
            : $"\"{soundBankName}.bnk\"不合法."));
        return false;
    }

    /// <summary>Forgets banks and manifest without a word to the sound engine.</summary>
    public void Reset()
    {
        m_soundBankItemPool.ReleaseAll(m_loaded);
        m_soundBankLocalizedInfoDict.Clear();
        m_names.Clear();
        m_unloadSoundBankItemList.Clear();
    }

    /// <summary>
    /// Answers false every time, so that callers can log and return in one statement.
    /// </summary>
    private static bool Fail(string doing, string soundBankName, SoundResult result)
    {
        WwiseLogManager.PrintLogError($"{Prefix}使用默认的{doing}声音库方法{doing}\"{soundBankName}.bnk\"失败: \"{result}\".");
        return false;
    }

    /// <summary>False for a bank that the manifest lacks.</summary>
    private bool IsLocalized(string soundBankName) => m_soundBankLocalizedInfoDict.GetValueOrDefault(soundBankName);

    private bool CheckLoaded(string soundBankName)
    {
        if (m_loaded.ContainsKey(soundBankName))
            return true;
        WwiseLogManager.PrintLogWarning($"{Prefix}\"{soundBankName}.bnk\"未加载, 无须卸载.");
        return false;
    }

    private void Remember(string soundBankName, uint bankID)
    {
        if (m_loaded.ContainsKey(soundBankName))
            return; // loaded by name while its download was under way
        SoundBankItem item = m_soundBankItemPool.Get();
        item.ID = bankID;
        // Fixed at load time. A bank loaded under one language keeps that label after a switch,
        // which lets UnloadLocalizedSoundBank find it.
        item.Language = IsLocalized(soundBankName) ? WwiseProvider.Current.CurrentLanguage : NoLanguage;
        item.DisableAutoUnLoad = soundBankName == InitBank;
        m_loaded.Add(soundBankName, item);
    }

    /// <summary>
    /// Touches the record only. Unloading from the engine is up to the caller, and has to come
    /// first.
    /// </summary>
    private void Forget(string soundBankName)
    {
        if (m_loaded.Remove(soundBankName, out SoundBankItem? item))
            m_soundBankItemPool.Release(item);
    }

    private void UnloadWhere(Func<string, SoundBankItem, bool> goes)
    {
        // The names are copied to an array first, because UnloadSoundBank removes entries from
        // m_loaded.
        foreach (string name in m_loaded.Where(pair => goes(pair.Key, pair.Value)).Select(static pair => pair.Key).ToArray())
            UnloadSoundBank(name);
    }
}
