using Device.Services;
using Device.Values;
using Engine;
using Engine.Json;
using Engine.Native;

namespace Device;

/// <summary>
/// The device side of a machine that has none: it serves a table of targets, raises events and calls into the program.
/// Packets come in through the message class or the native library, from any thread; the operations run at once on the
/// caller's thread, one at a time. What goes to the program arrives on the main thread in a later frame, never inside
/// the call that caused it; only synchronous answers go back directly.
/// </summary>
public sealed partial class LocalDevice
{
    private const int CallType = 0;
    private const int EventType = 3;
    private const string ProgramObject = "KovaBridge";
    private const string ProgramMethod = "HandleMsgFromNative";

    private readonly Lock _gate = new();
    private readonly Dictionary<string, Func<JsonValue?, JsonValue?>> _operations = [];
    private readonly HashSet<string> _events = [];
    private readonly Dictionary<long, Action<DevicePacket>> _waiting = [];
    private readonly PriorityQueue<Action, (long Due, long Order)> _delayed = new();
    private int _version = 1;
    private long _lastId;

    private LocalDevice() => Serve("checkMethodEnable", parameters => Exists(parameters?["key"]?.ToString() ?? ""));

    public static LocalDevice Current { get; } = new();

    /// <summary>
    /// Offers the local device side to the program: the native libraries, unless real ones lie in the program's folder,
    /// the classes by name and the services. Each executable calls it once at start.
    /// </summary>
    public static void Install(DeviceSettings? settings = null)
    {
        NativeLibraries.Provide("tamber_kovabridge", typeof(BridgeLibrary));
        DeviceClasses.Provide(DeviceClasses.Player, typeof(PlayerActivity));
        DeviceClasses.Provide("com.corvane.kovabridge.KovaBridge", typeof(MessageClass));
        DeviceClasses.Provide("com.corvane.quarl.core.event.EventClient", typeof(EventClient));
        DeviceClasses.Provide("com.corvane.quarl.channel.broadcast.Manager", typeof(BroadcastManager));
        DeviceClasses.Provide("com.corvane.attribution.Attribution", typeof(Attribution));
        NativeLibraries.Provide("vigil", typeof(MonitorLibrary));
        DeviceServices.Start(settings ?? new DeviceSettings());
        MainLoop.Remove(LoopPhase.EarlyUpdate, Current.DeliverDue);
        MainLoop.Add(LoopPhase.EarlyUpdate, Current.DeliverDue);
    }

    /// <summary>
    /// Adds a target that the program can call, or replaces it. The operation turns the call's parameters, null when
    /// there are none, into the answer's data. It may run on any thread and must not wait for the main thread.
    /// </summary>
    public void Serve(string target, Func<JsonValue?, JsonValue?> operation)
    {
        lock (_gate)
            _operations[target] = operation;
    }

    /// <summary>The same for a target whose answer, if it has one, comes as an event.</summary>
    public void Accept(string target, Action<JsonValue?> operation) => Serve(target, parameters =>
    {
        operation(parameters);
        return null;
    });

    /// <summary>Names an event that this device can raise, so that the program may listen to it.</summary>
    public void DeclareEvent(string name)
    {
        lock (_gate)
            _events.Add(name);
    }

    public void RaiseEvent(string name, JsonValue? data) => MainThreadQueue.Post(() => DeliverEvent(name, data));

    /// <summary>Calls an operation of the program. The reply comes on the thread on which the program gives it.</summary>
    public void CallProgram(string target, JsonValue? parameters, Action<DevicePacket> replied)
    {
        long id = Interlocked.Increment(ref _lastId);
        lock (_gate)
            _waiting.Add(id, replied);
        Send(new JsonValue
        {
            ["source"] = DevicePacket.FromDevice,
            ["type"] = CallType,
            ["target"] = target,
            ["param"] = parameters,
            ["callback_id"] = id,
        });
    }

    /// <summary>Sends any packet to the program, in the negotiated form.</summary>
    public void Send(JsonValue packet) => MainThreadQueue.Post(() => Deliver(packet, _version > 0));

