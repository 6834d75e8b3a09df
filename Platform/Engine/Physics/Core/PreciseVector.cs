using System.Numerics;

namespace Engine.PhysicsCore;

/// <summary>
/// Three numbers of double precision, for differences of large numbers: a thing that rests on a ground of 100 metres is a
/// millimetre away from it.
/// </summary>
internal readonly struct PreciseVector(double x, double y, double z)
{
    public readonly double X = x;
    public readonly double Y = y;
    public readonly double Z = z;

    public double LengthSquared => Dot(this, this);

    public static implicit operator PreciseVector(Vector3 v) => new(v.X, v.Y, v.Z);

    public static explicit operator Vector3(PreciseVector v) => new((float)v.X, (float)v.Y, (float)v.Z);

    public static PreciseVector operator +(PreciseVector a, PreciseVector b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);

    public static PreciseVector operator -(PreciseVector a, PreciseVector b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);

    public static PreciseVector operator *(PreciseVector a, double scale) => new(a.X * scale, a.Y * scale, a.Z * scale);

    public static double Dot(PreciseVector a, PreciseVector b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;

    public static PreciseVector Cross(PreciseVector a, PreciseVector b) =>
        new(a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X);
}
