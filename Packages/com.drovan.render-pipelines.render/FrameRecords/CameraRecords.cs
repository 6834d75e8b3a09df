using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>The camera's depth as a texture that shaders can read.</summary>
public sealed class CopyDepthPassData : RenderPassData
{
    public TextureResource? depthCopy;
}

/// <summary>The opaque picture as a texture that shaders can read.</summary>
public sealed class CopyColorPassData : RenderPassData
{
    public TextureResource? colorCopy;
}

/// <summary>The camera's constants, captured while it is recorded, since every camera is recorded before any pass runs.</summary>
public sealed class DrawCameraData : RenderPassData
{
    public const int MaxAdditionalLights = 256;

    public CameraData? cameraData;
    public Vector4 lightPos;
    public Vector4 lightColor;
    public Vector4 lightAttenuation;
    public Vector4 lightSpotDir;
    public Vector4 lightOcclusionChannel;
    public readonly Vector4[] m_AdditionalLightPositions = new Vector4[MaxAdditionalLights];
    public readonly Vector4[] m_AdditionalLightColors = new Vector4[MaxAdditionalLights];
    public readonly Vector4[] m_AdditionalLightAttenuations = new Vector4[MaxAdditionalLights];
    public readonly Vector4[] m_AdditionalLightSpotDirections = new Vector4[MaxAdditionalLights];
    public readonly Vector4[] m_AdditionalLightOcclusionProbeChannels = new Vector4[MaxAdditionalLights];

    /// <summary>Bit patterns of unsigned integers, not numbers.</summary>
    public readonly float[] m_AdditionalLightRenderingLayerMasks = new float[MaxAdditionalLights];

    public float currentDrsScale;
    public Vector2Int currentDrsScreenSize;
}

public sealed class DrawObjectsBlockData : RenderPassData
{
    public Camera? camera;
    public TextureResource? colorAttachmentResources;
    public TextureResource? depthAttachmentResources;
}

public sealed class JitterPassData : RenderPassData
{
    public Vector2 jitterOffset;
}

public sealed class MotionVectorPassData : RenderPassData
{
    public TextureResource? motionVector;
}

public sealed class FinalBlitPassData : RenderPassData;

public sealed class DrawUIPassData : RenderPassData
{
    public bool hasRenderToBackBuffer;
}

/// <summary>A token without a texture that stands for the camera's final submission.</summary>
public sealed class SubmitPassData : RenderPassData
{
    public DummyResource? epilogueResource;
}
