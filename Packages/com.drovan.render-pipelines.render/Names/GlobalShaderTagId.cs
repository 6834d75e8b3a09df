/*
 * Builds each tag once from its literal string, so that passes can share the ids instead of making
 * them again.
 */
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>The shader pass tags and tag values that the passes select by.</summary>
public static class GlobalShaderTagId
{
    public static readonly ShaderTagId ShaderTagLit = new("Lit");
    public static readonly ShaderTagId ShaderTagSimpleLit = new("SimpleLit");
    public static readonly ShaderTagId ShaderTagUnlit = new("Unlit");
    public static readonly ShaderTagId ShaderTagGBuffer = new("GBuffer");
    public static readonly ShaderTagId ShaderTagMaterialType = new("MaterialType");
    public static readonly ShaderTagId ShaderTagDepthOnly = new("DepthOnly");
    /// <summary>
    /// The tag string is DBufferProjector, not the end of the field's name; a shader pass must
    /// carry that spelling to be selected.
    /// </summary>
    public static readonly ShaderTagId ShaderTagDecalProjector = new("DBufferProjector");
    public static readonly ShaderTagId ShaderTagFoliage = new("Foliage");
    public static readonly ShaderTagId ShaderTagClearCoat = new("ClearCoat");
}
