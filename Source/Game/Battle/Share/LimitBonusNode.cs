using System.Numerics;
using Engine;

namespace Game;

/// <summary>A bonus that appears on the map from time to time.</summary>
public sealed class LimitBonusNode : SceneComponent
{
    public int id;
    public float time_to_spawn;
    public float cool_down;

    /// <summary>Without one the node's own object stands for it.</summary>
    public Transform? point;

    public LimitBonus ToLimitBonus()
    {
        Transform place = point != null ? point : Transform;
        return new LimitBonus { id = id, time_to_spawn = time_to_spawn, cool_down = cool_down, position = place.Position, rotation = place.Rotation };
    }
}

public struct LimitBonus
{
    public int id;
    public float time_to_spawn;
    public float cool_down;
    public Vector3 position;
    public Quaternion rotation;
}
