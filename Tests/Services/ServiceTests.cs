/*
 * Checks the C# services one after another against the local device side. A test opens a
 * ServiceSession with its own data folder, calls a service, and runs frames so that queued
 * callbacks and events add to _heard; it then compares that list, the packets sent, or the files
 * written. Where a reply matters, Play sets it for a target before the call. xUnit creates a new
 * instance for each test, so _heard and _log start empty. The graphic level and address tests are
 * pure functions and need no session.
 */
using Device;
using Device.Services;
using Engine;
using Engine.Json;
using Ferrow;
using Tamber;
using Xunit;
using static Tests.Services.ServiceSession;
using App = Tamber.App;

namespace Tests.Services;

/// <summary>The smaller services, against the local device side where it serves them.</summary>
public sealed class ServiceTests : IDisposable
{
    private readonly LogCapture _log = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _log.Dispose();

    [Fact]
    public void Ids_outlive_the_run_but_not_a_broken_file_and_switches_answer_what_was_set()
    {
        using var session = new ServiceSession();
        (string device, string install) = (App.Service.DeviceID, App.Service.InstalledID);
        App.Service.EnableSandboxMode = true;
        App.Service.PlayerDeviceId = "mine";
        Assert.Equal((true, false), (App.Service.EnableSandboxMode, App.Service.EnableDebugMode));

        // The same folder under a new start: what is equal afterwards came from the files. The
        // random ids and "mine" must survive.
        session.Restart(new DeviceSettings { KeepsFiles = true });
        App.Service.FetchDeviceInfo(5, (result, deviceId, installId) => _heard.Add($"{result.Error} {deviceId} {installId}"));
        RunFrames();
        Assert.Equal([$"0 {device} {install}"], _heard);
        Assert.Equal("mine", App.Service.PlayerDeviceId);
        Assert.NotEqual(device, install);

        // Cut off in the middle, as after an interrupted write. The next start has to make a new
        // id of 16 digits instead of failing.
        File.WriteAllText(Path.Combine(session.Folder, "device", "state.json"), "{\"deviceId\":");
        session.Restart(new DeviceSettings { KeepsFiles = true });
        Assert.Matches(@"^\d{16}$", App.Service.DeviceID);
        Assert.NotEqual(device, App.Service.DeviceID);
        Assert.Contains("{\"deviceId\":", session.Files); // put aside, for whoever wants to save the guest in it
    }

    /// <summary>
    /// The two objects write the same file in turn. If one wrote back just what it had read at
    /// first, the second would erase "guest" or the first would erase "consent". The third object,
    /// made at the end, has nothing in memory and shows what is really stored.
    /// </summary>
    [Fact]
    public void Two_games_with_one_data_folder_keep_what_the_other_has_stored()
    {
        using var session = new ServiceSession();
        StoredValues first = new(new DeviceFiles(keepsFiles: true)), second = new(new DeviceFiles(keepsFiles: true));
        first["language"] = "en";
        second["consent"] = true;
        string guest = first.Id("guest");
        second["language"] = "de";

        Assert.Equal((guest, "true"), (second.Id("guest"), new StoredValues(new DeviceFiles(keepsFiles: true))["consent"]?.ToString()));
    }

    [Fact]
    public void A_file_that_cannot_be_replaced_leaves_no_draft_behind()
    {
        using var session = new ServiceSession();
        // A directory named state.json stands where the file should go, so the replacement has to
        // fail. GetFiles does not list directories, so what it would find is a leftover draft.
        string folder = Directory.CreateDirectory(Path.Combine(session.Folder, "blocked", "state.json")).Parent!.FullName;
        Assert.ThrowsAny<IOException>(() => DeviceFiles.Replace(Path.Combine(folder, "state.json"), "{}"u8));
        Assert.Empty(Directory.GetFiles(folder));
    }

    [Fact]
    public void A_run_that_keeps_no_files_leaves_the_data_folder_empty()
    {
        // Without KeepsFiles the id lasts for the run, in memory. Looking for entries of any kind
        // also catches an empty subfolder.
        using var session = new ServiceSession(new DeviceSettings());
        Assert.Equal(App.Service.DeviceID, App.Service.DeviceID);
        Report.Service.ET.ReportLaunchEvent();
        Assert.Empty(Directory.GetFileSystemEntries(session.Folder));
    }

