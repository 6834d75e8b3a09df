using System.Numerics;
using Game.World;

namespace Game.Battle;

/// <summary>What units of a kind can do. Lengths are in metres, times in seconds.</summary>
internal sealed record UnitKind(float Health, float Damage, float Reach, float StrikePause, float Speed, float Radius, float BarHeight);

/// <summary>Something that belongs to a team and can be struck down.</summary>
internal abstract class Unit
{
    private const float ShrinkSeconds = 0.45f;
    private float _fallen;

    protected Unit(Battle battle, Team team, UnitKind kind, string template, Vector2 place)
    {
        Battle = battle;
        Team = team;
        Kind = kind;
        Place = place;
        Health = kind.Health;
        Heading = team.Direction() * MathF.PI / 2;
        Body = Template.Copy(template + team);
        Body.SetLayer(team.BodyLayer());
        battle.UnitOf.Add(Body, this);
        Show();
    }

    public Team Team { get; }

    public UnitKind Kind { get; }

    /// <summary>On the ground: x along the lane, y across it.</summary>
    public Vector2 Place { get; protected set; }

    public float Health { get; protected set; }

    public bool IsDefeated => Health <= 0;

    /// <summary>Nothing of the unit is left to see.</summary>
    public bool IsGone => _fallen >= LyingSeconds + ShrinkSeconds;

    /// <summary>Radians about the vertical; 0 looks across the lane.</summary>
    protected float Heading { get; set; }

    /// <summary>How long a defeated unit is seen to fall and lie before it shrinks away.</summary>
    protected virtual float LyingSeconds => 0;

    protected Battle Battle { get; }

    protected SceneObject Body { get; }

    /// <summary>Where shots go to, and bars hang above.</summary>
    public Vector3 Top => Battle.Ground.At(Place) + new Vector3(0, Kind.BarHeight, 0);

    public virtual bool CanBeStruck => !IsDefeated;

    public virtual void Update(float seconds)
    {
        if (IsDefeated)
            Fall(seconds);
        else if (Battle.Winner == null)
            Act(seconds);
    }

    public void Suffer(float damage)
    {
        if (IsDefeated)
            return;
        Health = Math.Max(0, Health - damage);
        if (!IsDefeated)
            return;
        OnDefeated();
        Battle.OnDefeated(this);
    }

    public void Remove()
    {
        Battle.UnitOf.Remove(Body);
        Body.Destroy();
    }

    protected abstract void Act(float seconds);

    protected abstract void OnDefeated();

    /// <summary>Puts the body where the unit stands.</summary>
    protected void Show() => Body.Place(Battle.Ground.At(Place), Heading);

    protected void Raise()
    {
        Health = Kind.Health;
        _fallen = 0;
        Scale(1);
    }

    private void Fall(float seconds)
    {
        _fallen += seconds;
        if (_fallen > LyingSeconds)
            Scale(Math.Max(0.02f, 1 - (_fallen - LyingSeconds) / ShrinkSeconds));
    }

    private void Scale(float size)
    {
        Calls.Transform transform = Body.Transform;
        transform.LocalScale = new Vector3(size);
    }
}
