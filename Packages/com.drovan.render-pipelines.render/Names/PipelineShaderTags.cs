using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The tags of shader passes that draw an object with its own look.</summary>
public static class PipelineShaderTags
{
    /// <summary>Also the tag under which shaders say that they are made for this pipeline.</summary>
    public static readonly ShaderTagId Pipeline = new(DrovanRenderPipeline.k_ShaderTagName);

    public static readonly ShaderTagId Forward = new("Forward");

    /// <summary>Lit in a way that deferred lighting cannot do.</summary>
    public static readonly ShaderTagId ForwardOnly = new("ForwardOnly");

    public static readonly ShaderTagId DefaultUnlit = new("DefaultUnlit");
    public static readonly ShaderTagId LegacyForward = new("LegacyForward");

    /// <summary>All of the above, in the order in which an object's passes are drawn.</summary>
    internal static readonly ShaderTagId[] AllForward = [Pipeline, Forward, ForwardOnly, DefaultUnlit, LegacyForward];
}
