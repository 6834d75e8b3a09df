using Ferrow;

namespace Tamber;

/// <summary>Between the records of the two generations. A missing list becomes an empty one.</summary>
public static class RoleInnerTools
{
    public static Result ConvertRoleError(CallbackResult ret) =>
        ret.IsSuccess() ? new Result(ErrorCode.Success, ret.message, "") : InnerTools.ConvertToResult(ret);

    public static ServerType ConvertServerType(int serverType) => Replies.MemberOr(serverType, ServerType.None);

    public static ServerStatus ConvertOpStatus(int opStatus) => Replies.MemberOr(opStatus, ServerStatus.None);

    public static ServerOnlineLoad ConvertOnlineLoad(int onlineLoad) => Replies.MemberOr(onlineLoad, ServerOnlineLoad.Auto);

    public static List<ZoneInfo> Convert(ZonesListResult ret) => Convert(ret.zoneList);

    public static List<RoleInfo> Convert(RolesListResult ret) => Convert(ret.roleList);

    public static List<ZoneInfo> Convert(List<HoxZoneModel>? zones) => Replies.ConvertAll(zones, Convert);

    public static List<RoleInfo> Convert(List<HoxRoleModel>? roles) => Replies.ConvertAll(roles, Convert);

    public static List<HoxServerModel> Convert(List<ServerInfo>? servers) => Replies.ConvertAll(servers, Convert);

    public static ZoneInfo Convert(HoxZoneModel zone) => new()
    {
        ZoneName = zone.zoneName,
        ZoneID = zone.zoneId,
        ChannelID = zone.channelId,
        ExtraInfo = zone.extraInfo,
        ExtraKV = zone.extraKV,
        Servers = Replies.ConvertAll(zone.servers, Convert),
    };

    public static ServerInfo Convert(HoxServerModel server) => new()
    {
        ServerId = server.serverId,
        ServerName = server.serverName,
        ServerType = ConvertServerType(server.serverType),
        ServerEntry = server.serverEntry,
        RealServerId = server.realServerId,
        IsMerged = server.isMerged,
        ServerStatus = ConvertOpStatus(server.opStatus),
        OnlineLoad = ConvertOnlineLoad(server.onlineLoad),
        ExtraInfo = server.extraInfo,
        Tags = Replies.ConvertAll(server.tags, static tag => new ServerTag { TagName = tag.tagName, TagValue = tag.tagValue }),
        OpenTimestamp = server.openTimestamp,
        ExtraKV = server.extraKV,
        PingAddr = server.pingAddr,
        Time = server.time,
    };

    public static HoxServerModel Convert(ServerInfo server) => new()
    {
        serverId = server.ServerId,
        serverName = server.ServerName,
        serverType = (int)server.ServerType,
        serverEntry = server.ServerEntry,
        opStatus = (int)server.ServerStatus,
        realServerId = server.RealServerId,
        isMerged = server.IsMerged,
        onlineLoad = (int)server.OnlineLoad,
        extraInfo = server.ExtraInfo,
        tags = Replies.ConvertAll(server.Tags, static tag => new HoxServerTagModel { tagName = tag.TagName, tagValue = tag.TagValue }),
        openTimestamp = server.OpenTimestamp,
        extraKV = server.ExtraKV,
        pingAddr = server.PingAddr,
        time = server.Time,
    };

    public static RoleInfo Convert(HoxRoleModel role) => new()
    {
        RoleId = role.roleId,
        RoleName = role.roleName,
        RoleLevel = role.roleLevel,
        RealServerId = role.realServerId,
        ServerName = role.serverName,
        LoginTime = role.loginTime,
        AvatarUrl = role.avatarUrl,
        Job = role.job,
        ExtraInfo = role.extra,
    };
}
