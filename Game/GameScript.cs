using System.Diagnostics;
using System.Runtime.InteropServices;
using Game.Battle;
using Game.Calls;
using Game.Client;
using Game.World;
using Tulk;

namespace Game;

/// <summary>The game. The system loads the library once and starts a new game in it whenever it is set up.</summary>
internal sealed class GameScript : IScript
{
    private const string BattleScene = "Scenes/Battle";
    private const float LongestFrame = 0.1f;

    private GameOptions _options = GameOptions.Parse("");
    private Stage? _stage;
    private bool _isLoading;
    private bool _sceneIsReady;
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
                ScriptLog.Info($"Game ended after {_ticks} ticks.");
                return null;
            case MethodSigScript.WwiseAudioManagerInit:
                Sound.TakeTables(ref arguments);
                return null;
            case MethodSigScript.SceneManagerAsyncLoadInvoke:
                arguments.ReadText();
                _sceneIsReady |= arguments.Read<float>() >= 1;
                return null;
            case MethodSigScript.SDK_Bridge:
                PlatformServices.Serve(ref arguments);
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
        ComponentType.RegisterAll();
        _options = GameOptions.Parse(configuration.GameConfig);
        ScriptLog.Info($"Game started: {_options}");
        _stage = null;
        _ticks = 0;
        _isLoading = _sceneIsReady = false;
        _lastTick = Stopwatch.GetTimestamp();
    }

    /// <summary>Not before the first tick: until then the host itself still stands in the scene that the load replaces.</summary>
    private static void LoadContent()
    {
        Battle.Battle.LoadTemplates();
        const int single = 0, noOwnPhysics = 0;
        Call.To(MethodSigCS.Addressable_LoadSceneAsync).With(BattleScene).With(single).With(noOwnPhysics).Send();
    }

    private void Tick()
    {
        long now = Stopwatch.GetTimestamp();
        float seconds = _options.Step > 0 ? _options.Step : (float)Stopwatch.GetElapsedTime(_lastTick, now).TotalSeconds;
        _lastTick = now;
        if (!_isLoading)
        {
            _isLoading = true;
            LoadContent();
        }
        if (_stage == null && _sceneIsReady && Template.AllLoaded)
            _stage = new Stage(_options);
        _stage?.Update(Math.Min(seconds, LongestFrame));
    }
}
