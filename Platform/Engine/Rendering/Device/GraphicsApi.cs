namespace Engine.Rendering;

/// <summary>The interfaces that a device can report.</summary>
public enum GraphicsApi
{
    OpenGLCore,
    OpenGLES2,
    OpenGLES3,
    Vulkan,
    Metal,
    Direct3D11,
    Direct3D12,
}

/// <summary>What a texture of some format is wanted for.</summary>
public enum FormatUsage
{
    Sample,
    Linear,
    Render,
    Blend,
    LoadStore,
    Multisample,
}

/// <summary>How the project computes with colours.</summary>
public enum ColorSpace
{
    Gamma,
    Linear,
}
