/*
 * Turns the manifest into lookup tables, and answers from them which events, parameters, states,
 * switches and files exist. LoadWwiseBanksManifest fills the tables, events before streamed files,
 * because the files' paths are added to the event records. Loading writes into the manifest's own
 * records, which the tables share. Event lookups by name go through FindEvent, which logs an
 * unknown name once and gives null.
 */
using System.Diagnostics.CodeAnalysis;
using static Tulk.Audio.WwiseBanksManifest;

namespace Tulk.Audio;

/// <summary>What the manifest says. All tables are empty until one is loaded; of two entries with one key the first holds.</summary>
public sealed partial class WwiseProvider
{
    /// <summary>What <see cref="GetEventLength"/> answers in place of seconds.</summary>
    public const float InfiniteLength = -1, UnknownLength = -2;

    /// <summary>
    /// Holds the manifest's own record objects, not copies; loading adds bank names and file paths
    /// to them.
    /// </summary>
    private readonly Dictionary<string, WwiseAkEvent> m_eventDictionary = [];
    private readonly Dictionary<uint, string> m_eventIDToNameDictionary = [];
    /// <summary>
    /// Names already logged, so that a wrong name asked for in every frame does not flood the log.
    /// Loading another manifest does not clear it.
    /// </summary>
    private readonly HashSet<string> m_invalidEventAlreadyLog = [];
    private readonly HashSet<string> m_invalidRTPCAlreadyLog = [];
    private Dictionary<string, HashSet<string>> m_switchGroupDictionary = [];
    private Dictionary<string, HashSet<string>> m_stateGroupDictionary = [];
    private HashSet<string> m_rtpcHashSet = [];
    /// <summary>
    /// Kept for Init, which passes it to WwiseOutputManager.
    /// </summary>
    private List<string> m_audioDevices = [];

    /// <summary>The name of the recording behind each file id.</summary>
    public Dictionary<string, string> StreamedFileInfos { get; } = [];

    /// <summary>
    /// Tells BankFile which banks lie in a language folder. A bank without an entry counts as not
    /// localised.
    /// </summary>
    public Dictionary<string, bool> SoundBankLocalizedInfoDictionary { get; } = [];

    public bool LoadWwiseBanksManifest(WwiseBanksManifest? manifest)
    {
        // Returns before any table is touched, so a null manifest leaves the earlier tables in
        // use.
        if (manifest == null)
            return Fail("WwiseBanksManifest为空, 无法读取.");
        WwiseResourceManager.Init(manifest);
        // Must come before LoadStreamedFiles, which looks its events up in the table filled here.
        LoadEvents(manifest.SoundBankList);
        LoadStreamedFiles(manifest.StreamedFileInfos);
        m_switchGroupDictionary = JoinGroups(manifest.SwitchGroups.Select(static group => (group.GroupName, group.ValueNames)));
        m_stateGroupDictionary = JoinGroups(manifest.StateGroups.Select(static group => (group.GroupName, group.ValueNames)));
        m_rtpcHashSet = [.. manifest.RTPCs];
        m_audioDevices = [.. manifest.AudioDevices];
        return true;
    }

    /// <summary>Complains once of each name that it does not know.</summary>
    public bool IsEventValid(string? eventName, bool debugLog = true)
    {
        // A dictionary throws on a null key, so null is looked up as the empty name.
        eventName ??= "";
        // Add gives false for a name already in the set, which skips Fail the second time. With
        // debugLog false the name is not noted, so a later call can still log it.
        return m_eventDictionary.ContainsKey(eventName) || debugLog && m_invalidEventAlreadyLog.Add(eventName) && Fail($"事件不合法: \"{eventName}\".");
    }

    /// <summary>
    /// Unlike names, an unknown id is logged at each call.
    /// </summary>
    public bool IsEventValid(uint eventID) => m_eventIDToNameDictionary.ContainsKey(eventID) || Fail($"事件不合法, 事件ID: \"{eventID}\".");

    /// <summary>
    /// A null or empty name is refused without a message.
    /// </summary>
    public bool IsRTPCValid([NotNullWhen(true)] string? rtpcName) => !string.IsNullOrEmpty(rtpcName)
        && (m_rtpcHashSet.Contains(rtpcName) || m_invalidRTPCAlreadyLog.Add(rtpcName) && Fail($"RTPC不合法: \"{rtpcName}\"."));

    public bool IsStateGroupValid(string? groupName, string? valueName) => IsInGroup(m_stateGroupDictionary, "状态组", groupName, valueName);

    public bool IsSwitchGroupValid(string? groupName, string? valueName) => IsInGroup(m_switchGroupDictionary, "切换组", groupName, valueName);

    public bool GetEventDependencyInfo(string? eventName, [NotNullWhen(true)] out WwiseAkEvent? wwiseAkEvent) =>
        (wwiseAkEvent = FindEvent(eventName)) is not null;

    /// <summary>
    /// 0 stands for an unknown event.
    /// </summary>
    public uint GetEventIDFromName(string? eventName) => FindEvent(eventName)?.ID ?? 0;

