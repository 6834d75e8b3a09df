using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The data of features that draw objects.</summary>
[Serializable]
public class DrawObjectData : FrameGraphRenderFeatureData
{
    public int layerMask = -1;
}

[Serializable]
public sealed class DeferredFeatureData : DrawObjectData;

[Serializable]
public sealed class DepthPrepassFeatureData : DrawObjectData;

[Serializable]
public sealed class DrawOpaqueFeatureData : DrawObjectData;

[Serializable]
public sealed class DrawTransparentFeatureData : DrawObjectData;

[Serializable]
public sealed class MainLightShadowFeatureData : FrameGraphRenderFeatureData
{
    public bool isShadowEnabled = true;
}

/// <summary>How a pixel finds the lights that reach it, apart from the main one.</summary>
public enum AdditionalLightsUsage
{
    Disable = 0,

    /// <summary>Each object brings a short list.</summary>
    PerObjectLight = 1,

    LightClusterCPU = 2,
    LightClusterGPU = 3,
}

[Serializable]
public sealed class AdditionalLightsFeatureData : FrameGraphRenderFeatureData
{
    public AdditionalLightsUsage m_AdditionalLightsUsage;

    /// <summary>Objects choose among so many of the camera's lights: each takes the eight that reach it most.</summary>
    public int perObjectLightsCount;

    /// <summary>What the device can do of what is stored.</summary>
    public AdditionalLightsUsage additionalLightsUsage
    {
        get
        {
            GraphicsCapabilities device = GraphicsCapabilities.Current;
            if (device.SupportsCompute && device.Api is not (GraphicsApi.Metal or GraphicsApi.OpenGLES2 or GraphicsApi.OpenGLES3))
                return m_AdditionalLightsUsage;
            return m_AdditionalLightsUsage == AdditionalLightsUsage.PerObjectLight
                ? AdditionalLightsUsage.PerObjectLight
                : AdditionalLightsUsage.LightClusterCPU;
        }
    }

    public override int GetFeatureDataHashCode() => (int)additionalLightsUsage;
}

public enum OverrideMaterialMode
{
    None = 0,
    Material = 1,
    Shader = 2,
}

/// <summary>A draw of chosen objects, with another material or other states if wanted.</summary>
[Serializable]
public sealed class RenderObjectFeatureData : FrameGraphRenderFeatureData
{
    public string passName = "Render Object Pass";
    public ClearFlags clearFlags;
    public FilterSettings filterSettings = new();
    public Material? overrideMaterial;
    public int overrideMaterialPassIndex;
    public Shader? overrideShader;
    public int overrideShaderPassIndex;
    public OverrideMaterialMode overrideMode;
    public bool overrideDepthState;
    public CompareFunction depthCompareFunction = CompareFunction.LessEqual;
    public bool enableWrite = true;
    public StencilStateData stencilSettings = new();

    /// <summary>Only stored.</summary>
    public CustomCameraSettings cameraSettings = new();

    public override int GetFeatureDataHashCode()
    {
        int hash = 0;
        foreach (string name in filterSettings.PassNames ?? [])
            hash = unchecked(hash * RendererHash.Factor + string.GetHashCode(name, StringComparison.Ordinal));
        return hash;
    }
}

[Serializable]
public sealed class FilterSettings
{
    public DrawObjectQueue renderQueueType;
    public int LayerMask = -1;

    /// <summary>Tags of the shader passes that are drawn.</summary>
    public string[]? PassNames;
}

[Serializable]
public sealed class StencilStateData
{
    public bool overrideStencilState;
    public int stencilReference;
    public CompareFunction stencilCompareFunction = CompareFunction.Always;
    public StencilOperation passOperation;
    public StencilOperation failOperation;
    public StencilOperation zFailOperation;
}

[Serializable]
public sealed class CustomCameraSettings
{
    public bool overrideCamera;
    public bool restoreCamera = true;
    public Vector4 offset;
    public float cameraFieldOfView = 60;
}
