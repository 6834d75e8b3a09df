/*
 * Turns a tower placed in the scene into the plain Tower record of the config. AddTower of the
 * make context calls ToTower, which passes each data entry through ToConfig, where the Transform
 * reference becomes a position and a rotation.
 */
using System.Numerics;
using Engine;

namespace Game.DL;

/// <summary>A tower of a lane, or a team's base.</summary>
public sealed class DLTowerNode : SceneComponent
{
    public TeamType team;
    public byte number;
    public List<TowerData> data = [];

    public enum TeamType
    {
        Team0 = 0,
        Team1 = 1,
        Neutral = 2,
    }

    /// <summary>
    /// Keeps the order of data; an empty list gives an empty array.
    /// </summary>
    public Tower ToTower() => new() { team = team, number = number, data = [.. data.Select(ToConfig)] };

    /// <summary>
    /// Select supplies the index, which serves only to name the entry in the label for PoseOrZero,
    /// such as data[2] for the third.
    /// </summary>
    private TowerCfgData ToConfig(TowerData entry, int index)
    {
        (Vector3 position, Quaternion rotation) = MapPoses.PoseOrZero(entry.transform, $"{this} data[{index}]", this);
        return new TowerCfgData
        {
            monster_id = entry.monster_id,
            position = position,
            rotation = rotation,
            c_nm_prefab_uuid = entry.c_nm_prefab_uuid,
            d_nm_prefab_uuid = entry.d_nm_prefab_uuid,
        };
    }
}

/// <summary>The two texts are keys of assets.</summary>
public struct TowerData
{
    public int monster_id;
    public Transform? transform;
    public string? c_nm_prefab_uuid;
    public string? d_nm_prefab_uuid;
}

public struct TowerCfgData
{
    public int monster_id;
    public Vector3 position;
    public Quaternion rotation;
    public string? c_nm_prefab_uuid;
    public string? d_nm_prefab_uuid;
}

public struct Tower
{
    public DLTowerNode.TeamType team;
    public byte number;
    public TowerCfgData[] data;
}
