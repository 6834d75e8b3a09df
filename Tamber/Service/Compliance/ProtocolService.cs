/*
 * Deals with the user agreement and the privacy policy: whether they have changed, how they are
 * shown, and what the user agreed to. Questions about updates are synchronous calls, the address
 * request carries its own handler, and the panels go through Show, which listens for a result
 * event and then opens the panel. Operations pass their bridge method name through Traced, which
 * logs the operation and returns the name unchanged.
 */
using System.Runtime.CompilerServices;
using Engine.Json;
using Ferrow;

namespace Tamber;

/// <summary>
/// The order gives the numbers 0 to 3 that the device side's answer is matched with, so moving a
/// member changes what an answer means.
/// </summary>
public enum LicenseUpdateType
{
    LicenseUnUpdate,
    ProtocolAndPrivacyUpdate,
    ProtocolUpdate,
    PrivacyUpdate,
}

public delegate void ProtocolAgreedEventHandler(bool agree);

public delegate void PanelClosedDelegate();

public delegate void LicenseUpdateAgreedDelegate();

public delegate void ProtocolAddressDelegate(ProtocolAddressResult result);

/// <summary>The user agreement and the privacy policy.</summary>
public interface IProtocolService : IService
{
    /// <summary>Nothing raises it.</summary>
    event ProtocolAgreedEventHandler? ProtocolAgreedEvent;

    /// <summary>They have changed since the user agreed.</summary>
    bool IsProtocolUpdated();

    LicenseUpdateType CheckProtocolUpdateType();

    void SetUserHasAgreedProtocolsUpdate();

    /// <summary>The callback runs whatever the guide reports: the device side does not let a user go on who refuses.</summary>
    void ShowLicenseUpdateGuide(LicenseUpdateAgreedDelegate? callback);

    /// <summary>The platform's panels share one event for their closing: only the newest caller hears it.</summary>
    void ShowLicense(PanelClosedDelegate? callback);

    /// <inheritdoc cref="ShowLicense"/>
    void ShowPrivacyPolicy(PanelClosedDelegate? callback);

    void SdkProtocolAddress(ProtocolAddressDelegate? callback);

    void SDKSetAgreeConsent(bool isAgree);
}

public sealed class ProtocolService : IProtocolService
{
    private const string Init = "registerProtocol";
    private const string SDKManagementPanelClosedResult = SDKResultName.SDKManagementPanelClosedResult;
    private const string SDKshowLicenseUpdateGuideResult = "showLicenseUpdateGuideResult";
    private const string SDKShowLicensePanel = "requestShowLicense";
    private const string SDKShowPrivacyPolicy = "requestShowPrivacyPolicy";
    /// <summary>
    /// Despite its name, IsProtocolUpdated uses this to get a yes or no, not a version.
    /// </summary>
    private const string SDKProtocolVersion = SDKMethodName.SDKProtocolVersion;
    private const string SDKProtocolUpdateType = "checkProtocolUpdateType";
    private const string SDKSetUserHasAgreedProtocolsUpdate = "setUserHasAgreedProtocolsUpdate";
    private const string SDKShowLicenseUpdateGuide = "showLicenseUpdateGuide";
    private const string SDKProtocolAddress = "requestProtocolAddress";
    private const string SdkSetAgreeConsent = "setAgreeConsent";

    public ProtocolService() => KovaBridge.Call(Init);

    public event ProtocolAgreedEventHandler? ProtocolAgreedEvent { add { } remove { } }

    /// <summary>The launch waits for this: an answer of any other kind than true counts as no.</summary>
    public bool IsProtocolUpdated() => KovaBridge.CallSync(Traced(SDKProtocolVersion), null) is true;

    /// <summary>
    /// An answer of 2 becomes ProtocolUpdate. LicenseUnUpdate is the fallback for a number without
    /// a member, so an unknown answer reads as no update.
    /// </summary>
    public LicenseUpdateType CheckProtocolUpdateType() =>
        Replies.MemberOr(SyncCall.Int(Traced(SDKProtocolUpdateType)), LicenseUpdateType.LicenseUnUpdate);

    /// <summary>
    /// Sends the method name alone and takes no reply, so the caller does not learn whether it was
    /// recorded.
    /// </summary>
    public void SetUserHasAgreedProtocolsUpdate() => KovaBridge.Call(Traced(SDKSetUserHasAgreedProtocolsUpdate));

    /// <summary>
    /// Listens under an event name of its own, so the closing of an ordinary panel does not end the
    /// guide. The reply is read as ProtocolUpdateWithUIResult, but Show drops the record, so
    /// hasAgree does not reach the callback.
    /// </summary>
    public void ShowLicenseUpdateGuide(LicenseUpdateAgreedDelegate? callback) =>
        Show<ProtocolUpdateWithUIResult>(Traced(SDKShowLicenseUpdateGuide), SDKshowLicenseUpdateGuideResult, () => callback?.Invoke());

    public void ShowLicense(PanelClosedDelegate? callback) =>
        Show<CallbackResult>(Traced(SDKShowLicensePanel), SDKManagementPanelClosedResult, () => callback?.Invoke());

    public void ShowPrivacyPolicy(PanelClosedDelegate? callback) =>
        Show<CallbackResult>(Traced(SDKShowPrivacyPolicy), SDKManagementPanelClosedResult, () => callback?.Invoke());

    /// <summary>
    /// Hands the reply record itself to the callback, with no separate Result, so the caller has to
    /// look for a failure in the record. The handler goes with the call, and no event is listened
    /// for.
    /// </summary>
    public void SdkProtocolAddress(ProtocolAddressDelegate? callback) =>
        KovaBridge.Call(Traced(SDKProtocolAddress), null, new ProtocolCallbackHandler<ProtocolAddressResult>(ret => callback?.Invoke(ret)));

    public void SDKSetAgreeConsent(bool isAgree) => KovaBridge.Call(Traced(SdkSetAgreeConsent), new JsonValue { ["isAgree"] = isAgree });

    /// <summary>
    /// T only decides how the reply is read; the lambda ignores the record, and ended runs for
    /// whatever it holds. The target has already been traced when it arrives, because arguments are
    /// evaluated before the call.
    /// </summary>
    private static void Show<T>(string target, string resultEvent, Action ended) where T : CallbackResult, new()
    {
        // Registered before the panel is opened, so that a panel which closes at once still finds
        // its listener.
        KovaBridge.Listen(resultEvent, new ProtocolCallbackHandler<T>(_ => InnerTools.SafeInvoke(ended)));
        KovaBridge.Call(target);
    }

    /// <summary>Names the calling operation in the bridge's debug log.</summary>
    private static string Traced(string target, [CallerMemberName] string operation = "")
    {
        // The compiler fills in the name of the calling member, so a call from ShowLicense logs
        // "ShowLicense". This works only if the operation calls Traced directly; moved into Show,
        // it would log "Show" for each panel.
        LogUtils.D(operation);
        return target;
    }
}
