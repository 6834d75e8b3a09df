/*
 * Stores a 3 by 3 matrix by columns, so that a product with a vector is a weighted sum of X, Y and
 * Z. Nothing checks what the columns hold: the transpose undoes a matrix only while they are
 * perpendicular and of length 1.
 */
using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>Three columns: the axes of a rotation, or a tensor.</summary>
internal struct Matrix3(Vector3 x, Vector3 y, Vector3 z)
{
    public Vector3 X = x;
    public Vector3 Y = y;
    public Vector3 Z = z;

    /// <summary>
    /// Has to be asked for: a default Matrix3 is all zeros.
    /// </summary>
    public static Matrix3 Identity => new(Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ);

    /// <summary>
    /// The quaternion must have length 1. A quarter turn about Z has Z = W = √½, so zz = wz = 1 and
    /// the X column becomes (0, 1, 0).
    /// </summary>
    public static Matrix3 FromRotation(Quaternion q)
    {
        float x2 = q.X + q.X, y2 = q.Y + q.Y, z2 = q.Z + q.Z;
        float xx = q.X * x2, yy = q.Y * y2, zz = q.Z * z2;
        float xy = q.X * y2, xz = q.X * z2, yz = q.Y * z2;
        float wx = q.W * x2, wy = q.W * y2, wz = q.W * z2;
        return new Matrix3(
            new Vector3(1 - yy - zz, xy + wz, xz - wy),
            new Vector3(xy - wz, 1 - xx - zz, yz + wx),
            new Vector3(xz + wy, yz - wx, 1 - xx - yy));
    }

    /// <summary>The tensor that has the given values along a rotation's axes.</summary>
    public static Matrix3 FromPrincipal(in Matrix3 axes, Vector3 values)
    {
        // Scaling the axes and multiplying by their transpose gives a symmetric tensor.
        Vector3 x = axes.X * values.X, y = axes.Y * values.Y, z = axes.Z * values.Z;
        return new Matrix3(
            x * axes.X.X + y * axes.Y.X + z * axes.Z.X,
            x * axes.X.Y + y * axes.Y.Y + z * axes.Z.Y,
            x * axes.X.Z + y * axes.Y.Z + z * axes.Z.Z);
    }

    public readonly Vector3 Times(Vector3 v) => X * v.X + Y * v.Y + Z * v.Z;

    /// <summary>For a rotation this is the way back.</summary>
    public readonly Vector3 TransposedTimes(Vector3 v) => new(Vector3.Dot(X, v), Vector3.Dot(Y, v), Vector3.Dot(Z, v));

    /// <summary>
    /// The other matrix acts first.
    /// </summary>
    public readonly Matrix3 Times(in Matrix3 other) => new(Times(other.X), Times(other.Y), Times(other.Z));
}
