/*
 * Checks that calls on the C# wrappers reach the library's entries with the right values, write
 * the right log lines and keep secrets out of the log. The constructor hooks a watcher into the
 * entries, which notes each call as text; the Check methods run an action and compare those notes
 * and the log with what a row expects. Further tests cover a released engine, lengths that do not
 * fit their data, failed creation, and raw handles that are dead or of the wrong kind. Notes pile
 * up until they are cleared, so a test clears them after its setup and before the calls it judges.
 */
using System.Reflection;
using System.Runtime.InteropServices;
using kelprtc;
using Voice;
using Xunit;

namespace Tests.VoiceChat;

/// <summary>From the wrappers' operations to the library's entries.</summary>
public sealed partial class EntryTests : VoiceTest
{
    /// <summary>
    /// A call line carries the prefix twice, as in "[KelpRTC]:[KelpRTC]:, rtc_sdk_api_call: Logout,
    /// ", and a warning carries it once. That difference lets Check pick out the reports with
    /// StartsWith.
    /// </summary>
    private const string Prefix = "[KelpRTC]:";
    private const string CallPrefix = Prefix + Prefix + ", rtc_sdk_api_call: ";

    // Outputs that nobody reads.
    private static uint s_volume;
    private static bool s_flag;
    /// <summary>
    /// These outputs are static because the row tables are static, and their lambdas cannot reach
    /// instance fields.
    /// </summary>
    private static string? s_text;

    /// <summary>
    /// Holds the entry calls since the last clear, in the order they came.
    /// </summary>
    private readonly List<string> _given = [];
    /// <summary>
    /// Keeps full entry names for the whole test and is not cleared between checks, since the
    /// coverage check at the end needs them all.
    /// </summary>
    private readonly HashSet<string> _reached = [];

    /// <summary>
    /// The watcher is static and xUnit builds a new instance for each test, so each test replaces
    /// the previous hook with one that fills its own lists.
    /// </summary>
    public EntryTests() => Exports.Watcher = (arguments, entry) =>
    {
        _reached.Add(entry);
        // Handles and slot tables are left out, as their values cannot be written down beforehand.
        // A null argument passes the filter and is shown as null. Only whole arguments are
        // filtered, not the fields inside a record.
        IEnumerable<string> values = arguments.Where(argument => argument is not (nint or EngineSlots or RoomSlots)).Select(Show);
        // Cuts the first seven characters without looking at them, so an entry name must be at
        // least that long. A handle and true given to the AGC entry become "EnableAGC(1)".
        _given.Add($"{entry["KelpRTC".Length..]}({string.Join(' ', values)})");
    };

    /// <param name="Given">The entry with its values, apart from the handle.</param>
    /// <param name="Warning">Without an engine.</param>
    private sealed record Row<T>(Action<T> Call, string Given, string Report, string? Warning = "RTCEngine is null");

