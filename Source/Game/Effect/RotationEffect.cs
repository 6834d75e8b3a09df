using System.Numerics;
using Engine;

namespace Game;

/// <summary>Spins its object from a random start, whatever the game's time scale.</summary>
public sealed class RotationEffect : SceneComponent
{
    public RotationSpace rotation_space;

    // Degrees a second.
    public float speed_x;
    public float speed_y;
    public float speed_z;

    public bool random_speed_x_direction;
    public bool random_speed_y_direction;
    public bool random_speed_z_direction;

    // The turn at the start, in whole degrees from min up to but without max.
    public int local_x_angle_min;
    public int local_x_angle_max;
    public int local_y_angle_min;
    public int local_y_angle_max;
    public int local_z_angle_min;
    public int local_z_angle_max;

    private Quaternion _init_rotation = Quaternion.Identity;
    private float speed_x_direction = 1;
    private float speed_y_direction = 1;
    private float speed_z_direction = 1;

    protected override void OnEnable()
    {
        _init_rotation = Transform.LocalRotation;
        speed_x_direction = DrawDirection(random_speed_x_direction);
        speed_y_direction = DrawDirection(random_speed_y_direction);
        speed_z_direction = DrawDirection(random_speed_z_direction);

        // Directions of the world taken in the object's own space, as with RandomScaleAndRotationEffect.RotAxis.
        Transform.Rotate(Transform.Right, DrawAngle(local_x_angle_min, local_x_angle_max));
        Transform.Rotate(Transform.Up, DrawAngle(local_y_angle_min, local_y_angle_max));
        Transform.Rotate(Transform.Forward, DrawAngle(local_z_angle_min, local_z_angle_max));
    }

    protected override void Update()
    {
        var speed = new Vector3(speed_x * speed_x_direction, speed_y * speed_y_direction, speed_z * speed_z_direction);
        Transform.Rotate(Time.UnscaledDeltaTime * speed, rotation_space);
    }

    protected override void OnDisable() => Transform.LocalRotation = _init_rotation;

    private static float DrawDirection(bool isRandom) => isRandom && Random.Shared.Next(2) == 0 ? -1 : 1;

    /// <summary>The bounds may stand in either order; the second one is never drawn unless both are the same.</summary>
    private static int DrawAngle(int from, int until) => from <= until ? Random.Shared.Next(from, until) : Random.Shared.Next(until, from) + 1;
}
