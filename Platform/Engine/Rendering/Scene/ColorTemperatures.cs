namespace Engine.Rendering;

/// <summary>Colours of glowing bodies.</summary>
internal static class ColorTemperatures
{
    /// <summary>
    /// The linear colour of a black body, from 1000 to 20000 kelvin, scaled so that its largest part is 1. Curves fitted to
    /// the Planckian locus.
    /// </summary>
    internal static Color ToLinearColor(float kelvin)
    {
        float t = Math.Clamp(kelvin, 1000, 20000);

        // The place on the locus in the CIE 1960 diagram.
        float u = (0.860117757f + 1.54118254e-4f * t + 1.28641212e-7f * t * t) / (1 + 8.42420235e-4f * t + 7.08145163e-7f * t * t);
        float v = (0.317398726f + 4.22806245e-5f * t + 4.20481691e-8f * t * t) / (1 - 2.89741816e-5f * t + 1.61456053e-7f * t * t);
        float x = 3 * u / (2 * u - 8 * v + 4);
        float y = 2 * v / (2 * u - 8 * v + 4);

        // Of brightness 1, then from XYZ to linear sRGB.
        float cx = x / y;
        float cz = (1 - x - y) / y;
        float r = 3.2404542f * cx - 1.5371385f - 0.4985314f * cz;
        float g = -0.9692660f * cx + 1.8760108f + 0.0415560f * cz;
        float b = 0.0556434f * cx - 0.2040259f + 1.0572252f * cz;
        float largest = MathF.Max(r, MathF.Max(g, b));
        return new Color(MathF.Max(r, 0) / largest, MathF.Max(g, 0) / largest, MathF.Max(b, 0) / largest);
    }
}
