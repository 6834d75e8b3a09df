using System.Globalization;
using Engine.Json;
using Ferrow;

namespace Tamber;

/// <summary>Analytics and remote configuration. An answer that does not parse as the asked type is the parser's error.</summary>
public interface IFirebaseService : IService
{
    void Initialize();

    void SendAnalyticsEvent(string? customEvent, string? jsonParams);

    void SendPayAnalyticsEvent(string? customEvent, float amount, string? currency);

    void SetRemoteConfigDefaults(Dictionary<string, object> defaults);

    string? GetRemoteConfigString(string key);

    bool GetRemoteConfigBoolean(string key);

    double GetRemoteConfigDouble(string key);

    long GetRemoteConfigLong(string key);

    void SetFirebaseUserId(string? userId);

    void SetUserProperty(string? name, string? value);
}

public sealed class FirebaseService : IFirebaseService
{
    private const string Tag = "Firebase";

    public FirebaseService() => Initialize();

    public void Initialize()
    {
        GLog.LogInfo("Initialize", Tag);
        KovaBridge.Call("registerFirebase");
    }

    public void SendAnalyticsEvent(string? customEvent, string? jsonParams)
    {
        GLog.LogInfo("SendAnalyticsEvent", Tag);
        if (string.IsNullOrEmpty(customEvent) || string.IsNullOrEmpty(jsonParams))
            GLog.LogError("customEvent or jsonParams is null in SendAnalyticsEvent.");
        else
            KovaBridge.Call("sendAnalyticsEvent", new JsonValue { ["event"] = customEvent, ["params"] = JsonValue.Parse(jsonParams) });
    }

    public void SendPayAnalyticsEvent(string? customEvent, float amount, string? currency)
    {
        GLog.LogInfo("SendPayAnalyticsEvent", Tag);
        KovaBridge.Call("sendPayAnalyticsEvent", new JsonValue { ["event"] = customEvent, ["value"] = amount, ["currency"] = currency });
    }

    public void SetRemoteConfigDefaults(Dictionary<string, object> defaults)
    {
        const string target = "setFirebaseRemoteConfigDefaults";
        JsonValue texts = JsonValue.NewObject(defaults.Count);
        foreach ((string key, object value) in defaults)
            texts[key] = Convert.ToString(value, CultureInfo.InvariantCulture);
        GLog.LogDebug(() => $"{target} {SecretFilter.Clean(texts)}", Tag);
        KovaBridge.Call(target, new JsonValue { ["defaultConfig"] = texts });
    }

    public string? GetRemoteConfigString(string key) => Ask("getFirebaseRemoteConfigStringValueForKey", key);

    public bool GetRemoteConfigBoolean(string key) => bool.Parse(Ask("getFirebaseRemoteConfigBooleanValueForKey", key) ?? "false");

    public double GetRemoteConfigDouble(string key) =>
        double.Parse(Ask("getFirebaseRemoteConfigDoubleValueForKey", key) ?? "0", CultureInfo.InvariantCulture);

    public long GetRemoteConfigLong(string key) =>
        long.Parse(Ask("getFirebaseRemoteConfigLongValueForKey", key) ?? "0", CultureInfo.InvariantCulture);

    public void SetFirebaseUserId(string? userId)
    {
        GLog.LogInfo("SetFirebaseUserId", Tag);
        if (string.IsNullOrEmpty(userId))
            GLog.LogError("userId is null in SetFirebaseUserId.");
        else
            KovaBridge.Call("setFirebaseUserId", new JsonValue { ["userId"] = userId });
    }

    public void SetUserProperty(string? name, string? value)
    {
        GLog.LogInfo("SetUserProperty", Tag);
        if (string.IsNullOrEmpty(name) || string.IsNullOrEmpty(value))
            GLog.LogError("name or value is null in SetUserProperty.");
        else
            KovaBridge.Call("setFirebaseUserProperty", new JsonValue { ["propertyName"] = name, ["propertyValue"] = value });
    }

    private static string? Ask(string target, string key) => SyncCall.TextOrNull(target, new JsonValue { ["key"] = key });
}
