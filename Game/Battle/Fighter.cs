using System.Numerics;
using Game.World;

namespace Game.Battle;

/// <summary>A unit that walks and strikes what is next to it.</summary>
internal abstract class Fighter : Unit
{
    private const float StrikeSeconds = 0.28f;
    private const float TurnsPerSecond = 2.2f;
    private readonly SceneObject _weapon;
    private float _untilStrike;
    private float _strike;
    private float _steps;
    private Vector2 _push;

    protected Fighter(Battle battle, Team team, UnitKind kind, string template, Vector2 place)
        : base(battle, team, kind, template, place) => _weapon = Body.Child("Model/Weapon");

    /// <summary>Neighbours shove each other aside instead of standing in one another.</summary>
    public void PushFrom(Unit other)
    {
        Vector2 away = Place - other.Place;
        float room = Kind.Radius + other.Kind.Radius, distance = away.Length();
        if (distance >= room || distance < 1e-4f)
            return;
        _push += away / distance * (room - distance);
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
        _strike = StrikeSeconds;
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
        _steps += step;
        TurnTo(way, seconds);
        return false;
    }

    /// <summary>Moves the body after all decisions of the frame.</summary>
    protected void Animate(float seconds)
    {
        Place = Ground.Clamp(Place + _push * Math.Min(1, seconds * 6));
        _push = Vector2.Zero;
        Show(MathF.Abs(MathF.Sin(_steps * 3.2f)) * 0.07f);
        if (_strike <= 0)
            return;
        _strike = Math.Max(0, _strike - seconds);
        Calls.Transform weapon = _weapon.Transform;
        weapon.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.Sin(_strike / StrikeSeconds * MathF.PI) * 1.3f);
    }

    private void TurnTo(Vector2 direction, float seconds)
    {
        float turn = MathF.IEEERemainder(MathF.Atan2(direction.X, direction.Y) - Heading, MathF.Tau);
        float most = TurnsPerSecond * MathF.Tau * seconds;
        Heading += Math.Clamp(turn, -most, most);
    }
}
