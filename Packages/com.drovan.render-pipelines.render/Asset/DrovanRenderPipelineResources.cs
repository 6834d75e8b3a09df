/*
 * Holds the references to shaders, textures and settings that RendererResource hands out, sorted
 * into nested serializable groups. The references are read through the active pipeline asset, and
 * a field left empty reaches the caller as null. The Reload names only describe what belongs in a
 * field; nothing here loads by them.
 */
using Engine;

namespace Drovan.Rendering;

/// <summary>The shaders, textures and settings that passes take from the pipeline itself.</summary>
public sealed class DrovanRenderPipelineResources : SettingsAsset
{
    public const string PackageRoot = "Packages/com.drovan.render-pipelines.render";
    public const string ShaderFolder = PackageRoot + "/Shaders";

    /// <summary>
    /// The groups are created with the asset, so readers go through them without a null check; only
    /// the fields inside are nullable.
    /// </summary>
    public ShaderResources shaders = new();
    public TextureResources textures = new();
    public ComputeResources computeShaders = new();
    public ConfigResources configResources = new();

    [Serializable, ReloadGroup]
    public sealed class ShaderResources
    {
        [Reload(RendererResource.LitShaderName)] public Shader? litPS;
        [Reload("Drovan/Blit")] public Shader? blitPS;
        public Shader? debugReplacementPS;
        public Shader? coreBlitPS;
        public Shader? coreBlitColorAndDepthPS;
        [Reload("Drovan/Overdraw")] public Shader? overdraw;
        [Reload("Drovan/VertexDensity")] public Shader? vertexDensity;
        [Reload("Drovan/HeatMap")] public Shader? vertexDensityHeatmap;
        [Reload("Drovan/BoxSampling")] public Shader? vertexDensityBlur;
        [Reload("Drovan/TexelDensity")] public Shader? texelDensity;
        /// <summary>
        /// Marked Builtin because the engine brings this shader, not the pipeline's package. The
        /// pipeline asset makes its default UI material from it.
        /// </summary>
        [Reload("UI/Default", ReloadAttribute.Package.Builtin)] public Shader? uiDefault;
    }

    [Serializable, ReloadGroup]
    public sealed class TextureResources
    {
        [Reload("RenderPipeline/Checker")] public Texture? texelDensityTex;
    }

    [Serializable, ReloadGroup]
    public sealed class ComputeResources;

    [Serializable, ReloadGroup]
    public sealed class ConfigResources
    {
        [Reload("RenderPipeline/TexelDensity")] public TexelDensitySettings? texelDensitySettings;
    }
}
