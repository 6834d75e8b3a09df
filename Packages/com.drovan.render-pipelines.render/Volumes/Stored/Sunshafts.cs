/*
 * Holds the sun streak settings, and next to them one static position that SunshaftCaster writes.
 * The position is shared by all instances and is not a volume parameter, so it has no override
 * flag. IsActive tests enable only.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>Streaks from the place that a <see cref="SunshaftCaster"/> gives. Only stored.</summary>
[VolumeMenu("Sunshafts")]
public sealed class Sunshafts : VolumeComponent
{
    /// <summary>
    /// Set in each Update of a caster and put back to zero when one is disabled. It is the reversed
    /// forward axis times a distance: forward (0, 0, 1) and 10000 give (0, 0, -10000).
    /// </summary>
    public static Vector3 sunPosition;

    public readonly BoolParameter enable = new(false);
    public readonly SunShaftsSourceParameter blendMode = new(BlendMode.Screen);
    public readonly SunShaftsResolutionParameter resolution = new(SunShaftsResolution.Normal);
    public readonly BoolParameter highQuality = new(false);
    public readonly ColorParameter sunThreshold = new(Color.Black);
    public readonly ColorParameter sunColor = new(Color.White);
    public readonly FloatParameter sunShaftIntensity = new(1, min: 0);
    public readonly FloatParameter falloff = new(0.5f, min: 0.1f, max: 1);
    public readonly FloatParameter length = new(10, min: 0);

    public bool IsActive() => enable.Value;

    public enum BlendMode
    {
        Additive = 0,
        Screen = 1,
    }

    public enum SunShaftsResolution
    {
        /// <summary>
        /// Counting starts at 1, so a default-initialised value of 0 matches no named member.
        /// </summary>
        High = 1,
        Normal = 2,
        Low = 3,
    }

    public sealed class SunShaftsSourceParameter(BlendMode value, bool isOverridden = false)
        : HalfwayParameter<BlendMode>(value, isOverridden);

    public sealed class SunShaftsResolutionParameter(SunShaftsResolution value, bool isOverridden = false)
        : HalfwayParameter<SunShaftsResolution>(value, isOverridden);
}
