/*
 * Turns a downsampling method into a divisor and applies it to a texture's size.
 */
using Engine.Rendering;

namespace Drovan.Rendering;

internal static class DownsamplingExtensions
{
    /// <summary>By how much each axis gets smaller.</summary>
    internal static int Factor(this Downsampling method) => method switch
    {
        Downsampling._2xBilinear => 2,
        Downsampling._4xBox or Downsampling._4xBilinear => 4,
        _ => 1,
    };

    internal static void Shrink(this Downsampling method, ref RenderTextureDescriptor descriptor)
    {
        // Integer division rounds down, so a width of 3 at factor 4 gives 0, which Max lifts to 1.
        descriptor.Width = Math.Max(1, descriptor.Width / method.Factor());
        descriptor.Height = Math.Max(1, descriptor.Height / method.Factor());
    }
}