    [Fact]
    public void Permissions_are_those_of_the_whole_program()
    {
        using var session = new ServiceSession();
        Permissions.Set(Permissions.Microphone, PermissionState.GrantedWhenAsked);
        Permissions.Set("never", PermissionState.DeniedForGood);
        App.Service.changePermissionStates(TamberPermissionTypeKey.TamberPermissionTypeKeyLocation, false);
        Assert.Equal([4, 6], App.Service.RequestAllPermissionsStates().Where(state => !state.Value).Select(state => (int)state.Key));

        // Asking is what turns GrantedWhenAsked into a real grant, which the last assertion reads
        // from the shared Permissions. The results follow the order of the request, and a single
        // refusal makes IsAllGranted false.
        App.Service.RequestPermission([Permissions.Microphone, Permissions.Location, "never"],
            (_, info) => _heard.Add($"{info.IsAllGranted} {string.Join(' ', info.GrantResults.Values)}"));
        RunFrames();
        // The callback is still subscribed after its first answer and hears this event too. A
        // permission without a result counts as Deny.
        session.Raise("requestPermissionsResult", "{'permissions':['without a result']}");
        Assert.Equal(["False AlwaysAllow Deny DenyWithoutPromp", "False Deny"], _heard);
        Assert.True(Permissions.IsGranted(Permissions.Microphone));
    }

    [Fact]
    public void Battery_and_headset_are_reported_while_somebody_listens()
    {
        using var session = new ServiceSession();
        ISystemService phone = Tamber.System.Service;
        // Kept in variables, because removing a handler needs the same delegate that was added.
        Action<bool> first = on => _heard.Add($"first {on}"), second = on => _heard.Add($"second {on}");
        phone.ChargingEvent += first;
        phone.ChargingEvent += second;
        phone.HeadsetEvent += on => _heard.Add($"headset {on}");
        DeviceState.Current = new DeviceState { IsCharging = false, IsHeadsetPlugged = true, NetworkState = 4 };
        RunFrames();
        phone.ChargingEvent -= first;
        phone.ChargingEvent -= second;
        // Nobody listens to charging any more, so this change must stay out of _heard. Headset and
        // network state are carried over by the with expression.
        DeviceState.Current = DeviceState.Current with { IsCharging = true };
        phone.HeadsetPlugging((_, plugged) => _heard.Add($"plugged {plugged}"));
        RunFrames();

        Assert.Equal(["first False", "second False", "headset True", "plugged True"], _heard);
        // Two handlers, but two packets in all: one registration for the first handler and one
        // removal after the last. The uneven spelling belongs to the target names and must match.
        Assert.Equal(2, session.TakePackets().Count(packet => packet.Target is "batteryRegisterReceiver" or "batteryUnregisterReciver"));

        (phone.ScreenBrightness, phone.CurrentWindowBrightness) = (0, 0.5);
        // The range is 0 to 1 with both ends allowed. NaN needs its own case, since it is neither
        // below 0 nor above 1. A refused value leaves the old one in place, as the next line reads
        // 0 again.
        Assert.All([1.5, -0.1, double.NaN], level => Assert.Throws<ArgumentOutOfRangeException>("value", () => phone.ScreenBrightness = level));
        Assert.Equal((0, 0.5, NetworkState._4G), (phone.ScreenBrightness, phone.CurrentWindowBrightness, phone.NetworkState));
        DeviceState.Current = new DeviceState { IsCharging = false, BatteryLevel = 0.25, HasConcaveScreen = true };
        Assert.Equal((false, 0.25, SystemScreenType.Anomalous), (phone.Charging, phone.Electricity, phone.ScreenType));
    }

