using Game.Battle;
using Game.Calls;
using Game.Client;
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
    private readonly PlayerControl _player;
    private readonly Autopilot? _autopilot;
    private Battle.Battle _battle;
    private bool _isPaused;
    private float _decidedFor;

    public Stage(GameOptions options)
    {
        _options = options;
        Teams.SeparateLayers();
        _ground = new Ground();
        Component eye = Objects.Find<Component>(Call.To(MethodSigCS.Camera_GetMain).Send().Read<long>())
            ?? throw new InvalidOperationException("The scene has no main camera.");
        var camera = new Camera(Call.To(MethodSigCS.Camera_GetInstanceID).With(eye.Handle).Send().Read<int>());
        _camera = new FollowCamera(eye.Owner.Transform);
        _player = new PlayerControl(camera);
        _hud = new Hud(camera, OnPause, OnAgain);
        _autopilot = options.Demo ? new Autopilot() : null;
        _battle = Begin();
    }

    public void Update(float seconds)
    {
        _player.Update(_battle, seconds);
        if (!_isPaused)
        {
            _autopilot?.Update(_battle, seconds);
            Team? before = _battle.Winner;
            _battle.Update(seconds);
            if (before != _battle.Winner)
                _hud.ShowResult(_battle.Winner);
        }
        _decidedFor = _battle.Winner != null ? _decidedFor + seconds : 0;
        if (_autopilot != null && _decidedFor > DemoPause)
            OnAgain(); // nobody else is there to ask for the next battle
        _camera.Update(_ground.At(_battle.Focus), seconds);
        _hud.Update(_battle);
    }

    private Battle.Battle Begin()
    {
        var battle = new Battle.Battle(_options, _ground);
        battle.SetPaused(_isPaused);
        _camera.Jump(_ground.At(battle.Hero.Place));
        return battle;
    }

    private void OnPause()
    {
        _player.LeaveToCanvas();
        _isPaused = !_isPaused;
        _battle.SetPaused(_isPaused);
        _hud.ShowPause(_isPaused);
    }

    private void OnAgain()
    {
        _player.LeaveToCanvas();
        _hud.ShowResult(null);
        _hud.Bars.Clear();
        _battle.Clear();
        _battle = Begin();
    }
}
