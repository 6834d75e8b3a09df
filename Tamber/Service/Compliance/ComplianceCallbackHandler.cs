using Ferrow;

namespace Tamber;

/// <summary>Reads the answer to a request that goes past the older facade. Its failures and time-outs reach nobody.</summary>
public abstract class ComplianceCallbackHandler<T> : BridgeCallBack where T : CallbackResult, new()
{
    protected ComplianceCallbackHandler(string name, Action<T>? action) => OnSuccess = data =>
    {
        LogUtils.D($"{name} --- {typeof(T).Name}");
        SdkUtil.InvokeAction(action, SdkUtil.ReadReply<T>(data));
    };
}

public sealed class AgeGateCallbackHandler<T>(Action<T>? action) : ComplianceCallbackHandler<T>("AgeGateCallbackHandler", action)
    where T : CallbackResult, new();

public sealed class CookieCallbackHandler<T>(Action<T>? action) : ComplianceCallbackHandler<T>("CookieCallbackHandler", action)
    where T : CallbackResult, new();

public sealed class ProtocolCallbackHandler<T>(Action<T>? action) : ComplianceCallbackHandler<T>("ProtocolCallbackHandler", action)
    where T : CallbackResult, new();
