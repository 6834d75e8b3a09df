/*
 * Holds the result of GroupedCreaturesNode.ToGroupedCreatures as plain values. Being a struct, it
 * can get another group id from EMBattleModeConfigMakeContext while the node keeps its own.
 */
using System.Numerics;

namespace Game;

/// <summary>A <see cref="GroupedCreaturesNode"/> with places of the world instead of transforms.</summary>
public struct GroupedCreatures
{
    public byte group;
    public byte level;
    public float time_to_spawn;
    public float cool_down;
    public float timeout_for_spawn;
    public float time_to_release;
    /// <summary>
    /// Can be shorter than the node's list, so indices need not match.
    /// </summary>
    public GroupedCreature[] creatures;
    public GroupedAttackPoint[] attack_points;
}

public struct GroupedCreature
{
    public int id;
    public Vector3 position;
    public Quaternion rotation;
}

public struct GroupedAttackPoint
{
    public Vector3 position;
}
