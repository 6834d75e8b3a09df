/*
 * Fires the function pointers that the wrappers hand to the library, as C code would, and checks
 * the events that come out. The constructor watches the exported calls to catch these pointers and
 * the library's engine object. Fire then runs a slot on the library's thread, and handlers built
 * at run time note each event in _raised. Processing callbacks are answered at once on that
 * thread, while the others wait until MainLoop.RunFrame raises them on the test's thread. Filled
 * and AsReceived make the values to send and to expect.
 */
using System.Linq.Expressions;
using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.InteropServices;
using Engine;
using kelprtc;
using Voice;
using Xunit;

namespace Tests.VoiceChat;

/// <summary>From the library's callback slots to the wrappers' events.</summary>
public sealed partial class SlotTests : VoiceTest
{
    private const string Room = "hall";
    /// <summary>
    /// Stands before the handler's name in a callback's log line and sets these lines apart from
    /// the rest of the log.
    /// </summary>
    private const string CallbackPrefix = "[KelpRTC]:[KelpRTC]:, rtc_sdk_callback: ";

    /// <summary>
    /// Pinned because the frames carry raw addresses into it, and taking such an address does not
    /// itself hold the array in place.
    /// </summary>
    private static readonly byte[] Bytes = Pinned("xyz"u8);

    /// <summary>
    /// Needs no lock: Fire waits for the library's thread to finish before the test reads the list.
    /// </summary>
    private readonly List<(string Event, object?[] Arguments, int Thread)> _raised = [];
    private readonly IRTCGameRoom _room;
    private nint[] _engineSlots = [], _roomSlots = [];
    private VoiceEngine _library = null!;

    public SlotTests()
    {
        // Has to be set before the engine and the room are created, as the calls are told apart
        // only by the shape of their arguments while they happen. Slots of a later room replace
        // those of an earlier one.
        Exports.Watcher = (arguments, _) =>
        {
            if (arguments is [_, EngineSlots ofEngine])
                _engineSlots = [.. ofEngine];
            else if (arguments is [_, RoomSlots ofRoom])
                _roomSlots = [.. ofRoom];
            else if (arguments is [nint engine, _, RoomSetup])
                _library = Handles.Find<VoiceEngine>(engine)!;
        };
        CreateEngine();
        _room = Wrapper.CreateGameRoom(Room, default)!;
    }

    /// <summary>
    /// The runtime types of the arguments become the C signature, so a number must be written in
    /// the type of its parameter: 5000000000 is a long, 4.5 a double.
    /// </summary>
    private sealed record Row(string Handler, object[] Arguments, string? Report);

    /// <summary>A true that is not 1.</summary>
    private readonly record struct Flag(int Value);

    /// <summary>
    /// The data is "xyz" and the extra info its last two bytes, so a mix-up of the two pointers or
    /// sizes shows.
    /// </summary>
    private static AudioFrameCallback Frame => Filled<AudioFrameCallback>() with
    {
        Data = Marshal.UnsafeAddrOfPinnedArrayElement(Bytes, 0),
        DataSize = 3,
        ExtraInfo = Marshal.UnsafeAddrOfPinnedArrayElement(Bytes, 1),
        ExtraInfoSize = 2,
    };

    [Fact]
    public void Every_slot_raises_its_event_with_its_values()
    {
        SubscribeToAll(Wrapper, typeof(IRTCEngine));
        SubscribeToAll(_room, typeof(IRTCGameRoom));
        // Zip ends quietly at the shorter list, so a lost row would leave a slot untried.
        Assert.Equal((46, 28), (EngineRows.Length, RoomRows.Length));

        foreach ((nint slot, Row row) in _engineSlots.Zip(EngineRows).Concat(_roomSlots.Zip(RoomRows)))
        {
            _raised.Clear();
            EngineLog.Clear();
            bool isDirect = row.Handler.StartsWith("OnProcess");
            object? result = Fire(slot, row.Arguments, isDirect);
            // A processing event has been raised by now and returns the 42 of the noting handler.
            // Any other must still be waiting.
            Assert.Equal(isDirect ? (1, (object?)42) : (0, null), (_raised.Count, result));
            MainLoop.RunFrame(0.01f);

            (string name, object?[] arguments, int thread) = Assert.Single(_raised);
            Assert.Equal((row.Handler + "Event", isDirect), (name, thread != Environment.CurrentManagedThreadId));
            IEnumerable<object> expected = row.Arguments.Select(sent => AsReceived(sent, isDirect));
            // The event for sync info passes on the data without the separate length, so the last
            // sent value is left out.
            Assert.Equal(Show(row.Handler == "OnStreamSyncInfoReceived" ? expected.SkipLast(1) : expected), Show(arguments));
            string[] reports = row.Report is null ? [] : [$"{CallbackPrefix}{row.Handler}, {row.Report}"];
            Assert.Equal(reports, Lines.Where(line => line.StartsWith(CallbackPrefix)));
        }
    }

