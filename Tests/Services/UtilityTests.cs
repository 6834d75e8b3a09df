/*
 * Checks the SDK's helpers around a service call: reading JSON replies, looking services up,
 * guarding callbacks, turning failures into crash reports and ticking timed objects. xUnit makes a
 * new instance for each test, so each begins with its own ServiceSession and LogCapture, released
 * in reverse order. Several assertions count captured log lines, so an extra log call in a helper
 * can fail them.
 */
using Engine;
using Ferrow;
using Tamber;
using Xunit;
using static Tests.Services.ServiceSession;
using App = Engine.App;

namespace Tests.Services;

public sealed class UtilityTests : IDisposable
{
    private readonly ServiceSession _session = new();
    private readonly LogCapture _log = new();

    public void Dispose()
    {
        _log.Dispose();
        _session.Dispose();
    }

    /// <summary>
    /// A quoted number is accepted as a code, and absent optional fields print as empty or 0. The
    /// code itself is required: a missing one, a word, or 5000000000, which exceeds the int maximum
    /// of 2147483647, gives null and one log line.
    /// </summary>
    [Theory]
    [InlineData("{'code':'-400006','message':'m'}", "ErrorCode:-400006[CdKeyIsUsed], Message:m, ExtraCode:0, ExtraMessage:, AddtionalInfo:")]
    [InlineData("{'code':8,'extraErrorCode':'2','additionalInfo':'a'}", "ErrorCode:8[], Message:, ExtraCode:2, ExtraMessage:, AddtionalInfo:a")]
    [InlineData("{'message':'m'}", null)]
    [InlineData("{'code':'x','message':'m'}", null)]
    [InlineData("{'code':5000000000}", null)]
    public void A_result_is_read_from_JSON_or_refused_with_a_warning(string json, string? expected)
    {
        Assert.Equal(expected, InnerTools.ConvertJsonToResult(Reply(json))?.ToDetailedString());
        Assert.Equal(expected is null ? 1 : 0, _log.Lines.Count);
    }

    [Fact]
    public void Each_service_is_made_once_and_a_missing_one_is_null()
    {
        // Reflection finds the facades by their public Service property, so a new one is covered
        // without a change here. GetValue(null) requires the property to be static.
        foreach (Type facade in typeof(Account).Assembly.GetTypes().Where(type => type.GetProperty("Service") is not null))
        {
            object? service = facade.GetProperty("Service")!.GetValue(null);
            Assert.NotNull(service);
            Assert.Same(service, facade.GetProperty("Service")!.GetValue(null));
        }
        Assert.Null(ServiceProvider.Instance.GetService(ServiceType.Pay));
        Assert.Equal(16, ServiceProvider.Instance.serviceProviderMap.Count);
        Assert.Equal((true, false), (FerrowMgr.IsVigilMonitorWork(), FerrowMgr.IsPushWork()));
    }

    [Fact]
    public void The_analysis_of_a_failed_callback_ends_on_a_cycle_and_shows_no_value()
    {
        var captured = new Captured();
        // The two objects point at each other, so a walk through captured fields that did not
        // remember where it had been would never end. Next is null, and calling it raises the
        // failure that starts the analysis.
        captured.Other = new Captured { Other = captured };
        InnerTools.SafeInvoke(() => captured.Next!());

        Assert.Equal("[Tamber]:A null delegate exists in this callback.", _log.Errors.Last());
        Assert.Contains(_log.Lines, line => line.Message.Contains("Name: Token"));
        Assert.DoesNotContain(_log.Lines, line => line.Message.Contains(captured.Token));

        _log.Clear();
        GLog.Level = Tamber.LogLevel.None;
        InnerTools.SafeInvoke(() => captured.Next!());
        Assert.Empty(_log.Lines);
    }

    [Fact]
    public void Failures_of_reading_and_of_callbacks_go_to_the_sink_in_place_of_the_log()
    {
        var sink = new Sink();
        FerrowMgr.instance.exceptionCallback = sink;
        // Here a quoted code is a JsonException, unlike in ConvertJsonToResult, yet the caller
        // still gets an object with the default code 0.
        Assert.Equal(0, SdkUtil.ToObject<CallbackResult>("{\"code\":\"7\"}")!.code);
        SdkUtil.InvokeAction<int>(_ => throw new InvalidOperationException(), 0);
        Assert.Equal(["JsonException", "InvalidOperationException"], sink.Names);
        Assert.Empty(_log.Lines);
    }

    [Theory]
    [InlineData("1", true)]
    [InlineData("'2'", true)]
    [InlineData("'0'", false)]
    [InlineData("'TRUE'", true)]
    [InlineData("true", true)]
    [InlineData("'yes'", false)]
    public void The_real_name_flag_is_read_in_all_its_forms(string flag, bool expected)
    {
        RealNameResultRet? heard = null;
        new HoxKvbCallbackHandler { checkRealNameCallback = ret => heard = ret }.OnCheckRealNameResultCallBack(Reply($"{{'hasRealName':{flag}}}"));
        Assert.Equal((0, expected), (heard!.code, heard.hasRealName));
    }

