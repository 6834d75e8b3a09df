using System.Numerics;

namespace Engine.Navigation;

/// <summary>Names a polygon: never 0, and never valid again once the polygon has gone.</summary>
public readonly record struct PolygonId(ulong Bits)
{
    internal PolygonId(uint generation, int slot)
        : this((ulong)generation << 32 | (uint)slot)
    {
    }

    public bool IsNull => Bits == 0;

    internal int Slot => (int)Bits;
}

/// <summary>A point of the navigation mesh, with the polygon that it lies on.</summary>
public readonly record struct MeshLocation(PolygonId Polygon, Vector3 Position);

public enum PolygonType
{
    Ground = 0,
    OffMeshConnection = 1,
}
