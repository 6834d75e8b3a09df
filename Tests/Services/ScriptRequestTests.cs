/*
 * Plays the game script's side of the SDK bridge and checks the packed answers that the platform
 * services send back. The constructor restarts a ServiceSession with panels shown and a zones file
 * on disk, swaps the browser launcher for a list, and installs an Answer hook that hands
 * SDK_Bridge calls to PlatformServices.Serve. A test then sends a raw Request or calls
 * PlatformServices, runs frames so that panels open and answers arrive, and clicks buttons through
 * posted input. Results come from callbacks, TakeCalls or TakeAnswers. Launcher, call listing and
 * PlatformServices are static, so Dispose must reset them for the next test.
 */
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using Device;
using Engine;
using Engine.UI;
using Game.Calls;
using Game.Client;
using Tests.Harness;
using Tulk;
using Tulk.SDK;
using Xunit;
using static Tests.Services.ServiceSession;

namespace Tests.Services;

/// <summary>The script's requests through the real bridge, with the panels shown and clicked with the mouse.</summary>
public sealed class ScriptRequestTests : ScriptTest
{
    /// <summary>
    /// Server 11 fills the fields one by one with distinct values, so that two swapped fields show
    /// up. Server 21 and zone "Bare" leave fields out. The loginTime of 5000000000 does not fit
    /// into 32 bits.
    /// </summary>
    private const string Zones = """
        {
          "zones": [
            { "zoneName": "North", "zoneId": 1, "channelId": "c", "extraInfo": "i", "extraKV": { "slots": 5 }, "servers": [
              { "serverId": 11, "serverName": "Å", "serverType": 2, "serverEntry": "e", "realServerId": 12, "isMerged": true, "opStatus": 3,
                "onlineLoad": 1, "extraInfo": "x", "tags": [{ "tagName": "new", "tagValue": 4 }], "openTimestamp": 13,
                "extraKV": { "k": true }, "pingAddr": "p", "time": 14 },
              { "serverId": 21, "serverType": 5, "onlineLoad": 7 } ] },
            { "zoneName": "Bare" } ],
          "roles": [{ "roleId": "r", "roleName": "n", "roleLevel": "l", "realServerId": 12, "serverName": "s", "loginTime": 5000000000,
                      "avatarUrl": "a", "job": "j", "extra": "x" }]
        }
        """;

    private readonly ServiceSession _session = new();
    /// <summary>
    /// Field initialisers run before the constructor body, so this holds the launcher from before
    /// the constructor replaces it.
    /// </summary>
    private readonly Action<Uri> _launcher = UrlOpener.Launcher;
    private readonly List<string> _opened = [];

    public ScriptRequestTests()
    {
        string zones = Path.Combine(_session.Folder, "zones.json");
        File.WriteAllText(zones, Zones);
        // A second start, because the zones file lies in the session's folder, whose path is known
        // only once the session exists.
        _session.Restart(new DeviceSettings { KeepsFiles = true, ShowsPanels = true, ZonesFile = zones, WebPageData = "done", GraphicLevel = 6 });
        UrlOpener.Launcher = address => _opened.Add(address.AbsoluteUri);
        SDKBridge.Setup(null);
        RunFrames(1);
        // Each call from the bridge gets a fresh reader, passed by reference so that Serve
        // consumes the fields in place. Calls with another id are ignored here.
        Answer = call =>
        {
            MessageReader answer = call.Read();
            if (call.Id == MethodSigScript.SDK_Bridge)
                PlatformServices.Serve(ref answer);
            return null;
        };
    }

