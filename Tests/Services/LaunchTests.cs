/*
 * Follows the game's launch from SDKBridge.Setup to the start callback, and a login from
 * PlatformServices to the script. Tests play the device through a ServiceSession and run frames,
 * then count starts and read the log, the packets and the calls that reached the script. The
 * session is restarted to play another run of the game, with or without its files.
 */
using Device;
using Engine;
using Game.Calls;
using Tests.Harness;
using Tulk;
using Tulk.SDK;
using Xunit;
using static Tests.Services.ServiceSession;

namespace Tests.Services;

public sealed class LaunchTests : ScriptTest
{
    private readonly ServiceSession _session = new();
    private int _starts;

    /// <summary>
    /// IsQuitting is static and would leak into later tests after the Quit case, so it is reset
    /// before the session and the base are torn down.
    /// </summary>
    public override void Dispose()
    {
        App.IsQuitting = false;
        _session.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Three failures make four attempts, but the start callback may run just once, and the later
    /// login must reach the script as a single call.
    /// </summary>
    [Fact]
    public void Failed_initialisations_are_repeated_and_lead_to_one_start_and_one_answer_for_a_login()
    {
        _session.Restart(new DeviceSettings { InitFailures = 3 });
        SDKBridge.Setup(() => Log.Info($"start {++_starts}"));
        RunFrames(10);

        string[] lines = [.. EngineLog.Lines.Select(line => line.Message)];
        int Count(string text) => lines.Count(line => line.Contains(text));
        Assert.Equal((4, 3, 3, 1, 0),
            (Count("Attribution started"), Count("SSTamberService init fail: ErrorCode:-901003"), Count("SDKInit failed"), _starts, Count("m4kt9zvb2hsy")));
        Assert.Equal(["[Tamber] Privacy protocols updated! engine start!", "start 1", "[Tamber] SDK initialized"],
            lines.Where(line => line.StartsWith("[Tamber] ") || line.StartsWith("start")));
        Assert.EndsWith("listen requestAppsFlyerDataResult; send registerAppsFlyer; send setAgreeConsent isAgree=true; send requestLaunchEvent",
            _session.TakeSent());
        Assert.Equal(6, TakeErrors().Length);

        PlatformServices.LogIn(_ => { });
        RunFrames();
        Assert.StartsWith("SDK_Bridge 1 00000000", Assert.Single(TakeCalls()));
    }

    /// <summary>
    /// With "Agree" the count goes 1, 2, 3, since the stored agreement lets the last launch pass
    /// without asking. With "Quit" it stays at 1, because version 2 is still not agreed to and
    /// holds the start again.
    /// </summary>
    [Theory]
    [InlineData("Agree", true)]
    [InlineData("Quit", false)]
    public void A_changed_agreement_holds_the_start_until_the_user_agrees(string click, bool agrees)
    {
        Launch(agreementVersion: 1);
        Assert.Equal(1, _starts);
        _session.TakeSent();
        Launch(agreementVersion: 2);
        Assert.Equal(1, _starts);

        ScriptRequestTests.Click(click);
        Assert.Equal((agrees ? 2 : 1, agrees, !agrees), (_starts, _session.TakeSent().Contains("setAgreeConsent"), App.IsQuitting));

        App.IsQuitting = false;
        Launch(agreementVersion: 2);
        Assert.Equal(agrees ? 3 : 1, _starts);
    }

    /// <summary>
    /// Values that merely resemble true, such as 1 or the text 'true', must not hold the start.
    /// </summary>
    [Theory]
    [InlineData("false")]
    [InlineData("1")]
    [InlineData("'true'")]
    [InlineData("{'code':0}")]
    public void Only_true_tells_of_a_changed_agreement(string answer)
    {
        _session.Play(Reply(answer), "checkProtocolVersion");
        SDKBridge.Setup(() => _starts++);
        RunFrames(5);
        Assert.Equal(1, _starts);
    }

    /// <summary>
    /// The start waits for the guide's report, not for its content: hasAgree is false here and the
    /// engine still starts. The second report must change nothing.
    /// </summary>
    [Fact]
    public void The_engine_starts_once_however_often_the_guide_reports()
    {
        _session.Play(true, "checkProtocolVersion");
        _session.Play(null, "showLicenseUpdateGuide");
        SDKBridge.Setup(() => _starts++);
        RunFrames(5);
        Assert.Equal(0, _starts);
        for (int report = 0; report < 2; report++)
            _session.Raise("showLicenseUpdateGuideResult", "{'code':0,'hasAgree':false}");
        Assert.Equal(1, _starts);
    }

    [Fact]
    public void An_answer_after_the_script_has_stopped_goes_nowhere()
    {
        SDKBridge.Setup(null);
        PlatformServices.LogIn(_ => { });
        // Stops the script while the login is still under way. The service completes it, but the
        // script may hear of nothing except its own stop.
        ManagedInvokeBridge.Release(skip_script_release: false);
        RunFrames();
        Assert.True(Tamber.Account.Service.HasLogined);
        Assert.Equal(["ApplicationStop"], TakeCalls());
    }

    private void Launch(int agreementVersion)
    {
        _session.Restart(new DeviceSettings { KeepsFiles = true, ShowsPanels = true, AgreementVersion = agreementVersion });
        SDKBridge.Setup(() => _starts++);
        RunFrames(5);
    }
}
