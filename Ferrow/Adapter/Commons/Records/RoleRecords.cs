/*
 * Holds the answers on zones, servers and roles. Zones contain servers and servers contain tags,
 * while roles stand in a list of their own and are not nested under a server. Server data comes in
 * two ways: whole, inside the zones, or one server at a time in the replies to a ping. Lists and
 * objects may be null and need a check before use.
 */
namespace Ferrow;

public sealed class ZonesListResult : CallbackResult
{
    public List<HoxZoneModel>? zoneList;
}

public sealed class RolesListResult : CallbackResult
{
    public List<HoxRoleModel>? roleList;
}

public sealed class ServersAndRolesResult : CallbackResult
{
    public HoxServerAndRoleModel? serverAndRole;
}

/// <summary>One server of a ping; the last one has the finish flag.</summary>
public sealed class PingServersResult : CallbackResult
{
    public HoxServerModel? server;
    /// <summary>
    /// A caller that gathers servers keeps its list open until this is true; code 0 alone does not
    /// mean that the ping is over.
    /// </summary>
    public bool finish;
}

public sealed class HoxZoneModel
{
    public string? zoneName;
    public int zoneId;
    public string? channelId;
    public string? extraInfo;
    /// <summary>
    /// A key may be present with a null value, so finding the key is not enough.
    /// </summary>
    public Dictionary<string, string?>? extraKV;
    public List<HoxServerModel>? servers;
}

public sealed class HoxServerModel
{
    public int serverId;
    public string? serverName;
    public int serverType;
    public string? serverEntry;
    public int opStatus;
    /// <summary>
    /// The server number that HoxRoleModel carries too. A role has no serverId, so compare this
    /// field when looking for the server of a role.
    /// </summary>
    public int realServerId;
    public bool isMerged;
    public int onlineLoad;
    public string? extraInfo;
    public List<HoxServerTagModel>? tags;
    /// <summary>
    /// A 32-bit number, so it holds at most 2147483647, while loginTime of a role is a long.
    /// </summary>
    public int openTimestamp;
    public Dictionary<string, string?>? extraKV;
    public string? pingAddr;
    public int time;
}

public sealed class HoxServerTagModel
{
    public string? tagName;
    public int tagValue;
}

public sealed class HoxRoleModel
{
    public string? roleId;
    public string? roleName;
    /// <summary>
    /// Text, so convert it before comparing: as strings, "9" sorts after "10".
    /// </summary>
    public string? roleLevel;
    public int realServerId;
    public string? serverName;
    public long loginTime;
    public string? avatarUrl;
    public string? job;
    public string? extra;
}

/// <summary>
/// Both lists come from one reply, but either may be null without the other.
/// </summary>
public sealed class HoxServerAndRoleModel
{
    public List<HoxZoneModel>? zones;
    public List<HoxRoleModel>? roles;
}

/// <summary>The data of a role, as some channels want it. Nothing fills or sends it.</summary>
public sealed class CpUploadInfo
{
    public List<string>? balanceids;
    public List<string>? balancenames;
    public List<string>? balancenums;
    public List<string>? roleids;
    public List<string>? intimacys;
    public List<string>? nexusids;
    public List<string>? nexusnames;
    public List<string>? listids;
    public List<string>? listnames;
    public List<string>? nums;
    public List<string>? coins;
    public List<string>? costs;
    public string? type;
    public string? zoneid;
    public string? zonename;
    public string? roleid;
    public string? rolename;
    public string? professionid;
    public string? profession;
    public string? gender;
    public string? professionroleid;
    public string? professionrolename;
    public string? rolelevel;
    public string? power;
    public string? vip;
    public string? balance;
    public string? partyid;
    public string? partyname;
    public string? partyroleid;
    public string? partyrolename;
    public string? friendlist;
    public string? ranking;
    public string? chapter;
    public string? serverId;
    public string? serverName;
}
