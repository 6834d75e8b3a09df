using Engine;

namespace Drovan.Rendering;

/// <summary>Colours part towards the edges of the picture.</summary>
[VolumeMenu("Chromatic Aberration")]
public sealed class ChromaticAberration : VolumeComponent
{
    public readonly FloatParameter intensity = new(0, min: 0, max: 1);

    public bool IsActive() => intensity.Value > 0;

    public bool IsTileCompatible() => false;
}