    /// <summary>
    /// Both protocol versions must lead to the same packets.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void Reports_arrive_in_order_and_without_their_empty_parts(int protocolVersion)
    {
        using var session = new ServiceSession(protocolVersion: protocolVersion);
        IReportService report = Report.Service;
        // An empty name is still sent, while empty parameters are left out. Compare the CDN event
        // below, whose unset parts go out as null.
        report.ET.ReportTrackEvent("", "");
        report.Monitor.StopTrace("tag", 9, "activity");
        Diagnosis.Service.ReportCdnEvent(new DiagnosisCdnEvent());
        Diagnosis.Service.ReportCdnEvent(new UpdateSuccessCdnResource { BundleVersion = "b", SuccessRate = 0.5, FileCount = 2 });
        report.ET.ReportTrackEvent("e", new HybridString("{\"a\":1}"));
        // JSON given as text arrives as an object, not as a string. The empty filters here and the
        // null parameters in the next report are dropped from their packets.
        report.Monitor.ReportException(new ExceptionInfo("n", "r", "s", "", "{\"p\":2}"));
        report.Monitor.ReportException(new ExceptionInfo("o", new HybridString("r"), new HybridString("s"), new { f = 3 }, null));
        var sent = new List<string>();
        // Reports pass through a worker thread, so packets are gathered over several frames. The
        // count is exact: if a frame brought the total past seven, the wait would run into its
        // time limit and fail.
        RunFramesUntil(() =>
        {
            sent.AddRange(session.TakePackets().Select(packet => Describe(packet)));
            return sent.Count == 7;
        });

        Assert.Equal(
        [
            "send requestTrackEvent eventName=",
            "send endTrace launchTag=tag endActivityName=activity maxTimeMs=9",
            "send requestHoxLogEvent data{event= metric=null category=null extraValue=null}",
            "send requestHoxLogEvent data{event=cdn_res_update_finish metric{success_rate=0.5 duration=0 size=0 file_count=2} "
            + "category{bundle_version=b} extraValue=null}",
            "send requestTrackEvent eventName=e eventParams{a=1}",
            "send requestHoxLogException name=n reason=r stack=s params{p=2}",
            "send requestHoxLogException name=o reason=r stack=s filters{f=3}",
        ], sent);
        session.Sdk.SdkGetDeviceId(); // waits for the operation that the worker may still be in
        Assert.Equal(7, session.Telemetry.Length);
        Assert.Single(_log.Errors);
    }

    /// <summary>
    /// 80 reports of about 30,000 characters come to some 2.4 million, and the huge one alone is
    /// longer than the limit, so it cannot be stored in full.
    /// </summary>
    [Fact]
    public void The_telemetry_file_keeps_the_newest_whole_lines_within_its_size()
    {
        using var session = new ServiceSession();
        string padding = new('x', 30_000);
        for (int i = 0; i < 80; i++)
            Report.Service.ET.ReportTrackEventRapid($"{i}", $"\"{padding}\"");
        Report.Service.ET.ReportTrackEventRapid("huge", $"\"{new string('x', Telemetry.LargestFile)}\"");

        // The lower bound guards against trimming too much: a third of the limit must remain.
        Assert.InRange(session.Files.Length, Telemetry.LargestFile / 3, Telemetry.LargestFile);
        // The last line belongs to "huge", whose name is not a number, so it is left out. Parsing
        // each line as JSON also proves that trimming cut none in half.
        int[] kept = [.. session.Telemetry[..^1].Select(line => int.Parse(line["data"]!["eventName"]!.ToString()))];
        // The kept numbers must be unbroken and end at 79: with 30 lines kept, 50 to 79.
        Assert.Equal(Enumerable.Range(80 - kept.Length, kept.Length), kept);
    }

    [Fact]
    public void What_the_device_side_does_not_serve_reaches_the_callback_as_a_failure()
    {
        using var session = new ServiceSession();
        // With its event disabled the answer could never arrive, so the callback has to get a
        // failure instead of waiting for ever.
        session.Device.Disable("fetchDeviceInfoResultEvent");
        App.Service.FetchDeviceInfo(1, (result, id, _) => _heard.Add($"{result.Error} {id is null}"));
        Report.Service.Monitor.ReportLogByUsers(0, 1, "s", (sent, files) => _heard.Add($"{sent} {files}"));
        CdKey.Service.RedeemGift("role", 7, "hush-hush", result => _heard.Add($"{result.Error}"));
        Compliance.Service.Cookie.QueryIsCookieUsed((result, used) => _heard.Add($"{result.Error} {used}"));
        // The broken ExtraInfo gives an error code of its own, unlike the -9999 of the calls that
        // are not served.
        Bulletin.Service.FetchBulletins(new BulletinConfig(1) { ExtraInfo = "{" }, (result, info) => _heard.Add($"{result.Error} {info is null}"));
        RunFrames();

        Assert.Equal(["-9999 True", "False 0", "-9999", "-9999 False", "-429001 True"], _heard);
        // Calls without a callback return a default value instead.
        Assert.Equal((0L, null), (Firebase.Service.GetRemoteConfigLong("k"), Location.Service.GetLocalLocationInfo()));
        // The gift code is given to the player as something of value, so it must not show up in
        // the log even when redeeming fails.
        Assert.DoesNotContain(_log.Lines, line => line.Message.Contains("hush-hush"));
        Assert.Empty(_log.Errors);
    }

