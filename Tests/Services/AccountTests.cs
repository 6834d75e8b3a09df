/*
 * Checks the account service against a played device. A test puts replies into a ServiceSession,
 * calls IAccountCorvaneService, lets frames run or raises a device event, and then compares the
 * packets sent with the results heard. The login and logout listeners set up in the constructor
 * write to the same list of events as the callbacks inside the tests, so one list shows what was
 * answered and in which order. Replies have to be played before the call that needs them.
 */
using System.Reflection;
using Device;
using Ferrow;
using Tamber;
using Xunit;
using static Tests.Services.ServiceSession;

namespace Tests.Services;

public sealed class AccountTests : IDisposable
{
    private const string Secret = "hush-hush";

    /// <summary>
    /// Field initialisers run from top to bottom, so the session exists before Account.Service is
    /// read two fields below. Keep that order when adding a field.
    /// </summary>
    private readonly ServiceSession _session = new();
    private readonly LogCapture _log = new();
    private readonly IAccountCorvaneService _accounts = Account.Service;
    /// <summary>
    /// One line of text per answer, in order of arrival. The expected lists compare the whole
    /// content, so a surplus answer fails a test just as a missing one does.
    /// </summary>
    private readonly List<string> _events = [];

    public AccountTests()
    {
        // A failed login brings no info, and the account type then prints as nothing. That is why
        // expected lines such as "login -105024 " end in a space.
        _accounts.LoginEvent += (result, info) => _events.Add($"login {result.Error} {info?.AccountType}");
        _accounts.LogoutEvent += result => _events.Add($"logout {result.Error}");
    }

    public void Dispose()
    {
        _log.Dispose();
        _session.Dispose();
    }

    /// <summary>The service calls the facade with arguments in another order here and there. Enumerations are played as 2.</summary>
    [Theory]
    [InlineData("LoginWithoutUI", "authLoginInterfaceResult", "authLoginInterface type=accountType")]
    [InlineData("LoginWithToken", "requestLoginResult", "requestLoginWithToken userType=accountType token")]
    [InlineData("LoginWithAccountCode", "accountCodeLoginInterfaceResult", "accountCodeLoginInterface accountCode accountPassword")]
    [InlineData("LoginWithPassword", "loginWithPasswordInterfaceResult", "loginWithPasswordInterface userType=accountType account password")]
    [InlineData("LoginWithPhone", "phoneLoginInterfaceResult", "phoneLoginInterface mobile code")]
    [InlineData("LoginWithSuccessionCode", "successionLoginInterfaceResult", "successionLoginInterface successionId=successionID successionCode")]
    [InlineData("BindThirdPartyWithoutUI", "authBindInterfaceResult", "authBindInterface type=accountType")]
    [InlineData("BindEmailWithoutUI", "emailBindNoUIInterfaceResult", "emailBindNoUIInterface email code password")]
    [InlineData("BindPhoneWithoutUI", "phoneBindNoUIInterfaceResult", "phoneBindNoUIInterface mobile code")]
    [InlineData("Unbind", null, "unBindInterface type=accountType")]
    [InlineData("UnbindPhone", "unBindPhoneInterfaceResult", "unBindPhoneInterface mobile code")]
    [InlineData("UnbindEmail", "unBindEmailInterfaceResult", "unBindEmailInterface email code")]
    [InlineData("GetHistoryUsers", null, "historyUsersInterface")]
    [InlineData("ResetGuest", null, "requestReleaseGuest")]
    [InlineData("GenerateSuccessionCode", null, "createSuccessionCodeInterface successionCode")]
    [InlineData("ChangeSuccessionCode", "changeSuccessionCodeInterfaceResult", "changeSuccessionCodeInterface successionCode")]
    [InlineData("QuerySuccessionCode", null, "querySuccessionCodeInterface")]
    [InlineData("QueryAllOSAccountsList", null, "queryAllOSAccountsList")]
    [InlineData("QueryOpenIDByUserID", null, "querySdkOpenId userId=userID")]
    [InlineData("CreateAccountCode", null, "createAccountCodeInterface accountCode accountPassword")]
    [InlineData("ModifyAccountPassword", "modifyAccountPasswordInterfaceResult", "modifyAccountPasswordInterface newAccountPassword oldAccountPassword")]
    [InlineData("SendEmailCode", "emailSendCodeInterfaceResult", "emailSendCodeInterface email emailType=type")]
    [InlineData("RegisterAccount", "registerAccountResult", "registerAccountInterface userType=accountType account code password")]
    [InlineData("IsAccountRegistered", null, "isAccountRegisteredInterface userType=accountType account")]
    [InlineData("SendSMSCode", "sendSMSCodeInterfaceResult", "getSMSCodeInterface mobile smsCodeType=type")]
    [InlineData("ModifyPassword", "modifyPasswordInterfaceResult", "modifyPasswordInterface userType=accountType account code password")]
    [InlineData("ModifyAccount", null, "modifyAccountInterface account password")]
    [InlineData("QRCodeAuthLogin", "scanQRCodeLoginResult", "requestScanQRCodeLogin")]
    [InlineData("CancelLogoff", null, "cancelLogoffInterface")]
    [InlineData("passCancelLogoffInterface", null, "passCancelLogoffInterface")]
    [InlineData("FetchInfoForInferUserAge", null, "judgeAgeGateInterface")]
    [InlineData("ShowAgeGatePanel", "ageGateResult", "ageGateInterface")]
    [InlineData("QueryIsCookieUsed", null, "queryCookieSwitchStatusInterface")]
    [InlineData("ModifyCookieUseStatus", null, "modifyCookieSwitchStatusInterface status=useCookie")]
    [InlineData("GetLoginRecordForCloudGame", null, "getLoginResultForCloudGame targetDeviceId")]
    public void An_operation_sends_its_arguments_and_is_answered_once(string name, string? resultEvent, string request)
    {
        // The secret sits in three fields of the reply, so a log line that quoted the reply
        // without masking it would be caught below. Debug logging is switched on next, because the
        // check means little while such lines are not written.
        const string reply = $"{{'code':0,'token':'{Secret}','successionCode':'{Secret}','accountCode':'{Secret}'}}";
        (LogUtils.DEBUG, GLog.Level) = (true, LogLevel.Debug);
        // The first word of the request column is the device method, and the words after it are
        // its arguments. "modifyCookieSwitchStatusInterface status=useCookie" therefore plays the
        // first word, and expects the argument status to carry the value made for the parameter
        // useCookie.
        _session.Play(Reply(reply), request.Split(' ')[0], resultEvent ?? "");
        MethodInfo operation = typeof(IAccountCorvaneService).GetMethod(name)!;

        // Constructing the PlayedCall already invokes the operation, so the replies must be in
        // place by now and the packets can be taken straight after.
        var call = new PlayedCall(_accounts, operation);
        // A row without a result event expects a single "ask", answered by the reply itself. A row
        // with one expects a "listen" before the "send", since an answer that came before the
        // listener would be lost.
        Assert.Equal(resultEvent is null ? $"ask {request}" : $"listen {resultEvent}; send {request}",
            string.Join("; ", _session.TakePackets().Select(packet => Describe(packet, call.NameOf))));
        _session.Raise(resultEvent ?? "nothing", reply);

        // Some operations answer through a callback argument and others through LoginEvent or
        // LogoutEvent. Adding both counts and expecting 1 covers either way, and also fails if an
        // operation answers through both.
        Assert.Equal(1, call.Heard.Count(heard => heard[0] is Result { IsSuccess: true }) + _events.Count);
        Assert.DoesNotContain(_log.Lines, line => line.Message.Contains(Secret));
        Assert.Empty(_log.Errors);
    }

