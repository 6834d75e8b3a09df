namespace Engine;

/// <summary>Only stored: bodies are drawn where the last physics step left them.</summary>
public enum BodyInterpolation
{
    None = 0,
    Interpolate = 1,
    Extrapolate = 2,
}
