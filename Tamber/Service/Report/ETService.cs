using Ferrow;

namespace Tamber;

/// <summary>Tracking events. One without a name or without parameters is logged as an error and still sent.</summary>
public interface IETService
{
    void ReportLaunchEvent();

    void ReportTrackEvent(string? eventName, string? jsonParams);

    /// <summary>With value-tree packets the text is parsed and sent off the caller's thread, after the call.</summary>
    void ReportTrackEvent(string? eventName, HybridString jsonParams);

    /// <summary>Hands both texts to the device side as they are, past the message bridge.</summary>
    void ReportTrackEventRapid(string? eventName, string? jsonParams);
}

public sealed class ETService : IETService
{
    private readonly MainSDK tamber = FerrowMgr.instance.SDK;

    public void ReportLaunchEvent() => tamber.SDKLaunchEvent();

    public void ReportTrackEvent(string? eventName, string? jsonParams)
    {
        Check(eventName, hasParameters: !string.IsNullOrEmpty(jsonParams));
        tamber.SdkTrackEvent(eventName, Replies.ParseUnlessEmpty(jsonParams));
    }

    public void ReportTrackEvent(string? eventName, HybridString jsonParams)
    {
        Check(eventName, hasParameters: !jsonParams.IsNull);
        if (!BridgeCore.EnableDataLink)
        {
            tamber.SdkTrackEvent(eventName, HybridJson.Parse(jsonParams));
            return;
        }
        HybridJson.SendInQueue(SDKMethodName.SdkTrackEvent, report =>
        {
            report.Set("eventName", DataLinkValue.String(eventName));
            report.Set("eventParams", DataLinkValue.FromJSONString(jsonParams));
        });
    }

    public void ReportTrackEventRapid(string? eventName, string? jsonParams)
    {
        Check(eventName, hasParameters: !string.IsNullOrEmpty(jsonParams));
        AndroidNativeCall.CallStatic("com.corvane.quarl.core.event.EventClient", "sendEventData", eventName, jsonParams);
    }

    private static void Check(string? eventName, bool hasParameters)
    {
        if (string.IsNullOrEmpty(eventName) || !hasParameters)
            GLog.LogError("eventName or jsonParams is null in ReportTrackEvent.");
    }
}
