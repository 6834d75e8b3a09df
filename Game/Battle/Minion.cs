/*
 * Act looks for an enemy every quarter second, keeps what it found in between, and either attacks
 * it or walks on down the lane.
 */
using System.Numerics;

namespace Game.Battle;

/// <summary>Walks the lane towards the other team's base and fights what it meets.</summary>
internal sealed class Minion(Battle battle, Team team, Vector2 place) : Fighter(battle, team, s_kind, "Templates/Soldier", place)
{
    private const float Sight = 4.5f;
    private const float LookPause = 0.25f;
    private static readonly UnitKind s_kind = new(Health: 110, Damage: 12, Reach: 0.5f, StrikePause: 0.9f, Speed: 2.3f, Radius: 0.42f, BarHeight: 1.35f);
    /// <summary>
    /// Where it started across the lane, so that it returns there after a fight.
    /// </summary>
    private readonly float _track = place.Y;
    private float _untilLook;
    private Unit? _target;

    protected override void Act(float seconds)
    {
        _untilLook -= seconds;
        // A target that can no longer be struck ends the wait early.
        if (_untilLook <= 0 || _target is { CanBeStruck: false })
        {
            _untilLook = LookPause;
            _target = Battle.FindNearest(Team.Other(), Place, Sight);
        }

        // The goal stays 5 metres ahead: from x 10 blue aims at 15, red at 5, before the clamp.
        if (_target == null)
            WalkTo(Ground.Clamp(new Vector2(Place.X + Team.Direction() * 5, _track)), seconds);
        else
            Attack(_target, seconds);
    }
}
