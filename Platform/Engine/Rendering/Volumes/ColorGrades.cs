using System.Numerics;

namespace Engine.Rendering;

/// <summary>
/// Turns the settings of colour grading, as people give them, into the numbers that shaders compute with. A wheel is a
/// colour in sRGB with a brightness in its fourth number; (1, 1, 1, 0) changes nothing.
/// </summary>
public static class ColorGrades
{
    /// <summary>Where daylight lies in the chromaticity diagram.</summary>
    private const float DaylightX = 0.31271f;

    private static readonly Vector3 LuminanceWeights = new(0.2126f, 0.7152f, 0.0722f);

    /// <summary>Of a linear colour.</summary>
    public static float Luminance(Color color) => Vector3.Dot(color.ToVector4().AsVector3(), LuminanceWeights);

    /// <summary>Factors for the eye's long, medium and short waves. Both settings run from -100 to 100: warmer, more magenta.</summary>
    public static Vector3 WhiteBalance(float temperature, float tint)
    {
        // A picture gets warmer when a bluer light counts as white. Equal steps are longer on the red side.
        float x = DaylightX - temperature * (temperature < 0 ? 0.0015f : 0.00075f);
        return Cones(DaylightX, DaylightY(DaylightX)) / Cones(x, DaylightY(x) + tint * 0.00075f);
    }

    /// <summary>What is added to a colour.</summary>
    public static Vector4 Lift(Vector4 wheel) => new(Cast(wheel) * 0.15f + new Vector3(wheel.W), 0);

    /// <summary>The power to which a colour is raised.</summary>
    public static Vector4 Gamma(Vector4 wheel) => new(Vector3.One / Vector3.Max(Gain(wheel).AsVector3(), new Vector3(0.001f)), 0);

    /// <summary>What a colour is multiplied by.</summary>
    public static Vector4 Gain(Vector4 wheel) => new(Cast(wheel) + new Vector3(1 + wheel.W), 0);

    /// <summary>The factor for shadows, midtones or highlights.</summary>
    public static Vector4 Tone(Vector4 wheel) =>
        new(Vector3.Max(Linear(wheel) + new Vector3(wheel.W < 0 ? wheel.W : wheel.W * 4), Vector3.Zero), 0);

    /// <summary>The colours stay in sRGB, where grey changes nothing. The balance, -100 to 100, travels with the shadows.</summary>
    public static (Vector4 Shadows, Vector4 Highlights) SplitToning(Color shadows, Color highlights, float balance) =>
        ((shadows with { A = balance / 100 }).ToVector4(), (highlights with { A = 0 }).ToVector4());

    private static Vector3 Linear(Vector4 wheel) => Color.FromVector4(wheel).ToLinear().ToVector4().AsVector3();

    /// <summary>A wheel's colour without its brightness.</summary>
    private static Vector3 Cast(Vector4 wheel)
    {
        Vector3 color = Linear(wheel);
        return color - new Vector3(Vector3.Dot(color, LuminanceWeights));
    }

    private static float DaylightY(float x) => 2.87f * x - 3 * x * x - 0.275f;

    private static Vector3 Cones(float x, float y)
    {
        var xyz = new Vector3(x / y, 1, (1 - x - y) / y);
        return new Vector3(
            Vector3.Dot(xyz, new Vector3(0.7328f, 0.4296f, -0.1624f)),
            Vector3.Dot(xyz, new Vector3(-0.7036f, 1.6975f, 0.0061f)),
            Vector3.Dot(xyz, new Vector3(0.0030f, 0.0136f, 0.9834f)));
    }
}
