namespace kelprtc;

// The order and the types of the fields are the library's C layout.

public struct RTCEngineParams
{
    public string? AppID;
    public bool IsGameScene;
    public Dictionary<string, object?>? Params;
}

/// <summary>What the library is told when it makes an engine; <see cref="Params"/> is a JSON object.</summary>
public struct EngineConfig
{
    public string? AppID;
    public string? Params;
    public string? NativeLoadPath;
    public nint JApplicationContext;
    public bool IsGameScene;
}

public struct LogConfig
{
    public string? log_path;
    public LocalLogLevel log_level;
    public int log_file_size;
    public string? log_filename_prefix;
}

public struct SysStats
{
    public uint CpuCores;
    public double CpuAppUsage;
    public double CpuTotalUsage;
    public double MemoryUsage;
    public ulong FullMemory;
    public ulong TotalMemoryUsage;
    public ulong FreeMemory;
    public double MemoryRatio;
    public double TotalMemoryRatio;
}

public struct EchoTestConfig
{
    public nint view;
    public bool enable_audio;
    public bool enable_video;
    public int audio_properties_report_interval;
    public string? uid;
    public string? room_id;
    public string? token;
}

public struct NetworkTimeInfo
{
    public long timestamp;
}

/// <summary>The server's answer to a message.</summary>
public struct ServerACKMsg
{
    public int length;
    public string? ack_msg;
}

public struct ProblemFeedbackRoomInfo
{
    public string? room_id;
    public string? user_id;
}

/// <summary>Travels in a native block, as do the rooms that it points at.</summary>
public struct ProblemFeedbackInfo
{
    public string? problem_desc;
    public nint room_info;
    public int room_info_count;
}
