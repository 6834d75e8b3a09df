using Engine;
using Tamber;

namespace Tulk.SDK;

// The requests for zones, roles and pings.
public static partial class SDKBridge
{
    private static void AnswerZones(Result result, List<ZoneInfo>? zones) => Answer(SDKSig.FetchZonesList, store =>
    {
        store.WriteResult(result);
        store.WriteCounted(zones, RoleRecords.WriteZone);
    });

    private static void FetchZonesAndRoles(string gameVersion)
    {
        Trace("ver=" + gameVersion);
        Role.Service.FetchZonesAndRolesList(gameVersion, AnswerZonesAndRoles);
    }

    private static void AnswerZonesAndRoles(Result result, List<ZoneInfo>? zones, List<RoleInfo>? roles)
    {
        zones ??= [];
        roles ??= [];
        Trace($"result={result}");
        Trace($"zones={zones.Count}, roles:{roles.Count}");
        Trace("Write SDKBridge");
        Trace("Write SDKSig");
        if (BeginAnswer(SDKSig.FetchZonesAndRolesList) is not { } store)
            return;
        Trace("Serialize Result");
        store.WriteResult(result);
        Trace("Serialize Zones Count");
        store.Write(zones.Count, dyanmic_size: true);
        Trace("Serialize Zones");
        zones.ForEach(store.WriteZone);
        Trace("Serialize Roles Count");
        store.Write(roles.Count, dyanmic_size: true);
        Trace("Serialize Roles");
        roles.ForEach(store.WriteRole);
        Trace("PushInvoke");
        InvokerForScript.PushInvoke();
        Trace("PushInvoke Done");
    }

    /// <summary>At error level, so that the steps of this request stand in every log that a player sends in.</summary>
    private static void Trace(string step) => Log.Error("Role.Service.FetchZonesAndRolesList : " + step);

    private static void PingServers(MemoryStore store)
    {
        int count = store.ReadDynamicInt();
        double timeout = store.Read<double>();
        var servers = new List<ServerInfo>(); // grows with what really is in the message, whatever the count says
        for (int i = 0; i < count; i++)
            servers.Add(store.ReadServer());
        Role.Service.PingServerList(servers, AnswerPing, timeout);
    }

    private static void AnswerPing(Result result, ServerInfo? server, bool isFinished) => Answer(SDKSig.PingServerList, store =>
    {
        store.WriteResult(result);
        store.WriteServer(server ?? new ServerInfo()); // the form has no mark for a missing one
        store.Write(isFinished);
    });
}
