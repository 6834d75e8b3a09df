using Game.Battle;
using Game.World;

namespace Game.Screens;

/// <summary>What a new player has to know: how to play, as a battle begins, and why a base that he sees takes no harm.</summary>
internal sealed class Hints(SceneObject canvas)
{
    private const float GoalSeconds = 8;

    /// <summary>Along the lane; a base that is further from the hero is out of the picture.</summary>
    private const float Sight = 22;

    private readonly Switch _goal = new(canvas.Child("Goal"));
    private readonly Switch _guarded = new(canvas.Child("Guarded"));

    public void Update(Battle.Battle battle)
    {
        _goal.Set(battle.Seconds < GoalSeconds);
        Base nearest = battle.Bases[(int)(battle.Focus.X < 0 ? Team.Blue : Team.Red)];
        _guarded.Set(nearest.IsGuarded && battle.Winner == null && MathF.Abs(nearest.Place.X - battle.Focus.X) < Sight);
    }
}
