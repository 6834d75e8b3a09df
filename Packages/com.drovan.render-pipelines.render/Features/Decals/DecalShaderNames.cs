/*
 * Holds the shader pass names and property ids that the decal code looks up. The names must match
 * the shaders letter for letter: DecalProjector.IsValid searches a material for the two projector
 * passes, and rejects one that has neither.
 */
namespace Drovan.Rendering;

/// <summary>The passes of a decal's shader. The pipeline draws only the two projectors.</summary>
public static class DecalShaderPassNames
{
    public const string DBufferProjector = "DBufferProjector";
    public const string DecalScreenSpaceProjector = "DecalScreenSpaceProjector";
    public const string DecalPreview = "DecalPreview";
    public const string DecalScreenSpaceMesh = "DecalScreenSpaceMesh";
}

internal static class DecalShaderPropertyId
{
    /// <summary>
    /// The field's own name is the property's name, so renaming a field changes which property it
    /// reaches.
    /// </summary>
    internal static readonly int _DrawOrder = PropertyID.PropertyToID(nameof(_DrawOrder));
    internal static readonly int _NormalToWorld = PropertyID.PropertyToID(nameof(_NormalToWorld));
    internal static readonly int _DecalLayerMaskFromDecal = PropertyID.PropertyToID(nameof(_DecalLayerMaskFromDecal));
    internal static readonly int eng_LightData = PropertyID.PropertyToID(nameof(eng_LightData));
}
