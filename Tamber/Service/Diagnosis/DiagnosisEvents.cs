namespace Tamber;

/// <summary>A measurement of content delivery or of the network.</summary>
public class DiagnosisCdnEvent(string startEventName = "")
{
    public string StartEventName = startEventName;
    public string? ExtraValueJson;
}

public sealed class GameNetQuality() : DiagnosisCdnEvent("game_net_quality")
{
    public string? ServerIP;
    public string? ServerType;
    public double PingAverage;
    public double PingMinimum;
    public double PingMaximum;
    public double PingStdDev;
    public double PacketLossRate;
}

public sealed class StartUpdateCdnResource() : DiagnosisCdnEvent("cdn_res_update_start")
{
    public string? ResourceVersion;
}

public sealed class UpdateCdnResourceFail() : DiagnosisCdnEvent("cdn_res_update_fail")
{
    public string? ResourceVersion;
    public int ErrorCode;
    public string? ErrorMessage;
}

public sealed class UpdateSuccessCdnResource() : DiagnosisCdnEvent("cdn_res_update_finish")
{
    public string? BundleVersion;
    public double SuccessRate;
    public double Duration;
    public double Size;
    public int FileCount;
}

public sealed class DownloadCdnResourceFail() : DiagnosisCdnEvent("cdn_file_download_fail")
{
    public string? CdnIP;
    public string? URL;
    public string? ErrorCode;
    public string? ErrorMessage;
}
