using Engine.Json;
using Tamber;
using Target = Ferrow.SDKMethodName;

namespace Ferrow;

// Events, logs, traces, experiments and the location.
public sealed partial class MainSDK
{
    public void SdkTrackEvent(string? eventName, JsonValue? eventParams) =>
        Send(Target.SdkTrackEvent, SdkUtil.TrackedEvent(eventName, eventParams));

    public void SdkRegisterDeepLink(string? url) => Send(Target.SdkRegisterDeepLink, new() { ["url"] = url });

    public void SdkLog(HoxDevLogLevel level, string? content) =>
        Send(Target.SdkHoxLog, new() { ["level"] = (int)level, ["content"] = content });

    public void SdkReportLogByUser(long startTime, long endTime, string? scene, ReportALogByUsersEventHandler? callback)
    {
        var handler = new AppServiceCallbackHandler { ReportLogHandler = callback };
        handler.OnSuccess = handler.onReportLogEventHandler;
        KovaBridge.Listen(Target.SDKOnReportALogByUsersEvent, handler);
        Send(Target.SDKReportALogByUsers, InData(new() { ["startTime"] = startTime, ["endTime"] = endTime, ["scene"] = scene }));
    }

    public void SdkLogException(string? name, string? reason, string? stack, JsonValue? filter = null, JsonValue? extraParams = null)
    {
        var report = new JsonValue { ["name"] = name, ["reason"] = reason, ["stack"] = stack };
        if (filter is not null)
            report["filters"] = filter;
        if (extraParams is not null)
            report["params"] = extraParams;
        Send(Target.SdkHoxLogException, report);
    }

    public void SdkLogExceptionSyn(string? name, string? reason, string? stack) =>
        Send(Target.SdkHoxLogExceptionSyn, new() { ["name"] = name, ["reason"] = reason, ["stack"] = stack });

    public void SdkAddTags(Dictionary<string, string>? tagInfo) => SendPairs(Target.SdkHoxAddTags, tagInfo);

    public void SdkAddTagsByJson(string? tagInfoJsonStr) => SendPairs(Target.SdkHoxAddTagsByJson, tagInfoJsonStr);

    public void SdkAddCustomInfo(Dictionary<string, string>? customInfo) => SendPairs(Target.SdkHoxAddCustomInfo, customInfo);

    public void SdkAddCustomInfoByJson(string? customInfoJsonStr) => SendPairs(Target.SdkHoxAddCustomInfoByJson, customInfoJsonStr);

    public void SdkUploadFile(string? path, string? type, string? scene, JsonValue? extraInfo, Action<CallbackResult>? cb)
    {
        var upload = new JsonValue { ["path"] = path, ["type"] = type ?? "", ["scene"] = scene ?? "", ["params"] = extraInfo ?? "" };
        Ask(Target.SdkHoxUploadFile, InData(upload), new() { uploadFileCallBack = cb }, h => h.OnUploadFileCallBack);
    }

    public void SdkLogEvent(string? eventName, JsonValue? metric, JsonValue? category, JsonValue? extraValue) =>
        Send(Target.SdkHoxLogEvent,
            InData(new() { ["event"] = eventName, ["metric"] = metric, ["category"] = category, ["extraValue"] = extraValue }));

    public void SetExternalLogFilePath(string? path) => Send(Target.SetExternalLogFilePath, new() { ["path"] = path });

    public void SetHoxPatchVersion(string? version) => Send(Target.SDKSetPatchVersion, new() { ["version"] = version });

    public void SDKLaunchEvent() => Send(Target.SDKLaunchEvent);

    public void SDKStartTrace() => Send(Target.SDKStartTrace);

    public void SDKStartSpan(string? moduleName, string? taskName) =>
        Send(Target.SDKStartSpan, new() { ["moduleName"] = moduleName, ["taskName"] = taskName });

    public void SDKEndSpan(string? moduleName, string? taskName) =>
        Send(Target.SDKEndSpan, new() { ["moduleName"] = moduleName, ["taskName"] = taskName });

    public void SDKEndTrace(string? launchTag, string? endActivityName, long maxTimeMs) =>
        Send(Target.SDKEndTrace,
            new() { ["launchTag"] = launchTag, ["endActivityName"] = endActivityName, ["maxTimeMs"] = maxTimeMs });

    public void SDKCancelTrace() => Send(Target.SDKCancelTrace);

    public void SDKReportTrace(string? scene) => Send(Target.SDKReportThreadCount, new() { ["scene"] = scene });

    public void SDKStartCollectCurrent(string? scene) => Send(Target.SDKStartCollectCurrent, new() { ["scene"] = scene });

    public void SDKStopCollectCurrent(string? scene) => Send(Target.SDKStopCollectCurrent, new() { ["scene"] = scene });

    public bool SdkRegisterExperiment(string? key, string? description, string? owner, string? defaultValue) =>
        SyncCall.Bool(Target.SdkRegisterExperiment, InData(DescribeExperiment(key, description, owner, defaultValue)));

    public bool SdkRegisterExperiment(string? key, string? description, string? owner, string? defaultValue, bool isBindUser)
    {
        JsonValue experiment = DescribeExperiment(key, description, owner, defaultValue);
        experiment["isBindUser"] = isBindUser;
        return SyncCall.Bool(Target.SdkRegisterExperiment, InData(experiment));
    }

    public string SdkGetExperimentValue(string? key, bool withExposure) =>
        SyncCall.Text(Target.SdkGetExperiment, new() { ["key"] = key, ["withExposure"] = withExposure });

    /// <summary>The last known place; null when the device side knows none.</summary>
    public HoxLocationModel? SdkGetLocation() =>
        SyncCall.Text(Target.SdkGetLocation) is { Length: > 0 } json ? SdkUtil.ToObject<HoxLocationModel>(json) : null;

    public void SdkGetLocationByIp(Action<LocationResult>? cb) =>
        Ask(Target.SdkGetLocationByIp, new JsonValue(), new() { LocationCallBack = cb }, h => h.OnLocationCallBack);

    private static JsonValue DescribeExperiment(string? key, string? description, string? owner, string? defaultValue) =>
        new() { ["key"] = key, ["description"] = description, ["owner"] = owner, ["defaultValue"] = defaultValue };

    private static void SendPairs(string target, Dictionary<string, string>? pairs)
    {
        if (pairs is { Count: > 0 })
            Send(target, InData(JsonMapper.ToJsonData(pairs)));
    }

    private static void SendPairs(string target, string? json)
    {
        if (!string.IsNullOrEmpty(json))
            Send(target, InData(json));
    }
}
