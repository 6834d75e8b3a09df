using System.Runtime.CompilerServices;
using System.Text.Json;
using Engine;
using Engine.Json;
using Bridge = kelprtc.RTCEngineCXXBridge;

namespace kelprtc;

/// <summary>One engine of the voice library. Callbacks name no engine: they go to the wrapper that last asked for one.</summary>
public sealed partial class RTCEngine : IRTCEngine
{
    private const string NoEngine = "RTCEngine is null";
    private const string NoAudio = "RTCAudio is null";

    /// <summary>Stands in the log for tokens and signatures.</summary>
    private const string Secret = "******";

    internal static volatile RTCEngine? _instance;

    /// <summary>The library may keep pointers into these for as long as its engine lives.</summary>
    private readonly List<(nint Room, nint Info)> _feedbackBlocks = [];

    private RTCEngineParams _initParams;
    private nint _videoEngine;
    private KelpRTCEngineCallback _callback;

    /// <summary>Tells the device managers; the handle cannot, since a later engine may get the same one.</summary>
    private CancellationTokenSource _released = new();

    public static nint GetCurrentEGLContext() => 0;

    /// <summary>Answers 0, or -1 when there is an engine already or the library makes none.</summary>
    public int CreateRTCEngine(RTCEngineParams initParams)
    {
        _instance = this;
        _initParams = initParams;
        Loom.Initialize();
        if (_videoEngine != 0)
        {
            KelpRTCLog.LogInfo("RTCEngine has been initialized.");
            return -1;
        }

        string parameters = ToJson(_initParams.Params ??= []);
        var config = new EngineConfig { AppID = _initParams.AppID, Params = parameters, IsGameScene = _initParams.IsGameScene };
        _callback = NewCallbackTable();
        _videoEngine = Bridge.CreateRTCEngine(config, _callback);
        return Begin($"AppID: {config.AppID}, params: {parameters}", missing: "create rtc engine failed") ? 0 : -1;
    }

    public void Release()
    {
        if (!Begin("", "ReleaseRTCEngine"))
            return;
        RTCGameRoom.Release();
        Bridge.DestroyRTCEngine(_videoEngine);
        _videoEngine = 0;
        _released.Cancel();
        _released = new CancellationTokenSource();
        foreach ((nint room, nint info) in _feedbackBlocks)
        {
            RTCUtils.Free<ProblemFeedbackRoomInfo>(room);
            RTCUtils.Free<ProblemFeedbackInfo>(info);
        }
        _feedbackBlocks.Clear();
        KelpRTCLog.ReportApiCall("-ReleaseRTCEngine", "");
    }

    public string? GetSDKVersion()
    {
        string? version = Bridge.GetSDKVersion();
        KelpRTCLog.ReportApiCall(nameof(GetSDKVersion), version);
        return version;
    }

    public int SetLogConfig(LogConfig log_config)
    {
        KelpRTCLog.ReportApiCall("SetLogConfig:", $"SetLogConfig: log_path = {log_config.log_path}, log_level = {log_config.log_level}," +
            $" log_file_size = {log_config.log_file_size}, log_prefixname = {log_config.log_filename_prefix}");
        return Bridge.SetLogConfig(log_config);
    }

    public IRTCGameRoom? CreateGameRoom(string roomID, GameRoomConfig roomConfig)
    {
        if (!Begin(roomID))
            return null;
        if (RTCGameRoom.RoomIsExist(roomID))
        {
            KelpRTCLog.LogWarning($"room id:{roomID} is exist");
            return null;
        }

        nint handle = Bridge.CreateGameRoom(_videoEngine, roomID, roomConfig);
        if (handle == 0)
        {
            KelpRTCLog.LogWarning($"create rtc room failed,room id:{roomID}");
            return null;
        }
        var room = new RTCGameRoom();
        room.Initialize(handle, roomID);
        return room;
    }

    public IAudioDeviceManager? GetAudioDeviceManager() => Begin() ? new AudioDeviceManager(_videoEngine, _released.Token) : null;

    /// <param name="typeArray">Values of <see cref="ProblemFeedbackOption"/>.</param>
    public int Feedback(string? roomID, string? userID, List<int>? typeArray, string? problemDescription)
    {
        typeArray ??= [];
        string report = ToJson(new()
        {
            ["type"] = typeArray,
            ["problem_desc"] = problemDescription,
            ["os_version"] = DeviceInfo.Current.OperatingSystem,
            ["network_type"] = "UNKNON",
        });
        if (!Begin(report))
            return -1;

        long options = typeArray.Aggregate(0, static (all, option) => all | option);
        nint room = RTCUtils.StructToIntPtr(new ProblemFeedbackRoomInfo { room_id = roomID, user_id = userID });
        nint info = RTCUtils.StructToIntPtr(new ProblemFeedbackInfo { problem_desc = problemDescription, room_info = room, room_info_count = 1 });
        _feedbackBlocks.Add((room, info));
        return Bridge.Feedback(_videoEngine, options, info);
    }

    private static string ToJson(Dictionary<string, object?> members)
    {
        using JsonText text = JsonText.Rent();
        JsonSerializer.Serialize(text.Writer, members);
        return text.ToString();
    }

    /// <summary>Reports the call, and says whether there is an engine to serve it.</summary>
    private bool Begin(string? text = "", [CallerMemberName] string name = "", string? missing = NoEngine)
    {
        KelpRTCLog.ReportApiCall(name, text);
        return HasEngine(missing);
    }

    /// <param name="missing">The warning when there is none.</param>
    private bool HasEngine(string? missing = NoEngine)
    {
        if (_videoEngine == 0 && missing is not null)
            KelpRTCLog.LogWarning(missing);
        return _videoEngine != 0;
    }
}