    /// <summary>
    /// Sends failures of several kinds at an existing guest login and then ends it with a logout
    /// that itself fails. The list at the end holds the answers in order.
    /// </summary>
    [Fact]
    public void Only_a_successful_login_or_bind_replaces_the_record_and_any_logout_empties_it()
    {
        // Asking for the state before a login must be answered without a packet to the device,
        // hence the empty text on the next line.
        Assert.False(_accounts.HasLogined);
        Assert.Equal("", _session.TakeSent());
        AccountInfo guest = LogIn();
        Assert.True(_accounts.HasLogined);

        _accounts.LoginWithoutUI(AccountType.CloudGame);
        RunFrames();
        _accounts.LoginWithoutUI(AccountType.Auto);
        _accounts.LoginWithToken(AccountType.Google, "t");
        // The code is the text '0' and not the number 0, so the reply does not pass for a success:
        // it is heard as "login 1000 " and the record stays.
        _session.Raise("requestLoginResult", "{'code':'0','token':'other'}");
        _accounts.Unbind(AccountType.Google, (result, info) => _events.Add($"unbind {result.Error} {info == guest}"));
        _accounts.BindThirdPartyWithUI((result, info, type, operation) =>
            _events.Add($"bind {result.Error} {type} {operation} {info.OpenID == guest.OpenID} {info.BindedUserInfoCollection![0].AccountType}"), null);
        RunFrames();
        // Compares references: after the calls above, the record must still be the very object
        // that the first login returned.
        Assert.Same(guest, _accounts.GetLoginRecord());

        // The device refuses the logout with -103001. The listener hears that code, and yet the
        // token is gone afterwards, although GetLoginRecord still returns an object and not null.
        _session.Play(Reply("{'code':-103001}"), "requestLogout");
        _accounts.Logout();
        RunFrames();
        Assert.Null(_accounts.GetLoginRecord().Token);
        Assert.Equal(
        [
            "login 0 Guest", "login -105024 ", "login -9999 ", "login -105024 ", "login 1000 ", "unbind -9999 True",
            "bind 0 Pass Bind True Pass", "logout -103001",
        ], _events);
    }

