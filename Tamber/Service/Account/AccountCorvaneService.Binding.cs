/*
 * Binds and unbinds third-party, e-mail and phone accounts through the platform SDK, and opens the
 * user centre. Calls without UI end in processBindWithouUIResult, which stores the returned
 * account on success. Reports from the platform's panels go through TellBind, which passes the
 * account on without storing it. The binds without UI also note their account type, which a
 * following ForceMultipleBind reads to know what to repeat.
 */
using Ferrow;
using static Tamber.AccountInnerTools;

namespace Tamber;

// Binding and unbinding accounts of other providers, and the user centre.
public sealed partial class AccountCorvaneService
{
    /// <summary>A forced bind repeats the last one that was asked for.</summary>
    private AccountType _lastBindType;

    public void BindThirdPartyWithUI(AccountBindAccountDelegate? bindCallback, AccountPanelClosedDelegate? panelClosedCallback)
    {
        GLog.LogInfo("bind");
        // The number returned at once is just logged; the outcome of the bind arrives through the
        // callback.
        int answer = tamber.SdkBind(ret => InnerTools.TryInvoke(() => TellBind(ret, bindCallback)), WhenClosed(panelClosedCallback));
        GLog.LogDebug("SdkBind: " + answer);
    }

    public void BindThirdPartyWithoutUI(AccountType accountType, AccountBindWithoutUIAccountDelegate? callback)
    {
        GLog.LogInfo("ThirdPartyAuthBind: " + accountType);
        // Noted before the request goes out, so that a callback which answers a conflict with
        // ForceMultipleBind already finds the right type.
        _lastBindType = accountType;
        tamber.SdkAuthBindInterface(Convert(accountType), ret => processBindWithouUIResult(ret, "ThirdPartyAuthBind", callback));
    }

    /// <summary>
    /// Call it after a bind without UI. Until one has been made, the type sent is the enumeration's
    /// default value.
    /// </summary>
    public void ForceMultipleBind(bool force, AccountBindWithoutUIAccountDelegate? callback)
    {
        GLog.LogInfo("ForceMultipleBind");
        GLog.LogInfo($"User type: {_lastBindType}, force bind: {force}");
        tamber.SdkHandleMultipleBindError(Convert(_lastBindType), force,
            ret => processBindWithouUIResult(ret, "ForceMultipleBind", callback));
    }

    public void ForceMultipleBind(BindInfo? bindInfo, AccountBindWithoutUIAccountDelegate? callback)
    {
        GLog.LogInfo("ForceMultipleBind");
        // Without a bindInfo the SDK gets a blank choice, in which even the last bind type is not
        // filled in.
        HoxBindInfo choice = bindInfo is null
            ? new HoxBindInfo()
            : new HoxBindInfo { type = Convert(_lastBindType), force = bindInfo.force, password = bindInfo.password };
        tamber.SdkHandleMultipleBindError(choice, ret =>
        {
            GLog.LogInfo("ForceMultipleBind ret:" + ret);
            processBindWithouUIResult(ret, "ForceMultipleBind", callback);
        });
    }

    public void BindEmailWithoutUI(string? email, string? code, string? password, AccountBindWithoutUIAccountDelegate? callback)
    {
        GLog.LogInfo("BindEmailWithoutUI");
        // A forced bind that follows will be for e-mail, whatever type was bound before.
        _lastBindType = AccountType.Email;
        tamber.SdkEmailBindInterface(email, code, password, ret => processBindWithouUIResult(ret, "BindEmailWithoutUI", callback));
    }

    public void BindPhoneWithoutUI(string? mobile, string? code, AccountBindWithoutUIAccountDelegate? callback)
    {
        GLog.LogInfo("BindPhoneWithoutUI");
        _lastBindType = AccountType.Phone;
        tamber.SdkPhoneBindInterface(mobile, code, ret => processBindWithouUIResult(ret, "BindPhoneWithoutUI", callback));
    }

    /// <summary>
    /// Unbinding leaves _lastBindType alone: after BindPhoneWithoutUI and Unbind, a forced bind
    /// still concerns the phone.
    /// </summary>
    public void Unbind(AccountType accountType, AccountUnbindWithoutUIAccountDelegate? callback) =>
        tamber.SdkUnbindInterface(Convert(accountType), BeginUnbind("Unbind", callback));

    public void UnbindPhone(string? mobile, string? code, AccountUnbindWithoutUIAccountDelegate? callback) =>
        tamber.SdkUnbindPhoneInterface(mobile, code, BeginUnbind("UnbindPhone", callback));