    [Fact]
    public void Null_pointers_and_negative_counts_read_as_empty()
    {
        SubscribeToAll(Wrapper, typeof(IRTCEngine));
        SubscribeToAll(_room, typeof(IRTCGameRoom));
        Fire(_engineSlots[9], [(nint)0, 5]);
        // The extra info has an address that cannot be read. The negative size has to stop the
        // wrapper from touching it.
        Fire(_engineSlots[13], [new AudioFrameCallback { DataSize = 4, ExtraInfo = 1, ExtraInfoSize = -4 }]);
        Fire(_engineSlots[43], ["ada", -1, Bytes]);
        Fire(_roomSlots[17], [Two<ForwardStreamStateInfo>(), -2]);
        Fire(_roomSlots[26], ["ada", 3, (nint)0]);
        // A null room id raises nothing, which is why six calls give five events.
        Fire(_roomSlots[12], [(nint)0]);
        MainLoop.RunFrame(0.01f);
        Assert.Equal(["[[] 0]", "[{0 0 0 [] 0 [] 0 0 0}]", "[ada 0 []]", "[[] 0]", "[ada 0 []]"], _raised.Select(raised => Show(raised.Arguments)));
    }

    [Fact]
    public void Events_keep_their_order_past_a_failing_subscriber_and_reach_only_who_still_listens()
    {
        List<int> heard = [];
        void Hear(int code) => heard.Add(code);
        // Lost for good: a subscriber that comes later must not receive it.
        Fire(_engineSlots[0], [1]); // nobody listens yet
        Wrapper.OnWarningEvent += code => throw new InvalidOperationException("broken");
        Wrapper.OnWarningEvent += Hear;
        Wrapper.OnErrorEvent += Hear;
        Fire(_engineSlots[0], [2]);
        Fire(_engineSlots[1], [3]);
        Fire(_engineSlots[0], [4]);
        // Error 3 is already waiting, but its only subscriber leaves before it is raised.
        Wrapper.OnErrorEvent -= Hear;
        // Destroys the object while events wait. They still have to arrive, and in order.
        EngineObject.DestroyImmediate(ObjectRegistry.All<Loom>().Single().GameObject);

        Until(() => heard.Count >= 2);
        Assert.Equal([2, 4], heard);
        // One error for each of the warnings 2 and 4: the subscriber that throws must not keep
        // Hear from being called.
        Assert.Equal(2, TakeErrors().Length);
    }

    [Fact]
    public void Processing_answers_minus_one_without_a_subscriber_and_for_one_that_fails()
    {
        Assert.Equal(-1, Fire(_engineSlots[17], [Frame], answers: true));
        Wrapper.OnProcessRecordAudioFrameEvent += _ => throw new InvalidOperationException("broken");
        Assert.Equal(-1, Fire(_engineSlots[17], [Frame], answers: true));
        Wrapper.OnProcessRecordAudioFrameEvent += frame => frame.DataSize;
        // The failing subscriber runs again, hence two errors in all, but the one after it gives
        // the answer: 3, the size of the data.
        Assert.Equal(3, Fire(_engineSlots[17], [Frame], answers: true));
        Assert.Equal(2, TakeErrors().Length);

        RTCEngine._instance = null;
        Assert.Equal(-1, Fire(_engineSlots[17], [Frame], answers: true));
        Assert.Equal(["[KelpRTC]:RTCAudio is null"], Lines);
    }

    [Fact]
    public void A_callback_reaches_the_room_that_it_names_or_else_all()
    {
        SubscribeToAll(_room, typeof(IRTCGameRoom));
        // Differs from the first room only in case, so the ids have to be compared exactly.
        SubscribeToAll(Wrapper.CreateGameRoom("Hall", default)!, typeof(IRTCGameRoom));
        Fire(_roomSlots[2], ["cellar", 1]);
        Fire(_roomSlots[2], [Room, 2]);
        // This callback names no room and reaches both, while "cellar" above reaches neither.
        Fire(_roomSlots[19], [3]);
        Fire(_roomSlots[4], [Room, "ada", 1]);
        MainLoop.RunFrame(0.01f);

        Assert.Equal(["[hall 2]", "[3]", "[3]", "[hall ada 1]"], _raised.Select(raised => Show(raised.Arguments)));
        Assert.Equal(["logInfo", "logInfo1", "logInfo1", "logInfo2"],
            Lines.Where(line => line.StartsWith("logInfo")).Select(line => line.Split('=')[0]));
    }

