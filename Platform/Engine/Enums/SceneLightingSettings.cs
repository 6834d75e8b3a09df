/*
 * Names the choices for a scene's ambient light, reflections and fog, and for its lights.
 */
namespace Engine;

public enum AmbientMode
{
    Skybox = 0,
    Trilight = 1,
    Flat = 2,
    Custom = 3,
}

public enum DefaultReflectionMode
{
    Skybox = 0,
    Custom = 1,
}

/// <summary>
/// No value here means no fog.
/// </summary>
public enum FogMode
{
    Linear = 0,
    Exponential = 1,
    ExponentialSquared = 2,
}

public enum LightType
{
    Spot = 0,
    Directional = 1,
    Point = 2,
}

public enum LightShadows
{
    None = 0,
    Hard = 1,
    Soft = 2,
}