    /// <summary>
    /// In the first case the text before the colon becomes the name, "A:B" becomes "A.B" and the
    /// path is cut to start at /Assets. Without a recognised type the name is Unity0 or Unity4,
    /// depending on the method. A missing trace reads Empty, whereas one whose lines are all
    /// dropped leaves the stack blank. Unhandled messages can carry frames of their own, which
    /// follow those of the trace.
    /// </summary>
    [Theory]
    [InlineData(false, "NotFoundException: object\nmissing", "A:B () (at /home/x/Assets/S/file:12)", "NotFoundException|object\nmissing|A.B () (at /Assets/S/file:12)\n")]
    [InlineData(false, "NotFound: object missing", null, "Unity0|NotFound: object missing|Empty")]
    [InlineData(false, "boom", " System.Collections.Generic.List\n\nA..ctor ()", "Unity0|boom|")]
    [InlineData(true, "Unhandled Exception: Core.BadStateError: bad state at Foo.Bar () at Baz.Qux ()", "A:B ()", "BadStateError|bad state|A.B ()\nFoo.Bar ()\nBaz.Qux ()\n")]
    [InlineData(true, "Unhandled Exception: LuaScriptException: a.lua fails stack traceback: f [C] g", "", "LuaScriptException|a.lua fails |f\n[C] g\n")]
    [InlineData(true, "boom", "", "Unity4|boom|Empty")]
    public void Log_messages_become_crash_reports(bool unhandled, string message, string? trace, string expected)
    {
        string name, reason, stack;
        if (unhandled)
            SdkUtil.ErrorReportFormat(message, trace, out name, out reason, out stack);
        else
            SdkUtil.ExceptionReportFormat(message, trace, out name, out reason, out stack);
        Assert.Equal(expected, $"{name}|{reason}|{stack}");
    }

    [Fact]
    public void An_unhandled_failure_becomes_a_crash_report()
    {
        Exception failure = Assert.Throws<InvalidOperationException>(() => Fail(1, "why"));
        SdkUtil.SystemExceptionFormat(new UnhandledExceptionEventArgs(failure, true), out string? name, out string? reason, out string? stack);
        Assert.Equal(("InvalidOperationException", "why"), (name, reason));
        // The namespace is dropped and parameters are listed with type and name. Only the start is
        // compared, since frames of the callers may follow.
        Assert.StartsWith("UtilityTests.Fail (Int32 count, String text)", stack);

        SdkUtil.SystemExceptionFormat(new UnhandledExceptionEventArgs("text", true), out name, out reason, out stack);
        Assert.Equal((null, null, null), (name, reason, stack));
    }

    [Fact]
    public void Objects_are_ticked_until_they_time_out_whatever_the_others_do()
    {
        FerrowManager manager = FerrowManager.Instance;
        Ticked brief = new(0.5f), failing = new(9) { Fails = true }, lasting = new(9);
        foreach (Ticked ticked in (Ticked[])[brief, failing, lasting])
            manager.AddObject(ticked);
        Assert.Throws<ArgumentException>(() => manager.AddObject(brief));

        for (int i = 0; i < 5; i++)
            MainLoop.RunFrame(0.2f);
        App.TellQuitting();
        MainLoop.RunFrame(0.2f);
        // The manager is a static singleton and would outlive this test, so its object is
        // destroyed and _init cleared.
        EngineObject.DestroyImmediate(manager.GameObject);
        FerrowManager._init = false;

        // Frames last 0.2 s: brief passes its 0.5 s at 0.6, on the third update, and is gone
        // before quitting, so it hears no q. lasting gets five updates although failing, added
        // before it, throws in each of those frames; these are the five errors.
        Assert.Equal(("uuut", "uuuuuq"), (brief.Heard, lasting.Heard));
        Assert.Equal(5, _log.Errors.Count());
    }

    /// <summary>
    /// Inlining would remove this method's frame from the stack trace that the crash report test
    /// reads.
    /// </summary>
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private static void Fail(int count, string text) => throw new InvalidOperationException(text);

    private sealed class Captured
    {
        public readonly string Token = "hush-hush";
        public readonly Action? Next = null;
        public Captured? Other;
    }

    private sealed class Sink : HoxExeptionInterface
    {
        public List<string> Names { get; } = [];

        public void onHoxExceptionCallback(HoxExeption e) => Names.Add(e.exception.GetType().Name);
    }

    private sealed class Ticked(float seconds) : FerrowObject(seconds)
    {
        public string Heard { get; private set; } = "";

        public bool Fails { get; init; }

        public override void OnUpdate(float deltaTime) => Heard += Fails ? throw new InvalidOperationException() : "u";

        public override void OnTimeOut() => Heard += "t";

        public override void OnAppQuit() => Heard += "q";
    }
}
