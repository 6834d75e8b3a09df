using Engine.Rendering;

namespace Engine;

/// <summary>Light that comes from everywhere: sky, ambient colours, reflections and fog. Belongs to the active scene.</summary>
public static partial class SceneLighting
{
    private static Light? _sun;
    private static Material? _skybox;
    private static Texture? _customReflection;

    /// <summary>The sun as set, or else the brightest directional light.</summary>
    public static Light? Sun
    {
        get
        {
            if (_sun != null)
                return _sun;
            Light? brightest = null;
            foreach (Light light in Light.All)
            {
                if (light.Type == LightType.Directional && (brightest == null || light.Intensity > brightest.Intensity))
                    brightest = light;
            }
            return brightest;
        }
        set => _sun = value;
    }

    public static Material? Skybox
    {
        get => _skybox != null ? _skybox : null;
        set => _skybox = value;
    }

    public static AmbientMode AmbientMode { get; set; } = AmbientMode.Trilight;

    /// <summary>In sRGB, as are the other colours. With one colour for all directions this is the one.</summary>
    public static Color AmbientSkyColor { get; set; } = new(0.212f, 0.227f, 0.259f);

    public static Color AmbientEquatorColor { get; set; } = new(0.114f, 0.125f, 0.133f);

    public static Color AmbientGroundColor { get; set; } = new(0.047f, 0.043f, 0.035f);

    public static float AmbientIntensity { get; set; } = 1;

    public static Color SubtractiveShadowColor { get; set; } = new(0.42f, 0.478f, 0.627f);

    public static DefaultReflectionMode DefaultReflectionMode { get; set; }

    public static int DefaultReflectionResolution { get; set; } = 128;

    public static Texture? CustomReflection
    {
        get => _customReflection != null ? _customReflection : null;
        set => _customReflection = value;
    }

    public static float ReflectionIntensity { get; set; } = 1;

    public static int ReflectionBounces { get; set; } = 1;

    public static bool Fog { get; set; }

    public static Color FogColor { get; set; } = new(0.5f, 0.5f, 0.5f);

    /// <summary>Only linear fog is drawn.</summary>
    public static FogMode FogMode { get; set; } = FogMode.Linear;

    /// <summary>Only stored: it belongs to the modes that are not drawn.</summary>
    public static float FogDensity { get; set; } = 0.01f;

    public static float FogStartDistance { get; set; }

    public static float FogEndDistance { get; set; } = 300;
}
