using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Where a ray or a moving shape met a collider. The script gets this record byte for byte: 44 bytes, fields in this
/// order.
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public partial record struct RaycastHit
{
    public Vector3 Point;
    public Vector3 Normal;

    /// <summary>The triangle of a mesh that was hit; 0 for other shapes.</summary>
    public uint FaceIndex;

    /// <summary>From the start of the cast, in metres.</summary>
    public float Distance;

    /// <summary>The weights of the triangle's second and third corner at the point.</summary>
    public Vector2 SurfaceCoordinate;

    /// <summary>0 when nothing was hit.</summary>
    public int ColliderId;
}
