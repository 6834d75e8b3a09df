using Engine;

namespace Drovan.Rendering;

/// <summary>Three wheels, each a colour and a brightness: for the dark end, the middle and the bright end.</summary>
[VolumeMenu("Lift Gamma Gain")]
public sealed class LiftGammaGain : VolumeComponent
{
    public readonly Vector4Parameter lift = new(NeutralValues.Wheel);
    public readonly Vector4Parameter gamma = new(NeutralValues.Wheel);
    public readonly Vector4Parameter gain = new(NeutralValues.Wheel);

    public bool IsActive() => lift.IsTurned() || gamma.IsTurned() || gain.IsTurned();

    public bool IsTileCompatible() => true;
}
