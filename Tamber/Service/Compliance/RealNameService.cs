using Ferrow;

namespace Tamber;

public delegate void ComplianceRealNameAuthEventHandler(Result result);

public delegate void FetchRealNameStateDelegate(Result result, RealNameState state);

public delegate void ComplianceRealNameAuthResultDelegate(int code, string? message);

public interface IRealNameService : IService
{
    /// <summary>The result of <see cref="AuthRealNameWithUI"/>.</summary>
    event ComplianceRealNameAuthEventHandler? RealNameAuthEvent;

    void FetchRealNameState(FetchRealNameStateDelegate? callback);

    void AuthRealNameWithUI();

    /// <summary>The same panel, with the result for this caller alone.</summary>
    void ComplianceRealNameAuth(ComplianceRealNameAuthResultDelegate? callback);
}

public sealed class RealNameService : IRealNameService
{
    private readonly MainSDK tamber = FerrowMgr.instance.SDK;

    public RealNameService() => KovaBridge.Call(RealNameMethodName.Init);

    public event ComplianceRealNameAuthEventHandler? RealNameAuthEvent;

    public void FetchRealNameState(FetchRealNameStateDelegate? callback)
    {
        GLog.LogInfo("FetchRealNameState");
        tamber.SdkIsVerified(Replies.Guarded<VerifiedResult>((result, ret) => callback?.Invoke(result, RealNameInnerTools.Convert(ret))));
    }

    public void AuthRealNameWithUI()
    {
        GLog.LogInfo("AuthRealNameWithUI");
        tamber.SdkRealNameAuth(Replies.Guarded<CallbackResult>((result, _) => RealNameAuthEvent?.Invoke(result)));
    }

    public void ComplianceRealNameAuth(ComplianceRealNameAuthResultDelegate? callback)
    {
        GLog.LogInfo("RequestComplianceRealNameAuth");
        tamber.SdkRealNameAuth(Replies.Guarded<CallbackResult>((result, _) => callback?.Invoke(result.Error, result.Message)));
    }

    private static class RealNameMethodName
    {
        internal const string Init = "registerRealName";
    }
}
