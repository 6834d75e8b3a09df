/*
 * Calls a LocalDevice through KovaBridge and checks packets, answers, failures and time-outs. A
 * BridgeSession sets up protocol version and clock, the device is told how to reply to a target,
 * and the outcomes are noted as text. Answers of the device wait for RunFrame. The bridge is
 * static and remembers which targets it has asked about, so each test takes names from
 * BridgeSession.NewName.
 */
using Device;
using Engine;
using Engine.Json;
using Ferrow;
using Xunit;

namespace Tests.Kova;

public sealed class CallTests
{
    /// <summary>
    /// Keys out of alphabetical order, numbers on both sides of the Int32 limit, a whole Double and
    /// nested empty values: what a careless conversion would change.
    /// </summary>
    private const string AllKinds =
        "{\"b\":2147483647,\"a\":2147483648,\"n\":null,\"d\":3.0,\"t\":\"\\\"é\",\"f\":false,\"l\":[1,[],{\"x\":-0.5}]}";

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void A_call_gets_the_same_value_in_both_forms(int protocolVersion)
    {
        using var session = new BridgeSession(protocolVersion);
        string target = BridgeSession.NewName();
        session.Device.Serve(target, parameters => parameters);

        List<string> outcomes = session.Call(target, JsonValue.Parse(AllKinds));
        Assert.Empty(outcomes); // never inside the call
        session.RunFrame();
        // One frame is enough for the answer; the second would reveal an answer delivered twice.
        session.RunFrame();
        Assert.Equal(["success " + AllKinds], outcomes);

        IReadOnlyList<DevicePacket> received = session.Device.TakeReceived();
        // The first call to a target is preceded by the question whether the device has it.
        Assert.Equal(["checkMethodEnable", target], received.Select(p => p.Target));
        // Version 1 sends parameters as a tree of values, version 0 sends them as text.
        Assert.All(received, p => Assert.Equal(protocolVersion > 0, p.IsValueTree));
        Assert.Equal(AllKinds, received[1].Parameters!.ToJson());

        session.Call(target);
        // The target is known by now, so the call is the only packet. Its callback id is drawn
        // just before its message id, hence the difference of 1.
        DevicePacket second = Assert.Single(session.Device.TakeReceived());
        Assert.Equal(second.CallbackId + 1, second.MessageId);
        Assert.Null(second.Parameters);
        Assert.Empty(session.Log.Errors);
    }

    /// <summary>
    /// Both forms must give the same .NET type: 2147483648 no longer fits an int and is expected as
    /// a long, and 2.0 stays a double.
    /// </summary>
    [Theory]
    [InlineData(1, "2147483647", 2147483647)]
    [InlineData(0, "2147483647", 2147483647)]
    [InlineData(1, "2147483648", 2147483648L)]
    [InlineData(0, "2147483648", 2147483648L)]
    [InlineData(1, "\"x\"", "x")]
    [InlineData(0, "2.0", 2.0)]
    [InlineData(1, "2.0", 2.0)]
    [InlineData(0, "true", true)]
    [InlineData(1, "null", null)]
    [InlineData(0, "null", null)]
    public void A_synchronous_call_gives_a_plain_value(int protocolVersion, string answer, object? expected)
    {
        using var session = new BridgeSession(protocolVersion);
        string target = BridgeSession.NewName();
        session.Device.Serve(target, _ => JsonValue.Parse(answer));
        Assert.Equal(expected, KovaBridge.CallSync(target, null));
    }

    /// <summary>
    /// Unreadable text, no answer and a failure all give null to the caller. For the failure, code
    /// and reason are found only in the log.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void A_broken_synchronous_answer_gives_nothing(int protocolVersion)
    {
        using var session = new BridgeSession(protocolVersion);
        string target = BridgeSession.NewName();
        session.Device.Play(target, new DeviceReply { RawText = "{not json" });
        Assert.Null(KovaBridge.CallSync(target, null));
        session.Device.Play(target, DeviceReply.Silence);
        Assert.Null(KovaBridge.CallSync(target, null));
        session.Device.Play(target, new DeviceReply { Code = 7, FailureText = "no" });
        Assert.Null(KovaBridge.CallSync(target, null));
        Assert.EndsWith("{code:7],failMsg:no}", session.Log.Errors.Last());
    }

