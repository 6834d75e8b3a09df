using Engine.Json;

namespace Ferrow;

/// <summary>An operation that the device side can call. It answers through the context, at once or later.</summary>
public interface IBridgeAPI
{
    void OnCall(KovaBridgeContext context, JsonValue? param);
}

/// <summary>The same as a delegate.</summary>
public class BridgeAPI
{
    public Action<KovaBridgeContext, JsonValue?>? OnCallBridgeAPI;
}
