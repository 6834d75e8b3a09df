using System.Runtime.InteropServices;

namespace Engine;

/// <remarks>The script gets this record byte for byte: 20 bytes.</remarks>
[StructLayout(LayoutKind.Sequential)]
public record struct GradientColorKey(Color Color, float Time);

/// <remarks>The script gets this record byte for byte: 8 bytes.</remarks>
[StructLayout(LayoutKind.Sequential)]
public record struct GradientAlphaKey(float Alpha, float Time);

/// <summary>A colour over a time from 0 to 1. Colour and alpha have keys of their own. White at first.</summary>
[Serializable]
public sealed class Gradient
{
    [Serialized] private GradientColorKey[] _colorKeys = [new(Color.White, 0), new(Color.White, 1)];
    [Serialized] private GradientAlphaKey[] _alphaKeys = [new(1, 0), new(1, 1)];

    /// <summary>In order of time. The array is the gradient's own: set a new one to change the gradient.</summary>
    public GradientColorKey[] ColorKeys
    {
        get => _colorKeys;
        set => _colorKeys = [.. value.OrderBy(static key => key.Time)];
    }

    /// <inheritdoc cref="ColorKeys"/>
    public GradientAlphaKey[] AlphaKeys
    {
        get => _alphaKeys;
        set => _alphaKeys = [.. value.OrderBy(static key => key.Time)];
    }

    [field: Serialized]
    public GradientMode Mode { get; set; }

    /// <summary>Changes of either leave the other as it is.</summary>
    public Gradient Copy() => (Gradient)MemberwiseClone(); // an array of keys is replaced, never changed

    /// <summary>A set without keys counts as white, or as opaque.</summary>
    public Color Evaluate(float time)
    {
        int next = 0;
        while (next < _colorKeys.Length && _colorKeys[next].Time < time)
            next++;
        Color color = _colorKeys.Length == 0 ? Color.White : _colorKeys[Math.Min(next, _colorKeys.Length - 1)].Color;
        if (next > 0 && next < _colorKeys.Length && Mode == GradientMode.Blend)
            color = Color.Lerp(_colorKeys[next - 1].Color, color, Part(_colorKeys[next - 1].Time, _colorKeys[next].Time, time));

        next = 0;
        while (next < _alphaKeys.Length && _alphaKeys[next].Time < time)
            next++;
        color.A = _alphaKeys.Length == 0 ? 1 : _alphaKeys[Math.Min(next, _alphaKeys.Length - 1)].Alpha;
        if (next > 0 && next < _alphaKeys.Length && Mode == GradientMode.Blend)
            color.A = float.Lerp(_alphaKeys[next - 1].Alpha, color.A, Part(_alphaKeys[next - 1].Time, _alphaKeys[next].Time, time));
        return color;
    }

    private static float Part(float from, float to, float time) => (time - from) / (to - from);
}
