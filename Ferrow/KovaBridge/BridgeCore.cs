using Engine.Json;

namespace Ferrow;

/// <summary>
/// The heart of the bridge: the calls that wait for an answer, the listeners of device-side events and the operations
/// that the device side may call. It sends nothing itself. Any thread may come here; no handler runs under a lock.
/// </summary>
public static partial class BridgeCore
{
    public const int TIMEOUT_TIME = 10000;

    public const int TYPE_CALL = 0;
    public const int TYPE_LISTEN = 1;
    public const int TYPE_UNLISTEN = 2;
    public const int TYPE_EVENT = 3;

    public const int SOURCE_UNITY = 1;
    public const int SOURCE_NATIVE = 2;
    public const int SOURCE_WEBGL = 3;

    public const int SUCCESS = 0;
    public const int ERROR_UNSUPPORT = 100;
    public const int ERROR_NOT_SUPPORT_SYNC = 101;
    public const int ERROR_LACK_PARAM = 102;
    public const int ERROR_NOT_SUPPORT_ASYN = 103;

    /// <summary>The version that this side prefers.</summary>
    public const int DEFAULT_PROTOCOL_VERSION = 1;

    /// <summary>Set by the negotiation.</summary>
    public static int PROTOCOL_VERSION = DEFAULT_PROTOCOL_VERSION;

    /// <summary>Guards the listeners, the operations and the lists of events.</summary>
    private static readonly Lock RegistryLock = new();
    private static readonly Dictionary<string, BridgeCallBack?> EventMap = [];
    private static readonly Dictionary<string, IBridgeAPI> ApiMap = [];
    private static readonly Dictionary<string, BridgeAPI> BridgeDelegateMap = [];
    private static readonly HashSet<string> LocalEventList = [];
    private static readonly HashSet<string> RemoteEventList = [];

    /// <summary>Packets are native value trees; else they are JSON text.</summary>
    public static bool EnableDataLink => PROTOCOL_VERSION > 0;

    /// <summary>The last listener of an event gets it, unless it asks to leave an older one in place.</summary>
    public static void Listen(string target, bool overOld, BridgeCallBack? callBack)
    {
        if (IsMissing(target, "Listen:target can't be null."))
            return;
        lock (RegistryLock)
        {
            if (overOld)
                EventMap[target] = callBack;
            else
                EventMap.TryAdd(target, callBack);
        }
    }

    public static void UnListen(string target)
    {
        if (IsMissing(target, "UnListen:target can't be null."))
            return;
        lock (RegistryLock)
            EventMap.Remove(target);
    }

    /// <summary>The first registration of a name stays.</summary>
    public static void RegisterAPI(string name, IBridgeAPI api) => RegisterAPI(ApiMap, name, api);

    public static void RegisterAPI(string name, BridgeAPI api) => RegisterAPI(BridgeDelegateMap, name, api);

    /// <summary>Declares an event that this side can send.</summary>
    public static void RegisterEvent(string target)
    {
        if (IsMissing(target, "RegisterEvent:target can't be null."))
            return;
        lock (RegistryLock)
            LocalEventList.Add(target);
    }

    /// <summary>Whether the event is declared here and listened to over there. Nothing is sent.</summary>
    public static bool SendEvent(string target, JsonValue? data)
    {
        if (IsMissing(target, "SendEvent:target can't be null."))
            return false;
        lock (RegistryLock)
        {
            if (LocalEventList.Contains(target) && RemoteEventList.Contains(target))
                return true;
        }
        LogUtils.W("LoalEventMap & RemoteEventMap is emtpy.");
        return false;
    }

    public static void CallMock(string target, JsonValue? param, JsonValue? mock, BridgeCallBack? callBack)
    {
        if (!IsMissing(target, "CallMock:target can't be null."))
            callBack?.OnSuccess?.Invoke(mock);
    }

    public static void ListenMock(string target, JsonValue? mock, BridgeCallBack? callBack)
    {
        if (!IsMissing(target, "ListenMock:target can't be null."))
            callBack?.OnSuccess?.Invoke(mock);
    }

    /// <summary>Gives data to the listener of an event, as if the device side had raised it.</summary>
    public static void InvokeMockEvent(string target, JsonValue? data) => FindListener(target)?.OnSuccess?.Invoke(data);

    private static BridgeCallBack? FindListener(string target)
    {
        lock (RegistryLock)
            return EventMap.GetValueOrDefault(target);
    }

    private static void RegisterAPI<T>(Dictionary<string, T> map, string name, T? api) where T : class
    {
        if (string.IsNullOrEmpty(name) || api is null)
        {
            LogUtils.W("RegisterAPI:param can't be null.");
            return;
        }
        lock (RegistryLock)
            map.TryAdd(name, api);
    }

    private static bool IsMissing(string? target, string warning)
    {
        if (!string.IsNullOrEmpty(target))
            return false;
        LogUtils.W(warning);
        return true;
    }
}