    /// <summary>Hands an event to the program at once. Only from the main thread's queue, never inside a call of the program.</summary>
    internal void DeliverEvent(string name, JsonValue? data) => Deliver(
        new JsonValue { ["source"] = DevicePacket.FromDevice, ["type"] = EventType, ["target"] = name, ["data"] = data }, _version > 0);

    /// <summary>For work on the services' state that no call has caused.</summary>
    internal void RunAsOperation(Action work)
    {
        lock (_gate)
            work();
    }

    internal int Negotiate() => _version = NegotiatedVersion;

    /// <summary>Takes a call that may be answered later, listening or its end, or the reply to a call of this side.</summary>
    internal void Receive(DevicePacket packet)
    {
        Record(packet);
        if (packet.Source is DevicePacket.FromDevice or DevicePacket.FromWebHost)
        {
            TakeReply(packet);
            return;
        }
        if (packet.Type != CallType)
            return; // events go out whether the program listens or not

        DeviceReply reply = Run(packet);
        if (packet.CallbackId <= 0 || reply.IsSilent)
            return;
        Action deliver = reply.RawText is { } raw
            ? () => DeliverText(raw, packet.IsValueTree)
            : () => Deliver(ToPacket(packet, reply), packet.IsValueTree);
        if (reply.Delay <= TimeSpan.Zero)
        {
            MainThreadQueue.Post(deliver);
            return;
        }
        lock (_gate)
            _delayed.Enqueue(deliver, (SteadyClock.Ticks + reply.Delay.Ticks, Interlocked.Increment(ref _lastId)));
    }

    internal DeviceReply Answer(DevicePacket packet)
    {
        packet.IsSynchronous = true;
        Record(packet);
        return Run(packet);
    }

    private void Deliver(JsonValue packet, bool asValueTree)
    {
        packet["native_sdk_ver"] = 1;
        packet["msg_id"] = Interlocked.Increment(ref _lastId);
        if (!asValueTree)
        {
            EngineMessages.Send(ProgramObject, ProgramMethod, packet.ToJson());
            return;
        }
        nint tree = ValueTable.Build(packet);
        BridgeLibrary.CallEngine(tree);
        ValueTable.Release(tree);
    }

    private static void DeliverText(string text, bool asValueTree)
    {
        if (!asValueTree)
        {
            EngineMessages.Send(ProgramObject, ProgramMethod, text);
            return;
        }
        nint value = ValueTable.NewText(text);
        BridgeLibrary.CallEngine(value);
        ValueTable.Release(value);
    }

    private static JsonValue ToPacket(DevicePacket call, DeviceReply reply) => new()
    {
        ["source"] = call.Source,
        ["type"] = call.Type,
        ["target"] = call.Target,
        ["callback_id"] = call.CallbackId,
        ["code"] = reply.Code,
        ["failMsg"] = reply.FailureText,
        ["data"] = reply.Data,
    };

    private DeviceReply Run(DevicePacket packet)
    {
        lock (_gate)
        {
            if (_played.TryGetValue(packet.Target, out DeviceReply? played))
                return played;
            if (!_operations.TryGetValue(packet.Target, out Func<JsonValue?, JsonValue?>? operation))
            {
                Log.Warning($"The device side has no operation '{packet.Target}'.");
                return new JsonValue { ["code"] = 100, ["message"] = $"no operation {packet.Target}" };
            }
            try
            {
                return operation(packet.Parameters);
            }
            catch (Exception error)
            {
                Log.Exception(error); // the caller is native code or another part of the program: it gets no answer
                return DeviceReply.Silence;
            }
        }
    }

    private void TakeReply(DevicePacket packet)
    {
        Action<DevicePacket>? replied;
        lock (_gate)
            _waiting.Remove(packet.CallbackId, out replied);
        replied?.Invoke(packet);
    }

    private bool Exists(string name) =>
        !_disabled.Contains(name) && (_operations.ContainsKey(name) || _played.ContainsKey(name) || _events.Contains(name));

    private void DeliverDue()
    {
        while (true)
        {
            Action deliver;
            lock (_gate)
            {
                if (!_delayed.TryPeek(out _, out (long Due, long Order) next) || next.Due > SteadyClock.Ticks)
                    return;
                deliver = _delayed.Dequeue();
            }
            deliver();
        }
    }
}
