using System.Numerics;

namespace Engine.Rendering;

/// <summary>Between sRGB, in which colours are given, and the linear space. Alpha stays.</summary>
public static class ColorSpaces
{
    /// <summary>A colour in sRGB as the project computes with it.</summary>
    public static Vector4 ToProject(Vector4 color) =>
        GraphicsSettings.ColorSpace == ColorSpace.Linear ? new Vector4(ToLinear(color.X), ToLinear(color.Y), ToLinear(color.Z), color.W) : color;

    public static Color ToProject(this Color color) => Color.FromVector4(ToProject(color.ToVector4()));

    public static Color ToLinear(this Color color) => new(ToLinear(color.R), ToLinear(color.G), ToLinear(color.B), color.A);

    public static Color ToSrgb(this Color color) => new(ToSrgb(color.R), ToSrgb(color.G), ToSrgb(color.B), color.A);

    public static float ToLinear(float srgb) => srgb <= 0.04045f ? srgb / 12.92f : MathF.Pow((srgb + 0.055f) / 1.055f, 2.4f);

    public static float ToSrgb(float linear) => linear <= 0.0031308f ? linear * 12.92f : 1.055f * MathF.Pow(linear, 1 / 2.4f) - 0.055f;
}
