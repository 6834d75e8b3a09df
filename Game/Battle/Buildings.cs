/*
 * Towers and bases share a turning crystal and the smoke at their end. A tower keeps a list of the
 * enemies in range, which trigger callbacks fill and Act reads to fire at the first. A base cannot
 * be struck until the tower it was given is defeated.
 */
using System.Numerics;
using Game.World;

namespace Game.Battle;

/// <summary>A unit that stands where it was built, with a crystal that turns above it.</summary>
internal abstract class Building(Battle battle, Team team, UnitKind kind, string template, Vector2 place) : Unit(battle, team, kind, template, place)
{
    private SceneObject? _crystal;
    private float _turn;

    protected override void Act(float seconds)
    {
        _crystal ??= Body.Child("Model/Crystal");
        // Kept within one turn, so that the float does not grow and lose precision. A turn takes
        // about 7.9 seconds.
        _turn = (_turn + seconds * 0.8f) % MathF.Tau;
        Calls.Transform crystal = _crystal.Transform;
        crystal.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, _turn);
    }

    protected override void OnDefeated() => Battle.Effects.Smoke(Battle.Ground.At(Place));
}

/// <summary>Shoots at enemies that come into its range; a trigger tells who they are.</summary>
internal sealed class Tower : Building
{
    private static readonly UnitKind s_kind = new(Health: 1500, Damage: 36, Reach: 7, StrikePause: 1.1f, Speed: 0, Radius: 1.25f, BarHeight: 4.4f);
    /// <summary>
    /// In order of entry, so the tower stays with the first enemy rather than changing to the
    /// nearest.
    /// </summary>
    private readonly List<Unit> _inRange = [];
    private float _untilShot;

    public Tower(Battle battle, Team team, Vector2 place)
        : base(battle, team, s_kind, "Templates/Tower", place)
    {
        SceneObject range = Body.Child("Range");
        range.SetLayer(team.RangeLayer());
        range.WatchTrigger(
            entered: other => { if (Battle.UnitOf.TryGetValue(other, out Unit? unit)) _inRange.Add(unit); },
            left: other => _inRange.RemoveAll(unit => !Battle.UnitOf.TryGetValue(other, out Unit? leaving) || leaving == unit));
    }

    protected override void Act(float seconds)
    {
        // Keeps the crystal turning, which the base class does in its own Act.
        base.Act(seconds);
        _untilShot -= seconds;
        if (_untilShot > 0)
            return;
        // Drops the fallen before a target is chosen, so no shot is fired at one of them.
        _inRange.RemoveAll(static u => u.IsDefeated);
        if (_inRange.Count == 0)
            return;
        // Set only when a shot is fired. With nobody in range the pause runs out, and the next
        // enemy to enter is shot at without delay.
        _untilShot = Kind.StrikePause;
        Battle.Shots.Fire(Team, Top, _inRange[0], Kind.Damage);
    }
}

/// <summary>The team that loses it has lost. It cannot be struck while its tower stands.</summary>
internal sealed class Base(Battle battle, Team team, Vector2 place, Tower guard) : Building(battle, team, s_kind, "Templates/Base", place)
{
    private static readonly UnitKind s_kind = new(Health: 2400, Damage: 0, Reach: 0, StrikePause: 0, Speed: 0, Radius: 2.9f, BarHeight: 4.2f);

    public bool IsGuarded => !guard.IsDefeated;

    /// <summary>
    /// FindNearest passes over what cannot be struck, so a guarded base is not chosen as a target
    /// there.
    /// </summary>
    public override bool CanBeStruck => base.CanBeStruck && !IsGuarded;
}
