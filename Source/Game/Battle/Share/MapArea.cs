using System.Numerics;
using Engine;

namespace Game;

/// <summary>A part of the map, by its corners.</summary>
[Serializable]
public sealed class MapArea
{
    public Transform?[] Bounds = [];

    /// <summary>A missing corner is logged and lies at the origin.</summary>
    public MapAreaData ToData()
    {
        var corners = new Vector2[Bounds.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            Transform? corner = Bounds[i];
            if (corner != null)
                corners[i] = new Vector2(corner.Position.X, corner.Position.Z);
            else
                Log.Error($"MapArea Bounds[{i}] is null.");
        }
        return new MapAreaData { bounds = corners };
    }
}
