using System.Numerics;
using Game.Calls;

namespace Game.Battle;

/// <summary>Keeps the hero in view, a little behind him in time.</summary>
internal sealed class FollowCamera(Transform transform)
{
    private const float MostAlongLane = 25;
    private static readonly Vector3 s_offset = new(0, 13.5f, -13);

    /// <summary>Near the ground in the middle of the picture: from the camera itself everything would be equally far.</summary>
    private static readonly Vector3 s_ear = new(0, 3, -3);
    private Vector3 _target;

    public void Jump(Vector3 hero) => Show(_target = Limit(hero));

    public void Update(Vector3 hero, float seconds)
    {
        _target = Vector3.Lerp(_target, Limit(hero), 1 - MathF.Exp(-4 * seconds)); // the same way at any frame rate
        Show(_target);
    }

    private static Vector3 Limit(Vector3 hero) => new(Math.Clamp(hero.X, -MostAlongLane, MostAlongLane), 0, hero.Z * 0.5f);

    private void Show(Vector3 target)
    {
        Transform camera = transform;
        camera.Position = target + s_offset;
        Sound.MoveListener(target + s_ear, Quaternion.Identity);
    }
}
