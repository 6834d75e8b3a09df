using System.Numerics;
using System.Runtime.Intrinsics;

namespace Engine.Rendering;

/// <summary>The planes around what a view-projection matrix shows, side by side so that a box is tested against all at once.</summary>
internal readonly struct Frustum
{
    private readonly Vector256<float> _x;
    private readonly Vector256<float> _y;
    private readonly Vector256<float> _z;
    private readonly Vector256<float> _distance;

    /// <summary>For a matrix with clip depths from -1 to 1. Without its near plane the space behind it belongs to it as well.</summary>
    internal Frustum(in Matrix4x4 matrix, bool hasNearPlane = true)
    {
        var x = new Vector4(matrix.M11, matrix.M21, matrix.M31, matrix.M41);
        var y = new Vector4(matrix.M12, matrix.M22, matrix.M32, matrix.M42);
        var z = new Vector4(matrix.M13, matrix.M23, matrix.M33, matrix.M43);
        var w = new Vector4(matrix.M14, matrix.M24, matrix.M34, matrix.M44);
        ReadOnlySpan<Vector4> planes = [w + x, w - x, w + y, w - y, w - z, hasNearPlane ? w + z : Vector4.UnitW, Vector4.UnitW, Vector4.UnitW];
        Span<float> values = stackalloc float[32];
        for (int i = 0; i < planes.Length; i++)
        {
            for (int axis = 0; axis < 4; axis++)
                values[axis * 8 + i] = planes[i][axis];
        }
        _x = Vector256.Create<float>(values[..8]);
        _y = Vector256.Create<float>(values[8..16]);
        _z = Vector256.Create<float>(values[16..24]);
        _distance = Vector256.Create<float>(values[24..]);
    }

    /// <summary>False when the box lies wholly on the outer side of some plane.</summary>
    internal bool Touches(Vector3 center, Vector3 extents)
    {
        Vector256<float> middle = _x * center.X + _y * center.Y + _z * center.Z + _distance;
        Vector256<float> reach = Vector256.Abs(_x) * extents.X + Vector256.Abs(_y) * extents.Y + Vector256.Abs(_z) * extents.Z;
        return Vector256.GreaterThanOrEqualAll(middle + reach, Vector256<float>.Zero);
    }
}
