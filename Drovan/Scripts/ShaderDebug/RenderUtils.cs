using Engine;

namespace Drovan.ShaderDebugging;

public static class RenderUtils
{
    /// <summary>A colour from one hexadecimal digit each for red, green and blue.</summary>
    public static Color Hex2Color(string hex)
    {
        if (hex.Length != 3)
            throw new ArgumentException("hex must be 3 digits");
        return new Color(Channel(0), Channel(1), Channel(2));

        float Channel(int place) => Convert.ToInt32(hex.Substring(place, 1), 16) / 15f;
    }
}