    public void UnbindEmail(string? email, string? code, AccountUnbindWithoutUIAccountDelegate? callback) =>
        tamber.SdkUnbindEmailInterface(email, code, BeginUnbind("UnbindEmail", callback));

    /// <summary>
    /// There are two ways back to the caller. showUserCenterCallback hears whether the centre could
    /// be opened, while what the user does inside it arrives through the UserCenter object.
    /// </summary>
    public void ShowUserCenter(AccountShowUserCenterDelegate? showUserCenterCallback, AccountPanelClosedDelegate? panelClosedCallback)
    {
        GLog.LogInfo("ShowUserCenter");
        // BindAccountEvent is looked up at each report, so those who subscribe while the panel is
        // open are heard too.
        int answer = tamber.SdkShowUserCenter(new UserCenter(
            LogoutAction: RaiseLogout,
            BindIndependentAction: ret => TellBind(ret, BindAccountEvent is { } subscribers ? subscribers.Invoke : null),
            PanelClosedAction: () => panelClosedCallback?.Invoke()));

        // Any answer of zero or more counts as success, so 0 and 5 give the same result. Other
        // answers become account errors, with a message of its own for a user who is not logged
        // in.
        Result result = answer switch
        {
            >= 0 => new Result(ErrorCode.Success, "Show user center success", ""),
            ErrorCode.AccountNotLoggedIn => ConvertAccountError(answer, "user not logged in"),
            _ => ConvertAccountError(answer, "Show user center failed"),
        };
        if (result.IsSuccess)
            GLog.LogInfo("ShowUserCenter Success");
        else
            GLog.LogError("ShowUserCenter Failed");
        InnerTools.TryInvoke(() => showUserCenterCallback?.Invoke(result));
    }

    /// <summary>
    /// Runs as an argument of the SDK call, so the name is logged before the request is sent. The
    /// null check comes first because taking Invoke from a null delegate would throw.
    /// </summary>
    private Action<LoginResultRet> BeginUnbind(string name, AccountUnbindWithoutUIAccountDelegate? callback)
    {
        GLog.LogInfo(name);
        return ret => processBindWithouUIResult(ret, name, callback is null ? null : callback.Invoke);
    }

    private void processBindWithouUIResult(LoginResultRet ret, string name, AccountBindWithoutUIAccountDelegate? callback)
    {
        GLog.LogInfo($"{name}: {ret}");
        // On failure the stored record stays as it was, and the callback receives that record
        // together with the error. After success it receives the new one.
        if (ret.IsSuccess())
            _accountInfo = WithOpenId(Convert(ret));
        InnerTools.SafeInvoke(() => callback?.Invoke(InnerTools.ConvertToResult(ret), _accountInfo));
    }

    /// <summary>A bind in one of the platform's panels leaves the current record as it is.</summary>
    private void TellBind(BindLoginResultRet ret, AccountBindAccountDelegate? callback)
    {
        AccountInfo bound = WithOpenId(Convert(ret));
        // Status 0 means that the account was unbound; any other status is told as a bind. The
        // type passed on beside it comes from bindType, separately from the account record.
        BindOrUnbindOperation operation = ret.bindStatus == 0 ? BindOrUnbindOperation.Unbind : BindOrUnbindOperation.Bind;
        callback?.Invoke(InnerTools.ConvertToResult(ret), bound, Convert((HoxUserType)ret.bindType), operation);
    }

    /// <summary>
    /// Adapts the SDK's user-centre interface to three plain actions, so that the service decides
    /// what each report does. Each action runs under the SafeInvoke guard.
    /// </summary>
    private sealed record UserCenter(
        Action<Result> LogoutAction, Action<BindLoginResultRet> BindIndependentAction, Action PanelClosedAction) : IUserCenter
    {
        public void logoutCallback(CallbackResult ret)
        {
            GLog.LogInfo("logoutevent in IUserCenter, result:" + ret);
            InnerTools.SafeInvoke(() => LogoutAction(InnerTools.ConvertToResult(ret)));
        }

        public void bindCallback(BindLoginResultRet ret)
        {
            GLog.LogInfo("Show Independent Bind Panel in IUserCenter, result: " + ret);
            InnerTools.SafeInvoke(() => BindIndependentAction(ret));
        }

        /// <summary>
        /// The result is logged but not passed on, as a closed panel has no outcome to tell.
        /// </summary>
        public void closeCallback(CallbackResult ret)
        {
            GLog.LogInfo("UserCenter Panel Closed in IUserCenter, result: " + ret);
            InnerTools.SafeInvoke(PanelClosedAction);
        }
    }
}
