using System.Runtime.InteropServices;
using Engine;
using Engine.Json;
using Tamber;

namespace Ferrow;

/// <summary>
/// The message bridge to the device-side platform SDK. The first use sets it up and belongs on the main thread, since it
/// makes a scene object; after that every static operation may come from any thread. Each target is asked for once a
/// run: calls to one that the device side lacks are answered here.
/// </summary>
public sealed partial class KovaBridge : SceneComponent
{
    public const int PreferredVersion = BridgeCore.DEFAULT_PROTOCOL_VERSION;

    private static bool initialized;

    public static unsafe void InitBridge()
    {
        if (initialized || !App.IsPlaying)
            return;
        initialized = true;
        var container = new GameObject("KovaBridge");
        DontDestroyOnLoad(container);
        container.AddComponent<KovaBridge>();
        LogUtils.D("InitBridge");

        Loom.Initialize();
        PlatformUtils.Init();
        LogUtils.D("Init Android");
        NativeAPI.gbridge_set_engine_callback(&CallbackFromNative);
        BridgeCore.StartTimer();
    }

    /// <summary>Milliseconds that calls wait which bring no time-out of their own.</summary>
    public static void setCallBackTimeout(long time)
    {
        InitBridge();
        BridgeCore.setCallBackTimeout(time);
    }

    /// <summary>Offers an operation to the device side.</summary>
    public static void RegisterAPI(string name, IBridgeAPI api)
    {
        InitBridge();
        BridgeCore.RegisterAPI(name, api);
    }

    public static void RegisterAPI(string name, BridgeAPI api)
    {
        InitBridge();
        BridgeCore.RegisterAPI(name, api);
    }

    public static void RegisterEvent(string target)
    {
        InitBridge();
        BridgeCore.RegisterEvent(target);
    }

    /// <summary>Agrees with the device side on the form of packets. An answer of 0 or less means JSON text from now on.</summary>
    public static void NegotiateProtocol(int preferredVersion, bool force) =>
        BridgeCore.PROTOCOL_VERSION = NativeAPI.gbridge_negotiate_protocol(preferredVersion, force);

    /// <summary>
    /// Runs an action later, in the order of asking: on the task queue's worker, or on the main thread while packets are
    /// text on a platform whose message class belongs there.
    /// </summary>
    public static void RunInQueue(Action action)
    {
        if (DeviceInfo.Current.Platform == RuntimePlatform.Android && !BridgeCore.EnableDataLink)
            Loom.QueueOnMainThread(action);
        else
            TaskQueue.Default.Dispatch(action);
    }

    /// <summary>The entry of the device side's native packets.</summary>
    [UnmanagedCallersOnly]
    public static void CallbackFromNative(nint packet) => BridgeCore.HandleMsgFromNative(packet);

    /// <summary>The entry of a debugging host: a packet as UTF-8 text that ends with a NUL, from any thread.</summary>
    [UnmanagedCallersOnly]
    public static void HandleMsgFromMurk(nint text)
    {
        string packet = StringConverter.PtrToStringUTF8(text) ?? "";
        Loom.QueueOnMainThread(() => BridgeCore.HandleMsgFromNative(packet));
    }

    /// <summary>The entry of the device side's text packets, which come as engine messages to this component.</summary>
    public void HandleMsgFromNative(string text) => BridgeCore.HandleMsgFromNative(text);

    protected override void Start() => LogUtils.D("KovaBridge Start");

    protected override void OnDestroy()
    {
        BridgeCore.StopTimer();
        LogUtils.D("KovaBridge Destroy");
    }

    public class PlatformUtils : AndroidUtils;
}
