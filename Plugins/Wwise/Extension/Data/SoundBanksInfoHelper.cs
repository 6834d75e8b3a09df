using System.Diagnostics.CodeAnalysis;
using static Tulk.Audio.SoundBanksInfo;

namespace Tulk.Audio;

public sealed class WwiseEventInfo
{
    public string EventName = "";
    public Guid Guid;
    public float DurationMax = -1;
    public float DurationMin = -1;
    public float Attenuation;
    public string SoundBankName = "";
}

/// <summary>Lookups in the bank report, for authoring tools. The running game reads no report: its tables are empty.</summary>
public sealed class SoundBanksInfoHelper
{
    public const string SoundBanksInfoJsonFileName = "SoundbanksInfo.json";
    private const string Advice = "请确认项目内声音资源包含事件并更新SoundBanksInfo事件数据.";

    /// <summary>Names the folder that the report lies in.</summary>
    public static readonly string s_platformName = AkBasePathGetter.GetPlatformName();

    private static SoundBanksInfoHelper? s_instance;

    /// <summary>A new, empty one each time, as long as no report has been read.</summary>
    public static SoundBanksInfoHelper Instance => s_instance ?? (RefreshSoundBanksInfo() ? s_instance! : new SoundBanksInfoHelper());

    public SortedDictionary<string, WwiseEventInfo> WwiseEventInfos { get; } = new(StringComparer.Ordinal);

    public SoundBanksInfo SoundBanksInfo { get; } = new();

    public static bool RefreshSoundBanksInfo()
    {
        s_instance = null;
        return false;
    }

    /// <summary>The container itself or the first below it, depth first.</summary>
    public static SwitchContainer? FindSwitchContainerByGUID(SwitchContainer switchContainer, string guid) =>
        switchContainer.SwitchValue?.GUID == guid
            ? switchContainer
            : switchContainer.Children?.Select(child => FindSwitchContainerByGUID(child, guid)).FirstOrDefault(static found => found is not null);

    public bool CheckWwiseEventExist(string eventName) => WwiseEventInfos.ContainsKey(eventName);

    public bool GetWwiseEventInfo(string? eventName, [NotNullWhen(true)] out WwiseEventInfo? wwiseEventInfo, bool enableDebugLog = true)
    {
        wwiseEventInfo = string.IsNullOrEmpty(eventName) ? null : WwiseEventInfos.GetValueOrDefault(eventName);
        if (wwiseEventInfo is null && enableDebugLog)
            WwiseLogManager.PrintLogError($"[SoundBanksInfoHelper] 无法找到事件\"{eventName}\", {Advice}");
        return wwiseEventInfo is not null;
    }

    public bool GetWwiseEventInfo(Guid guid, [NotNullWhen(true)] out WwiseEventInfo? wwiseEventInfo, bool enableDebugLog = true)
    {
        wwiseEventInfo = WwiseEventInfos.Values.FirstOrDefault(info => info.Guid == guid);
        if (wwiseEventInfo is null && enableDebugLog)
            WwiseLogManager.PrintLogError($"[SoundBanksInfoHelper] 无法通过Guid\"{guid}\"找到事件, {Advice}");
        return wwiseEventInfo is not null;
    }

    public HashSet<string> GetAllEvents() => [.. WwiseEventInfos.Keys];

    /// <summary>Of several banks with the name, the last decides.</summary>
    public bool CheckSoundBankIsUserDefined(string soundBankName, out bool isUserDefined)
    {
        SoundBank? bank = SoundBanksInfo.SoundBanks.FindLast(candidate => candidate.ShortName == soundBankName);
        isUserDefined = bank is null || bank.Type == "User";
        return bank is not null;
    }
}
