/*
 * Stores two signed settings centred on 0, and is active as soon as either differs from exactly 0,
 * in whichever direction.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>Warmer or colder, more magenta or more green.</summary>
[VolumeMenu("White Balance")]
public sealed class WhiteBalance : VolumeComponent
{
    public readonly FloatParameter temperature = new(0, min: -100, max: 100);
    public readonly FloatParameter tint = new(0, min: -100, max: 100);

    public bool IsActive() => temperature.Value != 0 || tint.Value != 0;

    public bool IsTileCompatible() => true;
}
