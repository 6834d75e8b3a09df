using System.Numerics;

namespace Engine.Rendering;

/// <summary>A light that reaches into a camera's view.</summary>
public record struct VisibleLight
{
    /// <summary>The component; null for an entry that stands for no object of the scene. Such entries come last.</summary>
    public Light? Light { get; set; }

    public LightType LightType { get; set; }

    /// <summary>Colour times intensity, in the project's colour space.</summary>
    public Color FinalColor { get; set; }

    /// <summary>The light shines along the third row.</summary>
    public Matrix4x4 LocalToWorld { get; set; }

    public float Range { get; set; }

    public float SpotAngle { get; set; }
}
