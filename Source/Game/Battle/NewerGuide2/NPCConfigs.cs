/*
 * Nests the script of an opponent as plain data: NPCConfigs holds one RoundInfo for each round,
 * which in turn holds its NPCStepInfo entries and an optional MonsterBehaviours. Both rounds start
 * as objects, while steps and monsterBehaviours start as null.
 */
using System.Numerics;
using Game.DL;

namespace Game.NewerGuide2;

/// <summary>What a scripted opponent does in the two rounds of the second tutorial. Only stored.</summary>
[Serializable]
public sealed class NPCConfigs
{
    public RoundInfo round1Info = new();
    public RoundInfo round2Info = new();
}

[Serializable]
public sealed class RoundInfo
{
    public bool enabled;
    public NPCType NpcType;
    public TowerType TowerType;
    public DLTowerNode.TeamType TeamType;
    public int configId;
    public int startStep;
    public int endStep;
    /// <summary>
    /// Starts at -1, so an entry left untouched differs from one that names step 0.
    /// </summary>
    public int finishStepAfterDead = -1;
    public int lineId;
    public MonsterBehaviours? monsterBehaviours;
    public NPCStepInfo[]? steps;
    public string? customStatus;
}

[Serializable]
public sealed class NPCStepInfo
{
    public int step;
    public Vector3 spawnPosition;
    public Vector3 position;
    public Quaternion rotation;
    public bool teleportToPosition;
}

[Serializable]
public sealed class MonsterBehaviours
{
    public bool enable;
    public uint[]? behaviours;
    public uint[]? decisions;
}

/// <summary>
/// A new RoundInfo is a Hero, since 0 is the default.
/// </summary>
public enum NPCType
{
    Hero = 0,
    Minion = 1,
    Tower = 2,
}

public enum TowerType
{
    Tower1 = 0,
    Tower2 = 1,
    Tower3 = 2,
    Base = 3,
}
