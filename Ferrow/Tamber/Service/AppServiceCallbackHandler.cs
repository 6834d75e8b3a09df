/*
 * Each callback takes an answer from the bridge as JSON, passes it through Take, which stops
 * listening for that event and logs the data, and then hands the fields it needs to a delegate
 * field. The delegate has to be in its field before the event arrives, since an empty field drops
 * the answer. Delegates run inside InnerTools.TryInvoke.
 */
using Engine.Json;
using Ferrow;

namespace Tamber;

public delegate void FetchDeviceInfoDelegate(Result result, string? deviceId, string? installId);

public delegate void DeviceInfoUpdateEventHandler(string? deviceId, string? installId);

public delegate void ReportALogByUsersEventHandler(bool isSuccess, int fileCount);

/// <summary>Takes one event for the app service and stops listening. What the event lacks reads as null, false or 0.</summary>
public sealed class AppServiceCallbackHandler : BridgeCallBack
{
    public const string DeviceInfoEvent = "fetchDeviceInfoResultEvent";
    public const string DeviceInfoUpdateEvent = "deviceInfoUpdateEvent";

    public FetchDeviceInfoDelegate? DeviceInfoCallback;
    public DeviceInfoUpdateEventHandler? DeviceInfoUpdateHandler;
    public ReportALogByUsersEventHandler? ReportLogHandler;

    public void onRequestDeviceInfocallback(JsonValue? data)
    {
        Take(DeviceInfoEvent, "onRequestDeviceInfocallback:", data);
        // Data that gives no Result ends here: listening has already stopped, and the delegate is
        // not called.
        if (Result.ResultFromJson(data) is not { } result)
            return;
        // A failed result still reaches the delegate, but with both ids null, even if the data
        // holds some.
        JsonValue? ids = result.IsSuccess ? data : null;
        InnerTools.TryInvoke(() => DeviceInfoCallback?.Invoke(result, ids?["deviceID"]?.ToString(), ids?["installID"]?.ToString()));
    }

    public void onDeviceInfoUpdateEventHandler(JsonValue? data)
    {
        Take(DeviceInfoUpdateEvent, "onDeviceInfoUpdateEventHandler:", data);
        InnerTools.TryInvoke(() => DeviceInfoUpdateHandler?.Invoke(data?["deviceID"]?.ToString(), data?["installID"]?.ToString()));
    }

    public void onReportLogEventHandler(JsonValue? data)
    {
        Take(SDKMethodName.SDKOnReportALogByUsersEvent, "onReportLogEventHandler:", data);
        int fileCount = data is null ? 0 : DataUtils.GetInt(data, "fileCount");
        InnerTools.TryInvoke(() => ReportLogHandler?.Invoke(SdkUtil.ReadFlag(data?["isSuccess"]), fileCount));
    }

    private static void Take(string resultEvent, string logLine, JsonValue? data)
    {
        // Comes before the delegate runs, so a delegate that listens for the same event again is
        // not cut off by this call.
        KovaBridge.UnListen(resultEvent);
        GLog.LogInfo(logLine + SecretFilter.Clean(data));
    }
}