    [Fact]
    public void The_guest_is_the_same_in_the_next_run_and_his_token_is_not()
    {
        AccountInfo first = LogIn();
        // Keeping the files plays a second run on the same device. The login state is lost, while
        // the guest's IDs come back from what was stored, and IsRegister turns from true to false
        // because the guest is no longer new.
        _session.Restart(new DeviceSettings { KeepsFiles = true });
        Assert.False(_session.Sdk.SdkGetLoginState());
        AccountInfo second = LogIn();

        Assert.Equal((first.OpenID, first.UserID, true, false), (second.OpenID, second.UserID, first.IsRegister, second.IsRegister));
        Assert.NotEqual(first.Token, second.Token);
        // The open ID has to be in the stored files, or the guest could not return. The token must
        // not be there, which fits its being different in each of the two runs.
        Assert.Contains(first.OpenID!, _session.Files);
        Assert.DoesNotContain(second.Token!, _session.Files);
    }

    /// <summary>
    /// Zero and positive answers both become 0, so 3 is reported as success, while a negative
    /// answer such as -109800 is handed on unchanged.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 0)]
    [InlineData(-109800, -109800)]
    [InlineData(-1, -1)]
    public void The_user_centre_opens_unless_the_answer_is_negative_and_its_logout_keeps_the_record(int answer, int expected)
    {
        AccountInfo guest = LogIn();
        // Drops the "login 0 Guest" that LogIn has just caused, so that the expected list starts
        // with the user centre.
        _events.Clear();
        _session.Play(answer, "requestShowUserCenter");
        _accounts.BindAccountEvent += (_, _, type, operation) => _events.Add($"{operation} {type}");
        _accounts.ShowUserCenter(result => _events.Add($"shown {result.Error}"), () => _events.Add("closed"));
        // Type 5 with status 0 is heard as "Unbind Google". The two events after it give "logout
        // 0", through the listener from the constructor, and "closed".
        _session.Raise("bindInUserCenterResult", "{'bindType':5,'bindStatus':0}");
        _session.Raise("requestLogoutResult", "{}");
        _session.Raise("requestManagementPanelClosedResult", "{}");

        Assert.Equal([$"shown {expected}", "Unbind Google", "logout 0", "closed"], _events);
        Assert.Same(guest, _accounts.GetLoginRecord());
    }

    [Fact]
    public void A_forced_bind_repeats_the_last_type()
    {
        // The forced bind may go out through either of two device methods, depending on whether it
        // is given a flag or a BindInfo, so both are played here along with the result event.
        _session.Play(Reply("{}"), "handleBindErrorInterface", "handleForceBindErrorInterface", "handleForceBindErrorInterfaceResult");
        _accounts.BindEmailWithoutUI("e", "c", "p", null);
        _accounts.ForceMultipleBind(true, null);
        _accounts.ForceMultipleBind(new BindInfo { password = "p" }, null);
        _accounts.ForceMultipleBind(null, null);
        // A described packet reads "verb method arguments", and splitting it into three parts
        // leaves the arguments at index 2. Packets without parameters have no third part and are
        // filtered out first. The e-mail bind leaves type 17 behind, which the flag and the
        // BindInfo both reuse, whereas a null BindInfo sends type 0.
        Assert.Equal(["type=17 force=true", "userType=17 force=false password=p", "userType=0 force=false password=null"],
            _session.TakePackets().Where(packet => packet.Parameters is not null).Select(packet => Describe(packet).Split(' ', 3)[2]));
    }

    [Fact]
    public void Only_the_types_that_both_generations_have_are_converted()
    {
        // Range takes a start and a count, so Range(19, 6) means 19 to 24. A shared number keeps
        // its value in both directions. Others, such as 12, become -1 as an AccountType and 0 as a
        // HoxUserType. The loop runs past both ends to cover negative and too large numbers.
        int[] shared = [.. Enumerable.Range(1, 11), 15, 16, 17, .. Enumerable.Range(19, 6), 27, 28, 98, 100];
        for (int number = -2; number < 110; number++)
        {
            Assert.Equal(shared.Contains(number) ? number : -1, (int)AccountInnerTools.Convert((HoxUserType)number));
            Assert.Equal(shared.Contains(number) ? number : 0, (int)AccountInnerTools.Convert((AccountType)number));
        }
    }

    /// <summary>
    /// Logs in through the panel without a callback. The answer arrives while frames run, so the
    /// record may be read only after RunFrames, and LoginEvent adds "login 0 Guest" to the events
    /// of the running test.
    /// </summary>
    private static AccountInfo LogIn()
    {
        Account.Service.LoginWithUI(null);
        RunFrames();
        return Account.Service.GetLoginRecord();
    }
}
