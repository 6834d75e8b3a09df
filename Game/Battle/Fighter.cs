using System.Numerics;

namespace Game.Battle;

/// <summary>A unit that walks and strikes what is next to it.</summary>
internal abstract class Fighter : Unit
{
    private const float TurnsPerSecond = 2.2f;
    private float _untilStrike;
    private bool _hasWalked;
    private Vector2 _push;

    protected Fighter(Battle battle, Team team, UnitKind kind, string template, Vector2 place)
        : base(battle, team, kind, template, place) => Figure = new Figure(Body, place, isPlayers: this is Hero);

    public Figure Figure { get; }

    protected override float LyingSeconds => 0.9f;

    /// <summary>Neighbours shove each other aside instead of standing in one another.</summary>
    public void PushFrom(Unit other)
    {
        Vector2 away = Place - other.Place;
        float room = Kind.Radius + other.Kind.Radius, distance = away.Length();
        if (distance >= room || distance < 1e-4f)
            return;
        _push += away / distance * (room - distance);
    }

    public override void Update(float seconds)
    {
        _hasWalked = false;
        base.Update(seconds);
        Figure.IsWalking = _hasWalked;
        Figure.IsFallen = IsDefeated;
    }

    protected bool IsInReach(Unit target) =>
        Vector2.Distance(Place, target.Place) <= Kind.Reach + Kind.Radius + target.Kind.Radius;

    protected void Strike(Unit target, float seconds)
    {
        TurnTo(target.Place - Place, seconds);
        _untilStrike -= seconds;
        if (_untilStrike > 0)
            return;
        _untilStrike = Kind.StrikePause;
        Figure.Strike();
        target.Suffer(Kind.Damage);
    }

    /// <summary>True once the unit has arrived.</summary>
    protected bool WalkTo(Vector2 goal, float seconds)
    {
        Vector2 way = goal - Place;
        float distance = way.Length(), step = Kind.Speed * seconds;
        if (distance <= step)
        {
            Place = goal;
            return true;
        }
        Place += way / distance * step;
        _hasWalked = true;
        TurnTo(way, seconds);
        return false;
    }

    /// <summary>Moves the body after all decisions of the frame.</summary>
    protected void Animate(float seconds)
    {
        Place = Ground.Clamp(Place + _push * Math.Min(1, seconds * 6));
        _push = Vector2.Zero;
        Show();
    }

    /// <summary>Radians to the right of where the unit is heading.</summary>
    protected float AngleTo(Vector2 direction) => MathF.IEEERemainder(MathF.Atan2(direction.X, direction.Y) - Heading, MathF.Tau);

    private void TurnTo(Vector2 direction, float seconds)
    {
        float most = TurnsPerSecond * MathF.Tau * seconds;
        Heading += Math.Clamp(AngleTo(direction), -most, most);
    }
}
