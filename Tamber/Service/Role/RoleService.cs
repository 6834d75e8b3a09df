using Ferrow;
using static Tamber.RoleInnerTools;

namespace Tamber;

public delegate void FetchZonesListDelegate(Result result, List<ZoneInfo>? zones);

public delegate void FetchRolesListDelegate(Result result, List<RoleInfo>? roles);

public delegate void FetchZonesAndRolesListDelegate(Result result, List<ZoneInfo>? zones, List<RoleInfo>? roles);

public delegate void PingServerListDelegate(Result result, ServerInfo? serverInfo, bool isFinished);

/// <summary>
/// Zones, servers and the player's roles. A time-out of NaN means none. Without a login the three fetches call back at
/// once, with a failure and null lists.
/// </summary>
public interface IRoleService : IService
{
    void FetchZonesList(string? gameVersion, FetchZonesListDelegate? callback, double timeout = double.NaN, string? extraInfo = "");

    void FetchRolesList(FetchRolesListDelegate? callback, double timeout = double.NaN);

    void FetchZonesAndRolesList(
        string? gameVersion, FetchZonesAndRolesListDelegate? callback, double timeout = double.NaN, string? extraInfo = "");

    /// <summary>The callback runs once for each server.</summary>
    void PingServerList(List<ServerInfo>? servers, PingServerListDelegate? callback, double timeout = double.NaN);
}

public sealed class RoleService : IRoleService
{
    private readonly MainSDK tamber = FerrowMgr.instance.SDK;

    public void FetchZonesList(string? gameVersion, FetchZonesListDelegate? callback, double timeout, string? extraInfo)
    {
        if (TokenOrRefuse(ErrorCode.AccountAccessTokenInvalid, refusal => callback?.Invoke(refusal, null)) is not { } token)
            return;
        tamber.SdkGetZonesList(token, gameVersion,
            ret => InnerTools.TryInvoke(() => callback?.Invoke(ConvertRoleError(ret), Convert(ret))), timeout, extraInfo);
    }

    public void FetchRolesList(FetchRolesListDelegate? callback, double timeout)
    {
        if (TokenOrRefuse(ErrorCode.AccountAccessTokenInvalid, refusal => callback?.Invoke(refusal, null)) is not { } token)
            return;
        tamber.SdkGetRolesList(token,
            ret => InnerTools.TryInvoke(() => callback?.Invoke(ConvertRoleError(ret), Convert(ret))), timeout);
    }

    public void FetchZonesAndRolesList(string? gameVersion, FetchZonesAndRolesListDelegate? callback, double timeout, string? extraInfo)
    {
        if (TokenOrRefuse(ErrorCode.RoleUnknownError, refusal => callback?.Invoke(refusal, null, null)) is not { } token)
            return;
        tamber.SdkGetServersAndRolesList(token, gameVersion, Answer, timeout, extraInfo);

        void Answer(ServersAndRolesResult ret) => InnerTools.TryInvoke(() =>
            callback?.Invoke(ConvertRoleError(ret), Convert(ret.serverAndRole?.zones), Convert(ret.serverAndRole?.roles)));
    }

    public void PingServerList(List<ServerInfo>? servers, PingServerListDelegate? callback, double timeout)
    {
        tamber.SdkPingServerList(Convert(servers), Answer, timeout);

        void Answer(PingServersResult ret) => InnerTools.TryInvoke(() =>
            callback?.Invoke(ConvertRoleError(ret), ret.server is null ? null : Convert(ret.server), ret.finish));
    }

    private static string? TokenOrRefuse(int code, Action<Result> refuse)
    {
        if (Account.Service.GetLoginRecord().Token is { Length: > 0 } token)
            return token;
        const string message = "AccessToken is null or empty in RoleService";
        GLog.LogError(message);
        InnerTools.TryInvoke(() => refuse(new Result(code, message, "")));
        return null;
    }
}
