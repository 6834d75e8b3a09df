using Engine.Rendering;

namespace Engine;

/// <summary>
/// How light that surfaces reflect would be worked out while the game runs. Only stored: the light of the surroundings
/// follows <see cref="SceneLighting"/> by itself.
/// </summary>
public static class IndirectLighting
{
    public static float Scale { get; set; } = 1;

    /// <summary>Changes of a material below this share are left for later.</summary>
    public static float UpdateThreshold { get; set; } = 1;

    /// <summary>Milliseconds a frame.</summary>
    public static int MaterialUpdateTimeSlice { get; set; } = 5;

    public static bool SynchronousMode { get; set; }

    /// <summary>Nothing is under way.</summary>
    public static bool IsConverged => true;

    /// <summary>The light of the surroundings as the game gives it.</summary>
    public static float[] EnvironmentData { get; set; } = [];

    /// <summary>The baked probes of the loaded scenes, or null.</summary>
    public static LightProbes? Probes { get; set; }
}
