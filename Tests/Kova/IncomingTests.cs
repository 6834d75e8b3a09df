/*
 * Exercises traffic that starts on the device side: calls to registered operations, raised events,
 * packets handed in through native entry points, and direct calls on device classes. Most tests
 * open a BridgeSession, register a handler or listener under a fresh name, let the device side
 * send, and run a frame, because delivery usually waits for the main loop. Outcomes are gathered
 * as strings and compared as whole lists, so order and count matter as much as content. Handlers
 * are registered through static KovaBridge methods, and names from BridgeSession.NewName keep the
 * tests from meeting one another's registrations.
 */
using Device;
using Device.Values;
using Engine;
using Engine.Json;
using Engine.Native;
using Ferrow;
using Xunit;

namespace Tests.Kova;

public sealed class IncomingTests
{
    /// <summary>
    /// Answers with the very parameter it was given, so the data in the reply shows that the
    /// argument survived both directions.
    /// </summary>
    private sealed class Echo : IBridgeAPI
    {
        public void OnCall(KovaBridgeContext context, JsonValue? param) => context.CallBackResult(param);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void The_device_side_calls_an_operation_and_is_answered(int protocolVersion)
    {
        using var session = new BridgeSession(protocolVersion);
        string target = BridgeSession.NewName("operation");
        KovaBridge.RegisterAPI(target, new Echo());
        // The Echo registered first has to stay. If this second registration won, the reply for
        // target would carry code 1 instead of code 0 with data.
        KovaBridge.RegisterAPI(target, new BridgeAPI { OnCallBridgeAPI = (context, _) => context.CallBackFailed(1, "an object comes first") });
        string refusing = BridgeSession.NewName("operation");
        KovaBridge.RegisterAPI(refusing, new BridgeAPI { OnCallBridgeAPI = (context, _) => context.CallBackFailed(12, "no") });
        // The same rule between two BridgeAPI objects: the expected reply has code 12, so this
        // registration must have no effect.
        KovaBridge.RegisterAPI(refusing, new BridgeAPI { OnCallBridgeAPI = (context, _) => context.CallBackFailed(1, "the first one stays") });
        string failing = BridgeSession.NewName("operation");
        // An operation that throws produces no reply, only a logged error, which is why four calls
        // below lead to three expected replies.
        KovaBridge.RegisterAPI(failing, new BridgeAPI { OnCallBridgeAPI = (_, _) => throw new InvalidOperationException("broken operation") });

        var replies = new List<string>();
        // Empty parts still leave their separating spaces. A success has no failure text and so
        // reads "False 2 0  {...}" with two spaces, and a reply without data ends in one.
        void Note(DevicePacket reply) => replies.Add($"{reply.IsValueTree} {reply.Source} {reply.Code} {reply.FailureText} {reply.Data?.ToJson()}");
        // The failing operation is called first, so the three replies after it also show that its
        // exception does not stop the rest of the frame's work.
        session.Device.CallProgram(failing, null, Note);
        session.Device.CallProgram(target, new JsonValue { ["a"] = 1 }, Note);
        session.Device.CallProgram(refusing, null, Note);
        session.Device.CallProgram("absent", null, Note);
        session.RunFrame();

        Assert.Equal(["False 2 0  {\"a\":1}", "False 2 12 no ", "False 2 100 There is No Api Named[absent],Are you had registered? "], replies);
        Assert.Contains("broken operation", Assert.Single(session.Log.Errors));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void An_event_reaches_the_last_listener(int protocolVersion)
    {
        using var session = new BridgeSession(protocolVersion);
        string name = BridgeSession.NewName("event");
        session.Device.DeclareEvent(name);
        List<string> first = [], second = [];
        KovaBridge.Listen(name, new BridgeCallBack { OnSuccess = _ => throw new InvalidOperationException("broken listener") });
        session.Device.RaiseEvent(name, 1);
        session.RunFrame();
        Assert.Contains("broken listener", Assert.Single(session.Log.Errors));

        // Listening again under the same name takes the place of the listener that throws, so
        // event 2 arrives here.
        KovaBridge.Listen(name, session.Note(first));
        KovaBridge.Listen(name, false, session.Note(second)); // leaves the older one
        session.Device.RaiseEvent(name, 2);
        Assert.Empty(first); // never inside the call
        session.RunFrame();
        // Without the false argument the newer listener replaces the older one: event 3 goes to
        // second, and first keeps just "success 2".
        KovaBridge.Listen(name, session.Note(second));
        session.Device.RaiseEvent(name, new JsonValue { ["n"] = 3 });
        session.RunFrame();
        // After this, event 4 must reach neither list.
        KovaBridge.UnListen(name);
        session.Device.RaiseEvent(name, 4);
        session.RunFrame();

        Assert.Equal(["success 2"], first);
        Assert.Equal(["success {\"n\":3}"], second);
    }

    [Fact]
    public void An_event_of_this_side_is_wanted_while_the_device_side_listens()
    {
        using var session = new BridgeSession();
        string name = BridgeSession.NewName("event");
        KovaBridge.RegisterEvent(name);
        // Plays the device side by handing over a text packet. No frame is run between this and
        // the next SendEvent, so the listening state has to change inside the call.
        void Send(int type) => BridgeCore.HandleMsgFromNative($"{{\"source\":2,\"type\":{type},\"target\":\"{name}\"}}");

        // SendEvent reports whether the other side wants the event. A registered event that nobody
        // listens to gives false.
        Assert.False(BridgeCore.SendEvent(name, null));
        Send(BridgeCore.TYPE_LISTEN);
        Assert.True(BridgeCore.SendEvent(name, null));
        Send(BridgeCore.TYPE_UNLISTEN);
        Assert.False(BridgeCore.SendEvent(name, null));
    }

    [Fact]
    public unsafe void A_debugging_host_hands_packets_over_on_any_thread()
    {
        using var session = new BridgeSession();
        string name = BridgeSession.NewName("event");
        session.Device.DeclareEvent(name);
        var outcomes = new List<string>();
        KovaBridge.Listen(name, session.Note(outcomes));

        // A method that may be turned into an unmanaged function pointer cannot be called directly
        // from C#, so the test goes through the pointer as a native host would.
        delegate* unmanaged<nint, void> entry = &KovaBridge.HandleMsgFromMurk;
        // The é takes two bytes in UTF-8, so a wrong decoding of the text would show in the
        // outcome.
        nint text = StringConverter.ToUTF8Ptr($"{{\"source\":2,\"type\":3,\"target\":\"{name}\",\"data\":\"é\"}}");
        entry(text);
        // Freed before the frame runs: the entry point must have taken what it needs from the
        // memory during the call.
        System.Runtime.InteropServices.Marshal.FreeHGlobal(text);
        Assert.Empty(outcomes);
        session.RunFrame();
        Assert.Equal(["success \"é\""], outcomes);
    }

    /// <summary>The packet is only lent for the call.</summary>
    [Fact]
    public void A_packet_from_a_thread_of_the_device_side_is_handled_on_the_main_one()
    {
        using var session = new BridgeSession();
        string name = BridgeSession.NewName("event");
        session.Device.DeclareEvent(name);
        var outcomes = new List<string>();
        // Notes the thread the listener runs on, which is the point of this test, next to the
        // data.
        KovaBridge.Listen(name, new BridgeCallBack { OnSuccess = data => outcomes.Add($"{Environment.CurrentManagedThreadId} {data}") });
        void Raise()
        {
            nint packet = ValueTable.Build(JsonValue.Parse($$"""{"source":2,"type":3,"target":"{{name}}","data":"é"}""")!);
            BridgeLibrary.CallEngine(packet);
            // The packet is released as soon as CallEngine returns. An event handled in a later
            // frame therefore cannot still be reading this tree.
            ValueTable.Release(packet);
        }

        var thread = new Thread(Raise);
        thread.Start();
        thread.Join();
        Assert.Empty(outcomes);
        session.RunFrame();
        // Raised on the main thread this time. No frame follows, yet two outcomes are expected, so
        // this one is handled inside the call.
        Raise();
        string handled = $"{Environment.CurrentManagedThreadId} é";
        Assert.Equal([handled, handled], outcomes);
    }

    [Fact]
    public void The_reply_to_a_web_hosts_call_is_not_taken_for_a_new_call()
    {
        using var session = new BridgeSession();
        session.Device.Send(new JsonValue { ["source"] = 3, ["type"] = 0, ["target"] = BridgeSession.NewName(), ["callback_id"] = 7 });
        // Several frames give a wrong echo time to show. If the reply were read as another call to
        // the unknown name, it would be answered in turn and more than one packet would be
        // received.
        for (int i = 0; i < 5; i++)
            session.RunFrame();
        Assert.Equal(100, Assert.Single(session.Device.TakeReceived()).Code);
    }

    [Fact]
    public void Device_classes_are_called_past_the_bridge()
    {
        const string services = "com.corvane.quarl.channel.broadcast.Manager";
        // DeviceState.Current is static, so the previous state is kept and put back even when an
        // assertion fails.
        DeviceState previous = DeviceState.Current;
        try
        {
            DeviceState.Current = new DeviceState { NetworkState = 4, IsCharging = false, BatteryLevel = 0.25, HasConcaveScreen = true };
            Assert.Equal(4, AndroidNativeCall.CallStaticSync<int>(services, "getCurrentNetState"));
            Assert.False(AndroidNativeCall.CallStaticSync<bool>(services, "isCharging"));
            Assert.Equal(0.25, AndroidNativeCall.CallStaticSync<double>(services, "getBatteryLevel"));
            // The same kind of flag comes back in two forms: isCharging as a bool, isConcaveDevice
            // as an int, where true gives 1.
            Assert.Equal(1, AndroidNativeCall.CallStaticSync<int>(services, "isConcaveDevice"));
        }
        finally
        {
            DeviceState.Current = previous;
        }

        DeviceClasses.Provide("test.Single", typeof(Single));
        AndroidNativeCall.Call("test.Single", "add", 2);
        // Call added 2 before, so 5 means that the caller kept its object. With a new object for
        // this call the result would be 3.
        Assert.Equal(5, AndroidNativeCall.CallSync<int>("test.Single", "add", 3)); // the same object
        Assert.Throws<TypeLoadException>(() => AndroidNativeCall.CallStatic("test.Absent", "add"));
    }

    private sealed class Single
    {
        private int _sum;

        /// <summary>
        /// Makes a new object on every call. The sum can grow across calls only if the caller asks
        /// for the instance once and holds on to it.
        /// </summary>
        public static Single getInstance() => new();

        public int add(int number) => _sum += number;
    }
}