    /// <summary>
    /// The steps share one engine, so creating it comes first and releasing it last. The count at
    /// the end fails if some entry was not reached on the way.
    /// </summary>
    [Fact]
    public void Every_entry_gets_its_values_and_no_secret_is_logged()
    {
        // The key z stands before a on purpose: the expected JSON keeps that order, so sorting the
        // keys would fail here.
        var parameters = new RTCEngineParams { AppID = AppId, IsGameScene = true, Params = new() { ["z"] = 0, ["a"] = "b" } };
        const string json = """{"z":0,"a":"b"}""";
        Check(() => Wrapper.CreateRTCEngine(parameters), $"CreateRTCEngine({{{AppId} {json} null 0 1}})",
            $"CreateRTCEngine, AppID: {AppId}, params: {json}");
        Check(() => Wrapper.GetSDKVersion(), "GetSDKVersion()", "GetSDKVersion, 1.0.0-local");
        Check(() => Wrapper.SetLogConfig(new() { log_path = "p", log_level = LocalLogLevel.kError, log_file_size = 9, log_filename_prefix = "f" }),
            "SetLogConfig({p 2 9 f})", "SetLogConfig:, SetLogConfig: log_path = p, log_level = kError, log_file_size = 9, log_prefixname = f");
        Check(Wrapper, EngineRows);
        Check(Wrapper.GetAudioDeviceManager()!, DeviceRows);

        _given.Clear();
        // The problem types are flags: 2, 16 and 16 combine to 18, not to the sum 34, while the
        // log lists all three. Patterns are used below because one number and the system version
        // vary from run to run.
        Wrapper.Feedback("hall", "ada", [2, 16, 16], "noise");
        Assert.Matches(@"^Feedback\(18 \{noise \d+ 1\} \{hall ada\}\)$", Assert.Single(_given));
        Assert.Matches("""Feedback, \{"type":\[2,16,16\],"problem_desc":"noise","os_version":".+","network_type":"UNKNON"\}$""", Lines[^1]);

        var pushed = new AudioFrame { TimestampUs = 7, SampleRate = (AudioSampleRate)8000, Channel = (AudioChannel)2, Data = [], IsMutedData = true };
        var pulled = new AudioFrameCallback { TimestampUs = 8, Channel = (AudioChannel)1, ExtraInfo = 5 };
        // A null report demands that the call writes no report line at all.
        Check(() => Wrapper.PushExternalAudioFrame(pushed), "PushExternalAudioFrame({7 8000 2 0 0 0 0 0 1})", null);
        Check(() => Wrapper.PullExternalAudioFrame(ref pulled), "PullExternalAudioFrame({8 0 1 0 0 5 0 0 0})", null);

        IDeviceCollection list = Wrapper.GetAudioDeviceManager()!.EnumerateAudioCaptureDevices()!;
        Check(() => list.GetCount(), "_DeviceCollection_GetCount()", "DeviceCollection_GetCount, ");
        Check(() => list.GetDevice(1, ref s_text, ref s_text), "_DeviceCollection_GetDevice(1)", "DeviceCollection_GetDevice, index: 1");
        // Releasing writes two report lines, the second starting with "-", and Check joins them
        // with |.
        Check(list.Release, "_DeviceCollection_Release()", "DeviceCollection_Release, |-DeviceCollection_Release, ");

        IRTCGameRoom? room = null;
        // The room is assigned inside the checked action, so that creating it is recorded too.
        // Creation reaches two entries in this order; the second shows no values because its
        // arguments are filtered out.
        Check(() => room = Wrapper.CreateGameRoom("hall", new() { game_room_type = GameRoomType.kGameRoomTypeWorld }),
            "CreateGameRoom(hall {1 0})|SetGameRoomEventHandler()", "CreateGameRoom, hall");
        // Range audio comes before the room's own rows, because those end by destroying the room.
        Check(room!.GetRangeAudio()!, RangeRows);
        Check(room, RoomRows);
        Check(Wrapper.Release, "GetEnginePtr()|DestroyRTCEngine()", "ReleaseRTCEngine, |-ReleaseRTCEngine, ");

        string[] entries =
        [
            .. typeof(Exports).GetMethods(BindingFlags.Static | BindingFlags.NonPublic)
                .Where(method => method.IsDefined(typeof(UnmanagedCallersOnlyAttribute))).Select(method => method.Name),
        ];
        // The fixed count guards the next line, which would pass on an empty list if reflection
        // found no entries. Adding or removing an entry means changing this number.
        Assert.Equal(100, entries.Length);
        Assert.Empty(entries.Except(_reached));
    }

    /// <summary>
    /// The objects are taken while the engine lives and used after its release, which is the only
    /// way to hold a manager, a room and a range without an engine.
    /// </summary>
    [Fact]
    public void Without_its_engine_an_operation_reports_and_warns_and_reaches_nothing()
    {
        CreateEngine();
        IAudioDeviceManager manager = Wrapper.GetAudioDeviceManager()!;
        IRTCGameRoom room = Wrapper.CreateGameRoom("hall", default)!;
        IRangeAudio range = room.GetRangeAudio()!;
        // The microphone is switched on so that the state 0 expected after the release is a real
        // change.
        room.EnableMicrophone(true);
        Wrapper.Release();
        _given.Clear();

        // The whole log of each call is compared, so a line beyond the report and its warning
        // fails the test.
        foreach (Row<IRTCEngine> row in EngineRows)
            Assert.Equal([CallPrefix + row.Report, .. row.Warning is null ? [] : (string[])[Prefix + row.Warning]], LinesOf(() => row.Call(Wrapper)));
        Assert.Equal((-1, -1L, -1L), (Wrapper.Logout(), Wrapper.SendServerMessage(""), Wrapper.GetNetworkTimeInfo().timestamp));
        Assert.Null(Wrapper.CreateGameRoom("hall", default));
        Assert.Null(Wrapper.GetAudioDeviceManager());

        Array.ForEach(RoomRows, row => row.Call(room));
        Array.ForEach(RangeRows, row => row.Call(range));
        Assert.Equal((-1, false, 0, null), (room.JoinRoom("t", default), room.IsRoomEntered(), room.GetMicState(), room.GetRangeAudio()));
        Assert.False(RTCGameRoom.RoomIsExist("hall"));
        Assert.Empty(_given);

        // A second engine now exists, yet the old manager must stay cut off and not slip over to
        // the new one.
        CreateEngine();
        _given.Clear();
        foreach (Row<IAudioDeviceManager> row in DeviceRows)
            Assert.Equal([CallPrefix + row.Report, Prefix + "SDKEngine is null"], LinesOf(() => row.Call(manager)));
        Assert.Empty(_given);
    }

