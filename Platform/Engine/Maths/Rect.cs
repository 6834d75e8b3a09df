using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A rectangle by its corner of least coordinates and its size.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Rect(float X, float Y, float Width, float Height)
{
    public Rect(Vector2 position, Vector2 size)
        : this(position.X, position.Y, size.X, size.Y)
    {
    }

    public readonly float XMax => X + Width;

    public readonly float YMax => Y + Height;

    public readonly Vector2 Min => new(X, Y);

    public readonly Vector2 Max => new(XMax, YMax);

    public readonly Vector2 Size => new(Width, Height);

    public readonly Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public static Rect FromCorners(Vector2 min, Vector2 max) => new(min, max - min);

    /// <summary>The lower edges belong to the rectangle, the upper ones do not.</summary>
    public readonly bool Contains(Vector2 point) => point.X >= X && point.X < XMax && point.Y >= Y && point.Y < YMax;

    public readonly bool Overlaps(Rect other) => other.X < XMax && other.XMax > X && other.Y < YMax && other.YMax > Y;
}

/// <summary>A rectangle of whole numbers.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct RectInt(int X, int Y, int Width, int Height)
{
    public readonly int XMax => X + Width;

    public readonly int YMax => Y + Height;
}
