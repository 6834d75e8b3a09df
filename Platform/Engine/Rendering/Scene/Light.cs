using Engine.Rendering;

namespace Engine;

/// <summary>A lamp or the sun. Shines along its transform's forward direction.</summary>
public sealed class Light : Behaviour
{
    private static readonly List<Light> Active = [];

    /// <summary>The enabled lights of all scenes.</summary>
    internal static List<Light> All => Active;

    [field: Serialized]
    public LightType Type { get; set; } = LightType.Point;

    /// <summary>In sRGB.</summary>
    [field: Serialized]
    public Color Color { get; set; } = Color.White;

    [field: Serialized]
    public float Intensity { get; set; } = 1;

    [field: Serialized]
    public bool UseColorTemperature { get; set; }

    /// <summary>In kelvin; multiplies the colour when it is in use.</summary>
    [field: Serialized]
    public float ColorTemperature { get; set; } = 6570;

    /// <summary>How far a point or spot light reaches.</summary>
    [field: Serialized]
    public float Range { get; set; } = 10;

    /// <summary>The full angle of a spot light in degrees, and the part of it without falloff.</summary>
    [field: Serialized]
    public float SpotAngle { get; set; } = 30;

    [field: Serialized]
    public float InnerSpotAngle { get; set; } = 21.8f;

    [field: Serialized]
    public LightShadows Shadows { get; set; }

    [field: Serialized]
    public float ShadowStrength { get; set; } = 1;

    [field: Serialized]
    public float ShadowBias { get; set; } = 0.05f;

    [field: Serialized]
    public float ShadowNormalBias { get; set; } = 0.4f;

    [field: Serialized]
    public float ShadowNearPlane { get; set; } = 0.2f;

    /// <summary>Edge length of the light's own shadow map in texels, for who asks for it.</summary>
    [field: Serialized]
    public int ShadowResolution { get; set; } = 1024;

    /// <summary>A picture that the light throws.</summary>
    [field: Serialized]
    public Texture? Cookie { get; set; }

    /// <summary>Only stored: the pipeline takes the size of a cookie from its own data of the light.</summary>
    [field: Serialized]
    public float CookieSize { get; set; } = 10;

    /// <summary>The object layers that the light is culled for.</summary>
    [field: Serialized]
    public int CullingMask { get; set; } = -1;

    [field: Serialized]
    public uint RenderingLayerMask { get; set; } = 1;

    /// <summary>The light is part of baked lighting as well; its shadow stands in a channel of the shadow mask, or in none (-1).</summary>
    [field: Serialized]
    public bool IsMixed { get; set; }

    [field: Serialized]
    public int OcclusionMaskChannel { get; set; } = -1;

    /// <summary>Colour times intensity as shaders get it.</summary>
    internal Color ComputeFinalColor()
    {
        Color color = Color;
        if (UseColorTemperature && GraphicsSettings.LightsUseColorTemperature)
            color = (color.ToLinear() * ColorTemperatures.ToLinearColor(ColorTemperature)).ToSrgb();
        return GraphicsSettings.LightsUseLinearIntensity || GraphicsSettings.ColorSpace == ColorSpace.Gamma
            ? Scale(color.ToProject(), Intensity)
            : Scale(color, Intensity).ToProject();
    }

    protected override void OnEnable() => Active.Add(this);

    protected override void OnDisable() => Active.Remove(this);

    private static Color Scale(Color color, float factor) => new(color.R * factor, color.G * factor, color.B * factor, 1);
}
