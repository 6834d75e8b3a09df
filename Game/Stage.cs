/*
 * Runs battles on one loaded scene. The constructor finds the main camera, builds the interface
 * and begins the first battle. Each Update then takes input, advances the battle unless the menu
 * is open, and lastly brings camera, interface and sound to the state reached. OnAgain swaps in a
 * new battle while ground, camera and interface stay.
 */
using Game.Battle;
using Game.Calls;
using Game.Client;
using Game.Screens;
using Game.World;
using Tulk;

namespace Game;

/// <summary>The loaded scene with its camera and canvas, on which one battle follows the other.</summary>
internal sealed class Stage
{
    private const float DemoPause = 5;
    private readonly GameOptions _options;
    private readonly Ground _ground;
    private readonly FollowCamera _camera;
    private readonly Hud _hud;
    private readonly PauseMenu _menu;
    private readonly Soundscape _sound = new();
    private readonly PlayerControl _player;
    private readonly Autopilot? _autopilot;
    private Battle.Battle _battle;
    private float _decidedFor;

    public Stage(GameOptions options, string zone, int level)
    {
        _options = options;
        Teams.SeparateLayers();
        _ground = new Ground();
        Component eye = Objects.Find<Component>(Call.To(MethodSigCS.Camera_GetMain).Send().Read<long>())
            ?? throw new InvalidOperationException("The scene has no main camera.");
        var camera = new Camera(Call.To(MethodSigCS.Camera_GetInstanceID).With(eye.Handle).Send().Read<int>());
        _camera = new FollowCamera(eye.Owner.Transform);
        _player = new PlayerControl(camera);
        _hud = new Hud(camera, _player.LeaveToCanvas, OnPause, OnAgain);
        _menu = new PauseMenu(_hud.Root, zone, level);
        _autopilot = options.Demo ? new Autopilot() : null;
        // Comes last, because Begin uses the options, ground and camera set above.
        _battle = Begin();
    }

    public void Update(float seconds)
    {
        // The battle stands still under an open menu and so cannot be decided there; ignoring
        // Escape after a win therefore cannot leave the menu stuck open.
        if (Input.GetKeyDown(Engine.Key.Escape) && _battle.Winner == null)
            _menu.Switch();
        _menu.Update(seconds);
        _player.Update(_battle, takesOrders: !_menu.IsOpen && _battle.Winner == null, seconds);
        if (!_menu.IsOpen)
        {
            _autopilot?.Update(_battle, seconds);
            Team? before = _battle.Winner;
            _battle.Update(seconds);
            if (before != _battle.Winner)
                _hud.ShowResult(_battle.Winner);
        }
        // Grows only while there is a winner; an update with an undecided battle sets it back to
        // 0, so the demo's wait of 5 seconds starts afresh.
        _decidedFor = _battle.Winner != null ? _decidedFor + seconds : 0;
        if (_autopilot != null && _decidedFor > DemoPause)
            OnAgain(); // nobody else is there to ask for the next battle
        if (_options.Seconds > 0 && _battle.Seconds >= _options.Seconds)
            Application.Quit(ExitCode.Done);
        _camera.Update(_ground.At(_battle.Focus), seconds);
        _hud.Update(_battle);
        _sound.Update(_battle.Winner);
    }

    private Battle.Battle Begin()
    {
        var battle = new Battle.Battle(_options, _ground);
        _camera.Jump(_ground.At(battle.Hero.Place));
        return battle;
    }

    private void OnPause() => _menu.Switch();

    private void OnAgain()
    {
        _hud.ShowResult(null);
        // Bars are keyed by unit, and a hurt unit of the old battle would still count as having
        // one, so HealthBars.Update alone would leave its bar on the screen.
        _hud.Bars.Clear();
        _battle.Clear();
        _battle = Begin();
    }
}
