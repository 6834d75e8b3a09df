using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>
/// What shaders get for each object, as vertex inputs that advance once an instance. The values of instanced properties
/// follow, four floats each.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct InstanceData
{
    internal const int ByteSize = 64;
    internal const int PropertyByteSize = 16;
    internal const int MaximumProperties = 4;

    /// <summary>The columns of the world matrix: a coordinate is the product of one with (x, y, z, 1).</summary>
    internal Vector4 X;
    internal Vector4 Y;
    internal Vector4 Z;

    /// <summary>Up to eight lights, a byte each.</summary>
    internal ulong Lights;
    internal uint LightCount;
    internal uint RenderingLayers;

    /// <summary>The object's triangles face the other way than its mesh's.</summary>
    internal readonly bool IsMirrored =>
        Vector3.Dot(Vector3.Cross(X.AsVector3(), Y.AsVector3()), Z.AsVector3()) < 0;

    internal void SetWorld(in Matrix4x4 world)
    {
        X = new Vector4(world.M11, world.M21, world.M31, world.M41);
        Y = new Vector4(world.M12, world.M22, world.M32, world.M42);
        Z = new Vector4(world.M13, world.M23, world.M33, world.M43);
    }
}
