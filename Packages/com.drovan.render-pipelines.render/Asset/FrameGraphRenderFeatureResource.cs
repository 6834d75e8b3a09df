using Engine;

namespace Drovan.Rendering;

/// <summary>For which way of lighting a feature's shaders are needed.</summary>
public enum PipelineFeatureType
{
    Normal = 0,
    Forward = 1,
    Deferred = 2,
    Debug = 31,
}

/// <summary>What the passes of a feature are made of. They pick by index.</summary>
public sealed class FrameGraphRenderFeatureResource : SettingsAsset
{
    public bool enableBuildFilter = true;
    public string featureName = "Unused Feature";
    public PipelineFeatureType featureType;
    public List<Shader> shaders = [];
    public List<ComputeShader> computeShaders = [];
    public List<string> passNames = [];
    public List<string> keywords = [];
    public List<Texture> textures = [];
    public List<Texture> textured3D = [];
}