    /// <summary>Each field with a value of its own: a text is the field's name, a number its place.</summary>
    private static T Filled<T>(int first = 1) => (T)Filled(typeof(T), first);

    /// <summary>
    /// Numbers count up from first by place, and a nested record at place 0 starts at first + 20,
    /// so that values stay apart. The nint case has to come before the primitive one, because nint
    /// is primitive too and Convert cannot make it.
    /// </summary>
    private static object Filled(Type record, int first)
    {
        object filled = Activator.CreateInstance(record)!;
        foreach ((int place, FieldInfo field) in record.GetFields().Index())
        {
            Type type = field.FieldType;
            field.SetValue(filled, type switch
            {
                _ when type == typeof(string) => field.Name,
                _ when type == typeof(nint) => (nint)0,
                _ when type == typeof(float[]) => Enumerable.Range(first, 257).Select(i => (float)i).ToArray(),
                { IsEnum: true } => Enum.ToObject(type, first + place),
                { IsPrimitive: true } => Convert.ChangeType(first + place, type),
                _ => Filled(type, first + 20 * (place + 1)),
            });
        }
        return filled;
    }

    /// <summary>
    /// The second element counts from 100, so swapped or repeated elements are noticed.
    /// </summary>
    private static T[] Two<T>() => [Filled<T>(), Filled<T>(100)];

    private static byte[] Pinned(ReadOnlySpan<byte> bytes)
    {
        byte[] pinned = GC.AllocateArray<byte>(bytes.Length, pinned: true);
        bytes.CopyTo(pinned);
        return pinned;
    }

    /// <summary>
    /// Events that wait get a managed copy of the frame with its bytes in arrays, as the native
    /// memory counts only during the call. A direct one gets the frame as it was sent. The numbers
    /// are the places of the fields, and the muted flag at place 9 becomes true.
    /// </summary>
    private static object AsReceived(object sent, bool isDirect) => sent switch
    {
        Flag => true,
        AudioFrameCallback when !isDirect => new AudioFrame
        {
            TimestampUs = 1, SampleRate = (AudioSampleRate)2, Channel = (AudioChannel)3, Data = Bytes, DataSize = 3,
            ExtraInfo = Bytes[1..], ExtraInfoSize = 2, FrameType = (AudioFrameType)8, IsMutedData = true,
        },
        _ => sent,
    };

    /// <summary>Calls the slot as a C function with arguments of these types, on the library's thread.</summary>
    private object? Fire(nint slot, object[] arguments, bool answers = false)
    {
        Type result = answers ? typeof(int) : typeof(void);
        Type[] types = [.. arguments.Select(argument => argument.GetType())];
        // Emits a method that loads its arguments and calls the address with the C convention.
        // Visibility checks are skipped because private types such as Flag are in the signature.
        var caller = new DynamicMethod("Fire", result, types, typeof(SlotTests).Module, skipVisibility: true);
        ILGenerator code = caller.GetILGenerator();
        for (short i = 0; i < types.Length; i++)
            code.Emit(OpCodes.Ldarg, i);
        code.Emit(OpCodes.Ldc_I8, (long)slot);
        code.Emit(OpCodes.Conv_I);
        code.EmitCalli(OpCodes.Calli, CallingConvention.Cdecl, result, types);
        code.Emit(OpCodes.Ret);

        // The task carries the result or the exception back from the library's thread, and
        // GetResult waits for it. A slot without an answer gives null.
        var call = new Task<object?>(() => caller.Invoke(null, arguments));
        _library.Post(call.RunSynchronously);
        return call.GetAwaiter().GetResult();
    }

    private void SubscribeToAll(object source, Type events)
    {
        foreach (EventInfo subject in events.GetEvents())
        {
            // Returns 42 for delegates that want an answer. Where the delegate returns nothing,
            // the lambda drops the value.
            Func<object?[], int> note = arguments =>
            {
                _raised.Add((subject.Name, arguments, Environment.CurrentManagedThreadId));
                return 42;
            };
            ParameterExpression[] parameters =
                [.. subject.EventHandlerType!.GetMethod("Invoke")!.GetParameters().Select(p => Expression.Parameter(p.ParameterType))];
            // Boxes the parameters into one array, so that a single function can serve delegates
            // of different shapes.
            Expression boxed = Expression.NewArrayInit(typeof(object), parameters.Select(p => Expression.Convert(p, typeof(object))));
            Expression body = Expression.Invoke(Expression.Constant(note), boxed);
            subject.AddEventHandler(source, Expression.Lambda(subject.EventHandlerType, body, parameters).Compile());
        }
    }
}
