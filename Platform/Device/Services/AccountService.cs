/*
 * Answers the program's login, logout and binding calls for a single guest. The constructor
 * registers the targets and events with the local device; most targets open a panel, and the
 * button pressed there raises the event that carries the result. The token in memory alone decides
 * whether somebody is logged in, while the guest's ids and the bound mark lie in the stored values
 * and survive a logout. LogInGuest and Bind both report through DescribeLogin, so their events
 * have the same shape.
 */
using System.Security.Cryptography;
using Engine.Json;

namespace Device.Services;

/// <summary>One guest account for each device. Its ids are kept; each login has a token of its own, which is not.</summary>
internal sealed class AccountService
{
    internal const string Channel = "local";

    /// <summary>Tells of the closing of every panel but the login's and the web view's.</summary>
    internal const string PanelClosedEvent = "requestManagementPanelClosedResult";

    private const string LoginEvent = "requestLoginResult";
    private const string LoginClosedEvent = "requestLoginPanelClosedResult";
    private const string BindEvent = "requestBindResult";
    private const string OpenId = "guestOpenId";
    private const string IsBound = "guestIsBound";
    private const int GuestType = 1;
    private const int PassType = 27;
    private const int LoginWayNotSupported = -105024;
    private const int NotLoggedIn = -109800;
    private const int ClientError = -105999;

    /// <summary>
    /// All of these fail alike, through the same event as a guest login.
    /// </summary>
    private static readonly string[] OtherLogins =
    [
        "requestSwitchLogin", "requestLoginWithToken",
        "requestCloudGameLogin", "requestCloudGameLoginV2", "requestCloudGameLoginV3", "requestCloudGameLoginV4",
    ];

    private readonly LocalDevice _device;
    private readonly StoredValues _stored;
    private readonly Panels _panels;

    /// <summary>Null while nobody is logged in.</summary>
    private string? _token;

    internal AccountService(LocalDevice device, StoredValues stored, Panels panels)
    {
        (_device, _stored, _panels) = (device, stored, panels);
        // The device tells the program that an undeclared event does not exist, so the names must
        // be declared before the program asks for them.
        foreach (string name in (string[])[LoginEvent, LoginClosedEvent, BindEvent, PanelClosedEvent])
            device.DeclareEvent(name);

        // The call itself is answered without data; the outcome follows as one of two events,
        // depending on the button.
        device.Accept("requestLogin", _ => panels.Show(new Panel("Login", "Log in", "Play as a guest. The account stays on this device.",
            new PanelButton("Guest", LogInGuest),
            new PanelButton("Close", () => device.RaiseEvent(LoginClosedEvent, Outcome.Success())))));
        foreach (string target in OtherLogins)
            device.Accept(target, _ => device.RaiseEvent(LoginEvent, Outcome.Failure(LoginWayNotSupported, "only guests can log in here")));
        // Looks at memory only, so it is false after a restart even when the guest's ids are
        // stored.
        device.Serve("requestLoginState", _ => _token is not null);
        device.Serve("requestSdkOpenId", _ => _token is null ? "" : stored.Id(OpenId));
        device.Serve("requestLogout", _ =>
        {
            // The ids and the bound mark stay, so the next login brings back the same guest.
            _token = null;
            return Outcome.Success();
        });
        // The call's answer tells whether the panel was opened, as 0 or an error code; the result
        // of the binding comes later as an event.
        device.Serve("requestBind", _ => OfferBind());

        // There is no user centre. It shares an event with the bind panel, so it has to say so itself.
        device.DeclareEvent("requestLogoutResult");
        device.DeclareEvent("bindInUserCenterResult");
        // Both answers are error codes: no panel opens whether or not a guest is logged in.
        device.Serve("requestShowUserCenter", _ => _token is null ? NotLoggedIn : ClientError);
    }

    /// <summary>
    /// Only the latest login's token matches. After a logout the field is null and no text equals
    /// it.
    /// </summary>
    internal bool IsIssued(string token) => token == _token;

    private static JsonValue NobodyLoggedIn() => Outcome.Failure(NotLoggedIn, "user not logged in");

    private void LogInGuest()
    {
        // Must be read before DescribeLogin asks for the id, so that it tells the state before
        // this login.
        bool isNew = _stored[OpenId] is null;
        // 48 hexadecimal digits hold 24 random bytes. A new login replaces the token, so the
        // previous one stops passing IsIssued.
        _token = RandomNumberGenerator.GetHexString(48, lowercase: true);
        _device.RaiseEvent(LoginEvent, DescribeLogin(isNew));
    }

    /// <summary>
    /// Without a login the failure is told twice, by the event and by the returned code, and no
    /// panel is shown.
    /// </summary>
    private int OfferBind()
    {
        if (_token is null)
        {
            _device.RaiseEvent(BindEvent, NobodyLoggedIn());
            return NotLoggedIn;
        }
        _panels.Show(new Panel("Bind", "Bind your account", "Bind the guest account to a pass of this device.",
            new PanelButton("Bind", Bind),
            new PanelButton("Close", () => _device.RaiseEvent(PanelClosedEvent, Outcome.Success()))));
        return 0;
    }

    private void Bind()
    {
        if (_token is null) // logged out while the panel was open
        {
            _device.RaiseEvent(BindEvent, NobodyLoggedIn());
            return;
        }
        // DescribeLogin tests only whether this value is present, so storing false would still
        // count as bound.
        _stored[IsBound] = true;
        // The login's token is sent again unchanged; binding does not start a new login.
        _device.RaiseEvent(BindEvent, DescribeLogin(isNew: false).With("bindType", PassType).With("bindStatus", 1));
    }

    private JsonValue DescribeLogin(bool isNew)
    {
        // Stays an empty array, not null, until the guest is bound.
        JsonValue bound = JsonValue.NewArray();
        if (_stored[IsBound] is not null)
            bound.Add(new JsonValue { ["user_type"] = PassType, ["nickname"] = "Guest" });
        return Outcome.Success().With("token", _token).With("userInfo", new JsonValue
        {
            ["userType"] = GuestType,
            ["isGuest"] = true,
            ["sdkOpenId"] = _stored.Id(OpenId),
            ["userId"] = _stored.Id("guestUserId"),
            ["channel"] = Channel,
            ["nickName"] = "Guest",
            ["loginTime"] = $"{DateTimeOffset.UtcNow.ToUnixTimeSeconds()}",
            ["isRegister"] = isNew,
            ["connectInfos"] = bound,
        });
    }
}
