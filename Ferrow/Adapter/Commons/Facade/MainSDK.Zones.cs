using Engine.Json;
using Event = Ferrow.SDKResultName;
using Target = Ferrow.SDKMethodName;

namespace Ferrow;

// Zones, roles and pings. A time-out is passed on as it is; NaN means none.
public sealed partial class MainSDK
{
    public void SdkGetZonesList(
        string? accessToken, string? gameVersion, Action<ZonesListResult>? cb, double timeout = double.NaN, string? extraInfo = "")
    {
        string target = (double.IsNaN(timeout), string.IsNullOrEmpty(extraInfo)) switch
        {
            (true, true) => Target.SdkZoneList,
            (true, false) => Target.SdkZoneListWithExtraInfo,
            (false, true) => Target.SdkZoneListWithTimeout,
            (false, false) => Target.SdkZoneListWithTimeoutAndExtraInfo,
        };
        Ask(target, ZoneQuery(accessToken, gameVersion, timeout, extraInfo),
            new() { zoneListCallBack = cb }, h => h.OnGetZoneListCallBack);
    }

    public void SdkGetServersAndRolesList(
        string? accessToken, string? gameVersion, Action<ServersAndRolesResult>? cb, double timeout = double.NaN, string? extraInfo = "")
    {
        string target = (double.IsNaN(timeout), string.IsNullOrEmpty(extraInfo)) switch
        {
            (true, true) => Target.SdkServerAndRole,
            (true, false) => Target.SdkServerAndRoleWithExtraInfo,
            (false, true) => Target.SdkServerAndRoleWithTimeout,
            (false, false) => Target.SdkServerAndRoleWithTimeoutAndExtraInfo,
        };
        Ask(target, ZoneQuery(accessToken, gameVersion, timeout, extraInfo),
            new() { serverAndRoleCallBack = cb }, h => h.OnServersAndRolesListCallBack);
    }

    public void SdkGetRolesList(string? accessToken, Action<RolesListResult>? cb, double timeout = double.NaN) =>
        Ask(double.IsNaN(timeout) ? Target.SdkRoleList : Target.SdkRoleListWithTimeout,
            WithTimeout(new() { ["accessToken"] = accessToken }, timeout),
            new() { roleListCallBack = cb }, h => h.OnGetRoleListCallBack);

    /// <summary>The callback runs once for each server.</summary>
    public void SdkPingServerList(List<HoxServerModel>? servers, Action<PingServersResult>? cb, double timeout = double.NaN) =>
        SendFor(Event.SdkPingResult, double.IsNaN(timeout) ? Target.SdkPing : Target.SdkPingWithTimeout,
            WithTimeout(new() { ["servers"] = JsonMapper.ToJson(servers) }, timeout),
            new() { pingCallBack = cb }, h => h.OnPingSeversListCallBack);

    public void StartRecyclePing(string? host, string? serverType) =>
        Send(Target.SDKStartRecyclePing, new() { ["host"] = host, ["serverType"] = serverType });

    private static JsonValue ZoneQuery(string? accessToken, string? gameVersion, double timeout, string? extraInfo)
    {
        JsonValue query = WithTimeout(new() { ["accessToken"] = accessToken, ["gameVersion"] = gameVersion }, timeout);
        query["extraInfo"] = extraInfo;
        return query;
    }

    private static JsonValue WithTimeout(JsonValue param, double timeout)
    {
        if (!double.IsNaN(timeout))
            param["timeout"] = timeout;
        return param;
    }
}
