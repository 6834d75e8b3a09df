namespace Engine;

/// <summary>
/// A colour of a particle system: a constant or a gradient, or left to chance between two of these. A missing gradient is
/// white. In content a colour is a constant, and a list of two colours a range.
/// </summary>
public record struct ParticleColor : IShortContent
{
    public ParticleColorMode Mode;
    public Gradient? GradientMin;
    public Gradient? GradientMax;
    public Color ColorMin;
    public Color ColorMax;

    public ParticleColor(Color min, Color max) => (Mode, ColorMin, ColorMax) = (ParticleColorMode.TwoColors, min, max);

    public static implicit operator ParticleColor(Color color) => new() { ColorMax = color };

    /// <param name="chance">From 0 for the minimum to 1 for the maximum.</param>
    public readonly Color Evaluate(float time, float chance) => Mode switch
    {
        ParticleColorMode.Gradient => At(GradientMax, time),
        ParticleColorMode.TwoColors => Color.Lerp(ColorMin, ColorMax, chance),
        ParticleColorMode.TwoGradients => Color.Lerp(At(GradientMin, time), At(GradientMax, time), chance),
        ParticleColorMode.RandomColor => At(GradientMax, chance),
        _ => ColorMax,
    };

    /// <summary>The same value with gradients of its own.</summary>
    public readonly ParticleColor Copy() => this with { GradientMin = GradientMin?.Copy(), GradientMax = GradientMax?.Copy() };

    void IShortContent.ReadShort(ContentNode node) => this = node is { Kind: ContentKind.List, Items: [var min, var max] }
        ? new ParticleColor(ContentValues.ReadColor(min), ContentValues.ReadColor(max))
        : ContentValues.ReadColor(node);

    private static Color At(Gradient? gradient, float time) => gradient?.Evaluate(time) ?? Color.White;
}
