using Engine.Json;
using Ferrow;

namespace Tamber;

public sealed class MonitorService : IMonitorService
{
    private readonly MainSDK tamber = FerrowMgr.instance.SDK;

    /// <summary>Nothing raises it.</summary>
    public event Action<Dictionary<string, string>>? SystemLogUploadEvent { add { } remove { } }

    public void ReportException(ExceptionInfo info)
    {
        if (BridgeCore.EnableDataLink)
        {
            HybridJson.SendInQueue(SDKMethodName.SdkHoxLogException, report =>
            {
                report.Set("name", DataLinkValue.String(info.Name));
                report.Set("reason", info.Reason.TakeDataLink());
                report.Set("stack", info.Stack.TakeDataLink());
                report.Set("filters", ToValueTree(info.Filter, info.FilterJson));
                report.Set("params", ToValueTree(info.ExtraParams, info.ExtraParamsJson));
            });
            return;
        }
        JsonValue? filter = JsonMapper.ToJsonData(info.Filter) ?? HybridJson.Parse(info.FilterJson);
        JsonValue? extraParams = JsonMapper.ToJsonData(info.ExtraParams) ?? HybridJson.Parse(info.ExtraParamsJson);
        KovaBridge.RunInQueue(() => tamber.SdkLogException(info.Name, info.Reason.ToString(), info.Stack.ToString(), filter, extraParams));
    }

    public void AddTags(Dictionary<string, string>? tags) => tamber.SdkAddTags(tags);

    public void AddTagsByJson(string? json) => tamber.SdkAddTagsByJson(json);

    public void AddCustomInfo(Dictionary<string, string>? info) => tamber.SdkAddCustomInfo(info);

    public void AddCustomInfoByJson(string? json) => tamber.SdkAddCustomInfoByJson(json);

    public void Log(MonitorLogLevel level, string? content) => tamber.SdkLog((HoxDevLogLevel)level, content);

    public void LogEvent(string? eventName, string? metric, string? category, string? extraValue) =>
        tamber.SdkLogEvent(eventName, metric: Replies.ParseUnlessEmpty(metric), category: Replies.ParseUnlessEmpty(category), extraValue);

    public void SetExternalLogFilePath(string? path) => tamber.SetExternalLogFilePath(path);

    public void UploadFile(UploadFileInfo info, Dictionary<string, string>? extra, UploadFileDelegate? callback) =>
        tamber.SdkUploadFile(info.Path, info.Type, info.Scene, JsonMapper.ToJsonData(extra ?? []),
            ret => callback?.Invoke(InnerTools.ConvertToResult(ret)));

    public void ReportPatchVersion(string? version)
    {
        if (string.IsNullOrEmpty(version))
            GLog.LogError("version is null at SetPatchVersion.");
        else
            tamber.SetHoxPatchVersion(version);
    }

    public void ReportLogByUsers(long startTime, long endTime, string? scene, ReportALogByUsersEventHandler? callback) =>
        tamber.SdkReportLogByUser(startTime, endTime, scene, callback);

    public void StartTrace() => tamber.SDKStartTrace();

    public void StopTrace(string? launchTag, long maxTimeMs, string? endActivityName) =>
        tamber.SDKEndTrace(launchTag: launchTag, endActivityName: endActivityName, maxTimeMs: maxTimeMs);

    public void CancelTrace() => tamber.SDKCancelTrace();

    public void StartSpan(string? moduleName, string? taskName) => tamber.SDKStartSpan(moduleName, taskName);

    public void StopSpan(string? moduleName, string? taskName) => tamber.SDKEndSpan(moduleName, taskName);

    public void ReportThreadCount(string? scene) => tamber.SDKReportTrace(scene);

    public void StartReportCurrent(string? scene) => tamber.SDKStartCollectCurrent(scene);

    public void StopReportCurrent(string? scene) => tamber.SDKStopCollectCurrent(scene);

    private static DataLinkValue? ToValueTree(object? value, HybridString json) =>
        value is null ? DataLinkValue.FromJSONString(json) : DataLinkMapper.ToDataLink(value);
}
