using System.Numerics;
using Engine;

namespace Game;

/// <summary>Turns its object's front towards the main camera, or the last one while there is none.</summary>
public sealed class LookAtCameraEffect : SceneComponent
{
    /// <summary>Angles in degrees by which the object is then turned about its own axes.</summary>
    public Vector3 start_rotation;

    private Transform? _camera_transform;
    private Quaternion _init_rotation = Quaternion.Identity;

    protected override void OnEnable()
    {
        _init_rotation = Transform.LocalRotation;
        Transform.LocalRotation = Rotation.FromEuler(start_rotation);
    }

    protected override void Update()
    {
        if (Camera.Main is { } main)
            _camera_transform = main.Transform;
        if (_camera_transform == null)
            return; // the extra turn alone would add up from frame to frame
        Transform.LookAt(_camera_transform.Position, Vector3.UnitY);
        Transform.Rotate(start_rotation);
    }

    protected override void OnDisable() => Transform.LocalRotation = _init_rotation;
}
