using System.Numerics;
using Engine.Rendering;

namespace Engine;

public static partial class SceneLighting
{
    private static SphericalHarmonicsL2 _ownAmbientProbe;

    /// <summary>
    /// The ambient light by direction, in the colours that the project computes with: worked out from the ambient colours, unless the mode is custom.
    /// Then it is what was set here.
    /// </summary>
    public static SphericalHarmonicsL2 AmbientProbe
    {
        get
        {
            if (AmbientMode == AmbientMode.Custom)
                return _ownAmbientProbe;
            Vector3 sky = ToLight(AmbientSkyColor);
            return AmbientMode == AmbientMode.Flat
                ? SphericalHarmonicsL2.FromGradient(sky, sky, sky)
                : SphericalHarmonicsL2.FromGradient(sky, ToLight(AmbientEquatorColor), ToLight(AmbientGroundColor));
        }
        set => _ownAmbientProbe = value;
    }

    /// <summary>The picture that shiny things reflect where no probe reaches; null when the scene has none.</summary>
    public static Texture? Reflection => DefaultReflectionMode == DefaultReflectionMode.Custom
        ? CustomReflection
        : SkyReflection.Get(Skybox, DefaultReflectionResolution);

    /// <summary>Factor and exponent by which the reflection's stored colours become light.</summary>
    public static Vector4 ReflectionDecodeValues => new(1, 1, 0, 0);

    private static Vector3 ToLight(Color color)
    {
        Vector4 light = color.ToProject().ToVector4();
        return new Vector3(light.X, light.Y, light.Z) * AmbientIntensity;
    }
}
