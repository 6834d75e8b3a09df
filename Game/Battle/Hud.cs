/*
 * Copies the canvas template once, keeps its parts, and afterwards only changes what they show.
 * Update takes score, time and hero from the battle it is given and hands that battle on to Bars.
 * ShowPause and ShowResult are separate calls: Update opens neither panel and only decides whether
 * the button inside the result is on.
 */
using Game.Calls;
using Game.World;

namespace Game.Battle;

/// <summary>The canvas over the battle: score, time, the hero's health, the pause button and the result.</summary>
internal sealed class Hud
{
    /// <summary>Seconds. Whoever was clicking in the battle does not begin the next one by mistake.</summary>
    private const float AgainAfter = 1;

    private readonly Label _score;
    private readonly Label _time;
    private readonly Label _hero;
    private readonly Picture _health;
    private readonly Label _pause;
    private readonly SceneObject _paused;
    private readonly SceneObject _result;
    private readonly Label _title;
    private readonly SceneObject _again;
    private bool _offersAgain = true; // as the template does

    public Hud(Camera camera, Action onPause, Action onAgain)
    {
        SceneObject root = Template.Copy("Templates/Hud");
        _score = new Label(root.Child("Top/Score"));
        _time = new Label(root.Child("Top/Time"));
        _hero = new Label(root.Child("Hero/Label"));
        _health = new Picture(root.Child("Hero/Fill"));
        _pause = new Label(root.Child("Pause/Label"));
        _paused = root.Child("Paused");
        _result = root.Child("Result");
        _title = new Label(root.Child("Result/Title"));
        Bars = new HealthBars(root.Child("Bars"), camera);
        root.Child("Pause").OnPress(onPause);
        _again = root.Child("Result/Again");
        _again.OnPress(onAgain);
        ShowResult(null);
    }

    public HealthBars Bars { get; }

    public void Update(Battle battle)
    {
        _score.Show($"{battle.Score[0]} : {battle.Score[1]}");
        // Cut to whole seconds before the split: 125.9 becomes 125, which shows as 2:05.
        int seconds = (int)battle.Seconds;
        _time.Show($"{seconds / 60}:{seconds % 60:00}");
        // Rounded up, so 2.3 seconds left read as 3, and 0 does not appear while some wait
        // remains.
        _hero.Show(battle.Hero.IsDefeated ? $"Back in {MathF.Ceiling(battle.Hero.ComesBackIn):0}" : "Hero");
        _health.Fill(battle.Hero.Health / battle.Hero.Kind.Health);
        Bars.Update(battle);
        OfferAgain(battle.SecondsSinceEnd > AgainAfter);
    }

    public void ShowPause(bool isPaused)
    {
        _pause.Show(isPaused ? "Play" : "Pause");
        _paused.SetActive(isPaused);
    }

    public void ShowResult(Team? winner)
    {
        // Null hides the panel and leaves the title alone; the constructor uses this to begin
        // without a result.
        _result.SetActive(winner != null);
        if (winner != null)
            _title.Show(winner == Team.Blue ? "Victory" : "Defeat");
    }

    private void OfferAgain(bool offers)
    {
        // Update asks each time, but the object is switched only on a change. The field starts
        // true, so the first false does hide the button.
        if (_offersAgain == offers)
            return;
        _offersAgain = offers;
        _again.SetActive(offers);
    }
}
