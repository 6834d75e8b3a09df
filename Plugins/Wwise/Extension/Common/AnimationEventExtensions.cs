using Engine;

namespace Tulk.Audio;

public static class AnimationEventExtensions
{
    private const float Tolerance = 0.001f;

    /// <summary>Whether two lists of events say the same, with a thousandth of leeway in times and numbers.</summary>
    public static bool Equals(AnimationEvent[]? a, AnimationEvent[]? b) =>
        ReferenceEquals(a, b) || a is not null && b is not null && a.Length == b.Length && a.Zip(b, AreAlike).All(static alike => alike);

    private static bool AreAlike(AnimationEvent a, AnimationEvent b) =>
        MathF.Abs(a.Time - b.Time) <= Tolerance
        && a.FunctionName == b.FunctionName
        && a.StringParameter == b.StringParameter
        && a.IntParameter == b.IntParameter
        && MathF.Abs(a.FloatParameter - b.FloatParameter) <= Tolerance
        && a.ObjectParameter == b.ObjectParameter;
}
