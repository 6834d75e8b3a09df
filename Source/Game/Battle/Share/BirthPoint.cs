using System.Numerics;
using Engine;

namespace Game;

/// <summary>The places at which the heroes of a team appear.</summary>
[Serializable]
public sealed class BirthPoint
{
    public BirthPosData[] birth_points = [];

    public TRS[] ToData()
    {
        var data = new TRS[birth_points.Length];
        for (int i = 0; i < data.Length; i++)
        {
            (data[i].pos, data[i].rot) = MapPoses.PoseOrZero(birth_points[i].transform, $"BirthPoint birth_points[{i}]");
            data[i].rope_way_index = birth_points[i].rope_way_index;
        }
        return data;
    }
}

public struct BirthPosData
{
    public Transform? transform;
    public int rope_way_index;
}

/// <summary>A birth point in the world.</summary>
public struct TRS
{
    public Vector3 pos;
    public Quaternion rot;
    public int rope_way_index;
}
