using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>The picture fades to a colour towards its corners.</summary>
[VolumeMenu("Vignette")]
public sealed class Vignette : VolumeComponent
{
    public readonly ColorParameter color = new(Color.Black);
    public readonly Vector2Parameter center = new(new Vector2(0.5f));
    public readonly FloatParameter intensity = new(0, min: 0, max: 1);
    public readonly FloatParameter smoothness = new(0.2f, min: 0.01f, max: 1);

    /// <summary>A circle, whatever the shape of the picture.</summary>
    public readonly BoolParameter rounded = new(false);

    public bool IsActive() => intensity.Value > 0;

    public bool IsTileCompatible() => true;
}