    [Fact]
    public void Bulletins_and_experiments_keep_their_arguments_apart()
    {
        using var session = new ServiceSession();
        // The lists contain null entries, which must be dropped: one item and one image remain.
        // The filters object is handed on as JSON text.
        session.Play(Reply("{'bulletin':{'totalPage':2,'filters':{'f':1},'bulletinItems':[null,{'bID':'b','times':3,'imageList':[{'imageLink':'l'},null]}]}}"),
            "requestBulletins");
        session.Play(true, "requestRegisterExperiment");
        // Each argument is named after its key. Describe prints a key alone when the value equals
        // it, so a mix-up is visible at once: a language passed as region would read
        // "region=language".
        Assert.True(ABTest.Service.RegisterExperiment("key", "defaultValue", "owner", "description", isBindUser: true));
        BulletinInfo? page = null;
        Bulletin.Service.FetchBulletins(
            new BulletinConfig(4) { Language = "language", Region = "region", OpenId = "openId", ZoneId = "zoneId", RoleId = "roleId" },
            (_, info) => page = info);
        RunFrames();

        Assert.Equal("sync requestRegisterExperiment data{key description owner defaultValue isBindUser=true}; "
            + "ask requestBulletins data{openId zoneId language scene=4 region roleId}", session.TakeSent());
        BulletinItem item = Assert.Single(page!.BulletinItems!);
        Assert.Equal((2, "{\"f\":1}", "b", 3, "l"), (page.TotalPage, page.Filters, item.BID, item.Times, Assert.Single(item.ImageList!).imageLink));
    }

    [Fact]
    public void Deep_links_reach_the_handlers_that_were_there_first()
    {
        using var session = new ServiceSession();
        App.Service.DeeplinkURLEvent += url => _heard.Add("early " + url);
        AppsFlyer.Service.AppsFlyerDataEvent += data => _heard.Add(string.Join(' ', data));
        App.Service.Initialize();
        AppsFlyer.Service.Initialize();
        // Added after Initialize, and absent from the expected list: the link goes to the handler
        // that was there before.
        App.Service.DeeplinkURLEvent += url => _heard.Add("late " + url);
        session.Raise("requestDeepLinkURLResult", "{'data':'game://x'}");
        // Two members are sent, but the handler receives just "link".
        session.Raise("requestAppsFlyerDataResult", "{'data':{'link':'l','other':'o'}}");
        Assert.Equal(["early game://x", "[link, l]"], _heard);
    }

    [Fact]
    public void The_compliance_services_register_and_read_their_own_replies()
    {
        using var session = new ServiceSession();
        IComplianceService law = Compliance.Service;
        // Reading the property is enough to register the service. RealName is then listed twice,
        // so registrations are not merged.
        _ = RealName.Service;
        Assert.Equal(["AgeGate", "Cookie", "Protocol", "RealName", "RealName"], DeviceServices.Current.Registered);

        // An unknown windowType, 7, is a success with Undefined, and a missing timestamp becomes
        // 0. A code given as the text '0' is not taken for success but fails with 1000. Frames run
        // only after the loop, so each answer keeps the reply that was set when it was asked for.
        foreach (string reply in (string[])["{'windowType':6,'currentTimestamp':5}", "{'windowType':7}", "{'code':'0'}"])
        {
            session.Play(Reply(reply), "complianceJudgeAgeGateInterface");
            law.AgeGate.FetchInfoForInferUserAge((result, time, window, _, _) => _heard.Add($"{result.Error} {time} {window}"));
        }
        law.Protocol.ShowLicense(() => _heard.Add("licence"));
        // Both windows report their closing, but the later callback has replaced the earlier one,
        // which is why "policy" is heard twice and "licence" not at all.
        law.Protocol.ShowPrivacyPolicy(() => _heard.Add("policy"));
        RunFrames();
        Assert.Equal(["0 5 MutiCheckboxAgeGate", "0 0 Undefined", "1000 0 Undefined", "policy", "policy"], _heard);

        Assert.All([(2, LicenseUpdateType.ProtocolUpdate), (4, LicenseUpdateType.LicenseUnUpdate)], pair =>
        {
            session.Play(pair.Item1, "checkProtocolUpdateType");
            Assert.Equal(pair.Item2, law.Protocol.CheckProtocolUpdateType());
        });
    }

