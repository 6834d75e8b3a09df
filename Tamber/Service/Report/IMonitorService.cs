namespace Tamber;

public delegate void UploadFileDelegate(Result result);

/// <summary>Failures, logs, custom events, tags, files and traces for the operator's monitoring.</summary>
public interface IMonitorService
{
    /// <summary>Sent after the call has returned, in the order of reporting.</summary>
    void ReportException(ExceptionInfo info);

    void AddTags(Dictionary<string, string>? tags);

    void AddTagsByJson(string? json);

    void AddCustomInfo(Dictionary<string, string>? info);

    void AddCustomInfoByJson(string? json);

    void Log(MonitorLogLevel level, string? content);

    /// <summary>Metric and category are JSON texts, or empty.</summary>
    void LogEvent(string? eventName, string? metric, string? category, string? extraValue);

    void SetExternalLogFilePath(string? path);

    void UploadFile(UploadFileInfo info, Dictionary<string, string>? extra, UploadFileDelegate? callback);

    void ReportPatchVersion(string? version);

    void ReportLogByUsers(long startTime, long endTime, string? scene, ReportALogByUsersEventHandler? callback);

    void StartTrace();

    void StopTrace(string? launchTag, long maxTimeMs, string? endActivityName);

    void CancelTrace();

    void StartSpan(string? moduleName, string? taskName);

    void StopSpan(string? moduleName, string? taskName);

    void ReportThreadCount(string? scene);

    /// <summary>Starts measuring the battery's current.</summary>
    void StartReportCurrent(string? scene);

    void StopReportCurrent(string? scene);
}
