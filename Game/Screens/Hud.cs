using Game.Battle;
using Game.Calls;
using Game.World;

namespace Game.Screens;

/// <summary>The canvas over the battle: score, time, the hero's health, the pause button and the result.</summary>
internal sealed class Hud
{
    /// <summary>Seconds. Whoever was clicking in the battle does not begin the next one by mistake.</summary>
    private const float AgainAfter = 1;

    private readonly Label _score;
    private readonly Label _time;
    private readonly Label _hero;
    private readonly Picture _health;
    private readonly SceneObject _pause;
    private readonly SceneObject _result;
    private readonly Label _title;
    private readonly Switch _again;
    private readonly Hints _hints;
    private (int Blue, int Red, int Seconds, int ComesBackIn)? _written;

    /// <param name="onPress">A press has met a button, and is not meant for the ground below.</param>
    public Hud(Camera camera, Action onPress, Action onPause, Action onAgain)
    {
        Root = Template.Copy("Ui/Hud");
        _score = new Label(Root.Child("Status/Score"));
        _time = new Label(Root.Child("Status/Time"));
        _hero = new Label(Root.Child("Status/Hero/Label"));
        _health = new Picture(Root.Child("Status/Hero/Fill"));
        _result = Root.Child("Result");
        _title = new Label(Root.Child("Result/Title"));
        Bars = new HealthBars(Root.Child("Bars"), camera);
        _pause = Root.Child("Pause");
        _pause.OnPress(onPress);
        _pause.AsButton().OnClick(onPause);
        _hints = new Hints(Root);
        _again = new Switch(Root.Child("Result/Again"));
        _again.Element.AsButton().OnClick(onAgain);
        ShowResult(null);
    }

    public SceneObject Root { get; }

    public HealthBars Bars { get; }

    public static void LoadTemplates() => Template.Load("Ui/Hud", "Ui/HealthBar", "Ui/PauseMenu");

    public void Update(Battle.Battle battle)
    {
        Write((battle.Score[0], battle.Score[1], (int)battle.Seconds, (int)MathF.Ceiling(battle.Hero.ComesBackIn)));
        _health.Fill(battle.Hero.Health / battle.Hero.Kind.Health);
        Bars.Update(battle);
        _hints.Update(battle);
        _again.Set(battle.SecondsSinceEnd > AgainAfter);
    }

    public void ShowResult(Team? winner)
    {
        _result.SetActive(winner != null);
        _pause.SetActive(winner == null);
        if (winner != null)
            _title.Show(winner == Team.Blue ? "Victory" : "Defeat");
    }

    /// <summary>Texts are made only when their numbers change.</summary>
    private void Write((int Blue, int Red, int Seconds, int ComesBackIn) now)
    {
        if (_written == now)
            return;
        _written = now;
        _score.Show($"<color=#8FC1FF>Blue {now.Blue}</color> : <color=#FF9A88>{now.Red} Red</color>");
        _time.Show($"{now.Seconds / 60}:{now.Seconds % 60:00}");
        _hero.Show(now.ComesBackIn > 0 ? $"Back in {now.ComesBackIn}" : "Hero");
    }
}
