using Engine;

namespace Drovan.Rendering;

/// <summary>The shaders, textures and settings that passes take from the pipeline itself.</summary>
public sealed class DrovanRenderPipelineResources : SettingsAsset
{
    public const string PackageRoot = "Packages/com.drovan.render-pipelines.render";
    public const string ShaderFolder = PackageRoot + "/Shaders";

    public ShaderResources shaders = new();
    public TextureResources textures = new();
    public ComputeResources computeShaders = new();
    public ConfigResources configResources = new();

    [Serializable]
    public sealed class ShaderResources
    {
        public Shader? litPS;
        public Shader? blitPS;
        public Shader? debugReplacementPS;
        public Shader? coreBlitPS;
        public Shader? coreBlitColorAndDepthPS;
        public Shader? overdraw;
        public Shader? vertexDensity;
        public Shader? vertexDensityHeatmap;
        public Shader? vertexDensityBlur;
        public Shader? texelDensity;
        public Shader? uiDefault;
    }

    [Serializable]
    public sealed class TextureResources
    {
        public Texture? texelDensityTex;
    }

    [Serializable]
    public sealed class ComputeResources;

    [Serializable]
    public sealed class ConfigResources
    {
        public TexelDensitySettings? texelDensitySettings;
    }
}
