using Engine.Json;

namespace Ferrow;

public delegate void OnSuccessDelegate(JsonValue? data);

public delegate void OnFailedDelegate(int code, string failMsg);

public delegate void OnTimeoutDelegate();

/// <summary>
/// The handlers of a waiting call or of a listener; set those that matter. They run on the main thread, except that an
/// answer which the bridge gives itself comes inside the call.
/// </summary>
public class BridgeCallBack
{
    public OnSuccessDelegate? OnSuccess;
    public OnFailedDelegate? OnFailed;
    public OnTimeoutDelegate? OnTimeout;

    /// <summary>When the call was registered, in ticks of the steady clock.</summary>
    public long AddTime;

    /// <summary>Milliseconds; 0 or less for the bridge's own.</summary>
    public long TimeoutTime;
}
