using System.Numerics;

namespace Game.Battle;

/// <summary>Goes where the player sends him and strikes what is near.</summary>
internal sealed class Hero(Battle battle) : Fighter(battle, Team.Blue, s_kind, "Templates/Hero", s_home)
{
    private const float Sight = 3.2f;
    private const float WatchDistance = 7;
    private const float HealingPerSecond = 9;
    private const float AwaySeconds = 6;
    private static readonly Vector2 s_home = new(-24, -1);
    private static readonly UnitKind s_kind = new(Health: 680, Damage: 50, Reach: 0.7f, StrikePause: 0.62f, Speed: 5.2f, Radius: 0.5f, BarHeight: 1.95f);
    private Vector2? _goal;
    private Unit? _target;
    private float _away;

    /// <summary>Seconds until a defeated hero is back.</summary>
    public float ComesBackIn => IsDefeated ? AwaySeconds - _away : 0;

    /// <summary>Sends the hero to a place, or after an enemy that stands there.</summary>
    public void Go(Vector2 place)
    {
        _target = Battle.FindNearest(Team.Red, place, 1.2f);
        _goal = _target == null ? Ground.Clamp(place) : null;
        Legs.Stop(); // the way that he has behind him is not this one
    }

    /// <summary>Time passes for a defeated hero too, whom nobody updates once he is out of sight.</summary>
    public void Wait(float seconds)
    {
        if (!IsDefeated)
            return;
        _away += seconds;
        if (_away < AwaySeconds)
            return;
        _away = 0;
        Place = s_home;
        (_goal, _target) = (null, null);
        Legs.StandAt(Place);
        Raise();
        Show();
    }

    protected override void Act(float seconds)
    {
        Health = Math.Min(Kind.Health, Health + HealingPerSecond * seconds);
        if (_target is { CanBeStruck: false })
            _target = null;
        if (_goal != null && Legs.HasArrived)
            _goal = null;
        if (_goal != null)
            WalkTo(_goal.Value, seconds);
        else if ((_target ??= Battle.FindNearest(Team.Red, Place, Sight)) is { } target)
            Attack(target, seconds);
        Unit? watched = _target ?? Battle.FindNearest(Team.Red, Place, WatchDistance);
        Figure.Aim(watched == null ? 0 : AngleTo(watched.Place - Place), seconds);
    }
}
