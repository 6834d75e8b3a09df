using System.Numerics;
using Engine;

namespace Game.DL;

/// <summary>A check point of a lane, and the places that can stand for it.</summary>
public sealed class DLCheckNode : SceneComponent
{
    public Transform?[] candidates = [];
    public byte tower = 255;
    public TeamType side = TeamType.Neutral;

    public enum TeamType
    {
        Team0 = 0,
        Team1 = 1,
        Neutral = 2,
    }

    /// <summary>The first candidate is the point itself; missing ones are left out.</summary>
    public Check ToCheck() => new()
    {
        position = Transform.Position,
        candidates = [Transform.Position, .. candidates.Where(static place => place != null).Select(static place => place!.Position)],
        tower = tower,
        side = side,
    };
}

public struct Check
{
    public Vector3 position;
    public Vector3[] candidates;
    public byte tower;
    public DLCheckNode.TeamType side;
}