    /// <summary>
    /// A timeout of 0 stands for the default, here 10 seconds; other values are milliseconds, so
    /// 2500 is 2.5 seconds.
    /// </summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(2500, 2.5)]
    public void Silence_ends_in_one_timeout_on_the_main_thread(long timeout, double seconds)
    {
        using var session = new BridgeSession();
        string target = BridgeSession.NewName();
        // The answer is due 5 seconds after the limit, so it exists but comes too late.
        session.Device.Play(target, new DeviceReply { Data = 1, Delay = TimeSpan.FromSeconds(seconds + 5) });

        List<string> outcomes = session.Call(target, timeout: timeout);
        session.Time.Advance(seconds);
        session.RunFrame();
        Assert.Empty(outcomes); // exactly the time is not too long

        session.Time.Advance(1.001);
        Assert.Empty(outcomes); // the timer's thread only queues it
        session.RunFrame();
        Assert.Equal(["timeout"], outcomes);

        // Goes far past the delayed answer, which must be dropped because the call has already
        // ended.
        session.Time.Advance(60);
        session.RunFrame();
        session.RunFrame();
        Assert.Equal(["timeout"], outcomes);
    }

    [Fact]
    public void The_default_timeout_can_be_changed_but_not_to_nothing()
    {
        using var session = new BridgeSession();
        string target = BridgeSession.NewName();
        session.Device.Play(target, DeviceReply.Silence);
        try
        {
            KovaBridge.setCallBackTimeout(60000);
            // Refused values are logged and leave the 60 seconds in force, as the wait below
            // shows.
            KovaBridge.setCallBackTimeout(0);
            KovaBridge.setCallBackTimeout(-5);
            Assert.Equal(2, session.Log.Errors.Count(e => e.EndsWith("timeout must > 0")));

            List<string> outcomes = session.Call(target);
            session.Time.Advance(60);
            session.RunFrame();
            Assert.Empty(outcomes);
            session.Time.Advance(1.001);
            session.RunFrame();
            Assert.Equal(["timeout"], outcomes);
        }
        finally
        {
            // The default is static and would otherwise outlast this test.
            KovaBridge.setCallBackTimeout(BridgeCore.TIMEOUT_TIME);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void Whatever_comes_back_the_next_answer_is_delivered(int protocolVersion)
    {
        using var session = new BridgeSession(protocolVersion);
        string target = BridgeSession.NewName();

        // Play sets the reply for the calls that follow, so it is renewed before each change. The
        // four calls are made before any frame, so their answers are delivered together and a bad
        // one could hold up the rest.
        session.Device.Play(target, new DeviceReply { Code = 5, FailureText = "why" });
        List<string> failed = session.Call(target);
        session.Device.Play(target, new DeviceReply { RawText = "{\"source\":" });
        List<string> garbled = session.Call(target);
        session.Device.Play(target, new DeviceReply { Data = true });
        KovaBridge.Call(target, null, new BridgeCallBack { OnSuccess = _ => throw new InvalidOperationException("broken handler") });
        List<string> answered = session.Call(target);

        session.RunFrame();
        Assert.Equal(["failure 5 why"], failed);
        // Text that cannot be parsed names no callback, so the call gets neither success nor
        // failure at this point.
        Assert.Empty(garbled);
        Assert.Equal(["success true"], answered);
        Assert.Contains(session.Log.Errors, e => e.Contains("broken handler"));
    }

    [Fact]
    public void A_packet_is_dispatched_by_its_source_and_type()
    {
        using var session = new BridgeSession();
        string target = BridgeSession.NewName();
        session.Device.Play(target, DeviceReply.Silence);
        List<string> outcomes = session.Call(target);
        // The last packet is the call itself; the question about the target came before it.
        long id = session.Device.TakeReceived()[^1].CallbackId;

        string Reply(int source, int type, int code) =>
            $"{{\"source\":{source},\"type\":{type},\"callback_id\":{id},\"code\":{code},\"failMsg\":null,\"data\":{{}}}}";
        BridgeCore.HandleMsgFromNative(Reply(source: 0, type: 0, code: 0));
        BridgeCore.HandleMsgFromNative(Reply(source: 4, type: 0, code: 0));
        BridgeCore.HandleMsgFromNative(Reply(source: 1, type: 1, code: 0)); // a success of a listen packet
        Assert.Empty(outcomes);
        // The dropped packets must have left the callback in place, since it still receives this
        // failure. That uses it up, so the success after it finds nobody. A failMsg of null
        // becomes empty text.
        BridgeCore.HandleMsgFromNative(Reply(source: 1, type: 1, code: 9));
        BridgeCore.HandleMsgFromNative(Reply(source: 1, type: 0, code: 0));
        Assert.Equal(["failure 9 "], outcomes);
    }

    [Fact]
    public void A_disabled_target_is_answered_here_and_asked_for_once()
    {
        using var session = new BridgeSession();
        string target = BridgeSession.NewName();
        // A refusal arrives as a success that carries the code, not as a failure.
        string recovered = "success {\"code\":-9999,\"message\":\"method invalid\"}";
        session.Device.Serve(target, _ => 1);
        session.Device.Disable(target);

        // Read without running a frame, because the bridge answers this itself inside the call.
        Assert.Equal([recovered], session.Call(BridgeSession.NewName("unknown")));
        session.Device.TakeReceived();
        Assert.Equal([recovered], session.Call(target));
        Assert.Equal([recovered], session.Call(target));
        Assert.Null(KovaBridge.CallSync(target, null));
        KovaBridge.Call(target);
        KovaBridge.Call(target, DataLinkValue.Null(), null, 0);
        var listened = new List<string>();
        KovaBridge.Listen(target, session.Note(listened));
        Assert.Equal([recovered], listened);
        // Two calls with outcomes, one synchronous call, two without callbacks and one Listen lead
        // to a single question and no packet for the target.
        Assert.Equal(["checkMethodEnable"], session.Device.TakeReceived().Select(p => p.Target));

        // Unlike Listen, UnListen is sent even for a disabled target.
        KovaBridge.UnListen(target);
        Assert.Equal(BridgeCore.TYPE_UNLISTEN, Assert.Single(session.Device.TakeReceived()).Type);
        KovaBridge.Call("requestSDKInit"); // every device side has it
        Assert.Equal("requestSDKInit", Assert.Single(session.Device.TakeReceived()).Target);
    }

    [Fact]
    public void Native_parameters_go_as_a_tree_whatever_was_negotiated_and_stay_the_callers()
    {
        using var session = new BridgeSession(protocolVersion: 0);
        string target = BridgeSession.NewName();
        session.Device.Serve(target, parameters => parameters);
        // The caller owns the dictionary. Reading it after the call shows that the bridge has not
        // released it, and the using does so at the end.
        using var parameters = new DataLinkDictionary(1);
        parameters.Set("key", DataLinkValue.Boolean(true));

        var outcomes = new List<string>();
        KovaBridge.Call(target, parameters, session.Note(outcomes), 0);
        session.RunFrame();
        Assert.Equal(["success {\"key\":true}"], outcomes);
        // Version 0 would send a JsonValue as text, but native parameters stay a tree.
        Assert.True(session.Device.TakeReceived()[^1].IsValueTree);
        Assert.Equal("{\"key\":true}", parameters.ToString());
    }
}
