/*
 * Copies its fields into the engine's process-wide texture state, without comparing them with what
 * is there. The values hold until something writes them again, since no revert is defined here.
 */
using Engine;
using Engine.Rendering;

namespace Drovan;

/// <summary>The engine's texture settings, written as they are: unlike the pipeline's they can rise again.</summary>
public sealed class TextureQualitySetting : CustomSetting
{
    public TextureRes textureRes;
    public bool textureSteaming;

    /// <summary>In megabytes.</summary>
    public float textureSteamingMemoryBudget;

    public int textureSteamingMaxLevelReduction;
    public int textureSteamingRenderersPerFrame;
    public int textureSteamingMaxFileIORequests;
    public AnisotropicFiltering anisotropicFiltering;

    public TextureQualitySetting() => displayName = "Textures";

    /// <summary>
    /// ApplyCustomSetting casts these numbers to the engine's mipmap limit, so they must keep their
    /// values: Quarter is 2, which skips two mip levels and turns a 1024 texture into 256.
    /// </summary>
    public enum TextureRes
    {
        Full = 0,
        Half = 1,
        Quarter = 2,
        Eighth = 3,
    }

    public override void ApplyCustomSetting()
    {
        Texture.GlobalMipmapLimit = (int)textureRes;
        QualitySettings.StreamingMipmapsActive = textureSteaming;
        QualitySettings.StreamingMipmapsMemoryBudget = textureSteamingMemoryBudget;
        QualitySettings.StreamingMipmapsMaxLevelReduction = textureSteamingMaxLevelReduction;
        QualitySettings.StreamingMipmapsRenderersPerFrame = textureSteamingRenderersPerFrame;
        QualitySettings.StreamingMipmapsMaxFileRequests = textureSteamingMaxFileIORequests;
        Texture.AnisotropicFiltering = anisotropicFiltering;
    }
}
