/*
 * Maps a tonemapping mode to three shader keywords, of which at most one stays on; None matches no
 * comparison and so clears them all.
 */
using Engine;

namespace Drovan.Rendering;

internal static class TonemappingKeywords
{
    /// <summary>Switches a material to one mode, and the others off.</summary>
    internal static void SetTonemapping(this Material material, TonemappingMode mode)
    {
        material.SetKeyword(ShaderKeywordStrings.TonemapOptimizedACES, mode == TonemappingMode.OptimizedACES);
        material.SetKeyword(ShaderKeywordStrings.TonemapACES, mode == TonemappingMode.ACES);
        material.SetKeyword(ShaderKeywordStrings.TonemapNeutral, mode == TonemappingMode.Neutral);
    }
}
