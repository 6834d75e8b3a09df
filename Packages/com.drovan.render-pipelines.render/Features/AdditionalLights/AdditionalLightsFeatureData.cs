using Engine.Rendering;

namespace Drovan.Rendering;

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
