using Engine;

namespace Ferrow;

public static partial class BridgeCore
{
    /// <summary>
    /// A packet as JSON text. Nothing that goes wrong with it, in the text or in a handler, reaches the device side or
    /// stops later packets.
    /// </summary>
    public static void HandleMsgFromNative(string text)
    {
        PacketLog.D("HandleMsgFromNative:", text);
        try
        {
            DoHandleMsgFromNative(MsgUtils.ParseMsg(text));
        }
        catch (Exception error)
        {
            ReportFailure(error);
        }
    }

    /// <summary>
    /// A packet as a native value, lent for the call. Anything but a dictionary is ignored. The device side may call on a
    /// thread of its own: the packet is read there, and handled on the main thread, where the script can be told.
    /// </summary>
    public static void HandleMsgFromNative(nint packet)
    {
        if (packet == 0)
            return;
        try
        {
            ScopedFrame.Block(() =>
            {
                if (DataLinkValue.FromNative(packet, retain: true) is not DataLinkDictionary dictionary)
                    return;
                PacketLog.D("HandleMsgFromNative(DataLink):", dictionary);
                BridgeMsg msg = MsgUtils.ParseMsg(dictionary);
                if (MainThreadQueue.IsMainThread)
                    DoHandleMsgFromNative(msg);
                else
                    MainThreadQueue.Post(() => HandleLater(msg));
            }, AndroidUtils.FrameCapacity);
        }
        catch (Exception error)
        {
            ReportFailure(error);
        }
    }

    public static void DoHandleMsgFromNative(BridgeMsg msg)
    {
        if (msg.Source == SOURCE_UNITY)
            HandleNativeCallBack(msg);
        else if (msg.Source is SOURCE_NATIVE or SOURCE_WEBGL)
            HandleNativeCall(msg);
    }

    /// <summary>The answer to a call of this side. One that comes too late finds nobody.</summary>
    public static void HandleNativeCallBack(BridgeMsg msg)
    {
        LogUtils.D("HandleNativeCallBack");
        if (msg.Code == SUCCESS && msg.Type != TYPE_CALL)
            return;
        if (TakeWaiting(msg.CallbackId) is not { } callBack)
            return;
        try
        {
            if (msg.Code == SUCCESS)
                callBack.OnSuccess?.Invoke(msg.Data);
            else
                callBack.OnFailed?.Invoke(msg.Code, msg.FailMsg);
        }
        catch (Exception error)
        {
            ReportFailure(error);
        }
    }

    /// <summary>A call or an event of the device side, or its listening to events of this side.</summary>
    public static void HandleNativeCall(BridgeMsg msg)
    {
        LogUtils.D("HandleNativeCall");
        if (msg.Target.Length == 0)
            return;
        switch (msg.Type)
        {
            case TYPE_CALL:
                CallOperation(msg);
                break;
            case TYPE_LISTEN:
                lock (RegistryLock)
                    RemoteEventList.Add(msg.Target);
                break;
            case TYPE_UNLISTEN:
                lock (RegistryLock)
                    RemoteEventList.Remove(msg.Target);
                break;
            case TYPE_EVENT:
                FindListener(msg.Target)?.OnSuccess?.Invoke(msg.Data);
                break;
        }
    }

    private static void CallOperation(BridgeMsg msg)
    {
        IBridgeAPI? api;
        BridgeAPI? record;
        lock (RegistryLock)
        {
            api = ApiMap.GetValueOrDefault(msg.Target);
            record = BridgeDelegateMap.GetValueOrDefault(msg.Target);
        }

        var context = new KovaBridgeContext(msg);
        if (api is not null)
        {
            LogUtils.D("OnCall:", msg.Target);
            api.OnCall(context, msg.Param);
        }
        else if (record?.OnCallBridgeAPI is { } operation)
        {
            LogUtils.D("OnCallBridgeAPI:", msg.Target);
            operation(context, msg.Param);
        }
        else
        {
            string text = $"There is No Api Named[{msg.Target}],Are you had registered?";
            LogUtils.W(text);
            context.CallBackFailed(ERROR_UNSUPPORT, text);
        }
    }

    private static void HandleLater(BridgeMsg msg)
    {
        try
        {
            DoHandleMsgFromNative(msg);
        }
        catch (Exception error)
        {
            ReportFailure(error);
        }
    }

    private static void ReportFailure(Exception error) => LogUtils.E(error.Message + "\n" + error.StackTrace);
}
