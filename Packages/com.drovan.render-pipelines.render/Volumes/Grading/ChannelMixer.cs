/*
 * Holds a three by three matrix of percentages as nine settings and gathers them into one vector
 * for each output channel, with the red, green and blue inputs in X, Y and Z. IsActive compares
 * those vectors with the identity, where a channel takes 100 of itself and 0 of the others.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>How many percent of each channel go into each channel.</summary>
[VolumeMenu("Channel Mixer")]
public sealed class ChannelMixer : VolumeComponent
{
    public readonly FloatParameter redOutRedIn = new(100, min: -200, max: 200);
    public readonly FloatParameter redOutGreenIn = new(0, min: -200, max: 200);
    public readonly FloatParameter redOutBlueIn = new(0, min: -200, max: 200);
    public readonly FloatParameter greenOutRedIn = new(0, min: -200, max: 200);
    public readonly FloatParameter greenOutGreenIn = new(100, min: -200, max: 200);
    public readonly FloatParameter greenOutBlueIn = new(0, min: -200, max: 200);
    public readonly FloatParameter blueOutRedIn = new(0, min: -200, max: 200);
    public readonly FloatParameter blueOutGreenIn = new(0, min: -200, max: 200);
    public readonly FloatParameter blueOutBlueIn = new(100, min: -200, max: 200);

    /// <summary>
    /// The comparison is exact, so one weight off its default is enough: a redOutGreenIn of 1 makes
    /// Red (100, 1, 0) and switches the mixer on.
    /// </summary>
    public bool IsActive() => Red != new Vector3(100, 0, 0) || Green != new Vector3(0, 100, 0) || Blue != new Vector3(0, 0, 100);

    public bool IsTileCompatible() => true;

    internal Vector3 Red => new(redOutRedIn.Value, redOutGreenIn.Value, redOutBlueIn.Value);

    internal Vector3 Green => new(greenOutRedIn.Value, greenOutGreenIn.Value, greenOutBlueIn.Value);

    internal Vector3 Blue => new(blueOutRedIn.Value, blueOutGreenIn.Value, blueOutBlueIn.Value);
}
