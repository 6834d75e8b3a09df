namespace Engine;

/// <summary>
/// A number of a particle system: a constant or a curve over a time from 0 to 1, or left to chance between two of these.
/// A missing curve counts as 1. In content a number is a constant, and a list of two numbers a range.
/// </summary>
public record struct ParticleCurve() : IShortContent
{
    public ParticleCurveMode Mode;
    public float CurveMultiplier = 1;
    public AnimationCurve? CurveMin;
    public AnimationCurve? CurveMax;
    public float ConstantMin;
    public float ConstantMax;

    public ParticleCurve(float min, float max) : this() => (Mode, ConstantMin, ConstantMax) = (ParticleCurveMode.TwoConstants, min, max);

    public ParticleCurve(float multiplier, AnimationCurve curve) : this() => (Mode, CurveMultiplier, CurveMax) = (ParticleCurveMode.Curve, multiplier, curve);

    /// <summary>What the curves are multiplied by; in the modes without curves, the (upper) constant.</summary>
    public float Multiplier
    {
        readonly get => UsesCurves ? CurveMultiplier : ConstantMax;
        set => (UsesCurves ? ref CurveMultiplier : ref ConstantMax) = value;
    }

    /// <summary>About the furthest that the value gets from 0.</summary>
    internal readonly float Largest
    {
        get
        {
            float largest = 0;
            for (float time = 0; time <= 1; time += UsesCurves ? 0.125f : 2)
                largest = MathF.Max(largest, MathF.Max(MathF.Abs(Evaluate(time, 0)), MathF.Abs(Evaluate(time, 1))));
            return largest;
        }
    }

    private readonly bool UsesCurves => Mode is ParticleCurveMode.Curve or ParticleCurveMode.TwoCurves;

    public static implicit operator ParticleCurve(float constant) => new() { ConstantMax = constant };

    /// <param name="chance">From 0 for the minimum to 1 for the maximum.</param>
    public readonly float Evaluate(float time, float chance) => Mode switch
    {
        ParticleCurveMode.Curve => (CurveMax?.Evaluate(time) ?? 1) * CurveMultiplier,
        ParticleCurveMode.TwoCurves => float.Lerp(CurveMin?.Evaluate(time) ?? 1, CurveMax?.Evaluate(time) ?? 1, chance) * CurveMultiplier,
        ParticleCurveMode.TwoConstants => float.Lerp(ConstantMin, ConstantMax, chance),
        _ => ConstantMax,
    };

    /// <summary>The same value with curves of its own.</summary>
    public readonly ParticleCurve Copy() => this with { CurveMin = CurveMin?.Copy(), CurveMax = CurveMax?.Copy() };

    /// <summary>Uses up a random number only where chance has a say.</summary>
    internal readonly float Draw(float time, ref Particles.ParticleRandom random) =>
        Evaluate(time, Mode is ParticleCurveMode.TwoCurves or ParticleCurveMode.TwoConstants ? random.Next() : 1);

    void IShortContent.ReadShort(ContentNode node) =>
        this = node.Kind == ContentKind.List && node.AsFloats(2) is var range ? new ParticleCurve(range[0], range[1]) : node.AsNumber<float>();
}
