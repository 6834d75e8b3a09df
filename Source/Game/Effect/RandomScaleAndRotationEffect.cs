using System.Numerics;
using Engine;

namespace Game;

/// <summary>Gives its object another size and turn whenever it is enabled, so that copies of an effect differ.</summary>
public sealed class RandomScaleAndRotationEffect : SceneComponent
{
    public float scale_max = 1;
    public float scale_min = 1;
    public RotAxis rotation_axis;

    private Quaternion _init_rotation = Quaternion.Identity;
    private Vector3 _init_scale = Vector3.One;

    /// <summary>
    /// Each names a vector, which is then taken in the object's own space. So the global ones turn about the object's own
    /// axes, and the local ones about these only while the object is not turned. Effects are tuned to that.
    /// </summary>
    public enum RotAxis
    {
        None = 0,
        Global_X = 1,
        Global_Y = 2,
        Global_Z = 3,
        Local_X = 4,
        Local_Y = 5,
        Local_Z = 6,
    }

    private Vector3? Axis => rotation_axis switch
    {
        RotAxis.Global_X => Vector3.UnitX,
        RotAxis.Global_Y => Vector3.UnitY,
        RotAxis.Global_Z => Vector3.UnitZ,
        RotAxis.Local_X => Transform.Right,
        RotAxis.Local_Y => Transform.Up,
        RotAxis.Local_Z => Transform.Forward,
        _ => null,
    };

    protected override void OnEnable()
    {
        (_init_rotation, _init_scale) = (Transform.LocalRotation, Transform.LocalScale);
        Transform.LocalScale = _init_scale * (scale_min + (scale_max - scale_min) * Random.Shared.NextSingle());
        if (Axis is { } axis)
            Transform.Rotate(axis, 360 * Random.Shared.NextSingle());
    }

    protected override void OnDisable() => (Transform.LocalRotation, Transform.LocalScale) = (_init_rotation, _init_scale);
}
