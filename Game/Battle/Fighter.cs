/*
 * Joins the legs, the figure and the blows of a walking unit. Update takes the place from the
 * legs, lets the unit act through the base class, and then stops or turns it and tells the figure
 * what it does. WalkTo, called directly or by Attack, sets the flag that Update clears beforehand
 * and reads afterwards, so walking has to be asked for again in each update.
 */
using System.Numerics;

namespace Game.Battle;

/// <summary>A unit that walks and strikes what is next to it.</summary>
internal abstract class Fighter : Unit
{
    private const float TurnsPerSecond = 2.2f;

    private float _untilStrike;
    private bool _wantsToWalk;

    protected Fighter(Battle battle, Team team, UnitKind kind, string template, Vector2 place)
        : base(battle, team, kind, template, place)
    {
        Figure = new Figure(Body, place, isPlayers: this is Hero);
        Legs = new Legs(Body, kind.Speed);
        Legs.StandAt(place);
    }

    protected Figure Figure { get; }

    protected Legs Legs { get; }

    protected override float LyingSeconds => 0.9f;

    public override void Update(float seconds)
    {
        _wantsToWalk = false;
        Vector2 before = Place;
        if (!IsDefeated)
            Place = Legs.Place;
        base.Update(seconds);

        if (!_wantsToWalk)
            Legs.Stop();
        else if (Place != before)
            TurnTo(Place - before, seconds);
        Figure.IsWalking = _wantsToWalk;
        Figure.IsFallen = IsDefeated;
        if (!IsDefeated)
            Show();
    }

    protected override void OnDefeated() => Legs.GiveWay();

    /// <summary>Strikes the target, or walks up to its nearest side.</summary>
    protected void Attack(Unit target, float seconds)
    {
        Vector2 away = Place - target.Place;
        float distance = away.Length(), touching = Kind.Radius + target.Kind.Radius;
        if (distance > touching + Kind.Reach)
        {
            // The point on the line between the two where their edges meet. With radii 0.5 and
            // 1.25 they touch at 1.75; from 7 away the factor is 0.25, which gives a goal 1.75
            // from the target's centre.
            WalkTo(target.Place + away * (touching / distance), seconds);
            return;
        }
        TurnTo(-away, seconds);
        // Counts down only within reach, so a walk between two blows does not shorten the pause.
        // The first blow falls at once.
        _untilStrike -= seconds;
        if (_untilStrike > 0)
            return;
        _untilStrike = Kind.StrikePause;
        Figure.Strike();
        // Puts the spark 0.8 up on the target's near edge: from 2 away and with a radius of 1.25
        // it lies 0.75 from the striker. Math.Max avoids a division by zero when both stand on one
        // spot.
        Battle.Effects.Spark(Battle.Ground.At(Place) + new Vector3(0, 0.8f, 0) - new Vector3(away.X, 0, away.Y) * (1 - target.Kind.Radius / Math.Max(distance, touching)));
        target.Suffer(Kind.Damage);
    }

    protected void WalkTo(Vector2 goal, float seconds)
    {
        Legs.Walk(goal, seconds);
        _wantsToWalk = true;
    }

    /// <summary>Radians to the right of where the unit is heading.</summary>
    protected float AngleTo(Vector2 direction) => MathF.IEEERemainder(MathF.Atan2(direction.X, direction.Y) - Heading, MathF.Tau);

    private void TurnTo(Vector2 direction, float seconds)
    {
        // The most it may turn in this step, about 13 degrees at 60 frames a second. AngleTo gives
        // the shorter way round, so the clamp works the same to both sides.
        float most = TurnsPerSecond * MathF.Tau * seconds;
        Heading += Math.Clamp(AngleTo(direction), -most, most);
    }
}
