using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.Json;
using Engine;
using Engine.Json;

namespace Ferrow;

/// <summary>The guards around reading replies and running callbacks, and the events that the SDK layer sends about itself.</summary>
public static partial class SdkUtil
{
    public const string UnityTag = "Ferrow Unity";

    internal const int UnreadableCode = (int)ErrorCode.ErrorNativeApiException;
    internal const string UnreadableMessage = "The reply of the device side could not be read.";

    /// <summary>Set when the newer generation initialises the SDK.</summary>
    public static bool IsFromUnity3;

    /// <summary>A text that cannot be read gives a new record with default fields. For replies, see <see cref="ReadReply"/>.</summary>
    public static T? ToObject<T>(string json) where T : new()
    {
        try
        {
            return JsonMapper.ToObject<T>(json);
        }
        catch (Exception error)
        {
            ReportUnreadable<T>(error);
            return new T();
        }
    }

    /// <summary>A reply that cannot be read is a failure: the code 0 of a default record would pass for success.</summary>
    public static T ReadReply<T>(JsonValue? data) where T : CallbackResult, new() =>
        TryRead(data, out T? record) ? record : Unreadable<T>();

    public static T Unreadable<T>() where T : CallbackResult, new() => new() { code = UnreadableCode, message = UnreadableMessage };

    /// <summary>A failure of the callback is reported and goes no further.</summary>
    public static void InvokeAction<T>(Action<T>? callback, T res)
    {
        try
        {
            callback?.Invoke(res);
        }
        catch (Exception error)
        {
            Report(error, $"The callback for a {typeof(T).Name} failed with {error.GetType().Name}\n{error.StackTrace}");
        }
    }

    /// <summary>Device sides write flags as booleans, numbers or the text of either.</summary>
    public static bool ReadFlag(JsonValue? value)
    {
        string? text = value?.ToString();
        return int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number != 0 : bool.TryParse(text, out bool flag) && flag;
    }

    public static void SdkTrackSDKEvent(string eventName, JsonValue? eventParams) =>
        KovaBridge.Call(SDKMethodName.SdkTrackSDKEvent, TrackedEvent(eventName, eventParams));

    public static void SdkMonitorEvent(string eventName, JsonValue? category = null) => SdkMonitorEvent(eventName, category, IsFromUnity3);

    public static void SdkMonitorEvent(string eventName, JsonValue? category, bool isFromUnity3)
    {
        category ??= new JsonValue();
        category["is_from_unity3"] = isFromUnity3;
        SdkMonitorEvent(eventName, category, metric: null, extra: null);
    }

    public static void SdkMonitorEvent(string eventName, JsonValue category, JsonValue? metric, JsonValue? extra)
    {
        category["package_name"] = App.Identifier;
        category["app_version"] = App.Version;
        category["sdk_version"] = MainSDK.Version;
        var data = new JsonValue { ["event"] = eventName, ["category"] = category, ["metric"] = metric, ["extra"] = extra };
        KovaBridge.Call(SDKMethodName.SdkMonitorEvent, new JsonValue { ["data"] = data });
    }

    internal static JsonValue TrackedEvent(string? eventName, JsonValue? eventParams)
    {
        var param = new JsonValue { ["eventName"] = eventName };
        if (eventParams is not null)
            param["eventParams"] = eventParams;
        return param;
    }

    internal static bool TryRead<T>(JsonValue? data, [NotNullWhen(true)] out T? record) where T : class
    {
        try
        {
            record = JsonMapper.ToObject<T>(data?.ToJson() ?? "null") ?? throw new JsonException("The reply holds no data.");
            return true;
        }
        catch (Exception error)
        {
            ReportUnreadable<T>(error);
            record = null;
            return false;
        }
    }

    private static void ReportUnreadable<T>(Exception error) =>
        Report(error, $"A reply could not be read as {typeof(T).Name}: {error.GetType().Name}");

    /// <param name="line">For the log. Without the failure's message, which may quote the reply and with it a secret.</param>
    private static void Report(Exception error, string line)
    {
        if (FerrowMgr.instance.exceptionCallback is { } sink)
            sink.onHoxExceptionCallback(new HoxExeption(error));
        else
            LogUtils.E(line);
    }
}