    /// <summary>
    /// The check comes first, so the indexer cannot throw on an unknown id.
    /// </summary>
    public string GetEventNameFromID(uint eventID) => IsEventValid(eventID) ? m_eventIDToNameDictionary[eventID] : "";

    /// <summary>
    /// Callers must sort out the two negative answers before they reckon with the result: -2 for an
    /// unknown event, -1 for an endless one.
    /// </summary>
    public float GetEventLength(string? eventName) => FindEvent(eventName) switch
    {
        null => UnknownLength,
        { DurationType: DurationTypeEnum.Infinite } => InfiniteLength,
        var found => found.Duration,
    };

    /// <summary>
    /// 0 may also be a known event's own value; only the returned bool tells it from an unknown
    /// event.
    /// </summary>
    public bool GetEventMaxAttenuation(string? eventName, out float eventMaxAttenuation)
    {
        WwiseAkEvent? found = FindEvent(eventName);
        eventMaxAttenuation = found?.MaxAttenuation ?? 0;
        return found is not null;
    }

    public bool GetEventDependencyResourceRelativePathList(string? eventName, List<string> resourceRelativePathList)
    {
        // An unknown event leaves the caller's list as it was; it is cleared only once there is
        // something to put in.
        if (FindEvent(eventName) is not { } found)
            return false;
        resourceRelativePathList.Clear();
        resourceRelativePathList.AddRange(FilesOf(found));
        return true;
    }

    /// <summary>Relative to the folders of the banks.</summary>
    internal string BankFile(string bank) =>
        (SoundBankLocalizedInfoDictionary.GetValueOrDefault(bank) ? CurrentLanguage + "/" : "") + bank + WwiseDefine.BankExtension;

    /// <summary>
    /// Groups of one name are merged, since ToDictionary would throw on a repeated key. "Surface"
    /// with Wood and again "Surface" with Stone and Wood give one set of Wood and Stone.
    /// </summary>
    private static Dictionary<string, HashSet<string>> JoinGroups(IEnumerable<(string Name, List<string> Values)> groups) =>
        groups.GroupBy(static group => group.Name)
            .ToDictionary(static same => same.Key, static same => same.SelectMany(static g => g.Values).ToHashSet());

    /// <summary>
    /// Empty names fail silently. A missing group and a missing value give the same message, at
    /// each call.
    /// </summary>
    private static bool IsInGroup(Dictionary<string, HashSet<string>> groups, string kind, string? groupName, string? valueName) =>
        !string.IsNullOrEmpty(groupName) && !string.IsNullOrEmpty(valueName)
        && (groups.GetValueOrDefault(groupName)?.Contains(valueName) == true || Fail($"{kind}不合法! 组名: \"{groupName}\", 值名: \"{valueName}\"."));

    private WwiseAkEvent? FindEvent(string? eventName) => IsEventValid(eventName) ? m_eventDictionary[eventName ?? ""] : null;

    /// <summary>
    /// Evaluated only when enumerated, and with the current language. Both callers copy the result
    /// at once, so a later change of language does not alter what they hold.
    /// </summary>
    private IEnumerable<string> FilesOf(WwiseAkEvent wwiseAkEvent) =>
        wwiseAkEvent.SoundBankList.Select(BankFile).Concat(wwiseAkEvent.StreamedFileRelativePathSet);

    private void LoadEvents(List<WwiseAkBank> banks)
    {
        m_eventDictionary.Clear();
        m_eventIDToNameDictionary.Clear();
        SoundBankLocalizedInfoDictionary.Clear();
        foreach (WwiseAkBank bank in banks)
        {
            SoundBankLocalizedInfoDictionary.TryAdd(bank.SoundBankName, bank.isLocalized);
            foreach (WwiseAkEvent record in bank.EventList)
            {
                // LoadAudioResource and Track later read from this list which banks the event
                // needs.
                record.SoundBankList.Add(bank.SoundBankName);
                m_eventDictionary.TryAdd(record.Name, record);
                m_eventIDToNameDictionary.TryAdd(record.ID, record.Name);
            }
        }
    }

    private void LoadStreamedFiles(List<WwiseStreamedFileInfo> files)
    {
        StreamedFileInfos.Clear();
        foreach (WwiseStreamedFileInfo file in files)
        {
            // A repeated file id is skipped whole, so its events get no path from it either.
            if (!StreamedFileInfos.TryAdd(file.FileID, file.AudioSampleFileName))
                continue;
            // File 123 in the language "French" gives Media/French/123 plus the extension; with
            // NoLanguage it gives Media/123.
            string folder = file.Language == WwiseDefine.NoLanguage ? "" : file.Language + "/";
            string path = $"Media/{folder}{file.FileID}.{WwiseDefine.StreamedFileExtension}";
            // Looks in the table directly instead of through FindEvent, so an event that is not
            // there is passed over without a log entry.
            foreach (string eventName in file.EventList)
                m_eventDictionary.GetValueOrDefault(eventName)?.StreamedFileRelativePathSet.Add(path);
        }
    }
}
