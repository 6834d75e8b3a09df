using Game.Calls;
using Game.Client;
using Game.Screens;
using Game.World;
using Tulk;

namespace Game;

/// <summary>The way from the start to the first battle: update, content, login, zone, shaders. The scene loads while the player logs in.</summary>
internal sealed class Lobby(GameOptions options)
{
    private const string BattleScene = "Scenes/Battle";

    /// <summary>The zone's name stays long enough to be read.</summary>
    private const float LeastSeconds = 1;

    /// <summary>The system would wait a minute for the zones, and for ever for the login. A later answer still counts.</summary>
    private const float PatienceSeconds = 10;

    private StartScreen? _screen;
    private ContentUpdate? _update;
    private Step _step;
    private float _sceneProgress;
    private float _warmingFor;

    /// <summary>Null once the screen says what has gone wrong.</summary>
    private float? _patienceLeft;

    private enum Step
    {
        Begin,
        LoadingScreen,
        Updating,
        LoggingIn,
        ListingZones,
        LoadingScene,
        WarmingUp,
    }

    /// <summary>Empty until the player has logged in.</summary>
    public string Zone { get; private set; } = "";

    /// <summary>The quality level that the shaders were warmed up for.</summary>
    public int Level { get; private set; }

    /// <summary>What the screen says.</summary>
    public string State => _screen?.State ?? "Loading the start screen";

    public void NoteSceneProgress(float progress) => _sceneProgress = progress;

    /// <summary>True once the battle can begin; the screen has gone then.</summary>
    public bool Update(float seconds)
    {
        switch (_step)
        {
            // Not before the first tick: until then the host itself still stands in the scene that the load replaces.
            case Step.Begin:
                Time.SetRunning(false); // a battle then looks the same however long its loading took
                Template.Load(StartScreen.Key);
                _step = Step.LoadingScreen;
                break;
            case Step.LoadingScreen when Template.AllLoaded:
                _screen = new StartScreen(LogIn);
                _update = new ContentUpdate(_screen);
                _step = Step.Updating;
                break;
            case Step.Updating when _update!.Update(seconds):
                LoadContent();
                LogIn();
                break;
            case Step.LoggingIn or Step.ListingZones when Application.HasFocus: // else it is the player who takes his time
                _patienceLeft -= seconds;
                if (_patienceLeft <= 0)
                    Fail($"The platform has not answered the {(_step == Step.LoggingIn ? "login" : "request for the zones")} yet.");
                break;
            case Step.LoadingScene when _sceneProgress < 1 || !Template.AllLoaded || !Quality.IsLoaded:
                _screen!.ShowProgress("Loading the battlefield", 0.3f * _sceneProgress);
                break;
            case Step.LoadingScene:
                ChooseLevel();
                ShaderWarmup.Start();
                _step = Step.WarmingUp;
                break;
            case Step.WarmingUp when _warmingFor < LeastSeconds || ShaderWarmup.IsRunning:
                // The system tells only whether it is done: the bar comes ever nearer to its end.
                _warmingFor += seconds;
                _screen!.ShowProgress("Warming the shaders up", 1 - 0.7f * MathF.Exp(-1.5f * _warmingFor));
                break;
            case Step.WarmingUp:
                _screen!.Close();
                Time.SetRunning(true);
                return true;
        }
        return false;
    }

    private static void LoadContent()
    {
        Battle.Battle.LoadTemplates();
        Hud.LoadTemplates();
        const int single = 0, noOwnPhysics = 0;
        Call.To(MethodSigCS.Addressable_LoadSceneAsync).With(BattleScene).With(single).With(noOwnPhysics).Send();
    }

    private static string Describe(Outcome failure) => $"{failure.Message} ({failure.Error})";

    private void ChooseLevel()
    {
        int suited = Quality.RateDevice(PlatformServices.GraphicLevel);
        int? chosen = options.Level ?? (options.Demo ? null : ChosenLevel.Read());
        Level = Math.Clamp(chosen ?? suited, 0, Quality.HighestLevel);
        Quality.SetLevel(Level);
        Quality.SetSceneType(SceneType.Battle);
        ScriptLog.Info($"The quality level is {Level}.");
    }

    private void LogIn()
    {
        Await(Step.LoggingIn, "Waiting for the login");
        PlatformServices.LogIn(login =>
        {
            if (_step != Step.LoggingIn)
                return; // the platform may report a login at any time, also in mid-battle
            if (login.State == LoginState.LoggedIn)
                FindZone();
            else
                Fail(login.State == LoginState.PanelClosed ? "Log in to play." : $"The login has failed: {Describe(login.Failure!)}");
        });
    }

    private void FindZone()
    {
        Await(Step.ListingZones, "Asking for the zones");
        string version = Call.To(MethodSigCS.Application_getVersion).Send().ReadText();
        PlatformServices.ListZones(version, (outcome, zones) =>
        {
            if (_step != Step.ListingZones)
                return; // the end of an earlier attempt
            if (!outcome.IsSuccess || zones.Length == 0)
            {
                Fail(outcome.IsSuccess ? "No zone is open." : $"The zones cannot be listed: {Describe(outcome)}");
                return;
            }
            _screen!.ShowZone(Zone = zones[0].Name);
            ScriptLog.Info($"Logged in; the zone is {Zone}.");
            _step = Step.LoadingScene;
        });
    }

    private void Await(Step step, string state)
    {
        (_step, _patienceLeft) = (step, PatienceSeconds);
        _screen!.ShowWaiting(state);
    }

    private void Fail(string why)
    {
        _patienceLeft = null;
        ScriptLog.Info(why);
        _screen!.ShowFailure(why);
    }
}
