using Engine;

namespace Drovan.Rendering;

public enum FilmGrainLookup
{
    Thin1 = 0,
    Thin2 = 1,
    Medium1 = 2,
    Medium2 = 3,
    Medium3 = 4,
    Medium4 = 5,
    Medium5 = 6,
    Medium6 = 7,
    Large01 = 8,
    Large02 = 9,
    Custom = 10,
}

public sealed class FilmGrainLookupParameter(FilmGrainLookup value, bool isOverridden = false)
    : VolumeParameter<FilmGrainLookup>(value, isOverridden);

/// <summary>The grain of a film, another in each frame.</summary>
[VolumeMenu("Film Grain")]
public sealed class FilmGrain : VolumeComponent
{
    public readonly FilmGrainLookupParameter type = new(FilmGrainLookup.Thin1);
    public readonly FloatParameter intensity = new(0, min: 0, max: 1);

    /// <summary>How much less grain bright parts get.</summary>
    public readonly FloatParameter response = new(0.8f, min: 0, max: 1);

    /// <summary>For the custom type: the grain is in its alpha, around 0.5.</summary>
    public readonly TextureParameter texture = new(null);

    public bool IsActive() => intensity.Value > 0 && (type.Value != FilmGrainLookup.Custom || texture.Value != null);

    public bool IsTileCompatible() => true;
}
