/*
 * Checks the facade MainSDK by reflection and by hand-written cases. FacadeRequests.ByOperation
 * holds a row for each operation, in the form "verb method arguments; ...", and Run turns such a
 * row into played replies, a PlayedCall and raised events. The broad tests go through the rows on
 * both protocol versions, and the others cover typed replies, time-outs, listeners and defaults. A
 * new public method on MainSDK needs a row in that table or a place among the device queries.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Device;
using Engine.Json;
using Ferrow;
using Tests.Kova;
using Xunit;
using static Tests.Services.ServiceSession;

namespace Tests.Services;

public sealed partial class FacadeTests : IDisposable
{
    private const string Secret = "hush-hush";

    /// <summary>These go past the bridge and send no packet.</summary>
    private static readonly string[] DeviceQueries =
        ["SdkFetchNetState", "SdkIsCharging", "SdkBatteryLevel", "SdkScreenBrightness", "SdkIsScreenAnomalous"];

    private readonly LogCapture _log = new();

    /// <summary>
    /// DeclaredOnly leaves out what MainSDK inherits, such as ToString, which would have no row in
    /// the table.
    /// </summary>
    private static IEnumerable<MethodInfo> Operations => typeof(MainSDK)
        .GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly).Where(m => !DeviceQueries.Contains(m.Name));

    public void Dispose() => _log.Dispose();

    /// <summary>
    /// Version 1 must send its packets as value trees and version 0 must not. What is sent and what
    /// is heard has to be the same for both.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void Every_operation_sends_its_request_and_hands_on_the_answer(int protocolVersion)
    {
        using var session = new ServiceSession(protocolVersion: protocolVersion);
        // Compares the two sets of names before anything is called, so a missing or outdated row
        // shows up as a difference in names and not as a failed lookup halfway through.
        Assert.Equal(FacadeRequests.ByOperation.Keys.Order(), Operations.Select(PlayedCall.KeyOf).Order());
        Assert.All(Operations, operation =>
        {
            (PlayedCall call, DevicePacket[] sent, int answers) = Run(session, operation, "{'code':7,'message':'played','fileCount':7}");

            Assert.Equal(FacadeRequests.ByOperation[PlayedCall.KeyOf(operation)], string.Join("; ", sent.Select(p => Describe(p, call.NameOf))));
            Assert.All(sent, packet => Assert.Equal(protocolVersion > 0, packet.IsValueTree));
            Assert.Equal(answers, call.Heard.Count);
            // Callbacks come in two shapes. A CallbackResult whose message is "played" must carry
            // 7 as its code, and anything else must have 7 as its second argument. A result that
            // lost its message falls into the second case and fails there.
            Assert.All(call.Heard, heard => Assert.Equal(7, heard[0] is CallbackResult { message: "played" } ret ? ret.code : heard[1]));
            // Results of synchronous operations are turned back into JSON and compared with the
            // played answer. Void operations return null and are skipped, and so are the two
            // record types, whose JSON need not equal the short reply.
            if (call.Returned is not (null or LoginResultFullRet or HoxLocationModel))
                Assert.Equal(SynchronousAnswer(operation).ToString(), JsonMapper.ToJsonData(call.Returned)!.ToString());
        });
        Assert.Empty(_log.Errors);
    }

    /// <summary>
    /// Passes the secret through arguments, replies, tracked events and an error, then searches the
    /// log and the stored files for it.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void No_secret_reaches_a_log_or_a_file(int protocolVersion)
    {
        using var session = new ServiceSession(protocolVersion: protocolVersion);
        LogUtils.DEBUG = true;
        // Stores two events that hold the secret, once as a nested field and once inside a plain
        // text. Run restarts the session with its files kept, so they are still there to be
        // searched at the end.
        session.Sdk.SdkTrackEvent("kept", Reply($"{{'form':{{'newPassword':'{Secret}'}}}}"));
        Tamber.Report.Service.ET.ReportTrackEventRapid("kept", $"token={Secret}");
        foreach (MethodInfo operation in Operations)
        {
            foreach (string code in (string[])["0", $"'{Secret}'"]) // the second reply is unreadable, and its error would quote it
            {
                Run(session, operation, $"{{'code':{code},'token':'{Secret}','successionCode':'{Secret}','userInfo':{{'accountCode':'{Secret}'}}}}",
                    name => SecretName().IsMatch(name) ? Secret : name);
            }
        }

        // Proves that the reply was logged at all and that its token was masked. Without this line
        // the next check would also pass if nothing had been written. The search for "kept" does
        // the same for the files.
        Assert.Contains(_log.Lines, line => line.Message.Contains("OnLoginCallBack:{\"code\":0,\"token\":\"***\""));
        Assert.DoesNotContain(_log.Lines, line => line.Message.Contains(Secret));
        Assert.Contains("kept", session.Files);
        Assert.DoesNotContain(Secret, session.Files);
    }

    /// <summary>
    /// Both protocol versions have to turn the same JSON into the same typed objects, including
    /// lists and records inside records.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void Nested_records_arrive_typed(int protocolVersion)
    {
        using var session = new ServiceSession(protocolVersion: protocolVersion);
        // The field "stranger" has no counterpart in the result and must not spoil the reading.
        // The second puid, 5,000,000,000, is larger than an Int32 can hold and so checks that the
        // number is read as 64 bits.
        session.Play(Reply("{'code':0,'token':'t','stranger':1,'userInfo':{'userType':5,'connectInfos':[{'puid':3},{'puid':5000000000}]}}"),
            "guestLoginInterface");
        // The reply is flat, but city, latitude and cityGeoNameId are expected inside Location,
        // while code and message stay on the result itself. The whole number 48 must arrive as the
        // double 48.0.
        session.Play(Reply("{'code':3,'message':'m','city':'c','latitude':48,'cityGeoNameId':9}"), "requestGetLocationByIp");
        LoginResultRet? login = null;
        LocationResult? place = null;
        session.Sdk.SdkGuestLoginInterface(ret => login = ret);
        session.Sdk.SdkGetLocationByIp(ret => place = ret);
        RunFrames();

        Assert.Equal((0, "t", HoxUserType.HoxUserTypeGoogle), (login!.code, login.token, login.userInfo!.userType));
        Assert.Equal([3, 5_000_000_000], login.userInfo.connectInfos!.Select(info => info.puid));
        Assert.Equal((3, "m", "c", 48.0, 9L), (place!.code, place.message, place.Location!.city, place.Location.latitude, place.Location.cityGeoNameId));
    }

    /// <summary>
    /// The cases are a code given as text, a number where orderId is read, and three replies that
    /// are not objects. Each must end as one callback with code 1000 and a message, plus one logged
    /// error that names the expected type. None may be dropped silently.
    /// </summary>
    [Theory]
    [InlineData("{'code':'0'}")]
    [InlineData("{'code':0,'orderId':5}")]
    [InlineData("[]")]
    [InlineData("'paid'")]
    [InlineData("null")]
    public void An_unreadable_reply_is_a_failure(string reply)
    {
        using var session = new ServiceSession();
        // Plays the method without an answer, so that registering succeeds and the callback hears
        // nothing but the event raised below.
        session.Play(null, "requestExtraBuyProductResult");
        var heard = new List<PayBuyProductResult>();
        session.Sdk.SdkRegisterExtraPayCallback(heard.Add);
        session.Raise("requestExtraBuyProductResult", reply);

        Assert.Equal(1000, Assert.Single(heard).code);
        Assert.NotEmpty(heard[0].message!);
        Assert.Contains(nameof(PayBuyProductResult), Assert.Single(_log.Errors));
    }

    /// <summary>
    /// Sets four calls against four kinds of trouble: a method that was not played, one that stays
    /// silent, and two whose packets fail. The guest login is never called back although its
    /// failure is logged, whereas SdkInit hears "5 x".
    /// </summary>
    [Fact]
    public void Silence_ends_in_a_time_out_and_only_the_start_hears_of_a_failed_packet()
    {
        using var session = new ServiceSession();
        using var bridge = new BridgeSession();
        session.Device.Play("requestOnExit", DeviceReply.Silence);
        var broken = new DeviceReply { Code = 5, FailureText = "x" };
        session.Device.Play("guestLoginInterface", broken);
        session.Device.Play("requestSDKInit", broken);
        var heard = new List<string>();
        // Takes the base type, so one function serves callbacks of several result types. Writing
        // down the runtime type shows that a failure still arrives as the operation's own result,
        // such as OnExitResult.
        void Note(CallbackResult ret) => heard.Add($"{ret.GetType().Name} {ret.code} {ret.message}");

        session.Sdk.SdkQueryProducts([], Note);
        session.Sdk.SdkOnExit(Note);
        session.Sdk.SdkGuestLoginInterface(Note);
        session.Sdk.SdkInit(Note);
        RunFrames();
        // The first RunFrames delivers what is already decided. After the clock has moved, the
        // silent request times out with -321, which is why OnExit is called second but heard last.
        bridge.Time.Advance(62);
        RunFrames();

        Assert.Equal(["QueryProductResult -9999 method invalid", "CallbackResult 5 x", "OnExitResult -321 Kvb - request time out"], heard);
        Assert.Equal(["[KovaBridge]:接口访问失败 5 x", "[KovaBridge]:接口访问失败 5 x"], bridge.Log.Errors);
    }

    /// <summary>
    /// Starts twice, with the first attempt set to fail. The failure must report no packets and
    /// leave the data link on. The success must have adopted the negotiated version and sent both
    /// reports by the time its callback runs.
    /// </summary>
    [Fact]
    public void A_successful_start_negotiates_and_reports_before_it_calls_back()
    {
        using var session = new ServiceSession(new DeviceSettings { InitFailures = 1 });
        session.Device.NegotiatedVersion = 0;
        var seen = new List<string>();
        for (int attempt = 0; attempt < 2; attempt++)
        {
            // Taking the packets inside the callback shows what went out before it ran. The
            // TakeSent on the next line removes what Initialize sent at once, so that the callback
            // sees just what followed.
            Tamber.GameSDK.Instance.Initialize(result => seen.Add($"{result.Error} {BridgeCore.EnableDataLink} {session.TakeSent()}"));
            session.TakeSent();
            RunFrames(1);
        }

        Assert.Equal(
        [
            "-901003 True ",
            "0 False send requestSdkMonitorEvent data{event=tamber_unity_sdk_init category{is_from_unity3=true package_name=host.player "
            + "app_version=1.0.0 sdk_version=2024.3.7.3} metric=null extra=null}; send requestTrackSDKEvent eventName=tamber_version_upload "
            + "eventParams{platform=unity component_name=unity component_version=2024.3.7.3 game_version=1.0.0}",
        ], seen);
    }

    /// <summary>
    /// A second login replaces both callbacks of the first, so "first" must not appear in the list.
    /// The binds show when a listener is dropped after its event.
    /// </summary>
    [Fact]
    public void Listeners_are_replaced_and_removed_by_the_right_events()
    {
        using var session = new ServiceSession();
        session.Play(null, "requestLogin", "authBindInterface", "authBindInterfaceResult", "emailBindNoUIInterface", "emailBindNoUIInterfaceResult");
        var heard = new List<string>();
        session.Sdk.SdkLogin(_ => heard.Add("first"), _ => heard.Add("first closed"));
        session.Sdk.SdkLogin(_ => heard.Add("second"), _ => heard.Add("second closed"));
        session.Sdk.SdkEmailBindInterface("e", "c", "p", _ => heard.Add("e-mail"));
        // Registers a new listener for the same event from inside the callback. The old one has to
        // be removed before the callback runs, or the removal would take the new one with it and
        // "bind again" would not be heard.
        session.Sdk.SdkAuthBindInterface(HoxUserType.HoxUserTypeGoogle, _ =>
        {
            heard.Add("bind");
            session.Sdk.SdkAuthBindInterface(HoxUserType.HoxUserTypeGoogle, _ => heard.Add("bind again"));
        });

        foreach (string name in (string[])["requestLoginResult", "requestLoginPanelClosedResult", "emailBindNoUIInterfaceResult"])
            session.Raise(name, "{}");
        // Raises the event three times for two listeners: the first gives "bind", the second "bind
        // again", and the third must find nobody listening.
        for (int i = 0; i < 3; i++)
            session.Raise("authBindInterfaceResult", "{}");

        Assert.Equal(["second", "second closed", "e-mail", "bind", "bind again"], heard);
    }

    /// <summary>
    /// Shows how null and empty arguments shape a packet. A null extraInfo becomes an empty text in
    /// one overload of SdkGetZonesList and stays null in the one with a timeout, a null event body
    /// is left out altogether, and empty tags send no packet.
    /// </summary>
    [Fact]
    public void What_is_absent_changes_the_request()
    {
        using var session = new ServiceSession();
        session.Play(Reply("{}"), "requestBulletins", "requestHoxUploadFile");
        MainSDK sdk = session.Sdk;
        (Action Call, string Sent)[] cases =
        [
            (() => sdk.SdkGetZonesList("a", "v", null), "ask requestZoneList accessToken=a gameVersion=v extraInfo="),
            (() => sdk.SdkGetZonesList("a", "v", null, 0, null), "ask requestZoneListWithTimeout accessToken=a gameVersion=v timeout=0 extraInfo=null"),
            (() => sdk.SdkGetServersAndRolesList("a", "v", null, extraInfo: "x"), "ask requestServerAndRoleWithExtraInfo accessToken=a gameVersion=v extraInfo=x"),
            (() => sdk.SdkGetRolesList("a", null), "ask requestRoleList accessToken=a"),
            (() => sdk.SdkGetBulletins(null, "en", null, 3, null), "ask requestBulletins data{serverId= zoneId= language=en scene=3 roleId=}"),
            (() => sdk.SdkUploadFile("p", null, null, null, null), "ask requestHoxUploadFile data{path=p type= scene= params=}"),
            (() => sdk.SdkShowWebViewController("t", ""), "ask requestShowWebViewController data{title=t url= fromSource= orientation=0}"),
            (() => sdk.SdkTrackEvent("e", null), "send requestTrackEvent eventName=e"),
            (() => sdk.SdkLogException("n", "r", "s"), "send requestHoxLogException name=n reason=r stack=s"),
            (() => sdk.SdkAddTags([]), ""),
            (() => sdk.SdkAddTagsByJson(""), ""),
        ];
        Assert.All(cases, c =>
        {
            c.Call();
            // TakeSent also empties the list of packets, so each case is compared with its own
            // packets and not with those of earlier cases.
            Assert.Equal(c.Sent, session.TakeSent());
        });
    }

    [Fact]
    public void Synchronous_results_have_their_defaults_and_their_kinds()
    {
        using var session = new ServiceSession();
        MainSDK sdk = session.Sdk;
        // Nothing has been played yet, so these are the values returned when the device gives no
        // answer. SdkIsOxleyPay stands out because its default is true.
        Assert.Equal((true, false, "", null), (sdk.SdkIsOxleyPay(), sdk.SdkIsFirstLogin(), sdk.SdkGetSecureHeaders(), sdk.SdkGetLoginResult().token));

        // The number 12 is accepted where a text, a long or a double is wanted, but not as a
        // channel or as a login state. Those calls throw instead of falling back to their
        // defaults.
        session.Play(12, "getChannel", "requestDeviceId", "getLaunchTimeStamp", "getCurrentWindowBrightness", "requestLoginState");
        Assert.Equal(("12", 12L, 12.0), (sdk.SdkGetDeviceId(), sdk.SdkGetLaunchTimeStamp(), sdk.SdkCurrentWindowBrightness()));
        Assert.Throws<InvalidCastException>(sdk.SdkGetChannel);
        Assert.Throws<InvalidCastException>(() => sdk.SdkGetLoginState());
        Assert.Throws<InvalidCastException>(() => sdk.SdkSwitchLogin(new HoxSwitchData(), null));
    }

    /// <summary>
    /// Chooses the answer by return type. SdkIsOxleyPay defaults to true and is therefore played as
    /// false, so a returned default cannot be mistaken for the played answer.
    /// </summary>
    private static JsonValue SynchronousAnswer(MethodInfo operation) => Type.GetTypeCode(operation.ReturnType) switch
    {
        TypeCode.Boolean => operation.Name.Contains("Oxley") ? new JsonValue(false) : new JsonValue(true), // never the default
        TypeCode.String => new JsonValue("played"),
        TypeCode.Object => Reply($"{{'token':'{Secret}'}}"),
        _ => new JsonValue(42),
    };

    /// <summary>Plays every target of the operation's row, raises every event of it, and counts the answers that went out.</summary>
    private static (PlayedCall Call, DevicePacket[] Sent, int Answers) Run(
        ServiceSession session, MethodInfo operation, string reply, Func<string, string>? text = null)
    {
        // Splits a row such as "listen a; send b x" into steps. Index 0 of a step is the verb and
        // index 1 the device method.
        string[][] steps = [.. FacadeRequests.ByOperation[PlayedCall.KeyOf(operation)].Split("; ").Select(step => step.Split(' '))];
        foreach (string[] step in steps)
            session.Play(step[0] == "sync" ? SynchronousAnswer(operation) : Reply(reply), step[1]);
        // Restarts after the replies are set and before the call, then throws away the packets the
        // restart itself sent, so that the row is compared with the operation's packets alone.
        session.Restart(new DeviceSettings { KeepsFiles = true });
        session.TakePackets();

        var call = new PlayedCall(session.Sdk, operation, text);
        DevicePacket[] sent = session.TakePackets();
        foreach (string[] step in steps.Where(step => step[0] == "listen"))
            session.Device.RaiseEvent(step[1], Reply(reply));
        // Callbacks wait in the main thread's queue, so they must be drained before the caller
        // looks at what was heard. The count returned covers "listen" and "ask" steps, because
        // "send" and "sync" bring no callback.
        Engine.MainThreadQueue.Drain();
        return (call, sent, steps.Count(step => step[0] is "listen" or "ask"));
    }

    /// <summary>
    /// The end anchor belongs to "code" alone: accountCode counts as a secret, but smsCodeType does
    /// not, while password, token and cdKey match anywhere in a name.
    /// </summary>
    [GeneratedRegex("password|token|code$|cdKey", RegexOptions.IgnoreCase)]
    private static partial Regex SecretName();
}
