/*
 * Reads and changes the cookie setting that the device side keeps. The constructor registers the
 * module; each operation then sends one bridge call with a handler that reads the reply into a
 * typed record, and Replies.Guarded links that record to the caller's delegate. Nothing is cached
 * here, so a query goes to the device side each time.
 */
using Engine.Json;
using Ferrow;

namespace Tamber;

public delegate void ComplianceQueryIsCookieUsedDelegate(Result result, bool isUsed);

public delegate void ComplianceModifyCookieUseStatusDelegate(Result result);

public interface ICookieService : IService
{
    void QueryIsCookieUsed(ComplianceQueryIsCookieUsedDelegate? callback);

    void ModifyCookieUseStatus(bool useCookie, ComplianceModifyCookieUseStatusDelegate? callback);
}

public sealed class CookieService : ICookieService
{
    private const string Init = "registerCookie";
    private const string SdkQueryIsCookieUsed = "complianceQueryCookieSwitchStatusInterface";
    private const string SdkModifyCookieUseStatus = "complianceModifyCookieSwitchStatusInterface";

    public CookieService() => KovaBridge.Call(Init);

    public void QueryIsCookieUsed(ComplianceQueryIsCookieUsedDelegate? callback)
    {
        GLog.LogInfo("QueryIsCookieUsed");
        // Logs the name of the constant, not the bridge method it holds, so renaming the constant
        // changes the debug log.
        LogUtils.D(nameof(SdkQueryIsCookieUsed));
        var answer = Replies.Guarded<QueryIsCookieUsedResult>((result, ret) => callback?.Invoke(result, ret.status));
        KovaBridge.Call(SdkQueryIsCookieUsed, null, new CookieCallbackHandler<QueryIsCookieUsedResult>(answer));
    }

    public void ModifyCookieUseStatus(bool useCookie, ComplianceModifyCookieUseStatusDelegate? callback)
    {
        GLog.LogInfo("ModifyCookieUseStatus, useCookie: " + useCookie);
        LogUtils.D(nameof(SdkModifyCookieUseStatus));
        // The caller needs only the Result, so the base record is enough and is itself discarded.
        // The callback does not repeat the new setting.
        var answer = Replies.Guarded<CallbackResult>((result, _) => callback?.Invoke(result));
        KovaBridge.Call(SdkModifyCookieUseStatus, new JsonValue { ["status"] = useCookie },
            new CookieCallbackHandler<CallbackResult>(answer));
    }
}
