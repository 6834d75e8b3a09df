using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A colour of four floats, 0 to 1 and above for bright light; not multiplied by its alpha.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Color(float R, float G, float B, float A = 1)
{
    public static Color Black => new(0, 0, 0);

    public static Color White => new(1, 1, 1);

    public static Color Clear => default;

    public readonly Vector4 ToVector4() => new(R, G, B, A);

    public static Color FromVector4(Vector4 value) => new(value.X, value.Y, value.Z, value.W);

    public static Color Lerp(Color from, Color to, float t) =>
        FromVector4(Vector4.Lerp(from.ToVector4(), to.ToVector4(), Math.Clamp(t, 0, 1)));

    public static Color operator *(Color left, Color right) => FromVector4(left.ToVector4() * right.ToVector4());

    public static Color operator *(Color color, float factor) => FromVector4(color.ToVector4() * factor);

    public static implicit operator Color(Color32 color) => new(color.R / 255f, color.G / 255f, color.B / 255f, color.A / 255f);

    /// <summary>Rounded; what a byte cannot hold is cut off.</summary>
    public static explicit operator Color32(Color color) =>
        new(ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A));

    private static byte ToByte(float value) => (byte)MathF.Round(Math.Clamp(value, 0, 1) * 255);
}

/// <summary>A colour of four bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Color32(byte R, byte G, byte B, byte A = 255);
