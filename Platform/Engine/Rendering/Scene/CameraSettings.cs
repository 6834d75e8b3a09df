namespace Engine;

/// <summary>What a camera is for.</summary>
public enum CameraType
{
    Game = 1,
    SceneView = 2,
    Preview = 4,
    VR = 8,
    Reflection = 16,
}

public enum OpaqueSortMode
{
    Default = 0,
    FrontToBack = 1,
    NoDistanceSort = 2,
}

/// <summary>What a camera's pipeline shall make readable for later passes.</summary>
[Flags]
public enum DepthTextureMode
{
    None = 0,
    Depth = 1,
    DepthNormals = 2,
    MotionVectors = 4,
}
