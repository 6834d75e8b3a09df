/*
 * Holds two projection settings; distance alone decides IsActive, so cropToFit has no say in it
 * and the default is inactive.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>A projection for wide views. Only stored.</summary>
[VolumeMenu("Panini Projection")]
public sealed class PaniniProjection : VolumeComponent
{
    public readonly FloatParameter distance = new(0, min: 0, max: 1);
    public readonly FloatParameter cropToFit = new(1, min: 0, max: 1);

    public bool IsActive() => distance.Value > 0;

    public bool IsTileCompatible() => false;
}
