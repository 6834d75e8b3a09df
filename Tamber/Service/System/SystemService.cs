/*
 * Answers questions about the phone by passing them to the SDK, and turns its battery and headset
 * receivers into two C# events. Each public event keeps its handlers in a private one: the first
 * handler to arrive registers the SDK receiver, and the departure of the last unregisters it.
 * Brightness is checked before it is set, and the headset query answers through a callback.
 */
using Ferrow;

namespace Tamber;

public sealed class SystemService : ISystemService
{
    private readonly MainSDK tamber = FerrowMgr.instance.SDK;
    /// <summary>
    /// True from RegisterChargingReceiver until UnRegisterChargingReceiver, so that a second
    /// subscriber shares the receiver instead of registering another.
    /// </summary>
    private bool isRegisterCharging;
    private bool isRegisterHeadset;

    public event Action<bool>? ChargingEvent
    {
        add
        {
            // The handler goes in first, because RegisterChargingReceiver refuses to start while
            // the event is empty.
            FetchChargingStatusEvent += value;
            if (!isRegisterCharging)
                RegisterChargingReceiver();
        }
        remove
        {
            FetchChargingStatusEvent -= value;
            if (FetchChargingStatusEvent is null)
                UnRegisterChargingReceiver();
        }
    }

    public event Action<bool>? HeadsetEvent
    {
        add
        {
            FetchHeadsetStatusEvent += value;
            if (!isRegisterHeadset)
                RegisterHeadsetReceiver();
        }
        remove
        {
            FetchHeadsetStatusEvent -= value;
            if (FetchHeadsetStatusEvent is null)
                UnRegisterHeadsetReceiver();
        }
    }

    private event Action<bool>? FetchChargingStatusEvent;

    private event Action<bool>? FetchHeadsetStatusEvent;

    /// <summary>
    /// The cast does not check: a number without a name in the enum comes through as it is.
    /// </summary>
    public NetworkState NetworkState => (NetworkState)tamber.SdkFetchNetState();

    public bool Charging => tamber.SdkIsCharging();

    public double Electricity => tamber.SdkBatteryLevel();

    public double ScreenBrightness
    {
        get => tamber.SdkScreenBrightness();
        set => tamber.SdkSetScreenBrightness(ToBrightness(value));
    }

    public double CurrentWindowBrightness
    {
        get => tamber.SdkCurrentWindowBrightness();
        set => tamber.SdkSetCurrentWindowBrightness(ToBrightness(value));
    }

    public long LaunchTimeStamp => tamber.SdkGetLaunchTimeStamp();

    public SystemScreenType ScreenType => (SystemScreenType)tamber.SdkIsScreenAnomalous();

    public void HeadsetPlugging(SystemHeadsetPluggedDelegate? callback)
    {
        if (callback is null)
            GLog.LogError("Please initialize SystemHeadsetPluggedDelegate.");
        else
            tamber.SdkIsHeadsetPlugged(Replies.Guarded<HeadsetPluggedResult>((result, ret) => callback(result, ret.isPlugged)));
    }

    public void RegisterChargingReceiver()
    {
        if (FetchChargingStatusEvent is null)
        {
            GLog.LogError("FetchChargingStatusEvent is null at RegisterChargingReceiver");
            return;
        }
        isRegisterCharging = true;
        // The event is read when a report comes, so one receiver also serves handlers added later,
        // and a report after the last removal calls nobody.
        tamber.SdkBatteryRegisterReceiver(ret => InnerTools.SafeInvoke(() => FetchChargingStatusEvent?.Invoke(ret.status)));
    }

    public void UnRegisterChargingReceiver()
    {
        tamber.SdkBatteryUnregisterReceiver();
        isRegisterCharging = false;
    }

    public void RegisterHeadsetReceiver()
    {
        if (FetchHeadsetStatusEvent is null)
        {
            GLog.LogError("FetchHeadsetStatusEvent is null at RegisterHeadsetReceiver");
            return;
        }
        isRegisterHeadset = true;
        tamber.SdkHeadsetRegisterReceiver(ret => InnerTools.SafeInvoke(() => FetchHeadsetStatusEvent?.Invoke(ret.status)));
    }

    public void UnRegisterHeadsetReceiver()
    {
        tamber.SdkHeadsetUnregisterReceiver();
        isRegisterHeadset = false;
    }

    /// <summary>
    /// Both bounds are allowed, so 0 and 1 pass; 1.2 throws before anything reaches the SDK, and so
    /// does NaN, which fails both comparisons.
    /// </summary>
    private static float ToBrightness(double value) =>
        value is >= 0 and <= 1 ? (float)value : throw new ArgumentOutOfRangeException(nameof(value));
}
