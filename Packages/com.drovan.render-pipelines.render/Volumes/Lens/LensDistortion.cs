/*
 * Stores the strength, axes, centre and zoom of a distortion, and is active only when a nonzero
 * intensity meets at least one axis it can act on.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>The picture bulges, or with an intensity below 0 is pinched.</summary>
[VolumeMenu("Lens Distortion")]
public sealed class LensDistortion : VolumeComponent
{
    public readonly FloatParameter intensity = new(0, min: -1, max: 1);
    public readonly FloatParameter xMultiplier = new(1, min: 0, max: 1);
    public readonly FloatParameter yMultiplier = new(1, min: 0, max: 1);
    public readonly Vector2Parameter center = new(new Vector2(0.5f));
    public readonly FloatParameter scale = new(1, min: 0.01f, max: 5);

    /// <summary>
    /// Abs lets pinching count too: -0.5 with multipliers 0 and 1 is active, with 0 and 0 it is
    /// not. Scale alone activates nothing.
    /// </summary>
    public bool IsActive() => MathF.Abs(intensity.Value) > 0 && (xMultiplier.Value > 0 || yMultiplier.Value > 0);

    public bool IsTileCompatible() => false;
}
