/*
 * Pairs the engine's texture descriptor with sampling settings and hide flags, and gives the pair
 * value equality and a matching hash, so that it can serve as a lookup key. The explicit
 * conversion from a descriptor runs the constructor and so fills in bilinear, clamp, DontSave and
 * anisotropy 0; the conversion back drops these. A default value skips the constructor and leaves
 * the fields at zero.
 */
using Engine;
using Engine.Rendering;

namespace Drovan.Rendering;

/// <summary>A texture of the frame graph, and the settings that it gets each time it is handed out.</summary>
public struct TextureDesc(RenderTextureDescriptor descriptor) : IEquatable<TextureDesc>
{
    public RenderTextureDescriptor descriptor = descriptor;
    public FilterMode filterMode = FilterMode.Bilinear;
    public TextureWrapMode wrapMode = TextureWrapMode.Clamp;
    public HideFlags hideFlags = HideFlags.DontSave;
    public int anisoLevel = 0;

    public static explicit operator TextureDesc(RenderTextureDescriptor descriptor) => new(descriptor);

    public static explicit operator RenderTextureDescriptor(TextureDesc description) => description.descriptor;

    public void SetFilterMode(FilterMode mode) => filterMode = mode;

    public void SetWrapMode(TextureWrapMode mode) => wrapMode = mode;

    public readonly bool Equals(TextureDesc other) =>
        descriptor.Equals(other.descriptor)
        && filterMode == other.filterMode
        && wrapMode == other.wrapMode
        && hideFlags == other.hideFlags
        && anisoLevel == other.anisoLevel;

    public override readonly bool Equals(object? other) => other is TextureDesc description && Equals(description);

    /// <summary>Different descriptions can share a value: 1000x700 and 999x723 do.</summary>
    public override readonly int GetHashCode()
    {
        ref readonly RenderTextureDescriptor d = ref descriptor;
        // The sum soon leaves the range of int and has to wrap around, even where the build checks
        // arithmetic.
        unchecked
        {
            // A field that is hashed here has to take part in Equals too, or two equal
            // descriptions could get different hashes and miss each other in a lookup.
            int hash = 17;
            // One pixel of width weighs as much as 23 of height: 1000 * 23 + 700 and 999 * 23 +
            // 723 are both 23700.
            hash = hash * 23 + d.Width;
            hash = hash * 23 + d.Height;
            hash = hash * 23 + Bit(d.EnableRandomWrite);
            hash = hash * 23 + Bit(d.AutoGenerateMips);
            hash = hash * 23 + Bit(d.UseMipMap);
            hash = hash * 23 + (int)d.Memoryless;
            hash = hash * 23 + d.VrUsage;
            hash = hash * 23 + (int)d.ShadowSamplingMode;
            hash = hash * 23 + (int)d.Dimension;
            hash = hash * 23 + d.DepthBufferBits;
            hash = hash * 23 + (int)d.StencilFormat;
            hash = hash * 23 + (int)d.ColorFormat;
            hash = hash * 23 + Bit(d.BindMultisampled);
            hash = hash * 23 + (int)d.GraphicsFormat;
            hash = hash * 23 + (int)d.CreationFlags;
            hash = hash * 23 + d.MipCount;
            hash = hash * 23 + d.VolumeDepth;
            hash = hash * 23 + d.MsaaSamples;
            hash = hash * 23 + Bit(d.Srgb);
            hash = hash * 23 + Bit(d.UseDynamicScale);
            hash = hash * 23 + (int)filterMode;
            hash = hash * 23 + (int)wrapMode;
            hash = hash * 23 + (int)hideFlags;
            return hash * 23 + anisoLevel;
        }
    }

    private static int Bit(bool flag) => flag ? 1 : 0;
}
