using System.Numerics;
using Engine;

namespace Game;

/// <summary>Moves a dropped item once along three curves and spins it for good, whatever the game's time scale.</summary>
public sealed class DropItemShakeEffect : SceneComponent
{
    public float position_speed = 1;

    // Offsets from the starting place, over the times 0 to 1.
    [Serialized] private AnimationCurve? _position_x_curve = new();
    [Serialized] private AnimationCurve? _position_y_curve = new();
    [Serialized] private AnimationCurve? _position_z_curve = new();

    /// <summary>Degrees a second about the object's own axes.</summary>
    [Serialized] private Vector3 _rotation_speed = Vector3.Zero;

    /// <summary>Seconds that the curves take at a speed of 1. With 0 they are at their end at once.</summary>
    [Serialized] private float _total_time = 5;

    private Vector3 _init_local_position;
    private Quaternion _init_local_rotation = Quaternion.Identity;

    /// <summary>On the curves' own scale of time.</summary>
    private float _current_time;

    protected override void OnEnable()
    {
        (_init_local_position, _init_local_rotation) = (Transform.LocalPosition, Transform.LocalRotation);
        _current_time = 0;
    }

    protected override void Update()
    {
        float elapsed = Time.UnscaledDeltaTime;
        _current_time = _total_time == 0 ? 1 : _current_time + elapsed * position_speed / _total_time;
        Transform.LocalPosition = _init_local_position + new Vector3(Offset(_position_x_curve), Offset(_position_y_curve), Offset(_position_z_curve));
        Transform.Rotate(elapsed * _rotation_speed);
    }

    protected override void OnDisable()
    {
        Transform.SetLocalPose(_init_local_position, _init_local_rotation);
        _current_time = 0;
    }

    private float Offset(AnimationCurve? curve) => curve?.Evaluate(Math.Clamp(_current_time, 0, 1)) ?? 0;
}
