/*
 * Turns the JSON replies to the account service's own requests into typed results and passes them
 * to whichever callback is set in the matching field.
 */
using System.Globalization;
using Engine.Json;
using Ferrow;

namespace Tamber;

public static class AccountConstants
{
    public const string MethodGetLoginResultForCloudGame = "getLoginResultForCloudGame";
    public const string MethodLoginWithToken = "requestLoginWithToken";
    public const string SDKLoginResult = SDKResultName.SDKLoginResult;
}

/// <summary>Takes the answers to the two requests that the account service sends itself. Their time-outs reach nobody.</summary>
public sealed class AccountCallbackHandler : BridgeCallBack
{
    public AccountLoginRecordForCloudGame? LoginRecordForCloudGameCallback;
    public Action<LoginResultRet>? LoginCallback;

    public void HandleLoginResult(JsonValue? json) => SdkUtil.InvokeAction(LoginCallback, SdkUtil.ReadReply<LoginResultRet>(json));

    public void HandleGetLoginRecordForCloudGame(JsonValue? json)
    {
        // Read before the account, so that an unreadable account can still correct the result
        // below.
        Result? result = InnerTools.ConvertJsonToResult(json);
        AccountInfoForCloudGame account;
        try
        {
            // A missing user type becomes None and a missing token an empty text; neither counts
            // as an error.
            account = new AccountInfoForCloudGame
            {
                AccountType = json?["userType"] is { } type
                    ? AccountInnerTools.Convert((HoxUserType)int.Parse(type.ToString(), CultureInfo.InvariantCulture))
                    : AccountType.None,
                Token = json?["token"]?.ToString() ?? "",
            };
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            GLog.LogDebug("HandleGetLoginRecordForCloudGame:" + error.Message);
            GLog.LogException(error);
            account = new AccountInfoForCloudGame();
            // A user type such as "abc" or 99999999999 cannot be parsed. A reported success then
            // becomes a failure, while a reply that had already failed keeps its own error.
            if (result is { IsSuccess: true })
                result = InnerTools.ConvertToResult(SdkUtil.Unreadable<CallbackResult>());
        }
        InnerTools.SafeInvoke(() => LoginRecordForCloudGameCallback?.Invoke(result, account));
    }
}
