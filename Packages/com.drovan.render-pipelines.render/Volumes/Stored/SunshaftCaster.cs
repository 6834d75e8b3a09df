using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>Keeps the sun's place for <see cref="Sunshafts"/>: far away behind its object. Of several the last one counts.</summary>
public sealed class SunshaftCaster : SceneComponent
{
    private const float Infinity = 1e10f;

    public static Color color;
    public static float intensity;

    public float distance = 10000;
    public bool infiniteDistance;

    /// <summary>None stands for the light of the same object.</summary>
    public Light? sunLight;

    public Vector3 sunPosition;

    protected override void OnEnable()
    {
        sunPosition = Transform.Position;
        if (sunLight != null)
            return;
        sunLight = GetComponent<Light>();
        ShareLight();
    }

    protected override void Update()
    {
        Sunshafts.sunPosition = sunPosition = -Transform.Forward * (infiniteDistance ? Infinity : distance);
        ShareLight();
    }

    protected override void OnDisable() => Sunshafts.sunPosition = sunPosition = Vector3.Zero;

    protected override void OnDrawSelected()
    {
        Gizmos.Color = new Color(1, 1, 0, 0.5f);
        Gizmos.DrawLine(Transform.Position, Transform.Position + sunPosition);
    }

    private void ShareLight()
    {
        if (sunLight == null)
            return;
        color = sunLight.Color;
        intensity = sunLight.Intensity;
    }
}
