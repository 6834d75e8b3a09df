using Engine;
using Engine.Json;

namespace Tamber;

public interface IDiagnosisService : IService
{
    /// <summary>Sends the measurement as a monitor event: its numbers are the metric, the rest is the category.</summary>
    void ReportCdnEvent(DiagnosisCdnEvent? cdnEvent);
}

public sealed class DiagnosisService : IDiagnosisService
{
    public void ReportCdnEvent(DiagnosisCdnEvent? cdnEvent)
    {
        if (cdnEvent is null)
        {
            GLog.LogError("cdnEvent is null.");
            return;
        }
        string? metric = MetricOf(cdnEvent)?.ToJson();
        string category = CategoryOf(cdnEvent).ToJson();
        Log.Warning(metric ?? "null");
        Log.Warning(category);
        Report.Service.Monitor.LogEvent(cdnEvent.StartEventName, metric: metric, category: category, cdnEvent.ExtraValueJson);
    }

    private static JsonValue? MetricOf(DiagnosisCdnEvent cdnEvent) => cdnEvent switch
    {
        DownloadCdnResourceFail or StartUpdateCdnResource => null,
        GameNetQuality net => new JsonValue
        {
            ["ping_avg"] = net.PingAverage,
            ["ping_min"] = net.PingMinimum,
            ["ping_max"] = net.PingMaximum,
            ["ping_stddev"] = net.PingStdDev,
            ["packet_loss_rate"] = net.PacketLossRate,
        },
        UpdateSuccessCdnResource update => new JsonValue
        {
            ["success_rate"] = update.SuccessRate,
            ["duration"] = update.Duration,
            ["size"] = update.Size,
            ["file_count"] = update.FileCount,
        },
        _ => new JsonValue(),
    };

    private static JsonValue CategoryOf(DiagnosisCdnEvent cdnEvent) => cdnEvent switch
    {
        DownloadCdnResourceFail fail =>
            new() { ["cdn_ip"] = fail.CdnIP, ["url"] = fail.URL, ["error_code"] = fail.ErrorCode, ["error_msg"] = fail.ErrorMessage },
        GameNetQuality net => new() { ["server_ip"] = net.ServerIP, ["server_type"] = net.ServerType },
        StartUpdateCdnResource start => new() { ["res_version"] = start.ResourceVersion },
        UpdateSuccessCdnResource update => new() { ["bundle_version"] = update.BundleVersion },
        UpdateCdnResourceFail fail =>
            new() { ["res_version"] = fail.ResourceVersion, ["error_code"] = fail.ErrorCode, ["error_msg"] = fail.ErrorMessage },
        _ => new(),
    };
}
