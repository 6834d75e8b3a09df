/*
 * Stores the strengths of mirror images and a holder for the list of mirrors. SSPRHelper puts its
 * own list into that holder, and IsActive then depends on the list having entries.
 */
using Engine;

namespace Drovan.Rendering;

public sealed class ListReflectPlaneParameter(ListReflectPlane? value, bool isOverridden = false)
    : VolumeParameter<ListReflectPlane?>(value, isOverridden);

public sealed class ReflectionProbeParameter(ReflectionProbe? value, bool isOverridden = false)
    : VolumeParameter<ReflectionProbe?>(value, isOverridden);

/// <summary>Mirror images in flat surfaces, taken from the picture itself. Only stored.</summary>
[VolumeMenu("SSPR")]
public sealed class SSPR : VolumeComponent
{
    public readonly FloatParameter srcIntensity = new(1, min: 0);
    public readonly FloatParameter refIntensity = new(0, min: 0);
    /// <summary>
    /// Null until a holder is assigned; SSPRHelper fills an existing holder but does not create
    /// one.
    /// </summary>
    public readonly ListReflectPlaneParameter listReflectPlanes = new(null);
    public readonly FloatParameter reflectionProbeIntensity = new(0, min: 0);

    /// <summary>
    /// The pattern is false for a null holder and for a null list, so neither needs its own test.
    /// </summary>
    public bool IsActive() => refIntensity.Value > 0 && listReflectPlanes.Value is { reflectionPlanes.Count: > 0 };

    public bool IsTileCompatible() => false;
}
