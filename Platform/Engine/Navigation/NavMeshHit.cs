using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Navigation;

/// <summary>The answer of a query on the navigation mesh. The script gets this record byte for byte: 36 bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct NavMeshHit
{
    public Vector3 Position;
    public Vector3 Normal;
    public float Distance;
    public int AreaMask;

    /// <summary>Non-zero when something was hit.</summary>
    public int Hit;
}
