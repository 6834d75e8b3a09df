using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Navigation;

namespace Tulk;

/// <summary>The engine's id of a polygon, and the same 8 bytes as the script sees them.</summary>
[StructLayout(LayoutKind.Explicit)]
public readonly struct NavMeshPolygonID(PolygonId id)
{
    [FieldOffset(0)] public readonly ulong target;
    [FieldOffset(0)] public readonly PolygonId source = id;

    public static implicit operator NavMeshPolygonID(PolygonId id) => new(id);

    public static implicit operator PolygonId(NavMeshPolygonID id) => id.source;
}

/// <summary>A point of the navigation mesh as it crosses: 24 bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly struct NavMeshLocation(MeshLocation location)
{
    public readonly NavMeshPolygonID polygon = location.Polygon;
    public readonly Vector3 position = location.Position;
    private readonly int _padding;
}
