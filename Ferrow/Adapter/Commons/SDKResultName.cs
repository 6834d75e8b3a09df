/*
 * Keeps the event names in one place, so that code which waits for an answer need not spell the
 * text itself. The device side knows only the value, so a constant can be renamed freely but its
 * text has to stay letter for letter. No two constants share a text. As these are compile-time
 * constants, another assembly keeps the old text until it is built again.
 */
namespace Ferrow;

/// <summary>The events through which the device side answers.</summary>
public static class SDKResultName
{
    public const string SDKRequestPermissionsResult = "requestPermissionsResult";
    public const string SDKPrivacyResult = "privacyResult";
    public const string SDKLoginResult = "requestLoginResult";
    public const string SDKAuthLoginResult = "authLoginInterfaceResult";
    public const string SDKLogoutResult = "requestLogoutResult";
    public const string SDKRealNameResult = "requestRealNameResult";
    public const string SdkPingResult = "requestPingResult";
    public const string SDKBuyProductResult = "requestBuyProductResult";
    public const string SDKChannelLogoutResult = "requestChannelLogoutResult";
    public const string SDKChannelSwitchAccountResult = "requestChannelSwitchAccountResult";
    public const string SDKChannelBindSuccessResult = "requestChannelBindSuccessResult";
    /// <summary>
    /// Close to the web view's requestExitResult below; only the word Channel keeps the two events
    /// apart.
    /// </summary>
    public const string SDKChannelOnExitResult = "requestChannelExitResult";
    public const string SDKWebViewExitResult = "requestExitResult";
    public const string SDKWebViewCustomParamEvent = "requestCustomCallbackResult";
    public const string SDKCheckRealNameResult = "requestCheckRealNameResult";
    public const string SDKBindInUserCenterResult = "bindInUserCenterResult";
    public const string SdkBatteryRegisterResult = "batteryRegisterResult";
    public const string SdkHeadsetRegisterResult = "headsetRegisterResult";
    public const string SDKLoginPanelClosedResult = "requestLoginPanelClosedResult";
    public const string SDKManagementPanelClosedResult = "requestManagementPanelClosedResult";
    /// <summary>
    /// Shares its name with the record QRCodeAuthResult. Inside this class the plain name means
    /// this text, outside it the record.
    /// </summary>
    public const string QRCodeAuthResult = "scanQRCodeLoginResult";
    /// <summary>
    /// Three events have similar names here: requestBindResult, authBindInterfaceResult and
    /// authConnectInterfaceResult. They are separate, so waiting for one does not catch the others.
    /// </summary>
    public const string SDKBindResult = "requestBindResult";
    public const string SDKAuthBindResult = "authBindInterfaceResult";
    public const string SDKAuthConnectResult = "authConnectInterfaceResult";
    public const string SdkExtraPayResult = "requestExtraBuyProductResult";
    public const string SdkReceiveRewardsResult = "requestReceiveRewardsResult";
    public const string SDKSuccessionLoginInterfaceResult = "successionLoginInterfaceResult";
    public const string SDKChangeSuccessionCodeInterfaceResult = "changeSuccessionCodeInterfaceResult";
    public const string SDKAgeGateResult = "ageGateResult";
    public const string SDKModifyAccountPasswordResult = "modifyAccountPasswordInterfaceResult";
    public const string SDKAccountCodeLoginResult = "accountCodeLoginInterfaceResult";
    public const string SDKLoginWithPasswordResult = "loginWithPasswordInterfaceResult";
    public const string SDKEmailSendCodeResult = "emailSendCodeInterfaceResult";
    /// <summary>
    /// Ends in plain Result, without the Interface that its neighbours have, so the text cannot be
    /// derived from a pattern.
    /// </summary>
    public const string SDKRegisterAccountResult = "registerAccountResult";
    public const string SDKEmailBindResult = "emailBindNoUIInterfaceResult";
    public const string SDKPhoneLoginResult = "phoneLoginInterfaceResult";
    public const string SDKSMSSendCodeResult = "sendSMSCodeInterfaceResult";
    public const string SDKPhoneBindResult = "phoneBindNoUIInterfaceResult";
    public const string SDKUnBindPhoneResult = "unBindPhoneInterfaceResult";
    public const string SDKUnBindEmailResult = "unBindEmailInterfaceResult";
    public const string SDKHandleForceBindErrorResult = "handleForceBindErrorInterfaceResult";
    /// <summary>
    /// Differs from modifyAccountPasswordInterfaceResult above only by the word Account.
    /// </summary>
    public const string SDKModifyPasswordResult = "modifyPasswordInterfaceResult";
}
