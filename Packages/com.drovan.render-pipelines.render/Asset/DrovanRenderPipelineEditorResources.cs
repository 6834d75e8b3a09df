using Engine;

namespace Drovan.Rendering;

/// <summary>What authoring tools give to the objects that they make. Only stored: the pipeline's asset does not name it.</summary>
public sealed class DrovanRenderPipelineEditorResources : SettingsAsset
{
    public ShaderResources shaders = new();
    public MaterialResources materials = new();

    [Serializable, ReloadGroup]
    public sealed class ShaderResources;

    [Serializable, ReloadGroup]
    public sealed class MaterialResources
    {
        public Material? lit;
        public Material? particleLit;
        public Material? terrainLit;
        public Material? decal;
        public Material? uiMaterial;
    }
}

/// <summary>What tools take from the resources of the active pipeline.</summary>
public static class RenderPipelineEditorResource
{
    public static Shader? debugReplacementPS => RendererResource.Resources.shaders.debugReplacementPS;
}
