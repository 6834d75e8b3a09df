using Target = Ferrow.SDKMethodName;

namespace Ferrow;

// Who the device, the installation and the channel are.
public sealed partial class MainSDK
{
    public string SdkGetDeviceId() => SyncCall.Text(Target.SDKGetDeviceId);

    public string SdkGetInstallId() => SyncCall.Text(Target.SDKGetInstallId);

    public string SdkGetClientDID() => SyncCall.Text(Target.SdkGetClientDID);

    public string SdkGetSdkOpenId() => SyncCall.Text(Target.SDKGetSdkOpenId);

    public string SDKGetDownloadSource() => SyncCall.Text(Target.SDKGetDownloadSource);

    public string SdkGetSecureHeaders() => SyncCall.Text(Target.SdkGetSecureHeader);

    public string SdkGetChannel()
    {
        Trace();
        return SyncCall.StrictText(Target.SDKGetChannel);
    }

    public string SdkGetChannelOp()
    {
        Trace();
        return SyncCall.StrictText(Target.SDKGetChannelOp);
    }

    public string SdkGetPayChannelOp()
    {
        Trace("SDKGetPayChannelOp");
        return SyncCall.StrictText(Target.SDKGetPayChannelOp);
    }

    public string SdkGetLoginChannelOp()
    {
        Trace("SDKGetLoginChannelOp");
        return SyncCall.StrictText(Target.SDKGetLoginChannelOp);
    }

    public string SdkGetChannelModel()
    {
        Trace("SDKGetChannelModel");
        return SyncCall.StrictText(Target.SDKGetChannelModel);
    }

    public string SdkGetAppId()
    {
        Trace();
        return SyncCall.StrictText(Target.SDKGetAppId);
    }

    public string SdkGetSDKVersion()
    {
        Trace();
        return SyncCall.StrictText(Target.SDKGetSDKVersion);
    }

    public string SdkGetPlayerDeviceId()
    {
        Trace();
        return SyncCall.StrictText(Target.SDKGetPlayerDeviceId);
    }

    public void SdkSetPlayerDeviceId(string? playerDeviceId)
    {
        Trace();
        KovaBridge.CallSync(Target.SDKSetPlayerDeviceId, new() { ["playerDeviceId"] = playerDeviceId });
    }

    public bool SDKIsMiDeviceAndUnionPay()
    {
        Trace();
        return SyncCall.Bool(Target.SDKIsMiDeviceAndUnionPay);
    }

    public bool SdkIsOxleyAccount() => SyncCall.Bool(Target.SdkIsOxleyAccount, withoutAnswer: true);

    public bool SdkIsOxleyPay() => SyncCall.Bool(Target.SdkIsOxleyPay, withoutAnswer: true);

    public long SdkGetLaunchTimeStamp() => SyncCall.Long(Target.SdkGetLaunchTimeStamp);

    public bool SdkIsQuaverInstalledAndSupportAuthorization() => SyncCall.Bool(Target.SdkIsQuaverInstalledAndSupportAuthorization);
}
