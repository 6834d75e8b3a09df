using Engine.Json;

namespace Ferrow;

public sealed partial class KovaBridge
{
    public const int ERROR_CODE_DISASTER_RECOVERY = -9999;
    public const string ERROR_MSG_DISASTER_RECOVERY = "method invalid";

    /// <summary>Targets that every device side has, so that nobody asks.</summary>
    private static readonly HashSet<string> ignoreTarget =
    [
        "requestSDKInit",
        "requestPermission",
        "requestPermissionsResult",
        "privacyResult",
        "setHoxPatchVersion",
        "requestSdkMonitorEvent",
        "requestTrackSDKEvent",
    ];

    /// <summary>What the device side said about the others; also its own lock.</summary>
    internal static readonly Dictionary<string, bool> checkedTarget = [];

    public static void Call(string target) => Call(target, null);

    /// <summary>Sends a call that nobody answers.</summary>
    public static void Call(string target, JsonValue? param)
    {
        InitBridge();
        if (checkMethodEnable(target))
            AndroidUtils.CallNative(BridgeCore.TYPE_CALL, target, param, 0);
    }

    public static void Call(string target, JsonValue? param, BridgeCallBack callback) => Call(target, param, callback, 0);

    /// <summary>Sends a call that is answered once, or ends by its time-out in milliseconds.</summary>
    public static void Call(string target, JsonValue? param, BridgeCallBack callback, long timeout)
    {
        InitBridge();
        if (!checkMethodEnable(target))
        {
            callbackRecovery(callback);
            return;
        }
        long id = BridgeCore.Call(target, param, callback, timeout);
        if (id > 0)
            AndroidUtils.CallNative(BridgeCore.TYPE_CALL, target, param, id);
    }

    /// <summary>The same with native parameters, which stay the caller's, and with or without an answer.</summary>
    public static void Call(string target, DataLinkValue? param, BridgeCallBack? callback, long timeout)
    {
        InitBridge();
        bool enabled = checkMethodEnable(target);
        long id = 0;
        if (callback is not null)
        {
            if (!enabled)
            {
                callbackRecovery(callback);
                return;
            }
            id = BridgeCore.Call(target, null, callback, timeout);
            if (id <= 0)
                return;
        }
        if (enabled)
            CallWithDataLink(BridgeCore.TYPE_CALL, target, param, id);
    }

    /// <summary>Sends a call as a value tree, whatever was negotiated and whatever type is given.</summary>
    public static void CallWithDataLink(int type, string target, DataLinkValue? param, long callbackId) =>
        AndroidUtils.CallNative(new CallOptions<DataLinkValue>
        {
            type = BridgeCore.TYPE_CALL,
            target = target,
            param = param,
            callbackId = callbackId,
        });

    /// <summary>
    /// Asks and waits on the caller's thread. Text, int, long, double, bool, a JSON value for objects and arrays, or null.
    /// </summary>
    public static object? CallSync(string target, JsonValue? param)
    {
        InitBridge();
        return checkMethodEnable(target) ? CallSyncInternal(target, param) : null;
    }

    public static object? CallSyncInternal(string target, JsonValue? param) =>
        AndroidUtils.CallNativeSync(BridgeCore.TYPE_CALL, target, param);

    public static void Listen(string target, BridgeCallBack callback) => Listen(target, true, callback);

    /// <summary>Each event has one listener, the last one unless it leaves an older one in place.</summary>
    public static void Listen(string target, bool overOld, BridgeCallBack callback)
    {
        InitBridge();
        if (!checkMethodEnable(target))
        {
            callbackRecovery(callback);
            return;
        }
        BridgeCore.Listen(target, overOld, callback);
        AndroidUtils.CallNative(BridgeCore.TYPE_LISTEN, target, null, 0);
    }

    public static void UnListen(string target)
    {
        InitBridge();
        BridgeCore.UnListen(target);
        AndroidUtils.CallNative(BridgeCore.TYPE_UNLISTEN, target, null, 0);
    }

    public static void CallMock(string target, JsonValue? param, JsonValue? mock, BridgeCallBack? callback)
    {
        InitBridge();
        BridgeCore.CallMock(target, param, mock, callback);
    }

    public static void ListenMock(string target, JsonValue? mock, BridgeCallBack? callback)
    {
        InitBridge();
        BridgeCore.ListenMock(target, mock, callback);
    }

    /// <summary>Whether the device side has a target or an event, as it says itself the first time.</summary>
    public static bool checkMethodEnable(string? target)
    {
        if (target is null)
            return false;
        if (ignoreTarget.Contains(target))
            return true;
        lock (checkedTarget)
        {
            if (checkedTarget.TryGetValue(target, out bool known))
                return known;
        }
        bool enabled = CheckNativeMethod(target); // outside the lock: the device side may take its time
        lock (checkedTarget)
            return checkedTarget.TryAdd(target, enabled) ? enabled : checkedTarget[target];
    }

    /// <summary>No answer counts as yes.</summary>
    public static bool CheckNativeMethod(string target)
    {
        object? result = CallSyncInternal("checkMethodEnable", new JsonValue { ["key"] = target });
        bool enabled = result is not false;
        if (LogUtils.WritesDebug)
            LogUtils.D($"check method result: {enabled}, res: {result ?? "null"}");
        if (!enabled)
            LogUtils.D(ERROR_CODE_DISASTER_RECOVERY + ERROR_MSG_DISASTER_RECOVERY + ":", target);
        return enabled;
    }

    /// <summary>The answer for a target that the device side lacks, through the success handler and at once.</summary>
    public static void callbackRecovery(BridgeCallBack callback) => callback.OnSuccess?.Invoke(new JsonValue
    {
        ["code"] = ERROR_CODE_DISASTER_RECOVERY,
        ["message"] = ERROR_MSG_DISASTER_RECOVERY,
    });
}