    /// <summary>
    /// Both lengths miss an array of two: -1 is below zero and 3 is one beyond the end.
    /// </summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(3)]
    public void A_length_outside_its_array_is_refused(int length)
    {
        CreateEngine();
        IRangeAudio range = Wrapper.CreateGameRoom("hall", default)!.GetRangeAudio()!;
        byte[] two = [1, 2];
        var negative = new AudioFrameCallback { DataSize = -1 };
        _given.Clear();

        // The null data counts as empty, so 3 is beyond it as well. The pulled frame has its own
        // size of -1 and is refused in both runs.
        long[] results =
        [
            Wrapper.SendStreamSyncInfo(two, length, 0, 0),
            Wrapper.SendUserBinaryMessageOutsideRoom("ada", length, two, default),
            Wrapper.SendServerBinaryMessage(length, null),
            Wrapper.PushExternalAudioFrame(new AudioFrame { Data = two, DataSize = length }),
            Wrapper.PushExternalAudioFrame(new AudioFrame { ExtraInfo = two, ExtraInfoSize = length }),
            Wrapper.PullExternalAudioFrame(ref negative),
        ];
        range.SetNoAttenuationFlags(["a", "b"], length);

        Assert.All(results, result => Assert.Equal(-1, result));
        // Six results and the flags call, which is seen only through the log, make seven lines.
        Assert.Equal(7, Lines.Count(line => line.Contains("is negative or beyond its data")));
        Assert.Empty(_given);
    }

    [Fact]
    public void Creating_says_when_it_gives_nothing()
    {
        Assert.Equal(-1, Wrapper.CreateRTCEngine(new RTCEngineParams { AppID = "" }));
        Assert.Equal((Engine.LogLevel.Warning, Prefix + "create rtc engine failed"), EngineLog.Lines[^1]);

        CreateEngine();
        Assert.Null(Wrapper.CreateGameRoom("", default));
        Assert.Equal(Prefix + "create rtc room failed,room id:", Lines[^1]);
        Assert.NotNull(Wrapper.CreateGameRoom("hall", default));
        // Clearing here lets the last assertion show that both the second "hall" and the second
        // engine are refused before the library is asked.
        _given.Clear();
        Assert.Null(Wrapper.CreateGameRoom("hall", default));
        Assert.Equal(Prefix + "room id:hall is exist", Lines[^1]);
        Assert.Equal(-1, Wrapper.CreateRTCEngine(new RTCEngineParams { AppID = "other" }));
        Assert.Equal(Prefix + "RTCEngine has been initialized.", Lines[^1]);
        Assert.Empty(_given);
    }

    /// <summary>
    /// Calls the bridges directly, because the wrappers would stop a dead object before its handle
    /// got through.
    /// </summary>
    [Fact]
    public void The_library_refuses_handles_that_are_dead_or_of_another_kind()
    {
        Member gone = Join("ada"), alive = Join("bob");
        // The list is opened on the engine that is about to go, so its handle should die along
        // with it.
        nint list = RTCEngineCXXBridge.AudioDevice_EnumerateAudioCaptureDevices(gone.Engine);
        gone.Dispose();

        foreach (nint handle in (nint[])[0, -1, gone.Engine, gone.Room, list])
        {
            Assert.Equal(-1, RTCGameRoomCXXBridge.EnableMicrophone(handle, true));
            Assert.Equal(-1, RTCEngineCXXBridge.DeviceCollection_GetCount(handle));
            Assert.Equal(0, RTCEngineCXXBridge.CreateGameRoom(handle, "hall", default));
        }
        // These three calls return nothing to check. Each gets a live handle of the wrong kind,
        // and the last line proves that the engine and room of "bob" survived them.
        RTCEngineCXXBridge.DestroyRTCEngine(alive.Room);
        RTCEngineCXXBridge.DeviceCollection_Release(alive.Room);
        RTCGameRoomCXXBridge.Destroy(alive.Engine);
        Assert.Equal(0, RTCGameRoomCXXBridge.EnableMicrophone(alive.Room, true));
    }

    private string[] LinesOf(Action call)
    {
        EngineLog.Clear();
        call();
        return Lines;
    }

    private void Check<T>(T target, Row<T>[] rows) => Array.ForEach(rows, row => Check(() => row.Call(target), row.Given, row.Report));

    /// <summary>Several entries or reports stand with | between them.</summary>
    private void Check(Action call, string given, string? report)
    {
        // Warnings are left out of the report comparison, but the search for SECRET covers all
        // lines of the call.
        _given.Clear();
        string[] lines = LinesOf(call);
        Assert.Equal(given, string.Join('|', _given));
        Assert.Equal(report ?? "", string.Join('|', lines.Where(line => line.StartsWith(CallPrefix)).Select(line => line[CallPrefix.Length..])));
        Assert.DoesNotContain(lines, line => line.Contains("SECRET"));
    }
}