    public override void Dispose()
    {
        UrlOpener.Launcher = _launcher;
        CallListing.Output = null;
        PlatformServices.Reset();
        _session.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Two requests go out before the first click, yet one PanelClosed is heard: the second request
    /// adds no answer of its own.
    /// </summary>
    [Fact]
    public void The_login_panel_gives_a_guest_or_is_closed_and_the_listing_shows_no_token()
    {
        var logins = new List<Login>();
        CallListing.Output = new StringWriter();
        PlatformServices.LogIn(logins.Add);
        PlatformServices.LogIn(logins.Add);
        RunFrames();
        Assert.Empty(logins);
        Click("Close");
        PlatformServices.LogIn(logins.Add);
        Click("Guest");
        // No new LogIn precedes this direct call, and its failure still arrives in the list, so
        // the callback given last stays in use after a successful login.
        Tamber.Account.Service.LoginWithToken(Tamber.AccountType.Google, "t");
        RunFrames();

        Assert.Equal([LoginState.PanelClosed, LoginState.LoggedIn, LoginState.Failed], logins.Select(login => login.State));
        Assert.Equal((Login.GuestAccount, 48), (logins[1].AccountType, logins[1].Token.Length));
        Assert.Equal(new Outcome(-105024, "only guests can log in here"), logins[2].Failure);
        // The line break is part of the expected text. It must follow the twelve bytes directly,
        // so a token listed behind them would fail the test.
        Assert.Contains("system SDK_Bridge 010000000000000001000000\n", CallListing.Output.ToString());
        Assert.True(GameObject.Find("/Panel Login") == null);
    }

    [Fact]
    public void An_open_panel_takes_the_presses_and_frees_the_cursor()
    {
        var game = new GameObject("Game's events", typeof(EventSystem));
        Engine.Cursor.LockState = CursorLockMode.Locked;
        PlatformServices.LogIn(_ => { });
        RunFrames(1);
        // The press lands in the corner, on no button, and is still kept from the game:
        // GetMouseButton is false and the touch list empty.
        Engine.Input.Post(InputEvent.MouseMove(Vector2.Zero, Vector2.Zero));
        Engine.Input.Post(InputEvent.MouseButton(0, true));
        RunFrames(1);
        Assert.Equal((false, 0, CursorLockMode.None), (Engine.Input.GetMouseButton(0), Engine.Input.Touches.Length, Engine.Cursor.LockState));
        // The panel has to work beside an event system the game already has, without taking its
        // place as the current one.
        Assert.Same(game, EventSystem.Current!.GameObject);
        // Released before Click, whose own press would otherwise come while the button is still
        // down.
        Engine.Input.Post(InputEvent.MouseButton(0, false));

        Click("Guest");
        Engine.Input.Post(InputEvent.MouseButton(0, true));
        RunFrames(1);
        Assert.Equal((true, CursorLockMode.Locked), (Engine.Input.GetMouseButton(0), Engine.Cursor.LockState));
        // Input and cursor are static. The release needs frames to take effect, and without it the
        // next test would begin with a button held.
        Engine.Input.Post(InputEvent.MouseButton(0, false));
        RunFrames(2);
        Engine.Cursor.LockState = CursorLockMode.None;
    }

    [Fact]
    public void A_finger_presses_a_button_of_a_panel()
    {
        Request(SDKSig.Agegate).Send();
        Vector2 place = PlaceOf("No");
        // Each phase gets its own frames, so the finger is down in one and lifted in a later one.
        // The expected 02000000 is the number 2 in little-endian bytes, the same answer a mouse
        // click on "No" gives.
        foreach (TouchPhase phase in (TouchPhase[])[TouchPhase.Began, TouchPhase.Ended])
        {
            Engine.Input.Post(InputEvent.Touch(7, phase, place));
            RunFrames(2);
        }
        Assert.Equal(["SDK_Bridge 6 02000000"], TakeCalls());
    }

    [Fact]
    public void Of_two_panels_the_newer_gets_the_click_and_the_older_the_next_one()
    {
        // The frames between the two requests make the login panel the older one. If it took the
        // first click, the call would begin with 1, its request number, instead of 6.
        Request(SDKSig.Login).Send();
        RunFrames();
        Request(SDKSig.Agegate).Send();
        Click("Yes"); // lies over "Guest"
        Assert.Equal(["SDK_Bridge 6 00000000"], TakeCalls());
        Click("Close");
        Assert.Equal(["SDK_Bridge 1 02000000"], TakeCalls());
    }

    [Fact]
    public void Without_a_person_a_web_view_sends_its_data_and_closes_but_opens_no_browser()
    {
        // Restarted without ShowsPanels, so nobody can click: the view opens (0), sends the
        // configured page data (3) and closes (2) by itself.
        _session.Restart(new DeviceSettings { WebPageData = "done" });
        Request(SDKSig.WebView).WithInline("Help").WithInline("https://example.org/").Send();
        RunFrames();
        Assert.Equal("0 ,3 done,2 ", TakeAnswers(SDKSig.WebView, ReadPageState));
        Assert.Empty(_opened);
    }

    [Fact]
    public void Zones_and_roles_arrive_field_by_field_until_the_logout()
    {
        LogIn();
        (Outcome Outcome, Zone[] Zones, Role[] Roles) heard = (new Outcome(-1, "no answer"), [], []);
        PlatformServices.ListZonesAndRoles("1.0", (outcome, zones, roles) => heard = (outcome, zones, roles));
        RunFrames();

        Assert.True(heard.Outcome.IsSuccess);
        Zone north = heard.Zones[0];
        // Extra values arrive as text whatever their JSON type: 5 becomes "5" and true becomes
        // "true".
        Assert.Equal(("North", 1, "c", "i", ("slots", "5")), (north.Name, north.Id, north.Channel, north.ExtraInfo, north.Extras.Single()));
        Server full = north.Servers[0], bare = north.Servers[1];
        // Tags and Extras are arrays, which compare by reference, so the received ones are put
        // into the expected server and their contents are checked on the next line.
        Assert.Equal(new Server(11, "Å", 2, "e", 12, true, 3, 1, "x", full.Tags, 13, full.Extras, "p", 14), full);
        Assert.Equal((("new", 4), ("k", "true")), (full.Tags.Single(), full.Extras.Single()));
        // The file says serverType 5 and onlineLoad 7 for this server, but 0 and 9 arrive: such
        // numbers are replaced, not passed on. Missing lists come as empty arrays, not null.
        Assert.Equal((0, 9, 0, 0), (bare.Type, bare.Load, bare.Tags.Length + bare.Extras.Length, heard.Zones[1].Servers.Length));
        Assert.Equal([new Role("r", "n", "l", 12, "s", 5_000_000_000, "a", "j", "x")], heard.Roles);
        string[] traces = TakeErrors();
        // A successful listing also writes to the error log, so an entry there does not by itself
        // mean a failure.
        Assert.Equal((12, "Role.Service.FetchZonesAndRolesList : zones=2, roles:1"), (traces.Length, traces[2]));

        // Read before the logout, to show that the old token is refused afterwards. All three
        // requests go out before a frame runs and are answered in that order, so the listing sent
        // ahead of the logout still brings its 2 zones.
        string token = Tamber.Account.Service.GetLoginRecord().Token!;
        var outcomes = new List<int>();
        PlatformServices.ListZones("1.0", (_, zones) => outcomes.Add(zones.Length));
        PlatformServices.LogOut(outcome => outcomes.Add(outcome.Error));
        _session.Sdk.SdkGetZonesList(token, "1.0", ret => outcomes.Add(ret.code));
        RunFrames();
        Assert.Equal([2, 0, -130002], outcomes);
    }

    [Fact]
    public void An_answer_inside_its_request_leaves_the_stack_intact()
    {
        var heard = new List<string>();
        // Nobody is logged in, so the failure comes back before ListZones returns; no frame is
        // run. The callback then sends another request from inside the first, and neither may
        // leave an answer behind that the next request would read as its own.
        PlatformServices.ListZones("1.0", (outcome, zones) =>
        {
            heard.Add($"{outcome.Error} {zones.Length} {PlatformServices.GraphicLevel}");
            PlatformServices.ListZonesAndRoles("1.0", (inner, _, roles) => heard.Add($"{inner.Error} {roles.Length}"));
        });

        Assert.Equal(["-105901 0 6", "-139999 0"], heard);
        Assert.False(Wire.HasAnswer);
        Assert.Equal(Engine.App.Identifier, Request(SDKSig.GetAppID).Send().ReadText());
        Assert.All(TakeErrors(), error => Assert.Matches("AccessToken is null or empty|FetchZonesAndRolesList : ", error));
    }

    [Fact]
    public void A_ping_connects_to_each_server_and_marks_the_last_answer()
    {
        using var listening = new TcpListener(IPAddress.Loopback, 0);
        listening.Start();
        // Bound but not listening: the port stays taken, and a connection to it is refused.
        using var refusing = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        refusing.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        var server = new Server(1, "Å", 2, "e", 3, true, 1, 2, "x", [("new", 4)], 5, [("k", "v")], $"{listening.LocalEndpoint}", 0);
        var heard = new List<(Outcome Outcome, Server Server, bool IsLast)>();
        void Note(Outcome outcome, Server pinged, bool isLast) => heard.Add((outcome, pinged, isLast));

        PlatformServices.Ping([], 50, Note); // this and the next are replaced before they can answer
        PlatformServices.Ping([server with { Id = 9 }], 50, Note);
        PlatformServices.Ping([server, server with { Id = 2, PingAddress = $"{refusing.LocalEndPoint}" }, server with { Id = 3, PingAddress = "" }], 50, Note);
        // The answers depend on other threads and may come in any order. Just the last to arrive
        // carries the flag, whichever server it is for, hence the sort by id afterwards.
        RunFramesUntil(() => heard.Exists(answer => answer.IsLast));

        Assert.Equal([false, false, true], heard.Select(answer => answer.IsLast));
        heard.Sort((a, b) => a.Server.Id - b.Server.Id);
        // Server 1 has a positive time; the refused one and the one with an empty address get -1
        // and different error codes. Three entries in all also show that the replaced pings stayed
        // silent.
        Assert.Equal([(0, 1), (-133001, -1), (-130001, -1)], heard.Select(answer => (answer.Outcome.Error, Math.Sign(answer.Server.Milliseconds))));
        Server reached = heard[0].Server;
        Assert.Equal(server with { Tags = reached.Tags, Extras = reached.Extras, Milliseconds = reached.Milliseconds }, reached);
        Assert.Equal((("new", 4), ("k", "v"), true), (reached.Tags.Single(), reached.Extras.Single(), listening.Pending()));

        heard.Clear();
        // An empty list is still answered once, with the flag set and a blank server, so a caller
        // waiting for the last answer does not hang.
        PlatformServices.Ping([], double.NaN, Note);
        RunFrames();
        Assert.Equal([(0, 0, true)], heard.Select(answer => (answer.Outcome.Error, answer.Server.Id, answer.IsLast)));
    }

    /// <summary>
    /// Each answer is a state and a text. WebView tells 0 on opening, 3 for each Send and 2 on
    /// Close; "Open in browser" adds no state. Deregister tells no opening and uses 1 for Send. The
    /// last two rows open no panel, so there is nothing to click.
    /// </summary>
    [Theory]
    [InlineData(SDKSig.WebView, "https://example.org/", "Open in browser,Send,Send,Close", "0 ,3 done,3 done,2 ")]
    [InlineData(SDKSig.Deregister, "https://example.org/", "Send,Close", "1 done,2 ")]
    [InlineData(SDKSig.WebView, "file:///etc/passwd", "", "1 ")]
    [InlineData(SDKSig.Deregister, "", "", "0 ")]
    public void A_web_view_tells_its_states(SDKSig request, string url, string clicks, string expected)
    {
        Request(request).WithInline("Help").WithInline(url).Send();
        RunFrames();
        foreach (string label in clicks.Split(',', StringSplitOptions.RemoveEmptyEntries))
            Click(label);

        Assert.Equal(expected, TakeAnswers(request, ReadPageState));
        Assert.Equal(clicks.Contains("browser") ? [url] : [], _opened);
    }

    /// <summary>
    /// The row without a click is a bind request while logged out: it is answered with 1 straight
    /// away, with no button to press.
    /// </summary>
    [Theory]
    [InlineData(SDKSig.Agegate, false, "Yes", "0")]
    [InlineData(SDKSig.Agegate, false, "No", "2")]
    [InlineData(SDKSig.Bind3rdParty, false, null, "1")]
    [InlineData(SDKSig.Bind3rdParty, true, "Bind", "0")]
    [InlineData(SDKSig.Bind3rdParty, true, "Close", "2")]
    public void Bind_and_age_gate_answer_one_number(SDKSig request, bool isLoggedIn, string? click, string expected)
    {
        if (isLoggedIn)
            LogIn();
        Request(request).Send();
        RunFrames();
        if (click is not null)
            Click(click);
        Assert.Equal(expected, TakeAnswers(request, static (ref MessageReader answer) => $"{answer.Read<int>()}"));
    }

    [Fact]
    public void Failures_and_the_location_have_their_forms()
    {
        Request(SDKSig.GetLocation).Send();
        // Changed before any frame runs, yet the first request still answers "not known": the
        // location is read when the request is made, not when its answer is delivered.
        DeviceState.Current = new DeviceState { Location = new DeviceLocation("NO") };
        Request(SDKSig.GetLocation).Send();
        RunFrames();
        Assert.Equal("False the location is not known,True NO",
            TakeAnswers(SDKSig.GetLocation, static (ref MessageReader answer) => $"{answer.Read<bool>()} {answer.ReadText()}"));

        _session.Device.Disable("ageGateResult");
        Request(SDKSig.Agegate).Send();
        // No frames are needed here: with the event disabled the request fails at once.
        Assert.Equal("1", TakeAnswers(SDKSig.Agegate, static (ref MessageReader answer) => $"{answer.Read<int>()}"));

        _session.Play(Reply("{'code':-7,'message':'m'}"), "requestLogout");
        Request(SDKSig.Logout).Send();
        RunFrames();
        // A failed logout has a number between flag and text, where a failed location has none.
        // TakeAnswers checks that nothing is left over, so both layouts are exact.
        Assert.Equal("False -7 m",
            TakeAnswers(SDKSig.Logout, static (ref MessageReader answer) => $"{answer.Read<bool>()} {answer.Read<int>()} {answer.ReadText()}"));
        Assert.Equal(["[Tamber]:Logout Failed."], TakeErrors());
    }

    [Fact]
    public void Simple_questions_are_answered_in_the_result_and_orders_reach_the_device_side()
    {
        _session.Play("operator", "getChannelOp");
        Tamber.App.Service.EnableSandboxMode = true;
        Assert.Equal([Tamber.App.Service.DeviceID, "local", "operator"],
            new[] { SDKSig.GetDeviceID, SDKSig.GetChannel, SDKSig.GetChannelOP }.Select(request => Request(request).Send().ReadText()));
        // True although EnableSandboxMode is the switch that was set, not EnableDebugMode.
        Assert.True(Request(SDKSig.IsDebugMode).Send().Read<bool>());

        PlatformServices.Report("won", "{\"score\":3}");
        PlatformServices.BeginScene("battle");
        // Scene info has to come between begin and end of a scene. The scene's line is written at
        // its end, which puts it after the report in the telemetry.
        Request(SDKSig.VigilMonitor_AddSceneInfo).WithInline("map").WithInline("river").Send();
        PlatformServices.SceneLoaded();
        PlatformServices.EndScene();
        Assert.Equal("{\"eventName\":\"won\",\"eventParams\":{\"score\":3}}", _session.Telemetry[^2]["data"]!.ToJson());
        Assert.Equal("river", _session.Telemetry[^1]["data"]!["sceneInfo"]!["map"]!.ToString());

        // Empties the record, so that the language orders below are compared alone.
        _session.TakeSent();
        foreach (string language in (string[])["en", "EN"])
            Request(SDKSig.SetLanguage).WithInline(language).Send();
        Request(SDKSig.OpenURL).WithInline("https://example.org/").Send();
        // SaveRoleInfo is accepted silently. Invalid and a number without a name are refused with
        // a log line each, the latter shown as plain 7.
        foreach (SDKSig request in (SDKSig[])[SDKSig.SaveRoleInfo, SDKSig.Invalid, (SDKSig)7])
            Request(request).Send();
        Assert.Equal(("send requestSetLanguage language=en", "https://example.org/"), (_session.TakeSent(), _opened.Single()));
        Assert.Equal(
            ["[Tamber]:Internationalization not support language:EN", "[Tamber] request<Invalid> is not permitted!", "[Tamber] request<7> is not permitted!"],
            TakeErrors());
        Assert.Empty(TakeCalls());
    }

    /// <summary>Lets the panel appear, clicks the middle of a button, and lets the answer arrive.</summary>
    internal static void Click(string label)
    {
        Engine.Input.Post(InputEvent.MouseMove(PlaceOf(label), Vector2.Zero));
        Engine.Input.Post(InputEvent.MouseButton(0, true));
        Engine.Input.Post(InputEvent.MouseButton(0, false));
        // MousePosition still gives the old place, because the posted events take effect only when
        // a frame runs.
        Engine.Input.Post(InputEvent.MouseMove(Engine.Input.MousePosition, Vector2.Zero)); // back to where it was
        RunFrames(2);
    }

    /// <summary>
    /// Runs frames first, so that a panel just requested exists. Single throws if no button or more
    /// than one has this label, so panels open together need different labels.
    /// </summary>
    private static Vector2 PlaceOf(string label)
    {
        RunFrames(2);
        return ObjectRegistry.All<Engine.UI.Button>().Single(button => button.GameObject.Name == label).Transform.Position.AsVector2();
    }

    /// <summary>
    /// Leaves the call unsent, so that inline arguments can be added in the order the request reads
    /// them.
    /// </summary>
    private static Call Request(SDKSig request) => Call.To(MethodSigCS.SDK_Bridge).With(request);

    /// <summary>
    /// The holes of an interpolated string are evaluated from left to right, so the number is read
    /// before the text, as they are packed.
    /// </summary>
    private static string ReadPageState(ref MessageReader answer) => $"{answer.Read<int>()} {answer.ReadText()}";

    private void LogIn()
    {
        PlatformServices.LogIn(_ => { });
        Click("Guest");
        // Removes the login's own answer, which TakeAnswers would otherwise reject as belonging to
        // another request.
        TakeCalls();
    }

    /// <summary>
    /// Joins the answers received since the last take with commas, after checking the request
    /// number and that the reader used up every byte. If none came, the result is an empty string
    /// and no check runs.
    /// </summary>
    private string TakeAnswers(SDKSig request, RecordReader<string> read) => string.Join(',', TakeReceived().Select(call =>
    {
        MessageReader answer = call.Read();
        Assert.Equal(request, answer.Read<SDKSig>());
        string fields = read(ref answer);
        Assert.True(answer.IsAtEnd);
        return fields;
    }));
}
