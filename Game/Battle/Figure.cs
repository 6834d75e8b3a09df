using System.Numerics;
using Game.Calls;
using Game.World;

namespace Game.Battle;

/// <summary>The limbs of a fighter: tells its animator what he does, when that changes. No rule depends on it.</summary>
internal sealed class Figure
{
    private const float AimDampingSeconds = 0.12f;
    private const float WidestAim = 2; // radians; he does not look over his shoulder
    private static readonly int s_walking = Animator.Hash("Walking");
    private static readonly int s_fallen = Animator.Hash("Fallen");
    private static readonly int s_strike = Animator.Hash("Strike");
    private static readonly int s_major = Animator.Hash("Major");
    private static readonly int s_aimX = Animator.Hash("AimX");
    private readonly Animator _animator;

    /// <param name="start">Gives each a pace of his own, so that a wave does not march in step.</param>
    /// <param name="isPlayers">The player's own figure is heard louder.</param>
    public Figure(SceneObject body, Vector2 start, bool isPlayers)
    {
        _animator = Animator.Of(body.Child("Model").Get(ComponentType.Animator).Handle);
        _animator.Speed = 1 + 0.12f * MathF.Sin(start.X * 37 + start.Y * 91);
        _animator.SetBool(s_major, isPlayers);
    }

    public bool IsWalking
    {
        set => Change(ref field, value, s_walking);
    }

    public bool IsFallen
    {
        set => Change(ref field, value, s_fallen);
    }

    public void Strike() => _animator.SetTrigger(s_strike);

    /// <summary>Turns the upper body, for a figure that has an aim mixer.</summary>
    /// <param name="angle">Radians to the right of where the legs are heading.</param>
    public void Aim(float angle, float seconds) =>
        _animator.SetFloat(s_aimX, MathF.Abs(angle) < WidestAim ? float.RadiansToDegrees(angle) : 0, AimDampingSeconds, seconds);

    private void Change(ref bool known, bool value, int parameter)
    {
        if (known != value)
            _animator.SetBool(parameter, known = value);
    }
}
