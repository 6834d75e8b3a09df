using Engine;
using Engine.Json;

namespace Ferrow;

public static partial class BridgeCore
{
    private const int SweepInterval = 1000;

    /// <summary>Guards the calls that wait.</summary>
    private static readonly Lock _lock = new();
    private static readonly Dictionary<long, BridgeCallBack> CallbackMap = [];

    /// <summary>The ids that a sweep looks at; kept for the next one.</summary>
    private static readonly List<long> CallbackList = [];
    private static ITimer? Timer;

    /// <summary>Milliseconds that a call waits when it does not say itself.</summary>
    public static long MaxTimeoutTime { get; private set; } = TIMEOUT_TIME;

    public static bool IsTimerStarted => Timer is not null;

    public static long Call(string target, JsonValue? param, BridgeCallBack callBack) => Call(target, param, callBack, 0);

    /// <summary>
    /// Registers a call that waits, and gives its callback id; 0 without a target. It ends once: with its answer or with
    /// its time-out, in milliseconds.
    /// </summary>
    public static long Call(string target, JsonValue? param, BridgeCallBack callBack, long timeout)
    {
        if (IsMissing(target, "Call:target can't be null."))
            return 0;
        callBack.TimeoutTime = timeout;
        long id = MsgUtils.GetCallBackId();
        lock (_lock)
        {
            while (CallbackMap.ContainsKey(id))
                id++;
            callBack.AddTime = SteadyClock.Ticks;
            CallbackMap.Add(id, callBack);
        }
        return id;
    }

    public static void setCallBackTimeout(long time)
    {
        if (time > 0)
            MaxTimeoutTime = time;
        else
            LogUtils.E("timeout must > 0");
    }

    /// <summary>Looks for calls that have waited too long, once a second on a pool thread.</summary>
    public static void StartTimer()
    {
        if (IsTimerStarted)
            return;
        var interval = TimeSpan.FromMilliseconds(SweepInterval);
        Timer = SteadyClock.Provider.CreateTimer(static _ => Sweep(), null, interval, interval);
        LogUtils.D("Start Timer");
    }

    public static void StopTimer()
    {
        Timer?.Dispose();
        Timer = null;
    }

    /// <summary>A failure ends this sweep only: on the timer's thread it would end the program.</summary>
    private static void Sweep()
    {
        try
        {
            lock (_lock)
                EndOverdueCalls();
        }
        catch (KeyNotFoundException)
        {
            LogUtils.D("Callback has been released.");
        }
        catch (Exception error)
        {
            LogUtils.D(error.ToString());
        }
    }

    private static void EndOverdueCalls()
    {
        if (CallbackMap.Count == 0)
            return;
        CallbackList.Clear();
        CallbackList.AddRange(CallbackMap.Keys);
        long now = SteadyClock.Ticks;
        foreach (long id in CallbackList)
        {
            BridgeCallBack callBack = CallbackMap[id];
            long timeout = callBack.TimeoutTime > 0 ? callBack.TimeoutTime : MaxTimeoutTime;
            if ((now - callBack.AddTime) / TimeSpan.TicksPerMillisecond <= timeout)
                continue;
            CallbackMap.Remove(id);
            Loom.QueueOnMainThread(() => TellTimeout(callBack));
            LogUtils.D("Remove timeout callback:", id);
        }
    }

    private static void TellTimeout(BridgeCallBack callBack)
    {
        if (callBack.OnTimeout is { } handler)
            handler();
        else
            LogUtils.D("Callback onTimeout is null, type: ", callBack.GetType().Name);
    }

    private static BridgeCallBack? TakeWaiting(long id)
    {
        lock (_lock)
        {
            CallbackMap.Remove(id, out BridgeCallBack? callBack);
            return callBack;
        }
    }
}
