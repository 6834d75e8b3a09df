/*
 * Takes the system's calls from Wire and hands each to the code that serves it. ApplicationStart
 * resets the state that outlives a game and makes a Lobby. Each OnEngineTick then updates the
 * lobby until it reports true, which makes the Stage that the ticks update from then on. Only
 * Objects.Serve can give an answer; the other cases return null.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Game.Calls;
using Game.Client;
using Game.World;
using Tulk;

namespace Game;

/// <summary>The game. The system loads the library once and starts a new game in it whenever it is set up.</summary>
internal sealed class GameScript : IScript
{
    /// <summary>The engine's own limit. Figures walk by the engine's clock: with a lower one they would outrun blows and waves.</summary>
    private const float LongestFrame = 1f / 3;

    private GameOptions _options = GameOptions.Parse("");
    private Lobby? _lobby;
    private Stage? _stage;
    private long _lastTick;
    private int _ticks;

    [UnmanagedCallersOnly(EntryPoint = "Script_Setup")]
    private static unsafe nint Setup(BridgeApi* api) => Wire.Connect(api, new GameScript());

    public long? Handle(MethodSigScript id, ref MessageReader arguments)
    {
        switch (id)
        {
            case MethodSigScript.ApplicationStart:
                Start(StartConfiguration.Read(ref arguments));
                return null;
            case MethodSigScript.OnEngineTick:
                _ticks++;
                Tick();
                return null;
            case MethodSigScript.ApplicationStop:
                Stop();
                return null;
            case MethodSigScript.WwiseAudioManagerInit:
                Sound.TakeTables(ref arguments);
                return null;
            case MethodSigScript.SceneManagerAsyncLoadInvoke:
                // The text is not needed, but must be read to reach the progress behind it.
                arguments.ReadText();
                _lobby?.NoteSceneProgress(arguments.Read<float>());
                return null;
            case MethodSigScript.SDK_Bridge:
                PlatformServices.Serve(ref arguments);
                return null;
            case MethodSigScript.CallbackInvokeManaged:
                Callbacks.Serve(ref arguments);
                return null;
            default:
                return Objects.Serve(id, ref arguments);
        }
    }

    public void Report(Exception error) => ScriptLog.Error(error.ToString());

    private void Start(StartConfiguration configuration)
    {
        Objects.Reset();
        Template.Reset();
        PlatformServices.Reset();
        Sound.Reset();
        Callbacks.Reset();
        ComponentType.RegisterAll();
        _options = GameOptions.Parse(configuration.GameConfig);
        ScriptLog.Info($"Game started: {_options}");
        _stage = null;
        _ticks = 0;
        _lobby = new Lobby(_options);
        // The first tick measures its time from here.
        _lastTick = Stopwatch.GetTimestamp();
    }

    private void Stop()
    {
        // The lobby stops time until its last step, so a game that ends earlier would leave it
        // stopped.
        Time.SetRunning(true);
        ScriptLog.Info($"Game ended after {_ticks} ticks.");
        if (!_options.MustBegin || _stage != null)
            return;
        ScriptLog.Error($"No battle has begun. The last state: {_lobby?.State}");
        Application.Quit(ExitCode.NotStarted);
    }

    private void Tick()
    {
        long now = Stopwatch.GetTimestamp();
        // With step=0.02 each tick counts as 0.02 s, whatever the clock says.
        float seconds = _options.Step > 0 ? _options.Step : (float)Stopwatch.GetElapsedTime(_lastTick, now).TotalSeconds;
        _lastTick = now;
        // Holds for a fixed step too: after a pause of 2 s, or with step=0.5, the tick counts as
        // 1/3 s.
        seconds = Math.Min(seconds, LongestFrame);
        // The lobby is not updated again once there is a stage, which gets its first update in the
        // tick that makes it.
        if (_stage == null && _lobby?.Update(seconds) == true)
            _stage = new Stage(_options, _lobby.Zone, _lobby.Level);
        _stage?.Update(seconds);
    }
}
