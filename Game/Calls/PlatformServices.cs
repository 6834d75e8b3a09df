using Game.Client;
using Tulk;
using Tulk.SDK;

namespace Game.Calls;

/// <summary>
/// Login, zones and reports. What takes time is answered by a call of the system, which the script hands to
/// <see cref="Serve"/>; that may happen before the request has returned. The newest request of a kind gets its answers.
/// </summary>
internal static class PlatformServices
{
    private static Action<Login>? s_loggedIn;
    private static Action<Outcome>? s_loggedOut;
    private static Action<Outcome, Zone[]>? s_zonesListed;
    private static Action<Outcome, Zone[], Role[]>? s_rolesListed;
    private static Action<Outcome, Server, bool>? s_pinged;

    /// <summary>2 for the weakest devices to 7 for the strongest.</summary>
    public static int GraphicLevel => Request(SDKSig.VigilMonitor_GetGraphicLevel).Send().Read<int>();

    /// <summary>Forgets who waits for answers; for the start of a new game.</summary>
    public static void Reset() => (s_loggedIn, s_loggedOut, s_zonesListed, s_rolesListed, s_pinged) = (null, null, null, null, null);

    /// <summary>Shows the login panel. In a run without a person it logs a guest in by itself.</summary>
    public static void LogIn(Action<Login> answered)
    {
        s_loggedIn = answered;
        Request(SDKSig.Login).Send();
    }

    public static void LogOut(Action<Outcome> answered)
    {
        s_loggedOut = answered;
        Request(SDKSig.Logout).Send();
    }

    /// <summary>Needs a login.</summary>
    public static void ListZones(string gameVersion, Action<Outcome, Zone[]> answered)
    {
        s_zonesListed = answered;
        Request(SDKSig.FetchZonesList).WithInline(gameVersion).Send();
    }

    /// <summary>Needs a login. The system logs every step of this request at error level.</summary>
    public static void ListZonesAndRoles(string gameVersion, Action<Outcome, Zone[], Role[]> answered)
    {
        s_rolesListed = answered;
        Request(SDKSig.FetchZonesAndRolesList).WithInline(gameVersion).Send();
    }

    /// <summary>Answers once for each server, with its <see cref="Server.Milliseconds"/>, and with true for the last.</summary>
    public static void Ping(Server[] servers, double timeoutSeconds, Action<Outcome, Server, bool> answered)
    {
        s_pinged = answered;
        Call call = Request(SDKSig.PingServerList).WithCompact(servers.Length).With(timeoutSeconds);
        foreach (Server server in servers)
            server.Write(call);
        call.Send();
    }

    public static void Report(string eventName, string json) => Request(SDKSig.Report).WithInline(eventName).WithInline(json).Send();

    /// <summary>The performance monitor counts frames from here to <see cref="EndScene"/>.</summary>
    public static void BeginScene(string name) => Request(SDKSig.VigilMonitor_BeginScene).WithInline(name).Send();

    public static void SceneLoaded() => Request(SDKSig.VigilMonitor_OnSceneLoaded).Send();

    public static void EndScene() => Request(SDKSig.VigilMonitor_EndScene).Send();

    /// <summary>Takes the arguments of the system's call SDK_Bridge.</summary>
    public static void Serve(ref MessageReader answer)
    {
        switch (answer.Read<SDKSig>())
        {
            case SDKSig.Login:
                s_loggedIn?.Invoke(Login.Read(ref answer));
                break;
            case SDKSig.Logout:
                s_loggedOut?.Invoke(answer.Read<bool>() ? Outcome.Success : Outcome.ReadFailure(ref answer));
                break;
            case SDKSig.FetchZonesList:
                s_zonesListed?.Invoke(Outcome.Read(ref answer), answer.ReadList(Zone.Read));
                break;
            case SDKSig.FetchZonesAndRolesList:
                s_rolesListed?.Invoke(Outcome.Read(ref answer), answer.ReadList(Zone.Read), answer.ReadList(Role.Read));
                break;
            case SDKSig.PingServerList:
                s_pinged?.Invoke(Outcome.Read(ref answer), Server.Read(ref answer), answer.Read<bool>());
                break;
        }
    }

    private static Call Request(SDKSig request) => Call.To(MethodSigCS.SDK_Bridge).With(request);
}