    [Fact]
    public void The_monitor_writes_one_line_for_each_uploaded_scene()
    {
        using var session = new ServiceSession();
        IVigilMonitorService monitor = Tamber.VigilMonitor.Service;
        // No scene is open yet, so this is lost, whereas global info is kept and goes out with the
        // scenes.
        monitor.AddSceneInfo("dropped", 1);
        monitor.AddGlobalInfo("build", "é");
        monitor.OnSceneStart("A");
        monitor.AddSceneInfo("heroes", 10);
        RunFrames(4);
        monitor.AddSceneInfo("almost", "[1e999, \"\\ud800\"]"); // the filter of secrets tries to read it as JSON
        // Starting a scene ends and uploads the one before. A has no load time because
        // OnSceneLoadFinish came only in B, and "heroes" does not carry over to B.
        monitor.OnSceneStart("B");
        monitor.OnSceneLoadFinish();
        RunFrames(2);
        monitor.OnSceneEnd(upload: true);
        // These frames follow the end of B and must not be added to its count of 2.
        RunFrames();
        monitor.OnSceneStart("not uploaded");
        monitor.OnSceneEnd(upload: false);

        JsonValue[] scenes = [.. session.Telemetry.Select(line => line["data"]!)];
        Assert.Equal(["A 4 False rom_size_avail heroes almost", "B 2 True rom_size_avail"], scenes.Select(scene =>
            $"{scene["scene"]} {scene["frames"]} {scene["loadSeconds"] is not null} {string.Join(' ', scene["sceneInfo"]!.Members.Keys)}"));
        JsonValue machine = scenes[0]["globalInfo"]!;
        Assert.Equal(("é", DeviceInfo.Current.ProcessorCount), (machine["build"]!.ToString(), machine["cpu_core"]!.AsInt32()));
    }

    /// <summary>
    /// The lowest part decides. At 64000 megabytes, 32 cores give 7 but 4 cores pull the level down
    /// to 4. The llvmpipe driver draws on the processor, so it gives 2 however strong the machine
    /// is.
    /// </summary>
    [Theory]
    [InlineData(1000, 1, "Fast card", 2)]
    [InlineData(7800, 16, "Fast card", 5)]
    [InlineData(64000, 4, "Fast card", 4)]
    [InlineData(64000, 32, "Fast card", 7)]
    [InlineData(64000, 32, "llvmpipe (LLVM 15)", 2)]
    public void The_graphic_level_follows_the_weakest_part(int megabytes, int cores, string driver, int expected) =>
        Assert.Equal(expected, GraphicLevels.Of(new DeviceInfo { SystemMemoryMegabytes = megabytes, ProcessorCount = cores }, driver));

    /// <summary>
    /// Accepted addresses come back in normal form: a space becomes %20, the scheme lower case, and
    /// a bare host gets its slash. Anything else gives null, including "/bin/sh", which System.Uri
    /// reads as an absolute file address on Unix, so being absolute is not enough.
    /// </summary>
    [Theory]
    [InlineData("https://example.org/a b?c=$(d)", "https://example.org/a%20b?c=$(d)")]
    [InlineData("HTTP://example.org", "http://example.org/")]
    [InlineData("mailto:help@example.org", "mailto:help@example.org")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("/bin/sh", null)]
    [InlineData("--help", null)]
    [InlineData("javascript:alert(1)", null)]
    [InlineData(null, null)]
    public void Only_web_and_mail_addresses_are_opened(string? url, string? expected) => Assert.Equal(expected, UrlOpener.Parse(url)?.AbsoluteUri);
}
