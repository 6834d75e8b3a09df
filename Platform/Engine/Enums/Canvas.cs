namespace Engine;

public enum CanvasRenderMode
{
    /// <summary>Over the finished frame, in screen pixels.</summary>
    ScreenSpaceOverlay = 0,

    /// <summary>In front of a camera, filling its picture.</summary>
    ScreenSpaceCamera = 1,

    /// <summary>Where its transform stands in the world.</summary>
    WorldSpace = 2,
}

/// <summary>What a canvas sends to the shaders beyond position, colour and the first texture coordinates.</summary>
[Flags]
public enum CanvasShaderChannels
{
    None = 0,
    TexCoord1 = 1,
    TexCoord2 = 2,
    TexCoord3 = 4,
    Normal = 8,
    Tangent = 16,
}

/// <summary>Only stored: there is no rendering apart from the frame's.</summary>
public enum StandaloneResize
{
    Enabled = 0,
    Disabled = 1,
}
