/*
 * Launches objects that carry an EngineBridge and checks how they start, drive, pause and stop the
 * script behind the relay. Launch only makes the object; the start comes with the next main-loop
 * frame, so a test can still change settings in between. The Script double notes the calls it
 * gets, and TakeCalls hands them over and empties the list, so a check covers what happened since
 * the last one. Paths, frame rate and engine configuration are shared by the whole process and
 * have to be put back after a test.
 */
using Engine;
using Game.Client;
using Tests.Harness;
using Tulk;
using Xunit;

namespace Tests.Launch;

public sealed class LaunchObjectTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so these fields hold the values from just before
    /// it, and Dispose restores them.
    /// </summary>
    private readonly string _libraries = App.NativeLibraryPath;
    private readonly int _frameRate = App.TargetFrameRate;
    private readonly LogCapture _log = new();
    private readonly Script _script = new();
    private readonly List<GameObject> _launchers = [];

    public LaunchObjectTests() => ScriptTest.SkipLoadOfQualityLevels();

    public void Dispose()
    {
        // The launchers go while the log is still capturing, since their stopping can write to it.
        // Some have been destroyed by the test already.
        foreach (GameObject launcher in _launchers)
            EngineObject.DestroyImmediate(launcher);
        _log.Dispose();
        App.NativeLibraryPath = _libraries;
        App.TargetFrameRate = _frameRate;
        Screen.SleepTimeout = Screen.SystemSleep;
    }

    [Fact]
    public void Drives_the_script_from_the_first_frame_until_it_is_destroyed()
    {
        Relay.Connect(_script);
        GameObject launcher = Launch();
        MainLoop.SetPaused(true); // before the set-up, so the script is not told
        MainLoop.SetPaused(false);
        Assert.Empty(_script.TakeCalls());

        MainLoop.RunFrame(0.1f);
        Assert.Equal("ApplicationStart OnEngineTick OnEngineLateTick", _script.TakeCalls());
        Assert.Contains((LogLevel.Information, $"[test] Job.Worker count = {Engine.Jobs.JobScheduler.WorkerCount}"), _log.Lines);

        MainLoop.SetPaused(true);
        MainLoop.SetPaused(false);
        MainLoop.RunFrame(0.1f);
        Assert.Equal("OnEnginePauseChanged OnEnginePauseChanged OnEngineTick OnEngineLateTick", _script.TakeCalls());

        Assert.Empty(_log.Errors);
        bool isToldNext = false;
        // The message carries the calls noted up to this moment. Empty quotes in the log therefore
        // prove that on_engine_stop is raised before the script gets ApplicationStop, and the
        // second handler shows that an exception in the first does not keep it from running.
        Application.on_engine_stop += () => throw new InvalidOperationException($"stopped after '{_script.TakeCalls()}'");
        Application.on_engine_stop += () => isToldNext = true;
        kelprtc.RtcVideo.CreateRtcVideo("game");
        EngineObject.DestroyImmediate(launcher);
        Assert.Contains("stopped after ''", Assert.Single(_log.Errors));
        Assert.Equal("ApplicationStop", _script.TakeCalls());
        Assert.Equal((true, null), (isToldNext, kelprtc.RtcVideo.instance));
    }

    [Fact]
    public void Stops_the_engine_when_the_script_destroys_it_as_it_starts()
    {
        GameObject launcher = Launch();
        _script.OnStart = () =>
        {
            launcher.ToNativePointer();
            // Sent from within the launcher's own start, so the object is asked to go before its
            // first tick; the expected calls hold no tick at all.
            Call.To(MethodSigCS.GO_Destroy).With(BindingObjectManager.FindToken(launcher)).Send();
        };
        Relay.Connect(_script);
        MainLoop.RunFrame(0.1f);
        Assert.True(launcher == null);
        Assert.False(ManagedInvokeBridge.setup);
        Assert.Equal("ApplicationStart ApplicationStop", _script.TakeCalls());
        Assert.Empty(_log.Errors);
    }

    [Fact]
    public void Survives_a_script_that_clears_the_scene_as_it_starts()
    {
        Scene home = SceneManager.ActiveScene;
        _script.OnStart = () => Call.To(MethodSigCS.SceneManager_CreateScene).With("first scene").Send();
        Relay.Connect(_script);
        GameObject launcher = Launch();
        MainLoop.RunFrame(0.1f);
        // Folds the scene the script made back into the one that was active before, so that it
        // does not stay behind for later tests.
        SceneManager.Merge(SceneManager.FindByName("first scene"), home);

        Assert.True(launcher != null);
        Assert.Equal("ApplicationStart OnEngineTick OnEngineLateTick", _script.TakeCalls());
        Assert.Empty(_log.Errors);
    }

    [Fact]
    public void A_server_shows_no_frame_rate()
    {
        Relay.Connect(_script);
        GameObject player = Launch();
        MainLoop.RunFrame(0.1f);
        Assert.True(player.GetComponent<FPSShower>() != null);
        EngineObject.DestroyImmediate(player);

        GameObject server = Launch();
        // Setting this after Launch is early enough, because the bridge reads it when it starts in
        // the next frame.
        server.GetComponent<EngineBridge>()!.server = true;
        MainLoop.RunFrame(0.1f);
        Assert.True(EngineConfig.network_as_server);
        Assert.True(server.GetComponent<FPSShower>() == null);
        // Dispose does not restore this static flag, so the test has to.
        EngineConfig.network_as_server = false;
    }

    [Fact]
    public void Without_a_script_library_it_ends_itself_and_the_next_one_starts()
    {
        // No relay is connected here, so the set-up depends on a library in this folder, and there
        // is none.
        App.NativeLibraryPath = Path.GetTempPath();
        GameObject failed = Launch();
        MainLoop.RunFrame(0.1f);
        Assert.True(failed == null);
        Assert.Equal(["ManagedInvokeBridge::Setup failed!", "EngineBridge::Start failed!"], _log.Errors.TakeLast(2));

        _log.Clear();
        Relay.Connect(_script);
        GameObject next = Launch();
        MainLoop.RunFrame(0.1f);
        Assert.True(next != null);
        Assert.StartsWith("ApplicationStart", _script.TakeCalls());
        Assert.Empty(_log.Errors);
    }

    [Fact]
    public void Without_a_folder_for_the_games_data_it_ends_itself()
    {
        const string place = "XDG_DATA_HOME";
        string? home = Environment.GetEnvironmentVariable(place);
        string data = App.PersistentDataPath;
        App.PersistentDataPath = null!; // the next question finds it anew
        // /dev/null is a device and not a folder, so nothing can be created below it, whatever
        // rights the user has.
        Environment.SetEnvironmentVariable(place, "/dev/null/data");
        GameObject failed = Launch();
        MainLoop.RunFrame(0.1f);
        Environment.SetEnvironmentVariable(place, home);
        App.PersistentDataPath = data;

        Assert.True(failed == null);
        string[] errors = [.. _log.Errors];
        Assert.Contains("/dev/null/data", errors[0]);
        Assert.Equal(["EngineBridge::Start failed!"], errors[1..]);
    }

    [Fact]
    public void A_second_one_ends_itself_without_a_word()
    {
        Relay.Connect(_script);
        GameObject first = Launch();
        MainLoop.RunFrame(0.1f);
        GameObject second = Launch();
        // Drops what the first launcher's starting frame noted. A single pair of ticks afterwards
        // shows that the second launcher drove nothing.
        _script.TakeCalls();
        MainLoop.RunFrame(0.1f);
        Assert.Equal((true, true), (first != null, second == null));
        Assert.Equal("OnEngineTick OnEngineLateTick", _script.TakeCalls());
        Assert.Empty(_log.Errors);
    }

    private GameObject Launch()
    {
        var launcher = new GameObject("Launcher", typeof(EngineBridge));
        _launchers.Add(launcher);
        return launcher;
    }

    private sealed class Script : IScript
    {
        private readonly List<MethodSigScript> _calls = [];
        private int _twins;

        internal Action? OnStart { get; set; }

        public long? Handle(MethodSigScript id, ref MessageReader arguments)
        {
            // This runs before the id is noted, so a stop handled inside OnStart would stand first
            // in the list. The order "ApplicationStart ApplicationStop" thus shows that the stop
            // comes only after the start has been handled.
            if (id == MethodSigScript.ApplicationStart)
                OnStart?.Invoke();

            // The audio hands over its tables and objects in whichever frame its loads end.
            if (id is not (MethodSigScript.WwiseAudioManagerInit or MethodSigScript.GOAlloc or MethodSigScript.GODoEvent or MethodSigScript.ObjectFreeNativePtr))
                _calls.Add(id);
            // Counting up gives each allocated object an address from a different number; other
            // calls have no result.
            return id == MethodSigScript.GOAlloc ? Twin.Number(++_twins).Address : null;
        }

        /// <summary>
        /// Throwing keeps a reported error from passing unnoticed.
        /// </summary>
        public void Report(Exception error) => throw error;

        internal string TakeCalls()
        {
            string calls = string.Join(' ', _calls);
            _calls.Clear();
            return calls;
        }
    }
}
