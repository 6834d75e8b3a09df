namespace Tamber;

public enum ServerType
{
    None = 0,
    Formal = 1,
    Experience = 2,
    Audit = 3,
    Test = 4,
}

public enum ServerStatus
{
    None = 0,
    Online = 1,
    InMaintenance = 2,
    Offline = 3,
}

public enum ServerOnlineLoad
{
    Idle = 1,
    Busy = 2,
    Full = 3,
    Auto = 9,
}

/// <summary>A group of servers.</summary>
public sealed class ZoneInfo
{
    public string? ZoneName;
    public int ZoneID;
    public string? ChannelID;
    public string? ExtraInfo;
    public Dictionary<string, string?>? ExtraKV;
    public List<ServerInfo>? Servers;
}

/// <summary>A ping goes to <see cref="PingAddr"/> and fills in <see cref="Time"/>.</summary>
public sealed class ServerInfo
{
    public int ServerId;
    public string? ServerName;
    public ServerType ServerType;
    public string? ServerEntry;
    public int RealServerId;
    public bool IsMerged;
    public ServerStatus ServerStatus;
    public ServerOnlineLoad OnlineLoad;
    public string? ExtraInfo;
    public List<ServerTag>? Tags;
    public int OpenTimestamp;
    public Dictionary<string, string?>? ExtraKV;
    public string? PingAddr;
    public int Time;
}

public sealed class ServerTag
{
    public string? TagName;
    public int TagValue;
}

/// <summary>A character of the player on one server.</summary>
public sealed class RoleInfo
{
    public string? RoleId;
    public string? RoleName;
    public string? RoleLevel;
    public int RealServerId;
    public string? ServerName;
    public long LoginTime;
    public string? AvatarUrl;
    public string? Job;
    public string? ExtraInfo;
}
