using Event = Ferrow.SDKResultName;
using Target = Ferrow.SDKMethodName;

namespace Ferrow;

// Network, battery, screen and headset.
public sealed partial class MainSDK
{
    private const string SystemServices = "com.corvane.quarl.channel.broadcast.Manager";

    public int SdkFetchNetState() => AndroidNativeCall.CallStaticSync<int>(SystemServices, "getCurrentNetState");

    public bool SdkIsCharging() => AndroidNativeCall.CallStaticSync<bool>(SystemServices, "isCharging");

    public double SdkBatteryLevel() => AndroidNativeCall.CallStaticSync<double>(SystemServices, "getBatteryLevel");

    public double SdkScreenBrightness() => AndroidNativeCall.CallStaticSync<double>(SystemServices, "getScreenBrightness");

    public int SdkIsScreenAnomalous() => AndroidNativeCall.CallStaticSync<int>(SystemServices, "isConcaveDevice");

    public void SdkSetScreenBrightness(float brightness) =>
        Send(Target.SdkSetScreenBrightness, new() { ["brightness"] = brightness });

    public void SdkSetCurrentWindowBrightness(float brightness) =>
        Send(Target.SdkSetCurrentWindowBrightness, new() { ["brightness"] = brightness });

    public double SdkCurrentWindowBrightness() => SyncCall.Number(Target.SdkGetCurrentWindowBrightness);

    public void SdkBatteryRegisterReceiver(Action<BatteryInfoCallbackResult>? cb) =>
        SendFor(Event.SdkBatteryRegisterResult, Target.SdkBatteryRegister, null,
            new() { batteryCallbackResult = cb }, h => h.OnBatteryInfoCallBack);

    public void SdkBatteryUnregisterReceiver()
    {
        Send(Target.SdkBatteryUnregister);
        KovaBridge.UnListen(Event.SdkBatteryRegisterResult);
    }

    public void SdkHeadsetRegisterReceiver(Action<HeadsetInfoCallbackResult>? cb) =>
        SendFor(Event.SdkHeadsetRegisterResult, Target.SdkHeadsetRegister, null,
            new() { headsetCallbackResult = cb }, h => h.OnHeadsetInfoCallBack);

    public void SdkHeadsetUnregisterReceiver()
    {
        Send(Target.SdkHeadsetUnregister);
        KovaBridge.UnListen(Event.SdkHeadsetRegisterResult);
    }

    public void SdkIsHeadsetPlugged(Action<HeadsetPluggedResult>? cb)
    {
        Trace();
        Ask(Target.SdkIsHeadsetPlugged, null, new() { headsetPluggedCallBack = cb }, h => h.OnHeadsetPluggedCallBack);
    }
}
