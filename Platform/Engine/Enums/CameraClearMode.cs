namespace Engine;

/// <summary>What a camera's picture starts with.</summary>
public enum CameraClearMode
{
    Skybox = 1,
    SolidColor = 2,
    Depth = 3,
    Nothing = 4,
}
