using System.Numerics;

namespace Game.Battle;

/// <summary>Plays the hero when nobody does: he goes with his soldiers, and home when he is weak.</summary>
internal sealed class Autopilot
{
    private const float ThinkPause = 0.7f;
    private float _untilThought;
    private bool _isHealing;

    public void Update(Battle battle, float seconds)
    {
        _untilThought -= seconds;
        if (_untilThought > 0 || battle.Hero.IsDefeated)
            return;
        _untilThought = ThinkPause;
        Hero hero = battle.Hero;
        float health = hero.Health / hero.Kind.Health;
        _isHealing = health < 0.3f || _isHealing && health < 0.9f;
        if (_isHealing)
        {
            hero.Go(new Vector2(-25, -1));
            return;
        }
        if (battle.FindNearest(Team.Red, hero.Place, 4) != null)
            return; // he fights by himself

        Vector2 front = new(-18, 0);
        foreach (Unit unit in battle.UnitsOf(Team.Blue))
        {
            if (unit is Minion { IsDefeated: false } && unit.Place.X > front.X)
                front = unit.Place;
        }
        hero.Go(front - new Vector2(0.8f, 0));
    }
}
