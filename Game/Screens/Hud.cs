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
    private readonly SceneObject _again;
    private bool _offersAgain = true; // as the template does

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
        _again = Root.Child("Result/Again");
        _again.AsButton().OnClick(onAgain);
        ShowResult(null);
    }

    public SceneObject Root { get; }

    public HealthBars Bars { get; }

    public static void LoadTemplates() => Template.Load("Ui/Hud", "Ui/HealthBar", "Ui/PauseMenu");

    public void Update(Battle.Battle battle)
    {
        _score.Show($"<color=#8FC1FF>Blue {battle.Score[0]}</color> : <color=#FF9A88>{battle.Score[1]} Red</color>");
        int seconds = (int)battle.Seconds;
        _time.Show($"{seconds / 60}:{seconds % 60:00}");
        _hero.Show(battle.Hero.IsDefeated ? $"Back in {MathF.Ceiling(battle.Hero.ComesBackIn):0}" : "Hero");
        _health.Fill(battle.Hero.Health / battle.Hero.Kind.Health);
        Bars.Update(battle);
        OfferAgain(battle.SecondsSinceEnd > AgainAfter);
    }

    public void ShowResult(Team? winner)
    {
        _result.SetActive(winner != null);
        _pause.SetActive(winner == null);
        if (winner != null)
            _title.Show(winner == Team.Blue ? "Victory" : "Defeat");
    }

    private void OfferAgain(bool offers)
    {
        if (_offersAgain == offers)
            return;
        _offersAgain = offers;
        _again.SetActive(offers);
    }
}
